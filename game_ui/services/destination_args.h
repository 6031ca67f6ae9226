#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "app/audio_manager.h"
#include "base/signal.h"
#include "ui_framework/args.h"

struct ArticleAnnouncementMaster;
struct CharacterModule;
struct ImageAnnouncementMaster;
struct RankingResult;
struct SkillAndLevel;
enum class EpisodeTypes;

// Where screens begin when something else leads to them. Without arguments each begins as usual.

// clang-format off
ENUMERATION(ShopCategoryTypes, None = 0, LimitedTime = 1, General = 2, MissionPass = 3, Subscription = 4, Gem = 5)
/// What `GameUi/ShopTopWindow` closes with.
ENUMERATION(ShopPageTypes, None = 0, Limited = 1, Gem = 2, Exchange = 3)
ENUMERATION(CharacterDetailTabTypes, None = 0, Info = 1, Skill = 2, Module = 3, Profile = 4, Memory = 5)
// clang-format on

/// A feature that the game's data name, and what of it is meant. A window that leads on puts one into the property of
/// the screen that opened it, which goes there when the window has closed.
struct JumpViewModel {
  opt<JumpTypes> JumpType;
  opt<i64> TargetValue;
};

/// `GameUi/Shop`
struct ShopArgs {
  static constexpr auto Page = "GameUi/Shop";
  ShopCategoryTypes CategoryType{};
  opt<i64> ShopProductMasterId{};
};
/// `GameUi/Exchange`
struct ExchangeArgs {
  static constexpr auto Page = "GameUi/Exchange";
  bool IsEventExclusive = false;
  opt<i64> FirstExchangeMasterId{};
  opt<ExchangeTypes> FirstExchangeType{};
};
inline std::shared_ptr<ExchangeArgs> ExchangeFor(ExchangeTypes type) {
  return std::make_shared<ExchangeArgs>(type == ExchangeTypes::Event, std::nullopt, type);
}
/// `GameUi/Gacha`
struct GachaArgs {
  static constexpr auto Page = "GameUi/Gacha";
  opt<i64> GachaMasterId{};
  // The first draw is a part of the tutorial: one gacha, and back after it.
  bool DisableDetail = false, DisableBanner = false, BackAfterRoll = false;
};

/// The hall from which all quests begin
struct QuestTopArgs {
  static constexpr auto Page = "GameUi/QuestTop";
};
/// The map of the main story, or that of an event
struct MainQuestArgs {
  static constexpr auto Page = "GameUi/MainQuest";
  opt<i64> EventMasterId{};
};
/// One ranking in full. The screen fetches what it isn't given, and keeps it here.
struct RankingDetailsArgs {
  static constexpr auto Page = "GameUi/RankingDetails";
  RankingGroupCategories Category{};
  opt<i64> RankingMasterId{};
  one<RankingResult> Ranking{};
  bool DisableReward = false;
};

/// The stages of a challenge
struct ChallengeStageArgs {
  static constexpr auto Page = "GameUi/ChallengeStage";
  i64 EventMasterId{};
};
/// Where an event begins: one with challenges, and one that tells a new part of the story
struct ChallengeEventArgs {
  static constexpr auto Page = "GameUi/ChallengeEvent";
  i64 EventGroupMasterId{};
};
struct NewStoryEventArgs {
  static constexpr auto Page = "GameUi/NewStoryEvent";
  i64 EventGroupMasterId{};
};
/// `GameUi/SevenDaysMission`
struct SevenDaysMissionArgs {
  static constexpr auto Page = "GameUi/SevenDaysMission";
  i64 GradualMissionGroupsMasterId{};
};

