/*
 * Answers a player's requests about circles: founding and joining them, leading them, and
 * collecting what they earn. AddCircleAnswers ties the endpoints to handlers and leaves those of
 * the leader to AddLeading. The handlers work on the circles in call.everyone and on the player's
 * own records, so a later request sees what an earlier one changed. MyCircle and LedCircle stop a
 * request with a Refusal when the player has no circle or does not lead it. Whoever leaves is paid
 * through Leave before the membership ends, because the payouts still need the circle.
 */
#include "api/endpoints/circle.h"

#include <set>

#include <fmt/core.h>

#include "api/records/all.h"
#include "base/random.h"
#include "standin/answers/answers.h"
#include "standin/circle_battle.h"
#include "standin/circle_life.h"
#include "standin/goods.h"
#include "standin/newcomers.h"
#include "standin/periods.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

// Help points are paid in this item, one for each point, both by present in SendThanks and
// directly in ReceiveHelp.
constexpr i64 CircleMedal = 21003;
// The refusal text in Found names the 24 hours as well, so the two have to change together.
constexpr std::chrono::hours WaitAfterLeaving{24};

std::string MyCode(Call& call) { return call.player.Only<User>()->Code; }

// Null gives an empty result, so callers can pass on a failed lookup without checking it first.
one<CircleResult> ResultOf(Call& call, const Circle* circle) {
  if (!circle) return {};
  auto standing = StandingOf(call, *circle);
  return CircleResult{.CircleCode = circle->Code,
                      .Rank = standing.Rank->Rank,
                      .RankPoint = standing.Points,
                      .RewardPoint = circle->RewardPoint,
                      .MemberCount = static_cast<i32>(circle->Members.size()),
                      .Name = PlayerText(circle->Name),
                      .Introduction = PlayerText(circle->Introduction),
                      .Message = PlayerText(circle->Message),
                      .JoinType = circle->JoinType,
                      .CircleThumbnailFrameMasterId = circle->FrameId,
                      .CircleThumbnailIconMasterId = circle->IconId};
}

// Serves members and outsiders alike. Without an id the person counts as an outsider and gets the
// role None, whatever leads says. An unknown code gives an empty result.
one<CircleMemberResult> MemberOf(Call& call, const std::string& code, opt<i64> id = {}, bool leads = false) {
  auto* player = call.everyone.Find(code);
  if (!player) return {};
  auto user = player->Only<User>();
  auto member = WithFace(CircleMemberResult{.CircleMemberId = id,
                                            .UserCode = code,
                                            .UserName = user->Name,
                                            .PlayerRank = user->PlayerRank,
                                            .TrophyMasterId = IdOf(user->TrophyMasterId),
                                            .LastPlayedAt = LastSeen(*player),
                                            .AllCombatPower = user->TotalCombatPower,
                                            .RoleType = !id     ? CircleRoleTypes::None
                                                        : leads ? CircleRoleTypes::Leader
                                                                : CircleRoleTypes::Member,
                                            .ContributionPoint = player->Only<CircleMember>()->ContributionPoint,
                                            .IsOwn = player == &call.player},
                         *player);
  auto support = player->Only<CircleSupportCharacterSet>();
  // Fills one support slot. If the slot is empty or the player has no such character, master and
  // rarity stay unset; the comma keeps both assignments under the same condition.
  auto show = [&](opt<i64> character, opt<i64>& master, opt<CharacterRarities>& rarity) {
    auto found = character ? player->Find<Character>(*character) : one<Character>();
    if (found) master = i64(found->CharacterMasterId), rarity = found->CharacterRarity;
  };
  show(support->AttackerCharacterId, member.AttackerCharacterMasterId, member.AttackerCharacterRarity);
  show(support->DefenderCharacterId, member.DefenderCharacterMasterId, member.DefenderCharacterRarity);
  show(support->SupporterCharacterId, member.SupporterCharacterMasterId, member.SupporterCharacterRarity);
  return member;
}

