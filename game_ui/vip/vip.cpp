/*
 * Runs the VIP page, on which the player looks through their own rank and the next ones, takes the
 * weekly reward and buys the weekly product. The rank on display drives everything: RefreshRank
 * stores it in the page's arguments and rebuilds card, perks, reward and product from the
 * database. The two actions check the flags built there, make their request, and rebuild their own
 * part before showing what was received. The component around the controller connects the page to
 * the guides, which may stop the perk list from scrolling.
 */
#include "game_ui/vip/vip.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/player.h"
#include "api/records/vip.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "base/words.h"
#include "game_ui/currency/currency.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/new_day.h"
#include "game_ui/phone/phone.h"
#include "game_ui/services/perk_service.h"
#include "game_ui/shop/shop.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

// The own rank comes on top of these, so Window returns at most six rows.
constexpr std::size_t ViewableLockedVipRankCount = 5;

struct VipCard {
  i32 DisplayRank{};
  bool IsCurrentRank = false, IsRightButtonActive = false, IsLeftButtonActive = false;
  std::string RankText, InfoText;
  bool IsMax = false;
  std::string NextRankText, PointText;
  double Progress = 0;
  FIELDS(DisplayRank, IsCurrentRank, IsRightButtonActive, IsLeftButtonActive, RankText, InfoText, IsMax, NextRankText,
         PointText, Progress)
};

/// What a rank gives every week, or sells.
struct WeeklyPrivilege {
  // Not among the FIELDS, so the view gets only PriceText. The controller needs the number to
  // format that text and, through PriceOf, to calculate and ask for the payment.
  i64 Price{};
  std::string PriceText, PriceIcon;
  bool IsLocked = false, IsReceived = false;
  std::vector<IconArgs> Icons;
  FIELDS(PriceText, PriceIcon, IsLocked, IsReceived, Icons)
};

constexpr Words<AdditionalPerkTypes> Units{{{AdditionalPerkTypes::CollectLoginBonusCount, "回"},
                                            {AdditionalPerkTypes::SkipCount, "回"},
                                            {AdditionalPerkTypes::MiningMoneyAcquisitionRate, "％"},
                                            {AdditionalPerkTypes::MiningItemAcquisitionRate, "％"}}};

/// "採掘の資金アップ+10％(+5)": in all, and how much more than now.
std::string TextOf(const PerkArgs& perk, f32 additional) {
  // This perk is told by its description alone, without amount, unit or gain.
  if (perk.PerkType == AdditionalPerkTypes::AddTrophyOrFrame) return perk.Description;
  auto text = perk.Description + Colored(UiColor::Azure, fmt::format("+{}{}", perk.TotalValue, Units(perk.PerkType)));
  // A difference of 0 adds nothing, so on the player's own rank the perks appear without a gain.
  if (additional != 0) text += Colored(UiColor::TropicalOrange, fmt::format("(+{})", additional));
  return text;
}

