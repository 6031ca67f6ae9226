#pragma once

#include <array>
#include <vector>

#include "game_ui/volunteer/jobs.h"
#include "ui_framework/open.h"

class Scope;

/// Jobs in school and town, for students who have time.
struct VolunteerWindowArgs {
  static constexpr auto Window = "GameUi/VolunteerWindow";
};

/// Who takes a job. Closes with the students by place, or with nothing.
using VolunteerStudents = std::array<opt<i64>, 3>;
struct VolunteerCharacterSelectArgs {
  static constexpr auto Window = "GameUi/VolunteerCharacterSelectWindow";
  using Result = opt<VolunteerStudents>;
  VolunteerJob Job{};
  std::vector<i64> CharacterIdsInWorking{};  // on other jobs
  FIELDS(CharacterIdsInWorking)
};
/// Asks before many jobs begin at once.
struct VolunteerBulkActivityArgs {
  static constexpr auto Window = "GameUi/VolunteerBulkActivityWindow";
  using Result = bool;
  std::vector<VolunteerJob> Jobs{};
};

void RegisterVolunteerCharacterSelection(Scope& root);
