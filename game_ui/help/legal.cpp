#include "game_ui/help/legal.h"

#include "assets/text_videos.h"
#include "base/json.h"
#include "engine/templates.h"

namespace {

struct LegalInfoWindowController : Controller<> {
  explicit LegalInfoWindowController(ITextAssetProvider& texts) : texts(texts) {}

  Property<int> Current;
  Property<std::string> Title, Text;
  FIELDS(Current, Title, Text)

  Task<bool> Show(std::shared_ptr<ViewArgs>) {
    auto policies = texts.LoadUserAgreementsJsonData();
    license = (co_await texts.LoadLicenseData()).value_or("");
    auto file = co_await policies;
    agreement = file ? ReadJson(*file).value_or(Value()) : Value();  // a page without a text is empty
    Pick(0);
    co_return true;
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
  ITextAssetProvider& texts;
  std::string license;
  Value agreement;
};

struct CommerceAndPaymentLawInfoWindowController : Controller<> {
  Task<bool> Show(std::shared_ptr<ViewArgs>) { co_return true; }
  void Leave() { Close(); }
  ACTIONS(Leave)
};

}  // namespace

void RegisterLegal(Scope& root) {
  root.Scoped<LegalInfoWindowController>();
  root.Scoped<CommerceAndPaymentLawInfoWindowController>();
  Templates::View<WindowComponent<LegalInfoWindowController>>("GameUi/LegalInfoWindow",
                                                              "game_ui/help/LegalInfoWindow.qml");
  Templates::View<WindowComponent<CommerceAndPaymentLawInfoWindowController>>(
      "GameUi/CommerceAndPaymentLawInfoWindow", "game_ui/help/CommerceAndPaymentLawInfoWindow.qml");
}

Task<> OpenLegalInfoWindow(IGameNavigator& navigator) { return navigator.OpenWindow("GameUi/LegalInfoWindow"); }
Task<> OpenCommerceAndPaymentLawInfoWindow(IGameNavigator& navigator, IGameNavigator::Flags flags) {
  return navigator.OpenWindow("GameUi/CommerceAndPaymentLawInfoWindow", nullptr, flags);
}