class VipController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  ICurrencyService& currencies = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IPerkService& perks = Given();
  IPurchaseService& purchases = Given();
  IRewardService& rewards = Given();

 public:
  void Show(VipArgs& args) {
    // The page's arguments are kept by pointer and RefreshRank writes the shown rank back into
    // them. They must outlive the controller's use of them, and this must be set before the first
    // refresh.
    kept = &args;
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Vip),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "VIP",
                                .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::Vip, .UiModel = GuideUi()},
                                .SmartDeviceFrom = SmartDeviceTypes::Vip,
                                .GameGuideType = GameGuideTypes::Vip}});
    // Never starts below the player's own rank. With own rank 5, a stored 3 gives 5 and a stored 7
    // stays 7; without a stored rank it is the own one.
    RefreshRank(std::max(Rank(), args.DisplayRank.value_or(0)));
    // Rebuilds the rank that is on display, not the player's own, so browsing is not interrupted.
    // The reward and product are compared with the current time again.
    newDay.Follow(Showing(), [this] { RefreshRank(Card->DisplayRank); });
  }

  // A step that leaves the window is ignored. With ranks 3 to 8 in it, going down from 3 or up
  // from 8 changes nothing.
  void AddToDisplayRank(int step) {
    auto next = Card->DisplayRank + step;
    if (std::ranges::any_of(Window(), [next](auto& row) { return row->Rank == next; })) RefreshRank(next);
  }

  Task<> PostReceiveReward() {
    // The lock is asked first because IsReceived is set only for the player's own rank; on another
    // rank it is false and says nothing about receipt.
    if (WeeklyReward->IsLocked) co_return Refuse("受取");
    if (WeeklyReward->IsReceived) co_return toast.ThrowWarning("既に受取済みです");
    auto received = co_await api(PostApiVipRankReceive);
    // Comes before the check for failure, so the page shows the database's present state whichever
    // way the request ended.
    RefreshWeeklyReward(Card->DisplayRank);
    if (!HasFailed(toast, received)) co_await ShowReceived(*received);
  }

  // Sends the purchase only after UseCurrency was chosen. Shop leaves for the gem shop instead,
  // and any other answer ends here with nothing bought.
  Task<> PostPurchase() {
    if (WeeklyProduct->IsLocked) co_return Refuse("購入");
    if (WeeklyProduct->IsReceived) co_return toast.ThrowWarning("既に購入しています");
    using enum CurrencyConsumptionWindowReturnTypes;
    auto choice = co_await OpenCurrencyConsumptionWindow(
        navigator, {.HeadText = "ジェムを消費して\nウィークリー商品を購入しますか？\n\n<size=32><color=#6a8181>"
                                "有償ジェムは使用できません\n\n</color></size>",
                    .OkButtonText = "OK",
                    .Items = {PriceOf(*WeeklyProduct)}});
    if (choice == Shop) co_return co_await MoveToShop();
    if (choice != UseCurrency) co_return;
    auto bought = co_await purchases.TakeVipProduct();
    RefreshWeeklyProduct(Card->DisplayRank);
    // The order matters: for a lost result HasFailed is not called at all. Only a result that
    // passes both tests may be dereferenced below.
    if (IsLost(bought) || HasFailed(toast, bought)) co_return;
    co_await ShowReceived(*bought);
  }

  Task<> MoveToShop() { return MoveTo(navigator, ShopArgs{ShopCategoryTypes::Gem}); }
  Task<> OpenRewardDetail(std::size_t icon) { return OpenDetail(WeeklyReward->Icons, icon); }
  Task<> OpenProductDetail(std::size_t icon) { return OpenDetail(WeeklyProduct->Icons, icon); }

  Property<VipCard> Card;
  Property<std::vector<std::string>> Perks;
  Property<WeeklyPrivilege> WeeklyReward, WeeklyProduct;
  /// A guide that points to a perk holds the list still.
  Property<bool> EnableScroll{true};
  FIELDS(Card, Perks, WeeklyReward, WeeklyProduct, EnableScroll)
  ACTIONS(AddToDisplayRank, PostReceiveReward, PostPurchase, MoveToShop, OpenRewardDetail, OpenProductDetail)

 private:
  VipArgs* kept{};

  // Read from the database on each call, so a refresh after a rise in rank works with the new
  // rank.
  i32 Rank() const { return db.Users.First()->VipRank; }
  /// The player's own rank and the next ones. Those below are behind them.
  std::vector<one<VipRankMaster>> Window() const {
    std::vector<one<VipRankMaster>> ranks;
    for (auto row : db.VipRanksMaster) {
      if (row->Rank >= Rank()) ranks.push_back(row);
    }
    // Sorting must come before the cut, which keeps the front of the list. For own rank 3 in a
    // table of 1 to 12, ranks 3 to 12 are collected and 3 to 8 remain.
    std::ranges::sort(ranks, {}, [](auto& row) { return row->Rank; });
    // The minimum keeps resize from padding a short list with empty handles: if the table ends at
    // 5, own rank 3 gives three rows.
    ranks.resize(std::min(ranks.size(), ViewableLockedVipRankCount + 1));
    return ranks;
  }
  // Callers dereference the result directly, so the rank must be one that the table contains.
  one<VipRankMaster> MasterOf(i32 rank) const {
    return db.VipRanksMaster.First([rank](auto& row) { return row.Rank == rank; });
  }

  void RefreshRank(i32 rank) {
    kept->DisplayRank = rank;
    RefreshCard(rank);
    RefreshPerk(rank);
    RefreshWeeklyReward(rank);
    RefreshWeeklyProduct(rank);
  }

  void RefreshCard(i32 rank) {
    auto window = Window();
    // As the window is sorted, the first row above the own rank is the next rank. None means that
    // the player has reached the highest.
    auto next = std::ranges::find_if(window, [this](auto& row) { return row->Rank > Rank(); });
    bool isMax = next == window.end(), isOwn = rank == Rank();
    // Points and goal belong to the player's own rank even while another is on display, so
    // browsing does not move the progress bar.
    i64 points = db.VipRanks.First()->Point, goal = MasterOf(Rank())->RequiredPoint;
    auto name = ToUiString(rank, true);
    // The arrows follow the window: at rank 3 of 3 to 8 only the right one is active, at 8 only
    // the left one. Progress is 0.75 for 150 of 200 points, stops at 1 beyond the goal, and is 0
    // for a goal of 0, which also avoids the division.
    Card = VipCard{.DisplayRank = rank,
                   .IsCurrentRank = isOwn,
                   .IsRightButtonActive = std::ranges::any_of(window, [rank](auto& row) { return row->Rank > rank; }),
                   .IsLeftButtonActive = std::ranges::any_of(window, [rank](auto& row) { return row->Rank < rank; }),
                   .RankText = isOwn ? name : Colored(UiColor::WildBlueYonder, name),
                   .InfoText = isMax ? Colored(UiColor::TropicalOrange, "VIPランクMAX") +
                                           "です。ランク追加までしばらくお待ちください"
                                     : "<size=30>商品をVantorポイントやクレジット決済で購入することで" +
                                           Colored(UiColor::TropicalOrange, "VIPランク") + "が上がります</size>",
                   .IsMax = isMax,
                   .NextRankText = isMax ? "" : "VIPランク" + ToUiString((*next)->Rank) + "まで",
                   .PointText = fmt::format("<color={}><size=40>{}</size></color> / {}", UiColor::Azure,
                                            ToUiString(points), ToUiString(goal)),
                   .Progress = goal > 0 ? std::min(1.0, static_cast<double>(points) / static_cast<double>(goal)) : 0};
  }

  void RefreshPerk(i32 rank) {
    auto own = perks.CreatePerkArgsByVipRank(Rank());
    std::vector<std::string> lines;
    for (auto& perk : perks.CreatePerkArgsByVipRank(rank)) {
      // Type and item must both match, since perks of one type can differ by item. A perk that the
      // own rank lacks counts as 0 there, so its whole value is shown as gain.
      auto same = std::ranges::find_if(
          own, [&](auto& line) { return line.PerkType == perk.PerkType && line.MItemId == perk.MItemId; });
      lines.push_back(TextOf(perk, perk.TotalValue - (same == own.end() ? 0 : same->TotalValue)));
    }
    Perks = std::move(lines);
  }

  void RefreshWeeklyReward(i32 rank) {
    auto receivableAt = db.VipRanks.First()->RewardReceivableAt;
    // Another rank's reward can be looked at but is locked. For the own rank it counts as received
    // until RewardReceivableAt is reached; without such a time it can be taken.
    WeeklyPrivilege reward{.IsLocked = rank != Rank(),
                           .IsReceived = rank == Rank() && receivableAt && time.Now() < *receivableAt};
    AddIcons(db.RewardsMaster.GetByRewardPackageMasterId[MasterOf(rank)->RewardPackageMasterId], reward);
    WeeklyReward = std::move(reward);
  }

  void RefreshWeeklyProduct(i32 rank) {
    auto purchasableAt = db.VipRanks.First()->ProductPurchasableAt;
    auto master = MasterOf(rank);
    WeeklyPrivilege product{.Price = db.VipRankProductsMaster[master->VipRankProductMasterId]->Price,
                            .PriceIcon = LoadGemIconTexture(),
                            .IsLocked = rank != Rank(),
                            .IsReceived = rank == Rank() && purchasableAt && time.Now() < *purchasableAt};
    product.PriceText = ToUiString(product.Price, true);
    // Red only marks a price that the player cannot cover. PostPurchase does not look at it and
    // still opens its window.
    if (!currencies.Calculate({{PriceOf(product)}}).Enough) {
      product.PriceText = Colored(UiColor::RedRyb, product.PriceText);
    }
    AddIcons(db.VipRankProductThingsMaster.GetByVipRankProductMasterId[master->VipRankProductMasterId], product);
    WeeklyProduct = std::move(product);
  }

  // The one description of the payment, used for the colour of the price and for the purchase
  // window, so both ask for the same free gems.
  static CurrencyCalculateArgs::Item PriceOf(const WeeklyPrivilege& product) {
    return {.Type = CurrencyTypes::Gem, .RequiredQuantity = product.Price, .GemType = GemTypes::Free};
  }
  // Keeps the order of the rows, which is the order in which the view numbers the icons for
  // OpenDetail.
  void AddIcons(const auto& things, WeeklyPrivilege& privilege) const {
    for (auto& thing : things) privilege.Icons.push_back({.MainArgs = icons.From(*thing).Args.MainArgs});
  }
  void Refuse(const char* what) {
    toast.ThrowWarning(fmt::format("VIPランク{}で{}可能になります", Card->DisplayRank, what));
  }
  // The icons are taken by value: a refresh may replace the property while the detail window is
  // awaited, and the copy keeps the chosen icon valid. An index past the end opens nothing.
  Task<> OpenDetail(std::vector<IconArgs> shown, std::size_t icon) {
    if (icon < shown.size()) co_await details.OpenDetailWindow(shown[icon]);
  }
  // An empty list opens no reward window.
  Task<> ShowReceived(list<one<ReceivedThing>> things) {
    if (!things.empty()) co_await rewards.Show({.ReceivedThings = std::move(things)});
  }

  NewDay newDay;
};

