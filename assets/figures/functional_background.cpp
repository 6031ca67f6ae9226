#include "assets/figures/functional_background.h"

#include "assets/authored_files.h"
#include "base/json.h"
#include "engine/asset_files.h"

namespace {

Vec2 PointFrom(const Value& authored) { return {authored[0].AsNumber(), authored[1].AsNumber()}; }

}  // namespace

Task<FunctionalBackground> LoadFunctionalBackground(std::string key, std::string otherwise) {
  auto file = co_await AssetFiles::Read(key);
  if (!file.starts_with('{')) co_return {.Picture = file.empty() ? otherwise : key};
  auto description = ReadJson(file);
  if (!description) {
    ComplainOfAuthored(key, description.error());
    co_return {.Picture = otherwise};
  }
  FunctionalBackground background{.Picture = (*description)["picture"].AsText()};
  for (auto& point : (*description)["LocatorPoints"].Items()) {
    background.LocatorPoints.push_back(
        {point["Id"].AsWhole(), PointFrom(point["LocalPosition"]), PointFrom(point["LocalControlPosition"])});
  }
  co_return background;
}
