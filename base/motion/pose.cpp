/*
 * Reads a figure from its file and poses it: bones moved from their rest, and a picture for each
 * slot, drawn into one mesh. `FigurePlan::From` resolves names to indices and checks them, so that
 * `Pose` can use them directly. Changes to bones only mark the pose as unsettled; `Settle`
 * recomputes the stances when `Of` or `Draw` next needs them. It does so in one pass, because a
 * bone stands behind its parent in the list. Poses share a plan and don't change it.
 */
#include "base/motion/pose.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <optional>
#include <utility>

namespace {

constexpr std::size_t MostBones = 4096;

// Turns are mixed as plain numbers, not the short way round: halfway from 350 to 10 is 180.
Joint Mixed(const Joint& a, const Joint& b, double part) {
  return {std::lerp(a.X, b.X, part), std::lerp(a.Y, b.Y, part), std::lerp(a.Turn, b.Turn, part),
          std::lerp(a.ScaleX, b.ScaleX, part), std::lerp(a.ScaleY, b.ScaleY, part)};
}

using Cutout = FigurePlan::Cutout;

/// A rectangle of the texture: x, y, width, height, and the point of it that lies on the bone.
Cutout CutoutOfRegion(const Value& region, double detail) {
  std::array<float, 6> numbers{};
  for (std::size_t i = 0; i < numbers.size(); ++i) numbers[i] = static_cast<float>(region[i].AsNumber());
  auto [x, y, width, height, jointX, jointY] = numbers;
  // Texture pixels to a unit: with a detail of 2, a region 100 pixels wide is 50 units wide.
  auto scale = static_cast<float>(1 / detail);
  Cutout cutout{.Triangles = {0, 1, 2, 2, 1, 3}};
  for (auto [right, down] : {std::pair(0.f, 0.f), {width, 0.f}, {0.f, height}, {width, height}}) {
    auto first = static_cast<std::uint16_t>(cutout.Pulls.size());
    cutout.Corners.push_back({x + right, y + down, first, 1});
    // The joint counts from the region's upper left corner, and y is turned round to point
    // upwards. With the joint at 50 and a detail of 2, the left edge lies at -25.
    cutout.Pulls.push_back({Cutout::Own, (right - jointX) * scale, (jointY - down) * scale, 1});
  }
  return cutout;
}

/// Corners of the texture, each with the bones that pull it. None when it names a bone or a corner that isn't there.
std::optional<Cutout> CutoutOfMesh(const Value& mesh, std::size_t bones) {
  constexpr std::size_t NumbersOfPull = 4;
  Cutout cutout;
  for (auto& corner : mesh["corners"].Items()) {
    auto at = [&](std::size_t place) { return static_cast<float>(corner[place].AsNumber()); };
    auto first = cutout.Pulls.size();
    // After the two texture coordinates come groups of bone, x, y and weight: ten numbers make two
    // pulls. An incomplete group at the end is ignored.
    for (std::size_t i = 2; i + NumbersOfPull <= corner.Items().size(); i += NumbersOfPull) {
      auto bone = corner[i].AsWhole();
      // `Draw` indexes the stances with this number unchecked, so a bad one has to be refused
      // here.
      if (bone < 0 || bone >= static_cast<std::int64_t>(bones)) return std::nullopt;
      cutout.Pulls.push_back({static_cast<int>(bone), at(i + 1), at(i + 2), at(i + 3)});
    }
    // The place of a corner's first pull is stored in 16 bits.
    if (cutout.Pulls.size() > Mesh::MostCorners) return std::nullopt;
    cutout.Corners.push_back(
        {at(0), at(1), static_cast<std::uint16_t>(first), static_cast<std::uint16_t>(cutout.Pulls.size() - first)});
  }
  for (auto& corner : mesh["triangles"].Items()) {
    auto place = corner.AsWhole();
    if (place < 0 || place >= std::ssize(cutout.Corners)) return std::nullopt;
    cutout.Triangles.push_back(static_cast<std::uint16_t>(place));
  }
  // Drops the corners of an unfinished last triangle: 8 become 6.
  cutout.Triangles.resize(cutout.Triangles.size() / 3 * 3);
  return cutout;
}

int Find(const std::unordered_map<std::string, int>& places, std::string_view name) {
  auto found = places.find(std::string(name));
  return found == places.end() ? -1 : found->second;
}

}  // namespace

