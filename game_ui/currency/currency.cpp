/*
 * Registers the currency windows by handing the scope to each part.
 */
#include "game_ui/currency/currency.h"

#include "game_ui/currency/currency_parts.h"

void RegisterCurrency(Scope& root) {
  RegisterConsumption(root);
  RegisterCoreExchange(root);
  RegisterGemDetails(root);
}
