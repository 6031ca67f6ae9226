/*
 * Shows the titles a player can wear, lets them pick one or one of its ranks, and sends the choice
 * to the server. The free functions turn db records into cells; the two controllers hold a
 * tentative choice in SelectedTrophy and rebuild their cells after each change. The title window
 * opens the rank window with the chosen id and gets back another id or nothing. Looking at a title
 * clears its new mark in the db, so PostViewed has to run before the cells are built.
 */
#include "game_ui/profile/trophy_windows.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/profile/profile_windows.h"
#include "game_ui/services/trophy_service.h"
#include "ui_framework/views.h"

namespace {

// Group numbers count only within a type: group 3 of one type and group 3 of another are different
// groups.
bool IsOfSameGroup(const TrophyMaster& one, const TrophyMaster& other) {
  return one.Type == other.Type && one.GroupNumber == other.GroupNumber;
}

// Looks for this exact rank. Holding another rank of the same group does not count, and the result
// is then null.
one<Trophy> HeldTrophy(const IMemoryDB& db, i64 trophyMasterId) {
  return db.Trophies.First([&](auto& trophy) { return trophy.TrophyMasterId == trophyMasterId; });
}

/// Tells the server that the player has looked at a new title. When that fails, it is new again another time.
void PostViewed(IApiClient& api, IMemoryDB& db, i64 trophyMasterId) {
  auto held = HeldTrophy(db, trophyMasterId);
  // Titles that are not held or were already seen cause no request, so callers may pass any title
  // id without checking first.
  if (!held || !held->IsNew) return;
  db.Note(held, [](auto& seen) { seen.IsNew = false; });
  api.Note(PostApiAccountUserTrophiesViewed, trophyMasterId).Forget();
}

}  // namespace

SelectionTrophyCellArgs GenerateTrophyCellArgs(const IMemoryDB& db, const TrophyMaster& master, i64 selectedId) {
  auto held = HeldTrophy(db, master.Id);
  SelectionTrophyCellArgs cell{.Id = master.Id,
                               .TrophyId = held ? held->Id : 0,
                               .Args = TrophyArgsFactory::Create(db, master.Id, TrophyEmptyTypes::Question),
                               .Name = held ? std::string(master.Name) : "???",
                               .Introduction = master.UnlockDescription,
                               .New = held && held->IsNew,
                               .Selected = master.Id == selectedId,
                               .HasTrophy = bool(held)};
  auto ranks =
      std::ranges::count_if(db.TrophiesMaster, [&](const auto& other) { return IsOfSameGroup(*other, master); });
  // The count includes `master` itself, so a title without other ranks gives 1.
  cell.IsOnlyOneRank = ranks < 2;
  // A group has news as soon as any of its held ranks is new, this one included. When this rank is
  // not held, the flag stays false.
  cell.HasNewRankTrophy = held && std::ranges::any_of(db.Trophies, [&](const auto& trophy) {
                            return trophy->IsNew && IsOfSameGroup(*trophy->TrophyMasterId.Find(), master);
                          });
  return cell;
}

std::vector<SelectionTrophyCellArgs> GenerateTrophyArgs(const IMemoryDB& db, const ITrophyService& trophies,
                                                        TrophyTypes type, TitleOrder order, i64 selectedId) {
  std::vector<SelectionTrophyCellArgs> cells;
  auto selected = db.TrophiesMaster[selectedId];
  for (auto& master : trophies.GetMaxRankTrophyMasters(type)) {
    auto cell = GenerateTrophyCellArgs(db, *master, selectedId);
    cell.Selected = selected && IsOfSameGroup(*master, *selected);  // also by another of its ranks
    if (cell.HasTrophy || order.UnownedDisplay) cells.push_back(std::move(cell));
  }
  // Held titles come first. Those not held all have TrophyId 0, so they compare equal and the
  // stable sort keeps them in the order of the service. Held ids 12 and 40 give 40, 12 by default
  // and 12, 40 with Sort.
  std::ranges::stable_sort(cells, [&](auto& a, auto& b) {
    if (a.HasTrophy != b.HasTrophy) return a.HasTrophy;
    return order.Sort ? a.TrophyId < b.TrophyId : a.TrophyId > b.TrophyId;
  });
  // Added after sorting, since a cell without a trophy would otherwise sink among the titles not
  // held. Its Id stays 0, which SelectTrophy passes on as no title.
  if (!cells.empty()) cells.insert(cells.begin(), {.IsReleaseButton = true});
  return cells;
}

