#include "game_ui/services/actuator_service.h"

#include "game_ui/services/price.h"

bool ActuatorService::CanLevelUp(const ActuatorMaster& actuator, i32 currentLevel) const {
  return CanPay(db, PriceOfActuatorLevelUp(db, actuator, currentLevel));
}
