#pragma once

#include <string>
#include <string_view>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"
#include "ui_framework/navigator.h"

class IApiClient;
class IJumpHelper;
class IMemoryDB;
struct UnlockFunctionMaster;

/// A feature as its button shows it: plain once the player has seen that it is open, new before that, else locked.
struct UnlockFunctionState {
  one<UnlockFunctionMaster> Master;
  bool CanAccess = false;
  bool HasOpenViewed = false;
  bool HasPerformed = false;  // its guide
  std::string UnlockMessage;  // what opens it
};

struct JumpAccess {
  bool CanAccess = true;
  std::string UnlockMessage;
};

/// For those whom the service itself needs.
bool CanAccess(const IMemoryDB& db, UnlockFunctionTypes type);

/// Which features the server has opened for the player.
class IUnlockFunctionService {
 public:
  virtual ~IUnlockFunctionService() = default;
  virtual bool CanAccess(UnlockFunctionTypes type) const = 0;
  virtual JumpAccess CanAccess(JumpTypes type, opt<i64> targetValue = {}) const = 0;
  /// Only what the server has opened for this player, and not what is open to all.
  virtual bool CanAccessFunction(UnlockFunctionTypes type) const = 0;
  virtual std::string GetUnlockDescription(UnlockFunctionTypes type) const = 0;
  virtual UnlockFunctionState Retrieve(UnlockFunctionTypes type) const = 0;
  /// The feature whose guide belongs to this point of the game.
  virtual UnlockFunctionState RetrieveByPerformAt(std::string_view performAt) const = 0;

  /// Tells the server that the player has seen that the feature is open.
  virtual Task<> UnlockFunctionOpenViewed(UnlockFunctionTypes type) = 0;
  /// Explains the feature, and then does the same: for the first tap on its button.
  virtual Task<> OpenUnlockWindow(UnlockFunctionTypes type, IGameNavigator::Flags flags = IGameNavigator::None) = 0;
  /// Announces what has just been opened, and answers whether the player went there.
  virtual Task<bool> OpenUnlockFunctionWindow(i64 unlockFunctionMasterId, opt<JumpTypes> jumpFrom = {}) = 0;
};

class UnlockFunctionService : public Kept, public IUnlockFunctionService {
 public:
  using Exposes = Interfaces<IUnlockFunctionService>;
  UnlockFunctionService(IMemoryDB& db, IApiClient& api, IGameNavigator& navigator, IJumpHelper& jumpHelper)
      : db(db), api(api), navigator(navigator), jumpHelper(jumpHelper) {}

  bool CanAccess(UnlockFunctionTypes type) const override;
  JumpAccess CanAccess(JumpTypes type, opt<i64> targetValue) const override;
  bool CanAccessFunction(UnlockFunctionTypes type) const override;
  std::string GetUnlockDescription(UnlockFunctionTypes type) const override;
  UnlockFunctionState Retrieve(UnlockFunctionTypes type) const override;
  UnlockFunctionState RetrieveByPerformAt(std::string_view performAt) const override;
  Task<> UnlockFunctionOpenViewed(UnlockFunctionTypes type) override;
  Task<> OpenUnlockWindow(UnlockFunctionTypes type, IGameNavigator::Flags flags) override;
  Task<bool> OpenUnlockFunctionWindow(i64 unlockFunctionMasterId, opt<JumpTypes> jumpFrom) override;

 private:
  IMemoryDB& db;
  IApiClient& api;
  IGameNavigator& navigator;
  IJumpHelper& jumpHelper;
};
