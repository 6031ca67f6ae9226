#include "api/connection/adjusted_time.h"
#include "api/endpoints/account.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/player.h"
#include "api/records/quest.h"
#include "api/records/ranking.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/circle/circle_rules.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/circle_battle/season_rewards.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/page.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/ranking/rank_card.h"

namespace {

HeaderArgs RankingHeader(std::string title, GameGuideTypes help) {
  using enum HeaderFlags;
  return {.EnableFlags = Title | Money | Gem | Menu, .TitleText = std::move(title), .GameGuideType = help};
}

// ---- All circles

class CircleBattleRankingDetailsController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  SeasonRewards rewards;

 public:
  Task<> Show(const CircleBattleRankingDetailsArgs& args) {
    event = args.EventMaster;
    result = args.CircleBattleResult;
    Stand({.Music = music.GetBgmArgs(BgmTypes::BravePreBattle1),
           .Header = RankingHeader("サークル対抗制圧戦ランキング", GameGuideTypes::CircleBattle)});
    if (!event->BackgroundAssetId.empty()) {
      Stand({.Background = Scenery(AcquireAdventureBackgroundAssetKey(event->BackgroundAssetId))});
    }
    Rewards = rewards.OfPlace(event, *result);
    auto rankings = co_await api(GetApiCircleBattleRankings);
    bool isLost = HasFailed(toast, rankings);
    auto board = BoardOf(isLost ? list<one<RankingResult>>() : *rankings);
    board.IsLost = isLost;
    Board = std::move(board);
  }

  Task<> OpenCircleInformationWindow(std::size_t row) {
    if (row >= Board->Cards.size()) co_return;
    auto circle = co_await api(GetApiCircleSearch, Board->Cards[row].UserCode);
    if (!circle || !*circle) co_return;
    co_await Open(navigator,
                  CircleInformationWindowArgs{.Information = InformationOf(db, **circle), .DisableEdit = true});
  }
  Task<> OpenDetailWindow(std::size_t place) { return rewards.Tell(*Rewards, place); }
  Task<> OpenRankingRewardListWindow() { return rewards.OpenPlaces(event, result); }

  Property<RankingBoard> Board;
  Property<std::vector<IconArgs>> Rewards;  // of the circle's present place
  FIELDS(Board, Rewards)
  ACTIONS(OpenCircleInformationWindow, OpenDetailWindow, OpenRankingRewardListWindow)

 private:
  std::string PlaceText() const {
    if (result->NowRank) return fmt::format("<size=46>TOP{}</size>", *result->NowRank);
    return result->NowRange ? fmt::format("<size=46>TOP{}%</size>", static_cast<int>(*result->NowRange))
                            : OwnPlaceText({});
  }

  RankingBoard BoardOf(const list<one<RankingResult>>& rankings) const {
    RankingBoard board{.RankingName = std::string(event->Name), .Figure = FigureOfLeader(db, {}), .Place = PlaceText()};
    auto now = time.Now();
    auto season = CurrentCircleBattle(db, now);
    bool hasSecondBegun = season && season.UnlockDate && *season.UnlockDate <= now;
    auto defeats = hasSecondBegun ? BossName(db, season.SecondHalf) + " 討伐数 " : "";
    for (auto& ranking : rankings) {
      if (ranking->RankingCategory != RankingGroupCategories::CircleBattle) continue;
      for (auto& circle : ranking->RankingCircleBattles) {
        auto& score = *circle->Score;
        bool isOwn = result->NowRank && *result->NowRank == circle->Rank;
        if (isOwn) board.Own = static_cast<int>(board.Cards.size());
        RankCard card{.Rank = circle->Rank,
                      .UserCode = std::string(circle->CircleCode),
                      .PlayerName = circle->CircleName,
                      .ScoreHead = "制圧率",
                      .Score = PercentText(score.ControlRate ? *score.ControlRate : 0) + "%",
                      .IsOwn = isOwn,
                      .Icon = CircleEmblem(circle->ThumbnailIconMasterId, circle->ThumbnailFrameMasterId)};
        if (hasSecondBegun) card.Note = defeats + ToUiString(score.KillCount ? *score.KillCount : 0, true) + "体";
        board.Cards.push_back(std::move(card));
      }
      break;
    }
    return board;
  }

