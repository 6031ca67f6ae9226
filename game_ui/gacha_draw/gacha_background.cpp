/*
 * Translates the description of a gacha background into arguments for the background manager.
 * StageOf tries the sources in a fixed order and falls back on PictureOf, which needs no loading.
 */
#include "game_ui/gacha_draw/gacha_background.h"

#include "assets/keys.h"
#include "assets/text_videos.h"

BackgroundManagerArgs PictureOf(const GachaBackgroundViewModel& background) {
  return {.Type = BackgroundTypes::DirectTexture, .Key = direct::AcquireGachaBackgroundAssetKey(background.AssetId)};
}

Task<std::optional<BackgroundManagerArgs>> StageOf(GachaBackgroundViewModel background, IVideoAssetProvider& films) {
  using enum GachaBackgroundTypes;
  // Comes before the look at Type, so a built-in background wins even where Type is None.
  if (background.BuildInBackgroundType) {
    co_return BackgroundManagerArgs{.Type = BackgroundTypes::BuiltIn, .BuiltInType = *background.BuildInBackgroundType};
  }
  if (background.Type == None) co_return std::nullopt;
  if (background.Type == Texture) {
    co_return BackgroundManagerArgs{.Type = BackgroundTypes::Texture,
                                    .Key = AcquireAdventureBackgroundAssetKey(background.AssetId),
                                    .Tint = background.Color};
  }
  if (background.Type == Video) {
    auto address = co_await films.LoadGachaVideo(background.AssetId);
    // Without an address the code goes on to the picture below, which also serves
    // DirectAssetTexture.
    if (address && !address->empty()) co_return BackgroundManagerArgs{.Type = BackgroundTypes::Video, .Key = *address};
  }
  co_return PictureOf(background);
}
