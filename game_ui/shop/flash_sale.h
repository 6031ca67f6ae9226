#pragma once

#include "api/records/record.h"
#include "ui_framework/window_of.h"

struct ShopFlashSaleWindowArgs {
  i64 FlashMasterId{};   // the sale to begin with
  int ReturnQuantity{};  // screens that the way back from the shop passes over
};
inline Task<> OpenShopFlashSaleWindow(IGameNavigator& navigator, ShopFlashSaleWindowArgs args) {
  return OpenWindowOf(navigator, "GameUi/ShopFlashSaleWindow", args);
}
