#include "game_ui/tutorial_guide/guide_controller.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/tutorial.h"
#include "app/audio_manager.h"
#include "assets/keys.h"
#include "base/at_end.h"
#include "base/counted.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/same.h"
#include "engine/engine.h"
#include "engine/sight.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/icon_types.h"

namespace {

/// A step that shows nothing may still wait for what tabs and lists make late. Then it passes by itself.
constexpr double LongestSilence = 2;

Vec2 Screen() { return Engine::Main().Canvas().Size(); }

GuidePlace PlaceOf(const Element& target) {
  auto place = target.OnCanvas();
  return {place.X, Screen().Y - place.Y - place.Height, place.Width, place.Height};
}

/// In the upper half the arrow stands below and points upwards.
GuideArrowDirection DirectionFor(const Element& target) {
  return target.OnCanvas().Center().Y > Screen().Y / 2 ? GuideArrowDirection::Upward : GuideArrowDirection::Downward;
}

std::string PictureOf(const GuideViewModel::Narration& says) {
  switch (says.CharacterType) {
    case NarrationCharacterTypes::Player:
      return AcquireScenarioLogIconTextureKey(EnumToAssetId::From(ScenarioLogIconTypes::Player));
    case NarrationCharacterTypes::Tips:
      return AcquireScenarioLogIconTextureKey(EnumToAssetId::From(ScenarioLogIconTypes::Tips));
    default: return says.Character.empty() ? "" : AcquireCharacterSquareIllustAssetKey(says.Character);
  }
}

NarrationView ViewOf(const GuideViewModel::Narration& says) {
  return {says.Text, PictureOf(says), says.CharacterType == NarrationCharacterTypes::Character,
          says.Position ? NarrationPositionTypes::Center : says.PositionType, says.Position.value_or(0) / 1000.};
}

/// A guide whose callback fails does not go on as if nothing had happened.
Task<bool> Succeeds(Task<> callback) {
  try {
    co_await std::move(callback);
    co_return true;
  } catch (...) {
    Log::Exception(std::current_exception(), "a guide's callback failed");
  }
  co_return false;
}

/// Also ends when the player has got elsewhere.
Task<> EndOf(ChosenPerformancePtr performance) {
  AtEnd leave([&] { performance->IsLeft = !performance->Completed.IsCompleted(); });
  auto& way = performance->Way;
  co_await Until([&] { return performance->Completed.IsCompleted() || (way && way.IsDone() && way.Result()); });
}

}  // namespace

GuideController::GuideController(DueGuides& guides, IAudioManager& audio) : guides(guides), audio(audio) {
  Button::Clicks().Subscribe(disposables, [this](const Button& button) { OnClick(button); });
  disposables += Loop::Main().Every(Phase::End, [this] {
    if (!Overlay.IsActive()) return;  // its window stands behind another one for a while
    if (step->IsOver && !IsAwaited()) IsShown = false;
    FollowPlayer();
    if (IsShown.Value()) FollowTargets();
  });
}

// ---- A screen asks whether there is something to say

Task<bool> GuideController::Perform(GuideRequest request) {
  auto performance = co_await Choose(request);
  if (performance && request.WaitPerformance) co_await EndOf(performance);
  co_return bool(performance);
}

/// Ends as soon as the player has got elsewhere: there the guide may go on.
Task<GuidedTo> GuideController::Lead(GuideRequest request) {
  auto performance = co_await Choose(std::move(request));
  if (!performance) co_return GuidedTo::Here;
  co_await EndOf(performance);
  if (!performance->Way) co_return GuidedTo::Here;
  co_return co_await OnItsOwn(performance->Way) ? GuidedTo::Elsewhere : GuidedTo::Nowhere;
}

/// Whoever asks goes on at once: they may be what the guide waits for.
Task<ChosenPerformancePtr> GuideController::Choose(GuideRequest request) {
  constexpr double Patience = 3;
  auto& screen = request.UiModel.Screen;
  bool wasHere = screen.IsActive();
  SameGame isInGame;
  co_await Until([&] { return !guides.DependsOnReports(request.PerformAt, Patience); });
  if (!isInGame || (wasHere && !screen.IsActive())) co_return nullptr;
  auto performance = Begin(request);
  if (!performance && screen && guides.DependsOnReports(request.PerformAt)) tasks.Start(BeginLate(request));
  co_return performance;
}

