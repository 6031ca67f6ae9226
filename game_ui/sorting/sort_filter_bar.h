#pragma once

#include <string>
#include <vector>

#include "base/kept.h"
#include "base/signal.h"
#include "game_ui/sorting/filter_groups.h"
#include "game_ui/sorting/list_tools.h"
#include "game_ui/sorting/sort_filter.h"

class IGameNavigator;

/// The tools above a list, as `SortFilterBar.qml` shows them.
struct SortFilterBarView {
  /// One value is chosen, or all; without `IsRadio` each is switched by itself.
  struct Row {
    i32 FilterType{};
    bool IsRadio = true;
    std::vector<FilterButton> Buttons;
    bool IsAll = true, IsShown = true;
    FIELDS(FilterType, IsRadio, Buttons, IsAll, IsShown)
  };
  struct Input {
    i32 FilterType{};
    std::string Placeholder, Text;
    FIELDS(FilterType, Placeholder, Text)
  };
  std::vector<Row> Rows;
  std::vector<Input> Inputs;
  bool HasOrder = true, Descend = true;
  bool HasSettings = true, FilterValid = false;
  bool IsFiltering = false;  // by the settings or by what stands here
  std::string SettingsText;
  FIELDS(Rows, Inputs, HasOrder, Descend, HasSettings, FilterValid, IsFiltering, SettingsText)
};

/// Turns what the player chose, here and in the settings of this kind of list, into what the list shows.
class SortFilterBar : public Kept {
 public:
  struct Kind {
    /// Whose saved settings it has; with `None` it has no settings.
    SortFilterTypes List{};
    std::vector<SortFilterBarView::Row> Rows;
    std::vector<SortFilterBarView::Input> Inputs;
    bool HasOrder = true;
    bool DisableSort = false;  // the list has an order of its own
  };
  SortFilterBar(Kind kind, ILocalSettingsManager& settings, IGameNavigator& navigator);

  Property<SortFilterBarView> View;
  /// Something else is to be shown.
  Signal<> Changed;
  const SortFilterArgs& Args() const { return args; }

  /// Takes the player's saved settings over, silently. Each time the list is shown: what was typed counts for one visit.
  void Restore();
  /// The same for a page, whose arguments keep what was chosen here: whoever comes back finds the same rows.
  void Restore(ListTools& place);
  void Apply(SortFilterSettingsData data, bool withNotification = true);
  /// Searches for a text as if the player had typed it.
  void ApplyInputFilter(std::string text, int input = 0) { Search(input, std::move(text)); }
  /// A row that is hidden filters nothing.
  void ApplyFilterButtonActivate(i32 filterType, bool isEnable);
  i32 CurrentSortType() const { return saved.Sort; }

  // What the player does.
  void PressFilter(int row, int button);
  void PressAll(int row);
  void OrderChange();
  void Search(int input, std::string text);
  Task<> OpenSettings();
  ACTIONS(PressFilter, PressAll, OrderChange, Search, OpenSettings)

 private:
  void Refresh(bool withNotification);

  Kind kind;
  ILocalSettingsManager& settings;
  IGameNavigator& navigator;
  SortFilterSettingsData saved;
  SortFilterArgs args;
  ListTools kept;
};

/// Belongs to a controller: `SortFilterBarOf<Model> Bar{CharacterSortFilter, CharacterBar(), settings, navigator};`
/// with `FIELDS(Bar, …)`. On every change of the bar the screen shows `Bar.Acquire(models)` anew.
template <class Model>
class SortFilterBarOf : public SortFilterBar {
 public:
  SortFilterBarOf(const SortFilter<Model>& filter, Kind kind, ILocalSettingsManager& settings,
                  IGameNavigator& navigator)
      : SortFilterBar(std::move(kind), settings, navigator), filter(filter) {}

  std::vector<Model> Acquire(std::vector<Model> rows) const { return filter.Extract(std::move(rows), Args()); }

 private:
  const SortFilter<Model>& filter;
};
