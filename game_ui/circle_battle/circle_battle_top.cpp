#include "game_ui/circle_battle/circle_battle_top.h"

#include "api/endpoints/circle.h"
#include "api/records/by_name.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/quest.h"
#include "api/records/ranking.h"
#include "api/records/story.h"
#include "api/store/lost_answers.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/circle_battle/circle_battle_rules.h"
#include "game_ui/circle_battle/season_page.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/mission/mission.h"
#include "game_ui/page/introduced.h"
#include "game_ui/page/new_day.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/holdings.h"

using enum CircleBattleModeTypes;

namespace {

struct CircleBattleTopModel {
  ByName<CircleBattleModeTypes> ModeType{};
  std::string Period, CurrentRanking, PreviousRanking;
  std::string ProgressLabel, Progress;
  double ProgressAmount{};  // of the first boss
  std::string PhaseTitle;   // who comes next, or is there
  std::string TodayRemainingCount;
  PlayerText LeaderMessage;  // empty: the leader has said nothing
  bool IsReceivableMissionReward = false, ReceivedThingExists = false;
  FIELDS(ModeType, Period, CurrentRanking, PreviousRanking, ProgressLabel, Progress, ProgressAmount, PhaseTitle,
         TodayRemainingCount, LeaderMessage, IsReceivableMissionReward, ReceivedThingExists)
};

std::string PreviousPlace(const CircleBattleResult& result) {
  if (result.LastRank) return fmt::format("{}位", *result.LastRank);
  return result.LastRange ? fmt::format("{}%", static_cast<int>(*result.LastRange)) : "--位";
}

class CircleBattleTopController : public SeasonController {
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IEpisodeService& episodes = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNotificationsMessageBroker& notifications = Given();

