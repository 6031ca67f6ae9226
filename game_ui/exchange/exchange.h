/*
 * Holds what the exchange page is opened with, and a shortcut for opening it at a type.
 */
#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

/// What the player has is exchanged for other things.
struct ExchangeArgs {
  static constexpr auto Page = "GameUi/Exchange";
  bool IsEventExclusive = false;
  opt<i64> FirstExchangeMasterId{};
  opt<ExchangeTypes> FirstExchangeType{};
  FIELDS(IsEventExclusive, FirstExchangeMasterId, FirstExchangeType)
};
// No id is given, so the type alone picks the tab.
inline std::shared_ptr<ExchangeArgs> ExchangeFor(ExchangeTypes type) {
  return std::make_shared<ExchangeArgs>(type == ExchangeTypes::Event, std::nullopt, type);
}
