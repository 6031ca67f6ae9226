#pragma once

#include "base/instant.h"
#include "game_ui/party/party_icons.h"

class IMemoryDB;

/// Those whom the maze favours just now, with a sash on those whom the player has.
BonusCharacterArgs RecommendedStudents(const IMemoryDB& db, i64 maze, Instant now);