list<one<CircleMemberResult>> MembersOf(Call& call, const Circle* circle) {
  list<one<CircleMemberResult>> members;
  if (!circle) return members;
  for (auto& note : circle->Members) {
    // The first note in Members is the leader's, and no other field marks the role. The comparison
    // is by address, so the loop must go over references: a copied note would never match.
    members.push_back(MemberOf(call, note.UserCode, note.Id, &note == &circle->Members.front()));
  }
  return members;
}

// No id is passed on, so these people are shown with the role None. Used for those who have asked
// to join and those who are invited.
list<one<CircleMemberResult>> Outsiders(Call& call, const std::vector<std::string>& codes) {
  list<one<CircleMemberResult>> people;
  for (auto& code : codes) people.push_back(MemberOf(call, code));
  return people;
}

// For handlers that make no sense without a circle. Those that can answer without one call
// CircleOf themselves and handle null.
Circle& MyCircle(Call& call) {
  auto* circle = call.everyone.CircleOf(MyCode(call));
  if (!circle) throw Refusal{"circle", "サークルに所属していません"};
  return *circle;
}

/// Only the leader decides about the circle.
Circle& LedCircle(Call& call) {
  auto& circle = MyCircle(call);
  // Leading means standing first in Members, which is why PostApiCircleTransferLeader only has to
  // swap two notes.
  if (circle.Members.front().UserCode != MyCode(call)) throw Refusal{"circle", "リーダーだけができます。"};
  return circle;
}

/// Nobody is left who could thank the player for the students who have helped.
void SendThanks(Call& call) {
  auto support = call.player.Only<CircleSupportCharacterSet>();
  // With nothing to receive, no present is sent, so calling this repeatedly does no harm.
  if (support->HelpPointsToReceive == 0) return;
  Send(call, PresentForTheLate, ThingTypes::Item, CircleMedal, support->HelpPointsToReceive);
  // Set to zero once the present is sent, or the next call would pay the same points again.
  call.player.Edit(support, [](CircleSupportCharacterSet& s) { s.HelpPointsToReceive = 0; });
}

/// What somebody has earned as a member comes as presents.
void Leave(Call& call, Circle& circle, const std::string& code) {
  auto* player = call.everyone.Find(code);
  if (player && !IsNeighbour(code)) {
    // The one who leaves may not be the one who asks, as when a leader expels somebody. The
    // presents must reach the person leaving, so the payouts run on a call made out for them.
    Call theirs{call.world, *player, call.now, call.everyone};
    SendRewards(theirs, player->Where<Mission>([](auto& mission) {
      return mission.Category == MissionCategories::CircleDaily || mission.Category == MissionCategories::CircleWeekly;
    }));
    Send(theirs, PresentForTheLate, WaitingRewards(theirs, circle));
    // Help points are brought up to the present moment first, so that SendThanks pays out the
    // final sum.
    EarnHelpPoints(call.everyone, *player, call.now);
    SendThanks(theirs);
    PayCircleBattles(theirs);
  }
  // Must stay last: until here the player is still a member and the circle still lists them, as
  // the payouts above expect.
  call.everyone.LeaveCircle(code, call.now);
}

// Leaving by one's own choice starts the wait that EndOfWait measures. Expulsion calls Leave
// directly and so does not set this time.
void LeaveFreely(Call& call, Circle& circle) {
  Leave(call, circle, MyCode(call));
  call.player.Remember().LeftCircle = call.now.UnixSeconds();
}

/// When somebody who has left a circle may found or join the next.
opt<Instant> EndOfWait(Call& call) {
  // Somebody who left at 10:00 on Monday is held back until 10:00 on Tuesday. At exactly that
  // moment end is no longer later than now, and the result is empty, meaning there is no wait.
  auto end = Instant::FromUnixSeconds(call.player.Remembered().LeftCircle) + WaitAfterLeaving;
  return end > call.now ? opt<Instant>(end) : std::nullopt;
}

