#pragma once

class Scope;

/// Makes the rules of the game known to all that ask for them through their constructors.
void RegisterServices(Scope& root);
