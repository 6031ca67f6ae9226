/*
 * Builds the commands of the debug menu, each with its tab, label, manual and a function that gets
 * the menu and returns a task. The coroutines in the first half do the work: they call the server,
 * change or show the client's state through the menu's members, and report by toast. Four builders
 * then tie them to buttons, one for gifts, one for dates, one for looking at assets and one for
 * developers. DebugCommands joins their lists once and hands out the same list from then on.
 */
#include "api/connection/game_zone.h"
#include "api/endpoints/debug.h"
#include "api/records/maze.h"
#include "api/records/maze_run.h"
#include "api/records/mission.h"
#include "api/records/story.h"
#include "assets/asset_bundles.h"
#include "assets/keys.h"
#include "base/json.h"
#include "base/log.h"
#include "debug_tools/debug_menu.h"
#include "debug_tools/sample_args.h"
#include "engine/device.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/samples/samples.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/title/title.h"

namespace {

using enum DebugMenuCategoryTypes;
using Menu = DebugMenuController;
using Commands = std::vector<DebugCommand>;

constexpr auto WrongInput = "入力に誤りがあります";

// ---- What the server does

template <class R>
Task<> Grant(Menu& menu, Task<Result<R>> call, std::string done) {
  // The caller makes the request and passes its task in, so one function serves endpoints with
  // different answers. The message is held by value, as it is needed after the wait.
  auto answer = co_await std::move(call);
  if (!HasFailed(menu.toast, answer)) menu.toast.ThrowMessage(done);
}

/// Every mission of a category reaches the highest of its goals.
Task<> ClearMissions(Menu& menu, MissionCategories category, std::string done) {
  for (auto mission : menu.db.MissionsMaster) {
    if (mission->Category != category) continue;
    i64 goal = 0;
    for (auto& stage : menu.db.MissionStagesMaster.GetByMissionMasterId[mission->Id]) {
      // The highest goal covers the lower stages too: with goals of 1, 3 and 5 the count is set to
      // 5.
      goal = std::max<i64>(goal, stage->StageGoalValue);
    }
    // Zero means that the mission has no stages or none with a goal, so there is nothing to send.
    if (goal == 0) continue;
    // The first failure ends the run without the closing message. Missions sent before it stay as
    // the server has set them.
    if (HasFailed(menu.toast, co_await menu.api(PostApiDebugsSetMissionCount, mission->Id, goal))) co_return;
  }
  menu.toast.ThrowMessage(done);
}

/// Gives the server the client's own date first, and then the one so many seconds later, so that several steps add up.
Task<> ChangeDate(Menu& menu, i64 seconds) {
  for (auto step : {i64(0), seconds}) {
    // The clock is read anew in each turn, so the second date is counted from the time that holds
    // after the first answer. With a step of 600 and the clock at 12:00, the server gets 12:00 and
    // then 12:10.
    auto date = menu.time.Now() + std::chrono::seconds(step);
    if (HasFailed(menu.toast, co_await menu.api(PostApiDebugChangeDate, opt<Instant>(date)))) co_return;
  }
  // The message is made from the client's clock after both answers, not from the date that was
  // asked for.
  auto now = GameDate::From(menu.time.Now());
  menu.toast.ThrowMessage(fmt::format("ゲーム内日時を {} {:02}:{:02}:{:02} に変更しました", ToGameDay(menu.time.Now()),
                                      now.Hour, now.Minute, now.Second));
}

Task<> ResetAccount(Menu& menu) {
  auto reset = co_await menu.api(PostApiDebugReset);
  // An answer may arrive and still say that the reset did not succeed. Both cases end in the same
  // warning, and only a real success marks the menu as reset.
  if (reset && reset->IsSuccess) menu.IsReset = true;
  else menu.toast.ThrowWarning("アカウントの初期化に失敗しました");
}

Task<> ResetMaze(Menu& menu) {
  // Only the first maze of the master table is reset, and without any maze the command ends
  // silently. The client's copy is cleared after the server has agreed, so a refusal leaves both
  // as they were.
  auto first = menu.db.MazesMaster.First();
  if (!first || HasFailed(menu.toast, co_await menu.api(PostApiDebugMazeReset, first->Id))) co_return;
  menu.maze.Clear();
  menu.toast.ThrowMessage("メイズ状態をリセットしました");
}

// ---- What is shown

Task<> ShowMaze(Menu& menu) {
  // The state is fetched only when the client holds none. If that fails there is nothing to show,
  // and the command ends before the value is read.
  if (!menu.maze.State.Value() && !co_await menu.maze.GetState()) co_return;
  co_await menu.View(DebugTextArgs{WriteJson(RecordToJson(menu.maze.State.Value()), 2)});
}

Task<> ShowTutorials(Menu& menu) {
  std::string names;
  for (auto stage : menu.tutorials.GetClearedStages())
    names += (names.empty() ? "" : ",") + std::string(name_of(stage));
  menu.toast.ThrowMessage("【クリア済】 " + names);
  // The panel closes after the message is thrown. Nothing is awaited here, so the co_return below
  // is what makes this a coroutine.
  menu.ClosePanel();
  co_return;
}

Task<> ShowNotifications(Menu& menu) {
  // The kinds are copied into a list of their own, which is then shown as a JSON array.
  Value::List kinds;
  for (auto kind : menu.notifications.PendingNotifications()) kinds.push_back(std::string(kind));
  menu.ClosePanel();
  co_await Tell(menu.navigator, WriteJson(kinds), "保留中通知");
}

Task<> ShowTapAreas(Menu& menu) {
  // The positions are taken at the moment of the press and do not follow the background
  // afterwards. They are set before the display is switched, so it does not come up with the areas
  // of an earlier press.
  std::vector<TapArea> areas;
  for (auto& [type, area] : menu.background.SpineTapBoneScreenPositions()) {
    areas.push_back({area.first.X, area.first.Y, area.second});
  }
  menu.TapAreas = std::move(areas);
  menu.ShowsTapAreas = !*menu.ShowsTapAreas;
  co_return;
}

// ---- Where the player goes

constexpr std::string_view Screens = "GameUi/";
std::vector<std::string> ScreenNames() {
  std::vector<std::string> names;
  for (auto& view : Views::All()) {
    // Views outside GameUi/ are not offered. The prefix is cut off, so GameUi/Mission is listed as
    // Mission, and MoveToScreen puts it back before it looks the view up.
    if (view.Key.starts_with(Screens)) names.push_back(view.Key.substr(Screens.size()));
  }
  std::ranges::sort(names);
  return names;
}

/// What is typed is the arguments of a screen, if it takes any.
Task<std::optional<Value>> AskForArgs(Menu& menu, const Views::Row& view) {
  auto sample = SampleArgsOf(view);
  // An empty value and nullopt mean different things to the caller: the first is a screen that
  // takes no arguments and can be opened, the second means that the player gave none that can be
  // used.
  if (sample.IsNothing()) co_return sample;
  auto answer = co_await menu.Ask(DebugInputFieldArgs{.Caption = "Input Args", .DefaultValue = WriteJson(sample)});
  auto text = answer.value_or("");
  // A cancelled question and a cleared field both end here without a warning. Text that cannot be
  // read, or that reads as nothing, gets one below.
  if (text.empty()) co_return std::nullopt;
  auto typed = ReadJson(text);
  if (typed && !typed->IsNothing()) co_return *typed;
  menu.toast.ThrowWarning(WrongInput);
  co_return std::nullopt;
}

/// Any screen by its name. Those that need to know more ask for it.
Task<> MoveToScreen(Menu& menu) {
  menu.ClosePanel();
  auto answer = co_await menu.Ask(DebugInputFieldArgs{
      .Caption = "Input Component Asset Name", .PlaceHolder = "ComponentAssetName", .Offers = ScreenNames()});
  auto name = answer.value_or("");
  auto* view = Views::Find(std::string(Screens) + name);
  // An unknown name is warned about, but an empty one is not, since that is how the question is
  // cancelled.
  if (!view && !name.empty()) menu.toast.ThrowWarning(WrongInput);
  auto args = view ? co_await AskForArgs(menu, *view) : std::nullopt;
  // Arguments exist only when a view was found, so this one test covers a missing screen as well
  // as missing arguments, and the view can be dereferenced below. The menu that was closed at the
  // start is brought back.
  if (!args) co_return co_await menu.OpenPanel();
  co_await OpenScreen(menu.navigator, *view, *args);
}

/// One frame of a scene in each line.
Task<> PlayScene(Menu& menu) {
  auto answer = co_await menu.Ask(DebugInputFieldArgs{.Caption = "シナリオ再生", .PlaceHolder = "{…}", .Lines = 8});
  if (!answer) co_return;
  auto& typed = *answer;
  ScenarioArgs scene;
  std::string line;
  // Blank space at both ends is cut off. When there is nothing else, find_last_not_of gives npos,
  // which becomes 0 with the 1 added; begin is then 0 too, and the loop does not run.
  auto end = typed.find_last_not_of(" \t\r\n") + 1;
  auto begin = std::min(typed.find_first_not_of(" \t\r\n"), end);
  auto add = [&] {
    // Order is the number of frames so far plus one, so the first frame gets 1. The exchange
    // leaves the line empty for the next frame.
    scene.TrialFrames.push_back(
        SceneFrameMaster{.Order = i32(scene.TrialFrames.size()) + 1, .ConfigurationJson = std::exchange(line, "")});
  };
  for (auto i = begin; i < end; ++i) {
    // A carriage return followed by a line feed counts as one break: the first is skipped and the
    // second ends the line. Either of them alone ends it as well, so `{a}\r\n{b}` makes two
    // frames, with Order 1 and 2.
    if (typed[i] == '\r' && i + 1 < end && typed[i + 1] == '\n') continue;
    if (typed[i] == '\n' || typed[i] == '\r') add();
    else line += typed[i];
  }
  // The text ends in a character that is not blank, so the last line is empty only when nothing
  // was typed.
  if (line.empty()) co_return menu.toast.ThrowWarning(WrongInput);
  // The last line has no break after it, so the loop has not added it yet.
  add();
  menu.ClosePanel();
  co_await MoveTo(menu.navigator, std::move(scene));
}

Task<> ShowStudentBehind(Menu& menu) {
  auto id = co_await menu.Ask(DebugInputFieldArgs{.Caption = "背景切り替え", .PlaceHolder = "100101"});
  if (!id) co_return;
  // The id is typed freely, so the asset's key is looked up before the background is asked to
  // change to it.
  if (!menu.assets.Exists(AcquireBackgoundCharacterSpineKey(*id))) co_return menu.toast.ThrowWarning(WrongInput);
  co_await menu.background.TransitionTo({.Type = BackgroundTypes::Spine, .Key = *id});
}

// ---- The buttons

Commands Giving() {
  // For endpoints that need no further parameters; the others are written out below. The endpoint
  // is captured by reference and has to last as long as the list of commands, and the message is a
  // pointer that is meant for literals.
  auto give = [](const char* label, const char* manual, auto& op, const char* done) {
    return DebugCommand{Give, label, manual, [&op, done](Menu& menu) { return Grant(menu, menu.api(op), done); }};
  };
  return {
      give("欲張りセット", "迷ったらこれ一択！", PostApiDebugYokubari, "欲張りセットを付与しました"),
      give("キャラクター付与", "キャラクターをできるだけ付与します！生徒一覧や編成画面の確認に便利です！",
           PostApiDebugGiveCharacters, "キャラクターを付与しました"),
      give("消費アイテム付与", "消費アイテムをできるだけ付与します！アイテム一覧や強化機能の確認に便利です！",
           PostApiDebugGiveConsumableItems, "消費アイテムを付与しました"),
      give("メモリー付与", "メモリーをできるだけ付与します！メモリー一覧画面の確認に便利です！",
           PostApiDebugGiveMemories, "メモリーを付与しました"),
      {Give, "マネー付与", "マネーをできるだけ付与します！マネーを利用する状況で役立ちます！",
       [](Menu& menu) { return Grant(menu, menu.api(PostApiDebugGiveMoney, 10000), "マネーを付与しました"); }},
      {Give, "採掘経験値付与", "経験値を1付与します！採掘の確認やレベルアップ報酬の受け取りで役に立ちます！",
       [](Menu& menu) {
         return Grant(menu, menu.api(PostApiDebugGiveMiningLevelPoint, 1), "採掘経験値を付与しました");
       }},
      give("課外活動セットアップ", "課外活動のセットアップを行います！課外活動画面の確認に便利です！",
           PostApiDebugCreateUVolunteers, "課外活動のセットアップを行いました"),
      {Give, "アカウント初期化", "アカウントを新しくします！リロードすることで真っ新な状態でゲームを起動できます！",
       ResetAccount},
      {Give, "ローカル設定を削除",
       "端末に保存された情報を削除します！ソートフィルターや設定で保存したものをリセットしたいときに使用します！",
       [](Menu& menu) -> Task<> {
         menu.settings.Delete();
         menu.toast.ThrowMessage("ローカル設定を削除しました");
         co_return;
       }},
      {Give, "デイリーミッションクリア", "デイリーミッションを全てクリア状態にします！",
       [](Menu& menu) { return ClearMissions(menu, MissionCategories::Daily, "デイリーミッションをクリアしました"); }},
      {Give, "ウィークリーミッションクリア", "ウィークリーミッションを全てクリア状態にします！",
       [](Menu& menu) {
         return ClearMissions(menu, MissionCategories::Weekly, "ウィークリーミッションをクリアしました");
       }},
      give("親愛度最大", "全ての所持キャラの親愛度レベルを最大にします！", PostApiDebugCharactersMaxAffection,
           "親愛度を最大にしました"),
      {Give, "メイズ状態リセット", "メイズ状態をセットします！", ResetMaze},
      {Give, "メイズ状態表示", "メイズ状態を表示します！", ShowMaze},
      {Give, "チュートリアル状態表示", "チュートリアルの状態を表示します！", ShowTutorials},
      {Give, "機能アンロック", "機能をすべてアンロックします！",
       [](Menu& menu) {
         return Grant(menu, menu.api(PostApiDebugUnlockFunctionOpen, opt<i64>()), "機能を全てアンロックしました");
       }},
      {Give, "戻る", "前の画面に戻ります！",
       [](Menu& menu) -> Task<> {
         // The panel stays until the move back is through, unlike the commands that close it
         // before they leave.
         co_await menu.navigator.MoveBack();
         menu.ClosePanel();
       }},
  };
}

Commands Dates() {
  // Everything is counted in seconds, the unit of ChangeDate: a day is 24 * 60 * 60 = 86,400.
  constexpr i64 Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
  struct Step {
    // Label stands on the button, and Span is put into the sentence that explains it. They are
    // separate because one does not always follow from the other: the button for tomorrow speaks
    // of 24 hours in its manual.
    const char *Label, *Span;
    i64 Seconds;
  };
  Commands dates;
  for (auto& [label, span, seconds] :
       {Step{"1分後へ", "1分後", Minute}, Step{"10分後へ", "10分後", 10 * Minute},
        Step{"30分後へ", "30分後", 30 * Minute}, Step{"1時間後へ", "1時間後", Hour},
        Step{"6時間後へ", "6時間後", 6 * Hour}, Step{"12時間後へ", "12時間後", 12 * Hour},
        Step{"明日へ", "24時間後", Day}, Step{"3日後へ", "3日後", 3 * Day}, Step{"10日後へ", "10日後", 10 * Day},
        Step{"30日後へ", "30日後", 30 * Day}}) {
    dates.push_back({Date, label, "ゲーム内日時を" + std::string(span) + "の日時に変更します！",
                     [seconds](Menu& menu) { return ChangeDate(menu, seconds); }});
  }
  dates.push_back({Date, "現在時刻へ", "ゲーム内日時を現実の現在時刻に変更します！", [](Menu& menu) {
                     // The distance is worked out when the button is pressed, not when the list is
                     // built. It is negative when the game is ahead: one day ahead gives -86,400,
                     // which brings ChangeDate back to the device's time.
                     return ChangeDate(menu, Device::Now().UnixSeconds() - menu.time.Now().UnixSeconds());
                   }});
  return dates;
}

// Makes a command that shows a view with fixed arguments. The lambda is a coroutine with a
// capture, so it takes itself by value; the arguments then live in the coroutine's frame for as
// long as the view is awaited.
template <class TArgs>
DebugCommand Viewer(DebugMenuCategoryTypes tab, const char* label, const char* manual, TArgs args = {}) {
  return {tab, label, manual, [args](this auto, Menu& menu) -> Task<> { co_await menu.View(args); }};
}

Commands Looking() {
  constexpr auto Uploaded = "上がっているアセットを確認します！";
  return {
      {Scenario, "シナリオ再生", "入力したシナリオを再生します！", PlayScene},
      {Background, "背景切り替え (SSRキャラ)", "入力したIDのSSRキャライラストを背景として設定します！",
       ShowStudentBehind},
      Viewer(Asset, "UIアセット確認", Uploaded, DebugAssetViewArgs{DebugAssetTypes::Ui}),
      Viewer(Asset, "イラストアセット確認", Uploaded, DebugAssetViewArgs{DebugAssetTypes::Illust}),
      Viewer(Asset, "Spineアセット確認", Uploaded, DebugAssetViewArgs{DebugAssetTypes::Spine}),
      Viewer(Asset, "BGM確認", "上がっているBGMを確認します！", DebugSoundArgs{}),
      {Asset, "ADV背景スパイン確認", "上がっているADV背景スパインを確認します！",
       [](Menu& menu) {
         menu.ClosePanel();
         return menu.background.TransitionTo(
             {.Type = BackgroundTypes::Spine, .Key = "100101", .Trigger = "Animation_1_In"});
       }},
      {Asset, "キャラ背景タップ範囲可視化", "キャラ背景のタップ範囲を可視化します！", ShowTapAreas},
      Viewer(Asset, "敵アセット確認", "敵のバトル用の姿を確認します！", DebugEnemyAssetViewArgs{}),
  };
}

Commands ForDevelopers() {
  // A pointer to a member names the property to switch, so one lambda serves several. Reading goes
  // through the star and writing through the assignment.
  auto flip = [](const char* label, Property<bool> Menu::* shown) {
    return DebugCommand{Advanced, label, "", [shown](this auto, Menu& menu) -> Task<> {
                          menu.*shown = !*(menu.*shown);
                          co_return;
                        }};
  };
  // Leads away from the menu: the panel closes first, then the view is opened as a window or moved
  // to as a component. The navigator's own task is returned, so the captures are not needed once
  // the call is made.
  auto lead = [](const char* label, const char* view, bool isWindow = false) {
    return DebugCommand{Advanced, label, "", [=](Menu& menu) {
                          menu.ClosePanel();
                          return isWindow ? menu.navigator.OpenWindow(view) : menu.navigator.MoveToComponent(view);
                        }};
  };
  return {
      {Advanced, "Change\nBackground", "", [](Menu&) -> Task<> { co_return; }},  // for what somebody tries out
      {Advanced, "Move", "", MoveToScreen},
      flip("FPS Switch", &Menu::ShowsFps),
      flip("RenderInfo\nSwitch", &Menu::ShowsMemory),
      lead("NewsTest", "GameUi/News", true),
      {Advanced, "Reboot", "",
       [](Menu& menu) {
         menu.ClosePanel();
         // Goes to the start scene in the same way as the end of Game::Start; the Game object and
         // its scope are not made anew.
         return MoveToStartScene(menu.navigator);
       }},
      {Advanced, "Publish LogException", "",
       [](Menu&) -> Task<> {
         // The error is handed to the log without being thrown, so the command itself ends
         // normally.
         Log::Exception(std::make_exception_ptr(Error(Error::Kinds::InvalidOperation, "made by a developer")),
                        "debug menu");
         co_return;
       }},
      {Advanced, "Exception Log", "",
       [](Menu& menu) -> Task<> {
         // In the Review environment the button does nothing. Elsewhere it shows what was kept
         // since main called KeepErrors, which it does when the debug menu is configured.
         if (menu.configuration.Environment == GameEnvironment::Review) co_return;
         co_await menu.View(ExceptionLogArgs{KeptErrors()});
       }},
      {Advanced, "Test Functional Background Memory", "",
       [](Menu& menu) {
         return menu.background.TransitionTo({.Type = BackgroundTypes::FunctionalImage,
                                              .Key = "10003",
                                              .FunctionalType = BackgroundFunctionalTypes::Memory});
       }},
      {Advanced, "Open Sample Window", "",
       [](Menu& menu) -> Task<> {
         menu.ClosePanel();
         co_await OpenSampleModal(menu.navigator);
         // The panel returns only after the sample modal's task has ended.
         co_await menu.OpenPanel();
       }},
      {Advanced, "Battle Locations", "",
       [](Menu& menu) {
         menu.ClosePanel();  // for good: the player goes on from there
         return Open(menu.navigator, DebugBattleLocationListArgs{}, IGameNavigator::ForceSystemLayer);
       }},
      lead("SubContent", "GameUi/SubContent"),
      lead("GVE", "GameUi/Gve"),
      {Advanced, "Disable Debug", "",
       [](Menu& menu) -> Task<> {
         // No command in this list sets it back to true.
         menu.IsEnabled = false;
         co_return;
       }},
      {Advanced, "Show Pending Notificatinos", "", ShowNotifications},
      {Advanced, "TurnOn Color TouchBlcok", "",
       [](Menu& menu) -> Task<> {
         menu.touchBlock.TurnOn(true);
         co_return;
       }},
      {Advanced, "TurnOff TouchBlcok", "",
       [](Menu& menu) -> Task<> {
         menu.touchBlock.TurnOff();
         co_return;
       }},
      {Advanced, "DeleteCache", "",
       [](Menu& menu) -> Task<> {
         if (ClearBundleCache()) menu.toast.ThrowMessage("キャッシュをクリアしました");
         else menu.toast.ThrowWarning("キャッシュをクリアできませんでした");
         co_return;
       }},
  };
}

}  // namespace

// The list is built on the first call and kept for the rest of the run, so references to it and
// its commands stay valid. The language makes sure that the static is initialised only once.
const std::vector<DebugCommand>& DebugCommands() {
  static const Commands all = [] {
    Commands commands;
    // The builders share one signature, which lets a plain list of pointers hold them; their order
    // here is the order of the commands.
    for (auto part : {&Giving, &Dates, &Looking, &ForDevelopers}) {
      // The list that part returns belongs to this loop alone, so its commands can be moved out
      // instead of copied.
      for (auto& command : part()) commands.push_back(std::move(command));
    }
    return commands;
  }();
  return all;
}
