#include "game_ui/services/party_buff_service.h"

#include <algorithm>
#include <array>
#include <functional>
#include <utility>

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"

namespace {

struct Members {
  /// How many share an attribute, in the two largest groups. Comical members join the largest one.
  std::array<i32, 2> Groups{};
  i32 Clever{};
};

Members Count(std::span<const i64> masterIds, bool isEnemy) {
  std::array<i32, 7> counts{};
  for (auto id : masterIds) {
    auto attribute = isEnemy ? ref<EnemyMaster>(id)->Attribute : ref<CharacterMaster>(id)->Attribute;
    if (std::size_t(attribute) < counts.size()) ++counts[std::size_t(attribute)];
  }
  auto comical = std::exchange(counts[std::size_t(CharacterAttributes::Comical)], 0);
  auto clever = std::exchange(counts[std::size_t(CharacterAttributes::Clever)], 0);
  std::ranges::sort(counts, std::greater());
  return {.Groups = {counts[0] + comical, counts[1]}, .Clever = clever};
}

one<PartyBonusMaster> BonusOf(const IMemoryDB& db, PartyBonusTypes type) {
  return db.PartyBonusesMaster.First([&](auto& bonus) { return bonus.Type == type; });
}

/// Each pattern asks for one group, the first for the largest. One that asks for a team is never met.
bool IsEarned(const RowsOf<PartyBonusPatternMaster>& patterns, const Members& members) {
  if (patterns.empty() || patterns.size() > members.Groups.size()) return false;
  auto group = members.Groups.begin();
  return std::ranges::all_of(
      patterns, [&](auto& pattern) { return pattern->AttributeOverlap && *group++ >= *pattern->AttributeOverlap; });
}

}  // namespace

PartyBuffRetrieveResult PartyBuffService::Retrieve(std::span<const i64> characterOrEnemyMasterIds, bool isEnemy) const {
  PartyBuffRetrieveResult result;
  auto bonus = BonusOf(db, PartyBonusTypes::AttributeOrTeam);
  if (!bonus) return result;

  auto members = Count(characterOrEnemyMasterIds, isEnemy);
  auto& details = db.PartyBonusDetailsMaster.GetByPartyBonusMasterId;
  auto& patterns = db.PartyBonusPatternsMaster.GetByPartyBonusDetailMasterId;
  for (auto& detail : details[bonus->Id]) {
    if (!IsEarned(patterns[detail->Id], members)) continue;
    result.AttributeOrTeamBuffDetailMasterId = detail->Id;  // the last one counts
    result.AttributeOrTeamBuffAssetId = detail->AssetId.empty()
                                            ? PartyBuffRetrieveResult::AttributeOrTeamBuffEmptyAssetId
                                            : std::string(detail->AssetId);
  }
  for (auto& detail : details[BonusOf(db, PartyBonusTypes::Clever)->Id]) {
    auto pattern = patterns[detail->Id].First();
    if (pattern && members.Clever >= *pattern->CleverOverlap) result.CleverBuffDetailMasterIds.push_back(detail->Id);
  }
  return result;
}
