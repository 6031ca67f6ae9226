/*
 * Asks how often one offer is to be exchanged, shows what that costs, and carries it out. Show
 * settles the offer and its price, on which all else rests. Choose builds the whole model anew for
 * a count and decides what the OK button stands for, and Press goes by that decision. When the
 * answer to the request is lost, what the player holds tells whether the exchange took place and
 * what it brought.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/character.h"
#include "api/store/lost_answers.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/exchange/exchange_parts.h"
#include "game_ui/exchange/exchange_rules.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/stepper.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/price.h"
#include "game_ui/services/thing_service.h"
#include "ui_framework/views.h"

namespace {

struct ExchangeConfirmation {
  std::string Name, InfoText, CountText, DiscountText, ClosingText;
  IconArgs Icon;
  i32 Count = 1, MaxCount = 1;
  std::vector<CurrencyCard> Cards;
  std::string InsufficientText, GemNote;
  bool CanExchange = false;
  FIELDS(Name, InfoText, CountText, DiscountText, ClosingText, Icon, Count, MaxCount, Cards, InsufficientText, GemNote,
         CanExchange)
};

class ExchangeConfirmationController : public ModalController<ExchangeConfirmationWindowArgs::Result> {
 public:
  /// Only what has a price can be exchanged.
  bool Show(const ExchangeConfirmationWindowArgs& args) {
    offer = db.ExchangeThingsMaster[args.ExchangeThingMasterId];
    price = PriceOf(*offer);
    if (price.Currency == CurrencyTypes::Unknown) return false;
    // Reads offer and price, so both have to be set by now.
    Choose(1);
    return true;
  }

  void Choose(i32 count) {
    // At least 1, even for a player who can't pay for a single one: the window then still shows
    // the price and what is missing, and clamp gets a valid range. With 250 held at a price of 100
    // the most is 2, so a count of 5 becomes 2.
    auto most = std::max(1, MostExchanges(db, *offer));
    count = std::clamp(count, 1, most);
    auto cost = currencies.Calculate({{price.For(count)}});
    bool isGem = price.Currency == CurrencyTypes::Gem;
    ExchangeConfirmation model{.Name = things.RetrieveDetails(offer->ThingType, offer->ThingId).Name,
                               .InfoText = InfoText(count),
                               .DiscountText = DiscountText(*offer),
                               .ClosingText = TimeLeftText(time.Now(), offer->CloseDate),
                               .Icon = cards.IconOf(*offer),
                               .Count = count,
                               .MaxCount = most,
                               .InsufficientText = cost.Enough ? "" : price.Name() + "が不足しています",
                               .GemNote = isGem ? "無償ジェムだけが使われます" : "",
                               .CanExchange = cost.Enough};
    if (offer->ExchangeLimit) {
      // With a limit of 5 and 3 exchanged, 2 are left. Never shown below 0.
      auto left = std::max<i64>(0, *offer->ExchangeLimit - ExchangedCount(db, *offer));
      model.CountText = fmt::format("交換回数：{}/{}", left, *offer->ExchangeLimit);
    }
    for (auto& item : cost.Items) {
      model.Cards.push_back(
          CardOf({isGem ? "無償" : "", price.Picture(), item.BeforeQuantity, item.AfterQuantity}, isGem));
    }
    // The shop helps out only with gems. If money or an item is short, the button keeps its usual
    // text, and Press does nothing.
    leadsToShop = isGem && !cost.Enough;
    auto frame = ClosingFrame("交換確認");
    frame.OkButton = ModalFrameArgs::CustomButton{leadsToShop ? "ショップへ" : "交換"};
    Frame = frame;
    Model = std::move(model);
  }
  void RefuseCount(int by) { toast.ThrowWarning(NoFurther(by)); }

  Task<> Press(ModalFrameButtonTypes button) {
    // Closing with an empty result is how the caller learns that the player turned back.
    if (button != ModalFrameButtonTypes::Ok) co_return Close({});
    constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Exchange;
    if (!co_await IsStillOpen(navigator, functionBlocker, Scope, [this] { Close({}); })) co_return;
    // Has to come before the next check: this is set only where the gems don't suffice, so
    // CanExchange is false then and would end the press.
    if (leadsToShop) co_return Close({.LeadsToShop = true});
    if (!Model->CanExchange) co_return;
    // Taken before the request, as Gains needs the earlier state to compare with.
    Holdings before(db);
    ExchangeThingParameterPayload wish{.Quantity = Model->Count};
    // What is held of the currency is read before sending. If it differs later on, the price has
    // been paid, and so the exchange went through although no answer came.
    auto received = co_await lost.Send([&] { return api(PostApiExchangeExchangeThing, opt<i64>(offer->Id), wish); },
                                       [this, held = HeldFor(db, price)] { return HeldFor(db, price) != held; });
    // From here on a lost answer is treated like one that came, with the gains worked out from the
    // holdings.
    if (IsLost(received)) received = {.Data = before.Gains()};
    // The window stays open after a failure. Choosing the same count again brings limits and costs
    // up to date and lowers the count if needed.
    if (HasFailed(toast, received)) co_return Choose(Model->Count);
    // If the window can no longer hand over its result, the rewards are passed on to be told later
    // instead of going unseen.
    if (!CloseWith({.ReceivedThings = *received})) rewards.TellLater(*received);
  }

  Property<ExchangeConfirmation> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, Choose, RefuseCount)

 private:
  /// What the player has of it already. A student who is there brings style cards instead.
  std::string InfoText(i32 count) const {
    if (offer->ThingType == ThingTypes::Item) return "所持数：" + ToUiString(StockOf(db, offer->ThingId));
    if (offer->ThingType != ThingTypes::Character) return "";
    ref<CharacterMaster> student(offer->ThingId);
    bool isNew = db.Characters.Naming(student).empty();
    // A single exchange brings the student in person and no cards, so there is nothing to count
    // up.
    if (isNew && count <= 1) return "未所持";
    i64 held = StockOf(db, db.CharacterLimitBreakItemsMaster.Naming(student).First()->ItemMasterId);
    // The first copy of a new student is the student, and only the others turn into cards. Three
    // exchanges of one each leave 3 - 1 = 2 copies; at 20 cards a copy and 5 held, 5 + 2 * 20 = 45
    // is shown. For a student already there, all three count.
    i64 more = i64(count) * offer->ThingQuantity - (isNew ? 1 : 0);
    i64 after = held + more * GameConst::StyleCardRewardsForDuplicateCharacter(student->DefaultRarity);
    return fmt::format(
        "スタイルカード所持数：{}    <size=24><sprite name=\"{}\" color={}></size>  <color={}>{}</color>", held,
        TextSpriteName::RightArrow, UiColor::WildBlueYonder, UiColor::TropicalOrange, after);
  }

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  ICurrencyService& currencies = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNavigator& navigator = Given();
  IThingService& things = Given();
  IToastComponent& toast = Given();
  IRewardService& rewards = Given();
  ExchangeCards cards;
  LostAnswers lost;

  one<ExchangeThingMaster> offer;
  ExchangePrice price;
  bool leadsToShop = false;
};

}  // namespace

void RegisterExchangeConfirmation(Scope& root) {
  AddWindow<ExchangeConfirmationController, ExchangeConfirmationWindowArgs>(
      root, "game_ui/exchange/ExchangeConfirmationWindow.qml", {.ExchangeThingMasterId = 1});
}
