/*
 * Gives C++ names to the text keys of interface sounds, so that callers such as the window
 * transitions pass a constant instead of spelling a key by hand. Each constant is a plain pointer
 * to a string literal, and it is the literal, not the C++ name, that travels on as the key. The
 * two often differ in spelling, word order or case, so neither can be derived from the other.
 * Being inline, the constants can sit in a header that many sources include.
 */
#pragma once

/// The sounds of the interface: `audio->PlaySe(AcquireSoundEffectKey(AudioSoundEffectTypes::GetItem))`.
namespace AudioSoundEffectTypes {

// The literal differs from the name here and is the part that counts: correcting its spelling
// would ask for another key.
inline constexpr auto Login = "RoginSound";
inline constexpr auto QuestLine = "QuestLine";
inline constexpr auto PopChat = "PopChat";
inline constexpr auto PopPin = "PopPin";
inline constexpr auto TabSwitch = "TabSwitch";
// Played by the arrival of a phone view that slides in; one that grows out of a phone already
// there skips it.
inline constexpr auto OpenDevice = "DeviceOpen";
inline constexpr auto PinSabContent = "PinSabcon";
inline constexpr auto PopItemIn = "PopItemIn";
inline constexpr auto PopDelete = "PopDelete";
// The sound of `ModalIn`; its counterpart on departure is `ClosePop`, not `OffPop`.
inline constexpr auto OpenPop = "OpenPop";
inline constexpr auto OffPop = "OffPop";
inline constexpr auto GetItem = "ItemGet";
inline constexpr auto GetBonus = "GetBonus";
inline constexpr auto GetCoin = "CoinGet";
inline constexpr auto ClosePop = "ClosePop";
inline constexpr auto Check = "ChaekPop";
inline constexpr auto ActivityDone = "activity_done";
inline constexpr auto ActivityStart = "activity_start";
inline constexpr auto Chat = "chat";
inline constexpr auto DateDone = "date_done";
inline constexpr auto EnhanceLevel = "enhance_level";
inline constexpr auto EnhanceSchool = "enhance_school";
inline constexpr auto EnhanceSkill = "enhance_skill";
inline constexpr auto EnhanceTuneup = "enhance_tuneup";
inline constexpr auto Globalfooter = "globalfooter";
inline constexpr auto LevelupLove = "levelup_love";
// A key of its own, apart from `LimitBreakStart`, `LimitBreakText` and `LimitBreakRarity` below,
// which differ from it in the case of one letter.
inline constexpr auto Limitbreak = "limitbreak";
inline constexpr auto Stamp = "stamp";
inline constexpr auto MeinquestGauge = "meinquest_gauge";
inline constexpr auto MeinquestOpen = "meinquest_open";
inline constexpr auto Missiion = "missiion";
inline constexpr auto Ng = "ng";
inline constexpr auto NoticeMission = "notice_mission";
inline constexpr auto Ok = "ok";
inline constexpr auto Unlock = "unlock";
inline constexpr auto FlashSale = "flashsale";
// Keys of this group keep capitals and an underscore, unlike the lower-case ones above, so copy
// them exactly.
inline constexpr auto GachaStart = "Gacha_Start";
inline constexpr auto GachaZoom = "Gacha_Zoom";
inline constexpr auto GachaComment = "Gacha_Comment";
inline constexpr auto GachaFolder = "Gacha_Folder";
inline constexpr auto GachaChoise = "Gacha_Choise";
inline constexpr auto GachaKiraKira = "Gacha_KiraKira";
inline constexpr auto GachaOneCard = "Gacha_OneCard";
inline constexpr auto GachaChance = "Gacha_Chance";
inline constexpr auto GachaCall = "Gacha_Call";
inline constexpr auto GachaCardSlide = "Gacha_CardSlide";
inline constexpr auto GachaRorSrCardOpen = "Gacha_RorSrCardOpen";
inline constexpr auto GachaSsrCardOpen = "Gacha_SsrCardOpen";
inline constexpr auto GachaRBioOpen = "Gacha_RBioOpen";
inline constexpr auto GachaSrBioOpen = "Gacha_SrBioOpen";
inline constexpr auto GachaSsrBioOpen = "Gacha_SsrBioOpen";
inline constexpr auto GachaPromotion = "Gacha_Promotion";
inline constexpr auto BulkEnhanceStart = "enhance_bulklevel";
inline constexpr auto LimitBreakStart = "limitbreak_start";
inline constexpr auto LimitBreakText = "limitbreak_text";
inline constexpr auto LimitBreakRarity = "limitbreak_rarity";
inline constexpr auto GachaFreeze = "Gacha_Freeze";
inline constexpr auto NoticeBranch = "notice_branch";
inline constexpr auto Gacha10Cards = "Gacha_10Cards";

}  // namespace AudioSoundEffectTypes
