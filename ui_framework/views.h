#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "base/container.h"
#include "engine/templates.h"
#include "ui_framework/open.h"
#include "ui_framework/screen_component.h"

/// All screens and windows, as they were registered. Developers open any of them by its key, and the tests hold their
/// templates against what their controllers offer.
namespace Views {

struct Row {
  std::string Key, File;
  bool IsWindow = false;
  const Offer* Offers{};
  std::function<ArgsPtr()> SampleArgs{};  // to open it without a caller
  /// The same as developers type them, by the names of their fields. None where there is nothing to choose.
  std::function<Value()> TypedArgs{};
  std::function<ArgsPtr(const Value& typed)> ReadArgs{};
};

void Add(Row row);
const std::vector<Row>& All();
/// None when there is no such view.
const Row* Find(std::string_view key);

}  // namespace Views

/// Makes a view known that has a component class of its own. `sample` is what developers open it with.
template <class TView>
void AddView(Scope& root, std::string_view file, typename TView::ArgsType sample = {},
             std::string_view key = ViewOf<typename TView::ArgsType>()) {
  using Controller = typename TView::ControllerType;
  using Args = typename TView::ArgsType;
  root.Scoped<Controller>();
  Templates::View<TView>(key, file);
  Views::Row row{.Key = std::string(key),
                 .File = std::string(file),
                 .IsWindow = IsWindowArgs<Args>,
                 .Offers = &Offer::Of<Controller>,
                 .SampleArgs = [sample] { return ArgsPtr(Share(Args(sample))); }};
  if constexpr (HasFields<Args>) {
    row.TypedArgs = [sample] { return ToValue(sample); };
    row.ReadArgs = [sample](const Value& typed) {
      Args args = sample;
      FromValue(typed, args);
      return ArgsPtr(Share(std::move(args)));
    };
  }
  Views::Add(std::move(row));
}
/// Makes an ordinary window known: `AddWindow<ChestController, ChestArgs>(root, "game_ui/reward/Chest.qml");`
template <class TController, class TArgs>
void AddWindow(Scope& root, std::string_view file, TArgs sample = {}) {
  static_assert(std::derived_from<TController, Controller<WindowResult<TArgs>>>,
                "the controller closes with another result than its arguments say");
  AddView<WindowComponent<TController, TArgs>>(root, file, std::move(sample));
}
