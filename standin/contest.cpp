/*
 * Plays a whole contest between two teams at once and records it as events stamped with ticks,
 * along with the counts that the outcome holds. Play makes the fighters known, lets turns pass
 * until the contest is decided or the turns are used up, then sums up. In the rounds of a turn
 * pawns act by speed, and an action goes from Choose through Use to Apply, which hits, heals and
 * lays auras. The steps share the pawns, the wave, the tick and the number of the latest aura.
 * State must change before the event that shows it, since events carry views taken at that moment.
 */
#include "standin/contest.h"

#include <algorithm>
#include <cmath>
#include <deque>

#include "api/records/skill.h"
#include "base/random.h"
#include "standin/contest_pawn.h"
#include "standin/skill_looks.h"

namespace standin::contest {

namespace {

// What fills the gauge of the extra skill.
constexpr i32 ForEachPoint = 14, ForAHit = 4;

/// Hits weigh so much more than what is healed and guarded that most contests end in their third or fourth turn.
constexpr double Weight = 1.7;
constexpr double Advantage = 1.25, Disadvantage = 0.8, CriticalFactor = 1.5, Scatter = 0.05;
constexpr double GuardedFactor = 0.5, GuardChance = 0.35, InterceptChance = 0.45;
// The first is the chance against a target that is no faster than the user, the second the limit
// that speed can raise it to.
constexpr double MissChance = 0.05, MostMisses = 0.15;
// Taken of all hit points at each action of the one who burns, not once a turn.
constexpr double BurnShare = 0.04;
/// A hit of this part of all hit points makes somebody lose what he was gathering strength for.
constexpr double BreaksCharge = 0.12;
/// Below this the player is warned.
constexpr double Emergency = 0.3;
// Ends a turn even if somebody still has points, since not every action costs one: an extra skill
// is paid from the gauge.
constexpr int MostRounds = 12;

/// How skills name their values in their descriptions; the contest reads what the player reads.
constexpr std::string_view Power = "威力", Healing = "回復", Turns = "継続", ShieldShare = "シールド";
// The tag serves twice: as the key under which a skill's value is looked up, and as the word that
// TellWhatChanged shows to the player.
struct Change {
  std::string_view tag;
  SkillEffectTypes type;
};
constexpr Change Statuses[] = {{"攻撃", SkillEffectTypes::StatusAttack},
                               {"防御", SkillEffectTypes::StatusDefense},
                               {"行動速度", SkillEffectTypes::StatusSpeed},
                               {"会心", SkillEffectTypes::StatusCriticalChance}};
/// These happen by chance.
constexpr Change Troubles[] = {{"くらくら", SkillEffectTypes::Knockout},
                               {"ひんやり", SkillEffectTypes::Freeze},
                               {"あつあつ", SkillEffectTypes::Conflagration}};

// Needs at least one value, and the values in rising order of level. Below the first level the
// first value holds, from the last level on the last one. In between, Stepped keeps the value
// reached so far, and other modes draw a straight line: with 100 at level 1 and 200 at level 11,
// level 6 gives 100 + 100 * 5 / 10 = 150.
double ValueAt(const SkillTemplateTag& tag, i32 level) {
  auto& values = tag.Values;
  if (tag.InterpolationMode == ValueInterpolationModes::Fixed || values.size() == 1) return values[0]->Value;
  // Becomes the index of the first value whose level lies above the wanted one, so the value
  // before it is the last one reached.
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
  // Four attributes form a ring, while Comical and Clever beat each other. Hit asks first whether
  // the user beats the target, so between those two both sides get the advantage and neither the
  // disadvantage.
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

DamageTypes DamageOf(const SkillMaster& skill) {
  // The type is read from the wording of the first description alone, so a skill must have at
  // least one.
  bool isEnergy = std::string_view(skill.DescriptionTemplates.front()->Template).contains("ENダメージ");
  return isEnergy ? DamageTypes::Energy : DamageTypes::Physical;
}

bool IsLuck(double chance) { return Random::Real(0, 1) < chance; }

// Good for one contest only: Play moves the outcome out at its end, and pawns, wave and tick are
// never set back.
class Contest {
 public:
  explicit Contest(const Setting& setting) : setting(setting) {}

  Outcome Play() {
    Begin();
    // IsDecided is asked before each turn, so a contest that is won or lost leaves the remaining
    // turns unplayed.
    for (int turn = 1; turn <= setting.turns && !IsDecided(); ++turn) PlayTurn(turn);
    // Where the goal is to hold out, a living team wins when the turns are used up, even with
    // opponents still standing.
    outcome.isWon = IsWon() || (setting.goal == VictoryConditions::TurnElapsed && !Living(Teams::Player).empty());
    Tell(BattleEndedEvent{.Outcome = outcome.isWon ? BattleOutcome::Victory : BattleOutcome::Defeat});
    Count();
    // The outcome is a member, so without the move the whole list of events would be copied.
    return std::move(outcome);
  }

 private:
  using Pawns = std::vector<Pawn*>;

  /// Events of one tick belong to one moment of the replay.
  template <class Event>
  void Tell(Event event) {
    // The tick is stamped here and not by the callers. Events told between two calls of NextTick
    // share it, so where NextTick stands decides what a replay shows together.
    event.Tick = tick;
    outcome.events.push_back(std::move(event));
  }
  void NextTick() { ++tick; }

  // ---- The way of a contest

  void Begin() {
    // Comes before all other events, because those refer to skills and pawns by the ids that are
    // introduced here.
    Tell(MasterDataUpdatedEvent{.MasterData = Master()});
    Enter(setting.fighters);
    NextTick();
    Tell(BattleStartedEvent{});
    NextTick();
    StartWave();
  }

  /// Everything that a replay must know of, also of those who come later.
  MasterDataView Master() {
    MasterDataView data{.BgmAssetId = setting.music,
                        .Features = setting.canSkip ? BattleFeatures::CanSkip : BattleFeatures::None};
    data.BattleFieldConfigurationJson = setting.field;
    for (auto& memory : setting.memories) data.Memories.push_back(memory);
    // The wave counts from 0 for those who stand there at first, so waves[0] is wave 1. Enter must
    // reach the same ids later, or the events would name pawns that the master data lacks.
    auto add = [&](const Fighters& fighters, std::size_t wave) {
      for (auto& fighter : fighters) {
        auto view = fighter.view;
        view.Id = IdOf(fighter, wave);
        data.Pawns.push_back(view);
        for (auto& skill : fighter.skills) AddSkill(data, skill, fighter);
      }
    };
    add(setting.fighters, 0);
    for (std::size_t i = 0; i < setting.waves.size(); ++i) add(setting.waves[i], i + 1);
    return data;
  }

  static void AddSkill(MasterDataView& data, const Skill& skill, const Fighter& user) {
    auto& master = *skill.master;
    // Several fighters may have the same skill, and it is listed once. The look is checked apart
    // from that, by its own id, since it depends on the user as well as on the skill.
    if (std::ranges::none_of(data.Skills, [&](auto& view) { return view->Id->Value == master.Id; })) {
      data.Skills.push_back(SkillMasterView{.Id = SkillId{master.Id},
                                            .Name = master.Name,
                                            .Type = master.Type,
                                            .ResourceCost = master.ResourceCost,
                                            .TriggerTiming = TimingOf(master)});
    }
    auto look = LookOf(skill, user);
    if (std::ranges::none_of(data.TargetGroups, [&](auto& known) { return known->Id->Value == look.Id->Value; })) {
      data.TargetGroups.push_back(std::move(look));
    }
  }

  // Players keep their place as id, opponents get a hundred for each wave on top: place 2 is 102
  // in the first wave and 202 in the second. IsWon relies on these ranges to tell the waves apart.
  static PawnId IdOf(const Fighter& fighter, std::size_t wave) {
    return {fighter.team == Teams::Player ? fighter.place : fighter.place + 100 * (static_cast<i64>(wave) + 1)};
  }

  void Enter(const Fighters& fighters) {
    for (auto& fighter : fighters) {
      // The pawn keeps a pointer to its fighter in the setting, so the setting must outlive the
      // contest.
      auto& pawn =
          pawns.emplace_back(Pawn{.fighter = &fighter,
                                  .id = IdOf(fighter, wave),
                                  .hp = std::llround(static_cast<double>(fighter.view.Status->Hp) * fighter.hp),
                                  .action = fighter.actionPoints,
                                  .passive = fighter.passivePoints});
      pawn.Excite(static_cast<i32>(fighter.excitement * FullGauge));
      Tell(PawnSpawnedEvent{.Pawn = pawn.View()});
    }
  }

  // To be called after Enter, since it looks for a boss among the opponents who already stand
  // there. The count has one wave more than setting.waves, because the first opponents are listed
  // with the player's team.
  void StartWave() {
    bool hasBoss = std::ranges::any_of(Living(Teams::Enemy), &Pawn::IsBoss);
    Tell(WaveStartedEvent{.WaveNumber = static_cast<i32>(wave) + 1,
                          .WavesCount = static_cast<i32>(setting.waves.size()) + 1,
                          .HasBoss = hasBoss});
    NextTick();
  }

  // Pawns who are out stay in the list for good, so whoever wants only those still standing has to
  // ask here or check IsOut.
  Pawns Living(Teams team) {
    Pawns living;
    for (auto& pawn : pawns) {
      if (pawn.fighter->team == team && !pawn.IsOut()) living.push_back(&pawn);
    }
    return living;
  }
  bool IsWaveOver() { return Living(Teams::Enemy).empty() || IsDecided(); }
  bool IsLastWave() const { return wave == setting.waves.size(); }
  /// Some quests are over as soon as one of the last wave is out.
  bool IsWon() {
    if (!IsLastWave()) return false;
    // Pawns of earlier waves are still in the list, and one of them may have had the target's
    // place. The id rules them out: with two further waves the last one has wave 2, and only ids
    // above 300 count.
    return Living(Teams::Enemy).empty() ||
           (setting.goal == VictoryConditions::PawnKilled && std::ranges::any_of(pawns, [&](auto& pawn) {
              return pawn.IsOut() && !pawn.IsPlayers() && pawn.fighter->place == setting.target &&
                     pawn.id.Value > 100 * static_cast<i64>(wave + 1);
            }));
  }
  bool IsDecided() { return Living(Teams::Player).empty() || IsWon(); }

  void PlayTurn(int turn) {
    Tell(TurnStartedEvent{.TurnNumber = turn, .TurnsCount = setting.turns});
    NextTick();
    // The order is a snapshot, and somebody in it may fall before it is his time. Answer checks
    // that itself.
    for (auto* pawn : BySpeed()) Answer(*pawn, SkillTriggerTimings::TurnStart);
    // The contest goes on as long as anybody has points for something.
    for (int round = 0; round < MostRounds && PlayRound(); ++round) continue;
    for (auto* pawn : BySpeed()) Answer(*pawn, SkillTriggerTimings::TurnEnd);
    if (IsDecided()) return;
    // As the contest is not decided here, no opponents left means that this was not the last wave,
    // so waves[wave] exists.
    if (Living(Teams::Enemy).empty()) {
      // The index is raised before Enter runs, so the newcomers get the ids of their own wave:
      // waves[0] enters as wave 1, as Master has told it.
      Enter(setting.waves[wave++]);
      NextTick();
      StartWave();
    }
    // Comes after the next wave has joined, and tells the resources of the newcomers too. Points
    // are set back to their full number, so unspent ones are not carried over.
    for (auto* pawn : BySpeed()) {
      pawn->action = pawn->fighter->actionPoints;
      pawn->passive = pawn->fighter->passivePoints;
      for (auto& [skill, turns] : pawn->rest) turns = std::max(0, turns - 1);
      TellResources(*pawn);
    }
    NextTick();
  }

  Pawns BySpeed() {
    Pawns order;
    for (auto& pawn : pawns) {
      if (!pawn.IsOut()) order.push_back(&pawn);
    }
    // The fastest comes first. Equal speeds keep the order in which the pawns entered, which the
    // stable sort guarantees.
    std::ranges::stable_sort(order, std::greater{}, [](auto* pawn) { return pawn->Speed(); });
    return order;
  }

  /// Everybody who still has points and a use for them acts once, and who is helpless waits. False when nobody did.
  bool PlayRound() {
    auto order = BySpeed();
    // Action points are needed even for an extra skill, although using it takes none. Who is
    // helpless stays in the order, because his lost action has to pass for his trouble to end.
    std::erase_if(order, [&](auto* pawn) { return pawn->action <= 0 || (!pawn->IsHelpless() && !Choose(*pawn)); });
    list<opt<PawnId>> acted;
    for (std::size_t i = 0; i < order.size() && !IsWaveOver(); ++i) {
      // Asked again, since the actions before this one may have taken him out, used up his targets
      // or cast what he wanted to cast.
      if (order[i]->IsOut() || (!order[i]->IsHelpless() && !Choose(*order[i]))) continue;
      list<opt<PawnId>> next;
      for (auto later = i + 1; later < order.size(); ++later) {
        if (!order[later]->IsOut()) next.push_back(order[later]->id);
      }
      Tell(ManeuverOrderUpdatedEvent{.CurrentPawnId = order[i]->id, .PawnsToAct = next, .ActedPawns = acted});
      NextTick();
      Act(*order[i]);
      acted.push_back(order[i]->id);
    }
    // An empty list of those who acted ends the rounds of this turn, and so does a wave that is
    // over. The next wave is not brought in here but at the end of the turn.
    return !acted.empty() && !IsWaveOver();
  }

  void TellResources(const Pawn& pawn) { Tell(PawnResourcesUpdatedEvent{.PawnId = pawn.id, .Status = pawn.Status()}); }

  // ---- One of them acts

  void Act(Pawn& pawn) {
    // Chosen anew, and by chance another skill may win than in PlayRound, which only needed to
    // know that there is one.
    auto* skill = pawn.IsHelpless() ? nullptr : Choose(pawn);
    // Marks the newest aura before the action. EndAuras counts down only those up to this number,
    // so that an aura which the action itself lays on its user does not lose a turn at once.
    auto latest = lastAura;
    if (!skill) {
      // All points go, not one, so somebody helpless misses the rest of his turn and not just a
      // single action.
      pawn.action = 0;
      Tell(PawnSkippedManeuverEvent{.PawnId = pawn.id});
      NextTick();
    } else if (pawn.IsBoss() && skill->master->Type == SkillTypes::Extra && !pawn.charged) {
      Charge(pawn, *skill);
    } else {
      if (pawn.charged) StopCharging(pawn);
      if (skill->master->Kind == SkillKinds::Attack) Answer(pawn, SkillTriggerTimings::BeforeSkillUse);
      // Taken again after the passive skills, so their auras count as older than the action: one
      // that lasts a single turn strengthens this attack and ends right after it.
      latest = lastAura;
      Use(pawn, *skill);
    }
    if (!pawn.IsOut()) EndAuras(pawn, latest);
  }

  /// Bosses spend an action on charging their extra skill, so that the player sees it coming and can stop it.
  void Charge(Pawn& pawn, const Skill& skill) {
    // The gauge stays full while charging. It is emptied when the skill is used, and halved when a
    // hit breaks the charge.
    pawn.charged = &skill;
    pawn.hurtWhileCharging = 0;
    pawn.action = std::max(0, pawn.action - 1);
    Tell(PawnChargesSkillEvent{.Pawn = pawn.View(), .SkillId = SkillId{skill.master->Id}});
    NextTick();
  }
  void StopCharging(Pawn& pawn) {
    pawn.charged = nullptr;
    Tell(PawnStoppedChargingSkillEvent{.Pawn = pawn.View()});
    NextTick();
  }

  /// The extra skill as soon as the gauge is full, otherwise what is worth most now.
  const Skill* Choose(Pawn& pawn) {
    // A charged skill goes before everything else, without a look at cost, gauge or targets.
    if (pawn.charged) return pawn.charged;
    const Skill* best = nullptr;
    double highest = 0;
    for (auto& skill : pawn.fighter->skills) {
      auto& master = *skill.master;
      bool isReady = master.Type == SkillTypes::Extra && pawn.gauge >= FullGauge;
      // An extra skill needs only a full gauge. Active ones must be affordable, rested and have a
      // target; passive ones are never chosen here, as they come through Answer.
      if (!isReady && (master.Type != SkillTypes::Active || master.ResourceCost > pawn.action ||
                       pawn.rest[master.Id] > 0 || Targets(pawn, skill).empty())) {
        continue;
      }
      if (isReady && Targets(pawn, skill).empty()) continue;
      if (isReady) return &skill;
      // Has to be more than 0, so a skill that Worth rates at 0 is not used even if there is
      // nothing else to do.
      if (auto worth = Worth(pawn, master); worth > highest) best = &skill, highest = worth;
    }
    return best;
  }

  /// Healing where somebody needs it, then what strengthens or weakens, unless it still lasts, then attacks.
  double Worth(const Pawn& pawn, const SkillMaster& skill) {
    // With a cost of 2, an attack is worth 14 to 20 and a skill that strengthens or weakens 13 to
    // 19, so the mood decides between them. Healing starts at 30 and comes before both, but counts
    // only when somebody of the team is below 70 percent.
    constexpr double Attack = 10, Lasting = 9, Needed = 30, Mood = 6;
    double mood = Random::Real(0, Mood);
    if (skill.Kind == SkillKinds::Attack) return Attack + 2 * skill.ResourceCost + mood;
    if (skill.Kind == SkillKinds::Recovery) {
      bool isHurt = std::ranges::any_of(Living(pawn.fighter->team), [](auto* p) { return p->HpShare() < 0.7; });
      return isHurt ? Needed + skill.ResourceCost : 0;
    }
    return Lasts(pawn, skill) ? 0 : Lasting + 2 * skill.ResourceCost + mood;
  }

  /// Whether what this skill does still goes on, cast by somebody of the user's own side.
  bool Lasts(const Pawn& user, const SkillMaster& skill) {
    // Compares names and not ids, so skills of the same name hold each other back. Auras of the
    // other team do not count.
    return std::ranges::any_of(pawns, [&](auto& pawn) {
      return std::ranges::any_of(pawn.auras, [&](auto& aura) {
        return aura.view.Name == skill.Name && SourceOf(aura).fighter->team == user.fighter->team;
      });
    });
  }
  const Pawn& SourceOf(const Aura& aura) const {
    // Has no answer for an unknown id. It relies on pawns never leaving the list, so the source of
    // an aura is found even when he is already out.
    return *std::ranges::find(pawns, aura.view.SourcePawnId->Value, [](auto& pawn) { return pawn.id.Value; });
  }

  // Picks who is affected, best target first, in three steps: the side, the order, then the range
  // measured from the first one. An empty result means that the skill has no use now, and Choose,
  // Answer and Use all pass over it then.
  Pawns Targets(Pawn& user, const Skill& skill) {
    auto& master = *skill.master;
    auto own = user.fighter->team, other = own == Teams::Player ? Teams::Enemy : Teams::Player;
    auto type = master.DisplayTargetType ? *master.DisplayTargetType : DisplayTargetTypes::Enemies;
    auto all = type == DisplayTargetTypes::Self      ? Pawns{&user}
               : type == DisplayTargetTypes::Enemies ? Living(other)
                                                     : Living(own);
    if (master.Kind == SkillKinds::Recovery) {
      // Whoever has all his hit points is no target, so healing is not spent on a team that is
      // whole. The others follow from the worst hurt upwards.
      std::erase_if(all, [](auto* p) { return p->hp >= p->Base().Hp; });
      std::ranges::stable_sort(all, {}, &Pawn::HpShare);
    } else {
      bool prefersBack =
          master.DisplayTargetPriority && *master.DisplayTargetPriority == DisplayTargetPriorities::BackLine;
      // False sorts before true, so the preferred line comes first and the distance in columns
      // decides only within a line. Without a preference for the back, somebody in front two
      // columns away goes before somebody behind in the user's own column.
      std::ranges::stable_sort(all, {}, [&](auto* p) {
        return std::pair(p->IsInFront() == prefersBack, std::abs(p->Column() - user.Column()));
      });
    }
    if (all.empty()) return all;
    // A copy of the pointer, since the ranges below erase from the list while comparing with it.
    auto first = all.front();
    auto keep = [&](std::size_t most) { all.resize(std::min(all.size(), most)); };
    switch (master.DisplayTargetRange ? *master.DisplayTargetRange : DisplayTargetRanges::OnePawn) {
      case DisplayTargetRanges::OnePawn: keep(1); break;
      case DisplayTargetRanges::TwoPawns: keep(2); break;
      case DisplayTargetRanges::ThreePawns: keep(3); break;
      case DisplayTargetRanges::FourPawns: keep(4); break;
      case DisplayTargetRanges::Line:
        std::erase_if(all, [&](auto* p) { return p->IsInFront() != first->IsInFront(); });
        break;
      case DisplayTargetRanges::Column:
        std::erase_if(all, [&](auto* p) { return p->Column() != first->Column(); });
        break;
      default: break;
    }
    return all;
  }

  // ---- Skills

  /// Passive skills come by themselves at their time, one at a time. Those that cost nothing, as memories lend them, hold
  /// up no other.
  void Answer(Pawn& pawn, SkillTriggerTimings timing) {
    // Only one skill that costs points may answer in one call, even if there are points for more.
    // Free ones before and after it still come.
    bool hasAnswered = false;
    for (auto& skill : pawn.fighter->skills) {
      // Asked before each skill, as the one before may have ended the wave.
      if (pawn.IsOut() || pawn.IsHelpless() || IsWaveOver()) return;
      auto known = TimingOf(*skill.master);
      auto cost = skill.master->ResourceCost;
      if (!known || *known != timing || (cost && hasAnswered) || pawn.passive < cost || Lasts(pawn, *skill.master) ||
          Targets(pawn, skill).empty()) {
        continue;
      }
      Use(pawn, skill);
      hasAnswered |= cost > 0;
    }
  }

  /// The first hit belongs to the moment of the skill itself, each further one to a moment of its own.
  void Use(Pawn& user, const Skill& skill) {
    auto& master = *skill.master;
    auto targets = Targets(user, skill);
    if (targets.empty()) return;
    // Spent before the first event, so that the views in it already show the points and the gauge
    // after payment.
    SpendAndCount(user, master);
    SkillId id{master.Id};
    auto aim = targets.front()->id;
    Tell(PawnPreparesSkillEvent{.Pawn = user.View(), .SkillId = id});
    Tell(PawnUsesSkillEvent{.Pawn = user.View(), .SkillId = id, .TargetPawnId = aim});
    TellResources(user);
    NextTick();

    // No blows back means that nobody steps in or that this is no attack; then everybody takes his
    // own.
    auto blows = master.Kind == SkillKinds::Attack ? Intercepted(targets) : Blows();
    if (blows.empty()) {
      for (auto* target : targets) blows.push_back({target, target});
    }
    PawnsAreTargetedEvent targeted{.TargetedBy = user.View(),
                                   .SkillTargetGroupId = LookIdOf(skill, *user.fighter),
                                   .SkillId = id,
                                   .ShowExtraSkillVfx = master.Type == SkillTypes::Extra};
    for (auto& [aimedAt, taker] : blows) {
      auto& one = targeted.Targets.emplace_back(PawnViewAndInterceptor{.Pawn = aimedAt->View()});
      if (taker != aimedAt) one.Edit().Interceptor = taker->View();
    }
    Tell(std::move(targeted));
    // Three hits fall on three ticks in a row, the first on the tick on which the targets were
    // told. Who falls under one of them is left out of the following ones.
    for (int hit = 0, hits = HitsOf(skill); hit < hits; ++hit) {
      if (hit > 0) NextTick();
      for (auto& blow : blows) {
        if (!blow.taker->IsOut()) Apply(user, blow, skill);
      }
    }
    NextTick();
    Tell(PawnUsedSkillEvent{.Pawn = user.View(), .SkillId = id, .TargetPawnId = aim});
    for (auto& [aimedAt, taker] : blows) {
      if (!taker->IsOut() && taker->HpShare() <= Emergency) TellResources(*taker);
    }
    NextTick();
  }

  void SpendAndCount(Pawn& user, const SkillMaster& master) {
    bool isPlayers = user.IsPlayers();
    switch (master.Type) {
      case SkillTypes::Active: user.action -= master.ResourceCost, outcome.active += isPlayers; break;
      case SkillTypes::Passive: user.passive -= master.ResourceCost, outcome.passive += isPlayers; break;
      case SkillTypes::Extra: user.gauge = 0, outcome.extra += isPlayers; break;
    }
    // Points spent fill the gauge: a cost of 2 gives 28, a free skill nothing. The extra skill is
    // left out, or it would begin to refill the gauge it has just emptied.
    if (master.Type != SkillTypes::Extra) user.Excite(ForEachPoint * master.ResourceCost);
    // One more than the skill says, because the end of the current turn already takes one off.
    // With a cool time of 2, 3 is set, 2 is left when the next turn begins, and the skill rests
    // for two whole turns.
    if (master.CoolTime > 0) user.rest[master.Id] = master.CoolTime + 1;
  }

  struct Blow {
    Pawn *aimedAt, *taker;
  };
  using Blows = std::vector<Blow>;

  /// Somebody strong steps before a friend, unless the attack is for all.
  Blows Intercepted(const Pawns& targets) {
    constexpr std::size_t MostGuarded = 2;
    if (targets.size() > MostGuarded) return {};
    for (auto* friendly : Living(targets.front()->fighter->team)) {
      bool isAimedAt = std::ranges::find(targets, friendly) != targets.end();
      // The draw stands last, so only somebody who could step in has one. The first to succeed
      // takes the blows for all targets: with two such tanks the chance is 1 - 0.55 * 0.55, about
      // 70 percent.
      if (friendly->fighter->view.RoleType != CharacterRoleTypes::Tank || isAimedAt || friendly->IsHelpless() ||
          friendly->HpShare() < 0.4 || friendly->charged || !IsLuck(InterceptChance)) {
        continue;
      }
      Blows blows;
      for (auto* target : targets) blows.push_back({target, friendly});
      return blows;
    }
    return {};
  }

  // Runs once for each hit and each blow, on the one who takes it and not on the one aimed at.
  // Values are percentages, so a power of 150 becomes 1.5.
  void Apply(Pawn& user, const Blow& blow, const Skill& skill) {
    auto& target = *blow.taker;
    if (auto power = ValueOf(skill, Power)) {
      bool hits = Hit(user, blow, power / 100, *skill.master);
      // A miss, or a target that falls, also ends whatever else the skill would have brought with
      // this hit.
      if (!hits || target.IsOut()) return;
    }
    if (auto power = ValueOf(skill, Healing)) Heal(user, target, power / 100);
    if (auto share = ValueOf(skill, ShieldShare)) {
      // Adds to what is left of an older shield: 20 percent of 10000 hit points are 2000 more. The
      // aura carries no amount, only how long the shield lasts.
      target.shield += static_cast<i64>(static_cast<double>(target.Base().Hp) * share / 100);
      AddAura(user, target, skill, SkillEffectTypes::Shield, 0);
    }
    for (auto& [tag, type] : Troubles) {
      // Trouble of one kind does not pile up: who already has it is not drawn for. Otherwise each
      // hit is a new chance.
      if (!target.Sustains(type) && IsLuck(ValueOf(skill, tag) / 100)) AddAura(user, target, skill, type, 0);
    }
    // An attack or a healing skill changes no status, even if its description names such a value.
    if (skill.master->Kind != SkillKinds::Support && skill.master->Kind != SkillKinds::Interference) return;
    for (auto& [tag, type] : Statuses) {
      auto share = ValueOf(skill, tag) / 100;
      if (share > 0) AddAura(user, target, skill, type, skill.master->Kind == SkillKinds::Support ? share : -share);
    }
  }

  /// False when it went past.
  bool Hit(Pawn& user, const Blow& blow, double power, const SkillMaster& skill) {
    auto& target = *blow.taker;
    bool isIntercepted = blow.taker != blow.aimedAt, isSure = skill.Type == SkillTypes::Extra;
    PawnReceivedDamageEvent hit{.SourcePawn = user.View(), .DamageType = DamageOf(skill)};
    if (isIntercepted) hit.OriginalPawn = blow.aimedAt->View();

    // By how much the target is faster, as a share and never below 0. At 120 against 100 it is
    // 0.2, and the chance to miss is 0.05 + 0.2 * 0.2 = 0.09. From half as fast again it stays at
    // 0.15.
    double faster = std::max(0.0, target.Speed() / std::max(1.0, user.Speed()) - 1);
    if (!isSure && !isIntercepted && !target.IsHelpless() && IsLuck(std::min(MostMisses, MissChance + faster * 0.2))) {
      hit.Flags = DamageFlags::Miss;
      hit.Pawn = target.View();
      Tell(std::move(hit));
      return false;
    }

    // Defense lessens damage without ever bringing it to nothing. With power 1 and both values at
    // 1000 it is 1.7 * 1000 * 1000 / 2000 = 850, before attributes, guard and chance.
    auto damage = Weight * power * user.Attack() * user.Attack() / (user.Attack() + target.Defense());
    auto own = user.fighter->view.Attribute, other = target.fighter->view.Attribute;
    if (Beaten(own) == other) damage *= Advantage + user.fighter->advantageDamage, hit.Flags = DamageFlags::Effective;
    else if (Beaten(other) == own) damage *= Disadvantage, hit.Flags = DamageFlags::Ineffective;
    bool isTank = target.fighter->view.RoleType == CharacterRoleTypes::Tank && !target.IsHelpless();
    // Somebody who stepped in always guards. A guarded blow is never critical, as the second draw
    // happens only without the first.
    if (isIntercepted || (isTank && IsLuck(GuardChance))) {
      damage *= GuardedFactor, hit.Flags = hit.Flags | DamageFlags::Guarded;
    } else if (IsLuck(user.CriticalChance())) {
      damage *= CriticalFactor + user.fighter->criticalDamage, hit.Flags = hit.Flags | DamageFlags::Critical;
    }
    // At least 1 after rounding, so a blow that lands always takes something from the shield or
    // the hit points.
    Hurt(user, target, std::max<i64>(1, std::llround(damage * Random::Real(1 - Scatter, 1 + Scatter))), std::move(hit));
    return true;
  }

  void Hurt(Pawn& user, Pawn& target, i64 amount, PawnReceivedDamageEvent hit) {
    // The shield goes first and hit points stop at 0. A blow of 500 on a shield of 200 and 250 hit
    // points loses 250, not 300, and only this loss counts for the outcome and for breaking a
    // charge.
    auto absorbed = std::min(amount, target.shield);
    target.shield -= absorbed;
    auto before = target.hp;
    target.hp = std::max<i64>(0, target.hp - (amount - absorbed));
    target.Excite(ForAHit);
    auto lost = before - target.hp;
    if (!target.IsPlayers()) outcome.damage += lost;

    hit.Pawn = target.View();
    hit.HpDamageAmount = lost;
    if (absorbed) hit.ShieldDamageAmount = absorbed;
    Tell(std::move(hit));
    if (target.IsOut()) {
      target.charged = nullptr;
      Tell(PawnDiedEvent{.Pawn = target.View()});
      // Only what the player's team defeats is counted.
      if (!user.IsPlayers()) return;
      ++outcome.defeated;
      outcome.defeatedBosses += target.IsBoss();
    } else if (target.charged) {
      target.hurtWhileCharging += lost;
      // Losses add up over all blows since the charge began. With 10000 hit points the charge
      // breaks at 1200, and half of the gauge is gone with it.
      if (static_cast<double>(target.hurtWhileCharging) < BreaksCharge * static_cast<double>(target.Base().Hp)) return;
      target.charged = nullptr;
      target.gauge /= 2;
      Tell(PawnStoppedChargingSkillEvent{.Pawn = target.View()});
    }
  }

  void Heal(Pawn& user, Pawn& target, double power) {
    // Grows with the attack of the one who heals, and stops at what the target lacks.
    auto amount = std::min<i64>(std::llround(power * user.Attack()), target.Base().Hp - target.hp);
    if (amount <= 0) return;
    target.hp += amount;
    // Keeps the damage a net figure: what opponents win back is taken off again.
    if (!target.IsPlayers()) outcome.damage -= amount;
    Tell(PawnReceivedHealingEvent{.Pawn = target.View(), .HealingAmount = amount, .SourcePawn = user.View()});
  }

  // ---- What lasts

  void AddAura(Pawn& user, Pawn& target, const Skill& skill, SkillEffectTypes type, double share) {
    bool isTrouble = std::ranges::find(Troubles, type, &Change::type) != std::end(Troubles);
    // Trouble has fixed lengths, whatever the skill says. Other effects last as long as the
    // skill's value says, but at least 1, which also covers a skill that names no length.
    auto turns = isTrouble ? (type == SkillEffectTypes::Conflagration ? 2 : 1)
                           : std::max(1, static_cast<i32>(ValueOf(skill, Turns)));
    // Numbers rise over the whole contest, and EndAuras depends on that to tell old auras from new
    // ones.
    Aura aura{.view = {.Id = AuraId{++lastAura},
                       .Type = share < 0 || isTrouble ? AuraTypes::Debuff : AuraTypes::Buff,
                       .SkillEffectType = type,
                       .TargetPawnId = target.id,
                       .SourcePawnId = user.id,
                       .UpdateTiming = AuraUpdateTimings::DurableTargetManeuverEnd,
                       .Duration = turns,
                       .Name = skill.master->Name},
              .share = share};
    target.auras.push_back(aura);
    if (skill.master->Type != SkillTypes::Passive) TellWhatChanged(target, aura);
    Tell(PawnAuraAddedEvent{.Pawn = target.View(), .Aura = aura.view});
  }

  /// Lets the battle show a change of somebody's status, by an effect and a word.
  void TellWhatChanged(const Pawn& target, const Aura& aura) {
    text name;
    for (auto& [tag, type] : Statuses) {
      if (type == aura.view.SkillEffectType) name = text(tag) + (aura.share < 0 ? "ダウン" : "アップ");
    }
    for (auto& [tag, type] : Troubles) {
      if (type == aura.view.SkillEffectType) name = text(tag) + "！";
    }
    // A shield is in neither table, so it gets no word and no effect here.
    if (name.empty()) return;
    Tell(PawnReceivedVfxEvent{.Pawn = target.View(),
                              .VfxAssetId = aura.view.Type == AuraTypes::Buff ? "StatusUp" : "StatusDown",
                              .DisplayText = name,
                              .AuraType = aura.view.Type});
  }

  /// An action has passed for all that lay on somebody when it began. What it has brought, up to `latest`, begins now.
  void EndAuras(Pawn& pawn, i32 latest) {
    if (pawn.auras.empty()) return;
    // Before the countdown, so that fire still burns in its last action: with a length of 2 it
    // burns twice.
    Burn(pawn);
    std::vector<Aura> ended;
    for (auto& aura : pawn.auras) {
      if (aura.view.Id->Value > latest) continue;
      aura.view.Duration = *aura.view.Duration - 1;
      if (*aura.view.Duration <= 0) ended.push_back(aura);
      else Tell(PawnAuraUpdatedEvent{.PawnId = pawn.id, .Aura = aura.view});
    }
    // Ended auras are erased before their events are told, so that the views in those no longer
    // count them. The copies keep what the events have to say.
    std::erase_if(pawn.auras, [](auto& aura) { return *aura.view.Duration <= 0; });
    for (auto& aura : ended) {
      // The amount is shared by all shields of a pawn, so it stays until the last of their auras
      // is gone.
      if (!pawn.Sustains(SkillEffectTypes::Shield)) pawn.shield = 0;
      Tell(PawnAuraRemovedEvent{.Pawn = pawn.View(), .Aura = aura.view});
    }
    NextTick();
  }

  /// Takes hit points from somebody who burns, but never the last one, and from a giant no more than a blow would.
  void Burn(Pawn& pawn) {
    auto burning = std::ranges::find(pawn.auras, SkillEffectTypes::Conflagration,
                                     [](auto& aura) { return aura.view.SkillEffectType; });
    if (burning == pawn.auras.end()) return;
    auto& source = SourceOf(*burning);
    // With 100000 hit points the share would be 4000, but a source with an attack of 3000 takes
    // only 3000. This goes straight to the hit points and not through Hurt, so shield, gauge and
    // charge stay as they are.
    auto share = std::min(BurnShare * static_cast<double>(pawn.Base().Hp), source.Attack());
    auto amount = std::min<i64>(std::llround(share), pawn.hp - 1);
    if (amount <= 0) return;
    pawn.hp -= amount;
    if (!pawn.IsPlayers()) outcome.damage += amount;
    Tell(PawnReceivedDamageEvent{
        .Pawn = pawn.View(), .HpDamageAmount = amount, .SourcePawn = source.View(), .DamageType = DamageTypes::Energy});
  }

  void Count() {
    double left = 0, all = 0;
    auto add = [&](const Fighter& fighter, double hp) {
      left += hp, all += static_cast<double>(fighter.view.Status->Hp);
    };
    for (auto& pawn : pawns) {
      if (pawn.IsPlayers()) outcome.hpLeft[pawn.fighter->place] = std::max(0.0, pawn.HpShare());
      else add(*pawn.fighter, static_cast<double>(pawn.hp));
      if (pawn.IsBoss()) outcome.bossHpLeft = std::max(0.0, pawn.HpShare());
    }
    // Waves that never came count as unhurt. If 500 of 1000 are left in the first wave and a
    // second one of 1000 has not joined, the share is 1500 / 2000 = 0.75.
    for (auto later = wave; later < setting.waves.size(); ++later) {
      for (auto& fighter : setting.waves[later]) add(fighter, static_cast<double>(fighter.view.Status->Hp));
    }
    outcome.enemyHpLeft = all > 0 ? left / all : 0;
  }

  // Held by reference, and the pawns point into it as well.
  const Setting& setting;
  std::deque<Pawn> pawns;  // no vector: pointers to them must stay valid when later waves join
  std::size_t wave = 0;
  Outcome outcome;
  i32 tick = 0, lastAura = 0;
};

}  // namespace

// The first tag of that name counts, taken at the skill's level.
double ValueOf(const Skill& skill, std::string_view name) {
  for (auto& value : skill.master->TemplateTags) {
    if (value->TagName == name) return ValueAt(*value, skill.level);
  }
  return 0;
}

// Each call gets a contest of its own, so nothing is carried from one to the next.
Outcome Play(const Setting& setting) { return Contest(setting).Play(); }

}  // namespace standin::contest
