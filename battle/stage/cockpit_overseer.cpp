/*
 * Shows the cockpit figures of players in a row of panels, in a small view that comes and goes,
 * and in the pose at the end. `UpdateCockpitViewCount` has to come first, since nobody is added
 * while the count is zero. An added actor gets a panel and an entry in `cockpitViewData`; the
 * figure is put there at once or, if it is not loaded, by `ShowLate` through `Bring` and `Fetch`.
 * A figure has one instance, so putting it somewhere takes it from where it was. The small view
 * and the end pose share `activeCockpit`.
 */
#include "battle/stage/cockpit_overseer.h"

#include <algorithm>

#include "base/log.h"
#include "base/loop.h"
#include "base/motion/moves.h"

namespace {

constexpr double FadeIn = 0.1, AppearIn = 0.2, LookIn = 1, LeaveIn = 0.1;
constexpr double FlashDelay = 0.2, FlashIn = 0.08, FlashOut = 0.35, PunchSeconds = 0.35;
constexpr Vec3 PunchVector{26, 14, 0};

Element PlaceIn(const Element& panel) { return panel.Find("place"); }

}  // namespace

CockpitOverseer::CockpitOverseer() {
  disposables += model.EnabledCockpitView.Changed().Subscribe([this](bool isOn) {
    SetCockpitViewVisibility(isOn);
    // The small view may have taken a figure out of its panel, so the loop below puts each into
    // its own again. It runs over a copy, because assigning can lead to entries being erased.
    ForceHideMinimizedCockpit();
    if (!isOn) return;
    // Whoever has no figure leaves the list at once.
    for (auto& [actor, panel, updated] : std::vector(cockpitViewData)) AssignToPlaceholder(actor, panel);
  });
}

void CockpitOverseer::Dispose() {
  disposables.Dispose();
  tasks.StopAll();
  minimizedCockpitSequence.Kill();
}

Task<> CockpitOverseer::Bring(ActorPtr actor) {
  if (actor->Cockpit || actor->IsEnemyActor) co_return;
  // Loads are kept by actor, so that several callers wait for the same one. After a failure
  // `Cockpit` is still empty, and the next call tries again.
  auto& hers = coming[actor->Id.Value];
  if (hers.IsDone()) hers = Fetch(actor);
  co_await OnItsOwn(hers);
}

Task<> CockpitOverseer::Fetch(ActorPtr actor) {
  try {
    auto cockpit = co_await figures.RequestCockpitSkeleton(actor->AssetId, stage.View().cockpitResultLayer, false);
    cockpit->SkeletonController->AnimationSpeed = 1;
    cockpit->SkeletonController->SetAnimation(SkeletonController::AnimationTypes::IdlingLoop);
    // Set last, so that whoever waits for `Cockpit` finds it idling already. If the request fails
    // it stays empty, which callers have to check after `Bring`.
    actor->Cockpit = std::move(cockpit);
  } catch (const Error& missing) {
    Log::Warning(missing.what());
  }
}

void CockpitOverseer::Put(const SpineMecanimPtr& cockpit, const Element& into) {
  // A tween from the former place would go on moving the figure here. For the same reason offset,
  // rotation and scale are reset below.
  Tween::KillOf(cockpit->Instance);
  MeshView(into) ? MeshView(into).Take(cockpit->Instance) : cockpit->Instance.SetParent(into);
  cockpit->Instance.SetOffset({});
  cockpit->Instance.SetRotation({});
  cockpit->Instance.SetScale({1, 1});
  cockpit->Instance.SetActive(true);
}

// ---- The cockpit view

/// Each is shown for a frame, so that its first appearance costs no time later.
Task<> CockpitOverseer::PrepareCockpitView(Actors actors) {
  for (auto& actor : actors) {
    if (actor->Cockpit) actor->Cockpit->Instance.SetActive(true);
  }
  co_await NextFrame();
  for (auto& actor : actors) {
    if (actor->Cockpit) actor->Cockpit->Instance.SetActive(false);
  }
  // The count comes first, because the placeholders are laid out by it.
  UpdateCockpitViewCount(actors);
  UpdateCockpitPlaceholdersSizeAndPosition(false);
}

