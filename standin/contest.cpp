#include "standin/contest.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "api/records/skill.h"
#include "base/random.h"

namespace standin {

namespace contest {
namespace {

constexpr int FullGauge = 100, GaugeForActing = 25, GaugeForHits = 10;
constexpr double Advantage = 1.25, Disadvantage = 0.8, CriticalFactor = 1.5, Scatter = 0.05;

/// How skills name their values in their descriptions; the contest reads what the player reads.
constexpr std::string_view Power = "威力", Hits = "回数", Healing = "回復", Turns = "継続", ShieldShare = "シールド";
constexpr std::pair<std::string_view, SkillEffectTypes> Lasting[] = {{"攻撃", SkillEffectTypes::StatusAttack},
                                                                     {"防御", SkillEffectTypes::StatusDefense},
                                                                     {"素早さ", SkillEffectTypes::StatusSpeed},
                                                                     {"会心", SkillEffectTypes::StatusCriticalChance}};

double ValueAt(const SkillTemplateTag& tag, i32 level) {
  auto& values = tag.Values;
  if (tag.InterpolationMode == ValueInterpolationModes::Fixed || values.size() == 1) return values[0]->Value;
  std::size_t upper = 0;
  while (upper < values.size() && values[upper]->Level <= level) ++upper;
  if (upper == 0) return values[0]->Value;
  if (upper == values.size() || tag.InterpolationMode == ValueInterpolationModes::Stepped) {
    return values[upper - 1]->Value;
  }
  auto &from = *values[upper - 1], &to = *values[upper];
  return from.Value + (to.Value - from.Value) * (level - from.Level) / (to.Level - from.Level);
}

/// Whom each attribute beats.
CharacterAttributes Beaten(CharacterAttributes attribute) {
  switch (attribute) {
    case CharacterAttributes::Aggressive: return CharacterAttributes::Shy;
    case CharacterAttributes::Shy: return CharacterAttributes::Cute;
    case CharacterAttributes::Cute: return CharacterAttributes::Smart;
    case CharacterAttributes::Smart: return CharacterAttributes::Aggressive;
    case CharacterAttributes::Comical: return CharacterAttributes::Clever;
    case CharacterAttributes::Clever: return CharacterAttributes::Comical;
    default: return CharacterAttributes::Unknown;
  }
}

struct Aura {
  AuraView view;
  double share{};  // +0.1 is 10 % more
};

struct Pawn {
  const Fighter* fighter{};
  PawnId id;
  i64 hp{}, shield{};
  i32 action{}, passive{}, gauge{};
  std::map<i64, i32> rest;  // turns until a skill can be used again
  std::vector<Aura> auras;

  bool IsOut() const { return hp <= 0; }
  const StatusMasterView& Base() const { return *fighter->view.Status; }
  double Factor(SkillEffectTypes type) const {
    double factor = 1;
    for (auto& aura : auras) {
      if (aura.view.SkillEffectType == type) factor += aura.share;
    }
    return std::max(0.2, factor);
  }
  double Attack() const { return static_cast<double>(Base().Attack) * Factor(SkillEffectTypes::StatusAttack); }
  double Defense() const { return static_cast<double>(Base().Defense) * Factor(SkillEffectTypes::StatusDefense); }
  double Speed() const { return static_cast<double>(Base().Speed) * Factor(SkillEffectTypes::StatusSpeed); }
  bool HasExtra() const {
    return std::ranges::any_of(fighter->skills, [](auto& s) { return s.master->Type == SkillTypes::Extra; });
  }

  StatusView Status() const {
    return {.CurrentHp = std::max<i64>(0, hp),
            .MaxHp = Base().Hp,
            .CurrentAp = action,
            .MaxAp = fighter->actionPoints,
            .CurrentPp = passive,
            .MaxPp = fighter->passivePoints,
            .CurrentEp = gauge,
            .MaxEp = HasExtra() ? FullGauge : 0,
            .Attack = static_cast<i64>(Attack()),
            .Defense = static_cast<i64>(Defense()),
            .Speed = static_cast<i64>(Speed()),
            .CriticalChanceRating = Base().CriticalChanceRating,
            .AllDamageShieldAmount = static_cast<i32>(shield)};
  }
  PawnView View() const {
    auto count = [&](AuraTypes type) {
      return static_cast<i32>(std::ranges::count_if(auras, [&](auto& aura) { return aura.view.Type == type; }));
    };
    bool isPlayers = fighter->team == Teams::Player;
    return {
        .Id = id,
        .Team = fighter->team,
        .IsDead = IsOut(),
        .Status = Status(),
        .Location = FormationLocationView{.Side = isPlayers ? FormationSides::Player : FormationSides::Enemy,
                                          .Line = fighter->place <= 3 ? FormationLines::Front : FormationLines::Back,
                                          .Position = (fighter->place - 1) % 3 + 1},
        .BuffsCount = count(AuraTypes::Buff),
        .DebuffsCount = count(AuraTypes::Debuff),
        .SustainsShieldEffect = shield > 0};
  }
};

class Contest {
 public:
  explicit Contest(const Setting& setting) : setting(setting) {}

