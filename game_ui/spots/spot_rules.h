#pragma once

#include <array>
#include <string>
#include <vector>

#include "base/instant.h"
#include "game_ui/icons/icon_args.h"

class IMemoryDB;
struct SpotCharacter;

// Who can be met after school today, and how often the player can still go out.

struct SpotDay {
  i32 Left{}, Most{};
  std::string AvailableCount, RemainingResetDate;
  FIELDS(Left, Most, AvailableCount, RemainingResetDate)
};
i32 OutingsLeft(const IMemoryDB& db);
SpotDay SpotDayOf(const IMemoryDB& db, Instant now);

/// In the order in which the server names them.
std::vector<one<SpotCharacter>> MetToday(const IMemoryDB& db);
/// The player has arranged to meet her.
bool IsMeetup(const IMemoryDB& db, i64 characterMasterId);

/// How much of what can be heard at a place the player knows.
struct SpotMemories {
  i32 Heard{}, All{};
  FIELDS(Heard, All)
};
SpotMemories MemoriesOf(const IMemoryDB& db, i64 areaMasterId);

AvatarIconFrameTextureTypes MeetupFrame(const IMemoryDB& db, const SpotCharacter& character);
/// A dot marks those who have something new to tell.
IconArgs IconOfSpotCharacter(const IMemoryDB& db, const SpotCharacter& character, AvatarIconFrameTextureTypes frame);

/// Those whom the player wants to meet, and the place that the next one takes.
struct Meetups {
  std::array<i64, GameConst::SpotMeetupMaxCount> CharacterMasterIds{};  // 0 is free
  int Selected = 0;

  /// Takes the selected place, or leaves the one that she has. The selection goes on to the next free place.
  void Choose(i64 characterMasterId);
  bool IsEmpty() const;
};

/// The bar of a friendship fills level by level: from and to parts of one.
struct AffectionStep {
  double From{}, To{};
  FIELDS(From, To)
  bool operator==(const AffectionStep&) const = default;
};
struct AffectionRise {
  i32 AddedPoint{};
  i32 CurrentPoint{};                  // in the level now
  std::vector<i32> PointsToLevelUp{};  // from the level before to that now
};
std::vector<AffectionStep> StepsOf(const AffectionRise& rise);
