/*
 * Runs the page on which a leader lets players in, invites them, hands over the lead, expels
 * members or dissolves the circle, and on which other members can leave. Each of these actions
 * goes through operations.Do with its refusals, texts and server call, and the lists are loaded
 * again afterwards to follow the server. RefreshMembers comes first among the loads: it settles
 * who leads and fills the member lists, on which the requests and invitations depend. Show has to
 * run before anything is selected, since it sets the arguments into which the selection is
 * written.
 */
#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "api/records/by_name.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/circle/circle_operation.h"
#include "game_ui/circle/circle_parts.h"
#include "game_ui/circle/member_cell.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/services/circle_battle.h"

namespace {

ENUMERATION(CircleManagementCategoryTypes, None, JoinRequest, Invitation, TransferLeader, Expulsion, Dissolution, Leave)
using enum CircleManagementCategoryTypes;

struct Category {
  CircleManagementCategoryTypes Type{};
  std::string Text, Icon, Badge;
  FIELDS(Type, Text, Icon, Badge)
};
// RefreshMembers tells the two category lists apart by their size, now 5 and 1, so they must never
// become equally long. Badge is left empty here and filled in by RefreshRequests.
const std::vector<Category> OfLeader{{JoinRequest, "加入依頼", "mail"},
                                     {Invitation, "勧誘", "megaphone"},
                                     {TransferLeader, "リーダー変更", "crown"},
                                     {Expulsion, "メンバー解除", "leave"},
                                     {Dissolution, "解散", "flag"}};
const std::vector<Category> OfMember{{Leave, "脱退", "leave"}};

/// Lists for which the server has given no answer.
struct LostLists {
  bool Members = false, Requests = false, Candidates = false, Inviting = false;
  FIELDS(Members, Requests, Candidates, Inviting)
};

// Used both for the refusal made on this side and for the server's answer Full, so the player
// reads the same words either way.
constexpr auto IsFullToApprove = "メンバー数が上限に達しているため、承認できません";
constexpr auto IsFullToInvite = "メンバー数が上限に達しているため、勧誘できません";
constexpr auto NobodyChosen = "メンバーが選択されていません";
constexpr auto MustWait = "24時間サークルの設立・加入ができません";

using Members = std::vector<MemberCell>;

// The pointer leads into the given list and is good only until that list is replaced, so it must
// not be used after a reload. It is null when nobody has the code, and some callers use it just as
// a yes or no.
const MemberCell* Find(const Members& members, const std::string& userCode) {
  auto found = std::ranges::find(members, userCode, &MemberCell::UserCode);
  return found == members.end() ? nullptr : &*found;
}
list<text> CodesOf(const Members& members) {
  list<text> codes;
  for (auto& member : members) codes.push_back(text(member.UserCode));
  return codes;
}
std::string Warning(const std::string& text) { return "\n\n" + Colored(UiColor::RedRyb, "※" + text); }
bool HasNone(CircleCurrentStatuses status) { return !IsMember(status); }
// Each call has its own enum of statuses. As plain numbers they all fit into an Outcome and can be
// compared with the answer of Do.
template <class T>
constexpr i32 Number(T status) {
  return static_cast<i32>(status);
}

class CircleManagementController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  CircleOperations operations;

 public:
  CircleManagementController() {
    // Ties a flag to a list: whenever the list changes, the flag tells whether at least one row
    // has the given member set. Three rows with one IsChosen give true, an empty list gives false.
    // The actions therefore never set CanInvite, CanTransfer or CanExpel themselves.
    auto follow = [this](const Property<Members>& members, bool MemberCell::* what, Property<bool>& hasAny) {
      members.Subscribe(disposables,
                        [what, &hasAny](const Members& rows) { hasAny = std::ranges::any_of(rows, what); });
    };
    follow(Candidates, &MemberCell::CanAct, CanInvite);
    follow(NextLeader, &MemberCell::IsChosen, CanTransfer);
    follow(Others, &MemberCell::IsChosen, CanExpel);
  }

