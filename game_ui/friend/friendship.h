#pragma once

#include <string>
#include <vector>

#include "api/connection/api_client.h"
#include "base/container.h"

class IThrottledApiService;
class IToastComponent;

/// What players want of each other. The player is told what came of it; whoever shows friends asks for them anew.
class Friendship {
 public:
  using UserCodes = std::vector<std::string>;

  Task<> Request(std::string userCode);
  /// Takes back what the player has asked of others.
  Task<> Cancel(UserCodes userCodes);
  // What others have asked of the player.
  Task<> Accept(UserCodes userCodes);
  Task<> Reject(UserCodes userCodes);
  Task<> Remove(UserCodes userCodes);

 private:
  Task<opt<i32>> FriendsAmong(UserCodes userCodes);

  IApiClient& api = Given();
  IThrottledApiService& throttled = Given();
  IToastComponent& toast = Given();
};
