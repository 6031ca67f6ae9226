#pragma once

#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct ActuatorMaster;

class IActuatorService {
 public:
  virtual ~IActuatorService() = default;
  virtual bool CanLevelUp(const ActuatorMaster& actuator, i32 currentLevel) const = 0;
};

class ActuatorService : public IActuatorService {
 public:
  using Exposes = Interfaces<IActuatorService>;
  bool CanLevelUp(const ActuatorMaster& actuator, i32 currentLevel) const override;

 private:
  IMemoryDB& db = Given();
};
