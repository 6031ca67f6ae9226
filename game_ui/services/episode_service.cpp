/*
 * Sorts episodes onto shelves, keeps track of which are read, fetches the scripts of scenes and
 * starts their playback. Reading goes through the store: an episode is traced to its place on a
 * map, the server is told, and the store then shows whether it worked. Scripts that have arrived
 * stay in one map shared by the urgent and the early download, while two more maps hold the
 * downloads under way. The methods that start playback differ in how they choose the scene and
 * whether they ask about voices, and they all end in Play.
 */
#include "game_ui/services/episode_service.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/endpoints/story.h"
#include "api/records/event.h"
#include "api/records/item.h"
#include "api/records/notification.h"
#include "api/records/quest.h"
#include "api/records/response.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "app/local_settings.h"
#include "assets/keys.h"
#include "base/log.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/missing_data.h"

namespace {

// The first match wins: a character outranks a memory, and both outrank the chapter. An episode
// with none of them, or whose chapter can't be found, gets None and is left off the shelves.
EpisodeTypes TypeOf(const EpisodeMaster& episode) {
  if (episode.CharacterMasterId) return EpisodeTypes::Character;
  if (episode.MemoryMasterId) return EpisodeTypes::Memory;
  auto chapter = episode.ChapterMasterId.Find();
  if (!chapter) return EpisodeTypes::None;
  // A chapter may belong to an event and still be main story, when that event is itself of the
  // type MainQuest.
  bool isMain = !chapter->EventMasterId || chapter->EventMasterId->Type == EventTypes::MainQuest;
  return isMain ? EpisodeTypes::Main : EpisodeTypes::Event;
}

/// Where the episode stands on the maps, maybe in place of another one.
std::vector<one<LocationNodeMaster>> PlacesOf(const IMemoryDB& db, i64 episode) {
  auto nodes = db.LocationNodesMaster.GetByEpisodeMasterId[episode];
  std::vector<one<LocationNodeMaster>> places(nodes.begin(), nodes.end());
  if (!places.empty()) return places;
  for (auto& instead : db.OverrideLocationNodesMaster.GetByEpisodeMasterId[episode]) {
    places.push_back(instead->LocationNodeMasterId.Find());
  }
  return places;
}

bool IsOfEventGroup(const one<LocationNodeMaster>& place) {
  return bool(place->LocationMasterId->EventMasterId->EventGroupMasterId);
}

}  // namespace

// Main and Event hold ids of chapters, Character and Memory ids of episodes, so a caller must look
// at the key before using an id. All four shelves are there even when empty.
std::map<EpisodeTypes, std::vector<i64>> EpisodeService::GroupEpisodeOrChapterMasterIdByEpisodeType() const {
  using enum EpisodeTypes;
  std::map<EpisodeTypes, std::vector<i64>> shelves{{Main, {}}, {Event, {}}, {Character, {}}, {Memory, {}}};
  for (auto episode : db.EpisodesMaster) {
    auto type = TypeOf(*episode);
    if (type == None) continue;
    i64 id = type == Main || type == Event ? i64(episode->ChapterMasterId) : episode->Id;
    auto& shelf = shelves[type];
    // Episodes of one chapter give the same id: three of chapter 7 put a single 7 on the shelf.
    if (!std::ranges::count(shelf, id)) shelf.push_back(id);
  }
  // The two kinds of ids are looked up in different tables, hence two loops. Equal orders keep the
  // order of the master data.
  for (auto type : {Main, Event}) {
    std::ranges::stable_sort(shelves[type], {}, [this](i64 id) { return db.ChaptersMaster[id]->Order; });
  }
  for (auto type : {Character, Memory}) {
    std::ranges::stable_sort(shelves[type], {}, [this](i64 id) { return db.EpisodesMaster[id]->Order; });
  }
  return shelves;
}

// ---- Reading

