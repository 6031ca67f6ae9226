#include "game_ui/gacha/gacha_controller.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/records/item.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "app/local_settings.h"
#include "assets/textures.h"
#include "base/patience.h"
#include "game_ui/character/character.h"
#include "game_ui/circle/circle.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/flows/purchase_windows.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/jump.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/price.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/shop/shop.h"

namespace {

constexpr double CardsGoInSeconds = 0.28;

}  // namespace

// ---- What there is

void GachaController::Show(GachaArgs& next) {
  args = &next;
  FollowTutorial();
  listening = {};
  background->Changed().Subscribe(listening,
                                  [this](auto& now) { changing.Run([&] { return ShowBackground(now); }).Forget(); });
  chosenInHeader.Changed().Subscribe(listening, [this](auto& jump) { return FollowJump(jump); });
  Stand({.Music = music.GetBgmArgs(BgmTypes::CutePop)});

  auto kept = settings.Load();
  kept->Gacha.LastViewedAt = StoredDate{time.Now()};
  settings.Save(kept);
  ShowDetail = !next.DisableDetail;
  Select(next.GachaMasterId);
  newDay.Follow(Showing(), [this] {
    if (!IsDrawing.Value()) Select(args->GachaMasterId);
  });
}

/// The first draw is a part of it, by whichever way the player comes.
void GachaController::FollowTutorial() {
  if (tutorials.HasCleared(TutorialStageTypes::Gacha)) return;
  auto stage = tutorials.TryGetTutorialMaster(TutorialStageTypes::Gacha);
  if (!stage->GachaMasterId) return;
  *args = {
      .GachaMasterId = i64(*stage->GachaMasterId), .DisableDetail = true, .DisableBanner = true, .BackAfterRoll = true};
}

void GachaController::Select(opt<i64> gacha) {
  std::vector<GachaBannerCardArgs> banners;
  int chosen = -1;
  if (!args->DisableBanner) {
    banners = offers.Banners(gacha);
    auto selected = std::ranges::find_if(banners, &GachaBannerCardArgs::Selected);
    bool isOpen = selected != banners.end();
    if (isOpen) chosen = static_cast<int>(selected - banners.begin());
    gacha = isOpen ? opt<i64>(selected->GachaMasterId) : opt<i64>();
  }
  args->GachaMasterId = gacha;
  Banners = std::move(banners);
  Chosen = chosen;
  if (gacha) return RefreshGacha();
  Model = GachaViewModel();  // the last one may have ended before the player's eyes
  ShowDetail = false;
  Stand({.Background = BuiltIn(BuiltInBackgroundTypes::Lobby), .Header = Header()});
}

void GachaController::RefreshGacha() {
  auto gacha = db.GachasMaster[*args->GachaMasterId];
  background->SetAndNotify(BackgroundOf(*gacha));
  Model = offers.Of(*gacha);
  Stand({.Header = Header()});
}

HeaderArgs GachaController::Header() {
  auto header = offers.HeaderOf(*db.GachasMaster[Model->GachaMasterId]);
  header.ReactiveJumpModel = &chosenInHeader;
  return header;
}

/// Over a slow line the picture of a film comes before it.
Task<> GachaController::ShowBackground(GachaBackgroundViewModel next) {
  constexpr double Patience = 0.5;
  TaskOwner film;  // whoever chooses another gacha waits for this one no longer
  auto coming = StageOf(next, films);
  film.Start(coming);
  if (!coming.IsDone()) co_await EndWaitAfter(Patience, coming);
  if (!coming.IsDone()) {
    film.StopAll();
    Stand({.Background = PictureOf(next)});
    co_await Prepare(PictureOf(next));
    coming = StageOf(next, films);
  }
  if (auto stage = co_await std::move(coming)) Stand({.Background = std::move(*stage)});
}

void GachaController::SelectGacha(std::size_t banner) {
  if (banner >= Banners->size()) return;
  auto gacha = Banners->at(banner).GachaMasterId;
  if (gacha != Model->GachaMasterId) Select(gacha);
}

Task<> GachaController::FollowJump(JumpViewModel jump) {
  if (jump.JumpType != JumpTypes::Gacha) co_return co_await jumps.MoveTo(jump, JumpTypes::Gacha);
  if (jump.TargetValue) Select(jump.TargetValue);
}

