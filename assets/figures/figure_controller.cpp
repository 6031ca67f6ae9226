/*
 * Shows a figure and keeps its pose moving, with a short glide from one clip to the next. In the
 * Pose phase time is gathered and, if something is due, spent in a Step; in the Layout phase
 * carried items are moved and the view is redrawn, but only if no time is left waiting. Loose
 * parts are laid over the pose last and taken back before the next step. The rest answers where
 * bones are and hangs other items on them.
 */
#include "assets/figures/figure_controller.h"

#include <algorithm>

#include "base/loop.h"
#include "base/motion/moves.h"
#include "engine/drawing.h"

namespace {

constexpr double GlideSeconds = 0.18;

constexpr double UntilAtEase = 5;  // seconds of a clip after which it only repeats itself

}  // namespace

FigureController::FigureController(FigureFilePtr given, std::string_view fallbackKey)
    : file(std::move(given)),
      fallbackKey(fallbackKey),
      pose(std::shared_ptr<const FigurePlan>(file, &file->Plan)),
      loose(file->Loose) {}

void FigureController::OnMade() {
  view = MeshView(Owner());
  view.SetExtent(file->Extent);
  view.SetFill([this](Mesh& mesh) { pose.Draw(mesh); });
  ready = view.SetPicture(file->Plan.Texture);
}

void FigureController::OnShown() {
  auto& loop = Loop::Main();
  loose.TakeBack(pose);
  loose.Settle();
  Move(0);
  loose.Step(pose, 0);
  // Showing starts without a glide, or the figure would slide in from the pose it had when it was
  // hidden.
  begins = false;
  glided = 1;
  clipTime = waited = 0;
  stepping += loop.Every(Phase::Pose, [this] {
    waited += Loop::Main().Delta();
    // Handing over the time also sets waited to zero, which tells the Layout phase to redraw.
    // Three frames of 0.02 with only the last one due give a single Step of 0.06.
    if (IsDue()) Step(std::exchange(waited, 0));
  });
  stepping += loop.Every(Phase::Layout, [this] {
    if (waited > 0) return;
    MoveCarried();
    view.Redraw();
  });
}

void FigureController::OnHidden() {
  stepping.Dispose();
  tween.Kill();
}

// Once a clip has run for 5 seconds and nothing drifts, the figure stands still and costs no more
// redraws.
bool FigureController::IsDue() const { return begins || clipTime < UntilAtEase || DriftsNow(); }

void FigureController::Move(double seconds) {
  // While synchronizeAlpha is on, each step sets the opacity anew, over whatever a fade has
  // reached.
  if (synchronizeAlpha) SetSkeletonAlpha(alpha);
  Animate(seconds);
}

void FigureController::Step(double seconds) {
  auto alive = Hold();  // a cue may take this figure away
  // Must precede the copy below, or the sway of loose parts would count as part of the pose and
  // add up.
  loose.TakeBack(pose);
  before = pose.Moved();
  Move(seconds);
  clipTime += seconds;
  if (std::exchange(begins, false)) {
    // The pose from before the move is what the glide departs from; after Move it is no longer in
    // pose.
    left = before;
    glided = clipTime = 0;
  }
  glided = std::min(1.0, glided + seconds / GlideSeconds);
  // After 0.09 of the 0.18 seconds glided is 0.5, and the pose still lags half the way behind.
  if (glided < 1) pose.StayBehind(left, 1 - Eased(Ease::InOutSine, glided));
  loose.Step(pose, seconds);
}

void FigureController::SetSkeletonAlpha(double value) { view.SetOpacity(value); }

Tween FigureController::DOSkeletonAlpha(double endValue, double duration) {
  return tween = FadeTo(view, endValue, duration);
}

const FigureFile::FollowerGroup* FigureController::FindGroup(std::string_view key, std::string_view defaultKey) const {
  // The wanted key goes first, then the default. Passing the same key twice, as
  // TryGetBoneFollowers does, means no fallback.
  for (auto wanted : {key, defaultKey}) {
    auto group = std::ranges::find(file->Followers, wanted, &FigureFile::FollowerGroup::Key);
    if (group != file->Followers.end()) return &*group;
  }
  return nullptr;
}

Vec2 FigureController::PlaceOf(const std::string& bone) const {
  int number = file->Plan.FindBone(bone);
  // An unknown bone counts as (0, 0), so lists of places keep one entry for each bone of the
  // group.
  return number < 0 ? Vec2{} : pose.Of(number)(0, 0);
}

std::vector<Vec2> FigureController::GetBoneFollowersLocalPositions(std::string_view key) const {
  std::vector<Vec2> places;
  if (auto* group = FindGroup(key, fallbackKey)) {
    for (auto& bone : group->Bones) places.push_back(PlaceOf(bone));
  }
  return places;
}

std::vector<Vec2> FigureController::GetBoneFollowersPositions(std::string_view key) const {
  auto places = GetBoneFollowersLocalPositions(key);
  for (auto& place : places) place = view.ToCanvas(place);
  return places;
}

std::optional<Vec2> FigureController::GetBoneFollowersLocalPosition(std::string_view key,
                                                                    std::string_view boneName) const {
  auto* group = FindGroup(key, fallbackKey);
  if (!group) return std::nullopt;
  for (auto& bone : group->Bones) {
    // An empty name takes the group's first bone. No group gives nothing at all, while a group
    // without the bone gives (0, 0).
    if (boneName.empty() || bone == boneName) return PlaceOf(bone);
  }
  return Vec2{};
}

std::optional<Vec2> FigureController::GetBoneFollowersPosition(std::string_view key, std::string_view boneName) const {
  auto place = GetBoneFollowersLocalPosition(key, boneName);
  return place ? std::optional(view.ToCanvas(*place)) : std::nullopt;
}

std::vector<std::string> FigureController::TryGetBoneFollowers(std::string_view key) const {
  auto* group = FindGroup(key, key);
  return group ? group->Bones : std::vector<std::string>();
}

std::optional<std::string> FigureController::TryGetBoneFollower(std::string_view key) const {
  auto bones = TryGetBoneFollowers(key);
  return bones.empty() ? std::nullopt : std::optional(bones.front());
}

bool FigureController::Carry(const Element& item, std::string_view bone) {
  int number = file->Plan.FindBone(bone);
  // Checked before anything changes, so an item that cannot be hung stays where it was.
  if (number < 0) return false;
  Drop(item);
  view.Take(item);
  carried.emplace_back(item, number);
  // Placed at once, because the Layout phase may skip figures at ease.
  MoveCarried();
  return true;
}

void FigureController::Drop(const Element& item) {
  std::erase_if(carried, [&](auto& one) { return !one.first || one.first == item; });
}

void FigureController::MoveCarried() {
  // Only the place follows the bone; its turn is not passed on.
  for (auto& [item, bone] : carried) item.SetOffset(pose.Of(bone)(0, 0));
}
