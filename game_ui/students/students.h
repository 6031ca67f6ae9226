#pragma once

#include <vector>

#include "api/records/record.h"
#include "ui_framework/open.h"

class Scope;

/// The students of the game, team by team.
struct CharacterPortalArgs {
  static constexpr auto Page = "GameUi/CharacterPortal";
  i64 SelectedTeamMasterId{};  // 0: the first
  opt<std::vector<i64>> FilteredCharacterBaseMasterIds{};  // nobody else is shown
  std::string BackgroundAssetKey{};                        // in place of the usual one
};
/// One student, and those to whom the player can turn from there.
struct CharacterProfileArgs {
  static constexpr auto Page = "GameUi/CharacterProfile";
  i64 CharacterBaseMasterId{};
  std::vector<i64> OrderedIds{};
};

void RegisterStudents(Scope& root);