ChosenPerformancePtr GuideController::Begin(const GuideRequest& request) {
  auto performance = guides.Choose(request);
  if (performance) tasks.Start(TakeTurn({.Performance = performance, .Steps = StepsOf(performance)}));
  return performance;
}

/// What is due only when the server has heard of the last one is told then, to whoever is still there, and reads no window.
Task<> GuideController::BeginLate(GuideRequest request) {
  auto& screen = request.UiModel.Screen;
  SameGame isInGame;
  auto isFree = [&screen] {
    auto window = WindowInFront();
    return !window || IsWithin(screen, window);
  };
  co_await Until([&] { return !screen.IsActive() || (!guides.DependsOnReports(request.PerformAt) && isFree()); });
  if (isInGame && screen.IsActive()) Begin(request);
}

// ---- One speaks at a time

/// Who has gone elsewhere before it was its turn hears of it another time.
Task<> GuideController::TakeTurn(GuideSpeech next) {
  auto performance = next.Performance;
  line.push_back(performance);
  bool wasHere = false;
  auto isLeft = [&wasHere, performance] {
    bool isHere = performance->IsInSight();
    wasHere |= isHere;
    return wasHere && !isHere && !performance->Way;
  };
  performance->IsReady = !isLeft() && co_await Succeeds(performance->Call(performance->Performance.CallbackAtStart));
  co_await Until([&] { return !performance->IsReady || !atTurn || isLeft(); });
  if (std::erase(line, performance) == 0) co_return;  // the line has been cleared
  if (!performance->IsReady || isLeft()) co_return End(performance, Ending::Left);

  atTurn = performance;
  auto before = std::exchange(speech, std::move(next));
  End(before.Performance, Ending::Seen);  // its last steps make way
  for (auto& [type, arrows] : performance->UiModel.FreeArrows) {
    for (auto& arrow : arrows) arrow.SetActive(false);
  }
  Next();
}

bool GuideController::IsAwaited() const {
  return std::ranges::any_of(line, [](auto& next) { return next->IsReady; });
}

/// Whatever it has taken from the player is theirs again.
void GuideController::End(ChosenPerformancePtr performance, Ending how) {
  if (!performance) return;
  if (auto& giveBack = performance->UiModel.GiveBack) giveBack();
  if (how == Ending::Seen) return tasks.Start(Report(std::move(performance)));
  guides.Drop(*performance);
  Release(std::move(performance));
}

/// Whoever is ready to speak doesn't wait for the server.
Task<> GuideController::Report(ChosenPerformancePtr seen) {
  auto report = guides.Report(seen);
  co_await Until([&] { return report.IsDone() || IsAwaited(); });
  Release(seen);
  co_await std::move(report);
  RefreshFreeArrows(seen->UiModel.FreeArrows);
}

/// Those who wait for its end go on, and so does the next in line.
void GuideController::Release(ChosenPerformancePtr performance) {
  if (atTurn == performance) atTurn = nullptr;
  performance->Completed.Complete();
}

void GuideController::Clear() {
  guides.ForgetAll();
  for (auto& next : std::exchange(line, {})) End(next, Ending::Left);
  FallSilent(Ending::Left);
  if (atTurn) Release(atTurn);  // the server may still hear of it
}

/// The screen of a guide that has not ended goes before the services that it needs for that.
void GuideController::Dispose() {
  ControllerBase::Dispose();
  line.clear();
  atTurn = nullptr;
  speech = GuideSpeech();
}

// ---- Step by step

void GuideController::Apply(std::vector<GuideViewModel> steps) {
  Say({std::make_move_iterator(steps.begin()), std::make_move_iterator(steps.end())});
}

/// In place of what was still to come.
void GuideController::Say(std::deque<GuideViewModel> steps) {
  speech.Steps = std::move(steps);
  speech.Awaits.clear();
  Next();
}

void GuideController::Next() {
  if (heir) return HandSpeechTo(*std::exchange(heir, nullptr));
  for (auto& part : step->Absent) Log::Warning(fmt::format("not found {} in holes", part));
  while (!speech.Steps.empty()) {
    auto next = std::move(speech.Steps.front());
    speech.Steps.pop_front();
    if (next.IsSkipped && next.IsSkipped()) continue;
    next.IsSkipped = nullptr;  // what is shown holds no screen
    return next.Callback ? tasks.Start(Call(std::move(next))) : Show(std::move(next));
  }
  FallSilent(Ending::Seen);
}

