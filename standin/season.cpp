/*
 * Takes a player from one season into the next and keeps the story's map open. EndSeason hands out
 * what is still due for event missions and circle battles, and it has to run before BeginSeason,
 * which removes those missions. BeginSeason asks the world's rows which of the player's things
 * belong to an event or have an end date, and removes them together with the traces of circle
 * battles.
 */
#include "standin/season.h"

#include "api/records/all.h"
#include "standin/circle_battle.h"
#include "standin/goods.h"
#include "standin/progress.h"

namespace standin {

namespace {

template <class Row, class Condition>
void Forget(Player& player, Condition isOver) {
  for (auto& row : player.Where<Row>(isOver)) player.Remove(row);
}

}  // namespace

void KeepStoryOpen(GameWorld& world) {
  for (auto& node : world.All<LocationNodeMaster>()) {
    if (world.Find<LocationMaster>(node->LocationMasterId)->Type != LocationTypes::Normal) continue;
    // The row is copied, changed and put back whole; locations of other types keep their dates.
    auto open = *node;
    open.UnlockDate = {};
    world.Put(open);
  }
}

void EndSeason(Call& call) {
  SendRewards(call, call.player.Where<Mission>([&](auto& mission) {
    return bool(call.world.Find<MissionMaster>(mission.MissionMasterId)->EventGroupMasterId);
  }));
  PayCircleBattles(call);
}

void BeginSeason(Call& call) {
  auto& [world, player, now, everyone] = call;
  auto always = [](auto&) { return true; };
  Forget<Location>(player, [&](auto& row) {
    auto map = world.Find<LocationMaster>(row.LocationMasterId);
    return bool(world.Find<EventMaster>(map->EventMasterId)->EventGroupMasterId);
  });
  Forget<LocationUnlockPoint>(player, always);
  Forget<EventGroup>(player, always);
  Forget<Mission>(player,
                  [&](auto& row) { return bool(world.Find<MissionMaster>(row.MissionMasterId)->EventGroupMasterId); });
  Forget<ExchangeThing>(player,
                        [&](auto& row) { return bool(world.Find<ExchangeMaster>(row.ExchangeMasterId)->EndDate); });
  Forget<ShopProduct>(player,
                      [&](auto& row) { return bool(world.Find<ShopProductMaster>(row.ShopProductMasterId)->EndDate); });
  Forget<LoginBonus>(player,
                     [&](auto& row) { return bool(world.Find<LoginBonusMaster>(row.LoginBonusMasterId)->EndDate); });
  // Counted before the rows go, and again afterwards; the difference is added to EarlierDraws.
  // With 30 draws before and 12 after, 18 are added, so the total does not shrink.
  auto draws = DrawsOf(call);
  Forget<Gacha>(player, [&](auto& row) {
    auto detail = world.Find<GachaDetailMaster>(row.GachaDetailMasterId);
    return bool(world.Find<GachaMaster>(detail->GachaMasterId)->EndDate);
  });
  player.Remember().EarlierDraws += draws - DrawsOf(call);
  for (auto& step : player.All<GachaStep>()) player.Edit(step, [](GachaStep& s) { s.Step = 1; });
  Forget<CircleBattle>(player, always);
  Forget<CircleBattleMember>(player, always);
  Forget<CircleBattleControlReward>(player, always);
  Forget<CircleBattleRankingReward>(player, always);
  auto& notes = player.Remember();
  notes.KillsPaid.clear(), notes.BattlesSettled.clear(), notes.FilmsTold.clear();
  notes.SurveysAnswered.clear();
  // Circles are shared, so each call clears them for everybody and not only for this player.
  for (auto& [code, circle] : everyone.Circles) {  // also those of which nobody is left who plays
    circle.TakenBattle = 0, circle.HurtBoss = 0, circle.DeedsOfFormer.clear();
  }
}

}  // namespace standin
