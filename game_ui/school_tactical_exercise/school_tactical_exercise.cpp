#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"

#include "api/connection/adjusted_time.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/quest.h"
#include "api/records/by_name.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/ranking.h"
#include "api/records/tactic.h"
#include "api/store/lost_answers.h"
#include "assets/textures.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/page/introduced.h"
#include "game_ui/page/new_day.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/ranking/reward_band.h"
#include "game_ui/reward/reward.h"
#include "game_ui/school_tactical_exercise/exercise.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/price.h"

namespace {

/// How long one announcement is seen: it fades in, stays, and fades out.
constexpr double PerformanceSeconds = 2.5;

struct DamageReward {
  std::string Threshold;
  IconArgs Icon;
  bool IsEarned = false;
  FIELDS(Threshold, Icon, IsEarned)
};
struct EnemyViewModel {
  ByName<ExerciseDifficulties> Difficulty;
  std::string DifficultyText, Name, Figure;
  FIELDS(Difficulty, DifficultyText, Name, Figure)
};
struct ExerciseViewModel {
  std::string ScoreText, HighestDamageRankingText;
  std::string ProgressText;  // of the rewards; the endless boss has no end to reach
  i32 TodaysRemainingCount{};
  std::vector<DamageReward> Rewards;
  EnemyViewModel Enemy;
  std::string CurrencyPicture, CurrencyStock;
  FIELDS(ScoreText, HighestDamageRankingText, ProgressText, TodaysRemainingCount, Rewards, Enemy, CurrencyPicture,
         CurrencyStock)
};
ENUMERATION(PerformanceTypes, None, BossLevelUp, RankingUp)
/// Said over the whole screen, for a moment: that the boss is stronger now, or that the player's damage is ranked.
struct Performance {
  ByName<PerformanceTypes> Type;
  std::string Text;
  FIELDS(Type, Text)
};

constexpr auto Nothing = "--";
std::string ScoreText(const one<TacticStageResult>& best) { return best ? ToUiString(best->Damage, true) : Nothing; }
std::string OwnPlace(const RawRanking& ranking) {
  auto place = PlaceText(ranking);
  return place.empty() ? Nothing : place;
}

class SchoolTacticalExerciseController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  ISchoolTacticalExerciseService& exercises = Given();
  IGameNotificationsMessageBroker& notifications = Given();

