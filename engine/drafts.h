#pragma once

#include <string>

/// Words that the player has written and not sent yet, each under a name of its own. They outlive the view in which they
/// were written and end with the player. Private messages are among them, so they reach neither the log nor the disk.
/// Templates say `Drafts.of("…")` and `Drafts.keep("…", text)`.
namespace Drafts {

/// Empty when there is none.
std::string Of(const std::string& name);
/// An empty text forgets it.
void Keep(const std::string& name, const std::string& words);

}  // namespace Drafts