bool EpisodeService::IsReadEpisode(i64 episodeMasterId) const {
  auto own = [this](ref<EpisodeMaster> episode) { return db.Episodes.Naming(episode).First(); };
  // The player's own row decides, even when it says unread. Only without one is the other episode
  // of the same place asked, since an episode and its replacement count as one story.
  if (auto known = own(episodeMasterId)) return known->IsRead;
  if (auto node = db.LocationNodesMaster.GetByEpisodeMasterId[episodeMasterId].First()) {
    auto instead = db.OverrideLocationNodesMaster.GetByLocationNodeMasterId[node->Id].First();
    return instead->EpisodeMasterId && own(*instead->EpisodeMasterId)->IsRead;
  }
  // The other way round: this episode is the replacement, so the one that the node names itself is
  // asked.
  auto instead = db.OverrideLocationNodesMaster.GetByEpisodeMasterId[episodeMasterId].First();
  if (!instead) return false;
  auto node = instead->LocationNodeMasterId.Find();
  return node->EpisodeMasterId && own(*node->EpisodeMasterId)->IsRead;
}

Task<> EpisodeService::PostRead(i64 episodeMasterId, bool isNewStory) {
  auto places = PlacesOf(db, episodeMasterId);
  auto place = places.begin();
  // With several places, the one whose event group fits the kind of story is taken: a new story
  // needs a place with a group, any other a place without. A single place is taken unchecked
  // unless the story is new.
  if (isNewStory || places.size() > 1) place = std::ranges::find(places, isNewStory, IsOfEventGroup);
  if (!places.empty() && place == places.end()) {
    co_return TellMissing("location for the episode " + std::to_string(episodeMasterId));
  }
  opt<i64> location;
  // An episode that stands on no map is still sent, only without a location.
  if (!places.empty()) location = i64((*place)->LocationMasterId);
  auto send = [&] {
    return location ? api(PostApiEpisodesReadPost, *location, episodeMasterId)
                    : api(PostApiEpisodesReadPost, episodeMasterId);
  };
  // One that was read before may still open a place on its map: then nothing tells whether the call has arrived.
  bool wasRead = IsReadEpisode(episodeMasterId);
  auto answer = co_await lost.Send(send, [&] { return !wasRead && IsReadEpisode(episodeMasterId); });
  if (IsLost(answer)) TellReward(episodeMasterId);
}

/// Of a story whose answer, which would have told it, was lost.
void EpisodeService::TellReward(i64 episodeMasterId) {
  auto package = db.EpisodesMaster[episodeMasterId]->RewardPackageMasterId;
  if (!package) return;
  ReceiveEpisodeReward told;
  for (auto reward : db.RewardsMaster.GetByRewardPackageMasterId[*package]) {
    told.ReceivedThings.push_back(
        ReceivedThing{.Type = reward->ThingType, .Id = i64(reward->ThingId), .Quantity = reward->ThingQuantity});
  }
  api.OnNotificated({told});
}

Task<list<one<SceneFrameMaster>>> EpisodeService::DownloadSceneFrameMasters(i64 sceneMasterId) {
  // An early download under way is awaited first, so that the script isn't fetched twice. Its
  // result is dropped here because success shows in the scripts below, and after a failure the
  // urgent download still gets its turn.
  if (auto& coming = foreseen[sceneMasterId]; !coming.IsDone()) (void)co_await OnItsOwn(coming);
  if (auto kept = scripts.find(sceneMasterId); kept != scripts.end()) co_return kept->second;
  auto& download = downloads[sceneMasterId];
  // A second caller joins the download that is running. A failed one leaves no script behind, so
  // the next call starts afresh.
  if (download.IsDone()) download = Download(sceneMasterId, false);
  co_return co_await OnItsOwn(download);
}

