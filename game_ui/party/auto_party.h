#pragma once

#include <optional>

#include "game_ui/services/auto_party_service.h"
#include "ui_framework/open.h"

class Scope;

/// Asks what matters most when the game fills a party. Closes with nothing when the player turns back.
///
///   if (auto setting = co_await Open(navigator, AutoPartyWindowArgs{}))
///     slots = strength.MembersOf(autoParty.GenerateParty({.AutoPartyType = *setting, …}), levels);
struct AutoPartyWindowArgs {
  static constexpr auto Window = "GameUi/AutoPartyWindow";
  using Result = opt<AutoPartySettingTypes>;
};

void RegisterAutoParty(Scope& root);
