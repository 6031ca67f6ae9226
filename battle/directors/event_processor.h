#pragma once

#include <deque>
#include <functional>
#include <map>
#include <vector>

#include "api/records/battle.h"
#include "api/records/type.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/signal.h"

class BattleDataStorageModel;
class Downloads;

/// Replays the server's events. Those of one tick may overlap on the screen; ticks follow one another. Whatever the
/// list holds, its replay ends.
class EventProcessor : public Kept, public IDisposable {
 public:
  /// A director completes it when the next event of the same tick may begin. Otherwise that waits for the director.
  using Release = OneShot<>;

  EventProcessor(BattleDataStorageModel& model, Downloads& downloads);
  void Dispose() override;

  /// Lets this director's `Play` show a kind of event.
  template <class Event, class Director>
  void Add(Director& director) {
    directors[&Event::record] = [&director](const IBattleEngineEvent& event, Release release) {
      return director.Play(event.Hold<Event>(), std::move(release));
    };
  }

  void RecordEvents(const std::vector<IBattleEngineEvent>& events);
  /// What is still to be played.
  std::vector<IBattleEngineEvent> Upcoming() const { return {eventQueue.begin(), eventQueue.end()}; }
  /// A skip leads to the end of the battle.
  Task<> ProcessEvents();
  /// What a skip has passed over.
  const std::vector<IBattleEngineEvent>& LeftOut() const { return leftOut; }
  /// Leaves the battle where it is.
  void Stop();
  /// For a skill that strikes: plays what comes next, as long as it belongs to this tick and to the skill.
  Task<> TryProcessUntilTickChanged(i32 tick);
  /// For what nobody waits for, such as voices: it ends with the battle.
  void Accompany(AnyTask work) { tasks.Start(std::move(work)); }

 private:
  using Play = std::function<Task<>(const IBattleEngineEvent&, Release)>;

  IBattleEngineEvent TakeNext();
  Task<> ProcessEvent(IBattleEngineEvent event);
  /// Never fails, and never takes for ever.
  Task<> Perform(const Play& play, IBattleEngineEvent event, Release release);
  Task<> LeaveWhenLate(Task<> playing, IBattleEngineEvent event);

  BattleDataStorageModel& model;
  Downloads& downloads;
  std::map<const records::Type*, Play> directors;
  std::deque<IBattleEngineEvent> eventQueue;
  std::vector<IBattleEngineEvent> leftOut;
  bool skipToEndEvent = false;
  TaskOwner tasks;
  CompositeDisposable disposables;
};
