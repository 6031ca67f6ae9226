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
  bool operator==(const CircleMemberNote&) const = default;
};

/// What somebody has done in a circle battle.
struct BattleDeeds {
  double Control{};  // of the first half's ground, as a share of 1
  std::int64_t Damage{};
  std::int32_t Kills{};
  FIELDS(Control, Damage, Kills)
  bool operator==(const BattleDeeds&) const = default;
  void operator+=(const BattleDeeds& more) { Control += more.Control, Damage += more.Damage, Kills += more.Kills; }
};

/// Players who play together. The first member leads.
struct Circle {
  std::string Code, Name, Introduction, Message;
  CircleJoinTypes JoinType{};
  std::int32_t LeastRank{};  // of players whom the neighbours who lead it accept
  std::int64_t FrameId = 1, IconId = 1;
  std::int32_t RankPoint{}, RewardPoint{};
  std::vector<CircleMemberNote> Members;
  std::vector<std::string> Requests, InvitationsRead;  // user codes
  std::map<std::string, std::int64_t> Invited;         // user codes, and until when, in seconds since 1970
  std::int64_t PointsUntil{};  // when the neighbours in it last brought points, in seconds since 1970
  std::int64_t VisitedAt{};    // when the last neighbour wanted to come in by themselves
  std::string LastGuest;       // who that was
  std::int64_t TakenBattle{};  // the circle battle whose first half counts as won
  std::int32_t HurtBoss{};     // whom all fight together, by their place
  double BossHp = 1;           // what is left of them
  std::map<std::int64_t, BattleDeeds> DeedsOfFormer;  // what members did in each battle who are gone
  FIELDS(Code, Name, Introduction, Message, JoinType, LeastRank, FrameId, IconId, RankPoint, RewardPoint, Members,
         Requests, InvitationsRead, Invited, PointsUntil, VisitedAt, LastGuest, TakenBattle, HurtBoss, BossHp,
         DeedsOfFormer)
  bool operator==(const Circle&) const = default;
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
  /// Whose students have helped the others until now, before somebody comes or goes.
  void ThankMembers(const Circle& circle, Instant now);
  /// Their circle keeps what they have done for it, and goes on under the next member.
  void LeaveCircle(const std::string& userCode, Instant now);
  /// Somebody is gone for good. A circle without members is, too.
  void Forget(const std::string& userCode, Instant now);
};

/// Whatever is changed of anybody from here on is taken back at the end, unless it is kept.
class Transaction {
 public:
  explicit Transaction(Everyone& everyone) : everyone(everyone), circles(everyone.Circles) {
    for (auto& [code, player] : everyone.Players) player.Begin();
  }
  ~Transaction();
  void Keep() { isKept = true; }

 private:
  Everyone& everyone;
  std::map<std::string, Circle> circles;
  bool isKept = false;
};

}  // namespace standin
