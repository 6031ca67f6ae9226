/*
 * Gives guide code the text keys for points in the game, and declares the two checks that ask
 * whether something is expected at such a key. Each value repeats its constant's name, so a key
 * read from data can be matched against a constant by its text. A screen passes a key together
 * with the parts of itself that a guide may use, as the VIP page does with Vip. The checks take
 * the same key along with a tutorial stage or an unlockable function. Being inline constexpr, the
 * constants can be included by several source files without clashing definitions.
 */
#pragma once

#include <string_view>

#include "api/records/enumerations.h"

/// The points of the game at which a guide may begin or go on. Screens ask by these names, and the guides of the game's
/// data name them too.
namespace GuidePerformanceAt {

// With auto the type is a pointer to const char, not a string. Comparing two such pointers with ==
// compares addresses, while a std::string_view, which IsExpectedAt takes, compares the characters.
// A key that comes from data must therefore be compared as a view or a string.
inline constexpr auto TitleGameStart = "TitleGameStart";
inline constexpr auto TitleEnd = "TitleEnd";
inline constexpr auto HeaderOpenMenu = "HeaderOpenMenu";
inline constexpr auto HeaderGuide = "HeaderGuide";
inline constexpr auto HomeStart = "HomeStart";
inline constexpr auto MainQuest = "MainQuest";
// A key counts as a whole. MainQuest is also the beginning of this one, so a match by prefix would
// take the one for the other; the same holds for Maze and MazeTuneUpStore.
inline constexpr auto MainQuestCompleteShowHeader = "MainQuestCompleteShowHeader";
inline constexpr auto ScenarioFlipFrame = "ScenarioFlipFrame";
inline constexpr auto ScenarioEnd = "ScenarioEnd";
inline constexpr auto Gacha = "Gacha";
inline constexpr auto GameNotificationOpenTweety = "GameNotificationOpenTweety";
inline constexpr auto GameNotificationOpenEpisode = "GameNotificationOpenEpisode";
inline constexpr auto Maze = "Maze";
inline constexpr auto MazeTuneUpStore = "MazeTuneUpStore";
inline constexpr auto BattleSimulator = "BattleSimulator";
inline constexpr auto Tactic = "Tactic";
inline constexpr auto QuestPreparation = "QuestPreparation";
inline constexpr auto QuestPreparationCompleteRole = "QuestPreparationCompleteRole";
inline constexpr auto QuestPreparationPositionChangeEnd = "QuestPreparationPositionChangeEnd";
inline constexpr auto QuestPreparationAutoEnd = "QuestPreparationAutoEnd";
inline constexpr auto QuestPreparationCompleteCharacterLongTap = "QuestPreparationCompleteCharacterLongTap";
inline constexpr auto QuestPreparationCompleteMemoryUnlock = "QuestPreparationCompleteMemoryUnlock";
inline constexpr auto AutoParty = "AutoParty";
inline constexpr auto MemoryOrganization = "MemoryOrganization";
inline constexpr auto MemoryOrganizationSelectMemory = "MemoryOrganizationSelectMemory";
inline constexpr auto SchoolLevel = "SchoolLevel";
inline constexpr auto Mining = "Mining";
inline constexpr auto MiningCompleteSkip = "MiningCompleteSkip";
inline constexpr auto ShopLimitedTime = "ShopLimitedTime";
// The text is what gets matched, letter for letter. If it is changed here alone, data that names
// the point by the former text no longer finds it.
inline constexpr auto ShopLimitedTimeCompletePurcase = "ShopLimitedTimeCompletePurcase";
// The VIP page uses this key twice: as PerformAt of the guide in its header, and in Tell, where it
// goes to PerformIfRequired.
inline constexpr auto Vip = "Vip";
inline constexpr auto CharacterTop = "CharacterTop";
inline constexpr auto CharacterList = "CharacterList";
inline constexpr auto CharacterDetail = "CharacterDetail";
inline constexpr auto CharacterDetailInfoProfile = "CharacterDetailInfoProfile";
inline constexpr auto CharacterLimitBreak = "CharacterLimitBreak";
inline constexpr auto CharacterSkill = "CharacterSkill";
inline constexpr auto CharacterModule = "CharacterModule";
inline constexpr auto CharacterModuleEnhance = "CharacterModuleEnhance";
inline constexpr auto CharacterCompleteModuleEnhance = "CharacterCompleteModuleEnhance";
inline constexpr auto CharacterDetailWindow = "CharacterDetailWindow";
inline constexpr auto CharacterCompleteLevelUp = "CharacterCompleteLevelUp";
inline constexpr auto CharacterAttribute = "CharacterAttribute";
inline constexpr auto CharacterCompleteAttribute = "CharacterCompleteAttribute";
inline constexpr auto CharacterType = "CharacterType";
inline constexpr auto CharacterCompleteType = "CharacterCompleteType";
inline constexpr auto CharacterRole = "CharacterRole";
inline constexpr auto CharacterCompleteRole = "CharacterCompleteRole";
inline constexpr auto CharacterAppropriate = "CharacterAppropriate";
inline constexpr auto Affection = "Affection";
inline constexpr auto Spot = "Spot";
inline constexpr auto SpotCharacterSelection = "SpotCharacterSelection";
inline constexpr auto LevelLink = "LevelLink";
inline constexpr auto OverLimit = "OverLimit";
inline constexpr auto SevenDaysMission = "SevenDaysMission";
inline constexpr auto Circle = "Circle";
inline constexpr auto CircleJoined = "CircleJoined";
inline constexpr auto CircleSupportInformation = "CircleSupportInformation";
inline constexpr auto CircleCompleteSupportInformation = "CircleCompleteSupportInformation";
inline constexpr auto CircleBattleTop = "CircleBattleTop";
inline constexpr auto CircleBattleLocation = "CircleBattleLocation";
inline constexpr auto CircleBattleSelectDifficulty = "CircleBattleSelectDifficulty";
inline constexpr auto CircleBattleCompleteSelectDifficulty = "CircleBattleCompleteSelectDifficulty";
inline constexpr auto ChallengeEventQuest = "ChallengeEventQuest";
inline constexpr auto NewChapterEvent = "NewChapterEvent";

}  // namespace GuidePerformanceAt

/// Whether this tutorial, or the guide to this feature, has something to say there. One that hasn't is logged.
bool IsExpectedAt(std::string_view performAt, TutorialStageTypes stage);
// The type of the second argument picks the overload: UnlockFunctionTypes::Maze asks about a
// feature's guide, a TutorialStageTypes value about the tutorial. The constants above convert to
// the view without a copy of their text.
bool IsExpectedAt(std::string_view performAt, UnlockFunctionTypes function);
