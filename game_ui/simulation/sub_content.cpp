/*
 * Shows a map of places and opens the one that is chosen. The table Contents sets the order of the
 * buttons, so a place means the same in the table, in Buttons, in Pointed and in the arguments of
 * Point and Select. Show fills Buttons afresh whenever it runs; Select then goes to a page or
 * opens a window, as the table says.
 */
#include <algorithm>

#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "engine/sound.h"
#include "game_ui/gve/gve.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/maze/maze.h"
#include "game_ui/page/page.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"
#include "game_ui/simulation/simulate.h"
#include "game_ui/simulation/simulation_parts.h"
#include "game_ui/simulation/simulation_rules.h"
#include "game_ui/volunteer/volunteer.h"

namespace {

constexpr auto Soon = "2章1節\nクリアで解放";

/// A place on the map.
struct Content {
  // View names a page, or a window where IsWindow is set; Select calls the navigator differently
  // for the two.
  const char *Text, *Icon, *View;
  bool IsNotice;
  const char* LockMessage;
  bool IsWindow = false;
};
constexpr Content Contents[] = {
    {"メイズ探索", "compass", MazeArgs::Page, false, Soon},
    {"戦術演習", "target", SchoolTacticalExerciseArgs::Page, true, Soon},
    {"バトルシミュレート", "game", SimulateArgs::Page, true, Soon},
    {"GVE", "flag", GveArgs::Page, true, Soon},
    {"ランキング", "trophy", RankingArgs::Page, false, Soon},
    {"課外活動", "watering", VolunteerWindowArgs::Window, false, "", true},
};
// Indices into Contents. Whoever moves a row there must change these too, or the extra texts and
// the shortcut in Select go to another place.
constexpr std::size_t Maze = 0, Exercise = 1, Simulations = 2;

struct SubContentButton {
  std::string Text, Icon, LockMessage, Status;
  bool IsNotice{}, IsLock{}, HasMark{};
  FIELDS(Text, Icon, LockMessage, Status, IsNotice, IsLock, HasMark)
};

class SubContentController : public PageController {
 public:
  void Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood),
           .Background = BuiltIn(BuiltInBackgroundTypes::Sea),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "サブコンテンツ",
                                .AtPresent = FooterButtonFlags::Quest}});
    std::vector<SubContentButton> buttons;
    for (auto& content : Contents) {
      buttons.push_back({.Text = content.Text,
                         .Icon = content.Icon,
                         .LockMessage = content.LockMessage,
                         .IsNotice = content.IsNotice});
    }
    buttons[Maze].Status = "100階層";
    buttons[Maze].HasMark = true;  // the day's skill waits there
    buttons[Exercise].Status = "報酬0倍";
    Buttons = std::move(buttons);
    Pointed = -1;
  }
  /// The pin of a place jumps while the player points at it.
  void Point(int place, bool isPointedAt) {
    // On the way from 1 to 2, the entry of 2 may come first and set Pointed to 2. The late leaving
    // of 1 then has false on both sides and changes nothing. A repeated entry stops here too, so
    // its sound isn't played again.
    if (isPointedAt == (place == *Pointed)) return;  // the pointer may be on the next one before it leaves this one
    Pointed = isPointedAt ? place : -1;
    if (isPointedAt) Sound::Cues()(AudioSoundEffectTypes::PinSabContent);
  }
  Task<> Select(std::size_t place) {
    if (place >= std::size(Contents)) co_return;
    auto& content = Contents[place];
    // While only the course for everybody is open there is nothing to choose, so its stages open
    // directly; the default arguments carry All.
    if (place == Simulations && !HasAttributeSimulations()) {
      co_return co_await MoveTo(navigator, SimulateStageSelectionArgs{});
    }
    co_await (content.IsWindow ? navigator.OpenWindow(content.View) : navigator.MoveToComponent(content.View));
  }

  Property<std::vector<SubContentButton>> Buttons;
  // -1 as long as the player points at nothing.
  Property<int> Pointed{-1};
  FIELDS(Buttons, Pointed)
  ACTIONS(Select)
  CHANGES(Point)

 private:
  bool HasAttributeSimulations() const {
    // The master row stands for the function, and the player's rows that refer to it tell whether
    // it is unlocked. Without a master row the answer is false.
    auto function = db.UnlockFunctionsMaster.First(
        [](auto& row) { return row.UnlockFunctionType == UnlockFunctionTypes::AttributeBattleSimulator; });
    return function && !db.UnlockFunctions.Naming(function).empty();
  }
};

}  // namespace

void RegisterSubContent(Scope& root) {
  AddPage<SubContentController, SubContentArgs>(root, "game_ui/simulation/SubContent.qml");
}
