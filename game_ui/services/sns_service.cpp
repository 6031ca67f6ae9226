/*
 * Tells whether the feed holds something unread, and which timeline holds up a map. Both answers
 * rest on the player's timeline records; the second also looks at the answers chosen in branching
 * posts.
 */
#include "game_ui/services/sns_service.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/quest.h"
#include "api/records/sns.h"
#include "api/store/memory_db.h"

namespace {

bool IsRead(const IMemoryDB& db, ref<SnsTimelineMaster> timeline) {
  return db.SnsTimelines.Naming(timeline).First()->IsFinished;
}

/// One with branches waits until the player has answered, also when it has been read.
bool IsPending(const IMemoryDB& db, ref<SnsTimelineMaster> timeline) {
  // A timeline without a record holds nothing up. This must come before IsRead, which takes the
  // first record.
  if (db.SnsTimelines.Naming(timeline).empty()) return false;
  bool hasBranches = false;
  for (auto& post : db.SnsPostsMaster.GetBySnsTimelineMasterId[timeline]) {
    if (!post->SnsPostBranchMasterId) continue;
    hasBranches = true;
    if (!db.SnsPostBranchSelections.Naming(*post->SnsPostBranchMasterId).empty()) return false;
  }
  return hasBranches || !IsRead(db, timeline);
}

}  // namespace

bool SnsService::CheckNewTimeLine() const {
  if (db.SnsTimelines.First([](auto& timeline) { return !timeline.IsFinished; })) return true;
  auto now = time.Now();
  // Company posts count once their opening date has come.
  return bool(db.SnsCompanyPostsMaster.First([&](auto& post) {
    return IsWithin(now, post.OpenDate, {}, Bounds::None) && !IsRead(db, post.SnsTimelineMasterId);
  }));
}

opt<i64> SnsService::TryGetSnsTimelineNeededToOpen(i64 locationMasterId) const {
  // The first waiting timeline in the order of the nodes is returned.
  for (auto& node : db.LocationNodesMaster.GetByLocationMasterId[locationMasterId]) {
    if (node->SnsTimelineMasterId && IsPending(db, *node->SnsTimelineMasterId)) return i64{*node->SnsTimelineMasterId};
  }
  return {};
}
