#pragma once

#include "api/records/item.h"
#include "api/records/record.h"

class Scope;

/// Asks how often something is to be exchanged, and exchanges it. Closes with what the player has received: with nothing
/// when they turned back.
struct ExchangeConfirmationWindowArgs {
  static constexpr auto Window = "GameUi/ExchangeConfirmationWindow";
  struct Result {
    bool LeadsToShop = false;
    list<one<ReceivedThing>> ReceivedThings;
  };
  i64 ExchangeThingMasterId{};
  FIELDS(ExchangeThingMasterId)
};

void RegisterExchangeConfirmation(Scope& root);
