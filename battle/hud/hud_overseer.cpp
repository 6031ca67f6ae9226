/*
 * Holds what the HUD shows as published values and turns button presses into changes of the battle
 * model. Status views report their changes here, and from there the rows, the action queue and
 * open details are brought up to date. Sounds are gathered and played together with the layout
 * pass, which also places the labels above fighters in the world. Pausing is shared between the
 * menu and the details, so closing one has to respect the other.
 */
#include "battle/hud/hud_overseer.h"

#include <algorithm>

#include "base/loop.h"
#include "base/motion/moves.h"
#include "base/text_format.h"

namespace {

constexpr double GaugeSeconds = 0.1;
constexpr double Ahead = 0.6;  // of the bar of both teams

// A side without any maximum counts as empty, which also avoids a division by zero.
double PartOf(i64 current, i64 most) { return most > 0 ? static_cast<double>(current) / static_cast<double>(most) : 0; }

}  // namespace

TeamBalance BalanceOf(i64 leftCurrent, i64 leftMax, i64 rightCurrent, i64 rightMax) {
  double left = PartOf(leftCurrent, leftMax), right = PartOf(rightCurrent, rightMax);
  TeamBalance balance{.Left = (left + (1 - right)) / 2, .Right = ((1 - left) + right) / 2};
  balance.State = balance.Left > Ahead    ? TeamHealthStates::LeftAdvantage
                  : balance.Right > Ahead ? TeamHealthStates::RightAdvantage
                                          : TeamHealthStates::Neutral;
  return balance;
}

HudOverseer::HudOverseer() {
  // A playground follows neither the model nor the loop, so labels are not placed and gathered
  // sounds are not played there.
  if (model.IsPlayground) return;
  model.BattleSpeed.Subscribe(disposables, [this](int speed) { Speed = speed; });
  model.BattlePlaybackSpeed.Subscribe(disposables, [](double speed) { Loop::Main().TimeScale = speed; });
  model.Quest.Subscribe(disposables, [this](const std::string& quest) { Quest = quest; });
  model.Turn.Subscribe(disposables, [this](auto& turn) { Turn = TurnCount{turn.first, turn.second}; });
  model.EnabledCockpitView.Subscribe(disposables, [this](bool isOn) { ChangeCockpitViewHudActive(isOn); });
  model.EnabledStaticCamera.Subscribe(disposables, [this](bool isOn) { HasStaticCamera = isOn; });
  disposables += Loop::Main().Every(Phase::Layout, [this] {
    FollowActors();
    // The exchange empties the collection before the first sound goes out, so one added meanwhile
    // waits for the next pass.
    for (auto sound : std::exchange(sounds, {})) OnSound(std::string(sound));
  });
}

void HudOverseer::Dispose() { disposables.Dispose(); }

void HudOverseer::SetIntractability(bool interactable) {
  if (!model.IsPlayground) IsInteractable = interactable;
}

// ---- Buttons

void HudOverseer::SetSkipAvaiability(bool available) {
  Available.Update([&](Buttons& buttons) { buttons.Skip = available; });
}
void HudOverseer::SetSpeedAvaiability(bool available) {
  Available.Update([&](Buttons& buttons) { buttons.Speed = available; });
}
void HudOverseer::SetCameraChangeAvaiability(bool available) {
  Available.Update([&](Buttons& buttons) { buttons.CameraChange = available; });
}
void HudOverseer::SetCockpitViewChangeAvaiability(bool available) {
  Available.Update([&](Buttons& buttons) { buttons.CockpitViewChange = available; });
}
void HudOverseer::SetLocksActive(bool active) { Available = Buttons{!active, !active, !active, !active}; }

void HudOverseer::Skip() {
  // `Pause` is a toggle: with the menu open it closes the menu and lets the battle run on.
  if (*IsMenuOpen) Pause();  // nothing is left out while the battle waits
  model.OnSkipCurrentEventProcess();
  OnUiButtonClicked();
}

void HudOverseer::ChangeSpeed() {
  model.AccelerateBattleSpeed();
  OnUiButtonClicked();
}

void HudOverseer::Pause() {
  // The new state comes from the model and not from the menu, since open details pause the battle
  // too.
  bool isPaused = !*model.PauseCurrentEventProcess;
  model.PauseCurrentEventProcess = isPaused;
  IsMenuOpen = isPaused;
  OnUiButtonClicked();
}

void HudOverseer::ChangeCamera() {
  // Reported even if the cockpit view keeps the camera from changing, because a tutorial message
  // may be waiting for the press.
  OnUiButtonClicked();
  if (!*model.EnabledCockpitView) model.EnabledStaticCamera = !*model.EnabledStaticCamera;
}

