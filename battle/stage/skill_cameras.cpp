// What the camera shows of a skill, and the places at which a skill aims.

#include "battle/core/geometry.h"
#include "battle/stage/skill_motion_overseer.h"

namespace {

// Friends are seen in front of their own side.
constexpr Vec3 PastFriends{0, 8, 125};
// The view goes to an opponent's chest, so that whoever acts right before it keeps her head in the picture.
constexpr Vec3 Chest{0, 8, 0};
// Counted in beats and multiplied by the metronome's interval where it is used, so camera moves
// follow the battle's tempo: an interval of 0.6 gives a blend of 0.3.
constexpr double BlendBeats = 0.5;
constexpr int MostFramed = 3;
constexpr double HeadRoom = 0.06;  // below a boss's bar, for each unit of the distance at which the camera looks
constexpr double Framed = 26, FramedBelowGiants = 50;  // from how high
constexpr double AwayFromHome = 3;                     // whoever stands so far from her place has left it

// A way shorter than 1e-5 has no direction and yields the zero vector. That keeps a skill aimed at
// the actor's own place from dividing by zero.
Vec3 Direction(Vec3 way) {
  double length = way.Length();
  return length > 1e-5 ? way * (1 / length) : Vec3{};
}

std::vector<Vec3> PlacesOf(const std::vector<SharedActor>& actors) {
  std::vector<Vec3> places;
  for (auto& actor : actors) places.push_back(actor.Place.Position());
  return places;
}

}  // namespace

// Gives the place assigned to the actor's slot, not where she stands just now, so somebody in
// mid-leap is still aimed at where she belongs. A negative index becomes a huge number in the
// cast, fails the bound check and falls back on her current place like an index past the end.
Vec3 SkillMotionOverseer::FieldPosition(const SharedActor& actor) const {
  auto& slots = model.ActorFieldPositions;
  auto slot = static_cast<std::size_t>(actor.FieldIndex);
  return slot < slots.size() ? slots[slot] : actor.Place.Position();
}

Vec3 SkillMotionOverseer::AcquireMecanimDamagePoint(const SharedActor& actor) const {
  return stage.BoneOf(actor.Mecanim(), MecanimController::DamageBoneFollowerKey).value_or(actor.Place.Position());
}

// Unlike AcquireMecanimDamagePoint this has no fallback: without the bone it returns nothing, and
// the callers then leave the camera's Y offset as it was.
opt<double> SkillMotionOverseer::HeightBand(const SharedActor& actor) const {
  auto point = stage.BoneOf(actor.Mecanim(), MecanimController::DamageBoneFollowerKey);
  return point ? std::optional(CalculateFocusCameraYOffset(point->Y)) : std::nullopt;
}

