#pragma once

#include <string>
#include <vector>

#include "api/records/battle.h"
#include "game_ui/tutorial_guide/guide_configuration.h"

// clang-format off
/// What a message points at.
ENUMERATION(TutorialHighlightTypes,
  None, PlayerActorIconFirstSlot, PlayerActorIconFirstSlotExtraSkillGauge, ResultTips, ActorsOrderList,
  PlayerActorIconFirstSlotAP, PlayerActorIconFirstSlotPP, PlayerActorIconSecondSlotPP, SpeedButton, CameraChangeButton,
  CockpitViewChangeButton)
// clang-format on

struct TutorialMessageData {
  std::string Message;
  std::string CharacterAssetId;  // who speaks, or "tips"
  TutorialHighlightTypes HighLight{};
  float ZOffset = 0;
  NarrationPositionTypes PositionType{};
  GuideArrowDirection ArrowDirection{};
  /// Only the thing that it points at leads on, not a tap on the overlay.
  bool DisableAutoContinuation = false;
};

/// Explanations between the server's events. Only the client makes them.
struct TutorialMessageEvent {
  static const records::Type record;
  i32 Tick{};  // all events begin with it
  std::vector<TutorialMessageData> Messages;
};
