#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "api/records/enumerations.h"

// Every picture, sound, figure and effect is found by a text key, built from its kind and the id that the game's data
// give. The catalogs of the asset bundles list the same keys.
// clang-format off

struct Key {
  std::string_view Prefix, Ending = "";
  std::string operator()(std::string_view id) const { return std::string(Prefix).append(id).append(Ending); }
  std::string operator()(std::int64_t id) const { return (*this)(std::to_string(id)); }
};
struct FixedKey {
  std::string_view Text;
  std::string operator()() const { return std::string(Text); }
};

inline constexpr Key AcquireActorIconKey{"TAI/"};
inline constexpr Key AcquireAdventureBackgroundAssetKey{"TAB/"};
inline constexpr FixedKey AcquireBackgroundCharacterDummyKey{"Assets/Local/Dummies/BackgroundCharacter/Dummy"};
inline constexpr Key AcquireBackgoundCharacterSpineKey{"SBC/"};
inline constexpr FixedKey AcquireBackgroundSceneDummyKey{"Assets/Local/Dummies/BackgroundScene/Dummy"};
inline constexpr Key AcquireBadgeTextureKey{"Local/Ui Textures/icon_badge_", ".png"};
inline constexpr Key AcquireBattleCockpitKey{"SBCV/"};
inline constexpr Key AcquireBattleMecanimKey{"SBM/"};
inline constexpr Key AcquireBgIconKey{"Local/Ui Textures/icon_bg_", ".png"};
inline constexpr Key AcquireBgmKey{"ASBM/"};
inline constexpr Key AcquireScenarioVoiceKey{"ASA/", ".ogg"};
inline constexpr Key AcquireSoundEffectKey{"Local/SoundEffects/", ".ogg"};
inline constexpr Key AcquireCharacterBackStandSpineKey{"SCBS/"};
inline constexpr Key AcquireCharacterNamePlateKey{"TCNP/"};
inline constexpr Key AcquireCharacterSquareIllustAssetKey{"ICS/"};
inline constexpr FixedKey AcquireCharacterStandDummyKey{"Assets/Local/Dummies/CharacterStand/Dummy"};
inline constexpr Key AcquireCharacterStandSpineKey{"SCS/"};
inline constexpr Key AcquireCharacterVerticalIllustAssetKey{"ICV/"};
inline constexpr FixedKey AcquireCircleExpIconKey{"TEII/circle_exp"};
inline constexpr FixedKey AcquireTrophyIconKey{"TEII/trophy"};
inline constexpr FixedKey AcquireThumbnailFrameIconKey{"TEII/frame"};
inline constexpr Key AcquireCircleIconAssetKey{"TCI/"};
inline constexpr Key AcquireCharacterTypeTextureKey{"Local/Ui Textures/icon_character_type_", ".png"};
inline constexpr FixedKey AcquireGemIconKey{"TEII/gem"};
inline constexpr FixedKey AcquireOreIconKey{"TEII/ore"};
inline constexpr FixedKey AcquireVantorPointIconKey{"Local/Ui Textures/icon_gacha_vantor_point.png"};
inline constexpr FixedKey AcquireEmptyTrophyKey{"TTT/0"};
inline constexpr FixedKey AcquireEpisodeIconTextureKey{"Local/Ui Textures/icon_ep_check.png"};
inline constexpr FixedKey AcquireExpIconKey{"TEII/exp"};
inline constexpr FixedKey AcquireExtraSkillDummyKey{"Assets/Local/Dummies/ExtraSkill/Dummy"};
inline constexpr Key AcquireExrtraSkillThumbnailAssetKey{"TEST/"};
inline constexpr Key AcquireBattleExtraSkillSpineKey{"SBES/"};
inline constexpr Key AcquireSystemSpineKey{"SYS/"};
inline constexpr Key AcquireFrameIconKey{"Local/Ui Textures/icon_frm_", ".png"};
inline constexpr Key AcquireFunctionalBackgroundAssetKey{"TFB/"};
inline constexpr Key AcquireGachaFrameTextureKey{"Local/Ui Textures/frm_gacha_result_bg_", ".png"};
inline constexpr Key AcquireGachaLightTextureKey{"Local/Ui Textures/frm_gacha_result_light_", ".png"};
inline constexpr Key AcquireIconFrameIconKey{"TPIF/"};
inline constexpr Key AcquireItemIconKey{"TII/"};
inline constexpr Key AcquireItemBigIconKey{"TIBI/"};
inline constexpr Key AcquireKey{"Sample/"};
inline constexpr Key AcquireMachineSquareIllustAssetKey{"IMS/"};
inline constexpr Key AcquireMainChapterBackgroundAssetKey{"TMCB/"};
inline constexpr Key AcquireMainChapterThumbnailAssetKey{"TMCT/"};
inline constexpr Key AcquireMainEpisodeThumbnailAssetKey{"TMET/"};
inline constexpr Key AcquireMemoryBackgroundKey{"TMB/"};
inline constexpr Key AcquireQuestTopBackgroundKey{"TQTB/"};
inline constexpr Key AcquireMemorySquareIllustAssetKey{"IRS/"};
inline constexpr FixedKey AcquireMoneyIconKey{"TEII/money"};
inline constexpr Key AcquireOsTextureKey{"Local/Ui Textures/os_", ".png"};
inline constexpr Key AcquireCharacterEvaluationTextureKey{"Local/Ui Textures/icon_chara_evaluation_", ".png"};
inline constexpr Key AcquireModuleSlotTextureKey{"Local/Ui Textures/icon_module_slot_", ".png"};
inline constexpr Key AcquirePartyBuffTextureKey{"Local/Ui Textures/buff_", ".png"};
inline constexpr Key AcquireQueueIconKey{"TQI/"};
inline constexpr Key AcquireRarityHorizontalTextureKey{"Local/Ui Textures/rarity_", "_horizontal.png"};
inline constexpr Key AcquireRoundTextureKey{"Local/Ui Textures/", ".png"};
inline constexpr Key AcquireRarityTextureKey{"Local/Ui Textures/rarity_", ".png"};
inline constexpr FixedKey AcquireScenarioPlayerIconKey{"Local/Ui Textures/log_icon_player.png"};
inline constexpr Key AcquireAnimationAssetKey{"VE/"};
inline constexpr Key AcquireSchoolLogoKey{"TSL/"};
inline constexpr Key AcquireShopBackgroundAssetKey{"TSB/"};
inline constexpr Key AcquireShopShochikubaiThumbnailAssetKey{"TSST/"};
inline constexpr Key AcquireShopThumbnailAssetKey{"TST/"};
inline constexpr Key AcquireShopProductIconAssetKey{"TPI/"};
inline constexpr Key AcquireSkillTextureKey{"Local/Ui Textures/skill_", ".png"};
inline constexpr Key AcquireKindIconTextureKey{"Local/Ui Textures/icon_kind_", ".png"};
inline constexpr Key AcquireBadgeLabelTextureKey{"Local/Ui Textures/badge_label_", ".png"};
inline constexpr Key AcquireStampKey{"TSI/"};
inline constexpr Key AcquireStyleCardFrameTextureKey{"Local/Ui Textures/stylecard_", ".png"};
inline constexpr Key AcquireTeamEmblemKey{"TTE/"};
inline constexpr Key AcquireTeamIconKey{"TTI/"};
inline constexpr Key AcquireTeamLogoKey{"TTL/"};
inline constexpr Key AcquireTrackTextureKey{"TCC/"};
inline constexpr Key AcquireTrophyFrameKey{"TTF/"};
inline constexpr Key AcquireTrophyKey{"TTT/"};
inline constexpr Key AcquireTrophyStageKey{"TTS/"};
inline constexpr Key AcquireVipKey{"TVI/"};
inline constexpr Key AcquireFunctionalBackgroundBuiltInImageKey{"FBB/"};
inline constexpr Key AcquireFunctionalBackgroundMemoryImageKey{"FBM/"};
inline constexpr Key AcquireFunctionalBackgroundSpotAreaImageKey{"FBSA/"};
inline constexpr Key AcquireMazeRouteThumbnailKey{"TZRT/"};
inline constexpr Key AcquireSpotAreaThumbnailKey{"TSAT/"};
inline constexpr Key AcquireSpotAreaPointThumbnailKey{"TSAPT/"};
inline constexpr Key AcquireMazeGuarderThumbnailKey{"TMGT/"};
inline constexpr Key AcquireMazeGuarderIllustThumbnailAssetKey{"TMGIT/"};
inline constexpr Key AcquireAdventureIllustThumbnailAssetKey{"TAIT/"};
inline constexpr Key AcquireMazeGuarderIllustBackgroundKey{"TMGIB/"};
inline constexpr Key AcquireTypeEquipmentIconKey{"TTEI/"};
inline constexpr Key AcquireMazeBonusIconKey{"TZBI/"};
inline constexpr Key AcquireMazeEncountBackgroundAssetKey{"TZEB/"};
inline constexpr Key AcquireRelicIconKey{"TRI/"};
inline constexpr FixedKey AcquirePlayerTeamIconKey{"Local/Ui Textures/icon_organization_player.png"};
inline constexpr FixedKey AcquireEnemyTeamIconKey{"Local/Ui Textures/icon_organization_enemy.png"};
inline constexpr Key AcquireModuleIconKey{"TMI/"};
inline constexpr Key AcquireToastTextImageKey{"Local/Ui Textures/txt_toast_", ".png"};
inline constexpr Key AcquireStatusEffectTextureKey{"Local/Ui Textures/icon_status_effect_", ".png"};
inline constexpr Key AcquireScenarioLogIconTextureKey{"Local/Ui Textures/log_icon_", ".png"};
inline constexpr Key AcquireLoadEventIconPartTextureKey{"Local/Ui Textures/icon_event_", ".png"};
inline constexpr Key AcquireRelicCategoryTextureKey{"Local/Ui Textures/relic_category_", ".png"};
inline constexpr Key AcquireScenarioSoundEffectKey{"ASASE/"};
inline constexpr FixedKey AcquireLocationUnlockPointIconKey{"TEII/location_unlock_point"};
inline constexpr Key AcquireBackgroundSceneSpineKey{"SBS/"};
inline constexpr FixedKey AcquireEmotionVfxTemplateKey{"Assets/AssetTemplates/EmotionsIconsVfx/EmotionsIconVfx.json"};

