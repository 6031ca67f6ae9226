#pragma once

#include <deque>

#include "api/records/notification.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/gacha/draw_results.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/gacha/offers.h"
#include "game_ui/gacha_draw/calling.h"
#include "game_ui/gacha_draw/introduction.h"
#include "game_ui/gacha_draw/roster.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/page.h"
#include "game_ui/services/jump.h"
#include "game_ui/services/notifications_broker.h"

class IApiClient;
class IFunctionBlocker;
class IJumpHelper;
class ILocalSettingsManager;
class IRewardService;
class IToastComponent;
class ITutorialService;

/// All open gachas, and the show of a draw.
class GachaController : public PageController {
 public:
  void Show(GachaArgs& args);
  /// The player has arrived: from now on this screen hears first what the server tells.
  void Arrive();
  void Leave();

  void SelectGacha(std::size_t banner);
  /// Draws as one of the buttons says, or once more as before.
  Task<> ProcessRoll(std::size_t button);
  Task<> RollAgain();
  void LeaveResult() { left.Complete(); }
  Task<> OpenRateWindow();
  Task<> OpenDetailWindow();
  Task<> OpenWishlistWindow();
  Task<> MoveToCharacterDetail(std::size_t icon);

  Property<std::vector<GachaBannerCardArgs>> Banners;
  Property<int> Chosen;  // a banner, or -1
  Property<GachaViewModel> Model;
  Property<bool> ShowDetail, IsDrawing;
  Introduction Student;
  CallingStage Calling;
  RosterStage Roster{Student};
  FIELDS(Banners, Chosen, Model, ShowDetail, IsDrawing, Student, Calling, Roster)
  ACTIONS(SelectGacha, ProcessRoll, RollAgain, OpenRateWindow, OpenDetailWindow, OpenWishlistWindow,
          MoveToCharacterDetail, LeaveResult)

 private:
  void Select(opt<i64> gacha);
  void RefreshGacha();
  Task<> ShowBackground(GachaBackgroundViewModel next);
  HeaderArgs Header();

  Task<> Roll(GachaButtonViewModel button);
  Task<bool> Confirm(const GachaButtonViewModel& button);
  Task<PurchaseGachaResult> Pay(const GachaButtonViewModel& button);
  Task<> Present(DrawResult result);
  Task<> UntilItStands();
  void ClearStage();
  Task<> ShowBonuses();
  void TellOfUnseen();
  void FollowTutorial();
  Task<> FollowJump(JumpViewModel jump);

  Task<> ProcessNotification(std::vector<INotificationContent> told);
  Task<> SweepUnlockFunctionOpenQueue();

  IApiClient& api = Given();
  IAdjustedTime& time = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IJumpHelper& jumps = Given();
  ILocalSettingsManager& settings = Given();
  IPurchaseService& purchases = Given();
  IRewardService& rewards = Given();
  ITutorialService& tutorials = Given();
  IUnlockFunctionService& functions = Given();
  IVideoAssetProvider& films = Given();
  GachaOffers offers;
  DrawResults results;

  GachaArgs* args{};  // keep the player's choice for the way back
  GachaBackground background = std::make_shared<Property<GachaBackgroundViewModel>>();
  Property<JumpViewModel> chosenInHeader;
  GachaButtonViewModel rolled;
  list<one<ReceivedThing>> unseen;                               // what was drawn, until its cards have turned
  list<one<ReceivedThing>> bonuses;                              // of all draws until the player leaves the result
  std::deque<INotificationContent> unlocked;                     // news of the wishlist
  std::optional<IGameNotificationsMessageBroker::Paused> quiet;  // from a draw until it has been seen
  OneShot<> left;
  Latest showing, changing, telling;
  NewDay newDay;
  CompositeDisposable listening;
};
