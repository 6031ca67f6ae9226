#include "game_ui/services/missing_data.h"

#include <set>
#include <string>

#include <fmt/format.h>

#include "base/log.h"

void TellMissing(std::string_view row) {
  static std::set<std::string, std::less<>> told;
  if (told.emplace(row).second) Log::Warning(fmt::format("The game's data have no {}", row));
}
