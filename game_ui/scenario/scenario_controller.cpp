/*
 * Keeps the state of a story while it is told and decides which frame comes next. The view calls
 * Refresh, then takes frames from NextFrame, announces each with Begin, lets it Speak and waits
 * until Gate is open. Touches, answers, jumps and mode changes work on that gate and on the state
 * NextFrame reads afterwards. When a scene has no frame left, the view calls RefreshNextScene, and
 * after the last scene LeadsElsewhere, followed by Leave unless a guide has taken over.
 */
#include "game_ui/scenario/scenario_controller.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "base/at_end.h"
#include "base/log.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/notices.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/profile_name/profile_name.h"
#include "game_ui/services/battles.h"
#include "game_ui/services/scenario_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/settings/settings.h"
#include "game_ui/students/character_top.h"

namespace {

using enum FlipFrameJammingFlags;

// Skipping clears these in one go. Choice is left out, so a frame that asks for an answer still
// holds the story.
constexpr auto AllButChoice = static_cast<FlipFrameJammingFlags>(~static_cast<int>(FlipFrameJammingFlags::Choice));

// Every other size gets 38, which is also the size a StoryBox starts with.
int LetterSize(ScenarioTextSize size) {
  switch (size) {
    case ScenarioTextSize::Medium: return 52;
    case ScenarioTextSize::Large: return 98;
    default: return 38;
  }
}

}  // namespace

ScenarioController::ScenarioController() {
  Line.Ended.Subscribe(disposables, [this](const Typewriter::End& end) {
    // In Plain mode, or when the line was cut short, DisableAuto is left as it is and only Texting
    // is cleared.
    bool goesOn = end.ByItself && mode != PlayModes::Plain;
    Gate.Clear(turn, goesOn ? Texting | DisableAuto : Texting, end.SecondsLeft);
  });
}

// ---- The scene

Task<bool> ScenarioController::Refresh(const ScenarioArgs& args) {
  // Set before any loading, because Reset reads the flags for the menu.
  disabled = args.DisableFlags;
  isNewStory = args.IsNewStory;
  isTrial = !args.TrialFrames.empty();
  // Reset leaves these two alone: they belong to the whole run through an episode, so several
  // scenes share one post.
  isBroken = isPosted = false;
  if (!isTrial) co_return co_await Load(db.ScenesMaster[args.SceneMasterId]);
  // A trial has titles but no records behind them, which is why NextScene, Leave and
  // LoadNextBattle all check isTrial first.
  scene = SceneMaster{.Title = "テストシナリオ"};
  episode = EpisodeMaster{.Title = "テストエピソード"};
  frames = GenerateFrames(db, args.TrialFrames, true);
  Reset();
  co_return true;
}

Task<bool> ScenarioController::Load(one<SceneMaster> next) {
  // No next scene is an ordinary end and does not count as broken, unlike an empty script below.
  if (!next || next->IsAdult) co_return false;
  auto script = co_await episodes.DownloadSceneFrameMasters(next->Id);
  if (script.empty()) {
    toast.ThrowWarning("ストーリーを読み込めませんでした");
    BreakOff();
    co_return false;
  }
  // The old scene is replaced only once the new script is there, so a failed load leaves it in
  // place.
  scene = std::move(next);
  episode = scene->EpisodeMasterId.Find();
  frames = GenerateFrames(db, script);
  // Comes last, since the menu depends on the episode just set.
  Reset();
  co_return true;
}

void ScenarioController::Reset() {
  answered.clear();
  backlog.Clear();
  // Must be 0 before RefreshSettings, which would otherwise look up an old frame id among the new
  // frames.
  current = 0;
  previous = next = std::nullopt;
  mode = PlayModes::Plain;
  CloseHistory();
  IsScreenOnly = false;
  Choice = StoryChoice();
  Menu = {.IsShown = !Has(disabled, FunctionFlags::Menu), .EnableAllSkip = db.Episodes.Naming(episode).First()->IsRead};
  // The new menu starts with Skip and AutoNext off; this brings it, the line and the box in step
  // with the mode.
  RefreshSettings();
}

