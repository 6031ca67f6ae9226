/*
 * Runs the two screens of a story event: a hub with the state of the story and three features
 * beside it, and the page where a chapter and then one of its stages is picked. EventRules says
 * what is open and what each entry shows. The controllers put that into properties, and the view
 * calls back with places in those lists, which are checked before use. On the quest page, Show has
 * to settle the event first, since chapters, stages and the spoiler notice are all read from it.
 */
#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "assets/text_videos.h"
#include "base/text_format.h"
#include "game_ui/event/event.h"
#include "game_ui/event/event_hub.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/services/circle_membership.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/throttled_api_service.h"

namespace {

/// An event that tells a new part of the story. What the player does elsewhere in the game helps it on.
class NewStoryEventController : public EventHubController {
  IEpisodeService& episodes = Given();
  IJumpHelper& jumps = Given();
  IThrottledApiService& throttledApi = Given();

 public:
  void Show(const NewStoryEventArgs& args) { Arrive(args.EventGroupMasterId); }

  Task<> MoveToStory() { return MoveTo(navigator, NewStoryQuestArgs{.EventGroupMasterId = eventGroup}); }
  Task<> MoveToFeature(std::size_t index) {
    if (index >= Features->size()) co_return;
    // A copy, since ShowFeatures replaces the whole list and a reference would not outlast that.
    auto feature = Features->at(index);
    if (feature.IsLock) co_return toast.ThrowWarning(feature.TriggerDescriptionText);
    co_await jumps.MoveTo(feature.Jump, {}, {}, 0);
  }

  Property<EventStory> Story;
  Property<std::vector<EventFeature>> Features;
  FIELDS_OF(EventHubController, Story, Features)
  ACTIONS_OF(EventHubController, MoveToStory, MoveToFeature)

 private:
  /// Whoever doesn't want to know how the story goes on turns back here.
  Task<bool> Introduce() override {
    auto event = rules.FirstEventOf(eventGroup);
    auto stages = rules.StagesOf(rules.ProgressOf(event->Id));
    // Nothing to introduce where no stage is there yet, or where the event opens with a fight
    // instead of an episode.
    if (stages.empty() || !stages.front()->EpisodeMasterId) co_return true;
    auto introduction = *stages.front()->EpisodeMasterId;
    // Reading the first episode ends the introduction for good; until then each arrival leads here
    // again.
    if (db.Episodes.Naming(introduction).First()->IsRead) co_return true;

    // The scenery is set before the question, so that the window opens in front of it.
    Stand({.Background = Scenery(rules.SceneryOf(event->Id))});
    // An event without an alert asks nothing and counts as agreed.
    bool agrees = !event->SpoilerAlertMasterId || co_await Ask(navigator, event->SpoilerAlertMasterId->Text);
    // Taken before the episode starts. If the page is gone by the time the episode returns, the
    // stop shows it, and MoveBack isn't called on whatever page has come since.
    auto shown = Showing();
    bool leadsOn = agrees && co_await episodes.MoveToNewStoryScenario(i64(introduction), false);
    if (!leadsOn && !shown.stop_requested()) co_await navigator.MoveBack();
    // False on both ways, as the player has either been led into the episode or sent back.
    co_return false;
  }
  // Shows the features twice: at once with the membership known so far, then again when the
  // circle's status has come. The page thus never waits for the server before its buttons stand.
  Task<> Refresh() override {
    Story = rules.StoryOf(rules.FirstEventOf(eventGroup)->Id);
    ShowFeatures();
    auto circle = co_await throttledApi.GetApiCircleCurrentStatus();
    // No answer counts as membership, so a failed request doesn't lock anything by itself.
    isInCircle = !circle || IsMember(circle->Status);
    ShowFeatures();
  }
  EventFace FaceOf(const EventGroupMaster& group) const override {
    auto face = EventHubController::FaceOf(group);
    // Takes the place of the usual picture, so that the face of the event changes as new chapters
    // open.
    face.Picture = rules.SceneryOf(rules.FirstEventOf(group.Id)->Id);
    return face;
  }
  const char* GuidedAt() const override { return GuidePerformanceAt::NewChapterEvent; }

