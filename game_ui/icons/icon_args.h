#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "api/records/record.h"
#include "base/value.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/icon_types.h"
#include "game_ui/kit/ui_color.h"

// Anything that the game can give or own, as a small picture with what matters about it. Screens publish a description
// and `ThingIcon` draws it:
//
//   IconArgs{.Id = memory.Id, .MainArgs = IconMemoryArgs{.MemoryRarity = master.Rarity, .AssetId = master.AssetId}}

// clang-format off

ENUMERATION(IconTypes,
  None = 0, Character = 1, Item = 2, Memory = 3, Avatar = 4, ExtraItem = 5, Attribute = 6, Skill = 7, Episode = 8,
  Empty = 9, ExtraSkill = 10, Module = 11, SoundTrack = 12)
/// The places on an icon that can hold a mark or a text, one at a time.
ENUMERATION(IconPartTypes,
  None = 0, Rarity = 1, Attribute = 2, LowerRightText = 3, LeftBadge = 4, Tasuki = 5, CountText = 6, CharacterType = 7,
  TopLeftText = 8, RightBadge = 9, LeftColorImage = 10, RightColorImage = 11, LeftKind = 12, RightKind = 13,
  LeftModuleGear = 14, TopModuleGear = 15, RightModuleGear = 16, TextWithClock = 17, Blip = 18, StatusEffect = 19,
  Event = 20, Role = 21, FirstMemoryKind = 22, SecondMemoryKind = 23, AffectionLevel = 24, BadgeLabel = 25,
  Costume = 26, Penalty = 27, TopCenterText = 28)
ENUMERATION(IconPartLowerRightTextOutlineTypes,
  None = 0, Black = 1, White = 2, Blue = 3, Pink = 4, Orange = 5, LightBlue = 6)
ENUMERATION(IconPartBlipTypes, None = 0, Notification = 1, Caution = 2)
ENUMERATION(IconEpisodeAssetTypes, None = 0, Character = 1, StillX = 2, SceneX = 3, Adventure = 4, MazeGuarder = 5)
ENUMERATION(IconAvatarIllustAssetTypes, None = 0, Character = 1, Memory = 2, Circle = 3, ScenarioLog = 4)
/// What the player is doing with the icon.
FLAGS(IconOverlayFlags, None = 0, Select = 1, Edit = 2, GrayOut = 4, CheckMark = 8, Event = 16)
ENUMERATION(IconOverlayTextType, None = 0, Count = 1)

// clang-format on

struct IconPartArgs {
  IconPartTypes Type{};
  std::string Name{};  // the id of a mark's picture, or the text
  IconPartTasukiTypes TasukiType{};
  IconPartLowerRightTextOutlineTypes LowerRightTextOutlineType{};
  IconPartBlipTypes BlipType{};
  std::string Color = UiColor::White;
};

/// Marks a character that an event lends or favours.
struct EventCharacterArgs {
  EventIconPartTypes EventIconPartType{};
  opt<i64> Id{};
};

struct IconCharacterArgs {
  i64 MasterId{};
  CharacterRarities CharacterRarity{};
  CharacterAttributes CharacterAttribute{};
  CharacterTypes CharacterType{};
  CharacterRoleTypes CharacterRole{};
  IconPartTasukiTypes TasukiType{};
  IconFrameShapeTypes FrameShapeType{};
  IconPartBadgeLabelTypes BadgeLabelType{};
  i32 Level{};
  bool IsLevelLinked = false;
  /// Two students share the icon, each seen from head to foot.
  bool MultipleCharacters = false;
  std::string AssetId{}, BackgroundAssetId{}, CharacterAssetId2{};
  /// In place of the frame of the rarity. An empty id is no frame.
  std::optional<std::string> FrameAssetId{};
  bool HasCaution = false, HasPenalty = false;
  opt<i64> CombatPower{};
  opt<i32> MemoryBuffCount{}, AffectionLevel{};
  StatusEffectTypes StatusEffectType{};
  opt<EventCharacterArgs> EventArgs{};
  bool DisableHologram = false;
};

struct IconItemArgs {
  i64 MasterId{};
  ItemRarities ItemRarity{};
  i64 Quantity{};
  IconPartTasukiTypes TasukiType{};
  std::string AssetId{};
  /// `CharacterLimitBreak` is a style card: the picture is a student in the frame of an attribute.
  ItemCategories ItemCategory{};
  CharacterAttributes CharacterAttribute{};
  std::string ClockText{};
  bool HasNotification = false;
  bool ShowDecorationOnly = false;
};

