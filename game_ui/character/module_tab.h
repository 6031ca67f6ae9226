/*
 * Keeps which character and which slot are looked at, and publishes them as one Model through
 * View. Actions that open a window or pick a slot lead to a new Model rather than to changes in
 * the old one.
 */
#pragma once

#include <string>
#include <vector>

#include "base/kept.h"
#include "base/signal.h"
#include "game_ui/character/tab_news.h"
#include "game_ui/growth/modules.h"

class IGameNavigator;
class IMemoryDB;
class IModuleService;
class IUnlockFunctionService;

/// What she wears, and the effects of the gears in it.
class ModuleTab : public Kept {
 public:
  explicit ModuleTab(TabNews& news) : news(news) {}
  void Show(i64 characterId);

  struct DetailModel {
    std::string TypePicture, Name, Tier, Level, StatusTitle, StatusValue, AbilityTitle, AbilityValue;
    bool HasBadge = false;
    FIELDS(TypePicture, Name, Tier, Level, StatusTitle, StatusValue, AbilityTitle, AbilityValue, HasBadge)
  };
  struct GearModel {
    bool IsActive = false, IsNew = false;  // just opened, and not seen yet
    std::vector<GearLine> Lines;
    FIELDS(IsActive, IsNew, Lines)
  };
  struct Model {
    std::vector<IconArgs> Icons;
    DetailModel Detail;
    GearModel Gears;
    FIELDS(Icons, Detail, Gears)
  };
  Property<Model> View;

  void SelectSlot(int index);
  Task<> OpenModuleEnhance();
  Task<> OpenGearCustom();
  Task<> OpenGearHelp();
  ACTIONS(OpenModuleEnhance, OpenGearCustom, OpenGearHelp)
  CHANGES(SelectSlot)

  /// After the lock over the gears has sprung open.
  Task<> TellGears();

 private:
  void Refresh();

  // Not owned: it must outlive the tab, whose windows speak through it.
  TabNews& news;
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IModuleService& modules = Given();
  IUnlockFunctionService& unlockFunctions = Given();

  i64 characterId{};
  // Counted from 0, and set back by Show. It may lie past the last module, which Refresh shows as
  // an empty slot.
  int selected = 0;
};
