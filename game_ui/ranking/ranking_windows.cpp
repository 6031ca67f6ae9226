/*
 * Runs two windows: the goals of a ranking with their rewards, and the list of players who reached
 * one goal. The goals window builds its rows with GoalsOf, opens the other window for a row, and
 * claims the rewards on OK. A claim posts the ranking's id, fetches the rankings anew and rebuilds
 * the rows from the answer, then shows what was received. RegisterRankingWindows ties each
 * controller to its arguments and its QML file.
 */
#include "game_ui/ranking/ranking_windows.h"

#include "api/endpoints/circle.h"
#include "api/records/item.h"
#include "api/records/ranking.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/ranking/ranking_rules.h"
#include "game_ui/services/badge_service.h"

namespace {

class RankingWindowController : public ModalController<bool> {
  IGameNavigator& navigator = Given();

 public:
  void Show(const RankingWindowArgs& args) {
    Frame = ClosingFrame("到達ランキング");
    BodyText = args.BodyText;
    Cards = args.Cards;
  }
  Task<> OpenUserProfileWindow(std::size_t row) {
    // A row past the end does nothing; the row actions of the goals window keep to the same rule.
    if (row >= Cards->size()) co_return;
    co_await Open(navigator, UserProfileArgs{.UserCode = Cards->at(row).UserCode});
  }

  Property<std::string> BodyText;
  Property<std::vector<RankCard>> Cards;
  FIELDS_OF(ModalController, BodyText, Cards)
  ACTIONS_OF(ModalController, OpenUserProfileWindow)
};

class RankingAchievementRewardWindowController : public ModalController<bool> {
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IRewardService& rewards = Given();
  IGameNavigator& navigator = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const RankingAchievementRewardWindowArgs& args) {
    Frame = QuestionFrame("到達報酬一覧", "報酬受取", "閉じる");
    Refresh(args.Ranking);
  }
  // OK doesn't close the window: it starts the claim, and Refresh then updates the rows in place.
  void Press(ModalFrameButtonTypes button) {
    if (button == ModalFrameButtonTypes::Ok) tasks.Start(ReceiveRewards());
    else Close(false);
  }
  Task<> OpenAchievementRankingWindow(std::size_t row) {
    if (row >= Cards->size()) co_return;
    auto& card = Cards->at(row);
    auto achievers = AchieversOf(*card.Goal);
    if (achievers.empty()) co_return toast.ThrowWarning("到達者がいません");
    co_await Open(navigator, RankingWindowArgs{.BodyText = card.Detail, .Cards = std::move(achievers)},
                  IGameNavigator::DoNotCloseExisting);
  }
  Task<> OpenDetailWindow(std::size_t row) {
    if (row < Cards->size()) co_await details.OpenDetailWindow(Cards->at(row).RewardIcon);
  }

  Property<std::vector<RewardCard>> Cards;
  Property<bool> CanRecieveReward, IsReceiving;
  FIELDS_OF(ModalController, Cards, CanRecieveReward, IsReceiving)
  ACTIONS_OF(ModalController, OpenAchievementRankingWindow, OpenDetailWindow)

 private:
  // Sets the ranking, its rows and CanRecieveReward together, since ReceiveRewards relies on the
  // flag and the id belonging to the same ranking.
  void Refresh(const one<RankingResult>& next) {
    ranking = next;
    Cards = GoalsOf(db, icons, *ranking);
    CanRecieveReward = CanReceiveReward(*ranking);
  }
  Task<> ReceiveRewards() {
    if (!CanRecieveReward.Value()) co_return toast.ThrowWarning("受け取り可能な到達報酬がありません");
    // A second press while the requests are under way ends here, so the claim isn't posted twice.
    if (IsReceiving.Value()) co_return;
    IsReceiving = true;
    auto quiet = notifications.Pause();  // a rank that rises with it is told afterwards
    auto received = co_await api(PostApiRankingsReceivePost, ranking->RankingMasterId);
    auto rankings = co_await api(GetApiRankings);
    IsReceiving = false;
    auto found = rankings ? FindRanking(*rankings, ranking->RankingCategory, ranking->RankingMasterId, {})
                          : one<RankingResult>();
    // Comes before the check for failure, so that the rows show the server's state even after a
    // failed claim. Without a fresh ranking the old rows stay.
    if (found) Refresh(found);
    // HasFailed goes first, since the answer may be read only after success. An empty answer
    // leaves the badge alone and opens no window.
    if (HasFailed(toast, received) || received->empty()) co_return;
    badges.ClearRankingRewardsBadge();
    co_await rewards.Show({.ReceivedThings = *received, .From = JumpTypes::Ranking},
                          IGameNavigator::DoNotCloseExisting);
  }

  one<RankingResult> ranking;
};

}  // namespace

void RegisterRankingWindows(Scope& root) {
  AddWindow<RankingWindowController, RankingWindowArgs>(root, "game_ui/ranking/RankingWindow.qml");
  AddWindow<RankingAchievementRewardWindowController, RankingAchievementRewardWindowArgs>(
      root, "game_ui/ranking/RankingAchievementRewardWindow.qml");
}
