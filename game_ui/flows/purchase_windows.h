#pragma once

#include <string>

#include "base/task.h"

class IGameNavigator;
enum class PurchaseFailedReason;
struct OwedPurchase;

/// Tells the player why nothing was bought, and ends when they have read it.
Task<> OpenPurchaseFailedWindow(IGameNavigator& navigator, PurchaseFailedReason reason);

/// For passes that bring nothing at once.
Task<> OpenPassBoughtWindow(IGameNavigator& navigator, std::string name);

/// What was paid earlier has come by itself.
Task<> OpenOwedPurchaseWindow(IGameNavigator& navigator, OwedPurchase purchase);
