#pragma once

#include <optional>
#include <string>

#include "base/fields.h"
#include "ui_framework/navigator.h"

/// What the player accepts before the first start. A higher version means newer texts.
struct UserAgreementTexts {
  std::string TermsOfUse, PrivacyPolicy;
  int Version = 0;
  FIELDS(TermsOfUse, PrivacyPolicy, Version)
};

/// The accepted version, or none.
Task<opt<int>> OpenAgreementWindow(IGameNavigator& navigator, UserAgreementTexts texts);

void RegisterAgreement(Scope& root);
