/*
 * Fights whole contests with a fixed source of chance and checks that their events tell a story
 * that can be replayed. Referee walks through the events once, keeps its own tally of pawns, hit
 * points, auras and charges, and stops at the first contradiction. The tests feed it the outcome
 * of contest::Play and then compare totals, kinds of events and the skills used at the start. Its
 * kinds and dealt are filled by Verdict, so they mean something only after that call.
 */
#include "standin/contest.h"

#include <map>
#include <random>
#include <set>

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "base/random.h"
#include "standin/fighters.h"
#include "standin/rows.h"

using namespace standin;

namespace {

/// Follows a contest as a replay does, and complains about what could not be shown.
class Referee {
 public:
  explicit Referee(const list<IBattleEngineEvent>& events) : events(events) {}

  // An empty text means that nothing was wrong. The position in a complaint counts from 1, as
  // place is raised before the text is built. Call it once for each Referee, because the tally is
  // not reset.
  std::string Verdict() {
    for (auto& event : events) {
      kinds.emplace(event.RecordType().name);
      if (event.Tick() < tick) Complain("time runs backwards");
      tick = event.Tick();
      if (event.As<MasterDataUpdatedEvent>() && place > 0) Complain("the master data come late");
      Follow(event);
      ++place;
      if (!wrong.empty())
        return wrong + " at event " + std::to_string(place) + ", " + std::string(event.RecordType().name);
    }
    if (!isOver) Complain("it has no end");
    // Death takes a pawn off this list, so whoever is left on it must be a living opponent. With
    // no opponent alive, a single entry is one too many.
    if (charging.size() > Living(Teams::Enemy)) Complain("somebody who is out gathers strength");
    return wrong;
  }

  std::set<std::string> kinds;
  i64 dealt = 0;  // what the opponents have lost and not got back

 private:
  struct State {
    Teams team{};
    i64 hp{};
    std::map<i32, int> auras;  // after which action each ends
    int actions = 0;
  };
  void Complain(std::string what) {
    if (wrong.empty()) wrong = std::move(what);
  }
  std::size_t Living(Teams team) const {
    return std::ranges::count_if(pawns, [&](auto& p) { return p.second.team == team && p.second.hp > 0; });
  }
  State& Of(const PawnView& view) {
    auto known = pawns.find(view.Id->Value);
    if (known == pawns.end()) Complain("nobody knows this pawn");
    return known == pawns.end() ? pawns[0] : known->second;
  }
  void MustLive(const PawnView& view) {
    if (Of(view).hp <= 0) Complain("somebody who is out acts");
  }

