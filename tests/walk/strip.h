#pragma once

#include <memory>
#include <string>

#include "base/disposable.h"

/// What moves, as one picture: what the player sees from now on, ten times a second, in the order of reading.
class Strip {
 public:
  /// The picture is written at the end.
  explicit Strip(std::string path, double interval = 0.1);
  ~Strip();

 private:
  struct Sheet;
  std::unique_ptr<Sheet> sheet;
  CompositeDisposable taking;
};
