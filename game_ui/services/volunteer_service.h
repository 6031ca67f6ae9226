#pragma once

#include <array>
#include <set>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct Character;

/// What a place of a job asks for.
struct VolunteerCondition {
  CharacterRarities MinRarity{};
  opt<CharacterAttributes> Attribute;

  bool IsMetBy(const Character& character) const;
};

struct VolunteerSearchCharacterResult {
  i64 VolunteerId{};
  /// The player's characters by slot; none where nobody fits or nobody is asked for.
  std::array<opt<i64>, 3> CharacterIds;
};

/// How many jobs the player's day has, and how many of them are left. A job counts for the day on which it began.
struct VolunteerDay {
  i32 Maximum{}, Remaining{};
};
VolunteerDay VolunteerDayOf(const IMemoryDB& db, Instant startOfDay);

/// Proposes who could be sent on the jobs that wait.
class IVolunteerService {
 public:
  virtual ~IVolunteerService() = default;
  /// One proposal for each job that has not begun, the highest rank first.
  virtual std::vector<VolunteerSearchCharacterResult> SearchCharacters() const = 0;
  /// Proposes students for a job, but nobody among those already used. Whoever is proposed joins them.
  virtual VolunteerSearchCharacterResult SearchCharacter(i64 volunteerId, std::set<i64>& alreadyUsed) const = 0;
  /// Proposes students who are on no job yet.
  virtual VolunteerSearchCharacterResult SearchCharacter(i64 volunteerId) const = 0;
};

class VolunteerService : public IVolunteerService {
 public:
  using Exposes = Interfaces<IVolunteerService>;
  explicit VolunteerService(IMemoryDB& db) : db(db) {}
  std::vector<VolunteerSearchCharacterResult> SearchCharacters() const override;
  VolunteerSearchCharacterResult SearchCharacter(i64 volunteerId, std::set<i64>& alreadyUsed) const override;
  VolunteerSearchCharacterResult SearchCharacter(i64 volunteerId) const override;

 private:
  IMemoryDB& db;
};
