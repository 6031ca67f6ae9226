#pragma once

#include <limits>
#include <memory>

#include "engine/element.h"

/// Whether a window takes presses: from the moment in which it stands until it has been answered, so that nobody buys
/// by a second press, or before having read what it tells. While its template says `isComing`, nobody can read it yet.
struct TakesPresses : Component {
  static constexpr double Never = std::numeric_limits<double>::infinity();
  double From = Never;             // by the loop's time, once the window stands
  bool HasTaken = false;           // since the window has come: the player has read what it tells
  std::weak_ptr<const void> Last;  // lives until it has been answered
};

/// Whether the player has pressed something a moment ago, and waits for what comes of it.
bool HasJustPressed();

/// While somebody holds this, the player is on the way to a page, which it names as soon as that comes into view. Nothing
/// else takes presses but windows: what opens from the page that is being left would stand over the next one. The button
/// that led away may have been on a window, so that no handler of the page itself keeps others from it.
std::shared_ptr<Element> OnTheWay();
/// Whether something is still to come.
bool IsOnTheWay();
