#pragma once

class Scope;

/// Makes the pages and windows of parties known to the game, and what they share with those before a battle.
void RegisterParty(Scope& root);
