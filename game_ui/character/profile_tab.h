#pragma once

#include <string>
#include <vector>

#include "base/kept.h"
#include "base/signal.h"
#include "game_ui/character/tab.h"

class IDestinations;
class IEpisodeService;
class IGameNotificationsMessageBroker;
class IMemoryDB;
class IToastComponent;

/// Who she is when she isn't fighting, and how well the player knows her.
class ProfileTab : public Kept {
 public:
  void Show(i64 characterId, std::vector<i64> orderedIds);

  struct ProfileModel {
    struct Row {
      std::string Name, Value;
      FIELDS(Name, Value)
    };
    std::string Name, NameRuby, Description, Affection;
    std::vector<Row> Rows;
    bool IsEpisodeLocked = false;
    FIELDS(Name, NameRuby, Description, Affection, Rows, IsEpisodeLocked)
  };
  Property<ProfileModel> View;

  Task<> MoveToAffection();
  Task<> MoveToScenario();
  Task<> MoveToViewMode();
  ACTIONS(MoveToAffection, MoveToScenario, MoveToViewMode)

 private:
  IDestinations& destinations = Given();
  IEpisodeService& episodes = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

  i64 characterId{};
  std::vector<i64> order;
};