struct IconMemoryArgs {
  i64 MasterId{};
  MemoryRarities MemoryRarity{};
  std::vector<::SkillKinds> SkillKinds{};
  std::string AssetId{};
};

struct IconAvatarArgs {
  IconAvatarIllustAssetTypes IllustType{};
  ScenarioLogIconTypes ScenarioLogIconType = ScenarioLogIconTypes::Player;
  std::string IllustAssetId{}, FrameAssetId{};
};

struct IconExtraItemArgs {
  ExtraItemTypes ExtraItemType{};
  RelicRarities RelicRarity{};
  TypeEquipmentRarities TypeEquipmentRarity{};
  IconPartTasukiTypes TasukiType{};
  opt<i64> Quantity{};
  std::string AssetId{};
  opt<i64> ThingId{};  // of a trophy or a frame
};

struct IconAttributeArgs {
  CharacterRarities CharacterRarity{};
  CharacterAttributes CharacterAttribute{};
  bool AllAttribute = false;
};

struct IconSkillArgs {
  SkillTypes SkillType{};
  SkillKinds SkillKind{};
  /// What else the skill does. Its own kind may be among them.
  AdditionalSkillKindFlags AdditionalSkillKindFlag{};
  i32 Level{};
};

struct IconEpisodeArgs {
  i64 EpisodeMasterId{};
  std::string AssetId{};
  IconEpisodeAssetTypes EpisodeType{};
};

struct IconEmptyArgs {
  IconEmptyTypes EmptyType{};
  IconEmptyStyleCardTypes EmptyStyleCardType{};
  i64 Quantity{};
  IconPartTasukiTypes TasukiType{};
  IconFrameShapeTypes FrameShapeType{};
};

struct IconExtraSkillArgs {
  std::string AssetId{};
};

struct IconModuleArgs {
  i32 Level{};
  std::string AssetId{};
  std::vector<GearEffectRanks> Ranks{};
};

struct IconSoundTrackArgs {
  i64 SoundTrackMasterId{};
  std::string AssetId{};
};

/// What the icon shows, in the order of `IconTypes`. Nearly every screen makes and copies icons, so that is compiled
/// once.
struct IconMainArgs : std::variant<std::monostate, IconCharacterArgs, IconItemArgs, IconMemoryArgs, IconAvatarArgs,
                                   IconExtraItemArgs, IconAttributeArgs, IconSkillArgs, IconEpisodeArgs, IconEmptyArgs,
                                   IconExtraSkillArgs, IconModuleArgs, IconSoundTrackArgs> {
  IconMainArgs();
  IconMainArgs(IconCharacterArgs args);
  IconMainArgs(IconItemArgs args);
  IconMainArgs(IconMemoryArgs args);
  IconMainArgs(IconAvatarArgs args);
  IconMainArgs(IconExtraItemArgs args);
  IconMainArgs(IconAttributeArgs args);
  IconMainArgs(IconSkillArgs args);
  IconMainArgs(IconEpisodeArgs args);
  IconMainArgs(IconEmptyArgs args);
  IconMainArgs(IconExtraSkillArgs args);
  IconMainArgs(IconModuleArgs args);
  IconMainArgs(IconSoundTrackArgs args);

  IconMainArgs(const IconMainArgs& other);
  IconMainArgs(IconMainArgs&& other) noexcept;
  IconMainArgs& operator=(const IconMainArgs& other);
  IconMainArgs& operator=(IconMainArgs&& other) noexcept;
  ~IconMainArgs();
};

/// Something that happens once, however often the icon with this wish is drawn.
class Once {
 public:
  Once(bool isWanted = false);
  explicit operator bool() const { return number; }
  Value ToValue() const { return number; }

 private:
  i64 number{};
};

struct IconOverlayArgs {
  IconOverlayFlags Flags{};
  IconOverlayTextType TextType{};
  Once PlayCheckMarkAnimation{};
  std::string Text{};  // in place of the usual one
};

struct IconArgs {
  /// The key by which a list refreshes one cell.
  i64 Id{};
  IconMainArgs MainArgs{};
  IconOverlayArgs OverlayArgs{};
  /// These parts and no others, instead of those that tell of the thing.
  std::vector<IconPartArgs> PartsArgs{};
  bool DisableAutoGenerateParts = false;
  IllustShapeTypes Shape = IllustShapeTypes::Size_188x188;

  IconTypes Type() const { return static_cast<IconTypes>(MainArgs.index()); }
  /// What `ThingIcon` takes.
  Value ToValue() const;
};
