#include "base/log.h"

#include <cstdio>
#include <mutex>

#include <fmt/core.h>

#include "base/task.h"

namespace Log {
namespace {

constexpr std::string_view Names[] = {"error", "assert", "warning", "log", "exception"};

std::mutex guard;  // background work logs too
LogLevel filter = LogLevel::Log;
Sink sink;

}  // namespace

bool Passes(LogLevel filter, LogLevel level) {
  return level == LogLevel::Exception || (filter != LogLevel::Exception && level <= filter);
}

void Write(LogLevel level, std::string_view text) {
  std::lock_guard lock(guard);
  if (!Passes(filter, level)) return;
  if (sink) return sink(level, text);
  // Where nobody can read it, on a full disk, say, the game goes on.
  auto line = fmt::format("{}: {}\n", Names[static_cast<int>(level)], text);
  std::fwrite(line.data(), 1, line.size(), stderr);
}

void Exception(std::exception_ptr failure, std::string_view where) {
  try {
    std::rethrow_exception(failure);
  } catch (const Cancelled&) {
  } catch (const std::exception& e) {
    Write(LogLevel::Exception, fmt::format("{}: {}", where, e.what()));
  } catch (...) {
    Write(LogLevel::Exception, fmt::format("{}: unknown failure", where));
  }
}

void SetFilter(LogLevel level) {
  std::lock_guard lock(guard);
  filter = level;
}

void SetSink(Sink next) {
  std::lock_guard lock(guard);
  sink = std::move(next);
}

}  // namespace Log
