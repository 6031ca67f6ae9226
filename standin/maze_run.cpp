#include "standin/maze_run.h"

#include <algorithm>
#include <cmath>

#include "api/records/all.h"
#include "base/random.h"
#include "standin/fighters.h"
#include "standin/goods.h"
#include "standin/maze_powers.h"
#include "standin/maze_students.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

constexpr int Steps = 6, GemsToRetrieve = 100, GaugePerContest = 30;
constexpr i64 ReachedMission = 1, WonMission = 2;
constexpr double OreLostByDefeat = 0.3, RestHeals = 0.5;
constexpr i64 FirstOfItsKind = 9'000'001;  // rows without ids of their own

MazeRun& RunOf(Call& call) { return call.player.Remember().Maze; }

// ---- The way

/// Beside each contest lies a surprise. It is one of the first two until the party has fought, whichever way it took:
/// before that it has nothing to spend, to heal or to lose.
std::vector<std::vector<MazeRouteTypes>> Dig() {
  using enum MazeRouteTypes;
  constexpr std::array Surprises{EliteBattle, Help, Shop, Event, Rest, Event};
  std::vector<std::vector<MazeRouteTypes>> ways;
  bool hasFought = false;
  for (int step = 1; step < Steps; ++step) {
    auto surprise = Surprises[Random::Index(hasFought ? Surprises.size() : 2)];
    hasFought |= surprise == EliteBattle;
    ways.push_back({Battle, surprise});
  }
  ways.push_back({BossBattle});
  return ways;
}

i64 DrawRelic(Call& call, opt<RelicCategories> kind = {}) {
  auto relics = call.world.All<MazeRelicMaster>();
  if (kind) std::erase_if(relics, [&](auto& relic) { return CategoryOf(*relic) != *kind; });
  return relics[Random::Index(relics.size())]->Id;
}

void OfferRelics(Call& call, MazePhases phase) {
  auto& run = RunOf(call);
  run.Offered.clear(), run.Bought.clear();
  if (phase == MazePhases::RelicSelection) {
    auto way = run.Ways.at(static_cast<std::size_t>(run.Step) - 1).at(static_cast<std::size_t>(run.Taken.back()) - 1);
    run.Offered.push_back(DrawRelic(call, PromisedOn(run, way)));
  }
  while (run.Offered.size() < OfferedRelics) {
    auto relic = DrawRelic(call);
    if (std::ranges::find(run.Offered, relic) == run.Offered.end()) run.Offered.push_back(relic);
  }
  run.Phase = phase;
}

void GoOn(MazeRun& run) {
  ++run.Step;
  run.Phase = MazePhases::RouteSelection;
}

// ---- Battles

i32 HighestCleared(Call& call) {
  auto reached = call.player.Only<Maze>()->MaxClearedLevelMasterId;
  return reached ? call.world.Find<MazeLevelMaster>(*reached)->LevelNumber : 0;
}

/// Who is about as strong as the area asks for: each one a little more than the one before it.
one<EnemyPartyMaster> Opponents(Call& call, const MazeRun& run, MazeRouteTypes way) {
  constexpr double First = 2'400, EachArea = 2'400, EachStep = 200, Elite = 1.2, Boss = 1.4;
  auto power = First + EachArea * (run.Level - 1) + EachStep * run.Step;
  if (way == MazeRouteTypes::EliteBattle) power *= Elite;
  if (way == MazeRouteTypes::BossBattle) power *= Boss;
  return std::ranges::min(call.world.All<EnemyPartyMaster>(), {},
                          [&](auto& party) { return std::abs(party->CombatPower - power); });
}

/// Adds the ore of a way, and the shares that recommended students and relics find besides.
void CollectOre(Call& call, MazeRouteTypes way) {
  auto& run = RunOf(call);
  auto ore = OreFor(run, way);
  auto byFriends = static_cast<i32>(ore * MoreOreByCompany(call));
  auto byRelics = static_cast<i32>(ore * MoreOre(call));
  (way == MazeRouteTypes::Event ? run.EventOre : run.BattleOre) += ore;
  run.PartyOre += byFriends, run.RelicOre += byRelics;
  run.Ore += ore + byFriends + byRelics;
}

/// Does nothing for those who have no hit points left.
void Heal(MazeRun& run, double share) {
  for (auto& member : run.Members) {
    if (member.Hp > 0) member.Hp = std::min(100.0, member.Hp + 100 * share);
  }
}

contest::Fighters Party(Call& call) {
  contest::Fighters party;
  for (auto& member : RunOf(call).Members) {
    if (member.Position == 0 || member.Hp <= 0) continue;
    auto [student, lender] = StudentOf(call, member);
    party.push_back(FighterOf(call.world, call.player, student, member.Position, lender));
    party.back().hp = member.Hp / 100;
    party.back().excitement = member.Ep / 100;
    Strengthen(call, member, party.back().view.Status.Edit());
  }
  return Together(call.world, std::move(party));
}

