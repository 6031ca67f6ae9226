/*
 * Finds, makes and takes down the objects of a scope. Register files an entry under each of its
 * types; Resolve looks it up, first here and then in the root, and calls Make when there is no
 * object yet. A constructor's own requests come back into Resolve, so what an object needs is
 * finished before it.
 */
#include "base/container.h"

#include <fmt/core.h>

#include "base/at_end.h"

Scope::Scope() = default;

// Newest first, because a newer object may refer to an older one.
Scope::Room::~Room() {
  while (!objects.empty()) objects.pop_back();
}

std::unique_ptr<Scope> Scope::MakeChild() {
  auto child = std::make_unique<Scope>();
  // A child's child also gets the topmost scope, so the search never takes more than two steps.
  child->root = root ? root : this;
  return child;
}

void* Scope::Resolve(TypeId type, std::string_view name, bool needed) {
  auto face = faces.find(type);
  if (face == faces.end()) {
    if (root) {
      face = root->faces.find(type);
      // Scoped entries of the root are made here, once for each child; others stay in the root and
      // are shared.
      if (face != root->faces.end() && face->second.entry->lifetime != Lifetime::Scoped) {
        return root->Resolve(type, name, needed);
      }
    }
    if (face == (root ? root->faces : faces).end()) {
      if (!needed) return nullptr;
      auto user = making.empty() ? "the program" : making.back();
      throw Error(Error::Kinds::Missing, fmt::format("{} needs {}, which nobody registered", user, name));
    }
  }

  auto& entry = *face->second.entry;
  auto& instance = entry.lifetime == Lifetime::Scoped ? scoped[&entry] : entry.instance;
  if (!instance) {
    // If A needs B and B needs A, A is found here again, and the error stops an endless recursion.
    for (auto user : making) {
      if (user == entry.name) {
        throw Error(Error::Kinds::InvalidOperation,
                    fmt::format("{} and {} need each other", entry.name, making.back()));
      }
    }
    making.push_back(entry.name);
    AtEnd forget([this] { making.pop_back(); });
    auto object = Make(entry);
    room->objects.push_back(object);
    (entry.lifetime == Lifetime::Scoped ? scoped[&entry] : entry.instance) = std::move(object);
  }
  auto& made = entry.lifetime == Lifetime::Scoped ? scoped[&entry] : entry.instance;
  return face->second.cast(made.get());
}

std::shared_ptr<void> Scope::Make(const Entry& entry) {
  Kept::Making making(room);
  // Lets Given find this scope during the constructor, and restores the outer one even if it
  // throws.
  AtEnd giveBack([before = std::exchange(current, this)] { current = before; });
  auto made = (this->*entry.make)();
  if (made.disposable) room->disposables.push_back(made.disposable);
  return {made.object, made.destroy};
}

Scope::Entry& Scope::Register(Entry entry, std::span<const Exposed> exposed) {
  // All faces share one entry, so each interface leads to the same object.
  auto shared = std::make_shared<Entry>(std::move(entry));
  for (auto& face : exposed) faces[face.type] = {shared, face.cast};
  return *shared;
}

void Scope::Release() {
  while (!room->disposables.empty()) {
    auto* last = room->disposables.back();
    room->disposables.pop_back();
    last->Dispose();
  }
  scoped.clear();
  faces.clear();
  room = std::make_shared<Room>();
}
