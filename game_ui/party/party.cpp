/*
 * Supplies the header for pages that change parties, and registers the strength, window and writer
 * objects as singles, together with the window for filling a party.
 */
#include "game_ui/party/party.h"

#include "base/container.h"
#include "game_ui/party/auto_party.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/party/party_windows.h"
#include "game_ui/party/party_writer.h"

HeaderArgs FormationHeader() {
  using enum HeaderFlags;
  return {
      .EnableFlags = Title | Money | Gem | Menu, .TitleText = "編成", .GameGuideType = GameGuideTypes::FormationBonus};
}

void RegisterParty(Scope& root) {
  root.Single<PartyStrength>();
  root.Single<PartyWindows>();
  root.Single<PartyWriter>();
  RegisterAutoParty(root);
}
