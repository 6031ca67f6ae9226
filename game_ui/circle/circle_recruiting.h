#pragma once

#include <functional>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "base/signal.h"
#include "game_ui/circle/circle_operation.h"
#include "game_ui/circle/circle_rules.h"

class IApiClient;
class IBadgeService;
class IMemoryDB;

/// How players without a circle come to one.
ENUMERATION(CircleCategoryTypes, None, Recommendation, Invitation, Establishment, Pending)

struct CircleRecruitingView {
  struct Tab {
    CircleCategoryTypes Type{};
    std::string Text, Badge{};
    FIELDS(Text, Badge)
  };
  std::vector<Tab> Tabs;
  int Current{};
  ByName<CircleCategoryTypes> Category;
  std::vector<CircleCell> Recommendations, Invitations;
  bool AreRecommendationsLost = false, AreInvitationsLost = false;
  std::string SearchText;
  bool CanRefresh = true;
  CirclePanel Establishment, Pending;
  FIELDS(Tabs, Current, Category, Recommendations, Invitations, AreRecommendationsLost, AreInvitationsLost, SearchText,
         CanRefresh, Establishment, Pending)
};

/// The circle that the player has asked to join, as this device remembers it: the server tells when a request has
/// ended, but not that the answer was no.
class AskedCircle {
 public:
  /// The name of the player who was asked, empty when nobody was.
  PlayerText Name() const;
  void Remember(const PlayerText& name);
  void Forget() { Remember(PlayerText()); }

 private:
  std::string Key() const;
  IMemoryDB& db = Given();
};

/// Looking for a circle, asking to join it, and founding one.
class CircleRecruiting {
 public:
  Property<CircleRecruitingView> View;
  /// Called when the player has joined a circle, asked to join one, or taken that back.
  std::function<Task<>()> Changed;

  /// So that whoever comes back finds the tab that they left.
  void KeepTabIn(int& tab) { kept = &tab; }
  Task<> Show(const CircleCurrentStatusResult& status);
  /// The player is a member now, so that no request is open any more.
  void End() { asked.Forget(); }
  /// The circle that has turned the player down since it was asked; empty when none has. It is told once.
  PlayerText TakeRefusal() { return std::exchange(refusedBy, {}); }

  void SelectCategoryType(int tab);
  Task<> RefreshRecommendation();
  Task<> SearchCircle(std::string circleCode);
  Task<> AskToJoin(std::string circleCode);
  Task<> CancelJoinRequest();
  Task<> OpenInformation(std::string circleCode);

  // The form of a new circle.
  void EditName(std::string text);
  void EditIntroduction(std::string text);
  void SwitchJoinType(ByName<CircleJoinTypes> joinType);
  void Reset();
  Task<> ChooseEmblem();
  Task<> Found();
  ACTIONS(SelectCategoryType, RefreshRecommendation, AskToJoin, CancelJoinRequest, OpenInformation, SwitchJoinType,
          Reset, ChooseEmblem, Found)
  CHANGES(SearchCircle, EditName, EditIntroduction)

 private:
  void ShowTabs(std::vector<CircleCategoryTypes> types);
  std::vector<CircleCell> CellsOf(const list<one<CircleResult>>& circles, bool isInvitation = false) const;
  const CircleCell* Find(const std::string& circleCode) const;
  Task<> LoadInvitations();
  Task<> LoadRecommendations();
  Task<> ShowPending(std::string circleCode);
  Task<> CoolDown();
  void BeginForm();

  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();
  CircleOperations operations;
  AskedCircle asked;

  int* kept{};
  PlayerText refusedBy;
  bool isWaiting = false;  // after leaving a circle
  CircleIcon emblem;       // of the new circle
  std::vector<CircleCell> recommended;
  Latest cooling, searching;
};