  Task<> Show(CircleManagementArgs& args) {
    Stand(CirclePage());
    // Rows of an earlier showing must not stay while the server is being asked.
    for (auto* list : {&Requests, &Candidates, &Inviting, &NextLeader, &Others}) *list = Members();
    // RefreshInvitations fills Candidates with friends only while this is empty.
    SearchText = "";
    // The count from the arguments serves until RefreshMembers brings the real one, which it does
    // for a leader only. The maximum is not renewed after this.
    MemberCount = args.MemberCount;
    MemberMaxCount = RankOf(db, args.CircleRank).MaxMemberCount;
    // This is the state at the time of opening. The actions ask IsActiveCircleBattle anew, because
    // a battle may begin or end while the page is open.
    IsInBattle = IsActiveCircleBattle();
    // Must be set before the two selections below, which write through it.
    kept = &args;
    // The arguments may be out of date about who leads; RefreshMembers puts that right.
    Categories = args.IsLeader ? OfLeader : OfMember;
    SelectCategory(args.Category);
    SelectInvitingType(args.InvitingType);
    co_await RefreshMembers();
  }

  void SelectCategory(int place) {
    // A place outside the list changes nothing: with the leader's five categories 0 to 4 are
    // taken, while -1 and 5 are ignored.
    if (place < 0 || place >= std::ssize(*Categories)) return;
    Current = kept->Category = place;
    SelectedCategoryType = Categories->at(std::size_t(place)).Type;
  }
  void SelectInvitingType(int tab) { SelectedInvitingType = kept->InvitingType = tab; }
  Task<> OpenProfile(std::string userCode) { return Open(navigator, UserProfileArgs{std::move(userCode)}); }

  // ---- Who wants to come in

  Task<> Approve(std::string userCode) {
    // The row may have gone with a reload since it was drawn, and then there is nothing to
    // approve.
    auto* cell = Find(*Requests, userCode);
    if (!cell) co_return;
    auto answer = co_await operations.Do({.Refusals = {{!cell->CanAct, IsFullToApprove}},
                                          .Done = cell->Name.Escaped() + "をメンバー承認しました",
                                          .Failed = "承認できませんでした",
                                          .Outcomes = Approvals()},
                                         [&] { return api(PostApiCircleApprove, userCode); });
    // Reloads for answers other than Done too, since a full circle or a withdrawn request shows
    // that the lists were out of date.
    if (answer) co_await RefreshMembers();
  }
  Task<> ApproveAll() {
    // A copy, because RefreshMembers replaces Requests and the old rows are needed afterwards to
    // count who has come.
    Members asked = *Requests;
    // No Done text is given, as the right message is known only after the members have been loaded
    // again.
    auto answer =
        co_await operations.Do({.Refusals = {{asked.empty(), "加入依頼がありません"},
                                             {IsFull(), "メンバー数が上限に達しているため、一括承認できません"}},
                                .Failed = "一括承認できませんでした",
                                .Outcomes = Approvals()},
                               [this] { return api(PostApiCircleBulkApprove); });
    if (answer) co_await RefreshMembers();
    if (answer != CircleOperations::Done) co_return;
    // Whoever has taken their request back meanwhile has not come.
    auto come = std::ranges::count_if(asked, [&](auto& cell) { return Find(*Others, cell.UserCode); });
    // If five asked and all five are members now, the message speaks of all; with three it names
    // the 3, and with none it says that the requests were withdrawn. When the members could not be
    // loaded, Others is old and the count means nothing, so the general message is used.
    if (come == std::ssize(asked) || Lost->Members) toast.ThrowMessage("加入依頼を一括承認しました");
    else if (come) toast.ThrowMessage(fmt::format("{}名をメンバー承認しました", come));
    else toast.ThrowWarning("加入依頼が取り消されています");
  }
  Task<> Reject(std::string userCode) {
    auto* cell = Find(*Requests, userCode);
    if (!cell) co_return;
    co_await operations.Do(
        {.Done = cell->Name.Escaped() + "からの加入依頼を削除しました", .Failed = "加入依頼を削除できませんでした"},
        [&] { return api(PostApiCircleReject, userCode); });
    co_await RefreshRequests();
  }
  Task<> RejectAll() {
    auto answer = co_await operations.Do({.Refusals = {{Requests->empty(), "加入依頼がありません"}},
                                          .Done = "加入依頼を一括削除しました",
                                          .Failed = "加入依頼を削除できませんでした"},
                                         [this] { return api(PostApiCircleBulkReject); });
    if (answer) co_await RefreshRequests();
  }

