/*
 * Sets up the games of new players and of the neighbours, whom the server plays, and brings saved
 * games up to date. BeginPlayer loads the starting rows, runs CatchUp on them, hands out the first
 * package and then builds the parties. MoveNeighboursIn reads the neighbours from JSON and sends
 * those who are not there yet through MoveIn, which begins them like any other player and then
 * reshapes them after their description. CatchUp skips or corrects what is there already, so it
 * can run again on the same game.
 */
#include "standin/newcomers.h"

#include <algorithm>
#include <array>
#include <ranges>

#include "api/records/all.h"
#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"
#include "standin/circle_life.h"
#include "standin/goods.h"
#include "standin/lineups.h"
#include "standin/progress.h"
#include "standin/status.h"

namespace standin {

namespace {

constexpr i64 FirstThings = 1;
constexpr int Slots = 6, MostStudents = 5;  // one place of a party stays empty
constexpr i32 RankWithAlbum = 24;           // from which on neighbours have a memory for each place

// One neighbour as the JSON describes them. Students needs at least one entry, as the first is
// shown on the thumbnail, and its order is the order in the parties. A ClearedSequence of 0 means
// no progress in the story or the maze, and a Memory or Trophy of 0 keeps what the starting rows
// have.
struct Neighbour {
  std::string Code, Name, Comment;
  std::int32_t Rank = 1, Level = 1, ClearedSequence = 0, HoursAway = 0;
  std::vector<std::int64_t> Students;
  std::int64_t Memory{}, Frame = 1, Trophy{};
  std::int64_t ExerciseDamage{};  // the most that they have dealt in the tactical exercise, and how far they are there
  std::int32_t ExerciseStage = 5;
  bool AsksForFriendship = false;
  FIELDS(Code, Name, Comment, Rank, Level, ClearedSequence, HoursAway, Students, Memory, Frame, Trophy, ExerciseDamage,
         ExerciseStage, AsksForFriendship)
};

struct Neighbourhood {
  std::vector<Neighbour> Players;
  std::vector<Circle> Circles;
  std::vector<Remark> Chat;
  FIELDS(Players, Circles, Chat)
};

/// Those courses that train one attribute are for nobody else.
opt<CharacterAttributes> AttributeOf(PartyTypes type) {
  switch (type) {
    case PartyTypes::SimulationAggressive: return CharacterAttributes::Aggressive;
    case PartyTypes::SimulationSmart: return CharacterAttributes::Smart;
    case PartyTypes::SimulationShy: return CharacterAttributes::Shy;
    case PartyTypes::SimulationCute: return CharacterAttributes::Cute;
    default: return {};
  }
}

using Places = std::array<opt<ref<Character>>, Slots>;

/// Everybody stands in her own row as long as there is room. Those who are only shown keep their order.
Places LineUp(const GameWorld& world, PartyTypes party, const std::vector<one<Character>>& students) {
  bool isShown = party == PartyTypes::ShowOff;
  Places places;
  for (auto& student : students | std::views::take(isShown ? Slots : MostStudents)) {
    auto row = world.Find<CharacterMaster>(student->CharacterMasterId)->PositionType;
    auto own = places.begin() + (!isShown && row == CharacterPositionTypes::Back ? Slots / 2 : 0);
    auto isFree = [](auto& place) { return !place; };
    auto free = std::find_if(own, places.end(), isFree);
    *(free == places.end() ? std::ranges::find_if(places, isFree) : free) = student->Id;
  }
  return places;
}

/// One party for each use, and more for general use. All begin with the first students who may be in them.
void AddParties(const GameWorld& world, Player& player) {
  auto memories = player.All<Memory>();
  auto add = [&](PartyTypes type, i32 order, const std::string& name) {
    auto characters = player.All<Character>();
    if (auto attribute = AttributeOf(type)) {
      std::erase_if(characters, [&](auto& c) {
        return world.Find<CharacterMaster>(c->CharacterMasterId)->Attribute != *attribute;
      });
    }
    auto places = LineUp(world, type, characters);
    auto party = player.Add(Party{.Type = type, .Order = order, .Name = PlayerText(name)})->Id;
    for (std::size_t i = 0; i < Slots; ++i) {
      // A row is added for an empty place, too, without a student. Positions count from 1, the
      // places of LineUp from 0.
      player.Add(PartyCharacter{.PartyId = party, .Position = static_cast<i32>(i) + 1, .CharacterId = places[i]});
      PartyMemory memory{.PartyId = party, .Position = static_cast<i32>(i) + 1};
      // Where there are fewer memories than places, the later places get none.
      if (i < memories.size()) memory.MemoryId = memories[i]->Id;
      player.Add(memory);
    }
    return party;
  };
  using enum PartyTypes;
  for (auto order = 1; order <= 10; ++order) add(General, order, "パーティ" + std::to_string(order));
  for (auto type : {ShowOff, MainQuest, SimulationAggressive, SimulationCute, SimulationSmart, SimulationShy}) {
    add(type, 1, "パーティ");
  }
  for (auto type : {SimulationAll, Tactic, EventQuest, Challenge, CircleBattle, Maze, MgBattle}) {
    // The ids of these parties are remembered as well, unlike those of the uses above.
    player.Remember().PartiesLikeTheFirst.push_back(add(type, 1, "パーティ"));
  }
}

/// What is open from the beginning needs no announcement.
void OpenTheRest(Call& call) {
  auto& [world, player, now, everyone] = call;
  for (auto& function : world.All<UnlockFunctionMaster>()) {
    // A function with a trigger opens later, so it is left out here. One that has a row already
    // keeps it, which lets this run again on a saved game.
    bool isLater = static_cast<bool>(world.With<&UnlockFunctionTriggerMaster::UnlockFunctionMasterId>(function->Id));
    if (isLater || player.With<&UnlockFunction::UnlockFunctionMasterId>(function->Id)) continue;
    player.Add(UnlockFunction{.UnlockFunctionMasterId = function->Id,
                              .UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed});
  }
}

/// The level link goes on by itself where students begin to grow more slowly. Whoever is above it already stays there.
void LimitLevelLink(const GameWorld& world, Player& player) {
  auto link = player.Only<LevelLink>();
  if (link->IsLock) return;
  player.Edit(link, [&](LevelLink& l) {
    // Both limits are taken from the last row of their tables, so the highest level has to stand
    // last there.
    l.MaxLevel = world.All<CharacterStatusLerpAmountMaster>().back()->Level;
    l.UpperLevel = world.All<LevelLinkLimitBreakMaster>().back()->Level + 1;
  });
}

/// For a while the offers of exchanges had other numbers: each of these begins a row of them.
constexpr struct {
  // Sorted by the old number, which the search in NumberOf needs. A row holds up to the next one's
  // old number.
  i64 was, is;
} Renumbered[] = {{9'000'012, 101}, {9'000'017, 9'000'012}, {9'000'021, 106}, {9'000'022, 9'000'016},
                  {9'000'026, 107}, {9'000'034, 9'000'020}, {9'000'041, 115}, {9'000'042, 9'000'027}};

// Finds the last row that begins at or below the number and keeps the distance from its start:
// 9'000'014 is 2 after 9'000'012, so it becomes 103. Numbers before the first row stay as they
// are.
i64 NumberOf(i64 renumberedOffer) {
  auto next = std::ranges::find_if(Renumbered, [&](auto& row) { return row.was > renumberedOffer; });
  return next == std::begin(Renumbered) ? renumberedOffer
                                        : std::prev(next)->is + renumberedOffer - std::prev(next)->was;
}

/// What was exchanged under such a number still names its exchange, where no other offer has ever had it.
void FindOffersAgain(Call& call) {
  auto& player = call.player;
  auto isIn = [&](i64 exchange, i64 offer) {
    return call.world.Find<ExchangeThingMaster>(offer)->ExchangeMasterId == exchange;
  };
  // An offer that does not belong to the exchange noted beside it shows that its number is an old
  // one. Rows that fit are left alone, so a second run finds nothing to move.
  auto moved = player.Where<ExchangeThing>([&](auto& r) { return !isIn(r.ExchangeMasterId, r.ExchangeThingMasterId); });
  // All are removed before the first is written again, because old and new numbers overlap:
  // 9'000'017 becomes 9'000'012, which may itself be the old number of another row here.
  for (auto& row : moved) player.Remove(row);
  for (auto& row : moved) {
    auto offer = NumberOf(row->ExchangeThingMasterId);
    // If the new number does not fit the exchange either, the row is dropped.
    if (!isIn(row->ExchangeMasterId, offer)) continue;
    player.Edit(player.For<&ExchangeThing::ExchangeThingMasterId>(offer), [&](ExchangeThing& own) {
      own.ExchangeMasterId = row->ExchangeMasterId;
      // Added rather than set, since the player may have used the offer under its new number
      // already.
      own.Quantity += row->Quantity;
    });
  }
}

// Brings all students to the neighbour's level, then spreads one number of progress over the story
// and the maze.
void Raise(Call& call, const Neighbour& neighbour) {
  auto& player = call.player;
  for (auto& character : player.All<Character>()) {
    player.Edit(character, [&](Character& c) { c.Level = neighbour.Level; });
  }
  RefreshCombatPower(call.world, player, player.All<Character>());
  if (neighbour.ClearedSequence == 0) return;
  for (auto& location : call.world.All<LocationMaster>()) {
    auto nodes = call.world.AllWith<&LocationNodeMaster::LocationMasterId>(location->Id);
    // 40 or more stands for everything. At 10 the share is a quarter, so a location with 30 nodes
    // has 7 of them cleared, as the fraction is dropped.
    auto share = std::min(1.0, neighbour.ClearedSequence / 40.0);
    player.Add(Location{.LocationMasterId = location->Id,
                        .ClearedSequence = static_cast<i32>(share * static_cast<double>(nodes.size())),
                        .SequenceUpdatedAt = call.now - std::chrono::hours(24)});
  }
  // Three steps of the story count as one area, and at least the first is cleared: 10 gives area
  // 3, and 2 gives area 1.
  auto area = std::max(1, neighbour.ClearedSequence / 3);
  player.Edit(player.Only<Maze>(), [&](Maze& maze) {
    maze.MaxClearedLevelMasterId = call.world.With<&MazeLevelMaster::LevelNumber>(area)->Id;
  });
}

// Runs for neighbours from an earlier run as well, unlike MoveIn, so a changed damage or stage in
// the JSON reaches them, too.
void Exercise(Call& call, const Neighbour& neighbour) {
  auto boss = call.world.With<&TacticCycleQuestMaster::Order>(neighbour.ExerciseStage);
  call.player.Edit(call.player.Only<TacticStageResult>(), [&](TacticStageResult& best) {
    best.TacticMasterId = boss->TacticMasterId;
    best.QuestMasterId = boss->QuestMasterId;
    best.Damage = neighbour.ExerciseDamage;
  });
  call.player.ForgetChanges();
}

// Gives memories that are not held yet until there is one for each place, then puts them into all
// parties by position. The parties were built before this with fewer, so their places are written
// again. The world needs at least as many memories as a party has places.
void FillAlbum(Call& call) {
  auto& player = call.player;
  Things given;
  for (auto& memory : call.world.All<MemoryMaster>()) {
    if (player.All<Memory>().size() == Slots) break;
    if (!player.With<&Memory::MMemoryId>(memory->Id)) Give(call, given, ThingTypes::Memory, memory->Id, 1);
  }
  auto memories = player.All<Memory>();
  for (auto& place : player.All<PartyMemory>()) {
    auto index = static_cast<std::size_t>(place->Position) - 1;
    player.Edit(place, [&](PartyMemory& p) { p.MemoryId = memories[index]->Id; });
  }
}

// BeginPlayer has to come first, as it makes the rows that are edited here. The students are given
// before Raise, so that the new ones get the neighbour's level as well.
void MoveIn(Call& call, const Neighbour& neighbour, const std::string& startingRows) {
  auto& player = call.player;
  BeginPlayer(call, neighbour.Code, startingRows);
  player.Edit(player.Only<User>(), [&](User& user) {
    user.Name = PlayerText(neighbour.Name);
    user.Comment = PlayerText(neighbour.Comment);
    user.PlayerRank = neighbour.Rank;
    if (neighbour.Memory) user.FriendMemoryMasterId = neighbour.Memory;
    if (neighbour.Trophy) user.TrophyMasterId = neighbour.Trophy;
  });
  player.Edit(player.Only<UserThumbnail>(), [&](UserThumbnail& thumbnail) {
    thumbnail.ThumbnailFrameMasterId = neighbour.Frame;
    thumbnail.CharacterMasterId = neighbour.Students.front();
  });
  Things given;
  std::vector<one<Character>> favourites;
  for (auto student : neighbour.Students) {
    if (!player.With<&Character::CharacterMasterId>(student)) Give(call, given, ThingTypes::Character, student, 1);
    // Looked up again because Give may only just have added her. The list keeps the order of the
    // description.
    favourites.push_back(player.With<&Character::CharacterMasterId>(student));
  }
  for (auto& place : player.All<PartyCharacter>()) {
    // Replaces whomever AddParties chose from the starting students. The type matters because a
    // party for show keeps the order and takes six.
    auto places = LineUp(call.world, player.Find<Party>(place->PartyId)->Type, favourites);
    player.Edit(place, [&](PartyCharacter& p) { p.CharacterId = places[static_cast<std::size_t>(p.Position) - 1]; });
  }
  if (neighbour.Rank >= RankWithAlbum) FillAlbum(call);
  Raise(call, neighbour);
  player.Remember().LastSeen = (call.now - std::chrono::hours(neighbour.HoursAway)).UnixSeconds();
  player.Remember().AsksForFriendship = neighbour.AsksForFriendship;
  player.ForgetChanges();
}

}  // namespace

// The order counts: the rows come before all that edits them, and the parties come after the
// package, so that what it gives can stand in them.
void BeginPlayer(Call& call, const std::string& userCode, const std::string& startingRows) {
  auto& player = call.player;
  player.FromJson(startingRows, "the rows of new players", call.now);
  player.Edit(player.Only<User>(), [&](User& user) { user.Code = userCode; });
  CatchUp(call);
  BeginDay(call);
  GivePackage(call, FirstThings);
  AddParties(call.world, player);
  CountWhatIsThere(call);
  // Neighbours who want friends ask each new player who is not a neighbour. Only those who have
  // moved in by now can ask.
  for (auto& [code, other] : call.everyone.Players) {
    if (other.Remembered().AsksForFriendship && !IsNeighbour(userCode))
      other.Remember().RequestsSent.push_back(userCode);
  }
  player.ForgetChanges();
}

void CatchUp(Call& call) {
  auto& player = call.player;
  FindOffersAgain(call);
  OpenTheRest(call);
  LimitLevelLink(call.world, player);
  RefreshLineups(call.world, player);
  for (auto& master : call.world.All<TypeEquipmentMaster>()) {
    // Equipment that the player has keeps its level; what is missing starts at 1.
    if (player.With<&TypeEquipment::TypeEquipmentMasterId>(master->Id)) continue;
    player.Edit(player.For<&TypeEquipment::TypeEquipmentMasterId>(master->Id),
                [&](TypeEquipment& equipment) { SetLevel(call.world, equipment, 1); });
  }
  for (auto& character : player.All<Character>()) {
    // Despite its name this is the row of her present level, with the points needed to leave it.
    auto next = call.world.With<&CharacterAffectionLevelMaster::AffectionLevel>(character->AffectionLevel);
    bool isClose = character->AffectionLevelPoint >= next->PointToLevelUp;
    // Adds 0 points: the call is made for those she has already, where they reach the threshold of
    // her level.
    if (isClose) AddAffection(call, character, 0, AffectionActionType::None);
    AwardTitles(call, *character);
  }
  AddMissingMissions(call);
}

void KnowTheGame(Call& call) {
  auto& [world, player, now, everyone] = call;
  player.Edit(player.Only<Tutorial>(), [](Tutorial& tutorial) { tutorial.ClearedStages = {-1, -1}; });
  player.Edit(player.Only<Account>(), [](Account& account) { account.IsPrologueCleared = true; });
  for (auto& function : world.All<UnlockFunctionMaster>()) {
    // For is called for its effect alone: it makes the row where there is none.
    if (!function->EffectJson.empty()) player.For<&UnlockFunctionTutorial::UnlockFunctionMasterId>(function->Id);
  }
  for (auto& tutorial : world.All<TutorialMaster>()) {
    if (!tutorial->EpisodeMasterId) continue;
    i64 episode = *tutorial->EpisodeMasterId;
    player.Edit(player.For<&Episode::EpisodeMasterId>(episode), [](Episode& e) { e.IsRead = true; });
    // The tutorial names only its episode, so the node is searched by it. An episode without a
    // node is just marked as read.
    auto place = world.First<LocationNodeMaster>(
        [&](auto& node) { return node.EpisodeMasterId && i64(*node.EpisodeMasterId) == episode; });
    if (place) Clear(call, *place);
  }
}

std::vector<Remark> MoveNeighboursIn(const GameWorld& world, Everyone& everyone, Instant now,
                                     const std::string& startingRows, const std::string& neighbours) {
  auto read = ReadJson(neighbours);
  // Thrown before anybody has moved in, so JSON that cannot be read leaves everyone as they were.
  if (!read) throw Error(Error::Kinds::Format, "the neighbours: " + read.error());
  Neighbourhood all;
  FromValue(*read, all);
  for (auto& neighbour : all.Players) {
    // Has to be asked before the next line, where the brackets add an empty player under a code
    // that is missing.
    bool isThere = everyone.Find(neighbour.Code);  // from an earlier run
    Call call{world, everyone.Players[neighbour.Code], now, everyone};
    if (!isThere) MoveIn(call, neighbour, startingRows);
    Exercise(call, neighbour);
  }
  for (auto& circle : all.Circles) {
    // Emplace adds a circle only if its code is new. One from an earlier run stays as it is and
    // does not settle in twice.
    if (everyone.Circles.emplace(circle.Code, circle).second) SettleIn(world, everyone, circle);
  }
  return all.Chat;
}

}  // namespace standin
