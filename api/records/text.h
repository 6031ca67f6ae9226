#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <string_view>

/// A text of the game: a name, a description, the id of an asset. It may be missing, which is not the same as empty but
/// reads like it. Records are full of short texts, so up to 15 bytes stand in place and it is as small as a view.
class text {
 public:
  text() = default;
  text(std::nullopt_t) { bytes[Mark] = Missing; }
  text(std::string_view from) { Copy(from); }
  text(const std::string& from) { Copy(from); }
  text(const char* from) { Copy(from); }
  text(const text& other) {
    if (other.bytes[Mark] == Apart) {
      Copy(other);
    } else {
      std::memcpy(bytes, other.bytes, sizeof bytes);
    }
  }
  text(text&& other) noexcept { Swap(other); }
  text& operator=(text other) noexcept {
    Swap(other);
    return *this;
  }
  ~text() {
    if (bytes[Mark] == Apart) delete[] Place();
  }

  operator std::string_view() const {
    if (bytes[Mark] == Apart) return {Place(), Length()};
    return {bytes, bytes[Mark] == Missing ? std::size_t{} : static_cast<std::size_t>(bytes[Mark])};
  }
  operator std::string() const { return std::string(std::string_view(*this)); }

  bool IsMissing() const { return bytes[Mark] == Missing; }
  bool empty() const { return size() == 0; }
  std::size_t size() const { return std::string_view(*this).size(); }

  template <std::convertible_to<std::string_view> T>
  friend bool operator==(const text& a, const T& b) {
    return std::string_view(a) == std::string_view(b);
  }
  template <std::convertible_to<std::string_view> T>
  friend auto operator<=>(const text& a, const T& b) {
    return std::string_view(a) <=> std::string_view(b);
  }
  template <std::convertible_to<std::string_view> T>
  friend std::string operator+(const text& a, const T& b) {
    return std::string(a) += std::string_view(b);
  }
  template <std::convertible_to<std::string_view> T>
    requires(!std::same_as<T, text>)
  friend std::string operator+(const T& a, const text& b) {
    return std::string(a) += std::string_view(b);
  }

 private:
  /// The last byte tells the length of a text in place, or one of these.
  static constexpr int Mark = 15;
  static constexpr char Apart = 16, Missing = 17;

  void Copy(std::string_view from) {
    if (from.size() <= Mark) {
      std::memcpy(bytes, from.data(), from.size());
      bytes[Mark] = static_cast<char>(from.size());
      return;
    }
    auto* place = new char[from.size()];
    std::memcpy(place, from.data(), from.size());
    auto length = static_cast<std::uint32_t>(from.size());
    std::memcpy(bytes, &place, sizeof place);
    std::memcpy(bytes + sizeof place, &length, sizeof length);
    bytes[Mark] = Apart;
  }
  char* Place() const {
    char* place;
    std::memcpy(&place, bytes, sizeof place);
    return place;
  }
  std::size_t Length() const {
    std::uint32_t length;
    std::memcpy(&length, bytes + sizeof(char*), sizeof length);
    return length;
  }
  void Swap(text& other) {
    char kept[sizeof bytes];
    std::memcpy(kept, bytes, sizeof bytes);
    std::memcpy(bytes, other.bytes, sizeof bytes);
    std::memcpy(other.bytes, kept, sizeof bytes);
  }

  alignas(8) char bytes[16]{};
};
