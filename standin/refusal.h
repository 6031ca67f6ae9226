#pragma once

#include <string>

namespace standin {

/// The server does not do this; the player is told why. Whatever was changed before is taken back.
struct Refusal {
  std::string Code, Message;
  std::string Details{};  // for the client's log
};

/// A row that the player must have, or that the game must know.
template <class Row>
Row Known(Row row) {
  if (!row) throw Refusal{"unknown", "データが見つかりません。"};
  return row;
}

}  // namespace standin
