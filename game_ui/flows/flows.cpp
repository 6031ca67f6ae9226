#include "game_ui/flows/flows.h"

#include "game_ui/flows/notification_presenter.h"
#include "game_ui/flows/reward_service.h"

void RegisterFlows(Scope& root) {
  root.Single<NotificationPresenter>();
  root.Single<RewardService>();
}