  // ---- Whom the leader invites

  Task<> SearchUser(std::string userCode) {
    // Stored before the call, so that the answer can be checked against the text that is current
    // by then.
    SearchText = userCode;
    // Clearing the search brings the friends back.
    if (userCode.empty()) co_return co_await RefreshInvitations();
    auto found = co_await api(GetApiFriendsSearch, userCode);
    // An answer for a text that has changed meanwhile is dropped. If "12" is answered after the
    // player has gone on to "123", only the search for "123" may fill the list.
    if (*SearchText != userCode) co_return;
    Lost.Update([&](auto& lost) { lost.Candidates = !found; });
    // A failed call and an answer without a user both empty the list. The warning is left out only
    // for an error that says it has been told already.
    if (!found || !*found) {
      if (found || !found.Error().IsTold()) toast.ThrowWarning("入力したIDはありません");
      Candidates = Members();
    } else {
      Candidates = Members{Candidate(**found)};
    }
  }
  Task<> Invite(std::string userCode) {
    auto* cell = Find(*Candidates, userCode);
    if (!cell) co_return;
    // What is needed from the row is read before SearchText changes, since a new search or a
    // reload replaces Candidates and the pointer with it.
    auto name = cell->Name.Escaped();
    bool isMember = Find(*Others, userCode), canInvite = cell->CanAct;
    // The search is cleared only when neither a full circle nor an existing membership stands in
    // the way; otherwise its result stays on view.
    if (!IsFull() && !isMember) SearchText = "";
    co_await operations.Do({.Refusals = {{IsFull(), IsFullToInvite},
                                         {isMember, "すでにメンバーのユーザです"},
                                         {!canInvite, "勧誘できないユーザーです"},
                                         {bool(Find(*Inviting, userCode)), "勧誘中のユーザーです"}},
                            .Done = name + "をメンバー勧誘しました",
                            .Failed = name + "のメンバー勧誘に失敗しました",
                            .Outcomes = Invitations()},
                           [&] { return api(PostApiCircleInvite, {.UserCodes = {text(userCode)}}); });
    // While a search stands, its result is left alone and nothing is loaded.
    if (SearchText->empty()) co_await RefreshInvitations();
  }
  Task<> InviteAll() {
    Members invited = *Candidates;
    // Only those who can be invited are sent. Of four candidates with one who is a member already,
    // three codes remain.
    std::erase_if(invited, [](auto& cell) { return !cell.CanAct; });
    if (!IsFull()) SearchText = "";
    co_await operations.Do({.Refusals = {{IsFull(), IsFullToInvite}, {invited.empty(), "勧誘できるユーザーがいません"}},
                            .Done = "一括メンバー勧誘しました",
                            .Failed = "一括メンバー勧誘に失敗しました",
                            .Outcomes = Invitations()},
                           [&] { return api(PostApiCircleInvite, {.UserCodes = CodesOf(invited)}); });
    if (SearchText->empty()) co_await RefreshInvitations();
  }
  Task<> CancelInvite(std::string userCode) {
    auto* cell = Find(*Inviting, userCode);
    if (!cell) co_return;
    co_await operations.Do(
        {.Done = cell->Name.Escaped() + "のメンバー勧誘を取消しました", .Failed = "メンバー勧誘を取消できませんでした"},
        [&] { return api(PostApiCircleCancelInvite, {.UserCodes = {text(userCode)}}); });
    co_await RefreshInvitations();
  }
  Task<> CancelAllInvites() {
    // The codes are gathered from Inviting when the call is made, not when the action starts.
    auto answer =
        co_await operations.Do({.Refusals = {{Inviting->empty(), "勧誘中のユーザーがいません"}},
                                .Done = "メンバー勧誘を一括取消しました",
                                .Failed = "メンバー勧誘を取消できませんでした"},
                               [this] { return api(PostApiCircleCancelInvite, {.UserCodes = CodesOf(*Inviting)}); });
    if (answer) co_await RefreshInvitations();
  }

