#pragma once

#include <deque>
#include <vector>

#include "api/connection/api_client.h"
#include "base/kept.h"

class IGameNotificationsMessageBroker;

/// Shows one notification, and ends when the player has seen it. Where it leads elsewhere, it holds back the others.
class INotificationPresenter {
 public:
  virtual ~INotificationPresenter() = default;
  virtual Task<> Present(INotificationContent notification, IGameNotificationsMessageBroker& broker) = 0;
};

/// What the server reports on its own waits here and is shown one at a time while the broker is on. A screen that shows
/// the outcome of its own calls first holds it back: `auto pause = notifications.Pause();`
class IGameNotificationsMessageBroker {
 public:
  virtual ~IGameNotificationsMessageBroker() = default;
  virtual void TurnOn() = 0;
  /// What is on the screen stays until the player closes it.
  virtual void TurnOff() = 0;
  virtual bool Enabled() const = 0;
  /// A screen that handles some kinds itself takes them from the server's client and publishes the others here.
  virtual void DisposeNotification() = 0;
  virtual void SubscribeNotification() = 0;
  virtual void Publish(std::vector<INotificationContent> notifications) = 0;
  /// Drops what waits and what is being shown: another player may follow.
  virtual void ForgetAll() = 0;
  /// Something waits, or is being shown.
  virtual bool HasPending() const = 0;
  /// The kinds of those that wait, for developers.
  virtual std::vector<std::string_view> PendingNotifications() const = 0;

  /// Off until the end of a scope, and on again on every way out of it. Where a screen that holds it back leads to
  /// another one that does, the last one to end turns it on.
  class Paused {
   public:
    explicit Paused(IGameNotificationsMessageBroker& broker) : broker(&broker), player(broker.player) {
      ++broker.pauses;
      broker.TurnOff();
    }
    Paused(Paused&& other) noexcept : broker(std::exchange(other.broker, nullptr)), player(other.player) {}
    ~Paused() {
      if (broker && player == broker->player && --broker->pauses == 0) broker->TurnOn();
    }

   private:
    IGameNotificationsMessageBroker* broker;
    int player;
  };
  [[nodiscard]] Paused Pause() { return Paused(*this); }

 protected:
  /// An answer to the last player may still be on its way. What waits for it turns nothing on over the title.
  void ForgetPauses() {
    ++player;
    pauses = 0;
  }

 private:
  int pauses = 0, player = 0;
};

class GameNotificationsMessageBroker : public Kept, public IGameNotificationsMessageBroker, public IDisposable {
 public:
  using Exposes = Interfaces<IGameNotificationsMessageBroker>;
  GameNotificationsMessageBroker(IApiClient& api, INotificationPresenter& presenter);
  void Dispose() override;

  void TurnOn() override;
  void TurnOff() override { enabled = false; }
  bool Enabled() const override { return enabled; }
  void DisposeNotification() override { source.Dispose(); }
  void SubscribeNotification() override;
  void Publish(std::vector<INotificationContent> notifications) override;
  void ForgetAll() override;
  bool HasPending() const override { return !queue.empty() || isProcessing; }
  std::vector<std::string_view> PendingNotifications() const override;

 private:
  void ProcessIfEnabled();
  Task<> Process();

  IApiClient& api;
  INotificationPresenter& presenter;
  std::deque<INotificationContent> queue;
  bool enabled = false, isProcessing = false;
  CompositeDisposable source;
  TaskOwner tasks;
};
