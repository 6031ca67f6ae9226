#include "game_ui/services/connection_notices.h"

#include <fmt/format.h>

#include "api/connection/game_zone.h"
#include "app/emergency_modal.h"
#include "app/layout_manager.h"
#include "assets/asset_bundles.h"
#include "base/error.h"
#include "base/log.h"
#include "base/loop.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"
#include "platform/platform.h"
#include "ui_framework/navigator.h"

namespace {

/// Starts what a signal asks for, unless it is being done already. A failure leaves the way free for the next signal.
template <class Start>
auto OneAtATime(TaskOwner& tasks, Start start) {
  return [&tasks, start, running = std::make_shared<AnyTask>()](const auto& signal) {
    if (!running->IsDone()) return;
    auto task = start(signal);
    *running = task;
    tasks.Start(task);
  };
}

constexpr const char* NewVersion = "新しいバージョンがあります";
constexpr double SecondsBetweenReloads = 10;

}  // namespace

ConnectionNotices::ConnectionNotices(IConnectionManager& connection, IGameNavigator& navigator,
                                     IEmergencyModal& emergencyModal, IPlatform& platform,
                                     IAddressablesAssetProvider& assets, IUiLayoutManager& layout)
    : navigator(navigator), emergencyModal(emergencyModal), platform(platform), assets(assets) {
  connection.OnMaintenance.Subscribe(subscriptions,
                                     OneAtATime(tasks, [this](auto& told) { return ShowMaintenance(told); }));
  connection.OnNewVersionAvailable.Subscribe(subscriptions,
                                             OneAtATime(tasks, [this](auto&) { return ShowNewVersion(); }));
  connection.OnNewAssetsAvailable.Subscribe(subscriptions,
                                            OneAtATime(tasks, [this](auto&) { return ShowNewAssets(); }));
  connection.OnRetry.Subscribe(subscriptions, [this](const RetryViewModel& lost) {
    auto prompt = lost;
    prompt.AckSource.Complete();  // also while it waits behind another question
    retries.Push(prompt);
  });
  // What the player has agreed to in one window is often told in the next.
  connection.IsChanging.Changed().Subscribe(
      subscriptions, [&layout, until = std::shared_ptr<BackdropStays>()](bool isChanging) mutable {
        until = isChanging ? std::make_shared<BackdropStays>(layout.Overlay()) : nullptr;
      });
  connection.OnSlowRequestStateChanged.Changed().Subscribe(
      subscriptions, [&layout, sign = std::shared_ptr<const void>()](SlowRequestState state) mutable {
        sign = state == SlowRequestState::Slow ? layout.ShowLoading() : nullptr;
      });
  tasks.Start(AskToRetry());
}

void ConnectionNotices::Dispose() {
  subscriptions.Dispose();
  tasks.StopAll();
}

/// Screens and windows that come up meanwhile take the notice away, so it returns until the player has read it.
Task<> ConnectionNotices::Announce(std::string body, ModalFrameArgs frame) {
  frame.LocalizationTableTitleKey = "確認";
  auto notice = std::make_shared<TextModalWindowArgs>(std::move(body), std::move(frame));
  for (bool isRead = false; !isRead; co_await NextFrame()) {
    try {
      co_await OpenCustomTextModalWindow(navigator, notice,
                                         IGameNavigator::ForceSystemLayer | IGameNavigator::DoNotCloseExisting);
      isRead = true;
    } catch (const Cancelled&) {
    }
  }
}

Task<> ConnectionNotices::ShowMaintenance(MaintenanceViewModel maintenance) {
  std::string body = "<size=36>メンテナンス中です</size>";
  if (maintenance.Until) {
    auto until = GameDate::From(*maintenance.Until);
    body += fmt::format("\n<size=36>メンテナンス終了予定時刻\n{}時{:02}分</size>", until.Hour, until.Minute);
  }
  co_await Announce(std::move(body), {.OkButton = ModalFrameArgs::CustomButton{"OK"}});
  SameGame::End();
  co_await navigator.MoveToScene("Maintenance");
}

Task<> ConnectionNotices::ShowNewVersion() {
  co_await Announce(NewVersion, {.CancelButton = ModalFrameArgs::CustomButton{"閉じる"}});
  platform.NavigateNewVersion();
}

/// They are announced once, so they are asked for until they are there. Then the player is told, and led to them by way of
/// the start, so that nothing of the game goes on behind the title.
Task<> ConnectionNotices::ShowNewAssets() {
  while (!co_await HasReloaded()) co_await Delay(SecondsBetweenReloads, TimeKind::Unscaled);
  co_await Announce(NewVersion, {.CancelButton = ModalFrameArgs::CustomButton{"閉じる"}});
  co_await navigator.MoveToScene("Start");
}

Task<bool> ConnectionNotices::HasReloaded() {
  try {
    co_await assets.Reload();
    co_return true;
  } catch (const Error& failure) {
    Log::Warning(failure.what());
    co_return false;
  }
}

Task<> ConnectionNotices::AskToRetry() {
  while (true) {
    auto lost = co_await retries.Next();
    lost.RetrySource.Complete(
        co_await emergencyModal.Open(QuestionFrame("確認", "リトライ"), "通信中にエラーが発生しました"));
  }
}