  Outcome Play() {
    Begin();
    for (int turn = 1; turn <= setting.turns && !IsDecided(); ++turn) PlayTurn(turn);
    outcome.isWon = Living(Teams::Enemy).empty();
    Tell(BattleEndedEvent{.Outcome = outcome.isWon ? BattleOutcome::Victory : BattleOutcome::Defeat});
    double left = 0, all = 0;
    for (auto& pawn : pawns) {
      auto hp = static_cast<double>(std::max<i64>(0, pawn.hp)), whole = static_cast<double>(pawn.Base().Hp);
      if (pawn.fighter->team == Teams::Enemy) left += hp, all += whole;
      else outcome.hpLeft[pawn.fighter->place] = hp / whole;
    }
    outcome.enemyHpLeft = all > 0 ? left / all : 0;
    return std::move(outcome);
  }

 private:
  /// Events of one tick belong to one moment of the replay.
  template <class Event>
  void Tell(Event event) {
    event.Tick = tick;
    outcome.events.push_back(std::move(event));
  }
  void NextTick() { ++tick; }

  void Begin() {
    MasterDataView data{.BgmAssetId = setting.music,
                        .Features = setting.canSkip ? BattleFeatures::CanSkip : BattleFeatures::None};
    data.BattleFieldConfigurationJson = setting.field;
    for (auto& memory : setting.memories) data.Memories.push_back(memory);
    for (auto& fighter : setting.fighters) {
      Pawn pawn{.fighter = &fighter,
                .id = {fighter.place + (fighter.team == Teams::Enemy ? 100 : 0)},
                .hp = std::llround(static_cast<double>(fighter.view.Status->Hp) * fighter.hp),
                .action = fighter.actionPoints,
                .passive = fighter.passivePoints};
      auto view = fighter.view;
      view.Id = pawn.id;
      data.Pawns.push_back(view);
      for (auto& skill : fighter.skills) AddSkill(data, skill);
      pawns.push_back(std::move(pawn));
    }
    Tell(MasterDataUpdatedEvent{.MasterData = data});
    NextTick();
    for (auto& pawn : pawns) Tell(PawnSpawnedEvent{.Pawn = pawn.View()});
    NextTick();
    Tell(BattleStartedEvent{});
    NextTick();
    bool hasBoss = std::ranges::any_of(
        pawns, [](auto& pawn) { return Has(pawn.fighter->view.Flags, PawnMasterViewFlags::IsBoss); });
    Tell(WaveStartedEvent{.WaveNumber = 1, .WavesCount = 1, .HasBoss = hasBoss});
    NextTick();
  }

  /// Each skill is shown by one group: how its user moves, and what they call out.
  static void AddSkill(MasterDataView& data, const Skill& skill) {
    auto& master = *skill.master;
    auto isKnown = [&](auto& view) { return view->Id->Value == master.Id; };
    if (std::ranges::any_of(data.Skills, isKnown)) return;
    bool isExtra = master.Type == SkillTypes::Extra, isPassive = master.Type == SkillTypes::Passive;
    SkillMasterView view{
        .Id = SkillId{master.Id}, .Name = master.Name, .Type = master.Type, .ResourceCost = master.ResourceCost};
    if (isPassive) view.TriggerTiming = SkillTriggerTimings::TurnStart;
    data.Skills.push_back(view);
    data.TargetGroups.push_back(SkillTargetGroupView{.Id = SkillTargetGroupId{master.Id},
                                                     .MotionName = isExtra                             ? "Extra"
                                                                   : isPassive                         ? ""
                                                                   : master.Kind == SkillKinds::Attack ? "Default"
                                                                                                       : "Support",
                                                     .ShowExtraSkillVfx = isExtra,
                                                     .VoiceAssetId = isExtra     ? "EXSkill"
                                                                     : isPassive ? "PassiveSkill1"
                                                                                 : "ActiveSkill1"});
  }

