/*
 * Asks whether gems are to be given for raising a value, and answers what should follow; the gems
 * themselves are not touched. Show divides the price between free and paid gems and leaves in the
 * view model whether they suffice. Press reads that flag again, so the answer matches what the
 * player was shown.
 */
#include <algorithm>

#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "engine/templates.h"
#include "game_ui/currency/currency.h"
#include "game_ui/currency/currency_parts.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/price.h"
#include "ui_framework/views.h"

namespace {

struct CoreExchangeViewModel {
  std::string Title, ChangeValueTitle, BeforeValue, AfterValue, AfterValueColor;
  CurrencyCard Free, Paid;
  bool IsShort = false;
  FIELDS(Title, ChangeValueTitle, BeforeValue, AfterValue, AfterValueColor, Free, Paid, IsShort)
};

class CoreExchangeWindowController : public ModalController<CoreExchangeResultTypes> {
 public:
  void Show(const CoreExchangeWindowArgs& args) {
    auto free = FreeGemsOf(db), paid = PaidGemsOf(db);
    // With 30 free and 100 paid gems and a price of 50, all 30 free ones go and 20 paid ones,
    // which leaves 0 and 80.
    auto fromFree = std::min<i64>(free, args.RequiredCoreCount);  // free ones go first
    // Falls below zero exactly when both kinds together are too few: 30 free and 10 paid against
    // 50 give -10.
    auto paidAfter = paid - (args.RequiredCoreCount - fromFree);
    bool isShort = paidAfter < 0;
    Frame = QuestionFrame("確認", isShort ? "ショップへ" : "OK");
    ViewModel = CoreExchangeViewModel{
        .Title = args.Title,
        .ChangeValueTitle = args.ChangeValueTitle,
        .BeforeValue = std::to_string(args.BeforeValue),
        .AfterValue = std::to_string(args.AfterValue),
        .AfterValueColor = isShort ? UiColor::RedRyb : UiColor::VividOrange,
        .Free = CardOf({"無償", AcquireGemIconKey(), free, free - fromFree}, true, UiColor::Turquoise),
        .Paid = CardOf({"有償", AcquireGemIconKey(), paid, paidAfter}, true,
                       isShort ? UiColor::RedRyb : UiColor::Turquoise),
        .IsShort = isShort};
  }

  void Press(ModalFrameButtonTypes button) {
    using enum CoreExchangeResultTypes;
    // One button has two meanings: Ok leads to the shop when gems are short, and otherwise agrees
    // to the price.
    Close(button != ModalFrameButtonTypes::Ok ? None : ViewModel->IsShort ? Shop : Available);
  }

  Property<CoreExchangeViewModel> ViewModel;
  FIELDS_OF(ModalController, ViewModel)

 private:
  IMemoryDB& db = Given();
};

}  // namespace

void RegisterCoreExchange(Scope& root) {
  AddWindow<CoreExchangeWindowController, CoreExchangeWindowArgs>(root, "game_ui/currency/CoreExchangeWindow.qml");
}

Task<CoreExchangeResultTypes> OpenCoreExchangeWindow(IGameNavigator& navigator, CoreExchangeWindowArgs args) {
  return Open(navigator, std::move(args));
}
