#include "game_ui/episode/shelves.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/location_service.h"

namespace {

std::string Plain(const text& words) { return std::string(words); }

void PutFirst(std::vector<EpisodeCell>& cells, auto rank) {
  std::ranges::stable_sort(cells,
                           [&](auto& a, auto& b) { return std::pair(rank(a), a.Id) > std::pair(rank(b), b.Id); });
}
int IsViewable(const EpisodeCell& cell) { return cell.Viewable; }

one<RewardMaster> MemoryGivenBy(const IMemoryDB& db, const EpisodeMaster& episode) {
  if (!episode.RewardPackageMasterId) return {};
  for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[*episode.RewardPackageMasterId]) {
    if (reward->ThingType == ThingTypes::Memory) return reward;
  }
  return {};
}

}  // namespace

bool EpisodeShelves::IsRead(i64 episode) const {
  return db.Episodes.Naming(ref<EpisodeMaster>(episode)).First()->IsRead;
}

// ---- The main story

one<ChapterMaster> EpisodeShelves::FirstChapterOf(i64 chapterGroup) const {
  return db.ChaptersMaster.First(
      [chapterGroup](auto& chapter) { return chapter.ChapterGroupMasterId == chapterGroup; });
}

std::vector<EpisodeCell> EpisodeShelves::MainChapters() const {
  std::vector<EpisodeCell> cells;
  for (auto group : db.ChapterGroupsMaster) {
    auto chapter = FirstChapterOf(group->Id);
    auto stories = db.EpisodesMaster.GetByChapterMasterId[chapter->Id];
    auto isOnMap = [](auto& node) { return node->LocationMasterId->Type == LocationTypes::Normal; };
    if (!stories.First() ||
        std::ranges::none_of(db.LocationNodesMaster.GetByEpisodeMasterId[stories.First()->Id], isOnMap)) {
      continue;
    }
    auto access = locations.CanAceessChapter(chapter->Id);
    bool isUnread = std::ranges::any_of(stories, [this](auto& episode) {
      return locations.CanAceessEpisode(episode->Id).CanAccess && !episodes.IsReadEpisode(episode->Id);
    });
    auto condition = "メインクエスト" + access.UnlockDescription + "をクリア";
    cells.push_back({.Id = group->Id,
                     .Title = Plain(group->Title),
                     .SubTitle = Plain(group->SubTitle),
                     .Picture = AcquireMainChapterThumbnailAssetKey(group->BannerAssetId),
                     .Viewable = access.CanAccess,
                     .HasUnreadBadge = access.CanAccess && isUnread,
                     .LockMessage = "【解放条件】\n" + condition,
                     .UnlockCondition = condition + "で解放"});
  }
  return cells;
}

MainChapterPanel EpisodeShelves::PanelOf(i64 chapterGroup) const {
  auto group = db.ChapterGroupsMaster[chapterGroup];
  MainChapterPanel panel{
      .Id = chapterGroup, .SubTitle = Plain(group->SubTitle), .Description = Plain(group->Description)};
  panel.Picture = AcquireBackgroundAssetKeyByType(
      group->BackgroundAssetType ? *group->BackgroundAssetType : BackgroundAssetTypes{}, group->BackgroundAssetId);
  std::vector<one<ChapterMaster>> chapters;
  for (auto chapter : db.ChaptersMaster) {
    if (chapter->ChapterGroupMasterId == chapterGroup) chapters.push_back(chapter);
  }
  std::ranges::stable_sort(chapters, {}, [](auto& chapter) { return chapter->Order; });
  for (auto& chapter : chapters) {
    auto first = db.EpisodesMaster.GetByChapterMasterId[chapter->Id].First();
    if (first && db.OverrideLocationNodesMaster.GetByEpisodeMasterId[first->Id].First()) continue;  // on another branch
    auto shown = locations.GetOverrideChapterMasterIdIfNeeded(chapter->Id);
    auto access = locations.CanAceessChapter(shown);
    panel.Chapters.push_back({.ChapterMasterId = shown,
                              .Title = chapters.size() < 2 ? "閲覧する" : Plain(db.ChaptersMaster[shown]->Title),
                              .UnlockDescription = "メインクエスト" + access.UnlockDescription + "をクリアで解放",
                              .IsLock = !access.CanAccess});
  }
  return panel;
}

