/*
 * Turns each published state of the search into either a place on this page or a way to another
 * screen. Show subscribes before it loads, Draw chooses by phase, and then Enter fills a panel or
 * Tell starts a hand-over to battle, story or formation. The player's choices are posted to the
 * state service, and the state that comes back runs through Draw again. Three flags tie this
 * together: isInView holds back windows, isHandingOver makes Draw ignore states and Leave keep
 * them, and hasDrawn tells Load whether anything was shown.
 */
#include "game_ui/maze/maze_controller.h"

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/records/battle.h"
#include "api/records/maze.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/maze/maze_formation.h"
#include "game_ui/maze_status/maze_status.h"
#include "game_ui/maze_status/recommended_students.h"
#include "game_ui/services/battles.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/tutorial_service.h"

// ---- Coming and going

Task<> MazeController::Show() {
  // Everything from an earlier visit is reset before the new subscription, which itself has to
  // stand before Load: a state published during the load would otherwise reach nobody and hasDrawn
  // would stay false.
  Stand({.Music = music.GetBgmArgs(BgmTypes::BravePreBattle2)});
  isInView = isHandingOver = hasDrawn = false;
  Screen = MazeScreen();
  Figure = "";
  scenery.clear();
  listening = {};
  maze.State.Changed().Subscribe(listening, [this](auto& state) { Draw(state); });
  co_await Load();
}

/// A state that was left here by the formation, or by the start of a search, is shown at once.
Task<> MazeController::Load() {
  if (*maze.State) co_await maze.Publish();
  else co_await maze.GetState();
  // No state, or one whose data did not fit its phase, leaves hasDrawn false. The player then gets
  // the panel from which Retry can be called.
  if (!hasDrawn) Lose();
}

// The subscription goes first, so that clearing the state below is not drawn on a page that is
// being left.
void MazeController::Leave() {
  listening = {};
  telling.Stop();
  // Dropping the pause lets notifications through again on the screens that follow.
  quiet.reset();
  // What has answered a hand-over waits for the way back: the server tells some of it only once.
  if (!isHandingOver) maze.Clear();
  TuneUp.Clear();
}

// Also the way out of a failed hand-over. If isHandingOver stayed true, Draw would return at once
// for whatever state Retry brings. Clearing scenery makes the next Enter put up its background
// again, even one of the same name.
void MazeController::Lose() {
  isHandingOver = false;
  scenery.clear();
  Stand({.Background = BuiltIn(BuiltInBackgroundTypes::Maze), .Header = HeaderArgs()});
  Screen = MazeScreen{.Panel = "Lost", .Place = Screen->Place + 1};
}
// A leftover true from an earlier drawing would hide that this load has shown nothing.
Task<> MazeController::Retry() {
  hasDrawn = false;
  co_await Load();
}
Task<> MazeController::MoveBack() { return navigator.MoveBack(); }
// A guide step without a tutorial counts as cleared.
bool MazeController::HasCleared(const GuideDetailViewModel& step) const {
  return !step.TutorialMaster || tutorials.HasCleared(step.TutorialMaster->StageType);
}
// Waits for Arrive. States can be drawn before the page is visible, but windows and moves to other
// screens have to come after it.
Task<> MazeController::InView() {
  co_await Until([this] { return isInView; }, Showing());
}

// ---- The places

