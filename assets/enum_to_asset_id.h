/*
 * Turns values of the game's enumerations into the words that picture names are built from. From
 * looks up the table Ids<E> of the value's type, and each enumeration has its own specialization
 * of it below. The tables are compile-time constants and hold no state. A specialization has to
 * stand before the first use of its table, which also decides where the two-argument From is
 * defined.
 */
#pragma once

#include "api/records/enumerations.h"
#include "base/words.h"

/// What the names of pictures call the values of the game's enumerations: `EnumToAssetId::From(master.Rarity)`.
namespace EnumToAssetId {

// Being deleted, it makes the build fail as soon as Ids is used for an enumeration without a
// table, instead of letting a wrong picture name through at run time.
template <class E>
Words<E> NoIdsFor() = delete;
/// An enumeration with asset ids brings its own table.
template <class E>
inline constexpr Words<E> Ids = NoIdsFor<E>();

template <class E>
std::string From(E value) {
  // The table is itself callable: From(CharacterRarities::LrPlus1) gives "lr_plus1".
  return Ids<E>(value);
}
/// Also of all attributes together.
inline std::string From(std::optional<CharacterAttributes> attribute, bool all);

}  // namespace EnumToAssetId

// The specialization says inline itself, since it does not take that from the template, and the
// header may be included in many places. The steps of Lr carry a number right after "plus", while
// the lower rarities have a bare "_plus".
template <>
inline constexpr Words<CharacterRarities> EnumToAssetId::Ids<CharacterRarities>{{
    {CharacterRarities::R, "r"},
    {CharacterRarities::RPlus, "r_plus"},
    {CharacterRarities::Sr, "sr"},
    {CharacterRarities::SrPlus, "sr_plus"},
    {CharacterRarities::Ssr, "ssr"},
    {CharacterRarities::SsrPlus, "ssr_plus"},
    {CharacterRarities::Ur, "ur"},
    {CharacterRarities::UrPlus, "ur_plus"},
    {CharacterRarities::Lr, "lr"},
    {CharacterRarities::LrPlus1, "lr_plus1"},
    {CharacterRarities::LrPlus2, "lr_plus2"},
    {CharacterRarities::LrPlus3, "lr_plus3"},
    {CharacterRarities::LrPlus4, "lr_plus4"},
    {CharacterRarities::LrPlus5, "lr_plus5"},
}};

// Starts at "sr" and knows no plus steps, so pictures named by it need only four variants.
template <>
inline constexpr Words<MemoryRarities> EnumToAssetId::Ids<MemoryRarities>{{
    {MemoryRarities::Sr, "sr"},
    {MemoryRarities::Ssr, "ssr"},
    {MemoryRarities::Ur, "ur"},
    {MemoryRarities::Lr, "lr"},
}};

// Ends at "ssr": a new item rarity needs a pair here before its pictures can be named.
template <>
inline constexpr Words<ItemRarities> EnumToAssetId::Ids<ItemRarities>{{
    {ItemRarities::R, "r"},
    {ItemRarities::Sr, "sr"},
    {ItemRarities::Ssr, "ssr"},
}};

// N and R share the word "r" and thus the same pictures, so a word cannot be turned back into one
// certain value.
template <>
inline constexpr Words<RelicRarities> EnumToAssetId::Ids<RelicRarities>{{
    {RelicRarities::N, "r"},
    {RelicRarities::R, "r"},
    {RelicRarities::Sr, "sr"},
    {RelicRarities::Ssr, "ssr"},
    {RelicRarities::Ur, "ur"},
    {RelicRarities::Lr, "lr"},
}};

// Used by the one-argument From and, with "all" beside these words, by the overload at the end.
template <>
inline constexpr Words<CharacterAttributes> EnumToAssetId::Ids<CharacterAttributes>{{
    {CharacterAttributes::Aggressive, "aggressive"},
    {CharacterAttributes::Smart, "smart"},
    {CharacterAttributes::Shy, "shy"},
    {CharacterAttributes::Cute, "cute"},
    {CharacterAttributes::Comical, "comical"},
    {CharacterAttributes::Clever, "clever"},
}};

