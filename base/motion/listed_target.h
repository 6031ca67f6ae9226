#pragma once

#include "base/convert.h"
#include "base/motion/timeline.h"

/// Moves an object by its own lists: tracks write its `FIELDS` and what belongs to them, and cues call its `ACTIONS`
/// with one text or number, or with nothing. Other names are ignored. Of an element, "panel.offset", "panel.scale",
/// "panel.rotation" and "panel.active" are those that code moves, all else is a property of its template.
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
    if constexpr (requires { field.SetOffset(Vec2{}); }) {
      WriteView(field, path, value);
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

  template <class View>
  static void WriteView(const View& view, std::string_view name, const Value& value) {
    if (name == "offset") {
      view.SetOffset(Read<Vec2>(value));
    } else if (name == "scale") {
      view.SetScale(value.IsNumber() ? Vec2{value.AsNumber(), value.AsNumber()} : Read<Vec2>(value));
    } else if (name == "rotation") {
      view.SetRotation(value.IsNumber() ? Vec3{0, 0, value.AsNumber()} : Read<Vec3>(value));
    } else if (name == "active") {
      view.SetActive(value.AsBool());
    } else {
      view.Set(name, value);
    }
  }
  template <class Kind>
  static Kind Read(const Value& value) {
    Kind read{};
    FromValue(value, read);
    return read;
  }

  template <class Owner, class Result>
  void Call(Result (Owner::*operation)(), const Value&) {
    Finish([&] { return (object.*operation)(); });
  }
  template <class Owner, class Result, class Argument>
  void Call(Result (Owner::*operation)(Argument), const Value& value) {
    Finish([&] { return (object.*operation)(Read<std::decay_t<Argument>>(value)); });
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