std::vector<Circle*> InvitingCircles(Call& call) {
  std::vector<Circle*> inviting;
  for (auto& [code, circle] : call.everyone.Circles) {
    if (IsInvited(call, circle, MyCode(call))) inviting.push_back(&circle);
  }
  return inviting;
}
// AskToJoin turns down a second request while this finds one, so the first match is enough.
Circle* AskedCircle(Call& call) {
  for (auto& [code, circle] : call.everyone.Circles) {
    if (std::ranges::find(circle.Requests, MyCode(call)) != circle.Requests.end()) return &circle;
  }
  return nullptr;
}

// The order of the checks decides what the player is told: membership comes before a pending
// request, that before an expulsion, and the wait comes last. A player who was expelled and has
// asked another circle therefore sees Pending.
CircleCurrentStatusResult StatusOf(Call& call) {
  using enum CircleCurrentStatuses;
  LetCirclesLive(call);
  if (auto* circle = call.everyone.CircleOf(MyCode(call))) {
    // A player alone in the circle has nobody to be thanked by, so the points go out as a present
    // here.
    if (circle->Members.size() == 1) SendThanks(call);
    // An invitation is new until the player's code stands in that circle's InvitationsRead, which
    // GetApiCircleInvitations sees to. One unread invitation is enough to turn Joined into
    // NewInvited.
    auto isNew = std::ranges::any_of(InvitingCircles(call), [&](auto* inviting) {
      return std::ranges::find(inviting->InvitationsRead, MyCode(call)) == inviting->InvitationsRead.end();
    });
    return {.Status = isNew ? NewInvited : Joined, .CircleCode = circle->Code};
  }
  if (auto* circle = AskedCircle(call)) return {.Status = Pending, .CircleCode = circle->Code};
  if (call.player.Remembered().WasExpelled) return {.Status = Expelled};
  if (auto end = EndOfWait(call)) return {.Status = WaitingPeriod, .AvailableAt = end};
  return {.Status = None};
}

CircleJoinRequestResultStatuses AskToJoin(Call& call, const std::string& code) {
  using enum CircleJoinRequestResultStatuses;
  auto circle = call.everyone.Circles.find(code);
  if (circle == call.everyone.Circles.end()) return NotFound;
  // Being in a circle already and still having to wait give the same answer, Error.
  if (call.everyone.CircleOf(MyCode(call)) || EndOfWait(call)) return Error;
  if (AskedCircle(call)) return AlreadyRequested;
  // Checked before the ways in part, so a full circle takes neither guests nor free entries, nor
  // any new request.
  if (IsFull(call, circle->second)) return Full;
  // An invitation opens the circle even if its JoinType asks for approval. The comma runs Enter
  // first and then returns Joined.
  if (IsInvited(call, circle->second, MyCode(call)) || circle->second.JoinType == CircleJoinTypes::FreeEntry)
    return Enter(call, circle->second, MyCode(call)), Joined;
  circle->second.Requests.push_back(MyCode(call));
  call.player.Remember().AskedCircle = call.now.UnixSeconds();
  return Requested;
}

bool IsProper(const CirclePayload& payload) {
  // The qualified name reaches the check for a single text in standin. Unqualified, ordinary
  // lookup would stop at this function of the same name.
  return standin::IsProper(payload.Name) && standin::IsProper(payload.Introduction) &&
         standin::IsProper(payload.Message);
}
/// Texts that are missing stay as they were.
void Write(Circle& circle, const CirclePayload& payload) {
  auto write = [](std::string& to, const player_text& written) {
    if (!written.IsMissing()) to = written.Raw();
  };
  write(circle.Name, payload.Name), write(circle.Introduction, payload.Introduction);
  write(circle.Message, payload.Message);
  // Looks at the circle and not at the payload: a missing name is fine when the circle already has
  // one, but a new circle without a name is refused.
  if (circle.Name.empty()) throw Refusal{"circle", "サークル名を入力してください。"};
  // Unlike the texts, these are taken over as they come, so an edit has to send the current values
  // again to keep them.
  circle.JoinType = payload.JoinType;
  circle.FrameId = payload.CircleThumbnailFrameMasterId;
  circle.IconId = payload.CircleThumbnailIconMasterId;
}

