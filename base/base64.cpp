/*
 * Converts between bytes and Base64 in groups of 24 bits, which are three bytes or four digits.
 */
#include "base/base64.h"

#include <cstdint>

static constexpr std::string_view Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::optional<std::string> FromBase64(std::string_view text) {
  if (text.size() % 4) return {};
  std::size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
  std::string bytes;
  std::uint32_t group = 0;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // Padding counts as zero bits; an equals sign elsewhere isn't among the digits and makes the
    // text invalid.
    auto digit = i < text.size() - padding ? Digits.find(text[i]) : 0;
    if (digit == Digits.npos) return {};
    group = group << 6 | static_cast<std::uint32_t>(digit);
    if (i % 4 != 3) continue;
    // Bits of earlier groups may remain above the lowest 24, but the cast to char drops them.
    for (int shift : {16, 8, 0}) bytes += static_cast<char>(group >> shift);
  }
  bytes.resize(bytes.size() - padding);
  return bytes;
}

std::string ToBase64(std::string_view bytes) {
  std::string text;
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    std::uint32_t group = 0;
    for (std::size_t j = 0; j < 3; ++j) group = group << 8 | (i + j < bytes.size() ? std::uint8_t(bytes[i + j]) : 0);
    for (int shift : {18, 12, 6, 0}) text += Digits[group >> shift & 63];
  }
  // One byte leaves two digits to overwrite: "M" becomes "TQAA" and then "TQ==".
  for (std::size_t i = 0; i < (3 - bytes.size() % 3) % 3; ++i) text[text.size() - 1 - i] = '=';
  return text;
}
