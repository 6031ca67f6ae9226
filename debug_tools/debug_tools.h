#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "ui_framework/open.h"

class Element;

// What developers and testers need in the middle of the game, for builds that carry it (`UseDebugMenu`).

/// Puts the menu's floating button on a layer of the screen.
void ShowDebugMenu(const Element& layer);

/// Every error of this run so far, the latest last. The log keeps them from this call on, besides writing its lines.
void KeepErrors();
std::string KeptErrors();

/// A long text, which can be copied.
struct DebugTextArgs {
  static constexpr auto Window = "GameUi/DebugTextWindow";
  std::string Text{};
};
/// Closes with what was typed.
struct DebugInputFieldArgs {
  static constexpr auto Window = "GameUi/DebugInputFieldWindow";
  using Result = std::optional<std::string>;  // none when it was closed
  std::string Caption{}, PlaceHolder{}, DefaultValue{};
  int Lines = 1;
  std::vector<std::string> Offers{};  // texts that are known to fit; a touch takes one
};
/// What the menu's buttons do. Closes with whether it shall open by itself again.
struct DebugManualArgs {
  static constexpr auto Window = "GameUi/DebugManualWindow";
  using Result = bool;
  bool DisableAutoOpen = false;
};
/// An error that can be sent to the developers, with a picture of the screen.
struct ExceptionLogArgs {
  static constexpr auto Window = "GameUi/ErrorLogWindow";
  std::string LogMessage{};
};
/// All music of the home screen.
struct DebugSoundArgs {
  static constexpr auto Window = "GameUi/DebugSoundWindow";
};
/// Everything that the asset bundles hold, by kind.
ENUMERATION(DebugAssetTypes, Ui, Illust, Spine)
struct DebugAssetViewArgs {
  static constexpr auto Window = "GameUi/DebugAssetViewWindow";
  DebugAssetTypes AssetType{};
};
/// Any battle, without its way there.
struct DebugBattleLocationListArgs {
  static constexpr auto Window = "GameUi/DebugBattleLocationListWindow";
};
struct DebugEnemyAssetViewArgs {
  static constexpr auto Window = "GameUi/DebugEnemyAssetViewWindow";
};

void RegisterDebugWindows(Scope& root);
void RegisterExceptionLog(Scope& root);
void RegisterDebugViewers(Scope& root);
void RegisterDebugBattles(Scope& root);
