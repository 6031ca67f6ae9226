#include "game_ui/title/agreement.h"

#include "engine/templates.h"

namespace {

struct AgreementArgs : ViewArgs {
  explicit AgreementArgs(UserAgreementTexts texts) : Texts(std::move(texts)) {}
  UserAgreementTexts Texts;
};

struct AgreementWindowController : Controller<std::optional<int>> {
  Property<UserAgreementTexts> Texts;
  Property<bool> AgreeTermsOfService, AgreePersonalInformation;
  FIELDS(Texts, AgreeTermsOfService, AgreePersonalInformation)

  Task<bool> Show(std::shared_ptr<AgreementArgs> args) {
    if (!args) co_return false;
    Texts = args->Texts;
    AgreeTermsOfService = false;
    AgreePersonalInformation = false;
    co_return true;
  }
  void SwitchTermsOfService() { AgreeTermsOfService = !AgreeTermsOfService.Value(); }
  void SwitchPersonalInformation() { AgreePersonalInformation = !AgreePersonalInformation.Value(); }
  void Agree() { Close(Texts.Value().Version); }
  void Decline() { Close(std::nullopt); }
  ACTIONS(SwitchTermsOfService, SwitchPersonalInformation, Agree, Decline)
};

}  // namespace

void RegisterAgreement(Scope& root) {
  root.Scoped<AgreementWindowController>();
  Templates::View<WindowComponent<AgreementWindowController, AgreementArgs>>("GameUi/AgreementWindow",
                                                                             "game_ui/title/AgreementWindow.qml");
}

Task<std::optional<int>> OpenAgreementWindow(IGameNavigator& navigator, UserAgreementTexts texts) {
  return navigator.OpenWindow<std::optional<int>>("GameUi/AgreementWindow",
                                                  std::make_shared<AgreementArgs>(std::move(texts)));
}