  std::vector<Pawn*> Living(Teams team) {
    std::vector<Pawn*> living;
    for (auto& pawn : pawns) {
      if (pawn.fighter->team == team && !pawn.IsOut()) living.push_back(&pawn);
    }
    return living;
  }
  bool IsDecided() { return Living(Teams::Player).empty() || Living(Teams::Enemy).empty(); }

  void PlayTurn(int turn) {
    Tell(TurnStartedEvent{.TurnNumber = turn, .TurnsCount = setting.turns});
    NextTick();
    std::vector<Pawn*> order;
    for (auto& pawn : pawns) {
      if (!pawn.IsOut()) order.push_back(&pawn);
    }
    std::ranges::stable_sort(order, std::greater{}, [](auto* pawn) { return pawn->Speed(); });
    for (auto* pawn : order) {
      for (auto& skill : pawn->fighter->skills) {
        if (skill.master->Type == SkillTypes::Passive && pawn->passive >= skill.master->ResourceCost) {
          Use(*pawn, skill);
          break;
        }
      }
    }
    list<opt<PawnId>> acted;
    for (std::size_t i = 0; i < order.size() && !IsDecided(); ++i) {
      if (order[i]->IsOut()) continue;
      list<opt<PawnId>> next;
      for (auto later = i + 1; later < order.size(); ++later) {
        if (!order[later]->IsOut()) next.push_back(order[later]->id);
      }
      Tell(ManeuverOrderUpdatedEvent{.CurrentPawnId = order[i]->id, .PawnsToAct = next, .ActedPawns = acted});
      NextTick();
      Act(*order[i]);
      acted.push_back(order[i]->id);
    }
    for (auto* pawn : order) {
      if (pawn->IsOut()) continue;
      pawn->action = std::min(pawn->fighter->actionPoints, pawn->action + 1);
      for (auto& [skill, turns] : pawn->rest) turns = std::max(0, turns - 1);
      Tell(PawnResourcesUpdatedEvent{.PawnId = pawn->id, .Status = pawn->Status()});
    }
    NextTick();
  }

  void Act(Pawn& pawn) {
    if (auto* skill = Choose(pawn)) {
      Use(pawn, *skill);
      if (skill->master->Type != SkillTypes::Extra) pawn.gauge = std::min(FullGauge, pawn.gauge + GaugeForActing);
    } else {
      Tell(PawnSkippedManeuverEvent{.PawnId = pawn.id});
      NextTick();
    }
    EndAuras(pawn);
  }

  /// The extra skill as soon as the gauge is full, otherwise what is worth most now.
  const Skill* Choose(Pawn& pawn) {
    const Skill* best = nullptr;
    int highest = -1;
    for (auto& skill : pawn.fighter->skills) {
      auto& master = *skill.master;
      if (master.Type == SkillTypes::Extra && pawn.gauge >= FullGauge) return &skill;
      if (master.Type != SkillTypes::Active || master.ResourceCost > pawn.action || pawn.rest[master.Id] > 0) continue;
      if (auto worth = Worth(pawn, master); worth > highest) best = &skill, highest = worth;
    }
    return best;
  }

  /// Healing where somebody needs it, then what strengthens or weakens, unless it still lasts, then attacks.
  int Worth(const Pawn& pawn, const SkillMaster& skill) {
    enum { Wasted, Attack = 10, Lasting = 20, Needed = 30 };
    if (skill.Kind == SkillKinds::Attack) return Attack + skill.ResourceCost;
    if (skill.Kind == SkillKinds::Recovery) {
      bool isHurt =
          std::ranges::any_of(Living(pawn.fighter->team), [](auto* p) { return p->hp * 10 < p->Base().Hp * 7; });
      return isHurt ? Needed + skill.ResourceCost : Wasted;
    }
    bool lasts = std::ranges::any_of(pawns, [&](auto& other) {
      return std::ranges::any_of(other.auras, [&](auto& aura) { return aura.view.Name == skill.Name; });
    });
    return lasts ? Wasted : Lasting + skill.ResourceCost;
  }

