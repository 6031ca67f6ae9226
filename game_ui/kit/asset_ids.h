/*
 * Gives names to the ids by which the code asks for pictures, people, voices and visual effects.
 * Each constant is a `const char*`, so == between two of them compares addresses; compare the text
 * through a string or string_view. The ids are fixed text and have to match the assets exactly.
 */
#pragma once

/// Ids of pictures, voices and people that the game knows by name.
namespace AssetIds {

// Who guides the player, and who tells the first story.
inline constexpr auto Lumo = "n10001";
inline constexpr auto Soveki = "n10002";
inline constexpr auto Yorri = "100201";
inline constexpr auto Delvine = "104201";
inline constexpr auto Ovarine = "101201";
inline constexpr auto Tips = "tips";

// These look like numbers but are text.
inline constexpr auto TuneUpStoreBackground = "30150";
inline constexpr auto AdventureRoomBackground = "20012";
inline constexpr auto AdventureSimulateBackground = "30130";
inline constexpr auto AdventureSchoolGateBackground = "30122";
// The same picture as TuneUpStoreBackground, but a constant of its own: changing one leaves the
// other as it is.
inline constexpr auto EncyclopediaAdventureBackground = "30150";
inline constexpr auto MemoryTipsBackgound1 = "10001";
inline constexpr auto MemoryTipsBackgound2 = "10002";
inline constexpr auto MemoryTipsBackgound3 = "10003";
// Breaks the run of the three before it, so the id can't be worked out from the number in the
// name.
inline constexpr auto MemoryTipsBackgound4 = "20001";
/// Pictures on the quest top's monitor while it has none of its own to show.
inline constexpr const char* QuestTopAssetIds[] = {"30001", "30002", "30003", "30004", "30005"};

inline constexpr auto VolunteerNaviVoice = "Lumo_Contents_1";
inline constexpr auto CircleNaviVoice1 = "Lumo_Contents_2";
inline constexpr auto CircleNaviVoice2 = "Lumo_Contents_3";
inline constexpr auto CircleNaviVoice3 = "Lumo_Contents_4";
inline constexpr auto ShopNaviVoice1 = "Lumo_Contents_5";
inline constexpr auto ShopNaviVoice2 = "Lumo_Contents_6";
inline constexpr auto ShopNaviVoice3 = "Lumo_Contents_7";
// Soveki's lines have their own count, which starts at 1 again.
inline constexpr auto MazeNaviVoice = "Soveki_Contents_1";

inline constexpr auto RelicCategory = "relic_category";
inline constexpr auto DefaultChapterBranchVideo = "0";
inline constexpr auto SubscriptionPrecaution = "Precaution";

}  // namespace AssetIds

namespace VisualEffectAssetId {

// Spelling and case follow no single pattern here, as "powerup" beside "PowerUpBase5" shows, so
// copy an id as it stands.
inline constexpr auto GetPoint = "getpoint";
inline constexpr auto PowerUp = "powerup";
inline constexpr auto PowerUpBase5 = "PowerUpBase5";
inline constexpr auto PowerUpBase6 = "PowerUpBase6";
// The cards count down from the highest rarity: 01 is SSR, 03 is R.
inline constexpr auto GachaCardSsr = "GachaCard01";
inline constexpr auto GachaCardSr = "GachaCard02";
inline constexpr auto GachaCardR = "GachaCard03";
inline constexpr auto GachaFlash1 = "GachaFlash01";
inline constexpr auto GachaFlash2 = "GachaFlash02";
inline constexpr auto GachaSSRFlash = "GachaSSRFlash01";
inline constexpr auto LevelLink = "levellink";
// The slash belongs to the id.
inline constexpr auto ShoolLevelSub = "schoollevel/sub";
inline constexpr auto ShoolLevelMain = "schoollevel/main";
inline constexpr auto MapSeaGritter = "mapseagritter";
inline constexpr auto Volunteer = "volunteer";
inline constexpr auto StageOpen = "StageOpen1";
inline constexpr auto DispFlash = "DispFlash01";
inline constexpr auto BSEntry = "BSEntry04";
inline constexpr auto SparkWindow = "SparkWindow";
inline constexpr auto Cyberback2 = "Cyberback2";

}  // namespace VisualEffectAssetId
