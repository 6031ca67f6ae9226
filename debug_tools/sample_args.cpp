#include "debug_tools/sample_args.h"

#include "api/records/type.h"
#include "api/store/memory_db.h"

namespace {

/// "GachaMasterId" names a row of `GachaMaster`.
i64 FirstRowNamedBy(std::string_view field) {
  constexpr std::string_view Ending = "Id";
  if (!field.ends_with(Ending)) return 0;
  auto* type = records::FindType(field.substr(0, field.size() - Ending.size()));
  auto* table = type && IMemoryDB::Instance ? IMemoryDB::Instance->FindTable(*type) : nullptr;
  return table ? table->FirstId() : 0;
}

}  // namespace

Value SampleArgsOf(const Views::Row& view) {
  if (!view.TypedArgs) return {};
  Value::Object args;
  for (auto& [name, value] : view.TypedArgs().Members()) {
    auto row = value == Value(0) ? FirstRowNamedBy(name) : 0;
    args.emplace_back(name, row ? Value(row) : value);
  }
  return args;
}

Task<> OpenScreen(IGameNavigator& navigator, const Views::Row& view, const Value& typed) {
  auto args = view.ReadArgs ? view.ReadArgs(typed) : view.SampleArgs();
  return view.IsWindow ? navigator.OpenWindow(view.Key, args) : navigator.MoveToComponent(view.Key, args);
}
