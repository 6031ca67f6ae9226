/*
 * Turns the player's volunteer records into the rows of a job list. Today() makes a row from each
 * record that is not completed, works out how many more jobs may begin, sorts the rows, and then
 * fills copies of the unstarted ones with proposed students. A slot without a rarity counts as
 * unused throughout, and icons are built from the slots, so a change of slots needs ShowIcons()
 * again.
 */
#include "game_ui/volunteer/jobs.h"

#include <tuple>

#include "api/connection/adjusted_time.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/player.h"
#include "api/records/school.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/volunteer_service.h"

namespace {

using enum VolunteerStatusTypes;

/// What is done comes first, what is under way last, and the best jobs before the others.
auto OrderOf(const VolunteerJob& job) {
  // Tuples compare from the left, so rank counts only within one status: Done of rank 1 gives (0,
  // -1) and precedes Unset of rank 5 with (1, -5), which precedes Unset of rank 3 with (1, -3).
  return std::tuple(job.Status == Done ? 0 : job.Status == Unset ? 1 : 2, -job.Rank);
}

/// Up to the last place on which somebody is needed.
void ShowIcons(const IMemoryDB& db, VolunteerJob& job) {
  // Counting down from the end drops unused places there but keeps a gap in the middle: used,
  // unused, used gives three icons with a blank second one.
  auto places = job.Slots.size();
  while (places > 0 && !job.Slots[places - 1].IsUsed()) --places;
  // Propose() comes here with jobs that already have icons, so the old ones must go.
  job.Icons.clear();
  for (std::size_t place = 0; place < places; ++place) job.Icons.push_back(IconOf(db, job.Slots[place]));
}

}  // namespace

bool VolunteerSlot::Suits(const Character& character) const {
  // The first check guards the dereference: an unused place has no rarity.
  return IsUsed() && VolunteerCondition{*Rarity, Attribute}.IsMetBy(character);
}

bool IsStaffed(const VolunteerSlots& slots) { return std::ranges::none_of(slots, &VolunteerSlot::IsWaiting); }

IconArgs IconOf(const Character& character, IconOverlayArgs overlay) {
  auto icon = IconWithoutRole(*character.CharacterMasterId,
                              {.CharacterRarity = character.CharacterRarity, .Level = character.Level});
  icon.Id = character.Id;
  icon.OverlayArgs = std::move(overlay);
  return icon;
}

IconArgs IconOf(const IMemoryDB& db, const VolunteerSlot& slot, IconOverlayArgs overlay) {
  if (!slot.IsUsed()) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}};
  // An id that the database doesn't know falls through to the icon of what the place asks for.
  if (auto character = slot.CharacterId ? db.Characters[*slot.CharacterId] : nullptr) {
    return IconOf(*character, std::move(overlay));
  }
  return {.MainArgs = IconAttributeArgs{.CharacterRarity = *slot.Rarity,
                                        .CharacterAttribute = slot.Attribute ? *slot.Attribute : CharacterAttributes(),
                                        .AllAttribute = !slot.Attribute},
          .OverlayArgs = std::move(overlay)};
}

VolunteerBoard VolunteerJobs::Today() const {
  auto day = VolunteerDayOf(db, time.StartOfDay());
  VolunteerBoard board{.Remaining = day.Remaining, .Maximum = day.Maximum};
  for (auto volunteer : db.Volunteers) {
    if (volunteer->CompletedCount == 0) board.Jobs.push_back(JobOf(*volunteer));
  }
  auto isWaiting = [](auto& job) { return job.Status == Unset; };
  // Jobs under way or done have already used up part of what remains. With 3 remaining and 5 rows
  // of which 3 are Unset, 2 are taken and Free is 3 - 2 = 1.
  board.Free = board.Remaining - i32(std::ssize(board.Jobs) - std::ranges::count_if(board.Jobs, isWaiting));
  if (board.Free < 1) std::erase_if(board.Jobs, isWaiting);
  // Propose() takes from the front until the limit is reached, so sorting first gives higher ranks
  // precedence.
  std::ranges::stable_sort(board.Jobs, {}, OrderOf);
  board.Startable = Propose(board.Jobs, board.Free);
  return board;
}

VolunteerJob VolunteerJobs::JobOf(const Volunteer& volunteer) const {
  auto master = volunteer.VolunteerMasterId.Find();
  VolunteerJob job{.Id = volunteer.Id,
                   .Status = Unset,
                   .Minutes = master->MiningMinutes,
                   .Rank = master->Rank,
                   .Slots = {{{master->Slot1Rarity, master->Slot1Attribute, volunteer.UCharacterId1},
                              {master->Slot2Rarity, master->Slot2Attribute, volunteer.UCharacterId2},
                              {master->Slot3Rarity, master->Slot3Attribute, volunteer.UCharacterId3}}}};
  if (volunteer.StartedAt) {
    auto since = std::chrono::duration_cast<std::chrono::minutes>(time.Now() - *volunteer.StartedAt).count();
    // A start that lies ahead of the clock counts as 0 minutes, or the job would grow longer. A
    // 60-minute job begun 61 minutes ago gets -1 and is Done; at exactly 60 it gets 0 and is still
    // Doing.
    job.Minutes -= static_cast<i32>(std::max<i64>(0, since));
    job.Status = job.Minutes < 0 ? Done : Doing;
  }
  if (auto reward = db.RewardsMaster.GetByRewardPackageMasterId[master->RewardPackageMasterId].First()) {
    job.Reward = icons.From(*reward).Args;
  }
  ShowIcons(db, job);
  return job;
}

/// Those for which somebody suits every place, and no more than the day allows.
std::vector<VolunteerJob> VolunteerJobs::Propose(const std::vector<VolunteerJob>& jobs, i32 most) const {
  std::vector<VolunteerJob> startable;
  auto proposals = volunteers.SearchCharacters();
  // The loop copies each job, so proposed students don't show up in the board's own rows.
  for (auto job : jobs) {
    if (job.Status != Unset || std::ssize(startable) >= most) continue;
    auto proposal = std::ranges::find(proposals, job.Id, &VolunteerSearchCharacterResult::VolunteerId);
    if (proposal == proposals.end()) continue;
    for (std::size_t place = 0; place < job.Slots.size(); ++place) {
      job.Slots[place].CharacterId = proposal->CharacterIds[place];
    }
    if (!IsStaffed(job.Slots)) continue;
    ShowIcons(db, job);
    startable.push_back(std::move(job));
  }
  return startable;
}
