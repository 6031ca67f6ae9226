#pragma once

class Scope;

/// Where the player chooses between the looks and the music of home.
struct HomeSettingsArgs {
  static constexpr auto Page = "GameUi/HomeSettings";
};
/// The rooms that home shows, and who stands in them.
struct HomeDisplaySettingArgs {
  static constexpr auto Page = "GameUi/HomeDisplaySetting";
  int Slot = 0, Category = 0, List = 0;
  bool ShowsUnowned = false;
};
/// What plays there.
struct HomeBgmSettingArgs {
  static constexpr auto Page = "GameUi/HomeBgmSetting";
};

void RegisterHomeSettings(Scope& root);
void RegisterHomeDisplaySetting(Scope& root);
void RegisterHomeBgmSetting(Scope& root);