void CockpitOverseer::SetCockpitViewVisibility(bool value) { stage.View().cockpitBackground.SetActive(value); }

void CockpitOverseer::UpdateCockpitViewCount(const Actors& actors) {
  if (panels.empty()) {
    for (auto& panel : stage.View().cockpit) panels.push_back({panel, nullptr});
  }
  int count = static_cast<int>(actors.size());
  // Panels that show somebody dead go to the end, where they are the first to be disabled; the
  // others keep their order. With three panels and a dead actor in the second, a count of 2 keeps
  // the first and the third.
  if (cockpitViewCount != count)
    std::ranges::stable_partition(panels, [](auto& panel) { return !panel.Shown || !panel.Shown->IsDead; });
  // One and two are taken as they are; any other number, zero too, gives the maximum.
  cockpitViewCount = count == 1 || count == 2 ? count : Constants::CockpitViewMaxCount;
}

void CockpitOverseer::UpdateCockpitPlaceholdersSizeAndPosition(bool tween) {
  stage.View().cockpitBackground.Set("glides", tween);
  stage.View().cockpitBackground.Set("count", cockpitViewCount);
  for (int i = 0; auto& panel : panels) {
    panel.Item.Set("slot", i);
    // The slot is the place in `panels`, counted from zero: with a count of 2, slots 0 and 1 stay
    // enabled and slot 2 is disabled. Enabled ones are not activated here but when somebody is
    // assigned.
    panel.IsDisabled = i++ >= cockpitViewCount;
    if (panel.IsDisabled) panel.Item.SetActive(false);
  }
  // Whoever stood in a disabled panel loses the entry and gets a new panel when added again.
  std::erase_if(cockpitViewData, [&](auto& data) {
    return std::ranges::any_of(panels, [&](auto& panel) { return panel.IsDisabled && panel.Item == data.Panel; });
  });
}

// The pointer is good only until `cockpitViewData` changes, so look it up again after any wait.
CockpitOverseer::CockpitViewData* CockpitOverseer::DataOf(const Actor& actor) {
  auto found = std::ranges::find_if(cockpitViewData, [&](auto& data) { return data.Actor->Id == actor.Id; });
  return found == cockpitViewData.end() ? nullptr : &*found;
}

void CockpitOverseer::AddActorToCockpitView(const ActorPtr& actor) {
  if (actor->IsEnemyActor || cockpitViewCount == 0) return;
  UpdateCockpitPlaceholdersSizeAndPosition(true);
  if (auto* data = DataOf(*actor)) {
    // Somebody already shown keeps the panel. The higher number only puts off the moment when
    // `FreePanel` gives it away.
    data->LastUpdated = ++updates;
    return UpdateStatus(data->Panel, actor);
  }
  auto panel = FreePanel();
  // The entry has to exist before the assignment, since `ShowLate` looks for it and gives up
  // without one.
  cockpitViewData.push_back({actor, panel, ++updates});
  AssignToPlaceholder(actor, panel);
}

/// Until the player opens the cockpit view, faces are loaded only when skills need them. Each has its panel already, so
/// that they stand in the order in which they acted. One that cannot be had leaves it to somebody else.
Task<> CockpitOverseer::ShowLate(ActorPtr actor) {
  co_await Until([&] { return actor->Cockpit || *model.EnabledCockpitView; });
  co_await Bring(actor);
  // During the wait the panel may have gone to somebody else or the view may have been cleared.
  // Without an entry the figure stays loaded, but is not shown.
  auto* data = DataOf(*actor);
  if (!data) co_return;
  if (actor->Cockpit) co_return AssignToPlaceholder(actor, data->Panel);
  data->Panel.SetActive(false);
  std::erase_if(cockpitViewData, [&](auto& other) { return other.Actor == actor; });
}

