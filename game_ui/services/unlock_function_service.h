#pragma once

#include "api/records/enumerations.h"

/// Which features the server has opened for the player.
class IUnlockFunctionService {
 public:
  virtual ~IUnlockFunctionService() = default;
  virtual bool CanAccess(UnlockFunctionTypes type) const = 0;
};
