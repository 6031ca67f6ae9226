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
#include "engine/engine.h"
#include "engine/sight.h"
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

void GiveBackWhatWasTaken(const ChosenPerformance& performance) {
  if (performance.UiModel.GiveBack) performance.UiModel.GiveBack();
}

}  // namespace

GuideController::GuideController(DueGuides& guides, IAudioManager& audio) : guides(guides), audio(audio) {
  Button::Clicks().Subscribe(disposables, [this](const Button& button) { OnClick(button); });
  disposables += Loop::Main().Every(Phase::End, [this] {
    if (isOver && waiting == 0) IsShown = false;
    FollowPlayer();
    if (IsShown.Value()) Follow();
  });
}

// ---- One performance at a time

Task<bool> GuideController::Perform(GuideRequest request) {
  auto performance = Choose(request);
  if (performance && request.WaitPerformance) co_await EndOf(performance);
  co_return bool(performance);
}

/// Ends as soon as the player has got elsewhere: there the guide may go on.
Task<GuidedTo> GuideController::Lead(GuideRequest request) {
  auto performance = Choose(request);
  if (!performance) co_return GuidedTo::Here;
  co_await EndOf(performance);
  if (!performance->Way) co_return GuidedTo::Here;
  co_return co_await OnItsOwn(performance->Way) ? GuidedTo::Elsewhere : GuidedTo::Nowhere;
}

/// Whoever asks goes on at once: they may be what the guide waits for.
ChosenPerformancePtr GuideController::Choose(const GuideRequest& request) {
  auto performance = guides.Choose(request);
  if (performance) tasks.Start(Speak(performance));
  return performance;
}

/// Who has gone elsewhere before it was its turn hears of it another time.
Task<> GuideController::Speak(ChosenPerformancePtr next) {
  bool wasHere = false;
  auto isLate = [&wasHere, next, this, before = clearings] {
    bool isHere = next->IsInSight();
    wasHere |= isHere;
    return clearings != before || (wasHere && !isHere && !next->Way);
  };
  bool isReady = !isLate() && co_await Succeeds(next->Call(next->Performance.CallbackAtStart));
  if (isReady) {
    Counted inLine(waiting);
    co_await Until([&] { return !speaking || isLate(); });
  }
  if (!isReady || isLate()) {
    guides.Drop(*next);
    GiveBackWhatWasTaken(*next);
    co_return next->Completed.Complete();
  }

  LetRun(next);
  speaking = next;
  hasLed = wasInSight = false;
  for (auto& [type, arrows] : next->UiModel.FreeArrows) {
    for (auto& arrow : arrows) arrow.SetActive(false);
  }
  Begin(StepsOf(next));
}

/// The one before has had its say.
ChosenPerformancePtr GuideController::LetRun(ChosenPerformancePtr next) {
  auto before = std::exchange(running, std::move(next));
  if (before) GiveBackWhatWasTaken(*before);
  return before;
}

void GuideController::Apply(std::vector<GuideViewModel> steps) {
  Begin({std::make_move_iterator(steps.begin()), std::make_move_iterator(steps.end())});
}

/// The steps that are left don't take place, but what is to happen at their end does. Where a callback has opened the
/// window, it and they go on when that has closed.
std::shared_ptr<RunningGuide> GuideController::HandOver() {
  auto guide = guides.UnderWay();
  if (!IsCalling()) Begin(running && !steps.empty() ? std::deque{steps.back()} : std::deque<GuideViewModel>());
  isOver = true;
  return guide && !guide->Pending.empty() ? guide : nullptr;
}

Task<> GuideController::Complete(ChosenPerformancePtr performance) {
  co_await guides.Report(performance);
  Release(performance);
  RefreshFreeArrows(performance->UiModel.FreeArrows);
}

void GuideController::Release(const ChosenPerformancePtr& performance) {
  if (speaking == performance) speaking = nullptr;
  performance->Completed.Complete();
}

/// Leaves the guide without a report to the server, so that it comes again. The scene goes on with what a window leaves.
void GuideController::Abandon() {
  steps.clear();
  unseen.clear();
  ++turn;
  isOver = true;
  IsShown = false;
  if (auto left = LetRun(nullptr)) guides.Drop(*left);
  if (speaking) Release(ChosenPerformancePtr(speaking));
}

void GuideController::Clear() {
  ++clearings;
  guides.ForgetAll();
  Abandon();
}

/// The screen of a guide that has not ended goes before the services that it needs for that.
void GuideController::Dispose() {
  ControllerBase::Dispose();
  steps.clear();
  running = speaking = nullptr;
}

// ---- Step by step

void GuideController::Begin(std::deque<GuideViewModel> next) {
  steps = std::move(next);
  awaited.clear();
  Next();
}

void GuideController::Next() {
  ++turn;
  for (auto& hole : unseen) Log::Warning(fmt::format("not found {} in holes", hole));
  unseen.clear();
  while (!steps.empty()) {
    auto step = std::move(steps.front());
    steps.pop_front();
    if (step.IsSkipped && step.IsSkipped()) continue;
    step.IsSkipped = nullptr;  // what is shown holds no screen
    return step.Callback ? tasks.Start(Run(std::move(step))) : Show(std::move(step));
  }
  End();
}

