#include "api/records/arena.h"

#include <algorithm>
#include <atomic>
#include <new>

#include "api/records/type.h"

namespace records {

constexpr std::size_t SmallestPiece = 1 << 12, LargestPiece = 1 << 18;

/// The arena itself counts as one more record.
struct alignas(16) Arena::Piece {
  std::atomic<std::uint32_t> records{1};
};

Arena::~Arena() {
  if (piece) Release(piece);
}

void Arena::Release(Piece* piece) {
  if (piece->records.fetch_sub(1, std::memory_order_acq_rel) == 1) ::operator delete(piece);
}

/// Each piece is as large as all before it, so that a few records take little and many take few pieces.
Any Arena::Make(const Type& type) {
  auto size =
      sizeof(Any::Header) + (type.size + alignof(Any::Header) - 1) / alignof(Any::Header) * alignof(Any::Header);
  used += size;
  if (used < SmallestPiece) return Any::Make(type);
  if (size > left) {
    if (piece) Release(piece);
    left = std::clamp(used, sizeof(Piece) + size, LargestPiece);
    piece = new (::operator new(left)) Piece;
    free = reinterpret_cast<char*>(piece + 1);
    left -= sizeof(Piece);
  }
  Any record;
  auto place = static_cast<std::size_t>(free - reinterpret_cast<char*>(piece)) / sizeof(Any::Header);
  record.at = Any::NewAt(free, type, static_cast<std::uint32_t>(place));
  piece->records.fetch_add(1, std::memory_order_relaxed);
  free += size;
  left -= size;
  return record;
}

}  // namespace records
