#pragma once

#include "game_ui/volunteer/jobs.h"

/// Who shall take a job, while the player decides.
struct Staffing {
  VolunteerSlots Slots;
  std::size_t Editing{};     // the place whose candidates are shown
  std::vector<i64> Working;  // students on other jobs

  bool IsWorking(i64 character) const;
  bool IsElsewhere(i64 character) const;  // in another place of this job
  void Edit(std::size_t place);
  /// Puts a student into the place that is edited, out of any other, and goes on to the next empty one.
  void Choose(i64 character);
  /// Takes a proposal for every place that is used. False when it lacks somebody.
  static bool IsComplete(const VolunteerSlots& slots, const std::array<opt<i64>, 3>& proposal);
  void Fill(const std::array<opt<i64>, 3>& proposal);
  /// The best first.
  std::vector<IconArgs> Candidates(const IMemoryDB& db) const;
};
