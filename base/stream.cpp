/*
 * Each subscription counts on its own, from 0 after the first delay and then once per period,
 * until disposed.
 */
#include "base/stream.h"

Stream<std::int64_t> Ticks(double first, double period) {
  return Stream<std::int64_t>([=](Stream<std::int64_t>::Observer tell) {
    // Takes parameters instead of captures: a coroutine's frame keeps its parameters, while
    // captures go with the lambda.
    auto count = [](double first, double period, Stream<std::int64_t>::Observer tell) -> Task<> {
      co_await Delay(first, TimeKind::Unscaled);
      for (std::int64_t i = 0;; ++i) {
        tell(i);
        co_await Delay(period, TimeKind::Unscaled);
      }
    };
    auto counting = std::make_shared<AnyTask>(count(first, period, std::move(tell)));
    return Disposable::Create([counting] { counting->Stop(); });
  });
}
