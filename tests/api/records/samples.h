#pragma once

#include <random>

#include "api/records/type.h"

/// Fills records of every type with values that lie at the borders of their wire forms.
class Samples {
 public:
  /// With `numbers`, only those stand in the records.
  explicit Samples(unsigned seed, std::vector<i64> numbers = {}) : random(seed), numbers(std::move(numbers)) {}

  records::Any Make(const records::Type& type);

 private:
  void Fill(const records::Type& type, void* at);
  void Fill(const records::Shape& shape, void* at);
  i64 Number();
  std::string Letters();
  std::size_t Below(std::size_t count) { return random() % count; }

  std::mt19937 random;
  std::vector<i64> numbers;
  int depth{};
};

/// The plain form of a value that may be compressed, as the packaged MessagePack library sees it.
std::string Plain(const std::string& bytes);
