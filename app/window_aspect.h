#pragma once

/// A window as the desktop knows it while the player drags an edge.
struct WindowRect {
  int Left{}, Top{}, Right{}, Bottom{};
  bool operator==(const WindowRect&) const = default;
};

/// The edge or corner that is dragged, by the numbers of the desktop's sizing message.
enum class SizingEdge {
  Left = 1,
  Right = 2,
  Top = 3,
  TopLeft = 4,
  TopRight = 5,
  Bottom = 6,
  BottomLeft = 7,
  BottomRight = 8
};

/// Keeps the inside of the window at 16:9. The frame is what the window is larger than its inside.
WindowRect KeepAspect(WindowRect dragged, SizingEdge edge, int frameWidth, int frameHeight);
