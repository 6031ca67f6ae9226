/*
 * Computes the master rows that follow from formulas and puts them into the world it is given.
 * Growth::AddAll runs its steps one after another on the same GameWorld: status values of the
 * styles come first, then the price and reward tables, and last the combat power of styles, enemy
 * parties and lent students. Later steps read rows that earlier ones have put, so the order
 * matters. Rows without a fixed id get one from Growth::Add, which counts separately for each
 * kind. The gacha lineups are added when all of this is done.
 */
#include "standin/growth_tables.h"

#include <array>
#include <cmath>

#include "api/records/all.h"
#include "api/records/enemy_slots.h"
#include "standin/fighters.h"
#include "standin/lineups.h"
#include "standin/progress.h"
#include "standin/status.h"

namespace standin {

namespace {

using enum CharacterRarities;

// The loops over student levels, links, skills and systems stop one short of these tops, because a
// row pays for the step that starts at its level: the last one for a student starts at 239.
constexpr int HighestLevel = 240, HighestLink = 300, LevelsWithFullGrowth = 100, HighestAffection = 30,
              HighestRank = 100, HighestSystem = 6, HighestSkill = 15, HighestSkillWithoutSystem = 10;

/// Items by their use.
constexpr std::array<i64, 3> Notebooks{10001, 10002, 10003}, Chips{12001, 12002, 12003}, Parts{13001, 13002, 13003};
constexpr i64 FirstTextbook = 11001, FirstCrystal = 14001, FirstBadge = 15001, FirstCard = 39000,
              StylesOfAStudent = 100;

/// The values of an SSR student with the grade B in everything.
struct Range {
  double first, last;
};
constexpr Range Hp{900, 9000}, Attack{180, 1800}, Defence{100, 1000}, Speed{100, 160}, CriticalRate{0.05, 0.15};

// One grade more is worth a tenth of the base value: an enum value of 3 gives 1.0, and 4 gives
// 1.1.
double Share(StatusGradeTypes grade) { return 0.7 + 0.1 * static_cast<int>(grade); }
// Whatever is neither R nor Sr counts in full, RPlus and SrPlus too, so pass the rarity that a
// style starts with.
double Share(CharacterRarities rarity) { return rarity == R ? 0.8 : rarity == Sr ? 0.9 : 1; }

// AddLevels writes a limit row only for the rarities listed here, so a new rarity needs its entry.
constexpr struct {
  CharacterRarities rarity;
  int maxLevel;
} LevelLimits[] = {{R, 40},        {RPlus, 50},    {Sr, 60},       {SrPlus, 70},  {Ssr, 80},
                   {SsrPlus, 90},  {Ur, 100},      {UrPlus, 120},  {Lr, 140},     {LrPlus1, 160},
                   {LrPlus2, 180}, {LrPlus3, 200}, {LrPlus4, 220}, {LrPlus5, 240}};

// The rarities a style can start with. AddRarities and AddAffection write their tables once for
// each of them, so a style that started with another would find no rows there.
constexpr std::array StartRarities{R, Sr, Ssr};

class Growth {
 public:
  explicit Growth(GameWorld& world) : world(world) {}

  // AddStudents must come before AddRarities, which takes its bonuses from the MaxHp, MaxAttack
  // and MaxDefence set there. The weighing comes last, since it is handed the world with all the
  // tables in it.
  void AddAll() {
    AddStudents();
    AddLevels();
    AddRarities();
    AddAffection();
    AddSkills();
    AddSchoolLevels();
    AddModules();
    AddMining();
    AddRanks();
    AddMaze();
    RaiseQuestRewards();
    WeighStudents();
    WeighEnemyParties();
    WeighLentStudents();
  }

