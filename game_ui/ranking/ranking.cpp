/*
 * Shows the leader of each ranking on shelves of cards and collects the rewards that are due. Show
 * remembers which type of ranking is wanted; Refresh then loads the list, builds a whole new model
 * from it and swaps it in at once. ReceiveRewards ends in another Refresh, so badges and cards
 * follow the server's answer. MoveToDetails finds a card by its place in the model and hands its
 * ranking to the details page.
 */
#include "game_ui/ranking/ranking.h"

#include "api/endpoints/circle.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/ranking.h"
#include "api/records/tutorial.h"
#include "assets/keys.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/page/page.h"
#include "game_ui/ranking/ranking_rules.h"
#include "game_ui/services/badge_service.h"

namespace {

using enum RankingGroupCategories;
using enum RankingAttributes;

/// The best of one ranking.
struct PlayerCard {
  std::string HeadText;
  PlayerText PlayerName;
  std::string Illust;
  bool HasBadge = false;
  bool HasRecord = false;  // otherwise it is still being counted
  bool IsLost = false;     // or could not be loaded
  FIELDS(HeadText, PlayerName, Illust, HasBadge, HasRecord, IsLost)

  one<RankingResult> Ranking;
};
/// Rankings that stand side by side.
struct RankingShelf {
  std::string Text;
  std::vector<PlayerCard> Cards;
  FIELDS(Text, Cards)
};
struct RankingViewModel {
  std::vector<RankingShelf> Shelves;
  // The first is true as soon as one card has a badge; the second is set for every type but
  // Permanent.
  bool CanReceiveRewards = false, DisableReward = false;
  FIELDS(Shelves, CanReceiveRewards, DisableReward)
};

// Makes the card from the ranking's top record, and keeps the ranking itself so that MoveToDetails
// can pass it on without loading it again.
PlayerCard CardOf(const IMemoryDB& db, const one<RankingResult>& ranking, std::string head) {
  PlayerCard card{.HeadText = std::move(head), .Ranking = ranking};
  auto leader = db.CharactersMaster[ranking->TopRecord->FavoriteCharacterMasterId];
  // When the leader's favorite character isn't found, the illustration falls back to that of
  // AssetIds::Lumo.
  card.Illust = AcquireCharacterSquareIllustAssetKey(leader ? std::string_view(leader->AssetId) : AssetIds::Lumo);
  card.HasRecord = bool(ranking->TopRecord);
  card.PlayerName = ranking->TopRecord->UserName;
  card.HasBadge = CanReceiveReward(*ranking);
  return card;
}

class RankingController : public PageController {
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IRewardService& rewards = Given();

