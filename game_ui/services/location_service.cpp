/*
 * Answers how far the player has come on the maps and which places are open. Progress is one
 * number per map, the ClearedSequence of its Location row, which is compared with the Sequence of
 * the nodes; whether a node is reached hangs on its PreviousNodeId. The access methods build on
 * these two tests and add dates, affection or stage limits where they apply. Where the story
 * branches, the player's EndingFactors pick an override, which is laid over a copy of the node.
 * Nothing is written back, so the answers follow the tables and the clock at the time of the call.
 */
#include "game_ui/services/location_service.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/period.h"

namespace {

one<Location> ProgressOn(const IMemoryDB& db, i64 location) {
  return db.Locations.Naming(ref<LocationMaster>(location)).First();
}

/// "No" also of a node that isn't there.
bool IsCleared(const IMemoryDB& db, const one<LocationNodeMaster>& node) {
  auto progress = ProgressOn(db, node->LocationMasterId);
  // Progress is a high-water mark: a ClearedSequence of 12 clears the nodes of that map up to
  // Sequence 12. A map without a progress row has nothing cleared.
  return node && progress && progress->ClearedSequence >= node->Sequence;
}

/// The group of events to which a map belongs.
opt<i64> GroupOf(ref<LocationMaster> location) {
  auto group = location->EventMasterId->EventGroupMasterId;
  return group ? opt<i64>(*group) : opt<i64>();
}

/// The node that leads to another one, possibly on another map; none where the way begins.
one<LocationNodeMaster> PreviousOf(const IMemoryDB& db, const LocationNodeMaster& node) {
  if (!node.PreviousNodeId) return {};
  auto previous = db.LocationNodesMaster[*node.PreviousNodeId];
  if (!previous) TellMissing(fmt::format("map node {}", *node.PreviousNodeId));
  return previous;
}

bool IsReached(const IMemoryDB& db, const LocationNodeMaster& node) {
  // A node without a predecessor is where a way begins, so it counts as reached from the start.
  return !node.PreviousNodeId || IsCleared(db, PreviousOf(db, node));
}

/// What a node becomes on some way through the story, where that holds this episode.
one<OverrideLocationNodeMaster> BranchOf(const IMemoryDB& db, ref<EpisodeMaster> episode, opt<i64> group) {
  // The same episode can stand on maps of several event groups, so the group has to match too. An
  // empty group matches only maps without one.
  return db.OverrideLocationNodesMaster.Naming(episode).First(
      [&](auto& branch) { return GroupOf(branch.LocationNodeMasterId->LocationMasterId) == group; });
}

/// Where a story stands on the maps.
one<LocationNodeMaster> NodeOf(const IMemoryDB& db, ref<EpisodeMaster> episode, opt<i64> group) {
  auto node =
      db.LocationNodesMaster.Naming(episode).First([&](auto& node) { return GroupOf(node.LocationMasterId) == group; });
  // An episode that no node of the group holds directly is looked for among the overrides. The
  // result is then the underlying node, since that is what has a predecessor and a place in the
  // sequence.
  return node ? node : BranchOf(db, episode, group)->LocationNodeMasterId.Find();
}

/// The last one of all maps of a kind; of an event or, without one, of all.
one<LocationNodeMaster> LastNodeOf(const IMemoryDB& db, LocationTypes type, opt<i64> event = {}) {
  one<LocationNodeMaster> last;
  for (auto location : db.LocationsMaster) {
    if (location->Type != type || (event && location->EventMasterId != *event)) continue;
    auto own = db.LocationNodesMaster.GetByLocationMasterId[location->Id].Last();
    // Maps are compared by the Sequence of their last nodes, so the numbering has to run on from
    // map to map for this to be the end of the route. On a tie the map found first stays.
    if (!last || own->Sequence > last->Sequence) last = own;
  }
  return last;
}

bool IsRouteCleared(const IMemoryDB& db, LocationTypes type, i64 event) {
  // Only the last node is tested. That stands for the whole route because progress is a single
  // mark that rises along the Sequence.
  return IsCleared(db, LastNodeOf(db, type, event));
}

/// A copy, since the node itself stays as it is for others. What depends on points or dates no longer does.
one<LocationNodeMaster> Branched(const LocationNodeMaster& node, const OverrideLocationNodeMaster& branch) {
  // Whatever is not replaced below, such as Id, Sequence, PreviousNodeId and the map, stays that
  // of the node, so progress is measured the same way on each branch.
  auto result = node;
  result.UnlockDate = {};
  result.RequiredUnlockPoint = {};
  result.Name = branch.Name;
  result.RouteName = branch.RouteName;
  result.QuestMasterId = branch.QuestMasterId;
  result.EpisodeMasterId = branch.EpisodeMasterId;
  result.SnsTimelineMasterId = branch.SnsTimelineMasterId;
  result.BackgroundAssetType = branch.BackgroundAssetType;
  result.BackgroundAssetId = branch.BackgroundAssetId;
  result.AssetId = branch.AssetId;
  result.CharaStand1AssetId = branch.CharaStand1AssetId;
  result.CharaStand2AssetId = branch.CharaStand2AssetId;
  result.CharaStand3AssetId = branch.CharaStand3AssetId;
  result.CharaStand4AssetId = branch.CharaStand4AssetId;
  result.CharaStand5AssetId = branch.CharaStand5AssetId;
  return result;
}

std::string WhenCleared(const LocationNodeMaster& node) {
  auto chapter = std::string(node.ChapterMasterId->Title);
  return chapter + std::string(node.Name) + "クリアで解放";
}

bool IsSameChapter(const ChapterMaster& one, const ChapterMaster& other) {
  // Chapters that share both group and order are alternatives to each other: the same step of the
  // story on different branches.
  return one.ChapterGroupMasterId == other.ChapterGroupMasterId && one.Order == other.Order;
}

}  // namespace

