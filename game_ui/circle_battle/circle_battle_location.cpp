#include "api/endpoints/circle.h"
#include "api/records/by_name.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/lost_answers.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/circle_battle/season_page.h"
#include "game_ui/circle_battle/season_rewards.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/new_day.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/services/holdings.h"
#include "game_ui/tutorial_guide/guided_window.h"

using enum CircleBattleModeTypes;

namespace {

struct EventInfoViewModel {
  ByName<CircleBattleModeTypes> ModeType{};
  std::string Period;
  bool IsBattleEnable = false;
  FIELDS(ModeType, Period, IsBattleEnable)
};

class CircleBattleLocationController : public SeasonController {
  IApiClient& api = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IRewardService& rewardService = Given();
  LostAnswers lost;
  SeasonRewards rewards;

 public:
  Task<> Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetBgmArgs(BgmTypes::BravePreBattle2),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "サークル対抗制圧戦",
                                .GameGuideType = GameGuideTypes::CircleBattle}});
    co_await Arrive();
    newDay.Follow(Showing(), [this] { CountTries(); });
  }

  // ---- Into battle

  Task<> MoveToQuestPreparation() {
    if (!co_await CanFight(navigator, functionBlocker)) co_return;
    if (TodayRemainingCount.Value() < 1) co_return toast.ThrowWarning("本日の出撃上限に達しています");
    if (state.Mode == FirstHalf && state.Result->BossGroupId) {
      auto quest =
          co_await Open(navigator, CircleBattleDifficultySelectWindowArgs{.BossGroupId = *state.Result->BossGroupId},
                        IGameNavigator::DoNotCloseExisting);
      if (quest) co_await Prepare(*quest, false);
    } else if (auto quest = CurrentNode(db, state.Season.SecondHalf)->QuestMasterId) {
      co_await Prepare(*quest, false);
    }
  }
  /// Practice takes no try and brings nothing.
  Task<> MoveToQuestPreparationForSimulation() {
    if (!co_await CanFight(navigator, functionBlocker)) co_return;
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
    if (!co_await CanFight(navigator, functionBlocker)) co_return;
    auto members = co_await api(GetApiCircleBattleRankingInCircle, state.Season.Master->Id);
    if (!members) co_return Ranking.Set({});
    co_await MoveTo(
        navigator, CircleBattleMemberRankingDetailsArgs{.IsSecondHalf = state.Mode == SecondHalf || state.Mode == Ended,
                                                        .Results = *members});
  }
  Task<> OpenRewardWindow() { return rewards.Open(state); }
  Task<> OpenSuppressionReward(std::size_t place) { return rewards.Tell(Rewards->SuppressionRewardIconArgs, place); }
  Task<> OpenControlReward(std::size_t place) { return rewards.Tell(Rewards->ControlRewardIconArgs, place); }
  Task<> OpenUserProfileWindow(std::size_t place) {
    if (place >= Ranking->CellArgs.size()) co_return;
    co_await Open(navigator, UserProfileArgs{.UserCode = Ranking->CellArgs[place].UserCode});
  }

  Property<EventInfoViewModel> Event;
  Property<ProgressInfoViewModel> Progress;
  Property<EnemyInfoViewModel> Enemy;
  Property<RewardInfoViewModel> Rewards;
  Property<RankingInfoViewModel> Ranking;
  Property<i32> TodayRemainingCount;
  Property<std::string> NextPhaseTimeRemaining;
  FIELDS_OF(SeasonController, Event, Progress, Enemy, Rewards, Ranking, TodayRemainingCount, NextPhaseTimeRemaining)
  ACTIONS(MoveToQuestPreparation, MoveToQuestPreparationForSimulation, MoveToContributeRanking, OpenRewardWindow,
          OpenSuppressionReward, OpenControlReward, OpenUserProfileWindow)

  /// A point at which a guide may go on.
  Signal<std::string> Reached;

  /// What has happened since the player was here.
  Task<> TellNews() {
    co_await notifications.AllTold();
    if (state.Mode == SecondHalfWaiting) {
      toast.ThrowWarning(BossName(db, state.Season.SecondHalf) + "の襲来に備えてください");
    }
  }

 private:
  void ShowTimeLeft() override { NextPhaseTimeRemaining = CountdownText(time.Now(), state.Season.UnlockDate); }
  Task<SeasonProblems> Refresh() override {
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
    Progress = state.Progress(now);
    ShowTimeLeft();
    auto members = co_await api(GetApiCircleBattleRankingInCircle, state.Season.Master->Id);
    Ranking = members ? state.Contributors(*members) : RankingInfoViewModel();

    SeasonNews achieved;
    if (state.Result->ReceivedThingExists) {
      Holdings before(db);
      auto won = co_await lost.Send([this] { return api(PostApiCircleBattleGetReward); },
                                    [this] { return HasReceivedReward(); });
      if (won) achieved.Rewards = *won;
      if (IsLost(won)) rewardService.TellLater(before.Gains());
    }
    if (state.Mode == Ended) {
      ShowPlace(state.Season.Event->BackgroundAssetId.empty()
                    ? ""
                    : AcquireAdventureBackgroundAssetKey(state.Season.Event->BackgroundAssetId));
    } else {
      Rewards = rewards.Next(state);
      CountTries();
      achieved.BeatenLevel = ShowEnemy();
    }
    for (auto& result : rewards.Achieved(state, achieved)) TellOfResult(notifications, std::move(result)).Forget();
    co_return SeasonProblems::None;
  }
  Task<bool> HasReceivedReward() {
    auto now = co_await api(PostApiCircleBattleGet);
    if (!now) throw LoadRefused(now.Error());
    co_return *now && !(*now)->ReceivedThingExists;
  }
  void CountTries() { TodayRemainingCount = Event->IsBattleEnable ? TriesLeft(db, state.Location()) : 0; }
  /// The level of the boss who was here before, if it has been beaten.
  std::optional<int> ShowEnemy() {
    auto before = Enemy->NodeLevel();
    Enemy = state.Enemy();
    ShowPlace(Enemy->Background);
    auto now = Enemy->NodeLevel();
    return before && now && *now > *before ? before : std::nullopt;
  }
  void ShowPlace(std::string background) {
    place = std::move(background);
    if (!place.empty()) Stand({.Background = Scenery(place)});
  }

  Task<> Prepare(i64 quest, bool isSimulation) {
    auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::CircleBattle; });
    auto ranking = std::make_shared<CircleBattleRankingDetailsArgs>(state.Season.Event, state.Result);
    co_await MoveTo(navigator, QuestPreparationArgs{.QuestMasterId = quest,
                                                    .PartyId = party->Id,
                                                    .WayBack = {.LoseAdditionalMoveBackCount = 1},
                                                    .EndAt = state.Season.Event->QuestCloseDate,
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

  CircleBattleState state{.db = db};
  std::string place;
  NewDay newDay;
};

struct CircleBattleLocationComponent : SeasonPage<CircleBattleLocationController, CircleBattleLocationArgs> {
  Use<IGuideComponent> guide;

  Task<bool> ProcessOnCreate(std::shared_ptr<CircleBattleLocationArgs> args) override {
    GetController().Reached.Subscribe(bindings, [this](const std::string& point) { Guide(point); });
    return SeasonPage::ProcessOnCreate(std::move(args));
  }

 private:
  Task<> TellNews() override {
    auto& battle = GetController();
    co_await battle.TellNews();
    if (battle.Event->ModeType != Ended) Guide(GuidePerformanceAt::CircleBattleLocation);
  }
  void Guide(std::string point) {
    GuideUiViewModel ui{.Screen = Owner(), .Owner = Hold()};
    auto canFight = [this](const GuideDetailViewModel&) { return GetController().Event->IsBattleEnable; };
    ui.Validators["GUIDE_ValidateIsBattleEnable"] = canFight;
    ui.Validators["GUIDE_ValidateIsBattleDisable"] = [canFight](auto& guide) { return !canFight(guide); };
    guide->PerformIfRequired(std::move(point), std::move(ui)).Forget();
  }
};

// ---- How hard the boss shall be

struct DifficultyData {
  ByName<CircleBattleDifficultTypes> DifficultType;  // harder from boss to boss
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
      auto leader = party ? FaceOf(*party) : BossEnemy();
      if (!leader.Enemy) continue;
      offered.push_back(
          {.DifficultType = CircleBattleDifficultTypes(place + 1),
           .QuestMasterId = bosses[place]->QuestMasterId,
           .Illust = leader.Enemy->AssetId.empty() ? "" : AcquireCharacterVerticalIllustAssetKey(leader.Enemy->AssetId),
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
    guide
        .PerformIfRequired(
            GuidePerformanceAt::CircleBattleSelectDifficulty,
            {.Screen = Owner(), .Holes = {{"guideCloseButtonHole", "DialogCloseButton"}}, .Owner = Hold()})
        .Forget();
  }
};

}  // namespace

void RegisterCircleBattleLocation(Scope& root) {
  AddView<CircleBattleLocationComponent>(root, "game_ui/circle_battle/CircleBattleLocation.qml");
  AddView<CircleBattleDifficultySelectWindow>(root, "game_ui/circle_battle/CircleBattleDifficultySelectWindow.qml");
}
