#pragma once

#include <string>

#include "base/instant.h"
#include "ui_framework/open.h"

class IMemoryDB;

/// Takes a gift code and hands out what it is good for.
struct SerialCodeWindowArgs {
  static constexpr auto Window = "GameUi/SerialCodeWindow";
};

/// Whoever has guessed wrong too often must wait. Empty for all others.
std::string SerialCodeLockText(const IMemoryDB& db, Instant now);
Task<> TellSerialCodeLock(IGameNavigator& navigator, std::string lock);
