#include "base/player_text.h"

namespace {

/// Controls, marks without width, marks that turn the direction, private signs, and all beyond the basic plane, which
/// the game's type faces cannot show.
bool IsShown(char32_t c) {
  if (c < 0x20 || (c >= 0x7F && c < 0xA0) || c == 0xAD) return false;
  if ((c >= 0x200B && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F)) return false;
  if ((c >= 0xD800 && c <= 0xF8FF) || c == 0xFEFF || (c >= 0xFFF0 && c <= 0xFFFB) || c >= 0xFFFE) return false;
  return c != U'\uFDD0';
}

}  // namespace

std::string PlayerText::Escaped() const {
  std::string out;
  out.reserve(written.size());
  for (std::size_t i = 0; i < written.size();) {
    auto first = static_cast<unsigned char>(written[i]);
    std::size_t length = first < 0x80 ? 1 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    char32_t letter = length == 1 ? first : first & (0x7F >> length);
    for (std::size_t k = 1; k < length && i + k < written.size(); ++k) {
      letter = letter << 6 | (static_cast<unsigned char>(written[i + k]) & 0x3F);
    }
    if (letter == U'<') {
      out += ShownAngle;
    } else if (IsShown(letter)) {
      out.append(written, i, length);
    }
    i += length;
  }
  return out;
}
