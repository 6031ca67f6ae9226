#pragma once

#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct Character;
struct Module;

class IModuleService {
 public:
  virtual ~IModuleService() = default;
  virtual bool CanEnhanceModule(const Module& module) const = 0;
  virtual bool CanEnhanceModules(const Character& character) const = 0;
  virtual bool CanPossiblyEnhanceModules(const Character& character) const = 0;
};

class ModuleService : public IModuleService {
 public:
  using Exposes = Interfaces<IModuleService>;
  explicit ModuleService(IMemoryDB& db) : db(db) {}
  bool CanEnhanceModule(const Module& module) const override;
  bool CanEnhanceModules(const Character& character) const override;
  bool CanPossiblyEnhanceModules(const Character& character) const override;

 private:
  IMemoryDB& db;
};
