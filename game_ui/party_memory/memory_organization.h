#pragma once

#include <optional>

#include "game_ui/header/header.h"
#include "game_ui/party/party_icons.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/sorting/list_tools.h"
#include "ui_framework/open.h"

/// The page on which the memories of a party are chosen and saved. It shows whom each of them favours.
struct MemoryOrganizationArgs {
  static constexpr auto Page = "GameUi/MemoryOrganization";
  opt<i64> PartyId{};
  opt<i64> QuestMasterId{};  // whose enemies are shown
  int SelectedSlotPosition = 0;
  std::optional<CharacterSlots> Characters{};  // in place of those of the party
  std::optional<BonusCharacterArgs> BonusCharacters{};
  BgmTypes BgmType{};
  std::optional<HeaderArgs> Header{};
  ListTools Tools{};
  FIELDS(PartyId, QuestMasterId, SelectedSlotPosition, BgmType)
};