one<CircleResult> Found(Call& call, const CirclePayload& payload) {
  if (call.everyone.CircleOf(MyCode(call))) throw Refusal{"circle", "すでにサークルに所属しています。"};
  if (EndOfWait(call)) throw Refusal{"circle", "サークルをやめてから24時間は、新しいサークルを作れません。"};
  // Improper texts give an empty answer instead of a Refusal, and this happens before any circle
  // is created.
  if (!IsProper(payload)) return {};
  std::string code;
  // Draws again until the code is free, since the code is the key in Circles and a duplicate would
  // hand out somebody else's circle. The numbers already have eight digits, as in C10000000, so
  // the padding adds nothing.
  do code = fmt::format("C{:08}", Random::Whole(10'000'000, 99'999'999));
  while (call.everyone.Circles.contains(code));
  auto& circle = call.everyone.Circles[code];
  circle.Code = code;
  Write(circle, payload);
  // The founder enters an empty circle and so comes first in Members, which makes them its leader.
  Enter(call, circle, MyCode(call));
  return ResultOf(call, &circle);
}

CircleApproveRequestResultStatuses Approve(Call& call, const std::string& code) {
  auto& circle = LedCircle(call);
  // Only somebody who has asked can be approved; a request withdrawn in the meantime ends here as
  // NotFound.
  if (std::ranges::find(circle.Requests, code) == circle.Requests.end()) {
    return CircleApproveRequestResultStatuses::NotFound;
  }
  if (IsFull(call, circle)) return CircleApproveRequestResultStatuses::Full;
  Enter(call, circle, code);
  return CircleApproveRequestResultStatuses::Success;
}

CircleInviteResultStatuses AskToCome(Call& call, const std::string& code) {
  auto& circle = LedCircle(call);
  auto* guest = call.everyone.Find(code);
  // An unknown player and one who does not want invitations give the same answer.
  if (!guest || !guest->Only<User>()->IsReceiveCircleInvitation) return CircleInviteResultStatuses::Error;
  // Being in any circle counts, not just in this one.
  if (call.everyone.CircleOf(code)) return CircleInviteResultStatuses::Member;
  if (IsInvited(call, circle, code)) return CircleInviteResultStatuses::AlreadyInvited;
  Invite(call, circle, code);
  return CircleInviteResultStatuses::Success;
}

/// What several are told together: done, if it was for any of them, or else the first reason against it.
template <class Status, class Each>
Status ForAll(const CircleUserCodesPayload& payload, Each each) {
  opt<Status> answer;
  for (auto& code : payload.UserCodes) {
    auto status = each(std::string(code));
    // A success replaces whatever came before and is not replaced by a later failure. Member,
    // AlreadyInvited, Success gives Success; Member, AlreadyInvited gives Member. The loop goes on
    // after a success, because each code still has to be handled.
    if (!answer || status == Status::Success) answer = status;
  }
  // With no codes there is no first reason, so the answer is Error.
  return answer ? *answer : Status::Error;
}

CircleCancelInviteResultStatuses TakeBackInvitation(Call& call, const std::string& code) {
  auto& circle = LedCircle(call);
  // Only membership of this very circle is in the way. If there was no invitation, the erase does
  // nothing and the answer is still Success.
  if (call.everyone.CircleOf(code) == &circle) return CircleCancelInviteResultStatuses::AlreadyJoined;
  circle.Invited.erase(code);
  return CircleCancelInviteResultStatuses::Success;
}