  // ---- Who leads, and who goes

  void SelectTransferLeader(std::string userCode) {
    NextLeader.Update([&](auto& members) {
      // At most one member is chosen: choosing another clears the first, and an unknown code
      // clears all.
      for (auto& member : members) member.IsChosen = member.UserCode == userCode;
    });
  }
  void SelectExpulsion(std::string userCode) {
    Others.Update([&](auto& members) {
      // Exclusive or flips the row with this code and leaves the others as they are, so several
      // can be chosen and a second press takes one back.
      for (auto& member : members) member.IsChosen ^= member.UserCode == userCode;
    });
  }

  Task<> Transfer() {
    auto chosen = std::ranges::find(*NextLeader, true, &MemberCell::IsChosen);
    bool isChosen = chosen != NextLeader->end();
    // A copy, since the list may be replaced while the player is being asked. With nobody chosen
    // an empty cell takes its place, and the refusal below covers that case.
    auto next = isChosen ? *chosen : MemberCell();
    auto answer = co_await operations.Do(
        {.Refusals = {{!isChosen, NobodyChosen}},
         .Title = "リーダー変更",
         .Question = "リーダー権限を" + next.Name.Escaped() + "に譲渡します。\n本当によろしいですか？" +
                     Warning("リーダー変更後、サークル管理を行えません。"),
         .Done = "リーダー権限を譲渡しました",
         .Failed = "リーダー権限を譲渡できませんでした",
         .Outcomes = {{Number(CircleTransferLeaderResultStatuses::NotFound), "対象メンバーが見つかりませんでした",
                       true}}},
        [&] { return api(PostApiCircleTransferLeader, opt<i64>(next.CircleMemberId)); });
    // The player no longer leads after this, so the page has nothing more to offer and closes.
    if (answer == CircleOperations::Done) co_await navigator.MoveBack();
    else if (answer) co_await RefreshMembers();  // who leads may have changed all the same
  }
  Task<> Expel() {
    constexpr auto InBattle = "制圧戦の期間中は、メンバーの除名はできません";
    CircleMemberIdsPayload payload;
    // Gathered before the question is put, so ticks that change while it is open do not alter who
    // is sent.
    for (auto& member : *Others) {
      if (member.IsChosen) payload.CircleMemberIds.push_back(member.CircleMemberId);
    }
    auto answer = co_await operations.Do(
        {.Refusals = {{IsActiveCircleBattle(), InBattle}, {payload.CircleMemberIds.empty(), NobodyChosen}},
         .Title = "メンバー解除",
         .Question = "メンバーを除名します\n本当によろしいですか？",
         .Done = "メンバーを除名しました",
         .Failed = "メンバーを除名できませんでした",
         .Outcomes = {{Number(CircleExpulsionResultStatuses::BindingTime), InBattle}}},
        [&] { return api(PostApiCircleExpulsion, payload); });
    if (answer) co_await RefreshMembers();
  }
  Task<> Dissolve() {
    constexpr auto Title = "サークル解散", InBattle = "制圧戦の期間中は、サークルの解散はできません";
    constexpr auto MembersRemain =
        "リーダーは他のメンバーがいると、\nサークルを解散できません。\n他のメンバーにリーダーを変更してください。";
    if (*MemberCount >= 2) co_await RefreshMembers();  // the last of them may have left
    // While the members were loading, the player may have picked another category, or lost the
    // lead, which selects the first one. The question would then come out of place.
    if (SelectedCategoryType.Value() != Dissolution) co_return;
    // The count includes the leader, so 1 is a leader alone, who may go on, and 2 means that
    // somebody else remains. During a battle this step is passed over, and the refusal below gives
    // the battle as the reason.
    if (!IsActiveCircleBattle() && *MemberCount >= 2) {
      toast.ThrowWarning("所属中のメンバーがいるためサークルを解散できません");
      co_return co_await Tell(navigator, MembersRemain, Title, "OK");
    }
    auto answer = co_await operations.Do(
        {.Refusals = {{IsActiveCircleBattle(), InBattle}},
         .Title = Title,
         .Question = "サークルを解散します。\n本当によろしいですか？" + Warning(std::string("解散後、") + MustWait),
         .Failed = "サークルを解散できませんでした",
         .Outcomes = {{Number(CircleDisbandResultStatuses::MembersRemaining), MembersRemain, true},
                      {Number(CircleDisbandResultStatuses::BindingTime), InBattle}},
         .IsThere = HasNone},
        [this] { return api(PostApiCircleDisband); });
    if (answer == CircleOperations::Done) co_await navigator.MoveBack();
    else if (answer) co_await RefreshMembers();
  }
  Task<> LeaveCircle() {
    using enum CircleLeaveResultStatuses;
    auto answer = co_await operations.Do(
        {.Refusals = {{IsActiveCircleBattle(), "制圧戦の期間中は、サークルの脱退はできません"}},
         .Title = "サークル脱退",
         .Question = "サークルを脱退します。\n本当によろしいですか？" + Warning(std::string("脱退後、") + MustWait),
         .Failed = "サークルを脱退できませんでした",
         .Outcomes = {{Number(BindingTime), "制圧戦期間のため脱退できませんでした。", true},
                      {Number(RollTypeLeader), "リーダーのため脱退できませんでした。", true}},
         .IsThere = HasNone},
        [this] { return api(PostApiCircleLeave); });
    if (answer == Number(Success)) co_await navigator.MoveBack();
    // The lead has passed to the player in the meantime. Loading the members swaps in the leader's
    // categories.
    if (answer == Number(RollTypeLeader)) co_await RefreshMembers();
  }

