/*
 * Makes and frees records whose type is known only at run time, each with a `Header` right before
 * it in memory. `New` and `NewAt` build both, and `Delete` takes them apart once the last `Any`
 * lets go. `Linked` asks `FindRow` for a row and falls back to `Empty`, so a reader gets a record
 * either way.
 */
#include "api/records/record.h"

#include <mutex>
#include <new>
#include <set>
#include <unordered_map>

#include <fmt/format.h>

#include "api/records/arena.h"
#include "api/records/type.h"
#include "base/log.h"

namespace records {

Any Any::Make(const Type& type) {
  Any made;
  // `New` already counts this owner, so `at` is set without `Keep`.
  made.at = New(type);
  return made;
}

void* Any::New(const Type& type) { return NewAt(::operator new(sizeof(Header) + type.size), type, 0); }

void* Any::NewAt(void* memory, const Type& type, std::uint32_t place) {
  auto* head = new (memory) Header{&type, 1, place};
  type.construct(head + 1);
  return head + 1;
}

void Any::Delete(void* at) {
  auto* head = static_cast<Header*>(at) - 1;
  head->type->destroy(at);
  if (head->place) {
    // `place` counts headers of 16 bytes: with 3, the piece starts 48 bytes before this header.
    Arena::Release(reinterpret_cast<Arena::Piece*>(head - head->place));
  } else {
    ::operator delete(head);
  }
}

const void* Empty(const Type& type) {
  if (auto* made = type.empty.load(std::memory_order_acquire)) return made;
  static std::mutex making;
  static std::unordered_map<const Type*, Any> all;
  std::scoped_lock lock(making);
  auto& record = all[&type];
  // A thread that waited for the lock finds the record made already; making it anew would free the
  // one that others point to.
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
