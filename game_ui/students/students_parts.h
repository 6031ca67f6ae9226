#pragma once

#include "api/records/record.h"

class IMemoryDB;
class Scope;
struct CharacterMaster;

/// The style whose clothes a student wears: the player's choice, or her own first.
one<CharacterMaster> StyleWornBy(const IMemoryDB& db, i64 characterBaseMasterId);

void RegisterAffection(Scope& root);
void RegisterCharacterList(Scope& root);
void RegisterCharacterPortal(Scope& root);
void RegisterCharacterProfile(Scope& root);
