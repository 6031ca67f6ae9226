/*
 * Plays guides over the screen, one performance at a time. Perform chooses a guide, waits for its
 * turn and passes its steps to Begin; Next then runs or shows them one by one until End reports
 * the performance and frees the turn. Taps on awaited buttons or the background lead on, and
 * Follow keeps holes and arrows on their targets each frame. Two counters guard the suspended
 * coroutines: `turn` changes with each step, `clearings` with each Clear, and whoever wakes to a
 * changed value gives up.
 */
#include "game_ui/tutorial_guide/controller.h"

#include <algorithm>

#include "api/records/tutorial.h"
#include "app/audio_manager.h"
#include "assets/keys.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/engine.h"
#include "game_ui/kit/icon_types.h"

namespace {

Vec2 Screen() { return Engine::Main().Canvas().Size(); }

GuidePlace PlaceOf(const Element& target) {
  // Flips the vertical axis, from measuring upwards to measuring downwards. On a canvas 1000 high,
  // an element at Y 700 with height 100 gets 1000 - 700 - 100 = 200.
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

/// The only child with this name. When several have it, each could be meant, and none is taken.
Element OnlyChildNamed(const std::string& name, const Element& parent) {
  auto children = parent.Children();
  auto isMeant = [&](auto& child) { return child.Name() == name; };
  auto child = std::ranges::find_if(children, isMeant);
  // Null when no child has the name, too.
  return std::ranges::count_if(children, isMeant) == 1 ? *child : nullptr;
}

// Climbs the parents, so the element itself counts as inside. A null on either side gives false.
bool IsIn(Element element, const Element& around) {
  while (element && !(element == around)) element = element.Parent();
  return bool(element);
}

}  // namespace

GuideController::GuideController(DueGuides& guides, IAudioManager& audio) : guides(guides), audio(audio) {
  Button::Clicks().Subscribe(disposables, [this](const Button& button) { OnClick(button); });
  disposables += Loop::Main().Every(Phase::End, [this] {
    // Hiding waits for the end of the frame, so a step shown in the same frame resets isOver first
    // and the cover does not flicker.
    if (isOver && waiting == 0) IsShown = false;
    if (IsShown.Value()) Follow();
  });
}

// ---- One performance at a time

Task<bool> GuideController::Perform(GuideRequest request) {
  auto performance = guides.Choose(request);
  if (!performance) co_return false;
  // Taken before the first suspension, so a Clear during the start callback is noticed as well.
  auto before = clearings;
  if (!co_await Succeeds(performance->Call(performance->Performance.CallbackAtStart))) {
    guides.GoOnWith(nullptr);
    co_return false;
  }
  {
    // Counts this call as waiting for just this scope; the destructor lowers the count however the
    // scope is left.
    struct Queue {
      int& length;
      explicit Queue(int& length) : length(++length) {}
      ~Queue() { --length; }
    } queue(waiting);
    co_await Until([this, before] { return !speaking || clearings != before; });
  }
  if (clearings != before) co_return false;

  // `running` owns the steps being played, `speaking` holds the turn. End empties the first at
  // once, while the second stays until the report is through, so the next performance cannot begin
  // before that.
  running = speaking = performance;
  for (auto& [type, arrows] : performance->UiModel.FreeArrows) {
    for (auto& arrow : arrows) arrow.SetActive(false);
  }
  Begin(StepsOf(performance));
  // Abandon fulfils Completed too, so true does not prove that the guide was seen to its end.
  if (request.WaitPerformance) co_await performance->Completed;
  co_return true;
}

void GuideController::Apply(std::vector<GuideViewModel> steps) {
  // `running` is left alone: a performance under way is completed after the last of these steps.
  Begin({std::make_move_iterator(steps.begin()), std::make_move_iterator(steps.end())});
}

std::shared_ptr<RunningGuide> GuideController::HandOver() {
  // Fetched before Begin, because an empty list goes straight to End and starts completing the
  // running performance.
  auto guide = guides.UnderWay();
  Begin({});
  return guide && !guide->Pending.empty() ? guide : nullptr;
}

Task<> GuideController::Complete(ChosenPerformancePtr performance) {
  co_await guides.Report(performance);
  // Must precede the arrows, which are not refreshed while anyone speaks.
  Release(performance);
  RefreshFreeArrows(performance->UiModel.FreeArrows);
}

void GuideController::Release(const ChosenPerformancePtr& performance) {
  // A late completion must not take the turn from another performance.
  if (speaking == performance) speaking = nullptr;
  performance->Completed.Complete();
}

/// Leaves the guide without a report to the server, so that it comes again. The scene goes on with what a window leaves.
void GuideController::Abandon() {
  guides.GoOnWith(nullptr);
  steps.clear();
  if (auto left = std::exchange(running, nullptr)) left->Unseen = nullptr;
  // Makes callbacks and taps still in flight outdated, so they cannot lead on.
  ++turn;
  IsShown = false;
  // The copy matters: Release empties `speaking` and then uses its argument, which would be null
  // if it referred to that member.
  if (speaking) Release(ChosenPerformancePtr(speaking));
}

void GuideController::Clear() {
  // Raised before Abandon frees the turn, so that the waiting Perform calls give up instead of
  // starting.
  ++clearings;
  Abandon();
}

// ---- Step by step

void GuideController::Begin(std::deque<GuideViewModel> next) {
  steps = std::move(next);
  awaited.clear();
  tapped.clear();
  Next();
}

void GuideController::Next() {
  ++turn;
  while (!steps.empty()) {
    auto step = std::move(steps.front());
    steps.pop_front();
    if (step.IsSkipped && step.IsSkipped()) continue;
    // A step with a callback is run, not shown; Run leads on from it.
    return step.Callback ? tasks.Start(Run(std::move(step))) : Show(std::move(step));
  }
  End();
}

Task<> GuideController::Run(GuideViewModel step) {
  auto mine = turn;
  bool isDone = co_await Succeeds(step.Callback());
  // Something else has moved the guide on meanwhile, and calling Next would skip a step.
  if (mine != turn) co_return;
  if (!isDone) {
    Abandon();
  } else if (!step.DisableNextOnCallback) {
    Next();
  }
}

void GuideController::Show(GuideViewModel step) {
  shown = std::move(step);
  origins.clear();
  for (auto& hole : shown.Holes) {
    // Parent and name are noted so that Follow can find the target again if the scene rebuilds it.
    origins.push_back({hole.Target.Parent(), hole.Target.Name()});
    Await(hole);
  }
  HasBackground = !shown.DisableBackground;
  OrderInLayer = shown.OrderInLayer;
  Narration = shown.Says ? std::optional(ViewOf(*shown.Says)) : std::nullopt;
  if (shown.Says && !shown.Says->VoiceAssetId.empty()) {
    tasks.Start(audio.PlayVoice(AcquireScenarioVoiceKey(shown.Says->VoiceAssetId)));
  }
  // Before IsShown, so the view appears with the holes of this step and not the last.
  Follow();
  isOver = false;
  IsShown = true;
  if (shown.Complete && running) tasks.Start(Complete(running));
}

/// The screen stays covered as long as another performance waits.
void GuideController::End() {
  isOver = true;
  if (auto over = std::exchange(running, nullptr)) tasks.Start(Complete(over));
}

void GuideController::Advance() {
  if (CanAdvance.Value()) Next();
}

// ---- What is to be touched

void GuideController::Await(const GuideViewModel::Hole& hole) {
  if (hole.Block || hole.DisableBind || !hole.Target) return;
  awaited.push_back(hole.Target);
  // A target awaited anew may be tapped again, even if an earlier step has used up its tap.
  std::erase_if(tapped, [&](auto& button) { return IsIn(button, hole.Target); });
}

void GuideController::OnClick(const Button& button) {
  bool leadsOn = std::ranges::any_of(awaited, [&](auto& target) { return IsIn(button, target); });
  if (!IsShown.Value() || !leadsOn || std::ranges::count(tapped, button) > 0) return;
  tapped.push_back(button);
  tasks.Start(LeadOn(turn));
}

/// First the button does what it does.
Task<> GuideController::LeadOn(int from) {
  co_await NextFrame();
  // Two buttons tapped in one frame both start with, say, turn 5; the first makes it 6 and the
  // second does nothing.
  if (turn == from) Next();
}

/// What has gone can no longer be waited for.
bool GuideController::WaitsForTap() const {
  return std::ranges::any_of(shown.Holes, [](auto& hole) {
    return !hole.Block && !hole.DisableBind && hole.Target.IsActive() && Button(hole.Target);
  });
}

void GuideController::Follow() {
  for (std::size_t i = 0; i < shown.Holes.size(); ++i) {
    auto& hole = shown.Holes[i];
    if (hole.Target.Name() == origins[i].Name) continue;
    // The old target leaves the list before Await adds its replacement.
    std::erase(awaited, hole.Target);
    hole.Target = OnlyChildNamed(origins[i].Name, origins[i].Around);
    Await(hole);
  }
  CanAdvance = !shown.DisableBackgroundButton && !WaitsForTap();
  std::vector<GuideHoleView> holes;
  for (auto& hole : shown.Holes) {
    if (!hole.Target.IsActive()) continue;
    // A direction set in the step wins over the one worked out from the target's place.
    holes.push_back({PlaceOf(hole.Target), !hole.Block, hole.ArrowDirection.value_or(DirectionFor(hole.Target))});
  }
  Holes = std::move(holes);
  DragArrow = shown.DragArrow.IsActive() ? std::optional(PlaceOf(shown.DragArrow)) : std::nullopt;
}

// ---- The arrows that follow the tutorial

void GuideController::RefreshFreeArrows(const GuideFreeArrows& arrows) {
  // Perform has switched the arrows off, and they stay so until the turn is free.
  if (speaking || arrows.empty()) return;
  auto due = guides.DueArrow();
  for (auto& [type, all] : arrows) {
    for (auto& arrow : all) arrow.SetActive(type == due);
  }
}

GuideDebugInfo GuideController::GetDebugInfo() const {
  auto& guide = guides.UnderWay();
  if (!guide || guide->Pending.empty()) return {};
  // Without a tutorial master the guide must have an unlock function master.
  GuideDebugInfo info{.Key = guide->TutorialMaster ? name_of(guide->TutorialMaster->StageType)
                                                   : name_of(guide->UnlockFunctionMaster->UnlockFunctionType)};
  if (speaking) info.CurrentPerformAt = speaking->Detail.PerformAt;
  // Relies on each pending branch holding at least one group with at least one entry.
  for (auto& branch : guide->Pending) info.PendingPerformAt.push_back(branch.front().front().PerformAt);
  return info;
}