Task<> GachaController::OpenRateWindow() { return Open(navigator, GachaRateWindowArgs{Model->GachaMasterId}); }
Task<> GachaController::OpenDetailWindow() { return Open(navigator, GachaDetailWindowArgs{Model->GachaMasterId}); }

Task<> GachaController::OpenWishlistWindow() {
  if (Model->WishlistType == GachaWishlistTypes::Locked) co_return toast.ThrowWarning("募集を40回実行後に解放されます");
  if (co_await Open(navigator, WishlistWindowArgs{Model->GachaMasterId})) RefreshGacha();
}

Task<> GachaController::MoveToCharacterDetail(std::size_t icon) {
  auto& students = Model->PickupCharacterMasterIds;
  if (icon >= students.size()) co_return;
  co_await MoveTo(navigator, CharacterDetailArgs{.CharacterId = students[icon],
                                                 .Bgm = music.GetBgmArgs(BgmTypes::CutePop),
                                                 .CharacterMasterIds = students});
}

// ---- A draw

Task<> GachaController::ProcessRoll(std::size_t button) {
  Model = offers.Of(*db.GachasMaster[Model->GachaMasterId]);  // a new day may have begun since it was shown
  if (button < Model->Buttons.size()) co_await Roll(Model->Buttons[button]);
}

Task<> GachaController::RollAgain() {
  if (args->BackAfterRoll) co_return co_await navigator.MoveBack();
  co_await Roll(rolled);
}

Task<> GachaController::Roll(GachaButtonViewModel button) {
  constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Gacha;
  if (!co_await IsStillOpen(navigator, functionBlocker, Scope)) co_return;
  if (!button.DisableText.empty()) co_return toast.ThrowWarning(button.DisableText);
  if (button.ConfirmationArgs && !co_await Confirm(button)) co_return;

  auto detail = db.GachaDetailsMaster[button.GachaDetailMasterId];
  auto point = offers.PointItemOf(*detail);
  auto before = StockOf(db, point->Id);
  if (!quiet) quiet.emplace(notifications.Pause());
  auto drawn = co_await Pay(button);
  if (!drawn) {
    bool isLost = drawn.error() == PurchaseFailedReason::Lost;
    if (isLost && args->BackAfterRoll) co_return co_await navigator.MoveBack();
    if (isLost) LeaveResult();  // for what the player has by now
    if (IsDrawing.Value()) co_return;
    quiet.reset();
    co_return Select(Model->GachaMasterId);  // it may have ended meanwhile
  }

  rolled = std::move(button);
  auto& gifts = (*drawn)->ReceivedBonusThings;
  bonuses.insert(bonuses.end(), gifts.begin(), gifts.end());
  unseen = (*drawn)->ReceivedThings;
  if (Showing().stop_requested()) co_return TellOfUnseen();
  auto result = co_await results.Of(*detail, (*drawn)->ReceivedThings, background);
  if (Showing().stop_requested()) co_return;
  result.PointPicture = LoadItemIconTexture(point->AssetId);
  result.BeforePoint = before;
  result.AfterPoint = StockOf(db, point->Id);
  rolled.DisableText = offers.CountOf(*detail).CanRoll() ? "" : NoMoreRolls;
  if (args->BackAfterRoll) {
    result.BackText.clear();
    result.RollText = "次へ";
  } else if (!rolled.DisableText.empty()) {
    result.RollText.clear();
  }
  showing.Run([&] { return Present(std::move(result)); }).Forget();
}

/// Whoever cannot pay is led to where there is more.
Task<bool> GachaController::Confirm(const GachaButtonViewModel& button) {
  using enum CurrencyConsumptionWindowReturnTypes;
  auto answer = co_await OpenCurrencyConsumptionWindow(navigator, *button.ConfirmationArgs);
  if (answer != Shop) co_return answer == UseCurrency;
  if (db.GachasMaster[Model->GachaMasterId]->Type == GachaTypes::Friend) {
    co_await MoveTo(navigator, CircleArgs{});
  } else {
    co_await MoveTo(navigator, ShopArgs{.CategoryType = ShopCategoryTypes::Gem});
  }
  co_return false;
}

