#include "app/window_aspect.h"

#include <cmath>

WindowRect KeepAspect(WindowRect dragged, SizingEdge edge, int frameWidth, int frameHeight) {
  constexpr float AspectRatio = 1.7777778f;
  float width = static_cast<float>(dragged.Right - frameWidth - dragged.Left);
  float height = static_cast<float>(dragged.Bottom - frameHeight - dragged.Top);
  // Halves go to the even neighbour.
  int fittingHeight = static_cast<int>(std::nearbyint(width / AspectRatio)) + frameHeight;
  int fittingWidth = static_cast<int>(std::nearbyint(AspectRatio * height)) + frameWidth;
  switch (edge) {
    case SizingEdge::Left:
    case SizingEdge::Right:
    case SizingEdge::BottomLeft:
    case SizingEdge::BottomRight: dragged.Bottom = dragged.Top + fittingHeight; break;
    case SizingEdge::Top:
    case SizingEdge::Bottom: dragged.Right = dragged.Left + fittingWidth; break;
    case SizingEdge::TopLeft:
    case SizingEdge::TopRight: dragged.Top = dragged.Bottom - fittingHeight; break;
  }
  return dragged;
}
