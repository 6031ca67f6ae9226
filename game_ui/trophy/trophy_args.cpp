/*
 * Turns a title's master record into the picture keys and texts that a view needs to draw it. Both
 * Create overloads end in LookOf for a title that can be shown; the one with an empty type first
 * checks that the player holds it.
 */
#include "game_ui/trophy/trophy_args.h"

#include <algorithm>

#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"

namespace {

std::string IllustOf(const TrophyMaster& master) {
  if (!master.IllustrationType) return "";
  auto& id = master.IllustrationAssetId;
  switch (*master.IllustrationType) {
    case TrophyIllustrationTypes::Default: return AcquireTrophyKey(id);
    case TrophyIllustrationTypes::Item: return AcquireItemIconKey(id);
    case TrophyIllustrationTypes::Attribute: return AcquireAttributeTextureKey(std::string_view(id));
    case TrophyIllustrationTypes::Character: return AcquireCharacterSquareIllustAssetKey(id);
  }
  // Reached for a type outside the cases above; the picture is then left empty.
  return "";
}

TrophyArgs LookOf(const TrophyMaster& master) {
  TrophyArgs look{.TrophyMasterId = master.Id,
                  .FlavorText = master.FlavorText,
                  .Illust = IllustOf(master),
                  .IsFace = master.IllustrationType && *master.IllustrationType == TrophyIllustrationTypes::Character};
  // Frame and indicator are optional: without them the keys stay empty and Progress stays 0.
  if (auto frame = master.TrophyFrameMasterId.Find()) look.Frame = AcquireTrophyFrameKey(frame->AssetId);
  if (auto indicator = master.TrophyIndicatorMasterId.Find()) {
    look.StageMark = AcquireTrophyStageKey(indicator->AssetId);
    look.Progress = indicator->Progress;
  }
  return look;
}

}  // namespace

TrophyArgs TrophyArgsFactory::Create(const IMemoryDB& db, opt<i64> trophyMasterId, TrophyEmptyTypes emptyType) {
  if (!trophyMasterId) return {.EmptyType = emptyType};
  bool isHeld =
      std::ranges::any_of(db.Trophies, [&](const auto& trophy) { return trophy->TrophyMasterId == *trophyMasterId; });
  // The id is kept although the title is not held, so the empty state still tells which one is
  // meant.
  if (!isHeld) return {.EmptyType = emptyType, .TrophyMasterId = *trophyMasterId};
  return Create(db, trophyMasterId);
}

TrophyArgs TrophyArgsFactory::Create(const IMemoryDB& db, opt<i64> trophyMasterId) {
  auto master = trophyMasterId ? db.TrophiesMaster[*trophyMasterId] : one<TrophyMaster>();
  // A null master, as when no id was given, becomes the Empty look.
  return master ? LookOf(*master) : TrophyArgs{.EmptyType = TrophyEmptyTypes::Empty};
}
