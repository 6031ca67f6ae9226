/*
 * Asks for a player name in a modal window that closes only once the server has accepted one. Show
 * prefills the input, Edit follows the typing, and SubmitInput trims, checks and sends the text. A
 * refusal, whether local or from the server, leaves the window open for another try.
 */
#include "game_ui/profile_name/profile_name.h"

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "engine/templates.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/realtime_service.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

namespace {

std::optional<std::string> Refusal(const std::string& name) {
  if (PlayerText(name).IsBlank()) return RefusalOfBlank(PlayerText(name), "名前を入力してください");
  // A name of exactly MaxPlayerNameLength still passes; only a longer one is refused.
  if (LengthOf(name) > GameConst::MaxPlayerNameLength) return "名前の文字数制限を超えています";
  return std::nullopt;
}

struct PlayerNameInputWindowArgs {
  static constexpr auto Window = "GameUi/PlayerNameInputWindow";
};

class PlayerNameInputWindowController : public ModalController<> {
 public:
  void Show() {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "名前の入力",
                           .OkButton = ModalFrameArgs::CustomButton{"決定"},
                           .DisableCancelClose = true};
    auto& nickName = platform.NickName();
    // The platform's nickname comes first, and the name already in the store stands in where there
    // is none.
    InputText = nickName.empty() ? db.Users.First()->Name.Raw() : nickName;
    DefaultName.SetAndNotify(InputText.Value());
  }
  void Edit(std::string text) { InputText = std::move(text); }

  Task<> SubmitInput() {
    // The coroutine keeps its own copy, so typing during the request can't change the name that
    // was checked.
    std::string name(Trimmed(InputText.Value()));
    if (auto no = Refusal(name)) co_return toast.ThrowWarning(*no);
    auto changed = co_await api(PostApiAccountUserProfile, {.Name = PlayerText(name)});
    if (HasFailed(toast, changed, "不適切な用語が含まれています")) co_return;
    // Starts only after the server has taken the name, and isn't awaited, so the window closes
    // without waiting for it.
    realtime.UpdateProfileAsync().Forget();
    Close();
  }

  Property<std::string> DefaultName, InputText;
  FIELDS_OF(ModalController, DefaultName, InputText)
  ACTIONS_OF(ModalController, SubmitInput)
  CHANGES(Edit)

 private:
  IToastComponent& toast = Given();
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IPlatform& platform = Given();
  IRealtimeService& realtime = Given();
};

}  // namespace

void RegisterProfileName(Scope& root) {
  AddWindow<PlayerNameInputWindowController, PlayerNameInputWindowArgs>(
      root, "game_ui/profile_name/PlayerNameInputWindow.qml");
}

Task<> OpenPlayerNameInputWindow(IGameNavigator& navigator) { return Open(navigator, PlayerNameInputWindowArgs{}); }