  // The rules settle lock, progress and warning; name and icon are laid over their answer here.
  // Needs isInCircle to be up to date, so it has to run again whenever that changes.
  void ShowFeatures() {
    auto feature = [&](JumpTypes jump, const char* name, const char* icon) {
      auto button = rules.Feature(jump, eventGroup, isInCircle);
      button.Name = name;
      button.Icon = icon;
      return button;
    };
    // MoveToFeature gets the place in this list. The jump travels within each entry, so the order
    // can change without touching that method.
    Features = std::vector{feature(JumpTypes::Maze, "メイズ探索", "map"),
                           feature(JumpTypes::SchoolTactic, "戦術演習", "target"),
                           feature(JumpTypes::CircleBattle, "サークル対抗制圧戦", "users")};
  }

  bool isInCircle = true;  // where nobody knows, the circle's own page finds out
};

// ---- The story itself, stage by stage

struct StoryQuestModel {
  std::string PeriodText, Title, SubTitle, Overview, Picture;
  // Stays 0 until ShowChapter has run. SelectChapter compares with it to find out whether a
  // chapter is shown already.
  i64 ChapterMasterId{};
  std::string UnlockPointText, UnlockPointPicture;
  int Current = 0;  // the stage at which the list begins
  FIELDS(PeriodText, Title, SubTitle, Overview, Picture, ChapterMasterId, UnlockPointText, UnlockPointPicture, Current)
};

// Show fills Chapters once and the parts of Model that belong to the whole event. ShowChapter sets
// what changes from chapter to chapter: the rest of Model, Stages and the background.
class NewStoryQuestController : public PageController {
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IIconDetailNavigator& details = Given();
  EventRules rules;

 public:
  void Show(const NewStoryQuestArgs& args) {
    using enum HeaderFlags;
    auto group = db.EventGroupsMaster[args.EventGroupMasterId];
    event = rules.FirstEventOf(group->Id);
    PageFrame frame{.Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Point,
                                         .TitleText = "ストーリーイベント",
                                         .PointMasterId = rules.PointItemOf(group->Id),
                                         .ExchangeType = ExchangeTypes::Event}};
    // Without music of its own the event leaves the frame's Music unset.
    if (auto own = std::string_view(event->BgmAssetId); !own.empty()) frame.Music = music.GetBgmArgsByAssetId(own);
    Stand(std::move(frame));

    // Read for the picture alone; the number of points held comes from the rules.
    auto kind = db.LocationUnlockPointsMaster.Naming(event).First();
    // Has to come before ShowChapter, which only updates the chapter's fields in it. Assigned
    // afterwards, this would wipe them out again.
    Model = StoryQuestModel{
        .PeriodText = UntilText("開催期間", group->QuestCloseDate),
        .UnlockPointText = "所持解放ポイント：" + ToUiString(rules.HeldUnlockPoints(event->Id)),
        .UnlockPointPicture = TryAcquireThingThumbnailKey(ThingTypes::LocationUnlockPoint, kind->AssetId)};
    Chapters = rules.StoryChapters(event->Id);
    // The furthest one that is open.
    auto furthest = std::ranges::find(Chapters->rbegin(), Chapters->rend(), false, &StoryChapterButton::IsLock);
    // The search runs from the back: with open, open, locked it stops at the second chapter. Where
    // all are locked, no chapter is shown and ChapterMasterId stays 0.
    if (furthest != Chapters->rend()) ShowChapter(furthest->ChapterMasterId);
    // Not waited for: the page is complete by now, and the notice comes up over it.
    telling.Run([this] { return TellOfSpoilers(); }).Forget();
  }

