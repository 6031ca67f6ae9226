#include "game_ui/main_quest/main_quest.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/quest.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/motion/moves.h"
#include "engine/sound.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/curtain.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/unlock_effect.h"
#include "game_ui/main_quest/quest_map.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/new_day.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/phone/phone.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/sns_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

/// The way through a chapter, and who walks on it.
struct MapViewModel {
  std::vector<MainQuestMapCellArgs> Cells;
  int Current = -1, First = 0;  // where the player is, and the first that is seen
  ByName<ThemaTypes> Thema;
  i64 Season{};  // each chapter has its own
  FIELDS(Cells, Current, First, Thema, Season)
};

struct DifficultyChangeButtonViewModel {
  bool IsHard = false;
  std::string LockMessage;
  FIELDS(IsHard, LockMessage)
};

class MainQuestController : public PageController {
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  ILocationService& locations = Given();
  ISnsService& sns = Given();
  ITutorialService& tutorials = Given();
  IUnlockFunctionService& functions = Given();
  PartyStrength& parties = Given();
  QuestMaps quests;
  NewDay newDay;

 public:
  Task<> Show(MainQuestArgs& args) {
    kept = &args.IsHard;
    if (*kept || event != args.EventMasterId) isHard = *kept;
    event = args.EventMasterId;
    IsStageOpening = false;
    Chapter = std::nullopt;
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood)});
    Block();
    Period = PeriodText();
    Leader = LeaderKey();
    co_await LoadMaps();
    auto lock = HardLock();
    ShowDifficulty(isHard ? *isHard && lock.empty() : BeginsHard(lock));
    ActivateUi = !Shown().Chapter;
    Difficulty = DifficultyChangeButtonViewModel{.IsHard = *isHard, .LockMessage = lock};
    newDay.Follow(Showing(), [this] { tasks.Start(ShowNewDay()); });
  }

  // ---- What the player does

  Task<> Begin() {
    auto quest = *Quest;
    if (quest.IsLock) co_return toast.ThrowWarning(quest.UnlockDescriptionText);
    if (quest.QuestType == QuestTypes::Episode) co_await episodes.MoveToScenario(quest.EpisodeMasterId);
    else if (auto party = OwnParty()) {
      co_await MoveTo(navigator, QuestPreparationArgs{.QuestMasterId = quest.QuestMasterId,
                                                      .PartyId = party->Id,
                                                      .BgmType = BgmTypes::CalmLightMood});
    } else {
      toast.ThrowWarning("このクエストに出撃できる部隊がありません");
    }
  }
  void ChangeDifficulty() {
    if (!Difficulty->LockMessage.empty()) return toast.ThrowWarning(Difficulty->LockMessage);
    ShowDifficulty(!*isHard);
    Difficulty.Update([this](auto& button) { button.IsHard = *isHard; });
    TellWhatHasOpened();
  }
  Task<> OpenClearPlayerWindow(std::size_t cell) {
    if (cell >= Map->Cells.size() || Map->Cells[cell].ClearPlayers.empty()) co_return;
    co_await Open(navigator, ClearPlayerArgs{Map->Cells[cell].ClearPlayers});
  }
  Task<> OpenMainQuestRewardWindow() {
    TitledRewardWindowArgs window{.Title = "クリア報酬", .JumpFrom = JumpTypes::MainQuest};
    auto progress = db.Locations.Naming(ref<LocationMaster>(Shown().LocationMasterId)).First();
    auto next = progress ? progress->ClearedSequence + 1 : 0;
    for (auto& cell : Map->Cells) {
      if (cell.IsFirstNode) continue;
      TitledRewardWindowArgs::Row row{.Title = cell.LocationName};
      if (cell.LocationNodeSequence == next) row.MarkedText = "NEXT";
      for (auto& reward : cell.RewardMasters) {
        if (HasIcon(reward->ThingType)) row.RewardItems.push_back(icons.From(*reward).Args);
      }
      window.Rewards.push_back(std::move(row));
    }
    co_await OpenTitledRewardWindow(navigator, std::move(window));
  }
  Task<> MoveToMainQuestRanking() { return MoveTo(navigator, RankingDetailsArgs{RankingGroupCategories::MainQuest}); }
  Task<> OpenNextReward() {
    if (Reward.Value()) {
      co_await details.OpenDetailWindow(Reward.Value()->IconArgs, {.JumpFrom = JumpTypes::Event});
    }
  }
  void GoOn() { goesOn.Complete(); }

  // ---- What has opened since the player was here

  Signal<> HasOpened;  // before the player's eyes
  /// Posts of the students that belong to the story, before it goes on.
  Task<> ReadPosts() {
    auto posts = sns.TryGetSnsTimelineNeededToOpen(normal.LocationMasterId);
    if (!posts) co_return;
    co_await OpenTweetyWindow(navigator, {.SnsTimelineMasterId = *posts, .CategoryType = TimelineTypes::MainQuest});
    co_await LoadMaps();
    ShowDifficulty(*isHard);
  }
  bool HasStageOpening() { return Shown().HasStageOpening(); }
  Task<> OpenStage() {
    constexpr double Way = 1, Joy = 0.6;
    Sound::Cues()(AudioSoundEffectTypes::MeinquestGauge);
    IsStageOpening = true;
    Shown().ShowOpenedStage();
    ShowMap();
    co_await Delay(Way);
    Sound::Cues()(AudioSoundEffectTypes::MeinquestOpen);
    co_await Delay(Joy);
    IsStageOpening = false;
    co_await SayThatItWasSeen();
  }
  const std::optional<ChapterOpening>& NewChapter() { return Shown().Chapter; }
  void ShowScenery(const std::string& key) {
    if (!key.empty()) Stand({.Background = Scenery(key)});
  }
  /// Ends when the player goes on.
  OneShot<> ShowOverview() {
    Chapter = NewChapter();
    return goesOn = OneShot<>();
  }
  Task<> EnterChapter() {
    Shown().Chapter.reset();
    ShowScenery(Shown().Background);
    ActivateUi = true;
    co_await SayThatItWasSeen();
  }
  bool HasHardOpened() const {
    auto hard = functions.Retrieve(UnlockFunctionTypes::MainQuestHard);
    return !event && hard.CanAccess && !hard.HasOpenViewed;
  }
  Task<> TellOfHard() {
    Difficulty.Update([](auto& button) { button.LockMessage.clear(); });
    co_await functions.OpenUnlockWindow(UnlockFunctionTypes::MainQuestHard);
  }
  /// From now on the player may touch everything.
  void Release() {
    using enum HeaderFlags;
    IsBlocked = false;
    bool isPrologue = Shown().IsFirstChapter && !tutorials.HasCleared(TutorialStageTypes::ChapterRelease);
    Stand({.Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = event        ? "ストーリーイベント"
                                             : isPrologue ? "プロローグ"
                                                          : "メインクエスト",
                                .GameGuideType = GameGuideTypes::MainQuest}});
  }

  Property<MapViewModel> Map;
  Property<MainQuestViewModel> Quest;
  Property<DifficultyChangeButtonViewModel> Difficulty;
  Property<std::optional<NextReward>> Reward;
  Property<std::optional<ChapterOpening>> Chapter;  // while it is told what it is about
  Property<std::string> Period, Leader;
  Property<bool> IsEvent, HasRanking, IsBlocked;
  Property<bool> ActivateUi;      // not before a new chapter has begun
  Property<bool> IsStageOpening;  // the leader is on her way there
  FIELDS(Map, Quest, Difficulty, Reward, Chapter, Period, Leader, IsEvent, HasRanking, IsBlocked, ActivateUi,
         IsStageOpening)
  ACTIONS(Begin, ChangeDifficulty, OpenClearPlayerWindow, OpenMainQuestRewardWindow, MoveToMainQuestRanking,
          OpenNextReward, GoOn)

 private:
  QuestMap& Shown() { return *isHard ? hard : normal; }
  one<LocationMaster> MapOf(bool hard) const {
    using enum LocationTypes;
    return quests.Find(event ? hard ? EventQuestHard : EventQuestNormal : hard ? Hard : Normal, event);
  }
  void Block() {
    IsBlocked = true;
    Stand({.Header = HeaderArgs()});
  }
  /// Places of an event open day by day, and chapters on a date.
  Task<> ShowNewDay() {
    co_await LoadMaps();
    ShowDifficulty(*isHard);
    TellWhatHasOpened();
  }
  void TellWhatHasOpened() {
    if (!HasStageOpening() && !NewChapter()) return;
    Block();
    ActivateUi = !NewChapter();
    HasOpened();
  }
  Task<> LoadMaps() {
    auto first = quests.Load(MapOf(false)), second = quests.Load(MapOf(true));
    normal = co_await std::move(first);
    hard = co_await std::move(second);
  }
  std::string HardLock() const {
    if (event) return locations.CanAccessEventHardFirstNode(*event).UnlockDescription;
    auto function = functions.Retrieve(UnlockFunctionTypes::MainQuestHard);
    return function.HasOpenViewed ? "" : function.UnlockMessage;
  }
  /// Whoever has come to the end of the one way begins on the other.
  bool BeginsHard(const std::string& lock) const {
    return event ? lock.empty() && locations.IsClearedAllNormalEventQuest(*event)
                 : locations.IsClearedAllNormalMainQuest();
  }

  void ShowDifficulty(bool next) {
    isHard = *kept = next;
    auto& map = Shown();
    IsEvent = bool(event);
    HasRanking = next && !event;
    Quest = map.Quest;
    Reward = quests.NextRewardOf(*ref<LocationMaster>(map.LocationMasterId));
    ShowMap();
    // The place changes before the player's eyes.
    if (!map.Chapter) ShowScenery(map.Background);
    else if (map.Chapter->IsBranchChapter) Stand({.Background = BuiltIn(BuiltInBackgroundTypes::QuestTop)});
    else ShowScenery(map.Chapter->Picture);
  }
  void ShowMap() {
    auto& map = Shown();
    auto current = map.CurrentCell();
    Map = MapViewModel{.Cells = map.Cells,
                       .Current = map.HasStageOpening() ? current - 1 : current,
                       .First = FirstVisibleCell(current, static_cast<int>(map.Cells.size())),
                       .Thema = map.Cells.empty() ? ByName<ThemaTypes>() : map.Cells.front().NextThema,
                       .Season = std::max<i64>(0, map.ChapterMasterId - 1)};
  }
  /// Where that fails it is shown once more the next time.
  Task<> SayThatItWasSeen() { co_await api.Note(PostApiLocationsViewChangeStage, Shown().LocationMasterId); }

  one<Party> OwnParty() const {
    auto type = event ? PartyTypes::EventQuest : PartyTypes::MainQuest;
    return db.Parties.First([type](auto& party) { return party.Type == type; });
  }
  /// The first of the party walks ahead.
  std::string LeaderKey() const {
    auto party = OwnParty();
    auto students = party ? CharacterMasterIdsOf(parties.CharactersOf(party->Id)) : std::vector<i64>();
    auto& id = ref<CharacterMaster>(students.empty() ? 0 : students.front())->AssetId;
    return id.empty() ? "" : AcquireCharacterStandSpineKey(id);
  }
  std::string PeriodText() const {
    auto end = event ? db.EventsMaster[*event]->QuestCloseDate : opt<Instant>();
    if (!end) return "";
    auto date = GameDate::From(*end);
    return fmt::format("開催期間：{:04}/{:02}/{:02} {:02}:{:02}まで", date.Year, date.Month, date.Day, date.Hour,
                       date.Minute);
  }

  opt<i64> event;
  QuestMap normal, hard;
  opt<bool> isHard;   // what the player has looked at last: a new visit begins there
  opt<bool>* kept{};  // the same in the arguments of this visit
  OneShot<> goesOn;
};

