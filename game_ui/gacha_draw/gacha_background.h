#pragma once

#include <optional>
#include <string>

#include "app/background_manager.h"

class IVideoAssetProvider;

enum class GachaBackgroundTypes { None, Texture, Video, DirectAssetTexture };

/// What lies behind a gacha, and behind a draw.
struct GachaBackgroundViewModel {
  GachaBackgroundTypes Type{};
  std::string AssetId{};
  opt<BuiltInBackgroundTypes> BuildInBackgroundType{};  // in place of the other
  std::optional<::Color> Color{};
};

/// Ready for the stage behind the screen; none where nothing changes. A film is looked for first, and where there is
/// none, the picture of the same name takes its place.
Task<std::optional<BackgroundManagerArgs>> StageOf(GachaBackgroundViewModel background, IVideoAssetProvider& films);
BackgroundManagerArgs PictureOf(const GachaBackgroundViewModel& background);
