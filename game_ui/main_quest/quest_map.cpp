/*
 * Builds what the map screen shows out of the stage records, the player's progress and the places
 * of other players. Load collects the people, waiting only briefly for them, and hands them to Of.
 * Of takes the furthest stage the player can reach, keeps the stages of its chapter in order, and
 * derives the cells, the quest, the background and the chapter opening from that one stage. Cells
 * begins with a starting place that is no stage, so the first stage has index 1.
 */
#include "game_ui/main_quest/quest_map.h"

#include <algorithm>
#include <set>

#include "api/connection/adjusted_time.h"
#include "api/records/all.h"
#include "api/records/enemy_slots.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/patience.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/throttled_api_service.h"

namespace {

constexpr int MaxDisplayedIconsCount = 9, IconsBeforeCurrent = 4;

bool IsHard(LocationTypes type) { return type == LocationTypes::Hard || type == LocationTypes::EventQuestHard; }

QuestTypes QuestTypeOf(LocationTypes map, const LocationNodeMaster& stage) {
  // The map decides first: on a hard map a stage is a battle even when it has an episode.
  if (IsHard(map)) return QuestTypes::HardBattle;
  return stage.EpisodeMasterId ? QuestTypes::Episode : QuestTypes::NormalBattle;
}

bool HasBoss(const LocationNodeMaster& stage) {
  // Stages without a quest have no enemy party to look through.
  if (!stage.QuestMasterId) return false;
  return std::ranges::any_of(EnemySlotsOf(*stage.QuestMasterId->EnemyPartyMasterId),
                             [](auto& slot) { return Has(slot.Enemy->EnemyFlags, EnemyFlags::Boss); });
}

/// Those whose last cleared stage is this one.
std::vector<ClearPlayer> PlayersAt(const LocationNodeMaster& stage, const list<one<FriendLocationResult>>& people) {
  std::vector<ClearPlayer> players;
  for (auto& other : people) {
    // Only an exact match counts, so someone whose last cleared stage lies outside the chapter
    // appears on none of its cells.
    if (other->ClearedSequence != stage.Sequence) continue;
    players.push_back({.PlayerIconArgs = AvatarIconArgsFactory::CreateFrom(*other).Args,
                       .Name = other->UserName,
                       .Rank = other->PlayerRank,
                       .UserCode = other->UserCode});
  }
  return players;
}

std::string SceneryOf(const LocationNodeMaster& stage, std::string_view id) {
  return stage.BackgroundAssetType ? AcquireBackgroundAssetKeyByType(*stage.BackgroundAssetType, id) : "";
}

bool IsUnseen(const LocationNodeMaster& stage, const Location& progress) {
  // Progress is kept as one number, not as a mark for each stage: if 5 was viewed last, 6 is
  // unseen and 5 is not.
  return progress.LastViewedChangeStageSequence < stage.Sequence;
}

}  // namespace

int FirstVisibleCell(int current, int count) {
  // The window stops at both ends of the way. Of 20 places, 10 as the current one gives 6, 2 gives
  // 0, and 18 gives 11 rather than 14, so that nine places stay filled. For fewer than nine
  // places, max keeps the upper bound from falling below the lower one, which clamp doesn't allow.
  // A current of -1 gives 0.
  return std::clamp(current - IconsBeforeCurrent, 0, std::max(0, count - MaxDisplayedIconsCount));
}

// ---- One map

int QuestMap::CurrentCell() const {
  auto current = std::ranges::find(Cells, true, &MainQuestMapCellArgs::IsCurrentNode);
  return current == Cells.end() ? -1 : static_cast<int>(current - Cells.begin());
}
bool QuestMap::HasStageOpening() const { return std::ranges::any_of(Cells, &MainQuestMapCellArgs::IsOpening); }
void QuestMap::ShowOpenedStage() {
  // This changes only this map. One built again from the same progress has the mark again.
  for (auto& cell : Cells) cell.IsOpening = false;
}

// ---- All maps

one<LocationMaster> QuestMaps::Find(LocationTypes type, opt<i64> eventMasterId) const {
  // Without an event id the first map of the type is taken, whichever event it belongs to.
  return db.LocationsMaster.First([&](auto& location) {
    return location.Type == type && (!eventMasterId || location.EventMasterId == *eventMasterId);
  });
}

