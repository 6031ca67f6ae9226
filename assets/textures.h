/*
 * Turns ids into the keys that a `Picture` takes; nothing is loaded here. Three forms are in use:
 * a reference to a key maker from keys.h, which is called just like that maker, a StaticPicture,
 * which puts "static:" and a prefix before the id, and a few plain functions for enums, pairs of
 * arguments and flags. The form decides the source: a picture moves to the static-content store
 * when its line becomes a StaticPicture.
 */
#pragma once

#include "assets/keys.h"

// What a `Picture` shows, by kind: `model.Icon = LoadItemIconTexture(item->AssetId)`. The picture itself loads, and a
// missing one is transparent. Pictures of the static-content store have keys that begin with "static:".
// clang-format off

struct StaticPicture {
  // A view, not a copy: it points at text that lasts for the whole run, as a constexpr object
  // requires.
  std::string_view Prefix;
  // With the prefix "a/" and the id "7" the key is "static:a/7". The word in front must stay equal
  // to StaticPrefix, under which AcquireTexture looks up how urgently a picture is needed. The id
  // isn't checked, so an empty one gives a key that ends with the prefix.
  std::string operator()(std::string_view id) const { return std::string("static:").append(Prefix).append(id); }
};

// A reference adds no layer: parameters and result are those of the key maker.
// LoadCharacterSquareIllustTexture and LoadQueueIcon refer to the same maker, so a change there
// shows in all three.
inline constexpr auto& LoadActorIcon = AcquireCharacterSquareIllustAssetKey;
inline constexpr auto& LoadAdventureBackgroundTexture = AcquireAdventureBackgroundAssetKey;
// Takes over just the prefix of the maker in `direct`, and StaticPicture joins it with the id. All
// three login bonus pictures, this one, the banner and the logo, come from the static-content
// store.
inline constexpr StaticPicture LoadBackgroundOfLoginBonusTexture{direct::AcquireBackgroundOfLoginBonusAssetKey.Prefix};
inline constexpr auto& LoadFunctionalBackgroundAssetKey = AcquireFunctionalBackgroundAssetKey;
inline constexpr auto& LoadBadgeTexture = AcquireBadgeTextureKey;
inline constexpr auto& LoadBgIconTexture = AcquireBgIconKey;
inline constexpr auto& LoadCharacterNamePlateTexture = AcquireCharacterNamePlateKey;
inline constexpr auto& LoadCharacterSquareIllustTexture = AcquireCharacterSquareIllustAssetKey;
inline constexpr auto& LoadCharacterTypeTexture = AcquireCharacterTypeTextureKey;
inline constexpr auto& LoadGemIconTexture = AcquireGemIconKey;
inline constexpr auto& LoadOreIconTexture = AcquireOreIconKey;
inline constexpr auto& LoadEpisodeIconTexture = AcquireEpisodeIconTextureKey;
inline constexpr StaticPicture LoadEventBannerTexture{direct::AcquireEventBannerAssetKey.Prefix};
inline constexpr auto& LoadExpIconTexture = AcquireExpIconKey;
inline constexpr auto& LoadFrameIconTexture = AcquireFrameIconKey;
// Gacha pictures have two sources: frame and light are references to makers outside `direct`,
// while banner, logo and product icon get "static:" keys.
inline constexpr auto& LoadGachaFrameTexture = AcquireGachaFrameTextureKey;
inline constexpr auto& LoadStatusEffectTexture = AcquireStatusEffectTextureKey;
inline constexpr StaticPicture LoadGachaBannerTexture{direct::AcquireGachaBannerAssetKey.Prefix};
inline constexpr auto& LoadGachaLightTexture = AcquireGachaLightTextureKey;
inline constexpr auto& LoadIconFrameIconTexture = AcquireIconFrameIconKey;
inline constexpr auto& LoadItemIconTexture = AcquireItemIconKey;
inline constexpr auto& LoadItemBigIconTexture = AcquireItemBigIconKey;
inline constexpr StaticPicture LoadLoginBonusBannerTexture{direct::AcquireLoginBonusBannerAssetKey.Prefix};
inline constexpr StaticPicture LoadLoginBonusLogoTexture{direct::AcquireLoginBonusLogoAssetKey.Prefix};
inline constexpr auto& LoadMainChapterThumbnailTexture = AcquireMainChapterThumbnailAssetKey;
inline constexpr auto& LoadMainEpisodeThumbnailTexture = AcquireMainEpisodeThumbnailAssetKey;
inline constexpr auto& LoadMemoryBackgroundTexture = AcquireMemoryBackgroundKey;
inline constexpr auto& LoadQuestTopBackgroundTexture = AcquireQuestTopBackgroundKey;
inline constexpr auto& LoadMoneyIconTexture = AcquireMoneyIconKey;
inline constexpr auto& LoadVantorPointIconTexture = AcquireVantorPointIconKey;
inline constexpr auto& LoadOsTexture = AcquireOsTextureKey;
inline constexpr auto& LoadCharacterEvaluationTexture = AcquireCharacterEvaluationTextureKey;
inline constexpr auto& LoadModuleSlotTexture = AcquireModuleSlotTextureKey;
inline constexpr auto& LoadPartyBuffTexture = AcquirePartyBuffTextureKey;
inline constexpr auto& LoadQueueIcon = AcquireCharacterSquareIllustAssetKey;
inline constexpr auto& LoadRarityHorizontalTexture = AcquireRarityHorizontalTextureKey;
inline constexpr auto& LoadRarityTexture = AcquireRarityTextureKey;
inline constexpr auto& LoadSchoolLogoTexture = AcquireSchoolLogoKey;
inline constexpr StaticPicture LoadGachaLogoTexture{direct::AcquireGachaLogoAssetKey.Prefix};
// The makers of the shop's background, thumbnail and product icon exist twice under one name,
// inside `direct` and outside. The loaders with Permanent in their names use the outer ones and
// add no "static:". Leaving out `direct::` here would therefore pick the other maker.
inline constexpr StaticPicture LoadShopBackgroundTexture{direct::AcquireShopBackgroundAssetKey.Prefix};
inline constexpr auto& LoadShopBackgroundPermanentTexture = AcquireShopBackgroundAssetKey;
inline constexpr auto& LoadShopShochikubaiThumbnailTexture = AcquireShopShochikubaiThumbnailAssetKey;
inline constexpr StaticPicture LoadShopThumbnailTexture{direct::AcquireShopThumbnailAssetKey.Prefix};
inline constexpr auto& LoadShopThumbnailPermanentTexture = AcquireShopThumbnailAssetKey;
// Its counterpart with a "static:" key, LoadShopProductIconTexture, stands further down.
inline constexpr auto& LoadShopProductIconPermanentTexture = AcquireShopProductIconAssetKey;
inline constexpr auto& LoadSkillTexture = AcquireSkillTextureKey;
inline constexpr auto& LoadKindIconTexture = AcquireKindIconTextureKey;
inline constexpr auto& LoadBadgeLabelTexture = AcquireBadgeLabelTextureKey;
inline constexpr auto& LoadStampTexture = AcquireStampKey;
inline constexpr auto& LoadStyleCardFrameTexture = AcquireStyleCardFrameTextureKey;
inline constexpr auto& LoadTeamEmblemTexture = AcquireTeamEmblemKey;
// Not to be confused with LoadTeamIcon at the end, which takes a flag and chooses between two
// other makers.
inline constexpr auto& LoadTeamIconTexture = AcquireTeamIconKey;
inline constexpr auto& LoadTeamLogoTexture = AcquireTeamLogoKey;
inline constexpr auto& LoadTeamVipTexture = AcquireVipKey;
inline constexpr auto& LoadTrackTexture = AcquireTrackTextureKey;
inline constexpr auto& LoadTrophyFrameTexture = AcquireTrophyFrameKey;
inline constexpr auto& LoadTrophyStageTexture = AcquireTrophyStageKey;
inline constexpr auto& LoadTrophyTexture = AcquireTrophyKey;
inline constexpr auto& LoadEmptyTrophyTexture = AcquireEmptyTrophyKey;
inline constexpr auto& LoadMazeRouteThumbnailTexture = AcquireMazeRouteThumbnailKey;
inline constexpr auto& LoadSpotAreaThumbnailTexture = AcquireSpotAreaThumbnailKey;
inline constexpr auto& LoadSpotAreaPointThumbnailTexture = AcquireSpotAreaPointThumbnailKey;
inline constexpr auto& LoadTypeEquipmentIconTexture = AcquireTypeEquipmentIconKey;
inline constexpr auto& LoadMazeBonusIconTexture = AcquireMazeBonusIconKey;
inline constexpr auto& LoadMazeEncountBackgroundTexture = AcquireMazeEncountBackgroundAssetKey;
inline constexpr auto& LoadToastTextImageTexture = AcquireToastTextImageKey;
// Logo and banner of this mission both have "static:" keys, with a prefix each, so one id can
// serve for both without a clash as long as the prefixes differ.
inline constexpr StaticPicture LoadSevenDaysMissionLogoTexture{direct::AcquireSevenDaysMissionLogoAssetKey.Prefix};
inline constexpr StaticPicture LoadSevenDaysMissionBannerTexture{direct::AcquireSevenDaysMissionBannerAssetKey.Prefix};
inline constexpr StaticPicture LoadGachaProductIconTexture{direct::AcquireGachaProductIconAssetKey.Prefix};
inline constexpr StaticPicture LoadShopProductIconTexture{direct::AcquireShopProductIconAssetKey.Prefix};
inline constexpr auto& LoadMazeGuarderThumbnailTexture = AcquireMazeGuarderThumbnailKey;
inline constexpr auto& LoadMazeGuarderIllustThumbnailTexture = AcquireMazeGuarderIllustThumbnailAssetKey;
inline constexpr auto& LoadAdventureIllustThumbnailTexture = AcquireAdventureIllustThumbnailAssetKey;
inline constexpr auto& LoadMazeGuarderIllustBackgroundTexture = AcquireMazeGuarderIllustBackgroundKey;
inline constexpr StaticPicture LoadEventLogoTexture{direct::AcquireEventLogoAssetKey.Prefix};
inline constexpr StaticPicture LoadEventFramePanelTexture{direct::AcquireEventFramePanelAssetKey.Prefix};
// Unlike the event's banner, logo and frame panel, this one isn't a StaticPicture: its key is
// whatever the maker returns, without "static:" added here.
inline constexpr auto& LoadEventIconPartTexture = AcquireLoadEventIconPartTextureKey;
inline constexpr StaticPicture LoadShopBannerTexture{direct::AcquireShopBannerAssetKey.Prefix};
inline constexpr StaticPicture LoadInformationPanelTexture{direct::AcquireInformationPanelAssetKey.Prefix};

// A function of its own fixes the argument to the enum and the result to std::string, so a caller
// can't pass an id by mistake.
inline std::string LoadAttributeTexture(CharacterAttributes attribute) { return AcquireAttributeTextureKey(attribute); }
inline std::string LoadRoleTexture(CharacterRoleTypes role) { return AcquireRoleTextureKey(role); }
// Needs the type beside the id to find the key. The result is passed on unchecked, so an empty
// key, should one come, reaches the caller.
inline std::string LoadThingThumbnailTexture(ThingTypes type, std::string_view id) {
  return TryAcquireThingThumbnailKey(type, id);
}
// Takes no id: there is one key for each side, and true chooses the enemy's.
inline std::string LoadTeamIcon(bool isEnemyTeam) {
  return isEnemyTeam ? AcquireEnemyTeamIconKey() : AcquirePlayerTeamIconKey();
}
