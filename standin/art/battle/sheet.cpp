/*
 * Paints white pictures into a grid of square cells, one for each Piece, and points emitters at
 * them. PaintSheet moves the origin to the middle of a cell and lets PaintPiece draw around it. Of
 * reaches the same cell by the same arithmetic, from the number of the Piece. So the order of the
 * Piece values, PieceSize and PiecesInRow bind both sides: after a change to them the sheet must
 * be painted again.
 */
#include "standin/art/battle/sheet.h"

#include <cmath>
#include <numbers>

#include "standin/art/brush.h"
#include "standin/art/glyphs.h"
#include "standin/art/palette.h"

namespace art {

namespace {

constexpr QColor White = palette::White;

/// A sign with a soft shine around it.
void Sign(QPainter& p, const QPainterPath& shape) {
  Soft(p, shape, Clear(White, 0.5), 10);
  Fill(p, shape, White);
}

// Nothing clips a piece to its cell, so what reaches more than 128 from the origin lands in the
// next one. The painter may be left scaled, as Piece::Circle does, because At in PaintSheet
// restores it.
void PaintPiece(QPainter& p, Piece piece) {
  switch (piece) {
    case Piece::Light: return Glow(p, {}, 124, White);
    case Piece::Spark: {
      const auto streak = Stroke({{-118, 0}, {20, 0}, {112, 0}}, 20, 0.9, 0.12);
      Soft(p, streak, Clear(White, 0.7), 8);
      return Fill(p, streak, White);
    }
    case Piece::Ring: {
      const auto ring = Circle({}, 112) - Circle({}, 100);
      // The shade comes from a broader ring than the one filled, so the shine leans inwards.
      Soft(p, Circle({}, 112) - Circle({}, 82), Clear(White, 0.55), 9);
      return Fill(p, ring, White);
    }
    case Piece::Slash: {
      // Between two arcs that meet at both ends; the rear end fades.
      QPainterPath blade;
      blade.moveTo(-112, 52);
      blade.cubicTo({-70, -78}, {48, -118}, {116, -26});
      blade.cubicTo({48, -66}, {-46, -32}, {-112, 52});
      Soft(p, blade, Clear(White, 0.6), 9);
      Fill(
          p, blade,
          Across({-112, 40}, {116, -26}, {{0, Clear(White, 0)}, {0.35, Clear(White, 0.75)}, {0.7, White}, {1, White}}));
      return;
    }
    case Piece::Impact: {
      QPainterPath star;
      constexpr int Rays = 11;
      for (int i = 0; i < Rays * 2; ++i) {
        // Even corners are tips, 74 to 122 out; odd ones are valleys, 26 to 34 out. An angle
        // strays by less than a third of a step, so the corners stay in order and the outline
        // never crosses itself.
        const double reach = i % 2 ? 26 + 8 * Chance(11, i) : 74 + 48 * Chance(12, i);
        const double angle = (i + 0.3 * Chance(13, i)) * std::numbers::pi / Rays;
        const QPointF place(std::cos(angle) * reach, std::sin(angle) * reach);
        i == 0 ? star.moveTo(place) : star.lineTo(place);
      }
      star.closeSubpath();
      Soft(p, star, Clear(White, 0.7), 9);
      return Fill(p, star, White);
    }
    case Piece::Puff: {
      QPainterPath cloud;
      // The circles are united rather than just added to one path, where the odd-even rule would
      // punch holes wherever two overlap.
      for (auto [x, y, radius] : {std::tuple{-46.0, 14.0, 48.0},
                                  {0.0, -26.0, 58.0},
                                  {50.0, 8.0, 46.0},
                                  {4.0, 34.0, 52.0},
                                  {-20.0, -4.0, 60.0}})
        cloud |= Circle({x, y}, radius);
      Soft(p, cloud, Clear(White, 0.6), 7);
      Fill(p, cloud,
           Across({0, -84}, {0, 88}, {{0, White}, {0.55, Clear(White, 0.95)}, {1, Clear(Shaded(White, 0.4), 0.9)}}));
      return;
    }
    case Piece::Chip: return Sign(p, Shape({{-70, 30, true}, {10, -76, true}, {76, 22, true}, {-6, 52, true}}));
    case Piece::Star: return Sign(p, art::Star({}, 106, 5, 0.5, 0.25));
    case Piece::Note: return Sign(p, Glyph("note", {}, 208));
    case Piece::Ink: {
      auto blot = Circle({}, 54);
      for (int i = 0; i < 9; ++i) {
        const double angle = i * 0.7 + Chance(21, i), reach = 62 + 40 * Chance(22, i);
        // Drops stay inside the cell: at most 102 out with a radius of 22 makes 124.
        blot |= Circle({std::cos(angle) * reach, std::sin(angle) * reach}, 8 + 14 * Chance(23, i));
        blot |= Stroke({{0, 0}, {std::cos(angle) * reach, std::sin(angle) * reach}}, 24, 0, 0.5);
      }
      return Sign(p, blot);
    }
    case Piece::Gust: {
      for (auto [y, from, to, width] :
           {std::tuple{-34.0, -104.0, 60.0, 13.0}, {0.0, -70.0, 106.0, 17.0}, {36.0, -110.0, 34.0, 11.0}})
        Sign(p, Stroke({{from, y + 8}, {(from + to) / 2, y - 10}, {to, y}}, width, 0.7, 0.2));
      return;
    }
    case Piece::Heart: return Sign(p, Heart({0, 4}, 196));
    case Piece::Arrow:
      return Sign(p, Even({{0, -106, true}, {88, -8, true}, {36, -8, true}, {30, 104, true}, {0, 104}}));
    case Piece::Crystal: return Sign(p, Glyph("snow", {}, 212));
    case Piece::Circle: {
      // It lies on the ground: half as high as wide.
      p.scale(1, 0.42);
      for (auto [outer, inner] : {std::pair{118.0, 108.0}, {92.0, 88.0}, {50.0, 44.0}})
        Sign(p, Circle({}, outer) - Circle({}, inner));
      // Each third mark is a bar from 52 to 92, joining the inner ring to the middle one; the
      // others fill 96 to 106, between the middle ring and the outer.
      for (int i = 0; i < 12; ++i)
        At(p, {}, i * 30, 1, [&] { Fill(p, Rounded({i % 3 ? 96.0 : 52.0, -3, i % 3 ? 10.0 : 40.0, 6}, 3), White); });
      return;
    }
    case Piece::Shield: {
      const auto outer = Polygon({}, 112, 6, 0.14, 30), inner = Polygon({}, 98, 6, 0.14, 30);
      Fill(
          p, outer,
          Across({-90, -110}, {90, 110}, {{0, Clear(White, 0.55)}, {0.5, Clear(White, 0.16)}, {1, Clear(White, 0.4)}}));
      Soft(p, outer - inner, Clear(White, 0.8), 6);
      Fill(p, outer - inner, White);
      Inside(p, inner, [&] {
        // Odd rows move right by half a column. In row -1 the remainder is -1, which still counts
        // as true.
        for (int x = -2; x <= 2; ++x)
          for (int y = -2; y <= 2; ++y)
            Rim(p, Polygon({x * 56.0 + (y % 2 ? 28 : 0), y * 48.0}, 30, 6, 0.1, 30), Clear(White, 0.3), 3);
      });
      return;
    }
    case Piece::Petal: {
      const auto petal =
          Shape({{0, 104, true}, {-58, 34}, {-64, -40}, {-26, -96}, {0, -74, true}, {26, -96}, {64, -40}, {58, 34}});
      Sign(p, petal);
      return Fill(p, Stroke({{0, 80}, {4, 10}, {0, -50}}, 9, 0.5, 0.6), Clear(Shaded(White, 0.6), 0.35));
    }
    // A new Piece without a case ends here and leaves its cell empty.
    default: return;
  }
}

}  // namespace

// Seventeen pieces, eight to a row, take three rows, so the canvas must be at least 2048 by 768.
// Ink, number 9, is centred on (384, 384).
void PaintSheet(QPainter& p) {
  for (int i = 0; i < static_cast<int>(Piece::Count); ++i)
    At(p, {(i % PiecesInRow + 0.5) * PieceSize, (i / PiecesInRow + 0.5) * PieceSize}, 0, 1,
       [&] { PaintPiece(p, static_cast<Piece>(i)); });
}

// Only the picture and the region are replaced; the rest of the plan passes through. Ink gets the
// cell whose corner is (256, 256).
EmitterPlan Of(Piece piece, EmitterPlan plan) {
  const int i = static_cast<int>(piece);
  plan.Picture = BattleSheet;
  plan.Region = {static_cast<double>(i % PiecesInRow * PieceSize), static_cast<double>(i / PiecesInRow * PieceSize),
                 PieceSize, PieceSize};
  return plan;
}

}  // namespace art
