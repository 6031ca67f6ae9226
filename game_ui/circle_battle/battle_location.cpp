#include "api/connection/adjusted_time.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "assets/keys.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/circle_battle/circle_battle.h"
#include "game_ui/circle_battle/location_panels.h"
#include "game_ui/circle_battle/season_problem.h"
#include "game_ui/guide/guided_window.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/level_up/level_up.h"
#include "game_ui/page/arrival.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/destination_args.h"
#include "game_ui/services/destinations.h"

using enum CircleBattleModeTypes;

namespace {

struct EventInfoViewModel {
  CircleBattleModeTypes ModeType{};
  std::string Period;
  bool IsBattleEnable = false;
  FIELDS(ModeType, Period, IsBattleEnable)
};

class CircleBattleLocationController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IBgmService& music = Given();
  IDestinations& destinations = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNavigator& navigator = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  Task<> Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetBgmArgs(BgmTypes::BravePreBattle2),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "サークル対抗制圧戦",
                                .GameGuideType = GameGuideTypes::CircleBattle}});
    problem = co_await Refresh();
    IsShown = problem == SeasonProblems::None;
    clock.Run([this] { return WatchClock(); }).Forget();
  }
  SeasonProblems Problem() const { return problem; }

  // ---- Into battle

  Task<> MoveToQuestPreparation() {
    if (!co_await CanFight(navigator, destinations, functionBlocker)) co_return;
    if (TodayRemainingCount.Value() < 1) co_return toast.ThrowWarning("本日の出撃上限に達しています");
    if (state.Mode == FirstHalf && state.Result->BossGroupId) {
      auto quest = co_await Open(navigator, CircleBattleDifficultySelectWindowArgs{.BossGroupId = *state.Result->BossGroupId},
                                 IGameNavigator::DoNotCloseExisting);
      if (quest) co_await Prepare(*quest, false);
    } else if (auto quest = CurrentNode(db, state.Season.SecondHalf)->QuestMasterId) {
      co_await Prepare(*quest, false);
    }
  }
  /// Practice takes no try and brings nothing.
  Task<> MoveToQuestPreparationForSimulation() {
    if (!co_await CanFight(navigator, destinations, functionBlocker)) co_return;
    if (state.Mode == FirstHalf && state.Result->BossGroupId) {
      auto quest = co_await Open(
          navigator,
          CircleBattleDifficultySelectWindowArgs{.BossGroupId = *state.Result->BossGroupId + 1, .IsMockBattle = true},
          IGameNavigator::DoNotCloseExisting);
      if (quest) co_await Prepare(*quest, true);
      else Reached(GuidePerformanceAt::CircleBattleCompleteSelectDifficulty);
    } else if (auto quest = MockNode(db, state.Season)->QuestMasterId) {
      co_await Prepare(*quest, true);
    }
  }

  // ---- What is told

  Task<> MoveToContributeRanking() {
    if (!co_await CanFight(navigator, destinations, functionBlocker)) co_return;
    auto members = co_await api(GetApiCircleBattleRankingInCircle, state.Season.Master->Id);
    if (!members) co_return Ranking.Set({});
    co_await MoveTo(navigator,
                    CircleBattleMemberRankingDetailsArgs{.IsSecondHalf = state.Mode == SecondHalf || state.Mode == Ended,
                                                         .Results = *members});
  }
  Task<> OpenRewardWindow() {
    co_await OpenTitledRewardWindow(
        navigator, {.Title = "確認",
                    .Rewards = state.Mode == FirstHalf ? ControlRewards() : KillRewards(),
                    .JumpFrom = JumpTypes::CircleBattle});
  }
  Task<> OpenSuppressionReward(std::size_t place) { return OpenDetail(Rewards->SuppressionRewardIconArgs, place); }
  Task<> OpenControlReward(std::size_t place) { return OpenDetail(Rewards->ControlRewardIconArgs, place); }
  Task<> OpenUserProfileWindow(std::size_t place) {
    if (place >= Ranking->CellArgs.size()) co_return;
    co_await destinations.Open(UserProfileArgs::Window, "プロフィール",
                               std::make_shared<UserProfileArgs>(Ranking->CellArgs[place].UserCode));
  }

  Property<bool> IsShown;
  Property<EventInfoViewModel> Event;
  Property<ProgressInfoViewModel> Progress;
  Property<EnemyInfoViewModel> Enemy;
  Property<RewardInfoViewModel> Rewards;
  Property<RankingInfoViewModel> Ranking;
  Property<i32> TodayRemainingCount;
  Property<std::string> NextPhaseTimeRemaining;
  FIELDS(IsShown, Event, Progress, Enemy, Rewards, Ranking, TodayRemainingCount, NextPhaseTimeRemaining)
  ACTIONS(MoveToQuestPreparation, MoveToQuestPreparationForSimulation, MoveToContributeRanking, OpenRewardWindow,
          OpenSuppressionReward, OpenControlReward, OpenUserProfileWindow)

  /// A point at which a guide may go on.
  Signal<std::string> Reached;

  /// What the circle has achieved since the player was here. The server has handed it out already.
  Task<> OpenReceivedRewardResult() {
    if (state.Mode == Ended) co_return;
    auto rewards = std::exchange(received, {});
    auto beaten = std::exchange(beatenLevel, {});
    if (rewards) {
      co_await Celebrate(LevelUpWindowTypes::ResultReward, "制圧率達成：" + ReachedRate() + "%",
                         rewards->ControlRewardReceivedThings);
      co_await Celebrate(LevelUpWindowTypes::ResultReward, FirstBoss() + " 討伐完了",
                         rewards->DestroyRewardReceivedThings);
      co_await Celebrate(LevelUpWindowTypes::CircleBattle, KillTitle(Enemy->NodeLevel().value_or(0) - 1),
                         rewards->KillRewardReceivedThings);
    } else if (beaten) {
      co_await Celebrate(LevelUpWindowTypes::CircleBattle, KillTitle(*beaten), {}, true);
    }
    if (state.Mode == SecondHalfWaiting) {
      toast.ThrowWarning(BossName(db, state.Season.SecondHalf) + "の襲来に備えてください");
    }
  }

 private:
  Task<SeasonProblems> Refresh() {
    auto now = time.Now();
    state.Season = CurrentCircleBattle(db, now);
    if (!state.Season) co_return SeasonProblems::OutOfPeriod;
    if (!state.Season.IsComplete()) co_return SeasonProblems::InvalidMasterData;
    auto result = co_await api(PostApiCircleBattleGet);
    if (!result || !*result) co_return SeasonProblems::NotBattleResult;
    state.Result = *result;
    state.Mode = state.Season.ModeAt(now, state.ControlRate());
    Event = EventInfoViewModel{.ModeType = state.Mode,
                               .Period = PeriodText(state.Season.Event->QuestCloseDate),
                               .IsBattleEnable = state.Mode == FirstHalf || state.Mode == SecondHalf};
    Progress = state.Progress();
    NextPhaseTimeRemaining = CountdownText(now, state.Season.UnlockDate);
    auto members = co_await api(GetApiCircleBattleRankingInCircle, state.Season.Master->Id);
    Ranking = members ? state.Contributors(*members) : RankingInfoViewModel();

    if (state.Mode == Ended) {
      ShowPlace(state.Season.Event->BackgroundAssetId.empty()
                    ? ""
                    : AcquireAdventureBackgroundAssetKey(state.Season.Event->BackgroundAssetId));
      co_return SeasonProblems::None;
    }
    if (state.Result->ReceivedThingExists) {
      if (auto rewards = co_await api(PostApiCircleBattleGetReward)) received = *rewards;
    }
    Rewards = state.Rewards();
    TodayRemainingCount = Event->IsBattleEnable ? TriesLeft(db, state.Location()) : 0;
    ShowEnemy();
    co_return SeasonProblems::None;
  }
  void ShowEnemy() {
    auto before = Enemy->NodeLevel();
    Enemy = state.Enemy();
    ShowPlace(Enemy->Background);
    auto now = Enemy->NodeLevel();
    if (before && now && *now > *before) beatenLevel = before;
  }
  void ShowPlace(std::string background) {
    place = std::move(background);
    if (!place.empty()) Stand({.Background = Scenery(place)});
  }

  Task<> Prepare(i64 quest, bool isSimulation) {
    auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::CircleBattle; });
    auto ranking = std::make_shared<CircleBattleRankingDetailsArgs>(state.Season.Event, state.Result);
    co_await MoveTo(navigator,
                    QuestPreparationArgs{
                        .QuestMasterId = quest,
                        .PartyId = party->Id,
                        .LoseAdditionalMoveBackCount = 1,
                        .MoveFrom = JumpTypes::CircleBattle,
                        .BackgroundAssetKey = place,
                        .BgmType = BgmTypes::BravePreBattle2,
                        .HasClearParties = !isSimulation,
                        .HasRewards = !isSimulation,
                        .RankingRecord = QuestPreparationArgs::Ranking{
                            .RankingText = Progress->CurrentRanking + Progress->RankingUnit,
                            .RecordTitle = Progress->ContriubteLabel,
                            .RecordValue = Progress->ContriubteValue,
                            .Page = CircleBattleRankingDetailsArgs::Page,
                            .Args = ranking}});
  }

  Task<> OpenDetail(const std::vector<IconArgs>& rewards, std::size_t place) {
    if (place < rewards.size()) co_await details.OpenDetailWindow(rewards[place]);
  }
  std::vector<TitledRewardWindowArgs::Row> ControlRewards() const {
    std::vector<one<CircleBattleControlRewardMaster>> steps;
    for (auto& step : db.CircleBattleControlRewardsMaster.Naming(state.Season.Master)) steps.push_back(step);
    std::ranges::stable_sort(steps, {}, [](auto& step) { return step->ControlRate; });
    std::vector<TitledRewardWindowArgs::Row> rows;
    for (auto& step : steps) {
      rows.push_back({.Title = fmt::format("{:.0f}% 制圧報酬", step->ControlRate * 100),
                      .RewardItems = RewardIcons(db, icons, i64(step->ControlRewardPackageMasterId))});
      if (!step->DestroyRewardPackageMasterId) continue;
      rows.push_back(
          {.Title = "討伐報酬", .RewardItems = RewardIcons(db, icons, i64(*step->DestroyRewardPackageMasterId))});
    }
    return rows;
  }
  std::vector<TitledRewardWindowArgs::Row> KillRewards() const {
    std::vector<TitledRewardWindowArgs::Row> rows;
    for (auto& node : db.LocationNodesMaster.GetByLocationMasterId[state.Season.SecondHalf->Id]) {
      auto quest = node->QuestMasterId.Find();
      if (!quest) continue;
      rows.push_back({.Title = "Lv." + std::string(node->Name) + " 討伐報酬", .RewardItems = RewardIcons(db, icons, *quest)});
    }
    return rows;
  }

  Task<> Celebrate(LevelUpWindowTypes type, std::string title, list<one<ReceivedThing>> things, bool alsoWithout = false) {
    if (things.empty() && !alsoWithout) co_return;
    co_await OpenLevelUpWindow(navigator, {.Type = type,
                                           .Title = std::move(title),
                                           .Rewards = std::move(things),
                                           .SoundEffect = AudioSoundEffectTypes::EnhanceSkill});
  }
  /// It has gone by the time when this is told.
  std::string FirstBoss() const {
    auto quest = CurrentNode(db, state.Season.FirstHalf)->QuestMasterId;
    return std::string(LeaderOf(*quest->EnemyPartyMasterId).Enemy->Name);
  }
  std::string ReachedRate() const {
    one<CircleBattleControlRewardMaster> reached;
    for (auto& step : db.CircleBattleControlRewardsMaster.Naming(state.Season.Master)) {
      if (step->ControlRate > state.ControlRate()) continue;
      if (!reached || step->ControlRate > reached->ControlRate) reached = step;
    }
    return reached ? fmt::format("{:.7g}", reached->ControlRate * 100) : "";
  }
  std::string KillTitle(int level) const {
    auto& result = *state.Result;
    auto place = result.NowRank    ? "TOP " + ToUiString(*result.NowRank, true)
                 : result.NowRange ? fmt::format("TOP {}%", static_cast<int>(*result.NowRange))
                                   : "圏外";
    return fmt::format(
        "{} Lv.{} 討伐完了\n<size=40>ワールドランキングが更新されます</size>\n<color=#FE6D1E>{}</color>", Enemy->Name, level,
        place);
  }

  Task<> WatchClock() {
    while (true) {
      co_await Delay(1);
      if (state.Mode == FirstHalf) NextPhaseTimeRemaining = CountdownText(time.Now(), state.Season.UnlockDate);
    }
  }

  SeasonProblems problem{};
  CircleBattleState state{.db = db, .icons = icons};
  std::string place;
  one<CircleBattleRewardResult> received;
  std::optional<int> beatenLevel;  // since the player was here
  Latest clock;
};

