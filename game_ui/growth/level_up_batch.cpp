/*
 * Collects level-ups per student in `pending`, moves them to `sent` while a post is under way, and
 * sets the price of both against the store when asked what is left. Raise starts a short wait that
 * ends in Flush, which lets one post run at a time and fires Posted after it.
 */
#include "game_ui/growth/level_up_batch.h"

#include <algorithm>

#include "api/store/memory_db.h"
#include "base/loop.h"

Character LevelUpBatch::Foreseen(const Character& character) const {
  auto foreseen = character;
  // The order matters: pending rises started from the level that the sent ones lead to, so they
  // have the last word.
  for (auto* rises : {&sent, &pending}) {
    if (auto rise = rises->find(character.Id); rise != rises->end()) foreseen.Level = rise->second.To;
  }
  return foreseen;
}

Price LevelUpBatch::Promised() const {
  Price promised;
  for (auto* rises : {&sent, &pending}) {
    for (auto& [id, rise] : *rises) {
      // The store may hold some of the levels already: for a rise from 5 to 8 with the store at 7,
      // just 7 to 8 is still owed.
      promised += PriceOfLevels(db, std::max(rise.From, db.Characters[id]->Level), rise.To);
    }
  }
  return promised;
}

i64 LevelUpBatch::StockLeft(i64 itemMasterId) const {
  auto promised = Promised();
  auto part = std::ranges::find(promised.Items, itemMasterId, &Price::Part::ItemMasterId);
  return StockOf(db, itemMasterId) - (part == promised.Items.end() ? 0 : part->Quantity);
}

bool LevelUpBatch::CanPay(const Price& price) const { return ::CanPay(db, Promised() += price); }

LevelUpBatch::Reach LevelUpBatch::ReachFrom(i32 level, i32 limit) const {
  Reach reach{level, {}};
  auto isThere = [this](i32 level) { return bool(db.CharacterLevelsMaster.GetByLevel[level]); };
  // `due` starts with what is promised already, while Cost gathers the new steps alone.
  for (auto due = Promised(); reach.Level < limit && isThere(reach.Level); ++reach.Level) {
    auto step = PriceOfLevels(db, reach.Level, reach.Level + 1);
    if (!::CanPay(db, due += step)) break;
    reach.Cost += step;
  }
  return reach;
}

void LevelUpBatch::Raise(const Character& character, i32 toLevel) {
  auto now = Foreseen(character).Level;
  // A second press keeps From and moves To: 3 to 4 and then to 5 is one rise from 3 to 5.
  auto& rise = pending.try_emplace(character.Id, Rise{character.Id, now, now}).first->second;
  rise.To = toLevel;
  pause.Run([this] { return FlushLater(); }).Forget();
}

Task<> LevelUpBatch::FlushLater() {
  constexpr double UntilPresses = 0.3;
  co_await Delay(UntilPresses);
  // Not awaited, so that the post does not hang on the pause, which the next press starts anew.
  Flush().Forget();
}

Task<> LevelUpBatch::Flush() {
  while (!flushing.IsDone()) co_await OnItsOwn(flushing);
  if (pending.empty()) co_return;
  // The batch is a parameter because captures would die with the lambda object while the coroutine
  // still runs.
  flushing = [](LevelUpBatch& self) -> Task<> {
    auto home = self.Hold();
    self.sent = std::exchange(self.pending, {});
    std::vector<Rise> rises;
    for (auto& [id, rise] : self.sent) rises.push_back(rise);
    bool isRaised = co_await self.post(std::move(rises));
    self.sent.clear();
    if (!isRaised) self.pending.clear();  // they went on from levels that nobody has reached
    self.Posted();
  }(*this);
  co_await OnItsOwn(flushing);
}
