/*
 * Works out the places of the portraits without touching the HUD: both functions return a new
 * list. Icons that are no longer needed stay in it with place -1, so that a later turn of the same
 * actor can use them again.
 */
#include "battle/hud/action_queue.h"

#include <algorithm>
#include <limits>

#include "assets/keys.h"

namespace {

/// Portraits move up. Whoever has just acted comes back at the end.
int NextInLine(const QueueIcon& icon) {
  // Places 2, -1 and 0 rank as 2, the maximum less one, and the maximum: unseen icons are taken
  // before the one that has just acted.
  return icon.Place > 0 ? icon.Place : std::numeric_limits<int>::max() + std::min(icon.Place, 0);
}

}  // namespace

std::vector<QueueIcon> UpdateQueue(const std::vector<QueueIcon>& before, const Actors& actors) {
  auto icons = before;
  for (auto& icon : icons) icon.Place = -1;

  int place = 0;
  for (auto& actor : actors) {
    QueueIcon* taken = nullptr;
    int nearest = 0;
    for (std::size_t i = 0; i < icons.size(); ++i) {
      // A place of 0 or more was given out in this pass, so an actor listed twice gets two icons.
      if (icons[i].ActorId != actor->Id.Value || icons[i].Place >= 0) continue;
      int turn = i < before.size() ? NextInLine(before[i]) : 0;
      if (taken && turn >= nearest) continue;
      taken = &icons[i];
      nearest = turn;
    }
    if (!taken) {
      taken = &icons.emplace_back(QueueIcon{.ActorId = actor->Id.Value,
                                            .Picture = AcquireCharacterSquareIllustAssetKey(actor->AssetId),
                                            .IsEnemy = actor->IsEnemyActor});
    }
    taken->Place = place++;
    taken->Frame = FrameOf(*actor);
  }
  return icons;
}

std::vector<QueueIcon> Advance(std::vector<QueueIcon> icons) {
  // With three shown, places 0, 1, 2 become 2, 0, 1. Unseen icons keep -1, and a single portrait
  // stays put.
  int last = static_cast<int>(std::ranges::count_if(icons, [](auto& icon) { return icon.Place >= 0; })) - 1;
  if (last < 1) return icons;
  for (auto& icon : icons) {
    if (icon.Place >= 0) icon.Place = icon.Place == 0 ? last : icon.Place - 1;
  }
  return icons;
}
