/*
 * Declares the navigator that opens details for callers who hold an icon and know only the
 * interface.
 */
#pragma once

#include "base/container.h"
#include "game_ui/icons/icon_detail_navigator.h"

class IconDetailNavigator : public Kept, public IIconDetailNavigator {
 public:
  using Exposes = Interfaces<IIconDetailNavigator>;
  Task<> OpenDetailWindow(IconArgs icon, IconDetailOptions options) override;

 private:
  IGameNavigator& navigator = Given();
};
