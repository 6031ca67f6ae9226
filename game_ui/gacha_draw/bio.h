#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "api/records/character.h"
#include "base/signal.h"
#include "game_ui/icons/icon_args.h"
#include "ui_framework/open.h"

struct GachaBackgroundViewModel;
/// What lies behind the gacha's screen and whatever it shows.
using GachaBackground = std::shared_ptr<Property<GachaBackgroundViewModel>>;

/// The entrance of a student of the highest rarity, before her card.
struct BioIntroArgs {
  std::string Name, SecondName;
  std::string AssetId;
  GachaBackground ReactiveBackground;  // shown again after it, where there is one
};

enum class ProfileRowTypes { School, Attribute, CharacterType, Role, Position };

/// The card that introduces a student.
struct GachaAnimationBioArgs {
  struct ProfileRow {
    ProfileRowTypes Type{};
    std::string AssetId, Text;
  };
  struct StyleCards {
    i64 Count{};
    ::IconArgs IconArgs;
  };
  CharacterRarities Rarity{};  // R, Sr or Ssr: how the card looks
  std::string Name, SecondName;
  bool IsNew = false;
  std::string TeamLogoAssetId;
  std::vector<ProfileRow> Rows;
  std::string SpineAssetId;  // of the figure in a story, for the highest rarity of the one behind screens
  std::optional<StyleCards> StyleCardAcquirement;
};

struct GachaBioResult {
  std::optional<BioIntroArgs> BioIntro;
  GachaAnimationBioArgs Bio;
  one<::CharacterMaster> CharacterMaster;
  opt<i32> StyleCardCount;  // of one that the player had already
};

/// Introduces students one after the other. Each callback is awaited.
struct GachaBioPerformanceWindowArgs {
  static constexpr auto Window = "GameUi/GachaBioPerformanceWindow";
  using Callback = std::function<Task<>()>;
  std::vector<GachaBioResult> BioResults;
  Callback CallbackAtFirst, CallbackAtLast;
  Callback CallbackAtIntroStart, CallbackAtIntroEnd;
  std::function<Task<>(const GachaAnimationBioArgs&)> CallbackAtStart;
  Callback CallbackAtEnd;
  bool BioOnScreen = false;  // without a shade over the screen
  FIELDS(BioOnScreen)
};
inline Task<> OpenGachaBioPerformanceWindow(IGameNavigator& navigator, GachaBioPerformanceWindowArgs args) {
  return Open(navigator, std::move(args));
}
