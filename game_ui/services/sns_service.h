#pragma once

#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IMemoryDB;

class ISnsService {
 public:
  virtual ~ISnsService() = default;
  /// Whether the feed has something that the player has not read to its end.
  virtual bool CheckNewTimeLine() const = 0;
  /// The timeline that must be read before the story of this map goes on.
  virtual opt<i64> TryGetSnsTimelineNeededToOpen(i64 locationMasterId) const = 0;
};

class SnsService : public ISnsService {
 public:
  using Exposes = Interfaces<ISnsService>;
  SnsService(IMemoryDB& db, IAdjustedTime& time) : db(db), time(time) {}
  bool CheckNewTimeLine() const override;
  opt<i64> TryGetSnsTimelineNeededToOpen(i64 locationMasterId) const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
};
