#pragma once

/// Makes the game's type face the one of every text and input field. When it is not installed, the log says how to
/// get it, and another face takes its place.
void UseGameFonts();
