#pragma once

#include <expected>
#include <string>

#include "api/records/type.h"
#include "base/value.h"

// Records by the names of their fields: for answers in JSON, for sample worlds and for the log. Enumerations are
// written by name and read by name or number, times are ISO texts, and a member of a union stands under the name of its
// type:
// {"SelectOptionCommand": {"OptionId": 3}}.

namespace records {

enum class Secrets { Shown, Masked };
Value ToJson(const Shape& shape, const void* value, Secrets secrets);

/// What to do with a member that names no field.
enum class Unknown { Ignored, Refused };
std::expected<void, std::string> FromJson(const Shape& shape, void* to, const Value& json, Unknown unknown);

/// A row that is written by hand, so a misspelt field is an error. Fields that are not mentioned have their defaults.
std::expected<IDataObject, std::string> RowFromJson(const Type& type, const Value& json);

}  // namespace records

template <class T>
Value RecordToJson(const T& value) {
  return records::ToJson(records::ShapeOf<T>, &value, records::Secrets::Shown);
}

/// Fields that the tree lacks keep what `to` had; members that name no field are ignored.
template <class T>
std::expected<void, std::string> RecordFromJson(const Value& json, T& to) {
  return records::FromJson(records::ShapeOf<T>, &to, json, records::Unknown::Ignored);
}

/// One line for the log. Tokens, receipts and private messages are masked.
std::string PrintRecord(const records::Shape& shape, const void* value);
template <class T>
std::string PrintRecord(const T& value) {
  return PrintRecord(records::ShapeOf<T>, &value);
}
