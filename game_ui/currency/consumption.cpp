/*
 * Asks the player to confirm a payment and reports the decision. Show lets the currency service
 * work out the cost, makes a card with the amounts before and after for each currency in it, and
 * offers either the paying button or the way to the shop. Press turns the button back into an
 * answer. Two windows, the common one and the maze one, share this controller and its QML file and
 * differ only in the name they are registered under.
 */
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "engine/templates.h"
#include "game_ui/currency/currency.h"
#include "game_ui/currency/currency_parts.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "ui_framework/views.h"

namespace {

using Answer = CurrencyConsumptionWindowReturnTypes;

struct CurrencyConsumptionWindowViewModel {
  std::string HeadText;
  std::vector<CurrencyCard> Cards;
  std::vector<std::string> Notes;
  std::vector<IconArgs> Reward;
  bool IsShopLocked = false;
  FIELDS(HeadText, Cards, Notes, Reward, IsShopLocked)
};

/// A currency as this window calls it.
struct Named {
  std::string Name, Label, Picture;
};

// Money and gems have fixed names; anything else is looked up among the item masters, with 0
// standing in for an absent id. When no master is found, a general name without a picture is used.
// Only gems get a label, to tell paid from free.
Named NameOf(const IMemoryDB& db, const CurrencyCalculateResult::Item& item) {
  switch (item.Type) {
    case CurrencyTypes::Money: return {"資金", "", AcquireMoneyIconKey()};
    case CurrencyTypes::Gem:
      if (item.GemType == GemTypes::Paid) return {"有償ジェム", "有償", AcquireGemIconKey()};
      return {"無償ジェム", "無償", AcquireGemIconKey()};
    default: break;
  }
  auto master = db.ItemsMaster[item.ItemMasterId ? *item.ItemMasterId : 0];
  return master ? Named{master->Name, "", AcquireItemIconKey(master->AssetId)} : Named{"アイテム", "", ""};
}

class CurrencyConsumptionWindowController : public ModalController<Answer> {
 public:
  void Show(const CurrencyConsumptionWindowArgs& args) {
    auto cost = currencies.Calculate({args.Items});
    // Kept past Show because Press needs it. A text that isn't empty means the shop is locked.
    unlockTriggerDescription = args.UnlockTriggerDescription;

    CurrencyConsumptionWindowViewModel model{
        .HeadText = args.HeadText, .Reward = args.Reward, .IsShopLocked = !unlockTriggerDescription.empty()};
    std::vector<std::string> names;
    for (auto& item : cost.Items) {
      auto named = NameOf(db, item);
      names.push_back(named.Name);
      model.Cards.push_back(CardOf({named.Label, named.Picture, item.BeforeQuantity, item.AfterQuantity}, true));
    }
    // The notes rely on the order of the calculated items: the first is named as spent first, the
    // last as the one that falls short. With free gems before paid ones, the free ones are named
    // here and the paid ones in the red note below.
    if (names.size() > 1) model.Notes.push_back(names.front() + "から先に消費されます");
    if (!cost.Enough && !names.empty())
      model.Notes.push_back(Colored(UiColor::RedRyb, names.back() + "が不足しています"));

    // Exactly one of the two buttons is filled, so Ok is offered only when the cost can be paid.
    auto frame = ClosingFrame("確認", "キャンセル");
    (cost.Enough ? frame.OkButton : frame.CustomFirstButton)
        .emplace(cost.Enough ? args.OkButtonText : args.ShopButtonText);
    Frame = frame;
    Model = std::move(model);
  }

  void Press(ModalFrameButtonTypes button) {
    if (button == ModalFrameButtonTypes::Ok) return Close(Answer::UseCurrency);
    // Whatever is neither of the two offered buttons counts as turning back.
    if (button != ModalFrameButtonTypes::CustomFirst) return Close(Answer::Cancel);
    // A locked shop only brings a warning. The window stays open and its caller goes on waiting
    // for an answer.
    if (!unlockTriggerDescription.empty()) return toast.ThrowWarning(unlockTriggerDescription);
    Close(Answer::Shop);
  }

  Task<> SelectReward(std::size_t place) {
    // The place comes from the view, so one beyond the list is ignored.
    if (place < Model->Reward.size()) co_await details.OpenDetailWindow(Model->Reward[place]);
  }

  Property<CurrencyConsumptionWindowViewModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, SelectReward)

 private:
  IMemoryDB& db = Given();
  ICurrencyService& currencies = Given();
  IToastComponent& toast = Given();
  IIconDetailNavigator& details = Given();
  std::string unlockTriggerDescription;
};

}  // namespace

constexpr auto MazeRetrieveWindow = "GameUi/MazeRetrieveWindow";

void RegisterConsumption(Scope& root) {
  constexpr auto File = "game_ui/currency/CurrencyConsumptionWindow.qml";
  AddWindow<CurrencyConsumptionWindowController, CurrencyConsumptionWindowArgs>(root, File);
  // The args type carries the name of the first window only, so the second name is given outright
  // here.
  AddView<WindowComponent<CurrencyConsumptionWindowController, CurrencyConsumptionWindowArgs>>(root, File, {},
                                                                                               MazeRetrieveWindow);
}

Task<Answer> OpenCurrencyConsumptionWindow(IGameNavigator& navigator, CurrencyConsumptionWindowArgs args) {
  return Open(navigator, std::move(args));
}
Task<Answer> OpenMazeRetrieveWindow(IGameNavigator& navigator, CurrencyConsumptionWindowArgs args) {
  // Opened by name for the same reason: the window named in the args type is the other one.
  return navigator.OpenWindow<Answer>(MazeRetrieveWindow,
                                      std::make_shared<CurrencyConsumptionWindowArgs>(std::move(args)));
}