// ---- May the player go there?

LocationAccess LocationService::CanAceessEpisode(i64 episodeMasterId, opt<i64> eventGroupMasterId) const {
  auto node = NodeOf(db, episodeMasterId, eventGroupMasterId);
  if (IsReached(db, *node)) return {.CanAccess = true};
  // Names the direct predecessor only, even if the player is still several nodes away from it.
  return {.UnlockDescription = PreviousOf(db, *node)->Name};
}

LocationAccess LocationService::CanAceessChapter(i64 chapterMasterId, opt<i64> eventGroupMasterId) const {
  auto first = db.EpisodesMaster.GetByChapterMasterId[chapterMasterId].First();
  if (!first) TellMissing(fmt::format("episode of chapter {}", chapterMasterId));
  // A chapter is as open as its first episode; later episodes are not looked at. A chapter without
  // episodes stays closed.
  return first ? CanAceessEpisode(first->Id, eventGroupMasterId) : LocationAccess();
}

CharacterEpisodeAccess LocationService::CanAceessCharacterEpisode(i64 episodeMasterId, i64 characterMasterId) const {
  auto condition = db.CharacterEpisodeUnlockConditionsMaster.GetByEpisodeMasterId[episodeMasterId].First();
  // Affection counts for the student, not for the style asked about: if the given style is at 5
  // and another of hers at 20, the condition is held against 20.
  auto character = ClosestStyle(db, characterMasterId);
  if (!condition) TellMissing(fmt::format("condition that opens episode {}", episodeMasterId));
  return {.CanAccess = condition && character && character->AffectionLevel >= condition->AffectionLevel,
          .UnlockConditionAffectionLevel = condition->AffectionLevel};
}

bool LocationService::CanAccessQuest(i64 questMasterId) const {
  ref<QuestMaster> quest(questMasterId);
  auto node = db.LocationNodesMaster.Naming(quest).First();
  if (!node) {
    TellMissing(fmt::format("map node with quest {}", questMasterId));
    return false;
  }
  // A quest that can't be repeated closes again once its node is cleared. One that can be repeated
  // still needs the node before it.
  return (quest->IsRepeatAllowed || !IsCleared(db, node)) && IsReached(db, *node);
}

bool LocationService::CanAccessEvent(i64 eventMasterId) const {
  auto event = db.EventsMaster[eventMasterId];
  if (!event) TellMissing(fmt::format("event {}", eventMasterId));
  return event && IsOpen(*event, time.Now(), Bounds::Both);
}

