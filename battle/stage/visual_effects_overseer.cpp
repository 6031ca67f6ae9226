/*
 * Brings effects into the battle's world and colours, fades and shakes the figures in it. An
 * effect is taken from the cache, reset, wired to the handlers for light, noise, time and sound,
 * and switched on once it has its place. Tweens and events only change stored values such as the
 * overlay, the light and the erosion; Update then works out each figure's look from them once a
 * frame. Figures have to be added by id before they can be coloured, and calls for unknown ids do
 * nothing.
 */
#include "battle/stage/visual_effects_overseer.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "base/loop.h"
#include "base/motion/moves.h"
#include "battle/stage/listen_alone.h"
#include "battle/stage/time_override.h"

namespace {

constexpr Color White;
// Whoever is nearer to the camera than `Nearest`, or stands in front of those whom it shows by more than `Beside`,
// fades.
constexpr double Nearest = 20, Beside = 6, StepAsideSeconds = 0.2;
// An effect that the camera flies through is gone before it fills the screen.
constexpr double EffectGoneAt = 22, EffectWholeAt = 38;

constexpr double PunchSeconds = 0.3;
constexpr Color PunchColor{2, 2, 2, 2};
constexpr PunchStyle PunchSwing{.Vibrato = 30};

constexpr double StateSeconds = 0.5;  // from one colour to the next, while somebody burns
constexpr double DarkAtLeast = 0.1;
constexpr double LongestTimeStop = 3;

/// The keys of the effects that others bring.
std::vector<std::string> FollowersOf(const VfxSettings& settings) {
  // Prefabs that are not set give empty keys, which are erased at the end. A key that is named
  // twice stays in the list twice.
  std::vector<std::string> keys{settings.afterEffectPrefab, settings.AreaVfxPrefab};
  auto add = [&](const ProjectilePlan& plan) {
    for (auto& key : {plan.initiationPrefab, plan.projectilePrefab, plan.impactPrefab}) keys.push_back(key);
  };
  if (settings.ProjectileEmitter) add(*settings.ProjectileEmitter);
  for (auto& emitter : settings.CustomProjectileEmitters) add(emitter.ProjectileEmitter);
  std::erase(keys, "");
  return keys;
}

}  // namespace

// ---- Effects

Task<VfxHandler*> VisualEffectsOverseer::TryAquireVfxHandler(std::string key) {
  if (key.empty()) co_return nullptr;
  auto* effect = co_await cache.TryAcquireComponent<VfxHandler>(KeyToVfxKey(key));
  if (!effect) co_return nullptr;
  effect->Owner().SetName(key);
  // The effect may come from an earlier use, so its place, scale, mirroring and rotation are reset
  // here. It is not switched on: the caller does that when all is set.
  Place(*effect, {});
  Listen(*effect);
  co_return effect;
}

Task<VfxHandler*> VisualEffectsOverseer::TryAquireVfxHandler(std::string key, MecanimController& on, std::string bone) {
  // The figure is held before the first wait, since it could otherwise go while the effect loads,
  // and `on` is only a reference.
  auto kept = on.Hold();
  auto* effect = co_await TryAquireVfxHandler(std::move(key));
  if (!effect) co_return nullptr;
  auto plane = stage.World().PlaceOf(effect->Owner());
  // The plane takes the figure's own scale instead of the usual one, so that the flame or spark
  // fits whoever carries it.
  plane.SetLocalScale(stage.World().PlaceOf(on.Owner()).Scale());
  // A bone that is not found has a negative index and is replaced by bone 0, so the effect still
  // follows the figure.
  carried.push_back({effect->Owner(), plane, &on, std::move(kept), std::max(0, on.File()->Plan.FindBone(bone))});
  carried.back().Follow(stage);
  co_return effect;
}

void VisualEffectsOverseer::Carried::Follow(const Stage& stage) const {
  Plane.SetPosition(stage.PointOf(*By, By->Skeleton().Of(Bone)(0, 0)));
}

Task<VfxHandler*> VisualEffectsOverseer::InFront(std::string folder, std::string key) {
  if (key.empty()) co_return nullptr;
  // These effects lie on the overlay layer and have no plane in the world. They are therefore not
  // placed, and do not fade as the camera comes near.
  auto* effect = co_await cache.TryAcquireComponent<VfxHandler>(folder + key, StageLayers::Overlay);
  if (effect) Listen(*effect);
  co_return effect;
}

