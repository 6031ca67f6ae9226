#pragma once

#include <string>
#include <vector>

#include "base/fields.h"
#include "base/player_text.h"
#include "game_ui/circle/circle_rules.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/trophy/trophy_args.h"

struct UserProfile;

/// Somebody in a list of a circle: a member, or a player who may become one.
struct MemberCell {
  std::string UserCode{};
  i64 CircleMemberId{};
  PlayerText Name{};
  i32 Rank{};
  std::string AllCombatPower{}, ContributionPoint{};
  std::string LastPlayed{};
  bool IsLeader = false;
  IconArgs Icon{};
  TrophyArgs Trophy{};
  std::vector<IconArgs> Supports{}, Rewards{};
  // What the leader does with them.
  bool CanAct = true;     // what its button says is possible
  bool IsMember = false;  // already
  bool IsChosen = false;
  FIELDS(UserCode, Name, Rank, AllCombatPower, ContributionPoint, LastPlayed, IsLeader, Icon, Trophy, Supports, Rewards,
         CanAct, IsMember, IsChosen)
};
MemberCell CellOf(const IMemoryDB& db, const CircleMemberResult& member);
MemberCell CellOf(const IMemoryDB& db, const UserProfile& profile);
