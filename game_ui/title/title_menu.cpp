/*
 * Builds the title's menu window, from which the player can change world, open settings and the
 * contact page, clear downloaded data or reach the platform's store pages. OpenTitleMenuWindow
 * hands the window a pointer to the title's own world property, so a choice made here is written
 * straight into the title and nothing is returned on closing. RegisterTitleMenu has to run on the
 * root scope before the window can be opened.
 */
#include "game_ui/title/title_menu.h"

#include "api/store/memory_db.h"
#include "assets/asset_bundles.h"
#include "engine/templates.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/web_page.h"
#include "game_ui/services/contact_service.h"
#include "game_ui/settings/settings.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

namespace {

struct MenuArgs {
  static constexpr auto Window = "GameUi/TitleMenuWindow";
  Property<WorldViewModel>* World{};  // of the title, which outlives this window
};

struct MenuWindowController : Controller<> {
  Property<std::string> WorldName;  // empty while there is none to choose from
  Property<bool> IsCashClearSupported, HasStorePages;
  FIELDS(WorldName, IsCashClearSupported, HasStorePages)

  bool Show(const MenuArgs& args) {
    // Without a world property nothing is set up and false is returned; the handlers below
    // dereference the pointer unchecked.
    if (!args.World) return false;
    world = args.World;
    WorldName = (*world)->Name;
    IsCashClearSupported = platform.IsCashClearSupported;
    // Decides whether the store handlers may be offered: they use Pages() without testing it for
    // null.
    HasStorePages = platform.Pages() != nullptr;
    return true;
  }
  // ChooseWorld gives back the world passed in when the player backs out, so the assignment is
  // harmless then. WorldName is a copy and must be renewed afterwards.
  Task<> OpenServerSelectionWindow() {
    *world = co_await ChooseWorld(navigator, memoryDB, **world);
    WorldName = (*world)->Name;
  }
  Task<> OpenSystemSettingWindow() { return ::OpenSystemSettingWindow(navigator); }
  void OpenContactPage() { OpenWebPage(toast, contact.GetUrl()); }
  Task<> OpenCacheModalWindow() {
    constexpr auto Question =
        "ダウンロード済みのゲームデータを削除します。\nよろしいですか？\n\n"
        "<size=26>※必要になったデータは、もう一度ダウンロードされます</size>";
    if (!co_await Ask(navigator, Question, {.Title = "キャッシュクリア"})) co_return;
    // Reached only after a yes; the bool result picks which toast tells the outcome.
    if (ClearBundleCache()) {
      toast.ThrowMessage("キャッシュをクリアしました");
    } else {
      toast.ThrowWarning("キャッシュをクリアできませんでした");
    }
  }
  void OpenAccountLinkageWindow() { toast.ThrowWarning(AlphaVersion::Master("アカウント連携")); }
  void OpenAccountDeletionWindow() { toast.ThrowWarning(AlphaVersion::Master("アカウント削除")); }
  void OpenVantorStore() { platform.Pages()->OpenVantorStore(); }
  void OpenVantorPointCharge() { platform.Pages()->OpenVantorPointCharge(); }
  void OpenVantorTerm() { platform.Pages()->OpenVantorTerm(); }
  void OpenVantorContact() { platform.Pages()->OpenVantorContact(); }
  void OpenVantorSubscription() { platform.Pages()->OpenVantorSubscription(); }
  void Leave() { Close(); }
  ACTIONS(OpenServerSelectionWindow, OpenSystemSettingWindow, OpenContactPage, OpenCacheModalWindow,
          OpenAccountLinkageWindow, OpenAccountDeletionWindow, OpenVantorStore, OpenVantorPointCharge, OpenVantorTerm,
          OpenVantorContact, OpenVantorSubscription, Leave)

 private:
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IMemoryDB& memoryDB = Given();
  IPlatform& platform = Given();
  IContactService& contact = Given();
  // Not owned, and null until Show has accepted its arguments.
  Property<WorldViewModel>* world{};
};

}  // namespace

void RegisterTitleMenu(Scope& root) {
  AddWindow<MenuWindowController, MenuArgs>(root, "game_ui/title/TitleMenuWindow.qml");
}

Task<> OpenTitleMenuWindow(IGameNavigator& navigator, Property<WorldViewModel>& world) {
  // Passes the address, not a copy, so the property must outlive the window.
  return Open(navigator, MenuArgs{&world});
}
