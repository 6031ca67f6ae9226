/*
 * Shows the hall with a button for each kind of quest, says which are closed and why, and leads
 * the player on. The controller builds its buttons from the fixed table Pages, in the same order,
 * so one index means the same door in the table, in the buttons and in the view. Badges are filled
 * in afterwards by tasks of their own. The component then plays the opening of newly unlocked
 * doors: it reads the buttons' flags, runs the effects, has the controller clear the locks and
 * finally opens a window for each function.
 */
#include "game_ui/quest_top/quest_top.h"

#include <algorithm>
#include <iterator>

#include "api/connection/adjusted_time.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/loop.h"
#include "base/random.h"
#include "engine/templates.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/typewriter.h"
#include "game_ui/kit/unlock_effect.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/maze/maze.h"
#include "game_ui/page/arrival.h"
#include "game_ui/quest_top/quest_progress.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/banner_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/simulation/simulate.h"
#include "game_ui/tutorial_guide/guide.h"
#include "game_ui/volunteer/volunteer.h"

namespace {

enum class QuestPageTypes {
  None,
  MainQuest,
  Maze,
  Simulate,
  TacticExercises,
  CircleBattle,
  Activity,
  Ranking,
  MgBattle,
};

// One row of the table below, which holds what is fixed about a door. What depends on the player
// goes into QuestTopButtonViewModel.
struct QuestPage {
  QuestPageTypes Type;
  const char *Text, *Icon;
  // For Activity this names a window rather than a page, and for MgBattle it is empty;
  // MoveToIfUnlocked treats Activity on its own.
  const char* View;  // where it leads
  UnlockFunctionTypes Function;
  const char *Monitor, *Description;
};
// The enumeration's zero value, which ButtonOf takes to mean that there is no function to unlock.
constexpr UnlockFunctionTypes ForAll{};
// Buttons are made from these rows in this order. A row that were left out of the buttons would
// shift all later indices, and a tap would lead to the wrong page.
constexpr QuestPage Pages[] = {
    {QuestPageTypes::MainQuest, "メインクエスト", "map", MainQuestArgs::Page, ForAll, "30001",
     "地図の道を順に進みます。お話とバトルが、かわるがわるやってきます。"},
    {QuestPageTypes::Maze, "メイズ探索", "compass", MazeArgs::Page, UnlockFunctionTypes::Maze, "30004",
     "入るたびに道が変わる迷宮です。どこまで行けるかは、選んだ道しだい。"},
    {QuestPageTypes::Simulate, "バトルシミュレート", "game", SimulateArgs::Page, UnlockFunctionTypes::BattleSimulator,
     "30005", "勝つまで何度でも挑戦できる練習場です。負けても、失うものはありません。"},
    {QuestPageTypes::TacticExercises, "戦術演習", "target", SchoolTacticalExerciseArgs::Page,
     UnlockFunctionTypes::Tactic, "30002", "手ごわい相手に、どれだけダメージを与えられるかを競います。"},
    {QuestPageTypes::CircleBattle, "サークル対抗制圧戦", "handshake", CircleBattleTopArgs::Page, ForAll, "30003",
     "サークルの仲間と力を合わせて、大きな相手に立ち向かいます。"},
    {QuestPageTypes::Activity, "課外活動", "watering", VolunteerWindowArgs::Window, UnlockFunctionTypes::Volunteer,
     "30001", "手の空いている生徒に、学校や町の手伝いをお願いします。"},
    {QuestPageTypes::Ranking, "ランキング", "trophy", RankingArgs::Page, ForAll, "30002",
     "みんながどこまで進んだかを見られます。目標を達成すると、報酬も。"},
    {QuestPageTypes::MgBattle, "公式MG競技", "medal", "", ForAll, "30005", "三校の代表が集まる、公式の大会です。"},
};

// Type, UnlockType and PlayUnlockAnimation aren't among the FIELDS: the controller and the
// component use them in code.
struct QuestTopButtonViewModel {
  QuestPageTypes Type{};
  std::string Text, Icon, ProgressText, Picture;
  // This also decides whether a tap leads anywhere: MoveToIfUnlocked goes on only while it is
  // empty.
  std::string LockMessage;  // why it is closed
  std::string Note, Cover;  // what is on now, or that nothing is
  UnlockFunctionTypes UnlockType{};
  bool HasBadge = false;
  bool PlayUnlockAnimation = false;  // it has just opened
  FIELDS(Text, Icon, ProgressText, Picture, LockMessage, Note, Cover, HasBadge)
};

struct EventBanner {
  std::string Picture, ExpireDate;
  // Kept out of FIELDS; MoveToEvent looks it up by the banner's index.
  opt<i64> TargetValue;
  FIELDS(Picture, ExpireDate)
};

class QuestTopController : public PageController {
  IAdjustedTime& time = Given();
  IBadgeService& badges = Given();
  IBannerService& banners = Given();
  IJumpHelper& jumps = Given();
  IUnlockFunctionService& functions = Given();