template <class Data, class Show>
void MazeController::Enter(const MazeState& state, const char* panel, Show show) {
  // The phase names the kind of data and the cast checks it. On a mismatch nothing of the panel is
  // touched.
  auto* data = state.PhaseData.As<Data>();
  if (!data) {
    Log::Error(fmt::format("Invalid phase data for {}", panel));
    return Lose();
  }
  // Has to come before show, which may start a new telling in the same slot. Stopped afterwards,
  // that new one would be lost.
  telling.Stop();
  MazeScreen screen{.Panel = panel, .Place = Screen->Place, .Ore = ToUiString(state.OreAmount)};
  screen.OrePicture = AcquireOreIconKey();
  // Chosen at compile time: data that has relics, characters and progress belongs to a running
  // search and gets the party bar. The results have all three as well but show them in their own
  // panel, so they are excluded by name.
  if constexpr (requires { data->Relics, data->Characters, data->Progress; } &&
                !std::is_same_v<Data, SearchResultsPhaseData>) {
    screen.IsSearching = true;
    screen.CanStop = state.Phase == MazePhases::RouteSelection;
    // The text also helps to tell steps apart below. Buying in a shop at 3/8 leaves panel and text
    // alike, so Place stays. A second shop at 4/8 differs in the text, so Place goes up by one.
    // Data without progress leaves the text empty, and then the panel alone decides.
    screen.Progress = fmt::format("<size=50>{}</size>/{}", data->Progress->CurrentStep, data->Progress->TotalSteps);
    screen.Members = FightersOf(data->Characters);
    screen.Relics = RelicsByCategory(data->Relics);
  }
  // The panel's own model is filled before Screen names the panel, so the view does not switch to
  // old contents. Figure still holds the previous one here, which the outcome of an event relies
  // on.
  Around around = show(*data);
  // Who only buys something has not gone on.
  if (screen.Panel != Screen->Panel || screen.Progress != Screen->Progress) ++screen.Place;
  // The entrance lets notifications through, and every other place holds one pause. It is taken
  // once and kept from place to place.
  if (state.Phase == MazePhases::NoActiveMaze) quiet.reset();
  else if (!quiet) quiet.emplace(notifications.Pause());
  PageFrame frame{.Header = around.Header};
  // The exchange has already stored the new name when the key is acquired from scenery. An
  // unchanged background is left out of the frame.
  if (std::exchange(scenery, around.Background) != around.Background) {
    frame.Background = Scenery(AcquireAdventureBackgroundAssetKey(scenery));
    frame.Background->Zoom = ZoomArgs{.ScaleArgs = ZoomArgs::Scale{MazeNearness}};
  }
  Stand(std::move(frame));
  Screen = std::move(screen);
  Figure = around.Figure;
  hasDrawn = true;
}

// The data is held and not just pointed to, because the hand-over is a coroutine that goes on
// after Draw has returned. hasDrawn is set before it starts, so that Load does not take a search
// that leads elsewhere for a failed one.
template <class Data>
void MazeController::Tell(Task<> (MazeController::*handOver)(one<Data>), const MazeState& state) {
  auto data = state.PhaseData.Hold<Data>();
  if (!data) {
    Log::Error("Invalid phase data for a phase that leads elsewhere");
    return Lose();
  }
  hasDrawn = true;
  telling.Stop();
  Screen.Update([](auto& screen) { screen.IsLeaving = true; });
  (this->*handOver)(data).Forget();
}

