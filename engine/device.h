#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/instant.h"

/// The machine that the game runs on.
namespace Device {

/// The device's clock. Tests set it; an unset instant brings the real one back.
Instant Now();
void SetNow(Instant now);

/// How long the device has been running, asleep or awake. Unlike the clock nobody can set it, but it follows `SetNow`.
Instant::Duration Elapsed();

/// What players tell when they ask for help: "Debian GNU/Linux 12 (bookworm)", "ThinkPad X1".
std::string OperatingSystem();
std::string Model();

/// One text for as long as the game's data stay on the device.
std::string UniqueIdentifier();
void CopyToClipboard(std::string_view text);
/// Shows a page in the player's browser. Only http and https addresses are opened; false for all others.
bool OpenPage(std::string_view address);
/// Takes the browser's place, for tests; an empty function brings it back.
void SetBrowser(std::function<bool(const std::string& address)> browser);

}  // namespace Device
