#pragma once

#include <optional>
#include <vector>

#include "ui_framework/open.h"

class IApiClient;
class IEpisodeService;
class IGameNotificationsMessageBroker;
class IMemoryDB;
class IToastComponent;

/// Several students are at the same place: with whom shall it be? Closes with the `SpotCharacter`.
struct LoveEventSelectorArgs {
  static constexpr auto Window = "GameUi/LoveEventSelectorWindow";
  using Result = opt<i64>;
  std::vector<i64> SpotCharacterIds{};
  FIELDS(SpotCharacterIds)
};

enum class OutingPlans { None, Play, Skip };
/// Asks before an afternoon is spent with somebody.
struct LoveEventConfirmArgs {
  static constexpr auto Window = "GameUi/LoveEventConfirmWindow";
  using Result = OutingPlans;
  i64 SpotCharacterId{};
  FIELDS(SpotCharacterId)
};

/// An afternoon with somebody who is out today. It is told as a story, or only reported to the server.
class Outings {
 public:
  /// Asks first. True when it is over already, and the day has changed.
  Task<bool> Begin(i64 spotCharacterId);

 private:
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IToastComponent& toast = Given();
};

class Scope;
void RegisterOutingWindows(Scope& root);
void RegisterMeetupSelector(Scope& root);
