#pragma once

#include <cstddef>

#include "api/records/record.h"

namespace records {

/// Makes records that are likely to live equally long, as the rows of one answer do, in few pieces of memory. A piece
/// is freed with the last of its records.
class Arena {
 public:
  Arena() = default;
  Arena(const Arena&) = delete;
  Arena& operator=(const Arena&) = delete;
  ~Arena();

  Any Make(const Type& type);

 private:
  friend Any;
  struct Piece;
  static void Release(Piece* piece);

  Piece* piece{};
  char* free{};
  std::size_t left{};
  std::size_t used{};
};

}  // namespace records