Task<VfxHandler*> VisualEffectsOverseer::TryTriggerVfxAt(std::string key, Vec3 position, double scale) {
  auto* effect = co_await TryAquireVfxHandler(std::move(key));
  if (!effect) co_return nullptr;
  // The position is set before the effect is switched on, so that it does not show at the origin
  // first.
  Place(*effect, position, scale);
  effect->Owner().SetActive(true);
  co_return effect;
}

void VisualEffectsOverseer::Place(VfxHandler& effect, Vec3 position, double scale, bool isMirrored) {
  auto item = effect.Owner();
  item.SetScale({isMirrored ? -1.0 : 1.0, 1});
  item.SetRotation({});
  // An item that once rode on a bone may now be used elsewhere. Without this, Update would drag it
  // back to that bone.
  std::erase_if(carried, [&](auto& one) { return one.Item == item; });
  // What is in this list fades near the camera. Endless effects stay out of it, and an item that
  // is used again is not entered twice.
  if (!effect.IsEndless() && std::ranges::find(placed, item) == placed.end()) placed.push_back(item);
  auto plane = stage.World().PlaceOf(item);
  plane.SetPosition(position);
  scale *= Stage::FigureUnit;
  plane.SetLocalScale({scale, scale, scale});
}

void VisualEffectsOverseer::LetFly(ProjectileEmitter& emitter) {
  emitter.CustomPoolGet = [this, kept = Hold()](std::string key) -> Task<Element> {
    // This coroutine captures nothing and gets what it needs as parameters. A coroutine's frame
    // copies its parameters, while captures would stay behind in the lambda and be gone after the
    // first wait.
    auto take = [](VisualEffectsOverseer& effects, std::string key) -> Task<Element> {
      auto* effect = co_await effects.TryAquireVfxHandler(key);
      if (!effect) throw Error(Error::Kinds::Missing, "there is nothing to throw: " + key);
      co_return effect->Owner();
    };
    return take(*this, std::move(key));
  };
  emitter.Place = [this, kept = Hold()](const Element& item, Vec3 place, Vec3 ahead) {
    stage.World().PlaceOf(item).SetPosition(place);
    // The direction of flight is turned into the camera's view, and the item rotates within the
    // picture to match: a direction seen as (1, 1) gives 45 degrees. When the shot does not move,
    // the item keeps its last rotation.
    auto seen = stage.Camera().Rotation.Back() * ahead;
    if (ahead.Length() > 0) item.SetRotation({0, 0, std::atan2(seen.Y, seen.X) * 180 / std::numbers::pi});
  };
}

/// Its plane turns about the beam until it looks at the camera.
void VisualEffectsOverseer::LetFly(LineSegmentHandler& beam) {
  beam.Lay = [this, kept = Hold()](const Element& item, Vec3 from, Vec3 to) {
    auto plane = stage.World().PlaceOf(item);
    auto way = to - from, middle = Between(from, to, 0.5);
    double length = way.Length();
    plane.SetPosition(middle);
    plane.SetLocalScale({Stage::FigureUnit, length / LineSegmentHandler::Length, Stage::FigureUnit});
    // A beam without length has no direction, and the division below would fail. Its plane has its
    // place and scale by now and keeps its rotation.
    if (length < 1e-5) return;
    // The part of the view that runs along the beam is taken away, which leaves a direction square
    // to it. The plane faces that way and then turns about its own Z until its Y axis lies along
    // the beam. If the beam points to the plane's right, at (1, 0), that turn is -90 degrees.
    auto up = way * (1 / length), view = middle - stage.Camera().Position;
    auto facing = Turn::Towards(view - up * (view.X * up.X + view.Y * up.Y + view.Z * up.Z));
    auto onPlane = facing.Back() * up;
    plane.SetRotation(facing * Turn::Of({0, 0, std::atan2(-onPlane.X, onPlane.Y) * 180 / std::numbers::pi}));
  };
}

Vec3 VisualEffectsOverseer::AcquireYOffsetedPosition(const VfxHandler& effect, Vec3 position) {
  constexpr double Overhead = 35;
  auto offset = effect.Settings().Offset;
  if (offset == VfxOffsetTypes::Ground) position.Y = 0;
  if (offset == VfxOffsetTypes::Overhead) position.Y = Overhead;
  return position;
}

void VisualEffectsOverseer::Listen(VfxHandler& effect) {
  // Whoever used this effect before may have left a listener here, which must not hear of the new
  // use.
  effect.OnActionEventReceived = {};
  ListenAlone(effect.OnLightFlashEventReceived, [this](auto& flash) { PlaybackLightFlash(flash); });
  ListenAlone(effect.OnDarkFlashEventReceived, [this](auto& flash) { PlaybackDarkFlash(flash); });
  ListenAlone(effect.OnCameraNoiseEventReceived, [this](auto& noise) { tasks.Start(camera.ApplyCameraNoise(noise)); });
  ListenAlone(effect.OnTimeStopEventReceived, [this](auto& stop) { tasks.Start(PlaybackTimeStop(stop)); });
  ListenAlone(effect.OnEndEventReceived, [item = effect.Owner()] { item.SetActive(false); });
  ListenAlone(effect.OnEnabled, [this](auto& sound) { PlayOnce(sound); });
}

