#pragma once

#include "api/records/record.h"
#include "ui_framework/open.h"

/// The stages of a challenge
struct ChallengeStageArgs {
  static constexpr auto Page = "GameUi/ChallengeStage";
  i64 EventMasterId{};
  FIELDS(EventMasterId)
};
/// Where an event begins: one with challenges, and one that tells a new part of the story
struct ChallengeEventArgs {
  static constexpr auto Page = "GameUi/ChallengeEvent";
  i64 EventGroupMasterId{};
  FIELDS(EventGroupMasterId)
};
struct NewStoryEventArgs {
  static constexpr auto Page = "GameUi/NewStoryEvent";
  i64 EventGroupMasterId{};
  FIELDS(EventGroupMasterId)
};
