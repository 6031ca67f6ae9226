/*
 * Picks one enemy out of a party in a single pass over its slots, and tells its hit points and the
 * key of its figure.
 */
#include "game_ui/services/boss.h"

#include "api/records/enemy_slots.h"
#include "assets/keys.h"

namespace {

// The first match wins at once; otherwise the first enemy found stands in. Slots whose enemy is
// not found are passed over, and a party without any gives an empty `Enemy`.
BossEnemy FirstWho(bool (*leads)(EnemyFlags), const EnemyPartyMaster& party) {
  BossEnemy first;
  for (auto& [enemy, level] : EnemySlotsOf(party)) {
    auto found = enemy.Find();
    if (!found) continue;
    if (leads(found->EnemyFlags)) return {found, level};
    if (!first.Enemy) first = {found, level};
  }
  return first;
}

}  // namespace

// `Hp` is that of level 1: with 1000 and 50 per level, level 10 has 1000 + 50 * 9 = 1450.
opt<i64> BossEnemy::MaxHp() const {
  return Level ? opt<i64>(Enemy->Hp + Enemy->HpPerLevel * (i64{*Level} - 1)) : std::nullopt;
}

BossEnemy LeaderOf(const EnemyPartyMaster& party) {
  return FirstWho([](EnemyFlags flags) { return Has(flags, EnemyFlags::Boss); }, party);
}

BossEnemy FaceOf(const EnemyPartyMaster& party) {
  return FirstWho([](EnemyFlags flags) { return flags == EnemyFlags::Boss; }, party);
}

std::string FigureOf(const EnemyMaster& enemy) {
  if (enemy.AssetId.empty()) return "";
  return enemy.DesignType == CharacterDesignTypes::Machine ? AcquireBattleMecanimKey(std::string(enemy.AssetId) + "_F")
                                                           : AcquireCharacterStandSpineKey(enemy.AssetId);
}