 public:
  void Show() {
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood),
           .Background = BuiltIn(BuiltInBackgroundTypes::QuestTop),
           .Header = Header()});
    Caption.Clear();
    // The monitor begins with a random picture, until Look or Explain puts a door's own there.
    Monitor =
        LoadQuestTopBackgroundTexture(AssetIds::QuestTopAssetIds[Random::Index(std::size(AssetIds::QuestTopAssetIds))]);
    ShowBanners();

    std::vector<QuestTopButtonViewModel> buttons;
    for (auto& page : Pages) buttons.push_back(ButtonOf(page));
    Buttons = std::move(buttons);
    // The marks start only after Buttons is set, since each one writes into the button at its
    // index. They aren't awaited, so a slow answer doesn't hold up the page.
    for (std::size_t i = 0; i < std::size(Pages); ++i) tasks.Start(Mark(i));
  }

  // Leads through the door at this index, or tells why it is closed. The checks run from the
  // general to the particular: a valid index, then the lock message, then what the kind of page
  // asks for.
  Task<> MoveToIfUnlocked(std::size_t index) {
    if (index >= Buttons->size()) co_return;
    auto& button = Buttons->at(index);
    if (!button.LockMessage.empty()) co_return toast.ThrowWarning(button.LockMessage);
    auto& page = Pages[index];
    switch (page.Type) {
      case QuestPageTypes::TacticExercises:
        // Asked again at the tap, because the period may have begun or ended since Show wrote the
        // button's cover. The cover alone doesn't stop a tap.
        if (!IsExerciseOpen(db, time.Now())) co_return toast.ThrowWarning("戦術演習は開催期間外です");
        break;
      // The jump helper takes over here, so the View in the table isn't used for this door.
      case QuestPageTypes::CircleBattle: co_await jumps.MoveTo(JumpTypes::CircleBattle); co_return;
      case QuestPageTypes::Activity:
        co_await navigator.OpenWindow(page.View);
        // The player stays in the hall after this window, so the badge and the header are renewed
        // by hand instead of through another Show.
        co_await Mark(index);
        co_return Stand({.Header = Header()});  // which has badges, too
      default: break;
    }
    co_await navigator.MoveToComponent(page.View);
  }
  Task<> MoveToEvent(std::size_t banner) {
    if (banner >= Banners->size()) co_return;
    auto& target = Banners->at(banner).TargetValue;
    // The target is copied into a new optional, and a banner without one jumps with an empty
    // value.
    co_await jumps.MoveTo(JumpTypes::EventTop, target ? opt<i64>(*target) : opt<i64>());
  }

  /// The monitor shows what waits behind a door, and tells about it as long as the door's button is held.
  void Look(std::size_t index) {
    // An index outside the table leaves the picture as it is.
    if (index < std::size(Pages)) Monitor = LoadQuestTopBackgroundTexture(Pages[index].Monitor);
  }
  void Explain(std::size_t index) {
    if (index >= std::size(Pages)) return;
    Look(index);
    Caption.Write(Pages[index].Description);
  }
  void Hush() { Caption.Clear(); }

  Property<std::vector<QuestTopButtonViewModel>> Buttons;
  Property<std::vector<EventBanner>> Banners;
  Property<std::string> Monitor;
  Typewriter Caption;
  FIELDS(Buttons, Banners, Monitor, Caption)
  ACTIONS(MoveToIfUnlocked, MoveToEvent)
  CHANGES(Look, Explain, Hush)

  void ShowUnlocked() {
    // The exchange reads the flag and lowers it in one go, so a second call changes nothing. Doors
    // that are still closed never had the flag and keep their message.
    Buttons.Update([](auto& buttons) {
      for (auto& button : buttons) {
        if (std::exchange(button.PlayUnlockAnimation, false)) button.LockMessage.clear();
      }
    });
  }
  Task<> OpenUnlockWindow(UnlockFunctionTypes type) { return functions.OpenUnlockWindow(type); }

 private:
  // Used by Show and again after the volunteer window, so that both set up the same header.
  static HeaderArgs Header() {
    using enum HeaderFlags;
    return {.EnableFlags = Title | Money | Gem | Menu | Footer,
            .TitleText = "クエスト",
            .AtPresent = FooterButtonFlags::Quest,
            .GameGuideType = GameGuideTypes::MainQuest};
  }
  // Some badges are known at once and others have to be awaited, so the whole answer is a task.
  // Pages without a case here have no badge.
  Task<bool> HasBadge(QuestPageTypes page) {
    using enum QuestPageTypes;
    switch (page) {
      case MainQuest: co_return badges.IsNewAddtionalMainQuests();
      case Maze: co_return badges.CanReceiveMazeRewards();
      case TacticExercises: co_return badges.IsRemainingTacticChallengeCount();
      case CircleBattle: co_return co_await badges.CanReceiveCircleBattleRewards();
      case Activity: co_return badges.HasVolunteerBadge();
      case Ranking: co_return co_await badges.CanReceiveRankingRewards();
      default: co_return false;
    }
  }
  /// What the server has to tell comes when the player can already go there.
  Task<> Mark(std::size_t index) {
    bool on = co_await HasBadge(Pages[index].Type);
    // The index is captured by value, and the button is looked up again after the wait, so no
    // reference to a button is held across it.
    Buttons.Update([=](auto& buttons) { buttons[index].HasBadge = on; });
  }

  // Three outcomes are possible. A page for all, or one whose opening has been viewed, gets no
  // lock from here. One that can't be accessed yet gets its message. One that can be accessed but
  // hasn't been viewed gets the message and the animation flag, so it stays closed until
  // ShowUnlocked.
  QuestTopButtonViewModel ButtonOf(const QuestPage& page) const {
    QuestTopButtonViewModel button{.Type = page.Type, .Text = page.Text, .Icon = page.Icon};
    Describe(button);
    if (page.Function == ForAll) return button;
    auto function = functions.Retrieve(page.Function);
    if (function.HasOpenViewed) return button;
    button.UnlockType = page.Function;
    button.LockMessage = function.UnlockMessage;
    button.PlayUnlockAnimation = function.CanAccess;
    return button;
  }
  /// How far the player is, and what is on today.
  void Describe(QuestTopButtonViewModel& button) const {
    switch (button.Type) {
      case QuestPageTypes::MainQuest: {
        auto progress = MainQuestProgressOf(db);
        button.ProgressText = progress.Text;
        auto& chapter = progress.Next->ChapterMasterId->AssetId;
        // Without an asset for the chapter the picture stays empty.
        if (!chapter.empty()) button.Picture = LoadMainChapterThumbnailTexture(chapter);
        break;
      }
      case QuestPageTypes::Maze: button.ProgressText = MazeProgressText(db); break;
      case QuestPageTypes::TacticExercises:
        if (!IsExerciseOpen(db, time.Now())) button.Cover = "開催期間外";
        break;
      case QuestPageTypes::CircleBattle:
        switch (CircleBattlePhase()) {
          case CircleBattlePhaseTypes::LockedCircle:
            button.Cover = "サークル未解放";
            // A player without circles is told here how to unlock them, in place of progress.
            button.ProgressText = functions.GetUnlockDescription(UnlockFunctionTypes::Circle);
            break;
          case CircleBattlePhaseTypes::OutOfPeriod: button.Cover = "開催期間外"; break;
          case CircleBattlePhaseTypes::Battle: button.Note = "開催中"; break;
          case CircleBattlePhaseTypes::ReceiveRewards: button.Note = "報酬受取期間"; break;
        }
        break;
      // ButtonOf returns right after this for a page that is for all, so the message stays and a
      // tap never gets as far as the empty View.
      case QuestPageTypes::MgBattle: button.LockMessage = "公式MG競技は現在開催準備中です"; break;
      default: break;
    }
  }
  CircleBattlePhaseTypes CircleBattlePhase() const {
    // Access to circles comes from the unlock service, while the phase itself is worked out from
    // the database and the clock.
    return CircleBattlePhaseOf(db, time.Now(), functions.CanAccess(UnlockFunctionTypes::Circle));
  }
  void ShowBanners() {
    std::vector<EventBanner> events;
    for (auto& banner : banners.AcquireEventBannersForQuestTop()) {
      events.push_back({LoadEventBannerTexture(banner.AssetId), banner.ExpireDate, banner.TargetValue});
    }
    Banners = std::move(events);
  }
};

