/*
 * Registers `IconArgsFromThing` in the root scope through `Single`.
 */
#include "game_ui/icons/icons.h"

#include "api/store/memory_db.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/services/item_service.h"

void RegisterIcons(Scope& root) { root.Single<IconArgsFromThing>(); }
