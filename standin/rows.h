#pragma once

#include <algorithm>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "api/records/notification.h"
#include "api/records/record.h"
#include "api/records/response.h"
#include "api/records/type.h"

/// The id that a link holds, for records whose ids are no links.
template <class T>
opt<i64> IdOf(const opt<ref<T>>& link) {
  return link ? opt<i64>(*link) : std::nullopt;
}

/// Rows by type and id.
class Rows {
 public:
  template <class T>
  std::vector<one<T>> All() const {
    std::vector<one<T>> all;
    if (auto table = tables.find(&T::record); table != tables.end()) {
      for (auto& [id, row] : table->second) all.push_back(row.template Hold<T>());
    }
    return all;
  }
  template <class T>
  one<T> Find(i64 id) const {
    auto table = tables.find(&T::record);
    if (table == tables.end()) return {};
    auto row = table->second.find(id);
    return row == table->second.end() ? one<T>() : row->second.template Hold<T>();
  }
  bool Has(const records::Type& type, i64 id) const {
    auto table = tables.find(&type);
    return table != tables.end() && table->second.contains(id);
  }
  /// The first row for which the condition holds.
  template <class T, class Condition>
  one<T> First(Condition condition) const {
    for (auto& row : All<T>()) {
      if (condition(*row)) return row;
    }
    return {};
  }

  /// Takes the place of an older row with the same id, which the answer tells.
  bool Put(i64 id, IDataObject row) { return tables[&row.RecordType()].insert_or_assign(id, std::move(row)).second; }
  template <class T>
  bool Put(T row) {
    auto id = row.Id;
    return Put(id, IDataObject(std::move(row)));
  }
  /// All rows that a client's store takes.
  list<IDataObject> Everything() const;

 protected:
  std::map<const records::Type*, std::map<i64, IDataObject>> tables;
};

/// The game's definitions: the same for everybody, read from data files that a person edits.
class GameWorld : public Rows {
 public:
  /// From all files of the folder (see WorldReader).
  static GameWorld Read(const std::string& folder);
};

/// What the server keeps of one player. Changes go out with the answer to the call that made them.
class Player : public Rows {
 public:
  /// Rows of which each player has one.
  template <class T>
  one<T> Only() {
    auto all = All<T>();
    return all.empty() ? Add(T{.Id = 1}) : all.front();
  }
  template <class T>
  one<T> Add(T row) {
    if (row.Id == 0) row.Id = nextId++;
    one<T> added(std::move(row));
    Put(added->Id, IDataObject(added));
    Changed(IDataObject(added));
    return added;
  }
  template <class T, class Change>
  void Edit(one<T> row, Change change) {
    change(row.Edit());
    Changed(IDataObject(row));
  }
  template <class T>
  void Remove(const one<T>& row) {
    deleted.push_back(DeletedDataObject{std::string(T::record.name), row->Id});
    std::erase_if(present, [&](auto& changed) { return changed == row; });
    tables[&T::record].erase(row->Id);
  }
  void Notify(INotificationContent content) { notifications.push_back(std::move(content)); }

  std::string ToJson() const;
  /// Adds the rows of a file that a person or `ToJson` has written.
  void FromJson(const std::string& text, const std::string& name, Instant now);

  // What the present answer carries. Rows that are only read stay out of it.
  list<IDataObject> present;
  list<one<DeletedDataObject>> deleted;
  list<INotificationContent> notifications;
  void ForgetChanges();

 private:
  void Changed(IDataObject row) {
    if (std::ranges::find(present, row) == present.end()) present.push_back(std::move(row));
  }
  i64 nextId = 1'000'001;
};
