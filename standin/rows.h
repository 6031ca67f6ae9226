#pragma once

#include <algorithm>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "api/records/notification.h"
#include "api/records/record.h"
#include "api/records/response.h"
#include "api/records/type.h"
#include "base/fields.h"
#include "standin/maze_run.h"
#include "standin/refusal.h"

namespace standin {

/// The id that a link holds, for records whose ids are no links.
template <class T>
opt<i64> IdOf(const opt<ref<T>>& link) {
  return link ? opt<i64>(*link) : std::nullopt;
}

template <class T>
opt<ref<T>> LinkTo(opt<i64> id) {
  return id ? opt<ref<T>>(*id) : std::nullopt;
}

/// Rows by type and id.
class Rows {
 public:
  template <class T>
  std::vector<one<T>> All() const {
    return Where<T>([](auto&) { return true; });
  }
  template <class T, class Condition>
  std::vector<one<T>> Where(Condition condition) const {
    std::vector<one<T>> found;
    for (auto& [id, row] : TableOf(T::record)) {
      if (condition(*row.template As<T>())) found.push_back(row.template Hold<T>());
    }
    return found;
  }
  /// The first row for which the condition holds; none reads as an empty record.
  template <class T, class Condition>
  one<T> First(Condition condition) const {
    for (auto& [id, row] : TableOf(T::record)) {
      if (condition(*row.template As<T>())) return row.template Hold<T>();
    }
    return {};
  }
  template <class T>
  one<T> Find(i64 id) const {
    auto& table = TableOf(T::record);
    auto row = table.find(id);
    return row == table.end() ? one<T>() : row->second.template Hold<T>();
  }
  bool Has(const records::Type& type, i64 id) const { return TableOf(type).contains(id); }

