#include "game_ui/services/module_service.h"

#include <algorithm>

#include "api/records/character.h"
#include "api/records/module.h"
#include "api/store/memory_db.h"
#include "game_ui/services/price.h"

namespace {

bool AnyModuleOf(const IMemoryDB& db, const Character& character, auto meets) {
  return std::ranges::any_of(db.Modules.Naming(ref<Character>(character.Id)),
                             [&](auto& module) { return meets(*module); });
}

}  // namespace

bool ModuleService::CanEnhanceModule(const Module& module) const { return CanPay(db, PriceOfModuleStep(db, module)); }

bool ModuleService::CanEnhanceModules(const Character& character) const {
  return AnyModuleOf(db, character, [&](auto& module) { return CanEnhanceModule(module); });
}

bool ModuleService::CanPossiblyEnhanceModules(const Character& character) const {
  return AnyModuleOf(db, character, [&](auto& module) { return PriceOfModuleStep(db, module).has_value(); });
}