 public:
  Task<> Show(const RankingArgs& args) {
    using enum HeaderFlags;
    // Has to be set before Refresh, which picks both the request and the layout of the shelves by
    // it.
    type = args.Type;
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "ランキング",
                                .AtPresent = FooterButtonFlags::Quest,
                                .EnabelButtonAtPresent = true,
                                .GameGuideType = GameGuideTypes::MainQuest}});
    co_await Refresh();
  }
  Task<> ReceiveRewards() {
    if (!Model->CanReceiveRewards) co_return toast.ThrowWarning("受け取れる報酬はありません");
    auto received = co_await api(PostApiRankingsReceivePost);
    // The badge is cleared and the rewards shown only if something was received. The refresh below
    // happens in either case, so after a failure the page shows the present state, too.
    if (!HasFailed(toast, received) && !received->empty()) {
      badges.ClearRankingRewardsBadge();
      co_await rewards.Show({.ReceivedThings = *received, .From = JumpTypes::Ranking});
    }
    co_await Refresh();
  }
  Task<> MoveToDetails(std::size_t shelf, std::size_t card) {
    // Both indices come from the view and are checked against the present model, which a refresh
    // may have replaced.
    if (shelf >= Model->Shelves.size() || card >= Model->Shelves[shelf].Cards.size()) co_return;
    auto ranking = Model->Shelves[shelf].Cards[card].Ranking;
    // A card can stand for a ranking that the answer didn't contain.
    if (!ranking) co_return toast.ThrowWarning("このランキングデータは、存在しません");
    // Only Circle turns rewards off by this flag; the details page itself leaves them out for
    // tactical rankings.
    co_await MoveTo(navigator, RankingDetailsArgs{.Category = ranking->RankingCategory,
                                                  .RankingMasterId = ranking->RankingMasterId,
                                                  .Ranking = ranking,
                                                  .DisableReward = type == RankingTypes::Circle});
  }

  Property<RankingViewModel> Model;
  FIELDS(Model)
  ACTIONS(ReceiveRewards, MoveToDetails)

 private:
  Task<> Refresh() {
    auto answer = co_await Load();
    // A failed request goes on with an empty list, so the page still gets its shelves, and the
    // loop below marks their cards as lost.
    auto rankings = HasFailed(toast, answer) ? list<one<RankingResult>>() : *answer;
    RankingViewModel model{.DisableReward = type != RankingTypes::Permanent};
    if (type == RankingTypes::Tactic) {
      RankingShelf tactics{.Text = "戦術演習"};
      // Here the cards follow the server's list, in its order and with its subtitles. The other
      // types have a fixed layout into which the rankings are sorted.
      for (auto& ranking : rankings) {
        if (ranking->RankingCategory != Tactical) continue;
        tactics.Cards.push_back(CardOf(db, ranking, std::string(ranking->SubTitle)));
      }
      model.Shelves = {std::move(tactics)};
    } else {
      // Looks for a category alone, with neither an id nor an attribute.
      auto first = [&](RankingGroupCategories category) { return FindRanking(rankings, category, {}, {}); };
      model.Shelves = {
          {"総合",
           {CardOf(db, first(AllCombatPower), "総戦力"), CardOf(db, first(MainQuest), "メインクエスト"),
            CardOf(db, first(Maze), "メイズ探索")}},
          Shelf("属性別総戦力", rankings, AttributeCombatPower, {Aggressive, Smart, Shy, Cute, Comical, Clever}),
          Shelf("バトルシミュレート", rankings, Simulation, SimulationAttributes())};
    }
    for (auto& shelf : model.Shelves) {
      for (auto& card : shelf.Cards) {
        // Gathered over all shelves, so one card with a badge is enough to let ReceiveRewards send
        // its request.
        model.CanReceiveRewards |= card.HasBadge;
        card.IsLost = !answer;
      }
    }
    Model = std::move(model);
  }
  Task<Result<list<one<RankingResult>>>> Load() {
    switch (type) {
      case RankingTypes::Tactic: return api(GetApiTacticRankings);
      case RankingTypes::Circle: return api(GetApiCircleRankings);
      default: return api(GetApiRankings);
    }
  }

  // Makes one card per attribute, in the order given. Outside Simulation, an attribute without a
  // ranking still gets its card, so the shelf keeps its length.
  RankingShelf Shelf(std::string text, const list<one<RankingResult>>& rankings, RankingGroupCategories category,
                     const std::vector<RankingAttributes>& attributes) const {
    RankingShelf shelf{.Text = std::move(text)};
    for (auto attribute : attributes) {
      auto ranking = FindRanking(rankings, category, {}, attribute);
      // Courses that nobody has tried are left out, apart from the one for all.
      if (!ranking && category == Simulation && attribute != All) continue;
      shelf.Cards.push_back(CardOf(db, ranking, TextDefinition::RankingAttribute(attribute)));
    }
    return shelf;
  }
  /// The courses for one attribute open later.
  std::vector<RankingAttributes> SimulationAttributes() const {
    auto function = db.UnlockFunctionsMaster.First(
        [](auto& row) { return row.UnlockFunctionType == UnlockFunctionTypes::AttributeBattleSimulator; });
    bool areOpen = function && !db.UnlockFunctions.Naming(function).empty();
    return areOpen ? std::vector{All, Aggressive, Smart, Shy, Cute} : std::vector{All};
  }

  RankingTypes type{};
};

}  // namespace

void RegisterRanking(Scope& root) {
  AddPage<RankingController, RankingArgs>(root, "game_ui/ranking/Ranking.qml");
  RegisterRankingDetails(root);
  RegisterRankingWindows(root);
}