LocationAccess LocationService::CanAccessEventHardFirstNode(i64 eventMasterId) const {
  one<LocationNodeMaster> first;
  for (auto& location : db.LocationsMaster.Naming(ref<EventMaster>(eventMasterId))) {
    if (location->Type != LocationTypes::EventQuestHard) continue;
    auto own = db.LocationNodesMaster.GetByLocationMasterId[location->Id].First();
    // An event may have several hard maps; the lowest Sequence among their first nodes is where
    // the hard route begins.
    if (!first || own->Sequence < first->Sequence) first = own;
  }
  // The date is checked before the normal quests, so a player who meets neither condition is told
  // the date first.
  if (auto opening = OpeningOf(*first); opening && *opening > time.Now()) {
    auto date = GameDate::From(*opening);
    return {.UnlockDescription = fmt::format("{:04}/{:02}/{:02} {:02}:{:02}に解放されます", date.Year, date.Month,
                                             date.Day, date.Hour, date.Minute)};
  }
  if (IsClearedAllNormalEventQuest(eventMasterId)) return {.CanAccess = true};
  return {.UnlockDescription = "ノーマルクエストクリアで解放"};
}

SimulationAccess LocationService::CanAceessSimulate(const SimulationMaster& simulation) const {
  // The present stage of the player's simulation row sets the highest sequence, so that row has to
  // exist.
  SimulationAccess access{
      .CanAccess = true,
      .MaxSequence = db.SimulationStagesMaster[db.Simulations.First()->CurrentStage]->MaxCurrentSequence,
      .DayOfWeekFlags = simulation.LocationMasterId->DayOfWeekFlags,
  };
  auto progress = ProgressOn(db, simulation.LocationMasterId);
  // A simulation never entered keeps the defaults: open, not all clear, and next at sequence 1.
  if (!progress) return access;

  auto last = db.LocationNodesMaster.GetByLocationMasterId[simulation.LocationMasterId].Last();
  access.AllClear = progress->ClearedSequence >= last->Sequence;
  access.NextSequence = progress->ClearedSequence + 1;
  if (simulation.Attribute) {
    // Only simulations with an attribute are held to the stage's limit. With a limit of 30 and 29
    // cleared, the player may still enter 30, but CannotProceedToNextStage is set already; with 30
    // cleared, access closes as well.
    access.CanAccess = progress->ClearedSequence < access.MaxSequence;
    access.CannotProceedToNextStage = access.NextSequence >= access.MaxSequence;
  }
  return access;
}

bool IsSameStudent(ref<CharacterMaster> one, ref<CharacterMaster> other) {
  return one->CharacterBaseMasterId == other->CharacterBaseMasterId;
}

one<Character> ClosestStyle(const IMemoryDB& db, ref<CharacterMaster> student, i64 besides) {
  one<Character> closest;
  for (auto& style : db.CharactersMaster.Naming(student->CharacterBaseMasterId)) {
    auto own = db.Characters.Naming(style).First();
    // The exclusion goes by the Id of the player's own row, not by the master id of the style.
    // Styles the player doesn't own are passed over.
    if (!own || own->Id == besides) continue;
    // On equal affection the style found first stays.
    if (!closest || own->AffectionLevel > closest->AffectionLevel) closest = own;
  }
  return closest;
}

one<CharacterEpisodeUnlockConditionMaster> OwnStoryOf(const IMemoryDB& db, ref<CharacterMaster> student) {
  auto& stories = db.CharacterEpisodeUnlockConditionsMaster;
  if (auto own = stories.GetByCharacterMasterId[student].First()) return own;
  // The condition may be filed under another style of the same student, so any of hers will do
  // when this style has none.
  return stories.First([&](auto& story) { return IsSameStudent(story.CharacterMasterId, student); });
}

// ---- The nodes of a map

one<LocationNodeMaster> NextPlaceOn(const IMemoryDB& db, LocationTypes type) {
  auto map = db.LocationsMaster.First([type](auto& location) { return location.Type == type; });
  auto cleared = ProgressOn(db, map->Id)->ClearedSequence;
  // Takes the first match in table order, which is the next place only as long as the index yields
  // the nodes by rising Sequence. The map needs a progress row.
  return db.LocationNodesMaster.GetByLocationMasterId[map->Id].First(
      [cleared](auto& node) { return node.Sequence > cleared; });
}

