#pragma once

#include <exception>
#include <functional>
#include <string_view>

/// The client's log. The numbers are those of the stored configuration.
enum class LogLevel { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

namespace Log {

void Write(LogLevel level, std::string_view text);
inline void Info(std::string_view text) { Write(LogLevel::Log, text); }
inline void Warning(std::string_view text) { Write(LogLevel::Warning, text); }
inline void Error(std::string_view text) { Write(LogLevel::Error, text); }

/// Logs a failure, with the place where it was noticed. A cancellation is no failure and leaves no line.
void Exception(std::exception_ptr failure, std::string_view where);

/// Exceptions always pass. Below the exception level everything up to `level` does, in the order error, assert,
/// warning, log; at the exception level nothing else.
void SetFilter(LogLevel level);
bool Passes(LogLevel filter, LogLevel level);

using Sink = std::function<void(LogLevel, std::string_view)>;
/// Sends the lines that pass the filter elsewhere; an empty sink means standard error.
void SetSink(Sink sink);

}  // namespace Log
