#pragma once

#include <optional>
#include <string>

#include "api/records/record.h"
#include "base/fields.h"

/// How much of something the player has now and will have then: `CurrencyCard { card: row }`.
struct CurrencyCard {
  std::string Label;    // "有償"; may be empty
  std::string Picture;  // a key
  std::string Before, After;
  std::string AfterColor;
  FIELDS(Label, Picture, Before, After, AfterColor)
};

struct CurrencyChange {
  std::string Label, Picture;
  i64 Before{}, After{};
};
/// Numbers are written in full with `disableRoundCount`. Without a colour the change itself gives one.
CurrencyCard CardOf(const CurrencyChange& change, bool disableRoundCount = false,
                    std::optional<std::string> afterColor = {});
