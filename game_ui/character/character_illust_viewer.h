#pragma once

#include "ui_framework/open.h"

class Scope;

/// One style of a student, as large as the screen, with all that she can say.
struct CharacterIllustViewerArgs {
  static constexpr auto Page = "GameUi/CharacterIllustViewer";
  i64 CharacterMasterId{};
  int Category = 1, List = 1;  // where the player is: she stands there, beside what she can say
  FIELDS(CharacterMasterId)
};

void RegisterIllustViewer(Scope& root);
