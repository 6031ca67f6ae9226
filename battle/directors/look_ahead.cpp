#include "battle/directors/look_ahead.h"

Task<> LookAhead::Load(std::vector<IBattleEngineEvent> events) {
  for (auto& event : events) {
    if (auto* spawned = event.As<PawnSpawnedEvent>()) co_await actors.Preload(*spawned->Pawn);
    if (auto* targeted = event.As<PawnsAreTargetedEvent>()) co_await LoadSkill(*targeted);
    if (auto* received = event.As<PawnReceivedVfxEvent>()) co_await effects.Preload(std::string(received->VfxAssetId));
    if (event.As<PawnDiedEvent>()) co_await effects.Preload(std::string(Constants::FarewellVfxKey));
    auto* end = event.As<BattleEndedEvent>();
    if (end && end->Outcome == BattleOutcome::Victory) co_await actors.PreloadFronts();
  }
  for (auto& player : actors.AcquirePlayerActors()) co_await cockpits.Bring(player);
  isOver = true;
}

Task<> LookAhead::LoadSkill(one<PawnsAreTargetedEvent> event) {
  auto group = model.FindTargetGroup(event->SkillTargetGroupId);
  auto user = model.FindPawn(event->TargetedBy->Id);
  if (!group || !user) co_return;
  co_await effects.Preload(std::string(group->VfxAssetId));
  if (event->ShowExtraSkillVfx && model.ShowsExtraSkillOf(std::string(user->AssetId))) {
    co_await figures.PreloadBattleExtraSkillMecanim(std::string(user->AssetId));
  } else if (!group->CutInAssetId.empty()) {
    co_await cache.Preload("VA/" + group->CutInAssetId, StageLayers::Overlay);
    if (auto actor = actors.AcquireActor(*event->TargetedBy->Id)) co_await cockpits.Bring(actor);
  }
}
