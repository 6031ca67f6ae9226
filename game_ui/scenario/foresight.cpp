/*
 * Fetches ahead what later frames need, so that pictures, sounds and films are there in time. One
 * task walks the coming frames, then the next scene, then the films, and finally asks the story
 * for its next battle. Showing and looking ahead share a single film task, so one film is loading
 * at a time.
 */
#include "game_ui/scenario/foresight.h"

#include "assets/asset_bundles.h"
#include "base/loop.h"
#include "game_ui/scenario/scenario_controller.h"
#include "game_ui/scenario/stage/scenario_stage.h"
#include "game_ui/services/bgm_service.h"

void Foresight::BeginScene() {
  preparing.Stop();
  prepared.clear();
  filmsAhead.clear();
  isNextScenePrepared = false;
}

void Foresight::Stop() {
  preparing.Stop();
  film.Stop();
}

/// The next frame waits for none of those after it.
void Foresight::LookAhead() {
  auto coming = story->Foresee();
  if (!coming.empty()) Prepare(coming.front()).Forget();
  // A walk that is already running is left alone, so frames foreseen meanwhile wait for a later
  // call.
  if (!preparing.IsRunning()) preparing.Run([&] { return PrepareAll(std::move(coming)); }).Forget();
}

Task<> Foresight::PrepareAll(std::vector<ScenarioFrameViewModel> coming) {
  for (auto& next : coming) {
    // Each id is walked once in a scene, which is why BeginScene must empty the set: ids start
    // again at 1 there.
    if (!prepared.insert(next.Id).second) continue;
    if (!next.Video.empty()) filmsAhead.push_back(next.Video);
    co_await Prepare(std::move(next));
  }
  if (!std::exchange(isNextScenePrepared, true)) {
    if (auto first = co_await story->ForeseeNextScene()) co_await Prepare(std::move(*first));
  }
  while (true) {
    co_await Until([this] { return !*story->IsLoading; });  // the player waits for another one
    if (filmsAhead.empty()) break;
    // A copy, since Film may erase the entry while this waits.
    auto id = filmsAhead.front();
    (void)co_await Load(id);
    std::erase(filmsAhead, id);
  }
  story->LoadNextBattle();
}

Task<> Foresight::Prepare(ScenarioFrameViewModel next) {
  std::vector<std::string> sounds;
  if (!next.BgmAssetId.empty()) sounds.push_back(AcquireBgmKey(music->GetBgmArgsByAssetId(next.BgmAssetId).AssetId));
  if (!next.SoundEffect.empty()) sounds.push_back(AcquireScenarioSoundEffectKey(next.SoundEffect));
  if (!next.BackgroundVoice.empty()) sounds.push_back(AcquireScenarioVoiceKey(next.BackgroundVoice));
  co_await WhenAll(::Prepare(next.Background), assets->Fetch(std::move(sounds), {}), stage->Prepare(next));
}

// ---- Films

Task<IDirectAssetProvider::Content> Foresight::Film(std::string id) {
  std::erase(filmsAhead, id);
  return Load(std::move(id));
}

/// On its way once, however often it is asked for.
Task<IDirectAssetProvider::Content> Foresight::Load(std::string id) {
  // A running load of the same film is shared, while another id stops it.
  if (id != filmId || film.IsDone()) {
    film.Stop();
    filmId = id;
    film = films->LoadAdventureVideo(id);
  }
  return film;
}
