#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/motion/tween.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/report/defeat_tips.h"
#include "game_ui/icons/icon_args.h"

class IIconArgsFromThing;
struct MiningLevelProgress;

/// How a battle ended, sheet by sheet, and where the player goes from there. Each task ends when its sheet has arrived.
class ResultViews {
 public:
  /// What the buttons do.
  struct {
    std::function<Task<>()> MoveBack, MoveToHome, OpenBattleReport;
    std::function<Task<>(IconArgs)> MoveToRewardDetail;
  } Does;

  /// `onFadeComplete` comes when the sky covers the field.
  void ShowResultBackground(BattleOutcome outcome, BattleTypes battleType, std::string figureOfLoser,
                            std::function<void()> onFadeComplete);
  Task<> ShowResultDamageView(std::string rankData, std::string damage, std::string damagePercentage, bool newRecord,
                              bool showPercentage);
  Task<> ShowResultLevelProgress(const MiningLevelProgress& progress);
  Task<> ShowResultRankProgress(i64 currentPoints, i64 maxPoints, int rank);
  void ShowMvpDataView(opt<PawnId> attacker, opt<PawnId> defender, opt<PawnId> healer);
  Task<> ShowRewardsView(std::vector<IconArgs> rewards);
  void ShowResultNavigation(BattleOutcome outcome, BattleTypes battleType);
  /// They are shown with the navigation of a defeat.
  void SetTips(std::vector<DefeatTip> next) { shownTips = std::move(next); }
  void Clear() { View = Model(); }

  // ---- What the template shows
  struct DamageView {
    std::string Rank, Damage, Percentage;
    bool IsRecord = false, HasPercentage = false;
    FIELDS(Rank, Damage, Percentage, IsRecord, HasPercentage)
  };
  struct ProgressView {
    i64 Level{}, Point{}, MaxPoint{};  // none at the highest level
    std::optional<IconArgs> Reward;    // for the next level
    FIELDS(Level, Point, MaxPoint, Reward)
  };
  struct MvpView {
    std::string Title, Sign;
    IconArgs Icon;
    FIELDS(Title, Sign, Icon)
  };
  struct RewardView {
    IconArgs Icon;
    FIELDS(Icon)
  };
  struct NavigationView {
    bool Home = false, Next = false, Replay = false, HomeLock = false;
    FIELDS(Home, Next, Replay, HomeLock)
  };
  struct TipView {
    std::string Title, ButtonLabel;
    FIELDS(Title, ButtonLabel)
  };
  struct Model {
    std::string Banner;  // "victory", "defeat" or "finish"; none before the end
    int CoverTime{};     // milliseconds until the field is covered
    bool IsCovered = false;
    std::string QuestName;
    std::string Loser;  // the figure of who led a lost battle
    std::optional<DamageView> Damage;
    std::optional<ProgressView> Mining, Rank;
    std::vector<MvpView> Mvps;
    std::vector<RewardView> Rewards;
    std::optional<NavigationView> Navigation;
    std::vector<TipView> Tips;
    FIELDS(Banner, CoverTime, IsCovered, QuestName, Loser, Damage, Mining, Rank, Mvps, Rewards, Navigation, Tips)
  };
  Property<Model> View;

  // ---- What the player presses
  Task<> MoveBack() { return Does.MoveBack(); }
  Task<> MoveToHome() { return Does.MoveToHome(); }
  Task<> OpenBattleReport() { return Does.OpenBattleReport(); }
  Task<> OpenReward(int place);
  Task<> OpenMiningReward();
  Task<> FollowTip(int place);
  ACTIONS(MoveBack, MoveToHome, OpenBattleReport, OpenReward, OpenMiningReward, FollowTip)

 private:
  template <class Change>
  Task<> Arrive(Change change);
  void AddMvp(std::vector<MvpView>& mvps, const char* title, const char* sign, const opt<PawnId>& pawn) const;

  BattleDataStorageModel& model = Given();
  IIconArgsFromThing& icons = Given();
  DefeatTips& tips = Given();
  std::vector<DefeatTip> shownTips;
  TweenSlot cover;
};

/// The icon of a pawn, for results and the report.
IconArgs IconOf(const PawnMasterView& pawn);
