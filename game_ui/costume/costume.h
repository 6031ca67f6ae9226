#pragma once

#include <optional>
#include <vector>

#include "api/records/record.h"
#include "base/task.h"

class IGameNavigator;
class IMemoryDB;
class Scope;
struct CharacterMaster;

/// The clothes in which a character can be shown: those of all her styles that the player owns.
struct CostumeWindowArgs {
  static constexpr auto Window = "GameUi/CostumeWindow";
  using Result = opt<i64>;
  i64 CharacterBaseMasterId{};
  opt<i64> SelectedCostumeCharacterMasterId{};  // what she wears now; the player's own choice when absent
  FIELDS(CharacterBaseMasterId, SelectedCostumeCharacterMasterId)
};
/// The `CharacterMaster` whose clothes were chosen; none when the player turned back. To keep it is the caller's
/// matter.
Task<opt<i64>> OpenCostumeWindow(IGameNavigator& navigator, CostumeWindowArgs args);

/// One of the player's styles for each way in which the character is drawn.
std::vector<one<CharacterMaster>> CostumesOf(const IMemoryDB& db, i64 characterBaseMasterId);

void RegisterCostume(Scope& root);