void Fight(Call& call, MazeRouteTypes way) {
  auto& run = RunOf(call);
  contest::Setting setting{.fighters = OpponentsOf(call.world, *Opponents(call, run, way)),
                           .music = "10016",
                           .field = R"({"FieldAssetId": "Vault"})",
                           .canSkip = run.Level <= HighestCleared(call)};
  for (auto& opponent : setting.fighters) Weaken(call, opponent.view.Status.Edit());
  for (auto& fighter : Party(call)) setting.fighters.push_back(fighter);
  for (auto memory : run.Memories) {
    if (memory) setting.memories.push_back(SeenInBattle(*call.world.Find<MemoryMaster>(memory)));
  }
  auto outcome = contest::Play(setting);
  for (auto& member : run.Members) {
    auto left = outcome.hpLeft.find(member.Position);
    if (left == outcome.hpLeft.end()) continue;
    member.Hp = left->second * 100;
    member.Ep = member.Ep >= 100 ? 0 : std::min<double>(100, member.Ep + GaugePerContest);
  }
  run.Killed += outcome.defeated;
  run.IsWon = outcome.isWon;
  run.Battle = std::move(outcome.events);
  run.Phase = MazePhases::Battle;
  if (!run.IsWon) return;
  Heal(run, PowerOf(call, RelicPowers::HealsAfterWins));
  CollectOre(call, way);
  Things received;
  for (auto& reward : RewardsFor(run, way)) {
    Give(call, received, reward->ThingType, reward->ThingId, reward->ThingQuantity);
  }
}

// ---- The end

void Achieve(Call& call, i64 mission, i64 count) {
  auto progress = call.player.For<&MazeMission::MazeMissionMasterId>(mission);
  for (auto& stage : call.world.AllWith<&MazeMissionStageMaster::MazeMissionMasterId>(mission)) {
    if (stage->StageGoalValue <= count && stage->StageGoalValue > progress->CurrentCount) {
      RunOf(call).Achieved.push_back({mission, stage->Order});
    }
  }
  call.player.Edit(progress, [&](MazeMission& m) { m.CurrentCount = std::max(m.CurrentCount, count); });
}

void End(Call& call, bool isWon) {
  auto& run = RunOf(call);
  run.IsWon = isWon;
  run.IsNewRecord = isWon && run.Level > HighestCleared(call);
  run.DefeatLoss = isWon ? 0 : static_cast<i32>(run.Ore * OreLostByDefeat);
  run.Ore -= run.DefeatLoss;
  run.Phase = MazePhases::SearchResults;
  Count(call, MissionConditionTypes::MazeSearchCount);
  if (!isWon) return;
  Achieve(call, WonMission, call.player.For<&MazeMission::MazeMissionMasterId>(WonMission)->CurrentCount + 1);
  if (!run.IsNewRecord) return;
  auto level = call.world.With<&MazeLevelMaster::LevelNumber>(run.Level)->Id;
  call.player.Edit(call.player.Only<Maze>(), [&](Maze& maze) { maze.MaxClearedLevelMasterId = level; });
  Achieve(call, ReachedMission, run.Level);
  Count(call, MissionConditionTypes::MazeAreaCleared);
}

void Leave(MazeRun& run) {
  auto achieved = std::move(run.Achieved);
  run = {};
  run.Achieved = std::move(achieved);
}

// ---- What the player decides

i64 OutcomeOf(i64 encounter, i32 option) { return FirstOfItsKind + 2 * encounter + option - 1; }
/// What somebody gets or loses, the text of the outcome tells: a relic, or ore.
bool IsRelic(const EncounterOutcomePhaseData& outcome) {
  return std::string_view(outcome.Outcome).contains("レリック");
}

/// Nobody meets an event that could take what they haven't got. Who has nothing at all is helped.
void MeetSomebody(Call& call) {
  auto& run = RunOf(call);
  auto canPay = [&](i64 id) {
    auto outcome = call.world.Find<EncounterOutcomePhaseData>(id);
    return outcome->IsSuccess || (IsRelic(*outcome) ? !run.Relics.empty() : run.Ore > 0);
  };
  std::vector<i64> encounters;
  for (i64 i = 0; i < std::ssize(call.world.All<EncounterDecisionPhaseData>()); ++i) {
    if (canPay(OutcomeOf(i, 1)) && canPay(OutcomeOf(i, 2))) encounters.push_back(i);
  }
  run.Phase = encounters.empty() ? MazePhases::HelpOption : MazePhases::EncounterDecision;
  if (!encounters.empty()) run.Encounter = encounters[Random::Index(encounters.size())];
}

