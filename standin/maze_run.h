#pragma once

#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/fields.h"

struct MazeRelicMaster;
struct RouteReward;
struct TypeEquipment;

namespace standin {

struct Call;
class GameWorld;

struct MazeMember {
  std::int32_t Id{}, Position{}, Level = 1;  // 0 stands by
  std::int64_t CharacterId{}, CharacterMasterId{};
  double Hp = 100, Ep = 0;         // percent
  std::string Helper, LenderCode;  // the name of the player who lends this student, and who that is in the circle
  FIELDS(Id, Position, Level, CharacterId, CharacterMasterId, Hp, Ep, Helper, LenderCode)
};

/// A walk through the maze: ways to choose from, step by step, and a keeper at the end.
struct MazeRun {
  std::int32_t Level{}, Step{}, Ore{};
  MazePhases Phase = MazePhases::NoActiveMaze;
  std::vector<MazeMember> Members;
  std::vector<std::int64_t> Memories;             // by their places; 0 for none
  std::vector<std::vector<MazeRouteTypes>> Ways;  // of each step
  std::vector<std::int32_t> Taken;                // the way of each step that is behind
  std::vector<std::int64_t> Relics, Received, Lost;
  std::vector<std::int64_t> Offered;  // relics or students, as the phase has it
  std::vector<std::int32_t> Bought;   // by their place among what is offered
  std::int64_t Encounter{}, Outcome{};
  bool IsWon{}, IsNewRecord{};
  std::int32_t Killed{}, BattleOre{}, PartyOre{}, RelicOre{}, EventOre{}, ShopOre{}, EventLoss{}, DefeatLoss{};
  std::vector<std::vector<std::int64_t>> Achieved;  // mission and stage; told at the entrance
  FIELDS(Level, Step, Ore, Phase, Members, Memories, Ways, Taken, Relics, Received, Lost, Offered, Bought, Encounter,
         Outcome, IsWon, IsNewRecord, Killed, BattleOre, PartyOre, RelicOre, EventOre, ShopOre, EventLoss, DefeatLoss,
         Achieved)

  /// The battle that is to be shown. It is not kept between runs of the server, and clients go on without it.
  list<IBattleEngineEvent> Battle;
};

void EnterMaze(Call& call, std::int64_t party, std::int32_t level);
void Obey(Call& call, const IMazeCommand& command);
constexpr std::int64_t MazeEnding = 4002;  // the episode after the first area
constexpr int OfferedRelics = 3;
std::int32_t PriceOf(const MazeRelicMaster& relic);
/// One of the things in each shop costs less.
opt<std::int32_t> DiscountedPriceOf(const MazeRelicMaster& relic, const MazeRun& run, std::int32_t option);
/// What a won contest on this way brings.
std::int32_t OreFor(const MazeRun& run, MazeRouteTypes way);
/// A kind of relic that this way is sure to offer.
RelicCategories PromisedOn(const MazeRun& run, MazeRouteTypes way);
list<one<RouteReward>> RewardsFor(const MazeRun& run, MazeRouteTypes way);
RelicCategories CategoryOf(const MazeRelicMaster& relic);

/// What can be bought with the ore that is left, and buying it.
list<ITuneUpOption> TuneUpsOf(Call& call);
void TuneUp(Call& call, std::int32_t option, std::int32_t amount);
std::vector<std::int64_t> ItemsForOre();
void SetLevel(const GameWorld& world, TypeEquipment& equipment, std::int32_t level);
/// Pieces of this group that can still be bought today.
std::int32_t LeftToday(Call& call, std::int64_t group);

}  // namespace standin