// Works in two steps: it blends to a view of the actor and waits for it, then sets the points for
// the focus on the target, with cuts configured instead of blends. ProcessSkillVfxEvent later
// moves on to the targets through TransitionToTargetFocusCamera.
Task<> SkillMotionOverseer::TransitionToFocusCamera(SkillUse use) {
  auto& actor = use->Actor;
  effects.SetInvolved({&actor.Mecanim()});
  if (auto height = HeightBand(actor)) camera.SetCameraFocusYOffset(*height);
  camera.SetCameraFocusDistance(-actor.CameraFocusDistance);
  camera.TryDisableActionCamera();
  // Follow and look stay detached while the points below are set, and the blend is a cut until
  // they are attached again. The timed blend is configured only after that, right before the
  // transition.
  camera.DetatchFollowAndLook();
  camera.ConfigureCutBlendCamera();

  auto from = actor.Place.Position(), to = use->TargetPosition;
  auto ahead = Direction(to - from);
  double distance = (to - from).Length();
  camera.SetFollowTarget(actor.Place);
  camera.SetFollowPosition(from);
  camera.SetFollowStaticPosition(from);
  camera.SetLookAtStaticPosition(to);
  bool staysWithFriends = use->IsTargetFriendly || use->IsTargetSelf;
  // An enemy's look-at point lies behind her, mirrored away from the target: from X = 10 towards a
  // target at X = -10, ahead is -1 and distance 20, which gives 10 + 20 = 30. Skills on friends or
  // oneself use a fixed offset, since from and to may coincide there.
  auto lookAt = staysWithFriends ? from + PastFriends : use->IsEnemyActor ? from - ahead * distance : to + Chest;
  // Raises the view by a share of the whole looking distance: with 20 units to the look-at point
  // and a focus distance of 50 it is 0.06 * 70 = 4.2.
  if (use->IsEnemyActor && model.HasBoss())
    lookAt.Y += HeadRoom * ((lookAt - from).Length() + actor.CameraFocusDistance);
  camera.SetLookAtPosition(lookAt);
  // The camera stands on the side from which a student doesn't hide her target, and an enemy is in the middle.
  camera.SetCameraFocusSide(use->IsEnemyActor ? from.X - lookAt.X : lookAt.X - from.X);
  camera.SetCameraOffset(use->IsEnemyActor && model.HasLargeScaleMecanim);
  camera.ReattachFollowAndLook();
  camera.ConfigureBlendCamera(BlendBeats * metronome.Interval());
  camera.TransitionTo(CameraTypes::Focus);
  co_await camera.AwaitCameraTransition();

  camera.ConfigureCutBlendCamera();
  camera.SetFocusLookAtPosition(use->IsTargetFriendly ? actor.Place.Position() : to);
  // For a student this comes back to her own place, for example 10 - 20 = -10. For an enemy at 10
  // striking at -10 it lies as far beyond the target, at -30.
  camera.SetFocusFollowPosition(use->IsEnemyActor ? to + ahead * distance : to - ahead * distance);
  if (!use->ExtraSkillAssetId.empty()) co_return;  // that shows label and camera itself
  // The label joins the tasks instead of being awaited, so the motion goes on while the skill
  // can't be over before the label is.
  if (use->ShowSkillLabel) use->Tasks.push_back(use->ShowSkillLabel(*use));
  co_await camera.TryEnableActionCamera(use->CameraAssetId, use->IsEnemyActor, false);
}

Task<> SkillMotionOverseer::TransitionToTargetFocusCamera(SkillUse use) {
  std::vector<const MecanimController*> involved;
  // Who throws something from afar may stand in the way like all others.
  bool isThere = (use->Actor.Place.Position() - use->ActorTruePosition).Length() > AwayFromHome;
  if (isThere || use->IsTargetFriendly || use->IsTargetSelf) involved.push_back(&use->Actor.Mecanim());
  for (auto& target : use->Targets) involved.push_back(&target.Mecanim());
  effects.SetInvolved(std::move(involved));
  // Comes after SetInvolved, so the involved figures are updated even when the action camera keeps
  // the picture. It also guards the call of front() below.
  if (camera.HasActionCamera() || use->Targets.empty()) co_return;  // its own camera shows the skill
  auto type = AcquireTargetFocusCameraType(*use);
  // What a giant does to students is seen from so near that he leaves the picture.
  bool showsStudents = type == CameraTypes::GroupFraming && use->IsEnemyActor && !use->IsEnemyIsTarget;
  camera.SetFramingHeight(model.HasLargeScaleMecanim && showsStudents ? FramedBelowGiants : Framed);
  // The offset applies when a target is a giant. It also applies when a giant is on the field, the
  // view isn't the near one of struck students, and there are several targets or the targets are
  // enemies.
  camera.SetCameraOffset(use->HasLargeScaleMecanimTarget || (model.HasLargeScaleMecanim && !showsStudents &&
                                                             (use->Targets.size() > 1 || use->IsEnemyIsTarget)));
  auto& first = use->Targets.front();
  if (auto height = HeightBand(first)) camera.SetCameraTargetFocusYOffset(*height);
  camera.SetCameraTargetFocusDistance(-first.CameraFocusDistance);
  camera.SetCameraTargetFocusSide(use->IsEnemyActor ? -1 : 1);  // who strikes stands to the left of whom she strikes
  if (type == CameraTypes::GroupFraming) {
    camera.ClearTargetGroup();
    for (auto& target : use->Targets) camera.AddToTargetGroup(target.Place);
  }
  camera.ConfigureBlendCamera(BlendBeats * metronome.Interval());
  camera.TransitionTo(type);
  co_await camera.AwaitCameraTransition();
}

