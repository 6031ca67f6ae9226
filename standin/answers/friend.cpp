/*
 * Keeps friendships and the requests that lead to them. A friendship is noted with both players,
 * so Befriend and Part change both sides. A request is noted with its sender alone: the receiver's
 * list is found by searching all players, and rejecting one edits the sender's notes. Ask and
 * Accept check the limits before they call Befriend.
 */
#include <set>

#include "api/endpoints/friends.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/newcomers.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

// Holds for both sides of a friendship; 30 friends are allowed, a 31st is not.
constexpr std::size_t MostFriends = 30;

std::string MyCode(Call& call) { return call.player.Only<User>()->Code; }

bool Knows(const std::vector<std::string>& codes, const std::string& code) {
  return std::ranges::find(codes, code) != codes.end();
}

list<one<UserProfile>> Profiles(Call& call, const std::vector<std::string>& codes) {
  list<one<UserProfile>> profiles;
  for (auto& code : codes) {
    // Codes without a profile are left out, so the answer can be shorter than the list of codes.
    if (auto profile = ProfileOf(call, code)) profiles.push_back(profile);
  }
  return profiles;
}

std::vector<std::string> WhoAskMe(Call& call) {
  std::vector<std::string> codes;
  // Goes through all players, since nothing is stored with the receiver.
  for (auto& [code, other] : call.everyone.Players) {
    if (Knows(other.Remembered().RequestsSent, MyCode(call))) codes.push_back(code);
  }
  return codes;
}

/// Neighbours accept at once, except for those of low rank, to whom requests stay open.
bool AnswersNow(const std::string& code, Player& other) {
  // Rank 10 itself already accepts; at rank 9 the request stays open.
  constexpr i32 LeastRank = 10;
  return IsNeighbour(code) && other.Only<User>()->PlayerRank >= LeastRank;
}

// Looks neither for limits nor for an existing friendship, so callers must have checked. Requests
// in both directions are erased, so none stays open between friends.
void Befriend(Call& call, const std::string& code, Player& other) {
  auto mine = MyCode(call);
  std::erase(call.player.Remember().RequestsSent, code);
  std::erase(other.Remember().RequestsSent, mine);
  call.player.Remember().Friends.push_back(code);
  other.Remember().Friends.push_back(mine);
}

FriendRequestResultTypes Ask(Call& call, const std::string& code) {
  using enum FriendRequestResultTypes;
  auto* other = call.everyone.Find(code);
  if (!other || code == MyCode(call)) throw Refusal{"unknown", "プレイヤーが見つかりません。"};
  auto& notes = call.player.Remembered();
  // Comes before the limits: who asks again hears of the earlier request even when a list is full
  // by now.
  if (Knows(notes.RequestsSent, code) || Knows(notes.Friends, code)) return AlreadyRequest;
  if (notes.Friends.size() >= MostFriends) return TooManyMyFriend;
  if (other->Remembered().Friends.size() >= MostFriends) return TooManyYourFriend;
  // If the other one has already asked, asking back counts as accepting.
  if (AnswersNow(code, *other) || Knows(other->Remembered().RequestsSent, MyCode(call))) Befriend(call, code, *other);
  else call.player.Remember().RequestsSent.push_back(code);
  return Success;
}

/// Makes friends with all of them who still ask, or with nobody.
FriendAcceptResultTypes Accept(Call& call, std::set<std::string> codes) {
  // With 28 friends, 2 more fit and 3 do not.
  auto isFull = [](Player& player, std::size_t more) {
    return player.Remembered().Friends.size() + more > MostFriends;
  };
  // Requests withdrawn meanwhile are dropped without a word. The set has removed duplicates, so
  // its size is the number of new friends.
  std::erase_if(codes, [&](auto& code) {
    auto* other = call.everyone.Find(code);
    return !other || !Knows(other->Remembered().RequestsSent, MyCode(call));
  });
  if (codes.empty()) throw Refusal{"unknown", "申請が見つかりません。"};
  // All limits are checked before the first friendship is made. Each of the others gains one
  // friend, the player as many as there are codes.
  for (auto& code : codes) {
    if (isFull(*call.everyone.Find(code), 1)) return FriendAcceptResultTypes::TooManyYourFriend;
  }
  if (isFull(call.player, codes.size())) return FriendAcceptResultTypes::TooManyMyFriend;
  for (auto& code : codes) Befriend(call, code, *call.everyone.Find(code));
  return FriendAcceptResultTypes::Success;
}

void Part(Call& call, const std::string& code) {
  std::erase(call.player.Remember().Friends, code);
  // The player's own side is cleared even when the other player is not found.
  if (auto* other = call.everyone.Find(code)) std::erase(other->Remember().Friends, MyCode(call));
}

}  // namespace

void AddFriendAnswers(Routes& routes) {
  routes.On(GetApiFriends, [](Call& call) { return Profiles(call, call.player.Remembered().Friends); });
  routes.On(GetApiFriendsSearch, [](Call& call, const text& code) { return ProfileOf(call, code); });
  routes.On(GetApiFriendsSentRequests,
            [](Call& call) { return Profiles(call, call.player.Remembered().RequestsSent); });
  routes.On(GetApiFriendsReceivedRequests, [](Call& call) { return Profiles(call, WhoAskMe(call)); });

  routes.On(PostApiFriendsSendRequest,
            [](Call& call, const text& code) { return one(FriendRequestResult{Ask(call, code)}); });
  routes.On(PostApiFriendsCancelRequest, [](Call& call, const FriendPayload& payload) {
    std::size_t taken = 0;
    bool isGranted = false;
    for (auto& code : payload.UserCodes) {
      taken += std::erase(call.player.Remember().RequestsSent, std::string(code));
      isGranted |= Knows(call.player.Remembered().Friends, code);
    }
    // Refuses only if nothing was withdrawn and one of them is a friend by now. In a mixed list,
    // one withdrawn request is enough for success.
    if (!taken && isGranted) throw Refusal{"friend", "申請はすでに承認され、\nフレンドになっています。"};
    return one(FriendCancelResult{});
  });
  routes.On(PostApiFriendsAcceptRequest, [](Call& call, const FriendPayload& payload) {
    return one(FriendAcceptResult{Accept(call, {payload.UserCodes.begin(), payload.UserCodes.end()})});
  });
  routes.On(PostApiFriendsRejectRequest, [](Call& call, const FriendPayload& payload) {
    for (auto& code : payload.UserCodes) {
      if (auto* other = call.everyone.Find(code)) std::erase(other->Remember().RequestsSent, MyCode(call));
    }
    return one(FriendRejectResult{});
  });
  routes.On(PostApiFriendsRemove, [](Call& call, const FriendPayload& payload) {
    for (auto& code : payload.UserCodes) Part(call, code);
    return one(FriendRemoveResult{});
  });
}

}  // namespace standin
