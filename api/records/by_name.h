#pragma once

#include "api/records/enumerations.h"
#include "base/value.h"

/// A value of an enumeration that templates see by its name, and that they give back so: they keep their meaning when
/// its members change. Data that write its number are understood, too.
///
///   ByName<QuestTypes> QuestType;                   // visible: quest.QuestType === "Episode"
///   Task<> OpenTips(ByName<CharacterTips> kind);    // onClicked: act("OpenTips", "Role")
template <class T>
class ByName {
 public:
  constexpr ByName() = default;
  constexpr ByName(T initial) : value(initial) {}
  constexpr operator T() const { return value; }

  Value ToValue() const { return name_of(value); }
  void FromValue(const Value& from) {
    value =
        static_cast<T>(from.IsText() ? records::ValueOf(MembersOf(T{}), from.AsText()).value_or(0) : from.AsWhole());
  }

 private:
  T value{};
};
