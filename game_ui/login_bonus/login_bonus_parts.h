#pragma once

class Scope;

// The files of this folder register their own.
void RegisterMonthlyLoginBonus(Scope& root);
void RegisterLoginBonusList(Scope& root);
