/*
 * Shows a player's profile, their own or somebody else's, with name and comment to edit or a
 * button for friendship. An empty `userCode` means the player's own, and nearly every method
 * branches on it. Show fills Profile from the db or from the server, while RefreshFrame asks for
 * the friend lists and picks the button. Edits and friend actions go to the server first, and the
 * view is then brought up to date from the db or from fresh lists.
 */
#include "game_ui/profile/user_profile.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/friends.h"
#include "api/records/character.h"
#include "api/records/circle.h"
#include "api/records/player.h"
#include "api/records/vip.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/friend/friendship.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/profile/profile_windows.h"
#include "game_ui/services/chat_args.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/trophy/trophy_args.h"
#include "game_ui/vip/vip.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

namespace {

constexpr std::size_t MaxCommentLength = 80;

/// What the shown player is to the one who looks.
enum class FriendTypes { None, Friend, Request, PendingRequest };
// Indexed by the number of the FriendTypes value: None 0, Friend 1, Request 2, PendingRequest 3.
// Both lists have to keep the same order.
constexpr const char* FriendActions[] = {"フレンド申請", "個別チャット", "申請取消", "申請承認"};

// Own fills all of it. For another player IsOwn, the typed texts and the badge keep their
// defaults, as there is nothing to edit.
struct PlayerProfileViewModel {
  bool IsKnown = false;  // the server has told
  bool IsOwn = false;
  std::string Id{};
  i32 Rank{}, Vip{};
  std::string TotalPower{};
  PlayerText CircleName{}, UserName{}, Comment{};
  std::string TypedName{}, TypedComment{};  // as they were typed, for the fields
  std::string FavoriteCharacterInfo{};
  bool NewTrophyBadge = false;
  TrophyArgs Trophy{};
  IconArgs PlayerIcon{};
  std::vector<IconArgs> FavoriteCharacters{};
  FIELDS(IsKnown, IsOwn, Id, Rank, Vip, TotalPower, CircleName, UserName, Comment, TypedName, TypedComment,
         FavoriteCharacterInfo, NewTrophyBadge, Trophy, PlayerIcon, FavoriteCharacters)
};

PlayerText CircleOrNone(const PlayerText& name) { return name.Empty() ? PlayerText("無所属") : name; }

// Gives the text of the warning, or nothing when the name will do. A name of exactly the greatest
// length still passes.
std::optional<std::string> RefusalOfName(const std::string& name) {
  if (PlayerText(name).IsBlank()) return RefusalOfBlank(PlayerText(name), "名前が入力されていません");
  if (LengthOf(name) > GameConst::MaxPlayerNameLength) return "名前の文字数制限を超えています";
  return {};
}
std::optional<std::string> RefusalOfComment(const std::string& comment) {
  // 80 characters pass and 81 are refused.
  if (LengthOf(comment) > MaxCommentLength) return "コメントの文字数制限を超えています";
  if (PlayerText(comment).Escaped().empty()) return RefusalOfBlank(PlayerText(comment), "コメントを入力してください");
  return {};
}

class UserProfileWindowController : public ModalController<> {
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  ILevelLinkService& levels = Given();
  IMemoryDB& db = Given();
  IPlatform& platform = Given();
  IRealtimeService& realtime = Given();
  IToastComponent& toast = Given();
  Friendship friendship;

 public:
  Task<> Show(const UserProfileArgs& args) {
    // Set before RefreshFrame and PlainFrame, which both read it. A player who opens their own
    // code gets the own profile, just as with no code.
    userCode = args.UserCode == db.Users.First()->Code ? "" : args.UserCode;
    // Clears what an earlier Show left, so that IsKnown is true only if this one succeeds.
    Profile = PlayerProfileViewModel();
    Frame = PlainFrame();
    auto friends = RefreshFrame();
    co_await (userCode.empty() ? ShowOwn() : ShowOther());
    co_await std::move(friends);
    // RefreshFrame may have put a friend button on the window by now. It is taken off again when
    // the player could not be loaded, which is why this waits for both tasks.
    if (!Profile->IsKnown) Frame = PlainFrame();
  }

  /// The player has chosen another title, icon or student.
  void Return() {
    // Everything but the circle's name comes from the db, so the name already shown is used again
    // and no request is needed.
    if (userCode.empty()) Profile = Own(Profile->CircleName);
  }

  // ---- Somebody else

  Task<> ProcessFriendAction() {
    if (userCode.empty()) co_return;
    switch (friendType) {
      case FriendTypes::Friend:
        // Chatting changes nothing between the two players, so this leaves without a refresh.
        co_return co_await Open(navigator, ChatWindowArgs{ChatCategoryTypes::Private, userCode});
      case FriendTypes::None:
        // A full list of friends stops the request before it reaches the server.
        if (isFriendLimitReached) co_return toast.ThrowWarning("フレンド上限に達している為、申請できません");
        co_await friendship.Request(userCode);
        break;
      case FriendTypes::Request: co_await friendship.Cancel({userCode}); break;
      case FriendTypes::PendingRequest: co_await friendship.Accept({userCode}); break;
    }
    // The lists are read again, so the button follows what the server now says: after a request
    // has gone out, it offers to cancel it.
    co_await RefreshFrame();
  }