void VisualEffectsOverseer::PlayOnce(const std::string& sound) {
  double now = Loop::Main().Time(TimeKind::Unscaled);
  // The time of the last start is kept for each sound. When five effects with the same sound
  // appear in one frame, the unscaled time is the same for all, and the sound starts once.
  if (std::exchange(heard[sound], now) != now) audio.PlaySe(sound).Forget();
}

Task<> VisualEffectsOverseer::Preload(std::string key) {
  if (key.empty()) co_return;
  auto* effect = (co_await cache.Preload(KeyToVfxKey(key))).Get<VfxHandler>();
  if (!effect) co_return;
  for (auto& follower : FollowersOf(effect->Settings())) co_await cache.Preload(follower);
}

// ---- Those who are on the field

void VisualEffectsOverseer::AddActorRenderer(i64 id, MecanimController& renderer) {
  auto [added, isNew] = renderers.try_emplace(id);
  // Adding somebody twice changes nothing, so colours and erosion that are under way go on.
  if (!isNew) return;
  added->second.Renderer = &renderer;
  added->second.Kept = renderer.Hold();
  added->second.Plane = stage.World().PlaceOf(renderer.Owner());
  added->second.Shadow = renderer.File()->Plan.FindBone("shadow");
}

void VisualEffectsOverseer::ClearActorRenderers() {
  renderers.clear();
  carried.clear();
}

void VisualEffectsOverseer::RemoveActorRenderer(i64 id) {
  auto found = renderers.find(id);
  if (found == renderers.end()) return;
  // All but the erosion goes back to its default. The figure loses its tint, but whoever has
  // dissolved does not reappear.
  found->second.Renderer->View().SetLook({.Erosion = found->second.Erosion});
  renderers.erase(found);
}

VisualEffectsOverseer::RendererParameters* VisualEffectsOverseer::Find(const Actor& actor) {
  auto found = renderers.find(actor.Id.Value);
  return found == renderers.end() ? nullptr : &found->second;
}

void VisualEffectsOverseer::Update() {
  // Carried effects move first, since the fading below measures how far they are from the camera
  // in this frame.
  for (auto& one : carried) {
    if (one.Item.IsActiveSelf()) one.Follow(stage);
  }
  MakeRoomForTheCamera();
  ThinOutNearEffects();
  for (auto& [id, one] : renderers) {
    // Somebody with a colour of their own shows that one, and all others share the overlay of the
    // light flash. Only IgnoresLight also shuts out the light, so a short glow from a hit is still
    // lit.
    bool isColored = one.IgnoresLight || one.ColorSequence.IsActive();
    one.Renderer->View().SetLook({.Overlay = isColored ? one.OverlayColor : overlayColor,
                                  .OverlayStrength = isColored ? one.OverlayStrength : overlayStrength,
                                  .Light = lightColor,
                                  .LightStrength = one.IgnoresLight ? 0 : lightStrength,
                                  .Erosion = one.Erosion});
    KeepShadowOnGround(one);
  }
}

/// Whoever stands right before it, or before those whom it shows, goes out of its way.
void VisualEffectsOverseer::MakeRoomForTheCamera() {
  auto& view = stage.Camera();
  auto depthOf = [&](const RendererParameters& one) { return view.Depth(one.Plane.Position()); };
  auto isInvolved = [&](const RendererParameters& one) {
    return std::ranges::find(involved, one.Renderer) != involved.end();
  };
  // With nobody involved, or with the static camera, only the distance of 20 counts.
  double first = Nearest;
  if (!involved.empty() && !*model.EnabledStaticCamera) {  // which stands so that all can be seen
    first = std::numeric_limits<double>::max();
    for (auto& [id, one] : renderers) {
      // The nearest of those involved sets the limit. If they are at depths 60 and 80, it is 54: a
      // bystander at 50 fades, and one at 57 stays.
      if (double depth = depthOf(one); depth > Nearest && isInvolved(one)) first = std::min(first, depth - Beside);
    }
  }
  clearUntil = first < std::numeric_limits<double>::max() ? first : Nearest;
  // This is the share of a full fade that fits into the frame. A frame of 0.05 seconds changes the
  // presence by a quarter, so a whole fade takes 0.2 seconds.
  double step = Loop::Main().Delta() / StepAsideSeconds;
  for (auto& [id, one] : renderers) {
    double depth = depthOf(one);
    bool isInTheWay = depth < Nearest || (depth < first && !isInvolved(one));
    one.Presence = std::clamp(one.Presence + (isInTheWay ? -step : step), 0.0, 1.0);
    // The camera may come so fast that there is no time to fade.
    one.Presence = std::min(one.Presence, std::max(0.0, 2 * depth / Nearest - 1));
    one.Renderer->SetSkeletonAlpha(one.Presence);
  }
}