void HudOverseer::ChangeCockpitView() {
  model.EnabledCockpitView = !*model.EnabledCockpitView;
  OnUiButtonClicked();
}

// ---- Who fights

HudOverseer::StatusViewPtr HudOverseer::Add(std::vector<Fighter>& group, PublishedList<ActorStatusView::Row>& rows,
                                            const ActorPtr& actor, const StatusView& status, bool isInWorld) {
  // Has to come before the new entry is added, as it removes entries with the same id.
  LetFallenLeave(group, *actor);
  // The callback lives inside the view, so a shared pointer to the view would keep it alive
  // forever. The weak one is also still empty while the constructor runs, so the first updates,
  // with their sounds, are ignored.
  auto shown = std::make_shared<std::weak_ptr<ActorStatusView>>();
  auto view = std::make_shared<ActorStatusView>(*actor, status, isInWorld,
                                                [this, shown, isInWorld, &rows](std::string_view sound) {
                                                  auto view = shown->lock();
                                                  if (!view) return;
                                                  rows.Refresh(view->Shown());
                                                  // A fighter can have a view in the HUD and one in
                                                  // the world. Just the first rings and updates the
                                                  // queue and details, so nothing happens twice.
                                                  if (isInWorld) return;
                                                  if (!sound.empty()) sounds.insert(sound);
                                                  Follow(view->Shown());
                                                });
  *shown = view;
  group.push_back({actor, view});
  // Sorted by position and not by arrival, so a replacement appears where the fallen one stood.
  std::ranges::stable_sort(group, {}, [](auto& fighter) { return fighter.Who->PositionIndex; });
  Publish(group, rows);
  return view;
}

/// Whoever comes takes the place of somebody who has fallen. With a new wave all leave who fell in the one before.
void HudOverseer::LetFallenLeave(std::vector<Fighter>& group, const Actor& next) {
  // Judged before anybody is removed. If places 1 and 2 have both fallen, a newcomer at 1 clears
  // both; if 2 still stands, just the fallen one at 1 leaves.
  bool isNewWave = std::ranges::all_of(group, [](auto& other) { return other.Who->IsDead; });
  auto leaves = [&](const Actor& other) {
    return other.Id == next.Id || (other.IsDead && (isNewWave || other.PositionIndex == next.PositionIndex));
  };
  std::erase_if(group, [&](auto& other) {
    if (!leaves(*other.Who)) return false;
    // The marks go along with the fighter. For a pawn that is already in the group, `AddToLegend`
    // must therefore come after its new view, or its mark is lost.
    Legend.Update(
        [&](auto& marks) { std::erase_if(marks, [&](auto& mark) { return mark.Pawn == other.Who->Id.Value; }); });
    return true;
  });
}

/// Wherever else somebody is shown, it is as they stand now.
void HudOverseer::Follow(const ActorStatusView::Row& fighter) {
  // The queue is published anew only if a frame really differs, not at each change of HP or
  // points.
  auto isOld = [&](const QueueIcon& icon) { return icon.ActorId == fighter.Id && icon.Frame != fighter.Frame; };
  if (std::ranges::any_of(*ActionQueue, isOld)) {
    ActionQueue.Update([&](auto& icons) {
      for (auto& icon : icons) {
        if (icon.ActorId == fighter.Id) icon.Frame = fighter.Frame;
      }
    });
  }
  if (*Details && (*Details)->Status.Id == fighter.Id) ShowDetails();
}

void HudOverseer::Publish(const std::vector<Fighter>& group, PublishedList<ActorStatusView::Row>& rows) {
  std::vector<ActorStatusView::Row> all;
  for (auto& fighter : group) all.push_back(fighter.View->Shown());
  rows = std::move(all);
}

Task<HudOverseer::StatusViewPtr> HudOverseer::CreateActorStatusView(ActorPtr actor, one<StatusView> status) {
  bool isEnemy = actor->IsEnemyActor;
  co_return Add(GroupOf(isEnemy), RowsOf(isEnemy), actor, *status, false);
}

Task<HudOverseer::StatusViewPtr> HudOverseer::CreateActorWorldStatusView(ActorPtr actor, one<StatusView> status) {
  co_return Add(inWorld, InWorld, actor, *status, true);
}

void HudOverseer::SetIconsInIconGroupActive(bool active, bool isEnemyGroup) {
  // Hiding empties just the published rows. The group keeps its fighters, so showing it again
  // brings them back as they stand now.
  if (active) Publish(GroupOf(isEnemyGroup), RowsOf(isEnemyGroup));
  else Publish({}, RowsOf(isEnemyGroup));
}

