/*
 * Shows the window in which a player sets the sorting and filters of one kind of list, and reads
 * and writes these settings on the device. `ModelOf` lays saved settings over the choices that the
 * list offers, and `ChoiceOf` turns the switches back into settings. The controller edits the
 * model between the two and stores the result only on the OK button. `SavedChoice` sends stored
 * settings through the same pair without a window, so both ways follow the same rules.
 */
#include <algorithm>

#include "base/container.h"
#include "engine/templates.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/sorting/filter_groups.h"
#include "game_ui/sorting/sorting.h"
#include "ui_framework/views.h"

namespace {

struct SortFilterWindowArgs {
  static constexpr auto Window = "GameUi/SortFilterWindow";
  using Result = std::optional<SortFilterSettingsData>;
  SortFilterTypes SortFilterType = SortFilterTypes::CharacterBase;
  FIELDS(SortFilterType)
};

// `Kind` is left out of `FIELDS`: the actions name groups and sorts by their places, and
// `ChoiceOf` finds the kind again from there.
struct SortFilterModel {
  struct Group {
    i32 Kind{};
    std::string Name;
    bool IsAll = false;
    std::vector<FilterButton> Buttons;
    FIELDS(Name, IsAll, Buttons)
  };
  struct Sort {
    i32 Kind{};
    std::string Name;
    bool IsOn = false;
    FIELDS(Name, IsOn)
  };
  std::vector<Group> Groups;
  std::vector<Sort> Sorts;
  bool IsSorting = false;  // the page that is shown
  FIELDS(Groups, Sorts, IsSorting)
};

bool AreAllOn(const std::vector<FilterButton>& buttons) { return std::ranges::all_of(buttons, &FilterButton::IsOn); }

// Starts from the offered buttons, so a saved value without a button is lost. A group without a
// saved entry keeps its buttons as `ButtonsOf` made them.
SortFilterModel ModelOf(const SortFilterChoices& choices, const SortFilterSettingsData& saved) {
  // A list without filters opens on the page of sorts.
  SortFilterModel model{.IsSorting = choices.Filters.empty()};
  for (auto [kind, group] : choices.Filters) {
    auto buttons = ButtonsOf(group);
    if (auto chosen = saved.Filter.find(kind); chosen != saved.Filter.end()) {
      for (auto& button : buttons) button.IsOn = std::ranges::count(chosen->second, button.Value);
    }
    model.Groups.push_back({.Kind = kind, .Name = NameOf(group), .IsAll = AreAllOn(buttons), .Buttons = buttons});
  }
  for (auto sort : choices.Sorts) {
    auto kind = static_cast<i32>(sort);
    model.Sorts.push_back({.Kind = kind, .Name = NameOf(sort), .IsOn = kind == saved.Sort});
  }
  return model;
}

// With buttons 1, 2 and 3 of which 1 and 3 are on, the group is saved as {1, 3}. A group with none
// on gets no entry and so does not filter. If no sort is on, `Sort` keeps its default.
SortFilterSettingsData ChoiceOf(const SortFilterModel& model, SortFilterTypes list) {
  SortFilterSettingsData choice{.SortFilterType = list};
  auto sort = std::ranges::find(model.Sorts, true, &SortFilterModel::Sort::IsOn);
  if (sort != model.Sorts.end()) choice.Sort = sort->Kind;
  for (auto& group : model.Groups) {
    for (auto& button : group.Buttons) {
      if (button.IsOn) choice.Filter[group.Kind].push_back(static_cast<int>(button.Value));
    }
  }
  // Counts entries, so a group with every button on makes the filter valid too.
  choice.FilterValid = !choice.Filter.empty();
  return choice;
}

struct SortFilterWindowController : ModalController<std::optional<SortFilterSettingsData>> {
  Property<SortFilterModel> Model;

  void Show(const SortFilterWindowArgs& args) {
    list = args.SortFilterType;
    Frame = {.LocalizationTableTitleKey = "表示設定", .OkButton = ModalFrameArgs::CustomButton{"決定"}};
    Model = ModelOf(ChoicesOf(list), SavedChoice(*settings.Load(), list));
  }
  // Every button but OK discards the edits. The choice is saved before closing, so whoever waits
  // for the result finds it on the device already.
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) return Close(std::nullopt);
    auto choice = ChoiceOf(*Model, list);
    Save(choice);
    Close(choice);
  }

  void ShowPage(bool sorting) {
    Model.Update([&](auto& model) { model.IsSorting = sorting; });
  }
  // Comparing addresses switches the chosen sort on and all others off in one pass.
  void ChooseSort(int sort) {
    Model.Update([&](auto& model) {
      for (auto& each : model.Sorts) each.IsOn = &each == &model.Sorts.at(sort);
    });
  }
  // `IsAll` has to follow each single switch, as `SwitchAll` decides by it.
  void SwitchFilter(int group, int button) {
    Model.Update([&](auto& model) {
      auto& changed = model.Groups.at(group);
      changed.Buttons.at(button).IsOn = !changed.Buttons.at(button).IsOn;
      changed.IsAll = AreAllOn(changed.Buttons);
    });
  }
  // If two of three are on, all three go on; pressed again, all go off.
  void SwitchAll(int group) {
    Model.Update([&](auto& model) { Switch(model.Groups.at(group), !model.Groups.at(group).IsAll); });
  }
  void ResetFilter() {
    Model.Update([](auto& model) {
      for (auto& group : model.Groups) Switch(group, false);
    });
  }
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, ShowPage, ChooseSort, SwitchFilter, SwitchAll, ResetFilter)

 private:
  static void Switch(SortFilterModel::Group& group, bool on) {
    group.IsAll = on;
    for (auto& button : group.Buttons) button.IsOn = on;
  }
  // Replaces the entry of this list or adds one, so the settings of other lists survive and saving
  // again makes no duplicate.
  void Save(const SortFilterSettingsData& choice) {
    auto all = settings.Load();
    auto& saved = all->SortFilter.SortFilterData;
    auto old = std::ranges::find(saved, list, &SortFilterSettingsData::SortFilterType);
    if (old == saved.end()) saved.push_back(choice);
    else *old = choice;
    settings.Save(all);
  }

  ILocalSettingsManager& settings = Given();
  SortFilterTypes list{};
};

}  // namespace

/// The device may have kept what the list no longer offers.
SortFilterSettingsData SavedChoice(const LocalSettings& settings, SortFilterTypes list) {
  // If {1, 9} is saved and 9 is no longer offered, {1} comes back. If only 9 was saved, the group
  // disappears and `FilterValid` is worked out without it.
  auto& saved = settings.SortFilter.SortFilterData;
  auto found = std::ranges::find(saved, list, &SortFilterSettingsData::SortFilterType);
  if (found == saved.end()) return {.SortFilterType = list};
  return ChoiceOf(ModelOf(ChoicesOf(list), *found), list);
}

Task<std::optional<SortFilterSettingsData>> OpenSortFilterWindow(IGameNavigator& navigator, SortFilterTypes list,
                                                                 IGameNavigator::Flags flags) {
  return Open(navigator, SortFilterWindowArgs{list}, flags);
}

void RegisterSorting(Scope& root) {
  AddWindow<SortFilterWindowController, SortFilterWindowArgs>(root, "game_ui/sorting/SortFilterWindow.qml");
}
