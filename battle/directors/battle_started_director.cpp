/*
 * Opens a battle. Play loads the field, the arrivals and the camera's entrance together, prepares
 * the cockpits and gives the music a short while, and only then marks the battle as begun and lets
 * the title, the voices and the camera run side by side. The memories load from the very start but
 * never hold anything up: they are shown after the title only if they are complete by then.
 * HandOver comes last and gives the player the controls.
 */
#include "battle/directors/battle_started_director.h"

#include <algorithm>
#include <charconv>
#include <ranges>

#include <fmt/core.h>

#include "assets/keys.h"
#include "base/patience.h"
#include "base/random.h"
#include "battle/directors/flow_director.h"
#include "battle/directors/look_ahead.h"
#include "engine/picture.h"
#include "engine/templates.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/unlock_function_service.h"

namespace {

constexpr double OverlaySeconds = 0.2;
constexpr double ReplyWithin = 0.029;
constexpr double LongestWaitForMusic = 2;  // then it joins the battle when it is there

// Home soundtracks
constexpr i64 ExerciseMusic = 10017, MazeMusic = 10016;

constexpr double Confident = 0.7, Frightened = 1.42;  // how strong the enemies are beside the players

struct StartVoices {
  CharacterBattleVoiceTypes Lead, Reply;
};
// The first match wins: a boss goes before strength, and strength before attributes. Both bounds
// are included. Enemies of 700 against players of 1000 give 0.7 and a confident start, 1420 gives
// 1.42 and a frightened one, and between them the enemies' advantage decides.
StartVoices ChooseVoices(bool hasBoss, double powerRatio, bool enemiesHaveAdvantage) {
  using enum CharacterBattleVoiceTypes;
  if (hasBoss) return {StartBoss, StartReply};
  if (powerRatio <= Confident) return {StartConfident, StartConfidentReply};
  if (powerRatio >= Frightened) return {StartFrightened, StartFrightenedReply};
  if (enemiesHaveAdvantage) return {StartNegative, StartNegativeReply};
  return {StartNormal, StartReply};
}

i64 DefaultMusic(BattleTypes type) {
  return type == BattleTypes::ScoreAttack ? ExerciseMusic
         : type == BattleTypes::Maze      ? MazeMusic
                                          : Constants::BattleMusic;
}

}  // namespace

Task<> BattleStartedDirector::Play(one<BattleStartedEvent>, Release) {
  model.SlowMotionOnBattleEndWasTriggered = false;
  texts.ResetTotalDamage();
  // Held without waiting, like the title on the next line, so that both load while the field does.
  auto memories = LoadMemories();
  auto announced = effects.TryAquireVfxHandlerOnOverlayLayer(std::string(Constants::EntranceVfxKey));
  co_await WhenAll(arrivals.AwaitArrivals(),
                   field.LoadField(std::string(model.MasterData->BattleFieldConfigurationJson)),
                   camera.PrepareEntranceAnimation());
  // The materials exist only once LoadField is through, hence after the wait for all three.
  for (auto& material : field.AcquireFieldMaterials()) effects.AddFieldMaterial(material);

  auto players = actors.AcquirePlayerActors(), enemies = actors.AcquireEnemyActors();
  // The cockpits are prepared in the order of the positions, and equal positions keep the order
  // they came in.
  std::ranges::stable_sort(players, {}, &Actor::PositionIndex);
  co_await cockpits.PrepareCockpitView(players);
  camera.TransitionTo(CameraTypes::Field);
  camera.ConfigureBlendCamera(0.2);
  camera.EnablePostProcessing();
  auto* entrance = co_await std::move(announced);
  co_await downloads.Await(EndWaitAfter(LongestWaitForMusic, StartMusic()));
  model.HasBegun = true;

  auto title = ShowToItsEnd(entrance);
  ahead.Start(processor.Upcoming());
  processor.Accompany(PlayStartVoices(players, enemies));
  field.SetActive(true);
  co_await camera.PlaybackEntranceAnimation();
  co_await std::move(title);
  // Asks whether loading is done before it asks for the result, and drops the memories if it is
  // not. The player never waits for a late picture.
  if (memories.IsDone() && memories.Result()) co_await ShowMemories();

  HandOver();
  co_await NextFrame();
  for (auto& player : players | std::views::take(Constants::CockpitViewMaxCount)) {
    cockpits.AddActorToCockpitView(player);
  }
}

Task<> BattleStartedDirector::StartMusic() {
  std::string_view asked = model.MasterData->BgmAssetId;
  i64 id = Constants::BattleMusic;
  // An empty id and the id of the common battle music both mean that nothing special is asked for,
  // so the type of battle chooses.
  if (asked.empty() || asked == std::to_string(Constants::BattleMusic)) {
    id = DefaultMusic(model.BattleType);
  } else if (auto end = asked.data() + asked.size(); std::from_chars(asked.data(), end, id).ptr != end) {
    id = Constants::BattleMusic;
  }
  return audio.PlayBgm(music.GetBgmArgs(id));
}

