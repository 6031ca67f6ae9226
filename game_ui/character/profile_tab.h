/*
 * Publishes a profile once per Show and keeps just the ids that the moves to other screens need.
 */
#pragma once

#include <string>
#include <vector>

#include "base/kept.h"
#include "base/signal.h"
#include "game_ui/growth/person.h"

class IGameNavigator;
class IMemoryDB;

/// Who she is when she isn't fighting, and how well the player knows her.
class ProfileTab : public Kept {
 public:
  void Show(i64 characterId, std::vector<i64> orderedIds);

  struct ProfileModel {
    PersonView Person;
    std::string Affection;
    bool IsEpisodeLocked = false;
    FIELDS(Person, Affection, IsEpisodeLocked)
  };
  Property<ProfileModel> View;

  Task<> MoveToAffection();
  Task<> MoveToScenario();
  Task<> MoveToViewMode();
  ACTIONS(MoveToAffection, MoveToScenario, MoveToViewMode)

 private:
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  OwnEpisode episode;

  i64 characterId{};
  // Passed on unchanged to the affection screen; this tab doesn't read it otherwise.
  std::vector<i64> order;
};
