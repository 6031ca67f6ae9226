/*
 * Decides whom the player can meet in town today and keeps count of the meetings. Who is out is
 * held in the SpotDaily of the player. GoOutAnew rebuilds that list for a day, ShowUpAtSpots and
 * Meet add to it, and all three go through GoOut, which keeps its rules. MeetAtSpot then accepts
 * only somebody on the list.
 */
#include "standin/spots.h"

#include <algorithm>
#include <map>
#include <set>
#include <vector>

#include "api/records/all.h"
#include "standin/periods.h"
#include "standin/progress.h"
#include "standin/status.h"

namespace standin {

namespace {

constexpr i32 MeetingsADay = 5;
constexpr i64 DaySeconds = 86'400, DaysUntilOneStaysIn = 3;

one<CharacterMaster> StyleOf(const GameWorld& world, const SpotCharacter& met) {
  return world.Find<CharacterMaster>(world.Find<SpotCharacterMaster>(met.SpotCharacterMasterId)->CharacterMasterId);
}
i64 AreaOf(const GameWorld& world, const SpotCharacter& met) {
  auto place = world.Find<SpotCharacterMaster>(met.SpotCharacterMasterId);
  return world.Find<SpotAreaPointMaster>(place->SpotAreaPointMasterId)->SpotAreaMasterId;
}

/// Nobody waits where the player can't go yet, or in two places at once.
void GoOut(Call& call, SpotDaily& daily, const SpotCharacter& met) {
  auto& [world, player, now, everyone] = call;
  if (!player.With<&SpotAreaOpen::SpotAreaMasterId>(AreaOf(world, met))) return;
  auto& out = daily.DailyUSpotCharacterIds;
  // Removes the same student in whatever style they were out, this one included. The latest call
  // therefore wins, and no id is listed twice.
  std::erase_if(out, [&](i64 other) {
    return StyleOf(world, *player.Find<SpotCharacter>(other))->CharacterBaseMasterId ==
           StyleOf(world, met)->CharacterBaseMasterId;
  });
  out.push_back(met.Id);
}

/// Somebody in this style, as the player meets them. None where that style has no place in town.
one<SpotCharacter> InTown(Call& call, i64 style) {
  auto place = call.world.With<&SpotCharacterMaster::CharacterMasterId>(style);
  return place ? call.player.For<&SpotCharacter::SpotCharacterMasterId>(place->Id) : one<SpotCharacter>();
}

/// Whoever is awaited comes, in the style that the player has chosen.
void ComeToMeeting(Call& call, SpotDaily& daily) {
  for (auto& awaited : call.player.Only<SpotMeeting>()->CharacterMasterIds) {
    if (auto met = InTown(call, *awaited)) GoOut(call, daily, *met);
  }
}

}  // namespace

void ShowUpAtSpots(Call& call, const CharacterMaster& style) {
  auto& [world, player, now, everyone] = call;
  std::set<i64> opened;
  auto school = world.Find<CharacterBaseMaster>(style.CharacterBaseMasterId)->CharacterSchoolMasterId;
  for (auto& area : world.AllWith<&SpotAreaMaster::CharacterSchoolMasterId>(*school)) {
    // Only areas opened just now go into the set, so those waiting in areas that were open before
    // aren't sent out again.
    if (player.With<&SpotAreaOpen::SpotAreaMasterId>(area->Id)) continue;
    // Has to happen before the list is edited, since GoOut turns away everybody whose area isn't
    // open.
    player.Add(SpotAreaOpen{.SpotAreaMasterId = area->Id});
    opened.insert(area->Id);
  }
  auto own = InTown(call, style.Id);
  player.Edit(player.Only<SpotDaily>(), [&](SpotDaily& daily) {
    for (auto& met : player.All<SpotCharacter>()) {
      if (met->Id == own->Id || opened.contains(AreaOf(world, *met))) GoOut(call, daily, *met);
    }
    // Comes last so that a style chosen for a meeting replaces another style of the same student
    // added above.
    ComeToMeeting(call, daily);
  });
}

void GoOutAnew(Call& call) {
  auto& [world, player, now, everyone] = call;
  // A running number of the day. The choices below depend on it and on the students owned, not on
  // chance, so a repeated call on the same day gives the same result while those stay the same.
  auto day = DayOf(now).UnixSeconds() / DaySeconds;
  std::map<i64, std::vector<one<SpotCharacter>>> students;  // in all their styles
  for (auto& own : player.All<Character>()) {
    if (auto met = InTown(call, own->CharacterMasterId)) {
      students[StyleOf(world, *met)->CharacterBaseMasterId].push_back(met);
    }
  }
  player.Edit(player.Only<SpotDaily>(), [&](SpotDaily& daily) {
    daily.Count = 0;
    daily.DailyUSpotCharacterIds.clear();
    auto turn = day;
    for (auto& [student, styles] : students) {
      // On day 20000 the first student has turn 20001, divisible by 3, and stays in; the next two
      // go out, and the fourth stays in. A day later the gap moves by one. The day also picks the
      // style: with two styles, 20000 takes the first and 20001 the second.
      if (++turn % DaysUntilOneStaysIn) GoOut(call, daily, *styles[static_cast<std::size_t>(day) % styles.size()]);
    }
    ComeToMeeting(call, daily);
  });
}

// The new wishes replace the old ones, but whoever came for an earlier meeting stays out until the
// list is rebuilt, unless now awaited in another style.
void Meet(Call& call, const list<opt<i64>>& styles) {
  auto& [world, player, now, everyone] = call;
  player.Edit(player.Only<SpotMeeting>(), [&](SpotMeeting& meeting) { meeting.CharacterMasterIds = styles; });
  player.Edit(player.Only<SpotDaily>(), [&](SpotDaily& daily) { ComeToMeeting(call, daily); });
}

// True as well for somebody who has no episodes at all.
bool KnowsAllFrom(Call& call, i64 spotCharacter) {
  return std::ranges::all_of(
      call.world.AllWith<&EpisodeMaster::SpotCharacterMasterId>(spotCharacter),
      [&](auto& episode) { return call.player.With<&Episode::EpisodeMasterId>(episode->Id)->IsRead; });
}

void MeetAtSpot(Call& call, i64 spotCharacter) {
  auto& player = call.player;
  auto met = Known(player.With<&SpotCharacter::SpotCharacterMasterId>(spotCharacter));
  auto daily = player.Only<SpotDaily>();
  auto& out = daily->DailyUSpotCharacterIds;
  if (std::ranges::find(out, met->Id) == out.end()) throw Refusal{"spot", "今日は出かけていません。"};
  auto friendly = player.With<&Character::CharacterMasterId>(
      call.world.Find<SpotCharacterMaster>(spotCharacter)->CharacterMasterId);
  // Meetings with somebody who has nothing new to tell, and can't come closer, don't count for the day.
  bool isFree = KnowsAllFrom(call, spotCharacter) && friendly &&
                friendly->AffectionLevel >= AffectionLimit(call.world, *friendly);
  if (!isFree && daily->Count >= MeetingsADay) throw Refusal{"spot", "今日はもう、たくさん寄り道しました。"};
  // Adds 1 or 0, so a free meeting neither uses up the day's five nor is refused once they are
  // gone.
  player.Edit(daily, [&](SpotDaily& d) { d.Count += !isFree; });
  if (!met->FirstReadAt) player.Edit(met, [&](SpotCharacter& c) { c.FirstReadAt = call.now; });
  for (auto& said : player.All<SceneBranch>()) {  // the next time they ask anew
    auto question = call.world.Find<SceneBranchMaster>(said->SceneBranchMasterId);
    if (question->Type == SceneBranchTypes::Spot) player.Remove(said);
  }
  // Free meetings count for missions too, though not for the day.
  Count(call, MissionConditionTypes::SpotDateCount);
}

}  // namespace standin
