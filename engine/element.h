#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/container.h"
#include "base/disposable.h"
#include "base/fields.h"
#include "base/geometry.h"
#include "base/kept.h"
#include "base/value.h"

class Component;
struct ElementBody;

/// A handle to one item on the screen, as its template made it. When the item is destroyed the handle equals none,
/// and calls on it do nothing. Places count upwards; offset, scale and rotation come on top of the place that the
/// template gave the item.
class Element {
 public:
  Element() = default;
  Element(std::nullptr_t) {}
  explicit Element(std::shared_ptr<ElementBody> body) : body(std::move(body)) {}

  explicit operator bool() const { return Alive() != nullptr; }
  friend bool operator==(const Element& a, const Element& b) { return a.Alive() == b.Alive(); }
  /// Tells this item from all others, for `Tween::KillOf` and its like.
  const void* Id() const { return Alive(); }

  std::string Name() const;
  void SetName(std::string_view name) const;

  Element Parent() const;
  std::vector<Element> Children() const;
  void SetParent(const Element& parent, bool keepPlaceOnScreen = false) const;
  /// In front of its siblings.
  void MoveLast() const;
  /// The first item below with this name, whatever file declares it.
  Element Find(std::string_view name) const;

  /// Active in itself, and in effect: with all its ancestors.
  bool IsActiveSelf() const;
  bool IsActive() const;
  void SetActive(bool active) const;

  double Opacity() const;
  void SetOpacity(double opacity) const;
  Vec2 Offset() const;
  void SetOffset(Vec2 offset) const;
  Vec2 Scale() const;
  void SetScale(Vec2 scale) const;
  /// Degrees about x, y and z.
  Vec3 Rotation() const;
  void SetRotation(Vec3 rotation) const;

  Vec2 Size() const;
  /// Where it stands on the canvas, counted from the canvas's lower left corner.
  Rect OnCanvas() const;

  /// The template's own properties, methods and signals.
  Value Get(std::string_view property) const;
  void Set(std::string_view property, const Value& value) const;
  Value Call(std::string_view method, const Value::List& arguments = {}) const;
  [[nodiscard]] Disposable On(std::string_view signal, std::function<void(const Value::List&)> tell) const;

  /// Components stand in the order in which they were added, and are found by class or interface.
  template <class T, class... Args>
  T& Add(Args&&... args) const;
  template <class T>
  T* Get() const;
  template <class T>
  std::vector<T*> GetAll() const;
  template <class T>
  T* GetBelow() const;
  template <class T>
  std::vector<T*> GetAllBelow() const;

  /// The handle equals none at once; the item itself goes at the end of the frame.
  void Destroy() const;

 private:
  friend struct ElementBody;
  ElementBody* Alive() const;
  const std::vector<std::shared_ptr<Component>>& Components() const;
  void AddComponent(std::shared_ptr<Component> component) const;
  void EachBelow(const std::function<bool(const Element&)>& visit) const;

  std::shared_ptr<ElementBody> body;
};

/// A service that a component names as its member: `Use<IAudioManager> audio;`. It is there from the component's
/// creation step on.
class UseSlot {
 public:
  UseSlot(const UseSlot&) = delete;
  virtual void Fill(Scope& scope) = 0;

 protected:
  UseSlot() {
    if (collecting) collecting->push_back(this);
  }
  ~UseSlot() = default;

 private:
  friend class Component;
  static inline thread_local std::vector<UseSlot*>* collecting = nullptr;
};

template <class T>
class Use final : UseSlot {
 public:
  T* operator->() const { return service; }
  T& operator*() const { return *service; }
  explicit operator bool() const { return service; }

 private:
  void Fill(Scope& scope) override;
  T* service{};
};

/// Code that belongs to an item. The steps come in this order: `OnMade` when the item has been made, active or not;
/// `OnShown` and `OnHidden` inside the call that shows or hides it or one of its ancestors; `OnStart` in the first
/// frame in which it is shown; `OnDestroyed` in any case.
class Component : public Kept {
 public:
  Component() { UseSlot::collecting = &uses; }
  virtual ~Component() = default;
  const Element& Owner() const { return owner; }
  /// Hands the services that it names by `Use` to this component.
  void Inject(Scope& scope) {
    for (auto* use : uses) use->Fill(scope);
  }

  virtual void OnMade() {}
  virtual void OnStart() {}
  virtual void OnShown() {}
  virtual void OnHidden() {}
  virtual void OnDestroyed() {}

 private:
  friend class Element;
  Element owner;
  std::vector<UseSlot*> uses;
};

template <class T>
void Use<T>::Fill(Scope& scope) {
  service = &scope.Get<T>();
}

template <class T, class... Args>
T& Element::Add(Args&&... args) const {
  auto component = MakeKept<T>(std::forward<Args>(args)...);
  component->owner = *this;
  AddComponent(component);
  return *component;
}

template <class T>
std::vector<T*> Element::GetAll() const {
  std::vector<T*> found;
  for (auto& component : Components()) {
    if (auto* as = dynamic_cast<T*>(component.get())) found.push_back(as);
  }
  return found;
}

template <class T>
T* Element::Get() const {
  for (auto& component : Components()) {
    if (auto* as = dynamic_cast<T*>(component.get())) return as;
  }
  return nullptr;
}

template <class T>
T* Element::GetBelow() const {
  T* found = nullptr;
  EachBelow([&](const Element& element) { return (found = element.Get<T>()) == nullptr; });
  return found;
}

template <class T>
std::vector<T*> Element::GetAllBelow() const {
  std::vector<T*> found;
  EachBelow([&](const Element& element) {
    for (auto* one : element.GetAll<T>()) found.push_back(one);
    return true;
  });
  return found;
}
