#include "game_ui/maze_status/maze_icons.h"

#include <algorithm>
#include <limits>

#include "api/records/character.h"
#include "api/records/maze_run.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "assets/enum_to_asset_id.h"
#include "base/random.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/party/party_icons.h"

namespace {

constexpr i32 Places = GameConst::PartySlotMaxCount;

list<one<MazeCharacter>> InOrder(const list<one<MazeCharacter>>& characters) {
  auto ordered = characters;
  std::ranges::stable_sort(ordered, {}, [](auto& character) {
    return character->Position ? *character->Position : std::numeric_limits<i32>::max();
  });
  return ordered;
}

MazeMemberView ViewOf(const MazeCharacter& character, IconFrameShapeTypes shape) {
  return {.Icon = IconOfStudent(*ref<CharacterMaster>(character.CharacterMasterId),
                                {.CharacterRarity = character.CharacterRarity, .FrameShapeType = shape}),
          .HpPercent = character.HpPercent};
}

}  // namespace

IconArgs IconOfRelicCategory(RelicCategories category) {
  return {.MainArgs = IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::RelicCategory,
                                        .AssetId = EnumToAssetId::From(category)}};
}
IconArgs IconOfOre(opt<i64> quantity) {
  return {.MainArgs = IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::Ore, .Quantity = quantity}};
}

Task<> OpenOreDetail(IIconDetailNavigator& details) {
  return details.OpenDetailWindow(IconOfOre(),
                                  {.ExtraItem = ExtraItemArgs{.Type = ExtraItemTypes::Ore, .Name = "ザルヴィ鉱"}});
}

std::vector<IconArgs> RelicsByCategory(const list<one<MazeRelic>>& relics) {
  std::vector<std::pair<RelicCategories, int>> counts;
  for (auto& relic : relics) {
    auto known = std::ranges::find(counts, relic->Category, &std::pair<RelicCategories, int>::first);
    if (known == counts.end()) counts.emplace_back(relic->Category, 1);
    else ++known->second;
  }
  std::vector<IconArgs> icons;
  for (auto& [category, count] : counts) {
    auto icon = IconOfRelicCategory(category);
    icon.DisableAutoGenerateParts = true;
    icon.PartsArgs = {{.Type = IconPartTypes::LowerRightText, .Name = "×" + std::to_string(count)}};
    icons.push_back(std::move(icon));
  }
  return icons;
}

std::vector<IconArgs> IconsOf(const list<one<MazeRelic>>& relics) {
  std::vector<IconArgs> icons;
  for (auto& relic : relics) icons.push_back(IconOfRelic(*relic));
  return icons;
}

std::vector<IconArgs> IconsOf(const IMemoryDB& db, const list<one<MazeMemory>>& memories) {
  std::vector<IconArgs> icons;
  for (auto& memory : memories) icons.push_back(IconOfMemory(db, *ref<MemoryMaster>(memory->MemoryMasterId)));
  return icons;
}

std::string OneWhoStands(const list<one<MazeCharacter>>& characters) {
  std::vector<std::string> standing;
  for (auto& character : characters) {
    if (character->HpPercent > 0) standing.push_back(ref<CharacterMaster>(character->CharacterMasterId)->AssetId);
  }
  return standing.empty() ? "" : standing[Random::Index(standing.size())];
}

std::vector<MazeMemberView> FightersOf(const list<one<MazeCharacter>>& characters) {
  std::vector<MazeMemberView> views;
  for (auto& character : InOrder(characters)) {
    if (character->Position && *character->Position <= Places)
      views.push_back(ViewOf(*character, IconFrameShapeTypes::Circle));
  }
  return views;
}

std::vector<MazeMemberView> PlacesOf(const list<one<MazeCharacter>>& characters) {
  std::vector<MazeMemberView> views(Places, {.Icon = {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}}});
  for (auto& character : InOrder(characters)) {
    auto view = ViewOf(*character, IconFrameShapeTypes::None);
    auto place = character->Position ? *character->Position : Places;
    if (place >= 0 && place < Places) views[static_cast<std::size_t>(place)] = std::move(view);
    else views.push_back(std::move(view));
  }
  return views;
}
