/*
 * Swaps faces on one panel, which has an emotion icon and a glow that follows a voice. Show loads
 * a face once, keeps it in the map and switches the others off; Hide fades out either the face or
 * the panel. OnMade must have run before, since Show, Move and Hurry use the panel unchecked.
 */
#include "game_ui/scenario/stage/cockpit.h"

#include <algorithm>
#include <cmath>

#include "assets/figures/figure_view.h"
#include "assets/keys.h"
#include "base/log.h"

namespace {

// The power of 0.6 lifts quiet voices: 0.001 is a quarter of Loudest, gives about 0.44 and so an
// opacity of about 0.55. Silence is 0, while the faintest sound starts from 0.2.
double GlowAt(double loudness) {
  constexpr double Loudest = 0.004, Least = 0.2;
  if (loudness <= 0) return 0;
  return Least + (1 - Least) * std::pow(std::min(1.0, loudness / Loudest), 0.6);
}

}  // namespace

void Cockpit::OnMade() { panel.emplace(Owner()); }

Task<> Cockpit::Show(ScenarioCockpitAnimationViewModel next) {
  if (!faces.contains(next.AssetId)) {
    try {
      auto figure = co_await provider->RequestCockpitSkeleton(next.AssetId, point, false);
      faces[next.AssetId] = std::make_shared<Face>(std::move(figure), next.FadeOutDuration);
    } catch (const Error& missing) {
      co_return Log::Warning(missing.what());  // the others are there
    }
  }
  auto shown = faces[next.AssetId];
  for (auto& [id, face] : faces) {
    if (face != shown) face->Prop.View().SetActive(false);
  }
  bool isThere = Owner().IsActiveSelf();
  panel->Stand(next.Place, next.Scale);
  shown->Figure->SkeletonController->SetAnimation(next.AnimationType);
  if (next.Shake) panel->Shake(*next.Shake);
  feeling.Run([&] { return ShowEmotion(next.Emotion); }).Forget();
  // When the panel itself was hidden, the face is there at once and the panel fades in with it, so
  // that two fades don't multiply.
  auto faceComes = shown->Prop.FadeIn(isThere ? next.FadeInDuration : 0);
  if (next.Deactivate) co_return Owner().SetActive(false);
  if (!isThere) co_await panel->FadeIn(next.FadeInDuration);
  co_await std::move(faceComes);
}

Task<> Cockpit::Move(ScenarioCockpitAnimationViewModel next) {
  if (next.Move) co_await panel->Move(*next.Move);
}

/// A panel that nobody uses any more goes with its face.
Task<> Cockpit::Hide(std::string kept) {
  if (!Owner().IsActiveSelf()) co_return;
  // A copy, because Clear may empty the map while a fade is awaited; its shared pointers keep the
  // faces alive until the loop ends.
  for (auto& [id, face] : std::map(faces)) {
    if (id == kept || !face->Prop.View().IsActiveSelf()) continue;
    co_await (kept.empty() ? *panel : face->Prop).FadeOut(face->FadeOutDuration);
  }
}

Task<> Cockpit::ShowEmotion(EmotionTypes type) {
  if (!icon) {
    if (type == EmotionTypes::None) co_return;
    auto file = co_await LoadFigure(AcquireEmotionVfxTemplateKey());
    if (!file) co_return;
    icon = &MeshView::Make(emotion).Add<MecanimController>(std::move(file));
  }
  icon->SetTrigger(name_of(type));
}

void Cockpit::Follow(const Property<float>* loudness) {
  listening.Dispose();
  highlight.SetOpacity(0);
  if (loudness) {
    listening = loudness->Changed().Subscribe([this](float now) { highlight.SetOpacity(GlowAt(now)); });
  }
}

void Cockpit::Clear() {
  Follow(nullptr);
  faces.clear();
  Owner().SetActive(false);
}
