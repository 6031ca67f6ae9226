/*
 * Turns a received thing into the introduction of a student. It first finds whose record is meant,
 * either directly or through a style card, then fills the bio from the master data and adds what
 * differs by rarity and by kind of thing. An empty result means that nobody is to be introduced.
 * The loading of figures is started at the end and not awaited.
 */
#include "game_ui/flows/gacha_service.h"

#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "assets/enum_to_asset_id.h"
#include "assets/figures/spine_asset_provider.h"
#include "game_ui/gacha_draw/introduction.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/item_service.h"
#include "game_ui/services/missing_data.h"

namespace {

/// The student herself, or the one on a style card.
i64 CharacterOf(const IMemoryDB& db, const ReceivedThing& thing, bool generateIfLimitBreakItem) {
  if (thing.Type == ThingTypes::Character) return *thing.Id;
  // Zero stands for nobody: the thing is neither a student nor an item, or it is an item and the
  // caller doesn't want style cards introduced.
  if (thing.Type != ThingTypes::Item || !generateIfLimitBreakItem) return 0;
  return db.CharacterLimitBreakItemsMaster.GetByItemMasterId[*thing.Id].First()->CharacterMasterId;
}

GachaAnimationBioArgs BioOf(const CharacterMaster& character) {
  using enum ProfileRowTypes;
  // Name comes from the base record and SecondName from the character's own.
  auto student = character.CharacterBaseMasterId.Find();
  bool isSsr = character.DefaultRarity == CharacterRarities::Ssr;
  return {
      .Rarity = character.DefaultRarity,
      .Name = student->Name,
      .SecondName = character.Name,
      .TeamLogoAssetId = student->CharacterTeamMasterId->LogoAssetId,
      .Rows = {{School, "", student->CharacterSchoolMasterId->Name},
               {Attribute, EnumToAssetId::From(character.Attribute),
                TextDefinition::CharacterAttribute(character.Attribute)},
               {CharacterType, EnumToAssetId::From(character.Type), TextDefinition::CharacterType(character.Type)},
               {Role, EnumToAssetId::From(character.RoleType), TextDefinition::CharacterRole(character.RoleType)},
               {Position, "", TextDefinition::CharacterPositionType(character.PositionType)}},
      .SpineAssetId = isSsr ? std::string(character.AssetId) : StandAssetIdOf(character),
  };
}

IconArgs StyleCardOf(const ItemRetrieveDetailsResult& item) {
  return {.MainArgs = IconItemArgs{.MasterId = item.ItemMasterId,
                                   .ItemRarity = item.Rarity,
                                   .AssetId = item.AssetId,
                                   .ItemCategory = item.Category,
                                   .CharacterAttribute = item.Attribute,
                                   .ShowDecorationOnly = true}};
}

}  // namespace

Task<std::optional<GachaBioResult>> GachaService::GenerateBio(one<ReceivedThing> thing, GachaBackground background,
                                                              bool generateIfLimitBreakItem, bool preload) {
  auto id = CharacterOf(db, *thing, generateIfLimitBreakItem);
  if (id == 0) co_return {};
  auto character = db.CharactersMaster[id];
  auto rarity = character->DefaultRarity;
  bool isSsr = rarity == CharacterRarities::Ssr;
  // Only these three rarities have an introduction; another one is reported as missing data and
  // yields nothing.
  if (!isSsr && rarity != CharacterRarities::Sr && rarity != CharacterRarities::R) {
    TellMissing("character " + std::to_string(id) + " who can be introduced");
    co_return {};
  }

  GachaBioResult result{.Bio = BioOf(*character), .CharacterMaster = character};
  // Only an SSR gets an intro. Its names are copied from the Bio filled just above, and the
  // background is moved because nothing reads it later.
  if (isSsr) result.BioIntro = {result.Bio.Name, result.Bio.SecondName, character->AssetId, std::move(background)};
  if (thing->Type == ThingTypes::Item) {
    result.StyleCardCount = thing->Quantity;
    result.Bio.StyleCardAcquirement = {thing->Quantity, StyleCardOf(items.RetrieveDetailsByMasterId(*thing->Id))};
  } else {
    // Marks a student who came as herself; style cards carry their quantity instead.
    result.Bio.IsNew = true;
  }

  // Forget lets the loading run on while the bio is returned at once.
  if (preload) PreloadFigures(figures, result.Bio, result.BioIntro).Forget();
  co_return result;
}