  // ---- The player

  Task<> EditName(std::string name) {
    // An unchanged text ends here without a message or a request. The comparison uses the raw
    // text, as that is what the field was filled with.
    if (name == Profile->TypedName) co_return;
    if (auto no = RefusalOfName(name)) co_return toast.ThrowWarning(*no);
    co_await Save({.Name = PlayerText(name)}, "名前を変更しました");
  }
  Task<> EditComment(std::string comment) {
    if (comment == Profile->TypedComment) co_return;
    if (auto no = RefusalOfComment(comment)) co_return toast.ThrowWarning(*no);
    co_await Save({.Comment = PlayerText(comment)}, "コメントを変更しました");
  }
  Task<> MoveToVip() {
    return IfOwn([this] { return ::MoveTo(navigator, VipArgs{}); });
  }
  Task<> OpenSelectionTrophy() {
    return IfOwn([this] { return Open(navigator, SelectionTrophyArgs{}); });
  }
  Task<> OpenProfileIconSettingWindow() {
    return IfOwn([this] { return Open(navigator, ProfileIconSettingArgs{}); });
  }
  // The slot counts from 0; the window that opens brings a number outside the range back into it.
  Task<> OpenSelectFavoriteCharacters(i32 slot) {
    return IfOwn([this, slot] { return Open(navigator, SelectionFavoriteCharacterArgs{slot}); });
  }

  void CopyId() {
    platform.CopyToClipboard(Profile->Id);
    toast.ThrowMessage("IDをコピーしました");
  }

  Property<PlayerProfileViewModel> Profile;
  Property<bool> IsActionDimmed;  // the friends' list is full
  FIELDS_OF(ModalController, Profile, IsActionDimmed)
  ACTIONS_OF(ModalController, ProcessFriendAction, MoveToVip, OpenSelectionTrophy, OpenProfileIconSettingWindow,
             OpenSelectFavoriteCharacters, CopyId)
  WRITES(EditName, EditComment)

 private:
  // `go` is taken by value so that the coroutine keeps it. The callers pass a temporary lambda and
  // return the task at once, so a reference would outlive the lambda while the other window is
  // open.
  Task<> IfOwn(auto go) {
    if (userCode.empty()) co_await go();
  }

  Task<> ShowOwn() {
    auto circle = co_await api(GetApiCircleMyCircle);
    // Dashes mean that the request failed; a player without a circle gets the text from
    // CircleOrNone instead.
    Profile = Own(circle ? CircleOrNone(circle->Name) : PlayerText("--"));
  }
  // Reads only the db and the given circle name, so it can be called again at any time without
  // waiting.
  PlayerProfileViewModel Own(PlayerText circle) const {
    auto user = db.Users.First();
    PlayerProfileViewModel own{
        .IsKnown = true,
        .IsOwn = true,
        .Id = user->Code,
        .Rank = user->PlayerRank,
        .Vip = user->VipRank,
        .CircleName = std::move(circle),
        .UserName = user->Name,
        .Comment = user->Comment,
        .TypedName = user->Name.Raw(),
        .TypedComment = user->Comment.Raw(),
        .FavoriteCharacterInfo = "設定されたキャラクターはランキングなど特定の画面で表示されます",
        .NewTrophyBadge = std::ranges::any_of(db.Trophies, [](const auto& trophy) { return trophy->IsNew; }),
        .Trophy = OwnTitle(*user),
        .PlayerIcon = AvatarIconArgsFactory::Create(db).Args};
    i64 power = 0;
    // Adds up all the student records in the db, not just the favourites. For another player the
    // server sends the finished sum.
    for (const auto& character : db.Characters) power += character->CombatPower;
    own.TotalPower = std::to_string(power);
    auto party = ShowOffPartyOf(db);
    // Stops after five places and so leaves out the sixth of the party.
    for (int slot = 0; slot < MaxFavoriteCharacterCount; ++slot) {
      own.FavoriteCharacters.push_back(FavoriteIcon(db, levels, party.CharacterIds[std::size_t(slot)]));
    }
    return own;
  }

  // Without a title the picture is a plus, which invites the player to choose one.
  TrophyArgs OwnTitle(const User& user) const {
    opt<i64> title;
    if (user.TrophyMasterId) title = i64(*user.TrophyMasterId);
    return TrophyArgsFactory::Create(db, title, TrophyEmptyTypes::Plus);
  }

