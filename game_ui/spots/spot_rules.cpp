/*
 * Works out what the spot pages show: outings left, who is out, what has been heard at a place,
 * and the icons for it. These functions read the records in memory and change nothing, and as no
 * result is kept, a page asks again after the records have changed. Meetups and StepsOf need no
 * database; they work on the values they are given.
 */
#include "game_ui/spots/spot_rules.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/records/character.h"
#include "api/records/spot.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"

i32 OutingsLeft(const IMemoryDB& db) { return GameConst::SpotLoveEventMaxCount - db.SpotDailies.First()->Count; }

SpotDay SpotDayOf(const IMemoryDB& db, Instant now) {
  constexpr i32 Most = GameConst::SpotLoveEventMaxCount;
  auto left = OutingsLeft(db);
  // The same now serves for the reset time and for the distance to it, so the two cannot fall on
  // different days.
  auto reset = GetFormattedTimeUntilTarget(now, IAdjustedTime::GetNextDailyResetTime(now),
                                           {.MinUnitType = TimeUnits::Hour, .UnitCount = 1});
  return {.Left = left,
          .Most = Most,
          .AvailableCount = fmt::format("今日の残り回数 <color={}>{}</color>/{}", UiColor::Azure, left, Most),
          .RemainingResetDate = "更新まで<size=36>" + reset + "</size>"};
}

std::vector<one<SpotCharacter>> MetToday(const IMemoryDB& db) {
  std::vector<one<SpotCharacter>> met;
  for (auto id : db.SpotDailies.First()->DailyUSpotCharacterIds) {
    // An id without a record is skipped, so the result can be shorter than the server's list.
    if (auto character = db.SpotCharacters[id]) met.push_back(character);
  }
  return met;
}

bool IsMeetup(const IMemoryDB& db, i64 characterMasterId) {
  // Free places hold no value and match nobody.
  return std::ranges::any_of(db.SpotMeetings.First()->CharacterMasterIds,
                             [&](auto& id) { return id && *id == characterMasterId; });
}

SpotMemories MemoriesOf(const IMemoryDB& db, i64 areaMasterId) {
  SpotMemories memories;
  // Goes from the area to its points, their characters and their episodes. An episode is heard
  // once a record of the player names it: with 3 and 1 episodes at two points and 2 records, the
  // result is 2 of 4.
  for (auto& point : db.SpotAreaPointsMaster.Naming(ref<SpotAreaMaster>(areaMasterId))) {
    for (auto& character : db.SpotCharactersMaster.Naming(point)) {
      for (auto& episode : db.EpisodesMaster.Naming(character)) {
        ++memories.All;
        memories.Heard += !db.Episodes.Naming(episode).empty();
      }
    }
  }
  return memories;
}

AvatarIconFrameTextureTypes MeetupFrame(const IMemoryDB& db, const SpotCharacter& character) {
  using enum AvatarIconFrameTextureTypes;
  return IsMeetup(db, character.SpotCharacterMasterId->CharacterMasterId) ? Meetup : None;
}

IconArgs IconOfSpotCharacter(const IMemoryDB& db, const SpotCharacter& character, AvatarIconFrameTextureTypes frame) {
  auto master = character.SpotCharacterMasterId;
  IconArgs icon{.Id = character.Id,
                .MainArgs = IconAvatarArgs{.IllustType = IconAvatarIllustAssetTypes::Character,
                                           .IllustAssetId = master->CharacterMasterId->AssetId,
                                           .FrameAssetId = EnumToAssetId::From(frame)},
                .DisableAutoGenerateParts = true};
  // One episode without a record of the player is enough; somebody without episodes gets no badge.
  bool hasNews = std::ranges::any_of(db.EpisodesMaster.Naming(master),
                                     [&](auto& episode) { return db.Episodes.Naming(episode).empty(); });
  if (hasNews) icon.PartsArgs = {{.Type = IconPartTypes::RightBadge, .Name = "normal"}};
  return icon;
}

void Meetups::Choose(i64 characterMasterId) {
  auto known = std::ranges::find(CharacterMasterIds, characterMasterId);
  if (known != CharacterMasterIds.end()) *known = 0;
  else CharacterMasterIds[static_cast<std::size_t>(Selected)] = characterMasterId;
  constexpr int Places = GameConst::SpotMeetupMaxCount;
  // Begins at the selected place itself, so a place that is still free stays selected when
  // somebody leaves another one. When all are taken the selection does not move, and the next new
  // student replaces the one there.
  for (int step = 0; step < Places; ++step) {
    auto next = (Selected + step) % Places;
    if (CharacterMasterIds[static_cast<std::size_t>(next)]) continue;
    Selected = next;
    return;
  }
}
bool Meetups::IsEmpty() const {
  return std::ranges::all_of(CharacterMasterIds, [](i64 id) { return id == 0; });
}

// With 100 and 200 points needed, 50 now and 80 added, she had 50 - 80 + 100 = 70 before. The
// steps are 0.7 to 1 and then 0 to 0.25.
std::vector<AffectionStep> StepsOf(const AffectionRise& rise) {
  auto& needed = rise.PointsToLevelUp;
  // A level that needs nothing is full.
  auto part = [](i64 points, i32 of) { return of > 0 ? std::clamp(double(points) / of, 0.0, 1.0) : 1.0; };
  auto first = needed.empty() ? 0 : needed.front(), last = needed.empty() ? 0 : needed.back();
  auto now = part(rise.CurrentPoint, last);
  if (rise.AddedPoint == 0) return {{now, now}};
  // Below zero when a level was passed; the loop adds the size of each level that was filled on
  // the way.
  i64 before = i64(rise.CurrentPoint) - rise.AddedPoint;
  for (auto i = 0uz; i + 1 < needed.size(); ++i) before += needed[i];
  std::vector<AffectionStep> steps;
  auto from = part(before, first);
  // Only the first step starts at the old points; exchange leaves 0 for those that follow.
  for (auto i = 0uz; i + 1 < needed.size(); ++i) steps.push_back({std::exchange(from, 0.0), 1});
  steps.push_back({from, now});
  return steps;
}
