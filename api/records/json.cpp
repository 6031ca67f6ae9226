/*
 * Turns records in memory into JSON trees and back without code for each type: a Shape tells what
 * lies at an address, and both directions walk shape and memory together. TreeMaker reads memory
 * and returns a Value; Filler reads a Value and writes into memory that already holds a
 * constructed object. Both descend by adding a field's offset or a list's item size to the
 * address, so a Shape that does not fit the object corrupts the walk. Faults travel as Error
 * exceptions inside and leave FromJson as a plain message.
 */
#include "api/records/json.h"

#include <algorithm>
#include <charconv>

#include <fmt/format.h>

#include "api/records/failure.h"
#include "base/json.h"

namespace records {
namespace {

constexpr const char* Mask = "***";

/// The shortest number that means this one: 0.1, not 0.10000000149.
double Shortest(f32 value) {
  auto digits = fmt::format("{}", value);
  // Widening 0.7f directly gives 0.699999988; its shortest text "0.7" read as a double gives 0.7.
  // The widened value is set first because from_chars leaves its target alone when it cannot
  // parse.
  double number = value;
  std::from_chars(digits.data(), digits.data() + digits.size(), number);
  return number;
}

class TreeMaker {
 public:
  explicit TreeMaker(Secrets secrets) : secrets(secrets) {}

  Value Make(const Shape& shape, const void* at) const {
    // Has to come before the switch: a missing optional has no value at the address to read.
    if (IsMissing(shape, at)) return {};
    switch (shape.form) {
      case Form::Whole32: return Number(shape, *static_cast<const i32*>(at));
      case Form::Whole64: return *static_cast<const i64*>(at);
      case Form::Flag: return *static_cast<const bool*>(at);
      case Form::Real: return Shortest(*static_cast<const f32*>(at));
      case Form::Text: return *static_cast<const text*>(at);
      case Form::Written: return static_cast<const PlayerText*>(at)->Raw();
      case Form::Time: return ToIso(*static_cast<const Instant*>(at));
      case Form::List: return List(shape, at);
      case Form::Rates: return Rates(*static_cast<const rarity_rates*>(at));
      case Form::Record: return Record(*shape.record, at);
      case Form::One: return One(*static_cast<const Any*>(at));
      case Form::Member: return Member(*static_cast<const Any*>(at));
    }
    return {};
  }

 private:
  static Value Number(const Shape& shape, i32 value) {
    // Only enumerations have member names; for a plain i32 the list is empty and the number is
    // written as it is.
    auto name = shape.members.empty() ? std::string() : NameOf(shape.members, value);
    // A value without a name stays a number, 7 and not "7", because Whole32 takes a text for a
    // member's name when reading it back.
    if (name.empty() || name == std::to_string(value)) return value;
    return name;
  }

  Value List(const Shape& shape, const void* list) const {
    auto [items, count] = shape.items(list);
    Value::List all;
    all.reserve(count);
    // Steps in bytes, as the item type is unknown here: with an itemSize of 24 the third item lies
    // 48 bytes in.
    for (auto* item = static_cast<const char*>(items); count > 0; --count, item += shape.itemSize) {
      all.push_back(Make(*shape.item, item));
    }
    return all;
  }

  static Value Rates(const rarity_rates& rates) {
    Value::Object all;
    for (auto [rarity, rate] : rates) all.emplace_back(name_of(rarity), Shortest(rate));
    return all;
  }

  Value Record(const Type& type, const void* at) const {
    Value::Object fields;
    for (auto& field : type.fields) {
      // FindField skips fields without a shape too, so they are neither written nor read.
      if (!field.shape) continue;
      auto value = Make(*field.shape, static_cast<const char*>(at) + field.offset);
      // A missing secret stays nothing, so the log still tells an absent token from a hidden one.
      // A secret record or list is replaced whole.
      bool masked = field.secret && secrets == Secrets::Masked && !value.IsNothing();
      fields.emplace_back(field.name, masked ? Value(Mask) : value);
    }
    return fields;
  }