/// What the circle has earned since the player last looked.
Things ReceiveRewards(Call& call) {
  auto& circle = MyCircle(call);
  auto member = call.player.Only<CircleMember>();
  Things received;
  for (auto package : WaitingRewards(call, circle)) Add(received, GivePackage(call, package));
  // Moves the player's mark up to the circle's present points. This has to follow WaitingRewards,
  // or the rewards would be reckoned from the new mark.
  call.player.Edit(member, [&](CircleMember& m) { m.ReceiveTimingRewardPoint = circle.RewardPoint; });
  return received;
}

/// Each of the others thanks the player for the students who have helped them.
list<one<CircleMemberResult>> ReceiveHelp(Call& call) {
  list<one<CircleMemberResult>> helpers;
  auto support = call.player.Only<CircleSupportCharacterSet>();
  auto points = support->HelpPointsToReceive;
  if (points == 0) return helpers;
  auto members = MembersOf(call, &MyCircle(call));
  auto others = static_cast<i32>(members.size()) - 1;
  // Without other members there is nobody to divide by or to show as a helper. The points must
  // still be untouched here, since SendThanks reads them again.
  if (others == 0) return SendThanks(call), helpers;
  call.player.Edit(support, [](CircleSupportCharacterSet& s) { s.HelpPointsToReceive = 0; });
  for (auto& member : members) {
    if (member->IsOwn) continue;
    // Divides what is left by those still to come, so nothing is lost to rounding: 10 points among
    // 3 others give 10/3 = 3, then 7/2 = 3, then 4/1 = 4. With 2 points among 3, the first gets
    // 2/3 = 0 and is left out, and the others give 1 each.
    auto medals = points / others--;  // the last one gives what is left
    if (medals == 0) continue;
    points -= medals;
    Things help;
    Give(call, help, ThingTypes::Item, CircleMedal, medals);
    // Works on a copy, which alone carries the points received.
    auto helper = *member;
    helper.ReceivedSupportPoints = help.front();
    helpers.push_back(helper);
  }
  return helpers;
}

one<BooleanResult> SetSupport(Call& call, const CircleSupportCharactersPayload& payload) {
  std::set<i64> lent;
  for (auto& student : {payload.AttackerCharacterId, payload.DefenderCharacterId, payload.SupporterCharacterId}) {
    // Empty slots are skipped, so several may stay empty; only a student chosen twice is refused.
    // This happens before the edit, so the old choice remains.
    if (student && !lent.insert(*student).second) throw Refusal{"circle", "同じ生徒を二度選ぶことはできません。"};
  }
  call.player.Edit(call.player.Only<CircleSupportCharacterSet>(), [&](CircleSupportCharacterSet& s) {
    s.AttackerCharacterId = payload.AttackerCharacterId;
    s.DefenderCharacterId = payload.DefenderCharacterId;
    s.SupporterCharacterId = payload.SupporterCharacterId;
  });
  EarnHelpPoints(call.everyone, call.player, call.now);
  Count(call, MissionConditionTypes::SupportCharacterSetCount);
  return Done();
}

