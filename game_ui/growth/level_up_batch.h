#pragma once

#include <functional>
#include <map>
#include <vector>

#include "api/records/character.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"
#include "game_ui/services/price.h"

/// Level-ups that the player sees at once, and that go to the server together when the presses have stopped. Until
/// then what they cost is set aside here, so that no press spends what another one has promised.
class LevelUpBatch : public Kept {
 public:
  struct Rise {
    i64 CharacterId{};
    i32 From{}, To{};
  };
  /// Answers whether the server has raised them, after the player has been told of a failure.
  using Post = std::function<Task<bool>(std::vector<Rise>)>;

  LevelUpBatch(const IMemoryDB& db, Post post) : db(db), post(std::move(post)) {}

  /// As she will be when all is posted.
  Character Foreseen(const Character& character) const;
  /// Together with what is promised already.
  bool CanPay(const Price& price) const;
  i64 MoneyLeft() const { return MoneyOf(db) - Promised().Money; }
  i64 StockLeft(i64 itemMasterId) const;

  /// How far somebody can rise with what is left, and what all of that costs.
  struct Reach {
    i32 Level{};
    Price Cost;
  };
  Reach ReachFrom(i32 level, i32 limit) const;

  /// What that costs must be there; see `CanPay`.
  void Raise(const Character& character, i32 toLevel);
  /// Sends what is pending now, and ends when the server knows all of it. For whoever reads the store next.
  Task<> Flush();
  bool IsPending() const { return !pending.empty() || IsPosting(); }
  bool IsPosting() const { return !sent.empty(); }

  /// The store holds what the server says again.
  Signal<> Posted;

 private:
  Task<> FlushLater();
  /// What the server has not taken yet of all that was pressed.
  Price Promised() const;

  const IMemoryDB& db;
  Post post;
  std::map<i64, Rise> pending, sent;
  Latest pause;
  Task<> flushing;
};
