#pragma once

#include "base/task.h"

class IGameNavigator;
enum class PurchaseFailedReason;

/// Tells the player why nothing was bought, and ends when they have read it.
Task<> OpenPurchaseFailedWindow(IGameNavigator& navigator, PurchaseFailedReason reason);
