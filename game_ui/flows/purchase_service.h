#pragma once

#include <expected>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "api/connection/result.h"
#include "api/records/record.h"
#include "api/store/lost_answers.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"
#include "base/turns.h"

class IApiClient;
class IAudioManager;
class IGameNotificationsMessageBroker;
class IMemoryDB;
class IPlatform;
class IRewardService;
class ITouchBlockComponent;
class IUiLayoutManager;
class LoginStamps;
class MissedGains;
template <class T>
class MemoryTable;
struct GachaRollResult;
struct PlatformProductMaster;
struct ReceivedThing;
struct ShopProductMaster;

/// Why something was not bought.
enum class PurchaseFailedReason {
  None,
  // These are the store's, by their numbers.
  NotInitialized,
  UserCanceled,
  CanNotPurchase,
  PurchaseApiError,
  PaymentError,
  /// The game's server did not hand out what costs nothing at a store.
  ServiceApiError,
  /// The store's, too: it was paid, or may have been. It is handed out and told as soon as that can be done.
  Unconfirmed,
  PaidElsewhere,
  NeverCredited,
  /// The answer that hands it out was lost. The player is told, also where they have what they bought.
  Lost,
};
using PurchaseResult = std::expected<list<one<ReceivedThing>>, PurchaseFailedReason>;
using PurchaseGachaResult = std::expected<one<GachaRollResult>, PurchaseFailedReason>;
/// What came of a purchase. A pass brings no things, so its name tells of it.
struct OwedPurchase {
  one<ShopProductMaster> Product{};  // none of an offer or a draw
  list<one<ReceivedThing>> Things{};
  bool IsDraw = false;  // its students introduce themselves
  bool operator==(const OwedPurchase&) const = default;
};

/// Everything that the player buys: what costs money is paid at the store first. Who buys shows what came of it.
///
///   auto bought = co_await purchases.PurchaseShop(product->Id);
///   if (!bought) co_return co_await OpenPurchaseFailedWindow(navigator, bought.error());
class IPurchaseService {
 public:
  virtual ~IPurchaseService() = default;
  virtual Task<PurchaseResult> PurchaseShop(i64 shopProductMasterId) = 0;
  // `productMasterId` is the product's row among those of the stores, `assetId` its picture there.
  virtual Task<PurchaseGachaResult> PurchaseGacha(i64 productMasterId, i64 gachaDetailMasterId) = 0;
  virtual Task<PurchaseResult> PurchaseFlashSale(i64 productMasterId, i64 flashMasterId, std::string assetId) = 0;
  virtual Task<PurchaseResult> PurchaseFlashRelay(i64 productMasterId, i64 flashMasterId, i32 step,
                                                  std::string assetId) = 0;

  // What is free, or paid with what the player has in the game, comes without the store. Where the answer was lost
  // (`IsLost`), the player has it, and is told so.
  virtual Task<Result<list<one<ReceivedThing>>>> TakeShopProduct(i64 shopProductMasterId) = 0;
  virtual Task<Result<list<one<ReceivedThing>>>> TakeFlashStep(i64 flashMasterId, i32 step) = 0;
  virtual Task<Result<list<one<ReceivedThing>>>> TakeVipProduct() = 0;
  virtual Task<Result<one<GachaRollResult>>> DrawGacha(i64 gachaDetailMasterId) = 0;

  /// Home begins with what was paid for and not handed out, maybe in an earlier run. Whether there was any.
  virtual Task<bool> HandOutOwed() = 0;
  /// What that has brought, each as soon as it is there. Home takes it out when the player has read it.
  std::vector<OwedPurchase> ForHome;
  /// For whoever has no page to show it on: as soon as the player can look, wherever they are by then. What a pass pays
  /// today comes with it.
  virtual void TellOf(OwedPurchase purchase) = 0;
};

class PurchaseService : public Kept, public IPurchaseService {
 public:
  using Exposes = Interfaces<IPurchaseService>;
  PurchaseService();