void HudOverseer::AddToLegend(const PawnView& pawn) {
  auto& place = *pawn.Location;
  // A pawn with a position below 1 gets no mark.
  if (place.Position < 1) return;
  Mark mark{.Pawn = pawn.Id->Value,
            .IsEnemy = place.Side == FormationSides::Enemy,
            .IsBack = place.Line == FormationLines::Back,
            .Position = place.Position};
  Legend.Update([&](auto& marks) { marks.push_back(mark); });
}

// The action queue and open details are left as they are. `Places` empties itself at the next
// layout pass, as nobody is left in the world group.
void HudOverseer::Clear() {
  for (auto* group : {&players, &enemies, &inWorld}) group->clear();
  for (auto* rows : {&Players, &Enemies, &InWorld}) Publish({}, *rows);
  Legend = std::vector<Mark>();
}

void HudOverseer::FollowActors() {
  // Built from nothing each time, so whoever has left, or has no point at the moment, drops out of
  // `Places`.
  std::map<i64, Place> places;
  for (auto& fighter : inWorld) {
    auto point = StatusPoint ? StatusPoint(*fighter.Who) : std::nullopt;
    if (point) places[fighter.Who->Id.Value] = {point->X, point->Y};
  }
  Places = std::move(places);
}

// ---- Somebody's details

void HudOverseer::OpenDetails(i64 pawn) {
  // A pawn found in neither group is treated as a player, is then missing from the list below, and
  // the method ends before it pauses anything.
  bool isEnemy = std::ranges::any_of(enemies, [&](auto& fighter) { return fighter.Who->Id.Value == pawn; });
  browsed.clear();
  for (auto& fighter : GroupOf(isEnemy)) {
    // The fallen are skipped when browsing, except for the one who was asked for.
    if (!fighter.Who->IsDead || fighter.Who->Id.Value == pawn) browsed.push_back(fighter.Who);
  }
  std::ranges::stable_sort(browsed, {}, &Actor::PositionIndex);
  auto chosen = std::ranges::find(browsed, pawn, [](auto& actor) { return actor->Id.Value; });
  if (chosen == browsed.end()) return;
  // Has to be set before the glow is switched off: that reports changes, and with details already
  // open a change calls `ShowDetails`, which reads this index.
  browsedIndex = static_cast<std::size_t>(chosen - browsed.begin());

  model.PauseCurrentEventProcess = true;
  for (auto* group : {&players, &enemies}) {
    for (auto& fighter : *group) fighter.View->SetGlowActive(false);
  }
  ShowDetails();
}

void HudOverseer::ShowDetails() {
  auto details = DetailsOf(*browsed[browsedIndex], model);
  details.CanScroll = browsed.size() > 1;
  Details = std::move(details);
}

void HudOverseer::ScrollDetails(int by) {
  if (browsed.empty()) return;
  // Just the sign of `by` counts. Adding the size first keeps the unsigned index from dropping
  // below zero: from 0 of 3 a step back gives (0 + 3 - 1) % 3 = 2.
  browsedIndex = (browsedIndex + browsed.size() + (by < 0 ? -1 : 1)) % browsed.size();
  ShowDetails();
}

void HudOverseer::CloseDetails() {
  // Must be cleared before `browsed` and before the glow returns. Restoring the glow reports a
  // change, and with details still set that would call `ShowDetails` on an empty list.
  Details = std::nullopt;
  browsed.clear();
  for (auto* group : {&players, &enemies}) {
    for (auto& fighter : *group) fighter.View->TryRestoreStatus();
  }
  // The menu pauses the battle as well, so while it is open the battle stays paused.
  if (!*IsMenuOpen) model.PauseCurrentEventProcess = false;
  OnUiButtonClicked();
}

// ---- What happens

Task<> HudOverseer::UpdateActionQueue(const Actors& actors) {
  // Starts from the icons shown now, so that portraits keep their identity and can glide.
  ActionQueue = UpdateQueue(*ActionQueue, actors);
  for (auto* group : {&players, &enemies}) {
    for (auto& fighter : *group) {
      // The first in the list is the one who acts. An empty list sends everybody back into the
      // row.
      bool acts = !actors.empty() && fighter.Who == actors.front();
      // Both setters publish the row even if nothing changes, so they are called just for those
      // whose state differs.
      if (acts != fighter.View->Shown().IsEngaged)
        acts ? fighter.View->SetToEngageState() : fighter.View->SetToIdleState();
    }
  }
  co_return;
}
// Moves the row on without a list of actors. The next `UpdateActionQueue` settles the places by
// the real order.
void HudOverseer::AdvanceActionQueue() { ActionQueue = Advance(*ActionQueue); }

Task<> HudOverseer::PlaybackTurnAnimation(int turn, int turnsCount) {
  // The rising `Call` makes two announcements of the same turn differ. The wait lasts one frame,
  // not the length of the animation.
  TurnBanner = TurnCall{{turn, turnsCount}, TurnBanner->Call + 1};
  co_await NextFrame();
}

