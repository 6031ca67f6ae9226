/*
 * Turns the arguments of an icon into the picture keys, shapes and marks it is drawn with.
 * `Generate` visits the variant in `MainArgs`, and overload resolution chooses a `Draw` for the
 * layers and a `PartsOf` for the marks of that kind of thing. `Draw` writes into an icon whose
 * shape is already set. `PartsOf` returns a list whose order matters, since `PlaceParts` keeps the
 * first part of a type and moves some parts aside for earlier ones.
 */
#include "game_ui/icons/icon_layers.h"

#include <algorithm>
#include <set>

#include "assets/keys.h"
#include "base/convert.h"
#include "base/log.h"
#include "base/text_format.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/text_definition.h"

using EnumToAssetId::From;

namespace {

constexpr double Tilt = -6.5;  // of a style card

// A count below one gives an empty text, for which `PlaceParts` draws nothing: 0 stays unseen, 1
// is shown.
std::string Quantity(i64 count) { return count < 1 ? "" : ToUiString(count); }
std::string Sized(int size, const std::string& text) {
  return "<size=" + std::to_string(size) + ">" + text + "</size>";
}

/// "188x188": frames for illustrations are called by their size.
std::string Called(IllustShapeTypes shape) {
  constexpr std::string_view Prefix = "Size_";
  // The enumerator's name carries the size: `Size_116x116` without its first five characters is
  // "116x116". `None` has no such prefix, so it must be caught before `substr` and gets the usual
  // square.
  return shape == IllustShapeTypes::None ? "188x188" : name_of(shape).substr(Prefix.size());
}

/// The data that an icon shows come from the server: what it doesn't know is told once, and drawn plainly.
void TellUnknown(const char* what, const std::string& value) {
  // Lives as long as the program, so an icon drawn again and again logs the same text once. The
  // value is part of the text: rarity 8 and rarity 9 are told separately.
  static std::set<std::string> told;
  auto text = std::string("An icon does not know the ") + what + " " + value;
  if (told.insert(text).second) Log::Error(text);
}

double RadiusOf(IconFrameShapeTypes shape) {
  switch (shape) {
    // More than 94, half the side of a 188x188 icon, so no straight edge is left.
    case IconFrameShapeTypes::Circle: return 150;
    case IconFrameShapeTypes::HorizontalRectangle:
    case IconFrameShapeTypes::VerticalRectangle: return 8;
    default: return 20;
  }
}

using Parts = std::vector<IconPartArgs>;

void AddSash(Parts& parts, IconPartTasukiTypes sash) {
  if (sash != IconPartTasukiTypes::None) parts.push_back({.Type = IconPartTypes::Tasuki, .TasukiType = sash});
}

// ---- Each kind of thing: its layers, and the parts that tell of it

bool IsTall(IllustShapeTypes shape) {
  // Used by the `Draw` of characters to choose between the vertical and the square illustration.
  switch (shape) {
    case IllustShapeTypes::Size_188x512:
    case IllustShapeTypes::Size_360x640:
    case IllustShapeTypes::Size_180x512:
    case IllustShapeTypes::Size_116x116: return true;
    default: return false;
  }
}

void Draw(IconGeneratedArgs& icon, const IconCharacterArgs& args, IllustShapeTypes shape) {
  icon.Radius = RadiusOf(args.FrameShapeType);
  // Two characters share the width of one icon, so they take vertical illustrations whatever the
  // shape.
  bool stands = args.MultipleCharacters || IsTall(shape);
  auto& key = stands ? AcquireCharacterVerticalIllustAssetKey : AcquireCharacterSquareIllustAssetKey;
  // Without an asset id the key stays empty, rather than naming a picture that has no id.
  if (!args.AssetId.empty()) icon.Picture = key(args.AssetId);
  if (!args.CharacterAssetId2.empty()) {
    icon.SecondPicture = AcquireCharacterVerticalIllustAssetKey(args.CharacterAssetId2);
  }
  // Two pictures side by side get half the width each: 188 / 2 = 94. A single one uses the frame
  // of the icon's own shape.
  icon.PictureShape = args.MultipleCharacters ? "94x188" : icon.Shape;
  icon.IsScene = !args.BackgroundAssetId.empty();
  if (icon.IsScene) icon.Background = AcquireAdventureBackgroundAssetKey(args.BackgroundAssetId);

  auto ofShape = args.FrameShapeType == IconFrameShapeTypes::None ? "" : From(args.FrameShapeType) + "_";
  // A frame given by the caller wins. Otherwise the key joins the shape's id, an underscore and
  // the rarity's id; without a shape it is the rarity's id alone.
  icon.Frame = AcquireFrameIconKey(args.FrameAssetId.value_or(ofShape + From(args.CharacterRarity)));
  icon.HasHologram = !args.DisableHologram && args.CharacterRarity > CharacterRarities::UrPlus;
}

// The order decides what is seen. Level, combat power and memory buff count all claim
// `LowerRightText`, where the first one wins. Rarity must come before them and the attribute
// before the sash, since `PlaceParts` sets the later of each pair beside the earlier. If the
// rarity were added last, the text would take the place meant for an icon without one.
Parts PartsOf(const IconCharacterArgs& args) {
  using enum IconPartTypes;
  Parts parts;
  if (args.CharacterRarity != CharacterRarities::Unknown) {
    parts.push_back({.Type = Rarity, .Name = From(args.CharacterRarity)});
  }
  if (args.CharacterAttribute != CharacterAttributes::Unknown) {
    parts.push_back({.Type = Attribute, .Name = From(args.CharacterAttribute)});
  }
  AddSash(parts, args.TasukiType);
  // A level of 0 or less counts as not given, which leaves the lower right free for the claims
  // further down.
  if (args.Level > 0 && args.IsLevelLinked) {
    auto level = Sized(26, "Lv.") + "\n" + std::to_string(args.Level);
    parts.push_back({.Type = LowerRightText,
                     .Name = Colored(UiColor::Azure, level),
                     .LowerRightTextOutlineType = IconPartLowerRightTextOutlineTypes::White});
  } else if (args.Level > 0) {
    parts.push_back({.Type = LowerRightText, .Name = Sized(26, "Lv.") + "\n" + ToUiString(args.Level)});
  }
  if (args.CharacterType != CharacterTypes::Unknown) {
    parts.push_back({.Type = CharacterType, .Name = From(args.CharacterType)});
  }
  if (args.HasCaution) parts.push_back({.Type = Blip, .BlipType = IconPartBlipTypes::Caution});
  if (args.HasPenalty) parts.push_back({.Type = Penalty});
  if (args.StatusEffectType != StatusEffectTypes::None) {
    parts.push_back({.Type = StatusEffect, .Name = From(args.StatusEffectType)});
  }
  if (args.EventArgs && args.EventArgs->EventIconPartType != EventIconPartTypes::None) {
    parts.push_back({.Type = Event, .Name = From(args.EventArgs->EventIconPartType)});
  }
  if (args.CharacterRole != CharacterRoleTypes::Unknown) {
    parts.push_back({.Type = Role, .Name = From(args.CharacterRole)});
  }
  // Seen only without a level: with level 80 and a combat power, both parts are listed and the
  // level is shown.
  if (args.CombatPower) {
    parts.push_back({.Type = LowerRightText, .Name = Sized(26, "戦闘力") + "\n" + ToUiString(*args.CombatPower)});
  }
  if (args.AffectionLevel) parts.push_back({.Type = AffectionLevel, .Name = ToUiString(*args.AffectionLevel)});
  if (args.BadgeLabelType != IconPartBadgeLabelTypes::None) {
    parts.push_back({.Type = BadgeLabel, .Name = From(args.BadgeLabelType)});
  }
  // The last claim to the lower right text, so it shows only when there is neither a level nor a
  // combat power.
  if (args.MemoryBuffCount) {
    auto symbol = std::string("<sprite name=") + TextSpriteName::MemorySymbol + ">";
    parts.push_back({.Type = LowerRightText,
                     .Name = Sized(40, symbol + "×" + ToUiString(*args.MemoryBuffCount)),
                     .LowerRightTextOutlineType = IconPartLowerRightTextOutlineTypes::Orange});
  }
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconItemArgs& args, IllustShapeTypes) {
  // With `ShowDecorationOnly` a limit break item loses background and frame, while any other item
  // loses the background alone.
  if (!args.ShowDecorationOnly) icon.Background = AcquireBgIconKey(From(args.ItemRarity));
  if (!args.ShowDecorationOnly || args.ItemCategory != ItemCategories::CharacterLimitBreak) {
    icon.Frame = AcquireFrameIconKey(From(args.ItemRarity));
  }
  // Other items end here and keep the picture shape that `Generate` has set.
  if (args.ItemCategory != ItemCategories::CharacterLimitBreak) {
    icon.Picture = AcquireItemIconKey(args.AssetId);
    return;
  }
  // A limit break item shows its character, so its `AssetId` is read as that of a character
  // illustration. The picture has its own smaller shape, a decoration by attribute, and the tilt
  // of a style card.
  icon.Picture = AcquireCharacterSquareIllustAssetKey(args.AssetId);
  icon.PictureShape = Called(IllustShapeTypes::Size_116x116);
  icon.FrameDecoration = AcquireStyleCardFrameTextureKey(From(args.CharacterAttribute));
  icon.Tilt = Tilt;
}

Parts PartsOf(const IconItemArgs& args) {
  using enum IconPartTypes;
  // Listed even when the text is empty; `PlaceParts` then draws nothing for it.
  Parts parts{{.Type = LowerRightText, .Name = Quantity(args.Quantity)}};
  AddSash(parts, args.TasukiType);
  if (!args.ClockText.empty()) parts.push_back({.Type = TextWithClock, .Name = args.ClockText});
  if (args.HasNotification) parts.push_back({.Type = Blip, .BlipType = IconPartBlipTypes::Notification});
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconMemoryArgs& args, IllustShapeTypes shape) {
  icon.Radius = 12;
  icon.Picture = AcquireMemorySquareIllustAssetKey(args.AssetId);
  // Picture and frame both follow the shape of the icon, so a memory in a wide icon gets a picture
  // and a frame made for it.
  icon.PictureShape = icon.Shape;
  icon.Frame = AcquireFrameIconKey(EnumToAssetId::FromToIconFrame(args.MemoryRarity, shape));
}

Parts PartsOf(const IconMemoryArgs& args) {
  Parts parts;
  if (args.MemoryRarity != MemoryRarities::Unknown) {
    parts.push_back({.Type = IconPartTypes::Rarity, .Name = From(args.MemoryRarity)});
  }
  constexpr IconPartTypes Places[] = {IconPartTypes::FirstMemoryKind, IconPartTypes::SecondMemoryKind};
  // There are two places, so a third kind is left out, and a single kind fills the first place
  // alone.
  for (auto i = 0uz; i < std::min(std::size(Places), args.SkillKinds.size()); ++i) {
    parts.push_back({.Type = Places[i], .Name = From(args.SkillKinds[i])});
  }
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconAvatarArgs& args, IllustShapeTypes) {
  icon.IsRound = true;
  switch (args.IllustType) {
    case IconAvatarIllustAssetTypes::Character:
      icon.Picture = AcquireCharacterSquareIllustAssetKey(args.IllustAssetId);
      break;
    case IconAvatarIllustAssetTypes::Memory:
      icon.Picture = AcquireMemorySquareIllustAssetKey(args.IllustAssetId);
      break;
    case IconAvatarIllustAssetTypes::Circle: icon.Picture = AcquireCircleIconAssetKey(args.IllustAssetId); break;
    // This picture is chosen by `ScenarioLogIconType`; `IllustAssetId` is not read.
    case IconAvatarIllustAssetTypes::ScenarioLog:
      icon.Picture = AcquireScenarioLogIconTextureKey(From(args.ScenarioLogIconType));
      break;
    default: break;
  }
  // An avatar may go without a frame: the key then stays empty.
  if (!args.FrameAssetId.empty()) icon.Frame = AcquireIconFrameIconKey(args.FrameAssetId);
}

// Some types have one fixed picture; relics, relic categories, type equipment and maze bonuses
// choose theirs by `AssetId`. A type without a case is logged and gets an empty key, so the icon
// keeps its background and frame.
std::string PictureOf(const IconExtraItemArgs& args) {
  switch (args.ExtraItemType) {
    case ExtraItemTypes::Money: return AcquireMoneyIconKey();
    case ExtraItemTypes::Gem:
    case ExtraItemTypes::PaidGem: return AcquireGemIconKey();
    case ExtraItemTypes::Exp:
    case ExtraItemTypes::MissionPoint: return AcquireExpIconKey();
    case ExtraItemTypes::Ore: return AcquireOreIconKey();
    case ExtraItemTypes::Relic: return AcquireRelicIconKey(args.AssetId);
    case ExtraItemTypes::TypeEquipment: return AcquireTypeEquipmentIconKey(args.AssetId);
    case ExtraItemTypes::MazeBonus: return AcquireMazeBonusIconKey(args.AssetId);
    case ExtraItemTypes::CircleExp: return AcquireCircleExpIconKey();
    case ExtraItemTypes::Trophy: return AcquireTrophyIconKey();
    case ExtraItemTypes::RelicCategory: return AcquireRelicCategoryTextureKey(args.AssetId);
    case ExtraItemTypes::LocationUnlockPoint: return AcquireLocationUnlockPointIconKey();
    case ExtraItemTypes::ThumbnailFrame: return AcquireThumbnailFrameIconKey();
    default: TellUnknown("extra item", name_of(args.ExtraItemType)); return "";
  }
}

/// Backgrounds go up to "ur"; frames end with "ssr".
std::string GradeOf(const IconExtraItemArgs& args) {
  if (args.ExtraItemType == ExtraItemTypes::Gem || args.ExtraItemType == ExtraItemTypes::PaidGem) return "ssr";
  if (args.ExtraItemType == ExtraItemTypes::RelicCategory) return AssetIds::RelicCategory;
  // Types without a rarity of their own count as 0, which is grade "r".
  auto rarity = args.ExtraItemType == ExtraItemTypes::Relic           ? static_cast<i32>(args.RelicRarity)
                : args.ExtraItemType == ExtraItemTypes::TypeEquipment ? static_cast<i32>(args.TypeEquipmentRarity)
                                                                      : 0;
  constexpr const char* Grades[] = {"r", "r", "r", "sr", "ssr", "ur", "ur"};
  // Keeps the index inside the table: 3 gives "sr" and 5 gives "ur", while -1 or 7 is logged and
  // drawn as "r".
  if (rarity >= 0 && rarity < std::ssize(Grades)) return Grades[rarity];
  TellUnknown("rarity", std::to_string(rarity));
  return "r";
}

void Draw(IconGeneratedArgs& icon, const IconExtraItemArgs& args, IllustShapeTypes) {
  icon.Picture = PictureOf(args);
  auto grade = GradeOf(args);
  icon.Background = AcquireBgIconKey(grade);
  bool isGem = args.ExtraItemType == ExtraItemTypes::Gem || args.ExtraItemType == ExtraItemTypes::PaidGem;
  // The frame follows the grade with two exceptions. Gems have an "ssr" background in an "r"
  // frame, and a relic of rarity 5 has a "ur" background in an "ssr" frame.
  icon.Frame = AcquireFrameIconKey(isGem ? "r" : grade == "ur" ? "ssr" : grade);
}

Parts PartsOf(const IconExtraItemArgs& args) {
  auto quantity = Quantity(*args.Quantity);
  // The word is added only to a quantity that is shown. On an empty text it would make the name
  // non-empty, and the label would appear without a number.
  if (!quantity.empty() && args.ExtraItemType == ExtraItemTypes::PaidGem) {
    quantity = "<line-height=108%>有償\n" + quantity;
  }
  Parts parts{{.Type = IconPartTypes::LowerRightText, .Name = quantity}};
  AddSash(parts, args.TasukiType);
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconAttributeArgs& args, IllustShapeTypes) {
  icon.Picture = AcquireAttributeTextureKey(From(args.CharacterAttribute, args.AllAttribute));
  icon.PictureShape = "102x102";
  icon.Background = AcquireBgIconKey("empty_horizontal");
  icon.Frame = AcquireFrameIconKey(From(args.CharacterRarity));
}

Parts PartsOf(const IconAttributeArgs& args) {
  if (args.CharacterRarity == CharacterRarities::Unknown) return {};
  return {{.Type = IconPartTypes::Rarity, .Name = From(args.CharacterRarity)}};
}

void Draw(IconGeneratedArgs& icon, const IconSkillArgs& args, IllustShapeTypes) {
  icon.Picture = AcquireSkillTextureKey(From(args.SkillKind));
  icon.Background = AcquireBgIconKey(From(args.SkillType));
}

struct SkillLook {
  IconPartLowerRightTextOutlineTypes Outline;
  const char* Color;
};
// One look per skill type, so the outline of the level and the colour of the side marks belong
// together.
SkillLook LookOf(SkillTypes type) {
  switch (type) {
    case SkillTypes::Active: return {IconPartLowerRightTextOutlineTypes::Pink, UiColor::Fukushia};
    case SkillTypes::Passive: return {IconPartLowerRightTextOutlineTypes::Blue, UiColor::Azure};
    case SkillTypes::Extra: return {IconPartLowerRightTextOutlineTypes::Orange, UiColor::TropicalOrange};
    default: TellUnknown("skill type", name_of(type)); return {{}, UiColor::Gray};
  }
}

Parts PartsOf(const IconSkillArgs& args) {
  using enum IconPartTypes;
  // Runs before the checks below, so an unknown skill type is reported even when the skill has no
  // level and no further kinds.
  auto look = LookOf(args.SkillType);
  Parts parts;
  if (args.Level > 0) {
    parts.push_back(
        {.Type = LowerRightText, .Name = "LV." + ToUiString(args.Level), .LowerRightTextOutlineType = look.Outline});
  }
  constexpr std::pair<IconPartTypes, IconPartTypes> Places[] = {{LeftColorImage, LeftKind},
                                                                {RightColorImage, RightKind}};
  auto place = std::begin(Places);
  // The order of this list decides who gets the two places, left first. The main kind is skipped
  // because it is the icon's picture already. For an attack skill with all four flags, support
  // goes left, interference goes right and recovery is dropped.
  for (auto kind : {SkillKinds::Attack, SkillKinds::Support, SkillKinds::Interference, SkillKinds::Recovery}) {
    if (kind == args.SkillKind || !Has(args.AdditionalSkillKindFlag, FlagOf(kind))) continue;
    if (place == std::end(Places)) break;
    // Each further kind needs two parts: the coloured sign and the picture of the kind, which end
    // up in different maps.
    parts.push_back({.Type = place->first, .Color = look.Color});
    parts.push_back({.Type = place->second, .Name = From(kind)});
    ++place;
  }
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconEpisodeArgs& args, IllustShapeTypes) {
  icon.PictureShape = icon.Shape;
  // Stays only for the `default` case, which returns from within the switch; the other two cases
  // have it replaced at the end.
  icon.Frame = AcquireFrameIconKey(From(CharacterRarities::R));
  switch (args.EpisodeType) {
    case IconEpisodeAssetTypes::Adventure: icon.Picture = AcquireAdventureIllustThumbnailAssetKey(args.AssetId); break;
    case IconEpisodeAssetTypes::MazeGuarder:
      icon.Picture = AcquireMazeGuarderIllustThumbnailAssetKey(args.AssetId);
      break;
    default: icon.Picture = AcquireCharacterSquareIllustAssetKey(args.AssetId); return;
  }
  // Reached by adventures and maze guarders alone. The frame is the 300x168 one of an `Sr` memory,
  // whatever shape the icon asks for.
  icon.Frame = AcquireFrameIconKey(EnumToAssetId::FromToIconFrame(MemoryRarities::Sr, IllustShapeTypes::Size_300x168));
}

void Draw(IconGeneratedArgs& icon, const IconEmptyArgs& args, IllustShapeTypes) {
  icon.Radius = RadiusOf(args.FrameShapeType);
  // Without a shape the slot's picture is as large as its own pixels.
  icon.PictureShape = "";
  // The style card type wins over `EmptyType`. A plain `Empty` slot gets no picture, just the
  // background chosen below.
  if (args.EmptyStyleCardType != IconEmptyStyleCardTypes::None) {
    icon.Picture = AcquireFrameIconKey(From(args.EmptyStyleCardType));
  } else if (args.EmptyType != IconEmptyTypes::Empty) {
    icon.Picture = AcquireFrameIconKey(From(args.EmptyType));
  }

  bool isOpen = false;
  switch (args.EmptyType) {
    case IconEmptyTypes::Empty:
    case IconEmptyTypes::Plus:
    case IconEmptyTypes::LockedMini: isOpen = true; break;
    case IconEmptyTypes::None: TellUnknown("empty slot", name_of(args.EmptyType)); break;
    default: break;
  }
  // The first half of a background's name. For `Plus` a circle gets "circle_empty" and a
  // horizontal rectangle "empty_horizontal"; a slot that is not open gets "circle_blank" or
  // "blank_horizontal".
  auto ground = std::string(isOpen ? "empty" : "blank");
  switch (args.FrameShapeType) {
    case IconFrameShapeTypes::Circle: icon.Background = AcquireBgIconKey("circle_" + ground); break;
    case IconFrameShapeTypes::VerticalRectangle:
      // An open vertical slot stays without a background.
      if (!isOpen) icon.Background = AcquireBgIconKey("blank_vertical");
      break;
    default: icon.Background = AcquireBgIconKey(ground + "_horizontal");
  }
}

Parts PartsOf(const IconEmptyArgs& args) {
  Parts parts{{.Type = IconPartTypes::LowerRightText, .Name = Quantity(args.Quantity)}};
  AddSash(parts, args.TasukiType);
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconExtraSkillArgs& args, IllustShapeTypes) {
  icon.Picture = AcquireExrtraSkillThumbnailAssetKey(args.AssetId);
  // The thumbnail follows the shape of the icon instead of the square set by `Generate`.
  icon.PictureShape = icon.Shape;
  icon.Frame = AcquireFrameIconKey(From(CharacterRarities::R));
}

void Draw(IconGeneratedArgs& icon, const IconModuleArgs& args, IllustShapeTypes) {
  icon.Picture = AcquireModuleIconKey(args.AssetId);
  icon.Background = AcquireBgIconKey("module");
}

Parts PartsOf(const IconModuleArgs& args) {
  using enum IconPartTypes;
  Parts parts;
  if (args.Level > 0) parts.push_back({.Type = LowerRightText, .Name = "LV." + ToUiString(args.Level)});
  constexpr IconPartTypes Places[] = {LeftModuleGear, TopModuleGear, RightModuleGear};
  // Ranks fill left, top and right in this order; a fourth is left out, and missing ones leave
  // their places empty.
  for (auto i = 0uz; i < std::min(std::size(Places), args.Ranks.size()); ++i) {
    parts.push_back({.Type = Places[i], .Name = From(args.Ranks[i])});
  }
  return parts;
}

void Draw(IconGeneratedArgs& icon, const IconSoundTrackArgs& args, IllustShapeTypes) {
  icon.Picture = AcquireTrackTextureKey(args.AssetId);
}

void Draw(IconGeneratedArgs&, std::monostate, IllustShapeTypes) {}
// Chosen for avatars, episodes, extra skills, soundtracks and `std::monostate`, since an exact
// non-template overload wins for the others. A new kind of thing without its own `PartsOf`
// silently gets no marks. `Draw` has no such fallback.
Parts PartsOf(const auto&) { return {}; }

}  // namespace

IconGeneratedArgs Generate(const IconArgs& args) {
  // Both shapes must be set before the visit: some `Draw` overloads copy `Shape` into
  // `PictureShape`, and others rely on the default.
  IconGeneratedArgs icon{.Shape = Called(args.Shape), .PictureShape = "188x188"};
  std::visit(
      [&](auto& thing) {
        Draw(icon, thing, args.Shape);
        // `PartsArgs` counts only when the automatic parts are off and is ignored otherwise.
        // Switching them off without giving parts leaves the icon without marks.
        PlaceParts(icon, args.DisableAutoGenerateParts ? args.PartsArgs : PartsOf(thing));
      },
      args.MainArgs);
  icon.Overlay = OverlayOf(args.OverlayArgs);
  return icon;
}

// The value holds the generated layers, not the arguments, and is worked out anew at each call.
Value IconArgs::ToValue() const { return ::ToValue(Generate(*this)); }

// Each wanted one takes the next number, so two requests in a row differ (1, then 2) even if the
// rest of their overlays is equal. An unwanted one leaves `number` as it is declared and uses up
// no count.
Once::Once(bool isWanted) {
  static i64 wishes = 0;
  if (isWanted) number = ++wishes;
}
