#include "standin/owed.h"

#include "api/records/all.h"

namespace standin {

void Owe(Call& call, i64 item) {
  ForAllSoldAs(call, item, [&](auto owed) { call.player.Add(std::move(owed)); });
}

void Settle(Call& call, i64 item) {
  ForAllSoldAs(call, item, [&](const auto& sold) {
    if (auto owed = OwedRow(call.player, sold)) call.player.Remove(owed);
  });
}

}  // namespace standin
