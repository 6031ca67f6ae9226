#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/character.h"
#include "base/kept.h"
#include "base/signal.h"
#include "game_ui/character/character.h"
#include "game_ui/character/tab_news.h"
#include "game_ui/character_tips/character_tips.h"
#include "game_ui/growth/level_up_batch.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/status_service.h"

class IGameNavigator;
class ILevelLinkService;
class ISchoolTacticalExerciseService;
class IToastComponent;
class ITouchBlockComponent;
class ITutorialService;
enum class LevelLinkTypes;
struct CharacterMaster;

/// The show of a limit break.
ENUMERATION(NewRarityPhases, None, Begun, Told, Trembling, Reached)
/// Who she is, how strong, and the way to more levels and to the next rarity.
class InfoTab : public Kept {
 public:
  explicit InfoTab(TabNews& news);

  struct Limits {
    opt<i32> MaxCharacterLevel{}, FixedCharacterLevel{};  // of what she is looked at for
    opt<i64> QuestMasterId{};                             // whose enemy it is
  };
  void Show(const CharacterDetailEntity& entity, Limits limits);
  /// Sends the levels that have been bought here, before anybody else reads the store.
  Task<> Flush() { return rises.Flush(); }

  // ---- What the template shows
  struct PersonModel {
    std::string Name, BaseName, Position;
    std::string RarityPicture, AttributePicture, TypePicture, RolePicture;
    bool IsEnemy = false;
    FIELDS(Name, BaseName, Position, RarityPicture, AttributePicture, TypePicture, RolePicture, IsEnemy)
  };
  struct StatusModel {
    struct Row {
      std::string Name, Value, RankPicture;
      FIELDS(Name, Value, RankPicture)
    };
    std::string Power, Level, Affection, Link;  // the last: "Sync", "Amplification"
    std::vector<Row> Rows;
    bool CanReset = false, IsResetLocked = false;
    bool HasGrown = false;  // just now
    FIELDS(Power, Level, Affection, Link, Rows, CanReset, IsResetLocked, HasGrown)
  };
  /// What the last step has brought, beside each value. The number grows with each step.
  struct GainModel {
    int Step{};
    std::string Text, Level;
    std::vector<std::string> Rows;
    FIELDS(Step, Text, Level, Rows)
  };
  struct CostModel {
    IconArgs Icon;
    std::string Count;
    FIELDS(Icon, Count)
  };
  struct LevelUpModel {
    bool IsActive = false, IsMax = false, CanExecute = false;
    std::vector<CostModel> Costs;
    i32 Level{}, BulkLevel{};  // hers, and as far as the player can pay, once that is worth a question
    std::vector<CostModel> BulkCosts;
    bool BulkStays = false;
    FIELDS(IsActive, IsMax, CanExecute, Costs, Level, BulkLevel, BulkCosts, BulkStays)
  };
  struct LimitBreakModel {
    bool IsActive = false, IsMax = false, CanExecute = false, HasBadge = false;
    std::string AnyCardText;
    std::vector<CostModel> Costs;
    FIELDS(IsActive, IsMax, CanExecute, HasBadge, AnyCardText, Costs)
  };
  struct NewRarityModel {
    ByName<NewRarityPhases> Phase;
    std::string Before, After;  // the pictures of the rarities
    FIELDS(Phase, Before, After)
  };
  /// Another look at her: at her best, or at the level that a quest allows.
  struct SwitchModel {
    bool IsActive = false, IsOn = false;
    FIELDS(IsActive, IsOn)
  };
  struct Model {
    PersonModel Person;
    StatusModel Status;
    GainModel Gain;
    LevelUpModel LevelUps;
    LimitBreakModel LimitBreak;
    NewRarityModel NewRarity;
    SwitchModel AtBest, Restricted;
    bool HasMemory = false;
    FIELDS(Person, Status, Gain, LevelUps, LimitBreak, NewRarity, AtBest, Restricted, HasMemory)
  };
  Property<Model> View;

  // ---- What the player does
  void LevelUp();
  Task<> OpenBulkEnhancementWindow();
  Task<> OpenLimitBreakWindow();
  Task<> OpenLevelResetWindow();
  Task<> OpenLevelLinkWindow();
  Task<> OpenMemoryDetailWindow();
  Task<> OpenTips(ByName<CharacterTips> kind);
  void SwitchAtBest();
  void SwitchRestricted();
  ACTIONS(OpenBulkEnhancementWindow, OpenLimitBreakWindow, OpenLevelResetWindow, OpenLevelLinkWindow,
          OpenMemoryDetailWindow, OpenTips)
  CHANGES(LevelUp, SwitchAtBest, SwitchRestricted)

  bool CanLevelUp() const { return view.LevelUps.CanExecute; }
  bool CanLimitBreak() const { return view.LimitBreak.CanExecute; }

 private:
  Task<bool> PostLevelUps(std::vector<LevelUpBatch::Rise> levels);
  void TakeIn();
  void Rise(i32 toLevel);
  Task<> CelebrateLevelUp();
  Task<> ShowNewRarity(CharacterRarities before);
  void ShowGrown(CharacterVoiceTypes line);
  void Refresh();

  void ShowOwned();
  void ShowStyle();
  void ShowEnemy(i64 enemy, i32 level);
  void ShowPerson(const CharacterMaster& master, CharacterRarities rarity);
  void ShowStatus(const StatusCalculateResult& result, const CharacterMaster& master);
  void ShowLevelUps();
  void ShowLimitBreak();
  void ShowGain(std::string text);

  opt<i32> RestrictedLevel() const;
  Character Now() const { return rises.Foreseen(*student); }
  StatusCalculateResult StatusNow() const;

  TabNews& news;
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  ILevelLinkService& levelLink = Given();
  ISchoolTacticalExerciseService& exercises = Given();
  IStatusService& status = Given();
  IToastComponent& toast = Given();
  ITouchBlockComponent& touchBlock = Given();
  ITutorialService& tutorials = Given();

  Model view;  // becomes `View` when all of it is right
  CharacterDetailEntity entity;
  Limits limits;
  one<Character> student;  // of the player
  one<CharacterMaster> style;
  CharacterTraits traits;
  StatusCalculateResult shown;
  i32 shownLevel{};
  i64 memory{};
  int step = 0;
  bool isRaising = false;                                        // level by level: then it can be many at once
  std::optional<IGameNotificationsMessageBroker::Paused> quiet;  // while she grows
  LevelUpBatch rises{db, [this](std::vector<LevelUpBatch::Rise> levels) { return PostLevelUps(std::move(levels)); }};
  Disposable posted = rises.Posted.Subscribe([this] { TakeIn(); });
  Latest celebration;
};
