/*
 * Turns the server's ranking records into the texts and cards that the ranking windows show.
 * BoardOf builds the whole board: the leader's figure, the player's own place and score, and the
 * users' cards in the order of rank, with GetScoreHead and GetScore choosing label and number by
 * category. GoalsOf, AchieversOf and CanReceiveReward serve the goals and their rewards, and
 * FindRanking picks one ranking out of a list. Nothing is kept between calls; master data and the
 * player come from the store that is passed in.
 */
#include "game_ui/ranking/ranking_rules.h"

#include "api/connection/game_zone.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/ranking.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "base/words.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/asset_id_service.h"

using enum RankingGroupCategories;

namespace {

// GetScore has a case for each category listed here. A new one needs an entry in both, since
// GetScore answers 記録なし for a category it doesn't know.
constexpr Words<RankingGroupCategories> ScoreHeads{{{AllCombatPower, "総戦力"},
                                                    {MainQuest, "HARD"},
                                                    {Maze, "エリア"},
                                                    {AttributeCombatPower, "総戦力"},
                                                    {Simulation, "STAGE"},
                                                    {Tactical, "Score"}}};
constexpr auto NoRecord = "記録なし";

// Runs through std::visit, so it must compile for every kind of icon arguments; those without a
// TasukiType are left as they are.
constexpr auto MarkReceived = [](auto& thing) {
  if constexpr (requires { thing.TasukiType; }) thing.TasukiType = IconPartTasukiTypes::Received;
};

}  // namespace

std::string OwnPlaceText(opt<i32> rank, opt<f32> percent) {
  if (rank) return fmt::format("<size=46>{}</size><size=30>位</size>", *rank);
  if (percent) return fmt::format("<size=46>上位{}</size><size=30>％</size>", static_cast<int>(*percent));
  return "<size=46>圏外</size>";
}

// Lumo stands there both when the leader has no favourite and when the store has no row for the
// given id.
std::string FigureOfLeader(const IMemoryDB& db, opt<i64> characterMasterId) {
  auto leader = characterMasterId ? db.CharactersMaster[*characterMasterId] : one<CharacterMaster>();
  if (!leader) return AcquireCharacterStandSpineKey(AssetIds::Lumo);
  return AcquireCharacterStandSpineKey(StandAssetIdOf(*leader));
}

std::string GetScoreHead(RankingGroupCategories category) { return ScoreHeads(category); }

std::string GetScore(const IMemoryDB& db, RankingGroupCategories category, const one<RankingScore>& score) {
  auto number = [](const auto& value) { return value ? ToUiString(*value, true) : std::string(NoRecord); };
  switch (category) {
    case AllCombatPower:
    case AttributeCombatPower: return number(score->CombatPower);
    case Maze: return number(score->MazeLevel);
    case Simulation: return number(score->LocationSequence);
    case Tactical: return number(score->Damage);
    case MainQuest: {
      if (!score->LocationMasterId || !score->LocationSequence) return NoRecord;
      // The score holds only a location and a sequence number, so the name comes from the node
      // with that sequence. If no node has it, the last node's name is used.
      auto nodes = db.LocationNodesMaster.GetByLocationMasterId[*score->LocationMasterId];
      auto reached = nodes.First([&](auto& node) { return node.Sequence == *score->LocationSequence; });
      return std::string((reached ? reached : nodes.Last())->Name);
    }
    default: return NoRecord;
  }
}

std::string GetSegmentText(const RankingSegmentation& segmentation) {
  struct Word {
    const char *Color, *Text;
  };
  constexpr Word Levels[] = {
      {"#3786d2", "NORMAL"}, {"#ef3352", "HARD"}, {"#009b8f", "EXPERT"}, {"#770bc3", "LEGEND"}, {"#78001b", "ENDLESS"}};
  // Levels count from 1, and 0 stands for no level: 3 reads Levels[2], EXPERT, while 0 or 6 gives
  // no text.
  auto level = segmentation.TacticDifficultLevel ? static_cast<std::size_t>(*segmentation.TacticDifficultLevel) : 0;
  if (level < 1 || level > std::size(Levels)) return "";
  return Colored(Levels[level - 1].Color, Levels[level - 1].Text);
}

