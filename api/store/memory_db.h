#pragma once

#include <vector>

#include "api/connection/record_store.h"
#include "api/records/type.h"
#include "api/store/tables.h"
#include "base/signal.h"

/// Every row that the server has sent, in one table for each type of record:
///
///   db.Characters[id]->Level
///   for (auto party : db.Parties) …
///   for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[package]) …
///
/// Links between rows read the first store that there is, which is the only one in a game. Rules are tested with a store
/// of their own: `IMemoryDB db; db.Update({Party{.Id = 1}});`
class IMemoryDB : public IRecordStore {
 public:
  IMemoryDB();
  IMemoryDB(const IMemoryDB&) = delete;
  ~IMemoryDB() override;

  /// The first one. Only links and developers' tools ask for it: rules read the store that they are given.
  static IMemoryDB* Instance;

  /// Deletes, then adds or changes rows in place, so that who holds one sees its new values.
  void Update(std::vector<IDataObject> present, const std::vector<one<DeletedDataObject>>& deleted = {}) override;

  /// What the player has just seen or chosen counts at once, however long the server takes to hear of it:
  ///
  ///   db.Note(trophy, [](auto& seen) { seen.IsNew = false; });
  template <class Row, class Change>
  void Note(one<Row> row, Change change) {
    if (!row) return;
    change(row.Edit());
    Update({std::move(row)});
  }

  /// After a change that brought rows.
  Signal<> OnUpdated;
  Signal<> OnNewMasterDataLoaded;

  /// Only rows of some types are stored.
  store::Table* FindTable(const records::Type& type) const;
  const records::Any* FindRow(const records::Type& type, i64 id) const;

