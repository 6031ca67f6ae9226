#pragma once

#include <string_view>
#include <vector>

#include "api/records/item.h"
#include "api/records/quest.h"

class IMemoryDB;

/// What a victory has brought, with the ribbon that tells whether it was for the first one or comes every time.
struct Spoil {
  one<ReceivedThing> Thing;
  std::string_view Ribbon;  // none for what belongs to neither
};
std::vector<Spoil> SpoilsOf(const IMemoryDB& db, const QuestMaster& quest, const list<one<ReceivedThing>>& received);
