#pragma once

#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "ui_framework/open.h"

struct CircleMemberResult;

// Players who play together. These are the ways in; `circle_rules.h` tells who belongs to one, and what it looks like.

/// The player's circle, or the ways into one.
struct CircleArgs {
  static constexpr auto Page = "GameUi/Circle";
  int Tab = 0;  // where the player looks for a circle
};
struct CircleMemberListArgs {
  static constexpr auto Page = "GameUi/CircleMemberList";
};
/// Who may come in and who goes, decided by the leader. Others can leave here.
struct CircleManagementArgs {
  static constexpr auto Page = "GameUi/CircleManagement";
  bool IsLeader = false;
  i32 CircleRank{}, MemberCount{};
  int Category = 0, InvitingType = 0;  // where the player is
  FIELDS(IsLeader, CircleRank, MemberCount)
};

/// What a circle tells of itself, and what its leader can write anew.
struct CircleInformation {
  CircleJoinTypes JoinType{};
  PlayerText CircleName{}, IntroductionMessage{};
  std::string CircleCode{};
  i32 Rank{}, MemberCount{}, MemberMaxCount{};
  i64 CircleThumbnailIconMasterId{}, CircleThumbnailFrameMasterId{};
};
/// Closes with what was edited, which is not sent yet; with nothing when nothing was.
struct CircleInformationWindowArgs {
  static constexpr auto Window = "GameUi/CircleInformationWindow";
  using Result = opt<CircleInformation>;
  CircleInformation Information{};
  bool DisableEdit = false;
  FIELDS(DisableEdit)
};

struct CircleIcon {
  i64 CircleThumbnailIconMasterId{}, CircleThumbnailFrameMasterId{};
};
/// Closes with the chosen emblem, which is not sent yet.
struct CircleIconSettingWindowArgs {
  static constexpr auto Window = "GameUi/CircleIconSettingWindow";
  using Result = opt<CircleIcon>;
  CircleIcon Icon{};
  bool UseDefaultOnly = false;  // a new circle has earned no others
  FIELDS(UseDefaultOnly)
};

/// The circles that have invited the player.
struct CircleInvitationWindowArgs {
  static constexpr auto Window = "GameUi/CircleInvitationWindow";
};
struct CircleJoiningProcedureWindowArgs {
  static constexpr auto Window = "GameUi/CircleJoiningProcedureWindow";
};
/// What the students lent to others have earned.
struct CircleHelpPointsReceiveWindowArgs {
  static constexpr auto Window = "GameUi/CircleHelpPointsReceiveWindow";
  list<one<CircleMemberResult>> Helpers;
};
/// Explains the students whom members lend each other.
struct CircleSupportCharacterInformationWindowArgs {
  static constexpr auto Window = "GameUi/CircleSupportCharacterInformationWindow";
};

/// The students whom a member lends, one of each type.
struct SupportCharacters {
  opt<i64> AttackerCharacterId{}, DefenderCharacterId{}, SupporterCharacterId{};
};
/// Closes with the new choice, which is not sent yet.
struct CircleSelectionSupportCharacterWindowArgs {
  static constexpr auto Window = "GameUi/CircleSelectionSupportCharacterWindow";
  using Result = opt<SupportCharacters>;
  CharacterTypes Type = CharacterTypes::Physical;  // whose place is filled first
  SupportCharacters Characters{};
  FIELDS(Type)
};
