/*
 * Resolves a key to a background: text that opens with a brace is read as a description, any other
 * content makes the key itself the picture, and an empty or failed read gives the fallback.
 */
#include "assets/figures/functional_background.h"

#include "assets/authored_files.h"
#include "base/convert.h"
#include "base/json.h"
#include "engine/asset_files.h"

Task<FunctionalBackground> LoadFunctionalBackground(std::string key, std::string otherwise) {
  std::string file;
  try {
    file = co_await AssetFiles::Read(key);
  } catch (const Cancelled&) {
    // Cancelling must reach the caller and not pass for a missing file.
    throw;
  } catch (const std::exception& failure) {
    ComplainOfAuthored(key, failure.what());
  }
  if (!file.starts_with('{')) co_return {.Picture = file.empty() ? otherwise : key};
  auto description = ReadJson(file);
  if (!description) {
    ComplainOfAuthored(key, description.error());
    co_return {.Picture = otherwise};
  }
  FunctionalBackground background;
  FromValue(*description, background);
  co_return background;
}
