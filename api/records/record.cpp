#include "api/records/record.h"

#include <mutex>
#include <new>
#include <set>
#include <unordered_map>

#include <fmt/format.h>

#include "api/records/type.h"
#include "base/log.h"

namespace records {

Any Any::Make(const Type& type) {
  Any made;
  made.at = New(type);
  return made;
}

void* Any::New(const Type& type) {
  auto* head = new (::operator new(sizeof(Header) + type.size)) Header{&type, 1};
  type.construct(head + 1);
  return head + 1;
}

void Any::Delete(void* at) {
  auto* head = static_cast<Header*>(at) - 1;
  head->type->destroy(at);
  if (head->place) {
    Arena::Release(reinterpret_cast<Arena::Block*>(head - head->place));
  } else {
    ::operator delete(head);
  }
}

/// The arena itself counts as one more record.
struct alignas(16) Arena::Block {
  std::atomic<std::uint32_t> records{1};
};

void Arena::Release(Block* block) {
  if (block->records.fetch_sub(1, std::memory_order_acq_rel) == 1) ::operator delete(block);
}

void Arena::Leave() {
  if (block) Release(block);
}

Any Arena::Make(const Type& type) {
  constexpr std::size_t Few = 32, BlockSize = 1 << 18;
  if (++made < Few) return Any::Make(type);
  auto size = sizeof(Any::Header) + (type.size + 15) / 16 * 16;
  if (size > left) {
    Leave();
    block = new (::operator new(BlockSize)) Block;
    free = reinterpret_cast<char*>(block + 1);
    left = BlockSize - sizeof(Block);
  }
  auto place = static_cast<std::uint32_t>((free - reinterpret_cast<char*>(block)) / sizeof(Any::Header));
  auto* head = new (free) Any::Header{&type, 1, place};
  free += size;
  left -= size;
  block->records.fetch_add(1, std::memory_order_relaxed);
  type.construct(head + 1);
  Any record;
  record.at = head + 1;
  return record;
}

const void* Empty(const Type& type) {
  if (auto* made = type.empty.load(std::memory_order_acquire)) return made;
  static std::mutex making;
  static std::unordered_map<const Type*, Any> all;
  std::scoped_lock lock(making);
  auto& record = all[&type];
  if (!record) record = Any::Make(type);
  type.empty.store(record.Address(), std::memory_order_release);
  return record.Address();
}

const void* Linked(const Type& type, i64 id) {
  if (auto* row = FindRow(type, id)) return row->Address();
  static std::set<std::pair<const Type*, i64>> told;
  if (told.emplace(&type, id).second) Log::Warning(fmt::format("There is no {} {}", type.name, id));
  return Empty(type);
}

const Any* (*FindRow)(const Type& type, i64 id) = [](const Type&, i64) -> const Any* { return nullptr; };

}  // namespace records