  std::vector<Pawn*> Targets(Pawn& user, const SkillMaster& skill) {
    auto own = user.fighter->team, other = own == Teams::Player ? Teams::Enemy : Teams::Player;
    auto type = skill.DisplayTargetType ? *skill.DisplayTargetType : DisplayTargetTypes::Enemies;
    if (type == DisplayTargetTypes::Self) return {&user};
    auto all = Living(type == DisplayTargetTypes::Enemies ? other : own);
    if (skill.Kind == SkillKinds::Recovery) {
      std::ranges::stable_sort(all, {},
                               [](auto* p) { return static_cast<double>(p->hp) / static_cast<double>(p->Base().Hp); });
    } else {
      bool prefersBack =
          skill.DisplayTargetPriority && *skill.DisplayTargetPriority == DisplayTargetPriorities::BackLine;
      auto column = (user.fighter->place - 1) % 3;
      std::ranges::stable_sort(all, {}, [&](auto* p) {
        bool isBehind = p->fighter->place > 3;
        return std::pair(isBehind != prefersBack, std::abs((p->fighter->place - 1) % 3 - column));
      });
    }
    if (all.empty()) return all;
    auto first = all.front()->fighter->place;
    auto keep = [&](auto condition) { std::erase_if(all, [&](auto* p) { return !condition(p->fighter->place); }); };
    switch (skill.DisplayTargetRange ? *skill.DisplayTargetRange : DisplayTargetRanges::OnePawn) {
      case DisplayTargetRanges::OnePawn: all.resize(1); break;
      case DisplayTargetRanges::TwoPawns: all.resize(std::min<std::size_t>(all.size(), 2)); break;
      case DisplayTargetRanges::ThreePawns: all.resize(std::min<std::size_t>(all.size(), 3)); break;
      case DisplayTargetRanges::FourPawns: all.resize(std::min<std::size_t>(all.size(), 4)); break;
      case DisplayTargetRanges::Line: keep([&](i32 place) { return (place > 3) == (first > 3); }); break;
      case DisplayTargetRanges::Column: keep([&](i32 place) { return place % 3 == first % 3; }); break;
      default: break;
    }
    return all;
  }

  void Use(Pawn& user, const Skill& skill) {
    auto& master = *skill.master;
    auto targets = Targets(user, master);
    if (targets.empty()) return;
    SpendAndCount(user, master);
    auto aim = targets.front()->id;
    Tell(PawnPreparesSkillEvent{.Pawn = user.View(), .SkillId = SkillId{master.Id}});
    NextTick();
    Tell(PawnUsesSkillEvent{.Pawn = user.View(), .SkillId = SkillId{master.Id}, .TargetPawnId = aim});
    NextTick();

    PawnsAreTargetedEvent targeted{.TargetedBy = user.View(),
                                   .SkillTargetGroupId = SkillTargetGroupId{master.Id},
                                   .SkillId = SkillId{master.Id},
                                   .ShowExtraSkillVfx = master.Type == SkillTypes::Extra};
    for (auto* target : targets) targeted.Targets.push_back(PawnViewAndInterceptor{.Pawn = target->View()});
    Tell(std::move(targeted));
    // The first hit belongs to the moment of the skill itself, each further one to a moment of its own.
    auto hits = std::max(1, static_cast<int>(ValueOf(skill, Hits)));
    for (int hit = 0; hit < hits; ++hit) {
      if (hit > 0) NextTick();
      for (auto* target : targets) {
        if (!target->IsOut()) Apply(user, *target, skill);
      }
    }
    NextTick();
    Tell(PawnUsedSkillEvent{.Pawn = user.View(), .SkillId = SkillId{master.Id}, .TargetPawnId = aim});
    NextTick();
  }

  void SpendAndCount(Pawn& user, const SkillMaster& master) {
    bool isPlayers = user.fighter->team == Teams::Player;
    switch (master.Type) {
      case SkillTypes::Active: user.action -= master.ResourceCost, outcome.active += isPlayers; break;
      case SkillTypes::Passive: user.passive -= master.ResourceCost, outcome.passive += isPlayers; break;
      case SkillTypes::Extra: user.gauge = 0, outcome.extra += isPlayers; break;
    }
    if (master.CoolTime > 0) user.rest[master.Id] = master.CoolTime + 1;
  }

  void Apply(Pawn& user, Pawn& target, const Skill& skill) {
    if (auto power = ValueOf(skill, Power)) Hit(user, target, power / 100);
    if (auto power = ValueOf(skill, Healing)) Heal(user, target, power / 100);
    if (auto share = ValueOf(skill, ShieldShare)) {
      target.shield += static_cast<i64>(static_cast<double>(target.Base().Hp) * share / 100);
      AddAura(user, target, skill, SkillEffectTypes::Shield, 0);
    }
    if (skill.master->Kind != SkillKinds::Support && skill.master->Kind != SkillKinds::Interference) return;
    for (auto& [tag, type] : Lasting) {
      auto share = ValueOf(skill, tag) / 100;
      if (share > 0) AddAura(user, target, skill, type, skill.master->Kind == SkillKinds::Support ? share : -share);
    }
  }