 private:
  /// Adds a row with the next free id of its kind.
  template <class T>
  i64 Add(T row) {
    // The rows are searched for the highest id only at the first call for a kind; from then on the
    // counter is trusted. A row of that kind put later with a higher id of its own would not be
    // noticed, and its id could be given out again. A kind without rows starts at 1.
    auto& last = lastId[&T::record];
    if (last == 0) {
      for (auto& other : world.All<T>()) last = std::max(last, other->Id);
    }
    row.Id = ++last;
    world.Put(row);
    return row.Id;
  }
  // Makes a new package and numbers its rewards from 1 in the order of the list. The returned id
  // is what the other tables refer to.
  i64 Rewards(std::initializer_list<RewardMaster> things) {
    auto package = Add(RewardPackageMaster{});
    int order = 0;
    for (auto thing : things) {
      thing.RewardPackageMasterId = package;
      thing.Order = ++order;
      Add(thing);
    }
    return package;
  }
  static RewardMaster Gems(int count) { return {.ThingType = ThingTypes::FreeGem, .ThingQuantity = count}; }
  static RewardMaster Money(int amount) { return {.ThingType = ThingTypes::Money, .ThingQuantity = amount}; }
  static RewardMaster Items(i64 item, int count) {
    return {.ThingType = ThingTypes::Item, .ThingId = item, .ThingQuantity = count};
  }

  void AddStudents() {
    for (auto& style : world.All<CharacterMaster>()) {
      auto s = *style;
      // Rarity and grade multiply, and the cast cuts off fractions: an R style with a grade share
      // of 1.0 gets 900 * 0.8 = 720 HP at first and 7200 at last.
      auto fill = [&](Range range, StatusGradeTypes grade, i32& min, i32& max) {
        auto share = Share(s.DefaultRarity) * Share(grade);
        min = static_cast<i32>(range.first * share);
        max = static_cast<i32>(range.last * share);
      };
      fill(Hp, s.HpGrade, s.MinHp, s.MaxHp);
      fill(Attack, s.AttackGrade, s.MinAttack, s.MaxAttack);
      fill(Defence, s.DefenceGrade, s.MinDefence, s.MaxDefence);
      fill(Speed, s.SpeedGrade, s.MinSpeed, s.MaxSpeed);
      // The critical rate follows the grade alone; rarity does not lower it.
      s.MinCriticalRate = static_cast<f32>(CriticalRate.first * Share(s.CriticalRateGrade));
      s.MaxCriticalRate = static_cast<f32>(CriticalRate.last * Share(s.CriticalRateGrade));
      // A hundredth of the whole growth, in whole numbers: from 900 to 9000 HP it is 81 a level,
      // from 180 to 1800 attack it is 16.
      s.BonusHpPerLevel = (s.MaxHp - s.MinHp) / LevelsWithFullGrowth;
      s.BonusAttackPerLevel = (s.MaxAttack - s.MinAttack) / LevelsWithFullGrowth;
      s.BonusDefencePerLevel = (s.MaxDefence - s.MinDefence) / LevelsWithFullGrowth;
      world.Put(s);
      AddCard(s);
    }
  }

  /// The item that a student becomes who is met again in the same style.
  void AddCard(const CharacterMaster& style) {
    // The base row is used without a check, so each style must name a student who exists.
    auto base = world.Find<CharacterBaseMaster>(style.CharacterBaseMasterId);
    auto rarity = style.DefaultRarity == R    ? ItemRarities::R
                  : style.DefaultRarity == Sr ? ItemRarities::Sr
                                              : ItemRarities::Ssr;
    // The first styles, whose ids end in 01, have the cards that players have held from the beginning.
    auto card = FirstCard + base->Id + StylesOfAStudent * (style.Id % StylesOfAStudent - 1);
    // The id joins student and style: for base 7, a style ending in 01 has card 39007 and one
    // ending in 02 has 39107. Base ids must stay below 100, or the cards of one student's second
    // style would meet those of another's first.
    world.Put(ItemMaster{
        .Id = card,
        .Category = ItemCategories::CharacterLimitBreak,
        .Rarity = rarity,
        .Name = "スタイルカード「" + style.Name + "」",
        .Description = base->Name + "［" + style.Name + "］の限界突破に使うカード。うらに、ひとこと書いてある。",
        .MaxStock = 99'999,
        .AssetId = style.AssetId,
        .Order = base->Order});
    Add(CharacterLimitBreakItemMaster{.ItemMasterId = card, .CharacterMasterId = style.Id});
  }

