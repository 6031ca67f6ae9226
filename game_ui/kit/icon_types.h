/*
 * Lists the kinds of parts that icons and their surroundings are made of, and ties their values to
 * asset ids. Each table specialises EnumToAssetId::Ids for one enumeration, so the type alone
 * decides which table is read, and equal numbers in two enumerations do not meet. IllustShapeTypes
 * has no table: FromToIconFrame takes it as a second argument and works its part of the id out in
 * code. None is left out of the tables, so a new value needs a line in its table as well as a
 * place in the enumeration.
 */
#pragma once

#include "assets/enum_to_asset_id.h"

// What an icon can be made of. The icons themselves are drawn in `game_ui/icons`.
// clang-format off

ENUMERATION(IllustShapeTypes,
  None = 0, Size_188x188 = 1, Size_300x188 = 2, Size_188x240 = 3, Size_300x168 = 4, Size_188x512 = 5, Size_360x640 = 6,
  Size_180x512 = 7, Size_116x116 = 8, Size_300x144 = 9)
/// The sash over a corner.
ENUMERATION(IconPartTasukiTypes,
  None = 0, FirstTimeReward = 1, IdleActivityReward = 2, Memory = 3, LevelLink = 4, Unowned = 5, Received = 6,
  Possession = 7, Bonus = 8, Release = 9, Support = 10)
ENUMERATION(QuestRewardIconTasukiTypes, None = 0, FirstClear = 1, Repeatable = 2)
ENUMERATION(IconEmptyTypes,
  None = 0, Empty = 1, Blank = 2, Locked = 3, Plus = 4, LockedMini = 5, BlankVertical = 6)
ENUMERATION(IconEmptyStyleCardTypes,
  None = 0, Aggressive = 1, Clever = 2, Comical = 3, Cute = 4, Shy = 5, Smart = 6)
ENUMERATION(IconFrameShapeTypes, None = 0, Circle = 1, HorizontalRectangle = 2, VerticalRectangle = 3)
ENUMERATION(IconPartBadgeLabelTypes, None = 0, LevelUp = 1)
ENUMERATION(StatusEffectTypes, None = 0, Up = 1, Down = 2)
ENUMERATION(EventIconPartTypes, None = 0, Pin = 1)
ENUMERATION(AvatarIconFrameTextureTypes, None = 0, Meetup = 1, LoveEvent = 2)
ENUMERATION(ScenarioLogIconTypes, Intro = 0, Mob = 1, Player = 2, Tips = 3)
ENUMERATION(PartyFrameTypes, PlayerFront = 0, PlayerBack = 1, EnemyFront = 2, EnemyBack = 3, Bonus = 4)
/// The words that fly over the screen after a success.
ENUMERATION(TextImageTypes, None = 0, SkillLvelUp = 1, ModuleLevelUp = 2, OsLevelUp = 3, GearCustom = 4, ModuleRankUp = 5)

// clang-format on

template <>
inline constexpr Words<IconPartTasukiTypes> EnumToAssetId::Ids<IconPartTasukiTypes>{{
    {IconPartTasukiTypes::FirstTimeReward, "reward_firsttime"},
    {IconPartTasukiTypes::IdleActivityReward, "reward_idleactivity"},
    {IconPartTasukiTypes::Memory, "reward_memory"},
    {IconPartTasukiTypes::LevelLink, "reward_levellink"},
    {IconPartTasukiTypes::Unowned, "unowned"},
    {IconPartTasukiTypes::Received, "ranking_reward"},
    {IconPartTasukiTypes::Possession, "possession"},
    {IconPartTasukiTypes::Bonus, "bonus"},
    {IconPartTasukiTypes::Release, "release"},
    {IconPartTasukiTypes::Support, "support"},
}};

// Both ids are also in the table of IconPartTasukiTypes: FirstClear shares its id with
// FirstTimeReward, and Repeatable with IdleActivityReward. If the two kinds of sash are to go on
// looking alike, a string changed in one table has to be changed in the other.
template <>
inline constexpr Words<QuestRewardIconTasukiTypes> EnumToAssetId::Ids<QuestRewardIconTasukiTypes>{{
    {QuestRewardIconTasukiTypes::FirstClear, "reward_firsttime"},
    {QuestRewardIconTasukiTypes::Repeatable, "reward_idleactivity"},
}};

