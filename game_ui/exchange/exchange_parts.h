#pragma once

#include "api/records/item.h"
#include "api/records/record.h"

class Scope;

/// How often is something exchanged? It has been when this closes with things.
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
