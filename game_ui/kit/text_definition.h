#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "base/player_text.h"
#include "base/words.h"
#include "game_ui/kit/ui_color.h"

/// Small pictures that stand in texts: `"<sprite name=right_arrow>"`.
namespace TextSpriteName {
inline constexpr auto RightArrow = "right_arrow";
inline constexpr auto SentenceBlue = "sentence_blue";
inline constexpr auto SentencePink = "sentence_pink";
inline constexpr auto WingBlueLeft = "wing_blue_left";
inline constexpr auto WingBlueRight = "wing_blue_right";
inline constexpr auto WingPinkLeft = "wing_pink_left";
inline constexpr auto WingPinkRight = "wing_pink_right";
inline constexpr auto MemorySymbol = "memory_symbol";
}  // namespace TextSpriteName

namespace RichTextSnippet {
/// Three orange arrows: from what was to what will be.
std::string OrangeRightArrows();
}  // namespace RichTextSnippet

/// A text in a colour of the palette: `Colored(UiColor::Azure, "3")`.
std::string Colored(std::string_view color, std::string_view text);

/// Why a text is refused of which nobody would see anything: `missing` where the player has written nothing.
std::string RefusalOfBlank(const PlayerText& text, std::string missing);

/// What screens call the game's enumerations: `TextDefinition::CharacterType(master.Type)`.
namespace TextDefinition {

inline constexpr Words<CharacterAttributes> CharacterAttribute{{
    {CharacterAttributes::Aggressive, "アグレッシブ"},
    {CharacterAttributes::Smart, "スマート"},
    {CharacterAttributes::Shy, "シャイ"},
    {CharacterAttributes::Cute, "キュート"},
    {CharacterAttributes::Comical, "コミカル"},
    {CharacterAttributes::Clever, "クレバー"},
}};
/// The attributes, and all of them together.
std::string RankingAttribute(std::optional<RankingAttributes> attribute);
inline constexpr Words<CharacterTypes> CharacterType{{
    {CharacterTypes::Physical, "物理タイプ"},
    {CharacterTypes::Energy, "ENタイプ"},
    {CharacterTypes::Agility, "敏捷タイプ"},
}};
inline constexpr Words<CharacterPositionTypes> CharacterPositionType{{
    {CharacterPositionTypes::Front, "前衛"},
    {CharacterPositionTypes::Back, "後衛"},
    {CharacterPositionTypes::FrontBack, "前衛/後衛"},
}};
inline constexpr Words<CharacterRoleTypes> CharacterRole{{
    {CharacterRoleTypes::PhysicalAttacker, "物理アタッカー"},
    {CharacterRoleTypes::IntelligenceAttacker, "ENアタッカー"},
    {CharacterRoleTypes::Tank, "タンク"},
    {CharacterRoleTypes::Support, "サポート"},
    {CharacterRoleTypes::Control, "コントロール"},
}};
/// Only a single feature has a label.
inline constexpr Words<SkillFeatures> BattleFeatureType{{
    {SkillFeatures::DoesNotTriggerProtection, "カバー不可"},
    {SkillFeatures::IgnoresGuard, "ガード不可"},
}};
inline constexpr Words<SkillKinds> SkillKind{{
    {SkillKinds::Attack, "攻撃"},
    {SkillKinds::Support, "補助"},
    {SkillKinds::Interference, "妨害"},
    {SkillKinds::Recovery, "回復"},
}};
inline constexpr Words<SkillTypes> SkillType{{
    {SkillTypes::Active, "アクティブスキル"},
    {SkillTypes::Passive, "パッシブスキル"},
    {SkillTypes::Extra, "エクストラスキル"},
}};
inline constexpr Words<TypeEquipmentTypes> TypeEquipmentType{{
    {TypeEquipmentTypes::Generator, "ジェネレーター"},
    {TypeEquipmentTypes::Radiator, "ラジエーター"},
    {TypeEquipmentTypes::Reactor, "リアクター"},
    {TypeEquipmentTypes::Booster, "ブースター"},
}};
inline constexpr Words<MazeRouteTypes> MazeRouteType{{
    {MazeRouteTypes::Battle, "BATTLE"},
    {MazeRouteTypes::EliteBattle, "RISKY_BATTLE"},
    {MazeRouteTypes::BossBattle, "BOSS_BATTLE"},
    {MazeRouteTypes::Shop, "SHOP"},
    {MazeRouteTypes::Event, "EVENT"},
    {MazeRouteTypes::Random, "UNKNOWN"},
    {MazeRouteTypes::Rest, "REST"},
    {MazeRouteTypes::Escape, "ESCAPE"},
    {MazeRouteTypes::Help, "HELP"},
}};

std::string CharacterDisplayName(const std::string& characterBaseName, const std::string& characterName);
/// How long a text of so many letters stays before the next one.
float EstimateSecondsToRead(int textLength);

/// The small print below the rates of a gacha, and below its button.
std::string GachaRateCautions();
std::string GachaCautions();

}  // namespace TextDefinition

/// What a feature that isn't open yet answers, with or without its name.
namespace AlphaVersion {
std::string Master(const std::string& item = "");
std::string CommingSoon(const std::string& item = "");
std::string MasterData(const std::string& item = "");
}  // namespace AlphaVersion