// The words differ from the enumerators, Physical being "attacker" for instance, so the names of
// the values cannot replace this table.
template <>
inline constexpr Words<CharacterTypes> EnumToAssetId::Ids<CharacterTypes>{{
    {CharacterTypes::Physical, "attacker"},
    {CharacterTypes::Energy, "defender"},
    {CharacterTypes::Agility, "supporter"},
}};

// These words keep a capital inside, as in "physicalAttacker", unlike the underscores of the
// rarities. Changing the case changes the picture's name.
template <>
inline constexpr Words<CharacterRoleTypes> EnumToAssetId::Ids<CharacterRoleTypes>{{
    {CharacterRoleTypes::PhysicalAttacker, "physicalAttacker"},
    {CharacterRoleTypes::IntelligenceAttacker, "intelligenceAttacker"},
    {CharacterRoleTypes::Tank, "tank"},
    {CharacterRoleTypes::Support, "support"},
    {CharacterRoleTypes::Control, "control"},
}};

template <>
inline constexpr Words<SkillTypes> EnumToAssetId::Ids<SkillTypes>{{
    {SkillTypes::Active, "active"},
    {SkillTypes::Passive, "passive"},
    {SkillTypes::Extra, "extra"},
}};

// "recovery" is the word for healing skills, whereas relics say "heal" further down. The two
// vocabularies are not interchangeable.
template <>
inline constexpr Words<SkillKinds> EnumToAssetId::Ids<SkillKinds>{{
    {SkillKinds::Attack, "attack"},
    {SkillKinds::Support, "support"},
    {SkillKinds::Interference, "interference"},
    {SkillKinds::Recovery, "recovery"},
}};

// Has the same four words as SkillKinds, so both lead to the same names. Only single flags are
// listed; a combination has no pair of its own.
template <>
inline constexpr Words<AdditionalSkillKindFlags> EnumToAssetId::Ids<AdditionalSkillKindFlags>{{
    {AdditionalSkillKindFlags::Attack, "attack"},
    {AdditionalSkillKindFlags::Support, "support"},
    {AdditionalSkillKindFlags::Interference, "interference"},
    {AdditionalSkillKindFlags::Recovery, "recovery"},
}};

// Besides its pairs this table is given the extra word "none", as is the one for gear below. The
// others consist of pairs alone.
template <>
inline constexpr Words<StatusGradeTypes> EnumToAssetId::Ids<StatusGradeTypes>{{
                                                                                  {StatusGradeTypes::D, "d"},
                                                                                  {StatusGradeTypes::C, "c"},
                                                                                  {StatusGradeTypes::B, "b"},
                                                                                  {StatusGradeTypes::A, "a"},
                                                                                  {StatusGradeTypes::S, "s"},
                                                                              },
                                                                              "none"};

// Listed from S down to D, the reverse of the grades above. The words are the same.
template <>
inline constexpr Words<GearEffectRanks> EnumToAssetId::Ids<GearEffectRanks>{{
                                                                                {GearEffectRanks::S, "s"},
                                                                                {GearEffectRanks::A, "a"},
                                                                                {GearEffectRanks::B, "b"},
                                                                                {GearEffectRanks::C, "c"},
                                                                                {GearEffectRanks::D, "d"},
                                                                            },
                                                                            "none"};

template <>
inline constexpr Words<RelicCategories> EnumToAssetId::Ids<RelicCategories>{{
    {RelicCategories::Attack, "attack"},
    {RelicCategories::Defense, "defense"},
    {RelicCategories::Support, "support"},
    {RelicCategories::Heal, "heal"},
    {RelicCategories::Debuff, "debuff"},
    {RelicCategories::Reward, "reward"},
    {RelicCategories::Other, "other"},
}};

// all wins over the attribute: Cute with true gives "all", with false "cute". It is defined down
// here because it uses the table of CharacterAttributes, which must be specialized before that.
inline std::string EnumToAssetId::From(std::optional<CharacterAttributes> attribute, bool all) {
  return all ? "all" : Ids<CharacterAttributes>(attribute);
}