bool EpisodeShelves::IsShownOnMap(i64 episode) const {
  one<LocationNodeMaster> node;
  if (auto instead = db.OverrideLocationNodesMaster.GetByEpisodeMasterId[episode].First()) {
    node = instead->LocationNodeMasterId.Find();
  }
  if (!node) node = db.LocationNodesMaster.GetByEpisodeMasterId[episode].First();
  if (!node) return false;
  auto shown = locations.OverrideIfNecessary(node)->EpisodeMasterId;
  return shown && *shown == episode;
}

std::vector<EpisodeCell> EpisodeShelves::EpisodesOf(i64 chapter, opt<i64> eventGroup) const {
  std::vector<EpisodeCell> cells;
  for (auto& episode : db.EpisodesMaster.GetByChapterMasterId[chapter]) {
    if (!eventGroup && !IsShownOnMap(episode->Id)) continue;
    auto access = locations.CanAceessEpisode(episode->Id, eventGroup);
    cells.push_back({.Id = episode->Id,
                     .Title = Plain(episode->Title),
                     .SubTitle = Plain(episode->SubTitle),
                     .Picture = AcquireMainEpisodeThumbnailAssetKey(episode->AssetId),
                     .Viewable = access.CanAccess || IsRead(episode->Id),  // also when its event begins anew
                     .HasUnreadBadge = access.CanAccess && !IsRead(episode->Id),
                     .LockMessage = std::string("【解放条件】\n") +
                                    (eventGroup ? "イベントクエスト" : "メインクエスト") + access.UnlockDescription +
                                    "をクリア"});
  }
  return cells;
}

// ---- Events

std::vector<EpisodeCell> EpisodeShelves::EventChapters(const std::vector<i64>& chapters) const {
  std::vector<EpisodeCell> cells;
  for (auto id : chapters) {
    auto chapter = db.ChaptersMaster[id];
    if (!chapter->EventMasterId) continue;
    auto event = chapter->EventMasterId.Find();
    if (!event->StartDate || *event->StartDate >= time.Now()) continue;
    auto stories = db.EpisodesMaster.GetByChapterMasterId[id];
    if (stories.empty()) continue;
    auto& last = *(stories.end() - 1);
    opt<i64> group;
    if (event->EventGroupMasterId) group = i64(*event->EventGroupMasterId);
    bool isCleared = IsRead(last->Id);
    bool isUnread = std::ranges::any_of(stories, [&](auto& episode) {
      return locations.CanAceessEpisode(episode->Id, group).CanAccess && !IsRead(episode->Id);
    });
    auto condition = "「" + Plain(event->Name) + "」シナリオ" + Plain(last->Title) + "をクリアで解放されます";
    cells.push_back({.Id = id,
                     .EventGroupMasterId = (group ? *group : 0),
                     .Title = Plain(chapter->Title),
                     .SubTitle = "開始日：" + ToGameDay(*event->StartDate),
                     .Picture = LoadEventBannerTexture(chapter->AssetId),
                     .Viewable = isCleared,
                     .HasUnreadBadge = isCleared && isUnread,
                     .LockMessage = condition,
                     .UnlockCondition = condition});
  }
  PutFirst(cells, IsViewable);
  return cells;
}

// ---- Students and memories

