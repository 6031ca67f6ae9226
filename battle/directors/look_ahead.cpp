/*
 * Loads in the background what the coming events will show. Load takes the two common skill
 * effects first, then the events, and at last the cockpits of the players. LoadFor chooses by kind
 * of event, and effects go through LoadEffect, which asks for each key once in a run.
 */
#include "battle/directors/look_ahead.h"

#include "base/side_by_side.h"

Task<> LookAhead::Load(std::vector<IBattleEngineEvent> events) {
  // A new run asks for every effect again, even if an earlier run was stopped halfway.
  begun.clear();
  co_await WhenAll(LoadEffect(std::string(Constants::PassiveSkillVfxKey)),
                   LoadEffect(std::string(Constants::ActiveSkillVfxKey)));
  co_await SideBySide<IBattleEngineEvent>(std::move(events), [this](auto event) { return LoadFor(std::move(event)); });
  co_await SideBySide<ActorPtr>(actors.AcquirePlayerActors(), [this](auto player) { return cockpits.Bring(player); });
  isOver = true;
}

// The player's fronts are needed only for a victory, so another outcome does not load them.
Task<> LookAhead::LoadFor(IBattleEngineEvent event) {
  if (auto* spawned = event.As<PawnSpawnedEvent>()) co_await actors.Preload(*spawned->Pawn);
  if (auto* targeted = event.As<PawnsAreTargetedEvent>()) co_await LoadSkill(*targeted);
  if (auto* received = event.As<PawnReceivedVfxEvent>()) co_await LoadEffect(std::string(received->VfxAssetId));
  if (event.As<PawnDiedEvent>()) co_await LoadEffect(std::string(Constants::FarewellVfxKey));
  auto* end = event.As<BattleEndedEvent>();
  if (end && end->Outcome == BattleOutcome::Victory) co_await actors.PreloadFronts();
}

/// Once: whoever waited for one that is on its way already would keep others from coming.
Task<> LookAhead::LoadEffect(std::string key) {
  // insert tells whether the key is new. If three events name one effect, the first loads it and
  // the other two end at once, perhaps before it is there.
  if (begun.insert(key).second) co_await effects.Preload(std::move(key));
}

// Follows the same choice as SkillDirector::CreateSkillData: an extra skill takes precedence over
// a cut-in. If the two drift apart, the wrong film is loaded ahead.
Task<> LookAhead::LoadSkill(one<PawnsAreTargetedEvent> event) {
  auto group = model.FindTargetGroup(event->SkillTargetGroupId);
  auto user = model.FindPawn(event->TargetedBy->Id);
  if (!group || !user) co_return;
  co_await LoadEffect(std::string(group->VfxAssetId));
  if (event->ShowExtraSkillVfx && model.ShowsExtraSkillOf(std::string(user->AssetId))) {
    co_await figures.PreloadBattleExtraSkillMecanim(std::string(user->AssetId));
  } else if (!group->CutInAssetId.empty()) {
    co_await cache.Preload("VA/" + group->CutInAssetId, StageLayers::Overlay);
    // The user may not be on the field yet; then only the cut-in is loaded here.
    if (auto actor = actors.AcquireActor(*event->TargetedBy->Id)) co_await cockpits.Bring(actor);
  }
}
