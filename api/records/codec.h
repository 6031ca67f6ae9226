#pragma once

#include <expected>
#include <span>
#include <string>
#include <string_view>

#include "api/records/type.h"

// Records, and lists, texts, numbers and flags of their kinds, as requests, answers, files and hub messages carry them.

namespace records {

struct Target {
  const Shape& shape;
  void* at;
};

std::string Write(const Shape& shape, const void* value);
/// Reads values that stand one after the other, and looks at nothing behind them.
std::expected<void, std::string> Read(std::string_view bytes, std::span<const Target> to);

}  // namespace records

/// The bytes of one value, compressed where that is worth it.
template <class T>
std::string WriteMessagePack(const T& value) {
  return records::Write(records::ShapeOf<T>, &value);
}

/// The first value of `bytes`, or what is wrong with it. A record that may be missing is read as `one<Party>`.
template <class T>
std::expected<T, std::string> ReadMessagePack(std::string_view bytes) {
  T value{};
  records::Target to{records::ShapeOf<T>, &value};
  if (auto read = records::Read(bytes, {&to, 1}); !read) return std::unexpected(std::move(read.error()));
  return value;
}
