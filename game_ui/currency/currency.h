#pragma once

#include <optional>
#include <string>

#include "base/task.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/services/currency_service.h"

class IGameNavigator;
class Scope;

enum class CurrencyConsumptionWindowReturnTypes { Cancel, UseCurrency, Shop };
/// Asks before currencies are spent. Nothing is spent here.
struct CurrencyConsumptionWindowArgs {
  static constexpr auto Window = "GameUi/CurrencyConsumptionWindow";
  using Result = CurrencyConsumptionWindowReturnTypes;
  std::string HeadText;
  std::string OkButtonText;
  std::string ShopButtonText = "ショップへ";  // when the player cannot pay
  std::string UnlockTriggerDescription;       // what opens the shop, while it is locked
  std::vector<CurrencyCalculateArgs::Item> Items;
  std::vector<IconArgs> Reward{};  // what is bought
  FIELDS(HeadText, OkButtonText, ShopButtonText, UnlockTriggerDescription)
};
Task<CurrencyConsumptionWindowReturnTypes> OpenCurrencyConsumptionWindow(IGameNavigator& navigator,
                                                                         CurrencyConsumptionWindowArgs args);
/// The same for what was lost in the maze.
Task<CurrencyConsumptionWindowReturnTypes> OpenMazeRetrieveWindow(IGameNavigator& navigator,
                                                                  CurrencyConsumptionWindowArgs args);

enum class CoreExchangeResultTypes { None, Available, Shop };
/// Asks whether a value of the player is raised for a number of gems.
struct CoreExchangeWindowArgs {
  static constexpr auto Window = "GameUi/CoreExchangeWindow";
  using Result = CoreExchangeResultTypes;
  std::string Title, ChangeValueTitle;
  int BeforeValue{}, AfterValue{}, RequiredCoreCount{};
  FIELDS(Title, ChangeValueTitle, BeforeValue, AfterValue, RequiredCoreCount)
};
Task<CoreExchangeResultTypes> OpenCoreExchangeWindow(IGameNavigator& navigator, CoreExchangeWindowArgs args);

/// How many gems the player has, and until when the paid ones can be used.
Task<> OpenGemDetailWindow(IGameNavigator& navigator);
Task<> OpenPaidGemExpirationDateWindow(IGameNavigator& navigator);

void RegisterCurrency(Scope& root);
