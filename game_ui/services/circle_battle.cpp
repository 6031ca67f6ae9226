/*
 * Finds the circle battle that is on, tells its phase from the clock and the circle's progress,
 * and puts places and shares into words. CurrentCircleBattle fills a season from the master data,
 * and the season's own methods need only that and the time. IsClosed, NextPhase and ModeAt read
 * Event without testing it, so check that the season has one first.
 */
#include "game_ui/services/circle_battle.h"

#include "api/connection/adjusted_time.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"

bool CircleBattleSeason::IsClosed(Instant now) const { return Event->QuestCloseDate && *Event->QuestCloseDate <= now; }

opt<Instant> CircleBattleSeason::NextPhase(Instant now) const {
  opt<Instant> next;
  for (auto& date : {UnlockDate, Event->QuestCloseDate, Event->EndDate}) {
    // A date equal to now counts as passed, as it does in IsClosed and IsNextBossComing. With
    // dates at 10, 14 and 18 o'clock, asking at 10 gives 14.
    if (date && *date > now && (!next || *date < *next)) next = date;
  }
  return next;
}

CircleBattleModeTypes CircleBattleSeason::ModeAt(Instant now, float controlRate) const {
  using enum CircleBattleModeTypes;
  // The close outranks progress, and progress outranks the unlock date: a circle at 0.8 stays in
  // the first half even when the second boss is there.
  if (IsClosed(now)) return Ended;
  if (controlRate < 1) return FirstHalf;
  return IsNextBossComing(now) ? SecondHalfWaiting : SecondHalf;
}

CircleBattleSeason CurrentCircleBattle(const IMemoryDB& db, Instant now) {
  CircleBattleSeason season{.Event = db.EventsMaster.First([now](auto& event) {
    return event.Type == EventTypes::CircleBattle && event.StartDate && event.EndDate &&
           IsWithin(now, event.StartDate, event.EndDate, Bounds::Start);
  })};
  if (!season) return season;
  season.Master = db.CircleBattlesMaster.Naming(season.Event).First();
  auto half = [&](LocationTypes type) {
    return db.LocationsMaster.Naming(season.Event).First([type](auto& location) { return location.Type == type; });
  };
  season.FirstHalf = half(LocationTypes::CircleBattleFirstHalf);
  season.SecondHalf = half(LocationTypes::CircleBattleSecondHalf);
  if (season.SecondHalf) {
    season.UnlockDate = db.LocationNodesMaster.GetByLocationMasterId[season.SecondHalf->Id].First()->UnlockDate;
  }
  return season;
}

bool IsCircleBattlePaid(const IMemoryDB& db, const CircleBattleSeason& season) {
  auto rewards = db.CircleBattleRankingRewardsMaster.Naming(season.Master);
  // The player's reward rows may come from other battles, so one counts only if its master belongs
  // to this season.
  return std::ranges::any_of(db.CircleBattleRankingRewards, [&](const one<CircleBattleRankingReward>& own) {
    return bool(rewards.First([&](auto& reward) { return reward.Id == own->CircleBattleRankingRewardMasterId; }));
  });
}

std::string CircleBattlePlace(const CircleBattleResult& result) {
  if (result.NowRank) return fmt::format("{}位", *result.NowRank);
  return result.NowRange ? fmt::format("上位{}%", static_cast<int>(*result.NowRange)) : "圏外";
}

std::string PercentText(float rate) {
  // Rounding comes before the cut: 60.000002 becomes 60.00 and then 60, while 50.5 stays 50.50.
  auto text = fmt::format("{:.2f}", rate * 100);
  return text.ends_with(".00") ? text.substr(0, text.size() - 3) : text;  // 0.6 is a little more than it seems
}
