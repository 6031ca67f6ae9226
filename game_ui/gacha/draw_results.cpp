#include "game_ui/gacha/draw_results.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/flows/gacha_service.h"
#include "game_ui/gacha_draw/gacha_background.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/missing_data.h"

constexpr i32 MostCards = 100;  // no draw of the game comes near this

ProbabilityInfo GenerateProbabilityInfo(const GachaLineup& lineup) {
  auto boxes = lineup.Boxes;
  std::ranges::stable_sort(boxes, {}, [](auto& box) { return box->PrizeCount; });
  ProbabilityInfo info;
  i32 place = 0;
  for (auto& box : boxes) {
    for (auto& thing : box->PickupThingProbabilities) {
      if (thing->ThingType == ThingTypes::Character) info.PickUpCharacterMasterIds.push_back(thing->ThingId);
    }
    auto& rates = box->RarityProbabilities;
    bool onlySsr = rates && rates->size() == 1 && rates->begin()->first == GachaRarities::Ssr;
    for (i32 prize = 0; prize < std::min(box->PrizeCount, MostCards); ++prize) {
      ++place;
      if (onlySsr) info.SsrOnlyPrizeCounts.push_back(place);
    }
  }
  auto& ids = info.PickUpCharacterMasterIds;
  std::ranges::sort(ids);
  ids.erase(std::ranges::unique(ids).begin(), ids.end());
  return info;
}

Task<DrawResult> DrawResults::Of(const GachaDetailMaster& detail, list<one<ReceivedThing>> things,
                                 GachaBackground background) {
  auto info = GenerateProbabilityInfo(*db.GachaLineups.GetByGachaDetailMasterId[detail.Id]);
  DrawResult result{.ReactiveBackground = background,
                    .Background = {.Type = GachaBackgroundTypes::Texture,
                                   .AssetId = AssetIds::AdventureSchoolGateBackground,
                                   .Color = Color{0.6, 0.6, 0.6, 1}},
                    .PickUpCharacterMasterIds = std::move(info.PickUpCharacterMasterIds),
                    .SsrOnlyPrizeCounts = std::move(info.SsrOnlyPrizeCounts)};
  std::vector<Task<std::optional<DrawnStudent>>> students;
  for (auto& thing : things) students.push_back(StudentOf(thing, background));
  for (auto& pending : students) {
    if (auto student = co_await std::move(pending)) result.Characters.push_back(std::move(*student));
  }
  co_return result;
}

/// The student whom a thing brings. Things of other kinds, which no gacha should give, bring nobody.
Task<std::optional<DrawnStudent>> DrawResults::StudentOf(one<ReceivedThing> thing, GachaBackground background) {
  auto bio = co_await gacha.GenerateBio(thing, std::move(background), true, false);
  if (!bio) {
    TellMissing("student of a drawn thing of type " + std::to_string(static_cast<int>(thing->Type)));
    co_return {};
  }
  auto& master = *bio->CharacterMaster;
  co_return DrawnStudent{.CharacterMasterId = master.Id,
                         .Attribute = master.Attribute,
                         .Rarity = master.DefaultRarity,
                         .CharacterAssetId = master.AssetId,
                         .StyleCardCount = bio->StyleCardCount,
                         .Bio = std::move(bio->Bio),
                         .BioIntro = std::move(bio->BioIntro),
                         .StandSpineAssetId = StandAssetIdOf(master),
                         .TalkBackgroundAssetId = master.GachaBackgroundAssetId};
}