// Puts a joint into this stance: its place goes through the whole transform, its turn and scale
// are multiplied in from the right. A turn of 90 degrees sends the joint's x axis along the y axis
// of its parent.
Stance Stance::operator()(const Joint& joint) const {
  double angle = joint.Turn * std::numbers::pi / 180, sin = std::sin(angle), cos = std::cos(angle);
  double xx = cos * joint.ScaleX, xy = -sin * joint.ScaleY, yx = sin * joint.ScaleX, yy = cos * joint.ScaleY;
  auto place = (*this)(joint.X, joint.Y);
  return {XX * xx + XY * yx, XX * xy + XY * yy, YX * xx + YY * yx, YX * xy + YY * yy, place.X, place.Y};
}

Vec2 Stance::Inside(Vec2 point) const {
  double area = XX * YY - XY * YX;
  // A scale of 0 flattens the stance, and there is no way back from it; the result is then the
  // origin.
  if (area == 0) return {};
  double x = point.X - X, y = point.Y - Y;
  return {(YY * x - XY * y) / area, (XX * y - YX * x) / area};
}

std::expected<FigurePlan, std::string> FigurePlan::From(const Value& file) {
  auto& bones = file["bones"].Items();
  if (bones.empty() || bones.size() > MostBones) return std::unexpected("it has no bones, or too many");
  FigurePlan plan{.Texture = file["texture"].AsText()};
  for (auto& bone : bones) {
    auto& name = bone["name"].AsText();
    auto& parent = bone["parent"].AsText();
    // Names are added after this check, so a bone can't hang from itself or in a circle either,
    // and `Settle` finds each parent done.
    if (!parent.empty() && !plan.BoneByName.contains(parent)) {
      return std::unexpected("the bone " + name + " hangs from " + parent + ", which does not come before it");
    }
    double scale = bone.Has("scale") ? bone["scale"].AsNumber() : 1;
    // Of two bones with one name, the first is the one found by it; both stay in the list.
    plan.BoneByName.emplace(name, static_cast<int>(plan.Bones.size()));
    plan.Bones.push_back({name,
                          plan.FindBone(parent),
                          {bone["x"].AsNumber(), bone["y"].AsNumber(), bone["turn"].AsNumber(), scale, scale}});
  }

  // The empty name stands for no picture, in slots and in skins.
  std::map<std::string, int, std::less<>> cutouts{{"", Nothing}};
  auto add = [&](const std::string& name, std::optional<Cutout> cutout) {
    // A refused mesh is no error: its name stays unknown, and whatever refers to it is passed
    // over.
    if (!cutout) return;
    cutouts[name] = static_cast<int>(plan.Cutouts.size());
    plan.Cutouts.push_back(std::move(*cutout));
  };
  double detail = file["detail"].AsNumber() > 0 ? file["detail"].AsNumber() : 1;
  for (auto& [name, region] : file["regions"].Members()) add(name, CutoutOfRegion(region, detail));
  // Comes after the regions, so a mesh takes the place of a region with the same name.
  for (auto& [name, mesh] : file["meshes"].Members()) add(name, CutoutOfMesh(mesh, bones.size()));

  for (auto& slot : file["slots"].Items()) {
    int bone = plan.FindBone(slot["bone"].AsText());
    // A slot needs its bone to be drawn, so this fails the whole file, while unknown pictures are
    // left out.
    if (bone < 0) return std::unexpected("the slot " + slot["name"].AsText() + " has no bone");
    Slot next{.Name = slot["name"].AsText(), .Bone = bone, .Pictures = {{"", Nothing}}, .AtRest = Nothing};
    for (auto& picture : slot["pictures"].Items()) {
      auto found = cutouts.find(picture.AsText());
      if (found != cutouts.end()) next.Pictures.insert(*found);
    }
    // The first picture listed is the one at rest; if it is unknown, the slot starts empty.
    auto first = next.Pictures.find(slot["pictures"][0].AsText());
    if (first != next.Pictures.end()) next.AtRest = first->second;
    plan.SlotByName.emplace(next.Name, static_cast<int>(plan.Slots.size()));
    plan.Slots.push_back(std::move(next));
  }
  for (auto& [name, skin] : file["skins"].Members()) {
    auto& changes = plan.Skins[name];
    for (auto& [slot, picture] : skin.Members()) {
      auto found = cutouts.find(picture.AsText());
      // A skin may give a slot any cutout of the figure, also one that the slot doesn't list.
      if (plan.SlotByName.contains(slot) && found != cutouts.end()) changes[plan.FindSlot(slot)] = found->second;
    }
  }
  return plan;
}

