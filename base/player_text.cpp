#include "base/player_text.h"

std::string PlayerText::Escaped() const {
  std::string out;
  out.reserve(written.size());
  for (char c : written) {
    if (c == '<') {
      out += ShownAngle;
    } else {
      out += c;
    }
  }
  return out;
}
