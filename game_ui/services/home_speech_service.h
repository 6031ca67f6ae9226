/*
 * Declares the check for home screen speeches and the lookup of the movement that goes with each,
 * behind an interface that the implementation exposes.
 */
#pragma once

#include <optional>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IMemoryDB;
// Declared without its values to spare the include; the underlying type must match the one in the
// full definition.
enum class MecanimTriggers : std::int32_t;
struct HomeSpeechMaster;

/// What a character may say on the home screen.
class IHomeSpeechService {
 public:
  virtual ~IHomeSpeechService() = default;
  virtual bool IsValidSpeech(const HomeSpeechMaster& speech, i64 characterMasterId,
                             HomeBackgroundTypes background) const = 0;
  /// The movement of the figure that belongs to it.
  virtual opt<MecanimTriggers> GenerateTriggerFromHomeSpeechTypes(HomeSpeechTypes type) const = 0;
};

class HomeSpeechService : public IHomeSpeechService {
 public:
  using Exposes = Interfaces<IHomeSpeechService>;
  // Only references are kept, so the database and the clock must outlive the service.
  HomeSpeechService(IMemoryDB& db, IAdjustedTime& time) : db(db), time(time) {}
  bool IsValidSpeech(const HomeSpeechMaster& speech, i64 characterMasterId,
                     HomeBackgroundTypes background) const override;
  opt<MecanimTriggers> GenerateTriggerFromHomeSpeechTypes(HomeSpeechTypes type) const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
};
