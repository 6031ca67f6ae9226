/*
 * Keeps one set of icon options and the line of enemies for pages that form a party, and leaves
 * the party itself to the derived page through `Team` and `ShowParty`. `Begin` has to answer true
 * first, since it stores the arguments and options that the other methods read. Each switch
 * changes one option and then shows enemies and party again, so that both sides follow the same
 * choice.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game_ui/page/page.h"
#include "game_ui/party/party.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/party/party_windows.h"
#include "game_ui/services/record_writes.h"

/// What the pages share on which a party is formed: its enemies, its bonus, what its icons tell, and its windows.
template <class Args>
class FormationController : public PageController {
 public:
  void SwitchTopIcon() {
    options.TopIcon =
        options.TopIcon == TopIconSwitchTypes::Role ? TopIconSwitchTypes::Attribute : TopIconSwitchTypes::Role;
    ShowEnemies();
    ShowParty();
  }
  void SwitchBottomText() {
    // An empty `BottomText` is not `Level`, so the first press sets `Level`; from there it
    // alternates with `CombatPower`.
    options.BottomText = options.BottomText == BottomTextSwitchTypes::Level ? BottomTextSwitchTypes::CombatPower
                                                                            : BottomTextSwitchTypes::Level;
    ShowEnemies();
    ShowParty();
  }
  Task<> OpenEnemyDetail(int slot) { return windows.OpenEnemyDetail(Enemies.Value(), slot); }
  Task<> OpenBuffDetail() { return windows.OpenBuffDetail(CharacterMasterIdsOf(Team()), false); }
  Task<> OpenEnemyBuffDetail() {
    // Tested here because the ids are read from the value; `OpenEnemyDetail` passes the optional
    // on and leaves the test to the window's side.
    if (Enemies.Value()) co_await windows.OpenBuffDetail(Enemies.Value()->EnemyMasterIds(), true);
  }
  Task<> OpenBonus() {
    if (args.BonusCharacters) co_await windows.OpenBonus(*args.BonusCharacters, Team());
  }
  Task<> OpenTips() { return windows.OpenTips(options.TopIcon); }

  Property<std::optional<EnemyParty>> Enemies;
  FIELDS(Enemies)
  // A page that shows numbers or tells of single enemies adds `SwitchBottomText` and `OpenEnemyDetail`.
  ACTIONS(SwitchTopIcon, OpenBuffDetail, OpenEnemyBuffDetail, OpenBonus, OpenTips)

 protected:
  virtual const CharacterSlots& Team() const = 0;
  virtual void ShowParty() = 0;

  /// Whether the page can come.
  Task<bool> Begin(Args& next, PartyIconOptions icons) {
    // This comes before anything is stored, so on false the former arguments and options stay as
    // they were.
    if (!co_await writes.HaveArrived(toast)) co_return false;
    args = next;
    options = std::move(icons);
    // Without bonus characters, the ids that the page passed in `icons` stay.
    if (args.BonusCharacters) options.BonusCharacterMasterIds = args.BonusCharacters->CharacterMasterIds();
    co_return true;
  }
  /// In the lobby, unless there is a scenery.
  void StandWith(HeaderArgs header, const std::string& scenery = "") {
    Stand({.Music = music.GetBgmArgs(args.BgmType),
           .Background = scenery.empty() ? BuiltIn(BuiltInBackgroundTypes::Lobby) : Scenery(scenery),
           .Header = std::move(header)});
  }
  // Replaces the whole line. It is empty without a quest or enemies, which `EnemyPower` counts as
  // 0.
  void ShowEnemies() { Enemies = strength.EnemiesOf(args.QuestMasterId, options); }
  i64 EnemyPower() const { return Enemies.Value() ? Enemies.Value()->CombatPower : 0; }
  std::string TopIconText() const { return options.TopIcon == TopIconSwitchTypes::Role ? "ロール" : "属性"; }
  std::string BottomText() const { return options.BottomText == BottomTextSwitchTypes::Level ? "Lv" : "戦力"; }
  std::vector<IconArgs> BonusIcons() const {
    return args.BonusCharacters ? args.BonusCharacters->CharacterIcons : std::vector<IconArgs>();
  }

  PartyStrength& strength = Given();
  PartyWindows& windows = Given();
  RecordWrites& writes = Given();
  Args args;
  PartyIconOptions options;
};
