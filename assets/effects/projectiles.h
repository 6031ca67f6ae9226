#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "assets/effects/vfx_handler.h"
#include "base/signal.h"

/// A bent way from one point to another.
struct Flight {
  Vec3 Origin, Target;
  double CurveRadius = 0, CurveDegree = 0;
  /// From 0 to 1.
  Vec3 At(double time) const;
};
/// The quadratic curve that bends towards a point.
Vec3 Bezier(Vec3 position, Vec3 curvePoint, Vec3 target, double time);

/// Puts an item at a place of the world, turned along a direction if there is one. Without another one, the x and y of
/// the place are the item's offset.
using PlaceInWorld = std::function<void(const Element& item, Vec3 place, Vec3 ahead)>;

/// Throws effects from points to targets, on the item of the effect that it belongs to.
class ProjectileEmitter : public Component {
 public:
  explicit ProjectileEmitter(ProjectilePlan plan) : plan(std::move(plan)) {}

  std::vector<Vec3> Targets, EmittionPoints;
  PlaceInWorld Place;
  /// Gives effects in place of the emitter's own, and takes them back itself.
  std::function<Task<Element>(std::string key)> CustomPoolGet;

  /// Ends when the last one has left. They arrive later.
  Task<> Fire();

  Signal<> OnLoopEndEventReceived, OnImpactEventReceived;
  /// Once for each firing, also when it throws nothing.
  Signal<> OnLastImpactEventReceived;
  Signal<VfxHandler*> OnVfxHandlerCreated;

  void OnDestroyed() override;

  static Vec3 TryToApplyDeviation(Vec3 position, double radius, DeviationAxisArea axis);

 private:
  Task<Element> Take(std::string key);
  Task<> Show(std::string key, Vec3 where);
  Task<> Throw(Flight flight, double seconds, std::shared_ptr<int> left);

  ProjectilePlan plan;
  std::map<std::string, std::vector<Element>> pool;
  CompositeDisposable listening;
  TaskOwner tasks;
};

/// A beam that grows from its origin to its target and then vanishes there. Its picture points up and is 100 long.
class LineSegmentHandler : public Component {
 public:
  static constexpr double Length = 100;

  Vec3 Origin, Target;
  /// Lays the item between two points of the world. Without it they are points of its parent.
  std::function<void(const Element& item, Vec3 from, Vec3 to)> Lay;
  void Show(double time);
};
