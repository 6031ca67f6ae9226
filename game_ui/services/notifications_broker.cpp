#include "game_ui/services/notifications_broker.h"

#include <algorithm>
#include <array>

#include "api/records/notification.h"
#include "api/records/shop.h"
#include "api/records/type.h"
#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"

namespace {

/// What was announced by one answer is shown in this order, then all other kinds, and new features last.
int OrderOf(const INotificationContent& notification) {
  constexpr std::array first{&ActivatedSubscription::record,
                             &ReceiveEpisodeReward::record,
                             &ReceiveMiningReward::record,
                             &VipRankUp::record,
                             &PlayerRankUp::record,
                             &MiningLevelUp::record,
                             &TalkCreate::record,
                             &FlashInformation::record};
  auto place = std::ranges::find(first, &notification.RecordType()) - first.begin();
  return static_cast<int>(place) + (notification.As<UnlockFunctionOpen>() ? 1 : 0);
}

}  // namespace

GameNotificationsMessageBroker::GameNotificationsMessageBroker(IApiClient& api, INotificationPresenter& presenter)
    : api(api), presenter(presenter) {
  SubscribeNotification();
}

void GameNotificationsMessageBroker::Dispose() {
  enabled = false;
  source.Dispose();
  ForgetAll();
}

void GameNotificationsMessageBroker::SubscribeNotification() {
  source.Dispose();
  api.OnNotificated.Subscribe(source, [this](const std::vector<INotificationContent>& told) { Publish(told); });
}

void GameNotificationsMessageBroker::ForgetAll() {
  for (auto& news : std::exchange(queue, {})) news.Told.Fail(std::make_exception_ptr(Cancelled{}));
  tasks.StopAll();
}

void GameNotificationsMessageBroker::TurnOn() {
  enabled = true;
  ProcessIfEnabled();
}

void GameNotificationsMessageBroker::Publish(std::vector<INotificationContent> notifications) {
  std::erase_if(notifications, [](auto& notification) { return !notification; });
  std::ranges::stable_sort(notifications, {}, &OrderOf);
  for (auto& notification : notifications) queue.push_back({.Notification = std::move(notification)});
  ProcessIfEnabled();
}

Task<> GameNotificationsMessageBroker::Tell(NewsWindow news) {
  auto isReport = [](auto& waiting) { return !waiting.Window; };
  auto told = queue.insert(std::ranges::find_if(queue, isReport), {nullptr, std::move(news)})->Told;
  ProcessIfEnabled();
  co_await told;
}

std::vector<std::string_view> GameNotificationsMessageBroker::PendingNotifications() const {
  std::vector<std::string_view> kinds;
  for (auto& waiting : queue) {
    auto kind = waiting.Window ? "Window" : waiting.Notification.RecordType().name;
    if (!std::ranges::count(kinds, kind)) kinds.push_back(kind);
  }
  return kinds;
}

void GameNotificationsMessageBroker::ProcessIfEnabled() {
  if (enabled && !isProcessing && !queue.empty()) tasks.Start(Process());
}

Task<> GameNotificationsMessageBroker::Process() {
  isProcessing = true;
  AtEnd end([this] { isProcessing = false; });
  while (true) {
    co_await NextFrame();  // whoever has asked the server may hold it back, and shows first what they have asked for
    if (!enabled || queue.empty()) break;
    auto next = std::move(queue.front());
    queue.pop_front();
    SamePlayer isTheirs;
    try {
      if (next.Window) co_await presenter.Present(std::move(next.Window), *this);
      else co_await presenter.Present(std::move(next.Notification), *this);
    } catch (...) {
      Log::Exception(std::current_exception(), "a notification could not be shown");
    }
    if (isTheirs) next.Told.Complete();
    else next.Told.Fail(std::make_exception_ptr(Cancelled{}));
  }
}