Task<QuestMap> QuestMaps::Load(one<LocationMaster> location) const {
  // The result has no cells and a LocationMasterId of 0.
  if (!location) co_return QuestMap();
  auto chapter = locations.MaxAccessibleLocationNode(location->Id).Node->ChapterMasterId;
  auto friends = throttledApi.GetApiMainQuestFriendLocations(location->Id);
  auto others = throttledApi.GetApiMainQuestChapterProgress(chapter ? opt<i64>(*chapter) : opt<i64>());
  constexpr double Patience = 1;  // who comes later is seen on the next map
  // Both requests are waited for together, so they share the one second instead of having one
  // each.
  co_await EndWaitAfter(Patience, WhenAll(friends, others));
  list<one<FriendLocationResult>> people;
  for (auto* answer : {&friends, &others}) {
    // An answer that is late is left out without losing the other one. Friends are copied first,
    // and since Of keeps the first entry of a user code, theirs wins over the one from the
    // chapter.
    if (answer->IsDone()) std::ranges::copy(answer->Result(), std::back_inserter(people));
  }
  co_return Of(*location, people);
}

QuestMap QuestMaps::Of(const LocationMaster& location, const list<one<FriendLocationResult>>& people) const {
  QuestMap map{.LocationMasterId = location.Id};
  auto way = locations.MaxAccessibleLocationNode(location.Id);
  // With no stage to reach, only the map's id is set, and CurrentCell gives -1.
  if (!way.Node) return map;

  std::vector<one<LocationNodeMaster>> stages;
  for (auto& node : db.LocationNodesMaster.GetByLocationMasterId[location.Id]) {
    if (node->ChapterMasterId == way.Node->ChapterMasterId) stages.push_back(node);
  }
  // CellsOf relies on this order: it takes the front as the chapter's first stage and the back as
  // its last, and walks backwards for the colours.
  std::ranges::sort(stages, {}, [](auto& stage) { return stage->Sequence; });

  // A friend may be among the others of the chapter, too.
  std::set<std::string> known;
  list<one<FriendLocationResult>> here;
  for (auto& other : people) {
    // The map is compared first, so that an entry for another map doesn't use up the user code and
    // hide a later entry for this one.
    if (other->LocationMasterId == location.Id && known.emplace(other->UserCode).second) here.push_back(other);
  }
  map.ChapterMasterId = way.Node->ChapterMasterId ? i64(*way.Node->ChapterMasterId) : 0;
  map.IsFirstChapter = std::ranges::any_of(stages, [](auto& stage) { return !stage->PreviousNodeId; });
  map.Cells = CellsOf(location, stages, *way.Node, *way.Location, here);
  map.Quest = QuestOf(location.Type, *way.Node, *way.Location);
  map.Background = SceneryOf(*way.Node, way.Node->BackgroundAssetId);
  map.Chapter = ChapterOf(*way.Node, *way.Location);
  return map;
}

std::vector<MainQuestMapCellArgs> QuestMaps::CellsOf(const LocationMaster& location,
                                                     const std::vector<one<LocationNodeMaster>>& stages,
                                                     const LocationNodeMaster& current, const Location& progress,
                                                     const list<one<FriendLocationResult>>& people) const {
  // There must be at least one stage, because the last cell is marked without a test for an empty
  // list.
  std::vector<MainQuestMapCellArgs> cells;
  for (auto& stage : stages) {
    bool isCurrent = stage->Id == current.Id;
    // Cleared includes the last cleared stage itself: with 7 cleared, 7 counts and 8 doesn't. The
    // first stage of a chapter never gets IsOpening, even when unseen; the beginning of a chapter
    // is announced through ChapterOf.
    cells.push_back({.LocationNodeSequence = stage->Sequence,
                     .LocationName = std::string(stage->Name),
                     .QuestType = QuestTypeOf(location.Type, *stage),
                     .IsBoss = HasBoss(*stage),
                     .IsCleared = stage->Sequence <= progress.ClearedSequence,
                     .IsCurrentNode = isCurrent,
                     .IsOpening = isCurrent && stage != stages.front() && IsUnseen(*stage, progress),
                     .UnlockText = UnlockTextOf(*stage),
                     .ClearPlayers = PlayersAt(*stage, people),
                     .RewardMasters = FirstRewardsOf(db, stage)});
  }
  cells.back().IsLastNode = true;

  // The end of a chapter that is different for everybody has a colour of its own, and so has a chapter that is.
  bool isBranch = current.ChapterMasterId && locations.IsBranchChapter(*current.ChapterMasterId);
  auto thema = [&](bool branches) {
    return IsHard(location.Type) ? ThemaTypes::Hard : branches ? ThemaTypes::Branch : ThemaTypes::Normal;
  };
  auto next = thema(isBranch);
  bool isEnd = true;
  // Going backwards, isEnd holds until the first stage that is no branch node, and stays false
  // from there on. In a normal chapter A B C D where A, C and D are branch nodes, D and C become
  // Branch, B and A Normal. NextThema is the colour of the following cell, so B already has Branch
  // there, while D, with nothing after it, has the chapter's own.
  for (auto i = cells.size(); i-- > 0;) {
    isEnd = isEnd && locations.IsBranchNode(stages[i]->Id);
    cells[i].NextThema = next;
    cells[i].Thema = next = thema(isBranch || isEnd);
  }
  // This comes after the loop, which uses one index for both cells and stages. The starting place
  // takes over the colour of the first stage as its NextThema.
  cells.insert(cells.begin(), {.IsFirstNode = true, .NextThema = next});
  return cells;
}

