#pragma once

#include <string>

#include "base/task.h"

class IGameNavigator;
class IMemoryDB;
enum class PurchaseFailedReason;
struct OwedPurchase;
namespace Platform {
struct StrandedPayment;
}

/// Tells the player why nothing was bought, and ends when they have read it.
Task<> OpenPurchaseFailedWindow(IGameNavigator& navigator, PurchaseFailedReason reason);

/// What was bought has come. Passes that bring nothing at once are told by their names.
Task<> OpenOwedPurchaseWindow(IGameNavigator& navigator, OwedPurchase purchase);

/// Where the money is that was paid for something that can't come here.
Task<> OpenStrandedPaymentWindow(IGameNavigator& navigator, const IMemoryDB& db, Platform::StrandedPayment payment);
