/*
 * Registers the whole kit; only the text modals need the scope.
 */
#include "game_ui/kit/kit.h"

#include "game_ui/kit/kit_parts.h"

void RegisterKit(Scope& root) {
  RegisterAssetViews();
  RegisterTransitions();
  RegisterNotices();
  RegisterTextModals(root);
}
