#pragma once

/// The player leaves the game: no move that still waits for its turn begins any more.
void DropWaitingMoves();
