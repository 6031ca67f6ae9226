#pragma once

#include <cstdint>
#include <vector>

/// Triangles that show parts of one picture: what figures and particles are made of.
struct Mesh {
  struct Shade {
    std::uint8_t R = 255, G = 255, B = 255, A = 255;  // premultiplied; without alpha it only adds light
  };
  struct Corner {
    float X, Y;  // canvas units, upwards
    float U, V;  // pixels of the picture, downwards
    Shade Tint;
  };
  std::vector<Corner> Corners;
  std::vector<std::uint16_t> Triangles;  // three corners each

  static constexpr std::size_t MostCorners = 65'536;

  void Clear() {
    Corners.clear();
    Triangles.clear();
  }
};
