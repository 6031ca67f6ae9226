#pragma once

#include <set>
#include <string>

#include "game_ui/event/event_rules.h"
#include "game_ui/page/film.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/page.h"
#include "game_ui/tutorial_guide/guide.h"

class IApiClient;
class IBadgeService;
class IGameNotificationsMessageBroker;
class IToastComponent;
class IVideoAssetProvider;
class Scope;

/// What every event shows of itself.
struct EventFace {
  std::string Logo, Frame, Picture, PeriodText;
  bool IsQuestClose = false;  // only its rewards can still be had
  bool CanReceiveMissionRewards = false;
  FIELDS(Logo, Frame, Picture, PeriodText, IsQuestClose, CanReceiveMissionRewards)
};

/// Where an event begins. On the first visit its film comes before all else.
class EventHubController : public PageController {
 public:
  /// What the event's guide points at.
  void Offer(GuideUiViewModel ui) { guideUi = std::move(ui); }

  Task<> MoveToExchange();
  Task<> MoveToMission();

  Property<EventFace> Face;
  Property<bool> IsOpen;
  FilmScreen Film;
  FIELDS(Face, IsOpen, Film)
  ACTIONS(MoveToExchange, MoveToMission)

 protected:
  void Arrive(i64 eventGroup);

  /// What the player must know before everything else. False when it led away from here.
  virtual Task<bool> Introduce() { co_return true; }
  /// Everything that the event has to offer now.
  virtual Task<> Refresh() = 0;
  virtual EventFace FaceOf(const EventGroupMaster& group) const;
  /// The guide that explains this page. There may be none.
  virtual const char* GuidedAt() const = 0;

  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IGuideComponent& guide = Given();
  IVideoAssetProvider& films = Given();
  EventRules rules;
  i64 eventGroup{};

 private:
  Task<> Visit(StopToken stop);
  bool HasMovieToShow() const;
  Task<> PlayMovie(StopToken stop);
  Task<> Open(StopToken stop);

  std::set<i64> played;  // events whose films have been shown: once each, also when the server didn't hear of it
  GuideUiViewModel guideUi;
  Latest visit;
  NewDay newDay;
};

/// The page of such an event.
template <class TController, class TArgs>
struct EventHubComponent : PageComponent<TController, TArgs> {
  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override {
    this->GetController().Offer({.Screen = this->Owner()});
    return PageComponent<TController, TArgs>::ProcessOnCreate(std::move(args));
  }
};

void RegisterChallengeEvent(Scope& root);
void RegisterStoryEvent(Scope& root);