one<SceneMaster> ScenarioController::NextScene() const {
  if (isTrial) return {};
  bool isPast = false;
  for (auto& other : db.ScenesMaster.GetByEpisodeMasterId[scene->EpisodeMasterId]) {
    // One of the same order follows, too, unless it is another edition's.
    if (isPast && (other->Order > scene->Order || !other->IsAdult)) return other;
    // Set after the check above, so a scene never follows itself. A later adult scene of higher
    // order is still returned, and Load then refuses it, which ends the story there.
    isPast |= other->Id == scene->Id;
  }
  return {};
}

Task<bool> ScenarioController::RefreshNextScene() { return Load(NextScene()); }

/// A guide may have done it already.
Task<> ScenarioController::PostRead() {
  // The flag is set before the await, so a second call while the first is still posting sends
  // nothing.
  if (!std::exchange(isPosted, true)) co_await episodes.PostRead(episode->Id, isNewStory);
}

Task<> ScenarioController::Leave() {
  if (!isTrial && !isBroken) co_await PostRead();
  navigator.MoveBack().Forget();  // ends this very view
}

// ---- From frame to frame

/// Frames that need an answer are told only after it.
i64 ScenarioController::FrameAfter(i64 frame) const {
  auto isTold = [this](const ScenarioFrame& one) {
    return !one.Branch.NeededSelectionMasterId || backlog.HasAnswer(*one.Branch.NeededSelectionMasterId);
  };
  // Ids count from 1 and positions from 0, so an id is also the position of the frame after it:
  // after frame 3 the search starts at position 3, which holds frame 4. With 0 it starts at the
  // first frame, and a result of 0 means the end.
  auto found = std::find_if(frames.begin() + static_cast<std::ptrdiff_t>(frame), frames.end(), isTold);
  return found == frames.end() ? 0 : found->Id;
}

Task<std::optional<ScenarioFrameViewModel>> ScenarioController::NextFrame() {
  // Guides are asked only on the ordinary way forward, not before the first frame or after a jump.
  if (current && !next) {
    auto after = FrameAfter(current);
    // At the end of the scene the order sought is 0.
    auto isDue = [coming = after ? FrameOf(after).Order : 0](const GuideDetailViewModel& detail) {
      auto& order = detail.TutorialMaster->SceneFrameOrder;
      return order && *order == coming;
    };
    co_await guide.PerformIfRequired(GuidePerformanceAt::ScenarioFlipFrame, GuideUi(), isDue, true);
  }
  // Read after the guide, so a jump asked for meanwhile still counts. A next of 0 comes from
  // SkipAll and ends the scene.
  auto id = next ? *std::exchange(next, std::nullopt) : FrameAfter(current);
  if (!id) co_return std::nullopt;
  // The frame that was really shown before, also after a jump, and not the one with the id below.
  if (current) previous = current;
  current = id;
  auto& frame = FrameOf(id);
  Log::Info("Play Scenario Frame sceneMasterId:" + std::to_string(scene->Id) +
            " framdId:" + std::to_string(frame.Order));
  auto view = GenerateFrame(frame, previous ? &FrameOf(*previous) : nullptr, mode, disabled, names);
  if (view.Text) backlog.Add(frame, *view.Text);
  co_return view;
}

std::vector<ScenarioFrameViewModel> ScenarioController::Foresee() const {
  std::vector<ScenarioFrameViewModel> coming;
  // Frames that need an answer not yet given are left out, so the list can change after each
  // choice.
  for (auto id = FrameAfter(current); id; id = FrameAfter(id)) {
    coming.push_back(GenerateFrame(FrameOf(id), nullptr, mode, disabled, names));
  }
  return coming;
}

Task<std::optional<ScenarioFrameViewModel>> ScenarioController::ForeseeNextScene() const {
  auto following = NextScene();
  // Load would refuse such a scene, so nothing is fetched for it.
  if (!following || following->IsAdult) co_return std::nullopt;
  auto coming = GenerateFrames(db, co_await episodes.ForeseeSceneFrameMasters(following->Id));
  if (coming.empty()) co_return std::nullopt;
  co_return GenerateFrame(coming.front(), nullptr, mode, disabled, names);
}

