#pragma once

#include <array>

#include "api/records/record.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class ILevelLinkService;
class IMemoryDB;
class Scope;

// Where players choose what their profile shows.

/// Which title they go by.
struct SelectionTrophyArgs {
  static constexpr auto Window = "GameUi/SelectionTrophyWindow";
};
/// One of the ranks of a title.
struct TrophyRankChangeArgs {
  static constexpr auto Window = "GameUi/TrophyRankChangeWindow";
  using Result = opt<i64>;  // the chosen `TrophyMaster`
  i64 TrophyMasterId{};
  FIELDS(TrophyMasterId)
};
/// Their favourite students; `SelectedSlotPosition` counts from 0.
struct SelectionFavoriteCharacterArgs {
  static constexpr auto Window = "GameUi/SelectionFavoriteCharacterWindow";
  i32 SelectedSlotPosition{};
  FIELDS(SelectedSlotPosition)
};
/// The picture by which others know them.
struct ProfileIconSettingArgs {
  static constexpr auto Window = "GameUi/ProfileIconSettingWindow";
};

inline constexpr int MaxFavoriteCharacterCount = 5;

/// The student in each place of the party that the player shows to others. The last place is none of the favourites.
struct ShowOffParty {
  i64 Id{};
  std::array<opt<i64>, 6> CharacterIds{};
};
ShowOffParty ShowOffPartyOf(const IMemoryDB& db);
/// With the level that the student has in effect; a plus where there is none.
IconArgs FavoriteIcon(const IMemoryDB& db, const ILevelLinkService& levels, opt<i64> characterId);

void RegisterTitles(Scope& root);
void RegisterFavoriteCharacters(Scope& root);
void RegisterProfileIcon(Scope& root);
