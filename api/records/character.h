#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

struct AffectionItem; struct CharacterMaster; struct CharacterSchoolMaster; struct CharacterTeamMaster;
// Declared ahead because fields of the kinds `list`, `one` and `ref` name these records before
// they are defined, or without a definition in this list. AffectionPresentPayload holds
// AffectionItem one entry before that record appears, Character refers to CharacterMaster well
// above its definition, and ItemMaster, EpisodeMaster, OperatingSystemMaster and
// RewardPackageMaster are only named here. A new field that names a later record needs that name
// added, or it is unknown where the field is declared. Repeating these lines in a later pass does
// no harm, since C++ lets a struct be declared any number of times.
struct EpisodeMaster; struct ItemMaster; struct OperatingSystemMaster; struct RewardPackageMaster;
struct UsingItemParametersPayload;

// The order of the fields is the format: api/records/codec.cpp writes a record as an array by
// position, without names. With CharacterId 7, fromLevel 1 and toLevel 5, this one travels as [7,
// 1, 5]. Removing or swapping fields therefore shifts values into the wrong places, while a new
// field at the end keeps its default when shorter data is read. The word and number that some
// records carry, such as `master, 41`, give the union and the key under which the record is looked
// up, so a key must not occur twice within one union.
RECORD(UsingLevelupParametersPayload) F(i64, CharacterId) F(i32, fromLevel) F(i32, toLevel) END
RECORD(UsingRarityupParametersPayload) F(list<one<UsingItemParametersPayload>>, UsingRarityupItems) END
RECORD(UsingItemParametersPayload) F(i64, ItemMasterId) F(i32, Quantity) END
RECORD(AffectionPresentPayload) F(list<one<AffectionItem>>, Presents) END
RECORD(AffectionItem) F(i64, ItemMasterId) F(i32, Quantity) END
RECORD(Character, user, 40)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(CharacterRarities, CharacterRarity) F(i32, Level)
  F(i32, AffectionLevel) F(i32, AffectionLevelPoint) F(opt<i32>, OperatingSystemLevel) F(i32, CombatPower) END
/// A student. `CharacterMaster` is one style of a student, and `Character` a style that the player owns.
RECORD(CharacterBaseMaster, master, 41)
  F(i64, Id) F(text, Name) F(text, NameRuby) F(i32, Order) F(opt<ref<CharacterTeamMaster>>, CharacterTeamMasterId)
  F(opt<ref<CharacterSchoolMaster>>, CharacterSchoolMasterId) F(text, Hobby) F(text, Description) F(i32, BirthdayMonth)
  F(i32, BirthdayDay) F(text, BackgroundAssetId) F(text, BirthPlace) F(text, Favorite) F(text, Height) END
RECORD(CharacterEmotionMaster, master, 49)
  F(i64, Id) F(CharacterEmotionTypes, Type) F(opt<i32>, UnlockAffectionLevel) F(text, Name) END
/// Status values go from Min to Max with the share that `CharacterStatusLerpAmountMaster` gives for the level; each
/// level beyond its last adds a Bonus.
RECORD(CharacterMaster, master, 53)
  F(i64, Id) F(ref<CharacterBaseMaster>, CharacterBaseMasterId) F(bool, IsDefaultCharacter) F(text, Name) F(i32, Order)
  F(CharacterRarities, DefaultRarity) F(CharacterTypes, Type) F(CharacterAttributes, Attribute) F(text, AssetId)
  F(text, CustomStandAssetId) F(opt<ref<OperatingSystemMaster>>, OpetatingSystemMasterId) F(i32, ActionPoint)
  F(i32, PassivePoint) F(StatusGradeTypes, HpGrade) F(StatusGradeTypes, AttackGrade) F(StatusGradeTypes, DefenceGrade)
  F(StatusGradeTypes, SpeedGrade) F(StatusGradeTypes, CriticalRateGrade) F(i32, MinHp) F(i32, MaxHp) F(i32, MinAttack)
  F(i32, MaxAttack) F(i32, MinDefence) F(i32, MaxDefence) F(i32, MinSpeed) F(i32, MaxSpeed) F(f32, MinCriticalRate)
  F(f32, MaxCriticalRate) F(i32, BonusHpPerLevel) F(i32, BonusAttackPerLevel) F(i32, BonusDefencePerLevel)
  F(i32, BonusSpeedPerLevel) F(f32, BonusCriticalRatePerLevel) F(text, ModelAssetId) F(text, CockpitAssetId)
  F(i64, MinCombatPower) F(i64, MaxCombatPower) F(CharacterPositionTypes, PositionType) F(CharacterRoleTypes, RoleType)
  F(text, GachaBackgroundAssetId) END