  void Hit(Pawn& user, Pawn& target, double power) {
    auto flags = DamageFlags::None;
    auto damage = power * user.Attack() * user.Attack() / (user.Attack() + target.Defense());
    auto own = user.fighter->view.Attribute, other = target.fighter->view.Attribute;
    if (Beaten(own) == other) damage *= Advantage, flags = DamageFlags::Effective;
    else if (Beaten(other) == own) damage *= Disadvantage, flags = DamageFlags::Ineffective;
    auto chance = user.Base().CriticalChanceRating * user.Factor(SkillEffectTypes::StatusCriticalChance);
    if (Random::Real(0, 1) < chance)
      damage *= CriticalFactor + user.fighter->criticalDamage, flags = flags | DamageFlags::Critical;
    auto whole = std::max<i64>(1, std::llround(damage * Random::Real(1 - Scatter, 1 + Scatter)));
    auto absorbed = std::min(whole, target.shield);
    target.shield -= absorbed;
    target.hp -= whole - absorbed;
    target.gauge = target.HasExtra() ? std::min(FullGauge, target.gauge + GaugeForHits) : 0;
    bool isPlayers = user.fighter->team == Teams::Player;
    if (isPlayers) outcome.damage += whole;

    PawnReceivedDamageEvent hit{
        .Pawn = target.View(),
        .HpDamageAmount = whole - absorbed,
        .Flags = flags,
        .SourcePawn = user.View(),
        .DamageType = user.fighter->view.Type == CharacterTypes::Energy ? DamageTypes::Energy : DamageTypes::Physical};
    if (absorbed) hit.ShieldDamageAmount = absorbed;
    Tell(std::move(hit));
    if (!target.IsOut()) return;
    Tell(PawnDiedEvent{.Pawn = target.View()});
    if (!isPlayers) return;
    ++outcome.defeated;
    outcome.defeatedBosses += Has(target.fighter->view.Flags, PawnMasterViewFlags::IsBoss);
  }

  void Heal(Pawn& user, Pawn& target, double power) {
    auto amount = std::min<i64>(std::llround(power * user.Attack()), target.Base().Hp - target.hp);
    target.hp += amount;
    Tell(PawnReceivedHealingEvent{.Pawn = target.View(), .HealingAmount = amount, .SourcePawn = user.View()});
  }

  void AddAura(Pawn& user, Pawn& target, const Skill& skill, SkillEffectTypes type, double share) {
    Aura aura{.view = {.Id = AuraId{++lastAura},
                       .Type = share < 0 ? AuraTypes::Debuff : AuraTypes::Buff,
                       .SkillEffectType = type,
                       .TargetPawnId = target.id,
                       .SourcePawnId = user.id,
                       .UpdateTiming = AuraUpdateTimings::DurableTargetManeuverEnd,
                       .Duration = std::max(1, static_cast<i32>(ValueOf(skill, Turns))),
                       .Name = skill.master->Name},
              .share = share};
    target.auras.push_back(aura);
    Tell(PawnAuraAddedEvent{.Pawn = target.View(), .Aura = aura.view});
  }

  void EndAuras(Pawn& pawn) {
    if (pawn.IsOut() || pawn.auras.empty()) return;
    std::vector<Aura> ended;
    for (auto& aura : pawn.auras) {
      aura.view.Duration = *aura.view.Duration - 1;
      if (*aura.view.Duration <= 0) ended.push_back(aura);
      else Tell(PawnAuraUpdatedEvent{.PawnId = pawn.id, .Aura = aura.view});
    }
    std::erase_if(pawn.auras, [](auto& aura) { return *aura.view.Duration <= 0; });
    for (auto& aura : ended) {
      if (aura.view.SkillEffectType == SkillEffectTypes::Shield) pawn.shield = 0;
      Tell(PawnAuraRemovedEvent{.Pawn = pawn.View(), .Aura = aura.view});
    }
    NextTick();
  }

  const Setting& setting;
  std::vector<Pawn> pawns;
  Outcome outcome;
  i32 tick = 0, lastAura = 0;
};

}  // namespace

double ValueOf(const Skill& skill, std::string_view name) {
  for (auto& value : skill.master->TemplateTags) {
    if (value->TagName == name) return ValueAt(*value, skill.level);
  }
  return 0;
}

Outcome Play(const Setting& setting) { return Contest(setting).Play(); }

}  // namespace contest

}  // namespace standin