/// When a stage opens. Of several that open on the same day, only the first one says so.
std::string QuestMaps::UnlockTextOf(const LocationNodeMaster& stage) const {
  auto opening = OpeningOf(stage);
  if (!opening || time.Now() > *opening) return "";
  // The stage before is looked up in the whole location, so it may belong to another chapter. The
  // text is dropped when both opening times are equal: if 5, 6 and 7 share one, only 5 shows it.
  auto previous = db.LocationNodesMaster.GetByLocationMasterId[stage.LocationMasterId].First(
      [&](auto& node) { return node.Sequence == stage.Sequence - 1; });
  if (previous && OpeningOf(*previous) == opening) return "";
  // Days begun count as whole ones: 5 hours left gives 0 and shows 1, 30 hours gives 1 and shows
  // 2.
  auto days = std::chrono::floor<std::chrono::days>(*opening - time.Now()).count();
  return std::to_string(days + 1) + "日後に解放";
}

MainQuestViewModel QuestMaps::QuestOf(LocationTypes type, const LocationNodeMaster& current,
                                      const Location& progress) const {
  auto access = locations.IsClearedPreviousLocationNode(current.Id);
  // Missing quest and episode ids become 0. With 11 cleared the current stage is usually 12 and
  // AllClear is false; it turns true when 12 is cleared and still the furthest to be reached.
  MainQuestViewModel quest{.QuestType = QuestTypeOf(type, current),
                           .QuestMasterId = current.QuestMasterId ? i64(*current.QuestMasterId) : 0,
                           .EpisodeMasterId = current.EpisodeMasterId ? i64(*current.EpisodeMasterId) : 0,
                           .ChapterName = std::string(current.ChapterMasterId->Title),
                           .LocationName = std::string(current.Name),
                           .QuestName = current.QuestMasterId ? std::string(current.QuestMasterId->Name) : "",
                           .UnlockDescriptionText = access.UnlockDescription,
                           .IsLock = !access.CanAccess,
                           .AllClear = progress.ClearedSequence == current.Sequence};
  // QuestTypeOf gives Episode only where EpisodeMasterId is set, so the titles below are read
  // through it without another test.
  if (quest.QuestType != QuestTypes::Episode) return quest;

  auto& story = quest.Scenario;
  story.ScenarioTitleText =
      std::string(current.EpisodeMasterId->Title) + "　" + std::string(current.EpisodeMasterId->SubTitle);
  story.IsBranchScenario = current.IsOverrideNode;
  if (story.IsBranchScenario) story.BranchTitleText = std::string(current.RouteName);
  for (auto* student : {&current.CharaStand1AssetId, &current.CharaStand2AssetId, &current.CharaStand3AssetId,
                        &current.CharaStand4AssetId, &current.CharaStand5AssetId}) {
    // Empty places are closed up: with only the first and third set, Figures has two entries, and
    // an index there isn't the number of the stand.
    if (!student->empty()) story.Figures.push_back(AcquireCharacterStandSpineKey(*student));
  }
  return quest;
}

std::optional<ChapterOpening> QuestMaps::ChapterOf(const LocationNodeMaster& current, const Location& progress) const {
  if (current.ChangeStageAssetId.empty() || !IsUnseen(current, progress)) return {};
  ChapterOpening opening{.Picture = SceneryOf(current, current.ChangeStageAssetId)};
  // Without a chapter the opening consists of its picture alone.
  if (!current.ChapterMasterId) return opening;
  opening.IsBranchChapter = locations.IsBranchChapter(*current.ChapterMasterId);
  // The texts may come from a chapter that overrides this one, while IsBranchChapter above is
  // asked of the stage's own chapter.
  auto chapter = db.ChaptersMaster[locations.GetOverrideChapterMasterIdIfNeeded(*current.ChapterMasterId, {})];
  opening.ChapterName = std::string(chapter->Title);
  opening.SubTitle = std::string(chapter->SubTitle);
  opening.OverviewText = std::string(chapter->Overview);
  opening.Interlude = std::string(chapter->Interlude);
  return opening;
}

std::optional<NextReward> QuestMaps::NextRewardOf(const LocationMaster& location) const {
  auto next = locations.TryGetNextGemRewardCondition(location.Id);
  // On a hard map a next reward other than a FreeGem gives no result at all; no later one is
  // searched for.
  if (!next || (location.Type == LocationTypes::Hard && next->Reward->ThingType != ThingTypes::FreeGem)) return {};
  return NextReward{.Condition = std::string(next->Node->Name) + "クリアで獲得！",
                    .IconArgs = icons.From(*next->Reward).Args};
}
