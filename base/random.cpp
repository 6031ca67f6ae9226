/*
 * Scales fractions from one replaceable source to whole or real ranges.
 */
#include "base/random.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace Random {
namespace {

double FromDevice() {
  static std::mt19937_64 engine{std::random_device{}()};
  return std::generate_canonical<double, 53>(engine);
}
std::function<double()> source = FromDevice;

}  // namespace

std::int64_t Whole(std::int64_t least, std::int64_t most) {
  double count = static_cast<double>(most - least) + 1;
  // A fraction of 0.99 over 1 to 6 gives 1 + floor(5.94) = 6. `min` catches a product that rounds
  // up to the count.
  return std::min(most, least + static_cast<std::int64_t>(std::floor(source() * count)));
}

double Real(double least, double most) { return least + source() * (most - least); }

void SetSource(std::function<double()> next) { source = next ? std::move(next) : FromDevice; }

}  // namespace Random
