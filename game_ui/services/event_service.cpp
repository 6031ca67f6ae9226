/*
 * Answers questions about events from the game's tables, the player's rows and the adjusted time:
 * whether an event may be entered, whether rewards can still be claimed, whether points have just
 * opened a story. Questions about a kind of event in a group go through EventOf, while
 * CanAceessEvent starts from a single event and weighs its dates, its half and, for a challenge,
 * the story quests cleared so far. The service holds only references, so each answer reflects the
 * tables and the time at the moment of the call.
 */
#include "game_ui/services/event_service.h"

#include <chrono>

#include <fmt/format.h>

#include "api/connection/game_zone.h"
#include "api/records/event.h"
#include "api/records/exchange.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/period.h"

namespace {

// Yields one event of the group that passes the test, or an empty handle when there is none, which
// HasEventOf turns into its yes or no.
one<EventMaster> EventOf(const IMemoryDB& db, i64 group, auto meets) {
  return db.EventsMaster.First(
      [&](auto& event) { return event.EventGroupMasterId == opt<ref<EventGroupMaster>>(group) && meets(event); });
}

bool HasEventOf(const IMemoryDB& db, i64 group, EventTypes type) {
  return bool(EventOf(db, group, [&](auto& event) { return event.Type == type; }));
}

/// Some kinds of events come in two halves, each an event of its own.
bool IsFirstHalf(const IMemoryDB& db, const EventMaster& event) {
  auto sibling = db.EventsMaster.First([&](auto& other) {
    return other.EventGroupMasterId == event.EventGroupMasterId && other.Type == event.Type && other.Id != event.Id;
  });
  // The comparison is strict, so two halves that start at the same moment both count as the
  // second.
  return event.StartDate && sibling->StartDate && *event.StartDate < *sibling->StartDate;
}

/// The story quests that open a challenge: those of the same half.
one<EventMaster> StoryOf(const IMemoryDB& db, const EventMaster& challenge, bool isFirstHalf) {
  one<EventMaster> found;
  for (auto story : db.EventsMaster) {
    if (story->Type != EventTypes::EventQuest || story->EventGroupMasterId != challenge.EventGroupMasterId) continue;
    // One without a date counts as the earliest.
    bool isBetter = isFirstHalf ? *story->StartDate < *found->StartDate : *story->StartDate >= *found->StartDate;
    // Ties resolve by half: `<` keeps the story found before, `>=` moves on to the later one. With
    // stories starting on the 1st and the 8th, the first half gets the 1st and the second half the
    // 8th.
    if (!found || isBetter) found = story;
  }
  return found;
}

std::string ScheduleOf(const EventMaster& event) {
  if (!event.StartDate) return "開催予定";
  auto date = GameDate::From(*event.StartDate);
  return fmt::format("{:04}/{:02}/{:02} 開催予定", date.Year, date.Month, date.Day);
}

std::string CountdownTo(const EventMaster& event, Instant now) {
  if (!event.StartDate || *event.StartDate <= now) return "";
  // Rounded down to whole hours before it is split: 49 hours and 30 minutes become 49, shown as 2
  // days and 1 hour. In the last hour the text reads 0 days and 0 hours.
  auto hours = std::chrono::floor<std::chrono::hours>(*event.StartDate - now).count();
  return fmt::format("{}日{}時間後に解放されます", hours / 24, hours % 24);
}

}  // namespace

bool EventService::IsRewardReceivablePeriod(i64 eventGroupMasterId) const {
  ref<EventGroupMaster> group(eventGroupMasterId);
  return IsWithin(time.Now(), group->QuestCloseDate, group->EndDate, Bounds::None);
}

bool EventService::IsChallengeEvent(i64 eventGroupMasterId) const {
  return HasEventOf(db, eventGroupMasterId, EventTypes::Challenge);
}

bool EventService::IsNewStoryEvent(i64 eventGroupMasterId) const {
  return HasEventOf(db, eventGroupMasterId, EventTypes::NewStory);
}

EventAccess EventService::CanAceessEvent(i64 eventMasterId) const {
  auto event = db.EventsMaster[eventMasterId];
  if (!event) TellMissing(fmt::format("event {}", eventMasterId));
  auto now = time.Now();
  EventAccess access{.IsFirstHalf = IsFirstHalf(db, *event)};
  // The end is tested before the start, so an event that is over never shows a schedule. At
  // exactly QuestCloseDate it is still open, and at exactly StartDate it has not begun yet.
  if (event->QuestCloseDate && now > *event->QuestCloseDate) {
    access.LockText = "開催終了";
    access.WarningText = "イベントが終了しています";
  } else if (!event->StartDate || now <= *event->StartDate) {
    // Without a start date the button only says that the event is planned, and the warning stays
    // empty.
    access.LockText = ScheduleOf(*event);
    access.WarningText = CountdownTo(*event, now);
  } else if (event->Type != EventTypes::Challenge) {
    access.CanAccess = true;
  } else {
    auto story = StoryOf(db, *event, access.IsFirstHalf);
    auto half = access.IsFirstHalf ? "前半" : "後半";
    access.CanAccess = story && locations.IsClearedAllNormalEventQuest(story->Id);
    // Both texts are filled in even when the challenge is open, so callers have to look at
    // CanAccess and not at whether a text is there.
    access.LockText = fmt::format("ストーリークエスト{}\nクリアで解放", half);
    access.WarningText = fmt::format("ストーリークエスト{}クリアで解放されます", half);
  }
  return access;
}

bool EventService::IsNewStoryUnlockedByUnlockPoint(i64 eventGroupMasterId, i32 addPoint) const {
  auto event = EventOf(db, eventGroupMasterId, [](auto&) { return true; });
  auto location = db.LocationsMaster.Naming(event).First();
  auto required = locations.MaxAccessibleLocationNode(location->Id).Node->RequiredUnlockPoint;
  auto points = db.LocationUnlockPoints.Naming(db.LocationUnlockPointsMaster.Naming(event).First()).First()->Quantity;
  // The stored points must already include addPoint, as it is subtracted to get the amount before.
  // With 100 required and 120 held, a gain of 30 crosses the threshold (90 < 100 <= 120), while a
  // gain of 10 does not (110 is already past it).
  return required && points - addPoint < *required && *required <= points;
}

Task<> EventService::OpenUnlockedNewStoryQuest(i64 eventGroupMasterId) {
  auto window = std::make_shared<TextModalWindowArgs>("解放ポイントの獲得によって\n新たなストーリーが解放されました",
                                                      QuestionFrame("確認", "移動"));
  // Any result other than Ok leaves the player where they are.
  if (co_await OpenUnlockFeatureWindow(navigator, std::move(window)) != TextModalResult::Ok) co_return;
  co_await MoveTo(navigator, NewStoryQuestArgs{.EventGroupMasterId = eventGroupMasterId});
}

bool EventService::HasActiveEventExchange() const {
  auto now = time.Now();
  return bool(db.ExchangesMaster.First([&](auto& exchange) {
    // An exchange that lacks either date is not counted, however long it has been there.
    return exchange.Type == ExchangeTypes::Event && exchange.StartDate && exchange.EndDate &&
           IsOpen(exchange, now, Bounds::None);
  }));
}