int FigurePlan::FindBone(std::string_view name) const { return Find(BoneByName, name); }
int FigurePlan::FindSlot(std::string_view name) const { return Find(SlotByName, name); }

Pose::Pose(std::shared_ptr<const FigurePlan> given)
    : plan(std::move(given)), moved(plan->Bones.size()), stances(plan->Bones.size()) {
  // `shown` runs parallel to the slots of the plan, as `moved` and `stances` do to its bones; the
  // other methods index them alike.
  for (auto& slot : plan->Slots) shown.push_back({slot.AtRest});
}

void Pose::Rest() {
  std::ranges::fill(moved, Joint{});
  // Pictures set by `Show` or `SetSkin` stay, and so does the alpha; only those that `Write` set
  // go.
  for (auto& slot : shown) slot.written.reset();
  isSettled = false;
}

bool Pose::Write(std::string_view path, const Value& value) {
  // The last dot counts, so names may contain dots: "arm.left.turn" is the turn of "arm.left".
  auto dot = path.rfind('.');
  if (dot == path.npos) return false;
  auto owner = path.substr(0, dot), field = path.substr(dot + 1);
  if (field == "shows") {
    // No value leaves the picture as it is, and the answer only tells whether the slot exists. An
    // empty text, in contrast, empties the slot.
    if (value.IsNothing()) return plan->FindSlot(owner) >= 0;
    auto found = Find(owner, value.AsText());
    if (found) shown[found->first].written = found->second;
    return found.has_value();
  }
  if (field == "alpha") {
    int slot = plan->FindSlot(owner);
    // Alpha has no part in the stances, so the pose stays settled.
    if (slot >= 0) shown[static_cast<std::size_t>(slot)].alpha = value.AsNumber();
    return slot >= 0;
  }
  constexpr std::pair<std::string_view, double Joint::*> Fields[] = {{"turn", &Joint::Turn},
                                                                     {"x", &Joint::X},
                                                                     {"y", &Joint::Y},
                                                                     {"scaleX", &Joint::ScaleX},
                                                                     {"scaleY", &Joint::ScaleY}};
  auto found = std::ranges::find(Fields, field, [](auto& one) { return one.first; });
  int bone = plan->FindBone(owner);
  if (found == std::end(Fields) || bone < 0) return false;
  // Stored as a change to the rest pose, not as the final value: `Settle` adds places and turns
  // and multiplies scales.
  moved[static_cast<std::size_t>(bone)].*found->second = value.AsNumber();
  isSettled = false;
  return true;
}

std::optional<std::pair<std::size_t, int>> Pose::Find(std::string_view slot, std::string_view picture) const {
  int place = plan->FindSlot(slot);
  if (place < 0) return std::nullopt;
  auto& pictures = plan->Slots[static_cast<std::size_t>(place)].Pictures;
  auto found = pictures.find(picture);
  // Not found differs from a found `Nothing`, which is the valid answer for the empty name.
  if (found == pictures.end()) return std::nullopt;
  return std::pair(static_cast<std::size_t>(place), found->second);
}

bool Pose::Show(std::string_view slot, std::string_view picture) {
  auto found = Find(slot, picture);
  // Doesn't show while a written picture covers it.
  if (found) shown[found->first].cutout = found->second;
  return found.has_value();
}

