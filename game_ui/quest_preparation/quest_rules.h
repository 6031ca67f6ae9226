#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game_ui/icons/icon_args.h"
#include "game_ui/party/slots.h"

class IIconArgsFromThing;
class IMemoryDB;
struct LocationMaster;
struct QuestMaster;

/// Somebody whom a quest lends, at her place.
struct LentMember {
  PartyMember Member;
  int Slot{};
};
/// Puts those whom the quest lends into the party, and those whom another one lent out of it. Whoever is one too many
/// leaves, from the last place on. Answers whether the party has changed.
bool PlaceLentMembers(CharacterSlots& slots, const std::vector<LentMember>& lent);
/// Fills up the party with those of another one who aren't in it yet, at their places where these are free.
void FillUp(CharacterSlots& slots, const CharacterSlots& reserve);

/// The map on which the quest stands.
one<LocationMaster> LocationOf(const IMemoryDB& db, const QuestMaster& quest);
/// "ノーマルルート 放課後の号外"
std::string NameOf(const IMemoryDB& db, const QuestMaster& quest);
/// How often the quest can be tried today. Some can be tried as often as the player likes, and have no number.
opt<i32> TriesLeft(const IMemoryDB& db, const QuestMaster& quest);
/// What the first victory brings, then what every victory brings.
std::vector<IconArgs> RewardIcons(const IMemoryDB& db, const QuestMaster& quest, const IIconArgsFromThing& icons);
