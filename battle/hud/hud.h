#pragma once

class Element;
class Scope;

/// Lays the HUD over a battle. It lives as long as `glass`; `scope` is the battle's own.
void MakeHud(const Element& glass, Scope& scope);

/// Makes all known that explains, shows and sums up a battle.
void RegisterHud(Scope& root);