/// When it has failed, the player knows by then, or is told among the news. What the store was paid for before is not
/// paid again.
Task<PurchaseGachaResult> GachaController::Pay(const GachaButtonViewModel& button) {
  if (button.ProductMasterId) {
    auto bought = co_await purchases.PurchaseGacha(*button.ProductMasterId, button.GachaDetailMasterId);
    if (!bought) co_await OpenPurchaseFailedWindow(navigator, bought.error());
    co_return bought;
  }
  auto drawn = co_await purchases.DrawGacha(button.GachaDetailMasterId);
  if (IsLost(drawn)) co_return std::unexpected(PurchaseFailedReason::Lost);
  if (HasFailed(toast, drawn)) co_return std::unexpected(PurchaseFailedReason::ServiceApiError);
  co_return drawn.Data;
}

/// The letters come, their cards turn, and the player looks at them as long as they like.
Task<> GachaController::Present(DrawResult result) {
  ClearStage();
  IsDrawing = true;
  Stand({.Header = HeaderArgs()});
  background->SetAndNotify(result.Background);
  co_await Calling.Play(result);
  left = OneShot<>();
  auto leaving = left;
  co_await Roster.Play(std::move(result));
  unseen.clear();
  co_await leaving;

  Select(Model->GachaMasterId);
  co_await UntilItStands();
  IsDrawing = false;
  co_await Delay(CardsGoInSeconds);
  ClearStage();
  quiet.reset();
  co_await ShowBonuses();
  co_await SweepUnlockFunctionOpenQueue();
}

/// Behind the cards, so that nobody sees the place of the draw once more.
Task<> GachaController::UntilItStands() {
  constexpr double Patience = 0.5;
  co_await Until([this] { return !changing.IsRunning(); }, Patience);
}

void GachaController::ClearStage() {
  Calling.Clear();
  Roster.Clear();
}

/// Who has been led away meets their students elsewhere.
void GachaController::TellOfUnseen() {
  rewards.TellLater(std::exchange(unseen, {}));
  rewards.TellLater(std::exchange(bonuses, {}));
}

/// What the draws have given besides.
Task<> GachaController::ShowBonuses() {
  auto gifts = std::exchange(bonuses, {});
  if (gifts.empty()) co_return;
  co_await rewards.Show({.ReceivedThings = std::move(gifts), .From = JumpTypes::Gacha});
}

// ---- What the server tells meanwhile

void GachaController::Arrive() {
  notifications.DisposeNotification();
  api.OnNotificated.Subscribe(
      listening, [this](const std::vector<INotificationContent>& told) { return ProcessNotification(told); });
}

void GachaController::Leave() {
  listening = {};
  showing.Stop();
  changing.Stop();
  ClearStage();
  IsDrawing = false;
  TellOfUnseen();
  notifications.SubscribeNotification();
  std::vector<INotificationContent> untold(unlocked.begin(), unlocked.end());
  unlocked.clear();
  if (!untold.empty()) notifications.Publish(std::move(untold));
  quiet.reset();
}

/// The wishlist is opened by draws, and told of here when they have been seen. All else goes its usual way.
Task<> GachaController::ProcessNotification(std::vector<INotificationContent> told) {
  std::erase_if(told, [this](auto& notification) {
    auto opened = notification.template As<UnlockFunctionOpen>();
    if (!opened) return false;
    auto function = db.UnlockFunctionsMaster[opened->UnlockFunctionMasterId];
    if (function->UnlockFunctionType != UnlockFunctionTypes::WishList) return false;
    unlocked.push_back(notification);
    return true;
  });
  co_await SweepUnlockFunctionOpenQueue();
  notifications.Publish(std::move(told));
}

Task<> GachaController::SweepUnlockFunctionOpenQueue() {
  while (!unlocked.empty() && notifications.Enabled()) {
    auto function = unlocked.front().As<UnlockFunctionOpen>()->UnlockFunctionMasterId;
    unlocked.pop_front();
    if (!co_await functions.OpenUnlockFunctionWindow(function, JumpTypes::Gacha)) continue;
    if (auto normal = db.GachasMaster.First([](auto& gacha) { return gacha.Type == GachaTypes::Normal; })) {
      Select(normal->Id);
    }
  }
}
