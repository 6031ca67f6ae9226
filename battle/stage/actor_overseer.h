#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/core/battle_data_storage_model.h"
#include "battle/core/downloads.h"
#include "battle/stage/stage.h"

/// Everybody on the field, from the moment they come until the scene is cleared. The dead stay on the list.
class ActorOverseer : public Kept, public IDisposable {
 public:
  /// Brings a pawn onto its place of the field. None when there is no model for it.
  Task<ActorPtr> CreateActor(PawnView view);
  /// Loads a pawn's model ahead.
  Task<> Preload(const PawnView& view);
  /// How somebody looks who stands with the back to the player, seen from the front. None for all others.
  Task<SpineMecanimPtr> FrontOf(const Actor& actor);
  Task<> PreloadFronts();
  /// Turns an actor round on the spot. In the middle of that `front` takes the place of its figure, and `changed` is
  /// called.
  Task<> TurnRound(ActorPtr actor, SpineMecanimPtr front, std::function<void()> changed);
  void ClearActorList();
  void Dispose() override { ClearActorList(); }

  /// In the order in which they came; only the living, unless the name says otherwise.
  ActorPtr AcquireActor(const PawnId& id) const;
  Actors AcquireActors() const;
  Actors AcquireActors(const std::vector<PawnId>& ids) const;  // these, also the dead, in this order
  Actors AcquireActors(bool enemyActors) const;
  Actors AcquireActorsIncludingDead() const { return actors; }
  Actors AcquireActorsIncludingDead(bool enemyActors) const;
  Actors AcquireEnemyActors() const { return AcquireActors(true); }
  Actors AcquirePlayerActors() const { return AcquireActors(false); }
  Actors AcquireEnemyActorsIncludingDead() const { return AcquireActorsIncludingDead(true); }
  Actors AcquirePlayerActorsIncludingDead() const { return AcquireActorsIncludingDead(false); }
  ActorPtr AcquireFirstEnemyActor() const { return First(AcquireEnemyActors()); }
  ActorPtr AcquireFirstPlayerActor() const { return First(AcquirePlayerActors()); }

  /// Above somebody's head, on the canvas; none while the camera doesn't see that, or somebody else stands before it.
  std::optional<Vec2> StatusPoint(const Actor& actor) const;

  /// Their slots on the field, and in lists where front and back row take turns.
  static int FormationLocationViewToFieldPositionIndex(const FormationLocationView& view);
  static int FormationLocationViewToPositionIndex(const FormationLocationView& view);

 private:
  /// One that was lost on its way is asked for again: without it somebody would be missing to the end.
  Task<SpineMecanimPtr> RequestModel(std::string id);
  static ActorPtr First(const Actors& some) { return some.empty() ? nullptr : some.front(); }
  bool IsBehindSomebody(const Actor& actor, Vec2 point) const;

  Stage& stage = Given();
  ISpineAssetProvider& figures = Given();
  BattleDataStorageModel& model = Given();
  Downloads& downloads = Given();
  Actors actors;
};
