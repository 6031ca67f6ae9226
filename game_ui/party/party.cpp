#include "game_ui/party/party.h"

#include "base/container.h"
#include "game_ui/party/party_parts.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/party/party_windows.h"
#include "game_ui/party/party_writer.h"

void RegisterParty(Scope& root) {
  root.Single<PartyStrength>();
  root.Single<PartyWindows>();
  root.Single<PartyWriter>();
  RegisterOrganization(root);
  RegisterOrganizationList(root);
  RegisterPartyBonus(root);
}
