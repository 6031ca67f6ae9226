/*
 * Puts the escaped name of the first stored user wherever a text holds the placeholder.
 */
#include "game_ui/services/scenario_service.h"

#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"

std::string ScenarioService::ReplaceUsernamePlaceholder(std::string text) const {
  ReplaceAll(text, UsernamePlaceholder, db.Users.First()->Name.Escaped());
  return text;
}