void ScenarioController::LoadNextBattle() const {
  // Only the last scene of an episode not yet read leads on to a new battle.
  if (isTrial || NextScene() || episodes.IsReadEpisode(episode->Id)) return;
  auto place = db.LocationNodesMaster.GetByEpisodeMasterId[episode->Id].First();
  // The battle belongs to the map node that names this episode's node as the one before it.
  auto next = db.LocationNodesMaster.First([&](auto& node) { return place && node.PreviousNodeId == opt(place->Id); });
  auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::MainQuest; });
  if (next->QuestMasterId) battles.LoadAhead(**next->QuestMasterId, party->Id);
}

AdvanceGate::Turn ScenarioController::Begin(const ScenarioFrameViewModel& frame) {
  // Kept for Apply, which must not make a frame wait for the player when it flips by itself.
  flipsAtEnd = frame.FlipAtEnd;
  // The turn is kept as well, so that the end of the line clears the gate for this frame.
  return turn = Gate.Begin(frame.JammingFlags, frame.Text ? frame.Text->EstimatedSecondsToRead : 0);
}

/// As soon as the line is complete, a touch leads on. Before it has begun, it hurries all that still comes and goes, and
/// passes over what is on its way.
void ScenarioController::Advance() {
  // While the controls are hidden, a touch only brings them back and does not move the story.
  if (IsScreenOnly.Value()) return SwitchScreen();
  if (Line.IsWriting()) return Line.Finish();
  if (Has(Gate.Raised(), Texting) || *IsLoading) return OnHurry();
  Gate.Hurry();
}

void ScenarioController::JumpTo(i64 frame) {
  voice.Stop();
  // Done before the comparison, so choosing the current frame simply closes the history.
  CloseHistory();
  if (frame == current) return;
  backlog.RewindTo(frame);
  // Has to be set before the gate opens, since the view then asks NextFrame where to go.
  next = frame;
  Gate.Open();
}

void ScenarioController::SkipAll() {
  // An explicit 0 ends this scene, while an empty next would lead to the following frame. The view
  // then still tries the next scene.
  next = 0;
  Gate.Open();
}

// ---- What is said

void ScenarioController::ClearText(const ScenarioFrameViewModel& frame) {
  Choice = StoryChoice();
  Line.Clear();
  if (frame.NeedsClearNamePlate) Plate = StoryPlate();
  if (frame.NeedsHideTextView) Box.Update([](StoryBox& box) { box.IsShown = false; });
}

void ScenarioController::Speak(const ScenarioFrameViewModel& frame) {
  // Comes before the check for text, so a frame without a line can offer a choice, too.
  OpenChoice(FrameOf(frame.Id));
  if (!frame.Text) return;
  auto& text = *frame.Text;
  if (!frame.NeedsHideTextView) {
    // The frame's own value goes before the player's setting; RefreshSettings keeps to the same
    // order.
    auto alpha = text.BackgroundAlpha.value_or(settings.Load()->Scenario.ScenarioBackgroundAlpha);
    Plate = {text.Name, text.Affiliation, !text.Name.empty()};
    Box = {true, OpacityOf(alpha), LetterSize(text.FontSize)};
  }
  // Written even when the text view stays hidden, because the end of the line is what clears
  // Texting.
  Line.Write(text.Sentence, text.EstimatedSecondsToRead, text.Speed);
}

bool ScenarioController::CanPlayVoice() const { return settings.Load()->Scenario.ScenarioVoiceDownload; }

// ---- Choices

void ScenarioController::OpenChoice(const ScenarioFrame& frame) {
  auto& branch = frame.Branch;
  if (!branch.BranchMaster || branch.BranchSelectionMasters.empty()) return;
  bool isOnce = branch.BranchMaster->IsRequireSelection;
  auto stored = db.SceneBranches.Naming(branch.BranchMaster).First();
  auto here = answered.find(branch.BranchMaster->Id);
  opt<i64> taken;
  // An answer from this run goes before the stored one.
  if (here != answered.end()) taken = here->second;
  else if (stored) taken = i64(stored->SceneBranchSelectionMasterId);
  // An answer given in this run settles any branch, a stored one only a branch that can be chosen
  // once. With 7 stored for a repeatable branch, 7 is marked as answered and all can still be
  // chosen; otherwise the rest lose their ids.
  bool isSettled = here != answered.end() || (isOnce && stored);

  StoryChoice choice{.FrameId = frame.Id, .EnableCaution = isOnce};
  for (auto& selection : branch.BranchSelectionMasters) {
    bool isTaken = taken == selection->Id;
    choice.Selections.push_back({.SelectionId = isSettled && !isTaken ? std::nullopt : std::optional(selection->Id),
                                 .Text = std::string(selection->Answer),
                                 .Answered = isTaken});
  }
  Choice = std::move(choice);
  if (isOnce) OnCaution();
}

