#include "standin/spots.h"

#include <algorithm>
#include <set>

#include "api/records/all.h"
#include "standin/periods.h"
#include "standin/progress.h"
#include "standin/status.h"

namespace standin {

namespace {

constexpr i32 MeetingsADay = 5;
constexpr i64 DaySeconds = 86'400, DaysUntilOneStaysIn = 3;

i64 AreaOf(const GameWorld& world, const SpotCharacter& met) {
  auto place = world.Find<SpotCharacterMaster>(met.SpotCharacterMasterId);
  return world.Find<SpotAreaPointMaster>(place->SpotAreaPointMasterId)->SpotAreaMasterId;
}
/// Nobody waits where the player can't go yet.
bool IsReachable(Call& call, const SpotCharacter& met) {
  return bool(call.player.With<&SpotAreaOpen::SpotAreaMasterId>(AreaOf(call.world, met)));
}

}  // namespace

void ShowUpAtSpots(Call& call, const CharacterMaster& style) {
  auto& [world, player, now, everyone] = call;
  std::set<i64> opened;
  auto school = world.Find<CharacterBaseMaster>(style.CharacterBaseMasterId)->CharacterSchoolMasterId;
  for (auto& area : world.AllWith<&SpotAreaMaster::CharacterSchoolMasterId>(*school)) {
    if (player.With<&SpotAreaOpen::SpotAreaMasterId>(area->Id)) continue;
    player.Add(SpotAreaOpen{.SpotAreaMasterId = area->Id});
    opened.insert(area->Id);
  }
  auto own = world.With<&SpotCharacterMaster::CharacterMasterId>(style.Id);
  if (own) player.For<&SpotCharacter::SpotCharacterMasterId>(own->Id);
  player.Edit(player.Only<SpotDaily>(), [&](SpotDaily& daily) {
    for (auto& met : player.All<SpotCharacter>()) {
      bool isNew = met->SpotCharacterMasterId == own->Id || opened.contains(AreaOf(world, *met));
      if (isNew && IsReachable(call, *met)) daily.DailyUSpotCharacterIds.push_back(met->Id);
    }
  });
}

void GoOutAnew(Call& call) {
  auto students = call.player.All<SpotCharacter>();
  auto turn = DayOf(call.now).UnixSeconds() / DaySeconds;
  call.player.Edit(call.player.Only<SpotDaily>(), [&](SpotDaily& daily) {
    daily.Count = 0;
    daily.DailyUSpotCharacterIds.clear();
    for (auto& met : students) {
      if (++turn % DaysUntilOneStaysIn && IsReachable(call, *met)) daily.DailyUSpotCharacterIds.push_back(met->Id);
    }
  });
}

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
  player.Edit(daily, [&](SpotDaily& d) { d.Count += !isFree; });
  if (!met->FirstReadAt) player.Edit(met, [&](SpotCharacter& c) { c.FirstReadAt = call.now; });
  for (auto& said : player.All<SceneBranch>()) {  // the next time they ask anew
    auto question = call.world.Find<SceneBranchMaster>(said->SceneBranchMasterId);
    if (question->Type == SceneBranchTypes::Spot) player.Remove(said);
  }
  Count(call, MissionConditionTypes::SpotDateCount);
}

}  // namespace standin
