/*
 * Builds the address of the contact form from the environment's base address, the player's code,
 * the device and the game's version.
 */
#include "game_ui/services/contact_service.h"

#include "api/connection/api_client.h"
#include "api/records/player.h"
#include "api/records/response.h"
#include "api/store/memory_db.h"
#include "app/application_configuration.h"
#include "engine/device.h"

std::string ContactService::GetUrl() const {
  std::string code = db.Users.First()->Code;
  // In the order of the names in the query below; an empty code goes out as 0.
  std::vector<op::Texts> values = {
      {code.empty() ? "0" : code}, {Device::OperatingSystem()}, {Device::Model()}, {configuration.DisplayVersion}};
  return api.Environment()->ContactFormUrl + op::Url("?code&os&machine&version", values);
}
