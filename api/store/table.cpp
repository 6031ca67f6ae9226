#include "api/store/table.h"

#include <bit>

#include "api/records/type.h"
#include "api/store/index.h"

namespace store {

i64 IdOf(const records::Any& row) { return *static_cast<const i64*>(row.Address()); }

void Places::Add(i64 id, std::uint32_t place) {
  if (2 * (count + 1) > slots.size()) Grow();
  auto at = Home(id);
  while (slots[at].place != None) at = Next(at);
  slots[at] = {id, place};
  ++count;
}

void Places::Remove(i64 id) {
  auto gap = Home(id);
  while (slots[gap].id != id || slots[gap].place == None) gap = Next(gap);
  // Whatever could not stand at its home because of the one that goes moves up.
  for (auto at = Next(gap); slots[at].place != None; at = Next(at)) {
    auto distance = [&](std::size_t from) { return (at - from) & (slots.size() - 1); };
    if (distance(Home(slots[at].id)) < distance(gap)) continue;
    slots[gap] = slots[at];
    gap = at;
  }
  slots[gap] = {};
  --count;
}

void Places::Clear() {
  slots.clear();
  count = 0;
}

void Places::Grow() {
  auto old = std::exchange(slots, std::vector<Slot>(std::max<std::size_t>(8, slots.size() * 2)));
  shift = 64 - std::countr_zero(slots.size());
  count = 0;
  for (auto& slot : old) {
    if (slot.place != None) Add(slot.id, slot.place);
  }
}

Table::Table(const records::Type& type) : type(type) { made.push_back(this); }
Table::~Table() = default;

void Table::Put(records::Any row) {
  auto place = places.Find(IdOf(row));
  if (place == Places::None) {
    place = static_cast<std::uint32_t>(rows->size());
    places.Add(IdOf(row), place);
    rows->push_back(std::move(row));
  } else if (auto& present = (*rows)[place]; present != row) {
    Note(place);
    type.replace(present.Edit(), row.Edit());
  }
  Note(place);
  if (changed) (*changed)(records::Any((*rows)[place]));
}

bool Table::Remove(i64 id) {
  auto place = places.Find(id);
  if (place == Places::None) return false;
  Note(place);
  (*rows)[place] = {};
  places.Remove(id);
  return true;
}

void Table::Clear() {
  rows = std::make_shared<std::vector<records::Any>>();
  places.Clear();
  for (auto* index : indexes) index->Clear();
}

void Table::Note(std::uint32_t place) {
  for (auto* index : indexes) index->Note(place);
}

void Table::Refresh() {
  UpdateCache();
  for (auto* index : indexes) index->Refresh();
  if (rows->size() > 2 * size() + 16) CloseGaps();
}

void Table::CloseGaps() {
  auto closed = std::make_shared<std::vector<records::Any>>();
  places.Clear();
  for (auto& row : *rows) {
    if (!row) continue;
    places.Add(IdOf(row), static_cast<std::uint32_t>(closed->size()));
    closed->push_back(row);
  }
  rows = std::move(closed);
}

Group Table::Naming(const records::Type& other, i64 id) const {
  auto& index = links[&other];
  if (!index) {
    std::vector<const records::Field*> naming;
    for (auto& field : type.fields) {
      if (field.shape && field.shape->form == records::Form::Whole64 && field.shape->record == &other) {
        naming.push_back(&field);
      }
    }
    index = std::make_unique<Index>(*this, std::move(naming));
  }
  return index->Find(id);
}

const Signal<records::Any>& Table::Changed() const {
  if (!changed) changed = std::make_unique<Signal<records::Any>>();
  return *changed;
}

}  // namespace store