void HudOverseer::ShowSkillLabel(std::string skillName, bool isEnemyActor, SkillTypes skillType, int pointAmount) {
  SkillBanner = SkillCall{.Call = SkillBanner->Call + 1,
                          .Name = std::move(skillName),
                          .IsEnemy = isEnemyActor,
                          .IsPassive = skillType == SkillTypes::Passive,
                          .Points = pointAmount};
}

Task<> HudOverseer::FadeOverlay(double opacity, double duration) {
  // Starts from the opacity shown now, so a fade that begins in the middle of another does not
  // jump.
  co_await (overlayFade = Tween(*OverlayFade, opacity, duration, [this](double now) { OverlayFade = now; }));
}

void HudOverseer::UpdateTotalDamage(i64 damage, int hitCount) {
  // Sums up until `ResetTotalDamage`: 300 with 2 hits and then 200 with 1 hit show 500 and 3 hits.
  // Each call restores full opacity, as an earlier fade may have begun.
  totalDamage += damage;
  totalHitCount += hitCount;
  TotalDamage = Total{.Damage = ToUiString(totalDamage), .Hits = totalHitCount, .Opacity = 1};

  // However fast the battle runs, the sum can be read.
  auto punch = Punch({0.25, 0, 0}, 0.1,
                     [this](Vec3 more) { TotalDamage.Update([&](Total& total) { total.Scale = 1 + more.X; }); });
  auto fade = Tween(1, 0, 0.3, [this](double now) { TotalDamage.Update([&](Total& total) { total.Opacity = now; }); });
  // The fade starts half a second in and takes 0.3 seconds, so the sum is gone after 0.8 unless
  // more damage comes.
  totalDamageShow = Sequence().Append(punch).Insert(0.5, fade).Unscaled();
}

void HudOverseer::ResetTotalDamage() {
  // Stopped first, or the running sequence would go on writing scale and opacity into the cleared
  // total.
  totalDamageShow.Kill();
  totalDamage = totalHitCount = 0;
  TotalDamage = Total();
}

// ---- Whose side wins

void HudOverseer::SetTeamHealthGaugeState(bool active) {
  Teams.Update([&](TeamBalance& teams) { teams.IsActive = active; });
}

Task<> HudOverseer::UpdateTeamHealthGauge(i64 leftCurrent, i64 leftMax, i64 rightCurrent, i64 rightMax) {
  auto balance = BalanceOf(leftCurrent, leftMax, rightCurrent, rightMax);
  // `BalanceOf` knows nothing of visibility, so the flag is carried over. Otherwise an update
  // could change whether the gauge is shown.
  balance.IsActive = Teams->IsActive;
  Teams = balance;
  co_await Delay(GaugeSeconds);
}

Task<> HudOverseer::InitializeBossGauge(ActorPtr actor, one<StatusView> status, bool showScoreView) {
  // A snapshot taken from a temporary view: the gauge does not follow the actor by itself and
  // needs `UpdateBossHealthGauge`.
  Boss = BossView{ActorStatusView(*actor, *status, false, [](auto) {}).Shown(), showScoreView};
  co_return;
}

void HudOverseer::UpdateBossHealthGauge(const Actor& actor, const StatusView& status) {
  // A living actor may take over the gauge from another, but a fallen one may change it only if it
  // is the one shown.
  if (!*Boss || (actor.IsDead && (*Boss)->Status.Id != actor.Id.Value)) return;
  Boss = BossView{ActorStatusView(actor, status, false, [](auto) {}).Shown(), (*Boss)->HasScore};
}

void HudOverseer::LeaveBossGauge(const Actor& fallen) {
  // Enemies are sorted by position, so the first living boss in that order takes over. `fallen`
  // must already be marked dead, or it could be chosen itself. With no other boss the gauge stays
  // with the fallen one.
  auto other = std::ranges::find_if(
      enemies, [this](auto& fighter) { return !fighter.Who->IsDead && model.IsBoss(fighter.Who->Id); });
  if (!*Boss || (*Boss)->Status.Id != fallen.Id.Value || other == enemies.end()) return;
  UpdateBossHealthGauge(*other->Who, *other->Who->Status);
}

void HudOverseer::UpdateBossScoreValue(i64 value) {
  // The exchange stores the new sum and returns the old one: 250 on top of 1000 counts from 1000
  // to 1250. A further gain during the count starts from 1250, so none is lost.
  auto from = std::exchange(score, score + value);
  scoreCount = Tween(static_cast<double>(from), static_cast<double>(score), GaugeSeconds, [this](double now) {
                 BossScore = ToUiString(static_cast<i64>(now), true);
               }).Ease(Ease::Linear);
}