void VisualEffectsOverseer::ThinOutNearEffects() {
  std::erase_if(placed, [](auto& item) { return !item; });
  for (auto& item : placed) {
    if (!item.IsActiveSelf()) continue;
    double depth = stage.Camera().Depth(stage.World().PlaceOf(item).Position());
    // Opacity grows evenly with depth: 0 up to 22, a half at 30, and whole from 38 on.
    item.SetOpacity(std::clamp((depth - EffectGoneAt) / (EffectWholeAt - EffectGoneAt), 0.0, 1.0));
  }
}

/// The higher somebody leaps, the smaller it is.
void VisualEffectsOverseer::KeepShadowOnGround(RendererParameters& one) {
  constexpr double GoneAt = 40;
  double height = one.Plane.Position().Y;
  if (one.Shadow < 0 || height <= 0) return;
  double size = std::max(0.2, 1 - height / GoneAt);
  // The bone moves down by the height, divided by the plane's scale because bones are measured in
  // the figure's own units. At a height of 10 the shadow has 0.75 of its size, and from 32 on it
  // stays at 0.2.
  one.Renderer->Skeleton().Move(one.Shadow, {.Y = -height / one.Plane.Scale().Y, .ScaleX = size, .ScaleY = size});
}

void VisualEffectsOverseer::Erode(i64 id, double to, double duration) {
  auto found = renderers.find(id);
  if (found == renderers.end()) return;
  auto& erosion = found->second.Erosion;
  // The tween starts from the present erosion and writes straight into the entry, which therefore
  // has to exist for as long as the tween runs.
  found->second.ErosionTween = Tween(erosion, to, duration, [&erosion](double now) { erosion = now; });
}

void VisualEffectsOverseer::PlaybackColorPunch(const Actor& actor) {
  auto* one = Find(actor);
  // Lasting colours are not disturbed by a hit. A second hit during a glow is passed over too, so
  // the first swing is not measured anew from the middle of its way.
  if (!one || one->IgnoresLight || one->ColorSequence.IsActive()) return;
  double way = actor.IsEnemyActor ? -1 : 1;
  // The picture may stand aside from the place. Its distance is kept and added each frame, so the
  // swing neither undoes that step nor loses a place that moves. When the tween is killed, the
  // picture returns to that distance.
  auto rest = one->Plane.Position() - actor.Place.Position();
  auto move = [plane = one->Plane, place = actor.Place, rest](Vec3 now) {
    plane.SetPosition(place.Position() + rest + now);
  };
  one->PunchTween = Punch({way, 0, way}, PunchSeconds, move, PunchSwing).OnKill([move] { move({}); });

  auto glow = [one](double to) {
    return Tween([one] { return one->OverlayStrength; }, to, PunchSeconds / 2,
                 [one](double now) { one->OverlayStrength = now; });
  };
  one->OverlayStrength = 0;
  one->OverlayColor = PunchColor;
  // The glow rises for 0.15 seconds and falls for 0.15, as long together as the swing.
  one->ColorSequence = Sequence().Append(glow(1)).Append(glow(0));
}

/// Through all colours, again and again.
Tween VisualEffectsOverseer::CycleColors(RendererParameters& one, std::vector<Color> colors) {
  Sequence cycle;
  // Starting from the last colour closes the circle, so the loop has no jump. Two colours take one
  // second for a round, four take two. The list must not be empty.
  auto from = colors.back();
  for (auto& color : colors) {
    cycle.Append(Tween(from, color, StateSeconds, [&one](Color now) { one.OverlayColor = now; }));
    from = color;
  }
  return cycle.Loop();
}

void VisualEffectsOverseer::PlaybackConflagration(const Actor& actor, Color color) {
  auto* one = Find(actor);
  if (!one) return;
  one->IgnoresLight = true;
  one->OverlayStrength = 1;
  one->ColorSequence = CycleColors(*one, {color, White});
}

