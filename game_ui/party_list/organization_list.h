#pragma once

#include <functional>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

// clang-format off
ENUMERATION(OrganizationViewTypes, None = 0, SavedParty = 1, ClearedParty = 2)
// clang-format on

/// The parties that the player has saved, or those with which others have cleared a quest, to be copied into the
/// present one. The window stays open for more.
struct OrganizationListWindowArgs {
  static constexpr auto Window = "GameUi/OrganizationListWindow";
  OrganizationViewTypes Type = OrganizationViewTypes::SavedParty;
  i64 CurrentPartyId{};
  opt<i64> QuestMasterId{};  // needed for those of others
  opt<CharacterAttributes> SpecifiedAttribute{};
  /// The present party has become another one.
  std::function<void()> OnLoaded{};
  FIELDS(Type, CurrentPartyId, QuestMasterId, SpecifiedAttribute)
};