// The endpoints for leaders. Their handlers get the circle from LedCircle, directly or through a
// helper, before they change anything.
void AddLeading(Routes& routes) {
  routes.On(PostApiCircleApprove,
            [](Call& call, const text& code) { return one(CircleApproveRequestResult{Approve(call, code)}); });
  routes.On(PostApiCircleBulkApprove, [](Call& call) {  // all of them, or nobody
    auto& circle = LedCircle(call);
    // With 3 places left and 4 requests nobody enters; with 4 places all do.
    if (PlacesLeft(call, circle) < std::ssize(circle.Requests)) {
      return one(CircleApproveRequestResult{CircleApproveRequestResultStatuses::Full});
    }
    // Goes over a copy, so that changes to Requests during Enter cannot upset the loop.
    for (auto& code : std::vector(circle.Requests)) Enter(call, circle, code);
    return one(CircleApproveRequestResult{});
  });
  routes.On(PostApiCircleReject, [](Call& call, const text& code) {
    // The answer tells whether there was such a request to remove.
    return Done(std::erase(LedCircle(call).Requests, std::string(code)) > 0);
  });
  routes.On(PostApiCircleBulkReject, [](Call& call) {
    LedCircle(call).Requests.clear();
    return Done();
  });
  routes.On(PostApiCircleInvite, [](Call& call, const CircleUserCodesPayload& payload) {
    return one(CircleInviteResult{
        ForAll<CircleInviteResultStatuses>(payload, [&](const auto& code) { return AskToCome(call, code); })});
  });
  routes.On(PostApiCircleCancelInvite, [](Call& call, const CircleUserCodesPayload& payload) {
    return one(CircleCancelInviteResult{ForAll<CircleCancelInviteResultStatuses>(
        payload, [&](const auto& code) { return TakeBackInvitation(call, code); })});
  });
  routes.On(PostApiCircleEditInformation, [](Call& call, const CirclePayload& payload) {
    if (!IsProper(payload)) return Done(false);
    Write(LedCircle(call), payload);
    return Done();
  });
  routes.On(PostApiCircleExpulsion, [](Call& call, const CircleMemberIdsPayload& payload) {
    auto& circle = LedCircle(call);
    if (IsCircleBattle(call)) return one(CircleExpulsionResult{CircleExpulsionResultStatuses::BindingTime});
    // Leave takes people out of the circle, so the loop needs a copy of the members.
    for (auto& member : std::vector(circle.Members)) {
      bool isNamed = std::ranges::find(payload.CircleMemberIds, member.Id) != payload.CircleMemberIds.end();
      // Leaders cannot expel themselves, even if their own id is among those sent; it is passed
      // over without an error.
      if (!isNamed || member.UserCode == MyCode(call)) continue;
      Leave(call, circle, member.UserCode);
      // Makes StatusOf answer Expelled until the player asks for recommendations.
      if (auto* player = call.everyone.Find(member.UserCode)) player->Remember().WasExpelled = true;
    }
    return one(CircleExpulsionResult{});
  });
  routes.On(PostApiCircleTransferLeader, [](Call& call, opt<i64> member) {
    auto& members = LedCircle(call).Members;
    auto next = std::ranges::find(members, member ? *member : i64(0), &CircleMemberNote::Id);
    if (next == members.end()) return one(CircleTransferLeaderResult{CircleTransferLeaderResultStatuses::NotFound});
    // The notes change places whole, so each keeps its id: A, B, C with C named becomes C, B, A.
    // Naming the present leader changes nothing.
    std::iter_swap(members.begin(), next);
    return one(CircleTransferLeaderResult{});
  });
  routes.On(PostApiCircleDisband, [](Call& call) {
    auto& circle = LedCircle(call);
    if (IsCircleBattle(call)) return one(CircleDisbandResult{CircleDisbandResultStatuses::BindingTime});
    // The leader must be the last one left, so nobody loses the circle without having been paid by
    // Leave.
    if (circle.Members.size() > 1) return one(CircleDisbandResult{CircleDisbandResultStatuses::MembersRemaining});
    LeaveFreely(call, circle);
    // The code is copied because the original lives inside the circle that is being erased.
    call.everyone.Circles.erase(std::string(circle.Code));
    return one(CircleDisbandResult{});
  });
}

}  // namespace

