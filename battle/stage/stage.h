#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "app/camera_manager.h"
#include "assets/figures/mecanim_controller.h"
#include "battle/core/constants.h"
#include "engine/world.h"

struct SpineMecanim;

/// The items of the stage's template.
struct StageView : Component {
  WorldView* world;
  WorldView* texts;  // the same world once more, in front of the face that looks in
  Element lens;      // darkens the edges of the picture
  Element fade;      // covers the world while the cameras change
  Element backdrop;  // stands in its place behind the result
  Element cockpitBackground, damageLight, healLight, cockpitResultLayer, minimizedCockpit;
  std::vector<Element> cockpit;  // the panels of the cockpit view
  FIELDS(world, texts, lens, fade, backdrop, cockpitBackground, damageLight, healLight, cockpitResultLayer,
         minimizedCockpit, cockpit)
};

/// What a battle stands on: a world that its cameras see, and a layer for what covers the whole screen. Students stand
/// at low z with their backs to the viewer, enemies behind them at high z; the ground lies at y = 0.
class Stage {
 public:
  /// What stands in front of what, in the world.
  enum Order { OnTheField, Effects, Texts };
  /// Units of the world for one of an effect, or of a figure at the usual scale.
  static constexpr double FigureUnit = 20.0 / 1300;
  /// Of a text's template, whose letters are larger than they seem, so that they stay sharp.
  static constexpr double TextUnit = FigureUnit * 2.5;
  static constexpr double ScaleOf(double mecanimScale) { return FigureUnit * mecanimScale / Constants::MecanimScale; }

  /// The twelve places: players and then enemies, each with the front row first.
  static const std::vector<Vec3>& FieldPositions();

  /// The HUD comes between the two layers.
  void Build(const Element& layer, const Element& overlayLayer);
  /// Hides the world with all that stands in it, for the result.
  void SetActive(bool active) const;

  const StageView& View() const { return *view; }
  WorldView& World() const { return *view->world; }
  WorldView& WorldOfTexts() const { return *view->texts; }
  /// What the live camera sees.
  const CameraPose& Camera() const { return cameras.Brain().Pose(); }
  const Element& Overlay() const { return overlay; }
  /// While an extra skill has the whole screen, the HUD takes no touches.
  Property<bool> IsScreenTaken;

  /// Lets an item stand upright on a node of its own, which rides on the given one.
  Node Stand(const Element& item, const Node& on, double scale, Order order) const;
  /// Takes a figure off the field, and from whoever listens to it: a skill that does so holds it, and it would never go
  /// back to its pool.
  void Dismiss(const SpineMecanim& figure) const;
  /// Where a point of somebody's figure is in the world.
  Vec3 PointOf(const MecanimController& figure, Vec2 point) const;
  /// Her bones of a group, or of the one that serves in its place. None when she has neither.
  std::vector<Vec3> BonesOf(const MecanimController& figure, std::string_view group) const;
  /// The first bone of a group, if she has that very group.
  std::optional<Vec3> BoneOf(const MecanimController& figure, std::string_view group) const;

 private:
  ICameraManager& cameras = Given();
  StageView* view{};
  Element overlay;
};

void RegisterStage(Scope& root);
