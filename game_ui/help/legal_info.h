#pragma once

#include "ui_framework/navigator.h"

/// Terms of use, licences and privacy policy.
struct LegalInfoWindowArgs {
  static constexpr auto Window = "GameUi/LegalInfoWindow";
};
/// What the law wants a shop to say.
Task<> OpenCommerceAndPaymentLawInfoWindow(IGameNavigator& navigator,
                                           IGameNavigator::Flags flags = IGameNavigator::None);

void RegisterLegal(Scope& root);
