#pragma once

#include <vector>

#include "api/records/item.h"
#include "standin/routes.h"

namespace standin {

using Things = list<one<ReceivedThing>>;

/// From this one on, they are from students, who take turns.
inline constexpr i64 FirstPresentOfStudents = 101;
inline constexpr std::chrono::days PresentsStay{30};

/// Gives a thing to the player and adds it to `received` in the form in which it came: a student who is there already
/// comes as cards, and what exceeds the player's bag goes to their presents.
void Give(Call& call, Things& received, ThingTypes type, i64 id, i64 quantity);
Things GivePackage(Call& call, i64 rewardPackage);
/// What came at once is told at once: equal things are one.
void Add(Things& all, const Things& more);

/// What was earned and not taken comes as presents, with a word about it.
void Send(Call& call, i64 message, const std::vector<i64>& rewardPackages);
void Send(Call& call, i64 message, ThingTypes type, i64 id, i64 quantity);
/// Points of a day, an event or a circle are worth nothing after it.
bool CanBeSent(ThingTypes type);
inline constexpr i64 PresentForTheLate = 4, PresentAfterCircleBattle = 5, PresentForAnswers = 6;  // messages

/// What must be paid in the store was not, or not by this player.
inline const Refusal NotPaid{"receipt", "購入を確認できませんでした。"};

/// What something costs. Gems are taken from the free ones first, unless only paid ones count.
struct Price {
  std::vector<std::pair<i64, i64>> items;  // item master and quantity
  i64 money{}, gems{};
  GemTypes gemType = GemTypes::All;

  void AddItem(i64 item, i64 quantity) {
    if (quantity < 0) throw Refusal{"quantity", "数が正しくありません。"};
    if (item && quantity) items.emplace_back(item, quantity);
  }
};
bool CanPay(const Player& player, const Price& price);
/// Refuses with the reason when the player cannot pay; nothing is taken then.
void Pay(Call& call, const Price& price);

/// One way to pay all of a cost: with an item, or else with gems of one kind.
struct Alternative {
  i64 item{};
  GemTypes gemType{};
  i64 quantity{};
};
/// Takes each alternative as far as it goes, in their order: two of three tickets, and gems for the third.
void PayEither(Call& call, const std::vector<Alternative>& alternatives);

i64 StockOf(const Player& player, i64 item);
/// How many more of them the player's bag can hold.
i64 RoomFor(const Call& call, i64 item);
i64 GemsOf(const Player& player, GemTypes type);

}  // namespace standin
