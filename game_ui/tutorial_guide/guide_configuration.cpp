#include "game_ui/tutorial_guide/guide_configuration.h"

#include "base/convert.h"
#include "base/json.h"

std::expected<GuideConfiguration, std::string> ReadGuideConfiguration(std::string_view json) {
  auto value = ReadJson(json);
  if (!value) return std::unexpected(value.error());
  if (!value->IsObject()) return std::unexpected("it is no object");
  GuideConfiguration configuration;
  FromValue(*value, configuration);
  return configuration;
}
