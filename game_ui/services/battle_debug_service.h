#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/container.h"
#include "base/kept.h"
#include "base/signal.h"
#include "base/task.h"

class IApiClient;
class IErrorHandler;
class IPlatform;
struct BattleArguments;

/// Battles that developers copy as texts and play again.
class IBattleDebugService {
 public:
  using Battle = std::shared_ptr<BattleArguments>;

  virtual ~IBattleDebugService() = default;
  /// The one that is played, or that could not be started.
  Battle ActiveBattleArguments;
  Signal<> OnToggleBattleUi;

  virtual void CopyActiveArgumentsAsJsonToClipBoard() = 0;
  /// The text that the operations below take.
  virtual void CopyActiveArgumentsAsMessagePackObjectToClipBoard() = 0;
  /// The same battle once more; none if this is no battle.
  virtual Battle CreateClientReplayBattleArguments(std::string_view json) = 0;
  /// Fought anew by the server, from the same beginning.
  virtual Task<Battle> CreateServerReplayBattleArguments(std::string json) = 0;
};

class BattleDebugService : public Kept, public IBattleDebugService {
 public:
  using Exposes = Interfaces<IBattleDebugService>;
  void CopyActiveArgumentsAsJsonToClipBoard() override;
  void CopyActiveArgumentsAsMessagePackObjectToClipBoard() override;
  Battle CreateClientReplayBattleArguments(std::string_view json) override;
  Task<Battle> CreateServerReplayBattleArguments(std::string json) override;

 private:
  IPlatform& platform = Given();
  IApiClient& api = Given();
  IErrorHandler& errors = Given();
};
