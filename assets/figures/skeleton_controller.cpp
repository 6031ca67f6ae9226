/*
 * Plays one clip at a time, chosen by type or by name, and lets an opening clip run into its loop.
 * Animate advances the player from the rest pose, holds the root in place sideways and starts the
 * follower at the end.
 */
#include "assets/figures/skeleton_controller.h"

#include <array>

#include "base/convert.h"
#include "base/log.h"

namespace {

struct Clip {
  const char *name, *next;
};
// Looked up by the number of the AnimationTypes value, so the rows must keep the order of that
// enumeration.
constexpr std::array<Clip, 6> Clips{{{"IdlingLoop", ""},
                                     {"SequenceIn", "IdlingLoop"},
                                     {"DamageIn", "DamageLoop"},
                                     {"DamageLoop", ""},
                                     {"VictoryIn", "VictoryLoop"},
                                     {"VictoryLoop", ""}}};

}  // namespace

SkeletonController::SkeletonController(FigureFilePtr file) : FigureController(std::move(file), "root") {
  FromValue(File()->Settings["SkeletonController"], *this);
  SetAnimation(AnimationTypes::IdlingLoop);
}

void SkeletonController::SetAnimation(AnimationTypes type) {
  // Cleared first, so that an unknown type or a missing clip leaves no old follower waiting.
  next.clear();
  auto number = static_cast<std::size_t>(type);
  if (number < Clips.size()) SetAnimation(Clips[number].name, Clips[number].next);
}

bool SkeletonController::SetAnimation(std::string_view animationName, std::string follower) {
  for (auto& animator : File()->Animators) {
    auto clip = animator.Clips.find(std::string(animationName));
    if (clip == animator.Clips.end()) continue;
    // The very first clip has no earlier one to glide from.
    if (player.Clip()) Glide();
    player.Play(&clip->second, animationName.contains("Loop"));
    next = std::move(follower);
    return true;
  }
  Log::Warning("the figure has no clip " + std::string(animationName));
  return false;
}

void SkeletonController::Animate(double seconds) {
  Skeleton().Rest();
  bool isAtEnd = player.Advance(seconds * AnimationSpeed, *this).AtEnd;
  auto root = Skeleton().Moved().front();
  root.X = 0;  // she stays on her panel, wherever the clip leads
  Skeleton().Move(0, root);
  // Passes a copy, because SetAnimation overwrites `next` while it still holds a view of the name.
  if (isAtEnd && !next.empty()) SetAnimation(std::string(next));
}
