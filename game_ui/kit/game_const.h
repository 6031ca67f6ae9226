#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "base/words.h"

/// Limits and fixed values of the game.
namespace GameConst {

inline constexpr int PartySlotMaxCount = 6;
inline constexpr int PartyCharacterOrganizableCount = 5;
inline constexpr int PartyMemoryMaxCount = 6;
inline constexpr int ActivityDefaultMaxSkipCount = 3;
inline constexpr int DefaultMaxDailyActivityCount = 5;

inline constexpr int FriendLimitCount = 30;
inline constexpr int FriendPendingRequestLimitCount = 100;
/// Since the last action of a player who still counts as online.
inline constexpr int OnlineThresholdMinutes = 10;
inline constexpr auto OnlineStatusText = "ONLINE";
inline constexpr int MaxPlayerNameLength = 12;
inline constexpr int MaxAccountJoinCount = 10;
inline constexpr int AccountJoinIntervalDayCount = 30;

inline constexpr int HomeSettingGeneralSlotFirstIndex = 6;
inline constexpr int HomeSettingMaxSlotsCount = 5;
/// Where one character stands at home, and where two do: from 0 at the left to 100.
inline constexpr int HomeSettingSpine1DefaultPosition = 50;
inline constexpr int HomeSettingSpine1MultiDefaultPosition = 30;
inline constexpr int HomeSettingSpine2MultiDefaultPosition = 70;
inline constexpr int HomeIdleSpeechDelaySeconds = 120;

inline constexpr int ChatMessageLimitCount = 200;
inline constexpr int ChatMaxBlockUserCount = 20;
inline constexpr int ChatSentCoolTimeSeconds = 10;
inline constexpr int ChatMaxInputLimitCount = 50;
inline constexpr int CircleRewardRequiredPoints = 200;
inline constexpr int CircleRecommendationRefreshCoolTimeSeconds = 5;

inline constexpr int SpotMeetupMaxCount = 3;
inline constexpr int SpotLoveEventMaxCount = 5;

inline constexpr int MazeCustomGearMaxStockCount = 99;
inline constexpr float MazeActivityAdditionalStatusPercentPerLevel = 0.1f;
inline constexpr float MazeArtifactAdditionalStatusPercentPerLevel = 1.0f;
inline constexpr int MazeRequiedGemToRetrieve = 100;

inline constexpr int GearCustomMaxCount = 3;
inline constexpr int GearLockRequiredAmount = 10000;
inline constexpr int LimitBreakRequiredAttributeStyleCardCount = 2;
inline constexpr int LimitBreakRequiredAttributeStyleCardQuantity = 50;

/// Style cards for a character who is drawn again.
constexpr int StyleCardRewardsForDuplicateCharacter(CharacterRarities rarity) {
  switch (rarity) {
    case CharacterRarities::R: return 10;
    case CharacterRarities::Sr: return 20;
    case CharacterRarities::Ssr: return 50;
    default: return 0;
  }
}

inline constexpr int PaidGemExpireDays = 150;
inline const std::string PaidGemExpirationText =
    "有償ジェムの使用期限は購入日の翌朝04:59から" + std::to_string(PaidGemExpireDays) + "日となります";

inline constexpr double RenderScaleHigh = 1.0;
inline constexpr double RenderScaleLow = 0.5;

}  // namespace GameConst

/// How much larger the effects around a drawn card are than its picture.
namespace Animation {
inline constexpr double ScaleOfGachaCard = 13.0;
inline constexpr double ScaleOfGachaFlash = 13.0;
}  // namespace Animation

/// Skills that do several things name their kinds by flags.
constexpr AdditionalSkillKindFlags FlagOf(SkillKinds kind) {
  return kind < SkillKinds::Attack || kind > SkillKinds::Recovery
             ? AdditionalSkillKindFlags::None
             : static_cast<AdditionalSkillKindFlags>(1 << (static_cast<i32>(kind) - 1));
}

/// What the game can give besides items.
ENUMERATION(ExtraItemTypes, None = 0, Money = 1, Gem = 2, Exp = 3, MissionPoint = 4, Ore = 5, Relic = 6,
            TypeEquipment = 7, MazeBonus = 8, CircleExp = 9, Trophy = 10, RelicCategory = 11, LocationUnlockPoint = 12,
            ThumbnailFrame = 13, PaidGem = 14)

/// Relics, equipment and bonuses of the maze have names of their own, and none here.
namespace ExtraItemDefinition {

inline constexpr Words<ExtraItemTypes> Name{{
    {ExtraItemTypes::Money, "資金"},
    {ExtraItemTypes::Gem, "ジェム"},
    {ExtraItemTypes::Exp, "指揮官経験値"},
    {ExtraItemTypes::MissionPoint, "ミッションポイント"},
    {ExtraItemTypes::Ore, "ザルヴィ鉱"},
    {ExtraItemTypes::CircleExp, "サークル経験値"},
    {ExtraItemTypes::Trophy, "称号"},
    {ExtraItemTypes::LocationUnlockPoint, "解放ポイント"},
    {ExtraItemTypes::ThumbnailFrame, "フレーム"},
    {ExtraItemTypes::PaidGem, "ジェム"},
}};
inline constexpr Words<ExtraItemTypes> Description{{
    {ExtraItemTypes::Money, "キャラクターの強化や交換所などで使用できるお金。"},
    {ExtraItemTypes::Gem, "ガチャや交換所などで使用できる通貨。"},
    {ExtraItemTypes::Exp, "指揮官ランクを上げる経験値。"},
    {ExtraItemTypes::MissionPoint, "一定数溜めるとミッションの報酬を取得できる。"},
    {ExtraItemTypes::Ore, "メイズ内部で通貨として流通している鉱石。"},
    {ExtraItemTypes::CircleExp, "サークルランクを上げる経験値。"},
    {ExtraItemTypes::Trophy, "称号"},
    {ExtraItemTypes::LocationUnlockPoint, "章を解放するのに必要なポイント"},
    {ExtraItemTypes::ThumbnailFrame, "プロフィールアイコンで使用できるフレーム"},
    {ExtraItemTypes::PaidGem, "ガチャや交換所などで使用できる通貨。"},
}};

}  // namespace ExtraItemDefinition
