#include "game_ui/mining/mining_windows.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/mining/mining_rules.h"
#include "game_ui/services/currency_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/perk_service.h"
#include "ui_framework/views.h"

namespace {

// ---- The finds of some hours at once

struct SkipView {
  std::string HeadText, CountText;
  CurrencyCard Free, Paid;
  std::vector<IconArgs> Rewards;
  bool IsSufficientStock{};
  FIELDS(HeadText, CountText, Free, Paid, Rewards, IsSufficientStock)
};

class SkipController : public ModalController<IdleActivitySkipResults> {
  ICurrencyService& currencies = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMemoryDB& db = Given();
  IMiningService& mining = Given();
  IPerkService& perks = Given();

 public:
  void Show(const IdleActivitySkipArgs& args) {
    canCancel = !args.DisableCancel;
    Return();
  }
  void Return() {
    auto day = MiningDayOf(db, perks);
    auto gems = [&](GemTypes type) {
      return CurrencyCalculateArgs::Item{
          .Type = CurrencyTypes::Gem, .RequiredQuantity = day.Next->RequiredGem, .GemType = type};
    };
    auto cost = currencies.Calculate({.Items = {gems(GemTypes::Free), gems(GemTypes::Paid)}});
    auto card = [&](std::size_t place, const char* label) {
      auto& item = cost.Items[place];
      return CardOf({label, LoadGemIconTexture(), item.BeforeQuantity, item.AfterQuantity});
    };
    SkipView skip{.HeadText = fmt::format("{}分の報酬を即時獲得できます\n{}時短受取を実行しますか？",
                                          day.Next->SkipMinutes, day.Next->RequiredGem > 0 ? "ジェムを使用して" : ""),
                  .CountText = fmt::format("<size=36>{}</size>/{}", day.Left(), day.Limit),
                  .Free = card(0, "無償"),
                  .Paid = card(1, "有償"),
                  .IsSufficientStock = cost.Enough};
    auto own = db.MiningRewardsMaster.GetByActivityMasterId[db.Minings.First()->MiningMasterId];
    for (auto& found : mining.CalculateTotalTimeRewards(day.Next->SkipMinutes)) {
      bool isOwn = std::ranges::any_of(
          own, [&](auto& reward) { return reward->ThingType == found.ThingType && reward->ThingId == found.ThingId; });
      if (isOwn) skip.Rewards.push_back(icons.From({found.ThingType, found.Quantity, found.ThingId}).Args);
    }
    auto ok = cost.Enough ? "実行" : "ショップへ";
    Frame = canCancel ? QuestionFrame("時短受取", ok, "閉じる") : AgreementFrame("時短受取", ok);
    Model = std::move(skip);
  }
  void Press(ModalFrameButtonTypes button) {
    using enum IdleActivitySkipResults;
    if (button == ModalFrameButtonTypes::Ok) Close(Model->IsSufficientStock ? Ok : Shop);
    else if (!Frame->DisableCancelClose) Close(Cancel);
  }
  Task<> OpenReward(std::size_t place) {
    if (place < Model->Rewards.size()) co_await details.OpenDetailWindow(Model->Rewards[place]);
  }
  Property<SkipView> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, OpenReward)

 private:
  bool canCancel = true;
};

// ---- What makes them find more

struct BonusText {
  std::string Title, AdditionalValueText;
  FIELDS(Title, AdditionalValueText)
};
struct BonusSection {
  std::string Title;
  std::vector<BonusText> Rows;
  FIELDS(Title, Rows)
};

BonusText BonusOf(const std::string& name, float percent) {
  return {name + "獲得量",
          Colored(percent > 0 ? UiColor::TropicalOrange : UiColor::Azure, fmt::format("+{}%", PercentOf(percent)))};
}

class BonusListController : public ModalController<> {
  IMemoryDB& db = Given();
  IPerkService& perks = Given();

 public:
  void Show() {
    Frame = ClosingFrame("ボーナス効果");
    auto rank = db.Users.First()->VipRank;
    auto byRank = RowsFor(
        [&](AdditionalPerkTypes type, opt<i64> item) { return perks.AcquirePerkValueByVipRank(type, rank, item); });
    auto skips = static_cast<int>(perks.AcquirePerkValueByVipRank(AdditionalPerkTypes::SkipCount, rank));
    byRank.push_back(
        {"時短受取回数", Colored(skips > 0 ? UiColor::TropicalOrange : UiColor::Azure, fmt::format("+{}回", skips))});
    Sections = std::vector<BonusSection>{{"VIPランク", std::move(byRank)},
                                         {"メイズ", RowsOfMaze()},
                                         {"サブスクリプション", RowsFor([&](AdditionalPerkTypes type, opt<i64> item) {
                                            return perks.AcquirePerkValueBySubscription(type, item);
                                          })}};
  }
  Property<std::vector<BonusSection>> Sections;
  FIELDS_OF(ModalController, Sections)

 private:
  /// A row for every thing that can be found. Some perks raise no thing of their own.
  template <class Value>
  std::vector<BonusText> RowsFor(Value valueOf) const {
    std::vector<BonusText> rows;
    for (auto reward : db.MiningRewardsMaster) {
      if (reward->ThingType == ThingTypes::Item) {
        rows.push_back(BonusOf(db.ItemsMaster[reward->ThingId]->Name,
                               valueOf(AdditionalPerkTypes::MiningItemAcquisitionRate, reward->ThingId)));
      } else if (reward->ThingType == ThingTypes::Money) {
        rows.push_back(BonusOf(ExtraItemDefinition::Name(ExtraItemTypes::Money),
                               valueOf(AdditionalPerkTypes::MiningMoneyAcquisitionRate, {})));
      }
    }
    return rows;
  }
  std::vector<BonusText> RowsOfMaze() const {
    std::vector<BonusText> rows;
    for (auto master : db.MiningBonusesMaster) {
      auto own = db.MiningBonuses.Naming(master).First();
      rows.push_back(BonusOf(master->Type == MiningBonusTypes::Money ? ExtraItemDefinition::Name(ExtraItemTypes::Money)
                                                                     : std::string(master->ItemMasterId->Name),
                             own->BonusValue));
    }
    return rows;
  }
};

}  // namespace

void RegisterMiningWindows(Scope& root) {
  AddWindow<SkipController, IdleActivitySkipArgs>(root, "game_ui/mining/IdleActivitySkipWindow.qml");
  AddWindow<BonusListController, IdleActivityBonusListArgs>(root, "game_ui/mining/IdleActivityBonusListWindow.qml");
}
