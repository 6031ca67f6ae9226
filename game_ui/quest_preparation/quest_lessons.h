#pragma once

#include <functional>

#include "game_ui/tutorial_guide/guide.h"

class IApiClient;
class IMemoryDB;
class PartyWriter;

/// What the lessons of the tutorial ask and do on the page before a battle. The game's data call these things by name.
struct QuestLessons {
  IMemoryDB& db;
  IApiClient& api;
  PartyWriter& writer;
  i64 PartyId{};
  bool HasQuest{};
  std::function<void()> PartyChanged;
  std::function<void(bool)> AllowOrganization;
  std::function<void()> GuideHeader;

  void AddTo(GuideUiViewModel& ui) const;
};
