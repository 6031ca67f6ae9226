#pragma once

/// Counts something for as long as it lives: `Counted load(loadsUnderWay);`
class Counted {
 public:
  explicit Counted(int& count) : count(count) { ++count; }
  Counted(const Counted&) = delete;
  ~Counted() { --count; }

 private:
  int& count;
};
