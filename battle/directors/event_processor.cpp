#include "battle/directors/event_processor.h"

#include <fmt/core.h>

#include "base/log.h"
#include "base/loop.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/core/downloads.h"
#include "battle/core/tutorial_message.h"

namespace {

/// Longer than any skill. What takes more has lost the event for which it waits.
constexpr double LongestEvent = 30;
/// So long a download may take, once the player wants to skip.
constexpr double LongestDownload = 1;
/// What is playing when the player skips still plays to its end, but so many times as fast.
constexpr double SpeedOfSkips = 4;

bool IsEnd(const IBattleEngineEvent& event) { return event.As<BattleEndedEvent>(); }
/// A skip passes over all that is only seen: the report tells of everybody who has fought.
bool IsOnlySeen(const IBattleEngineEvent& event) { return !IsEnd(event) && !event.As<MasterDataUpdatedEvent>(); }
/// What comes after a skill, however many hits its motion has.
bool FollowsSkill(const IBattleEngineEvent& event) {
  return IsEnd(event) || event.As<PawnUsedSkillEvent>() || event.As<ManeuverOrderUpdatedEvent>() ||
         event.As<TurnStartedEvent>();
}
/// These wait for the player.
bool MayTakeForEver(const IBattleEngineEvent& event) { return IsEnd(event) || event.As<TutorialMessageEvent>(); }

}  // namespace

EventProcessor::EventProcessor(BattleDataStorageModel& model, Downloads& downloads)
    : model(model), downloads(downloads) {
  model.OnSkipCurrentEventProcess.Subscribe(disposables, [this] {
    skipToEndEvent = true;
    this->model.BattlePlaybackSpeed = SpeedOfSkips;
  });
  model.OnProcessSingleEvent.Subscribe(disposables, [this] {
    if (!eventQueue.empty()) tasks.Start(ProcessEvent(TakeNext()));
  });
}

void EventProcessor::Dispose() {
  disposables.Dispose();
  Stop();
}

void EventProcessor::Stop() {
  eventQueue.clear();
  tasks.StopAll();
}

void EventProcessor::RecordEvents(const std::vector<IBattleEngineEvent>& events) {
  for (auto& event : events) {
    if (event) {
      eventQueue.push_back(event);
    } else {
      Log::Warning("Attempted to record a null event.");
    }
  }
}

IBattleEngineEvent EventProcessor::TakeNext() {
  auto next = std::move(eventQueue.front());
  eventQueue.pop_front();
  return next;
}

Task<> EventProcessor::ProcessEvents() {
  skipToEndEvent = false;
  leftOut.clear();
  while (!eventQueue.empty()) {
    if (*model.PauseCurrentEventProcess) {
      co_await NextFrame();
      continue;
    }
    auto event = TakeNext();
    if (skipToEndEvent && IsOnlySeen(event)) leftOut.push_back(event);
    else co_await ProcessEvent(event);
  }
}

Task<> EventProcessor::TryProcessUntilTickChanged(i32 tick) {
  while (!eventQueue.empty() && eventQueue.front().Tick() == tick && !FollowsSkill(eventQueue.front())) {
    co_await ProcessEvent(TakeNext());
  }
}

Task<> EventProcessor::ProcessEvent(IBattleEngineEvent event) {
  auto name = event.RecordType().name;
  auto director = directors.find(&event.RecordType());
  if (director == directors.end()) {
    Log::Warning(fmt::format("No director found for event type {} - Tick: {}", name, event.Tick()));
    co_return;
  }
  if (model.DebugMode) Log::Info(fmt::format("Executing: {} - Tick: {}", name, event.Tick()));

  Release release;
  auto playing = Perform(director->second, event, release);
  tasks.Start(playing);
  bool isLastOfItsTick = !eventQueue.empty() && eventQueue.front().Tick() != event.Tick();
  if (isLastOfItsTick) {
    co_await OnItsOwn(playing);
  } else {
    co_await release;
  }
}

Task<> EventProcessor::Perform(const Play& play, IBattleEngineEvent event, Release release) {
  try {
    auto playing = play(event, release);
    TaskOwner both;  // they end with this wait, however it ends
    both.Start(playing);
    if (!MayTakeForEver(event)) both.Start(LeaveWhenLate(playing, event));
    co_await OnItsOwn(playing);
  } catch (...) {
    Log::Exception(std::current_exception(), fmt::format("{} of tick {}", event.RecordType().name, event.Tick()));
  }
  release.Complete();
}

Task<> EventProcessor::LeaveWhenLate(Task<> playing, IBattleEngineEvent event) {
  double latest = downloads.Clock() + LongestEvent;
  auto isSkipped = [this] { return skipToEndEvent && downloads.AwaitedFor() >= LongestDownload; };
  co_await Until([&] { return downloads.Clock() >= latest || isSkipped(); });
  if (!isSkipped()) {
    Log::Error(fmt::format("{} of tick {} did not end and was left", event.RecordType().name, event.Tick()));
  }
  playing.Stop();
}