// A hand-over posts a command itself, and the state that answers must not be drawn beneath the
// screen that is opening. If the move fails, Notify brings that state here again.
void MazeController::Draw(const one<MazeState>& state) {
  if (!state || isHandingOver) return;
  using enum MazePhases;
  auto& here = *state;
  std::string background = here.BackgroundAssetId;
  auto result = [](auto& data) {
    return MazeEventRelicResultArgs{.ReceivedRelics = data.ReceivedRelics, .LostRelics = data.LostRelics};
  };
  switch (here.Phase) {
    case NoActiveMaze:
      return Enter<NoActiveMazePhaseData>(here, "Entrance", [&](auto& data) -> Around {
        Entrance.Show(data);
        telling.Run([this] { return TellEntrance(); }).Forget();
        return {db.MazesMaster[maze.MazeMasterId()]->BackgroundAssetId, MazeEntrance::Header(GuideAtEntrance()),
                AssetIds::Soveki};
      });
    case RouteSelection:
      return Enter<RouteSelectionPhaseData>(here, "Route", [&](auto& data) -> Around {
        Route.Show(data);
        telling.Run([&] { return TellRelics(result(data)); }).Forget();
        return {background};
      });
    case RelicSelection:
      return Enter<RelicSelectionPhaseData>(here, "Relics", [&](auto& data) -> Around {
        Relics.Show(data);
        telling.Run([&] { return TellRelics(result(data)); }).Forget();
        return {background};
      });
    case MazePhases::Shop:
      return Enter<ShopPhaseData>(here, "Shop", [&](auto& data) -> Around {
        // The using enum above puts the phase named Shop in front of the member, so the member
        // needs this->. TuneUp below is in the same position.
        this->Shop.Show(data, here.OreAmount);
        return {background};
      });
    case EncounterDecision:
      return Enter<EncounterDecisionPhaseData>(here, "Event", [&](auto& data) -> Around {
        Event.Show(data);
        return {data.BackgroundAssetId, {}, data.CharacterAssetId};
      });
    case EncounterOutcome:
      return Enter<EncounterOutcomePhaseData>(here, "Event", [&](auto& data) -> Around {
        Event.Show(data);
        telling.Run([&] { return TellRelics(result(data)); }).Forget();
        // An outcome without a character of its own keeps whoever stood there during the decision.
        return {
            data.BackgroundAssetId, {}, data.CharacterAssetId.empty() ? *Figure : std::string(data.CharacterAssetId)};
      });
    case SearchResults:
      return Enter<SearchResultsPhaseData>(here, "Results", [&](auto& data) -> Around {
        // Has to run before the next lines: Speaker and Speak use what it stores. The level must
        // be set in this phase, as it is dereferenced unchecked.
        Results.Show(data, *here.MazeLevelMasterId);
        telling.Run([this] { return Results.Speak(); }).Forget();
        return {background, {}, Results.Speaker()};
      });
    case MazePhases::TuneUp:
      return Enter<TuneupPhaseData>(here, "TuneUp", [&](auto& data) -> Around {
        this->TuneUp.Show(data, here.OreAmount);
        telling.Run([&] { return TellStore(data.LimitWasIncreased); }).Forget();
        return {AssetIds::TuneUpStoreBackground, MazeTuneUpStore::Header(GuideAtStore())};
      });
    case HelpOption:
      return Enter<HelpOptionPhaseData>(here, "HelpOption", [&](auto& data) -> Around {
        Help.Show(data);
        return {background, {}, AssetIds::Soveki};
      });
    case HelpDecision:
      return Enter<HelpDecisionPhaseData>(here, "HelpDecision", [&](auto& data) -> Around {
        Help.Show(data);
        return {background, {}, AssetIds::Soveki};
      });
    case Battle: return Tell(&MazeController::Fight, here);
    case Ending: return Tell(&MazeController::End, here);
    case PartyFormation: return Tell(&MazeController::Form, here);
    default: break;
  }
  // Nothing can be decided here, but the player can see where the search stands, and leave.
  if (!quiet) quiet.emplace(notifications.Pause());
  // With no name remembered, the next proper place puts its own background over this built-in one.
  scenery.clear();
  Stand({.Background = BuiltIn(BuiltInBackgroundTypes::Maze), .Header = HeaderArgs()});
  auto level = here.MazeLevelMasterId ? std::to_string(*here.MazeLevelMasterId) : "";
  Screen = MazeScreen{.Panel = "Dungeon",
                      .Place = Screen->Place + 1,
                      .RunText = fmt::format("MazeLevelMasterId:{}\nPhase:{}\nOreAmount:{}\nPhaseData:\n", level,
                                             name_of(here.Phase), here.OreAmount)};
  Figure = "";
  hasDrawn = true;
}

// ---- What is told there

Task<> MazeController::TellEntrance() {
  co_await InView();
  if (co_await Entrance.TellNews(GuideAtEntrance())) Spoken();
}
// Takes the relics by value, so they stay with the coroutine while it waits. If nothing was gained
// or lost it ends before any wait, and touch is not blocked.
Task<> MazeController::TellRelics(MazeEventRelicResultArgs result) {
  if (result.ReceivedRelics.empty() && result.LostRelics.empty()) co_return;
  co_await InView();
  co_await LookAround();
  co_await Open(navigator, std::move(result));
}
/// First the player sees where they are now. Whoever went on at once would never be told what they have found.
Task<> MazeController::LookAround() {
  // The hold is a local, so touch comes back when this returns, just before the relic window
  // opens.
  auto block = touchBlock.Hold();
  co_await Delay(0.5);
}
Task<> MazeController::TellStore(bool limitWasIncreased) {
  // The window about the limit is awaited first, so the guide does not start on top of it.
  co_await InView();
  if (limitWasIncreased) co_await TuneUp.OpenLimitWasIncreased();
  co_await guide.PerformIfRequired(GuidePerformanceAt::MazeTuneUpStore, GuideAtStore());
}

// ---- Where the search leads to other screens. The server is told first that it goes on, so that it does so also when
// ---- the player never comes back from there.

