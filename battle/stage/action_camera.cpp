/*
 * Plays a camera clip relative to two nodes. Load fetches the clip, Play enables the camera and
 * advances the clip on every update, and Write turns its tracks into camera settings. The camera
 * stays enabled after the clip's end, until Stop.
 */
#include "battle/stage/action_camera.h"

#include "assets/authored_files.h"
#include "base/convert.h"
#include "base/loop.h"

namespace {

std::expected<Timeline, std::string> Read(const Value& file) {
  if (!file.Has("clip")) return std::unexpected("it has no clip");
  return Timeline::From("clip", file["clip"]);
}

}  // namespace

ActionCamera::ActionCamera(CameraBrain& brain) : camera(brain.Add()) {
  camera->IsEnabled = false;
  camera->LookAt = target;
}

Task<bool> ActionCamera::Load(std::string key) {
  static AuthoredFiles<Timeline> files(&Read);
  clip = co_await files.Get(std::move(key));
  co_return clip != nullptr;
}

void ActionCamera::Play(const Node& follow, const Node& lookAt, int priority) {
  Stop();
  camera->Follow = follow ? follow : Node::Make();
  lookedAt = lookAt;
  camera->Priority = priority;
  camera->IsEnabled = true;
  player.Play(clip.get());
  // Applies the clip's start at once, before the first update.
  player.Advance(0, *this);
  stepping += Loop::Main().Every(Phase::Update, [this] { player.Advance(Loop::Main().Delta(), *this); });
}

void ActionCamera::Stop() {
  stepping.Dispose();
  camera->IsEnabled = false;
}

void ActionCamera::Write(const std::string& path, const Value& value) {
  if (path == "fieldOfView") return FromValue(value, camera->FieldOfView);
  Vec3 place;
  FromValue(value, place);
  if (path == "place") camera->FollowOffset = place;
  // Looking at (2, 0, 5) with a track value of (0, 1, 0) puts the target at (2, 1, 5).
  if (path == "target") target.SetPosition(lookedAt.Position() + place);
}
