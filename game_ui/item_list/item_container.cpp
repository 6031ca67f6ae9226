/*
 * Runs the window in which the player uses an item that brings others. Show loads the item and
 * collects what one use yields; RefreshCount then fits the wished count to the stock and rebuilds
 * the whole model, and it runs again after each change of count or choice and after a use that
 * brought nothing. Press sends the request and closes the window with the things received, or
 * works them out from the holdings if the answer got lost. `item`, `contents` and `chosen` are the
 * state between these steps, and the model is only derived from them.
 */
#include <algorithm>
#include <limits>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/character.h"
#include "api/records/mining.h"
#include "api/store/lost_answers.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/item_list/item_list.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/stepper.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/price.h"
#include "ui_framework/views.h"

namespace {

using enum ConsumeTypes;

// Also decides what can be used at all: Show refuses a type that has no text here, so a new usable
// type needs its own case.
const char* DescriptionOf(ConsumeTypes type) {
  switch (type) {
    case MiningBonus:
    case BundleBox: return "以下のアイテムが手に入ります";
    case SelectBox: return "アイテムを選択してください";
    case RandomBox: return "以下のアイテムがランダムで手に入ります";
    case CharacterRandomBox:
      return "以下のキャラがランダムで手に入ります\n"
             "<size=30>※既に所持しているキャラは限界突破アイテムに変換されます</size>";
    default: return "";
  }
}

/// One of the things inside.
struct Content {
  // Comes from the ItemBundleItemMaster row and is what the request sends as the choice. It stays
  // 0 for students and mined things.
  i64 ItemBundleMasterId{};
  IconArgs Icon;
  std::string Name;
  opt<i64> Quantity;  // for one use
  FIELDS(Icon, Name)
};

/// Students and memories are not counted.
opt<i64> QuantityOf(const IconMainArgs& icon) {
  if (auto* item = std::get_if<IconItemArgs>(&icon)) return item->Quantity;
  if (auto* extra = std::get_if<IconExtraItemArgs>(&icon)) return extra->Quantity;
  if (auto* empty = std::get_if<IconEmptyArgs>(&icon)) return empty->Quantity;
  return {};
}
// Covers the same three kinds as QuantityOf and leaves others untouched. A kind added to one has
// to be added to the other.
void SetQuantity(IconMainArgs& icon, i64 quantity) {
  if (auto* item = std::get_if<IconItemArgs>(&icon)) item->Quantity = quantity;
  if (auto* extra = std::get_if<IconExtraItemArgs>(&icon)) extra->Quantity = quantity;
  if (auto* empty = std::get_if<IconEmptyArgs>(&icon)) empty->Quantity = quantity;
}

struct ItemContainer {
  IconArgs Icon;
  std::string Name, ItemDescription, Description;
  std::vector<Content> Contents;
  i64 Count{}, MaxCount{};
  std::string ConsumeText, DisableText;
  bool DisableOperation = false;  // there isn't enough for one
  FIELDS(Icon, Name, ItemDescription, Description, Contents, Count, MaxCount, ConsumeText, DisableText,
         DisableOperation)
};

class ItemContainerController : public ModalController<list<one<ReceivedThing>>> {
 public:
  // Returns false, after telling what is missing, for an item whose type has no use here.
  bool Show(const ItemContainerWindowArgs& args) {
    item = db.ItemsMaster[args.ItemMasterId];
    if (!*DescriptionOf(item->ConsumeType)) {
      TellMissing(fmt::format("use of the item {}", args.ItemMasterId));
      return false;
    }
    chosen = {};
    // Must come after `item` is set and before RefreshCount, which copies the contents into the
    // model.
    FindContents();
    Frame =
        QuestionFrame(item->ConsumeType == CharacterRandomBox ? "キャラコンテナ使用" : "アイテムコンテナ使用", "使用");
    // Asks for more than any stock allows, so the window starts at the highest count: with 25 in
    // stock and 10 needed for one use, at 2.
    RefreshCount(std::numeric_limits<i64>::max());
    return true;
  }

  void Choose(i64 count) { RefreshCount(count); }
  void RefuseCount(int by) { toast.ThrowWarning(NoFurther(by)); }
  void SelectItemBundle(std::size_t place) {
    if (item->ConsumeType != SelectBox || place >= contents.size()) return;
    chosen = contents[place].ItemBundleMasterId;
    // The count stays; the refresh moves the mark and drops the request to choose.
    RefreshCount(Model->Count);
  }

  Task<> Press(ModalFrameButtonTypes button) {
    // An empty result tells the opener that nothing was used.
    if (button != ModalFrameButtonTypes::Ok) co_return Close({});
    if (!Model->DisableText.empty()) co_return toast.ThrowWarning(Model->DisableText);
    // Has to be taken before the request, as the gains are measured against it if the answer is
    // lost.
    Holdings before(db);
    // Quantity is the number of uses, not of items spent. The cast loses nothing, because
    // RefreshCount caps the count at the i32 limit.
    ConsumeItemParameterPayload wish{
        .ItemMasterId = item->Id, .Quantity = static_cast<i32>(Model->Count), .ItemBundleMasterId = chosen};
    // The stock is noted when the second function is made. A stock that differs later shows that
    // the item was used, even though no answer came.
    auto received =
        co_await lost.Send([&] { return api(PostApiItemsConsume, wish); },
                           [this, stock = StockOf(db, item->Id)] { return StockOf(db, item->Id) != stock; });
    if (IsLost(received)) received = {.Data = before.Gains()};
    if (received && !received->empty()) {
      // If the window can't take the result any more, the reward service keeps it for later, so
      // that the player still learns of it.
      if (!CloseWith(*received)) rewards.TellLater(*received);
      co_return;
    }
    RefreshCount(Model->Count);  // some may be gone all the same
    // Reached without a failure when the answer came but brought nothing.
    if (!HasFailed(toast, received)) toast.ThrowWarning("アイテムの使用に失敗しました");
  }

