#include "api/store/table.h"

#include <bit>

#include "api/records/type.h"
#include "api/store/index.h"

namespace store {

void Places::Add(i64 id, std::uint32_t place) {
  Reserve(++count);
  auto at = Home(id);
  while (slots[at].place != None) at = Next(at);
  slots[at] = {id, place};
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

void Places::Reserve(std::size_t wanted) {
  if (2 * wanted <= slots.size()) return;
  auto old = std::exchange(slots, std::vector<Slot>(std::bit_ceil(std::max<std::size_t>(8, 2 * wanted))));
  shift = 64 - std::countr_zero(slots.size());
  for (auto& slot : old) {
    if (slot.place == None) continue;
    auto at = Home(slot.id);
    while (slots[at].place != None) at = Next(at);
    slots[at] = slot;
  }
}

Table::Table(const records::Type& type) : type(type) { made.push_back(this); }
Table::~Table() = default;

void Table::Change(records::Any&& row) {
  auto id = IdOf(row);
  auto place = id > highestId ? Places::None : PlaceOf(id);
  if (place == Places::None) {
    place = static_cast<std::uint32_t>(rows->size());
    rows->push_back(std::move(row));
    highestId = std::max(highestId, id);
    ++count;
  } else if (auto& present = (*rows)[place]; present != row) {
    Note(place);
    type.replace(present.EditForAll(), row.EditForAll());
  }
  Note(place);
  if (changed) (*changed)(records::Any((*rows)[place]));
}

void Table::PlaceNewRows() const {
  places.Reserve(rows->size());
  for (; placed < rows->size(); ++placed) {
    if (auto& row = (*rows)[placed]) places.Add(IdOf(row), placed);
  }
}

bool Table::Remove(i64 id) {
  auto place = PlaceOf(id);
  if (place == Places::None) return false;
  Note(place);
  (*rows)[place] = {};
  places.Remove(id);
  --count;
  return true;
}

void Table::Clear() {
  rows = std::make_shared<std::vector<records::Any>>();
  places = {};
  placed = 0;
  count = 0;
  highestId = NoId;
  isFollowed = changed != nullptr;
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
  std::ranges::copy_if(*rows, std::back_inserter(*closed), [](auto& row) { return bool(row); });
  rows = std::move(closed);
  places = {};
  placed = 0;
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
  isFollowed = true;
  if (!changed) changed = std::make_unique<Signal<records::Any>>();
  return *changed;
}

}  // namespace store