RankingBoard BoardOf(const IMemoryDB& db, const RankingResult& ranking) {
  auto category = ranking.RankingCategory;
  auto head = GetScoreHead(category);
  auto& top = *ranking.TopRecord;
  auto& mine = *ranking.MyRecord;
  RankingBoard board{.RankingName = std::string(category == Tactical ? ranking.Title : ranking.SubTitle),
                     .Figure = FigureOfLeader(db, top.FavoriteCharacterMasterId),
                     .Place = OwnPlaceText(mine.RankNumber, mine.RankRange),
                     .ScoreHead = head,
                     .Score = GetScore(db, category, mine.Score)};
  auto users = ranking.RankingUsers;
  // Sorting comes before the cards are made, because Own is an index into them. Users who share a
  // rank keep the order in which they came.
  std::ranges::stable_sort(users, {}, [](auto& user) { return user->Rank; });
  auto own = db.Users.First()->Code;
  board.Cards.reserve(users.size());
  for (auto& user : users) {
    // Read before the push, so the size is the index of the card about to be added: the third card
    // gives 2. Own isn't touched when the player isn't among the users.
    if (user->UserCode == own) board.Own = static_cast<int>(board.Cards.size());
    board.Cards.push_back({.Rank = user->Rank,
                           .UserCode = std::string(user->UserCode),
                           .PlayerName = user->UserName,
                           .ScoreHead = GetSegmentText(*user->Segmentation) + " " + head,
                           .Score = GetScore(db, category, user->Score),
                           .PlayerLevel = ToUiString(user->PlayerRank, true),
                           .IsOwn = user->UserCode == own,
                           .Icon = AvatarIconArgsFactory::CreateFrom(*user).Args,
                           .Trophy = TrophyArgsFactory::Create(db, user->TrophyMasterId)});
  }
  return board;
}

// Uses the same cards as the board, but Order fills the rank and the time of arrival fills the
// score, padded so that 9:05 reads 09:05. The users keep the order given.
std::vector<RankCard> AchieversOf(const RankingGoal& goal) {
  std::vector<RankCard> cards;
  for (auto& user : goal.AchievedUsers) {
    auto date = GameDate::From(user->AchievedAt);
    cards.push_back(
        {.Rank = user->Order,
         .UserCode = std::string(user->UserCode),
         .PlayerName = user->UserName,
         .ScoreHead = "到達日時",
         .Score = fmt::format("{:04}/{:02}/{:02} {:02}:{:02}", date.Year, date.Month, date.Day, date.Hour, date.Minute),
         .Icon = AvatarIconArgsFactory::CreateFrom(*user).Args});
  }
  return cards;
}

// One such goal is enough; a ranking without goals gives false.
bool CanReceiveReward(const RankingResult& ranking) {
  return std::ranges::any_of(ranking.RankingGoals,
                             [](auto& goal) { return goal->IsAchieved && !goal->IsReceivedReward; });
}

std::vector<RewardCard> GoalsOf(const IMemoryDB& db, const IIconArgsFromThing& icons, const RankingResult& ranking) {
  auto goals = ranking.RankingGoals;
  std::ranges::stable_sort(goals, {}, [](auto& goal) { return goal->Order; });
  std::vector<RewardCard> cards;
  for (auto& goal : goals) {
    RewardCard card{.Detail = std::string(goal->Description), .Completed = goal->IsAchieved, .Goal = goal};
    // Only the first reward of the package gives the icon; a package without rewards leaves the
    // default icon arguments.
    if (auto reward = db.RewardsMaster.GetByRewardPackageMasterId[goal->RewardPackageMasterId].First()) {
      card.RewardIcon.MainArgs = icons.From(*reward).Args.MainArgs;
      if (goal->IsReceivedReward) std::visit(MarkReceived, card.RewardIcon.MainArgs);
    }
    cards.push_back(std::move(card));
  }
  return cards;
}

// The id, when given, decides alone within the category. The attribute counts only without it, and
// with neither the first ranking of the category is taken.
one<RankingResult> FindRanking(const list<one<RankingResult>>& rankings, RankingGroupCategories category,
                               opt<i64> rankingMasterId, opt<RankingAttributes> attribute) {
  auto found = std::ranges::find_if(rankings, [&](auto& ranking) {
    if (ranking->RankingCategory != category) return false;
    if (rankingMasterId) return ranking->RankingMasterId == *rankingMasterId;
    return !attribute || ranking->Attribute == attribute;
  });
  return found == rankings.end() ? one<RankingResult>() : *found;
}