  Value One(const Any& record) const { return record ? Record(record.RecordType(), record.Address()) : Value(); }

  // Wraps the record in an object with exactly one member, which is the form that Filler::Member
  // demands.
  Value Member(const Any& record) const {
    if (!record) return {};
    return Value::Object{{std::string(record.RecordType().name), One(record)}};
  }

  Secrets secrets;
};

// The one setting decides three things: whether unknown members are refused, whether faulty values
// are quoted in messages, and whether a faulty record in a list may be left out.
class Filler {
 public:
  explicit Filler(Unknown unknown) : unknown(unknown) {}

  void Fill(const Shape& shape, void* at, const Value& from) const {
    bool isNothing = from.IsNothing();
    // `missingAt` is the flag's distance in bytes from the value, and 0 means that the field
    // cannot be missing. The flag is written both ways, so a value that arrives for a missing
    // field also clears it.
    if (shape.missingAt) static_cast<bool*>(at)[shape.missingAt] = isNothing;
    if (isNothing && shape.missingAt) return;
    switch (shape.form) {
      case Form::Whole32: *static_cast<i32*>(at) = Whole32(shape, from); break;
      case Form::Whole64: *static_cast<i64*>(at) = Whole(from); break;
      case Form::Flag: *static_cast<bool*>(at) = Checked(from, from.IsBool(), "true or false").AsBool(); break;
      case Form::Real: *static_cast<f32*>(at) = static_cast<f32>(Real(from)); break;
      // Text, One and Member can be nothing by themselves, so null is accepted here without a
      // flag.
      case Form::Text: *static_cast<text*>(at) = isNothing ? text(std::nullopt) : text(Text(from)); break;
      case Form::Written: *static_cast<PlayerText*>(at) = PlayerText(Text(from)); break;
      case Form::Time: *static_cast<Instant*>(at) = Time(from); break;
      case Form::List: List(shape, at, from); break;
      case Form::Rates: Rates(*static_cast<rarity_rates*>(at), from); break;
      case Form::Record: Record(*shape.record, at, from); break;
      // Builds a new record instead of changing the one that was there, unlike Form::Record, which
      // fills in place and keeps the fields that the tree lacks.
      case Form::One: *static_cast<Any*>(at) = isNothing ? Any() : Made(*shape.record, from); break;
      case Form::Member: *static_cast<Any*>(at) = isNothing ? Any() : Member(shape.member, from); break;
    }
  }

 private:
  /// Answers hold secrets, so only what was written by hand is quoted.
  const Value& Checked(const Value& from, bool fits, std::string_view wanted) const {
    if (fits) return from;
    if (unknown == Unknown::Ignored) Fail(fmt::format("{} was expected", wanted));
    // Quotes at most 60 characters of the value.
    Fail(fmt::format("{} was expected, not {:.60}", wanted, WriteJson(from)));
  }

  const std::string& Text(const Value& from) const { return Checked(from, from.IsText(), "a text").AsText(); }
  i64 Whole(const Value& from) const { return Checked(from, from.IsWhole(), "a whole number").AsWhole(); }
  double Real(const Value& from) const { return Checked(from, from.IsNumber(), "a number").AsNumber(); }

  i32 Whole32(const Shape& shape, const Value& from) const {
    if (from.IsText() && !shape.members.empty()) {
      auto value = ValueOf(shape.members, from.AsText());
      Checked(from, value.has_value(), "one of " + std::string(shape.members));
      return *value;
    }
    auto number = Whole(from);
    // Narrowing must give the same number back: 3000000000 would become -1294967296, so it is
    // refused.
    return static_cast<i32>(Checked(from, number == static_cast<i32>(number), "a smaller number").AsWhole());
  }

  Instant Time(const Value& from) const {
    auto time = FromIso(from.AsText());
    Checked(from, time.has_value(), "a time such as \"2024-05-01T12:00:00Z\"");
    return *time;
  }

