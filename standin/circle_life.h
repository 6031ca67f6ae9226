#pragma once

#include "standin/routes.h"

struct CircleRankMaster;

namespace standin {

/// How far a circle has come: its rank, and the points that count for the next one.
struct CircleStanding {
  one<CircleRankMaster> Rank;
  i32 Points{};
};
CircleStanding StandingOf(const Call& call, const Circle& circle);
i32 PlacesLeft(const Call& call, const Circle& circle);
inline bool IsFull(const Call& call, const Circle& circle) { return PlacesLeft(call, circle) <= 0; }

inline constexpr std::chrono::days InvitationsLast{10};
/// Asks somebody to join. The invitation ends by itself.
void Invite(const Call& call, Circle& circle, const std::string& code);
bool IsInvited(const Call& call, const Circle& circle, const std::string& code);

/// Makes somebody a member. Their requests to circles, and invitations from circles, are over then.
void Enter(Call& call, Circle& circle, const std::string& code);

/// What neighbours have done since anybody looked: they bring points to their circles, answer requests, ask to join the
/// circles of others, and invite whom they like.
void LetCirclesLive(Call& call);

/// What the students whom the player lends have earned by helping the others since the last visit. Each day pays once,
/// today as soon as there is somebody to help.
void EarnHelpPoints(Everyone& everyone, Player& player, Instant now);
/// Gives the neighbours in a circle lent students and points, as if they had played for a while.
void SettleIn(const GameWorld& world, Everyone& everyone, const Circle& circle);
/// Reward packages for what the circle has earned this week since the player last took some.
std::vector<i64> WaitingRewards(Call& call, const Circle& circle);

}  // namespace standin
