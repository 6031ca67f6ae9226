#pragma once

#include <functional>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/player.h"
#include "base/signal.h"
#include "battle/core/actor.h"
#include "game_ui/services/battle_arguments.h"

/// Whose extra skill has been shown in full since a day began.
struct LocalBattleSettings {
  std::set<std::string> CharactersUsedExtraSkill;
  Instant UsedExtraSkillCreationDate;
};

/// What all parts of one battle share: how the player wants to see it, what it is about, and what one director leaves
/// for the next.
class BattleDataStorageModel {
 public:
  BattleDataStorageModel();

  // ---- How the player wants to see it. The device keeps each choice.
  Property<int> BattleSpeed{1};  // 1 to 3
  /// The game's speed for that level. Whoever stops the time gives it back this speed.
  Property<double> BattlePlaybackSpeed{1};
  Property<bool> EnabledStaticCamera, EnabledCockpitView;

  /// A function that is locked begins as if nothing was ever chosen.
  void InitializeBattleSpeedSettings(bool isFunctionUnlocked);
  void InitializeCameraSettings(bool isFunctionUnlocked);
  void InitializeCockpitViewSettings(bool isFunctionUnlocked);
  static bool PrefersCockpitView();
  void AccelerateBattleSpeed();

  // ---- The replay's controls
  Property<bool> PauseCurrentEventProcess;
  Signal<> OnSkipCurrentEventProcess, OnProcessSingleEvent, UserInputTriggeredEvent;

  // ---- What the battle is about
  one<MasterDataView> MasterData;
  one<::QuestMaster> QuestMaster;  // none in the maze and in replays
  Property<std::string> Quest{"00-00"};
  BattleTypes BattleType{};
  BattleTutorialTypes Tutorial{};
  std::vector<Vec3> ActorFieldPositions;
  BattleWayBack WayBack;
  one<::Mining> Mining;
  one<::User> User;
  one<PlayerRankMaster> RankMaster;
  list<one<ReceivedThing>> ReceivedRewards;
  i64 TotalDamageScore = 0;
  opt<PawnId> MvpAttacker, MvpDefender, MvpHealer;
  bool DebugMode = false;
  bool ShowEnemiesHpValue = true;
  bool IsPlayground = false;

  LocalBattleSettings LocalSettings;
  bool SingleExtraSkillPerDayEnabled = false;
  std::function<void()> UpdateLocalBattleSettingsCallback;
  /// Extra skills are shown in full as often as the player wants it. One that could not be shown doesn't count.
  bool ShowsExtraSkillOf(const std::string& character) const;
  void ExtraSkillWasShown(const std::string& character);

  // ---- What happened so far
  Property<bool> HasBegun;             // there is something to see
  Property<std::pair<int, int>> Turn;  // and of how many
  bool IsFirstTurnHappend = false;
  ActorPtr SkillTarget;  // the player's student at whom an enemy aims just now
  bool HasLargeScaleMecanim = false;
  bool SlowMotionOnBattleEndWasTriggered = false;
  BattleOutcome Outcome{};
  /// Whether the server's news may be shown.
  Property<bool> EnableGameNotifications;

  // ---- Rules
  static bool IsAttributeIsAdvantageous(CharacterAttributes attacker, CharacterAttributes target);
  /// Whether the enemies have the advantage over the player's side.
  bool IsPlayerTeamHasAttributesAdvantages(const Actors& players, const Actors& enemies) const;
  bool IsPlayerTeamHasAttributesAdvantages() const;
  /// What the server said of a pawn or a skill; none for an unknown one.
  one<PawnMasterView> FindPawn(const opt<PawnId>& id) const;
  one<SkillMasterView> FindSkill(const opt<SkillId>& id) const;
  one<SkillTargetGroupView> FindTargetGroup(const opt<SkillTargetGroupId>& id) const;
  bool IsBoss(const PawnId& id) const;
  bool HasBoss() const;

 private:
  CompositeDisposable disposables;
};