// The id has to exist in TrophiesMaster. The ranks come in the order of that table, and only the
// cell with exactly this id is marked as selected.
std::vector<SelectionTrophyCellArgs> RanksOf(const IMemoryDB& db, i64 trophyMasterId) {
  std::vector<SelectionTrophyCellArgs> cells;
  auto shown = db.TrophiesMaster[trophyMasterId];
  for (const auto& master : db.TrophiesMaster) {
    if (IsOfSameGroup(*master, *shown)) cells.push_back(GenerateTrophyCellArgs(db, *master, trophyMasterId));
  }
  return cells;
}

namespace {

struct Category {
  TrophyTypes Type{};
  std::string Text, Badge;
  FIELDS(Text, Badge)
};

class SelectionTrophyWindowController : public ModalController<> {
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();
  ITrophyService& trophies = Given();

 public:
  void Show() {
    Frame = QuestionFrame("称号選択", "決定", "閉じる");
    // Chosen before the first refresh, because the refresh marks cells by the id in
    // SelectedTrophy.
    Select(Worn());
    BeforeTrophy = SelectedTrophy->Args;
    CategoryType = 0;
    RefreshTrophyCellArgs();
  }

  void SelectCategoryType(int category) {
    // RefreshTrophyCellArgs uses CategoryType as an index without a check, so a wrong number has
    // to stop here.
    if (category < 0 || category >= std::ssize(*Categories)) return;
    CategoryType = category;
    RefreshTrophyCellArgs();
  }
  void SwitchSort() { Switch(Sort); }
  void SwitchUnownedDisplay() { Switch(UnownedDisplay); }

  void SelectTrophy(std::size_t row) {
    // With no title chosen, the row that takes the title off has the same Id 0 and is ignored too.
    // A cell can be marked for another rank of its group: if 12 is chosen and the cell stands for
    // 13, the click goes through and chooses 13.
    if (row >= Trophies->size() || Trophies->at(row).Id == SelectedTrophy->Id) return;
    auto id = Trophies->at(row).Id;
    if (id) PostViewed(api, db, id);
    Select(id);
    RefreshTrophyCellArgs();
  }

  Task<> OpenTrophyRankChangeWindow() {
    if (!SelectedTrophy->HasTrophy) co_return toast.ThrowWarning("称号を所持していません");
    auto rank = co_await Open(navigator, TrophyRankChangeArgs{SelectedTrophy->Id}, IGameNavigator::DoNotCloseExisting);
    // Without a new rank the same title is selected again, which rebuilds its cell from the db.
    Select(rank ? *rank : SelectedTrophy->Id);  // its ranks are no longer new, either
    RefreshTrophyCellArgs();
  }

  Task<> PostApiAccountUserTrophy() {
    // Kept apart, because the player may select another title while the request is under way.
    auto id = SelectedTrophy->Id;
    if (id && !SelectedTrophy->HasTrophy) co_return toast.ThrowWarning("称号を所持していません");
    // An empty value asks the server to take the title off.
    auto changed = co_await api(::PostApiAccountUserTrophy, id ? opt<i64>(id) : opt<i64>());
    // This asks the db, not the reply, whether the title is now worn. Worn gives 0 for none, so it
    // also holds after taking one off.
    if (Worn() == id) BeforeTrophy = SelectedTrophy->Args;
    if (HasFailed(toast, changed, "称号を変更できませんでした")) co_return;
    // The title selected by Show never went through SelectTrophy, so it may still be new here.
    if (id) PostViewed(api, db, id);
    Close();
  }

