#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

/// Two figures of one run: a benchmark by its name, or a counter of it as "Name/counter", beside another one that does
/// the same in another way, or beside its budget. Times are milliseconds of work, whatever else the machine does.
struct Comparison {
  std::string Ours;
  std::variant<double, std::string> Other;
};

/// Runs the benchmarks of this program. Behind their table stands a line for each comparison: its name, ours, the
/// other, and how often ours fits into it.
int Measure(int count, char** words, const std::vector<Comparison>& comparisons);

/// The milliseconds that this thread has worked.
double Worked();

/// What this program holds in memory ("VmRSS:"), or has held at most ("VmHWM:"), in bytes.
double MemoryInUse(std::string_view line);