struct CircleBattleLocationComponent : TellingPage<CircleBattleLocationController, CircleBattleLocationArgs> {
  Element guideRewardHole, guideMockBattleButtonHole;
  FIELDS(guideRewardHole, guideMockBattleButtonHole)
  Use<IGameNavigator> navigator;
  Use<IGuideComponent> guide;

  Task<bool> ProcessOnCreate(std::shared_ptr<CircleBattleLocationArgs> args) override {
    GetController().Reached.Subscribe(bindings, [this](const std::string& point) { Guide(point); });
    return TellingPage::ProcessOnCreate(std::move(args));
  }

 private:
  Task<> Tell() override {
    auto& battle = GetController();
    if (battle.Problem() != SeasonProblems::None) {
      co_return co_await TellAndGoHome(*navigator, battle.Problem(), false);
    }
    co_await battle.OpenReceivedRewardResult();
    if (battle.Event->ModeType != Ended) Guide(GuidePerformanceAt::CircleBattleLocation);
  }
  void Guide(std::string point) {
    GuideUiViewModel ui{
        .Holes = {{"guideRewardHole", guideRewardHole}, {"guideMockBattleButtonHole", guideMockBattleButtonHole}},
        .Owner = Hold()};
    auto canFight = [this](const GuideDetailViewModel&) { return GetController().Event->IsBattleEnable; };
    ui.Validators["GUIDE_ValidateIsBattleEnable"] = canFight;
    ui.Validators["GUIDE_ValidateIsBattleDisable"] = [canFight](auto& guide) { return !canFight(guide); };
    guide->PerformIfRequired(std::move(point), std::move(ui)).Forget();
  }
};

