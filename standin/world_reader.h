#pragma once

#include <map>
#include <string>

#include "api/records/type.h"
#include "base/value.h"
#include "standin/rows.h"

namespace standin {

/// Reads rows that a person has written, by the names of their types and fields:
///
///   {"ChapterMaster": [{"Id": 1, "Title": "第1章", "EpisodeMaster": [{"Title": "春の校門"}, {"Title": "忘れもの"}]}]}
///
/// Five things need not be written out:
/// - Rows that name this one may stand within it, under the name of their type.
/// - In place of an id, a link may hold the row itself: "RewardPackageMasterId": {"RewardMaster": [{…}]}.
/// - `Id`, where nobody else names the row, saved games included, and `Order`, where it is the row's place in its list.
/// - Texts that hold JSON, as `EffectJson` does, may be objects.
/// - Dates that depend on `now`: "now", "-90m" and "+12h" from then, "+21d" when that day of the game begins,
///   at five. For the world that is when its season has begun, for a player when they have.
///
/// What is wrong is thrown with its file and row.
class WorldReader {
 public:
  WorldReader(Rows& rows, Instant now) : rows(rows), now(now) {}
  void ReadFile(const std::string& path);
  void Read(const Value& tables, const std::string& name);

 private:
  struct Parent {
    const records::Type* type{};
    i64 id{};
  };
  void ReadTable(const records::Type& type, const Value& table, Parent parent);
  /// Returns the row's id.
  i64 ReadRow(const records::Type& type, const Value& row, std::size_t place, Parent parent);
  Value ReadField(const records::Field& field, const Value& value);

  Rows& rows;
  Instant now;
  std::map<const records::Type*, i64> lastId;
};

}  // namespace standin
