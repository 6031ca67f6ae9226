/*
 * Collects what subscriptions bring. If the answer is lost, changed receipt times show that the
 * request took effect, and the gains are worked out from the holdings.
 */
#include "game_ui/services/subscription_service.h"

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/item.h"
#include "api/records/shop.h"
#include "api/store/memory_db.h"
#include "game_ui/services/holdings.h"

Task<Result<list<one<ReceivedThing>>>> SubscriptionService::Receive() {
  auto last = [this] {
    std::map<i64, opt<Instant>> received;
    for (auto subscription : db.Subscriptions) received[subscription->Id] = subscription->LastReceivedAt;
    return received;
  };
  // Must be taken before the request, or there would be nothing to compare with.
  Holdings before(db);
  auto rewards = co_await lost.Send([this] { return api(PostApiSubscriptionUpdate); },
                                    [last, before = last()] { return last() != before; });
  if (IsLost(rewards)) co_return {.Data = before.Gains()};
  co_return rewards;
}
