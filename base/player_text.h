#pragma once

#include <compare>
#include <string>
#include <utility>

/// Text that a player wrote: names, messages, comments. It never turns into a plain string by itself,
/// so that it reaches a label only through `Escaped()` and its "tags" are shown as they were typed.
class PlayerText {
 public:
  PlayerText() = default;
  explicit PlayerText(std::string written) : written(std::move(written)) {}

  const std::string& Raw() const { return written; }
  bool Empty() const { return written.empty(); }
  /// Whether nobody would see anything of it, as of spaces or emoji alone.
  bool IsBlank() const;

  /// The text for a place that reads tags: every "<" becomes a mark that the tag reader shows as "<".
  std::string Escaped() const;

  auto operator<=>(const PlayerText&) const = default;

 private:
  std::string written;
};

/// The mark for a "<" that is shown and never opens a tag (a noncharacter, so no real text holds it).
inline constexpr const char* ShownAngle = "\uFDD0";