struct QuestTopComponent : TellingPage<QuestTopController, QuestTopArgs> {
  Element pages, questArrow;
  FIELDS(pages, questArrow)
  Use<IGuideComponent> guide;
  Use<ITouchBlockComponent> touchBlock;

 private:
  // The windows follow only after ShowOpened is through, one at a time and in the order of the
  // buttons.
  Task<> Tell() override {
    guide->RefreshFreeArrows({{TutorialFreeNavigationTypes::Quest, {questArrow}}});
    auto opened = co_await ShowOpened();
    for (auto type : opened) co_await GetController().OpenUnlockWindow(type);
  }
  /// All locks spring open together.
  Task<std::vector<UnlockFunctionTypes>> ShowOpened() {
    constexpr double Entrance = 1;
    auto& hall = GetController();
    std::vector<UnlockFunctionTypes> opened;
    std::vector<std::size_t> places;
    // Both lists are filled before the first wait and run side by side: the type is for the window
    // later, the index for finding the page's element.
    for (std::size_t i = 0; i < hall.Buttons->size(); ++i) {
      auto& button = hall.Buttons->at(i);
      if (!button.PlayUnlockAnimation) continue;
      opened.push_back(button.UnlockType);
      places.push_back(i);
    }
    // Nothing new means neither a pause nor a touch block.
    if (opened.empty()) co_return opened;

    // Held in a local, so it lasts through the entrance and the effects until this coroutine ends,
    // before the windows open.
    auto block = touchBlock->Hold();
    co_await Delay(Entrance);
    Templates::Adopt(pages);  // these came after the template
    std::vector<Task<>> effects;
    for (auto& page : pages.Children()) {
      // The view's children are matched by their own index property rather than by their position,
      // as other elements may stand among them.
      if (page.Name() != "page" || !std::ranges::count(places, std::size_t(page.Get("index").AsWhole()))) continue;
      effects.push_back(PlayUnlockEffect(page.Find("unlock"), hall.Showing()));
    }
    co_await WhenAll(std::move(effects));
    // Comes after all effects, because clearing the messages earlier would take the locks away
    // while they are still springing open.
    hall.ShowUnlocked();
    co_return opened;
  }
};

}  // namespace

void RegisterQuestTop(Scope& root) { AddView<QuestTopComponent>(root, "game_ui/quest_top/QuestTop.qml"); }
