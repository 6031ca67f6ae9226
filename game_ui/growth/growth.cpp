/*
 * Turns prices, stocks, levels and rarities into the cards, icons and rich texts that the growth
 * windows share, throws the toast of a success, and registers the windows. The functions keep no
 * state: stock and money are read from the store at the moment of the call, so a window has to ask
 * again after a change. Too little is coloured red or goes below zero, but nothing is refused
 * here; whether the player can pay is for the caller to check.
 */
#include "game_ui/growth/growth.h"

#include <cmath>

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/item_service.h"

// Scales to hundredths, rounds and scales back: 0.375 becomes 37.5, then 38, then 0.38, while
// 0.125 becomes 12.5, then 12, then 0.12. nearbyint follows the current rounding mode, and the
// default one sends ties to the even side.
std::string ShareText(double percent) { return fmt::format("{}", std::nearbyint(percent * 100) / 100); }

std::vector<CurrencyCard> CardsOf(const IMemoryDB& db, const Price& price) {
  std::vector<CurrencyCard> cards;
  for (auto& [item, quantity] : price.Items) {
    auto stock = StockOf(db, item);
    auto picture = LoadItemIconTexture(ref<ItemMaster>(item)->AssetId);
    // Nothing is clamped: a stock of 3 and a quantity of 5 give -2. A negative quantity adds,
    // which the level reset uses to show what comes back: 3 and -5 give 8.
    cards.push_back(CardOf({.Picture = picture, .Before = stock, .After = stock - quantity}));
  }
  // A price without money gets no money card, but a negative amount does.
  if (price.Money) {
    auto money = MoneyOf(db);
    cards.push_back(CardOf({.Picture = LoadMoneyIconTexture(), .Before = money, .After = money - price.Money}));
  }
  return cards;
}

std::vector<IconArgs> CostIconsOf(const IMemoryDB& db, const Price& price) {
  std::vector<IconArgs> icons;
  for (auto& [item, quantity] : price.Items) {
    auto master = ref<ItemMaster>(item).Find();
    auto stock = StockOf(db, item);
    // Just the required number takes this colour: 10 needed and 3 owned read "10/3" with a red 10.
    // The money of the price gets no icon.
    auto* color = stock < quantity ? UiColor::RedRyb : UiColor::White;
    icons.push_back({.Id = item,
                     .MainArgs = IconItemArgs{.MasterId = item,
                                              .ItemRarity = master->Rarity,
                                              .AssetId = master->AssetId,
                                              .ItemCategory = master->Category},
                     .PartsArgs = {{.Type = IconPartTypes::LowerRightText,
                                    .Name = Colored(color, std::to_string(quantity)) + "/" + std::to_string(stock),
                                    .LowerRightTextOutlineType = IconPartLowerRightTextOutlineTypes::Black}},
                     .DisableAutoGenerateParts = true});
  }
  return icons;
}

std::string CountText(i64 required, i64 owned, bool isWhole) {
  auto text = [isWhole](i64 number) { return isWhole ? std::to_string(number) : ToUiString(number); };
  // Owning exactly what is required counts as enough and is not red.
  return fmt::format("<color={}>{}\n<color={}>/{}", owned < required ? UiColor::RedRyb : UiColor::Arsenic,
                     text(required), UiColor::WildBlueYonder, text(owned));
}

IconArgs IconOf(const Character& character, i32 level, CharacterRarities rarity, bool isLevelLinked) {
  return IconOfStudent(character, {.CharacterRarity = rarity, .Level = level, .IsLevelLinked = isLevelLinked});
}

IconArgs StyleCardIconOf(IMemoryDB& db, i64 itemMasterId, CharacterAttributes attribute, i64 quantity,
                         IconEmptyTypes empty) {
  // 0 stands for no card and must not reach the lookup below. `empty` has a use in this branch
  // alone, and an attribute without a case of its own keeps the None place.
  if (itemMasterId == 0) {
    auto place = IconEmptyStyleCardTypes::None;
    switch (attribute) {
      case CharacterAttributes::Aggressive: place = IconEmptyStyleCardTypes::Aggressive; break;
      case CharacterAttributes::Smart: place = IconEmptyStyleCardTypes::Smart; break;
      case CharacterAttributes::Shy: place = IconEmptyStyleCardTypes::Shy; break;
      case CharacterAttributes::Cute: place = IconEmptyStyleCardTypes::Cute; break;
      case CharacterAttributes::Comical: place = IconEmptyStyleCardTypes::Comical; break;
      case CharacterAttributes::Clever: place = IconEmptyStyleCardTypes::Clever; break;
      default: break;
    }
    return {.MainArgs = IconEmptyArgs{.EmptyType = empty, .EmptyStyleCardType = place, .Quantity = quantity}};
  }
  auto card = ItemService(db).RetrieveDetailsByMasterId(itemMasterId);
  return {.Id = itemMasterId,
          .MainArgs = IconItemArgs{.MasterId = itemMasterId,
                                   .ItemRarity = card.Rarity,
                                   .Quantity = quantity,
                                   .AssetId = card.AssetId,
                                   .ItemCategory = card.Category,
                                   .CharacterAttribute = card.Attribute}};
}

void Celebrate(IToastComponent& toast, TextImageTypes words, const std::string& head, const std::string& before,
               const std::string& after) {
  // An empty head is left out together with its tags and its space, so that the text starts with
  // the old value.
  auto text = fmt::format("{}<size=75>{}</size>    {}    <color={}><size=75>{}</size></color>",
                          head.empty() ? "" : "<size=40>" + head + "</size> ", before,
                          RichTextSnippet::OrangeRightArrows(), UiColor::TropicalOrange, after);
  toast.Throw({.CenterArgs = ToastArgs::Center{.Type = ToastArgs::Center::Frames::BlueLong,
                                               .Text = std::move(text),
                                               .AssetId = EnumToAssetId::From(words),
                                               .PlayEffect = true},
               .SoundEffect = AudioSoundEffectTypes::EnhanceSkill});
}

void RegisterGrowth(Scope& root) {
  RegisterLimitBreak(root);
  RegisterSkillWindows(root);
  RegisterLevelWindows(root);
  RegisterModuleEnhance(root);
  RegisterGearWindows(root);
}