/// One that nobody has yet, that of somebody who is out, or the one in which nothing has happened for longest.
Element CockpitOverseer::FreePanel() {
  auto isFree = [&](const Panel& panel) {
    return !panel.IsDisabled &&
           std::ranges::find(cockpitViewData, panel.Item, &CockpitViewData::Panel) == cockpitViewData.end();
  };
  if (auto free = std::ranges::find_if(panels, isFree); free != panels.end()) return free->Item;
  auto given = std::ranges::find_if(cockpitViewData, [](auto& data) { return data.Actor->IsDead; });
  if (given == cockpitViewData.end())
    given = std::ranges::min_element(cockpitViewData, {}, &CockpitViewData::LastUpdated);
  auto panel = given->Panel;
  cockpitViewData.erase(given);
  return panel;
}

void CockpitOverseer::AssignToPlaceholder(const ActorPtr& actor, const Element& panel) {
  auto place = PlaceIn(panel);
  // Former figures stay children of the place, so they have to be hidden before the new one is put
  // there.
  for (auto& other : place.Children()) other.SetActive(false);
  panel.SetActive(true);
  UpdateStatus(panel, actor);
  panel.Set("scenery", actor->Cockpit ? actor->Cockpit->SkeletonController->File()->Scenery : "");
  // The panel is already visible with its mark, but has no scenery until `ShowLate` calls this
  // again with the figure.
  if (!actor->Cockpit) return tasks.Start(ShowLate(actor));
  Put(actor->Cockpit, place);
  actor->Cockpit->SkeletonController->SetAlpha(0);
  actor->Cockpit->SkeletonController->DOAlpha(1, FadeIn);
}

void CockpitOverseer::UpdateStatus(const Element& panel, const ActorPtr& actor) {
  auto known = std::ranges::find(panels, panel, &Panel::Item);
  // `Shown` outlives the entry in `cockpitViewData`; the sorting in `UpdateCockpitViewCount`
  // relies on it.
  if (known != panels.end()) known->Shown = actor;
  // The first that applies wins: somebody in an emergency who is also under control shows
  // "emergency".
  panel.Set("mark", actor->IsDead                           ? "dead"
                    : actor->Is(ActorStates::Emergency)     ? "emergency"
                    : actor->Is(ActorStates::ControlEffect) ? "control"
                                                            : "");
}

void CockpitOverseer::TryUpdateStatus(const Actor& actor) {
  if (auto* data = DataOf(actor)) UpdateStatus(data->Panel, data->Actor);
}

ActorPtr CockpitOverseer::TryAcquireScreenLeftCockpitActor() const {
  auto left = std::ranges::find_if(cockpitViewData,
                                   [&](auto& data) { return !panels.empty() && data.Panel == panels.front().Item; });
  return left == cockpitViewData.end() ? nullptr : left->Actor;
}

void CockpitOverseer::ClearCockpitViewData(const ActorPtr& exclude) {
  // The list is emptied for all, also for the excluded actor, whose figure merely does not fade
  // out.
  for (auto& [actor, panel, updated] : std::exchange(cockpitViewData, {})) {
    if (!actor->Cockpit || (exclude && exclude->Id == actor->Id)) continue;
    actor->Cockpit->SkeletonController->DOAlpha(0, FadeIn);
  }
}
void CockpitOverseer::ClearPlacehodlers() {
  for (auto& panel : panels) {
    for (auto& child : PlaceIn(panel.Item).Children()) child.SetActive(false);
  }
}
void CockpitOverseer::ClearPlaceholderStatuses() {
  for (auto& panel : panels) panel.Item.Set("mark", "");
}

/// A colour falls on all of the cockpit view.
static Sequence Flash(const Element& light) {
  // The last flash may have been cut off halfway, so this one starts from dark.
  light.SetOpacity(0);
  return Sequence().Append(FadeTo(light, 1, FlashIn)).Append(FadeTo(light, 0, FlashOut));
}

