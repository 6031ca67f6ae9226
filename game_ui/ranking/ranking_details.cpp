/*
 * Shows one ranking in full and opens the window for its rewards. The page works on the
 * navigator's own arguments: Load writes the fetched ranking back into them, and Refresh builds
 * the board from there. HasChanged, kept in the same place, tells a later Show that the ranking
 * has to be fetched anew.
 */
#include "api/endpoints/circle.h"
#include "api/records/ranking.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/page.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/ranking/ranking_rules.h"
#include "game_ui/ranking/ranking_windows.h"

namespace {

class RankingDetailsController : public PageController {
  IApiClient& api = Given();

 public:
  // Takes the arguments by reference and keeps their address, so what is changed here is still
  // there at the next Show.
  Task<> Show(RankingDetailsArgs& given) {
    using enum HeaderFlags;
    args = &given;
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "ランキング",
                                .GameGuideType = GameGuideTypes::MainQuest}});
    // A ranking handed over by the list is shown as it is, without a request.
    if (!args->Ranking || args->HasChanged) co_await Load();
    Refresh();
  }
  Task<> OpenUserProfileWindow(std::size_t row) {
    if (row >= Board->Cards.size()) co_return;
    co_await Open(navigator, UserProfileArgs{.UserCode = Board->Cards[row].UserCode});
  }
  Task<> OpenAchievementRewardWindow() {
    if (!HasRewards.Value()) co_return;
    // Set before the window opens, since the code after it may not run if the player leaves from
    // there.
    args->HasChanged = true;  // also for players who go on elsewhere from there
    co_await Open(navigator, RankingAchievementRewardWindowArgs{.Ranking = args->Ranking});
    co_await Load();
    Refresh();
  }

  Property<RankingBoard> Board;
  Property<bool> HasRewards, CanRecieveReward;
  FIELDS(Board, HasRewards, CanRecieveReward)
  ACTIONS(OpenUserProfileWindow, OpenAchievementRewardWindow)

 private:
  // HasChanged is lowered only once a ranking has been found. After a failure or an empty search
  // the old ranking stays, and the next Show tries again.
  Task<> Load() {
    auto rankings = co_await api(GetApiRankings);
    isLost = !rankings;
    if (HasFailed(toast, rankings)) co_return;
    auto found = FindRanking(*rankings, args->Category, args->RankingMasterId, args->Ranking->Attribute);
    if (!found) co_return;
    args->Ranking = found;
    args->HasChanged = false;
  }
  void Refresh() {
    auto& ranking = *args->Ranking;
    auto board = BoardOf(db, ranking);
    // A failed request counts as lost only if there is no earlier ranking to show.
    board.IsLost = isLost && !args->Ranking;
    Board = std::move(board);
    // This also guards OpenAchievementRewardWindow, which does nothing while it is false.
    HasRewards = args->Ranking && !args->DisableReward && ranking.RankingCategory != RankingGroupCategories::Tactical;
    CanRecieveReward = CanReceiveReward(ranking);
  }

  bool isLost = false;
  RankingDetailsArgs* args{};  // the navigator's, which come back with the player
};

}  // namespace

void RegisterRankingDetails(Scope& root) {
  AddPage<RankingDetailsController, RankingDetailsArgs>(root, "game_ui/ranking/RankingDetails.qml",
                                                        {.Category = RankingGroupCategories::AllCombatPower});
}