  Property<std::vector<Category>> Categories;
  Property<int> Current, SelectedInvitingType;
  Property<ByName<CircleManagementCategoryTypes>> SelectedCategoryType;
  // The number of all members, the leader included, unlike Others.
  Property<i32> MemberCount, MemberMaxCount;
  Property<bool> IsInBattle;
  Property<LostLists> Lost;
  // Decides what Candidates holds: friends while it is empty, otherwise the result of the search.
  Property<std::string> SearchText;
  Property<Members> Requests, Candidates, Inviting;
  Property<Members> NextLeader, Others;             // the members besides the leader, for each of the two choices
  Property<bool> CanInvite, CanTransfer, CanExpel;  // somebody of these
  FIELDS(Categories, Current, SelectedInvitingType, SelectedCategoryType, MemberCount, MemberMaxCount, IsInBattle, Lost,
         SearchText, Requests, Candidates, Inviting, NextLeader, Others, CanInvite, CanTransfer, CanExpel)
  ACTIONS(SelectCategory, SelectInvitingType, OpenProfile, Approve, ApproveAll, Reject, RejectAll, Invite, InviteAll,
          CancelInvite, CancelAllInvites, SelectTransferLeader, SelectExpulsion, Transfer, Expel, Dissolve, LeaveCircle)
  CHANGES(SearchUser)

 private:
  // Not owned, and null until Show. The category and tab are written here, so the arguments must
  // live as long as the page uses them.
  CircleManagementArgs* kept{};

  // Reaching the maximum is enough: 20 of 20 is full, 19 of 20 is not. The count is that of the
  // last load, so the server may still answer Full.
  bool IsFull() const { return *MemberCount >= *MemberMaxCount; }
  bool IsActiveCircleBattle() const { return bool(CurrentCircleBattle(db, time.Now())); }
  static std::vector<CircleOperation::Outcome> Approvals() {
    using enum CircleApproveRequestResultStatuses;
    return {{Number(Full), IsFullToApprove}, {Number(NotFound), "加入依頼が取り消されています"}};
  }

  static std::vector<CircleOperation::Outcome> Invitations() {
    using enum CircleInviteResultStatuses;
    return {{Number(Member), "すでにサークルに所属しているユーザーです"},
            {Number(AlreadyInvited), "勧誘中のユーザーです"},
            {Number(Limit), "これ以上は勧誘できません"}};
  }

