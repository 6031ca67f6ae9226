#include "assets/effects/projectiles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "base/loop.h"
#include "base/motion/tween.h"
#include "base/random.h"

namespace {

constexpr double Hardly = 0.00001;

double Dot(Vec3 a, Vec3 b) { return a.X * b.X + a.Y * b.Y + a.Z * b.Z; }

void PlaceOnCanvas(const Element& item, Vec3 place, Vec3 ahead) {
  item.SetOffset({place.X, place.Y});
  if (ahead.Length() > Hardly) item.SetRotation({0, 0, std::atan2(ahead.Y, ahead.X) * 180 / std::numbers::pi});
}

void Start(const Element& item) {
  if (auto* effect = item.Get<VfxHandler>()) effect->Play();
}

}  // namespace

Vec3 Bezier(Vec3 position, Vec3 curvePoint, Vec3 target, double time) {
  double rest = 1 - time;
  return position * (rest * rest) + curvePoint * (2 * rest * time) + target * (time * time);
}

Vec3 Flight::At(double time) const {
  double angle = CurveDegree * std::numbers::pi / 180;
  double across = CurveRadius * std::sin(angle), up = CurveRadius * std::cos(angle);
  auto curve = Origin + Vec3{across, up, -across};
  auto way = Target - Origin;
  if (way.Length() > Hardly) curve = curve - way * (Dot(curve, way) / Dot(way, way));
  return Bezier(Origin, curve, Target, time);
}

Vec3 ProjectileEmitter::TryToApplyDeviation(Vec3 position, double radius, DeviationAxisArea axis) {
  if (radius <= 0) return position;
  double angle = Random::Real(0, 2 * std::numbers::pi), distance = radius * std::sqrt(Random::Real(0, 1));
  position.X += std::cos(angle) * distance;
  (axis == DeviationAxisArea::XY ? position.Y : position.Z) += std::sin(angle) * distance;
  return position;
}

Task<> ProjectileEmitter::Fire() {
  auto points = EmittionPoints;
  auto targets = Targets;
  int count = targets.empty() ? 0 : std::max(0, plan.loopCount) * static_cast<int>(points.size());
  auto left = std::make_shared<int>(count);
  if (count == 0) OnLastImpactEventReceived();  // somebody may wait for it
  if (targets.empty()) co_return;

  std::size_t next = 0;
  for (int loop = 0; loop < plan.loopCount; ++loop) {
    for (auto& point : points) {
      Flight flight{
          .Origin = point, .CurveRadius = plan.curveRadiusMinMax.Draw(), .CurveDegree = plan.curveDegreeMinMax.Draw()};
      flight.Target = TryToApplyDeviation(targets[next++ % targets.size()], plan.deviationRadius, plan.DeviationAxis);
      if (!plan.initiationPrefab.empty()) tasks.Start(Show(plan.initiationPrefab, point));
      tasks.Start(Throw(flight, plan.durationMinMax.Draw(), left));
      if (double pause = plan.delayMinMax.Draw(); pause > 0) co_await Delay(pause);
    }
    OnLoopEndEventReceived();
    if (plan.delayBetweenLoops > 0) co_await Delay(plan.delayBetweenLoops);
  }
}

Task<> ProjectileEmitter::Throw(Flight flight, double seconds, std::shared_ptr<int> left) {
  auto projectile = co_await Take(plan.projectilePrefab);
  auto place = Place ? Place : PlaceOnCanvas;
  place(projectile, flight.Origin, {});
  Start(projectile);
  auto move = [=, before = flight.Origin, turns = plan.lookAtTarget](double time) mutable {
    auto now = flight.At(time);
    place(projectile, now, turns ? now - before : Vec3{});
    before = now;
  };
  co_await Tween(0, 1, seconds, move).Of(Owner());
  if (--*left == 0) OnLastImpactEventReceived();
  OnImpactEventReceived();
  if (auto* effect = projectile.Get<VfxHandler>()) effect->StopEmitters();
  if (!plan.impactPrefab.empty()) co_await Show(plan.impactPrefab, flight.Target);
}

Task<> ProjectileEmitter::Show(std::string key, Vec3 where) {
  auto effect = co_await Take(std::move(key));
  (Place ? Place : PlaceOnCanvas)(effect, where, {});
  Start(effect);
}

/// An effect that has ended is free for the next.
Task<Element> ProjectileEmitter::Take(std::string key) {
  if (CustomPoolGet) co_return co_await CustomPoolGet(key);
  auto& effects = pool[key];
  auto free = std::ranges::find_if(effects, [](auto& effect) { return !effect.IsActiveSelf(); });
  if (free != effects.end()) co_return *free;
  auto& made = VfxHandler::Make(key, Owner().Parent());  // it may outlast the effect that throws it
  listening += made.OnEndEventReceived.Subscribe([effect = made.Owner()] { effect.SetActive(false); });
  effects.push_back(made.Owner());
  OnVfxHandlerCreated(&made);
  co_return made.Owner();
}

void ProjectileEmitter::OnDestroyed() {
  tasks.StopAll();
  for (auto& [key, effects] : pool) {
    for (auto& effect : effects) effect.Destroy();
  }
}

void LineSegmentHandler::Show(double time) {
  auto way = Target - Origin;
  double head = std::clamp(time * 2, 0.0, 1.0), tail = std::clamp(time * 2 - 1, 0.0, 1.0);
  auto from = Origin + way * tail, to = Origin + way * head;
  if (Lay) return Lay(Owner(), from, to);
  Owner().SetScale({1, (to - from).Length() / Length});
  PlaceOnCanvas(Owner(), Between(from, to, 0.5), {way.Y, -way.X, 0});  // it points up
}