Task<> ScenarioController::PostBranchSelection(opt<i64> selection) {
  // OpenChoice withholds the id of selections that are no longer open, and they end up here.
  if (!selection) co_return toast.ThrowWarning("選択できません");
  if (!Choice->FrameId) co_return;
  auto frame = Choice->FrameId;
  // A copy, since the frames may be those of another scene by the time the post returns.
  auto branch = FrameOf(frame).Branch;
  auto key = branch.BranchMaster->Id;
  auto here = answered.find(key);
  auto stored = db.SceneBranches.Naming(branch.BranchMaster).First();
  // A choice on which the player had given up may have reached the server, and counts.
  bool isTaken =
      branch.BranchMaster->IsRequireSelection && stored && stored->SceneBranchSelectionMasterId != *selection;
  if (isTaken && !isTrial) co_return OpenChoice(FrameOf(frame));
  // Trials, dummies, stored branches and the same answer given again in this run need no post.
  bool isKnown = isTrial || branch.IsDummy || stored || (here != answered.end() && here->second == *selection);
  if (!isKnown) {
    auto posted = co_await api(PostApiEpisodeScenesBranchSelection, scene->Id, *selection);
    bool hasFailed = HasFailed(toast, posted, "選択を送信できませんでした");
    // Checked before Choice or Gate is touched, or a late reply would close the choice and open
    // the gate of another frame.
    if (Choice->FrameId != frame) co_return;  // the player has left it meanwhile
    if (hasFailed) co_return OpenChoice(FrameOf(frame));
  }
  auto chosen = std::ranges::find(branch.BranchSelectionMasters, *selection, [](auto& one) { return one->Id; });
  // Must precede opening the gate: FrameAfter asks the backlog which frames have their answer.
  if (chosen != branch.BranchSelectionMasters.end()) backlog.Answer(frame, **chosen);
  answered[key] = *selection;
  Choice = StoryChoice();
  Gate.Open();
}

// ---- How it goes on

void ScenarioController::Apply(PlayModes wanted) {
  mode = wanted;
  RefreshSettings();
  if (mode == PlayModes::Skip) return Gate.Clear(AllButChoice);
  if (mode == PlayModes::Auto) return Gate.Clear(DisableAuto);
  // Back in Plain mode the frame waits for the player again, unless it flips by itself or none has
  // begun.
  if (current && !flipsAtEnd) Gate.Raise(DisableAuto);
}

void ScenarioController::SwitchSkipSetting() { Apply(mode == PlayModes::Skip ? PlayModes::Plain : PlayModes::Skip); }
void ScenarioController::ApplyAutoNextSetting() { Apply(mode == PlayModes::Auto ? PlayModes::Plain : PlayModes::Auto); }

void ScenarioController::RefreshSettings() {
  auto& own = settings.Load()->Scenario;
  Line.SetSpeed(mode == PlayModes::Skip ? ScenarioTextSpeedTypes::Immediately : own.ScenarioTextSpeed);
  // A frame that sets its own opacity keeps it, whatever the player changes meanwhile.
  bool hasOwnAlpha = current && FrameOf(current).Configuration.Phrase.TextBackgroundAlpha;
  if (!hasOwnAlpha) Box.Update([&](StoryBox& box) { box.Opacity = OpacityOf(own.ScenarioBackgroundAlpha); });
  Menu.Update([this](StoryMenu& menu) {
    menu.Skip = mode == PlayModes::Skip;
    menu.AutoNext = mode == PlayModes::Auto;
  });
}

Task<> ScenarioController::OpenSettings() {
  Gate.Raise(SettingViewing);
  co_await OpenSystemSettingWindow(navigator, SystemViewFlags::Sound | SystemViewFlags::Scenario);
  Gate.Clear(SettingViewing);
  // The player may have changed speed or opacity, so the same mode is applied once more.
  Apply(mode);
}

