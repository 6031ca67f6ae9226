#include "game_ui/services/services.h"

#include "api/connection/adjusted_time.h"
#include "api/store/memory_db.h"
#include "base/container.h"
#include "game_ui/services/actuator_service.h"
#include "game_ui/services/auto_party_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/character_operating_system_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/currency_service.h"
#include "game_ui/services/gear_custom_value_service.h"
#include "game_ui/services/level_bonus_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/perk_service.h"
#include "game_ui/services/status_service.h"
#include "game_ui/services/type_equipment_service.h"
#include "game_ui/services/unlock_function_service.h"

void RegisterServices(Scope& root) {
  // Services that others need while they are made come first; the order of each group is that of the alphabet.
  root.Single<CurrencyService>();
  root.Single<LevelBonusService>();
  root.Single<LevelLinkService>();
  root.Single<MiningService>();
  root.Single<PartyBuffService>();
  root.Single<PerkService>();
  root.Single<StatusService>();
  root.Single<TypeEquipmentService>();

  root.Single<ActuatorService>();
  root.Single<AutoPartyService>();
  root.Single<CharacterLimitBreakService>();
  root.Single<CharacterOperatingSystemService>();
  root.Single<CharacterSkillService>();
  root.Single<GearCustomValueService>();
  root.Single<ModuleService>();
}
