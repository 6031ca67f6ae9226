/*
 * Keeps the list of actors on the field, brings pawns onto it and answers questions about them.
 * CreateActor resolves a pawn's master data, slot and model, then puts the figure on the stage and
 * the actor on the list, which the Acquire methods filter. Dying doesn't remove an actor;
 * ClearActorList does, or a new actor with the same id. Loading and turning take time, so the
 * field may be cleared while they wait.
 */
#include "battle/stage/actor_overseer.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "assets/effects/vfx_handler.h"
#include "base/side_by_side.h"
#include "battle/core/constants.h"
#include "battle/stage/configuration.h"

namespace {

struct Configuration {
  double MecanimScale = Constants::MecanimScale;
  double CameraFocusDistance = Constants::CameraFocusDistance;
  FIELDS(MecanimScale, CameraFocusDistance)
};

template <class Wanted>
Actors Those(const Actors& actors, Wanted wanted) {
  Actors some;
  std::ranges::copy_if(actors, std::back_inserter(some), wanted);
  return some;
}

void RequireSlot(const FormationLocationView& view) {
  auto isWithin = [](auto value, int most) { return static_cast<int>(value) >= 1 && static_cast<int>(value) <= most; };
  if (isWithin(view.Side, 2) && isWithin(view.Line, 2) && isWithin(view.Position, 3)) return;
  throw Error(Error::Kinds::Argument, "there is no such slot on the field: view");
}

}  // namespace

int ActorOverseer::FormationLocationViewToFieldPositionIndex(const FormationLocationView& view) {
  RequireSlot(view);
  return 6 * (static_cast<int>(view.Side) - 1) + 3 * (static_cast<int>(view.Line) - 1) + view.Position - 1;
}
int ActorOverseer::FormationLocationViewToPositionIndex(const FormationLocationView& view) {
  RequireSlot(view);
  return 6 * (static_cast<int>(view.Side) - 1) + static_cast<int>(view.Line) - 1 + 2 * (view.Position - 1);
}

Task<> ActorOverseer::Preload(const PawnView& view) {
  auto master = model.FindPawn(view.Id);
  return master ? figures.Preload(FigureKinds::Battle, BattleModelOf(master->ModelAssetId, view.Team)) : Task<>();
}

// The view is taken by value, since it is read again after the wait for the model. Missing master
// data, id, location or figure gives null, but a slot out of range throws before anything is
// loaded.
Task<ActorPtr> ActorOverseer::CreateActor(PawnView view) {
  auto master = model.FindPawn(view.Id);
  if (!master || !view.Id || !view.Location) co_return nullptr;
  int slot = FormationLocationViewToFieldPositionIndex(*view.Location);
  bool isEnemy = view.Team == Teams::Enemy;
  auto figure = co_await downloads.Await(RequestModel(BattleModelOf(master->ModelAssetId, view.Team)));
  if (!figure) co_return nullptr;

  auto configuration = ReadConfiguration<Configuration>(master->ConfigurationJson);
  auto actor = std::make_shared<Actor>();
  actor->Id = *view.Id;
  actor->AssetId = master->AssetId;
  actor->CockpitId = master->CockpitAssetId;
  actor->Attribute = master->Attribute;
  actor->IsEnemyActor = isEnemy;
  actor->IsHpSecret = isEnemy && !model.ShowEnemiesHpValue;
  actor->MecanimReference = figure;
  actor->CameraFocusDistance = configuration.CameraFocusDistance;
  actor->LargeScaleMecanim = configuration.MecanimScale > Constants::LargeMecanimScale;
  // One large figure is enough to set this for the whole battle; no later actor resets it here.
  model.HasLargeScaleMecanim |= actor->LargeScaleMecanim;
  actor->FieldPositionIndex = slot;
  actor->PositionIndex = FormationLocationViewToPositionIndex(*view.Location);

  auto& slots = model.ActorFieldPositions;
  // A slot beyond the known positions falls back to a default place.
  actor->Place = Node::Make(slot < static_cast<int>(slots.size()) ? slots[slot] : Vec3{});
  stage.Stand(figure->Instance, actor->Place, Stage::ScaleOf(configuration.MecanimScale), Stage::OnTheField);
  figure->Instance.SetActive(true);
  // A pawn that comes again replaces its old self.
  std::erase_if(actors, [&](auto& other) { return other->Id == actor->Id; });
  // The earlier actor of this id was listed until now, while the new figure was loading, so there
  // was no gap in between.
  actors.push_back(actor);
  co_return actor;
}

Task<SpineMecanimPtr> ActorOverseer::RequestModel(std::string id) {
  auto request = [&] { return figures.RequestBattleMecanim(id, stage.World().Owner(), false); };
  auto figure = co_await request();
  // Asks up to five times, with 37 seconds of pauses in all. It gives up early if the figure
  // wasn't lost, as asking again would not help then. The pauses use unscaled time, so the game's
  // speed doesn't stretch or shorten them.
  for (double pause : {2., 5., 10., 20.}) {
    if (figure || !WasFigureLost(FigureKinds::Battle, id)) break;
    co_await Delay(pause, TimeKind::Unscaled);
    figure = co_await request();
  }
  co_return figure;
}

Task<SpineMecanimPtr> ActorOverseer::FrontOf(const Actor& actor) {
  auto master = model.FindPawn(actor.Id);
  if (!master || actor.IsEnemyActor) co_return nullptr;
  co_return co_await figures.RequestFrontBattleMecanim(master->ModelAssetId, stage.World().Owner(), false);
}