void AddCircleAnswers(Routes& routes) {
  routes.On(GetApiCircleCurrentStatus, [](Call& call) { return one(StatusOf(call)); });
  routes.On(GetApiCircleRecommendations, [](Call& call) {
    // From here on StatusOf moves past Expelled to the wait or to None.
    call.player.Remember().WasExpelled = false;  // who looks for another circle has been told
    list<one<CircleResult>> circles;
    for (auto& [code, circle] : call.everyone.Circles) circles.push_back(ResultOf(call, &circle));
    return circles;
  });
  routes.On(GetApiCircleInvitations, [](Call& call) {
    list<one<CircleResult>> circles;
    for (auto* circle : InvitingCircles(call)) {
      circles.push_back(ResultOf(call, circle));
      // InvitingCircles has picked only circles that invite the player, so the entry is there, and
      // it holds the time when the invitation ends.
      circles.back().Edit().InviteExpiredAt = Instant::FromUnixSeconds(circle->Invited[MyCode(call)]);
      // Removed before it is added, so the code stands in the list once however often the player
      // looks.
      std::erase(circle->InvitationsRead, MyCode(call));
      circle->InvitationsRead.push_back(MyCode(call));
    }
    return circles;
  });
  routes.On(GetApiCircleSearch, [](Call& call, const text& code) {
    auto circle = call.everyone.Circles.find(code);
    return ResultOf(call, circle == call.everyone.Circles.end() ? nullptr : &circle->second);
  });
  routes.On(GetApiCircleMyCircle, [](Call& call) { return ResultOf(call, call.everyone.CircleOf(MyCode(call))); });
  routes.On(GetApiCircleMembers, [](Call& call) { return MembersOf(call, call.everyone.CircleOf(MyCode(call))); });
  routes.On(GetApiCircleRequests, [](Call& call) {
    LetCirclesLive(call);
    return Outsiders(call, MyCircle(call).Requests);
  });
  routes.On(GetApiCircleInvitedMembers, [](Call& call) {
    std::vector<std::string> codes;
    for (auto& [code, until] : MyCircle(call).Invited) {
      // Standing in Invited is not enough to be shown; IsInvited decides whether the invitation
      // still counts.
      if (IsInvited(call, MyCircle(call), code)) codes.push_back(code);
    }
    return Outsiders(call, codes);
  });
  routes.On(GetApiCircleAvailableThumbnails, [](Call& call) {
    CircleThumbnailResult all;
    for (auto& frame : call.world.All<CircleThumbnailFrameMaster>())
      all.CircleThumbnailFrameMasterIds.push_back(frame->Id);
    for (auto& icon : call.world.All<CircleThumbnailIconMaster>()) all.CircleThumbnailIconMasterIds.push_back(icon->Id);
    return one(all);
  });

  routes.On(PostApiCircleCreate, Found);
  routes.On(PostApiCircleJoinRequest,
            [](Call& call, const text& code) { return one(CircleJoinRequestResult{AskToJoin(call, code)}); });
  routes.On(PostApiCircleCancelJoinRequest, [](Call& call) {
    LetCirclesLive(call);
    if (call.everyone.CircleOf(MyCode(call)))
      return one(CircleCancelJoinRequestResult{CircleCancelJoinRequestResultStatuses::AlreadyJoined});
    // Having no request is no error: the answer is the same as after taking one back.
    if (auto* circle = AskedCircle(call)) std::erase(circle->Requests, MyCode(call));
    return one(CircleCancelJoinRequestResult{});
  });
  routes.On(PostApiCircleLeave, [](Call& call) {
    auto& circle = MyCircle(call);
    bool leads = circle.Members.front().UserCode == MyCode(call);
    // A leader has to hand over the lead first, or disband the circle when alone. This is checked
    // before the battle, so leaders get this answer at any time.
    if (leads) return one(CircleLeaveResult{CircleLeaveResultStatuses::RollTypeLeader});
    if (IsCircleBattle(call)) return one(CircleLeaveResult{CircleLeaveResultStatuses::BindingTime});
    LeaveFreely(call, circle);
    return one(CircleLeaveResult{});
  });
  routes.On(PostApiCircleReceiveReward, ReceiveRewards);
  routes.On(PostApiCircleSetSupportCharacters, SetSupport);
  routes.On(PostApiCircleHelpPointsReceive, ReceiveHelp);
  AddLeading(routes);
}

}  // namespace standin
