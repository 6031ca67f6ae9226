#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "base/motion/tween.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/hud/action_queue.h"
#include "battle/hud/actor_details.h"
#include "battle/hud/actor_status_view.h"
#include "battle/report/result_views.h"
#include "engine/element.h"
#include "ui_framework/published_list.h"

/// Who is ahead, seen from the player's side on the left.
enum class TeamHealthStates { LeftAdvantage, RightAdvantage, Neutral };
/// The health of both teams as one bar that is split at the point of balance.
struct TeamBalance {
  double Left = 0.5, Right = 0.5;  // of the whole bar
  TeamHealthStates State = TeamHealthStates::Neutral;
  bool IsActive = true;
  FIELDS(Left, Right, IsActive)
};
TeamBalance BalanceOf(i64 leftCurrent, i64 leftMax, i64 rightCurrent, i64 rightMax);

/// All that lies on the glass over a battle: who acts next, who is hurt, what is charged, and the buttons. It decides
/// nothing about the battle: the directors tell it what happened, and what the player presses changes the model.
class HudOverseer : public Kept, public IDisposable {
 public:
  using StatusViewPtr = std::shared_ptr<ActorStatusView>;

  HudOverseer();
  void Dispose() override;

  // ---- For the scene
  void SetHudActive(bool active) { IsActive = active; }
  /// Whether the buttons answer.
  void SetIntractability(bool interactable);
  /// The player wants to know why a button is locked.
  Signal<UnlockFunctionTypes> OnLockClicked;
  /// After a press of a button, for explanations that wait for one.
  Signal<> OnUiButtonClicked;
  /// What a whole team gains at once is heard once.
  Signal<std::string> OnSound;
  /// Where a view floats: above an actor's head, counted from the canvas's lower left corner. None out of sight.
  std::function<std::optional<Vec2>(const Actor&)> StatusPoint;
  /// Where the sky of the result goes: before the world, and behind the student who led the battle.
  Element Backdrop;

  // ---- Buttons
  void SetSkipAvaiability(bool available);
  void SetSpeedAvaiability(bool available);
  void SetCameraChangeAvaiability(bool available);
  void SetCockpitViewChangeAvaiability(bool available);
  void SetLocksActive(bool active);
  void ChangeCockpitViewHudActive(bool value) { HasCockpitView = value; }

  // ---- Who fights, in the order of their places
  Task<StatusViewPtr> CreateActorStatusView(ActorPtr actor, one<StatusView> status);
  Task<StatusViewPtr> CreateActorWorldStatusView(ActorPtr actor, one<StatusView> status);
  /// Hides a side, or shows it again.
  void SetIconsInIconGroupActive(bool active, bool isEnemyGroup);
  void AddToLegend(const PawnView& pawn);
  /// Lets all of them go, for the result.
  void Clear();

  // ---- What happens
  Task<> UpdateActionQueue(const Actors& actors);
  void AdvanceActionQueue();
  Task<> PlaybackTurnAnimation(int turn, int turnsCount);
  void ShowSkillLabel(std::string skillName, bool isEnemyActor, SkillTypes skillType, int pointAmount);
  Task<> OverlayFadeFadeIn(double duration) { return FadeOverlay(0.7, duration); }
  Task<> OverlayFadeFadeOut(double duration) { return FadeOverlay(0, duration); }
  void UpdateTotalDamage(i64 damage, int hitCount);
  void ResetTotalDamage();

  // ---- Whose side wins
  void SetTeamHealthGaugeState(bool active);
  Task<> UpdateTeamHealthGauge(i64 leftCurrent, i64 leftMax, i64 rightCurrent, i64 rightMax);
  TeamHealthStates GetCurrentTeamHealthGaugeState() const { return Teams->State; }
  Task<> InitializeBossGauge(ActorPtr actor, one<StatusView> status, bool showScoreView);
  void UpdateBossHealthGauge(const Actor& actor, const StatusView& status);
  /// The bar of a boss who has fallen goes to another one who stands.
  void LeaveBossGauge(const Actor& fallen);
  /// What is added to the score; less than nothing takes away from it.
  void UpdateBossScoreValue(i64 value);
  void HideBossGauge() { Boss = std::nullopt; }

  // ---- How it ended
  ResultViews Result;

