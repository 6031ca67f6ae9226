#pragma once

#include "api/records/by_name.h"
#include "ui_framework/open.h"

class Scope;

ENUMERATION(CharacterIllustViewerCategoryTypes, None, Standing, Style)
ENUMERATION(StandingViewCategoryTypes, None, Voice, Emotion)

/// One style of a student, as large as the screen, with all that she can say.
struct CharacterIllustViewerArgs {
  static constexpr auto Page = "GameUi/CharacterIllustViewer";
  i64 CharacterMasterId{};
  // Where the player is: she stands there, beside what she can say.
  CharacterIllustViewerCategoryTypes Category = CharacterIllustViewerCategoryTypes::Standing;
  StandingViewCategoryTypes List = StandingViewCategoryTypes::Voice;
  FIELDS(CharacterMasterId)
};

void RegisterIllustViewer(Scope& root);
