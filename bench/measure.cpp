/*
 * Runs the benchmarks of a program, keeps their figures by name and prints chosen ones beside a
 * budget or another figure. The reporter shows the usual table and fills its map while the
 * benchmarks run, so comparing has to wait until they are done. The two clocks at the end, for
 * work and for memory, stand alone and are called from inside the benchmarks.
 */
#include "bench/measure.h"

#include <cstdio>
#include <ctime>
#include <fstream>
#include <map>

#include <benchmark/benchmark.h>

namespace {

struct Reporter : benchmark::ConsoleReporter {
  Reporter() : ConsoleReporter(OO_None) {}

  std::map<std::string, double> Figures;

  void ReportRuns(const std::vector<Run>& runs) override {
    ConsoleReporter::ReportRuns(runs);
    for (auto& run : runs) {
      auto name = run.benchmark_name();
      if (run.error_occurred) continue;
      // The library sums seconds over all iterations: 0.5 s in 100 iterations become 5 ms. This
      // holds whatever unit a benchmark prints in.
      Figures[name] = 1000 * run.cpu_accumulated_time / static_cast<double>(run.iterations);
      for (auto& [counter, value] : run.counters) Figures[name + "/" + counter] = value;
    }
  }
};

}  // namespace

int Measure(int count, char** words, const std::vector<Comparison>& comparisons) {
  benchmark::Initialize(&count, words);
  Reporter reporter;
  benchmark::RunSpecifiedBenchmarks(&reporter);
  std::printf("\n%-48s %10s %10s %8s\n", "", "ours", "other", "ratio");
  for (auto& [name, against] : comparisons) {
    auto* budget = std::get_if<double>(&against);
    auto ours = reporter.Figures.find(name);
    auto other = budget ? reporter.Figures.end() : reporter.Figures.find(std::get<std::string>(against));
    bool isMeasured = ours != reporter.Figures.end() && (budget || other != reporter.Figures.end());
    if (!isMeasured) continue;  // the filter left one of them out
    auto bound = budget ? *budget : other->second;
    // With a budget of 4 ms and 2 ms measured the ratio is 2.0. Below 1 the bound is exceeded,
    // which is only printed and does not change the exit code.
    std::printf("%-48s %10.3f %10.3f %8.1f\n", name.c_str(), ours->second, bound, bound / ours->second);
  }
  return 0;
}

double Worked() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

double MemoryInUse(std::string_view line) {
  std::ifstream status("/proc/self/status");
  for (std::string word; status >> word;) {
    // The word must match with its colon. The number behind it is in kB of 1,024 bytes, and a line
    // that is not found gives 0.
    if (double kilobytes; word == line && status >> kilobytes) return 1024 * kilobytes;
  }
  return 0;
}
