#pragma once

#include <string>

#include "api/records/by_name.h"
#include "api/records/record.h"
#include "base/fields.h"

class IMemoryDB;

ENUMERATION(TrophyEmptyTypes, None, Empty, Question, Plus)

/// What a title looks like: `Trophy { trophy: row.Trophy }`.
struct TrophyArgs {
  ByName<TrophyEmptyTypes> EmptyType{};
  i64 TrophyMasterId{};
  std::string FlavorText;
  // Keys of pictures; empty for those that it has not.
  std::string Frame, Illust, StageMark;
  bool IsFace = false;  // the illustration is a character
  int Progress{};       // how many marks
  FIELDS(EmptyType, TrophyMasterId, FlavorText, Frame, Illust, StageMark, IsFace, Progress)
};

namespace TrophyArgsFactory {

/// A title of the player, or the empty state when the player does not hold it.
TrophyArgs Create(const IMemoryDB& db, opt<i64> trophyMasterId, TrophyEmptyTypes emptyType);
/// Anyone's title.
TrophyArgs Create(const IMemoryDB& db, opt<i64> trophyMasterId);

}  // namespace TrophyArgsFactory
