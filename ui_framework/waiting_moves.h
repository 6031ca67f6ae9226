#pragma once

/// The player leaves the game: no move that still waits for its turn begins any more, and no window comes but those that
/// tell why.
void DropWaitingMoves();
int TimesDropped();
