/*
 * Works out arguments for opening a screen by hand: its sample values, with zero ids replaced by
 * the first row of the table that the field's name points to. OpenScreen takes the edited values
 * back and opens the screen as a window or as a component.
 */
#include "debug_tools/sample_args.h"

#include <algorithm>
#include <string>

#include "api/records/type.h"
#include "api/store/memory_db.h"

namespace {

/// "GachaMasterId" names a row of `GachaMaster`, and so do "FirstGachaMasterId", "GachasMasterId" and "GachaId".
i64 FirstRowNamedBy(std::string_view field) {
  constexpr std::string_view Ending = "Id", Plural = "sMaster";
  if (!field.ends_with(Ending) || !IMemoryDB::Instance) return 0;
  std::string name(field.substr(0, field.size() - Ending.size()));
  // "GachasMaster" loses its "s" and becomes "GachaMaster".
  if (name.ends_with(Plural)) name.erase(name.size() - Plural.size(), 1);
  auto isCapital = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
  // Each round drops the leading word: "FirstGachaMaster" finds no table, then "GachaMaster" does.
  // The search for a capital starts at the second letter, so the name always shrinks and the loop
  // ends.
  for (; !name.empty(); name.erase(name.begin(), std::find_if(name.begin() + 1, name.end(), isCapital))) {
    for (auto* rest : {"", "Master"}) {
      auto* type = records::FindType(name + rest);
      if (auto* table = type ? IMemoryDB::Instance->FindTable(*type) : nullptr) return table->FirstId();
    }
  }
  return 0;
}

}  // namespace

Value SampleArgsOf(const Views::Row& view) {
  if (!view.TypedArgs) return {};
  Value::Object args;
  for (auto& [name, value] : view.TypedArgs().Members()) {
    // Only zeros are replaced, and a zero stays when no table fits or no row is found.
    auto row = value == Value(0) ? FirstRowNamedBy(name) : 0;
    args.emplace_back(name, row ? Value(row) : value);
  }
  return args;
}

Task<> OpenScreen(IGameNavigator& navigator, const Views::Row& view, const Value& typed) {
  // A screen without a reader opens with its sample, and `typed` is ignored.
  auto args = view.ReadArgs ? view.ReadArgs(typed) : view.SampleArgs();
  return view.IsWindow ? navigator.OpenWindow(view.Key, args) : navigator.MoveToComponent(view.Key, args);
}
