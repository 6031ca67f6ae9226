#include "game_ui/services/notification_presenter.h"

Task<> NotificationPresenter::Present(INotificationContent) { co_return; }
