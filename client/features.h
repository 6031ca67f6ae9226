#pragma once

class Scope;

/// Every screen and window of the game.
void RegisterFeatures(Scope& root);
