#include "game_ui/friend/friendship.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/endpoints/friends.h"
#include "api/records/friend.h"
#include "api/records/player.h"
#include "game_ui/kit/failure.h"
#include "game_ui/services/throttled_api_service.h"

namespace {

FriendPayload PayloadOf(const Friendship::UserCodes& userCodes) { return {{userCodes.begin(), userCodes.end()}}; }

/// Why the server did not do it. `what` is what the player wanted: "申請".
template <class Types>
std::string RefusalOf(Types type, std::string_view what) {
  if constexpr (requires { Types::TooManyMyFriend; }) {
    if (type == Types::TooManyMyFriend) return fmt::format("フレンド上限に達している為、{}できません", what);
    if (type == Types::TooManyYourFriend) return fmt::format("相手のフレンド上限に達している為、{}できません", what);
  }
  if constexpr (requires { Types::AlreadyRequest; }) {
    if (type == Types::AlreadyRequest) return fmt::format("すでに{}しています", what);
  }
  return fmt::format("{}できませんでした", what);
}

template <class Answer>
void TellOf(IToastComponent& toast, const Result<one<Answer>>& answer, std::string_view what,
            const std::string& success) {
  if (HasFailed(toast, answer)) return;
  using Types = std::remove_cvref_t<decltype(answer->Type)>;
  if (!*answer) return toast.ThrowWarning(fmt::format("{}できませんでした", what));
  if (answer->Type != Types::Success) return toast.ThrowWarning(RefusalOf(answer->Type, what));
  toast.ThrowMessage(success);
}

}  // namespace

Task<> Friendship::Request(std::string userCode) {
  auto answer = co_await api(PostApiFriendsSendRequest, userCode);
  TellOf(toast, answer, "申請", "フレンド申請を出しました");
}

/// Some of them may have decided meanwhile. None where that cannot be told.
Task<opt<i32>> Friendship::FriendsAmong(UserCodes userCodes) {
  auto friends = co_await api(GetApiFriends);
  if (!friends) co_return std::nullopt;
  co_return static_cast<i32>(std::ranges::count_if(
      *friends, [&](auto& profile) { return std::ranges::count(userCodes, std::string(profile->UserCode)) > 0; }));
}

Task<> Friendship::Cancel(UserCodes userCodes) {
  auto answer = co_await api(PostApiFriendsCancelRequest, PayloadOf(userCodes));
  std::string done = "フレンド申請を取消しました";
  if (answer && userCodes.size() > 1) {
    auto granted = *co_await FriendsAmong(userCodes);
    done = granted ? fmt::format("{}名とは、すでにフレンドです\nほかの申請は取消しました", granted)
                   : "フレンド申請を一括で取消しました";
  }
  TellOf(toast, answer, "取消", done);
}

Task<> Friendship::Accept(UserCodes userCodes) {
  auto answer = co_await api(PostApiFriendsAcceptRequest, PayloadOf(userCodes));
  std::string done = "フレンドを承認しました";
  if (answer && userCodes.size() > 1) {
    if (auto accepted = co_await FriendsAmong(userCodes)) done = fmt::format("フレンドを{}名、承認しました", *accepted);
  }
  TellOf(toast, answer, "承認", done);
  throttled.ClearCache();
}

Task<> Friendship::Reject(UserCodes userCodes) {
  auto answer = co_await api(PostApiFriendsRejectRequest, PayloadOf(userCodes));
  TellOf(
      toast, answer, "取消",
      userCodes.size() > 1 ? "フレンド申請のリクエストを一括で取消しました" : "フレンド申請のリクエストを取消しました");
  throttled.ClearCache();
}

Task<> Friendship::Remove(UserCodes userCodes) {
  auto answer = co_await api(PostApiFriendsRemove, PayloadOf(userCodes));
  TellOf(toast, answer, "解除",
         userCodes.size() > 1 ? fmt::format("フレンドを{}名解除しました", userCodes.size()) : "フレンドを解除しました");
}
