#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "base/instant.h"

/// Reads MessagePack values one after the other. What does not fit throws an `Error` of the kind `Format`; a length
/// that the input announces is believed only as far as the input goes.
class MessagePackReader {
 public:
  struct Extension {
    int type{};
    std::string_view bytes;
  };

  explicit MessagePackReader(std::string_view bytes) : at(bytes.data()), end(at + bytes.size()) {}

  bool AtEnd() const { return at == end; }
  std::string_view Rest() const { return {at, end}; }

  bool IsNil() { return Peek() == 0xC0; }
  bool TakeNil() {
    bool nil = IsNil();
    at += nil;
    return nil;
  }
  bool IsList();
  /// The type of the extension that follows; none where something else does.
  std::optional<int> ExtensionType() const;

  /// The number of items that follow.
  std::uint32_t Array() {
    auto first = Peek();
    if (first < 0x90 || first >= 0xA0) return LongArray();
    ++at;
    return Fitting(first & 0x0F);
  }
  /// The number of pairs that follow.
  std::uint32_t Map();
  std::int64_t Whole() {
    auto first = Peek();
    if (first < 0x80) return ++at, first;
    return LongWhole();
  }
  std::int32_t Whole32() {
    auto number = Whole();
    if (number != static_cast<std::int32_t>(number)) TooLarge(number);
    return static_cast<std::int32_t>(number);
  }
  bool Flag();
  float Real();
  std::string_view Text() {
    auto first = Peek();
    if (first < 0xA0 || first >= 0xC0) return LongText();
    ++at;
    return Bytes(first & 0x1F);
  }
  std::string_view Binary();
  Instant Time();
  Extension Extended();
  /// Steps over one value, whatever it is, and returns its bytes.
  std::string_view Skip();

 private:
  std::uint8_t Peek() {
    if (at == end) Truncated();
    return static_cast<std::uint8_t>(*at);
  }
  std::string_view Bytes(std::uint64_t count) {
    if (count > static_cast<std::uint64_t>(end - at)) Truncated();
    at += count;
    return {at - count, count};
  }
  /// Each item takes a byte at least.
  std::uint32_t Fitting(std::uint32_t items) {
    if (items > static_cast<std::uint64_t>(end - at)) Truncated();
    return items;
  }
  std::int64_t LongWhole();
  std::string_view LongText();
  std::uint32_t LongArray();
  std::uint64_t Number(int bytes);
  template <class T>
  T Next();
  [[noreturn]] void Truncated();
  [[noreturn]] void TooLarge(std::int64_t number);
  [[noreturn]] void Unexpected(std::string_view wanted);

  const char* at;
  const char* end;
};

/// Writes MessagePack values one after the other, each in its shortest form.
class MessagePackWriter {
 public:
  void Nil() { Byte(0xC0); }
  void Array(std::size_t items);
  void Map(std::size_t pairs);
  void Whole(std::int64_t value);
  /// Always in five bytes.
  void FixedWhole32(std::int32_t value);
  void Flag(bool value) { Byte(value ? 0xC3 : 0xC2); }
  void Real(float value);
  void Text(std::string_view value);
  void Binary(std::string_view value);
  void Time(Instant value);
  void Extended(int type, std::string_view bytes);
  /// Values that are written already.
  void Raw(std::string_view values) { bytes += values; }

  const std::string& Bytes() const { return bytes; }
  std::string Take() { return std::move(bytes); }

 private:
  void Byte(int value) { bytes += static_cast<char>(value); }
  void Number(std::uint64_t value, int size);
  /// The size of what follows in 1, 2 or 4 bytes; `first` names the first of these forms.
  void SizedBy(int first, std::size_t size);

  std::string bytes;
};