Task<> ActorOverseer::PreloadFronts() {
  co_await SideBySide<ActorPtr>(AcquirePlayerActors(), [this](auto actor) {
    return figures.Preload(FigureKinds::Battle, model.FindPawn(actor->Id)->ModelAssetId + "_F");
  });
}

// Narrows the figure to 8 percent of its width, swaps it there, where the change is hardly seen,
// and widens it again, 0.22 seconds in all. `front` must not be null, as it is shown without a
// check.
Task<> ActorOverseer::TurnRound(ActorPtr actor, SpineMecanimPtr front, std::function<void()> changed) {
  constexpr double HalfTurnSeconds = 0.11, Edge = 0.08;
  auto plane = stage.World().PlaceOf(actor->Mecanim().Owner());
  auto size = plane.Scale();
  // Scales from the size at the start, so the figure ends at its former width, and height and
  // depth stay as they were.
  auto widen = [plane, size](double part) { plane.SetLocalScale({size.X * part, size.Y, size.Z}); };
  co_await Tween(1, Edge, HalfTurnSeconds, widen).Ease(Ease::InSine);
  if (!actor->MecanimReference) co_return;  // the field has been cleared
  auto back = std::exchange(actor->MecanimReference, std::move(front));
  stage.Dismiss(*back);
  // The new figure goes onto the same plane, which is still narrow, so the second tween widens it
  // from where the first one stopped.
  stage.World().Show(actor->MecanimReference->Instance, plane, Stage::OnTheField, true);
  actor->MecanimReference->Instance.SetActive(true);
  changed();
  co_await Tween(Edge, 1, HalfTurnSeconds, widen).Ease(Ease::OutSine);
}

void ActorOverseer::ClearActorList() {
  // The list is emptied before the actors are taken apart, so a lookup made meanwhile finds none
  // of them. Others may still hold an actor, which is why its parts are released one by one;
  // TurnRound recognises a cleared actor by its missing figure.
  for (auto& actor : std::exchange(actors, {})) {
    Tween::KillOf(actor->Place);
    stage.Dismiss(*actor->MecanimReference);
    for (auto& [key, effect] : actor->AttachedVfx) effect->Owner().SetActive(false);
    actor->AttachedVfx.clear();
    actor->AppliedAuras.clear();
    actor->State = {};
    actor->Status = nullptr;
    actor->MecanimReference = nullptr;  // both go back to their pool with the last one who holds them
    actor->Cockpit = nullptr;
  }
}

// Finds the dead as well, unlike the lists of living actors below.
ActorPtr ActorOverseer::AcquireActor(const PawnId& id) const {
  auto found = std::ranges::find(actors, id, &Actor::Id);
  return found == actors.end() ? nullptr : *found;
}

Actors ActorOverseer::AcquireActors() const {
  return Those(actors, [](auto& actor) { return !actor->IsDead; });
}
Actors ActorOverseer::AcquireActors(bool enemyActors) const {
  return Those(actors, [&](auto& actor) { return !actor->IsDead && actor->IsEnemyActor == enemyActors; });
}
Actors ActorOverseer::AcquireActorsIncludingDead(bool enemyActors) const {
  return Those(actors, [&](auto& actor) { return actor->IsEnemyActor == enemyActors; });
}
// Ids without an actor are skipped, so the result can be shorter than `ids`; an id given twice
// appears twice.
Actors ActorOverseer::AcquireActors(const std::vector<PawnId>& ids) const {
  Actors found;
  for (auto& id : ids) {
    if (auto actor = AcquireActor(id)) found.push_back(std::move(actor));
  }
  return found;
}

std::optional<Vec2> ActorOverseer::StatusPoint(const Actor& actor) const {
  if (!actor.MecanimReference) return std::nullopt;
  auto above = stage.BonesOf(actor.Mecanim(), MecanimController::StatusViewFollowerKey);
  auto point = above.empty() ? std::nullopt : stage.World().ToScreen(above.front());
  return point && IsBehindSomebody(actor, *point) ? std::nullopt : point;
}

// Tests the point against a box around each nearer figure, from its feet to its head. With the
// head at 300 and the feet at 100, the box reaches 0.24 * 200 = 48 to either side.
bool ActorOverseer::IsBehindSomebody(const Actor& actor, Vec2 point) const {
  constexpr double HalfWidth = 0.24, SeenThrough = 0.5;  // as a part of somebody's height
  auto depthOf = [this](const Actor& one) { return stage.Camera().Depth(one.Place.Position()); };
  return std::ranges::any_of(actors, [&](auto& other) {
    // Equal depth doesn't count as in front, which also keeps an actor from hiding its own status.
    if (!other->MecanimReference || other->IsDead || depthOf(*other) >= depthOf(actor)) return false;
    // Figures less than half opaque hide nothing.
    if (other->Mecanim().SkeletonAlpha() < SeenThrough) return false;
    auto above = stage.BonesOf(other->Mecanim(), MecanimController::StatusViewFollowerKey);
    auto head = above.empty() ? std::nullopt : stage.World().ToScreen(above.front());
    auto feet = stage.World().ToScreen(other->Place.Position());
    return head && feet && point.Y < head->Y && point.Y > feet->Y &&
           std::abs(point.X - head->X) < HalfWidth * (head->Y - feet->Y);
  });
}
