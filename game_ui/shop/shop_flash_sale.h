#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

struct ShopFlashSaleWindowArgs {
  static constexpr auto Window = "GameUi/ShopFlashSaleWindow";
  i64 FlashMasterId{};   // the sale to begin with
  int ReturnQuantity{};  // screens that the way back from the shop passes over
  FIELDS(FlashMasterId, ReturnQuantity)
};
inline Task<> OpenShopFlashSaleWindow(IGameNavigator& navigator, ShopFlashSaleWindowArgs args) {
  return Open(navigator, args);
}
