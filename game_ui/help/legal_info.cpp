#include "game_ui/help/legal_info.h"

#include "assets/text_videos.h"
#include "base/json.h"
#include "engine/templates.h"
#include "ui_framework/views.h"

namespace {

struct CommerceAndPaymentLawInfoWindowArgs {
  static constexpr auto Window = "GameUi/CommerceAndPaymentLawInfoWindow";
};

struct LegalInfoWindowController : Controller<> {
  Property<int> Current;
  Property<std::string> Title, Text;
  FIELDS(Current, Title, Text)

  Task<> Show() {
    auto policies = texts.LoadUserAgreementsJsonData();
    license = (co_await texts.LoadLicenseData()).value_or("");
    auto file = co_await std::move(policies);
    agreement = file ? ReadJson(*file).value_or(Value()) : Value();  // a page without a text is empty
    Pick(0);
  }
  void Pick(int page) {
    constexpr const char* Titles[] = {"利用規約", "権利表記", "プライバシーポリシー"};
    Current = page;
    Title = Titles[page];
    Text = page == 1 ? license : agreement[page == 0 ? "TermsOfUse" : "PrivacyPolicy"].AsText();
  }
  void Leave() { Close(); }
  ACTIONS(Pick, Leave)

 private:
  ITextAssetProvider& texts = Given();
  std::string license;
  Value agreement;
};

struct CommerceAndPaymentLawInfoWindowController : Controller<> {
  void Leave() { Close(); }
  ACTIONS(Leave)
};

}  // namespace

void RegisterLegal(Scope& root) {
  AddWindow<LegalInfoWindowController, LegalInfoWindowArgs>(root, "game_ui/help/LegalInfoWindow.qml");
  AddWindow<CommerceAndPaymentLawInfoWindowController, CommerceAndPaymentLawInfoWindowArgs>(
      root, "game_ui/help/CommerceAndPaymentLawInfoWindow.qml");
}

Task<> OpenCommerceAndPaymentLawInfoWindow(IGameNavigator& navigator, IGameNavigator::Flags flags) {
  return Open(navigator, CommerceAndPaymentLawInfoWindowArgs{}, flags);
}
