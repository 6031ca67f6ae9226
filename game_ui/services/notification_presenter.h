#pragma once

#include "game_ui/services/notifications_broker.h"

/// What the player sees of each kind of notification.
class NotificationPresenter : public Kept, public INotificationPresenter {
 public:
  using Exposes = Interfaces<INotificationPresenter>;
  Task<> Present(INotificationContent notification) override;
};
