/*
 * Holds constant tables that tie the ids of rarities, attributes, skills, roles and character
 * types to colours and signs. Everything is inline constexpr, so the values are fixed at compile
 * time and all sources that include them share one copy. A row's sign is just the name of a glyph,
 * which the compiler can't check: if it isn't in the table of glyphs.cpp, Glyph throws when the
 * picture is painted.
 */
#pragma once

#include <array>
#include <string>
#include <string_view>

#include "standin/art/palette.h"

/// What the game sorts its things by, each with its colours and sign: the same on every picture that shows it.
namespace art {

struct Rarity {
  const char* id;
  const char* letters;
  // Tells apart rows that share letters and colours: "sr" has 0, "sr_plus" has 1 and "lr_plus5"
  // has 5.
  int steps;  // above the plain rarity
  QColor top, middle, bottom;
};

// Each trio runs from top to bottom, in the order in which the rows of Rarities take it up.
inline constexpr auto Plain = std::array{palette::Hex(0xb4d3f2), palette::Hex(0x77a9e0), palette::Hex(0x5584c4)};
inline constexpr auto Golden = std::array{palette::Hex(0xffe9a0), palette::Hex(0xffc13c), palette::Hex(0xf08a2c)};
inline constexpr auto Rainbow = std::array{palette::Hex(0xff8fc0), palette::Hex(0xa98bff), palette::Hex(0x49b6ff)};
inline constexpr auto Royal = std::array{palette::Hex(0xc79bff), palette::Hex(0x8a5cf0), palette::Hex(0x4b3fc4)};
inline constexpr auto Pearl = std::array{palette::Hex(0xff86b0), palette::Hex(0xffbe48), palette::Hex(0x35c9c0)};

// Rows of one rarity repeat the same trio, so a colour is changed in the trio and not here. The
// "lr" steps carry a number in their id, the others end in a bare "_plus".
inline constexpr Rarity Rarities[] = {
    {"r", "R", 0, Plain[0], Plain[1], Plain[2]},           {"r_plus", "R", 1, Plain[0], Plain[1], Plain[2]},
    {"sr", "SR", 0, Golden[0], Golden[1], Golden[2]},      {"sr_plus", "SR", 1, Golden[0], Golden[1], Golden[2]},
    {"ssr", "SSR", 0, Rainbow[0], Rainbow[1], Rainbow[2]}, {"ssr_plus", "SSR", 1, Rainbow[0], Rainbow[1], Rainbow[2]},
    {"ur", "UR", 0, Royal[0], Royal[1], Royal[2]},         {"ur_plus", "UR", 1, Royal[0], Royal[1], Royal[2]},
    {"lr", "LR", 0, Pearl[0], Pearl[1], Pearl[2]},         {"lr_plus1", "LR", 1, Pearl[0], Pearl[1], Pearl[2]},
    {"lr_plus2", "LR", 2, Pearl[0], Pearl[1], Pearl[2]},   {"lr_plus3", "LR", 3, Pearl[0], Pearl[1], Pearl[2]},
    {"lr_plus4", "LR", 4, Pearl[0], Pearl[1], Pearl[2]},   {"lr_plus5", "LR", 5, Pearl[0], Pearl[1], Pearl[2]},
};

struct Kind {
  const char* id;
  const char* glyph;
  QColor color;
};

inline constexpr Kind Attributes[] = {
    {"aggressive", "flame", palette::Hex(0xff6b5e)}, {"smart", "book", palette::Hex(0x3f97f5)},
    {"shy", "moon", palette::Hex(0x9a83ee)},         {"cute", "heart", palette::Hex(0xff7fae)},
    {"comical", "smile", palette::Hex(0xffb52e)},    {"clever", "bulb", palette::Hex(0x3cc48a)},
};
inline constexpr Kind Skills[] = {
    {"attack", "pencil", palette::Hex(0xff7a66)},
    {"support", "up", palette::Hex(0x4aa8f7)},
    {"interference", "swirl", palette::Hex(0x9b7df0)},
    {"recovery", "care", palette::Hex(0x4fcf9c)},
};
// "support" is an id in Skills as well, with another sign and colour, so an id has a meaning only
// within its own table.
inline constexpr Kind Roles[] = {
    {"physicalAttacker", "pencils", palette::Hex(0xff7a66)},
    {"intelligenceAttacker", "wand", palette::Hex(0x8e78f0)},
    {"tank", "shield", palette::Hex(0x4a9af0)},
    {"support", "flag", palette::Hex(0x45c596)},
    {"control", "hourglass", palette::Hex(0xf7a83a)},
};
inline constexpr Kind CharacterTypes[] = {
    {"attacker", "bolt", palette::Hex(0xff8a4a)},
    {"defender", "drop", palette::Hex(0x4aa8f7)},
    {"supporter", "wing", palette::Hex(0x5fcf8f)},
};

}  // namespace art
