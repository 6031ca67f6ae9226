#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/character.h"
#include "game_ui/gacha_draw/bio.h"
#include "game_ui/gacha_draw/gacha_background.h"

/// A rare card that first looks like a common one.
struct Promotion {
  CharacterRarities From{};
  int LumoBalloon{};  // what Lumo says to it
};

/// A student whom a draw has brought: herself, or style cards of one whom the player had already.
struct DrawnStudent {
  i64 CharacterMasterId{};
  CharacterAttributes Attribute{};
  CharacterRarities Rarity{};  // R, Sr or Ssr
  std::string CharacterAssetId;
  opt<i32> StyleCardCount;
  GachaAnimationBioArgs Bio;
  std::optional<BioIntroArgs> BioIntro;
  std::string StandSpineAssetId, TalkBackgroundAssetId;  // for her call
  std::optional<::Promotion> Promotion;

  bool IsNew() const { return !StyleCardCount; }
};

enum class LuckOutcomeTypes { Miss, HasSsr, HasNewSsr, HasNewPickUp };

/// What a draw has brought, as it will be shown.
struct DrawResult {
  std::vector<DrawnStudent> Characters;
  std::string PointPicture;
  i64 BeforePoint{}, AfterPoint{};
  GachaBackground ReactiveBackground;
  GachaBackgroundViewModel Background;  // while cards are seen
  std::vector<i64> PickUpCharacterMasterIds;
  std::vector<i32> SsrOnlyPrizeCounts;  // the places of those cards that could be nothing else, from 1
  std::string BackText = "ガチャTOPへ", RollText = "もう一度引く";  // buttons below the result; none without a text

  bool IsPickUp(const DrawnStudent& student) const;
  LuckOutcomeTypes LuckOutcome() const;
  /// The first of the featured students that came, whether the player had her already or not.
  const DrawnStudent* TryGetPickUpNewSsrCharacter() const;
};