void CockpitOverseer::PlaybackDamageAnimation(const ActorPtr& actor) {
  if (!model.EnabledCockpitView.Value()) return;
  auto flashing = Sequence().Wait(FlashDelay).Append(Flash(stage.View().damageLight));
  if (auto* data = DataOf(*actor)) {
    // Copied, because the entry may be gone while the animation still runs.
    auto panel = data->Panel;
    auto move = [panel](Vec3 now) { panel.SetOffset({now.X, now.Y}); };
    // The punch begins together with the light, 0.2 seconds in, and ends at 0.55; the light is out
    // at 0.63. If it is killed, the panel goes back to its place instead of staying shifted.
    flashing.Insert(FlashDelay, Punch(PunchVector, PunchSeconds, move).OnKill([move] { move({}); }));
  }
  flash = flashing;
}
void CockpitOverseer::PlaybackHealAnimation() {
  if (model.EnabledCockpitView.Value()) flash = Flash(stage.View().healLight);
}

// ---- The small one

void CockpitOverseer::ShowMinimizedCockpit(const SpineMecanimPtr& cockpit) {
  // With the cockpit view open, the figure would be pulled out of its panel.
  if (!cockpit || model.EnabledCockpitView.Value()) return;
  auto& layer = stage.View().minimizedCockpit;
  auto place = PlaceIn(layer);
  minimizedCockpitSequence.Kill();
  // The same figure again keeps its opacity and only gets its time anew, 1.3 seconds from fully
  // hidden to gone. Another one starts from invisible.
  if (activeCockpit != cockpit) {
    if (activeCockpit) activeCockpit->Instance.SetActive(false);
    layer.SetOpacity(0);
  }
  activeCockpit = cockpit;
  layer.SetActive(true);
  Put(cockpit, place);
  cockpit->SkeletonController->SetAlpha(1);
  minimizedCockpitSequence =
      Sequence().Append(FadeTo(layer, 1, AppearIn)).Wait(LookIn).Append(FadeTo(layer, 0, LeaveIn)).Then([this] {
        ForceHideMinimizedCockpit();
      });
}

void CockpitOverseer::ForceHideMinimizedCockpit() {
  minimizedCockpitSequence.Kill();
  stage.View().minimizedCockpit.SetActive(false);
  if (activeCockpit) activeCockpit->Instance.SetActive(false);
  activeCockpit = nullptr;
}

// ---- The end

void CockpitOverseer::SetUpResultPose(const ActorPtr& actor) {
  // `Celebrate` takes over `activeCockpit`, so the small view has to let go of it before, or its
  // end would hide the posing figure.
  ForceHideMinimizedCockpit();
  if (actor) tasks.Start(Celebrate(actor));
}

Task<> CockpitOverseer::Celebrate(ActorPtr actor) {
  co_await Bring(actor);
  if (!actor->Cockpit) co_return;
  activeCockpit = actor->Cockpit;
  stage.View().cockpitResultLayer.SetActive(true);
  Put(activeCockpit, PlaceIn(stage.View().cockpitResultLayer));
  activeCockpit->SkeletonController->SetAlpha(0);
  activeCockpit->SkeletonController->DOAlpha(1, FadeIn);
  co_await Frames(3);
  // `ForceHideMinimizedCockpit` may have emptied it during the three frames.
  if (activeCockpit) activeCockpit->SkeletonController->SetAnimation(SkeletonController::AnimationTypes::VictoryIn);
}

void CockpitOverseer::Clear() {
  // Tasks and loads are stopped first, so that no late figure fills a panel that is emptied below.
  // The panels themselves are kept; the count of zero keeps actors out until
  // `UpdateCockpitViewCount` is called again.
  tasks.StopAll();
  for (auto& [id, task] : std::exchange(coming, {})) task.Stop();
  ForceHideMinimizedCockpit();
  cockpitViewData.clear();
  ClearPlacehodlers();
  ClearPlaceholderStatuses();
  for (auto& panel : panels) panel.Shown = nullptr;
  stage.View().cockpitResultLayer.SetActive(false);
  SetCockpitViewVisibility(false);
  cockpitViewCount = 0;
}
