#pragma once

#include <array>
#include <vector>

#include "api/records/by_name.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class IAdjustedTime;
class IIconArgsFromThing;
class IMemoryDB;
class IVolunteerService;
struct Character;
struct Volunteer;

ENUMERATION(VolunteerStatusTypes, None, Unset, Doing, Done)
/// A job that is done is stamped once, when the player sees it first.
ENUMERATION(VolunteerStamps, None, Play, Complete)

/// A place on a job: what it asks for, and who has it. Without a rarity nobody is needed there.
struct VolunteerSlot {
  opt<CharacterRarities> Rarity;
  opt<CharacterAttributes> Attribute;
  opt<i64> CharacterId;

  bool IsUsed() const { return bool(Rarity); }
  bool IsWaiting() const { return IsUsed() && !CharacterId; }
  bool Suits(const Character& character) const;
};
using VolunteerSlots = std::array<VolunteerSlot, 3>;
bool IsStaffed(const VolunteerSlots& slots);
/// Whoever has the place, or what it asks for.
IconArgs IconOf(const IMemoryDB& db, const VolunteerSlot& slot, IconOverlayArgs overlay = {});
IconArgs IconOf(const Character& character, IconOverlayArgs overlay = {});

/// A job, as `VolunteerJob.qml` shows it.
struct VolunteerJob {
  i64 Id{};  // the player's
  ByName<VolunteerStatusTypes> Status{};
  i32 Minutes{};  // it takes, or that are left
  i32 Rank{};
  IconArgs Reward{};
  std::vector<IconArgs> Icons{};  // of the places
  ByName<VolunteerStamps> Stamp{};
  FIELDS(Id, Status, Minutes, Rank, Reward, Icons, Stamp)

  VolunteerSlots Slots{};
};

/// What there is to do today.
struct VolunteerBoard {
  std::vector<VolunteerJob> Jobs;
  std::vector<VolunteerJob> Startable;  // with the students who are proposed for them
  i32 Remaining{}, Maximum{};           // of the day's jobs
  i32 Free{};                           // that could still begin
};

/// The rules by which jobs are listed.
class VolunteerJobs {
 public:
  VolunteerBoard Today() const;

 private:
  VolunteerJob JobOf(const Volunteer& volunteer) const;
  std::vector<VolunteerJob> Propose(const std::vector<VolunteerJob>& jobs, i32 most) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IIconArgsFromThing& icons = Given();
  IVolunteerService& volunteers = Given();
};