  MemoryTable<struct Account> Accounts;
  MemoryTable<struct Actuator> Actuators;
  MemoryTable<struct ActuatorMaster> ActuatorsMaster;
  MemoryTable<struct ActuatorRequirementGroupMaster> ActuatorRequirementGroupsMaster;
  struct : MemoryTable<struct ActuatorRequirementMaster> {
    GroupIndex<ActuatorRequirementMaster> GetByActuatorRequirementGroupMasterId{
        *this, {.by = "ActuatorRequirementGroupMasterId", .order = "Level"}};
  } ActuatorRequirementsMaster;
  MemoryTable<struct ActuatorStatusGroupMaster> ActuatorStatusGroupsMaster;
  struct : MemoryTable<struct ActuatorStatusMaster> {
    LevelIndex<ActuatorStatusMaster> GetByActuatorStatusGroupMasterId{
        *this, {.by = "ActuatorStatusGroupMasterId", .distinct = "Level"}};
  } ActuatorStatusesMaster;
  MemoryTable<struct BannerMaster> BannersMaster;
  MemoryTable<struct ChapterGroupMaster> ChapterGroupsMaster;
  ChapterMasterMemoryTable ChaptersMaster;
  MemoryTable<struct Character> Characters;
  CharacterAffectionLevelMasterMemoryTable CharacterAffectionLevelsMaster;
  MemoryTable<struct CharacterAffectionLimitMaster> CharacterAffectionLimitsMaster;
  struct : MemoryTable<struct CharacterAffectionPointMaster> {
    SingleIndex<CharacterAffectionPointMaster> GetByItemMasterId{*this, {.by = "ItemMasterId"}};
  } CharacterAffectionPointsMaster;
  MemoryTable<struct CharacterAffectionRewardMaster> CharacterAffectionRewardsMaster;
  struct : MemoryTable<struct CharacterAffectionStatusMaster> {
    GroupIndex<CharacterAffectionStatusMaster> GetByCharacterType{*this, {.by = "Type", .order = "AffectionLevel"}};
  } CharacterAffectionStatusesMaster;
  MemoryTable<struct CharacterBase> CharacterBases;
  struct : MemoryTable<struct CharacterBaseMaster> {
    GroupIndex<CharacterBaseMaster> GetByTeamMasterId{*this, {.by = "CharacterTeamMasterId", .order = "Order"}};
  } CharacterBasesMaster;
  MemoryTable<struct CharacterEmotionMaster> CharacterEmotionsMaster;
  struct : MemoryTable<struct CharacterEpisodeUnlockConditionMaster> {
    GroupIndex<CharacterEpisodeUnlockConditionMaster> GetByEpisodeMasterId{*this, {.by = "EpisodeMasterId"}};
    GroupIndex<CharacterEpisodeUnlockConditionMaster> GetByCharacterMasterId{*this, {.by = "CharacterMasterId"}};
  } CharacterEpisodeUnlockConditionsMaster;
  struct : MemoryTable<struct CharacterFavoriteAffectionItemMaster> {
    GroupIndex<CharacterFavoriteAffectionItemMaster> GetByCharacterMasterId{*this,
                                                                            {.by = "CharacterMasterId", .order = "Id"}};
  } CharacterFavoriteAffectionItemsMaster;
  struct : MemoryTable<struct CharacterLevelLimitMaster> {
    SingleIndex<CharacterLevelLimitMaster> GetByCharacterRarity{*this, {.by = "Rarity", .distinct = "Rarity"}};
  } CharacterLevelLimitsMaster;
  CharacterLevelMasterMemoryTable CharacterLevelsMaster;
  struct : MemoryTable<struct CharacterLimitBreakItemMaster> {
    GroupIndex<CharacterLimitBreakItemMaster> GetByItemMasterId{*this, {.by = "ItemMasterId", .order = "Id"}};
  } CharacterLimitBreakItemsMaster;
  MemoryTable<struct CharacterLimitBreakMaster> CharacterLimitBreaksMaster;
  struct : MemoryTable<struct CharacterMaster> {
    GroupIndex<CharacterMaster> GetByCharacterBaseMasterId{*this, {.by = "CharacterBaseMasterId", .order = "Order"}};
  } CharactersMaster;
  MemoryTable<struct CharacterRarityStatusMaster> CharacterRarityStatusesMaster;
  MemoryTable<struct CharacterSchoolMaster> CharacterSchoolsMaster;
  MemoryTable<struct CharacterSkill> CharacterSkills;
  struct : MemoryTable<struct CharacterSkillMaster> {
    GroupIndex<CharacterSkillMaster> GetByCharacterMasterId{*this, {.by = "CharacterMasterId"}};
  } CharacterSkillsMaster;
  MemoryTable<struct CharacterStatusLerpAmountMaster> CharacterStatusLerpAmountsMaster;
  CharacterTeamMasterMemoryTable CharacterTeamsMaster;
  MemoryTable<struct CharacterVoiceMaster> CharacterVoicesMaster;
  MemoryTable<struct CircleBattle> CircleBattles;
  MemoryTable<struct CircleBattleBossMaster> CircleBattleBossesMaster;
  MemoryTable<struct CircleBattleControlReward> CircleBattleControlRewards;
  MemoryTable<struct CircleBattleControlRewardMaster> CircleBattleControlRewardsMaster;
  MemoryTable<struct CircleBattleMaster> CircleBattlesMaster;
  MemoryTable<struct CircleBattleMember> CircleBattleMembers;
  MemoryTable<struct CircleBattleRankingReward> CircleBattleRankingRewards;
  MemoryTable<struct CircleBattleRankingRewardMaster> CircleBattleRankingRewardsMaster;
  MemoryTable<struct CircleMember> CircleMembers;
  MemoryTable<struct CircleMissionPointRewardMaster> CircleMissionPointRewardsMaster;
  MemoryTable<struct CircleRankMaster> CircleRanksMaster;
  MemoryTable<struct CircleSupportCharacterSet> CircleSupportCharacterSets;
  MemoryTable<struct CircleThumbnailFrameMaster> CircleThumbnailFramesMaster;
  MemoryTable<struct CircleThumbnailIconMaster> CircleThumbnailIconsMaster;
  MemoryTable<struct Currency> Currencies;
  MemoryTable<struct EndingFactor> EndingFactors;
  MemoryTable<struct EndingFactorMaster> EndingFactorsMaster;
  MemoryTable<struct EnemyMaster> EnemiesMaster;
  MemoryTable<struct EnemyPartyMaster> EnemyPartiesMaster;
  struct : MemoryTable<struct EnemySkillMaster> {
    GroupIndex<EnemySkillMaster> GetByEnemyMasterId{*this, {.by = "EnemyMasterId"}};
  } EnemySkillsMaster;
  MemoryTable<struct Episode> Episodes;
  struct : MemoryTable<struct EpisodeMaster> {
    GroupIndex<EpisodeMaster> GetByChapterMasterId{*this, {.by = "ChapterMasterId", .order = "Order"}};
  } EpisodesMaster;
  MemoryTable<struct EventGroup> EventGroups;
  MemoryTable<struct EventGroupMaster> EventGroupsMaster;
  MemoryTable<struct EventMaster> EventsMaster;
  MemoryTable<struct EventMazeCampaignMaster> EventMazeCampaignsMaster;
  MemoryTable<struct ExchangeMaster> ExchangesMaster;
  MemoryTable<struct ExchangeThing> ExchangeThings;
  MemoryTable<struct ExchangeThingMaster> ExchangeThingsMaster;
  struct : MemoryTable<struct ExtraLoginBonusDetailMaster> {
    GroupIndex<ExtraLoginBonusDetailMaster> GetByExtraLoginBonusMasterId{*this, {.by = "ExtraLoginBonusMasterId"}};
  } ExtraLoginBonusDetailsMaster;
  MemoryTable<struct ExtraLoginBonusMaster> ExtraLoginBonusesMaster;
  MemoryTable<struct FavoriteEpisode> FavoriteEpisodes;
  MemoryTable<struct Flash> Flashes;
  MemoryTable<struct FlashMaster> FlashesMaster;
  MemoryTable<struct Gacha> Gachas;
  MemoryTable<struct GachaDetailCostMaster> GachaDetailCostsMaster;
  struct : MemoryTable<struct GachaDetailMaster> {
    GroupIndex<GachaDetailMaster> GetByGachaMasterId{*this, {.by = "GachaMasterId", .order = "Order"}};
  } GachaDetailsMaster;
  struct : MemoryTable<struct GachaLineup> {
    SingleIndex<GachaLineup> GetByGachaDetailMasterId{*this, {.by = "GachaDetailMasterId"}};
  } GachaLineups;
  MemoryTable<struct GachaMaster> GachasMaster;
  struct : MemoryTable<struct GachaPickup> {
    SingleIndex<GachaPickup> GetByGachaMasterId{*this, {.by = "GachaMasterId"}};
  } GachaPickups;
  MemoryTable<struct GachaStep> GachaSteps;
  MemoryTable<struct GachaWish> GachaWishes;
  MemoryTable<struct GradualMissionGroup> GradualMissionGroups;
  MemoryTable<struct GradualMissionGroupMaster> GradualMissionGroupsMaster;
  MemoryTable<struct GradualMissionMaster> GradualMissionsMaster;
  MemoryTable<struct HomeBackground> HomeBackgrounds;
  MemoryTable<struct HomeBackgroundConfiguration> HomeBackgroundConfigurations;
  MemoryTable<struct HomeBackgroundConfigurationSlot> HomeBackgroundConfigurationSlots;
  MemoryTable<struct HomeBackgroundMaster> HomeBackgroundsMaster;
  MemoryTable<struct HomeScenarioMaster> HomeScenarioesMaster;
  MemoryTable<struct HomeSoundtrack> HomeSoundtracks;
  MemoryTable<struct HomeSoundtrackConfiguration> HomeSoundtrackConfigurations;
  HomeSoundtrackMasterMemoryTable HomeSoundtracksMaster;
  MemoryTable<struct HomeSpeechMaster> HomeSpeechesMaster;
  MemoryTable<struct Inbox> Inboxes;
  MemoryTable<struct InboxMaster> InboxesMaster;
  MemoryTable<struct InboxMessageMaster> InboxMessagesMaster;
  struct : MemoryTable<struct InboxThingMaster> {
    GroupIndex<InboxThingMaster> GetByInboxMasterId{*this, {.by = "InboxMasterId", .order = "Order"}};
  } InboxThingsMaster;
  MemoryTable<struct Item> Items;
  MemoryTable<struct ItemAcquisitionLocationGroupMaster> ItemAcquisitionLocationGroupsMaster;
  MemoryTable<struct ItemAcquisitionLocationMaster> ItemAcquisitionLocationsMaster;
  MemoryTable<struct ItemBundleMaster> ItemBundlesMaster;
  MemoryTable<struct ItemCharacterWeightMaster> ItemCharacterWeightsMaster;
  MemoryTable<struct ItemMaster> ItemsMaster;
  MemoryTable<struct ItemMiningBonusMaster> ItemMiningBonusesMaster;
  MemoryTable<struct LevelLink> LevelLinks;
  LevelLinkLimitBreakMasterMemoryTable LevelLinkLimitBreaksMaster;
  MemoryTable<struct LevelLinkSlot> LevelLinkSlots;
  MemoryTable<struct LevelLinkSyncLevel> LevelLinkSyncLevels;
  MemoryTable<struct Location> Locations;
  MemoryTable<struct LocationMaster> LocationsMaster;
  struct : MemoryTable<struct LocationNodeMaster> {
    GroupIndex<LocationNodeMaster> GetByEpisodeMasterId{*this, {.by = "EpisodeMasterId", .order = "Sequence"}};
    GroupIndex<LocationNodeMaster> GetByLocationMasterId{*this, {.by = "LocationMasterId", .order = "Sequence"}};
    GroupIndex<LocationNodeMaster> GetByChapterMasterId{*this, {.by = "ChapterMasterId", .order = "Sequence"}};
  } LocationNodesMaster;
  MemoryTable<struct LocationUnlockPoint> LocationUnlockPoints;
  MemoryTable<struct LocationUnlockPointMaster> LocationUnlockPointsMaster;
  MemoryTable<struct LoginBonus> LoginBonuses;
  MemoryTable<struct LoginBonusAdditionalCollectionMaster> LoginBonusAdditionalCollectionsMaster;
  MemoryTable<struct LoginBonusCollection> LoginBonusCollections;
  struct : MemoryTable<struct LoginBonusDetailMaster> {
    GroupIndex<LoginBonusDetailMaster> GetByLoginBonusMasterId{*this, {.by = "LoginBonusMasterId"}};
  } LoginBonusDetailsMaster;
  MemoryTable<struct LoginBonusMaster> LoginBonusesMaster;
  struct : MemoryTable<struct LoginBonusThingMaster> {
    GroupIndex<LoginBonusThingMaster> GetByLoginBonusThingPackageMasterId{
        *this, {.by = "LoginBonusThingPackageMasterId", .order = "Order"}};
  } LoginBonusThingsMaster;
  MemoryTable<struct LoginBonusThingPackageMaster> LoginBonusThingPackagesMaster;
  MemoryTable<struct Maze> Mazes;
  MemoryTable<struct MazeBonus> MazeBonuses;
  MemoryTable<struct MazeBonusMaster> MazeBonusesMaster;
  MemoryTable<struct MazeGuarderIllustrationMaster> MazeGuarderIllustrationsMaster;
  MemoryTable<struct MazeGuarderMaster> MazeGuardersMaster;
  MemoryTable<struct MazeGuarderPilotMaster> MazeGuarderPilotsMaster;
  MazeLevelMasterMemoryTable MazeLevelsMaster;
  MemoryTable<struct MazeMaster> MazesMaster;
  MemoryTable<struct MazeMission> MazeMissions;
  MemoryTable<struct MazeMissionMaster> MazeMissionsMaster;
  struct : MemoryTable<struct MazeMissionStageMaster> {
    GroupIndex<MazeMissionStageMaster> GetByMazeMissionMasterId{*this, {.by = "MazeMissionMasterId", .order = "Order"}};
  } MazeMissionStagesMaster;
  MemoryTable<struct MazeRecommendedPartyMaster> MazeRecommendedPartiesMaster;
  MemoryTable<struct MazeRelicMaster> MazeRelicsMaster;
  MemoryTable<struct MazeTuneupDailyLimitGroupMaster> MazeTuneupDailyLimitGroupsMaster;
  MemoryTable<struct Memory> Memories;
  MemoryTable<struct MemoryMaster> MemoriesMaster;
  MemoryTable<struct MemoryRelicMaster> MemoryRelicsMaster;
  struct : MemoryTable<struct MemorySkillMaster> {
    GroupIndex<MemorySkillMaster> GetByMemoryMasterId{*this, {.by = "MemoryMasterId", .order = "Order"}};
  } MemorySkillsMaster;
  MemoryTable<struct MgBattle> MgBattles;
  MemoryTable<struct MgBattleMaster> MgBattlesMaster;
  MemoryTable<struct MgBattleRankGroupMaster> MgBattleRankGroupsMaster;
  MemoryTable<struct MgBattleRankMaster> MgBattleRanksMaster;
  MemoryTable<struct MgBattleRecoveryTryCountMaster> MgBattleRecoveryTryCountsMaster;
  MemoryTable<struct MgBattleUnusableCharacterMaster> MgBattleUnusableCharactersMaster;
  MemoryTable<struct Mining> Minings;
  MemoryTable<struct MiningBonus> MiningBonuses;
  MemoryTable<struct MiningBonusMaster> MiningBonusesMaster;
  MemoryTable<struct MiningLevelMaster> MiningLevelsMaster;
  MemoryTable<struct MiningMaster> MiningsMaster;
  MemoryTable<struct MiningMinute> MiningMinutes;
  struct : MemoryTable<struct MiningRewardMaster> {
    GroupIndex<MiningRewardMaster> GetByActivityMasterId{*this, {.by = "MiningMasterId", .order = "Id"}};
  } MiningRewardsMaster;
  MemoryTable<struct MiningSkipMaster> MiningSkipsMaster;
  struct : MemoryTable<struct MiningStageMaster> {
    GroupIndex<MiningStageMaster> GetByActivityMasterId{*this, {.by = "MiningMasterId", .order = "StageOrder"}};
  } MiningStagesMaster;
  MemoryTable<struct MiningThingMaster> MiningThingsMaster;
  MemoryTable<struct Mission> Missions;
  MemoryTable<struct MissionCategoryMaster> MissionCategoriesMaster;
  MemoryTable<struct MissionGuideMaster> MissionGuidesMaster;
  MemoryTable<struct MissionMaster> MissionsMaster;
  MemoryTable<struct MissionPoint> MissionPoints;
  MemoryTable<struct MissionPointMaster> MissionPointsMaster;
  struct : MemoryTable<struct MissionStageMaster> {
    GroupIndex<MissionStageMaster> GetByMissionMasterId{*this, {.by = "MissionMasterId", .order = "MissionStageOrder"}};
  } MissionStagesMaster;
  MemoryTable<struct Module> Modules;
  MemoryTable<struct ModuleGear> ModuleGears;
  MemoryTable<struct ModuleGearEffectMaster> ModuleGearEffectsMaster;
  MemoryTable<struct ModuleGearItemMaster> ModuleGearItemsMaster;
  MemoryTable<struct ModuleGearMaster> ModuleGearsMaster;
  struct : MemoryTable<struct ModuleLevelMaster> {
    GroupIndex<ModuleLevelMaster> GetByTier{*this, {.by = "Tier", .order = "Level"}};
  } ModuleLevelsMaster;
  MemoryTable<struct ModuleMaster> ModulesMaster;
  MemoryTable<struct ModuleStatusMaster> ModuleStatusesMaster;
  MemoryTable<struct ModuleTierMaster> ModuleTiersMaster;
  MemoryTable<struct OperatingSystem> OperatingSystems;
  MemoryTable<struct OperatingSystemLevelMaster> OperatingSystemLevelsMaster;
  MemoryTable<struct OperatingSystemMaster> OperatingSystemsMaster;
  struct : MemoryTable<struct OverrideLocationNodeMaster> {
    GroupIndex<OverrideLocationNodeMaster> GetByEpisodeMasterId{*this, {.by = "EpisodeMasterId"}};
    GroupIndex<OverrideLocationNodeMaster> GetByLocationNodeMasterId{*this, {.by = "LocationNodeMasterId"}};
  } OverrideLocationNodesMaster;
  MemoryTable<struct PaidGem> PaidGems;
  MemoryTable<struct Party> Parties;
  struct : MemoryTable<struct PartyBonusDetailMaster> {
    GroupIndex<PartyBonusDetailMaster> GetByPartyBonusMasterId{*this, {.by = "PartyBonusMasterId"}};
  } PartyBonusDetailsMaster;
  MemoryTable<struct PartyBonusEffectMaster> PartyBonusEffectsMaster;
  MemoryTable<struct PartyBonusMaster> PartyBonusesMaster;
  struct : MemoryTable<struct PartyBonusPatternMaster> {
    GroupIndex<PartyBonusPatternMaster> GetByPartyBonusDetailMasterId{*this, {.by = "PartyBonusDetailMasterId"}};
  } PartyBonusPatternsMaster;
  MemoryTable<struct PartyCharacter> PartyCharacters;
  MemoryTable<struct PartyMemory> PartyMemories;
  MemoryTable<struct PendingFlashRelay> PendingFlashRelays;
  MemoryTable<struct PendingFlashSegment> PendingFlashSegments;
  MemoryTable<struct PendingFlashTier> PendingFlashTiers;
  MemoryTable<struct PendingGacha> PendingGachas;
  MemoryTable<struct PendingQuest> PendingQuests;
  MemoryTable<struct PendingShopProduct> PendingShopProducts;
  MemoryTable<struct PerkGroupMaster> PerkGroupsMaster;
  MemoryTable<struct PerkMaster> PerksMaster;
  MemoryTable<struct PlatformProductMaster> PlatformProductsMaster;
  MemoryTable<struct PlatformSubscriptionMaster> PlatformSubscriptionsMaster;
  MemoryTable<struct PlayerRankMaster> PlayerRanksMaster;
  MemoryTable<struct QuestMaster> QuestsMaster;
  MemoryTable<struct QuestPass> QuestPasses;
  MemoryTable<struct QuestPassMaster> QuestPassesMaster;
  struct : MemoryTable<struct RewardMaster> {
    GroupIndex<RewardMaster> GetByRewardPackageMasterId{*this, {.by = "RewardPackageMasterId", .order = "Order"}};
  } RewardsMaster;
  MemoryTable<struct RewardPackageMaster> RewardPackagesMaster;
  MemoryTable<struct SceneBranch> SceneBranches;
  MemoryTable<struct SceneBranchMaster> SceneBranchesMaster;
  MemoryTable<struct SceneBranchSelectAffectionMaster> SceneBranchSelectAffectionsMaster;
  struct : MemoryTable<struct SceneBranchSelectionMaster> {
    GroupIndex<SceneBranchSelectionMaster> GetBySceneBranchMasterId{*this,
                                                                    {.by = "SceneBranchMasterId", .order = "Id"}};
  } SceneBranchSelectionsMaster;
  struct : MemoryTable<struct SceneMaster> {
    GroupIndex<SceneMaster> GetByEpisodeMasterId{*this, {.by = "EpisodeMasterId", .order = "Order"}};
  } ScenesMaster;
  MemoryTable<struct SerialCodeStatus> SerialCodeStatuses;
  MemoryTable<struct ShopProduct> ShopProducts;
  struct : MemoryTable<struct ShopProductMaster> {
    GroupIndex<ShopProductMaster> GetByShopProductCategory{*this, {.by = "Category", .order = "Order"}};
  } ShopProductsMaster;
  MemoryTable<struct ShopProductPackageMaster> ShopProductPackagesMaster;
  struct : MemoryTable<struct ShopProductThingMaster> {
    GroupIndex<ShopProductThingMaster> GetByShopProductPackageMasterId{
        *this, {.by = "ShopProductPackageMasterId", .order = "Order"}};
  } ShopProductThingsMaster;
  MemoryTable<struct Simulation> Simulations;
  MemoryTable<struct SimulationMaster> SimulationsMaster;
  MemoryTable<struct SimulationStageMaster> SimulationStagesMaster;
  MemoryTable<struct SkillLevelMaster> SkillLevelsMaster;
  MemoryTable<struct SkillLevelPatternMaster> SkillLevelPatternsMaster;
  MemoryTable<struct SkillMaster> SkillsMaster;
  MemoryTable<struct SnsAccountMaster> SnsAccountsMaster;
  MemoryTable<struct SnsCompanyPost> SnsCompanyPosts;
  struct : MemoryTable<struct SnsCompanyPostMaster> {
    GroupIndex<SnsCompanyPostMaster> GetBySnsTimelineMasterId{*this, {.by = "SnsTimelineMasterId", .order = "Order"}};
  } SnsCompanyPostsMaster;
  MemoryTable<struct SnsPostBranchMaster> SnsPostBranchesMaster;
  MemoryTable<struct SnsPostBranchSelection> SnsPostBranchSelections;
  MemoryTable<struct SnsPostBranchSelectionMaster> SnsPostBranchSelectionsMaster;
  struct : MemoryTable<struct SnsPostMaster> {
    GroupIndex<SnsPostMaster> GetBySnsTimelineMasterId{*this, {.by = "SnsTimelineMasterId", .order = "Sequence"}};
  } SnsPostsMaster;
  MemoryTable<struct SnsTimeline> SnsTimelines;
  struct : MemoryTable<struct SnsTimelineMaster> {
    GroupIndex<SnsTimelineMaster> GetByType{*this, {.by = "Type", .order = "Order"}};
  } SnsTimelinesMaster;
  MemoryTable<struct SpoilerAlert> SpoilerAlerts;
  MemoryTable<struct SpoilerAlertMaster> SpoilerAlertsMaster;
  MemoryTable<struct SpotAreaMaster> SpotAreasMaster;
  MemoryTable<struct SpotAreaOpen> SpotAreaOpens;
  MemoryTable<struct SpotAreaPointMaster> SpotAreaPointsMaster;
  MemoryTable<struct SpotCharacter> SpotCharacters;
  MemoryTable<struct SpotCharacterMaster> SpotCharactersMaster;
  MemoryTable<struct SpotDaily> SpotDailies;
  MemoryTable<struct SpotMeeting> SpotMeetings;
  MemoryTable<struct Subscription> Subscriptions;
  MemoryTable<struct SubscriptionMaster> SubscriptionsMaster;
  MemoryTable<struct SubscriptionRewardMaster> SubscriptionRewardsMaster;
  MemoryTable<struct SurveyMaster> SurveysMaster;
  MemoryTable<struct Tactic> Tactics;
  MemoryTable<struct TacticCycleQuest> TacticCycleQuests;
  MemoryTable<struct TacticCycleQuestMaster> TacticCycleQuestsMaster;
  struct : MemoryTable<struct TacticDamageRankingRewardMaster> {
    GroupIndex<TacticDamageRankingRewardMaster> GetByTacticMasterId{*this, {.by = "TacticMasterId", .order = "Order"}};
  } TacticDamageRankingRewardsMaster;
  MemoryTable<struct TacticDayResult> TacticDayResults;
  MemoryTable<struct TacticMaster> TacticsMaster;
  MemoryTable<struct TacticStageResult> TacticStageResults;
  struct : MemoryTable<struct TacticStageRewardMaster> {
    GroupIndex<TacticStageRewardMaster> GetByQuestMasterId{*this, {.by = "QuestMasterId"}};
  } TacticStageRewardsMaster;
  MemoryTable<struct Talk> Talks;
  MemoryTable<struct TalkMaster> TalksMaster;
  struct : MemoryTable<struct TalkMessageMaster> {
    GroupIndex<TalkMessageMaster> GetByTalkMasterId{*this, {.by = "TalkMasterId", .order = "Order"}};
  } TalkMessagesMaster;
  MemoryTable<struct ThumbnailFrame> ThumbnailFrames;
  MemoryTable<struct ThumbnailFrameMaster> ThumbnailFramesMaster;
  MemoryTable<struct TrialPartyCharacterMaster> TrialPartyCharactersMaster;
  MemoryTable<struct TrialPartyMaster> TrialPartiesMaster;
  MemoryTable<struct Trophy> Trophies;
  MemoryTable<struct TrophyFrameMaster> TrophyFramesMaster;
  MemoryTable<struct TrophyIndicatorMaster> TrophyIndicatorsMaster;
  MemoryTable<struct TrophyMaster> TrophiesMaster;
  MemoryTable<struct Tutorial> Tutorials;
  MemoryTable<struct TutorialHelp> TutorialHelps;
  TutorialMasterMemoryTable TutorialsMaster;
  MemoryTable<struct TypeEquipment> TypeEquipments;
  MemoryTable<struct TypeEquipmentMaster> TypeEquipmentsMaster;
  MemoryTable<struct UnlockFunction> UnlockFunctions;
  UnlockFunctionMasterMemoryTable UnlockFunctionsMaster;
  MemoryTable<struct UnlockFunctionTriggerMaster> UnlockFunctionTriggersMaster;
  MemoryTable<struct UnlockFunctionTutorial> UnlockFunctionTutorials;
  MemoryTable<struct User> Users;
  MemoryTable<struct UserThumbnail> UserThumbnails;
  MemoryTable<struct ViewedShopProduct> ViewedShopProducts;
  MemoryTable<struct VipRank> VipRanks;
  MemoryTable<struct VipRankMaster> VipRanksMaster;
  MemoryTable<struct VipRankProductMaster> VipRankProductsMaster;
  struct : MemoryTable<struct VipRankProductThingMaster> {
    GroupIndex<VipRankProductThingMaster> GetByVipRankProductMasterId{
        *this, {.by = "VipRankProductMasterId", .order = "Order"}};
  } VipRankProductThingsMaster;
  MemoryTable<struct Volunteer> Volunteers;
  MemoryTable<struct VolunteerAdditionalSlotMaster> VolunteerAdditionalSlotsMaster;
  MemoryTable<struct VolunteerMaster> VolunteersMaster;
  MemoryTable<struct WorldGroupMaster> WorldGroupsMaster;
  MemoryTable<struct WorldMaster> WorldsMaster;

 protected:
  /// Like `Update`, in place of all rows of these kinds.
  void Replace(const std::vector<records::Union>& kinds, std::vector<IDataObject> present);

 private:
  class Changes;
  std::vector<store::Table*> tables;  // by the key of their type
};
