#pragma once

#include <map>
#include <string>

#include "tests/walk/walk.h"

/// Somebody who watches the screen while they play.
struct Watch : Walk {
  /// Lets time pass after a press, frame by frame. Who presses between the end of a page change and what the page has to
  /// tell would never hear of it: nothing leads away in between. Only home
  /// tells again what was cut short, and notices follow the player.
  void LookOn(double seconds);
  /// When all is quiet the page stands as on a calm visit, to which the player comes back from another one.
  void CompareWithCalmVisit();
  /// A window that hangs on the line keeps nobody for long.
  bool IsLineBad = false;

 private:
  /// What can be seen and heard, part by part.
  using Look = std::map<std::string, std::string>;
  Look LookAround();
  std::string PageInFront();
  bool IsQuiet();
  bool LeadsAway(std::string_view way);
};
