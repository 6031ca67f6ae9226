/*
 * Checks how EventProcessor replays recorded battle events: which overlap, which wait, and what a
 * skip, a pause, an error or an endless presentation does to the rest. EventProcessorTest
 * registers one Storyteller for seven event types; Begin records a list and starts the replay, and
 * Pass turns the loop by hand. The Storyteller leaves lines in told as it plays, and the tests
 * compare their order.
 */
#include "battle/directors/event_processor.h"

#include <gmock/gmock.h>

#include "base/log.h"
#include "base/loop.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/core/downloads.h"
#include "battle/core/tutorial_message.h"

using testing::ElementsAre;

/// Tells when an event began and ended, by its name and tick: "died 3", "/died 3".
struct Storyteller : Kept {
  EventProcessor& processor;
  std::vector<std::string> told;
  explicit Storyteller(EventProcessor& processor) : processor(processor) {}

  // The name comes by value because the coroutine lives on after its caller has returned. The
  // first line is written before the delay, so it is there as soon as the event begins.
  Task<> Tell(std::string name, i32 tick, double seconds) {
    auto line = name + " " + std::to_string(tick);
    told.push_back(line);
    co_await Delay(seconds);
    told.push_back("/" + line);
  }
  Task<> Play(one<PawnDiedEvent> event, EventProcessor::Release release) {
    // Released before the telling starts, so the next event of the tick may begin while this one
    // still runs its second. "hurt" leaves its Release alone and so holds the next event back
    // until it has ended.
    release.Complete();
    return Tell("died", event->Tick, 1);
  }
  Task<> Play(one<PawnReceivedDamageEvent> event, EventProcessor::Release) { return Tell("hurt", event->Tick, 1); }
  Task<> Play(one<BattleEndedEvent> event, EventProcessor::Release) { return Tell("end", event->Tick, 1); }
  Task<> Play(one<MasterDataUpdatedEvent> event, EventProcessor::Release) { return Tell("data", event->Tick, 0); }
  Task<> Play(one<PawnsAreTargetedEvent> event, EventProcessor::Release) {
    for (i32 hit = 0; hit < 3; ++hit) {
      co_await Delay(0.5);
      // With Tick = 1 the three hits ask for ticks 1, 2 and 3.
      co_await processor.TryProcessUntilTickChanged(event->Tick + hit);
    }
    told.push_back("struck");
  }
  Task<> Play(one<TurnStartedEvent>, EventProcessor::Release) {
    co_await NextFrame();
    throw std::runtime_error("the banner is missing");
  }
  // Nobody else holds this OneShot, so nothing completes it and the task does not finish by
  // itself.
  Task<> Play(one<WaveStartedEvent>, EventProcessor::Release) { co_await OneShot<>(); }
};

struct EventProcessorTest : testing::Test {
  Loop loop;
  // The order of these members matters: the processor takes the model and the downloads, the
  // teller takes the processor, and told refers into the teller.
  BattleDataStorageModel model;
  std::shared_ptr<Downloads> downloads = MakeKept<Downloads>();
  std::shared_ptr<EventProcessor> processor = MakeKept<EventProcessor>(model, *downloads);
  std::shared_ptr<Storyteller> teller = MakeKept<Storyteller>(*processor);
  std::vector<std::string>& told = teller->told;
  Task<> replay;

  EventProcessorTest() {
    Log::SetSink([](LogLevel, std::string_view) {});
    processor->Add<MasterDataUpdatedEvent>(*teller);
    processor->Add<PawnDiedEvent>(*teller);
    processor->Add<PawnReceivedDamageEvent>(*teller);
    processor->Add<BattleEndedEvent>(*teller);
    processor->Add<PawnsAreTargetedEvent>(*teller);
    processor->Add<TurnStartedEvent>(*teller);
    processor->Add<WaveStartedEvent>(*teller);
  }
  ~EventProcessorTest() override {
    processor->Dispose();
    Log::SetSink({});
  }
  void Begin(const std::vector<IBattleEngineEvent>& events) {
    processor->RecordEvents(events);
    replay = processor->ProcessEvents();
  }
  void Pass(double seconds) {
    // Tenths do not add up exactly, so one step more may run: ten of them make slightly less than
    // 1, and Pass(1) would take eleven.
    for (double passed = 0; passed < seconds; passed += 0.1) loop.Step(0.1);
  }
};

TEST_F(EventProcessorTest, EventsOfOneTickOverlapWhereTheyMayAndTicksFollowOneAnother) {
  Begin({PawnDiedEvent{.Tick = 1}, PawnReceivedDamageEvent{.Tick = 1}, PawnDiedEvent{.Tick = 1},
         PawnReceivedDamageEvent{.Tick = 2}});
  // The second death waits, as the damage before it has not released.
  EXPECT_THAT(told, ElementsAre("died 1", "hurt 1"));
  Pass(1.2);
  EXPECT_THAT(told, ElementsAre("died 1", "hurt 1", "/died 1", "/hurt 1", "died 1"));
  Pass(1.5);
  EXPECT_THAT(told, testing::Contains("hurt 2"));
}

TEST_F(EventProcessorTest, ASkillShowsOneTickForEachHitButNeverTheEndOfTheBattle) {
  Begin({PawnsAreTargetedEvent{.Tick = 1}, PawnDiedEvent{.Tick = 1}, PawnDiedEvent{.Tick = 2},
         BattleEndedEvent{.Tick = 3}});
  Pass(6);
  // The first two hits brought up ticks 1 and 2. The third asked for tick 3 but left the end of
  // the battle alone, which therefore comes after "struck".
  EXPECT_THAT(told, ElementsAre("died 1", "/died 1", "died 2", "/died 2", "struck", "end 3", "/end 3"));
  EXPECT_TRUE(replay.IsDone());
}

TEST_F(EventProcessorTest, ASkipLeadsToTheEndOncePausesAreOver) {
  Begin({PawnReceivedDamageEvent{.Tick = 1}, PawnReceivedDamageEvent{.Tick = 2}, MasterDataUpdatedEvent{.Tick = 2},
         BattleEndedEvent{.Tick = 3}, PawnReceivedDamageEvent{.Tick = 4}});
  model.PauseCurrentEventProcess = true;
  model.OnSkipCurrentEventProcess();
  Pass(3);
  EXPECT_THAT(told, ElementsAre("hurt 1", "/hurt 1"));
  model.PauseCurrentEventProcess = false;
  Pass(3);
  // "hurt 1" had already begun and ran out. The skip drops the damage of tick 2 but keeps the
  // master data beside it, and the damage of tick 4 does not follow the end.
  EXPECT_THAT(told, ElementsAre("hurt 1", "/hurt 1", "data 2", "/data 2", "end 3", "/end 3"));
  EXPECT_TRUE(replay.IsDone());
}

TEST_F(EventProcessorTest, WhatFailsNeverEndsOrIsUnknownKeepsNothingFromTheEnd) {
  // The null has no type to look up, and TutorialMessageEvent has no player registered in the
  // fixture.
  Begin({nullptr, TurnStartedEvent{.Tick = 1}, WaveStartedEvent{.Tick = 2}, TutorialMessageEvent{.Tick = 2},
         BattleEndedEvent{.Tick = 3}});
  Pass(40);
  EXPECT_THAT(told, ElementsAre("end 3", "/end 3"));
  EXPECT_TRUE(replay.IsDone());
}
