#include "base/signal.h"

#include <algorithm>
#include <iterator>
#include <vector>

#include "base/at_end.h"
#include "base/log.h"

struct Observers::List {
  struct Observer {
    Tell tell;
    bool over = false;
  };
  std::vector<std::shared_ptr<Observer>> all;
  int telling = 0;  // an observer may tell the same signal again

  void LetGo() {
    if (telling > 0) return;
    std::vector<std::shared_ptr<Observer>> gone;  // what they hold may observe something when it goes
    std::ranges::copy_if(all, std::back_inserter(gone), &Observer::over);
    if (!gone.empty()) std::erase_if(all, [](auto& observer) { return observer->over; });
  }
};

Observers::Observers() : list(std::make_shared<List>()) {}

void Observers::TellAll(const void* what) const {
  auto now = list;  // an observer may end this signal's owner
  ++now->telling;
  for (std::size_t i = 0, count = now->all.size(); i < count; ++i) {
    auto observer = now->all[i];
    if (observer->over) continue;
    try {
      observer->tell(what);
    } catch (...) {
      Log::Exception(std::current_exception(), "an observer failed");
    }
  }
  --now->telling;
  now->LetGo();
}

Disposable Observers::Add(Tell tell) const {
  if (list->all.size() == list->all.capacity()) list->LetGo();  // those who left pile up where no signal comes
  auto added = std::make_shared<List::Observer>(std::move(tell));
  list->all.push_back(added);
  return Disposable::Create([added] { added->over = true; });
}

Task<> Observers::Next(StopToken stop) const {
  OneShot<> next;
  auto observer = Add([next](const void*) mutable { next.Complete(); });
  std::stop_callback stopping(std::move(stop), [&next] { next.Cancel(); });
  AtEnd leave([&] { observer.Dispose(); });
  co_await next;
}