  // ---- What the template shows
  struct TurnCount {
    int Number{}, Count{};
    FIELDS(Number, Count)
  };
  /// Something that is shown for a moment, each time that `Call` changes.
  struct SkillCall {
    int Call{};
    std::string Name;
    bool IsEnemy = false, IsPassive = false;
    int Points{};
    FIELDS(Call, Name, IsEnemy, IsPassive, Points)
  };
  struct TurnCall : TurnCount {
    int Call{};
    FIELDS_OF(TurnCount, Call)
  };
  struct BossView {
    ActorStatusView::Row Status;
    bool HasScore = false;
    FIELDS(Status, HasScore)
  };
  struct Mark {
    i64 Pawn{};
    bool IsEnemy = false, IsBack = false;
    int Position{};
    FIELDS(IsEnemy, IsBack, Position)
  };
  struct Buttons {
    bool Skip = false, Speed = true, CameraChange = true, CockpitViewChange = true;
    FIELDS(Skip, Speed, CameraChange, CockpitViewChange)
  };
  struct Place {
    double X{}, Y{};  // from the canvas's lower left corner
    bool operator==(const Place&) const = default;
    FIELDS(X, Y)
  };
  struct Total {
    std::string Damage;
    int Hits{};
    double Opacity{}, Scale = 1;
    FIELDS(Damage, Hits, Opacity, Scale)
  };

  Property<bool> IsActive, IsInteractable, IsMenuOpen, HasStaticCamera, HasCockpitView;
  Property<bool> IsLate;  // the battle takes long to load, so the player may skip it
  Property<int> Speed{1};
  Property<std::string> Quest;
  Property<TurnCount> Turn;
  Property<Buttons> Available;
  PublishedList<ActorStatusView::Row> Players, Enemies, InWorld;
  Property<std::map<i64, Place>> Places;  // of those in the world
  Property<std::vector<QueueIcon>> ActionQueue;
  Property<TeamBalance> Teams;
  Property<std::optional<BossView>> Boss;
  Property<std::string> BossScore{"0"};
  Property<std::vector<Mark>> Legend;
  Property<TurnCall> TurnBanner;
  Property<SkillCall> SkillBanner;
  Property<Total> TotalDamage;
  Property<double> OverlayFade;
  Property<std::optional<ActorDetails>> Details;
  FIELDS(IsActive, IsInteractable, IsMenuOpen, HasStaticCamera, HasCockpitView, IsLate, Speed, Quest, Turn, Available,
         Players, Enemies, InWorld, Places, ActionQueue, Teams, Boss, BossScore, Legend, TurnBanner, SkillBanner,
         TotalDamage, OverlayFade, Details, Result)

  // ---- What the player presses
  void Skip();
  void ChangeSpeed();
  void Pause();
  void ChangeCamera();
  void ChangeCockpitView();
  void ExplainLock(ByName<UnlockFunctionTypes> function) { OnLockClicked(function); }
  void OpenDetails(i64 pawn);
  void ScrollDetails(int by);
  void CloseDetails();
  ACTIONS(Skip, ChangeSpeed, Pause, ChangeCamera, ChangeCockpitView, ExplainLock, OpenDetails, ScrollDetails,
          CloseDetails)

 private:
  struct Fighter {
    ActorPtr Who;
    StatusViewPtr View;
  };
  void LetFallenLeave(std::vector<Fighter>& group, const Actor& next);
  StatusViewPtr Add(std::vector<Fighter>& group, PublishedList<ActorStatusView::Row>& rows, const ActorPtr& actor,
                    const StatusView& status, bool isInWorld);
  std::vector<Fighter>& GroupOf(bool isEnemy) { return isEnemy ? enemies : players; }
  PublishedList<ActorStatusView::Row>& RowsOf(bool isEnemy) { return isEnemy ? Enemies : Players; }
  static void Publish(const std::vector<Fighter>& group, PublishedList<ActorStatusView::Row>& rows);
  void Follow(const ActorStatusView::Row& fighter);
  void FollowActors();
  Task<> FadeOverlay(double opacity, double duration);
  void ShowDetails();

  BattleDataStorageModel& model = Given();
  std::vector<Fighter> players, enemies, inWorld;
  Actors browsed;  // the side whose details are open
  std::size_t browsedIndex = 0;
  i64 score{}, totalDamage{};
  int totalHitCount{};
  std::set<std::string_view> sounds;  // of this frame
  TweenSlot scoreCount, overlayFade, totalDamageShow;
  CompositeDisposable disposables;
};