std::string AcquireBackgroundAssetKeyByType(BackgroundAssetTypes type, std::string_view id);
std::string AcquireTalkVoiceKey(std::string_view id, std::string_view line);
std::string AcquireSystemVoiceKey(std::string_view id);
std::string AcquireSystemVoiceKey(std::string_view id, std::string_view line);
std::string AcquireCharacterVoiceKey(std::string_view id, std::string_view line);
std::string AcquireCharacterSystemVoiceKey(std::string_view character, std::string_view line);
std::string AcquireCharacterMiscellaneousVoiceKey(std::string_view character, std::string_view line);
std::string AcquireCharacterBattleVoiceKey(std::string_view character, std::string_view line);
std::string AcquireAttributeTextureKey(std::string_view name);
std::string AcquireAttributeTextureKey(CharacterAttributes attribute);
std::string AcquireRoleTextureKey(std::string_view name);
std::string AcquireRoleTextureKey(CharacterRoleTypes role);
/// Empty for things without a picture of their own.
std::string TryAcquireThingThumbnailKey(ThingTypes type, std::string_view id);

/// Files of the static-content store, which change with live operations.
namespace direct {

inline constexpr Key AcquireAdventureVideoKey{"VideoFiles/Adventure/"};
inline constexpr Key AcquireBackgroundOfLoginBonusAssetKey{"ImageFiles/Backgrounds/LoginBonus/"};
inline constexpr Key AcquireBattleVideoKey{"VideoFiles/Battle/"};
inline constexpr Key AcquireCharacterBackgroundAssetKey{"ImageFiles/Backgrounds/Character/"};
inline constexpr Key AcquireEventBannerAssetKey{"ImageFiles/Banners/Event/"};
inline constexpr Key AcquireGachaBackgroundAssetKey{"ImageFiles/Backgrounds/Gacha/"};
inline constexpr Key AcquireGachaBannerAssetKey{"ImageFiles/Banners/Gacha/"};
inline constexpr Key AcquireGachaVideoKey{"VideoFiles/Gacha/"};
inline constexpr Key AcquireHomeVideoKey{"VideoFiles/Home/"};
inline constexpr Key AcquireLoginBonusBannerAssetKey{"ImageFiles/Banners/LoginBonus/"};
inline constexpr Key AcquireLoginBonusLogoAssetKey{"ImageFiles/Logos/LoginBonus/"};
inline constexpr Key AcquireGachaLogoAssetKey{"ImageFiles/Logos/Gacha/"};
inline constexpr FixedKey AcquirePolicyTextKey{"TextFiles/Policies/UserAgreements"};
inline constexpr FixedKey AcquireLicenseTextKey{"TextFiles/Licenses/License"};
inline constexpr Key AcquireSubscriptionTextKey{"TextFiles/Subscription/"};
inline constexpr Key AcquireShopBackgroundAssetKey{"ImageFiles/Backgrounds/Shop/"};
inline constexpr Key AcquireShopThumbnailAssetKey{"ImageFiles/Thumbnails/Shop/"};
inline constexpr FixedKey AcquireTitleVideoKey{"VideoFiles/Title/title_movie"};
inline constexpr FixedKey AcquireIntroTitleVideoKey{"VideoFiles/Title/intro_title_movie"};
inline constexpr FixedKey AcquireStampSettingsTextKey{"TextFiles/GameSettings/Stamp"};
inline constexpr Key AcquireSevenDaysMissionBackgroundAssetKey{"ImageFiles/Backgrounds/SevenDaysMission/"};
inline constexpr Key AcquireSevenDaysMissionBannerAssetKey{"ImageFiles/Banners/SevenDaysMission/"};
inline constexpr Key AcquireSevenDaysMissionLogoAssetKey{"ImageFiles/Logos/SevenDaysMission/"};
inline constexpr Key AcquireGachaProductIconAssetKey{"ImageFiles/ProductIcons/Gacha/"};
inline constexpr Key AcquireShopProductIconAssetKey{"ImageFiles/ProductIcons/Shop/"};
inline constexpr Key AcquireEventLogoAssetKey{"ImageFiles/Logos/Event/"};
inline constexpr Key AcquireEventFramePanelAssetKey{"ImageFiles/Panels/EventFrame/"};
inline constexpr Key AcquireInformationPanelAssetKey{"ImageFiles/Panels/Information/"};
inline constexpr Key AcquireShopBannerAssetKey{"ImageFiles/Banners/Shop/"};
inline constexpr Key AcquireChapterBranchVideoKey{"VideoFiles/ChapterBranch/"};
inline constexpr Key AcquireEventVideoKey{"VideoFiles/Event/"};

}  // namespace direct
