/*
 * Ranks players by power, progress and damage to bosses, and pays for goals and places. Boards are
 * built anew for a request and hold functions that read a score from a player; Places sorts the
 * players by it, and Show turns the result into an answer. Nothing of a ranking is stored except
 * what has been paid: the goals taken, in RankingGoals, and the time of the last daily reward.
 * Goals exist on the permanent boards, while the daily reward goes by the place on a tactic's
 * board.
 */
#include <algorithm>
#include <functional>

#include "api/endpoints/circle.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/periods.h"
#include "standin/profiles.h"

namespace standin {

namespace {

using Score = std::function<i64(Player&)>;

// The score is both the threshold and the key under which a taken goal is remembered, so two goals
// of one board must not share it.
struct Goal {
  i64 score;
  const char* description;
  i64 package;
};

/// A list of who is best at something. `show` writes a score as the client reads it.
struct Board {
  RankingGroupCategories category;
  opt<RankingAttributes> attribute;
  std::string title;
  Score score;
  std::function<void(RankingScore&, i64)> show;
  std::vector<Goal> goals = {};
  // Boards that do not divide their players keep this default, which gives an empty segmentation.
  std::function<one<RankingSegmentation>(Player&)> segment = [](auto&) { return one<RankingSegmentation>(); };

  // Attributes must stay below 100 to keep the ids apart: category 3 with attribute 2 gives 302.
  // Taken goals are remembered by this number, so another formula would make them due again.
  i64 Id() const { return 100 * static_cast<i64>(category) + static_cast<i64>(*attribute); }
};

i64 Cleared(Player& player, i64 location) {
  return player.With<&Location::LocationMasterId>(location)->ClearedSequence;
}

Board PowerBoard(const GameWorld& world, opt<RankingAttributes> attribute) {
  // The world is held by reference, so the board must not outlive it.
  auto power = [&world, attribute](Player& player) {
    i64 sum = 0;
    for (auto& character : player.All<Character>()) {
      auto own = static_cast<i32>(world.Find<CharacterMaster>(character->CharacterMasterId)->Attribute);
      // The two attributes are different enums and are compared by number, so their values have to
      // agree. Without an attribute, every character counts.
      if (!attribute || static_cast<i32>(*attribute) == own) sum += character->CombatPower;
    }
    return sum;
  };
  return {.category = attribute ? RankingGroupCategories::AttributeCombatPower : RankingGroupCategories::AllCombatPower,
          .attribute = attribute,
          .title = "総戦力",
          .score = power,
          .show = [](RankingScore& score, i64 value) { score.CombatPower = value; }};
}

Board MapBoard(RankingGroupCategories category, opt<RankingAttributes> attribute, const std::string& title,
               i64 location) {
  return {.category = category,
          .attribute = attribute,
          .title = title,
          .score = [location](Player& player) { return Cleared(player, location); },
          .show =
              [location](RankingScore& score, i64 value) {
                // A sequence means nothing without its map, so both are written.
                score.LocationMasterId = location;
                score.LocationSequence = static_cast<i32>(value);
              }};
}

std::vector<Board> PermanentBoards(const GameWorld& world) {
  std::vector<Board> boards{PowerBoard(world, {})};
  auto hard = world.With<&LocationMaster::Type>(static_cast<i64>(LocationTypes::Hard));
  boards.push_back(MapBoard(RankingGroupCategories::MainQuest, {}, "メインクエスト", hard->Id));
  // This goes to the board pushed just before, so nothing may be pushed in between. The scores are
  // cleared sequences on the hard map.
  boards.back().goals = {
      {3, "ハード1章をクリアする", 101}, {6, "ハード2章をクリアする", 102}, {12, "ハードをすべてクリアする", 103}};
  boards.push_back({.category = RankingGroupCategories::Maze,
                    .attribute = {},
                    .title = "メイズ探索",
                    .score =
                        [&world](Player& player) {
                          auto reached = player.Only<Maze>()->MaxClearedLevelMasterId;
                          // Whoever has cleared no level gets 0, which keeps them off the board.
                          return reached ? i64(world.Find<MazeLevelMaster>(*reached)->LevelNumber) : 0;
                        },
                    .show = [](RankingScore& score, i64 value) { score.MazeLevel = static_cast<i32>(value); },
                    .goals = {{1, "エリア1を突破する", 101}, {10, "エリア10を突破する", 103}}});
  for (int attribute = 1; attribute <= 6; ++attribute)
    boards.push_back(PowerBoard(world, RankingAttributes(attribute)));
  for (auto& course : world.All<SimulationMaster>()) {
    auto attribute =
        course->Attribute ? RankingAttributes(static_cast<int>(*course->Attribute)) : RankingAttributes::All;
    boards.push_back(MapBoard(RankingGroupCategories::Simulation, attribute, course->Name, course->LocationMasterId));
  }
  return boards;
}

/// Who has dealt most, however hard the boss was whom they met.
Board TacticBoard(const GameWorld& world, const TacticMaster& tactic) {
  auto bestOf = [](Player& player) {
    // Starts from an empty record, so a player without results scores 0 and is not listed. On
    // equal damage, the earlier result stays.
    one<TacticStageResult> best;
    for (auto& result : player.All<TacticStageResult>()) {
      if (result->Damage > best->Damage) best = result;
    }
    return best;
  };
  return {.category = RankingGroupCategories::Tactical,
          .attribute = {},
          .title = tactic.Name,
          .score = [bestOf](Player& player) { return bestOf(player)->Damage; },
          .show = [](RankingScore& score, i64 value) { score.Damage = value; },
          .segment =
              [&world, bestOf](Player& player) {
                // The order of a quest in its cycle is read as its difficulty. Show asks for it
                // only for listed players, who have a best result.
                auto quest = world.With<&TacticCycleQuestMaster::QuestMasterId>(bestOf(player)->QuestMasterId);
                return one(RankingSegmentation{TacticDifficultLevels(quest->Order)});
              }};
}

bool IsReceived(Player& player, const Board& board, const Goal& goal) {
  auto& received = player.Remembered().RankingGoals;
  // The key joins board and goal: board 302 with a goal at 6 gives 302006. This holds while goal
  // scores stay below 1000, and ReceiveGoals must write the same formula.
  return std::ranges::find(received, board.Id() * 1000 + goal.score) != received.end();
}

struct Place {
  std::string code;
  Player* player;
  i64 score;
};

std::vector<Place> Places(Call& call, const Board& board, const Circle* among) {
  std::vector<Place> places;
  for (auto& [code, player] : call.everyone.Players) {
    // Without a circle, everybody takes part.
    if (among && call.everyone.CircleOf(code) != among) continue;
    // The pointer leads into the shared players, which must stay in place as long as the list is
    // used.
    if (auto score = board.score(player); score > 0) places.push_back({code, &player, score});
  }
  // Equal scores keep the order of the players, so repeated calls agree on the ranks. Scores of
  // 300, 500 and 300 become the places 1, 2 and 3, with no shared rank.
  std::ranges::stable_sort(places, std::greater{}, &Place::score);
  return places;
}

RankingScore Shown(const Board& board, i64 score) {
  RankingScore shown;
  board.show(shown, score);
  return shown;
}

RankingGoal Show(Call& call, const Board& board, const Goal& goal, i32 order, const std::vector<Place>& places) {
  RankingGoal shown{.Order = order,
                    .Description = goal.description,
                    .IsAchieved = board.score(call.player) >= goal.score,
                    .IsReceivedReward = IsReceived(call.player, board, goal),
                    .RewardPackageMasterId = goal.package};
  for (auto& place : places) {
    // The places are sorted from the best down, so nobody after this one can have reached the
    // goal.
    if (place.score < goal.score) break;
    // The number is taken before the user is added, so the first one gets 0 + 1. AchievedAt shows
    // when the player was last seen, not when the goal was reached.
    shown.AchievedUsers.push_back(WithFace(AchievedUser{.Order = static_cast<i32>(shown.AchievedUsers.size()) + 1,
                                                        .UserCode = place.code,
                                                        .UserName = place.player->Only<User>()->Name,
                                                        .AchievedAt = LastSeen(*place.player)},
                                           *place.player));
  }
  return shown;
}

RankingResult Show(Call& call, const Board& board, const Circle* among = nullptr) {
  auto places = Places(call, board, among);
  RankingResult result{.RankingCategory = board.category,
                       .RankingMasterId = board.Id(),
                       .Title = board.title,
                       .SubTitle = board.title,
                       .Attribute = board.attribute,
                       .HasReward = !board.goals.empty()};
  // Stays empty if the player has no score above 0.
  MyInformation mine;
  for (auto& [code, player, score] : places) {
    auto user = player->Only<User>();
    auto rank = static_cast<i32>(result.RankingUsers.size()) + 1;
    result.RankingUsers.push_back(WithFace(RankingUser{.Rank = rank,
                                                       .UserCode = code,
                                                       .UserName = user->Name,
                                                       .PlayerRank = user->PlayerRank,
                                                       .TrophyMasterId = IdOf(user->TrophyMasterId),
                                                       .Score = Shown(board, score),
                                                       .Segmentation = board.segment(*player)},
                                           *player));
    if (player == &call.player) {
      mine = {.RankNumber = rank, .Score = Shown(board, score), .Segmentation = board.segment(*player)};
    }
  }
  result.MyRecord = mine;
  if (!places.empty()) {
    auto& best = *places.front().player;
    auto favourites = PartyOf(best, PartyTypes::ShowOff);
    result.TopRecord = TopUserInformation{
        .UserName = best.Only<User>()->Name,
        .PlayerRank = best.Only<User>()->PlayerRank,
        .TrophyMasterId = IdOf(best.Only<User>()->TrophyMasterId),
        .FavoriteCharacterMasterId = favourites.empty() ? 0 : i64(favourites[0].second->CharacterMasterId)};
  }
  for (auto& goal : board.goals) {
    result.RankingGoals.push_back(Show(call, board, goal, static_cast<i32>(result.RankingGoals.size()) + 1, places));
  }
  return result;
}

list<one<RankingResult>> ShowAll(Call& call, const std::vector<Board>& boards, const Circle* among = nullptr) {
  list<one<RankingResult>> results;
  for (auto& board : boards) results.push_back(Show(call, board, among));
  return results;
}

/// What the player has reached and not taken yet; on one board, or on all.
Things ReceiveGoals(Call& call, opt<i64> only) {
  Things received;
  for (auto& board : PermanentBoards(call.world)) {
    for (auto& goal : board.goals) {
      bool isDue = board.score(call.player) >= goal.score && !IsReceived(call.player, board, goal);
      // Without a board, every goal that is due is paid; with one, the goals of the others stay
      // due.
      if (!isDue || (only && *only != board.Id())) continue;
      // Remembering the goal is what keeps a second call from paying for it again.
      call.player.Remember().RankingGoals.push_back(board.Id() * 1000 + goal.score);
      Add(received, GivePackage(call, goal.package));
    }
  }
  return received;
}

one<RawRanking> TacticPlace(Call& call, i64 tactic) {
  auto board = TacticBoard(call.world, *call.world.Find<TacticMaster>(tactic));
  auto places = Places(call, board, nullptr);
  auto mine = std::ranges::find(places, &call.player, &Place::player);
  // Whoever has dealt no damage gets an answer without a rank, which TakeTacticReward checks
  // before it pays.
  if (mine == places.end()) return RawRanking{};
  auto shown = call.player.Only<TacticCycleQuest>()->TacticDrawFlag;
  // The list counts from 0 and ranks from 1.
  return RawRanking{.Rank = mine - places.begin() + 1,
                    .DamageUpdateFlag = !Has(shown, TacticDrawFlags::RankIn),
                    .Score = mine->score};
}

/// Whether every mark of the boss without an end has been reached.
bool HasCompletedEndless(Call& call, i64 tactic) {
  auto quest = call.world.First<TacticCycleQuestMaster>([&](auto& row) {
    return row.TacticMasterId == tactic && TacticDifficultLevels(row.Order) == TacticDifficultLevels::Endless;
  });
  if (!quest) return false;
  auto marks = call.world.AllWith<&TacticStageRewardMaster::QuestMasterId>(quest->QuestMasterId);
  auto best = call.player.With<&TacticStageResult::QuestMasterId>(quest->QuestMasterId);
  // KeepTacticResult leaves the id of the last mark reached, so comparing it with the final row is
  // enough as long as the marks rise in the order of the table.
  return best && !marks.empty() && best->TacticStageRewardId && *best->TacticStageRewardId == marks.back()->Id;
}

/// Pays for each day that has begun since the last time, by the place that the player has now.
one<RawRanking> TakeTacticReward(Call& call, i64 tactic) {
  auto ranking = *TacticPlace(call, tactic);
  auto last = call.player.Only<TacticDayResult>();
  if (last->LastReceivedAt > DayOf(call.now)) return ranking;
  // The first time counts as one day, as there is no earlier time to count from.
  auto days = last->LastReceivedAt.IsSet() ? DaysSince(last->LastReceivedAt, call.now) : 1;
  // This is kept even if the player has no rank, so days without a place are used up and not paid
  // later.
  call.player.Edit(last, [&](TacticDayResult& day) { day.LastReceivedAt = call.now; });
  if (!ranking.Rank) return ranking;
  auto players = static_cast<f32>(call.everyone.Players.size());
  // The share is taken of all players, ranked or not: rank 3 among 12 gives 0.25.
  auto share = static_cast<f32>(*ranking.Rank) / players;
  for (auto& reward : call.world.AllWith<&TacticDamageRankingRewardMaster::TacticMasterId>(tactic)) {
    bool isByRank = static_cast<bool>(reward->MaxRanking);
    // Both ends belong to the range. A row without MaxRanking goes by share instead of rank.
    bool isMine = isByRank ? *reward->MinRanking <= *ranking.Rank && *ranking.Rank <= *reward->MaxRanking
                           : *reward->MinRankingPercent <= share && share <= *reward->MaxRankingPercent;
    if (!isMine) continue;
    // A reference into the answer, so the client also learns whether the additional package was
    // paid. Three days bring three of each package.
    auto& isMore = ranking.IsReceivedAdditionalRankingReward = HasCompletedEndless(call, tactic);
    for (int day = 0; day < days; ++day) {
      Add(ranking.ReceivedThings, GivePackage(call, reward->RewardPackageMasterId));
      if (isMore) Add(ranking.ReceivedThings, GivePackage(call, reward->AdditionalRewardPackageMasterId));
    }
    // The first row that fits is the one paid. If one range ends at 0.25 and the next begins
    // there, a share of 0.25 gets the earlier row.
    break;
  }
  return ranking;
}

}  // namespace

void AddRankingAnswers(Routes& routes) {
  routes.On(GetApiRankings, [](Call& call) { return ShowAll(call, PermanentBoards(call.world)); });
  routes.On(GetApiTacticRankings, [](Call& call) {
    std::vector<Board> boards;
    for (auto& tactic : call.world.All<TacticMaster>()) boards.push_back(TacticBoard(call.world, *tactic));
    return ShowAll(call, boards);
  });
  routes.On(GetApiCircleRankings, [](Call& call) {
    auto* circle = call.everyone.CircleOf(call.player.Only<User>()->Code);
    // A player without a circle gets an empty list. Passing no circle to ShowAll would rank
    // everybody instead.
    return circle ? ShowAll(call, PermanentBoards(call.world), circle) : list<one<RankingResult>>();
  });
  // Two forms of one operation: without an id it takes the due goals of every board, with one
  // those of that board.
  routes.On(
      PostApiRankingsReceivePost, [](Call& call) { return ReceiveGoals(call, {}); },
      [](Call& call, i64 board) { return ReceiveGoals(call, board); });
  routes.On(PostApiTacticRankingGetReward, TakeTacticReward);
  routes.On(PostApiTacticRankingGetData, [](Call& call, i64 tactic, opt<bool>) { return TacticPlace(call, tactic); });
}

}  // namespace standin