void GuideController::Show(GuideViewModel next) {
  step = std::make_shared<Step>(Step{.Shown = std::move(next), .IsOver = false});
  auto& shown = step->Shown;
  for (auto& hole : shown.Holes) {
    step->Absent.insert(hole.Target.Path);
    if (!hole.Block && !hole.DisableBind) speech.Awaits.push_back({hole.Target});
  }
  OrderInLayer = shown.OrderInLayer;
  Narration = shown.Says ? std::optional(ViewOf(*shown.Says)) : std::nullopt;
  if (shown.Says && !shown.Says->VoiceAssetId.empty()) {
    tasks.Start(audio.PlayVoice(AcquireScenarioVoiceKey(shown.Says->VoiceAssetId)));
  }
  FollowTargets();
  IsShown = true;
  if (shown.Complete && speech.Performance) tasks.Start(Report(speech.Performance));
}

/// What was shown before stays meanwhile, but no touch leads on. Its words have been read, and make way for whatever takes
/// longer.
Task<> GuideController::Call(GuideViewModel next) {
  auto own = step = std::make_shared<Step>(*step);
  own->Absent.clear();
  own->IsCalling = true;
  CanAdvance = false;
  SameGame isInGame;
  auto callback = Succeeds(next.Callback());
  if (!callback.IsDone() && !next.DisableNextOnCallback) Narration = std::nullopt;
  bool isDone = co_await std::move(callback);
  if (own != step || !isInGame) co_return;
  own->IsCalling = false;
  if (!isDone) co_return FallSilent(Ending::Left);
  if (!next.DisableNextOnCallback || own->IsOver) co_return Next();
  for (auto& hole : own->Shown.Holes) hole.DisableBind = true;
  own->Shown.DisableBackgroundButton = next.DisableBackgroundButton;
}

/// The screen stays covered as long as another one waits.
void GuideController::FallSilent(Ending how) {
  step = std::make_shared<Step>(Step{.Shown = std::move(step->Shown)});
  heir = nullptr;
  if (how == Ending::Left) IsShown = false;
  End(std::exchange(speech, {}).Performance, how);
}

// ---- What the player does

void GuideController::Advance() {
  if (CanAdvance.Value()) Next();
}

void GuideController::OnClick(const Button& button) {
  if (!IsShown.Value() || step->IsCalling || IsWithin(button, Overlay)) return;
  bool leadsOn = false;
  for (auto& [target, tapped] : speech.Awaits) {
    if (std::ranges::count(tapped, button) > 0 || !target.LeadsTo(button)) continue;
    tapped.push_back(button);
    leadsOn = true;
  }
  for (auto& hole : step->Shown.Holes) step->IsTouched |= !hole.Block && hole.Target.LeadsTo(button);
  speech.HasLed |= leadsOn || step->IsTouched;
  if (leadsOn) tasks.Start(LeadOn(step));
}

/// First the button does what it does.
Task<> GuideController::LeadOn(StepPtr from) {
  co_await NextFrame();
  if (step == from) Next();
}

/// Whoever has pressed on as it began hears of it another time. Where the guide itself has led elsewhere it goes on there,
/// but for what it has shown on the way.
void GuideController::FollowPlayer() {
  auto& performance = speech.Performance;
  if (!performance || step->IsCalling) return;
  bool isInSight = performance->IsInSight();
  bool hasLeft = std::exchange(speech.WasInSight, isInSight) && !isInSight;
  if (hasLeft && !performance->Way && !speech.HasLed) return FallSilent(Ending::Left);

  auto& pointer = Engine::Main().Pointer();
  step->IsTouched |= pointer.WentUp && std::ranges::any_of(step->Shown.Holes, [&](auto& hole) {
                       return !hole.Block && hole.Target.InSight().OnCanvas().Contains(pointer.Position);
                     });
  bool isSilent = !Narration.Value() && Holes.Value().empty();
  step->Silence = isSilent ? step->Silence + Loop::Main().Delta() : 0;
  bool isDone = step->IsTouched && IsAwaited();  // what the player has done leads on by itself
  if (isDone || step->Silence > LongestSilence || (hasLeft && !step->Shown.Holes.empty())) Next();
}

