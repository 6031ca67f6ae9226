#include "game_ui/friend/friend.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/friends.h"
#include "api/records/by_name.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/circle/circle_rules.h"
#include "game_ui/circle/member_cell.h"
#include "game_ui/friend/friendship.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/page/page.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/sorting/social_sort_filter.h"

namespace {

using enum FriendTabTypes;
using GameConst::FriendLimitCount;

struct Category {
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};

struct FriendCellArgs {
  MemberCell Member;
  PlayerText CircleName;
  std::string LastLoggedInFormatted;
  Instant LastLoggedInAt;  // long ago for who has never played
  FIELDS(Member, CircleName, LastLoggedInFormatted)
};

struct FriendViewModel {
  int Current{};
  ByName<FriendTabTypes> TabType;
  bool IsLoading = false, CanApproveAll = false;
  i64 FriendCount{};
  std::string CountText{}, LimitText{};  // of the tab: "申請中", "3/18"
  std::string EmptyText{};
  FIELDS(Current, TabType, IsLoading, CanApproveAll, FriendCount, CountText, LimitText, EmptyText)
};

std::string EmptyTextOf(FriendTabTypes tab, i64 friends) {
  if (tab == Friend) return "フレンドがいません";
  if (tab == PendingRequest) return "承認待ちのフレンド申請がありません";
  return friends >= FriendLimitCount ? "フレンド上限に達しているので\nフレンド申請ができません"
                                     : "申請中のフレンド申請がありません";
}

class FriendController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IThrottledApiService& throttled = Given();
  Friendship friendship;

