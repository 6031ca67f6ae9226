#pragma once

#include <algorithm>
#include <vector>

#include "base/task.h"
#include "ui_framework/navigator.h"

// What a page has to tell on arrival leaves its list when it has been told. Who is led elsewhere before hears of it the
// next time.

/// Whoever has pressed something in its window has read it, also if that led elsewhere.
template <class Told>
Task<> UntilRead(Task<> window, Told told) {
  auto end = co_await EndOf(std::move(window));
  if (end != Telling::Unseen) told();
  if (end != Telling::Read) throw Cancelled{};
}
/// Shows one after another: `ShowEach(news.Draws, [&](auto& things) { return ShowRewards(things); })`. What is cut short
/// stays due.
template <class T, class Show>
Task<> ShowEach(std::vector<T>& due, Show show) {
  while (!due.empty()) {
    auto first = due.front();
    co_await UntilRead(show(first), [&] { std::erase(due, first); });
  }
}
/// Shows all that is due at once.
template <class T, class Show>
Task<> ShowTogether(std::vector<T>& due, Show show) {
  auto now = due;
  if (now.empty()) co_return;
  co_await UntilRead(
      show(now), [&] { std::erase_if(due, [&](auto& thing) { return std::ranges::find(now, thing) != now.end(); }); });
}
