/*
 * Takes players out of circles and out of the game, and settles what a transaction has changed.
 * Leaving credits help points while the member list is still the old one, then moves the player's
 * battle deeds into the circle. Forgetting leaves first, then clears the user code from the notes
 * and requests of others. A transaction restores circles from a full copy, but each player takes
 * back their own changes.
 */
#include "standin/everyone.h"

#include "api/records/all.h"
#include "standin/circle_life.h"
#include "standin/newcomers.h"

namespace standin {

void Everyone::ThankMembers(const Circle& circle, Instant now) {
  for (auto& member : circle.Members) {
    auto* player = IsNeighbour(member.UserCode) ? nullptr : Find(member.UserCode);
    if (player) EarnHelpPoints(*this, *player, now);
  }
}

void Everyone::LeaveCircle(const std::string& userCode, Instant now) {
  auto* circle = CircleOf(userCode);
  if (!circle) return;
  ThankMembers(*circle, now);
  std::erase_if(circle->Members, [&](auto& member) { return member.UserCode == userCode; });
  auto* player = Find(userCode);
  if (!player) return;  // their saved game was damaged
  player->Remove(player->Only<CircleMember>());
  for (auto& own : player->All<CircleBattleMember>()) {
    circle->DeedsOfFormer[player->Find<CircleBattle>(own->CircleBattleId)->CircleBattleMasterId] +=
        {*own->ControlRate, own->TotalBattleDamage, own->SecondHalfKillCount};
    player->Remove(own);
  }
}

void Everyone::Forget(const std::string& userCode, Instant now) {
  // Comes before the erase below, since leaving still looks the player up to hand their deeds to
  // the circle.
  LeaveCircle(userCode, now);
  Players.erase(userCode);
  for (auto& [code, other] : Players) {
    auto& notes = other.Remember();
    std::erase(notes.Friends, userCode), std::erase(notes.RequestsSent, userCode);
    std::erase(notes.Blocked, userCode);
  }
  for (auto& [code, circle] : Circles) {
    std::erase(circle.Requests, userCode), circle.Invited.erase(userCode);
  }
  std::erase_if(Circles, [](auto& circle) { return circle.second.Members.empty(); });
}

Transaction::~Transaction() {
  auto& players = everyone.Players;
  for (auto player = players.begin(); player != players.end();) {
    if (isKept) player->second.Keep();
    // Where TakeBack returns false the player is erased; erase returns the next iterator, which
    // keeps the loop valid.
    player = isKept || player->second.TakeBack() ? std::next(player) : players.erase(player);
  }
  if (!isKept) everyone.Circles = std::move(circles);
}

}  // namespace standin
