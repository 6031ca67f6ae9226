/*
 * Lists the fields of what player and server exchange during a run. MazeState is the centre: its
 * PhaseData holds one record of the phase group, and SendCommandPayload carries one record of the
 * command group. Options in the phase data have an OptionId, and SelectOptionCommand and
 * UpgradeOption refer to an option by that number. Numbers are distinct within a group but do not
 * follow the order of the lines: SelectUpgradesCommand has 5 and stands after
 * CancelExplorationCommand with 6. In JSON these records stand under their type names and fields
 * under theirs, so renaming either changes what is read and written.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// A run through the maze, which the server drives phase by phase: its state, the commands of the player, and the data
// of each phase.

struct CharacterModule; struct CharacterModuleGear; struct EncounterDecisionOption; struct HelpCharacterOption;
// Six phases carry Characters, Memories, Relics and Progress together: route selection, relic
// selection, search results, shop and the two help phases. Each has its own copy of the lists, so
// a field that all of them need has to be added to each record. In MazeCharacter, Id is an i32 of
// its own beside the optional i64 CharacterId, and the two must not be mixed up. A missing
// Position differs from position 0, as it is written as nothing.
struct HelpSelectionOption; struct MazeCharacter; struct MazeMemory; struct MazePath; struct MazeProgress;
// MazeRelic has no id, so entries of ReceivedRelics and LostRelics cannot be matched with Relics
// by number. OreReport keeps gains and losses in separate counters and has no total: with 30
// received from events and 10 lost to them, it holds both 30 and 10. SearchResultsPhaseData has to
// write the type as ::OreReport because its field bears the same name, and a class may not change
// the meaning of a name it has already used. MazeReceivedThing is ReceivedThing without AfterPhase
// and SentInbox.
struct MazeReceivedThing; struct MazeRelic; struct MazeStep; struct MazeUnlockedAchievement; struct OreReport;
// PartyFormationCharacter has the fields of MazeCharacter except Ep and IsRecommendedCharacter, so
// a change to the shared ones concerns both. SetPartyFormationCommand takes its i32 Id, not
// CharacterId, which may be missing. RouteSelectionOption contains a list of its own kind in
// NextRoutes, and writing it as JSON descends through every level. The routes must therefore form
// a tree that ends in empty lists; a route that led back to itself would never finish.
struct PartyFormationCharacter; struct RelicSelectionOption; struct RouteReward; struct RouteSelectionOption;
// TuneupExchangeLimit stands apart from the options because several ItemPurchaseTuneupOption rows
// can name the same DailyLimitGroupId and then share one RemainingLimit; an option without that id
// names no group. The Amount of an UpgradeOption counts along Costs: at CurrentLevel 4 with costs
// 10, 20 and 30, an Amount of 3 leads to level 7 and costs 60. In ShopOption a missing
// PriceDiscounted is not a price of 0, so it has to be tested before it is used.
struct ShopOption; struct SkillAndLevel; struct TuneupExchangeLimit; struct UpgradeOption;

/// `PhaseData` is of the kind that goes with `Phase`.
RECORD(MazeState)
  F(opt<i64>, MazeLevelMasterId) F(MazePhases, Phase) F(IMazePhaseData, PhaseData) F(i32, OreAmount)
  F(text, BackgroundAssetId) END
RECORD(StartMazeExplorationPayload) F(i64, PartyId) F(i32, LevelNumber) END
RECORD(SendCommandPayload) F(IMazeCommand, Command) END
RECORD(MazeCombatPowerResult) F(i64, CharacterId) F(i64, CombatPower) END
RECORD(SelectOptionCommand, command, 0) F(i32, OptionId) END
RECORD(GoNextCommand, command, 1) END
RECORD(AcceptCommand, command, 2) END
RECORD(DeclineCommand, command, 3) END
RECORD(RetrieveCommand, command, 4) END
RECORD(CancelExplorationCommand, command, 6) END
RECORD(SelectUpgradesCommand, command, 5) F(list<one<UpgradeOption>>, Options) END
/// How many levels or pieces of an option to buy.
RECORD(UpgradeOption) F(i32, OptionId) F(i32, Amount) END
RECORD(DebugEditOreCommand, command, 7) F(i32, SetAmount) END
/// Each position names a `PartyFormationCharacter`, or nobody.
RECORD(SetPartyFormationCommand, command, 8)
  F(opt<i32>, Position1Id) F(opt<i32>, Position2Id) F(opt<i32>, Position3Id) F(opt<i32>, Position4Id)
  F(opt<i32>, Position5Id) F(opt<i32>, Position6Id) END
RECORD(DebugEditRelicsCommand, command, 9) F(opt<i64>, AddRelicMasterId) F(opt<i32>, RemoveRelicAtPosition) END
RECORD(DebugEditRouteCommand, command, 10) F(i32, RouteNumber) F(i64, RouteMasterId) END
RECORD(EmptyPhaseData, phase, 0) END
RECORD(NoActiveMazePhaseData, phase, 1)
  F(bool, IsFirstVisit) F(list<one<MazeUnlockedAchievement>>, UnlockedAchievements)
  F(list<one<MazeReceivedThing>>, DailyRewards) END
RECORD(RouteSelectionPhaseData, phase, 2)
  F(list<one<RouteSelectionOption>>, Options) F(list<one<MazeCharacter>>, Characters) F(list<one<MazeMemory>>, Memories)
  F(list<one<MazeRelic>>, Relics) F(one<MazeProgress>, Progress) F(list<one<MazeStep>>, Steps)
  F(list<one<MazeRelic>>, ReceivedRelics) F(list<one<MazeRelic>>, LostRelics) END
/// Without events there is no battle to show.
RECORD(BattlePhaseData, phase, 3)
  F(list<IBattleEngineEvent>, Events) F(bool, IsSuccess) F(text, DebugData) F(text, ExceptionMessage) END
RECORD(RelicSelectionPhaseData, phase, 4)
  F(list<one<RelicSelectionOption>>, Options) F(list<one<MazeCharacter>>, Characters) F(list<one<MazeMemory>>, Memories)
  F(list<one<MazeRelic>>, Relics) F(one<MazeProgress>, Progress) F(list<one<MazeRelic>>, ReceivedRelics)
  F(list<one<MazeRelic>>, LostRelics) END
RECORD(SearchResultsPhaseData, phase, 5)
  F(one<::OreReport>, OreReport) F(list<one<MazeCharacter>>, Characters) F(list<one<MazeMemory>>, Memories)
  F(list<one<MazeRelic>>, Relics) F(one<MazeProgress>, Progress) F(bool, IsNewRecord) END
RECORD(TuneupPhaseData, phase, 6)
  F(list<ITuneUpOption>, Options) F(list<one<TuneupExchangeLimit>>, ExchangeLimits) F(bool, LimitWasIncreased) END
RECORD(EndingPhaseData, phase, 7) F(i64, EpisodeMasterId) END
RECORD(ShopPhaseData, phase, 8)
  F(list<one<ShopOption>>, Options) F(list<one<MazeCharacter>>, Characters) F(list<one<MazeMemory>>, Memories)
  F(list<one<MazeRelic>>, Relics) F(one<MazeProgress>, Progress) END
RECORD(EncounterDecisionPhaseData, phase, 9)
  F(text, Title) F(text, Body) F(text, BackgroundAssetId) F(text, CharacterAssetId)
  F(list<one<EncounterDecisionOption>>, Options) END
RECORD(EncounterOutcomePhaseData, phase, 10)
  F(text, Title) F(text, Body) F(text, BackgroundAssetId) F(text, CharacterAssetId) F(bool, IsSuccess) F(text, Outcome)
  F(text, VfxAssetId) F(list<one<MazeRelic>>, ReceivedRelics) F(list<one<MazeRelic>>, LostRelics) END
RECORD(HelpOptionPhaseData, phase, 11)
  F(list<one<HelpSelectionOption>>, Options) F(list<one<MazeCharacter>>, Characters) F(list<one<MazeMemory>>, Memories)
  F(list<one<MazeRelic>>, Relics) F(one<MazeProgress>, Progress) END
RECORD(HelpDecisionPhaseData, phase, 12)
  F(list<one<HelpCharacterOption>>, Options) F(list<one<MazeCharacter>>, Characters) F(list<one<MazeMemory>>, Memories)
  F(list<one<MazeRelic>>, Relics) F(one<MazeProgress>, Progress) END
RECORD(PartyFormationPhaseData, phase, 13)
  F(list<one<PartyFormationCharacter>>, Characters) F(list<one<MazeMemory>>, Memories) END
/// `Costs` are those of the next level, the one after it, and so on.
RECORD(TypeEquipmentTuneUpOption, tuneup, 0)
  F(i32, OptionId) F(MazeTuneUpOptionCategories, Category) F(i32, CurrentLevel) F(i32, MaxLevel) F(f32, LevelProgress)
  F(list<i32>, Costs) F(i64, TypeEquipmentMasterId) END
RECORD(MiningBonusTuneUpOption, tuneup, 1)
  F(i32, OptionId) F(MazeTuneUpOptionCategories, Category) F(i32, CurrentLevel) F(i32, MaxLevel) F(f32, LevelProgress)
  F(list<i32>, Costs) F(i64, MiningBonusMasterId) END
RECORD(MazeBonusTuneUpOption, tuneup, 2)
  F(i32, OptionId) F(MazeTuneUpOptionCategories, Category) F(i32, CurrentLevel) F(i32, MaxLevel) F(f32, LevelProgress)
  F(list<i32>, Costs) F(i64, MazeBonusMasterId) END
RECORD(ItemPurchaseTuneupOption, tuneup, 3)
  F(i32, OptionId) F(MazeTuneUpOptionCategories, Category) F(i32, Cost) F(i64, ItemMasterId)
  F(opt<i64>, DailyLimitGroupId) END
RECORD(TuneupExchangeLimit) F(i64, DailyLimitGroupId) F(text, GroupName) F(i32, RemainingLimit) END
RECORD(MazeCharacter)
  F(i32, Id) F(opt<i64>, CharacterId) F(i64, CharacterMasterId) F(opt<i32>, Position) F(f32, HpPercent) F(f32, Ep)
  F(i32, Level) F(bool, IsSupportCharacter) F(bool, IsRecommendedCharacter) F(CharacterRarities, CharacterRarity)
  F(list<one<SkillAndLevel>>, SkillLevels) F(i32, AffectionLevel) F(list<one<CharacterModule>>, Modules) END
RECORD(PartyFormationCharacter)
  F(i32, Id) F(opt<i64>, CharacterId) F(i64, CharacterMasterId) F(opt<i32>, Position) F(f32, HpPercent) F(i32, Level)
  F(bool, IsSupportCharacter) F(CharacterRarities, CharacterRarity) F(list<one<SkillAndLevel>>, SkillLevels)
  F(i32, AffectionLevel) F(list<one<CharacterModule>>, Modules) END
RECORD(SkillAndLevel) F(i64, SkillMasterId) F(i32, Level) END
RECORD(CharacterModule)
  F(i64, ModuleMasterId) F(i32, Tier) F(i32, Level) F(list<one<CharacterModuleGear>>, ModuleGears) END
RECORD(CharacterModuleGear) F(i64, ModuleGearEffectMasterId) F(i64, ModuleGearItemMasterId) END
RECORD(MazeMemory) F(i64, MemoryMasterId) F(opt<i32>, Position) END
RECORD(MazeRelic)
  F(text, Name) F(text, Description) F(text, AssetId) F(RelicRarities, Rarity) F(RelicCategories, Category) END
RECORD(MazeProgress) F(i32, CurrentStep) F(i32, TotalSteps) END
RECORD(MazeStep) F(list<one<MazePath>>, Paths) END
RECORD(MazePath) F(MazeRouteTypes, Type) F(text, AssetId) F(text, Description) F(bool, WasSelected) END
/// `NextRoutes` are open after this one.
RECORD(RouteSelectionOption)
  F(i32, OptionId) F(MazeRouteTypes, Type) F(text, AssetId) F(text, Description) F(list<one<RouteReward>>, Rewards)
  F(opt<i32>, OreAmount) F(list<one<RouteSelectionOption>>, NextRoutes) F(list<RelicCategories>, RelicOptions) END
RECORD(RouteReward) F(ThingTypes, ThingType) F(i64, ThingId) F(i32, ThingQuantity) END
RECORD(RelicSelectionOption)
  F(i32, OptionId) F(text, Name) F(text, AssetId) F(text, Description) F(RelicRarities, Rarity)
  F(RelicCategories, Category) END
RECORD(ShopOption)
  F(i32, OptionId) F(text, Name) F(text, AssetId) F(text, Description) F(RelicRarities, Rarity) F(i32, Price)
  F(opt<i32>, PriceDiscounted) F(bool, IsPurchased) END
RECORD(EncounterDecisionOption) F(i32, OptionId) F(text, Text) END
RECORD(HelpSelectionOption)
  F(i32, OptionId) F(opt<CharacterTypes>, CharacterType) F(opt<CharacterAttributes>, CharacterAttribute)
  F(bool, CanSelect) END
RECORD(HelpCharacterOption)
  F(i32, OptionId) F(i64, CharacterMasterId) F(player_text, UserName) F(i32, Level) F(i64, CombatPower)
  F(CharacterRarities, Rarity) F(list<one<SkillAndLevel>>, SkillLevels) END
RECORD(OreReport)
  F(i32, KilledEnemiesCount) F(i32, BattleOreReceived) F(i32, EventOreReceived) F(i32, PartyOreReceived)
  F(i32, RelicOreReceived) F(i32, ShopOreSpent) F(i32, DefeatOreLost) F(i32, EventOreLost) F(i32, RelicOreLost) END
RECORD(MazeUnlockedAchievement) F(i64, MazeMissionMasterId) F(i32, StageOrder) END
RECORD(MazeReceivedThing)
  F(ThingTypes, Type) F(opt<i64>, Id) F(i32, Quantity) F(opt<ThingTypes>, OriginalType) F(opt<i64>, OriginalId) END

#include "api/records/end.h"
