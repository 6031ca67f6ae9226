#include "base/kept.h"

thread_local std::weak_ptr<const void> Kept::current;

Kept::Kept() : home(current) {}
Kept::~Kept() = default;

Kept::Making::Making(std::weak_ptr<const void> home) : before(std::exchange(current, std::move(home))) {}
Kept::Making::~Making() { current = std::move(before); }

KeptRoom::KeptRoom(std::size_t size, std::size_t alignment)
    : Place(::operator new(size, std::align_val_t(alignment))), alignment(alignment) {}

KeptRoom::~KeptRoom() {
  if (Destroy) Destroy(Place);
  ::operator delete(Place, std::align_val_t(alignment));
}