  /// Who leads may have changed while the player was looking on.
  Task<> RefreshMembers() {
    auto members = co_await api(GetApiCircleMembers);
    // Without the members the other lists are not asked for either, so all four are marked as
    // lost.
    if (!members) co_return void(Lost = LostLists{true, true, true, true});
    Lost.Update([](auto& lost) { lost.Members = false; });
    bool leads = std::ranges::any_of(
        *members, [](auto& member) { return member->IsOwn && member->RoleType == CircleRoleTypes::Leader; });
    // A difference means that the lead has changed hands: five categories are shown to somebody
    // who does not lead, or one to somebody who does.
    if (leads != (Categories->size() == OfLeader.size())) {
      kept->IsLeader = leads;
      Categories = leads ? OfLeader : OfMember;
      // The old place may lie outside the new list, as 4 does when five categories become one.
      SelectCategory(0);
    }
    // The lists below serve the leader's categories only, so nothing more is loaded for others.
    if (!leads) co_return;
    Members others;
    for (auto& member : *members) {
      // The leader is left out, and so can be chosen neither as the next leader nor for expulsion.
      if (member->RoleType == CircleRoleTypes::Member) others.push_back(CellOf(db, *member));
    }
    // The count and Others must both be set before the two loads at the end, because IsFull reads
    // the one and Candidate looks into the other.
    MemberCount = i32(members->size());
    NextLeader = others;
    Others = std::move(others);
    co_await WhenAll(RefreshRequests(), RefreshInvitations());
  }
  Task<> RefreshRequests() {
    auto requests = co_await api(GetApiCircleRequests);
    Lost.Update([&](auto& lost) { lost.Requests = !requests; });
    // The old rows stay when the call fails, with Lost marking them; the same holds for the lists
    // in RefreshInvitations.
    if (!requests) co_return;
    Members cells;
    for (auto& player : *requests) {
      cells.push_back(CellOf(db, *player));
      // Whether a request can be granted depends on room in the circle alone, so all rows get the
      // same value.
      cells.back().CanAct = !IsFull();
    }
    Categories.Update([&](auto& categories) {
      for (auto& category : categories) {
        // Also takes the mark away once no request is left. A member's list has no such category
        // and stays unchanged.
        if (category.Type == JoinRequest) category.Badge = cells.empty() ? "" : "!";
      }
    });
    Requests = std::move(cells);
  }
  /// Who can be invited depends on who is a member, so those come first.
  Task<> RefreshInvitations() {
    auto asked = api(GetApiFriends);
    auto invited = co_await api(GetApiCircleInvitedMembers);
    Lost.Update([&](auto& lost) { lost.Inviting = !invited; });
    if (invited) {
      Members cells;
      for (auto& player : *invited) cells.push_back(CellOf(db, *player));
      Inviting = std::move(cells);
    }
    auto friends = co_await std::move(asked);
    // The player may have begun a search while the friends were loading; Candidates then belongs
    // to that search.
    if (!SearchText->empty()) co_return;
    Lost.Update([&](auto& lost) { lost.Candidates = !friends; });
    if (!friends) co_return;
    Members cells;
    for (auto& player : *friends) cells.push_back(Candidate(*player));
    Candidates = std::move(cells);
  }
  MemberCell Candidate(const UserProfile& profile) const {
    auto cell = CellOf(db, profile);
    cell.IsMember = Find(*Others, cell.UserCode);
    // All three conditions must hold. Someone who accepts invitations still cannot be invited at
    // 20 of 20 members, nor when found in Others.
    cell.CanAct = profile.IsReceiveCircleInvitation && !IsFull() && !cell.IsMember;
    return cell;
  }
};

}  // namespace

void RegisterCircleManagement(Scope& root) {
  AddPage<CircleManagementController, CircleManagementArgs>(root, "game_ui/circle/CircleManagement.qml",
                                                            {.IsLeader = true, .CircleRank = 1, .MemberCount = 1});
}