opt<Instant> OpeningOf(const LocationNodeMaster& node) {
  if (!node.OpenDate) return node.UnlockDate;
  // The later of the two dates decides: open from the 1st but unlocked on the 5th gives the 5th.
  // With only one date set, that one counts, and with neither there is nothing to wait for.
  return node.UnlockDate ? std::max(*node.OpenDate, *node.UnlockDate) : *node.OpenDate;
}

list<one<RewardMaster>> FirstRewardsOf(const IMemoryDB& db, const one<LocationNodeMaster>& node) {
  auto story = node->EpisodeMasterId;
  // Read but not cleared means that the story was read somewhere other than on this node. A
  // cleared node still lists its rewards, so that they can be shown afterwards.
  if (story && !IsCleared(db, node) && db.Episodes.Naming(*story).First()->IsRead) return {};
  // The quest's package goes before the story's. A node without a quest must have an episode here.
  auto package =
      node->QuestMasterId ? node->QuestMasterId->FirstClearRewardPackageMasterId : story->RewardPackageMasterId;
  if (!package) return {};
  auto rewards = db.RewardsMaster.GetByRewardPackageMasterId[*package];
  return {rewards.begin(), rewards.end()};
}

AccessibleLocationNode LocationService::MaxAccessibleLocationNode(i64 locationMasterId) const {
  auto nodes = db.LocationNodesMaster.GetByLocationMasterId[locationMasterId];
  if (nodes.empty()) TellMissing(fmt::format("node on map {}", locationMasterId));
  AccessibleLocationNode result{.Location = ProgressOn(db, locationMasterId)};

  // Without a progress row the player stands at the first node, and AllCleared stays false.
  auto furthest = nodes.First();
  if (result.Location) {
    auto cleared = result.Location->ClearedSequence;
    auto now = time.Now();
    // Nodes that have not opened yet are skipped rather than ending the search.
    auto next = nodes.First([&](auto& node) {
      auto opening = OpeningOf(node);
      return node.Sequence > cleared && (!opening || *opening < now);
    });
    // If nothing further is open, the last cleared node is the furthest. With 5 cleared and 6
    // opening tomorrow that is 5; if nothing is cleared either, the first node stays.
    for (auto& node : nodes) {
      if (node->Sequence <= cleared) furthest = node;
    }
    if (next) furthest = next;
    // This speaks of what is open now, not of the whole map: with 5 cleared and 6 still closed it
    // is true, and it turns false once 6 opens.
    result.AllCleared = furthest && cleared >= furthest->Sequence;
  }
  // The last node before the furthest one: with nodes 1, 2 and 3 and the furthest at 3, this ends
  // at 2. It stays empty when the furthest is the first. Unlike Node, it is not overridden.
  for (auto& node : nodes) {
    if (node->Sequence < furthest->Sequence) result.OneEarlier = node;
  }
  result.Node = OverrideIfNecessary(furthest);
  return result;
}

one<LocationNodeMaster> LocationService::OverrideIfNecessary(const one<LocationNodeMaster>& node) const {
  if (!node->IsOverrideNode) return node;
  auto branches = db.OverrideLocationNodesMaster.GetByLocationNodeMasterId[node->Id];
  // The first of the player's factors that meets a branch wins, and within it the first branch
  // whose quantity is reached, so the order of both tables matters. A branch that asks for 3 is
  // taken at exactly 3.
  for (auto own : db.EndingFactors) {
    auto branch = branches.First([&](auto& branch) {
      return branch.EndingFactorMasterId == own->EndingFactorMasterId && own->Quantity >= branch.Quantity;
    });
    if (branch) return Branched(*node, *branch);
  }
  return node;
}

LocationAccess LocationService::IsClearedPreviousLocationNode(i64 locationNodeMasterId) const {
  auto node = db.LocationNodesMaster[locationNodeMasterId];
  if (!node->PreviousNodeId) return {.CanAccess = bool(node)};
  auto previous = PreviousOf(db, *node);
  // The description is filled in even when access is granted, so callers have to look at CanAccess
  // first.
  return {.CanAccess = IsCleared(db, previous), .UnlockDescription = WhenCleared(*previous)};
}