std::vector<EpisodeCell> EpisodeShelves::CharacterEpisodes(const std::vector<i64>& ids) const {
  std::vector<EpisodeCell> cells;
  const auto least = db.CharacterAffectionLevelsMaster.MinLevel();
  for (auto id : ids) {
    auto episode = db.EpisodesMaster[id];
    if (!episode->CharacterMasterId) continue;
    auto style = episode->CharacterMasterId.Find();
    auto own = ClosestStyle(db, style->Id);
    auto access = locations.CanAceessCharacterEpisode(id, style->Id);
    EpisodeCell cell{.Id = id,
                     .Title = Plain(episode->Title),
                     .SubTitle = Plain(episode->SubTitle),
                     .Picture = AcquireCharacterSquareIllustAssetKey(style->AssetId),
                     .Viewable = access.CanAccess,
                     .HasCharacter = bool(own),
                     .HasMemory = bool(MemoryGivenBy(db, *episode)),
                     .IsFavorite = db.FavoriteEpisodes.Naming(episode).First()->IsFavorite,
                     .AffectionLevel = own ? own->AffectionLevel : least,
                     .UnlockConditionAffectionLevel = access.UnlockConditionAffectionLevel};
    cell.HasUnreadBadge = cell.Viewable && !IsRead(id);
    if (!own) cell.LockMessage = "キャラクターを所持していません";
    else if (!access.CanAccess)
      cell.LockMessage = "親愛度をLv" + std::to_string(cell.UnlockConditionAffectionLevel) + "に";
    const auto way = i64{cell.UnlockConditionAffectionLevel} - least;
    cell.AffectionPart = way > 0 ? std::clamp((i64{cell.AffectionLevel} - least) / double(way), 0.0, 1.0) : 1;
    cells.push_back(std::move(cell));
  }
  PutFirst(cells, [](auto& cell) { return 2 * cell.Viewable + cell.HasCharacter; });
  return cells;
}

std::vector<EpisodeCell> EpisodeShelves::MemoryEpisodes(const std::vector<i64>& ids) const {
  std::vector<EpisodeCell> cells;
  for (auto id : ids) {
    auto episode = db.EpisodesMaster[id];
    if (!episode->MemoryMasterId) continue;
    auto memory = episode->MemoryMasterId.Find();
    bool isOwned = bool(db.Memories.Naming(memory).First());
    cells.push_back({.Id = id,
                     .Title = Plain(episode->Title),
                     .SubTitle = Plain(episode->SubTitle),
                     .Picture = AcquireMemorySquareIllustAssetKey(memory->AssetId),
                     .Viewable = isOwned,
                     .HasUnreadBadge = isOwned && !IsRead(id),
                     .LockMessage = isOwned ? "" : "メモリーを所持していません"});
  }
  PutFirst(cells, IsViewable);
  return cells;
}

std::vector<CharacterEpisodeFilterModel> EpisodeShelves::CharacterModels(const std::vector<i64>& ids) const {
  std::vector<CharacterEpisodeFilterModel> models;
  for (auto id : ids) {
    auto episode = db.EpisodesMaster[id];
    if (!episode->CharacterMasterId) continue;
    auto style = episode->CharacterMasterId.Find();
    auto memory = MemoryGivenBy(db, *episode);
    models.push_back({.EpisodeMaster = episode,
                      .Episode = db.Episodes.Naming(episode).First(),
                      .CharacterMaster = style,
                      .CharacterBaseMaster = style->CharacterBaseMasterId.Find(),
                      .MemoryName = memory ? Plain(db.MemoriesMaster[memory->ThingId]->Name) : "",
                      .Favorite = db.FavoriteEpisodes.Naming(episode).First()->IsFavorite});
  }
  return models;
}

std::vector<MemoryEpisodeFilterViewModel> EpisodeShelves::MemoryModels(const std::vector<i64>& ids) const {
  std::vector<MemoryEpisodeFilterViewModel> models;
  for (auto id : ids) {
    auto episode = db.EpisodesMaster[id];
    if (!episode->MemoryMasterId) continue;
    models.push_back({.EpisodeMaster = episode,
                      .Episode = db.Episodes.Naming(episode).First(),
                      .MemoryMaster = episode->MemoryMasterId.Find()});
  }
  return models;
}

std::vector<i64> EpisodeShelves::CharactersWithLockedEpisodes(const std::vector<i64>& ids) const {
  std::vector<i64> locked;
  for (auto id : ids) {
    auto episode = db.EpisodesMaster[id];
    if (!episode->CharacterMasterId) continue;
    auto own = ClosestStyle(db, *episode->CharacterMasterId);
    if (!own || std::ranges::count(locked, own->Id)) continue;  // once, so that the player can go through them
    if (!locations.CanAceessCharacterEpisode(id, *episode->CharacterMasterId).CanAccess) locked.push_back(own->Id);
  }
  return locked;
}