  void AddLevels() {
    // The share of growth reached at a level: 0 at level 1, 49/99 at level 50 and exactly 1 at
    // level 100. Levels above 100 get no row.
    for (int level = 1; level <= LevelsWithFullGrowth; ++level) {
      Add(CharacterStatusLerpAmountMaster{
          .Level = level, .Amount = static_cast<f32>(level - 1) / static_cast<f32>(LevelsWithFullGrowth - 1)});
    }
    for (auto [rarity, maxLevel] : LevelLimits) Add(CharacterLevelLimitMaster{.Rarity = rarity, .MaxLevel = maxLevel});
    // From level 100 on, both notebooks move up by one kind. Level 30 costs 12 of the first, 3 of
    // the second and 50 + 750 + 900 = 1700 money; level 100 costs 35 of the second, 10 of the
    // third and 12550 money. Below level 20 the second item is named with a quantity of 0.
    for (int level = 1; level < HighestLevel; ++level) {
      Add(CharacterLevelMaster{.Level = level,
                               .ItemMasterId1 = level < 100 ? Notebooks[0] : Notebooks[1],
                               .Quantity1 = 2 + level / 3,
                               .ItemMasterId2 = level < 100 ? Notebooks[1] : Notebooks[2],
                               .Quantity2 = level < 20 ? 0 : level / 10,
                               .Money = 50 + 25 * level + level * level});
    }
    // At level 25 this asks for 5 + 2 = 7 notebooks and 25000 money.
    for (int level = 1; level < HighestLink; ++level) {
      Add(LevelLinkLimitBreakMaster{
          .Level = level, .ItemMasterId1 = Notebooks[2], .Quantity1 = 5 + level / 10, .Money = 1'000 * level});
    }
  }

  void AddRarities() {
    for (auto start : StartRarities) {
      // The row of a rarity pays for the step to the next one, so LrPlus5 has none. The quantity
      // rises every three steps from the start: 50 for steps 0 to 2, 100 for 3 to 5, 150 for 6 to
      // 8. From LrPlus2 on it is 100 wherever the style started.
      for (auto rarity = start; rarity < LrPlus5; rarity = Next(rarity)) {
        auto steps = Steps(start, rarity);
        // The last steps take cards of any student with the same attribute.
        Add(CharacterLimitBreakMaster{.DefaultRarity = start,
                                      .Rarity = rarity,
                                      .ConsumeAnyCharacterAllowed = rarity >= LrPlus2,
                                      .Quantity = rarity >= LrPlus2 ? 100 : 50 * (1 + steps / 3)});
      }
    }
    for (auto& style : world.All<CharacterMaster>()) {
      // Bonuses are totals since the starting rarity, not what a single step adds, and the
      // starting rarity itself has no row. Multiplying before dividing keeps the loss from
      // rounding small: three steps with 9000 MaxHp give 27000 / 25 = 1080. The two point fields
      // get 1 or 0 from their comparisons.
      for (auto rarity = Next(style->DefaultRarity); rarity <= LrPlus5; rarity = Next(rarity)) {
        auto steps = Steps(style->DefaultRarity, rarity);
        Add(CharacterRarityStatusMaster{.CharacterMasterId = style->Id,
                                        .Rarity = rarity,
                                        .AdditionalActionPoint = rarity >= Ur,
                                        .AdditionalPassivePoint = rarity >= Lr,
                                        .AdditionalHp = steps * style->MaxHp / 25,
                                        .AdditionalAttack = steps * style->MaxAttack / 25,
                                        .AdditionalDefence = steps * style->MaxDefence / 25,
                                        .AdditionalSpeed = steps,
                                        .AdditionalCriticalRate = 0.005f * static_cast<f32>(steps)});
      }
    }
  }

  void AddAffection() {
    // Status bonuses are totals that start from nothing at level 1. At level 11 they are 400 HP,
    // 80 attack, 50 defence, 2 speed and one action point; the passive point follows at 20.
    for (int level = 1; level <= HighestAffection; ++level) {
      Add(CharacterAffectionLevelMaster{.AffectionLevel = level, .PointToLevelUp = 40 + 40 * level});
      for (auto type : {CharacterTypes::Physical, CharacterTypes::Energy, CharacterTypes::Agility}) {
        Add(CharacterAffectionStatusMaster{.Type = type,
                                           .AffectionLevel = level,
                                           .AdditionalHp = 40 * (level - 1),
                                           .AdditionalAttack = 8 * (level - 1),
                                           .AdditionalDefence = 5 * (level - 1),
                                           .AdditionalSpeed = (level - 1) / 5,
                                           .AdditionalActionPoint = level >= 10,
                                           .AdditionalPassivePoint = level >= 20});
      }
      // Gems come at even levels only: 30 at level 2, 70 at level 10, 170 at level 30.
      if (level % 2 == 0) {
        Add(CharacterAffectionRewardMaster{.AffectionLevel = level,
                                           .RewardPackageMasterId = Rewards({Gems(20 + 5 * level)})});
      }
    }
    // The limit is counted from R and not from the starting rarity, so styles of the same rarity
    // share it wherever they began. It grows by 2 a step and stays at 30 from the tenth step on.
    for (auto start : StartRarities) {
      for (auto rarity = start; rarity <= LrPlus5; rarity = Next(rarity)) {
        Add(CharacterAffectionLimitMaster{.DefaultRarity = start,
                                          .Rarity = rarity,
                                          .MaxAffectionLevel = std::min(10 + 2 * Steps(R, rarity), HighestAffection)});
      }
    }
  }

  /// Pattern 4 is that of memories, which stay as they are.
  void AddSkills() {
    // Adding the pattern to the level shifts the turn, so that the patterns ask for different
    // textbooks at the same level. Pattern 3 at level 5 takes item 11001 + 8 % 6 = 11003, and 1 +
    // 2 + 2 = 5 of it.
    for (i64 pattern = 1; pattern <= 3; ++pattern) {
      for (int level = 1; level < HighestSkill; ++level) {
        // Textbooks of all attributes come in their turn.
        Add(SkillLevelMaster{.Level = level,
                             .Order = level,
                             .ItemMasterId = FirstTextbook + (level + pattern) % 6,
                             .Quantity = 1 + level / 2 + (pattern == 3 ? 2 : 0),
                             .SkillLevelPatternMasterId = pattern});
      }
    }
    // Levels 1 and 2 take the second chip beside the first, levels 3 to 5 the third. A
    // HighestSystem above 6 would reach Chips[3], which is past the end.
    for (int level = 1; level < HighestSystem; ++level) {
      Add(OperatingSystemLevelMaster{.Level = level,
                                     .ItemMasterId1 = Chips[0],
                                     .Quantity1 = 10 * level,
                                     .ItemMasterId2 = Chips[level / 3 + 1],
                                     .Quantity2 = 3 * level});
    }
  }

  void AddSchoolLevels() {
    // Values are totals for a level: at level 50 a group gives 1250 HP, 250 attack and 150
    // defence.
    for (i64 group : {1, 2}) {
      world.Put(ActuatorStatusGroupMaster{group});
      for (int level = 1; level <= 50; ++level) {
        Add(ActuatorStatusMaster{.ActuatorStatusGroupMasterId = group,
                                 .Level = level,
                                 .Hp = 25 * level,
                                 .Attack = 5 * level,
                                 .Defence = 3 * level});
      }
    }
    // An actuator is for an attribute or else for a type, and one of the two must be set, as the
    // type is read without a check. Subtracting 1 maps the enum value 1 to the first crystal or
    // badge. Each actuator needs a requirement group of its own; a shared one would get its fifty
    // rows twice.
    for (auto& actuator : world.All<ActuatorMaster>()) {
      auto group = actuator->ActuatorRequirementGroupMasterId;
      world.Put(ActuatorRequirementGroupMaster{group});
      auto item = actuator->CharacterAttribute ? FirstCrystal + static_cast<i64>(*actuator->CharacterAttribute) - 1
                                               : FirstBadge + static_cast<i64>(*actuator->CharacterType) - 1;
      for (int level = 1; level <= 50; ++level) {
        Add(ActuatorRequirementMaster{.ActuatorRequirementGroupMasterId = group,
                                      .Level = level,
                                      .ItemMasterId = item,
                                      .Quontity = 1 + level / 3});
      }
    }
  }

  /// A row holds the price of the way to the next level or tier; the last ones have none.
  void AddModules() {
    constexpr int Tiers = 4, LevelsPerTier = 10;
    for (auto& module : world.All<ModuleMaster>()) {
      // Any type other than Hp and Attack is treated as defence. Base and growth per level are
      // multiples of the tier, and the rate is one percent for each tier.
      for (int tier = 1; tier <= Tiers; ++tier) {
        ModuleStatusMaster status{.ModuleMasterId = module->Id, .Tier = tier};
        auto rate = 0.01f * static_cast<f32>(tier);
        if (module->ModuleType == ModuleTypes::Hp) {
          status.HpBase = 150 * tier, status.HpPerLevel = 20 * tier, status.HpRate = rate;
        } else if (module->ModuleType == ModuleTypes::Attack) {
          status.AttackBase = 30 * tier, status.AttackPerLevel = 4 * tier, status.AttackRate = rate;
        } else {
          status.DefenseBase = 20 * tier, status.DefensePerLevel = 3 * tier, status.DefenseRate = rate;
        }
        Add(status);
      }
    }
    for (int tier = 1; tier <= Tiers; ++tier) {
      auto suffix = "_" + std::to_string(tier);
      for (auto type : {CharacterTypes::Physical, CharacterTypes::Energy, CharacterTypes::Agility}) {
        ModuleTierMaster row{.CharacterType = type,
                             .Tier = tier,
                             .HpModuleAssetId = "hp" + suffix,
                             .AttackModuleAssetId = "attack" + suffix,
                             .DefenseModuleAssetId = "defense" + suffix};
        // Each way up takes a part of its own: tier 1 asks for 20 of Parts[0] and 10000 money,
        // tier 3 for 40 of Parts[2] and 20000. Three parts are just enough for four tiers.
        if (tier < Tiers) {
          auto next = tier + 1;
          row.UseItem1MasterId = Parts[tier - 1], row.UseItem1Quantity = 10 * next, row.UseMoney = 5'000 * next;
        }
        Add(row);
      }
      // Levels start again at 1 in each tier. In tier 2, level 3 has a step of 2 * 4 = 8, which
      // makes 8 parts and 1600 money.
      for (int level = 1; level <= LevelsPerTier; ++level) {
        ModuleLevelMaster row{.Tier = tier, .Level = level};
        if (level < LevelsPerTier) {
          auto step = tier * (level + 1);
          row.UseItem1MasterId = Parts[0], row.UseItem1Quantity = step, row.UseMoney = 200 * step;
        }
        Add(row);
      }
    }
  }

  void AddMining() {
    // 43200 minutes are 30 days. The stage of 720 minutes, half a day, yields in full, the other a
    // fifth.
    world.Put(MiningMaster{.Id = 1, .MaxMiningMinutes = 43'200});
    int order = 0;
    for (auto [minutes, share] : {std::pair{720, 1.0f}, {43'200, 0.2f}}) {
      Add(MiningStageMaster{
          .MiningMasterId = 1, .StageOrder = ++order, .StageMinutes = minutes, .ProductiveMultiplier = share});
    }
    // Writes the same yield to two tables, which must agree; change quantities here and not in one
    // of them.
    auto yields = [&](int minutes, f32 more, ThingTypes type, i64 thing, int quantity) {
      Add(MiningRewardMaster{.MiningMasterId = 1,
                             .RequiredMinutes = minutes,
                             .AdditionalPerLevel = more,
                             .ThingType = type,
                             .ThingId = thing,
                             .ThingQuantity = quantity});
      Add(MiningThingMaster{.MiningMasterId = 1,
                            .RequiredMinutes = minutes,
                            .AdditionalPerLevel = more,
                            .ThingType = type,
                            .ThingId = thing,
                            .ThingQuantity = quantity});
    };
    yields(1, 1.0f, ThingTypes::Money, 0, 25);
    // Batches are cut off at whole things: an hour's are large enough that the levels count, and no larger than what the
    // mine tells of an hour.
    yields(60, 1.5f, ThingTypes::Item, Notebooks[0], 12);
    yields(60, 0.25f, ThingTypes::Item, Notebooks[1], 3);
    for (int level = 1; level <= HighestRank; ++level) {
      Add(MiningLevelMaster{.MiningMasterId = 1,
                            .Level = level,
                            .NextLevelPoint = 3 + level / 2,  // won quests
                            .NextLevelRewardPackageMasterId = Rewards({Money(1'000 * level)})});
    }
    // The first skip is free, the second costs 50 gems and the sixth 250. Each is worth two hours.
    for (int count = 1; count <= 6; ++count) {
      Add(MiningSkipMaster{.SkipCount = count, .RequiredGem = count == 1 ? 0 : 50 * (count - 1), .SkipMinutes = 120});
    }
    world.Put(MiningBonusMaster{.Id = 1, .Type = MiningBonusTypes::Money, .BonusValuePerLevel = 1});
    world.Put(MiningBonusMaster{
        .Id = 2, .Type = MiningBonusTypes::Item, .ItemMasterId = Notebooks[0], .BonusValuePerLevel = 1});
  }

  void AddRanks() {
    // Reaching rank 11 from 10 takes 30 + 150 = 180 points; the reward is the same at each rank.
    for (int rank = 1; rank <= HighestRank; ++rank) {
      Add(PlayerRankMaster{.Rank = rank,
                           .PointToLevelUp = 30 + 15 * rank,
                           .RewardPackageMasterId = Rewards({Gems(50), Items(20001, 1)})});
    }
    for (int rank = 1; rank <= 20; ++rank) {
      Add(CircleRankMaster{.Rank = rank, .RequiredPoint = 1000 * rank, .MaxMemberCount = 10 + rank});
    }
  }

  void AddMaze() {
    // Level 10 allows equipment up to level 20 and brings 40 gems and 10 of the first part.
    for (int level = 1; level <= 30; ++level) {
      Add(MazeLevelMaster{.MazeMasterId = 1,
                          .LevelNumber = level,
                          .EquipmentMaxLevel = 2 * level,
                          .RewardPackageId = Rewards({Gems(20 + 2 * level), Items(Parts[0], level)})});
    }
  }

  /// What a style is worth when it has just come, and at its best.
  void WeighStudents() {
    for (auto& style : world.All<CharacterMaster>()) {
      // Lets a player who exists only for this calculation own the style's skills, all at one
      // level, and asks StatusOf for the result. Nothing of that player is put into the world.
      auto power = [&](Character student, i32 skillLevel) {
        student.CharacterMasterId = style->Id;
        Player somebody;
        for (auto& skill : world.AllWith<&CharacterSkillMaster::CharacterMasterId>(style->Id)) {
          somebody.Add(
              CharacterSkill{.CharacterMasterId = style->Id, .CharacterSkillMasterId = skill->Id, .Level = skillLevel});
        }
        return StatusOf(world, somebody, student).CombatPower;
      };
      auto weighed = *style;
      weighed.MinCombatPower = power({.CharacterRarity = style->DefaultRarity, .Level = 1, .AffectionLevel = 1}, 1);
      // The style and rarity are filled in before AffectionLimit is asked, since it is handed this
      // student. Styles that start below Ssr are weighed with skills at 10 instead of 15.
      Character best{.CharacterMasterId = style->Id, .CharacterRarity = LrPlus5, .Level = HighestLevel};
      best.AffectionLevel = AffectionLimit(world, best);
      bool hasSystem = style->DefaultRarity >= Ssr;
      weighed.MaxCombatPower = power(best, hasSystem ? HighestSkill : HighestSkillWithoutSystem);
      world.Put(weighed);
    }
  }

  /// What a quest brings each time grows with its opponents, and is never less than on the way to it. Where nobody is let
  /// in again, the first victory brings that, too.
  void RaiseQuestRewards() {
    constexpr int LevelsForAsMuchAgain = 50;
    for (auto& location : world.All<LocationMaster>()) {
      using enum LocationTypes;
      bool comesAgain = location->Type == SchoolTactic || location->Type == CircleBattleFirstHalf ||
                        location->Type == CircleBattleSecondHalf;
      // Kept across the nodes of a location, so the level can only rise from one quest to the
      // next. If opponents of level 20 are followed by some of level 15, the later quest is still
      // raised by 20.
      i32 level = 0;
      for (auto& node : world.AllWith<&LocationNodeMaster::LocationMasterId>(location->Id)) {
        auto quest = world.Find<QuestMaster>(*node->QuestMasterId);
        if (!quest || !quest->RepeatableMRewardPackageId) continue;
        for (auto& enemy : EnemySlotsOf(*world.Find<EnemyPartyMaster>(quest->EnemyPartyMasterId))) {
          level = std::max(level, *enemy.Level);
        }
        auto first = *quest->FirstClearRewardPackageMasterId, usual = *quest->RepeatableMRewardPackageId;
        std::vector<RewardMaster> rewards;
        // Adds up things of the same type and id, so that merging two packages gives one row for
        // each thing. A quantity of 100 raised by level 25 becomes 100 + 100 * 25 / 50 = 150;
        // level 50 doubles it.
        auto add = [&](i64 from, i32 raisedBy) {
          for (auto& reward : world.AllWith<&RewardMaster::RewardPackageMasterId>(from)) {
            auto quantity = reward->ThingQuantity + reward->ThingQuantity * raisedBy / LevelsForAsMuchAgain;
            auto same = std::ranges::find_if(rewards, [&](auto& other) {
              return other.ThingType == reward->ThingType && other.ThingId == reward->ThingId;
            });
            if (same == rewards.end()) same = rewards.insert(same, *reward), same->ThingQuantity = 0;
            same->ThingQuantity += quantity;
          }
        };
        // When both packages are the same one, it is counted only once.
        if (!comesAgain && first != usual) add(first, 0);
        add(usual, level);
        // The rewards go into a new package, so whatever else refers to the old ones keeps its
        // amounts.
        auto package = Add(RewardPackageMaster{});
        int order = 0;
        for (auto& reward : rewards) {
          reward.RewardPackageMasterId = package, reward.Order = ++order;
          Add(reward);
        }
        // Without a repeatable package the quest is passed over if another node leads to it, so
        // its first reward is not raised twice.
        auto raised = *quest;
        if (comesAgain) raised.RepeatableMRewardPackageId = package;
        else raised.FirstClearRewardPackageMasterId = package, raised.RepeatableMRewardPackageId = {};
        world.Put(raised);
      }
    }
  }

  void WeighEnemyParties() {
    for (auto& party : world.All<EnemyPartyMaster>()) {
      auto weighed = *party;
      // Starts from 0, so a value already in the row does not count. Slots whose enemy is not
      // found add nothing.
      weighed.CombatPower = 0;
      for (auto& [id, level] : EnemySlotsOf(weighed)) {
        auto enemy = world.Find<EnemyMaster>(id ? i64(*id) : 0);
        if (enemy) weighed.CombatPower += CombatPowerOf(world, *enemy, *level);
      }
      world.Put(weighed);
    }
  }

  void WeighLentStudents() {
    for (auto& lent : world.All<TrialPartyCharacterMaster>()) {
      // The lender is a player with exactly one student, the lent one, and is kept in a variable
      // because the student is read out of it.
      auto lender = LenderOf(world, *lent);
      auto weighed = *lent;
      weighed.CombatPower = StatusOf(world, lender, *lender.Only<Character>()).CombatPower;
      world.Put(weighed);
    }
  }

  // Steps through the enum by its number, so the rarities must have consecutive values in rising
  // order; Steps counts on the same.
  static CharacterRarities Next(CharacterRarities rarity) { return CharacterRarities(static_cast<int>(rarity) + 1); }
  static int Steps(CharacterRarities from, CharacterRarities to) {
    return static_cast<int>(to) - static_cast<int>(from);
  }

  GameWorld& world;
  // The highest id given out so far, by record type; 0 means that the rows have not been searched
  // yet.
  std::map<const records::Type*, i64> lastId;
};

}  // namespace

// Call it once for a world: Add always takes fresh ids, so a second run would add another set of
// rows beside the first.
void AddGrowthTables(GameWorld& world) {
  Growth(world).AddAll();
  AddGachaLineups(world);
}

}  // namespace standin
