#pragma once

#include <string>

#include "api/records/record.h"
#include "base/container.h"
#include "base/task.h"
#include "ui_framework/navigator.h"

class IAdjustedTime;
class ILocationService;
class IMemoryDB;

/// Whether an event may be entered, and what a closed one tells the player.
struct EventAccess {
  bool CanAccess = false;
  std::string LockText;     // on the event's own button
  std::string WarningText;  // when it is tapped all the same
  /// Of two events of the same kind, the one that starts first.
  bool IsFirstHalf = false;
};

/// Where `GameUi/NewStoryQuest` begins: the quests of a story event.
struct NewStoryQuestArgs {
  static constexpr auto Page = "GameUi/NewStoryQuest";
  i64 EventGroupMasterId{};
  FIELDS(EventGroupMasterId)
};

class IEventService {
 public:
  virtual ~IEventService() = default;
  /// The quests are closed, but their rewards can still be had.
  virtual bool IsRewardReceivablePeriod(i64 eventGroupMasterId) const = 0;
  virtual bool IsChallengeEvent(i64 eventGroupMasterId) const = 0;
  virtual bool IsNewStoryEvent(i64 eventGroupMasterId) const = 0;
  virtual EventAccess CanAceessEvent(i64 eventMasterId) const = 0;
  /// Whether the points just added were those that opened the next story.
  virtual bool IsNewStoryUnlockedByUnlockPoint(i64 eventGroupMasterId, i32 addPoint) const = 0;
  /// Tells the player, and leads there if they wish.
  virtual Task<> OpenUnlockedNewStoryQuest(i64 eventGroupMasterId) = 0;
  virtual bool HasActiveEventExchange() const = 0;
};

class EventService : public Kept, public IEventService {
 public:
  using Exposes = Interfaces<IEventService>;
  EventService(IMemoryDB& db, IAdjustedTime& time, ILocationService& locations, IGameNavigator& navigator)
      : db(db), time(time), locations(locations), navigator(navigator) {}
  bool IsRewardReceivablePeriod(i64 eventGroupMasterId) const override;
  bool IsChallengeEvent(i64 eventGroupMasterId) const override;
  bool IsNewStoryEvent(i64 eventGroupMasterId) const override;
  EventAccess CanAceessEvent(i64 eventMasterId) const override;
  bool IsNewStoryUnlockedByUnlockPoint(i64 eventGroupMasterId, i32 addPoint) const override;
  Task<> OpenUnlockedNewStoryQuest(i64 eventGroupMasterId) override;
  bool HasActiveEventExchange() const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
  ILocationService& locations;
  IGameNavigator& navigator;
};
