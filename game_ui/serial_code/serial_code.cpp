#include "game_ui/serial_code/serial_code.h"

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/account.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/notifications_broker.h"
#include "ui_framework/views.h"

std::string SerialCodeLockText(const IMemoryDB& db, Instant now) {
  auto status = db.SerialCodeStatuses.First();
  if (status->IsPermanentlyLocked) {
    return "再度5回入力を間違えたため、コード入力を制限します。\n制限解除の際は、サポートまでご連絡をお願いします。";
  }
  auto end = *status->LockedAt + std::chrono::days(1);
  if (!status->LockedAt || end <= now) return "";
  auto date = GameDate::From(end);
  return fmt::format(
      "5回連続で入力を間違えたため、\n以下の時間までコード入力が制限されます。\n\n{}/{:02}/{:02} {:02}:{:02}",
      date.Year, date.Month, date.Day, date.Hour, date.Minute);
}

Task<> TellSerialCodeLock(IGameNavigator& navigator, std::string lock) {
  return Tell(navigator, std::move(lock), "コード入力制限");
}

namespace {

class SerialCodeController : public ModalController<> {
 public:
  void Show() {
    Frame = QuestionFrame("コード入力", "決定");
    Code = std::string();
  }
  void Write(std::string code) { Code = std::move(code); }

  Task<> Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) co_return Close();
    if (Code->empty()) co_return toast.ThrowWarning("コードを入力してください");
    auto quiet = notifications.Pause();
    auto used = co_await api(PostApiSerialCodeUse, text(Code.Value()));
    if (auto lock = SerialCodeLockText(db, time.Now()); !lock.empty()) {
      auto& leads = navigator;  // stays when the window has closed
      Close();
      co_return TellSerialCodeLock(leads, std::move(lock)).Forget();
    }
    if (!HasFailed(toast, used)) co_await TellResult(**used);
  }

  Property<std::string> Code;
  FIELDS_OF(ModalController, Code)
  CHANGES(Write)

 private:
  Task<> TellResult(SerialCodeResult used) {
    using enum SerialCodeUseResultStatuses;
    auto isOver = {Success, LotteryWon, LotteryLost};
    if (std::ranges::find(isOver, used.Status) != isOver.end()) Code = std::string();
    switch (used.Status) {
      case Success: return rewards.NavigateReward({{.ReceivedThings = used.ReceivedThings}});
      case LotteryWon:
        return Tell(navigator,
                    "<size=50>抽選の結果、当選いたしました！</size>\n\nVantorアカウントのメッセージをご確認ください。",
                    "確認", "OK");
      case LotteryLost: return Tell(navigator, "抽選の結果、残念ながら落選となりました。", "確認", "OK");
      case AlreadyUsed: toast.ThrowWarning("一度使用されたコードのため、使用できません"); break;
      case Expired: toast.ThrowWarning("有効期限切れのコードのため、使用できません"); break;
      default: toast.ThrowWarning("入力したコードに誤りがあります"); break;
    }
    return {};
  }

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IRewardService& rewards = Given();
  IToastComponent& toast = Given();
};

}  // namespace

void RegisterSerialCode(Scope& root) {
  AddWindow<SerialCodeController, SerialCodeWindowArgs>(root, "game_ui/serial_code/SerialCodeWindow.qml");
}
