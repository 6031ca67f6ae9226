#pragma once

#include "base/turns.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/notifications_broker.h"

class IAssetIdService;
class IEpisodeService;
class IGameNavigator;
class IGuideComponent;
class IMemoryDB;
class IMiningService;
class IMissionService;
class IStatusService;
class IUnlockFunctionService;
class SubscriptionService;
struct ActivatedSubscription;
struct AffectionLevelUp;
struct Character;
struct ReceivedThing;

/// What the player sees of each kind of notification.
class NotificationPresenter : public Kept, public INotificationPresenter {
 public:
  using Exposes = Interfaces<INotificationPresenter>;
  Task<> Present(INotificationContent notification, IGameNotificationsMessageBroker& broker) override;
  Task<> Present(NewsWindow news, IGameNotificationsMessageBroker& broker) override;

 private:
  Task<> TellOfAchievement(ToastArgs achievement);
  /// What the window closes with, once the player has read it. One that they have not when they get to another page comes
  /// to them there.
  template <class Show>
  std::invoke_result_t<Show> UntilSeen(Show show);

  Task<> ShowRewards(const list<one<ReceivedThing>>& things);
  Task<> ShowSubscription(const ActivatedSubscription& bought);
  Task<> TakeCall(i64 talkId);
  Task<> ShowAffection(const AffectionLevelUp& rise);
  Task<> ShowPosts(i64 snsTimelineMasterId);
  Task<> OfferEpisode(const Character& character, i64 episodeMasterId);

  IGameNotificationsMessageBroker* broker{};
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IGuideComponent& guide = Given();
  IAssetIdService& assetIds = Given();
  IEpisodeService& episodes = Given();
  IMiningService& mining = Given();
  IMissionService& missions = Given();
  IStatusService& statuses = Given();
  IUnlockFunctionService& unlockFunctions = Given();
  SubscriptionService& subscriptions = Given();
  Turns achievements;
};
