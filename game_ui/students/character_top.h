#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/signal.h"
#include "game_ui/sorting/list_tools.h"
#include "ui_framework/open.h"

class Scope;
struct JumpViewModel;

/// The players' own students.
struct CharacterListArgs {
  static constexpr auto Page = "GameUi/CharacterList";
  bool ShowAffection{}, OnlyLimitBreakable{};
  opt<i64> CharacterBaseMasterId{};  // all styles of this student, and not only the player's own
  bool DisableFilter{};              // for the tutorial: newest first, whatever the player has chosen
  ListTools Tools{};
  FIELDS(ShowAffection, OnlyLimitBreakable, CharacterBaseMasterId, DisableFilter)
};
/// How close a student is to the player, and those that the player can turn to from there.
struct AffectionArgs {
  static constexpr auto Page = "GameUi/Affection";
  i64 CharacterId{};
  std::vector<i64> OrderedCharacterIds{};
  FIELDS(CharacterId, OrderedCharacterIds)
};
/// What can be done for students.
struct CharacterTopArgs {
  static constexpr auto Window = "GameUi/CharacterTopWindow";
  opt<JumpTypes> JumpFrom{};
  i32 ReturnQuantity{};
  Property<JumpViewModel>* ReactiveJumpModel{};
  FIELDS(JumpFrom, ReturnQuantity)
};
/// The students of the game, team by team.
struct CharacterPortalArgs {
  static constexpr auto Page = "GameUi/CharacterPortal";
  i64 SelectedTeamMasterId{};                              // 0: the first
  opt<std::vector<i64>> FilteredCharacterBaseMasterIds{};  // nobody else is shown
  std::string BackgroundAssetKey{};                        // in place of the usual one
  FIELDS(SelectedTeamMasterId, FilteredCharacterBaseMasterIds, BackgroundAssetKey)
};
/// One student, and those to whom the player can turn from there.
struct CharacterProfileArgs {
  static constexpr auto Page = "GameUi/CharacterProfile";
  i64 CharacterBaseMasterId{};
  std::vector<i64> OrderedIds{};
  FIELDS(CharacterBaseMasterId, OrderedIds)
};

void RegisterStudents(Scope& root);
