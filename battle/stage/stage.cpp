/*
 * Builds the two worlds in which a battle is shown, puts items into them and finds points of
 * figures there. Both worlds watch the same camera, and texts go into the second one. Build has to
 * come first, since nearly all other methods reach through the view that it sets. Positions of
 * bones come from the plane on which a figure's picture stands, so they include a step aside that
 * its place does not make.
 */
#include "battle/stage/stage.h"

#include "battle/core/downloads.h"
#include "battle/stage/actor_overseer.h"
#include "battle/stage/combat_text_overseer.h"
#include "battle/stage/skill_motion_overseer.h"
#include "engine/templates.h"

// Neighbours in a row are 20 apart and the back rows are shifted by 10. The players' front row has
// X at -16, 4 and 24, their back row at -26, -6 and 14. Indices 0 to 5 are players, and 6 is the
// first enemy.
const std::vector<Vec3>& Stage::FieldPositions() {
  // The rows are set off a little, so that nobody stands right behind another.
  static const std::vector<Vec3> places{{-16, 0, -25}, {4, 0, -25},  {24, 0, -25}, {-26, 0, -45},
                                        {-6, 0, -45},  {14, 0, -45}, {-24, 0, 25}, {-4, 0, 25},
                                        {16, 0, 25},   {-14, 0, 45}, {6, 0, 45},   {26, 0, 45}};
  return places;
}

void Stage::Build(const Element& layer, const Element& overlayLayer) {
  view = Templates::MakeFile("battle/stage/Stage.qml", layer, true).Get<StageView>();
  for (auto* world : {view->world, view->texts}) world->Watch(cameras.Brain());
  overlay = overlayLayer;
}

void Stage::SetActive(bool active) const {
  for (auto* world : {view->world, view->texts}) world->Owner().SetActive(active);
}

Node Stage::Stand(const Element& item, const Node& on, double scale, Order order) const {
  auto plane = Node::Make({}, on);
  plane.SetLocalScale({scale, scale, scale});
  (order == Texts ? WorldOfTexts() : World()).Show(item, plane, order, true);
  return plane;
}

void Stage::Dismiss(const SpineMecanim& figure) const {
  figure.MecanimController->ClearAllListeners();
  World().Leave(figure.Instance);
  figure.Instance.SetActive(false);
}

Vec3 Stage::PointOf(const MecanimController& figure, Vec2 point) const {
  return World().PlaceOf(figure.Owner()).ToWorld({point.X, point.Y, 0});
}

std::vector<Vec3> Stage::BonesOf(const MecanimController& figure, std::string_view group) const {
  std::vector<Vec3> places;
  for (auto& point : figure.GetBoneFollowersLocalPositions(group)) places.push_back(PointOf(figure, point));
  return places;
}

std::optional<Vec3> Stage::BoneOf(const MecanimController& figure, std::string_view group) const {
  // This check also guards the dereference below, which needs a position to be there.
  if (!figure.TryGetBoneFollower(group)) return std::nullopt;
  return PointOf(figure, *figure.GetBoneFollowersLocalPosition(group));
}

void RegisterStage(Scope& root) {
  root.Scoped<Downloads>();
  root.Scoped<Stage>();
  root.Scoped<Cache>();
  root.Scoped<ActorOverseer>();
  root.Scoped<CameraOverseer>();
  root.Scoped<VisualEffectsOverseer>();
  root.Scoped<FieldOverseer>();
  root.Scoped<CombatTextOverseer>();
  root.Scoped<CockpitOverseer>();
  root.Scoped<SkillMotionOverseer>();
  // Build asks its template for a StageView, so these parts have to be registered before a stage
  // is built.
  Templates::Part<StageView>("BattleStage");
  Templates::Part<WorldView>("World");
  Templates::View<Component>("Battle/DamageText", "battle/stage/DamageText.qml");
  Templates::View<Component>("Battle/ShieldDamageText", "battle/stage/ShieldDamageText.qml");
}
