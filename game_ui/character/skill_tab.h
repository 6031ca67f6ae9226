/*
 * Holds what one tab of a character's page shows and does: Show takes the character in, and View
 * publishes one Model with the skill icons, the detail of one skill, the operating system and a
 * preview switch. Methods that open other windows return a task and are listed as ACTIONS; those
 * that change the tab itself return nothing and are listed as CHANGES. News for the surrounding
 * page goes through a TabNews that the tab refers to but doesn't own.
 */
#pragma once

#include <string>
#include <vector>

#include "base/kept.h"
#include "base/signal.h"
#include "game_ui/character/character.h"
#include "game_ui/character/tab_news.h"
#include "game_ui/icons/icon_args.h"

class ICharacterOperatingSystemService;
class ICharacterSkillService;
class IGameNavigator;
class IMemoryDB;
class IToastComponent;
struct CharacterMaster;
struct SkillMaster;

/// What she can do in battle, skill by skill, and the operating system that lets them rise further.
class SkillTab : public Kept {
 public:
  explicit SkillTab(TabNews& news) : news(news) {}
  void Show(const CharacterDetailEntity& entity);

  struct DetailModel {
    std::string Type, Level, Name, Kinds, Description;
    // Numbers such as power, cost and range arrive as text, so their wording is settled before the
    // view gets them.
    std::string Power, HitCount, CostTitle, Cost, Target, Range, Priority, CoolTime, Trait;
    bool CanGrow = false, CanExecute = false, HasBadge = false;
    // A member added above has to be named here too, as the macro knows only the names it is
    // given.
    FIELDS(Type, Level, Name, Kinds, Description, Power, HitCount, CostTitle, Cost, Target, Range, Priority, CoolTime,
           Trait, CanGrow, CanExecute, HasBadge)
  };
  struct OsModel {
    bool IsActive = false, IsLocked = false, IsMaxLevel = false, CanEnhance = false, HasBadge = false;
    IconArgs Icon;
    std::string Name, Level;
    FIELDS(IsActive, IsLocked, IsMaxLevel, CanEnhance, HasBadge, Icon, Name, Level)
  };
  struct PreviewModel {
    bool IsActive = false, IsOn = false;
    FIELDS(IsActive, IsOn)
  };
  struct Model {
    std::vector<IconArgs> Icons;
    DetailModel Detail;
    OsModel Os;
    PreviewModel AtBest;
    FIELDS(Icons, Detail, Os, AtBest)
  };
  Property<Model> View;

  void SelectIcon(std::size_t index);
  void SwitchAtBest();
  Task<> OpenSkillEnhance();
  Task<> OpenOsEnhance();
  Task<> OpenOsHelp();
  ACTIONS(OpenSkillEnhance, OpenOsEnhance, OpenOsHelp)
  CHANGES(SelectIcon, SwitchAtBest)

 private:
  struct Skill {
    i64 RowId{};
    one<SkillMaster> Master;
    i32 Level{}, MaxLevel{};  // 0: not told
  };
  std::vector<Skill> Skills() const;
  void Refresh();
  OsModel OsOf() const;

  // Belongs to whoever made the tab and has to outlive it.
  TabNews& news;
  ICharacterOperatingSystemService& operatingSystems = Given();
  ICharacterSkillService& skills = Given();
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

  PreviewModel atBest;
  CharacterDetailEntity entity;
  one<Character> student;
  one<CharacterMaster> style;
  std::size_t selected = 0;
};
