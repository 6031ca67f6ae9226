#pragma once

#include "base/convert.h"
#include "base/motion/timeline.h"

/// Moves an object by its own lists: tracks write its `FIELDS`, also those of a field ("panel.opacity"), and cues call
/// its `ACTIONS` with one text or number, or with nothing. Other names are ignored.
///
///   struct Unlock : Component {
///     Element panel;
///     void ANIM_End();
///     FIELDS(panel) ACTIONS(ANIM_End)
///     ListedTarget<Unlock> target{*this};
///   };
template <class T>
class ListedTarget final : public ITimelineTarget {
 public:
  explicit ListedTarget(T& object) : object(object) {}

  void Write(const std::string& path, const Value& value) override { Write(object, path, value); }

  void Cue(const std::string& name, const Value& argument) override {
    if constexpr (HasActions<T>) {
      T::EachAction(object, [&](std::string_view listed, auto operation) {
        if (listed == name) Call(operation, argument);
      });
    }
  }

 private:
  template <class Field>
  static void Write(Field& field, std::string_view path, const Value& value) {
    if constexpr (requires { field.Set(path, value); }) {
      field.Set(path, value);
    } else if constexpr (HasFields<Field>) {
      const auto name = path.substr(0, path.find('.'));
      const auto rest = path.substr(std::min(path.size(), name.size() + 1));
      Field::EachField(field, [&](std::string_view listed, auto& member) {
        if (listed == name) Write(member, rest, value);
      });
    } else if constexpr (requires { FromValue(value, field); }) {
      if (path.empty()) FromValue(value, field);
    }
  }

  template <class Owner, class Result>
  void Call(Result (Owner::*operation)(), const Value&) {
    Finish([&] { return (object.*operation)(); });
  }
  template <class Owner, class Result, class Argument>
  void Call(Result (Owner::*operation)(Argument), const Value& value) {
    std::decay_t<Argument> argument{};
    FromValue(value, argument);
    Finish([&] { return (object.*operation)(std::move(argument)); });
  }
  template <class Work>
  static void Finish(Work work) {
    if constexpr (std::is_void_v<std::invoke_result_t<Work>>) {
      work();
    } else {
      work().Forget();
    }
  }

  T& object;
};
