#pragma once

#include "base/container.h"

class IFunctionBlocker {
 public:
  enum class FeatureMaintenanceScopes {
    Gacha = 1,
    Shop = 2,
    Exchange = 3,
    Maze = 4,
    Simulation = 5,
    Tactics = 6,
    CircleBattle = 7,
    MgBattle = 8,
  };

  virtual ~IFunctionBlocker() = default;
  virtual bool IsUnderMaintenance(FeatureMaintenanceScopes scope) const = 0;
};

class IFunctionBlockerOnEntry {
 public:
  virtual ~IFunctionBlockerOnEntry() = default;
  /// A bit for each feature, the first for the gacha. What is not set is open again.
  virtual void UpdateFunctionMaintenanceFlags(int flags) = 0;
};

/// The features that the server has closed while the rest of the game stays open.
class FunctionBlocker : public IFunctionBlocker, public IFunctionBlockerOnEntry {
 public:
  using Exposes = Interfaces<IFunctionBlocker, IFunctionBlockerOnEntry>;

  bool IsUnderMaintenance(FeatureMaintenanceScopes scope) const override {
    return closed >> (static_cast<int>(scope) - 1) & 1;
  }
  void UpdateFunctionMaintenanceFlags(int flags) override { closed = static_cast<unsigned>(flags); }

 private:
  unsigned closed{};
};
