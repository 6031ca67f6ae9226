#include "standin/maze_powers.h"

#include <algorithm>
#include <cmath>

#include "api/records/all.h"
#include "standin/maze_run.h"
#include "standin/maze_students.h"

namespace standin {

namespace {

using enum RelicPowers;

/// What relics do, as their descriptions tell it. 10015 is missing: it is a key, which adds to the boss's reward.
struct Gift {
  i64 relic;
  RelicPowers power;
  double share;
};
constexpr Gift Gifts[] = {
    {10001, FindsOre, 0.1},     {10002, Defense, 0.1},          {10003, Speed, 0.08},
    {10004, HealsAtRest, 0.25}, {10005, SoftensOpponents, 0.1}, {10006, HealsAfterWins, 0.05},
    {10007, MaxHp, 0.1},        {10008, Attack, 0.04},          {10008, Defense, 0.04},
    {10008, Speed, 0.04},       {10009, AttackWhenTired, 0.15}, {10010, SlowsOpponents, 0.1},
    {10011, FindsOre, 0.2},     {10012, HealsAfterWins, 0.03},  {10013, Critical, 0.12},
    {10014, Defense, 0.1},      {10016, Attack, 0.2},
};
constexpr double EachRelicStrengthens = 0.05, Tired = 50;  // percent of the hit points

/// One recommended student in the party raises everybody's attack, and two also find more ore.
constexpr double FavouredAttack = 0.2, FavouredOre = 0.1;
std::ptrdiff_t Favoured(Call& call) {
  return std::ranges::count_if(call.player.Remembered().Maze.Members, [&](auto& member) {
    return member.Position > 0 && IsRecommended(call, member.CharacterMasterId);
  });
}

/// What was bought with ore: some of it is for students of one type only.
double BonusOf(Call& call, MazeBonusTypes type, CharacterTypes whose) {
  double percent = 0;
  for (auto& bonus : call.player.All<MazeBonus>()) {
    auto master = call.world.Find<MazeBonusMaster>(bonus->MazeBonusMasterId);
    if (master->Type == type && (!master->CharacterType || *master->CharacterType == whose))
      percent += bonus->BonusValue;
  }
  return percent / 100;
}

}  // namespace

double PowerOf(Call& call, RelicPowers power) {
  auto& run = call.player.Remembered().Maze;
  double share = 0;
  auto add = [&](i64 relic) {
    for (auto& gift : Gifts) {
      if (gift.relic == relic && gift.power == power) share += gift.share;
    }
  };
  for (auto relic : run.Relics) add(relic);
  for (auto memory : run.Memories) add(call.world.With<&MemoryRelicMaster::MemoryMasterId>(memory)->MazeRelicMasterId);
  return share;
}

void Strengthen(Call& call, const MazeMember& member, StatusMasterView& status) {
  auto type = call.world.Find<CharacterMaster>(member.CharacterMasterId)->Type;
  auto raise = [&](i64& value, MazeBonusTypes bonus, double byRelics) {
    value = std::llround(static_cast<double>(value) * (1 + byRelics + BonusOf(call, bonus, type)));
  };
  auto courage = EachRelicStrengthens * static_cast<double>(call.player.Remembered().Maze.Relics.size()) +
                 (Favoured(call) >= 1 ? FavouredAttack : 0);
  if (member.Hp <= Tired) courage += PowerOf(call, AttackWhenTired);
  raise(status.Hp, MazeBonusTypes::MaxHp, PowerOf(call, MaxHp));
  raise(status.Attack, MazeBonusTypes::Attack, courage + PowerOf(call, Attack));
  raise(status.Defense, MazeBonusTypes::Defense, PowerOf(call, Defense));
  raise(status.Speed, MazeBonusTypes::Speed, PowerOf(call, Speed));
  status.CriticalChanceRating +=
      static_cast<f32>(PowerOf(call, Critical) + BonusOf(call, MazeBonusTypes::Critical, type));
}

void Weaken(Call& call, StatusMasterView& opponent) {
  auto lower = [&](i64& value, RelicPowers power) {
    value -= static_cast<i64>(static_cast<double>(value) * PowerOf(call, power));
  };
  lower(opponent.Speed, SlowsOpponents), lower(opponent.Defense, SoftensOpponents);
}

double MoreOreByCompany(Call& call) { return Favoured(call) >= 2 ? FavouredOre : 0; }
double MoreOre(Call& call) { return PowerOf(call, FindsOre) + BonusOf(call, MazeBonusTypes::OreIncome, {}); }

}  // namespace standin