  /// A row by what it names: `player.With<&Item::ItemMasterId>(item)->Stock`.
  template <auto Field>
  auto With(i64 id) const {
    return First<Owner<Field>>([&](auto& row) { return Number(row.*Field) == id; });
  }
  template <auto Field>
  auto AllWith(i64 id) const {
    return Where<Owner<Field>>([&](auto& row) { return Number(row.*Field) == id; });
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
  using Table = std::map<i64, IDataObject>;
  const Table& TableOf(const records::Type& type) const {
    static const Table Empty;
    auto table = tables.find(&type);
    return table == tables.end() ? Empty : table->second;
  }
  std::map<const records::Type*, Table> tables;

  template <class T, class Owner>
  static Owner OwnerOf(T Owner::*);
  template <auto Field>
  using Owner = decltype(OwnerOf(Field));

 private:
  template <class T>
  static i64 Number(const T& field) {
    if constexpr (std::is_convertible_v<T, i64> || std::is_enum_v<T>) return static_cast<i64>(field);
    else return field ? Number(*field) : 0;
  }
};

/// The game's definitions: the same for everybody, read from data files that a person edits.
class GameWorld : public Rows {
 public:
  /// From the folders "rows" (see WorldReader) and "scenes". Its calendar counts from when its season has begun.
  static GameWorld Read(const std::string& folder, opt<Instant> begun = {});
};

/// Effects that were drawn for a module's gears and not taken yet.
struct DrawnGears {
  std::int64_t ModuleId{}, ItemId{};
  std::vector<std::int64_t> EffectIds;
  FIELDS(ModuleId, ItemId, EffectIds)
};

/// What the server remembers of a player besides the rows of their client.
struct Notes {
  std::string Account;  // the same for all players whom one person has, world by world
  std::vector<std::string> Friends, RequestsSent, Blocked;                    // user codes
  std::map<std::int32_t, std::int64_t> NewsRead;                              // when each tab of the news was looked at
  std::vector<std::int64_t> SurveysAnswered;                                  // in this season
  std::vector<std::string> CodesUsed, Receipts;                               // of purchases: those that were credited
  std::int32_t WrongCodes{};                                                  // in a row
  std::int64_t Day{};                                                         // the last one that has begun
  std::vector<std::int64_t> Days, LoginBonusDays, PicturesDays, PresentDays;  // on which each began, came, was shown
  std::vector<std::int64_t> HelpDays;                                         // on which lent students earned something
  std::int64_t Begun{}, LastSeen{}, AskedCircle{}, LeftCircle{};              // in seconds since 1970
  std::map<std::int64_t, std::int64_t> VolunteersOfYesterday;  // who were asked for until the day began: row and kind
  std::int64_t Season{};                                       // the beginning of the last one that was entered
  std::vector<std::string> FilmsTold;                          // in this season
  bool WasExpelled = false;
  bool AsksForFriendship = false;                   // a neighbour who sends a request to every new player
  std::map<std::int64_t, std::int32_t> RelaySteps;  // the last ones taken, by the offer's id
  std::vector<std::int64_t> RankingGoals;           // whose rewards were taken
  std::map<std::int64_t, std::int32_t> MazeWares;   // bought today, by the group that limits them
  std::map<std::int64_t, std::int32_t> KillsPaid;   // bosses of a circle battle whose rewards were taken
  std::vector<std::int64_t> BattlesSettled;         // circle battles of which nothing is left to be paid
  std::vector<std::int64_t> StoriesBegun;           // and not read to their end
  std::vector<std::int64_t> PartiesLikeTheFirst;    // those of other modes, until the player forms them
  std::int64_t EarlierDraws{};                      // students who were drawn for in seasons that are over
  std::int64_t MinedMinutes{};                      // for which the mine has paid
  DrawnGears Gears;
  MazeRun Maze;
  FIELDS(Account, Friends, RequestsSent, Blocked, NewsRead, SurveysAnswered, CodesUsed, Receipts, WrongCodes, Day, Days,
         LoginBonusDays, PicturesDays, PresentDays, HelpDays, Begun, LastSeen, AskedCircle, LeftCircle,
         VolunteersOfYesterday, Season, FilmsTold, WasExpelled, AsksForFriendship, RelaySteps, RankingGoals, MazeWares,
         KillsPaid, BattlesSettled, StoriesBegun, PartiesLikeTheFirst, EarlierDraws, MinedMinutes, Gears, Maze)
};

/// What the server keeps of one player. Changes go out with the player's next answer.
class Player : public Rows {
 public:
  /// Until `Keep`, all changes can be taken back.
  void Begin() { undo.emplace(); }
  void Keep() { undo.reset(); }
  /// False for whoever has come since the beginning: there is nothing to go back to.
  bool TakeBack();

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
    Note<T>(added->Id, Find<T>(added->Id));
    Put(added->Id, IDataObject(added));
    Changed(IDataObject(added));
    return added;
  }
  /// The row that names this; a new one where there is none.
  template <auto Field>
  auto For(i64 id) {
    if (auto row = With<Field>(id)) return row;
    Owner<Field> fresh{};
    fresh.*Field = id;
    return Add(fresh);
  }
  /// Changes the player's own row for all who hold it; a definition is no such row.
  template <class T, class Change>
  void Edit(const one<T>& row, Change change) {
    IDataObject own = Known(Find<T>(Known(row)->Id));
    Note<T>(row->Id, own.Hold<T>());
    change(*static_cast<T*>(own.EditForAll()));
    Changed(std::move(own));
  }
  template <class T>
  void Remove(const one<T>& row) {
    Note<T>(Known(row)->Id, row);
    isUnsaved = true;
    deleted.push_back(DeletedDataObject{std::string(T::record.name), row->Id});
    std::erase_if(present, [&](auto& changed) { return changed == row; });
    tables[&T::record].erase(row->Id);
  }
  void Notify(INotificationContent content) {
    NoteAll();
    isUnsaved = true;
    notifications.push_back(std::move(content));
  }

  const Notes& Remembered() const { return notes; }
  Notes& Remember() {
    NoteAll();
    isUnsaved = true;
    return notes;
  }

  std::string ToJson() const;
  /// Adds the rows of a file that a person or `ToJson` has written.
  void FromJson(const std::string& text, const std::string& name, Instant now);

  // What the next answer carries. Rows that are only read stay out of it.
  list<IDataObject> present;
  list<one<DeletedDataObject>> deleted;
  list<INotificationContent> notifications;
  void ForgetChanges();
  bool isUnsaved = false;

 private:
  void Changed(IDataObject row) {
    isUnsaved = true;
    if (std::ranges::find(present, row) == present.end()) present.push_back(std::move(row));
  }

  /// What stood here before the changes that can be taken back.
  struct Undo {
    struct Row {
      const records::Type* type;
      i64 id;
      IDataObject row, copy;  // none where there was no row
    };
    std::vector<Row> rows;
    struct Rest {
      Notes notes;
      list<IDataObject> present;
      list<one<DeletedDataObject>> deleted;
      list<INotificationContent> notifications;
    };
    std::optional<Rest> rest;
  };
  template <class T>
  void Note(i64 id, const one<T>& row) {
    if (!undo) return;
    NoteAll();
    undo->rows.push_back({&T::record, id, row, row ? IDataObject(T(*row)) : IDataObject()});
  }
  void NoteAll() {
    if (undo && !undo->rest) undo->rest = {notes, present, deleted, notifications};
  }

  std::optional<Undo> undo;
  Notes notes;
  i64 nextId = 1'000'001;
};

}  // namespace standin
