#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "base/task.h"

/// Does something with each item, in their order but with several at a time: most files are small, and on their way
/// the line is idle.
template <class Item>
Task<> SideBySide(std::vector<Item> items, std::function<Task<>(Item)> work) {
  constexpr int AtOnce = 6;
  auto next = items.begin();
  auto goOn = [&](this auto) -> Task<> {
    while (next != items.end()) co_await work(std::move(*next++));
  };
  std::vector<Task<>> running;
  for (int i = 0; i < AtOnce; ++i) running.push_back(goOn());
  co_await WhenAll(std::move(running));
}
