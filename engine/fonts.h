#pragma once

/// Makes the game's own type face the one of every text and input field, and its icon face known as "Game Icons".
void UseGameFonts();