  Task<PurchaseResult> PurchaseShop(i64 shopProductMasterId) override;
  Task<PurchaseGachaResult> PurchaseGacha(i64 productMasterId, i64 gachaDetailMasterId) override;
  Task<PurchaseResult> PurchaseFlashSale(i64 productMasterId, i64 flashMasterId, std::string assetId) override;
  Task<PurchaseResult> PurchaseFlashRelay(i64 productMasterId, i64 flashMasterId, i32 step,
                                          std::string assetId) override;
  Task<Result<list<one<ReceivedThing>>>> TakeShopProduct(i64 shopProductMasterId) override;
  Task<Result<list<one<ReceivedThing>>>> TakeFlashStep(i64 flashMasterId, i32 step) override;
  Task<Result<list<one<ReceivedThing>>>> TakeVipProduct() override;
  Task<Result<one<GachaRollResult>>> DrawGacha(i64 gachaDetailMasterId) override;
  Task<bool> HandOutOwed() override;
  void TellOf(OwedPurchase purchase) override;

 private:
  template <class R>
  using Grant = std::function<Task<Result<R>>()>;
  using Things = list<one<ReceivedThing>>;

  /// Who tells of what was handed out, and whether the player has read it.
  struct Teller {
    std::function<void(OwedPurchase)> Tell;
    std::function<bool()> HasTold;
  };

  template <class R>
  Task<std::expected<R, PurchaseFailedReason>> Buy(opt<ref<PlatformProductMaster>> product, std::string icon,
                                                   std::string name, Grant<R> grant);
  Task<Result<Things>> GrantShopProduct(i64 shopProductMasterId);
  Task<Result<Things>> GrantFlash(i64 flashMasterId);
  Task<Result<Things>> GrantFlashStep(i64 flashMasterId, i32 step);
  Task<Result<one<GachaRollResult>>> GrantGacha(i64 gachaDetailMasterId);
  Task<bool> HasTaken(i64 flashMasterId, i32 step);
  template <class R>
  Task<Result<R>> HandOut(Grant<R> grant);
  template <class R>
  Task<Result<R>> HandOutPaid(std::string name, Grant<R> grant, std::function<bool()> isRead);
  Task<> ForgetWhen(std::function<bool()> isRead, std::string note);
  bool IsNewsRead() const;

  struct Game;
  template <class R, class Row, class GrantOf>
  Task<bool> GrantPending(std::shared_ptr<Game> current, const MemoryTable<Row>& pending, Teller teller,
                          GrantOf grantOf);
  Task<bool> GrantAll(bool withDraws, Teller teller);
  bool IsAnythingOwed() const;
  std::vector<std::string> Missed() const;
  void SettleLater();
  Task<bool> Settle();
  Task<> TellOfToday();
  void ThankForPurchase();

  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IPlatform& platform = Given();
  IUiLayoutManager& layout = Given();
  ITouchBlockComponent& touchBlock = Given();
  IAudioManager& audio = Given();
  LoginStamps& stamps = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IRewardService& rewards = Given();
  MissedGains& missed = Given();
  LostAnswers lost;
  /// What the last game has left unfinished holds up nothing in the next.
  struct Game {
    int Purchases = 0;        // under way: each hands out by itself what it has paid
    Turns Granting;           // what is handed out, one after another
    bool HasArrived = false;  // home begins with what is owed
    bool AreDrawsLate = false;
  };
  std::shared_ptr<Game> game = std::make_shared<Game>();
  Latest settling;
  std::set<std::string> unread;  // notes of what somebody tells now
  TaskOwner reading;
  CompositeDisposable leaving = SameGame::WhenOver([this] {
    settling.Stop();
    game = std::make_shared<Game>();
  });
  CompositeDisposable forgetting = SamePlayer::WhenOver([this] {
    reading.StopAll();
    unread.clear();
    ForHome.clear();
  });
  CompositeDisposable owing;
};
