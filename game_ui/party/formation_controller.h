#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game_ui/page/page.h"
#include "game_ui/party/party.h"
#include "game_ui/party/party_strength.h"
#include "game_ui/party/party_windows.h"
#include "game_ui/services/record_writes.h"

/// What the pages share on which somebody is chosen for each slot of a party: its enemies, its bonus and its windows.
template <class Args>
class FormationController : public PageController {
 public:
  void SwitchTopIcon() {
    options.TopIcon =
        options.TopIcon == TopIconSwitchTypes::Role ? TopIconSwitchTypes::Attribute : TopIconSwitchTypes::Role;
    ShowEnemies();
    ShowParty();
  }
  Task<> OpenBuffDetail() { return windows.OpenBuffDetail(CharacterMasterIdsOf(Team()), false); }
  Task<> OpenEnemyBuffDetail() {
    if (Enemies.Value()) co_await windows.OpenBuffDetail(Enemies.Value()->EnemyMasterIds(), true);
  }
  Task<> OpenBonus() {
    if (args.BonusCharacters) co_await windows.OpenBonus(*args.BonusCharacters, Team());
  }
  Task<> OpenTips() { return windows.OpenTips(options.TopIcon); }

  Property<std::optional<EnemyParty>> Enemies;
  FIELDS(Enemies)
  ACTIONS(SwitchTopIcon, OpenBuffDetail, OpenEnemyBuffDetail, OpenBonus, OpenTips)

 protected:
  virtual const CharacterSlots& Team() const = 0;
  virtual void ShowParty() = 0;

  /// What was saved on the page before is waited for.
  Task<> Begin(Args& next, PartyIconOptions icons) {
    co_await writes.Over();
    args = next;
    options = std::move(icons);
    if (args.BonusCharacters) options.BonusCharacterMasterIds = args.BonusCharacters->CharacterMasterIds();
    Stand({.Music = music.GetBgmArgs(args.BgmType),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = args.Header.value_or(FormationHeader())});
  }
  void ShowEnemies() { Enemies = strength.EnemiesOf(args.QuestMasterId, options); }
  i64 EnemyPower() const { return Enemies.Value() ? Enemies.Value()->CombatPower : 0; }
  std::string TopIconText() const { return options.TopIcon == TopIconSwitchTypes::Role ? "ロール" : "属性"; }
  std::vector<IconArgs> BonusIcons() const {
    return args.BonusCharacters ? args.BonusCharacters->CharacterIcons : std::vector<IconArgs>();
  }

  PartyStrength& strength = Given();
  PartyWindows& windows = Given();
  Args args;
  PartyIconOptions options;

 private:
  RecordWrites& writes = Given();
};