/// `GameUi/CharacterList`
struct CharacterListArgs {
  static constexpr auto Page = "GameUi/CharacterList";
  bool ShowAffection{};
  opt<i64> CharacterBaseMasterId{};  // all styles of this student, and not only the player's own
  bool DisableFilter{};              // for the tutorial: newest first, whatever the player has chosen
};
/// `GameUi/Affection`, with a student of the player and those that the player can turn to from there
struct AffectionArgs {
  static constexpr auto Page = "GameUi/Affection";
  i64 CharacterId{};
  std::vector<i64> OrderedCharacterIds{};
};
/// `GameUi/CharacterDetail`, with a student of the player, the music that plays on, and those that the player can turn
/// to from there
struct CharacterDetailArgs {
  static constexpr auto Page = "GameUi/CharacterDetail";
  i64 CharacterId{};
  BgmArgs Bgm{};
  CharacterDetailTabTypes TabType = CharacterDetailTabTypes::Info;
  std::vector<i64> OrderedCharacterIds{};
  /// Students whom the game offers, in place of the player's own. `CharacterId` is then one of these.
  std::vector<i64> CharacterMasterIds{};
};
/// `GameUi/CharacterTopWindow`
struct CharacterTopArgs {
  static constexpr auto Window = "GameUi/CharacterTopWindow";
  opt<JumpTypes> JumpFrom{};
  i32 ReturnQuantity{};
  Property<JumpViewModel>* ReactiveJumpModel{};
};
/// Screens that know where the player came from, and how many of a thing they came for: `GameUi/LevelLink`.
struct OriginArgs {
  opt<JumpTypes> JumpFrom{};
  i32 ReturnQuantity{};
};

/// `GameUi/News`, which closes with a `JumpViewModel`. Without articles it fetches them.
struct NewsArgs {
  static constexpr auto Window = "GameUi/News";
  using Result = JumpViewModel;  // where the player goes on to
  list<one<ArticleAnnouncementMaster>> ArticleAnnouncementMasters{};
};
/// `GameUi/NewsPopWindow`
struct NewsPopArgs {
  static constexpr auto Window = "GameUi/NewsPopWindow";
  list<one<ImageAnnouncementMaster>> ImageAnnouncementMasters{};
};
/// The windows of login bonuses: `GameUi/MonthlyLoginBonusWindow` and its like.
struct LoginBonusWindowArgs {
  static constexpr auto Window = "GameUi/MonthlyLoginBonusWindow";
  i64 LoginBonusId{};  // the player's
  bool EnableStampAnimation = true;
};
/// `GameUi/SevenDaysMissionListWindow`, which closes with the chosen group.
struct SevenDaysMissionListArgs {
  static constexpr auto Window = "GameUi/SevenDaysMissionListWindow";
  using Result = opt<i64>;
  std::vector<i64> GradualMissionGroupsMasterIds{};
};

/// Somebody in `GameUi/CharacterDetailWindow`: a student of the player, one as the game defines her, or an enemy.
struct CharacterDetailEntity {
  opt<i64> CharacterId{}, CharacterMasterId{}, EnemyMasterId{};
  opt<i32> Level{};
  opt<CharacterRarities> Rarity{};
  opt<i32> AffectionLevel{};
  list<one<SkillAndLevel>> CharacterSkills{};
  list<one<CharacterModule>> CharacterModules{};
};
struct CharacterDetailWindowArgs {
  static constexpr auto Window = "GameUi/CharacterDetailWindow";
  i32 SelectedIndex{};
  std::vector<CharacterDetailEntity> Entities{};
  opt<i32> MaxCharacterLevel{}, FixedCharacterLevel{};
  opt<i64> QuestMasterId{};
};
struct MemoryDetailWindowArgs {
  static constexpr auto Window = "GameUi/MemoryDetailWindow";
  i64 MemoryMasterId{};
};
/// What the members of a party, or its enemies, earn by what they have in common.
struct PartyBuffDetailArgs {
  static constexpr auto Window = "GameUi/PartyBuffDetailWindow";
  std::vector<i64> CharacterMasterIds{};
  bool IsEnemy = false;
};
/// What a maze gives to those whom it favours.
struct PartyBonusArgs {
  static constexpr auto Window = "GameUi/PartyBonusWindow";
  opt<i64> MazeMasterId{};
  std::vector<i64> CharacterMasterIds{};
};
/// Which attribute beats which.
struct TipsTextureArgs {
  static constexpr auto Window = "GameUi/TipsTextureWindow";
};
struct CharacterRoleTipsArgs {
  static constexpr auto Window = "GameUi/CharacterRoleTipsWindow";
  CharacterRoleTypes SelectedRole{};  // whose row is marked
};
struct UserProfileArgs {
  static constexpr auto Window = "GameUi/UserProfileWindow";
  std::string UserCode{};
};
/// The library. With a name it begins with the students' stories that have something to do with it.
struct EpisodeLibraryArgs {
  static constexpr auto Page = "GameUi/Episode";
  std::string CharacterName{}, MemoryName{};
  EpisodeTypes Type{};  // the shelf; the screen keeps the player's there
};
