/*
 * Turns a change of an amount into the texts and the colour of a card.
 */
#include "game_ui/kit/currency_card.h"

#include "base/text_format.h"
#include "game_ui/kit/ui_color.h"

namespace {

// The order matters: from 5 to -3 is also a decrease, but gives RedRyb since the sign is looked at
// first.
const char* ColorOf(const CurrencyChange& change) {
  if (change.After < 0) return UiColor::RedRyb;
  if (change.After < change.Before) return UiColor::Turquoise;
  if (change.After > change.Before) return UiColor::TropicalOrange;
  return UiColor::Arsenic;
}

}  // namespace

CurrencyCard CardOf(const CurrencyChange& change, bool disableRoundCount, std::optional<std::string> afterColor) {
  return {.Label = change.Label,
          .Picture = change.Picture,
          .Before = ToUiString(change.Before, disableRoundCount),
          .After = ToUiString(change.After, disableRoundCount),
          .AfterColor = afterColor.value_or(ColorOf(change))};
}
