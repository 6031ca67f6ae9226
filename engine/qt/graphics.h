#pragma once

/// Has the window drawn by whatever can draw all of the game: OpenGL as the device gives it, a newer one for which it has
/// to be asked, or the processor. Before there is a window.
void ChooseGraphics();
