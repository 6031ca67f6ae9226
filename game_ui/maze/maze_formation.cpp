/*
 * Turns the party data of a formation phase into the arguments of the organization page. Each
 * character known to the master data is given a combat power, entered in the list to choose from
 * and, if it has a place, put into its slot as well. The power comes from the status service, fed
 * with levels, skills, modules and gears as the phase reports them.
 */
#include "game_ui/maze/maze_formation.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/module.h"
#include "api/records/player.h"
#include "api/records/skill.h"
#include "api/store/memory_db.h"
#include "game_ui/services/status_service.h"

i64 CombatPowerOf(const PartyFormationCharacter& character, const IMemoryDB& db, const IStatusService& statuses) {
  StatusCalculateArgs::Character args{.CharacterMasterId = character.CharacterMasterId,
                                      .Level = character.Level,
                                      .AffectionLevel = character.AffectionLevel,
                                      .CharacterRarity = character.CharacterRarity};
  // Walks the skills in the master data and not the reported ones, so a skill without a reported
  // level still counts as 1. With four skills, of which two are reported at 5 and 3, the sum grows
  // by 5 + 3 + 1 + 1 = 10.
  for (auto& skill : db.CharacterSkillsMaster.Naming(ref<CharacterMaster>(character.CharacterMasterId))) {
    auto known = std::ranges::find(character.SkillLevels, i64(skill->SkillMasterId),
                                   [](auto& level) { return level->SkillMasterId; });
    args.TotalSkillLevel += known == character.SkillLevels.end() ? 1 : (*known)->Level;
  }
  for (auto& module : character.Modules) {
    args.Modules.push_back(
        Module{.ModuleMasterId = module->ModuleMasterId, .Tier = module->Tier, .Level = module->Level});
    // The gears of all modules go into one flat list beside the modules.
    for (auto& gear : module->ModuleGears) {
      args.ModuleGears.push_back(ModuleGear{.ModuleGearEffectMasterId = gear->ModuleGearEffectMasterId,
                                            .ModuleGearItemMasterId = gear->ModuleGearItemMasterId});
    }
  }
  return statuses.Calculate(args).CombatPower;
}

OrganizationArgs FormationOf(const PartyFormationPhaseData& phase, BonusCharacterArgs favoured, const IMemoryDB& db,
                             const IStatusService& statuses) {
  OrganizationArgs::Maze walkers;
  for (auto& character : phase.Characters) {
    // Characters missing from the master data are left out of slots and list alike, before
    // anything is calculated for them.
    if (!db.CharactersMaster[character->CharacterMasterId]) continue;
    // Two ids travel along: CharacterId, and the entry's own Id as OptionId.
    PartyMember member{.CharacterMasterId = character->CharacterMasterId,
                       .Power = CombatPowerOf(*character, db, statuses),
                       .CharacterId = character->CharacterId,
                       .OptionId = character->Id,
                       .Level = character->Level,
                       .Rarity = character->CharacterRarity,
                       .IsSupporter = character->IsSupportCharacter};
    // The position is optional and must pass IsSlot before it becomes an index, since the cast
    // would turn a negative number into a huge one. Without a valid position the character is
    // still listed below. If two share a slot, the later one stays.
    if (character->Position && IsSlot(*character->Position))
      walkers.Slots[static_cast<std::size_t>(*character->Position)] = member;
    // Whoever fills a slot is listed too, with the same member data, and the sort model gets the
    // power calculated above instead of working it out again.
    walkers.Characters.push_back({.Member = member,
                                  .SortFilterArgs = CharacterSortFilterModel(*character, member.Power),
                                  .AffectionLevel = character->AffectionLevel,
                                  .CharacterSkills = character->SkillLevels,
                                  .CharacterModules = character->Modules});
  }
  // The player's rank serves as the highest character level. This needs a user in the store, as
  // the first one is dereferenced unchecked. The header disables the back button.
  return {.Levels = {.MaxCharacterLevel = db.Users.First()->PlayerRank},
          .BonusCharacters = std::move(favoured),
          .BgmType = BgmTypes::BravePreBattle2,
          .Header = HeaderArgs{.EnableFlags = HeaderFlags::Title,
                               .TitleText = "助っ人選択",
                               .TitleBackground = HeaderTitleBackgrounds::Vavad,
                               .DisableBack = true,
                               .GameGuideType = GameGuideTypes::MazeExploration},
          .InMaze = std::move(walkers)};
}