void ScenarioController::SwitchMenu() {
  Menu.Update([](StoryMenu& menu) { menu.IsOpen = !menu.IsOpen; });
}
void ScenarioController::SwitchScreen() { IsScreenOnly = !IsScreenOnly.Value(); }

// ---- Looking back

void ScenarioController::OpenHistory() {
  if (IsHistoryOpen.Value()) return;
  Gate.Raise(HistoryViewing);
  // Only Skip is given up for looking back; Auto stays on.
  if (mode == PlayModes::Skip) Apply(PlayModes::Plain);
  History = backlog.SeenFrom(current);
  IsHistoryOpen = true;
}

void ScenarioController::CloseHistory() {
  // Reset and JumpTo call this whether or not the history is open.
  if (!IsHistoryOpen.Value()) return;
  voice.Stop();
  IsHistoryOpen = false;
  History.Set({});
  Gate.Clear(HistoryViewing);
}

void ScenarioController::PlayHistoryVoice(i64 line) {
  auto& lines = History.Value();
  auto found = std::ranges::find(lines, line, &HistoryViewModel::Id);
  if (found == lines.end() || found->VoiceAssetId.empty()) return;
  // The line is copied into the task, because the list it was found in can be emptied while the
  // voice plays.
  voice.Run([this, line = *found] { return Replay(line); }).Forget();
}

Task<> ScenarioController::Replay(HistoryViewModel line) {
  auto show = [&](bool isPlaying) {
    line.IsPlaying = isPlaying;
    History.Refresh(line);
  };
  StopSource stop;
  // Runs however the replay ends, also when it is cancelled or fails, so the mark never stays on.
  // It uses stop and show, which therefore have to be declared before it.
  AtEnd fallSilent([&] {
    stop.request_stop();
    show(false);
  });
  show(true);
  audio.StopVoice();
  co_await audio.PlayVoice(episodes.ParseScenarioVoice(line.VoiceAssetId), stop.get_token());
}

// ---- Guides

GuideUiViewModel ScenarioController::GuideUi() {
  using Detail = const GuideDetailViewModel&;
  GuideUiViewModel ui{.Owner = Hold()};
  ui.Callbacks = {
      {"GUIDE_MoveToMainQuest", [this](Detail) { return Reach(navigator, MainQuestArgs{}); }},
      {"GUIDE_PlayerName", [this](Detail) { return OpenPlayerNameInputWindow(navigator); }},
      {"GUIDE_PostTutorialProgress",
       [this](this auto, Detail detail) -> Task<> {
         // Taken out before anything is awaited, as detail is only a reference.
         auto tutorial = detail.TutorialMaster;
         if (tutorial && !tutorials.HasCleared(tutorial->StageType)) co_await PostTutorialProgress(api, tutorial);
       }},
      {"GUIDE_MoveToAffection", [this](Detail) { return MoveToAffection(); }},
      {"GUIDE_PostRead", [this](Detail) { return PostRead(); }},
  };
  return ui;
}

Task<bool> ScenarioController::LeadsElsewhere() {
  if (isBroken) co_return false;
  // What waits for a frame that has not come is told now: its tutorial may name none, or the player has left out the rest.
  auto isOfThisStory = [this](const GuideDetailViewModel& detail) {
    // Matches by episode alone, whatever frame the tutorial names.
    return detail.TutorialMaster->EpisodeMasterId == opt(ref<EpisodeMaster>(episode->Id));
  };
  co_await guide.PerformIfRequired(GuidePerformanceAt::ScenarioFlipFrame, GuideUi(), isOfThisStory, true);
  // When this is true the view does not call Leave, so the episode is then marked as read only if
  // the guide uses its GUIDE_PostRead callback.
  co_return co_await guide.Lead(GuidePerformanceAt::ScenarioEnd, GuideUi()) == GuidedTo::Elsewhere;
}

/// To the page of affection of the student whose episode it is.
Task<bool> ScenarioController::MoveToAffection() {
  // Not a coroutine, so this throws at the call itself and not when the task is awaited.
  if (!episode->CharacterMasterId) throw Error(Error::Kinds::InvalidOperation, "characterMasterId must be set");
  return Reach(navigator, AffectionArgs{db.Characters.Naming(*episode->CharacterMasterId).First()->Id});
}
