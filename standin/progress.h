#pragma once

#include "standin/goods.h"

struct Character;
struct LocationNodeMaster;
struct Mission;
struct MissionMaster;

namespace standin {

/// Something happened that missions may count. Those for specific things look at `target`, what it happened to.
void Count(Call& call, MissionConditionTypes what, i64 amount = 1, i64 target = 0);

/// Some missions look at what the player has, not at what they do: all that was done in a call is over by then.
void CountWhatIsThere(Call& call);

/// What has been reached with this count, stage by stage. The rewards wait until the player takes them.
void SetCount(Call& call, const one<Mission>& mission, i64 count);

/// The reward packages of all stages that were reached since the last time. Then the next stage is the current one.
std::vector<i64> TakeRewards(Call& call, const one<Mission>& mission);
/// What keeps the player from the rewards of a mission: something is missing, or they belong to a later day, or are gone.
std::optional<Refusal> ObstacleTo(Call& call, const MissionMaster& mission);
/// Missions that end: what was reached and not taken comes as presents, with the chests that their points have filled.
void SendRewards(Call& call, std::vector<one<Mission>> missions);

/// How close a student is: as close as the style of hers that knows the player best. 0 without any.
i32 AffectionOf(Call& call, i64 style);
/// How close somebody can be at their rarity.
i32 AffectionLimit(const GameWorld& world, const Character& character);
void AddAffection(Call& call, const one<Character>& character, i32 points, AffectionActionType action,
                  opt<bool> isSuccess = {});
/// The titles for being as close to a student as this, as far as the player doesn't have them yet.
Things AwardTitles(Call& call, const Character& character);
void AddRankPoints(Call& call, i32 points);
void AddMiningPoints(Call& call, i32 points);
void AddMissionPoints(Call& call, i64 kind, i32 points);
/// Whatever a member earns counts for the whole circle.
void AddCirclePoints(Call& call, i32 points);

/// Why the player can't enter a place of a map yet, or no more.
std::optional<Refusal> ObstacleTo(Call& call, const LocationNodeMaster& node);
/// The player is past this place of a map. Returns whether it is the first time.
bool Clear(Call& call, const LocationNodeMaster& node);

/// How many students the player has drawn for.
i64 DrawsOf(const Call& call);

/// Begins those that the player has not met yet, and finishes those that have become easier.
void AddMissingMissions(Call& call);

/// Gives the player what a new day brings: daily missions and counts begin anew.
void BeginDay(Call& call);
/// Opens what the player has reached, and tells them.
void OpenFunctions(Call& call);

}  // namespace standin
