/*
 * Shows the worlds in groups and returns the id of the one chosen. Show loads them from the
 * server, signing in first if there is no token, and Fill turns the answer into sorted cells and
 * the account limits that apply to them. SelectWorldGroup then swaps the visible list, while
 * SelectWorld checks the limits, asks before a new account is begun and closes with the id.
 * ChooseWorld wraps the window and translates the id back into a name from the master data.
 */
#include "game_ui/title/world_select.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/account.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/ui_color.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

using GameConst::AccountJoinIntervalDayCount;
using GameConst::MaxAccountJoinCount;

namespace {

struct WorldSelectArgs {
  static constexpr auto Window = "GameUi/WorldSelectWindow";
  using Result = opt<i64>;  // the chosen `WorldMaster`
  i64 SelectedWorldId{};
  FIELDS(SelectedWorldId)
};

struct WorldCellArgs {
  i64 Id{};
  std::string Name;
  i32 Order{};
  bool IsGrayout = false;  // nobody new may begin there now
  bool IsNew = false, IsSelected = false;
  bool IsPriority = false;  // where the player has signed in
  bool HasUser = false;
  PlayerText UserName;
  std::string Rank;
  IconArgs Icon;
  FIELDS(Id, Name, IsGrayout, IsNew, IsSelected, HasUser, UserName, Rank, Icon)
};

struct WorldGroupCellArgs {
  std::string Name;
  std::vector<WorldCellArgs> Worlds;
  FIELDS(Name)
};

// Days until another account may be created, 0 when there is no wait. Fewer than two joined worlds
// never cause one. Days are rounded down: with an interval of 7 and a join 2.5 days ago, 2 have
// passed and 5 remain.
int RemainingJoinIntervalDays(Instant now, const WorldResult& worlds) {
  if (worlds.JoinedWorldCount < 2 || !worlds.LastJoinedAt) return 0;
  auto days = std::chrono::floor<std::chrono::days>(now - *worlds.LastJoinedAt).count();
  return std::max(0, AccountJoinIntervalDayCount - int(days));
}

class WorldSelectWindowController : public ModalController<opt<i64>> {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IPlatform& platform = Given();
  IToastComponent& toast = Given();

 public:
  Task<> Show(const WorldSelectArgs& args) {
    Frame = ClosingFrame("ワールド選択");
    auto worlds = co_await LoadWorlds();
    bool isThere = !HasFailed(toast, worlds) && *worlds;
    // After a failure the window is filled from an empty result, so it still opens, and EmptyText
    // tells failure apart from a list that is really empty.
    Fill(isThere ? **worlds : WorldResult(), args.SelectedWorldId);
    EmptyText = isThere ? "ワールドがありません" : "読み込めませんでした";
  }

  void SelectWorldGroup(int group) {
    if (group < 0 || group >= std::ssize(*Groups)) return;
    Current = group;
    Worlds = Groups->at(std::size_t(group)).Worlds;
  }
  /// Where the player has never been, somebody new begins.
  Task<> SelectWorld(std::size_t row) {
    if (row >= Worlds->size()) co_return;
    // A copy, because the dialogs below suspend and SelectWorldGroup may replace Worlds meanwhile.
    auto world = Worlds->at(row);
    if (!world.HasUser) {
      // The account limit goes before the interval, as waiting would not help a player who has
      // reached it. Both refusals leave the window open.
      if (isMaxAccountCount) {
        co_return co_await Tell(navigator,
                                "<size=36>アカウントの作成上限に達しているため\n新規アカウントの作成ができません");
      }
      if (remainingDays) co_return co_await TellOfInterval();
      if (!co_await AskToBegin(world.Name)) co_return;
    }
    toast.ThrowMessage("【" + world.Name + "】を選択しました");
    Close(opt<i64>(world.Id));
  }

  Property<std::vector<WorldGroupCellArgs>> Groups;
  Property<std::vector<WorldCellArgs>> Worlds;  // of the current group
  Property<int> Current;
  Property<std::string> EmptyText;
  FIELDS_OF(ModalController, Groups, Worlds, Current, EmptyText)
  ACTIONS_OF(ModalController, SelectWorldGroup, SelectWorld)

