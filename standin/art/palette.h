/*
 * Gives the art code one set of named, opaque colours as compile-time constants, each made by Hex
 * from a single number. Being inline constexpr, they can sit in a header that several sources
 * include and can feed other constant tables, without any start-up order between files.
 */
#pragma once

#include <QColor>

/// All colours of the sample world. Shades and lights of them are mixed in brush.h, so that everything stands in the
/// same soft daylight.
namespace art::palette {

// Takes the red, green and blue bytes from high to low and ignores bits above the lowest 24:
// 0xffc23e gives 255, 194 and 62, with full alpha.
constexpr QColor Hex(unsigned rgb) {
  return QColor(static_cast<int>(rgb >> 16 & 255), static_cast<int>(rgb >> 8 & 255), static_cast<int>(rgb & 255));
}

inline constexpr QColor White = Hex(0xffffff);
inline constexpr QColor Paper = Hex(0xfffaf0);
inline constexpr QColor Cloud = Hex(0xeef4fb);
inline constexpr QColor Mist = Hex(0xc9d6e8);
inline constexpr QColor Slate = Hex(0x7f8fae);
inline constexpr QColor Ink = Hex(0x34406a);
inline constexpr QColor Night = Hex(0x1d2450);

inline constexpr QColor Sky = Hex(0x5fbdf7);
inline constexpr QColor Azure = Hex(0x2a8cf0);
inline constexpr QColor Sea = Hex(0x2fb8c9);
inline constexpr QColor Mint = Hex(0x6fdcb8);
inline constexpr QColor Leaf = Hex(0x63c168);
inline constexpr QColor Lemon = Hex(0xffe27a);
inline constexpr QColor Sun = Hex(0xffc23e);
inline constexpr QColor Orange = Hex(0xff9248);
inline constexpr QColor Coral = Hex(0xff7a7a);
inline constexpr QColor Rose = Hex(0xff6fa3);
inline constexpr QColor Blossom = Hex(0xffc3d8);
inline constexpr QColor Lilac = Hex(0xb79bf2);
inline constexpr QColor Violet = Hex(0x7d63e0);
inline constexpr QColor Wood = Hex(0xd9a066);

inline constexpr QColor Bronze = Hex(0xe0a272);
inline constexpr QColor Silver = Hex(0xb9c7dd);
inline constexpr QColor Gold = Hex(0xffcf4a);

}  // namespace art::palette
