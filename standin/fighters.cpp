/*
 * Turns characters, lent characters and enemies into the fighters of a contest, with their status
 * worked out in advance. A player's character gets its own status and the loss for a wrong row in
 * FighterOf, then the strength of memories, then the team's bonuses in Together. Teams from
 * LentFighters and OpponentsOf get no memories. Each step works on the result of the one before,
 * so their order changes the numbers. CombatPower is set at the start and none of the later steps
 * touches it.
 */
#include "standin/fighters.h"

#include <algorithm>
#include <array>
#include <map>

#include "api/records/all.h"
#include "api/records/enemy_slots.h"
#include "standin/status.h"

namespace standin {

namespace {

// The lender is built for this one call and passed twice, as the player and as the lender. The
// second makes FighterOf set the DataId to 0, because the character is no row of the player who
// borrows her. LenderOf adds exactly one Character, which Only relies on.
contest::Fighter LentFighter(const GameWorld& world, const TrialPartyCharacterMaster& lent, i32 place) {
  auto lender = LenderOf(world, lent);
  return FighterOf(world, lender, *lender.Only<Character>(), place, &lender);
}

// The club of enemies that are machines or have no team of their own.
constexpr i32 Machines = 5;
/// From the id of an enemy party to that of the next wave.
constexpr i64 NextWave = 100000;

contest::Fighter OpponentOf(const GameWorld& world, const EnemyMaster& enemy, i32 level, i32 place) {
  // Level 1 has the base value and each further level adds the same amount: 1000 with 50 per level
  // is 1000 + 50 * 10 = 1500 at level 11. The factor is widened to i64 before it is multiplied, so
  // a large product does not overflow i32. The critical rate does not grow.
  auto grown = [&](auto base, i32 perLevel) { return base + i64(perLevel) * (level - 1); };
  contest::Fighter fighter{
      .view = {.MasterId = PawnMasterId{PawnMasterSources::EnemyMaster, enemy.Id},
               .Name = enemy.Name,
               .AssetId = enemy.AssetId,
               .Attribute = enemy.Attribute,
               .ModelAssetId = enemy.ModelAssetId,
               .DataId = PawnDataId{PawnDataSources::Enemy, enemy.Id},
               .Level = level,
               .Flags =
                   Has(enemy.EnemyFlags, EnemyFlags::Boss) ? PawnMasterViewFlags::IsBoss : PawnMasterViewFlags::None,
               .ConfigurationJson = enemy.ConfigurationJson.empty() ? "{}" : enemy.ConfigurationJson,
               .Type = enemy.Type,
               .Rarity = enemy.Rarity,
               .CombatPower = CombatPowerOf(world, enemy, level),
               .Status = StatusMasterView{grown(enemy.Hp, enemy.HpPerLevel), grown(enemy.Attack, enemy.AttackPerLevel),
                                          grown(enemy.Defense, enemy.DefensePerLevel),
                                          grown(enemy.Speed, enemy.SpeedPerLevel), enemy.CriticalRate},
               .RoleType = enemy.RoleType},
      .team = Teams::Enemy,
      .place = place,
      .club = enemy.DesignType == CharacterDesignTypes::Machine || !enemy.CharacterTeamMasterId
                  ? Machines
                  : static_cast<i32>(i64(*enemy.CharacterTeamMasterId)),
      .actionPoints = enemy.ActionPoint,
      .passivePoints = enemy.PassivePoint};
  for (auto& skill : world.AllWith<&EnemySkillMaster::EnemyMasterId>(enemy.Id)) {
    fighter.skills.push_back({world.Find<SkillMaster>(skill->SkillMasterId), skill->Level});
  }
  return fighter;
}

// The change is cut towards zero before it is added, so small values may not move: -0.05 of 1050
// is -52.5 and takes away 52, while -0.05 of 19 takes away nothing.
void Raise(i64& value, double share) { value += static_cast<i64>(share * static_cast<double>(value)); }

// Multipliers hold the share to add, so 0.1 makes 1000 into 1100. Critical damage is a sum instead
// and lies in the fighter, not in the status. Other kinds of value change nothing here.
void Strengthen(contest::Fighter& fighter, const PartyBonusEffectMaster& effect) {
  auto& status = fighter.view.Status.Edit();
  switch (*effect.ValueType) {
    case PartyBonusValueTypes::HpMultiplier: Raise(status.Hp, *effect.Value); break;
    case PartyBonusValueTypes::AttackMultiplier: Raise(status.Attack, *effect.Value); break;
    case PartyBonusValueTypes::DefenseMultiplier: Raise(status.Defense, *effect.Value); break;
    case PartyBonusValueTypes::CriticalDamageMultiplier: fighter.criticalDamage += *effect.Value; break;
    default: break;
  }
}

/// Who stands in the wrong row is weaker.
void Hamper(contest::Fighter& fighter, CharacterPositionTypes position) {
  constexpr double Loss = -0.05;
  constexpr i32 LastInFront = 3;
  using enum CharacterPositionTypes;
  // In places 1 to 3 only Back loses strength, from place 4 on only Front. A position that is
  // neither fits everywhere.
  if (position != (fighter.place <= LastInFront ? Back : Front)) return;
  auto& status = fighter.view.Status.Edit();
  Raise(status.Hp, Loss), Raise(status.Attack, Loss), Raise(status.Defense, Loss);
}

/// Those who share an attribute are stronger together; the comical ones join the largest group. Of each kind of bonus
/// the highest step counts.
std::array<i64, 2> BonusesOf(const GameWorld& world, const contest::Fighters& fighters) {
  using enum CharacterAttributes;
  std::map<CharacterAttributes, i32> counts;
  for (auto& fighter : fighters) ++counts[fighter.view.Attribute];
  // Both counts are set to 0 but their keys stay in the map. That leaves at least two groups even
  // for an empty team, so front() below always has an element. The zeros sink to the end when
  // sorted.
  auto comical = std::exchange(counts[Comical], 0), clever = std::exchange(counts[Clever], 0);
  std::vector<i32> groups;
  for (auto& [attribute, count] : counts) groups.push_back(count);
  std::ranges::sort(groups, std::greater());
  // Three of one attribute, one of another and one comical give 3, 1, 0, 0 and then 4, 1, 0, 0. It
  // has to follow the sorting, which finds the largest group.
  groups.front() += comical;

  // Every step that is earned overwrites the one before, so the last one in the order of the rows
  // wins and that order has to run from low to high. 0 means that none was earned.
  i64 best = 0, bestOfClever = 0;
  for (auto& detail : world.All<PartyBonusDetailMaster>()) {
    auto patterns = world.AllWith<&PartyBonusPatternMaster::PartyBonusDetailMasterId>(detail->Id);
    // The first pattern decides the kind of the bonus. If it asks for clever ones, only their
    // number counts and the groups are not looked at.
    if (auto needed = patterns.front()->CleverOverlap) {
      if (clever >= *needed) bestOfClever = detail->Id;
      continue;
    }
    auto group = groups.begin();
    // The first pattern is held against the largest group, the second against the next, and so on.
    // A bonus asking for 3 and 2 is earned by groups of 3 and 2, but not by 4 and 1. The sizes are
    // compared first because the iterator would otherwise run past the last group.
    bool isEarned = patterns.size() <= groups.size() &&
                    std::ranges::all_of(patterns, [&](auto& p) { return *group++ >= *p->AttributeOverlap; });
    if (isEarned) best = detail->Id;
  }
  return {best, bestOfClever};
}

/// Whether a memory lends this student its strength.
bool IsMeant(const GameWorld& world, const MemoryHighlight& memory, const contest::Fighter& fighter) {
  // The id is looked up among characters, so this works for fighters made by FighterOf, not for
  // enemies. One match is enough, and a condition that is not set never matches: a highlight
  // without conditions reaches nobody. The place is compared as a bit, place 3 as 1 << 2 = 4.
  auto style = world.Find<CharacterMaster>(fighter.view.MasterId->Value);
  auto base = world.Find<CharacterBaseMaster>(style->CharacterBaseMasterId);
  auto is = [](auto& asked, auto own) { return asked && *asked == own; };
  return is(memory.CharacterMasterId, style->Id) || is(memory.CharacterBaseMasterId, base->Id) ||
         is(memory.CharacterTeamMasterId, *IdOf(base->CharacterTeamMasterId)) ||
         is(memory.CharacterRole, style->RoleType) || is(memory.CharacterAttribute, style->Attribute) ||
         is(memory.CharacterType, style->Type) || is(memory.PartyPosition, 1 << (fighter.place - 1));
}

/// Memories support from the beginning; whatever else they can do, somebody does in the contest.
void Remember(const GameWorld& world, const MemoryMaster& memory, contest::Fighters& fighters) {
  for (auto& highlight : memory.Highlights) {
    contest::Skill skill{world.Find<SkillMaster>(highlight->SkillMasterId)};
    // Skills give percentages: 10 becomes 0.1.
    auto share = [&](std::string_view name) { return contest::ValueOf(skill, name) / 100; };
    for (auto& fighter : fighters) {
      if (!IsMeant(world, *highlight, fighter)) continue;
      // Only support skills turn into status here. Others go to the fighter as they are, for the
      // contest to use.
      if (skill.master->Kind != SkillKinds::Support) {
        fighter.skills.push_back(skill);
        continue;
      }
      // Several highlights build on each other: twice 10 % makes 1000 into 1100 and then 1210. The
      // critical chance is a share already, so its percentage is added and not multiplied: 5 adds
      // 0.05.
      auto& status = fighter.view.Status.Edit();
      Raise(status.Attack, share("攻撃"));
      Raise(status.Defense, share("防御"));
      Raise(status.Speed, share("行動速度"));
      status.CriticalChanceRating += static_cast<f32>(share("会心"));
    }
  }
}

}  // namespace

// With a lender, the skills are read from the lender instead of the player and the DataId is 0.
// Without one, both come from the player's own rows.
contest::Fighter FighterOf(const GameWorld& world, const Player& player, const Character& character, i32 place,
                           const Player* lender) {
  auto style = world.Find<CharacterMaster>(character.CharacterMasterId);
  auto base = world.Find<CharacterBaseMaster>(style->CharacterBaseMasterId);
  auto status = StatusOf(world, player, character, lender);
  contest::Fighter fighter{
      .view = {.MasterId = PawnMasterId{PawnMasterSources::CharacterMaster, style->Id},
               .Name = style->Name,
               .AssetId = style->AssetId,
               .Attribute = style->Attribute,
               .ModelAssetId = style->ModelAssetId,
               .CockpitAssetId = style->CockpitAssetId,
               .DataId = PawnDataId{PawnDataSources::Character, lender ? 0 : character.Id},
               .Level = character.Level,
               .ConfigurationJson = "{}",
               .Type = style->Type,
               .Rarity = character.CharacterRarity,
               .CombatPower = status.CombatPower,
               .Status = StatusMasterView{status.Hp, status.Attack, status.Defence, status.Speed, status.CriticalRate},
               .RoleType = style->RoleType,
               .BaseName = base->Name},
      .team = Teams::Player,
      .place = place,
      .club = static_cast<i32>(*IdOf(base->CharacterTeamMasterId)),
      .criticalDamage = status.CriticalDamage,
      .advantageDamage = status.AdvantageDamage,
      .actionPoints = status.ActionPoint,
      .passivePoints = status.PassivePoint};
  for (auto& skill : SkillsOf(world, lender ? *lender : player, style->Id)) {
    fighter.skills.push_back({world.Find<SkillMaster>(skill->SkillMasterId), skill->Level});
  }
  // Needs the place and the finished status, so it comes last.
  Hamper(fighter, style->PositionType);
  return fighter;
}

Player LenderOf(const GameWorld& world, const TrialPartyCharacterMaster& lent) {
  auto style = world.Find<CharacterMaster>(lent.CharacterMasterId);
  Player lender;
  lender.Add(Character{.CharacterMasterId = style->Id,
                       .CharacterRarity = style->DefaultRarity,
                       .Level = lent.Level,
                       .AffectionLevel = lent.AffectionLevel});
  // A skill level below 1 counts as 1.
  for (auto& skill : world.AllWith<&CharacterSkillMaster::CharacterMasterId>(style->Id)) {
    lender.Add(CharacterSkill{
        .CharacterMasterId = style->Id, .CharacterSkillMasterId = skill->Id, .Level = std::max(1, lent.SkillLevel)});
  }
  // Equipment belongs to a type of character, so the style's type is the key, and all pieces get
  // the same level.
  for (auto& master : world.AllWith<&TypeEquipmentMaster::CharacterType>(static_cast<i64>(style->Type))) {
    TypeEquipment equipment{.TypeEquipmentMasterId = master->Id};
    SetLevel(world, equipment, lent.EquipmentLevel);
    lender.Add(equipment);
  }
  return lender;
}

contest::Fighters Together(const GameWorld& world, contest::Fighters fighters) {
  // The bonuses are found once, from the attributes of the whole team, before anybody is
  // strengthened. Every fighter gains from them, also those who are in none of the counted groups.
  for (auto bonus : BonusesOf(world, fighters)) {
    for (auto& effect : world.AllWith<&PartyBonusEffectMaster::PartyBonusDetailMasterId>(bonus)) {
      for (auto& fighter : fighters) Strengthen(fighter, *effect);
    }
  }
  return fighters;
}

contest::Fighters FightersOf(const GameWorld& world, const Player& player, i64 party, opt<i32> level) {
  contest::Fighters fighters;
  for (auto& place : player.AllWith<&PartyCharacter::PartyId>(party)) {
    if (place->CharacterId) {
      // The student is a local copy, so a level set by the quest does not reach the player's saved
      // character. Lent characters below keep the level they are lent with. Places with neither
      // are left out, but the others keep their position.
      auto student = Linked(player, *player.Find<Character>(*place->CharacterId));
      if (level) student.Level = *level;
      fighters.push_back(FighterOf(world, player, student, place->Position));
    } else if (place->TrialPartyCharacterMasterId) {
      auto lent = world.Find<TrialPartyCharacterMaster>(*place->TrialPartyCharacterMasterId);
      fighters.push_back(LentFighter(world, *lent, place->Position));
    }
  }
  // Runs after all places are filled, since each memory looks through the whole team, and before
  // Together, whose bonuses then also raise what the memories gave.
  for (auto& place : player.AllWith<&PartyMemory::PartyId>(party)) {
    if (!place->MemoryId) continue;
    Remember(world, *world.Find<MemoryMaster>(player.Find<Memory>(*place->MemoryId)->MMemoryId), fighters);
  }
  return Together(world, std::move(fighters));
}

contest::Fighters LentFighters(const GameWorld& world, i64 trialParty) {
  // They show their extra skills before long.
  constexpr double Excitement = 0.44;
  contest::Fighters fighters;
  for (auto& lent : world.AllWith<&TrialPartyCharacterMaster::TrialPartyMasterId>(trialParty)) {
    auto& fighter = fighters.emplace_back(LentFighter(world, *lent, lent->Position));
    fighter.excitement = Excitement;
  }
  return Together(world, std::move(fighters));
}

contest::Fighters OpponentsOf(const GameWorld& world, const EnemyPartyMaster& party) {
  contest::Fighters opponents;
  i32 place = 0;
  for (auto& [enemy, level] : EnemySlotsOf(party)) {
    // Empty slots count too: enemies in the first and third slot stand in places 1 and 3. An enemy
    // without a level has level 1.
    ++place;
    if (enemy) opponents.push_back(OpponentOf(world, *world.Find<EnemyMaster>(*enemy), level ? *level : 1, place));
  }
  return Together(world, std::move(opponents));
}

std::vector<contest::Fighters> WavesOf(const GameWorld& world, const EnemyPartyMaster& party) {
  std::vector<contest::Fighters> waves;
  // The party itself is not among the waves. Party 12 is followed by 100012, then 200012, and the
  // first id that is not found ends the list, so a gap hides whatever comes after it.
  for (auto id = party.Id + NextWave; auto next = world.Find<EnemyPartyMaster>(id); id += NextWave) {
    waves.push_back(OpponentsOf(world, *next));
  }
  return waves;
}

MemoryMasterView SeenInBattle(const MemoryMaster& memory) {
  return {memory.Rarity, memory.Name, memory.Description, memory.AssetId};
}

std::vector<MemoryMasterView> MemoriesOf(const GameWorld& world, const Player& player, i64 party) {
  std::vector<MemoryMasterView> memories;
  for (auto& place : player.AllWith<&PartyMemory::PartyId>(party)) {
    if (!place->MemoryId) continue;
    // The place names the player's own memory, and that row names its master.
    memories.push_back(SeenInBattle(*world.Find<MemoryMaster>(player.Find<Memory>(*place->MemoryId)->MMemoryId)));
  }
  return memories;
}

}  // namespace standin