// The ids do not follow from the names of the values: Plus is `empty_plus`, while Blank and Locked
// end in `_txt`. They have to be looked up here and cannot be put together from the name.
template <>
inline constexpr Words<IconEmptyTypes> EnumToAssetId::Ids<IconEmptyTypes>{{
    {IconEmptyTypes::Empty, "empty"},
    {IconEmptyTypes::Blank, "blank_txt"},
    {IconEmptyTypes::Locked, "locked_txt"},
    {IconEmptyTypes::Plus, "empty_plus"},
    {IconEmptyTypes::LockedMini, "locked_mini"},
    {IconEmptyTypes::BlankVertical, "blank_vertical"},
}};

// Each id is `empty_stylecard_` and the value in lower case, but it is written out in full, so a
// seventh kind gets no id by itself.
template <>
inline constexpr Words<IconEmptyStyleCardTypes> EnumToAssetId::Ids<IconEmptyStyleCardTypes>{{
    {IconEmptyStyleCardTypes::Aggressive, "empty_stylecard_aggressive"},
    {IconEmptyStyleCardTypes::Clever, "empty_stylecard_clever"},
    {IconEmptyStyleCardTypes::Comical, "empty_stylecard_comical"},
    {IconEmptyStyleCardTypes::Cute, "empty_stylecard_cute"},
    {IconEmptyStyleCardTypes::Shy, "empty_stylecard_shy"},
    {IconEmptyStyleCardTypes::Smart, "empty_stylecard_smart"},
}};

// Only Circle has an id. The two rectangles are values of the enumeration without an entry, just
// like None, so code that asks for their id must be ready to find nothing.
template <>
inline constexpr Words<IconFrameShapeTypes> EnumToAssetId::Ids<IconFrameShapeTypes>{{
    {IconFrameShapeTypes::Circle, "circle"},
}};

// None stands for an icon without a label and has no entry.
template <>
inline constexpr Words<IconPartBadgeLabelTypes> EnumToAssetId::Ids<IconPartBadgeLabelTypes>{{
    {IconPartBadgeLabelTypes::LevelUp, "level_up"},
}};

// A status that is neither raised nor lowered is None, for which there is no id.
template <>
inline constexpr Words<StatusEffectTypes> EnumToAssetId::Ids<StatusEffectTypes>{{
    {StatusEffectTypes::Up, "up"},
    {StatusEffectTypes::Down, "down"},
}};

template <>
inline constexpr Words<EventIconPartTypes> EnumToAssetId::Ids<EventIconPartTypes>{{
    {EventIconPartTypes::Pin, "pin"},
}};

template <>
inline constexpr Words<AvatarIconFrameTextureTypes> EnumToAssetId::Ids<AvatarIconFrameTextureTypes>{{
    {AvatarIconFrameTextureTypes::Meetup, "meetup"},
    {AvatarIconFrameTextureTypes::LoveEvent, "lave_event"},
}};

// There is no None here: Intro is 0, so a value that was merely zero-initialised already names an
// icon.
template <>
inline constexpr Words<ScenarioLogIconTypes> EnumToAssetId::Ids<ScenarioLogIconTypes>{{
    {ScenarioLogIconTypes::Intro, "intro"},
    {ScenarioLogIconTypes::Mob, "mob"},
    {ScenarioLogIconTypes::Player, "player"},
    {ScenarioLogIconTypes::Tips, "tips"},
}};

// Each side has its own pair for front and back, and Bonus belongs to neither side. PlayerFront is
// 0, so here too a zeroed value names a frame and does not mean that one is absent.
template <>
inline constexpr Words<PartyFrameTypes> EnumToAssetId::Ids<PartyFrameTypes>{{
    {PartyFrameTypes::PlayerFront, "player_front"},
    {PartyFrameTypes::PlayerBack, "player_back"},
    {PartyFrameTypes::EnemyFront, "enemy_front"},
    {PartyFrameTypes::EnemyBack, "enemy_back"},
    {PartyFrameTypes::Bonus, "bonus"},
}};

// ModuleLevelUp and ModuleRankUp are different words with ids that differ in one part only; taking
// one for the other compiles and shows the wrong success.
template <>
inline constexpr Words<TextImageTypes> EnumToAssetId::Ids<TextImageTypes>{{
    {TextImageTypes::SkillLvelUp, "skill_levelup"},
    {TextImageTypes::ModuleLevelUp, "module_levelup"},
    {TextImageTypes::OsLevelUp, "os_levelup"},
    {TextImageTypes::GearCustom, "gear_custom"},
    {TextImageTypes::ModuleRankUp, "module_rankup"},
}};

namespace EnumToAssetId {

/// The frame around a memory, which there is in two shapes.
std::string FromToIconFrame(MemoryRarities rarity, IllustShapeTypes shapeType);

}  // namespace EnumToAssetId