/// Targets may move, appear or go while their step is shown. Only what can be touched is waited for, so that there is
/// always a way on.
void GuideController::FollowTargets() {
  auto& shown = step->Shown;
  std::vector<GuideHoleView> holes;
  bool isTouchable = false, waitsForTouch = false;
  for (auto& hole : shown.Holes) {
    auto target = hole.Target.InSight();
    if (!target) continue;
    step->Absent.erase(hole.Target.Path);
    holes.push_back({PlaceOf(target), !hole.Block, hole.ArrowDirection.value_or(DirectionFor(target))});
    auto button = hole.Block ? Button() : PressableOn(target, hole.Target.Screen);
    if (!button) continue;
    isTouchable = true;
    // Where buttons only stand at the side, the player is to look.
    bool isButton = button.OnCanvas().Contains(target.OnCanvas().Center()) || PressableShareOf(target) > 0.5;
    waitsForTouch |= !hole.DisableBind && isButton;
  }
  // Code that shows steps leads on by itself. So does what the player does with what is shown, or else any touch after it.
  bool isLocked = shown.DisableBackgroundButton && (!speech.Performance || (isTouchable && !step->IsTouched));
  CanAdvance = !step->IsCalling && !waitsForTouch && !isLocked;
  // Without anything to highlight the whole screen is covered.
  bool isHighlight = !holes.empty() || shown.OrderInLayer;
  HasBackground = !shown.DisableBackground || !isHighlight;
  auto dragged = isHighlight && shown.DragArrow ? shown.DragArrow->InSight() : nullptr;
  DragArrow = dragged ? std::optional(PlaceOf(dragged)) : std::nullopt;
  Holes = std::move(holes);
}

// ---- From a page into a window, and back

/// The steps that are left don't take place, but what is to happen at their end does. Where a callback has opened the
/// window, it and they go on when that has closed.
std::shared_ptr<RunningGuide> GuideController::HandOver() {
  auto guide = guides.UnderWay();
  if (!step->IsCalling) {
    bool hasEnd = speech.Performance && !speech.Steps.empty();
    Say(hasEnd ? std::deque{speech.Steps.back()} : std::deque<GuideViewModel>());
  }
  step->IsOver = true;
  return guide && !guide->Pending.empty() ? guide : nullptr;
}

/// Whoever leaves before they have done all that they were told hears of it another time.
void GuideController::GiveBackTo(IGuideComponent& page) {
  auto pointsAtWindow = [](auto& step) { return !step.Holes.empty(); };
  bool isReading = !step->IsOver && !step->IsCalling && !pointsAtWindow(step->Shown);
  bool isDone = speech.HasLed && (isReading || step->IsCalling || step->IsTouched) &&
                std::ranges::none_of(speech.Steps, pointsAtWindow);
  if (!speech.Performance || !isDone) return Clear();
  heir = &page;
  if (isReading) speech.Steps.push_front(step->Shown);
  if (!step->IsCalling) Next();
}

void GuideController::HandSpeechTo(IGuideComponent& page) {
  auto rest = std::make_shared<GuideSpeech>(
      GuideSpeech{.Performance = std::move(speech.Performance), .Steps = std::move(speech.Steps)});
  speech = GuideSpeech();
  atTurn = nullptr;
  Clear();
  page.GoOnWith(std::move(rest));
}

void GuideController::GoOnWith(std::shared_ptr<GuideSpeech> rest) {
  if (!rest->Performance->Guide->Pending.empty()) guides.GoOnWith(rest->Performance->Guide);
  rest->Performance->UiModel.Screen = nullptr;  // its window has closed
  rest->Performance->Performance.CallbackAtStart.clear();
  tasks.Start(TakeTurn(std::move(*rest)));
}

// ---- The arrows that follow the tutorial

void GuideController::RefreshFreeArrows(const GuideFreeArrows& arrows) {
  if (atTurn || arrows.empty()) return;
  auto due = guides.DueArrow();
  for (auto& [type, all] : arrows) {
    for (auto& arrow : all) arrow.SetActive(type == due);
  }
}

GuideDebugInfo GuideController::GetDebugInfo() const {
  auto& guide = guides.UnderWay();
  if (!guide || guide->Pending.empty()) return {};
  GuideDebugInfo info{.Key = guide->TutorialMaster ? name_of(guide->TutorialMaster->StageType)
                                                   : name_of(guide->UnlockFunctionMaster->UnlockFunctionType)};
  if (atTurn) info.CurrentPerformAt = atTurn->Detail.PerformAt;
  for (auto& branch : guide->Pending) info.PendingPerformAt.push_back(branch.front().front().PerformAt);
  return info;
}
