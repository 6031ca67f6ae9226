#pragma once

#include "api/store/lost_answers.h"

class IApiClient;
struct ReceivedThing;

/// What the player's subscriptions bring: something at once, and something every day. It is told also when the answer is
/// lost, which alone would have named it.
class SubscriptionService : public Kept {
 public:
  Task<Result<list<one<ReceivedThing>>>> Receive();

 private:
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  LostAnswers lost;
};