std::optional<GemRewardCondition> LocationService::TryGetNextGemRewardCondition(i64 locationMasterId) const {
  auto cleared = ProgressOn(db, locationMasterId)->ClearedSequence;
  for (auto& node : db.LocationNodesMaster.GetByLocationMasterId[locationMasterId]) {
    if (node->Sequence <= cleared) continue;
    // Stories already read elsewhere yield an empty list here, so their gems are not promised
    // again.
    for (auto& reward : FirstRewardsOf(db, node)) {
      bool isGems = reward->ThingType == ThingTypes::PaidGem || reward->ThingType == ThingTypes::FreeGem;
      if (isGems) return GemRewardCondition{node, reward};
    }
  }
  return {};
}

// ---- Whole routes

bool LocationService::IsClearedAllNormalMainQuest() const {
  return IsCleared(db, LastNodeOf(db, LocationTypes::Normal));
}

bool LocationService::IsClearedAllNormalEventQuest(i64 eventMasterId) const {
  return IsRouteCleared(db, LocationTypes::EventQuestNormal, eventMasterId);
}

bool LocationService::IsClearedAllEventQuest(i64 eventMasterId) const {
  // Covers the normal and the hard route; challenge quests are asked for separately.
  return IsClearedAllNormalEventQuest(eventMasterId) &&
         IsRouteCleared(db, LocationTypes::EventQuestHard, eventMasterId);
}

bool LocationService::IsClearedAllEventChallengeQuest(i64 eventMasterId) const {
  return IsRouteCleared(db, LocationTypes::Challenge, eventMasterId);
}

bool LocationService::IsAllUnlockedEventLocationNodesCleared(i64 eventMasterId) const {
  auto now = time.Now();
  auto locations = db.LocationsMaster.Naming(ref<EventMaster>(eventMasterId));
  return std::ranges::all_of(std::array{LocationTypes::EventQuestNormal, LocationTypes::EventQuestHard},
                             [&](auto type) {
                               auto location = locations.First([&](auto& row) { return row.Type == type; });
                               // An event without a map of this kind has nothing left to clear on
                               // it.
                               if (!location) return true;
                               auto furthest = MaxAccessibleLocationNode(location->Id);
                               auto opening = OpeningOf(*furthest.Node);
                               // The second case is for a map on which nothing is cleared: the
                               // furthest node is then the first one, and if that opens only
                               // tomorrow it doesn't count against the player.
                               return furthest.AllCleared || (opening && *opening > now);
                             });
}

// ---- Where the story branches

i64 LocationService::GetOverrideChapterMasterIdIfNeeded(i64 chapterMasterId, opt<i64> eventGroupMasterId) const {
  auto isOnTheWay = [&](i64 chapter) {
    // The first episode speaks for its whole chapter: the branch that holds it names the factor,
    // and the quantity of it, that the player must have.
    auto first = db.EpisodesMaster.GetByChapterMasterId[chapter].First();
    auto branch = BranchOf(db, first->Id, eventGroupMasterId);
    auto own = db.EndingFactors.Naming(branch->EndingFactorMasterId).First();
    return branch && own && own->Quantity >= branch->Quantity;
  };
  auto chapter = db.ChaptersMaster[chapterMasterId];
  auto other = db.ChaptersMaster.First([&](auto& other) {
    return other.Id != chapterMasterId && IsSameChapter(other, *chapter) && isOnTheWay(other.Id);
  });
  // The chapter itself is the answer when no alternative has its quantity reached.
  return other ? other->Id : chapterMasterId;
}

bool LocationService::IsBranchChapter(i64 chapterMasterId) const {
  auto chapter = db.ChaptersMaster[chapterMasterId];
  // Without the test for a group, chapters that belong to none would pass for alternatives of each
  // other whenever their order is the same.
  return chapter->ChapterGroupMasterId > 0 && db.ChaptersMaster.First([&](auto& other) {
    return other.Id != chapterMasterId && IsSameChapter(other, *chapter);
  });
}

bool LocationService::IsBranchNode(i64 locationNodeMasterId) const {
  // Tells whether the node can change at all, whatever the player has decided; OverrideIfNecessary
  // tells what it becomes.
  return !db.OverrideLocationNodesMaster.GetByLocationNodeMasterId[locationNodeMasterId].empty();
}
