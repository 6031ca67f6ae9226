/*
 * Lists the quest and login passes of the shop as tabs and handles buying them and receiving their
 * stages. Refresh builds every listed pass from the master data and the player's progress, then
 * publishes the tabs together with the one on show; selecting a tab just picks from that list.
 * Purchases and received stages change the store, so they are followed by another Refresh. The
 * positions that the view sends refer to the lists published last.
 */
#include "game_ui/shop/passes.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/login_bonus.h"
#include "api/records/mission.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/products.h"

namespace {

/// The mission whose stages a quest pass pays for.
one<MissionMaster> MissionOf(const IMemoryDB& db, const ShopProductMaster& product) {
  return product.QuestPassMasterId ? db.MissionsMaster.Naming(*product.QuestPassMasterId).First() : nullptr;
}

bool IsPaidOut(const IMemoryDB& db, const ShopProductMaster& product) {
  auto mission = MissionOf(db, product);
  auto progress = mission ? db.Missions.Naming(mission).First() : nullptr;
  auto stages = db.MissionStagesMaster.GetByMissionMasterId[mission->Id].size();
  // An order is compared with a count, which relies on stages being numbered from 1 without gaps:
  // of 30 stages, 29 received is not yet paid out and 30 is. A pass without progress is not paid
  // out.
  return progress && progress->RewardReceivedStageOrder >= static_cast<i32>(stages);
}

}  // namespace

// ---- What is listed

void MissionPasses::Refresh() {
  // What was on show is copied before the list is rebuilt, to find the same place again
  // afterwards.
  auto before = View->Shown;
  passes.clear();
  for (auto category : {ShopProductCategories::QuestPass, ShopProductCategories::LoginPass}) {
    for (auto& product : db.ShopProductsMaster.GetByShopProductCategory[category]) {
      if (IsListed(*product)) passes.push_back(PassOf(*product));
    }
  }
  std::ranges::stable_sort(passes, {}, &Pass::Tab);
  auto same = std::ranges::find(passes, before.ShopProductMasterId, &Pass::ShopProductMasterId);
  // If the product is gone, one with the same order takes its place, for instance the pass that
  // follows it. Failing that, the first tab is shown.
  if (same == passes.end()) same = std::ranges::find(passes, before.Tab, &Pass::Tab);
  Content content{.Current = same == passes.end() ? 0 : static_cast<int>(same - passes.begin())};
  for (auto& pass : passes) content.Tabs.push_back(pass.Name);
  // With no passes the shown one keeps its default values, and SelectProduct tests for this case.
  if (!passes.empty()) content.Shown = passes[static_cast<std::size_t>(content.Current)];
  View = std::move(content);
}

/// A quest pass makes way for the next one when all of it has been paid out.
bool MissionPasses::IsListed(const ShopProductMaster& product) const {
  if (product.Category != ShopProductCategories::QuestPass) return true;
  // The first pass of a chain is listed whether or not it was bought, until its last stage has
  // been received.
  if (!product.BeforeShopProductMasterId) return !IsPaidOut(db, product);
  auto before = *product.BeforeShopProductMasterId;
  // A following pass needs both: with its predecessor bought but stages still to receive, it stays
  // hidden.
  return IsBought(db, before) && IsPaidOut(db, *db.ShopProductsMaster[before]);
}

MissionPasses::Pass MissionPasses::PassOf(const ShopProductMaster& product) const {
  // Two separate questions: having bought the pass makes its progress count in StagesOf, while
  // being able to buy it decides the texts and what SelectProduct does.
  bool isPurchased = IsBought(db, product.Id), canPurchase = !IsSoldOut(db, time, product);
  bool isDaily = product.Category == ShopProductCategories::LoginPass;
  ProductPrice price{CurrencyTypes::Unknown, product.PlatformProductMasterId->Price};
  return {.ShopProductMasterId = product.Id,
          .Tab = product.Order,
          .Name = std::string(product.Name),
          .Description = std::string(product.Description),
          .Background = LoadShopBackgroundTexture(product.AssetId),
          .StatusText = canPurchase ? "未購入" : "購入済",
          .ButtonText = canPurchase || !isDaily ? "購入" : "購入済",
          .PriceText = ToUiString(price.Amount),
          .PriceIcon = price.Picture(),
          .IsPurchased = isPurchased,
          .CanPurchase = canPurchase,
          .Stages = StagesOf(product, isPurchased),
          .Contents = IconsOf(ContentsOf(db, icons, product))};
}

