#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

/// A plain tree of values: what view templates, JSON texts and the log have in common. Copies share their contents,
/// which never change. Reading is lenient: what is missing or of another kind reads as empty, zero or false.
class Value {
 public:
  using List = std::vector<Value>;
  using Object = std::vector<std::pair<std::string, Value>>;  // members keep their order

  Value() = default;
  Value(std::nullptr_t) {}
  template <std::same_as<bool> T>
  Value(T flag) : data(flag) {}
  template <std::integral T>
    requires(!std::same_as<T, bool>)
  Value(T number) : data(static_cast<std::int64_t>(number)) {}
  template <std::floating_point T>
  Value(T number) : data(static_cast<double>(number)) {}
  Value(std::string text) : data(std::make_shared<const std::string>(std::move(text))) {}
  template <std::convertible_to<std::string_view> T>
    requires(!std::same_as<T, std::string>)
  Value(const T& text) : Value(std::string(std::string_view(text))) {}
  Value(List items) : data(std::make_shared<const List>(std::move(items))) {}
  Value(Object members) : data(std::make_shared<const Object>(std::move(members))) {}

  bool IsNothing() const { return data.index() == 0; }
  bool IsBool() const { return data.index() == 1; }
  bool IsWhole() const { return data.index() == 2; }
  bool IsNumber() const { return data.index() == 2 || data.index() == 3; }
  bool IsText() const { return data.index() == 4; }
  bool IsList() const { return data.index() == 5; }
  bool IsObject() const { return data.index() == 6; }

  /// Also true for numbers other than 0 and for texts that are not empty.
  bool AsBool() const;
  /// Fractions are cut off; a number beyond the range becomes the nearest that fits.
  std::int64_t AsWhole() const;
  double AsNumber() const;
  const std::string& AsText() const;
  const List& Items() const;
  const Object& Members() const;

  /// A member by name, an item by place; nothing when there is none. The exact name goes before one that differs in the
  /// case of its letters.
  const Value& operator[](std::string_view name) const;
  const Value& operator[](std::size_t place) const;
  bool Has(std::string_view name) const;

  bool operator==(const Value& other) const;

 private:
  std::variant<std::monostate, bool, std::int64_t, double, std::shared_ptr<const std::string>,
               std::shared_ptr<const List>, std::shared_ptr<const Object>>
      data;
};