 public:
  Task<> Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetBgmArgs(BgmTypes::BravePreBattle1),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "サークル対抗制圧戦",
                                .GameGuideType = GameGuideTypes::CircleBattle}});
    co_await Arrive();
    newDay.Follow(Showing(), [this] { tasks.Start(GoOn()); });
  }

  Task<> MoveToRanking() {
    co_await MoveTo(navigator,
                    CircleBattleRankingDetailsArgs{.EventMaster = season.Event, .CircleBattleResult = result});
  }
  Task<> MoveToMission() { co_await MoveTo(navigator, EventMissionArgs{.EventGroupMasterId = EventGroup()}); }
  Task<> MoveToExchange() { return MoveTo(navigator, ExchangeFor(ExchangeTypes::Circle)); }
  Task<> MoveToLocation() { return MoveToCircleBattleLocation(navigator, functionBlocker); }

  Property<CircleBattleTopModel> Model;
  Property<std::string> NextPhaseTimeRemaining;
  FIELDS_OF(SeasonController, Model, NextPhaseTimeRemaining)
  ACTIONS(MoveToRanking, MoveToMission, MoveToExchange, MoveToLocation)

  /// The story of the season comes before its first battle.
  opt<i64> Introduction() const {
    auto& episode = season.Master->IntroductionEpisodeMasterId;
    if (Model->ModeType == Ended || !episode || episodes.IsReadEpisode(*episode)) return {};
    return i64(*episode);
  }

  /// When all is over, the circle's place is paid. What the server refuses is asked for again on the next visit.
  Task<> ReceiveLastRankingReward() {
    if (Model->ModeType != Ended || !result->CircleBattleId || IsCircleBattlePaid(db, season)) co_return;
    Holdings before(db);
    auto battle = season.Master->Id;
    auto ranking = co_await lost.Send([&] { return api(PostApiCircleBattleRankingGetReward, battle); },
                                      [this] { return IsCircleBattlePaid(db, season); });
    auto things = IsLost(ranking) ? before.Gains() : ranking->ReceivedThings;
    if (things.empty()) co_return;
    badges.ClearCircleBattleRewardsBadge();
    auto percent = ranking->Percent ? static_cast<int>(*ranking->Percent) : 100;
    auto place = ranking->Rank ? ToUiString(*ranking->Rank) + "位" : fmt::format("TOP{}%", percent);
    co_await TellOfResult(notifications, {.Type = LevelUpWindowTypes::ResultReward,
                                          .Title = IsLost(ranking) ? "ランキング報酬" : "ランキング報酬：" + place,
                                          .Rewards = std::move(things)});
  }

 private:
  i64 EventGroup() const { return season.Event->EventGroupMasterId ? i64(*season.Event->EventGroupMasterId) : 0; }

  Task<SeasonProblems> Refresh() override {
    badges.ClearCircleBattleRewardsBadge();
    auto circle = co_await api(GetApiCircleMyCircle);
    if (!circle) co_return SeasonProblems::NotBattleResult;
    if (!*circle) co_return SeasonProblems::NotJoinCircle;
    auto now = time.Now();
    season = CurrentCircleBattle(db, now);
    if (!season) co_return SeasonProblems::OutOfPeriod;
    bool isOver = season.Master && season.IsClosed(now);  // where it was fought no longer matters
    if (!isOver && !season.IsComplete()) co_return SeasonProblems::InvalidMasterData;
    auto state = co_await api(PostApiCircleBattleGet);
    if (!state || !*state) co_return SeasonProblems::NotBattleResult;
    result = *state;
    if (!season.Event->BackgroundAssetId.empty()) {
      Stand({.Background = Scenery(AcquireAdventureBackgroundAssetKey(season.Event->BackgroundAssetId))});
    }
    Model = Describe(now, (*circle)->Message);
    ShowTimeLeft();
    co_return SeasonProblems::None;
  }

  CircleBattleTopModel Describe(Instant now, const PlayerText& message) const {
    float rate = result->ControlRate ? *result->ControlRate : 0;
    auto defeats = result->NumberOfRepulsions ? *result->NumberOfRepulsions : 0;
    CircleBattleTopModel model{.ModeType = season.ModeAt(now, rate),
                               .Period = PeriodText(season.Event->QuestCloseDate),
                               .CurrentRanking = CircleBattlePlace(*result),
                               .PreviousRanking = PreviousPlace(*result),
                               .LeaderMessage = message,
                               .IsReceivableMissionReward = badges.CanReceiveEventMissionRewards(EventGroup()),
                               .ReceivedThingExists = result->ReceivedThingExists};
    if (model.ModeType == Ended) {
      model.ProgressLabel = "討伐数";
      model.Progress = fmt::format("{}体", defeats);
      return model;
    }
    // Until the second boss is there, the share of the first one counts.
    if (model.ModeType == SecondHalfWaiting) model.ModeType = FirstHalf;
    bool isFirstHalf = model.ModeType == FirstHalf;
    auto& location = isFirstHalf ? season.FirstHalf : season.SecondHalf;
    model.ProgressLabel = isFirstHalf ? "制圧率" : "討伐数";
    model.Progress =
        isFirstHalf ? "<size=60>" + PercentText(rate) + "</size>%" : "<size=60>" + ToUiString(defeats) + "</size>体";
    model.ProgressAmount = rate;
    if (!isFirstHalf) model.PhaseTitle = BossName(db, season.SecondHalf) + "襲来中！！";
    else if (season.IsNextBossComing(now)) model.PhaseTitle = BossName(db, season.SecondHalf) + "襲来まで";
    else model.PhaseTitle = BossName(db, season.FirstHalf) + "討伐で解放";
    if (auto tries = TriesLeft(db, location); tries > 0) {
      model.TodayRemainingCount = "本日あと" + Colored(UiColor::Azure, std::to_string(tries)) + "回";
    }
    return model;
  }

  void ShowTimeLeft() override {
    auto now = time.Now();
    NextPhaseTimeRemaining = season.IsNextBossComing(now) ? "残り時間 " + CountdownText(now, season.UnlockDate) : "";
  }

  CircleBattleSeason season;
  one<CircleBattleResult> result;
  NewDay newDay;
  LostAnswers lost;
};

struct CircleBattleTopComponent : Introduced<SeasonPage, CircleBattleTopController, CircleBattleTopArgs> {
  Use<IGuideComponent> guide;

 private:
  bool AnnouncesHome() const override { return true; }
  Task<> TellNews() override {
    auto& battle = GetController();
    if (co_await BeginsWithStory()) co_return;
    if (battle.Model->ModeType != Ended) {
      guide
          ->PerformIfRequired(
              GuidePerformanceAt::CircleBattleTop,
              {.Screen = Owner(), .Holes = {{"guideLocationButtonHole", "startButton"}}, .Owner = Hold()})
          .Forget();
    }
    co_await OnItsOwn(battle.ReceiveLastRankingReward());  // who leaves meanwhile is told elsewhere
  }
};

}  // namespace

void RegisterCircleBattle(Scope& root) {
  AddView<CircleBattleTopComponent>(root, "game_ui/circle_battle/CircleBattleTop.qml");
  RegisterCircleBattleLocation(root);
  RegisterCircleBattleRankings(root);
}
