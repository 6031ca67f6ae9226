#include "base/player_text.h"

#include <string_view>

#include "base/text_format.h"

namespace {

/// More than the game lets anybody write. A longer text is a forgery, and would take long to draw.
constexpr int MostLetters = 2'000;

/// Controls, marks without width, marks that turn the direction, private signs, broken letters and emoji are not. Beyond
/// the basic plane, the game's type faces have little but the rare characters that some names are written in.
bool IsShown(char32_t c) {
  bool isRareCharacter = c >= 0x20000 && c < 0x40000 && (c & 0xFFFF) < 0xFFFE;
  if (isRareCharacter) return true;
  if (c < 0x20 || (c >= 0x7F && c < 0xA0) || c == 0xAD) return false;
  if ((c >= 0x200B && c <= 0x200F) || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F)) return false;
  if ((c >= 0xD800 && c <= 0xF8FF) || c == 0xFEFF || c >= 0xFFF0) return false;
  return c != U'\uFDD0';
}

}  // namespace

bool PlayerText::IsBlank() const { return Trimmed(Escaped()).empty(); }

std::string PlayerText::Escaped() const {
  auto whole = AsUtf8(written);  // no "<" hides behind half a letter
  std::string out;
  int letters = 0;
  for (std::string_view rest = whole; !rest.empty() && letters < MostLetters; ++letters) {
    auto length = LetterLength(rest[0]);
    if (rest[0] == '<') {
      out += ShownAngle;
    } else if (IsShown(LetterAt(rest))) {
      out += rest.substr(0, length);
    }
    rest.remove_prefix(length);
  }
  return out;
}