  Task<> ShowOther() {
    auto answer = co_await api(GetApiAccountUsers, userCode);
    // There are two ways to fail: the request itself, or an answer that holds no player. Either
    // leaves Profile unknown, and Show then falls back to the plain frame.
    if (HasFailed(toast, answer)) co_return;
    if (!*answer) co_return toast.ThrowWarning("該当のプレイヤーが見つかりませんでした");
    auto& other = **answer;
    PlayerProfileViewModel shown{.IsKnown = true,
                                 .Id = other.UserCode,
                                 .Rank = other.PlayerRank,
                                 .Vip = other.VipRank,
                                 .TotalPower = std::to_string(other.AllCombatPower),
                                 .CircleName = CircleOrNone(other.CircleName),
                                 .UserName = other.UserName,
                                 .Comment = other.Comment,
                                 .FavoriteCharacterInfo = "ユーザーが設定したお気に入りのキャラクターです",
                                 .Trophy = TrophyArgsFactory::Create(db, other.TrophyMasterId),
                                 .PlayerIcon = AvatarIconArgsFactory::CreateFrom(other).Args};
    // All five places start blank, since the server's students are placed by their position and
    // some places may get none.
    shown.FavoriteCharacters.assign(MaxFavoriteCharacterCount,
                                    {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}});
    for (auto& student : other.ShowOffCharacters) {
      // Positions count from 1, so 3 goes to index 2. The check keeps the index below within the
      // five places and also skips a sixth student and entries without one.
      if (!student->CharacterMasterId || student->Position < 1 || student->Position > MaxFavoriteCharacterCount)
        continue;
      ref<CharacterMaster> master(*student->CharacterMasterId);
      shown.FavoriteCharacters[std::size_t(student->Position) - 1] = {
          .Id = master->Id,
          .MainArgs = IconCharacterArgs{
              .MasterId = master->Id,
              .CharacterRarity = student->CharacterRarity ? *student->CharacterRarity : CharacterRarities(),
              .Level = student->Level ? *student->Level : 0,
              .AssetId = std::string(master->AssetId)}};
    }
    Profile = std::move(shown);
  }

  /// Only the texts that were changed go out; the others stay as they are.
  Task<> Save(UserProfileParameterPayload changed, std::string success) {
    auto saved = co_await api(PostApiAccountUserProfile, std::move(changed));
    auto user = db.Users.First();
    // Done whether or not the save succeeded: after a refusal the fields go back to the texts in
    // the db. For that reason the failure is handled only afterwards.
    Profile.Update([&](PlayerProfileViewModel& profile) {
      profile.UserName = user->Name, profile.TypedName = user->Name.Raw();
      profile.Comment = user->Comment, profile.TypedComment = user->Comment.Raw();
    });
    if (HasFailed(toast, saved, "不適切な用語が含まれているため、変更できません")) co_return;
    toast.ThrowMessage(success);
    // Reached only after a successful save, and not waited for.
    realtime.UpdateProfileAsync().Forget();
  }

  /// Which button the window has depends on how the two players stand to each other.
  Task<> RefreshFrame() {
    // The order matters: friends, sent requests and received requests give FriendTypes 1, 2 and 3
    // by way of `list + 1` below.
    auto asking = std::array{api(GetApiFriends), api(GetApiFriendsSentRequests), api(GetApiFriendsReceivedRequests)};
    auto found = FriendTypes::None;
    for (int list = 0; list < std::ssize(asking); ++list) {
      auto people = co_await std::move(asking[std::size_t(list)]);
      // One failed list ends the refresh before `friendType` and Frame are touched, so the button
      // stays as it was.
      if (HasFailed(toast, people)) co_return;
      // Only the first list holds friends, so only its size counts towards the limit.
      if (list == 0) isFriendLimitReached = people->size() >= std::size_t(GameConst::FriendLimitCount);
      bool isThere = std::ranges::any_of(*people, [this](auto& other) { return other->UserCode == userCode; });
      // The first list with the player in it wins, so a friend stays a friend even if a request is
      // also listed.
      if (isThere && found == FriendTypes::None) found = FriendTypes(list + 1);
    }
    friendType = found;
    // A full list dims only what would add a friend; chatting and cancelling a request stay
    // bright.
    bool wantsFriend = found == FriendTypes::None || found == FriendTypes::PendingRequest;
    IsActionDimmed = isFriendLimitReached && wantsFriend;
    auto frame = PlainFrame();
    // The own profile gets no action button.
    if (!userCode.empty()) frame.OkButton = ModalFrameArgs::CustomButton{FriendActions[int(friendType)]};
    Frame = std::move(frame);
  }
  ModalFrameArgs PlainFrame() const { return ClosingFrame(userCode.empty() ? "マイプロフィール" : "プロフィール"); }

  std::string userCode;  // none: the player's own
  FriendTypes friendType{};
  bool isFriendLimitReached = false;
};

}  // namespace

// Also registers the windows that the own profile opens for title, students and icon, so one call
// covers them all.
void RegisterProfile(Scope& root) {
  AddWindow<UserProfileWindowController, UserProfileArgs>(root, "game_ui/profile/UserProfileWindow.qml");
  RegisterTitles(root);
  RegisterFavoriteCharacters(root);
  RegisterProfileIcon(root);
}
