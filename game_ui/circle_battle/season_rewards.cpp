#include "game_ui/circle_battle/season_rewards.h"

#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_detail_navigator.h"

using enum CircleBattleModeTypes;

namespace {

std::vector<one<CircleBattleControlRewardMaster>> SharesOf(const IMemoryDB& db, const CircleBattleSeason& season) {
  std::vector<one<CircleBattleControlRewardMaster>> shares;
  for (auto& share : db.CircleBattleControlRewardsMaster.Naming(season.Master)) shares.push_back(share);
  std::ranges::stable_sort(shares, {}, [](auto& share) { return share->ControlRate; });
  return shares;
}

/// "50": the last share that the circle has reached.
std::string ReachedShare(const IMemoryDB& db, const CircleBattleState& state) {
  std::string reached;
  for (auto& share : SharesOf(db, state.Season)) {
    if (share->ControlRate <= state.ControlRate()) reached = fmt::format("{:.7g}", share->ControlRate * 100);
  }
  return reached;
}

/// It has gone by the time when this is told.
std::string FirstBoss(const IMemoryDB& db, const CircleBattleState& state) {
  auto quest = CurrentNode(db, state.Season.FirstHalf)->QuestMasterId;
  return std::string(LeaderOf(*quest->EnemyPartyMasterId).Enemy->Name);
}

/// The second half's bosses have the levels of their places, and the last one comes back as often as it is beaten.
int LastBeaten(const IMemoryDB& db, const CircleBattleState& state) {
  auto bosses = static_cast<i32>(db.LocationNodesMaster.GetByLocationMasterId[state.Season.SecondHalf->Id].size());
  return std::min(*state.Result->NumberOfRepulsions, bosses);
}

std::string KillTitle(const std::string& boss, int level, const CircleBattleResult& result) {
  auto place = result.NowRank    ? "TOP " + ToUiString(*result.NowRank, true)
               : result.NowRange ? fmt::format("TOP {}%", static_cast<int>(*result.NowRange))
                                 : "圏外";
  return fmt::format("{} Lv.{} 討伐完了\n<size=40>ワールドランキングが更新されます</size>\n<color=#FE6D1E>{}</color>",
                     boss, level, place);
}

}  // namespace

std::vector<IconArgs> SeasonRewards::IconsOf(opt<i64> package) const { return RewardIcons(db, icons, package); }

Task<> SeasonRewards::Tell(const std::vector<IconArgs>& shown, std::size_t place) const {
  if (place < shown.size()) co_await details.OpenDetailWindow(shown[place]);
}

// ---- From the bosses

RewardInfoViewModel SeasonRewards::Next(const CircleBattleState& state) const {
  if (state.Mode == SecondHalf) {
    auto quest = CurrentNode(db, state.Season.SecondHalf)->QuestMasterId.Find();
    return {.SuppressionRewardIconArgs = quest ? RewardIcons(db, icons, *quest) : std::vector<IconArgs>()};
  }
  RewardInfoViewModel panel;
  auto shares = SharesOf(db, state.Season);
  auto next = std::ranges::find_if(shares, [&](auto& share) { return share->ControlRate > state.ControlRate(); });
  if (next != shares.end()) panel.ControlRewardIconArgs = IconsOf(i64((*next)->ControlRewardPackageMasterId));
  if (!shares.empty() && shares.back()->DestroyRewardPackageMasterId) {
    panel.SuppressionRewardIconArgs = IconsOf(i64(*shares.back()->DestroyRewardPackageMasterId));
  }
  return panel;
}

Task<> SeasonRewards::Open(const CircleBattleState& state) const {
  return OpenTitledRewardWindow(navigator, {.Title = "確認",
                                            .Rewards = state.Mode == FirstHalf ? ForShares(state) : ForLevels(state),
                                            .JumpFrom = JumpTypes::CircleBattle});
}

SeasonRewards::Rows SeasonRewards::ForShares(const CircleBattleState& state) const {
  Rows rows;
  for (auto& share : SharesOf(db, state.Season)) {
    rows.push_back({.Title = fmt::format("{:.0f}% 制圧報酬", share->ControlRate * 100),
                    .RewardItems = IconsOf(i64(share->ControlRewardPackageMasterId))});
    if (!share->DestroyRewardPackageMasterId) continue;
    rows.push_back({.Title = "討伐報酬", .RewardItems = IconsOf(i64(*share->DestroyRewardPackageMasterId))});
  }
  return rows;
}

