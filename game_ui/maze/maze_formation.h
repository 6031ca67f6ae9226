#pragma once

#include "api/records/maze_run.h"
#include "game_ui/organization/organization.h"

class IMemoryDB;
class IStatusService;

/// How strong a student is who walks the maze.
i64 CombatPowerOf(const PartyFormationCharacter& character, const IMemoryDB& db, const IStatusService& statuses);
/// The page on which those who walk the maze are put in their places anew.
OrganizationArgs FormationOf(const PartyFormationPhaseData& phase, BonusCharacterArgs favoured, const IMemoryDB& db,
                             const IStatusService& statuses);