std::vector<MissionPasses::Stage> MissionPasses::StagesOf(const ShopProductMaster& product, bool isPurchased) const {
  std::vector<Stage> stages;
  auto mission = MissionOf(db, product);
  // Progress is looked at only after the purchase. Before it, every stage is listed and none
  // counts as cleared, however far the player has come.
  auto progress = mission && isPurchased ? db.Missions.Naming(mission).First() : nullptr;
  for (auto& stage : db.MissionStagesMaster.GetByMissionMasterId[mission->Id]) {
    // Stages already received drop out: with 3 received, the list begins with stage 4, so a
    // position in it is not a stage's order.
    if (progress && stage->MissionStageOrder <= progress->RewardReceivedStageOrder) continue;
    // A stage shows the first reward of its package.
    auto reward = db.RewardsMaster.GetByRewardPackageMasterId[stage->RewardPackageMasterId].First();
    stages.push_back({.MissionMasterId = mission->Id,
                      .Title = std::string(mission->Title),
                      .Message = missions.GetDescriptionText(*stage),
                      .IsCleared = progress && progress->ClearedStageOrder >= stage->MissionStageOrder,
                      .RewardIcon = {.MainArgs = icons.From(*reward).Args.MainArgs}});
  }
  return stages;
}

// ---- What the player does

void MissionPasses::SelectTab(std::size_t tab) {
  if (tab >= passes.size()) return;
  View.Update([&](Content& content) {
    content.Current = static_cast<int>(tab);
    content.Shown = passes[tab];
  });
}

Task<> MissionPasses::SelectProduct() {
  if (passes.empty()) co_return;
  // A copy, since a refresh during the purchase replaces what the view holds.
  auto pass = View->Shown;
  if (!pass.CanPurchase) {
    auto bonus = db.ShopProductsMaster[pass.ShopProductMasterId]->LoginBonusMasterId;
    auto running = bonus ? db.LoginBonuses.Naming(*bonus).First() : nullptr;
    // Without an end date there is no time to name, so the message just says that no more can be
    // bought.
    if (!running->EndAt) co_return toast.ThrowWarning("これ以上購入できません");
    auto end = GameDate::From(*running->EndAt);
    // Month, day and time are padded to two digits, so month 3 and hour 4 read 03 and 04.
    co_return toast.ThrowWarning(fmt::format("{}/{:02}/{:02} {:02}:{:02}以降に購入可能になります", end.Year, end.Month,
                                             end.Day, end.Hour, end.Minute));
  }
  auto refresh = [this] { Refresh(); };
  // Refresh is also handed to the counter. Here the list is rebuilt once more when Buy answers
  // true.
  if (co_await counter.Buy(pass.ShopProductMasterId, {.MarkViewed = false, .Refresh = refresh})) Refresh();
}

Task<> MissionPasses::SelectCell(std::size_t place) {
  if (place >= View->Shown.Stages.size()) co_return;
  // The stage is copied because the refresh below removes it from the list once it has been
  // received.
  auto stage = View->Shown.Stages[place];
  // This one test covers a pass not yet bought as well, since StagesOf marks none of its stages as
  // cleared.
  if (!stage.IsCleared) co_return toast.ThrowWarning("ミッションパス購入＆クリアで受取が可能です");
  // The request names the mission, not the stage that was pressed.
  auto received = co_await api(PostApiMissionsReceivePassRewards, stage.MissionMasterId);
  // The list is rebuilt even after a failure; the rewards are shown only when the call succeeded.
  Refresh();
  if (!HasFailed(toast, received)) co_await counter.ShowPurchase(*received);
}

Task<> MissionPasses::OpenDetailWindow(std::size_t place) {
  if (place >= View->Shown.Stages.size()) co_return;
  // The details are told that they were opened from the shop.
  co_await details.OpenDetailWindow(View->Shown.Stages[place].RewardIcon, {.JumpFrom = JumpTypes::Shop});
}
