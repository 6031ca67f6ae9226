/*
 * Tells whether the player can pay for the next level of a character's operating system, and
 * whether there is one left.
 */
#pragma once

#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct Character;

class ICharacterOperatingSystemService {
 public:
  virtual ~ICharacterOperatingSystemService() = default;
  virtual bool CanLevelUp(const Character& character) const = 0;
  /* The character must have an operating system level, as it is read without a check. */
  virtual bool IsMaxLevel(const Character& character) const = 0;
};

class CharacterOperatingSystemService : public ICharacterOperatingSystemService {
 public:
  using Exposes = Interfaces<ICharacterOperatingSystemService>;
  explicit CharacterOperatingSystemService(IMemoryDB& db) : db(db) {}
  bool CanLevelUp(const Character& character) const override;
  bool IsMaxLevel(const Character& character) const override;

 private:
  IMemoryDB& db;
};
