#pragma once

#include <memory>
#include <utility>

/// An object whose member coroutines keep it valid until they end, however early its owner lets go of it:
/// a handler may close the very window that it belongs to. Only `MakeKept` and the container make such objects.
class Kept {
 public:
  Kept(const Kept&) = delete;
  Kept& operator=(const Kept&) = delete;

  /// Keeps the memory of this object, and of all that shares its home, for as long as the result lives.
  std::shared_ptr<const void> Hold() const { return home.lock(); }

  /// While this lives, objects that are made belong to `home`.
  class Making {
   public:
    explicit Making(std::weak_ptr<const void> home) : before(std::exchange(current, std::move(home))) {}
    ~Making() { current = std::move(before); }

   private:
    std::weak_ptr<const void> before;
  };

 protected:
  Kept() : home(current) {}
  ~Kept() = default;

 private:
  std::weak_ptr<const void> home;
  static inline thread_local std::weak_ptr<const void> current;
};

/// Makes an object that is its own home.
template <class T, class... Args>
std::shared_ptr<T> MakeKept(Args&&... args) {
  struct Room {
    union {
      T object;
    };
    bool made = false;
    Room() {}
    ~Room() {
      if (made) object.~T();
    }
  };
  auto room = std::make_shared<Room>();
  Kept::Making making(room);
  new (&room->object) T(std::forward<Args>(args)...);
  room->made = true;
  return {room, &room->object};
}
