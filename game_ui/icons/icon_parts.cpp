/*
 * Sorts a list of parts into the `Signs`, `Pictures` and `Texts` of an icon, and turns overlay
 * flags into an overlay frame. `PlaceParts` handles plain signs itself and asks `PictureOf` for
 * the key of any other part. Where there is no key, the part's name becomes a text with an outline
 * from `OutlineOf` and, if `HasPlate` agrees, a sign under it. `OverlayOf` works on its own and
 * reads nothing of the parts.
 */
#include <set>

#include "assets/keys.h"
#include "game_ui/icons/icon_layers.h"

using EnumToAssetId::From;

namespace {

/// The name of a label's effect.
std::string OutlineOf(IconPartLowerRightTextOutlineTypes type) {
  static constexpr Words<IconPartLowerRightTextOutlineTypes> Effects{
      {
          {IconPartLowerRightTextOutlineTypes::White, "white"},
          {IconPartLowerRightTextOutlineTypes::Blue, "blue"},
          {IconPartLowerRightTextOutlineTypes::Pink, "pink"},
          {IconPartLowerRightTextOutlineTypes::Orange, "orange"},
          {IconPartLowerRightTextOutlineTypes::LightBlue, "lightBlue"},
      },
      "black"};
  return Effects(type);
}

std::string PictureOf(const IconPartArgs& part) {
  switch (part.Type) {
    case IconPartTypes::Rarity: return AcquireRarityTextureKey(part.Name);
    case IconPartTypes::Attribute: return AcquireAttributeTextureKey(part.Name);
    case IconPartTypes::CharacterType: return AcquireCharacterTypeTextureKey(part.Name);
    case IconPartTypes::Role: return AcquireRoleTextureKey(part.Name);
    case IconPartTypes::StatusEffect: return AcquireStatusEffectTextureKey(part.Name);
    case IconPartTypes::Event: return AcquireLoadEventIconPartTextureKey(part.Name);
    case IconPartTypes::BadgeLabel: return AcquireBadgeLabelTextureKey(part.Name);
    case IconPartTypes::LeftBadge:
    case IconPartTypes::RightBadge: return AcquireBadgeTextureKey(part.Name);
    case IconPartTypes::Tasuki:
      // A sash with a type ignores `Name`; one without a type is called by it.
      return AcquireBadgeTextureKey(part.TasukiType == IconPartTasukiTypes::None ? part.Name : From(part.TasukiType));
    case IconPartTypes::LeftKind:
    case IconPartTypes::RightKind: return AcquireSkillTextureKey(part.Name);
    case IconPartTypes::FirstMemoryKind:
    case IconPartTypes::SecondMemoryKind: return AcquireKindIconTextureKey(part.Name);
    case IconPartTypes::LeftModuleGear:
    case IconPartTypes::TopModuleGear:
    case IconPartTypes::RightModuleGear: return AcquireModuleSlotTextureKey(part.Name);
    // The empty key makes `PlaceParts` treat the part as a text.
    default: return "";
  }
}

/// Texts that stand on a sign of their own.
bool HasPlate(IconPartTypes type) {
  switch (type) {
    case IconPartTypes::TextWithClock:
    case IconPartTypes::TopCenterText:
    case IconPartTypes::CountText:
    case IconPartTypes::Costume:
    case IconPartTypes::AffectionLevel: return true;
    default: return false;
  }
}

}  // namespace

void PlaceParts(IconGeneratedArgs& icon, const std::vector<IconPartArgs>& parts) {
  std::set<IconPartTypes> taken;
  // Some stand beside others.
  auto placeOf = [&](IconPartTypes type) {
    // Looks only at parts that came earlier: rarity before a level gives "LowerRightTextBeside", a
    // level before the rarity gives "LowerRightText".
    auto beside = type == IconPartTypes::Tasuki           ? IconPartTypes::Attribute
                  : type == IconPartTypes::LowerRightText ? IconPartTypes::Rarity
                                                          : IconPartTypes::None;
    return name_of(type) + (taken.contains(beside) ? "Beside" : "");
  };
  for (auto& part : parts) {
    // The type is taken before anything is drawn, so even a part that shows nothing blocks later
    // ones: after a `LowerRightText` with an empty name, a second one is skipped.
    if (!taken.insert(part.Type).second) continue;
    switch (part.Type) {
      case IconPartTypes::None: break;
      case IconPartTypes::Blip:
        // Indexing alone creates the entry with an empty value; its presence is the mark.
        if (part.BlipType != IconPartBlipTypes::None) icon.Signs[name_of(part.BlipType)];
        break;
      case IconPartTypes::Penalty: icon.Signs[name_of(part.Type)]; break;
      case IconPartTypes::LeftColorImage:
      case IconPartTypes::RightColorImage: icon.Signs[name_of(part.Type)] = part.Color; break;
      default:
        if (auto key = PictureOf(part); !key.empty()) {
          icon.Pictures[placeOf(part.Type)] = key;
        } else if (!part.Name.empty()) {
          icon.Texts[placeOf(part.Type)] = {part.Name, OutlineOf(part.LowerRightTextOutlineType)};
          // White is stored as an empty string, the value that signs without a colour have.
          if (HasPlate(part.Type)) icon.Signs[name_of(part.Type)] = part.Color == UiColor::White ? "" : part.Color;
        }
    }
  }
}

opt<IconGeneratedArgs::OverlayFrame> OverlayOf(const IconOverlayArgs& args) {
  using enum IconOverlayFlags;
  auto has = [&](IconOverlayFlags flag) { return Has(args.Flags, flag); };
  // `TextType` alone makes no overlay; it takes a flag, a text or the animation.
  if (args.Flags == None && args.Text.empty() && !args.PlayCheckMarkAnimation) return {};
  // The standard words need `GrayOut`, and `Edit` goes before `Select`: all three flags give
  // "編成中", while `Select` alone gives no text. A text from the caller replaces them.
  auto usual = !has(GrayOut) ? "" : has(Edit) ? "編成中" : has(Select) ? "選択中" : "";
  // `GrayOut` switches the `Edit` mark off but leaves `Select` on. `Stamp` is built from a bool,
  // so `Once` numbers each overlay that plays the animation.
  return IconGeneratedArgs::OverlayFrame{.Select = has(Select),
                                         .Edit = has(Edit) && !has(GrayOut),
                                         .GrayOut = has(GrayOut),
                                         .CheckMark = has(CheckMark),
                                         .Event = has(Event),
                                         .IsCount = args.TextType == IconOverlayTextType::Count,
                                         .Text = args.Text.empty() ? usual : args.Text,
                                         .Stamp = args.PlayCheckMarkAnimation};
}
