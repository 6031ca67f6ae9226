#include "game_ui/services/boss.h"

#include <utility>

#include "api/records/quest.h"
#include "assets/keys.h"

namespace {

BossEnemy FirstWho(bool (*leads)(EnemyFlags), const EnemyPartyMaster& party) {
  const std::pair<opt<ref<EnemyMaster>>, opt<i32>> slots[] = {
      {party.Enemy1MasterId, party.Enemy1Level}, {party.Enemy2MasterId, party.Enemy2Level},
      {party.Enemy3MasterId, party.Enemy3Level}, {party.Enemy4MasterId, party.Enemy4Level},
      {party.Enemy5MasterId, party.Enemy5Level}, {party.Enemy6MasterId, party.Enemy6Level}};
  BossEnemy first;
  for (auto& [enemy, level] : slots) {
    auto found = enemy.Find();
    if (!found) continue;
    if (leads(found->EnemyFlags)) return {found, level};
    if (!first.Enemy) first = {found, level};
  }
  return first;
}

}  // namespace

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
