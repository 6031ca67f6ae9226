/*
 * Turns the state of a maze run into what the client is shown. The run lives in the player's
 * notes; the routes change it through EnterMaze or Obey, and StateOf then describes it afresh in
 * every answer but the one on combat powers. PhaseOf picks the builder for the current phase, and
 * many of these start from WithRun, which adds party, memories, relics and progress. Options are
 * numbered from 1 in most lists, and those numbers are worked out again each time from the order
 * kept in the run. Entrance is more than a view, as it hands out the daily reward.
 */
#include <algorithm>

#include "api/endpoints/quest.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/maze_run.h"
#include "standin/maze_students.h"
#include "standin/profiles.h"
#include "standin/status.h"

namespace standin {

namespace {

/// The hall in which the player stands.
constexpr std::string_view SceneryOf(MazePhases phase) {
  switch (phase) {
    case MazePhases::RouteSelection: return "maze_crossing";
    case MazePhases::RelicSelection: return "maze_treasury";
    case MazePhases::Shop: return "maze_stall";
    case MazePhases::HelpOption:
    // Choosing a kind of help and choosing the helper happen in the same place, so both share one
    // scenery.
    case MazePhases::HelpDecision: return "maze_telephone";
    case MazePhases::SearchResults: return "maze_stairs";
    default: return "maze";
  }
}

// Types without a picture of their own fall back to the one for events, as they do in TextOf, so a
// new type is shown as an event until it is added to both.
constexpr std::string_view PictureOf(MazeRouteTypes way) {
  switch (way) {
    case MazeRouteTypes::Battle: return "battle";
    case MazeRouteTypes::EliteBattle: return "elite";
    case MazeRouteTypes::BossBattle: return "boss";
    case MazeRouteTypes::Shop: return "shop";
    case MazeRouteTypes::Rest: return "rest";
    case MazeRouteTypes::Help: return "help";
    default: return "event";
  }
}
constexpr std::string_view TextOf(MazeRouteTypes way) {
  switch (way) {
    case MazeRouteTypes::Battle: return "練習相手が待っている。";
    case MazeRouteTypes::EliteBattle: return "手ごわい相手。ごほうびも、二倍。";
    case MazeRouteTypes::BossBattle: return "いちばん奥の番人。勝つと、お茶が出る。";
    case MazeRouteTypes::Shop: return "地下の購買部。ザルヴィ鉱で買い物ができる。";
    case MazeRouteTypes::Rest: return "ベンチでひと休み。全員のHPが、半分回復する。";
    case MazeRouteTypes::Help: return "だれかが、手伝いに来てくれそうだ。";
    default: return "なにかが起こりそうな気配。";
  }
}

// Fills any of the relic types shown to the client. Category is set only where the type has such a
// field, which is decided at compile time, so one template serves them all.
template <class T>
T Show(const MazeRelicMaster& relic) {
  T shown{.Name = relic.Name, .Rarity = relic.Rarity};
  shown.Description = relic.Description;
  shown.AssetId = relic.AssetId;
  if constexpr (requires { shown.Category; }) shown.Category = CategoryOf(relic);
  return shown;
}
// Keeps the order of the ids, and an id that occurs twice is shown twice.
list<one<MazeRelic>> Relics(Call& call, const std::vector<i64>& ids) {
  list<one<MazeRelic>> relics;
  for (auto id : ids) relics.push_back(Show<MazeRelic>(*call.world.Find<MazeRelicMaster>(id)));
  return relics;
}

template <class T>
T Show(Call& call, const MazeMember& member) {
  // The lender is null for the player's own student. For a borrowed one it is the player from
  // whose data the equipment and skills below are read.
  auto [student, lender] = StudentOf(call, member);
  auto& owner = lender ? *lender : call.player;
  T shown{.Id = member.Id,
          .CharacterMasterId = member.CharacterMasterId,
          .HpPercent = static_cast<f32>(member.Hp),
          .Level = member.Level,
          .IsSupportCharacter = lender != nullptr,
          .CharacterRarity = student.CharacterRarity,
          .AffectionLevel = student.AffectionLevel};
  // Only some of the shown types have an Ep field; the others skip this block at compile time.
  if constexpr (requires { shown.Ep; }) {
    shown.Ep = static_cast<f32>(member.Ep);
    shown.IsRecommendedCharacter = IsRecommended(call, member.CharacterMasterId);
  }
  // A borrowed student's id belongs to the lender's rows and would mean nothing among the player's
  // own, so it is left out.
  if (!lender) shown.CharacterId = student.Id;
  for (auto& module : owner.AllWith<&Module::CharacterId>(student.Id)) {
    CharacterModule own{.ModuleMasterId = module->ModuleMasterId, .Tier = module->Tier, .Level = module->Level};
    // Gears hang on the row of the module, not on the student, so they are looked up once for each
    // module.
    for (auto& gear : owner.AllWith<&ModuleGear::ModuleId>(module->Id)) {
      own.ModuleGears.push_back(CharacterModuleGear{gear->ModuleGearEffectMasterId, gear->ModuleGearItemMasterId});
    }
    shown.Modules.push_back(own);
  }
  // Position 3 is told as 2, while a member at position 0 gets no position at all.
  if (member.Position > 0) shown.Position = member.Position - 1;  // the maze counts from 0
  shown.SkillLevels = SkillsOf(call.world, owner, member.CharacterMasterId);
  return shown;
}

list<one<MazeMemory>> Memories(const MazeRun& run) {
  list<one<MazeMemory>> memories;
  for (std::size_t i = 0; i < run.Memories.size(); ++i) {
    // Empty places are left out, but the others keep their number: with places 0 and 2 filled, the
    // list has two entries numbered 0 and 2.
    if (run.Memories[i]) memories.push_back(MazeMemory{run.Memories[i], static_cast<i32>(i)});
  }
  return memories;
}

/// What most phases tell of the run.
template <class Phase>
Phase WithRun(Call& call, Phase phase) {
  // Takes the phase by value and returns it, so a caller can fill in its own fields first and have
  // the common ones added.
  auto& run = call.player.Remembered().Maze;
  for (auto& member : run.Members) phase.Characters.push_back(Show<MazeCharacter>(call, member));
  phase.Memories = Memories(run);
  phase.Relics = Relics(call, run.Relics);
  phase.Progress = MazeProgress{run.Step, static_cast<i32>(run.Ways.size())};
  // A phase that has ReceivedRelics must have LostRelics too, as only the first is tested for.
  if constexpr (requires { phase.ReceivedRelics; }) {
    phase.ReceivedRelics = Relics(call, run.Received);
    phase.LostRelics = Relics(call, run.Lost);
  }
  return phase;
}

/// After a contest there is a relic to be won, one of this kind at least.
list<RelicCategories> RelicsOn(const MazeRun& run, MazeRouteTypes way) {
  // Relies on the order of MazeRouteTypes: whatever comes after EliteBattle promises no relic
  // here.
  if (way > MazeRouteTypes::EliteBattle) return {};
  return {PromisedOn(run, way)};
}
/// The ore that a way brings. There is none without a contest.
opt<i32> OreOn(const MazeRun& run, MazeRouteTypes way) {
  // Also goes by the order of the types, but up to and including BossBattle. A new type placed
  // before that would be treated as a contest.
  return way <= MazeRouteTypes::BossBattle ? opt<i32>(OreFor(run, way)) : std::nullopt;
}

// Builds the tree of everything that can still be chosen, from the given step to the end. Each way
// of a step is followed by all ways of the next, so the tree grows quickly: three steps of three
// ways make 3 + 9 + 27 = 39 options.
list<one<RouteSelectionOption>> WaysFrom(const MazeRun& run, std::size_t step) {
  list<one<RouteSelectionOption>> options;
  // Steps count from 1 and the list from 0. The recursion ends one past the last step, and a step
  // of 0 must not be passed in.
  if (step > run.Ways.size()) return options;
  for (auto way : run.Ways[step - 1]) {
    options.push_back(RouteSelectionOption{.OptionId = static_cast<i32>(options.size()) + 1,
                                           .Type = way,
                                           .AssetId = PictureOf(way),
                                           .Description = TextOf(way),
                                           .Rewards = RewardsFor(run, way),
                                           .OreAmount = OreOn(run, way),
                                           .NextRoutes = WaysFrom(run, step + 1),
                                           .RelicOptions = RelicsOn(run, way)});
  }
  return options;
}

// Shows the way ahead as options and the way behind as steps, both taken from the same Ways.
RouteSelectionPhaseData Crossing(Call& call, const MazeRun& run) {
  auto phase = WithRun(call, RouteSelectionPhaseData{.Options = WaysFrom(run, static_cast<std::size_t>(run.Step))});
  for (std::size_t i = 0; i < run.Taken.size(); ++i) {
    MazeStep step;
    for (auto way : run.Ways[i]) {
      // Taken holds the number of the chosen option, counted from 1. With 2 stored, the second
      // path is marked, because one path is already in the list when it is added.
      bool isTaken = static_cast<i32>(step.Paths.size()) + 1 == run.Taken[i];
      step.Paths.push_back(MazePath{way, PictureOf(way), TextOf(way), isTaken});
    }
    phase.Steps.push_back(step);
  }
  return phase;
}

template <class Option>
list<one<Option>> Offered(Call& call, const MazeRun& run) {
  list<one<Option>> options;
  // The order of Offered gives the options their numbers, so it must not change while the player
  // is choosing.
  for (auto id : run.Offered) {
    auto master = call.world.Find<MazeRelicMaster>(id);
    auto option = Show<Option>(*master);
    // Has to be set before the shop fields, since both the discount and the look into Bought use
    // it.
    option.OptionId = static_cast<i32>(options.size()) + 1;
    if constexpr (std::is_same_v<Option, ShopOption>) {
      option.Price = PriceOf(*master);
      option.PriceDiscounted = DiscountedPriceOf(*master, run, option.OptionId);
      // Bought holds option numbers and not relic ids, so two equal relics on offer are bought
      // separately.
      option.IsPurchased = std::ranges::find(run.Bought, option.OptionId) != run.Bought.end();
    }
    options.push_back(option);
  }
  return options;
}

HelpOptionPhaseData KindsOfHelp(Call& call) {
  auto phase = WithRun(call, HelpOptionPhaseData{});
  auto add = [&](HelpSelectionOption option) {
    // A kind that nobody could answer is still listed but cannot be selected.
    option.CanSelect = !HelpersOf(call, option.OptionId).empty();
    phase.Options.push_back(option);
  };
  // The run decides whether help is sorted by type or by attribute. In both cases the option
  // number is the value of the enumerator, not a running count, and HelpersOf takes it as such.
  if (IsHelpByType(call.player.Remembered().Maze)) {
    for (auto type : {CharacterTypes::Physical, CharacterTypes::Energy, CharacterTypes::Agility}) {
      add({.OptionId = static_cast<i32>(type), .CharacterType = type});
    }
  } else {
    for (auto attribute : {CharacterAttributes::Aggressive, CharacterAttributes::Smart, CharacterAttributes::Shy,
                           CharacterAttributes::Cute}) {
      add({.OptionId = static_cast<i32>(attribute), .CharacterAttribute = attribute});
    }
  }
  return phase;
}

HelpDecisionPhaseData Helpers(Call& call, const MazeRun& run) {
  auto phase = WithRun(call, HelpDecisionPhaseData{});
  // In this phase Offered holds the ids of students, where Offered for relics reads relic ids from
  // the same field. What the numbers mean therefore depends on the phase.
  for (auto id : run.Offered) {
    auto helper = Helper(call, id);
    auto [student, lender] = StudentOf(call, helper);
    phase.Options.push_back(
        HelpCharacterOption{.OptionId = static_cast<i32>(phase.Options.size()) + 1,
                            .CharacterMasterId = id,
                            .UserName = PlayerText(helper.Helper),
                            .Level = student.Level,
                            .CombatPower = StatusOf(call.world, call.player, student, lender).CombatPower,
                            .Rarity = student.CharacterRarity});
  }
  return phase;
}

PartyFormationPhaseData Formation(Call& call, const MazeRun& run) {
  // Does not go through WithRun, as only memories and party are filled in, and the party in a type
  // of its own.
  PartyFormationPhaseData phase{.Memories = Memories(run)};
  for (auto& member : run.Members) phase.Characters.push_back(Show<PartyFormationCharacter>(call, member));
  return phase;
}

SearchResultsPhaseData Results(Call& call, const MazeRun& run) {
  auto phase = WithRun(call, SearchResultsPhaseData{.IsNewRecord = run.IsNewRecord});
  // Received and lost ore is reported by source, straight from the sums kept in the run; nothing
  // is added up here.
  phase.OreReport = OreReport{.KilledEnemiesCount = run.Killed,
                              .BattleOreReceived = run.BattleOre,
                              .EventOreReceived = run.EventOre,
                              .PartyOreReceived = run.PartyOre,
                              .RelicOreReceived = run.RelicOre,
                              .ShopOreSpent = run.ShopOre,
                              .DefeatOreLost = run.DefeatLoss,
                              .EventOreLost = run.EventLoss};
  if (!run.IsWon) --phase.Progress.Edit().CurrentStep;  // where it ended was not passed, least of all at the boss
  return phase;
}

TuneupPhaseData TuneUps(Call& call, const MazeRun& run) {
  TuneupPhaseData phase{.Options = TuneUpsOf(call)};
  // The notice of a raised limit is shown if at least one group has a step at the level just
  // cleared. It needs a new record above level 1, so clearing the first area does not announce an
  // increase.
  for (auto& group : call.world.All<MazeTuneupDailyLimitGroupMaster>()) {
    phase.ExchangeLimits.push_back(TuneupExchangeLimit{group->Id, group->Name, LeftToday(call, group->Id)});
    // The area that was just cleared may have raised the limit.
    phase.LimitWasIncreased |= run.IsNewRecord && run.Level > 1 && std::ranges::any_of(group->Limits, [&](auto& step) {
                                 return step->LevelNumber == run.Level;
                               });
  }
  return phase;
}

/// Once a day the highest area pays again.
NoActiveMazePhaseData Entrance(Call& call) {
  auto& [world, player, now, everyone] = call;
  auto maze = player.Only<Maze>();
  auto introduction = world.Find<MazeMaster>(maze->MazeMasterId)->IntroductionEpisodeMasterId;
  // Whether this is a first visit depends on the introduction having been read, not on earlier
  // runs.
  NoActiveMazePhaseData phase{.IsFirstVisit = !player.With<&Episode::EpisodeMasterId>(introduction)->IsRead};
  // The exchange empties the list as it is read, so each achievement is announced in one answer
  // only.
  for (auto& stage : std::exchange(player.Remember().Maze.Achieved, {})) {
    phase.UnlockedAchievements.push_back(MazeUnlockedAchievement{stage[0], static_cast<i32>(stage[1])});
  }
  // Without a cleared area there is nothing to pay for, and the flag stays set for later.
  if (!maze->CanReceiveDailyRewards || !maze->MaxClearedLevelMasterId) return phase;
  // The flag is cleared along with giving the reward, so asking for the state again at the
  // entrance brings nothing more.
  player.Edit(maze, [](Maze& m) { m.CanReceiveDailyRewards = false; });
  auto area = world.Find<MazeLevelMaster>(*maze->MaxClearedLevelMasterId);
  for (auto& thing : GivePackage(call, area->RewardPackageId)) {
    phase.DailyRewards.push_back(
        MazeReceivedThing{thing->Type, thing->Id, thing->Quantity, thing->OriginalType, thing->OriginalId});
  }
  return phase;
}

// Each phase reads only the part of the run that belongs to it, so the fields for a phase must be
// set before Phase is switched to it.
IMazePhaseData PhaseOf(Call& call, const MazeRun& run) {
  switch (run.Phase) {
    case MazePhases::RouteSelection: return Crossing(call, run);
    case MazePhases::Battle: return BattlePhaseData{.Events = run.Battle, .IsSuccess = true};
    case MazePhases::RelicSelection:
      return WithRun(call, RelicSelectionPhaseData{.Options = Offered<RelicSelectionOption>(call, run)});
    case MazePhases::Shop: return WithRun(call, ShopPhaseData{.Options = Offered<ShopOption>(call, run)});
    case MazePhases::EncounterDecision:
      // Encounter is a position in the list of all encounters, not an id, so it has to lie within
      // that list.
      return *call.world.All<EncounterDecisionPhaseData>()[static_cast<std::size_t>(run.Encounter)];
    case MazePhases::EncounterOutcome: {
      // Copied because the relics added below belong to this run and not to the shared record.
      auto outcome = *call.world.Find<EncounterOutcomePhaseData>(run.Outcome);
      outcome.ReceivedRelics = Relics(call, run.Received);
      outcome.LostRelics = Relics(call, run.Lost);
      return outcome;
    }
    case MazePhases::HelpOption: return KindsOfHelp(call);
    case MazePhases::HelpDecision: return Helpers(call, run);
    case MazePhases::PartyFormation: return Formation(call, run);
    case MazePhases::SearchResults: return Results(call, run);
    case MazePhases::TuneUp: return TuneUps(call, run);
    case MazePhases::Ending: return EndingPhaseData{MazeEnding};
    // Taken when no other phase applies, with the player standing outside the maze.
    default: return Entrance(call);
  }
}

// Called after every change, so the client gets the whole state and not just what is different.
one<MazeState> StateOf(Call& call) {
  auto& run = call.player.Remembered().Maze;
  MazeState state{.Phase = run.Phase,
                  .PhaseData = PhaseOf(call, run),
                  .OreAmount = run.Ore,
                  .BackgroundAssetId = SceneryOf(run.Phase)};
  // Level 0 means that no area has been entered, so there is none to name.
  if (run.Level > 0) state.MazeLevelMasterId = call.world.With<&MazeLevelMaster::LevelNumber>(run.Level)->Id;
  return state;
}

}  // namespace

void AddMazeAnswers(Routes& routes) {
  routes.On(PostApiMaze, [](Call& call, i64) {
    auto& run = call.player.Remember().Maze;
    // Cleared before the state is built, so this answer no longer lists relics that came or went
    // earlier.
    run.Received.clear(), run.Lost.clear();  // whoever comes back has been told
    return StateOf(call);
  });
  routes.On(PostApiMazeStart, [](Call& call, i64, const StartMazeExplorationPayload& start) {
    EnterMaze(call, start.PartyId, start.LevelNumber);
    return StateOf(call);
  });
  routes.On(PostApiMazeCommand, [](Call& call, i64, const SendCommandPayload& payload) {
    // Obey changes the run according to the command; the answer then describes the phase it has
    // led to.
    Obey(call, payload.Command);
    return StateOf(call);
  });
  routes.On(PostApiMazeCombatPowers, [](Call& call) {
    list<one<MazeCombatPowerResult>> powers;
    for (auto& character : call.player.All<Character>()) {
      // Covers every student the player has, not just the party, and measures them as InMaze
      // returns them rather than as they are outside.
      auto power = StatusOf(call.world, call.player, InMaze(call, call.player, *character)).CombatPower;
      powers.push_back(MazeCombatPowerResult{character->Id, power});
    }
    return powers;
  });
}

}  // namespace standin
