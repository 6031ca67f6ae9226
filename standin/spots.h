#pragma once

#include "standin/routes.h"

struct CharacterMaster;

namespace standin {

/// A new student opens the places of their school. They and whoever waited there are out at once.
void ShowUpAtSpots(Call& call, const CharacterMaster& style);
/// Chooses who is out today.
void GoOutAnew(Call& call);
/// The player arranges to meet students in these styles: they come at once, and every day.
void Meet(Call& call, const list<opt<i64>>& styles);

/// Whether the player has read every story of somebody whom they meet in town.
bool KnowsAllFrom(Call& call, i64 spotCharacter);
/// The player has spent time with somebody whom they met in town.
void MeetAtSpot(Call& call, i64 spotCharacter);

}  // namespace standin
