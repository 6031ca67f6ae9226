#include "game_ui/services/auto_party_service.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "api/records/character.h"
#include "api/records/enemy_slots.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "game_ui/services/status_service.h"

namespace {

/// Weaker characters lose to enemies of average power.
constexpr f32 StrengthFactor = 1.5625f;

using enum CharacterRoleTypes;
struct RoleShare {
  CharacterRoleTypes Role;
  int Count;
};
/// How many of each role a party has, by `AutoPartySettingTypes`. Both kinds of attackers count as one.
constexpr std::array<RoleShare, 4> RolePlans[] = {
    {{{PhysicalAttacker, 2}, {Control, 1}, {Tank, 1}, {Support, 1}}},
    {{{Tank, 2}, {Control, 1}, {Support, 1}, {PhysicalAttacker, 1}}},
    {{{Tank, 1}, {PhysicalAttacker, 2}, {Support, 1}, {Control, 1}}},
};

/// The slots from the front row to the back row.
constexpr std::array<int, 6> FromFront = {1, 0, 2, 3, 5, 4};
constexpr std::array<int, 6> FromBack = {4, 5, 3, 2, 0, 1};

const std::array<int, 6>& SlotsFor(const AutoPartyCharacter& character) {
  if (character.Position == CharacterPositionTypes::Front) return FromFront;
  if (character.Position == CharacterPositionTypes::Back) return FromBack;
  return character.Role == Support || character.Role == Control ? FromBack : FromFront;
}

/// What beats an attribute.
CharacterAttributes GetAdvantageAttribute(CharacterAttributes enemy) {
  using enum CharacterAttributes;
  switch (enemy) {
    case Aggressive: return Smart;
    case Smart: return Cute;
    case Shy: return Aggressive;
    case Cute: return Shy;
    case Comical: return Clever;
    case Clever: return Comical;
    default: return Unknown;
  }
}

struct Enemy {
  CharacterAttributes Attribute{};
  i64 CombatPower{};
};

std::vector<Enemy> EnemiesOf(const EnemyPartyMaster& party, const IStatusService& statuses) {
  std::vector<Enemy> enemies;
  for (auto& [master, level] : EnemySlotsOf(party)) {
    if (!master) continue;
    StatusCalculateArgs::Enemy args{.EnemyMasterId = *master, .Level = *level};
    enemies.push_back({master->Attribute, statuses.Calculate(args).CombatPower});
  }
  return enemies;
}

/// Attributes of the enemies, those with the most power first.
std::vector<CharacterAttributes> AttributesByPower(const std::vector<Enemy>& enemies) {
  std::vector<Enemy> groups;
  for (auto& enemy : enemies) {
    auto group = std::ranges::find(groups, enemy.Attribute, &Enemy::Attribute);
    if (group == groups.end()) {
      groups.push_back(enemy);
    } else {
      group->CombatPower += enemy.CombatPower;
    }
  }
  std::ranges::stable_sort(groups, std::greater(), &Enemy::CombatPower);
  std::vector<CharacterAttributes> attributes;
  for (auto& group : groups) attributes.push_back(group.Attribute);
  return attributes;
}

/// Characters in the order in which they are wanted. Each step chooses some and fills up with the best of the others.
using Candidates = std::vector<const AutoPartyCharacter*>;

class Choice {
 public:
  Choice(const Candidates& from, std::size_t wanted) : from(from), wanted(wanted) {}

  std::size_t Missing() const { return wanted - std::min(wanted, chosen.size()); }
  /// Takes up to so many that meet a condition, and tells how many there were.
  std::size_t Take(std::size_t most, auto meets) {
    auto before = chosen.size();
    for (auto* character : from) {
      if (chosen.size() - before == most) break;
      if (!std::ranges::count(chosen, character) && meets(*character)) chosen.push_back(character);
    }
    return chosen.size() - before;
  }
  Candidates FillUp() && {
    Take(Missing(), [](auto&) { return true; });
    return std::move(chosen);
  }

