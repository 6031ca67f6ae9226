/*
 * Fills the one model behind the result screen, sheet by sheet, and answers the presses on it.
 * ShowResultBackground has to come first, because it replaces the whole model and so drops every
 * sheet shown before. The sheets that return a task go through Arrive, which changes the model and
 * then waits; MVPs and navigation appear without a wait. Presses on rewards and tips come back as
 * a place in the list, which is checked before use.
 */
#include "battle/report/result_views.h"

#include <fmt/core.h>

#include "api/records/item.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/services/mining_service.h"

namespace {

/// How long it takes from one sheet to the next.
constexpr double ArrivalSeconds = 0.3;
/// How long it takes until the light covers the field.
constexpr double CoverSeconds = 0.42;

}  // namespace

// The change has to run before the first wait. The lambdas passed in refer to their callers'
// parameters, and those callers return this task instead of awaiting it, so the parameters are
// gone by the time the delay ends.
template <class Change>
Task<> ResultViews::Arrive(Change change) {
  View.Update(change);
  co_await Delay(ArrivalSeconds);
}

void ResultViews::ShowResultBackground(BattleOutcome outcome, BattleTypes battleType, std::string figureOfLoser,
                                       std::function<void()> onFadeComplete) {
  // Only the banner of a won score attack differs; a lost one shows "defeat" like any other
  // battle.
  auto victory = battleType == BattleTypes::ScoreAttack ? "finish" : "victory";
  View = Model{.Banner = outcome == BattleOutcome::Victory ? victory : "defeat",
               .CoverTime = static_cast<int>(CoverSeconds * 1000),
               .QuestName = model.Quest.Value(),
               .Loser = std::move(figureOfLoser)};
  // The wait equals CoverTime, 0.42 seconds or 420 milliseconds. IsCovered is set before the
  // callback, so whatever that does finds the field marked as covered.
  cover = Sequence().Wait(CoverSeconds).Then([this, onFadeComplete] {
    View.Update([](Model& shown) { shown.IsCovered = true; });
    if (onFadeComplete) onFadeComplete();
  });
}

Task<> ResultViews::ShowResultDamageView(std::string rankData, std::string damage, std::string damagePercentage,
                                         bool newRecord, bool showPercentage) {
  return Arrive([&](Model& shown) {
    // Filled by position, so the order must match the fields of DamageView; swapped strings or
    // flags would still compile.
    shown.Damage = {std::move(rankData), std::move(damage), std::move(damagePercentage), newRecord, showPercentage};
  });
}

Task<> ResultViews::ShowResultLevelProgress(const MiningLevelProgress& progress) {
  ProgressView view{.Level = progress.Level, .Point = progress.Point, .MaxPoint = progress.NextLevelPoint};
  if (progress.NextLevelReward) view.Reward = icons.From(*progress.NextLevelReward).Args;
  return Arrive([&](Model& shown) { shown.Mining = std::move(view); });
}

Task<> ResultViews::ShowResultRankProgress(i64 currentPoints, i64 maxPoints, int rank) {
  return Arrive([&](Model& shown) { shown.Rank = {.Level = rank, .Point = currentPoints, .MaxPoint = maxPoints}; });
}

// Shows none to three entries: a role without a pawn, or with one the model can't find, is left
// out. If nobody healed, only attack and defence appear.
void ResultViews::ShowMvpDataView(opt<PawnId> attacker, opt<PawnId> defender, opt<PawnId> healer) {
  View.Update([&](Model& shown) {
    shown.Mvps.clear();
    AddMvp(shown.Mvps, "アタック", "sword", attacker);
    AddMvp(shown.Mvps, "ディフェンス", "shield", defender);
    AddMvp(shown.Mvps, "ヒール", "heart", healer);
  });
}

void ResultViews::AddMvp(std::vector<MvpView>& mvps, const char* title, const char* sign,
                         const opt<PawnId>& pawn) const {
  if (auto view = pawn ? model.FindPawn(pawn) : nullptr) mvps.push_back({title, sign, IconOf(*view)});
}

Task<> ResultViews::ShowRewardsView(std::vector<IconArgs> rewards) {
  return Arrive([&](Model& shown) {
    shown.Rewards.clear();
    for (auto& reward : rewards) shown.Rewards.push_back({.Icon = std::move(reward)});
  });
}

// In a maze there is only Next, whatever the outcome. Elsewhere a victory gives Next and a defeat
// Replay, and Home joins either unless a tutorial runs, which sets HomeLock instead.
void ResultViews::ShowResultNavigation(BattleOutcome outcome, BattleTypes battleType) {
  bool isOrdinary = battleType != BattleTypes::Maze, isVictory = outcome == BattleOutcome::Victory;
  bool isTutorial = model.Tutorial != BattleTutorialTypes::None;
  View.Update([&](Model& shown) {
    shown.Navigation = {.Home = isOrdinary && !isTutorial,
                        .Next = isVictory || !isOrdinary,
                        .Replay = !isVictory && isOrdinary,
                        .HomeLock = isTutorial};
    shown.Tips.clear();
    if (isVictory || !isOrdinary) return;
    // Tips are copied here, so SetTips has to come before. They keep the order of shownTips,
    // because FollowTip looks up the pressed place there.
    for (auto& tip : shownTips) shown.Tips.push_back({tip.Title, tip.ButtonLabel});
  });
}

Task<> ResultViews::OpenReward(int place) {
  auto& rewards = View->Rewards;
  // The icon is passed by value, so the detail view has its own copy even if the model changes
  // while it is open.
  if (place >= 0 && place < std::ssize(rewards)) co_await Does.MoveToRewardDetail(rewards[place].Icon);
}
Task<> ResultViews::OpenMiningReward() {
  if (View->Mining && View->Mining->Reward) co_await Does.MoveToRewardDetail(*View->Mining->Reward);
}
Task<> ResultViews::FollowTip(int place) {
  if (place >= 0 && place < std::ssize(shownTips)) co_await tips.Follow(shownTips[place]);
}

IconArgs IconOf(const PawnMasterView& pawn) {
  return {.Id = pawn.MasterId->Value,
          .MainArgs = IconCharacterArgs{.MasterId = pawn.MasterId->Value,
                                        .CharacterRarity = pawn.Rarity,
                                        .CharacterAttribute = pawn.Attribute,
                                        .CharacterType = pawn.Type,
                                        .Level = pawn.Level,
                                        .AssetId = std::string(pawn.AssetId)}};
}