RECORD(CharacterTeamMaster, master, 58)
  F(i64, Id) F(text, Name) F(text, Description) F(text, LogoAssetId) F(text, BackgroundAssetId) END
RECORD(CharacterVoiceMaster, master, 59)
  F(i64, Id) F(CharacterVoiceTypes, Type) F(opt<i32>, UnlockAffectionLevel) F(text, Name) F(text, AssetId)
  F(CharacterVoiceCategories, Category) END
RECORD(CharacterLevelLimitMaster, master, 50) F(i64, Id) F(CharacterRarities, Rarity) F(i32, MaxLevel) END
RECORD(CharacterLevelMaster, master, 51)
  F(i64, Id) F(i32, Level) F(ref<ItemMaster>, ItemMasterId1) F(i32, Quantity1) F(ref<ItemMaster>, ItemMasterId2)
  F(i32, Quantity2) F(opt<i32>, Money) END
/// The step that leads on from `Rarity`, for styles that began with `DefaultRarity`.
RECORD(CharacterLimitBreakMaster, master, 52)
  F(i64, Id) F(CharacterRarities, DefaultRarity) F(CharacterRarities, Rarity) F(bool, ConsumeAnyCharacterAllowed)
  F(i32, Quantity) END
RECORD(CharacterRarityStatusMaster, master, 54)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(CharacterRarities, Rarity) F(i32, AdditionalActionPoint)
  F(i32, AdditionalPassivePoint) F(i32, AdditionalHp) F(i32, AdditionalAttack) F(i32, AdditionalDefence)
  F(i32, AdditionalSpeed) F(f32, AdditionalCriticalRate) END
RECORD(CharacterStatusLerpAmountMaster, master, 57) F(i64, Id) F(i32, Level) F(f32, Amount) END
RECORD(LevelLink, user, 60) F(i64, Id) F(i32, MaxSlot) F(i32, MaxLevel) F(i32, UpperLevel) F(bool, IsLock) END
RECORD(LevelLinkLimitBreakMaster, master, 61)
  F(i64, Id) F(i32, Level) F(ref<ItemMaster>, ItemMasterId1) F(i32, Quantity1) F(opt<ref<ItemMaster>>, ItemMasterId2)
  F(opt<i32>, Quantity2) F(opt<i32>, Money) END
RECORD(LevelLinkSlot, user, 62)
  F(i64, Id) F(ref<LevelLink>, LevelLinkId) F(opt<ref<CharacterMaster>>, CharacterMasterId)
  F(opt<Instant>, FinishCoolTime) F(i32, Position) END
RECORD(CharacterEpisodeUnlockConditionMaster, master, 104)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(ref<EpisodeMaster>, EpisodeMasterId) F(i32, AffectionLevel)
  END
RECORD(CharacterAffectionPointMaster, master, 105)
  F(i64, Id) F(ref<ItemMaster>, ItemMasterId) F(i32, NormalPoint) F(i32, FavoritePoint) END
RECORD(CharacterAffectionLimitMaster, master, 106)
  F(i64, Id) F(CharacterRarities, DefaultRarity) F(CharacterRarities, Rarity) F(i32, MaxAffectionLevel) END
RECORD(CharacterAffectionStatusMaster, master, 107)
  F(i64, Id) F(CharacterTypes, Type) F(i32, AffectionLevel) F(i32, AdditionalHp) F(i32, AdditionalAttack)
  F(i32, AdditionalDefence) F(i32, AdditionalSpeed) F(i32, AdditionalActionPoint) F(i32, AdditionalPassivePoint) END
RECORD(CharacterAffectionRewardMaster, master, 108)
  F(i64, Id) F(i32, AffectionLevel) F(ref<RewardPackageMaster>, RewardPackageMasterId)
  F(opt<ref<CharacterMaster>>, CharacterMasterId) END
RECORD(CharacterAffectionLevelMaster, master, 109) F(i64, Id) F(i32, AffectionLevel) F(i32, PointToLevelUp) END
RECORD(CharacterBase, user, 119)
  F(i64, Id) F(ref<CharacterBaseMaster>, CharacterBaseMasterId) F(ref<CharacterMaster>, CostumeCharacterMasterId) END
RECORD(CharacterFavoriteAffectionItemMaster, master, 120)
  F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(ref<ItemMaster>, ItemMasterId) END
RECORD(CharacterSchoolMaster, master, 126) F(i64, Id) F(text, Name) F(text, AssetId) END
RECORD(LevelLinkSyncLevel, user, 140) F(i64, Id) F(ref<CharacterMaster>, CharacterMasterId) F(i32, Level) END
RECORD(CharacterLimitBreakItemMaster, master, 141)
  F(i64, Id) F(ref<ItemMaster>, ItemMasterId) F(ref<CharacterMaster>, CharacterMasterId) END

#include "api/records/end.h"
