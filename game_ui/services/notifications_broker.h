#pragma once

#include <deque>
#include <functional>
#include <vector>

#include "api/connection/api_client.h"
#include "base/kept.h"
#include "base/same.h"

class IGameNavigator;
class IGameNotificationsMessageBroker;

/// Opens a window that has something to tell, from wherever the player is by then.
using NewsWindow = std::function<Task<>(IGameNavigator& navigator)>;

/// Shows one notification, and ends when the player has seen it. Where it leads elsewhere, it holds back the others.
class INotificationPresenter {
 public:
  virtual ~INotificationPresenter() = default;
  virtual Task<> Present(INotificationContent notification, IGameNotificationsMessageBroker& broker) = 0;
  virtual Task<> Present(NewsWindow news, IGameNotificationsMessageBroker& broker) = 0;
};

/// What the server reports on its own, and what a page has to tell and can't show any more, waits here and is shown one at
/// a time while the broker is on: once, wherever the player stands, and also after the title, as long as it is the same
/// player. A screen that shows the outcome of its own calls first holds it back: `auto pause = notifications.Pause();`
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
  /// What the player has won comes before the server's reports of what that has brought about. Ends when the player has
  /// read it; whoever has handed it over may be gone by then.
  virtual Task<> Tell(NewsWindow news) = 0;
  /// Something waits, or is being shown.
  virtual bool HasPending() const = 0;
  /// What a page shows by itself comes after it.
  FrameWait AllTold(StopToken stop = {}) const {
    return Until([this] { return !HasPending(); }, std::move(stop));
  }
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
  Task<> Tell(NewsWindow news) override;
  bool HasPending() const override { return !queue.empty() || isProcessing; }
  std::vector<std::string_view> PendingNotifications() const override;

 private:
  void ForgetAll();
  void ProcessIfEnabled();
  Task<> Process();

  IApiClient& api;
  INotificationPresenter& presenter;
  /// One of the two.
  struct News {
    INotificationContent Notification;
    NewsWindow Window;
    OneShot<> Told;
  };
  std::deque<News> queue;
  bool enabled = false, isProcessing = false;
  CompositeDisposable source, forgetting = SamePlayer::WhenOver([this] { ForgetAll(); });
  TaskOwner tasks;
};
