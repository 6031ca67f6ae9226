#pragma once

#include <cstdint>
#include <functional>

/// Random numbers from closed ranges, in the order asked for. Tests replace the source.
namespace Random {

std::int64_t Whole(std::int64_t least, std::int64_t most);
double Real(double least, double most);
inline std::size_t Index(std::size_t count) { return count ? Whole(0, static_cast<std::int64_t>(count) - 1) : 0; }

/// A function that yields numbers from 0 up to, but not including, 1. An empty one brings the device's back.
void SetSource(std::function<double()> source);

}  // namespace Random
