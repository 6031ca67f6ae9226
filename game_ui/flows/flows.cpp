/*
 * Puts the services behind these flows into the root scope, five of them as Single and
 * RewardService alone as Scoped.
 */
#include "game_ui/flows/flows.h"

#include "game_ui/flows/closed_features.h"
#include "game_ui/flows/gacha_service.h"
#include "game_ui/flows/jump_helper.h"
#include "game_ui/flows/notification_presenter.h"
#include "game_ui/flows/purchase_service.h"
#include "game_ui/flows/reward_service.h"

void RegisterFlows(Scope& root) {
  root.Single<ClosedFeatures>();
  root.Single<GachaService>();
  root.Single<JumpHelper>();
  root.Single<NotificationPresenter>();
  root.Single<PurchaseService>();
  root.Scoped<RewardService>();
}
