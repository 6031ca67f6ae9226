#pragma once

#include <map>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "base/fields.h"
#include "base/player_text.h"
#include "standin/rows.h"

namespace standin {

struct CircleMemberNote {
  std::string UserCode;
  std::int64_t Id{};
  FIELDS(UserCode, Id)
};

/// Players who play together. The first member leads.
struct Circle {
  std::string Code, Name, Introduction, Message;
  CircleJoinTypes JoinType{};
  std::int64_t FrameId = 1, IconId = 1;
  std::int32_t RankPoint{}, RewardPoint{};
  std::vector<CircleMemberNote> Members;
  std::vector<std::string> Requests, Invited;  // user codes
  FIELDS(Code, Name, Introduction, Message, JoinType, FrameId, IconId, RankPoint, RewardPoint, Members, Requests,
         Invited)
};

/// All who play on this server.
struct Everyone {
  std::map<std::string, Player> Players;  // by user code
  std::map<std::string, Circle> Circles;  // by circle code

  Player* Find(const std::string& userCode) {
    auto player = Players.find(userCode);
    return player == Players.end() ? nullptr : &player->second;
  }
  Circle* CircleOf(const std::string& userCode) {
    for (auto& [code, circle] : Circles) {
      for (auto& member : circle.Members) {
        if (member.UserCode == userCode) return &circle;
      }
    }
    return nullptr;
  }
};

}  // namespace standin
