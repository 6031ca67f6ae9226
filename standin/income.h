#pragma once

#include <chrono>

#include "standin/goods.h"

struct Volunteer;

namespace standin {

// What comes in while the player is away: pay for part-time work, and volunteers who help in town.

/// What has gathered since the last time; it begins anew.
Things GiveIncome(Call& call);
/// What so much time would have brought, so many times: of everything, or of one kind of reward alone.
Things GiveIncome(Call& call, std::chrono::minutes time, i32 times = 1, opt<i64> miningRewardMasterId = {});

/// How many more can go today. Those who are under way count.
i32 VolunteersLeftToday(Call& call);
/// A new list of help that is asked for, with as much as the day allows, and always some to choose from. What is under way
/// goes on.
void AskForVolunteers(Call& call);
/// The day allows more now.
void AskForMoreVolunteers(Call& call);
/// The same at the beginning of a day, when somebody may just be choosing whom to send: what they have before them can
/// still be begun, though it is on no list any more.
void AskForVolunteersOfTheDay(Call& call);
/// What can be begun, or is under way; none for anything else.
one<Volunteer> FindVolunteering(Call& call, i64 id);
/// The rewards of a finished one; nothing before.
Things EndVolunteering(Call& call, const one<Volunteer>& work);

}  // namespace standin
