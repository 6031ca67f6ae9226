/*
 * Counts the volunteer jobs left in a day and proposes characters for the jobs that have not
 * begun. Both public searches end in the overload that takes a set of used ids: it fills a job's
 * places one after the other and adds whoever it picks to the set. The search over the waiting
 * jobs hands such a set from one job to the next, but keeps the picks only of jobs whose asked-for
 * places could be filled.
 */
#include "game_ui/services/volunteer_service.h"

#include <algorithm>
#include <functional>
#include <span>
#include <tuple>

#include "api/records/character.h"
#include "api/records/player.h"
#include "api/records/school.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/game_const.h"

bool VolunteerCondition::IsMetBy(const Character& character) const {
  return character.CharacterRarity >= MinRarity && (!Attribute || character.CharacterMasterId->Attribute == *Attribute);
}

VolunteerDay VolunteerDayOf(const IMemoryDB& db, Instant startOfDay) {
  VolunteerDay day{.Maximum = GameConst::DefaultMaxDailyActivityCount};
  auto vip = db.Users.First()->VipRank;
  for (auto more : db.VolunteerAdditionalSlotsMaster) {
    // Slots add up over the ranks reached: at VIP rank 5, rows for ranks 2 and 5 both count, and
    // one for rank 6 does not.
    if (more->VipRank <= vip) day.Maximum += more->AdditionalSlot;
  }
  day.Remaining = day.Maximum;
  for (auto volunteer : db.Volunteers) {
    if (!volunteer->StartedAt || *volunteer->StartedAt > startOfDay) day.Remaining -= volunteer->CompletedCount;
  }
  return day;
}

namespace {

// Sorting takes the conditions out of slot order, so each remembers the slot its character has to
// be written to.
struct Condition : VolunteerCondition {
  std::size_t Slot{};
};

/// The hardest to fill first: those for an attribute, and of these the ones for the highest rarity.
std::vector<Condition> ConditionsOf(const VolunteerMaster& job) {
  std::vector<Condition> conditions;
  auto add = [&](std::size_t slot, opt<CharacterRarities> rarity, opt<CharacterAttributes> attribute) {
    // A slot without a rarity asks for nobody and is left out, even if it names an attribute. The
    // list can therefore be shorter than three.
    if (rarity) conditions.push_back({{*rarity, attribute}, slot});
  };
  add(0, job.Slot1Rarity, job.Slot1Attribute);
  add(1, job.Slot2Rarity, job.Slot2Attribute);
  add(2, job.Slot3Rarity, job.Slot3Attribute);
  std::ranges::stable_sort(conditions, {}, [](const Condition& condition) {
    return std::tuple(!condition.Attribute, *condition.Attribute, -int(condition.MinRarity));
  });
  return conditions;
}

/// The first who meets a condition and is not wanted for any of the others.
opt<i64> Find(const IMemoryDB& db, const Condition& condition, std::span<const Condition> others,
              const std::set<i64>& used) {
  // With no others left, the last test holds for everyone, and the first unused character who
  // meets the condition is taken.
  auto found = db.Characters.First([&](auto& character) {
    return !used.contains(character.Id) && condition.IsMetBy(character) &&
           std::ranges::none_of(others, [&](auto& other) { return other.IsMetBy(character); });
  });
  return found ? opt<i64>(found->Id) : opt<i64>();
}

std::set<i64> CharactersOnJobs(const IMemoryDB& db) {
  std::set<i64> used;
  for (auto job : db.Volunteers) {
    if (job->CompletedCount != 0) continue;  // they are back
    for (auto& character : {job->UCharacterId1, job->UCharacterId2, job->UCharacterId3}) used.insert(*character);
  }
  return used;
}

}  // namespace

std::vector<VolunteerSearchCharacterResult> VolunteerService::SearchCharacters() const {
  std::vector<one<Volunteer>> waiting;
  for (auto job : db.Volunteers) {
    if (!job->StartedAt && job->CompletedCount == 0) waiting.push_back(job);
  }
  // Jobs of a higher rank choose first. Those of equal rank keep the order of the store.
  std::ranges::stable_sort(waiting, std::greater(), [](auto& job) { return job->VolunteerMasterId->Rank; });

  auto used = CharactersOnJobs(db);
  std::vector<VolunteerSearchCharacterResult> proposals;
  for (auto& job : waiting) {
    // The search runs on a copy, so that the picks of a job that cannot begin can be dropped
    // again.
    auto wanted = used;
    auto& proposal = proposals.emplace_back(SearchCharacter(job->Id, wanted));
    auto places = ConditionsOf(*job->VolunteerMasterId.Find());
    // A job that asks for two characters and finds one gives 1 against 2: its proposal stays in
    // the result, but its pick is free for the next job.
    bool canBegin = std::ranges::count_if(proposal.CharacterIds, &opt<i64>::has_value) == std::ssize(places);
    if (canBegin) used = std::move(wanted);  // others would wait for nothing
  }
  return proposals;
}

VolunteerSearchCharacterResult VolunteerService::SearchCharacter(i64 volunteerId) const {
  auto used = CharactersOnJobs(db);
  return SearchCharacter(volunteerId, used);
}

VolunteerSearchCharacterResult VolunteerService::SearchCharacter(i64 volunteerId, std::set<i64>& alreadyUsed) const {
  VolunteerSearchCharacterResult proposal{.VolunteerId = volunteerId};
  auto conditions = ConditionsOf(*db.Volunteers[volunteerId]->VolunteerMasterId.Find());
  for (std::size_t i = 0; i < conditions.size(); ++i) {
    auto& chosen = proposal.CharacterIds[conditions[i].Slot];
    // Whoever is wanted for a later slot is left for it, as long as there are others.
    for (auto later = std::span(conditions).subspan(i + 1);; later = later.subspan(1)) {
      chosen = Find(db, conditions[i], later, alreadyUsed);
      if (chosen || later.empty()) break;
    }
    // Without this, the next place of the same job could be given the same character.
    if (chosen) alreadyUsed.insert(*chosen);
  }
  return proposal;
}
