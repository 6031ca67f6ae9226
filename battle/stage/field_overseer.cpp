/*
 * Builds a battlefield from the planes of its file and keeps their meshes fitted to the camera.
 * LoadField reads the configuration, rebuilds the planes when the named field isn't the loaded
 * one, and starts the floating effects anew. Each plane gets a view that is filled by Draw, and
 * planes of one name share a material. A callback at the end of the frame asks for a redraw when
 * the camera has changed.
 */
#include "battle/stage/field_overseer.h"

#include <algorithm>
#include <cmath>

#include "battle/stage/configuration.h"

namespace {

struct Configuration {
  std::string FieldAssetId{Constants::UsualField};
  std::vector<std::string> FieldVisualEffectsAssetIds{std::string(Constants::DustVfxKey)};
  FIELDS(FieldAssetId, FieldVisualEffectsAssetIds)
};

constexpr Vec3 PlayerGroup{0, 0, -35}, EnemyGroup{0, 0, 35};

// A plane is drawn in so many parts, which are smaller where it is near.
constexpr int Across = 12, Along = 20;
// Depths are cut off here, which also keeps the ratio far / near in Draw finite.
constexpr double Nearest = 4;

}  // namespace

Vec3 FieldOverseer::AcquireGroupCenterPosition(bool isEnemyGroup) const {
  return isEnemyGroup ? EnemyGroup : PlayerGroup;
}

Task<> FieldOverseer::LoadField(std::string configurationJson) {
  auto configuration = ReadConfiguration<Configuration>(configurationJson);
  if (configuration.FieldAssetId != loadedField) co_await Show(configuration.FieldAssetId);
  co_await LoadFieldVisualEffects(std::move(configuration.FieldVisualEffectsAssetIds));
}

Task<> FieldOverseer::Show(std::string id) {
  auto file = co_await downloads.Await(LoadFieldFile("BattleFields/" + id));
  // Comes after the wait, so the old field stays while the new file is fetched. Without a file
  // loadedField stays empty, and the next LoadField with this id tries again.
  Clear();
  if (!file) co_return;
  loadedField = id;
  std::vector<Task<bool>> pictures;
  for (auto& plane : file->planes) {
    auto view = MeshView::Make(stage.World().Owner(), false);
    auto at = Node::Make(plane.Place);
    at.SetRotation(Turn::Of(plane.Turn));
    stage.World().Show(view, at, plane.Order);
    parts.push_back({view, at, plane.Size});
    // Holds a copy of the part, since a reference into the vector would dangle once it grows.
    view.SetFill([this, part = parts.back()](Mesh& mesh) { Draw(part, mesh); });
    pictures.push_back(view.SetPicture(plane.Picture));

    auto material = std::ranges::find(materials, plane.Name, &FieldMaterial::Name);
    if (material == materials.end()) {
      materials.push_back(std::make_shared<FieldMaterial>(FieldMaterial{plane.Name, {}, plane.Tint}));
      material = materials.end() - 1;
    }
    (*material)->Parts.push_back(view);
    // The first plane of a name gives the colour; the Tint of later ones isn't used.
    view.SetLook({.Tint = (*material)->Main});
  }
  frames += Loop::Main().Every(Phase::End, [this, drawnFor = CameraPose{}]() mutable {
    if (stage.Camera() == drawnFor) return;
    drawnFor = stage.Camera();
    for (auto& part : parts) part.View.Redraw();
  });
  for (auto& picture : pictures) co_await downloads.Await(picture);
}

void FieldOverseer::Clear() {
  frames.Dispose();
  for (auto& part : parts) part.View.Destroy();
  parts.clear();
  materials.clear();
  loadedField.clear();
}

void FieldOverseer::SetActive(bool active) {
  for (auto& part : parts) part.View.SetActive(active);
}

Task<> FieldOverseer::LoadFieldVisualEffects(std::vector<std::string> ids) {
  for (auto& effect : fieldVisualEffects) effect.SetActive(false);
  fieldVisualEffects.clear();
  std::vector<Task<VfxHandler*>> started;
  for (auto& id : ids) started.push_back(effects.TryTriggerVfxAt(id, {}));
  for (auto& task : started) {
    if (auto* effect = co_await std::move(task)) fieldVisualEffects.push_back(effect->Owner());
  }
}

/// Of a plane that goes on behind the viewer only the part before him can be drawn.
void FieldOverseer::Draw(const Part& part, Mesh& mesh) const {
  auto& camera = stage.Camera();
  auto picture = part.View.PictureSize();
  auto depth = [&](double x, double y) {
    return camera.Depth(part.At.ToWorld({(x - 0.5) * part.Size.X, (y - 0.5) * part.Size.Y, 0}));
  };
  for (int column = 0; column <= Across; ++column) {
    double x = static_cast<double>(column) / Across;
    double low = depth(x, 0), high = depth(x, 1);
    // Leaves before the triangles are made, so one column wholly nearer than Nearest hides the
    // plane.
    if (std::max(low, high) <= Nearest) return;
    // From the nearest visible point to the furthest, each step as much further as the one before it.
    bool comesNearer = low > high;
    // With low = 2 and high = 64, near is 4 and far 64. Row 10 of 20 then lies at depth 4 * 16^0.5
    // = 16, so y = 14 / 62, about 0.23.
    double near = std::max(Nearest, std::min(low, high)), far = std::max(low, high);
    for (int row = 0; row <= Along; ++row) {
      // Counts backwards when the upper edge is nearer, so that y grows with the row either way.
      double step = static_cast<double>(comesNearer ? Along - row : row) / Along;
      double at = near * std::pow(far / near, step);
      // A column of equal depth would divide by zero, so its rows are spread evenly.
      double y = std::abs(high - low) < 1e-6 ? static_cast<double>(row) / Along : (at - low) / (high - low);
      mesh.Corners.push_back({.X = static_cast<float>((x - 0.5) * part.Size.X),
                              .Y = static_cast<float>((y - 0.5) * part.Size.Y),
                              .U = static_cast<float>(x * picture.X),
                              .V = static_cast<float>((1 - y) * picture.Y)});
    }
  }
  // Corners lie column by column, 21 in each, so the right neighbour of corner 5 is 26. All 13 *
  // 21 = 273 fit into 16 bits.
  constexpr int Column = Along + 1;
  for (int column = 0; column < Across; ++column) {
    for (int row = 0; row < Along; ++row) {
      auto corner = static_cast<std::uint16_t>(column * Column + row);
      auto next = static_cast<std::uint16_t>(corner + Column);
      for (int one : {+corner, corner + 1, +next, +next, corner + 1, next + 1})
        mesh.Triangles.push_back(static_cast<std::uint16_t>(one));
    }
  }
}