  void Follow(const IBattleEngineEvent& event) {
    if (isOver) Complain("it goes on after its end");
    if (auto* master = event.As<MasterDataUpdatedEvent>()) {
      for (auto& skill : master->MasterData->Skills) {
        skills.insert(skill->Id->Value);
        if (skill->TriggerTiming == opt(SkillTriggerTimings::BeforeSkillUse)) helpsAtOnce.insert(skill->Name);
      }
      for (auto& look : master->MasterData->TargetGroups) {
        looks.insert(look->Id->Value);
        if (!look->CutInAssetId.empty()) cutIns.insert(look->Id->Value);
      }
    } else if (auto* spawned = event.As<PawnSpawnedEvent>()) {
      pawns[spawned->Pawn->Id->Value] = {spawned->Pawn->Team, spawned->Pawn->Status->CurrentHp, {}};
    } else if (auto* order = event.As<ManeuverOrderUpdatedEvent>()) {
      // This event opens a pawn's action, and the count it raises is the clock by which auras run
      // out.
      ++pawns[order->CurrentPawnId->Value].actions;
    } else if (auto* uses = event.As<PawnUsesSkillEvent>()) {
      MustLive(*uses->Pawn);
      if (!skills.contains(uses->SkillId->Value)) Complain("nobody knows this skill");
    } else if (auto* targeted = event.As<PawnsAreTargetedEvent>()) {
      MustLive(*targeted->TargetedBy);
      if (!looks.contains(targeted->SkillTargetGroupId->Value)) Complain("nobody knows how this looks");
      if (targeted->TargetedBy->Team == Teams::Enemy && cutIns.contains(targeted->SkillTargetGroupId->Value))
        Complain("an opponent, who has no face for it, fills the screen");
      if (targeted->Targets.empty()) Complain("it has no target");
      // Opens the span in which hits belong to this skill. It closes with skillAt = -1 when the
      // skill has been used.
      skillAt = tick, skillHits = 0;
    } else if (auto* used = event.As<PawnUsedSkillEvent>()) {
      if (skillHits == 0 && tick - skillAt > 1 && Of(*used->Pawn).hp > 0) Complain("hits came where there were none");
      skillAt = -1;
    } else if (auto* hit = event.As<PawnReceivedDamageEvent>()) {
      // Only the first hit is tied to the tick of targeting: after a target at 40, a first hit at
      // 41 is wrong, while a second at 45 is fine. Outside a skill nothing is counted.
      if (skillAt >= 0 && skillHits++ == 0 && tick != skillAt) Complain("the first hit comes later than its skill");
      auto& pawn = Of(*hit->Pawn);
      if (pawn.hp <= 0) Complain("somebody who is out is hit");
      // The flag and the numbers must agree both ways. A hit that only the shield takes costs no
      // hit points, yet is no miss.
      if (Has(hit->Flags, DamageFlags::Miss) != (hit->HpDamageAmount == 0 && !hit->ShieldDamageAmount))
        Complain("a miss hurts, or a hit does not");
      // Lowers the tally and compares it in one go: 100 less 30 must be reported as 70. Nothing is
      // clamped at zero here.
      if ((pawn.hp -= hit->HpDamageAmount) != hit->Pawn->Status->CurrentHp) Complain("hit points do not add up");
      if (pawn.team == Teams::Enemy) dealt += hit->HpDamageAmount;
    } else if (auto* healed = event.As<PawnReceivedHealingEvent>()) {
      if (healed->HealingAmount <= 0) Complain("a healing without effect");
      if ((Of(*healed->Pawn).hp += healed->HealingAmount) != healed->Pawn->Status->CurrentHp)
        Complain("hit points do not add up after a healing");
      if (healed->Pawn->Team == Teams::Enemy) dealt -= healed->HealingAmount;
    } else if (auto* died = event.As<PawnDiedEvent>()) {
      if (Of(*died->Pawn).hp > 0) Complain("somebody healthy is out");
      charging.erase(died->Pawn->Id->Value);
    } else if (auto* added = event.As<PawnAuraAddedEvent>()) {
      auto& pawn = Of(*added->Pawn);
      // An aura with Duration 2 given in a pawn's third action ends at count 5. If its skill works
      // before skill use, the action under way counts already, contains adds up to 1 and the end
      // is 4.
      auto end = pawn.actions + *added->Aura->Duration - helpsAtOnce.contains(added->Aura->Name);
      if (!pawn.auras.emplace(added->Aura->Id->Value, end).second) Complain("two auras with one number");
    } else if (auto* removed = event.As<PawnAuraRemovedEvent>()) {
      auto& pawn = Of(*removed->Pawn);
      // Extracting finds and removes the aura at once, so a second removal of the same number
      // comes up empty.
      auto aura = pawn.auras.extract(removed->Aura->Id->Value);
      if (aura.empty()) Complain("an aura ends that was not there");
      else if (aura.mapped() != pawn.actions) Complain("it has not lasted as many actions as it says");
    } else if (auto* charges = event.As<PawnChargesSkillEvent>()) {
      MustLive(*charges->Pawn);
      if (!charging.insert(charges->Pawn->Id->Value).second) Complain("somebody gathers strength twice");
    } else if (auto* stopped = event.As<PawnStoppedChargingSkillEvent>()) {
      if (!charging.erase(stopped->Pawn->Id->Value)) Complain("somebody stops what was not begun");
    } else if (auto* ended = event.As<BattleEndedEvent>()) {
      isOver = true;
      if ((ended->Outcome == BattleOutcome::Victory) != (Living(Teams::Enemy) == 0)) Complain("the wrong side has won");
    }
  }

