#pragma once

class Scope;

/// Makes the pages and windows of memories known to the game.
void RegisterPartyMemory(Scope& root);