 private:
  const Candidates& from;
  std::size_t wanted;
  Candidates chosen;
};

Candidates Strong(const Candidates& candidates, const std::vector<Enemy>& enemies, std::size_t wanted) {
  i64 power = 0;
  for (auto& enemy : enemies) power += enemy.CombatPower;
  auto average = enemies.empty() ? 0 : power / i64(enemies.size());
  Choice choice(candidates, wanted);
  choice.Take(candidates.size(),
              [&](auto& character) { return f32(character.CombatPower) * StrengthFactor > f32(average); });
  return std::move(choice).FillUp();
}

/// All who beat the attribute with the most power, and as many as are needed of those who beat the others.
Candidates Advantaged(const Candidates& candidates, const std::vector<Enemy>& enemies, std::size_t wanted) {
  Choice choice(candidates, wanted);
  bool isFirst = true;
  for (auto attribute : AttributesByPower(enemies)) {
    if (choice.Missing() == 0) break;
    auto advantage = GetAdvantageAttribute(attribute);
    if (advantage == CharacterAttributes::Unknown) continue;
    auto taken = choice.Take(isFirst ? candidates.size() : choice.Missing(),
                             [&](auto& character) { return character.Attribute == advantage; });
    if (taken > 0) isFirst = false;
  }
  return std::move(choice).FillUp();
}

/// Places that a role leaves open go to the next one.
Candidates Balanced(const Candidates& candidates, AutoPartySettingTypes setting, std::size_t wanted) {
  Choice choice(candidates, wanted);
  std::size_t open = 0;
  for (auto& share : RolePlans[int(setting)]) {
    auto quota = std::min(open + share.Count, choice.Missing());
    open = quota - choice.Take(quota, [&](auto& character) {
      return (character.Role == IntelligenceAttacker ? PhysicalAttacker : character.Role) == share.Role;
    });
  }
  return std::move(choice).FillUp();
}

std::vector<AutoPartyCharacter> CharactersOf(const IMemoryDB& db) {
  std::vector<AutoPartyCharacter> characters;
  for (auto character : db.Characters) {
    auto master = character->CharacterMasterId;
    characters.push_back({.CharacterMasterId = master,
                          .CombatPower = character->CombatPower,
                          .Attribute = master->Attribute,
                          .Type = master->Type,
                          .Role = master->RoleType,
                          .Position = master->PositionType,
                          .Character = character});
  }
  return characters;
}

}  // namespace

AutoParty AutoPartyService::GenerateParty(const AutoPartyArgs& args) const {
  auto quest = ref<QuestMaster>(*args.QuestMasterId).Find();
  auto lent = quest && quest->TrialPartyMasterId ? db.TrialPartyCharactersMaster.Naming(*quest->TrialPartyMasterId)
                                                 : RowsOf<TrialPartyCharacterMaster>();
  auto isLent = [&](i64 master) {
    return std::ranges::any_of(lent, [&](auto& character) { return character->CharacterMasterId == master; });
  };
  auto wanted = std::size_t(std::max(GameConst::PartyCharacterOrganizableCount - int(lent.size()), 0));

  auto characters = args.AutoPartyCharacters ? *args.AutoPartyCharacters : CharactersOf(db);
  Candidates candidates;
  for (auto& character : characters) {
    if (isLent(character.CharacterMasterId)) continue;
    if (args.AllowedAttribute && character.Attribute != *args.AllowedAttribute) continue;
    candidates.push_back(&character);
  }
  std::ranges::stable_sort(candidates, std::greater(), &AutoPartyCharacter::CombatPower);

  auto enemyParty = quest ? quest->EnemyPartyMasterId.Find() : one<EnemyPartyMaster>();
  auto enemies = EnemiesOf(*enemyParty, statuses);
  if (enemyParty) candidates = Strong(candidates, enemies, wanted);
  std::ranges::stable_partition(candidates, [&](auto* character) {
    return std::ranges::count(args.PreferredCharacterMasterIds, character->CharacterMasterId) > 0;
  });
  if (enemyParty) candidates = Advantaged(candidates, enemies, wanted);
  candidates = Balanced(candidates, args.AutoPartyType, wanted);

  AutoParty party;
  for (auto& character : lent) {
    if (character->Position >= 1 && character->Position <= int(party.size())) {
      party[character->Position - 1].TrialPartyCharacterMaster = character;
    }
  }
  for (auto* character : candidates) {
    auto isFree = [&](int slot) { return !party[slot].Character && !party[slot].TrialPartyCharacterMaster; };
    auto slot = std::ranges::find_if(SlotsFor(*character), isFree);
    if (slot != SlotsFor(*character).end()) party[*slot].Character = character->Character;
  }
  return party;
}
