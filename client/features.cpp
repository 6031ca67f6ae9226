/*
 * Fills the root scope with the client's features by handing the same scope to one registration
 * function after another. Game's constructor calls this before it makes the layers and the views
 * that stay, so the registrations are in place by the time components are injected.
 */
#include "client/features.h"

#include "game_ui/costume/costume.h"
#include "game_ui/currency/currency.h"
#include "game_ui/download/download.h"
#include "game_ui/guide/guide.h"
#include "game_ui/header/header.h"
#include "game_ui/help/help.h"
#include "game_ui/help/legal.h"
#include "game_ui/home/home.h"
#include "game_ui/icons/icons.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/kit.h"
#include "game_ui/level_up/level_up.h"
#include "game_ui/maintenance/maintenance.h"
#include "game_ui/profile_name/profile_name.h"
#include "game_ui/reward/reward.h"
#include "game_ui/samples/samples.h"
#include "game_ui/services/services.h"
#include "game_ui/settings/settings.h"
#include "game_ui/sorting/sorting.h"
#include "game_ui/title/title.h"

// A new feature takes an include above and a call here. Nothing is returned or checked; what a
// call leaves behind is found in the scope alone.
void RegisterFeatures(Scope& root) {
  RegisterKit(root);
  RegisterGuide(root);
  RegisterHeader(root);
  RegisterHome(root);
  RegisterTitle(root);
  RegisterHelp(root);
  RegisterLegal(root);
  RegisterDownload(root);
  RegisterSettings(root);
  RegisterIcons(root);
  RegisterCurrency(root);
  RegisterReward(root);
  RegisterSamples(root);
  RegisterItemDetail(root);
  RegisterCostume(root);
  RegisterProfileName(root);
  RegisterLevelUp(root);
  RegisterMaintenance(root);
  RegisterSorting(root);
  RegisterServices(root);
}