 public:
  Task<> Show() {
    using enum HeaderFlags;
    Stand(
        {.Music = music.GetBgmArgs(BgmTypes::IntenseBattle),
         .Header = HeaderArgs{.EnableFlags = Title | Menu | Footer,
                              .TitleText = "戦術演習",
                              .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::Tactic, .UiModel = GuideUi()},
                              .AtPresent = FooterButtonFlags::Quest,
                              .EnabelButtonAtPresent = true,
                              .GameGuideType = GameGuideTypes::Tactic}});
    Performing = Performance();
    newDay.Follow(Showing(), [this] { tasks.Start(Refresh()); });
    co_await Refresh();
  }

  // ---- What is told on arrival

  /// The story that comes before the first fight.
  opt<i64> Introduction() const {
    auto& story = exercise.Introduction;
    return story && !episodes.IsReadEpisode(*story) ? story : opt<i64>();
  }

  /// Yesterday's place is paid once a day, without anybody pressing anything.
  Task<> ReceiveRankingReward() {
    if (!exercise || IsPaidToday()) co_return;
    Holdings before(db);
    auto tactic = i64(exercise.Tactic->TacticMasterId);
    auto result = co_await lost.Send([&] { return api(PostApiTacticRankingGetReward, tactic); },
                                     [this] { return IsPaidToday(); });
    auto things = IsLost(result) ? before.Gains() : result->ReceivedThings;
    if (things.empty()) co_return;
    auto place = PlaceText(*result.Data);
    auto title = IsLost(result) ? "前回のランキング報酬" : "前回ランク確定：" + (place.empty() ? "圏外" : place);
    co_await TellOfResult(
        notifications,
        {.Type = LevelUpWindowTypes::ResultReward, .Title = std::move(title), .Rewards = std::move(things)});
  }
  Task<> Perform() {
    if (!exercise) co_return;
    auto shown = exercise.Shown;
    std::vector<Performance> due;
    if (auto rise = UntoldLevelUp(exercise.Difficulty, shown)) {
      shown = shown | rise->Flag;
      due.push_back({PerformanceTypes::BossLevelUp,
                     "<size=40>難易度</size> <size=60>" + rise->PreviousText + "</size>    " +
                         RichTextSnippet::OrangeRightArrows() + "    " +
                         Colored(UiColor::TropicalOrange, "<size=60>" + rise->NextText + "</size>")});
    }
    if (ranking->DamageUpdateFlag) {
      shown = shown | TacticDrawFlags::RankIn;
      due.push_back({PerformanceTypes::RankingUp, ""});
    }
    // Also what the player cuts short has been told.
    if (!due.empty() && shown != exercise.Shown) {
      auto& tactic = *exercise.Tactic;
      tasks.Start(Note(i64(tactic.TacticMasterId), tactic.TryCycleQuestGroupNumber, shown));
    }
    for (auto& performance : due) {
      Performing = performance;
      Sound::Cues()(AudioSoundEffectTypes::EnhanceSkill);
      co_await Delay(PerformanceSeconds);
    }
    Performing = Performance();
  }

  // ---- Where the player goes on

  Task<> MoveToQuestPreparation() {
    if (Model->TodaysRemainingCount < 1) co_return toast.ThrowWarning("本日はこれ以上挑戦できません");
    auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::Tactic; });
    co_await MoveTo(navigator, QuestPreparationArgs{.QuestMasterId = exercise.QuestMasterId,
                                                    .PartyId = party->Id,
                                                    .BattleType = BattleTypes::ScoreAttack,
                                                    .EndAt = exercise.Tactic->TacticMasterId->EndDate,
                                                    .MoveFrom = JumpTypes::SchoolTactic,
                                                    .BackgroundAssetKey = background,
                                                    .BgmType = BgmTypes::IntenseBattle,
                                                    .HasRewards = false,
                                                    .RankingRecord = QuestPreparationArgs::Ranking{
                                                        .RankingText = Model->HighestDamageRankingText,
                                                        .RecordTitle = "Score",
                                                        .RecordValue = Model->ScoreText,
                                                        .Page = RankingArgs::Page,
                                                        .Args = std::make_shared<RankingArgs>(RankingTypes::Tactic),
                                                        .Renew = Renewal()}});
  }
  Task<> MoveToExchange() { return MoveTo(navigator, ExchangeFor(ExchangeTypes::Tactical)); }
  Task<> MoveToRanking() { return MoveTo(navigator, RankingArgs{.Type = RankingTypes::Tactic}); }
  Task<> OpenDetailWindow(std::size_t reward) {
    if (reward >= Model->Rewards.size()) co_return;
    co_await details.OpenDetailWindow(Model->Rewards[reward].Icon, {.JumpFrom = JumpTypes::SchoolTactic});
  }
  Task<> OpenCurrencyDetail() {
    auto currency = ExerciseCurrency(db);
    if (!currency) co_return;
    co_await OpenItemDetailWindow(
        navigator, {.ThingType = ThingTypes::Item, .ThingId = currency, .JumpFrom = JumpTypes::SchoolTactic});
  }
  Task<> OpenRankingRewardWindow() {
    TitledRewardWindowArgs window{
        .Title = "ランキング報酬",
        .Message =
            "集計後のランキングに応じて、報酬を獲得できます\n<size=30>＊ランキングは毎日5:00に集計されます\n" +
            Colored(UiColor::RedRyb, "＊ENDLESSの達成報酬100％を達成することで\n追加報酬を受け取ることができます") +
            "</size>",
        .JumpFrom = JumpTypes::SchoolTactic};
    std::vector<RankingRewardBand> bands;
    for (auto& row : db.TacticDamageRankingRewardsMaster.GetByTacticMasterId[exercise.Tactic->TacticMasterId]) {
      bands.emplace_back(*row);
      window.Rewards.push_back(
          {.Title = TitleOf(bands.back()), .RewardItems = RewardIcons(db, icons, i64(row->RewardPackageMasterId))});
      for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[row->AdditionalRewardPackageMasterId]) {
        auto more = icons.From(*reward, true);
        more.Args.PartsArgs = {{.Type = IconPartTypes::TopCenterText, .Name = "追加報酬", .Color = UiColor::Fukushia},
                               {.Type = IconPartTypes::LowerRightText, .Name = ToUiString(more.Quantity)}};
        window.Rewards.back().RewardItems.push_back(std::move(more.Args));
      }
    }
    auto rank = ranking->Rank ? opt<i32>(i32(*ranking->Rank)) : opt<i32>();
    if (auto band = BandOf(bands, rank, ranking->Percent); band >= 0) window.Rewards[band].MarkedText = "暫定報酬";
    co_await OpenTitledRewardWindow(navigator, std::move(window));
  }

  Property<bool> IsOpen;
  Property<ExerciseViewModel> Model;
  Property<std::string> EndTimeText;
  Property<Performance> Performing;
  FIELDS(IsOpen, Model, EndTimeText, Performing)
  ACTIONS(MoveToQuestPreparation, MoveToExchange, MoveToRanking, OpenDetailWindow, OpenCurrencyDetail,
          OpenRankingRewardWindow)

 private:
  bool IsPaidToday() const {
    auto last = db.TacticDayResults.First();
    return last && last->LastReceivedAt > time.StartOfDay();
  }
  Task<> Refresh() {
    exercise = CurrentExercise(db);
    IsOpen = bool(exercise);
    if (!exercise) co_return;
    if (exercise.Node && !exercise.Node->BackgroundAssetId.empty()) {
      auto type = exercise.Node->BackgroundAssetType ? *exercise.Node->BackgroundAssetType : BackgroundAssetTypes();
      background = AcquireBackgroundAssetKeyByType(type, exercise.Node->BackgroundAssetId);
      Stand({.Background = Scenery(background)});
    }
    auto data = co_await api(PostApiTacticRankingGetData, i64(exercise.Tactic->TacticMasterId), opt<bool>(true));
    ranking = data && *data ? *data : RawRanking();
    Model = Describe();
    clock.Run([this] { return WatchClock(); }).Forget();
  }
  ExerciseViewModel Describe() const {
    auto currency = ExerciseCurrency(db);
    bool isEndless = exercise.Difficulty == ExerciseDifficulties::Endless;
    ExerciseViewModel model{
        .ScoreText = ScoreText(exercise.Best),
        .HighestDamageRankingText = OwnPlace(*ranking),
        .ProgressText = isEndless ? "" : exercises.GetDamageRewardText(exercise.Difficulty, exercise.Best),
        .TodaysRemainingCount = exercises.GetAvailableTryCount(),
        .Enemy = {.Difficulty = exercise.Difficulty, .DifficultyText = NameOf(exercise.Difficulty)},
        .CurrencyPicture = LoadThingThumbnailTexture(ThingTypes::Item, db.ItemsMaster[currency]->AssetId),
        .CurrencyStock = ToUiString(StockOf(db, currency))};
    if (auto& boss = exercise.Boss; boss.Enemy) {
      model.Enemy.Name = fmt::format("Lv.{} {}", boss.Level ? *boss.Level : 1, std::string_view(boss.Enemy->Name));
      model.Enemy.Figure = FigureOf(*boss.Enemy);
    }
    for (auto& reward : exercises.GenerateSchoolTacticalExerciseRewardArgs(exercise.QuestMasterId)) {
      DamageReward cell{.IsEarned = reward.IsEarned};
      if (reward.MinDamage) cell.Threshold = ToUiString(*reward.MinDamage);
      else if (reward.MinDamagePercent) cell.Threshold = fmt::format("{:g}%", *reward.MinDamagePercent);
      for (auto& thing : db.RewardsMaster.GetByRewardPackageMasterId[reward.Reward->RewardPackageMasterId]) {
        cell.Icon = icons.From(*thing).Args;
        if (reward.IsEarned) cell.Icon.OverlayArgs.Flags = IconOverlayFlags::GrayOut | IconOverlayFlags::CheckMark;
        model.Rewards.push_back(cell);
      }
    }
    return model;
  }
  /// The record and the place after another fight. This page may be gone by then.
  std::function<Task<>(QuestPreparationArgs::Ranking&)> Renewal() const {
    auto tactic = i64(exercise.Tactic->TacticMasterId), quest = exercise.QuestMasterId;
    return [&db = db, &api = api, tactic, quest](this auto, QuestPreparationArgs::Ranking& record) -> Task<> {
      record.RecordValue =
          ScoreText(db.TacticStageResults.First([&](auto& row) { return row.QuestMasterId == quest; }));
      auto place = co_await api.Meanwhile(PostApiTacticRankingGetData, tactic, opt<bool>(false));
      if (place && *place) record.RankingText = OwnPlace(**place);
    };
  }
  /// Until the ranking is counted. The last text stays.
  Task<> WatchClock() {
    auto end = time.NextDailyResetTime();
    for (auto now = time.Now(); now < end; now = time.Now()) {
      auto left = std::chrono::duration_cast<std::chrono::seconds>(end - now).count();
      EndTimeText = fmt::format("{}時間{}分{}秒", left / 3600 % 24, left / 60 % 60, left % 60);
      co_await Delay(1, Showing());
    }
  }
  Task<> Note(i64 tactic, i32 group, TacticDrawFlags shown) {
    co_await api.Note(PostApiTacticSetDraw, tactic, group, opt<TacticDrawFlags>(shown));
  }

  TacticalExercise exercise;
  one<RawRanking> ranking;
  std::string background;
  LostAnswers lost;
  Latest clock;
  NewDay newDay;
};

struct SchoolTacticalExerciseComponent
    : Introduced<TellingPage, SchoolTacticalExerciseController, SchoolTacticalExerciseArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<> Tell() override {
    auto& exercise = GetController();
    if (co_await BeginsWithStory()) co_return;
    guide->PerformIfRequired(GuidePerformanceAt::Tactic, GuideUi()).Forget();
    co_await OnItsOwn(exercise.ReceiveRankingReward());  // who leaves meanwhile is told elsewhere
    co_await exercise.Perform();
  }
};

}  // namespace

void RegisterSchoolTacticalExercise(Scope& root) {
  AddView<SchoolTacticalExerciseComponent>(root, "game_ui/school_tactical_exercise/SchoolTacticalExercise.qml");
}