Task<> BattleStartedDirector::PlayStartVoices(Actors players, Actors enemies) {
  if (players.empty()) co_return;
  auto power = [&](const Actors& side) {
    i64 sum = 0;
    for (auto& actor : side) sum += model.FindPawn(actor->Id)->CombatPower;
    return static_cast<double>(sum);
  };
  // Players without any power count as frightened, which also avoids a division by zero.
  double own = power(players), ratio = own < 1 ? Frightened : power(enemies) / own;
  auto voices = ChooseVoices(model.HasBoss(), ratio, model.IsPlayerTeamHasAttributesAdvantages(players, enemies));

  auto lead = players[Random::Index(players.size())];
  co_await Speak(lead, name_of(voices.Lead));
  // The lead must not answer itself. If it was alone, there is no reply.
  std::erase(players, lead);
  if (players.empty()) co_return;
  // StartReply, which follows a boss or a normal start, is spoken by all who are left. Any other
  // reply comes from one of them at random.
  if (voices.Reply != Voices::StartReply) co_return Say(players[Random::Index(players.size())], voices.Reply);
  for (auto& player : players) {
    // The small delays add up and keep the voices from starting as one: with four speakers the
    // last begins at most 0.116 seconds after the lead has finished.
    co_await Delay(Random::Real(0, ReplyWithin));
    Say(player, voices.Reply);
  }
}

// The number of memories chooses the effect, so three of them give "Memory_3".
static std::string EntranceOf(const list<one<MemoryMasterView>>& memories) {
  return fmt::format("Memory_{}", memories.size());
}

/// They enter with their pictures, or not at all: nobody waits for them.
Task<bool> BattleStartedDirector::LoadMemories() {
  std::vector<Task<bool>> pictures;
  for (auto& memory : model.MasterData->Memories)
    pictures.push_back(Pictures::Prepare(AcquireMemorySquareIllustAssetKey(memory->AssetId)));
  bool areThere = !pictures.empty();
  areThere = areThere && co_await effects.TryAquireVfxAnimationHandler(EntranceOf(model.MasterData->Memories));
  // The &= has no short circuit, so every picture is awaited even when the effect or an earlier
  // picture has failed.
  for (auto& picture : pictures) areThere &= co_await std::move(picture);
  co_return areThere;
}

Task<> BattleStartedDirector::ShowMemories() {
  auto& memories = model.MasterData->Memories;
  auto* show = co_await effects.TryAquireVfxAnimationHandler(EntranceOf(memories));
  if (!show) co_return;
  // Stops at the shorter of the two, so neither a memory without a slot nor a slot without a
  // memory is touched.
  for (std::size_t slot = 0; slot < std::min(memories.size(), show->Settings().AttachementSlots.size()); ++slot) {
    auto card = Templates::MakeFile("battle/MemoryCard.qml", show->Owner(), true);
    Picture(card).SetKey(AcquireMemorySquareIllustAssetKey(memories[slot]->AssetId));
    show->Attach(card, slot);
  }
  // Not awaited, so the fade runs while the show begins. The fade at the end is awaited, and Play
  // goes on only after it.
  hud.OverlayFadeFadeIn(OverlaySeconds).Forget();
  co_await ShowToItsEnd(show);
  co_await hud.OverlayFadeFadeOut(OverlaySeconds);
}

void BattleStartedDirector::HandOver() {
  using enum UnlockFunctionTypes;
  bool hasSpeed = functions.CanAccess(BattleSpeed), hasCamera = functions.CanAccess(BattleCameraViewChange),
       hasCockpits = functions.CanAccess(BattleCokpitViewChange);
  hud.SetSpeedAvaiability(hasSpeed);
  hud.SetCameraChangeAvaiability(hasCamera);
  hud.SetCockpitViewChangeAvaiability(hasCockpits);
  hud.SetTeamHealthGaugeState(model.BattleType != BattleTypes::ScoreAttack);
  hud.SetHudActive(true);

  // These settle the settings by what is unlocked. EnabledCockpitView is read below, so it must be
  // initialized first.
  model.InitializeBattleSpeedSettings(hasSpeed);
  model.InitializeCameraSettings(hasCamera);
  model.InitializeCockpitViewSettings(hasCockpits);
  hud.SetIntractability(true);
  hud.ChangeCockpitViewHudActive(*model.EnabledCockpitView);
  cockpits.SetCockpitViewVisibility(*model.EnabledCockpitView);
}