bool Pose::SetSkin(std::string_view name) {
  auto skin = plan->Skins.find(name);
  if (skin == plan->Skins.end()) return false;
  for (std::size_t i = 0; i < shown.size(); ++i) {
    auto changed = skin->second.find(static_cast<int>(i));
    // Replaces the whole entry: slots that the skin leaves out go back to their picture at rest,
    // so nothing of an earlier skin remains, and the written picture is dropped too.
    shown[i] = {changed == skin->second.end() ? plan->Slots[i].AtRest : changed->second};
  }
  return true;
}

void Pose::StayBehind(const Joints& earlier, double part) {
  // A part of 0 keeps the pose, 1 gives the earlier one. Bones beyond the shorter list keep their
  // moves.
  for (std::size_t i = 0; i < std::min(moved.size(), earlier.size()); ++i) moved[i] = Mixed(moved[i], earlier[i], part);
  isSettled = false;
}

void Pose::Move(int bone, const Joint& joint) {
  // Throws on a bone outside the list, where a plain index would write past its end.
  moved.at(static_cast<std::size_t>(bone)) = joint;
  isSettled = false;
}

void Pose::Settle() const {
  // Marks the pose as settled and leaves if it already was. Const methods come through here and
  // write the stances, so threads must not share a pose without a lock.
  if (std::exchange(isSettled, true)) return;
  for (std::size_t i = 0; i < moved.size(); ++i) {
    auto& [name, parent, rest] = plan->Bones[i];
    auto& by = moved[i];
    // A rest turn of 30 moved by 15 gives 45; a rest scale of 2 moved by 0.5 gives 1.
    Joint now{rest.X + by.X, rest.Y + by.Y, rest.Turn + by.Turn, rest.ScaleX * by.ScaleX, rest.ScaleY * by.ScaleY};
    // The parent's stance is already the new one, as it has the lower index. Bones without a
    // parent start from the default stance.
    stances[i] = (parent < 0 ? Stance{} : stances[static_cast<std::size_t>(parent)])(now);
  }
}

const Stance& Pose::Of(int bone) const {
  Settle();
  // The reference looks into the pose: after a later change and settling it shows the new stance,
  // so copy what must last.
  return stances.at(static_cast<std::size_t>(bone));
}

void Pose::Draw(Mesh& mesh) const {
  Settle();
  // Slots go into the mesh in the order of the plan.
  for (std::size_t i = 0; i < shown.size(); ++i) {
    auto& [own, alpha, written] = shown[i];
    auto number = written.value_or(own);
    if (number == FigurePlan::Nothing || alpha <= 0) continue;
    auto& cutout = plan->Cutouts[static_cast<std::size_t>(number)];
    auto first = mesh.Corners.size();
    // Stops before a cutout that doesn't fit, so none is cut in half; the slots after it are left
    // out as well.
    if (first + cutout.Corners.size() > Mesh::MostCorners) return;
    // The colours are premultiplied, so fading scales all four channels alike. Alpha above 1
    // counts as 1.
    auto part = static_cast<std::uint8_t>(std::lround(std::min(alpha, 1.0) * 255));
    auto& bone = stances[static_cast<std::size_t>(plan->Slots[i].Bone)];
    for (auto& corner : cutout.Corners) {
      Vec2 place;
      for (auto pull = cutout.Pulls.begin() + corner.First; pull != cutout.Pulls.begin() + corner.First + corner.Count;
           ++pull) {
        // `Own` stands for the bone of the slot being drawn, so one region can serve slots on
        // different bones.
        auto& stance = pull->Bone == FigurePlan::Cutout::Own ? bone : stances[static_cast<std::size_t>(pull->Bone)];
        // A weighted sum of where each bone would put the corner: 0 at weight 0.75 and 40 at 0.25
        // give 10. Weights are used as authored; if they add up to less than 1, the corner is
        // drawn towards the origin.
        place = place + stance(pull->X, pull->Y) * pull->Weight;
      }
      mesh.Corners.push_back(
          {static_cast<float>(place.X), static_cast<float>(place.Y), corner.U, corner.V, {part, part, part, part}});
    }
    // A cutout counts its corners from 0, so they are shifted behind those already in the mesh.
    for (auto corner : cutout.Triangles) mesh.Triangles.push_back(static_cast<std::uint16_t>(first + corner));
  }
}
