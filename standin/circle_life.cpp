/*
 * Catches circles up with the time that has passed whenever LetCirclesLive is called. Each circle
 * first gets its points, with a change of week where one is due, then requests are answered or a
 * guest arrives; at the end the calling player may be invited. Enter is the common way in, and
 * clears requests and invitations in all circles. Weekly rewards depend on two numbers that belong
 * together: the circle's RewardPoint, and how far each member has already taken rewards.
 */
#include "standin/circle_life.h"

#include "api/records/all.h"
#include "standin/goods.h"
#include "standin/newcomers.h"
#include "standin/periods.h"
#include "standin/progress.h"

namespace standin {

namespace {

// All times here are in seconds, like the moments they are compared with.
constexpr i64 Minute = 60, Day = 24 * 60 * Minute;
constexpr i64 TimeToThink = 30, TimeForAPoint = 10 * Minute, TimeUntilNextGuest = 2 * Minute;
// At a point for ten minutes, this allows at most 1008 points for each neighbour in one go.
constexpr i64 MostTime = 7 * Day;       // more than this does not count, however long nobody has played
constexpr i32 WorthAnInvitation = 100;  // so many points must a member have brought before another circle invites them
constexpr auto Scouts = "C00000003", Welcoming = "C00000001";

bool Names(const std::vector<std::string>& codes, const std::string& code) {
  return std::ranges::find(codes, code) != codes.end();
}
// The first member counts as the leader. The circle must have a member, and the order of Members
// matters.
bool IsLedByNeighbour(const Circle& circle) { return IsNeighbour(circle.Members.front().UserCode); }

/// Puts the week's points back to 0, and with them how far each member has taken the rewards for them. What is left of
/// these comes as presents.
void BeginWeek(Call& call, Circle& circle) {
  for (auto& member : circle.Members) {
    auto* player = call.everyone.Find(member.UserCode);
    if (!player) continue;
    Call theirs{call.world, *player, call.now, call.everyone};
    // Has to come before both numbers go back to 0, as WaitingRewards compares them. It reads the
    // player of the call, hence a call of the member's own.
    if (!IsNeighbour(member.UserCode)) Send(theirs, PresentForTheLate, WaitingRewards(theirs, circle));
    player->Edit(player->Only<CircleMember>(), [](CircleMember& m) { m.ReceiveTimingRewardPoint = 0; });
  }
  // Cleared only after the loop, because the rewards of every member are worked out from it.
  // RankPoint stays: ranks last beyond the week.
  circle.RewardPoint = 0;
}

void BringPoints(Call& call, Circle& circle, i64 now) {
  auto points = static_cast<i32>(std::clamp<i64>(now - circle.PointsUntil, 0, MostTime) / TimeForAPoint);
  if (!points) return;
  // Keeps the unfinished part of a point for next time. After 25 minutes there are 2 points, and
  // PointsUntil stands 5 minutes before now.
  circle.PointsUntil = now - (now - circle.PointsUntil) % TimeForAPoint;
  for (auto& member : circle.Members) {
    auto* player = IsNeighbour(member.UserCode) ? call.everyone.Find(member.UserCode) : nullptr;
    if (!player) continue;
    // Counted for each neighbour: three of them and 2 points add 6 to the circle.
    circle.RankPoint += points, circle.RewardPoint += points;
    player->Edit(player->Only<CircleMember>(), [&](CircleMember& m) { m.ContributionPoint += points; });
    // Puts the last visit less than 90 minutes back, shifted by 7 minutes for each step in Id, so
    // that members do not all appear at the same moment.
    player->Remember().LastSeen = now - (now + member.Id * 7 * Minute) % (90 * Minute);
  }
}

/// What was brought before Monday counts for the week that is over.
void BringPoints(Call& call, Circle& circle) {
  auto now = call.now.UnixSeconds(), monday = WeekOf(call.now).UnixSeconds();
  // A circle without a start begins counting now, not from 0.
  if (!circle.PointsUntil) circle.PointsUntil = now;
  if (circle.PointsUntil < monday) {
    // With 60 minutes left before Monday and 20 minutes gone since, each neighbour brings 6 points
    // to the old week, then rewards are sent and the counters cleared, and the last call brings 2
    // to the new one.
    BringPoints(call, circle, monday);
    BeginWeek(call, circle);
    circle.PointsUntil = monday;
  }
  BringPoints(call, circle, now);
}

/// Leaders of their own circles think about a request for a while. Not all of them say yes.
void AnswerRequests(Call& call, Circle& circle) {
  if (!IsLedByNeighbour(circle)) return;
  // Goes through a copy, since both Enter and the refusal below remove entries from Requests.
  for (auto& code : std::vector(circle.Requests)) {
    auto* player = call.everyone.Find(code);
    if (!player || player->Remembered().AskedCircle + TimeToThink > call.now.UnixSeconds()) continue;
    // Asked anew for each request, because the one before may have taken the last place.
    bool isWelcome = !IsFull(call, circle) && player->Only<User>()->PlayerRank >= circle.LeastRank;
    if (isWelcome) Enter(call, circle, code);
    else std::erase(circle.Requests, code);
  }
}

/// Neighbours come to the circle of a player, one at a time. Each asks once to join; one who was invited joins at once.
void VisitPlayers(Call& call, Circle& circle) {
  auto now = call.now.UnixSeconds();
  if (IsLedByNeighbour(circle) || IsFull(call, circle)) return;
  if (!circle.VisitedAt) circle.VisitedAt = now;
  if (now < circle.VisitedAt + TimeUntilNextGuest) return;
  for (auto& [code, player] : call.everyone.Players) {
    if (!IsNeighbour(code) || call.everyone.CircleOf(code)) continue;
    bool isInvited = IsInvited(call, circle, code);
    if (!isInvited && code <= circle.LastGuest) continue;
    circle.VisitedAt = now;
    // Neighbours with codes up to this one are passed over unless invited, so nobody asks twice.
    // The maximum keeps an invited guest with a lower code from moving the mark back.
    circle.LastGuest = std::max(circle.LastGuest, code);
    if (isInvited || circle.JoinType == CircleJoinTypes::FreeEntry) Enter(call, circle, code);
    else if (!Names(circle.Requests, code)) circle.Requests.push_back(code);
    // One guest for each call, however much time has passed.
    return;
  }
}

/// A member is asked once, and may stay where they are.
void InvitePlayer(Call& call) {
  auto code = std::string(call.player.Only<User>()->Code);
  auto* own = call.everyone.CircleOf(code);
  // Somebody who has asked a circle or left one before is no longer approached as a newcomer.
  bool isFree = !own && !call.player.Remembered().AskedCircle && !call.player.Remembered().LeftCircle;
  bool isNoticed =
      own && own->Code != Scouts && call.player.Only<CircleMember>()->ContributionPoint >= WorthAnInvitation;
  if ((!isFree && !isNoticed) || !call.player.Only<User>()->IsReceiveCircleInvitation) return;
  auto circle = call.everyone.Circles.find(isFree ? Welcoming : Scouts);
  if (circle == call.everyone.Circles.end()) return;
  // A free player can be asked again once the invitation has run out. For a member even an expired
  // entry counts as asked.
  bool wasInvited = isFree ? IsInvited(call, circle->second, code) : circle->second.Invited.contains(code);
  if (!wasInvited) Invite(call, circle->second, code);
}

}  // namespace

CircleStanding StandingOf(const Call& call, const Circle& circle) {
  // RequiredPoint is what it takes to leave a rank. With 100, 200 and 300 required, 250 points
  // pass the first rank and leave 150 of 200 in the second. In the last rank points simply go on
  // growing.
  CircleStanding standing{.Points = circle.RankPoint};
  for (auto& rank : call.world.All<CircleRankMaster>()) {  // in their order
    if (standing.Rank) standing.Points -= standing.Rank->RequiredPoint;
    standing.Rank = rank;
    if (standing.Points < rank->RequiredPoint) break;
  }
  return standing;
}

i32 PlacesLeft(const Call& call, const Circle& circle) {
  // Needs at least one rank in the world's data, or Rank would be empty.
  return StandingOf(call, circle).Rank->MaxMemberCount - static_cast<i32>(circle.Members.size());
}

void Invite(const Call& call, Circle& circle, const std::string& code) {
  circle.Invited[code] = (call.now + InvitationsLast).UnixSeconds();
}
bool IsInvited(const Call& call, const Circle& circle, const std::string& code) {
  auto invitation = circle.Invited.find(code);
  // An invitation is over in the very second it ends.
  return invitation != circle.Invited.end() && call.now.UnixSeconds() < invitation->second;
}

void Enter(Call& call, Circle& circle, const std::string& code) {
  i64 lastId = 0;
  for (auto& [other, existing] : call.everyone.Circles) {
    // Looks through all circles, so that the new Id is higher than that of any member anywhere.
    for (auto& member : existing.Members) lastId = std::max(lastId, member.Id);
    // The code passed in must not refer to an entry of these lists: it is still used after they
    // are cleared.
    std::erase(existing.Requests, code);
    existing.Invited.erase(code);
    std::erase(existing.InvitationsRead, code);
  }
  call.everyone.ThankMembers(circle, call.now);
  circle.Members.push_back({code, lastId + 1});
  auto* player = call.everyone.Find(code);
  player->Remember().WasExpelled = false;
  player->Edit(player->Only<CircleMember>(), [&](CircleMember& m) {
    m.ContributionPoint = 0;
    // Rewards already reached are not for newcomers. Joining at 500 points, they miss the one for
    // 300 and can take the one for 600.
    m.ReceiveTimingRewardPoint = circle.RewardPoint;
  });
  Call theirs{call.world, *player, call.now, call.everyone};
  Count(theirs, MissionConditionTypes::JoinCircle);
}

void LetCirclesLive(Call& call) {
  for (auto& [code, circle] : call.everyone.Circles) {
    // Comes first because points can raise the rank, and with it the number of places that the
    // next two steps check.
    BringPoints(call, circle);
    AnswerRequests(call, circle);
    VisitPlayers(call, circle);
  }
  InvitePlayer(call);
}

void SettleIn(const GameWorld& world, Everyone& everyone, const Circle& circle) {
  for (auto& member : circle.Members) {
    auto* player = everyone.Find(member.UserCode);
    if (!player) continue;
    player->Edit(player->Only<CircleMember>(), [&](CircleMember& m) {
      // Id makes the members differ: 1000 points among 4 members give the one with Id 7 a total of
      // 257.
      m.ContributionPoint = circle.RewardPoint / static_cast<i32>(circle.Members.size()) + static_cast<i32>(member.Id);
    });
    player->Edit(player->Only<CircleSupportCharacterSet>(), [&](CircleSupportCharacterSet& lent) {
      for (auto& student : player->All<Character>()) {
        switch (world.Find<CharacterMaster>(student->CharacterMasterId)->Type) {
          // Later students replace earlier ones, so the last of each type is lent.
          case CharacterTypes::Physical: lent.AttackerCharacterId = student->Id; break;
          case CharacterTypes::Energy: lent.DefenderCharacterId = student->Id; break;
          case CharacterTypes::Agility: lent.SupporterCharacterId = student->Id; break;
          default: break;
        }
      }
    });
    player->ForgetChanges();
  }
}

std::vector<i64> WaitingRewards(Call& call, const Circle& circle) {
  std::vector<i64> packages;
  auto taken = call.player.Only<CircleMember>()->ReceiveTimingRewardPoint;
  for (auto& reward : call.world.All<CircleMissionPointRewardMaster>()) {
    // With rewards taken up to 300 and 600 points earned, the reward for 600 waits, but not those
    // for 300 or 900. Nothing is marked as taken here.
    if (taken < reward->RequiredPoint && reward->RequiredPoint <= circle.RewardPoint) {
      packages.push_back(reward->RewardPackageMasterId);
    }
  }
  return packages;
}

void EarnHelpPoints(Everyone& everyone, Player& player, Instant now) {
  constexpr i32 ForEachStudent = 5;
  auto* circle = everyone.CircleOf(player.Only<User>()->Code);
  auto others = circle ? static_cast<i32>(circle->Members.size()) - 1 : 0;
  auto lent = player.Only<CircleSupportCharacterSet>();
  auto students = !!lent->AttackerCharacterId + !!lent->DefenderCharacterId + !!lent->SupporterCharacterId;
  // Five members, so four others, and three lent students make 4 * 3 * 5 = 60 points a day. Days
  // since the last visit are paid by today's numbers too.
  auto eachDay = others * students * ForEachStudent;
  auto lastVisit = player.Remembered().Day;
  // The first visit pays nothing. A second one on the same day still looks at today.
  auto days = lastVisit ? std::max(1, DaysSince(Instant::FromUnixSeconds(lastVisit), now)) : 0;
  i32 earned = 0;
  for (i32 ago = 0; ago < days; ++ago) {
    bool isOver = ago > 0 || eachDay > 0;  // somebody may still come today
    // While today would pay nothing, IsFirstOn is not asked about it, so today can still pay
    // later.
    if (isOver && IsFirstOn(player.Remember().HelpDays, DayOf(now, -ago))) earned += eachDay;
  }
  if (earned == 0) return;
  player.Edit(lent, [&](CircleSupportCharacterSet& set) { set.HelpPointsToReceive += earned; });
}

}  // namespace standin
