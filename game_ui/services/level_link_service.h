#pragma once

#include <unordered_map>

#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct Character;

enum class LevelLinkTypes {
  None,           // the character's own level
  Sync,           // that of the weakest character that leads the link
  Amplification,  // that of the link itself, once it is locked
};

/// The level that a character has in effect, and how far that can rise.
struct LevelLinkStatus {
  LevelLinkTypes Type{};
  i32 Level{};
  i32 UpperLevel{};
  bool operator==(const LevelLinkStatus&) const = default;
};

class ILevelLinkService {
 public:
  virtual ~ILevelLinkService() = default;
  /// Whether the player can pay for the next level of a locked link.
  virtual bool CanAmplifyOverLimit() const = 0;
  /// Whether the character would gain by a free slot of the link.
  virtual bool CanBeAmplified(const Character& character) const = 0;
  virtual LevelLinkStatus Retrieve(const Character& character) const = 0;
  /// The link of each of the player's characters, by the `Id` of their `Character`.
  virtual std::unordered_map<i64, LevelLinkStatus> RetrieveStatuses() const = 0;
};

class LevelLinkService : public ILevelLinkService {
 public:
  using Exposes = Interfaces<ILevelLinkService>;
  explicit LevelLinkService(IMemoryDB& db) : db(db) {}
  bool CanAmplifyOverLimit() const override;
  bool CanBeAmplified(const Character& character) const override;
  LevelLinkStatus Retrieve(const Character& character) const override;
  std::unordered_map<i64, LevelLinkStatus> RetrieveStatuses() const override;

 private:
  IMemoryDB& db;
};