  void SelectChapter(std::size_t index) {
    if (index >= Chapters->size()) return;
    auto& chapter = Chapters->at(index);
    // Tapping the chapter that is shown changes nothing. This stands before the lock so that no
    // warning comes for it either.
    if (chapter.ChapterMasterId == Model->ChapterMasterId) return;
    if (chapter.IsLock) return toast.ThrowWarning(chapter.UnlockDescriptionText);
    ShowChapter(chapter.ChapterMasterId);
  }
  // Only a stage that is open and not yet cleared leads on, to its episode if it has one and else
  // to its quest. The lock is looked at first, so a locked stage gives its own explanation.
  Task<> SelectCell(std::size_t index) {
    if (index >= Stages->size()) co_return;
    // A copy, as ShowChapter may put other stages in place while the episode runs.
    auto stage = Stages->at(index);
    if (stage.IsLock) co_return toast.ThrowWarning(stage.UnlockDescriptionText);
    if (stage.Cleared) co_return toast.ThrowWarning("すでにクリア済みのステージです");
    if (stage.EpisodeMasterId) co_await episodes.MoveToNewStoryScenario(*stage.EpisodeMasterId, false);
    else if (stage.QuestMasterId) co_await MoveToQuestPreparation(*stage.QuestMasterId);
  }
  Task<> OpenUnlockPoint() {
    co_await details.OpenDetailWindow(
        {.MainArgs = IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::LocationUnlockPoint}},
        {.JumpFrom = JumpTypes::Event});
  }

  Property<StoryQuestModel> Model;
  Property<std::vector<StoryChapterButton>> Chapters;
  Property<std::vector<StoryStageCell>> Stages;
  FIELDS(Model, Chapters, Stages)
  ACTIONS(SelectCell, OpenUnlockPoint)
  CHANGES(SelectChapter)

 private:
  void ShowChapter(i64 id) {
    auto chapter = db.ChaptersMaster[id];
    auto first = db.LocationNodesMaster.Naming(chapter).First();
    auto stages = rules.StoryStages(event->Id, id);
    auto current = std::ranges::find(stages, true, &StoryStageCell::IsCurrent);
    // An update rather than a new model, so that the period and the unlock points set by Show are
    // kept.
    Model.Update([&](auto& model) {
      model.ChapterMasterId = id;
      model.Title = ChapterNumber::Of(chapter->Title).Heading();
      model.SubTitle = chapter->SubTitle;
      model.Overview = chapter->Overview;
      model.Picture = SceneryKey(*first);
      // The place in the list, from 0: if the third stage is the current one, this is 2. Without a
      // current stage the list begins at the top.
      model.Current = current == stages.end() ? 0 : int(current - stages.begin());
    });
    // Moved only now, because current points into this vector and is read in the update above.
    Stages = std::move(stages);
    Stand({.Background = Scenery(Model->Picture)});
  }
  Task<> MoveToQuestPreparation(i64 quest) {
    // The first party kept for event quests is taken. Without one the player stays here, since the
    // preparation page is opened with a party's id.
    auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::EventQuest; });
    if (!party) co_return toast.ThrowWarning("このクエストに出撃できる部隊がありません");
    co_await MoveTo(navigator, QuestPreparationArgs{.QuestMasterId = quest, .PartyId = party->Id});
  }

  /// Once: what is decided here counts in the main story, too.
  Task<> TellOfSpoilers() {
    auto alert = event->SpoilerAlertMasterId;
    // Silent where the event has no alert, or where the alert is on record as accepted.
    if (!alert || db.SpoilerAlerts.Naming(*alert).First()) co_return;
    auto notice = std::make_shared<TextModalWindowArgs>(
        "このイベントは期間終了後に\nメインクエストに追加されます\n"
        "<color=#ff1c0b>シナリオ選択結果は引き継がれますのでご注意ください</color>",
        ModalFrameArgs{.LocalizationTableTitleKey = "新章解放イベント詳細",
                       .OkButton = ModalFrameArgs::CustomButton{"OK"}});
    co_await OpenCustomTextModalWindow(navigator, std::move(notice));
    // Sent only after the window has closed, so that a notice still open doesn't count as
    // accepted.
    co_await api.Note(PostApiSpoilersAccept, i64(*alert));
  }

  one<EventMaster> event;
  Latest telling;
};

}  // namespace

// MoveToStory finds the second page by the type of its arguments, so both have to be registered
// for the hub to lead anywhere.
void RegisterStoryEvent(Scope& root) {
  AddView<EventHubComponent<NewStoryEventController, NewStoryEventArgs>>(root, "game_ui/event/NewStoryEvent.qml",
                                                                         {.EventGroupMasterId = 2});
  AddPage<NewStoryQuestController, NewStoryQuestArgs>(root, "game_ui/event/NewStoryQuest.qml",
                                                      {.EventGroupMasterId = 2});
}
