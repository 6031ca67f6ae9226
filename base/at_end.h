#pragma once

#include <utility>

/// Does something at the end of its block, on every way out: `AtEnd leave([&] { owner.Leave(); });`
template <class Work>
class AtEnd {
 public:
  explicit AtEnd(Work work) : work(std::move(work)) {}
  AtEnd(const AtEnd&) = delete;
  ~AtEnd() { work(); }

 private:
  Work work;
};