  const list<IBattleEngineEvent>& events;
  std::map<i64, State> pawns;
  std::set<i64> skills, looks, cutIns, charging;
  std::set<text> helpsAtOnce;  // in the action before which they are used
  std::string wrong;
  i32 tick = 0, skillAt = -1;
  int skillHits = 0, place = 0;
  bool isOver = false;
};

struct ContestTest : testing::Test {
  GameWorld world = GameWorld::Read(WORLD);
  std::mt19937 dice;

  ContestTest() {
    // The source holds a pointer to this fixture, which is why the destructor has to take it back.
    Random::SetSource([this] { return std::uniform_real_distribution(0.0, 1.0)(dice); });
  }
  ~ContestTest() { Random::SetSource({}); }

  /// Students with all kinds of skills, as strong as their opponents.
  contest::Fighters Students(i32 level) {
    EnemyPartyMaster party{.Enemy1MasterId = 106,
                           .Enemy1Level = level,
                           .Enemy2MasterId = 107,
                           .Enemy2Level = level,
                           .Enemy3MasterId = 105,
                           .Enemy3Level = level,
                           .Enemy4MasterId = 104,
                           .Enemy4Level = level,
                           .Enemy5MasterId = 101,
                           .Enemy5Level = level};
    // The students are built as opponents and then change sides, so team and flags both have to be
    // set anew.
    auto students = OpponentsOf(world, party);
    for (auto& student : students) {
      student.team = Teams::Player;
      student.view.Flags = PawnMasterViewFlags::None;
    }
    return students;
  }
};

}  // namespace

TEST_F(ContestTest, EveryContestCanBeShownAndEnds) {
  std::set<std::string> kinds;
  int won = 0, lost = 0;
  for (auto& party : world.All<EnemyPartyMaster>()) {
    auto opponents = OpponentsOf(world, *party);
    for (unsigned seed = 0; seed < 6; ++seed) {
      // Seeding before each contest makes it repeatable from the party and seed that a failure
      // names.
      dice.seed(seed);
      contest::Setting setting{
          .fighters = Students(std::max(1, opponents.front().view.Level / (1 + static_cast<i32>(seed % 3)))),
          .waves = WavesOf(world, *party)};
      setting.fighters.insert(setting.fighters.end(), opponents.begin(), opponents.end());
      auto outcome = contest::Play(setting);
      Referee referee(outcome.events);
      ASSERT_EQ(referee.Verdict(), "") << "party " << party->Id << ", seed " << seed;
      ASSERT_EQ(outcome.damage, referee.dealt);
      kinds.merge(referee.kinds);
      ++(outcome.isWon ? won : lost);
    }
  }
  // A kind of event added to the contest or dropped from it changes this number.
  EXPECT_EQ(kinds.size(), 22u) << "some kinds of events never come: " << testing::PrintToString(kinds);
  EXPECT_GT(won, 0);
  EXPECT_GT(lost, 0);
}

TEST_F(ContestTest, WhoMeetsHerLikeHasTheSameSkills) {
  for (auto& style : world.All<CharacterMaster>()) {
    constexpr i32 WithMorePoints = 20;
    auto lender = LenderOf(world, {.CharacterMasterId = style->Id, .Level = 30, .AffectionLevel = WithMorePoints});
    auto student = FighterOf(world, lender, *lender.Only<Character>(), 2);
    auto other = student;
    other.team = Teams::Enemy;
    auto outcome = contest::Play({.fighters = {student, other}});
    ASSERT_EQ(Referee(outcome.events).Verdict(), "") << style->Id;
    // A multiset counts repeated uses but ignores their order, since the two sides take turns. The
    // loop stops at the first order of maneuvers, before anybody has acted.
    std::map<Teams, std::multiset<i64>> begin;  // what each does when the contest begins
    for (auto& event : outcome.events) {
      if (event.As<ManeuverOrderUpdatedEvent>()) break;
      auto* uses = event.As<PawnUsesSkillEvent>();
      if (uses) begin[uses->Pawn->Team].insert(uses->SkillId->Value);
    }
    EXPECT_EQ(begin[Teams::Player], begin[Teams::Enemy]) << style->Id;
  }
}
