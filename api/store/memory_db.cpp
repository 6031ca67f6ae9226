#include "api/store/memory_db.h"

#include <chrono>

#include <fmt/format.h>

#include "api/records/all.h"
#include "base/log.h"

IMemoryDB* IMemoryDB::Instance{};

/// One change of the store: each table that it touches follows once, at its end.
class IMemoryDB::Changes {
 public:
  explicit Changes(IMemoryDB& db) : db(db) {}

  void Delete(const DeletedDataObject& row) {
    auto* type = records::FindType(row.TypeName);
    auto* table = type ? db.FindTable(*type) : nullptr;
    if (table && table->Contains(row.Id)) Touch(*table).Remove(row.Id);
  }
  void Clear(store::Table& table) { Touch(table).Clear(); }
  /// Whoever holds one of the player's rows sees its new values, also when all of them come anew.
  void KeepPlayersRows(std::vector<IDataObject>& present) {
    for (auto& row : present) {
      if (!row || row.RecordType().member != records::Union::user) continue;
      auto* table = db.FindTable(row.RecordType());
      auto* held = table ? table->Find(store::IdOf(row)) : nullptr;
      if (!held || *held == row) continue;
      records::Any kept = *held;
      row.RecordType().replace(kept.EditForAll(), row.EditForAll());
      row = kept;
    }
  }
  void EndWith(std::vector<IDataObject> present) {
    constexpr std::size_t Ahead = 16;  // rows that the processor fetches from memory meanwhile
    store::Table* table{};
    for (std::size_t i = 0; i < present.size(); ++i) {
      if (i + Ahead < present.size()) __builtin_prefetch(present[i + Ahead].Address());
      auto& row = present[i];
      if (!row) continue;
      bool isLikeTheLast = table && &table->type == &row.RecordType();  // as most are in a package
      if (!isLikeTheLast && (table = db.FindTable(row.RecordType()))) Touch(*table);
      if (table) table->Put(std::move(row));
    }
    End(!present.empty());
  }

 private:
  void End(bool bringsRows) {
    for (auto* table : touched) {
      table->isTouched = false;
      table->Refresh();
    }
    auto passed = std::chrono::steady_clock::now() - start;
    Log::Info(fmt::format("MemoryDB Update: {}ms", std::chrono::floor<std::chrono::milliseconds>(passed).count()));
    if (bringsRows) db.OnUpdated();
  }

  store::Table& Touch(store::Table& table) {
    if (!std::exchange(table.isTouched, true)) touched.push_back(&table);
    return table;
  }

  IMemoryDB& db;
  std::vector<store::Table*> touched;
  std::chrono::steady_clock::time_point start = std::chrono::steady_clock::now();
};

IMemoryDB::IMemoryDB() {
  if (!Instance) Instance = this;
  for (auto* table : std::exchange(store::Table::made, {})) {
    auto key = static_cast<std::size_t>(table->RecordType().key);
    if (key >= tables.size()) tables.resize(key + 1);
    tables[key] = table;
  }
  records::FindRow = [](const records::Type& type, i64 id) -> const records::Any* {
    return Instance ? Instance->FindRow(type, id) : nullptr;
  };
}

IMemoryDB::~IMemoryDB() {
  if (Instance == this) Instance = nullptr;
}

store::Table* IMemoryDB::FindTable(const records::Type& type) const {
  auto key = static_cast<std::size_t>(type.key);
  return key < tables.size() && tables[key] && &tables[key]->RecordType() == &type ? tables[key] : nullptr;
}

const records::Any* IMemoryDB::FindRow(const records::Type& type, i64 id) const {
  auto* table = FindTable(type);
  return table ? table->Find(id) : nullptr;
}

void IMemoryDB::Update(std::vector<IDataObject> present, const std::vector<one<DeletedDataObject>>& deleted) {
  Changes changes(*this);
  for (auto& row : deleted) changes.Delete(*row);
  changes.EndWith(std::move(present));
}

void IMemoryDB::Replace(const std::vector<records::Union>& kinds, std::vector<IDataObject> present) {
  Changes changes(*this);
  if (std::ranges::count(kinds, records::Union::user)) changes.KeepPlayersRows(present);
  for (auto* table : tables) {
    if (table && std::ranges::count(kinds, table->RecordType().member)) changes.Clear(*table);
  }
  changes.EndWith(std::move(present));
}
