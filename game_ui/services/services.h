#pragma once

class Scope;

/// Makes the rules of the game known to all that need them.
void RegisterServices(Scope& root);
