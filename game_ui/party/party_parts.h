#pragma once

class Scope;

// Each file with views makes them known.
void RegisterOrganization(Scope& root);
void RegisterOrganizationList(Scope& root);
void RegisterPartyBonus(Scope& root);