Task<list<one<SceneFrameMaster>>> EpisodeService::ForeseeSceneFrameMasters(i64 sceneMasterId) {
  if (auto kept = scripts.find(sceneMasterId); kept != scripts.end()) co_return kept->second;
  auto& coming = foreseen[sceneMasterId];
  if (coming.IsDone()) coming = Download(sceneMasterId, true);
  co_return co_await OnItsOwn(coming);
}

Task<list<one<SceneFrameMaster>>> EpisodeService::Download(i64 sceneMasterId, bool isAhead) {
  auto path = co_await (isAhead ? api.Meanwhile(GetApiEpisodeScenesDataSource, sceneMasterId)
                                : api(GetApiEpisodeScenesDataSource, sceneMasterId));
  if (!path) co_return {};
  auto frames = co_await connection.DownloadAsync<list<one<SceneFrameMaster>>>(
      api.Environment()->MasterDataUrl + path->String, isAhead);
  if (!frames) {
    // An early download fails quietly, as the script is fetched again when it is needed. Either
    // way the caller gets an empty list, which isn't kept.
    if (!isAhead) Log::Error("The scene " + std::to_string(sceneMasterId) + " has no script: " + frames.error());
    co_return {};
  }
  co_return scripts[sceneMasterId] = std::move(*frames);
}

std::string EpisodeService::ParseScenarioVoice(std::string_view identifier) const {
  if (!identifier.starts_with('c')) return AcquireScenarioVoiceKey(identifier);
  auto own = identifier.substr(std::min(identifier.find_first_not_of('c'), identifier.size()));
  auto slash = own.find('/');
  if (slash == own.npos) {
    Log::Warning("A script names no voice with " + std::string(identifier));
    return "";
  }
  auto line = own.substr(slash + 1);
  return AcquireCharacterMiscellaneousVoiceKey(own.substr(0, slash), line.substr(0, line.find('/')));
}

// ---- Playing

bool EpisodeService::DoNotShowVoiceDownload() const { return settings.Load()->Scenario.DoNotShowVoiceDownload; }

one<SceneMaster> EpisodeService::FirstSceneOf(i64 episodeMasterId) const {
  return db.ScenesMaster.GetByEpisodeMasterId[episodeMasterId].First();
}

Task<bool> EpisodeService::MoveToFirstScene(i64 episodeMasterId) {
  return Play(FirstSceneOf(episodeMasterId), DoNotShowVoiceDownload());
}

Task<bool> EpisodeService::MoveToScene(i64 sceneMasterId) {
  return Play(db.ScenesMaster[sceneMasterId], DoNotShowVoiceDownload());
}

Task<bool> EpisodeService::MoveToScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload) {
  // Episodes of the tutorial start without the question about voices, whatever the player's
  // setting.
  bool isOfTutorial = std::ranges::count(db.TutorialsMaster.EpisodeMasterIds(), episodeMasterId);
  return Play(FirstSceneOf(episodeMasterId), forceDoNotShowVoiceDownload || isOfTutorial || DoNotShowVoiceDownload());
}

Task<bool> EpisodeService::MoveToNewStoryScenario(i64 episodeMasterId, bool forceDoNotShowVoiceDownload) {
  return Play(FirstSceneOf(episodeMasterId), forceDoNotShowVoiceDownload || DoNotShowVoiceDownload(), true);
}

Task<bool> EpisodeService::Play(one<SceneMaster> scene, bool doNotShowVoiceDownload, bool isNewStory) {
  // Covers an episode without scenes too, as FirstSceneOf then finds nothing. The player is told,
  // and the caller gets false.
  if (!scene || scene->IsAdult) {
    toast.ThrowWarning("このエピソードは再生できません");
    co_return false;
  }
  if (!doNotShowVoiceDownload) {
    // Turning the question down calls off the playback and not just the voices.
    if (!co_await Open(navigator, EpisodeVoiceSettingArgs{scene->EpisodeMasterId})) co_return false;
  }
  co_return co_await Reach(navigator, ScenarioArgs{scene->Id, isNewStory});
}
