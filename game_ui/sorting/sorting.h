#pragma once

#include <optional>

#include "app/local_settings.h"
#include "ui_framework/navigator.h"

class Scope;

/// Lets the player choose how a kind of list is sorted and what it shows. The choice is saved; none when they turn
/// back.
Task<std::optional<SortFilterSettingsData>> OpenSortFilterWindow(
    IGameNavigator& navigator, SortFilterTypes list, IGameNavigator::Flags flags = IGameNavigator::DoNotCloseExisting);

/// What the player has chosen for a kind of list, or else the usual.
SortFilterSettingsData SavedChoice(const LocalSettings& settings, SortFilterTypes list);

void RegisterSorting(Scope& root);
