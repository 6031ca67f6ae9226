#pragma once

#include "base/random.h"

namespace standin {

/// One of several, each as likely as `weigh` says. The weights need not add up to anything.
template <class List, class Weigh>
auto Drawn(const List& list, Weigh weigh) {
  double all = 0;
  for (auto& item : list) all += weigh(item);
  auto left = Random::Real(0, all);
  for (auto& item : list) {
    if ((left -= weigh(item)) <= 0) return item;
  }
  return list.back();
}

}  // namespace standin