  Property<std::vector<Category>> Categories{std::vector<Category>{
      {TrophyTypes::Character, "キャラクター"}, {TrophyTypes::Achievement, "実績"}, {TrophyTypes::Event, "イベント"}}};
  Property<int> CategoryType;
  Property<std::vector<SelectionTrophyCellArgs>> Trophies;  // of the category
  Property<SelectionTrophyCellArgs> SelectedTrophy;
  Property<TrophyArgs> BeforeTrophy;
  Property<bool> UnownedDisplay, Sort;
  FIELDS_OF(ModalController, Categories, CategoryType, Trophies, SelectedTrophy, BeforeTrophy, UnownedDisplay, Sort)
  ACTIONS_OF(ModalController, SelectCategoryType, SwitchSort, SwitchUnownedDisplay, SelectTrophy,
             OpenTrophyRankChangeWindow, PostApiAccountUserTrophy)

 private:
  i64 Worn() const {
    auto worn = db.Users.First()->TrophyMasterId;
    return worn ? i64(*worn) : 0;
  }
  void Select(i64 id) {
    SelectedTrophy = id ? GenerateTrophyCellArgs(db, *db.TrophiesMaster[id], id) : SelectionTrophyCellArgs();
  }
  void Switch(Property<bool>& flag) {
    flag = !*flag;
    RefreshTrophyCellArgs();
  }
  void RefreshTrophyCellArgs() {
    Categories.Update([this](auto& categories) {
      for (auto& category : categories) {
        // Every category is built, not just the open one, because each badge depends on its own
        // cells. Hiding titles that are not held cannot hide news, as both flags need a held
        // title.
        auto cells = GenerateTrophyArgs(db, trophies, category.Type, {*UnownedDisplay, *Sort}, SelectedTrophy->Id);
        bool hasNews = std::ranges::any_of(cells, [](auto& cell) { return cell.New || cell.HasNewRankTrophy; });
        category.Badge = hasNews ? "•" : "";
        if (&category == &categories[std::size_t(*CategoryType)]) Trophies = std::move(cells);
      }
    });
  }
};

// Closes with the id of a held rank, or with nothing when the player backs out.
class TrophyRankChangeWindowController : public ModalController<opt<i64>> {
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const TrophyRankChangeArgs& args) {
    Frame = QuestionFrame("称号ランク", "選択", "閉じる");
    Select(args.TrophyMasterId);
  }
  void SelectIndex(std::size_t row) {
    if (row < Trophys->size()) Select(Trophys->at(row).Id);
  }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) return Close(opt<i64>());
    // Ranks that are not held can be looked at but not chosen; the window stays open after the
    // warning.
    if (!SelectedTrophy->HasTrophy) return toast.ThrowWarning("所持していない称号です");
    Close(opt<i64>(SelectedTrophy->Id));
  }

  Property<std::vector<SelectionTrophyCellArgs>> Trophys;
  Property<SelectionTrophyCellArgs> SelectedTrophy;
  FIELDS_OF(ModalController, Trophys, SelectedTrophy)
  ACTIONS_OF(ModalController, SelectIndex)

 private:
  void Select(i64 trophyMasterId) {
    PostViewed(api, db, trophyMasterId);
    auto ranks = RanksOf(db, trophyMasterId);
    auto selected = std::ranges::find(ranks, true, &SelectionTrophyCellArgs::Selected);
    // Copied before `ranks` is moved into Trophys below.
    if (selected != ranks.end()) SelectedTrophy = *selected;
    Trophys = std::move(ranks);
  }
};

}  // namespace

void RegisterTitles(Scope& root) {
  AddWindow<SelectionTrophyWindowController, SelectionTrophyArgs>(root, "game_ui/profile/SelectionTrophyWindow.qml");
  AddWindow<TrophyRankChangeWindowController, TrophyRankChangeArgs>(root, "game_ui/profile/TrophyRankChangeWindow.qml",
                                                                    {.TrophyMasterId = 1});
}
