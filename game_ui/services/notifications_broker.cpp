#include "game_ui/services/notifications_broker.h"

#include <algorithm>
#include <array>

#include "api/records/notification.h"
#include "base/log.h"

namespace {

/// What was announced by one answer is shown in this order; all other kinds come before the last.
int OrderOf(const INotificationContent& notification) {
  const std::array first{
      &ActivatedSubscription::record, &ReceiveEpisodeReward::record, &ReceiveMiningReward::record, &VipRankUp::record,
      &PlayerRankUp::record,          &MiningLevelUp::record,        &TalkCreate::record};
  if (!notification) return static_cast<int>(first.size());
  auto place = std::ranges::find(first, &notification.RecordType()) - first.begin();
  return static_cast<int>(place) + (notification.As<UnlockFunctionOpen>() ? 1 : 0);
}

}  // namespace

GameNotificationsMessageBroker::GameNotificationsMessageBroker(IApiClient& api, INotificationPresenter& presenter)
    : api(api), presenter(presenter) {
  SubscribeNotification();
}

void GameNotificationsMessageBroker::Dispose() {
  source.Dispose();
  tasks.StopAll();
}

void GameNotificationsMessageBroker::SubscribeNotification() {
  source.Dispose();
  api.OnNotificated.Subscribe(source, [this](const std::vector<INotificationContent>& told) { Publish(told); });
}

void GameNotificationsMessageBroker::TurnOn() {
  enabled = true;
  ProcessIfEnabled();
}

void GameNotificationsMessageBroker::Publish(std::vector<INotificationContent> notifications) {
  std::ranges::stable_sort(notifications, {}, &OrderOf);
  queue.insert(queue.end(), notifications.begin(), notifications.end());
  ProcessIfEnabled();
}

void GameNotificationsMessageBroker::ProcessIfEnabled() {
  if (enabled && !isProcessing && !queue.empty()) tasks.Start(Process());
}

Task<> GameNotificationsMessageBroker::Process() {
  isProcessing = true;
  while (enabled && !queue.empty()) {
    auto next = std::move(queue.front());
    queue.pop_front();
    try {
      co_await presenter.Present(std::move(next));
    } catch (...) {
      Log::Exception(std::current_exception(), "a notification could not be shown");
    }
  }
  isProcessing = false;
}
