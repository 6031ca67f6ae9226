#include "game_ui/services/trophy_service.h"

#include <algorithm>

#include "api/records/player.h"
#include "api/store/memory_db.h"

std::vector<one<TrophyMaster>> TrophyService::GetMaxRankTrophyMasters(TrophyTypes type) const {
  // Whatever the player has won stands above what can still be won, of which the lowest is shown.
  auto place = [&](const one<TrophyMaster>& trophy) {
    return db.Trophies.Naming(trophy).empty() ? -trophy->Rank : trophy->Rank;
  };
  std::vector<one<TrophyMaster>> shown;
  for (auto trophy : db.TrophiesMaster) {
    if (trophy->Type != type) continue;
    auto same = std::ranges::find_if(shown, [&](auto& other) { return other->GroupNumber == trophy->GroupNumber; });
    if (same == shown.end()) {
      shown.push_back(trophy);
    } else if (place(trophy) > place(*same)) {
      *same = trophy;
    }
  }
  return shown;
}