  void List(const Shape& shape, void* list, const Value& from) const {
    auto& items = Checked(from, from.IsList(), "a list").Items();
    // The list gets its full size before any item is filled, so the address stays valid throughout
    // the loop.
    auto* at = static_cast<char*>(shape.resize(list, items.size()));
    bool mayLeaveOut = unknown == Unknown::Ignored && HoldsRecords(shape);
    for (auto& item : items) {
      if (mayLeaveOut) {
        RecordOrNone(*shape.item, at, item);
      } else {
        Fill(*shape.item, at, item);
      }
      // Moves on even after a record was left out: its slot remains, and the items behind it keep
      // their positions.
      at += shape.itemSize;
    }
  }

  void RecordOrNone(const Shape& shape, void* at, const Value& from) const {
    try {
      Fill(shape, at, from);
    } catch (const Error& fault) {
      if (!from.IsObject()) throw;  // this is no list of records
      leftOut.Add(fault);
    }
  }

  void Rates(rarity_rates& rates, const Value& from) const {
    for (auto& [rarity, rate] : Checked(from, from.IsObject(), "an object").Members()) {
      // The member's name is passed as a text Value, so Whole32 looks it up among the names of the
      // enumeration.
      rates[GachaRarities(Whole32(ShapeOf<GachaRarities>, rarity))] = static_cast<f32>(Real(rate));
    }
  }

  void Record(const Type& type, void* at, const Value& from) const {
    // Goes through the tree and not through the fields, so a field that is not mentioned keeps its
    // value.
    for (auto& [name, value] : Checked(from, from.IsObject(), "an object").Members()) {
      if (auto* field = FindField(type, name)) {
        InField(type, *field, [&] { Fill(*field->shape, static_cast<char*>(at) + field->offset, value); });
      } else if (unknown == Unknown::Refused) {
        Fail(fmt::format("{} has no field {}", type.name, name));
      }
    }
  }

  /// The exact name goes before one that differs in the case of its letters.
  static const Field* FindField(const Type& type, std::string_view name) {
    const Field* similar{};
    for (auto& field : type.fields) {
      if (!field.shape) continue;
      if (name == field.name) return &field;
      // The search goes on after a similar name, since the exact one may still follow.
      // "HomeBackgroundMasterId" thus finds the field `homeBackgroundMasterId`.
      if (std::ranges::equal(name, std::string_view(field.name), {}, ::tolower, ::tolower)) similar = &field;
    }
    return similar;
  }

  // Fills the record before handing it over, so a fault leaves the caller's old value in place.
  Any Made(const Type& type, const Value& from) const {
    auto record = Any::Make(type);
    Record(type, record.EditForAll(), from);
    return record;
  }

  Any Member(Union of, const Value& from) const {
    auto& members = from.Members();
    auto* type = members.size() == 1 ? FindType(members[0].first) : nullptr;
    // FindType by name also knows records outside the union, so the type is looked up again within
    // it: for a command, "GoNextCommand" passes and "MazeRelic" does not.
    Checked(from, type && FindType(of, type->key) == type, "a record under the name of its type");
    return Made(*type, members[0].second);
  }

  Unknown unknown;
  // Mutable because the whole descent is const; it gathers the faults of one FromJson call.
  mutable LeftOut leftOut;
};

}  // namespace

Value ToJson(const Shape& shape, const void* value, Secrets secrets) { return TreeMaker(secrets).Make(shape, value); }

// After a failure `to` keeps the fields that were filled before the fault.
std::expected<void, std::string> FromJson(const Shape& shape, void* to, const Value& json, Unknown unknown) {
  try {
    Filler(unknown).Fill(shape, to, json);
    return {};
  } catch (const Error& error) {
    return std::unexpected(error.what());
  }
}

std::expected<IDataObject, std::string> RowFromJson(const Type& type, const Value& json) {
  auto row = Any::Make(type);
  Shape shape{.form = Form::Record, .record = &type};
  if (auto read = FromJson(shape, row.EditForAll(), json, Unknown::Refused); !read)
    return std::unexpected(read.error());
  return IDataObject(row);
}

}  // namespace records

std::string PrintRecord(const records::Shape& shape, const void* value) {
  return WriteJson(records::ToJson(shape, value, records::Secrets::Masked));
}