Task<> MazeController::Fight(one<BattlePhaseData> battle) {
  // isHandingOver stays false on this path, so the state that answers is drawn here as the next
  // place.
  if (battle->Events.empty()) {  // a battle that cannot be shown any more
    if (!co_await maze.PostCommand(GoNextCommand())) Lose();
    co_return;
  }
  // Set before the command is posted, since its answer may arrive during that very wait.
  isHandingOver = true;
  if (!co_await maze.PostCommand(GoNextCommand())) co_return Lose();
  co_await InView();
  auto fought = std::make_shared<BattleArguments>(
      BattleArguments{.Result = RealBattleResult{.Events = battle->Events,
                                                 .DebugData = battle->DebugData,
                                                 .IsSuccess = battle->IsSuccess,
                                                 .ExceptionMessage = battle->ExceptionMessage},
                      .WayBack = {.VictoryAdditionalMoveBackCount = -1},
                      .BattleType = BattleTypes::Maze});
  // Progress is posted only if the lesson exists and is not yet cleared, and the battle then runs
  // with its tutorial.
  auto lesson = tutorials.TryGetTutorialMaster(TutorialStageTypes::BattleMaze);
  if (lesson && !tutorials.HasCleared(TutorialStageTypes::BattleMaze)) {
    co_await PostTutorialProgress(api, lesson);
    fought->Tutorial = BattleTutorialTypes::Maze;
  }
  // After a successful move the flag stays true, so Leave keeps the answered state for the way
  // back. Otherwise it is lowered first, as Draw would ignore the notification.
  if (co_await battles.MoveToBattle(std::move(fought))) co_return;
  isHandingOver = false;  // the search goes on here
  maze.State.Notify();
}

// Goes the same way as Fight: raise the flag, post, wait for the view, move, and on failure draw
// the state that was held back.
Task<> MazeController::End(one<EndingPhaseData> ending) {
  isHandingOver = true;
  if (!co_await maze.PostCommand(GoNextCommand())) co_return Lose();
  co_await InView();
  if (co_await episodes.MoveToScenario(ending->EpisodeMasterId, true)) co_return;
  isHandingOver = false;
  maze.State.Notify();
}

// Unlike the other two hand-overs this posts no command. The flag is there so that Leave does not
// clear the state.
Task<> MazeController::Form(one<PartyFormationPhaseData> formation) {
  isHandingOver = true;  // what is decided there goes on from this state
  co_await InView();
  auto favoured = RecommendedStudents(db, maze.MazeMasterId(), time.Now());
  // Taken before the move so that it belongs to this showing. If it has not been stopped
  // afterwards, the page was not left, and the player is offered another try.
  auto here = Showing();
  co_await MoveTo(navigator, FormationOf(*formation, std::move(favoured), db, statuses));
  if (!here.stop_requested()) Lose();
}

// ---- What the player can always do

Task<> MazeController::StopSearch() {
  constexpr auto Blue = UiColor::Azure;
  auto body = fmt::format(
      "<size=38><line-height=65>中断方法を選択してください\n\n<color={}>探索終了</color>\n"
      "獲得した報酬の一部を獲得し探索を終了します\n\n<color={}>一時中断</color>\n"
      "再度メイズに入場することで続きから\nプレイすることが可能です",
      Blue, Blue);
  auto question = std::make_shared<TextModalWindowArgs>(
      body, ModalFrameArgs{.LocalizationTableTitleKey = "確認",
                           .OkButton = ModalFrameArgs::CustomButton{"探索終了"},
                           .CancelButton = ModalFrameArgs::CustomButton{"キャンセル"},
                           .CustomFirstButton = ModalFrameArgs::CustomButton{"一時中断"}});
  // Ok ends the search with a command. The first button just goes back and posts nothing, so the
  // search can be continued later. Any other answer leaves all as it is.
  auto answer = co_await OpenCustomTextModalWideWindow(navigator, std::move(question));
  if (answer == TextModalResult::Ok) co_await maze.PostCommand(CancelExplorationCommand());
  if (answer == TextModalResult::CustomFirst) co_await navigator.MoveBack();
}

Task<> MazeController::OpenSearchStatus() { return Open(navigator, MazeSearchStatusArgs()); }

Task<> MazeController::OpenOre() { return OpenOreDetail(details); }