SeasonRewards::Rows SeasonRewards::ForLevels(const CircleBattleState& state) const {
  Rows rows;
  std::vector<one<LocationNodeMaster>> nodes;
  for (auto& node : db.LocationNodesMaster.GetByLocationMasterId[state.Season.SecondHalf->Id]) nodes.push_back(node);
  std::ranges::stable_sort(nodes, {}, [](auto& node) { return node->Order; });
  for (auto& node : nodes) {
    auto quest = node->QuestMasterId.Find();
    auto things = quest ? RewardIcons(db, icons, *quest) : std::vector<IconArgs>();
    if (things.empty()) continue;
    rows.push_back({.Title = "Lv." + std::string(node->Name) + " 討伐報酬", .RewardItems = std::move(things)});
  }
  return rows;
}

std::vector<LevelUpWindowArgs> SeasonRewards::Achieved(const CircleBattleState& state, const SeasonNews& news) const {
  using enum LevelUpWindowTypes;
  std::vector<LevelUpWindowArgs> achieved;
  if (auto won = news.Rewards) {
    if (!won->ControlRewardReceivedThings.empty())
      achieved.push_back({.Type = ResultReward,
                          .Title = "制圧率達成：" + ReachedShare(db, state) + "%",
                          .Rewards = won->ControlRewardReceivedThings});
    if (!won->DestroyRewardReceivedThings.empty())
      achieved.push_back({.Type = ResultReward,
                          .Title = FirstBoss(db, state) + " 討伐完了",
                          .Rewards = won->DestroyRewardReceivedThings});
    if (!won->KillRewardReceivedThings.empty())
      achieved.push_back({.Type = CircleBattle,
                          .Title = KillTitle(state.Enemy().Name, LastBeaten(db, state), *state.Result),
                          .Rewards = won->KillRewardReceivedThings});
  } else if (news.BeatenLevel) {
    achieved.push_back(
        {.Type = CircleBattle, .Title = KillTitle(state.Enemy().Name, *news.BeatenLevel, *state.Result)});
  }
  return achieved;
}

// ---- From the ranking of all circles

std::vector<one<CircleBattleRankingRewardMaster>> SeasonRewards::ForPlaces(const one<EventMaster>& event) const {
  std::vector<one<CircleBattleRankingRewardMaster>> rewards;
  for (auto& reward : db.CircleBattleRankingRewardsMaster.Naming(db.CircleBattlesMaster.Naming(event).First())) {
    rewards.push_back(reward);
  }
  std::ranges::stable_sort(rewards, {}, [](auto& reward) { return reward->Order; });
  return rewards;
}

std::vector<IconArgs> SeasonRewards::OfPlace(const one<EventMaster>& event, const CircleBattleResult& result) const {
  std::vector<IconArgs> present;
  for (auto& reward : ForPlaces(event)) {
    if (!NeedsMark(*reward, result.NowRank, result.NowRange)) continue;
    auto more = IconsOf(i64(reward->RewardPackageMasterId));
    present.insert(present.end(), more.begin(), more.end());
  }
  return present;
}

Task<> SeasonRewards::OpenPlaces(const one<EventMaster>& event, const one<CircleBattleResult>& result) const {
  TitledRewardWindowArgs window{.Title = "ランキング報酬",
                                .Message = "集計後のランキングに応じて報酬を獲得できます",
                                .JumpFrom = JumpTypes::CircleBattle};
  for (auto& reward : ForPlaces(event)) {
    TitledRewardWindowArgs::Row row{.Title = TitleOf(*reward),
                                    .RewardItems = IconsOf(i64(reward->RewardPackageMasterId))};
    if (NeedsMark(*reward, result->NowRank, result->NowRange)) row.MarkedText = "暫定報酬";
    window.Rewards.push_back(std::move(row));
  }
  return OpenTitledRewardWindow(navigator, std::move(window));
}
