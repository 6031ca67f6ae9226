#include "battle/stage/camera_rig.h"

#include "battle/core/constants.h"

namespace {

// Where the standing cameras stand and what is in the middle of their view. Players stand at low z.
struct View {
  CameraTypes type;
  Vec3 place, target;
  Vec3 higher{};  // by that for large models, whose heads end below the glass
};
constexpr View Standpoints[] = {
    {CameraTypes::Field, {-24, 32, -112}, {0, 7, 0}},
    {CameraTypes::PlayerGroup, {12, 20, -98}, {0, 8, -30}},
    {CameraTypes::EnemyGroup, {-10, 20, -27}, {0, 9, 36}, {0, 5, 0}},
    {CameraTypes::GroupFraming, {-22, 26, -110}, {}},
};
constexpr View Calm{CameraTypes::Field, {0, 46, -132}, {0, 3, 0}};
constexpr double Further = 1.3;                       // for large models
constexpr double InARow = 0.62, WithLargeOnes = 1.3;  // parts of the distance from which all of a group is seen

// The focus cameras look past a shoulder at what is going on.
constexpr Vec3 Shoulder{12, 10, -Constants::CameraFocusDistance}, AtTheTarget{11, 10, -Constants::CameraFocusDistance};
constexpr Vec3 Chest{0, 10, 0};
// From there a large one is seen whole, also who only stands beside.
constexpr Vec3 BesideLargeOnes{15, 16, -80}, LargeChest{0, 16, 0};

std::shared_ptr<Camera> Standing(CameraBrain& brain, const View& view, double distance = 1) {
  auto camera = brain.Add(LayerOrder().CameraInactive);
  camera->Place.SetPosition(view.target + (view.place - view.target) * distance);
  camera->Place.SetRotation(Turn::Towards(view.target - view.place));
  return camera;
}

std::shared_ptr<Camera> Following(CameraBrain& brain, const Node& follow, const Node& lookAt, Vec3 offset) {
  auto camera = brain.Add(LayerOrder().CameraInactive);
  camera->Follow = follow;
  camera->FollowOffset = offset;
  camera->LookAt = lookAt;
  return camera;
}

}  // namespace

const CameraNoise CameraRig::ShakeNoise{{{7.3, {0.5, 0.2, 0}, {0.5, 0, 0}}, {11.9, {0.15, 0.45, 0}, {0, 0.4, 0.6}}}};
const CameraNoise CameraRig::WobbleNoise{{{1.1, {0.9, 0.2, 0}, {0, 0.6, 1}}, {1.7, {0.2, 0.7, 0}, {0.7, 0, 0.4}}}};

CameraRig::CameraRig(CameraBrain& brain) : FieldCamera(Standing(brain, Calm)) {
  for (auto& view : Standpoints) {
    View further{view.type, view.place + view.higher, view.target + view.higher};
    (*this)[view.type] = {Standing(brain, view), Standing(brain, further, Further)};
  }
  auto& [framing, framingLarge] = (*this)[CameraTypes::GroupFraming];
  framing->Group = framingLarge->Group = TargetGroup;
  framing->GroupDistance = InARow;
  framingLarge->GroupDistance = WithLargeOnes;

  auto besideLargeOnes = [&](const Node& node, const Node& lookAt) {
    return Following(brain, node, Node::Make(LargeChest, lookAt), BesideLargeOnes);
  };
  (*this)[CameraTypes::Focus] = {Following(brain, CameraFollow, CameraLookAt, Shoulder),
                                 besideLargeOnes(CameraFollow, CameraLookAt)};
  (*this)[CameraTypes::TargetFocus] = {
      Following(brain, CameraFocusLookAt, Node::Make(Chest, CameraFocusLookAt), AtTheTarget),
      besideLargeOnes(CameraFocusLookAt, CameraFocusLookAt)};
}
