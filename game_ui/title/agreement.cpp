/*
 * Asks the player to accept the terms of use and the privacy policy. The window starts with both
 * ticks off and closes with the version of the texts on Agree, or with nothing on Decline.
 */
#include "game_ui/title/agreement.h"

#include "engine/templates.h"
#include "ui_framework/views.h"

namespace {

struct AgreementArgs {
  static constexpr auto Window = "GameUi/AgreementWindow";
  using Result = opt<int>;
  UserAgreementTexts Texts;
};

struct AgreementWindowController : Controller<opt<int>> {
  Property<UserAgreementTexts> Texts;
  Property<bool> AgreeTermsOfService, AgreePersonalInformation;
  FIELDS(Texts, AgreeTermsOfService, AgreePersonalInformation)

  void Show(const AgreementArgs& args) {
    Texts = args.Texts;
    AgreeTermsOfService = false;
    AgreePersonalInformation = false;
  }
  void SwitchTermsOfService() { AgreeTermsOfService = !AgreeTermsOfService.Value(); }
  void SwitchPersonalInformation() { AgreePersonalInformation = !AgreePersonalInformation.Value(); }
  // The title stores this number and compares it with that of the current texts: an accepted 2 no
  // longer suffices once they say 3, and the window opens again.
  void Agree() { Close(Texts.Value().Version); }
  void Decline() { Close(std::nullopt); }
  ACTIONS(SwitchTermsOfService, SwitchPersonalInformation, Agree, Decline)
};

}  // namespace

void RegisterAgreement(Scope& root) {
  AddWindow<AgreementWindowController, AgreementArgs>(root, "game_ui/title/AgreementWindow.qml");
}

Task<opt<int>> OpenAgreementWindow(IGameNavigator& navigator, UserAgreementTexts texts) {
  return Open(navigator, AgreementArgs{std::move(texts)});
}