// ---- How hard the boss shall be

struct DifficultyData {
  i32 DifficultType{};
  i64 QuestMasterId{};
  std::string Illust, Name, Power;
  FIELDS(DifficultType, Illust, Name, Power)
};

class CircleBattleDifficultySelectWindowController : public ModalController<opt<i64>> {
  IMemoryDB& db = Given();

 public:
  void Show(const CircleBattleDifficultySelectWindowArgs& args) {
    Frame = ClosingFrame(args.IsMockBattle ? "制圧模擬戦選択" : "制圧本戦選択");
    IsMockBattle = args.IsMockBattle;
    std::vector<one<CircleBattleBossMaster>> bosses;
    for (auto boss : db.CircleBattleBossesMaster) {
      if (boss->GroupId == args.BossGroupId) bosses.push_back(boss);
    }
    std::ranges::stable_sort(bosses, {}, [](auto& boss) { return i64(boss->QuestMasterId); });
    std::vector<DifficultyData> offered;
    for (i32 place = 0; place < std::ssize(bosses); ++place) {
      auto party = bosses[place]->QuestMasterId->EnemyPartyMasterId.Find();
      auto leader = party ? LeaderOf(*party) : BossEnemy();
      if (!leader.Enemy) continue;
      offered.push_back({.DifficultType = place + 1,
                         .QuestMasterId = bosses[place]->QuestMasterId,
                         .Illust = leader.Enemy->AssetId.empty()
                                       ? ""
                                       : AcquireCharacterVerticalIllustAssetKey(leader.Enemy->AssetId),
                         .Name = std::string(leader.Enemy->Name),
                         .Power = ToUiString(party->CombatPower, true)});
    }
    Difficulties = std::move(offered);
  }
  void Choose(std::size_t place) {
    if (place < Difficulties->size()) Close(Difficulties->at(place).QuestMasterId);
  }

  Property<bool> IsMockBattle;
  Property<std::vector<DifficultyData>> Difficulties;
  FIELDS_OF(ModalController, IsMockBattle, Difficulties)
  ACTIONS_OF(ModalController, Choose)
};

struct CircleBattleDifficultySelectWindow
    : GuidedWindow<CircleBattleDifficultySelectWindowController, CircleBattleDifficultySelectWindowArgs> {
  void Guide(IGuideComponent& guide) override {
    guide.PerformIfRequired(GuidePerformanceAt::CircleBattleSelectDifficulty,
                            {.Holes = {{"guideCloseButtonHole", Owner().Find("DialogCloseButton")}}, .Owner = Hold()})
        .Forget();
  }
};

}  // namespace

void RegisterCircleBattleLocation(Scope& root) {
  AddView<CircleBattleLocationComponent>(root, "game_ui/circle_battle/CircleBattleLocation.qml");
  AddView<CircleBattleDifficultySelectWindow>(root, "game_ui/circle_battle/CircleBattleDifficultySelectWindow.qml");
}