void TakeWay(Call& call, i32 option) {
  auto& run = RunOf(call);
  auto& ways = run.Ways.at(static_cast<std::size_t>(run.Step) - 1);
  if (option < 1 || option > static_cast<i32>(ways.size())) throw Refusal{"maze", "その道はありません。"};
  auto way = ways[static_cast<std::size_t>(option) - 1];
  run.Taken.push_back(option);
  run.Received.clear(), run.Lost.clear();
  switch (way) {
    case MazeRouteTypes::Shop: return OfferRelics(call, MazePhases::Shop);
    case MazeRouteTypes::Help: return static_cast<void>(run.Phase = MazePhases::HelpOption);
    case MazeRouteTypes::Event: return MeetSomebody(call);
    case MazeRouteTypes::Rest:
      for (auto& member : run.Members) member.Hp = std::max(1.0, member.Hp);  // here everybody gets up again
      Heal(run, RestHeals + PowerOf(call, RelicPowers::HealsAtRest));
      return GoOn(run);
    default: return Fight(call, way);
  }
}

void TakeRelic(MazeRun& run, i64 relic) {
  run.Relics.push_back(relic);
  run.Received = {relic};
}

i64 OfferedAt(const MazeRun& run, i32 option) {
  if (option < 1 || option > static_cast<i32>(run.Offered.size())) throw Refusal{"maze", "選べません。"};
  return run.Offered[static_cast<std::size_t>(option) - 1];
}

void Buy(Call& call, i32 option) {
  auto& run = RunOf(call);
  auto relic = OfferedAt(run, option);
  auto master = call.world.Find<MazeRelicMaster>(relic);
  auto discounted = DiscountedPriceOf(*master, run, option);
  auto price = discounted ? *discounted : PriceOf(*master);
  bool isSold = std::ranges::find(run.Bought, option) != run.Bought.end();
  if (isSold || run.Ore < price) throw Refusal{"maze", "購入できません。"};
  run.Ore -= price, run.ShopOre += price;
  run.Bought.push_back(option);
  run.Relics.push_back(relic);
}

/// A good answer brings a relic or some ore, a bad one costs it.
void Answer(Call& call, i32 option) {
  auto& run = RunOf(call);
  if (option < 1 || option > 2) throw Refusal{"maze", "選べません。"};
  run.Outcome = OutcomeOf(run.Encounter, option);
  auto outcome = call.world.Find<EncounterOutcomePhaseData>(run.Outcome);
  bool isRelic = IsRelic(*outcome);
  if (outcome->IsSuccess && isRelic) {
    TakeRelic(run, DrawRelic(call));
  } else if (outcome->IsSuccess) {
    CollectOre(call, MazeRouteTypes::Event);
  } else if (isRelic && !run.Relics.empty()) {
    run.Lost = {run.Relics.back()};
    run.Relics.pop_back();
  } else {
    auto loss = std::min(run.Ore, 10 + run.Level);
    run.Ore -= loss, run.EventLoss += loss;
  }
  run.Phase = MazePhases::EncounterOutcome;
}

void AskForHelp(Call& call, i32 kind) {
  auto& run = RunOf(call);
  run.Offered = HelpersOf(call, kind);
  if (run.Offered.empty()) throw Refusal{"maze", "いまは、だれも来られません。"};
  run.Phase = MazePhases::HelpDecision;
}

void TakeHelp(Call& call, i32 option) {
  auto& run = RunOf(call);
  auto helper = Helper(call, OfferedAt(run, option));
  helper.Id = static_cast<i32>(run.Members.size()) + 1;
  run.Members.push_back(std::move(helper));
  run.Phase = MazePhases::PartyFormation;
}

void Choose(Call& call, i32 option) {
  auto& run = RunOf(call);
  switch (run.Phase) {
    case MazePhases::RouteSelection: return TakeWay(call, option);
    case MazePhases::RelicSelection: return TakeRelic(run, OfferedAt(run, option)), GoOn(run);
    case MazePhases::Shop: return Buy(call, option);
    case MazePhases::EncounterDecision: return Answer(call, option);
    case MazePhases::HelpOption: return AskForHelp(call, option);
    case MazePhases::HelpDecision: return TakeHelp(call, option);
    default: throw Refusal{"maze", "いまは選べません。"};
  }
}

void GoNext(Call& call) {
  auto& run = RunOf(call);
  run.Received.clear(), run.Lost.clear();
  switch (run.Phase) {
    case MazePhases::Battle:
      run.Battle.clear();
      if (!run.IsWon || run.Step == Steps) return End(call, run.IsWon);
      return OfferRelics(call, MazePhases::RelicSelection);
    case MazePhases::SearchResults: return static_cast<void>(run.Phase = MazePhases::TuneUp);
    case MazePhases::Ending: return Leave(run);
    case MazePhases::RouteSelection:
    case MazePhases::EncounterDecision:
    case MazePhases::TuneUp: throw Refusal{"maze", "先に選んでください。"};
    default: return GoOn(run);
  }
}

