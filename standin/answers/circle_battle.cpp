/*
 * Works out how circles stand in a timed battle and pays what they have won. A circle's standing
 * is not stored as a sum: DeedsOf adds it up on request from the members' rows, the computed deeds
 * of neighbours and what former members left. CheckCircleQuest refuses a boss that is gone,
 * BossHpIn tells how much of it is left, and KeepCircleResult writes a fight's outcome to the
 * member's row and the circle's shared boss. Rewards are marked as taken and then given, on
 * request or by PayCircleBattles once the event has ended.
 */
#include "standin/circle_battle.h"

#include <cmath>

#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/fighters.h"
#include "standin/goods.h"
#include "standin/newcomers.h"
#include "standin/profiles.h"

namespace standin {

namespace {

constexpr i32 FirstGroup = 1;  // of the bosses; the next one is for practice
/// What a whole victory brings a circle in the first half, by how hard it was.
constexpr double Control[] = {0, 0.03, 0.06, 0.12, 0};
/// Neighbours fight three times a day, each at hours of their own, on good days and on bad ones.
constexpr i64 HoursOfRest = 8;
// Both go with LuckOf: a neighbour's fight brings 0.015 to 0.045 control, and 300 of the 1000
// possible lucks reach 1.2.
constexpr double ControlOfNeighbours = 0.03, LuckForAKill = 1.2;

// Hands out the stored circle, not a copy: KeepCircleResult changes it in place. Throws without a
// circle, so PayCircleBattles asks CircleOf first.
Circle& Mine(Call& call) {
  auto* circle = call.everyone.CircleOf(call.player.Only<User>()->Code);
  if (!circle) throw Refusal{"circle", "サークルに所属していません"};
  return *circle;
}

struct Battle {
  one<EventMaster> event;
  one<CircleBattleMaster> master;
  one<LocationMaster> secondHalf;
  i32 bosses{};  // one after the other; the last one comes back as often as it is beaten
  Instant unlock;
};
/// All for which the world's rows name bosses.
std::vector<Battle> BattlesIn(const GameWorld& world) {
  std::vector<Battle> battles;
  for (auto& event : world.AllWith<&EventMaster::Type>(static_cast<i64>(EventTypes::CircleBattle))) {
    Battle battle{.event = event, .master = world.With<&CircleBattleMaster::EventMasterId>(event->Id)};
    battle.secondHalf = world.First<LocationMaster>([&](auto& place) {
      return place.EventMasterId == event->Id && place.Type == LocationTypes::CircleBattleSecondHalf;
    });
    auto nodes = world.AllWith<&LocationNodeMaster::LocationMasterId>(battle.secondHalf->Id);
    // Whatever is returned therefore has at least one boss, which BossAfter needs.
    if (nodes.empty() || !battle.master) continue;
    battle.bosses = static_cast<i32>(nodes.size());
    battle.unlock = *nodes.front()->UnlockDate;
    battles.push_back(battle);
  }
  return battles;
}
std::optional<Battle> RunningBattle(const Call& call) {
  for (auto& battle : BattlesIn(call.world)) {
    // At EndDate exactly nothing runs any more, and PayCircleBattles may settle.
    if (*battle.event->StartDate <= call.now && call.now < *battle.event->EndDate) return battle;
  }
  return std::nullopt;
}
/// The one that runs now, also while its rewards are given out.
Battle Running(Call& call) {
  auto battle = RunningBattle(call);
  if (!battle) throw Refusal{"event", "開催期間外です"};
  return *battle;
}

i64 Hours(Instant from, Instant to) { return std::max<i64>(0, (to.UnixSeconds() - from.UnixSeconds()) / 3600); }

/// Somebody's luck, from 0.5 to 1.5, and the same whenever it is asked for.
double LuckOf(const std::string& code, i64 hour) {
  // FNV-1a in 32 bits; unsigned overflow wraps. Neighbours' deeds are not stored, so a change here
  // would also rewrite those of a battle under way.
  std::uint32_t mixed = 2166136261u;
  for (char letter : code + std::to_string(hour)) mixed = (mixed ^ static_cast<unsigned char>(letter)) * 16777619u;
  mixed ^= mixed >> 15;
  return 0.5 + mixed % 1000 / 999.0;
}
// Replays the fights from the start up to that moment instead of storing them, so a past moment
// can be asked for too. Power is the present one: when it grows, the damage of earlier fights
// grows with it.
BattleDeeds DeedsOfNeighbour(const Battle& battle, const std::string& code, i64 power, Instant at) {
  BattleDeeds deeds;
  // From QuestCloseDate on the deeds stay fixed, while rewards are given out.
  auto hours = Hours(*battle.event->StartDate, std::min(at, *battle.event->QuestCloseDate));
  auto beforeUnlock = Hours(*battle.event->StartDate, battle.unlock);
  // The remainder by 8 sets the first fight: 750 leaves 6, so fights fall in hours 6, 14, 22 and
  // so on.
  for (auto hour = static_cast<i64>(LuckOf(code, 0) * 1000) % HoursOfRest; hour < hours; hour += HoursOfRest) {
    auto luck = LuckOf(code, hour + 1);
    deeds.Control += ControlOfNeighbours * luck;
    deeds.Damage += static_cast<i64>(static_cast<double>(power) * luck);
    // Adds 0 or 1. Before the second half opens, a lucky fight brings control and damage but no
    // kill.
    deeds.Kills += hour >= beforeUnlock && luck >= LuckForAKill;
  }
  return deeds;
}

// The moment matters for neighbours alone; a player's rows hold the sums as they are now. A code
// that belongs to nobody brings zeros.
BattleDeeds DeedsOf(Call& call, const Battle& battle, const std::string& code, Instant at) {
  auto* player = call.everyone.Find(code);
  if (!player) return {};
  if (IsNeighbour(code)) return DeedsOfNeighbour(battle, code, player->Only<User>()->TotalCombatPower, at);
  auto own = player->With<&CircleBattle::CircleBattleMasterId>(battle.master->Id);
  auto member = player->With<&CircleBattleMember::CircleBattleId>(own->Id);
  return {*member->ControlRate, member->TotalBattleDamage, member->SecondHalfKillCount};
}

BattleDeeds DeedsOf(Call& call, const Battle& battle, const Circle& circle, Instant at) {
  auto former = circle.DeedsOfFormer.find(battle.master->Id);
  auto all = former == circle.DeedsOfFormer.end() ? BattleDeeds() : former->second;
  for (auto& member : circle.Members) all += DeedsOf(call, battle, member.UserCode, at);
  // Members with 0.5, 0.4 and 0.3 give 1, not 1.2. A circle marked as having taken this battle has
  // 1 whatever its members did.
  all.Control = circle.TakenBattle == battle.master->Id ? 1 : std::min(1.0, all.Control);
  // Neighbours gather kills by the clock, whatever their circle's control. These are held back
  // until control is full and then count at once.
  if (all.Control < 1) all.Kills = 0;
  return all;
}

struct Place {
  const Circle* circle;
  BattleDeeds deeds;
};
std::vector<Place> Places(Call& call, const Battle& battle, Instant at) {
  std::vector<Place> places;
  for (auto& [code, circle] : call.everyone.Circles) {
    places.push_back({&circle, DeedsOf(call, battle, circle, at)});
  }
  // Kills outweigh control, and control outweighs damage: 3 kills with little damage stand before
  // 2 with much. Full ties keep the order of Circles, so equal circles still get different ranks.
  std::ranges::stable_sort(places, std::greater{}, [](auto& place) {
    return std::tuple(place.deeds.Kills, place.deeds.Control, place.deeds.Damage);
  });
  return places;
}
i32 RankAt(Call& call, const Battle& battle, Instant at) {
  auto places = Places(call, battle, at);
  // Compares addresses, so Mine and Places must refer to the same stored circles.
  auto mine = std::ranges::find(places, &Mine(call), &Place::circle);
  return static_cast<i32>(mine - places.begin()) + 1;
}

one<CircleBattleMember> MemberRow(Call& call, const Battle& battle) {
  auto own = call.player.For<&CircleBattle::CircleBattleMasterId>(battle.master->Id);
  return call.player.For<&CircleBattleMember::CircleBattleId>(own->Id);
}

/// Whom a circle meets after so many victories.
one<QuestMaster> BossAfter(Call& call, const Battle& battle, i32 kills) {
  // Places count from 1: with 5 bosses, 0 kills lead to place 1, 4 to place 5, and 9 to place 5 as
  // well.
  auto place = std::min(kills + 1, battle.bosses);
  auto node = call.world.First<LocationNodeMaster>(
      [&](auto& n) { return n.LocationMasterId == battle.secondHalf->Id && n.Sequence == place; });
  return call.world.Find<QuestMaster>(*node->QuestMasterId);
}

// ---- Rewards

std::vector<one<CircleBattleControlRewardMaster>> WaitingControl(Call& call, const Battle& battle,
                                                                 const BattleDeeds& deeds) {
  auto rewards = call.world.AllWith<&CircleBattleControlRewardMaster::CircleBattleMasterId>(battle.master->Id);
  // A reward counts as had when the player owns a row with its Sequence, which Take adds.
  std::erase_if(rewards, [&](auto& reward) {
    return reward->ControlRate > deeds.Control ||
           call.player.With<&CircleBattleControlReward::Sequence>(reward->Sequence);
  });
  return rewards;
}

// A reference, since Take moves the number forward as it pays. It counts kills of the circle, not
// the player's own.
i32& KillsPaid(Call& call, const Battle& battle) { return call.player.Remember().KillsPaid[battle.master->Id]; }

/// Reward packages that the circle has earned and this player has not had.
struct Earned {
  // PayCircleBattles unpacks these by position, so their order matters.
  std::vector<i64> control, destroy, kills;
};
/// From here on they count as taken.
Earned Take(Call& call, const Battle& battle) {
  auto deeds = DeedsOf(call, battle, Mine(call), call.now);
  Earned earned;
  for (auto& reward : WaitingControl(call, battle, deeds)) {
    call.player.Add(CircleBattleControlReward{.Sequence = reward->Sequence});
    earned.control.push_back(reward->ControlRewardPackageMasterId);
    if (reward->DestroyRewardPackageMasterId) earned.destroy.push_back(*reward->DestroyRewardPackageMasterId);
  }
  // Goes on where the last payment stopped: with 2 paid and 5 kills it runs for 2, 3 and 4, which
  // BossAfter turns into the bosses at places 3, 4 and 5.
  for (auto& paid = KillsPaid(call, battle); paid < deeds.Kills; ++paid) {
    auto quest = BossAfter(call, battle, paid);
    earned.kills.push_back(*quest->FirstClearRewardPackageMasterId);
    earned.kills.push_back(*quest->RepeatableMRewardPackageId);
  }
  return earned;
}
one<CircleBattleRewardResult> TakeRewards(Call& call) {
  auto earned = Take(call, Running(call));
  CircleBattleRewardResult result;
  auto give = [&](list<one<ReceivedThing>>& to, const std::vector<i64>& packages) {
    for (auto package : packages) Add(to, GivePackage(call, package));
  };
  give(result.ControlRewardReceivedThings, earned.control);
  give(result.DestroyRewardReceivedThings, earned.destroy);
  give(result.KillRewardReceivedThings, earned.kills);
  return result;
}

/// When all is over, each place has its own reward. None where one was taken, whatever place the circle has by now.
opt<i64> TakePlace(Call& call, const Battle& battle) {
  auto rank = RankAt(call, battle, call.now);
  auto rewards = call.world.AllWith<&CircleBattleRankingRewardMaster::CircleBattleMasterId>(battle.master->Id);
  auto isTaken = [&](auto& reward) {
    return bool(call.player.With<&CircleBattleRankingReward::CircleBattleRankingRewardMasterId>(reward->Id));
  };
  // Both bounds belong to the range. A rank that no range covers brings nothing.
  auto isMine = [&](auto& reward) { return *reward->MinRanking <= rank && rank <= *reward->MaxRanking; };
  auto mine = std::ranges::find_if(rewards, isMine);
  if (mine == rewards.end() || std::ranges::any_of(rewards, isTaken)) return {};
  call.player.Add(CircleBattleRankingReward{.CircleBattleRankingRewardMasterId = (*mine)->Id});
  return i64((*mine)->RewardPackageMasterId);
}
one<RawRanking> TakeRankingReward(Call& call, i64 id) {
  auto battle = Running(call);
  RawRanking ranking{.Rank = RankAt(call, battle, call.now)};
  // The rank is answered even when no reward is due. The reward needs the running battle's id and
  // a time from QuestCloseDate on.
  if (id != battle.master->Id || call.now < *battle.event->QuestCloseDate) return ranking;
  if (auto package = TakePlace(call, battle)) ranking.ReceivedThings = GivePackage(call, *package);
  return ranking;
}

// ---- How it stands

/// Puts the player on the circle's place of the map, whoever of its members has won the way there.
void Follow(Call& call, const Battle& battle, const BattleDeeds& deeds) {
  // Kills go on rising while the last boss comes back, but the map ends: 7 kills with 5 bosses
  // clear place 5.
  auto reached = std::min(deeds.Kills, battle.bosses);
  auto own = call.player.For<&Location::LocationMasterId>(battle.secondHalf->Id);
  if (own->ClearedSequence != reached) call.player.Edit(own, [&](Location& l) { l.ClearedSequence = reached; });
}

opt<i64> HpLeft(Call& call, const Battle& battle, const Circle& circle, const BattleDeeds& deeds) {
  // Empty unless the remembered damage belongs to the boss faced now. When a neighbour's kill
  // moves the circle to another place, HurtBoss no longer matches; 0 matches no place.
  if (circle.HurtBoss != std::min(deeds.Kills + 1, battle.bosses) || deeds.Control < 1) return {};
  auto quest = BossAfter(call, battle, deeds.Kills);
  auto opponents = OpponentsOf(call.world, *call.world.Find<EnemyPartyMaster>(quest->EnemyPartyMasterId));
  auto boss = std::ranges::find_if(opponents, contest::IsBoss);
  // BossHp is a share: 0.25 of 80000 leaves 20000.
  return std::llround(static_cast<double>(boss->view.Status->Hp) * circle.BossHp);
}

one<CircleBattleResult> State(Call& call) {
  auto battle = Running(call);
  auto& circle = Mine(call);
  auto deeds = DeedsOf(call, battle, circle, call.now);
  auto member = MemberRow(call, battle);
  Follow(call, battle, deeds);
  // LastRank sets the neighbours' deeds back by 24 hours. ReceivedThingExists applies the same
  // tests as Take without taking anything.
  return CircleBattleResult{
      .NowRank = RankAt(call, battle, call.now),
      .LastRank = RankAt(call, battle, call.now - std::chrono::days(1)),
      .CircleBattleId = i64(member->CircleBattleId),
      .ControlRate = static_cast<f32>(deeds.Control),
      .NumberOfRepulsions = deeds.Kills,
      .SecondHalfCarryOverHp = HpLeft(call, battle, circle, deeds),
      .BossGroupId = deeds.Control < 1 ? opt<i64>(FirstGroup) : std::nullopt,
      .ReceivedThingExists = !WaitingControl(call, battle, deeds).empty() || KillsPaid(call, battle) < deeds.Kills};
}

// The members' controls are not capped and may add up to more than 1. Former members are missing
// although the circle's sum includes them, so the two need not agree.
list<one<CircleBattleUserDataResult>> Contributions(Call& call, i64) {
  auto battle = Running(call);
  list<one<CircleBattleUserDataResult>> members;
  for (auto& note : Mine(call).Members) {
    auto* player = call.everyone.Find(note.UserCode);
    if (!player) continue;
    auto deeds = DeedsOf(call, battle, note.UserCode, call.now);
    members.push_back(WithFace(CircleBattleUserDataResult{.UserCode = note.UserCode,
                                                          .Name = player->Only<User>()->Name,
                                                          .TotalDamage = deeds.Damage,
                                                          .ContributeControlRate = static_cast<f32>(deeds.Control),
                                                          .IsOwn = player == &call.player},
                               *player));
  }
  return members;
}

list<one<RankingResult>> Rankings(Call& call) {
  auto battle = Running(call);
  RankingResult result{.RankingCategory = RankingGroupCategories::CircleBattle,
                       .RankingMasterId = battle.master->Id,
                       .Title = battle.event->Name,
                       .SubTitle = battle.event->Name,
                       .HasReward = true};
  for (auto& [circle, deeds] : Places(call, battle, call.now)) {
    result.RankingCircleBattles.push_back(RankingCircleBattle{
        .Rank = static_cast<i32>(result.RankingCircleBattles.size()) + 1,
        .CircleCode = circle->Code,
        .ThumbnailFrameMasterId = circle->FrameId,
        .ThumbnailIconMasterId = circle->IconId,
        .CircleName = PlayerText(circle->Name),
        .Score = RankingScore{
            .Damage = deeds.Damage, .ControlRate = static_cast<f32>(deeds.Control), .KillCount = deeds.Kills}});
  }
  return {result};
}

/// Whether nobody else of the circle has beaten this boss meanwhile.
bool IsStillThere(Call& call, const Battle& battle, i64 questId) {
  auto node = Known(call.world.With<&LocationNodeMaster::QuestMasterId>(questId));
  auto deeds = DeedsOf(call, battle, Mine(call), call.now);
  switch (call.world.Find<LocationMaster>(node->LocationMasterId)->Type) {
    case LocationTypes::CircleBattleFirstHalf: return deeds.Control < 1;
    // With 5 bosses and 3 kills, places 4 and 5 remain. Capping at one less than the number of
    // bosses keeps the last one there after 5 or 9 kills.
    case LocationTypes::CircleBattleSecondHalf: return node->Sequence > std::min(deeds.Kills, battle.bosses - 1);
    default: return true;
  }
}

}  // namespace

bool IsCircleBattle(const Call& call) { return RunningBattle(call).has_value(); }

void PayCircleBattles(Call& call) {
  auto& settled = call.player.Remember().BattlesSettled;
  for (auto& battle : BattlesIn(call.world)) {
    if (call.now < *battle.event->EndDate || std::ranges::count(settled, battle.event->Id)) continue;
    // Noted before the circle is looked for: a player without one now is not paid for this battle
    // later, even after joining one.
    settled.push_back(battle.event->Id);
    if (!call.everyone.CircleOf(call.player.Only<User>()->Code)) continue;
    auto [packages, destroy, kills] = Take(call, battle);
    packages.insert(packages.end(), destroy.begin(), destroy.end());
    packages.insert(packages.end(), kills.begin(), kills.end());
    if (auto place = TakePlace(call, battle)) packages.push_back(*place);
    Send(call, PresentAfterCircleBattle, packages);
  }
}

// Sets the mark of all circles to fit the phase and returns a moment one hour from the phase's
// border. It takes the first battle in the world's rows, running or not.
opt<Instant> EnterCircleBattle(Call call, const std::string& phase) {
  auto battles = BattlesIn(call.world);
  if (battles.empty()) return {};
  auto& battle = battles.front();
  constexpr std::chrono::hours Later{1};
  // An unrecognised phase counts as taken too, though no moment is returned for it.
  bool isTaken = phase != "firstHalf";
  for (auto& [code, circle] : call.everyone.Circles) circle.TakenBattle = isTaken ? i64(battle.master->Id) : 0;
  if (phase == "firstHalf") return *battle.event->StartDate + Later;
  if (phase == "waiting") return battle.unlock - Later;
  if (phase == "secondHalf") return battle.unlock + Later;
  if (phase == "ended") return *battle.event->QuestCloseDate + Later;
  return {};
}

void CheckCircleQuest(Call& call, const QuestMaster& quest) {
  // Quests without a boss row pass. For the others, the player's map is brought to the circle's
  // place before the boss is checked.
  if (!call.world.With<&CircleBattleBossMaster::QuestMasterId>(quest.Id)) return;
  auto battle = Running(call);
  Follow(call, battle, DeedsOf(call, battle, Mine(call), call.now));
  if (!IsStillThere(call, battle, quest.Id)) throw Refusal{"circle", "サークルメンバーによって討伐されました"};
}

double BossHpIn(Call& call, const QuestMaster& quest) {
  auto node = call.world.With<&LocationNodeMaster::QuestMasterId>(quest.Id);
  bool isShared =
      call.world.Find<LocationMaster>(node->LocationMasterId)->Type == LocationTypes::CircleBattleSecondHalf;
  // 1 means full health. Outside the second half Mine is not called, so a player without a circle
  // is not refused there.
  return isShared && Mine(call).HurtBoss == node->Sequence ? Mine(call).BossHp : 1;
}

void KeepCircleResult(Call& call, const QuestMaster& quest, const contest::Outcome& outcome) {
  auto boss = call.world.With<&CircleBattleBossMaster::QuestMasterId>(quest.Id);
  if (!boss) return;
  auto node = call.world.With<&LocationNodeMaster::QuestMasterId>(quest.Id);
  auto type = call.world.Find<LocationMaster>(node->LocationMasterId)->Type;
  auto battle = Running(call);
  auto& circle = Mine(call);
  // A lost fight counts by the health it took: with 0.25 left the share is 0.75, which at 0.06 for
  // a whole victory brings 0.045 control.
  auto share = outcome.isWon ? 1 : 1 - outcome.enemyHpLeft;
  bool isKill = false;
  if (type == LocationTypes::CircleBattleSecondHalf) {
    // Kept with the circle, so the next member meets the boss as this one left it, by way of
    // BossHpIn.
    circle.HurtBoss = node->Sequence;
    circle.BossHp = outcome.bossHpLeft;
    // The boss can fall in a fight that is not won, so its own health is asked as well.
    isKill = outcome.isWon || outcome.bossHpLeft <= 0;
    if (isKill) circle.HurtBoss = 0;  // the next one is fresh, also where it is the same
  }
  call.player.Edit(MemberRow(call, battle), [&](CircleBattleMember& m) {
    // A mock battle leaves this one number and stays out of the totals below. The cast makes the
    // lambda return void, as its other path does.
    if (type == LocationTypes::CircleBattleMockBattle)
      return static_cast<void>(m.LastMockBattleDamage = outcome.damage);
    m.LastAttackDamage = outcome.damage;
    m.LastDifficult = boss->DifficultType;
    m.TotalBattleDamage += outcome.damage;
    m.SecondHalfKillCount += isKill;
    if (type == LocationTypes::CircleBattleSecondHalf) m.SecondHalfTotalDamage += outcome.damage;
    // The table alone decides, so DifficultType must lie within 0 to 4, and 0 and 4 add nothing.
    // The cap comes later, in DeedsOf.
    m.ControlRate = *m.ControlRate + static_cast<f32>(share * Control[static_cast<std::size_t>(boss->DifficultType)]);
  });
}

void AddCircleBattleAnswers(Routes& routes) {
  routes.On(PostApiCircleBattleGet, State);
  routes.On(PostApiCircleBattleGetReward, TakeRewards);
  routes.On(GetApiCircleBattleCheck,
            [](Call& call, i64 quest) { return Done(IsStillThere(call, Running(call), quest)); });
  routes.On(GetApiCircleBattleRankingInCircle, Contributions);
  routes.On(PostApiCircleBattleRankingGetReward, TakeRankingReward);
  routes.On(GetApiCircleBattleRankings, Rankings);
  // DeedsOf reads this mark as full control; the members' own rows stay as they are.
  routes.On(PostApiDebugCompleteCircleBattleFirstHalf, [](Call& call) {
    Mine(call).TakenBattle = Running(call).master->Id;
    return Done();
  });
}

}  // namespace standin