 private:
  /// The title also stands when its sign-in has failed.
  Task<Result<one<WorldResult>>> LoadWorlds() {
    // Short-circuits: with a token at hand no sign-in is attempted.
    bool isSignedIn = !platform.Token().empty() || (co_await platform.SignInAsync()).IsSuccess();
    if (!isSignedIn) co_return {{FailureReasons::Failed}};  // told by itself, and by the empty list
    co_return co_await api(GetApiWorlds);
  }
  void Fill(const WorldResult& worlds, i64 selected) {
    // Both limits must be set before the cells are made, since CellOf reads them to grey out
    // worlds.
    remainingDays = RemainingJoinIntervalDays(time.Now(), worlds);
    isMaxAccountCount = worlds.JoinedWorldCount >= MaxAccountJoinCount;
    auto groups = worlds.WorldGroups;
    std::ranges::stable_sort(groups, {}, [](auto& group) { return group->Order; });
    std::vector<WorldGroupCellArgs> cells;
    for (auto& group : groups) {
      auto& cell = cells.emplace_back(group->Name);
      for (auto& world : group->Worlds) cell.Worlds.push_back(CellOf(*world, selected));
      // False sorts before true, so the signed-in world comes first, then new ones, then the rest
      // by Order. A new world with Order 9 thus precedes an older one with Order 1. Ties keep the
      // server's sequence.
      std::ranges::stable_sort(cell.Worlds, {},
                               [](auto& world) { return std::tuple(!world.IsPriority, !world.IsNew, world.Order); });
    }
    Groups = std::move(cells);
    Current = 0;
    // Worlds holds a copy of the first group's cells, and with no groups it is emptied, as front()
    // needs at least one.
    Worlds = Groups->empty() ? std::vector<WorldCellArgs>() : Groups->front().Worlds;
  }
  WorldCellArgs CellOf(const World& world, i64 selected) const {
    WorldCellArgs cell{.Id = world.WorldMasterId,
                       .Name = world.Name,
                       .Order = world.Order,
                       .IsNew = world.ViewType == WorldViewType::New,
                       .IsSelected = world.WorldMasterId == selected,
                       .IsPriority = world.WorldMasterId == platform.WorldMasterId(),
                       .HasUser = bool(world.User)};
    // Worlds where the player already has a user stay open whatever the limits say.
    cell.IsGrayout = !cell.HasUser && (remainingDays || isMaxAccountCount);
    // Name, rank and icon come from the user record, which is null for a world never joined.
    if (!cell.HasUser) return cell;
    cell.UserName = world.User->Name;
    cell.Rank = ToUiString(world.User->PlayerRank);
    cell.Icon = AvatarIconArgsFactory::CreateFrom(*world.User).Args;
    return cell;
  }

  Task<> TellOfInterval() {
    return Tell(navigator, fmt::format("<size=36>前回のアカウント作成から{}日経過後に\n新規アカウントを作成できます\n\n"
                                       "<color={}>作成可能まで：残り{}日</color>",
                                       AccountJoinIntervalDayCount, UiColor::RedRyb, remainingDays));
  }
  Task<bool> AskToBegin(const std::string& world) {
    constexpr auto Note = "<size=30><color={}>※{}</color></size>\n";
    auto note = [&](const std::string& text) { return fmt::format(Note, UiColor::RedRyb, text); };
    return Ask(navigator,
               "<line-height=60%><size=36>" + world + "を選択しますか？</size><line-height=100%>\n\n" +
                   note(fmt::format("作成できるアカウント数は{}アカウントまでです", MaxAccountJoinCount)) +
                   note(fmt::format("アカウント作成後、{}日間は新規作成できません", AccountJoinIntervalDayCount)) +
                   note("アカウントは削除できません"),
               {.Cancel = "閉じる"});
  }

  int remainingDays = 0;
  bool isMaxAccountCount = false;
};

}  // namespace

WorldViewModel WorldOf(const IMemoryDB& db, std::int64_t worldMasterId) {
  // The id must exist in the master data; the record is used without a null check.
  auto world = db.WorldsMaster[worldMasterId];
  return {world->Id, world->Name};
}

Task<WorldViewModel> ChooseWorld(IGameNavigator& navigator, IMemoryDB& db, WorldViewModel selected) {
  auto chosen = co_await Open(navigator, WorldSelectArgs{selected.WorldMasterId});
  // Closing without a choice yields no id, and the caller gets its own world back.
  co_return chosen ? WorldOf(db, *chosen) : selected;
}

void RegisterWorldSelection(Scope& root) {
  AddWindow<WorldSelectWindowController, WorldSelectArgs>(root, "game_ui/title/WorldSelectWindow.qml");
}