void SetFormation(MazeRun& run, const SetPartyFormationCommand& formation) {
  if (run.Phase != MazePhases::PartyFormation) throw Refusal{"maze", "いまは編成できません。"};
  const std::array places{formation.Position1Id, formation.Position2Id, formation.Position3Id,
                          formation.Position4Id, formation.Position5Id, formation.Position6Id};
  for (auto& member : run.Members) member.Position = 0;
  bool canFight = false;
  for (std::size_t i = 0; i < places.size(); ++i) {
    if (!places[i]) continue;
    auto member = std::ranges::find(run.Members, *places[i], &MazeMember::Id);
    if (member == run.Members.end() || member->Position) throw Refusal{"maze", "生徒を選びなおしてください。"};
    member->Position = static_cast<i32>(i) + 1;
    canFight |= member->Hp > 0;
  }
  if (!canFight) throw Refusal{"maze", "生徒を編成してください。"};
  GoOn(run);
}

void Spend(Call& call, const SelectUpgradesCommand& chosen) {
  auto& run = RunOf(call);
  if (run.Phase != MazePhases::TuneUp) throw Refusal{"maze", "いまは強化できません。"};
  for (auto& upgrade : chosen.Options) TuneUp(call, upgrade->OptionId, upgrade->Amount);
  if (run.IsNewRecord && run.Level == 1) return static_cast<void>(run.Phase = MazePhases::Ending);
  Leave(run);
}

/// Ends the search as a defeat, unless it is over already.
void GiveUp(Call& call) {
  auto phase = RunOf(call).Phase;
  bool isOver = phase == MazePhases::SearchResults || phase == MazePhases::TuneUp || phase == MazePhases::Ending;
  if (!isOver) End(call, false);
}

void Retrieve(Call& call) {
  auto& run = RunOf(call);
  if (run.Phase != MazePhases::SearchResults || run.DefeatLoss == 0) {
    throw Refusal{"maze", "取り戻せるザルヴィ鉱はありません。"};
  }
  Pay(call, {.gems = GemsToRetrieve});
  run.Ore += std::exchange(run.DefeatLoss, 0);
}

}  // namespace

void EnterMaze(Call& call, i64 party, i32 level) {
  Known(call.world.With<&MazeLevelMaster::LevelNumber>(level));
  if (level > HighestCleared(call) + 1) throw Refusal{"maze", "前のエリアを先に突破してください。"};
  auto& run = RunOf(call);
  // Whoever asks again, since the answer got lost, is there already.
  if (run.Level == level && run.Phase == MazePhases::RouteSelection && run.Taken.empty()) return;
  if (run.Level) throw Refusal{"maze", "探索中です。"};
  run.Level = level, run.Step = 1;
  run.Ways = Dig();
  run.Phase = MazePhases::RouteSelection;
  for (auto& place : call.player.AllWith<&PartyCharacter::PartyId>(party)) {
    if (!place->CharacterId) continue;
    auto character = call.player.Find<Character>(*place->CharacterId);
    run.Members.push_back({.Id = static_cast<i32>(run.Members.size()) + 1,
                           .Position = place->Position,
                           .Level = InMaze(call, call.player, *character).Level,
                           .CharacterId = character->Id,
                           .CharacterMasterId = character->CharacterMasterId});
  }
  for (auto& place : call.player.AllWith<&PartyMemory::PartyId>(party)) {
    run.Memories.push_back(place->MemoryId ? i64(call.player.Find<Memory>(*place->MemoryId)->MMemoryId) : 0);
  }
  if (run.Members.empty()) throw Refusal{"maze", "生徒を編成してください。"};
}

void Obey(Call& call, const IMazeCommand& command) {
  auto& run = RunOf(call);
  if (run.Level == 0) throw Refusal{"maze", "探索していません。"};
  if (auto* chosen = command.As<SelectOptionCommand>()) return Choose(call, chosen->OptionId);
  if (auto* formation = command.As<SetPartyFormationCommand>()) return SetFormation(run, *formation);
  if (auto* chosen = command.As<SelectUpgradesCommand>()) return Spend(call, *chosen);
  if (auto* ore = command.As<DebugEditOreCommand>()) return static_cast<void>(run.Ore = ore->SetAmount);
  if (command.As<CancelExplorationCommand>()) return GiveUp(call);
  if (command.As<RetrieveCommand>()) return Retrieve(call);
  if (command.As<GoNextCommand>()) return GoNext(call);
  throw Refusal{"maze", "いまはできません。"};
}

}  // namespace standin
