/*
 * Keeps the state of the tools above a list and translates it into the conditions that the list is
 * extracted with. Every action changes `View` first and then goes through `Refresh`, which
 * rebuilds the arguments from the saved settings and the view together, stores the view for the
 * page and, if asked, raises `Changed`. `Restore` has to run before the list is first shown, since
 * the constructor neither loads settings nor fills the arguments.
 */
#include "game_ui/sorting/sort_filter_bar.h"

#include "game_ui/sorting/sorting.h"

namespace {

/// What is switched on; nothing where the row filters nothing.
std::optional<FilterCondition<i64>> ConditionOf(const SortFilterBarView::Row& row) {
  // A shown row with every button off still gives a condition. It has no values, so its bounds
  // count, and both are 0.
  if (!row.IsShown || row.IsAll) return {};
  FilterCondition<i64> condition{.Type = row.FilterType};
  for (auto& button : row.Buttons) {
    if (button.IsOn) condition.Values.push_back(button.Value);
  }
  return condition;
}

}  // namespace

SortFilterBar::SortFilterBar(Kind kind, ILocalSettingsManager& settings, IGameNavigator& navigator)
    : kind(std::move(kind)), settings(settings), navigator(navigator) {
  // Reads `this->kind` because the parameter of that name has been moved from. A list without an
  // order button starts ascending.
  View = SortFilterBarView{.Rows = this->kind.Rows,
                           .Inputs = this->kind.Inputs,
                           .HasOrder = this->kind.HasOrder,
                           .Descend = this->kind.HasOrder,
                           .HasSettings = this->kind.List != SortFilterTypes::None};
}

// An empty place makes the other overload start afresh, with the typed texts cleared.
void SortFilterBar::Restore() {
  ListTools nowhere;
  Restore(nowhere);
}
void SortFilterBar::Restore(ListTools& place) {
  if (!place) {
    place = std::make_shared<SortFilterBarView>(*View);
    for (auto& input : place->Inputs) input.Text.clear();
  }
  // Has to come before `Apply`, whose refresh writes into `kept`; otherwise the place of the
  // previous page would be overwritten.
  kept = place;
  View = *kept;
  Apply(SavedChoice(*settings.Load(), kind.List), false);
}

void SortFilterBar::Apply(SortFilterSettingsData data, bool withNotification) {
  saved = std::move(data);
  Refresh(withNotification);
}

// Silent: the caller has to fetch the rows again itself.
void SortFilterBar::ApplyFilterButtonActivate(i32 filterType, bool isEnable) {
  View.Update([&](auto& view) {
    for (auto& row : view.Rows) {
      if (row.FilterType == filterType) row.IsShown = isEnable;
    }
  });
  Refresh(false);
}

void SortFilterBar::Refresh(bool withNotification) {
  auto& view = *View;
  args = {};
  for (auto& [type, values] : saved.Filter) {
    // A row of the bar overrules the saved filter of the same type, even while it is hidden or
    // lets all through.
    if (std::ranges::count(view.Rows, type, &SortFilterBarView::Row::FilterType)) continue;
    args.FilterConditions.push_back({.Type = type, .Values = {values.begin(), values.end()}});
  }
  for (auto& row : view.Rows) {
    if (auto condition = ConditionOf(row)) args.FilterConditions.push_back(std::move(*condition));
  }
  for (auto& input : view.Inputs) {
    if (!input.Text.empty()) args.FilterStrConditions.push_back({.Type = input.FilterType, .Values = {input.Text}});
  }
  if (!kind.DisableSort) args.Sort = {.Type = saved.Sort, .Descend = view.Descend};

  View.Update([&](auto& next) {
    next.FilterValid = saved.FilterValid;
    next.IsFiltering = !args.FilterConditions.empty() || !args.FilterStrConditions.empty();
    // With one sort or none to choose from, its name would say nothing, so the text tells whether
    // a filter is on.
    bool isSorted = ChoicesOf(kind.List).Sorts.size() > 1;
    next.SettingsText = isSorted ? NameOf(SortTypes(saved.Sort)) : saved.FilterValid ? "フィルタON" : "フィルタOFF";
  });
  if (kept) *kept = *View;
  // Comes last, since listeners will read `Args` and must find them complete.
  if (withNotification) Changed();
}

void SortFilterBar::PressFilter(int row, int button) {
  View.Update([&](auto& view) {
    auto& changed = view.Rows.at(row);
    auto& buttons = changed.Buttons;
    // In a radio row the pressed button ends up on, even if it was on already. Elsewhere, with all
    // three buttons counting, pressing the second leaves the first and third.
    if (changed.IsRadio) {
      for (auto& each : buttons) each.IsOn = &each == &buttons.at(button);
    } else {
      // The first switch of a row in which all count takes one of them away.
      if (changed.IsAll) std::ranges::for_each(buttons, [](auto& each) { each.IsOn = true; });
      buttons.at(button).IsOn = !buttons.at(button).IsOn;
    }
    // A radio row gets back to all through `PressAll` only.
    changed.IsAll = !changed.IsRadio && std::ranges::all_of(buttons, &FilterButton::IsOn);
  });
  Refresh(true);
}

void SortFilterBar::PressAll(int row) {
  View.Update([&](auto& view) {
    auto& changed = view.Rows.at(row);
    changed.IsAll = true;
    for (auto& button : changed.Buttons) button.IsOn = !changed.IsRadio;
  });
  Refresh(true);
}

void SortFilterBar::OrderChange() {
  View.Update([](auto& view) { view.Descend = !view.Descend; });
  Refresh(true);
}

// An unchanged text raises no signal, so the list is not built again for nothing.
void SortFilterBar::Search(int input, std::string text) {
  if (View->Inputs.at(input).Text == text) return;
  View.Update([&](auto& view) { view.Inputs[input].Text = std::move(text); });
  Refresh(true);
}

// By the time a choice comes back the window has saved it, so it is only applied here. Turning
// back changes nothing.
Task<> SortFilterBar::OpenSettings() {
  if (auto chosen = co_await OpenSortFilterWindow(navigator, kind.List)) Apply(std::move(*chosen));
}
