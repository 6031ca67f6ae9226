#pragma once

#include <deque>
#include <vector>

#include "api/connection/api_client.h"
#include "base/kept.h"
#include "base/same.h"

class IGameNotificationsMessageBroker;

/// Shows one notification, and ends when the player has seen it. Where it leads elsewhere, it holds back the others.
class INotificationPresenter {
 public:
  virtual ~INotificationPresenter() = default;
  virtual Task<> Present(INotificationContent notification, IGameNotificationsMessageBroker& broker) = 0;
};

/// What the server reports on its own waits here and is shown one at a time while the broker is on, to the player whom it
/// concerns. A screen that shows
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
  /// Something waits, or is being shown.
  virtual bool HasPending() const = 0;
  /// The kinds of those that wait, for developers.
  virtual std::vector<std::string_view> PendingNotifications() const = 0;

  /// Off until the end of a scope, and on again on every way out of it. Where a screen that holds it back leads to
  /// another one that does, the last one to end turns it on.
  class Paused {
   public:
    explicit Paused(IGameNotificationsMessageBroker& broker) : broker(&broker) {
      ++broker.pauses;
      broker.TurnOff();
    }
    Paused(Paused&& other) noexcept : broker(std::exchange(other.broker, nullptr)), isInGame(other.isInGame) {}
    ~Paused() {
      if (broker && isInGame && --broker->pauses == 0) broker->TurnOn();
    }

   private:
    IGameNotificationsMessageBroker* broker;
    SameGame isInGame;  // an answer may come when the player is back at the title, where nothing is turned on
  };
  [[nodiscard]] Paused Pause() { return Paused(*this); }

 private:
  int pauses = 0;
  CompositeDisposable leaving = SameGame::WhenOver([this] {
    pauses = 0;
    TurnOff();  // home turns it on again
  });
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
  bool HasPending() const override { return !queue.empty() || isProcessing; }
  std::vector<std::string_view> PendingNotifications() const override;

 private:
  void ForgetAll();
  void ProcessIfEnabled();
  Task<> Process();

  IApiClient& api;
  INotificationPresenter& presenter;
  std::deque<INotificationContent> queue;
  bool enabled = false, isProcessing = false;
  CompositeDisposable source, forgetting = SamePlayer::WhenOver([this] { ForgetAll(); });
  TaskOwner tasks;
};
