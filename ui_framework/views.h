#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/container.h"
#include "engine/templates.h"
#include "ui_framework/open.h"
#include "ui_framework/screen_component.h"
#include "ui_framework/shape.h"

/// All screens and windows, as they were registered. Developers open any of them by its key, and the tests hold their
/// templates against what their controllers offer.
namespace Views {

struct Row {
  std::string Key, File;
  bool IsWindow = false;
  TemplateShape (*Offers)() = nullptr;          // the published fields
  std::set<std::string> (*Operations)() = nullptr;
  std::function<ArgsPtr()> SampleArgs;  // to open it without a caller
};

void Add(Row row);
const std::vector<Row>& All();
/// None when there is no such view.
const Row* Find(std::string_view key);

void AddNames(std::set<std::string>& names, std::string_view prefix, std::string_view listed);

/// The operations that a template may call: "Press", or "Bar.Press" of a part.
template <class T>
std::set<std::string> OperationsOf() {
  std::set<std::string> names;
  auto add = [&names]<class Owner>(std::type_identity<Owner>, std::string_view prefix) {
    if constexpr (requires { Owner::ActionNames(); }) AddNames(names, prefix, Owner::ActionNames());
    if constexpr (requires { Owner::ChangeNames(); }) AddNames(names, prefix, Owner::ChangeNames());
  };
  add(std::type_identity<T>(), "");
  if constexpr (shape::ListsFieldTypes<T>) {
    T::template EachFieldType<T>([&]<class Field>(std::string_view name, std::type_identity<Field> part) {
      add(part, std::string(name) + ".");
    });
  }
  return names;
}

}  // namespace Views

/// Makes a view known that has a component class of its own. `sample` is what developers open it with.
template <class TView>
void AddView(Scope& root, std::string_view file, typename TView::ArgsType sample = {},
             std::string_view key = ViewOf<typename TView::ArgsType>()) {
  using Controller = typename TView::ControllerType;
  using Args = typename TView::ArgsType;
  root.Scoped<Controller>();
  Templates::View<TView>(key, file);
  Views::Add({.Key = std::string(key),
              .File = std::string(file),
              .IsWindow = IsWindowArgs<Args>,
              .Offers = &ShapeOf<Controller>,
              .Operations = &Views::OperationsOf<Controller>,
              .SampleArgs = [sample] { return ArgsPtr(std::make_shared<Args>(sample)); }});
}
/// Makes an ordinary window known: `AddWindow<ChestController, ChestArgs>(root, "game_ui/reward/Chest.qml");`
template <class TController, class TArgs>
void AddWindow(Scope& root, std::string_view file, TArgs sample = {}) {
  static_assert(std::derived_from<TController, Controller<WindowResult<TArgs>>>,
                "the controller closes with another result than its arguments say");
  AddView<WindowComponent<TController, TArgs>>(root, file, std::move(sample));
}
