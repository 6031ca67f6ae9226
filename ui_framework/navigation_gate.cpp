#include <algorithm>

#include "base/loop.h"
#include "ui_framework/navigator.h"

Task<> NavigationGate::Drain() {
  if (buffer.empty()) co_return;
  auto now = std::exchange(buffer, {});
  try {
    co_await WhenAll(std::move(now));
  } catch (...) {
    // Its own navigation has failed with it, not the next one.
  }
}

struct NavigationGate::Place {
  explicit Place(NavigationGate& gate) : gate(gate) { gate.queue.push_back(number); }
  ~Place() { std::erase(gate.queue, number); }
  bool IsNext() const { return !gate.busy && gate.queue.front() == number; }

  NavigationGate& gate;
  const int number = gate.next++;
};

Task<NavigationGate::Turn> NavigationGate::Enter() {
  Place place(*this);
  SameGame isInGame;
  co_await Until([&] { return place.IsNext(); });
  if (!isInGame) throw Cancelled{};
  busy = true;
  Turn turn(*this);
  co_await Drain();
  co_return turn;
}

Task<NavigationGate::Turn> NavigationGate::EnterWithWindow() {
  constexpr double Patience = 1;
  Place place(*this);
  co_await Until([&] { return place.IsNext(); }, Patience);
  if (!place.IsNext()) co_return Turn();
  busy = true;
  co_return Turn(*this);
}