 public:
  FriendController() {
    Bar.Changed.Subscribe(disposables, [this] { ShowCells(); });
  }
  Task<> Show(FriendArgs& args) {
    using enum HeaderFlags;
    kept = &args;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "フレンド",
                                .AtPresent = FooterButtonFlags::Home,
                                .EnabelButtonAtPresent = true,
                                .ContentAtPresent = ContentButtonFlags::Friend,
                                .GameGuideType = GameGuideTypes::Friend}});
    Bar.Restore(args.Tools);
    return Refresh(int(args.FirstTabType));
  }

  /// The tab turns at once, and those who belong there follow.
  Task<> Refresh(int tab) {
    if (tab < int(Friend) || tab > int(PendingRequest)) co_return;
    auto type = kept->FirstTabType = FriendTabTypes(tab);
    IsUnfriendMode = false;
    if (Model->TabType != type) {
      cells.clear();
      Model = FriendViewModel{.Current = tab, .TabType = type, .IsLoading = true, .FriendCount = Model->FriendCount};
      ShowCells();
    }
    co_await RefreshFriend(type);
  }

  // ---- One of them

  Task<> SelectUser(std::string userCode) {
    if (!*IsUnfriendMode) co_return co_await OpenProfile(userCode);
    auto chosen = std::ranges::find(cells, userCode, [](auto& cell) -> auto& { return cell.Member.UserCode; });
    if (chosen == cells.end()) co_return;
    chosen->Member.IsChosen = !chosen->Member.IsChosen;
    ShowCells();
  }
  Task<> ApproveFriendRequest(std::string userCode) { return AndRefresh(friendship.Accept({userCode})); }
  Task<> DeleteReceivedFriendRequest(std::string userCode) { return AndRefresh(friendship.Reject({userCode})); }
  Task<> RemoveFriendRequest(std::string userCode) { return AndRefresh(friendship.Cancel({userCode})); }

  Task<> OpenSearchWindow() {
    SearchWindowArgs search{.TitleText = "ユーザー検索",
                            .HeadText = "追加したいユーザーをIDで検索",
                            .PlaceholderText = "検索したいユーザーのIDを入力",
                            .OkButtonText = "検索"};
    while (auto code = co_await Open(navigator, search)) {
      if (auto found = co_await Find(*code)) co_return co_await OpenProfile(found->UserCode);
      search.Text = *code;  // where one letter is wrong, the others needn't be written again
    }
  }

  // ---- Several at once

  void ChangeUnfriendMode() {
    IsUnfriendMode = !*IsUnfriendMode;
    for (auto& cell : cells) cell.Member.IsChosen = false;
    ShowCells();
  }
  Task<> RemoveSelectedFriend() {
    auto codes = CodesOf(IsChosen);
    if (codes.empty()) co_return toast.ThrowWarning("解除するフレンドを選択してください");
    auto question = codes.size() == 1 ? "フレンドを解除します。\nよろしいですか？"
                                      : fmt::format("フレンドを{}名解除します。\nよろしいですか？", codes.size());
    if (!co_await Ask(navigator, question)) co_return;
    co_await friendship.Remove(std::move(codes));
    co_await Refresh(int(Friend));
  }
  Task<> ApproveAllFriendRequest() {
    if (Model->TabType != PendingRequest || cells.empty()) co_return;
    if (!Model->CanApproveAll) co_return toast.ThrowWarning("フレンド上限を超えるため一括承認できません");
    if (co_await Ask(navigator, "フレンド申請を\n一括で承認しますか？"))
      co_await AndRefresh(friendship.Accept(CodesOf()));
  }
  Task<> DeleteAllReceivedRequest() {
    if (Model->TabType != PendingRequest || cells.empty()) co_return;
    if (co_await Ask(navigator, "受け取ったフレンド申請のリクエストを\n一括で取消しますか？"))
      co_await AndRefresh(friendship.Reject(CodesOf()));
  }
  Task<> CancelAllSentFriendRequest() {
    if (Model->TabType != Request || cells.empty()) co_return;
    if (co_await Ask(navigator, "フレンド申請を一括で取消しますか？"))
      co_await AndRefresh(friendship.Cancel(CodesOf()));
  }

  SortFilterBarOf<FriendCellArgs> Bar{FriendSortFilter<FriendCellArgs>, FriendBar(), Given(), Given()};
  Property<std::vector<Category>> Tabs{
      std::vector<Category>{{"フレンド", "smile"}, {"申請中", "send"}, {"承認待ち", "mail"}}};
  Property<FriendViewModel> Model;
  Property<std::vector<FriendCellArgs>> Friends;
  Property<bool> IsUnfriendMode, IsAnyChosen;
  FIELDS(Bar, Tabs, Model, Friends, IsUnfriendMode, IsAnyChosen)
  ACTIONS(Refresh, SelectUser, ApproveFriendRequest, DeleteReceivedFriendRequest, RemoveFriendRequest, OpenSearchWindow,
          ChangeUnfriendMode, RemoveSelectedFriend, ApproveAllFriendRequest, DeleteAllReceivedRequest,
          CancelAllSentFriendRequest)

 private:
  FriendArgs* kept{};

  Task<> OpenProfile(std::string userCode) { return AndRefresh(Open(navigator, UserProfileArgs{std::move(userCode)})); }
  Task<> AndRefresh(Task<> change) {
    co_await std::move(change);
    co_await RefreshFriend(Model->TabType);
  }

  Task<> RefreshFriend(FriendTabTypes tab) {
    throttled.ClearCache();  // badges ask anew
    auto asked = api(GetApiFriendsReceivedRequests);
    auto friends = co_await api(GetApiFriends);
    auto received = co_await std::move(asked);
    auto shown = tab == Friend ? friends : received;
    if (tab == Request) shown = co_await api(GetApiFriendsSentRequests);

    FriendViewModel model{.Current = int(tab),
                          .TabType = tab,
                          .CanApproveAll = received->size() + friends->size() <= std::size_t(FriendLimitCount),
                          .FriendCount = i64(friends->size())};
    model.EmptyText = EmptyTextOf(tab, model.FriendCount);
    if (HasFailed(toast, shown)) model.EmptyText = "読み込めませんでした";
    if (tab != Friend) {
      auto limit = tab == Request ? FriendLimitCount - model.FriendCount : GameConst::FriendPendingRequestLimitCount;
      model.CountText = Tabs->at(std::size_t(tab)).Text;
      model.LimitText = fmt::format("{}/{}", shown->size(), limit);
    }
    Tabs.Update([&](auto& tabs) { tabs[std::size_t(PendingRequest)].Badge = received->empty() ? "" : "!"; });
    cells.clear();
    for (auto& profile : *shown) cells.push_back(ToFriendCellArgs(*profile));
    Model = std::move(model);
    ShowCells();
  }
  FriendCellArgs ToFriendCellArgs(const UserProfile& profile) const {
    return {.Member = CellOf(db, profile),
            .CircleName = profile.CircleName,
            .LastLoggedInFormatted = LastPlayedText(time.Now(), profile.LastPlayedAt),
            .LastLoggedInAt = profile.LastPlayedAt ? *profile.LastPlayedAt : Instant()};
  }
  /// None where there is nobody else of this code, which is told.
  Task<one<UserProfile>> Find(std::string code) {
    one<UserProfile> other;
    if (code != db.Users.First()->Code) {
      auto found = co_await api(GetApiFriendsSearch, text(code));
      if (HasFailed(toast, found)) co_return other;
      other = *found;
    }
    if (!other) toast.ThrowWarning("該当のプレイヤーが見つかりませんでした");
    co_return other;
  }
  void ShowCells() {
    IsAnyChosen = !CodesOf(IsChosen).empty();
    Friends = Bar.Acquire(cells);
  }
  static bool IsChosen(const FriendCellArgs& cell) { return cell.Member.IsChosen; }
  Friendship::UserCodes CodesOf(auto test) const {
    Friendship::UserCodes codes;
    for (auto& cell : cells) {
      if (test(cell)) codes.push_back(cell.Member.UserCode);
    }
    return codes;
  }
  Friendship::UserCodes CodesOf() const {
    return CodesOf([](auto&) { return true; });
  }

  std::vector<FriendCellArgs> cells;  // as the server orders them
};

class SearchWindowController : public ModalController<opt<std::string>> {
  IToastComponent& toast = Given();

 public:
  void Show(const SearchWindowArgs& args) {
    Frame = QuestionFrame(args.TitleText, args.OkButtonText, "閉じる");
    HeadText = args.HeadText;
    PlaceholderText = args.PlaceholderText;
    InputText.SetAndNotify(args.Text);
  }
  void Edit(std::string text) { InputText = std::move(text); }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) return Close(opt<std::string>());
    if (InputText->empty()) return toast.ThrowWarning("検索するユーザーIDを入力してください");
    Close(opt<std::string>(*InputText));
  }

  Property<std::string> HeadText, PlaceholderText, InputText;
  FIELDS_OF(ModalController, HeadText, PlaceholderText, InputText)
  CHANGES(Edit)
};

}  // namespace

void RegisterFriend(Scope& root) {
  AddPage<FriendController, FriendArgs>(root, "game_ui/friend/Friend.qml");
  AddWindow<SearchWindowController, SearchWindowArgs>(root, "game_ui/friend/SearchWindow.qml",
                                                      {.TitleText = "ユーザー検索", .OkButtonText = "検索"});
}
