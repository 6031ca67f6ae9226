#pragma once

#include <cstddef>
#include <memory>
#include <new>
#include <utility>

/// An object whose member coroutines keep it valid until they end, however early its owner lets go of it:
/// a handler may close the very window that it belongs to. Only `MakeKept` and the container make such objects.
class Kept {
 public:
  Kept(const Kept&) = delete;
  Kept& operator=(const Kept&) = delete;

  /// Keeps the memory of this object for as long as the result lives, and that of all others from the same scope.
  std::shared_ptr<const void> Hold() const { return home.lock(); }

  /// While this lives, objects that are made belong to `home`.
  class Making {
   public:
    explicit Making(std::weak_ptr<const void> home);
    ~Making();

   private:
    std::weak_ptr<const void> before;
  };

 protected:
  Kept();
  ~Kept();

 private:
  std::weak_ptr<const void> home;
  static thread_local std::weak_ptr<const void> current;
};

/// Memory for one object, which goes when nobody holds it any more.
struct KeptRoom {
  void* Place;
  void (*Destroy)(void* object) = nullptr;  // once there is an object

  KeptRoom(std::size_t size, std::size_t alignment);
  ~KeptRoom();

 private:
  std::size_t alignment;
};

/// Like `std::make_shared`, with less code for each type.
template <class T>
std::shared_ptr<T> Share(T value) {
  auto room = std::make_shared<KeptRoom>(sizeof(T), alignof(T));
  auto* object = new (room->Place) T(std::move(value));
  room->Destroy = [](void* object) { static_cast<T*>(object)->~T(); };
  return {std::move(room), object};
}

/// Makes an object outside any scope, with memory of its own.
template <class T, class... Args>
std::shared_ptr<T> MakeKept(Args&&... args) {
  auto room = std::make_shared<KeptRoom>(sizeof(T), alignof(T));
  Kept::Making making(room);
  auto* object = new (room->Place) T(std::forward<Args>(args)...);
  room->Destroy = [](void* object) { static_cast<T*>(object)->~T(); };
  return {std::move(room), object};
}