void VisualEffectsOverseer::PlaybackFreeze(const Actor& actor, Color color) {
  auto* one = Find(actor);
  if (!one) return;
  one->IgnoresLight = true;
  // No new sequence takes over here, so the old one has to be killed, or it would go on changing
  // the colour of somebody who is frozen.
  one->ColorSequence.Kill();
  one->OverlayColor = color;
  one->OverlayStrength = 1;
}

void VisualEffectsOverseer::PlaybackBetweenState(const Actor& actor, Color firstColor, Color secondColor) {
  auto* one = Find(actor);
  if (!one) return;
  one->OverlayStrength = 1;
  // White stands between the two colours, so they never blend into each other directly. The light
  // is not shut out here, unlike with burning and freezing.
  one->ColorSequence = CycleColors(*one, {White, secondColor, White, firstColor});
}

void VisualEffectsOverseer::StopColors(const Actor& actor) {
  auto* one = Find(actor);
  if (!one) return;
  one->IgnoresLight = false;
  one->ColorSequence.Kill();
  one->OverlayStrength = 0;
  one->OverlayColor = White;
}

// ---- Light and time

void VisualEffectsOverseer::PlaybackLightFlash(LightFlashParameters parameters) {
  // Both colours are shared by the whole field, so a new flash also recolours one that is still
  // fading.
  lightColor = parameters.LightColor;
  overlayColor = parameters.ShadowColor;
  tasks.Start([](VisualEffectsOverseer& self, LightFlashParameters flash) -> Task<> {
    for (int i = 0; i < flash.FlashCount; ++i) {
      self.LightPulse(flash);
      // The delay is counted in frames and runs from the start of one pulse to the start of the
      // next, whether or not the first has faded.
      co_await Frames(flash.FlashDelay);
    }
  }(*this, parameters));
}

void VisualEffectsOverseer::LightPulse(const LightFlashParameters& flash) {
  auto shine = [this](double to, double seconds) {
    // Light and overlay rise and fall together, each from the strength that it has at the moment,
    // so a pulse that cuts off another goes on from there.
    return Sequence()
        .Append(Tween([this] { return lightStrength; }, to, seconds, [this](double now) { lightStrength = now; }))
        .Join(Tween([this] { return overlayStrength; }, to, seconds, [this](double now) { overlayStrength = now; }));
  };
  lightSequence = Sequence().Append(shine(1, flash.FlashInDuration)).Append(shine(0, flash.FlashOutDuration));
}

void VisualEffectsOverseer::PlaybackDarkFlash(DarkFlashParameters parameters) {
  tasks.Start([](VisualEffectsOverseer& self, DarkFlashParameters flash) -> Task<> {
    for (int i = 0; i < flash.FlashCount; ++i) {
      self.DarkPulse(flash);
      co_await Frames(flash.FlashDelay);
    }
  }(*this, parameters));
}

void VisualEffectsOverseer::DarkPulse(const DarkFlashParameters& flash) {
  Sequence pulse;
  for (auto& [material, original] : fieldMaterials) {
    auto glide = [material](Color to, double seconds) {
      return Tween([material] { return material->Main; }, to, seconds,
                   [material](Color now) { material->SetColor(now); });
    };
    // Insert lets all materials darken at the same time. The way back leads to the stored original
    // and not to the colour found at the start, which may still be dark from the pulse before.
    pulse.Insert(0, glide(flash.Color, flash.FlashInDuration));
    pulse.Insert(flash.FlashInDuration, glide(original, flash.FlashOutDuration));
  }
  pulse.Insert(flash.FlashInDuration + DarkAtLeast, [] {});
  darkSequence = pulse;
}

Task<> VisualEffectsOverseer::PlaybackTimeStop(TimeStopParameters parameters) {
  auto& loop = Loop::Main();
  // The override lives as long as this coroutine, and the player's speed returns when it ends,
  // also when the wait is broken off.
  TimeOverride slow(model, parameters.Value);
  // Two clocks run, and the first to finish ends the stop: the unscaled one after the given
  // duration, or the loop's default one after three seconds.
  double over = loop.Time(TimeKind::Unscaled) + parameters.Duration, latest = loop.Time() + LongestTimeStop;
  co_await Until([&] { return loop.Time(TimeKind::Unscaled) >= over || loop.Time() >= latest; });
}

void VisualEffectsOverseer::Dispose() {
  tasks.StopAll();
  lightSequence.Kill();
  darkSequence.Kill();
  ClearActorRenderers();
  // This comes last, because a time stop that ends in StopAll sets the battle's speed once more,
  // and that speed must not outlast the battle.
  Loop::Main().TimeScale = 1;
}