struct MainQuestComponent : TellingPage<MainQuestController, MainQuestArgs> {
  Curtain* curtain{};
  Element overview, unlock, startArrow;
  FIELDS(curtain, overview, unlock, startArrow)
  Use<IApiClient> api;
  Use<IGuideComponent> guide;
  Use<IGameNotificationsMessageBroker> notifications;

 private:
  Task<bool> ProcessOnCreate(std::shared_ptr<MainQuestArgs> args) override {
    GetController().HasOpened.Subscribe(bindings, [this] { telling.Run([this] { return Tell(); }).Forget(); });
    return TellingPage::ProcessOnCreate(std::move(args));
  }
  Task<> Tell() override {
    try {
      co_await ShowWhatHasOpened();
    } catch (const Cancelled&) {
      throw;
    } catch (...) {
      Log::Exception(std::current_exception(), "something new on the map could not be shown");
    }
    overview.SetOpacity(0);
    auto& map = GetController();
    map.Chapter = std::nullopt;
    map.ActivateUi = true;
    co_await guide->PerformIfRequired(GuidePerformanceAt::MainQuest, GuideUi());
    co_await guide->PerformIfRequired(GuidePerformanceAt::MainQuestCompleteShowHeader, GuideUi());
    map.Release();
    guide->RefreshFreeArrows({{TutorialFreeNavigationTypes::Quest, {startArrow}}});
  }
  Task<> ShowWhatHasOpened() {
    auto& map = GetController();
    co_await notifications->AllTold();
    co_await map.ReadPosts();
    if (map.HasStageOpening()) {
      co_await notifications->AllTold();
      co_await map.OpenStage();
    }
    if (map.NewChapter()) {
      co_await notifications->AllTold();
      co_await OpenChapter(*map.NewChapter());
    }
    if (map.HasHardOpened()) {
      co_await notifications->AllTold();
      co_await PlayUnlockEffect(unlock, map.Showing());
      co_await map.TellOfHard();
    }
  }
  Task<> OpenChapter(ChapterOpening chapter) {
    constexpr double Reading = 1, Fade = 0.5;
    auto& map = GetController();
    if (chapter.IsBranchChapter) {
      co_await curtain->Close(Curtain::Styles::Straight, chapter.Interlude);
      map.ShowScenery(chapter.Picture);
      co_await around.Ready();
      co_await Delay(Reading);
      co_await curtain->Open();
    }
    auto told = map.ShowOverview();
    co_await FadeTo(overview, 1, Fade);
    co_await std::move(told);
    co_await FadeTo(overview, 0, Fade);
    co_await map.EnterChapter();
  }

  GuideUiViewModel GuideUi() override {
    GuideUiViewModel ui{
        .Screen = Owner(),
        .Holes = {{"guideNormalQuestStartHole", "startButton"}, {"guideHardQuestStartHole", "startButton"}},
        .Owner = Hold()};
    ui.Callbacks["GUIDE_PostTutorialProgress"] = [this](const GuideDetailViewModel& detail) {
      return PostTutorialProgress(*api, detail.TutorialMaster);
    };
    ui.Callbacks["GUIDE_TriggerHeaderGuide"] = [this](const GuideDetailViewModel&) { around.header->Guide(); };
    return ui;
  }
};

}  // namespace

void RegisterMainQuest(Scope& root) { AddView<MainQuestComponent>(root, "game_ui/main_quest/MainQuest.qml"); }