/// What was shown before stays meanwhile, but no touch leads on.
Task<> GuideController::Run(GuideViewModel step) {
  auto mine = calling = turn;
  CanAdvance = false;
  bool isDone = co_await Succeeds(step.Callback());
  if (mine != turn) co_return;
  calling = -1;
  if (!isDone) co_return Abandon();
  if (!step.DisableNextOnCallback || isOver) co_return Next();
  for (auto& hole : shown.Holes) hole.DisableBind = true;
  shown.DisableBackgroundButton = step.DisableBackgroundButton;
}

void GuideController::Show(GuideViewModel step) {
  shown = std::move(step);
  isTouched = false;
  empty = 0;
  for (auto& hole : shown.Holes) {
    unseen.insert(hole.Target.Path);
    if (!hole.Block && !hole.DisableBind) awaited.push_back({hole.Target});
  }
  OrderInLayer = shown.OrderInLayer;
  Narration = shown.Says ? std::optional(ViewOf(*shown.Says)) : std::nullopt;
  if (shown.Says && !shown.Says->VoiceAssetId.empty()) {
    tasks.Start(audio.PlayVoice(AcquireScenarioVoiceKey(shown.Says->VoiceAssetId)));
  }
  Follow();
  isOver = false;
  IsShown = true;
  if (shown.Complete && running) tasks.Start(Complete(running));
}

/// The screen stays covered as long as another performance waits.
void GuideController::End() {
  isOver = true;
  if (auto over = LetRun(nullptr)) tasks.Start(Complete(over));
}

void GuideController::Advance() {
  if (CanAdvance.Value()) Next();
}

// ---- What is to be touched

void GuideController::OnClick(const Button& button) {
  if (!IsShown.Value() || IsCalling() || IsWithin(button, Overlay)) return;
  bool leadsOn = false;
  for (auto& [target, tapped] : awaited) {
    if (std::ranges::count(tapped, button) > 0 || !target.LeadsTo(button)) continue;
    tapped.push_back(button);
    leadsOn = true;
  }
  for (auto& hole : shown.Holes) hasLed |= !hole.Block && hole.Target.LeadsTo(button);
  hasLed |= leadsOn;
  if (leadsOn) tasks.Start(LeadOn(turn));
}

/// First the button does what it does.
Task<> GuideController::LeadOn(int from) {
  co_await NextFrame();
  if (turn == from) Next();
}

/// Whoever has pressed on as it began hears of it another time. Where the guide itself has led elsewhere it goes on there,
/// but for what it has shown on the way.
void GuideController::FollowPlayer() {
  if (!running || IsCalling()) return;
  bool isInSight = running->IsInSight();
  bool hasLeft = std::exchange(wasInSight, isInSight) && !isInSight;
  if (hasLeft && !running->Way && !hasLed) return Abandon();

  auto& pointer = Engine::Main().Pointer();
  isTouched |= pointer.WentUp && std::ranges::any_of(shown.Holes, [&](auto& hole) {
                 return !hole.Block && hole.Target.InSight().OnCanvas().Contains(pointer.Position);
               });
  bool isEmpty = !Narration.Value() && Holes.Value().empty();
  empty = isEmpty ? empty + Loop::Main().Delta() : 0;
  bool isDone = isTouched && waiting > 0;  // what the player has done leads on by itself
  if (isDone || empty > LongestSilence || (hasLeft && !shown.Holes.empty())) Next();
}

/// Targets may move, appear or go while their step is shown. Only what can be touched is waited for, so that there is
/// always a way on.
void GuideController::Follow() {
  std::vector<GuideHoleView> holes;
  bool isTouchable = false, waitsForTouch = false;
  for (auto& hole : shown.Holes) {
    auto target = hole.Target.InSight();
    if (!target) continue;
    unseen.erase(hole.Target.Path);
    holes.push_back({PlaceOf(target), !hole.Block, hole.ArrowDirection.value_or(DirectionFor(target))});
    auto button = hole.Block ? Button() : PressableOn(target, hole.Target.Screen);
    if (!button) continue;
    isTouchable = true;
    // Where buttons only stand at the side, the player is to look.
    bool isButton = button.OnCanvas().Contains(target.OnCanvas().Center()) || PressableShareOf(target) > 0.5;
    waitsForTouch |= !hole.DisableBind && isButton;
  }
  // Code that shows steps leads on by itself. So does what the player does with what is shown, or else any touch after it.
  bool isLocked = shown.DisableBackgroundButton && (!running || (isTouchable && !isTouched));
  CanAdvance = !IsCalling() && !waitsForTouch && !isLocked;
  // Without anything to highlight the whole screen is covered.
  bool isHighlight = !holes.empty() || shown.OrderInLayer;
  HasBackground = !shown.DisableBackground || !isHighlight;
  auto dragged = isHighlight && shown.DragArrow ? shown.DragArrow->InSight() : nullptr;
  DragArrow = dragged ? std::optional(PlaceOf(dragged)) : std::nullopt;
  Holes = std::move(holes);
}

// ---- The arrows that follow the tutorial

void GuideController::RefreshFreeArrows(const GuideFreeArrows& arrows) {
  if (speaking || arrows.empty()) return;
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
  if (speaking) info.CurrentPerformAt = speaking->Detail.PerformAt;
  for (auto& branch : guide->Pending) info.PendingPerformAt.push_back(branch.front().front().PerformAt);
  return info;
}