  one<EventMaster> event;
  one<CircleBattleResult> result;
};

// ---- The members of the player's circle

class CircleBattleMemberRankingDetailsController : public PageController {
  IApiClient& api = Given();

 public:
  Task<> Show(const CircleBattleMemberRankingDetailsArgs& args) {
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = RankingHeader("ランキング", GameGuideTypes::MainQuest)});
    auto members = co_await api(GetApiCircleMembers);
    if (HasFailed(toast, members)) {
      Board = RankingBoard{.IsLost = true};
      co_return;
    }
    auto board = BoardOf(args, *members);
    board.Figure = FigureOfLeader(db, board.Cards.empty() ? opt<i64>() : co_await FavouriteOf(board.Cards[0].UserCode));
    Board = std::move(board);
  }
  Task<> OpenUserProfileWindow(std::size_t row) {
    if (row >= Board->Cards.size()) co_return;
    co_await Open(navigator, UserProfileArgs{.UserCode = Board->Cards[row].UserCode});
  }

  Property<RankingBoard> Board;
  FIELDS(Board)
  ACTIONS(OpenUserProfileWindow)

 private:
  /// The first of those whom a player shows.
  Task<opt<i64>> FavouriteOf(std::string userCode) {
    auto profile = co_await api(GetApiAccountUsers, userCode);
    if (!profile) co_return opt<i64>();
    for (auto& shown : profile->ShowOffCharacters) {
      if (shown->CharacterMasterId) co_return opt<i64>(*shown->CharacterMasterId);
    }
    co_return opt<i64>();
  }

  RankingBoard BoardOf(const CircleBattleMemberRankingDetailsArgs& args,
                       const list<one<CircleMemberResult>>& members) const {
    bool byDamage = args.IsSecondHalf;
    auto results = args.Results;
    std::ranges::stable_sort(results, std::greater(), [byDamage](auto& result) {
      double damage = static_cast<double>(result->TotalDamage), rate = result->ContributeControlRate;
      return byDamage ? std::pair(damage, rate) : std::pair(rate, damage);
    });
    RankingBoard board{.RankingName = byDamage ? "サークルメンバー総ダメージ" : "サークルメンバー制圧率",
                       .Place = OwnPlaceText({}),
                       .ScoreHead = byDamage ? "ダメージ" : "貢献制圧率",
                       .Score = byDamage ? "0" : "0%"};
    for (auto& result : results) {
      // Whoever has left the circle is still known by name.
      RankCard card{
          .Rank = static_cast<i32>(board.Cards.size()) + 1,
          .UserCode = std::string(result->UserCode),
          .PlayerName = result->Name,
          .ScoreHead = board.ScoreHead,
          .Score = byDamage ? ToUiString(result->TotalDamage, true) : PercentText(result->ContributeControlRate) + "%",
          .IsOwn = result->IsOwn,
          .Icon = AvatarIconArgsFactory::CreateFrom(*result).Args};
      auto member = std::ranges::find_if(members, [&](auto& row) { return row->UserCode == result->UserCode; });
      if (member != members.end()) {
        card.PlayerName = (*member)->UserName;
        card.PlayerLevel = ToUiString((*member)->PlayerRank, true);
        card.IsOwn = (*member)->IsOwn;
        card.Icon = AvatarIconArgsFactory::CreateFrom(**member).Args;
        card.Trophy = TrophyArgsFactory::Create(db, (*member)->TrophyMasterId);
      }
      if (card.IsOwn) {
        board.Own = card.Rank - 1;
        board.Place = OwnPlaceText(card.Rank);
        board.Score = card.Score;
      }
      board.Cards.push_back(std::move(card));
    }
    return board;
  }
};

}  // namespace

void RegisterCircleBattleRankings(Scope& root) {
  AddPage<CircleBattleRankingDetailsController, CircleBattleRankingDetailsArgs>(
      root, "game_ui/circle_battle/CircleBattleRankingDetails.qml");
  AddPage<CircleBattleMemberRankingDetailsController, CircleBattleMemberRankingDetailsArgs>(
      root, "game_ui/circle_battle/CircleBattleMemberRankingDetails.qml");
}
