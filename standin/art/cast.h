#pragma once

#include <QColor>
#include <span>
#include <string_view>

/// Who lives in the sample world, and what each one looks like.
namespace art {

struct School {
  int id;
  const char *name, *english, *glyph;
  QColor color, accent;
};

struct Team {
  int id;
  const char *name, *english, *glyph;
  QColor color, accent;
};

enum class Fringe { Parted, Straight, Swept, Curtain, Tousled, Short, Spiky };
enum class BackHair { Bob, Short, Long, Wavy, Ponytail, TwinTails, Braid, Bun };
enum class Extra { None, Clip, Ribbon, Glasses, Headphones, Hairband, Flower, Star };
enum class Top { Blazer, Cardigan, Vest, Hoodie, Tracksuit };
enum class Bottom { Skirt, Trousers };

struct Student {
  const char *id, *name, *english;
  int school, team;
  const char* attribute;
  QColor skin, hair, tip, eyes;
  Fringe fringe;
  BackHair back;
  Extra extra;
  Top top;
  QColor cloth, accent;  // the accent is for tie, ribbon, stripes and zip
  Bottom bottom;
  QColor lower, socks, shoes;
  bool boy;
  const char* place;  // the scene behind the portrait
};

std::span<const School> Schools();
std::span<const Team> Teams();
std::span<const Student> Students();
const Student& StudentOf(std::string_view id);

}  // namespace art
