#pragma once

class Scope;

/// Makes the icons of things known to the game.
void RegisterIcons(Scope& root);
