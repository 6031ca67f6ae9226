#pragma once

/// Loads Qt's video player ahead, on another thread. It takes a tenth of a second, for which the first video would hold
/// up the game.
void LoadVideoPlayer();