// The effect's own kind of target decides first; only None falls through to the count. Then three
// opponents are framed as a group, four switch to the camera of their whole side, and a single one
// gets TargetFocus. Centroid ignores that limit and frames even five.
CameraTypes SkillMotionOverseer::AcquireTargetFocusCameraType(const SkillData& use) {
  auto count = static_cast<int>(use.Targets.size());
  auto otherSide = use.IsEnemyActor ? CameraTypes::PlayerGroup : CameraTypes::EnemyGroup;
  switch (use.Target()) {
    case VfxTargetTypes::Centroid: return count < 2 ? CameraTypes::TargetFocus : CameraTypes::GroupFraming;
    case VfxTargetTypes::FieldCenter: return CameraTypes::Field;
    case VfxTargetTypes::GroupCenter:
    case VfxTargetTypes::FrontLine:
    case VfxTargetTypes::BackLine: return otherSide;
    case VfxTargetTypes::None: break;
  }
  if (use.IsTargetFriendly) return use.IsEnemyIsTarget ? CameraTypes::EnemyGroup : CameraTypes::PlayerGroup;
  if (count > MostFramed) return otherSide;
  return count < 2 ? CameraTypes::TargetFocus : CameraTypes::GroupFraming;
}

// Works on assigned places, so the aim doesn't shift when a target has leapt away. Without targets
// it is the actor's own position. None shares the centroid here, whereas TryAcquireVfxPosition
// returns nothing for it.
Vec3 SkillMotionOverseer::CalculateFocusTarget(const VfxHandler* effect, Vec3 actorPosition,
                                               const std::vector<SharedActor>& targets, bool isEnemyIsTarget) const {
  if (targets.empty()) return actorPosition;
  auto first = FieldPosition(targets.front());
  if (!effect) return first;
  std::vector<Vec3> places;
  for (auto& target : targets) places.push_back(FieldPosition(target));
  switch (effect->Settings().Target) {
    case VfxTargetTypes::FieldCenter: return field.AcquireFieldCenterPosition();
    case VfxTargetTypes::GroupCenter: return field.AcquireGroupCenterPosition(isEnemyIsTarget);
    case VfxTargetTypes::None:
    case VfxTargetTypes::Centroid: return CalculateFiniteCentroid(places);
    default: return first;  // an effect for a row
  }
}

// Nothing means that the effect has no common place and the caller must choose:
// CalculateTargetsPositions keeps one point for each target, ProcessAreaVfx takes the centroid.
std::optional<Vec3> SkillMotionOverseer::TryAcquireVfxPosition(const VfxHandler& effect,
                                                               const std::vector<Vec3>& positions,
                                                               bool isEnemyIsTarget) const {
  switch (effect.Settings().Target) {
    case VfxTargetTypes::FieldCenter: return field.AcquireFieldCenterPosition();
    case VfxTargetTypes::GroupCenter: return field.AcquireGroupCenterPosition(isEnemyIsTarget);
    case VfxTargetTypes::Centroid: return CalculateFiniteCentroid(positions);
    default: return std::nullopt;
  }
}

std::vector<Vec3> SkillMotionOverseer::CalculateTargetsPositions(const VfxHandler* effect,
                                                                 const std::vector<SharedActor>& targets,
                                                                 bool isEnemyIsTarget) const {
  if (!effect) return PlacesOf(targets);
  auto& emitter = effect->Settings().ProjectileEmitter;
  // Deviation in the XY plane marks shots that strike bodies, so these aim at the damage bone.
  // Others aim at the place where the target stands.
  bool strikesBodies = emitter && emitter->DeviationAxis == DeviationAxisArea::XY;
  std::vector<Vec3> points;
  for (auto& target : targets)
    points.push_back(strikesBodies ? AcquireMecanimDamagePoint(target) : target.Place.Position());
  // A common place replaces the whole list: targets at X = 10, 20 and 30 with Centroid leave one
  // point at 20. The Y offset is applied after this, so that it is added once to the final point
  // and not also to those it was computed from.
  if (auto one = TryAcquireVfxPosition(*effect, points, isEnemyIsTarget)) points = {*one};
  for (auto& point : points) point = VisualEffectsOverseer::AcquireYOffsetedPosition(*effect, point);
  return points;
}