  Property<ItemContainer> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, Choose, RefuseCount, SelectItemBundle)

 private:
  void RefreshCount(i64 wished) {
    // A missing or zero requirement counts as 1, which also keeps the division below from dividing
    // by zero.
    i64 needed = std::max(1, item->ConsumeRequiredQuantity ? *item->ConsumeRequiredQuantity : 1);
    i64 stock = StockOf(db, item->Id);
    i64 most = std::min<i64>(stock / needed, std::numeric_limits<i32>::max());
    // With 7 in stock and 3 needed, `most` is 2, so a wish for 5 becomes 2 and one for 0 becomes
    // 1. With 2 in stock both bounds are 0 and so is the count; a fixed lower bound of 1 would
    // then lie above the upper one, which std::clamp forbids.
    i64 count = std::clamp<i64>(wished, std::min<i64>(most, 1), most);
    bool isChoice = item->ConsumeType == SelectBox;
    ItemContainer model{.Icon = {.MainArgs = IconItemArgs{.MasterId = item->Id,
                                                          .ItemRarity = item->Rarity,
                                                          .Quantity = stock,
                                                          .AssetId = item->AssetId,
                                                          .ClockText = ClockTextOf(db, item->Id)}},
                        .Name = item->Name,
                        .ItemDescription = item->Description,
                        .Description = DescriptionOf(item->ConsumeType),
                        .Contents = ContentsFor(count),
                        .Count = count,
                        .MaxCount = most,
                        .DisableText = isChoice && !chosen ? "アイテムを選択してください"
                                       : count < 1         ? "アイテムが不足しています"
                                                           : "",
                        .DisableOperation = most < 1};
    // Told only when one use takes several: 25 in stock, 10 needed and a count of 2 give the
    // figures 2, 2, 20 and 25.
    if (needed >= 2) {
      model.ConsumeText = fmt::format("{}/{}回　消費数: {} / {}", ToUiString(count, true), ToUiString(most),
                                      ToUiString(count * needed), ToUiString(stock));
    }
    Model = std::move(model);
  }

  // Collects the contents for a single use; ContentsFor multiplies them later.
  void FindContents() {
    contents.clear();
    if (item->ConsumeType == MiningBonus) return;  // what the mine yields is no multiple
    if (item->ConsumeType == CharacterRandomBox) {
      auto students = db.ItemCharacterWeightsMaster.Naming(item).First();
      // No quantity is set for students, so the count doesn't change their icons.
      for (i64 student : students->CharacterMasterIds) {
        auto shown = icons.From(GrantedThing(ThingTypes::Character, 1, student));
        contents.push_back({.Icon = {.MainArgs = shown.Args.MainArgs}, .Name = shown.Name});
      }
      return;
    }
    std::vector<one<ItemBundleItemMaster>> things;
    for (auto& bundle : db.ItemBundlesMaster.Naming(item)) {
      things.insert(things.end(), bundle->Items.begin(), bundle->Items.end());
    }
    // Sorted after all bundles are joined, so Order holds across them and ties keep the bundles'
    // sequence.
    std::ranges::stable_sort(things, {}, [](auto& thing) { return thing->Order; });
    for (auto& thing : things) {
      auto shown = icons.From(*thing);
      auto quantity = QuantityOf(shown.Args.MainArgs);
      contents.push_back({thing->Id, {.Id = thing->Id, .MainArgs = shown.Args.MainArgs}, shown.Name, quantity});
    }
  }

  std::vector<Content> ContentsFor(i64 count) const {
    if (item->ConsumeType == MiningBonus) return MinedFor(count);
    // The copy keeps `contents` at the figures for one use. Multiplied in place, 3 pieces would
    // become 6 for a count of 2 and then 18, not 9, for a count of 3.
    auto shown = contents;
    for (auto& content : shown) {
      if (content.Quantity) SetQuantity(content.Icon.MainArgs, *content.Quantity * count);
      if (chosen && *chosen == content.ItemBundleMasterId) content.Icon.OverlayArgs.Flags = IconOverlayFlags::Select;
    }
    return shown;
  }
  // Asks the mining service anew for each count, with the bonus's minutes and the number of uses.
  std::vector<Content> MinedFor(i64 count) const {
    auto bonus = db.ItemMiningBonusesMaster.First([&](auto& row) { return row.ItemMasterId == item->Id; });
    auto reward = db.MiningRewardsMaster[bonus->MiningRewardMasterId];
    std::vector<Content> shown;
    for (auto& mined : mining.CalculateTotalTimeRewards(opt<i32>(bonus->Minutes), static_cast<i32>(count))) {
      // The calculation may name several rewards; only the one that belongs to this bonus is
      // shown.
      if (mined.ThingType != reward->ThingType || mined.ThingId != reward->ThingId) continue;
      auto thing = icons.From(mined);
      shown.push_back({.Icon = {.MainArgs = thing.Args.MainArgs}, .Name = thing.Name});
    }
    return shown;
  }

  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IIconArgsFromThing& icons = Given();
  IMiningService& mining = Given();
  IToastComponent& toast = Given();
  IRewardService& rewards = Given();
  LostAnswers lost;

  one<ItemMaster> item;
  std::vector<Content> contents;
  opt<i64> chosen;  // of a box from which one thing is taken
};

}  // namespace

void RegisterItemContainer(Scope& root) {
  AddWindow<ItemContainerController, ItemContainerWindowArgs>(root, "game_ui/item_list/ItemContainerWindow.qml",
                                                              {.ItemMasterId = 22001});
}