struct VipComponent : TellingPage<VipController, VipArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<> Tell() override { co_await guide->PerformIfRequired(GuidePerformanceAt::Vip, GuideUi()); }

  // Extends what the base page offers instead of replacing it.
  GuideUiViewModel GuideUi() override {
    auto ui = TellingPage::GuideUi();
    for (auto* perk : {"guideMoneyPerkHole", "guideTrainingReportPerkHole", "guideTechnicalReportPerkHole",
                       "guideLoginBonusPerkHole", "guideMiningPerkHole", "guideWeeklyPerkHole"}) {
      // Six names lead to the same hole, so a guide that points to any of these perks highlights
      // the one place on the page.
      ui.Holes[perk] = "guidePerkHole";
    }
    ui.Callbacks["GUIDE_DisableScroll"] = [this](auto&) { GetController().EnableScroll = false; };
    ui.Callbacks["GUIDE_EnableScroll"] = [this](auto&) { GetController().EnableScroll = true; };
    // Turns scrolling on again as well, so the list does not depend on a guide calling
    // GUIDE_EnableScroll.
    ui.GiveBack = [this] { GetController().EnableScroll = true; };
    return ui;
  }
};

}  // namespace

void RegisterVip(Scope& root) { AddView<VipComponent>(root, "game_ui/vip/Vip.qml"); }
