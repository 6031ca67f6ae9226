/*
 * Holds what several directors share: voices, status displays, the camera's focus and effects on
 * actors. UpdateStatus stores the status on the actor, and UpdateTeamHealthGauge later sums up
 * those stored values, so it must come after. AttachVfx and DetachVfx work on the actor's
 * AttachedVfx, which holds at most one effect for each key.
 */
#include "battle/directors/director.h"

#include "base/at_end.h"
#include "battle/hud/actor_status_view.h"
#include "battle/stage/listen_alone.h"

Task<> Director::Speak(ActorPtr actor, std::string voice) {
  actor->VoiceIsPlaying = true;
  // Clears the flag on every way out, also when playing the voice throws.
  AtEnd fallSilent([&] { actor->VoiceIsPlaying = false; });
  co_await audio.PlayVoiceAmongOthers(AcquireCharacterBattleVoiceKey(actor->AssetId, voice));
}

Vec3 Director::DamagePoint(const Actor& actor) const {
  // A model without this bone gives the actor's place instead.
  return stage.BoneOf(actor.Mecanim(), MecanimController::DamageBoneFollowerKey).value_or(actor.Place.Position());
}

void Director::UpdateStatus(Actor& actor, const one<StatusView>& status) {
  actor.Status = status;
  actor.UpdateHudEmergencyState(*status);
  for (auto& view : {actor.ActorIcon, actor.WorldIcon}) {
    if (!view) continue;
    view->UpdateStatus(*status);
    view->UpdateVisualState(actor);
  }
  cockpits.TryUpdateStatus(actor);
  if (model.IsBoss(actor.Id)) hud.UpdateBossHealthGauge(actor, *status);
}

Task<> Director::UpdateTeamHealthGauge() {
  // IsEnemyActor is the index: 0 for players, 1 for enemies. Players with 300 of 500 and 200 of
  // 200 give 500 of 700. The dead stay in the sum, so the maximum does not shrink when somebody
  // falls.
  i64 current[2]{}, most[2]{};
  for (auto& actor : actors.AcquireActorsIncludingDead()) {
    current[actor->IsEnemyActor] += actor->Status->CurrentHp;
    most[actor->IsEnemyActor] += actor->Status->MaxHp;
  }
  return hud.UpdateTeamHealthGauge(current[0], most[0], current[1], most[1]);
}

Task<> Director::FocusOn(const Actor& actor) {
  effects.SetInvolved({&actor.Mecanim()});
  camera.SetFollowTarget(actor.Place);
  camera.SetFollowPosition(actor.Place.Position());
  camera.SetFocusLookAtPosition(actor.Place.Position());
  // A large model on the enemies' side moves the camera for every enemy, not only for the large
  // one itself.
  camera.SetCameraOffset(actor.LargeScaleMecanim || (actor.IsEnemyActor && model.HasLargeScaleMecanim));
  camera.TransitionTo(CameraTypes::TargetFocus);
  return camera.AwaitCameraTransition();
}

Task<VfxHandler*> Director::AttachVfx(ActorPtr actor, std::string_view key, std::string_view group) {
  std::string name(key);
  // An effect that is already attached is given back as it is and not started again.
  if (auto attached = actor->AttachedVfx.find(name); attached != actor->AttachedVfx.end()) co_return attached->second;
  auto bone = actor->Mecanim().TryGetBoneFollower(group).value_or("");
  auto* effect = co_await effects.TryAquireVfxHandler(name, actor->Mecanim(), bone);
  if (!effect) co_return nullptr;
  actor->AttachedVfx[name] = effect;
  // One that ends by itself may serve somebody else then.
  (void)effect->OnEndEventReceived.Subscribe([actor, name] { actor->AttachedVfx.erase(name); });
  effect->Owner().SetActive(true);
  co_return effect;
}

void Director::DetachVfx(Actor& actor, std::string_view key) {
  // Taken out of the map before it is switched off. An unknown key gives an empty node, and
  // nothing happens.
  auto attached = actor.AttachedVfx.extract(std::string(key));
  if (attached) attached.mapped()->Owner().SetActive(false);
}

Task<> Director::ShowToItsEnd(VfxHandler* title) {
  constexpr double Longest = 5;
  if (!title) co_return;
  // Shared with the listener, which may still be called after the time has run out and this
  // coroutine has ended.
  auto isOver = std::make_shared<bool>();
  // Listens before the title is switched on, so that even an immediate end is heard.
  ListenAlone(title->OnEndEventReceived, [isOver] { *isOver = true; });
  Element shown = title->Owner();  // the title itself goes with a battle that is left
  shown.SetActive(true);
  // A title that never reports its end is hidden after 5 seconds, so nobody waits for it forever.
  double latest = Loop::Main().Time() + Longest;
  co_await Until([=] { return *isOver || Loop::Main().Time() >= latest; });
  if (shown) shown.SetActive(false);
}
