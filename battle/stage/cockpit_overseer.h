#pragma once

#include <map>
#include <vector>

#include "battle/core/battle_data_storage_model.h"
#include "battle/stage/stage.h"

/// The faces of the player's side. In the cockpit view up to three of them take the screen, those who did something
/// last. Otherwise whoever acts looks in for a moment.
class CockpitOverseer : public Kept, public IDisposable {
 public:
  CockpitOverseer();
  void Dispose() override;

  /// Gives somebody of the player's side a face. Ends when it is there, or cannot be had just now.
  Task<> Bring(ActorPtr actor);

  // ---- The cockpit view
  Task<> PrepareCockpitView(Actors actors);
  void SetCockpitViewVisibility(bool value);
  /// Whenever the living players change.
  void UpdateCockpitViewCount(const Actors& actors);
  void UpdateCockpitPlaceholdersSizeAndPosition(bool tween);
  void AddActorToCockpitView(const ActorPtr& actor);
  /// The panel's marks follow the actor's state, also after a death.
  void TryUpdateStatus(const Actor& actor);
  void TryKillActor(const Actor& actor) { TryUpdateStatus(actor); }
  ActorPtr TryAcquireScreenLeftCockpitActor() const;
  void ClearCockpitViewData(const ActorPtr& exclude = nullptr);
  void ClearPlacehodlers();
  void ClearPlaceholderStatuses();
  void PlaybackDamageAnimation(const ActorPtr& actor);
  void PlaybackHealAnimation();

  // ---- The small one
  void ShowMinimizedCockpit(const SpineMecanimPtr& cockpit);
  void ShowMinimizedCockpit(const ActorPtr& actor) { ShowMinimizedCockpit(actor->Cockpit); }
  void ForceHideMinimizedCockpit();

  // ---- The end
  void SetUpResultPose(const ActorPtr& actor);
  void Clear();

 private:
  struct Panel {
    Element Item;
    ActorPtr Shown;  // the last one
    bool IsDisabled = false;
  };
  struct CockpitViewData {
    ActorPtr Actor;
    Element Panel;
    int LastUpdated;
  };
  CockpitViewData* DataOf(const Actor& actor);
  Element FreePanel();
  Task<> Fetch(ActorPtr actor);
  Task<> ShowLate(ActorPtr actor);
  Task<> Celebrate(ActorPtr actor);
  void UpdateStatus(const Element& panel, const ActorPtr& actor);
  void AssignToPlaceholder(const ActorPtr& actor, const Element& panel);
  static void Put(const SpineMecanimPtr& cockpit, const Element& into);

  Stage& stage = Given();
  ISpineAssetProvider& figures = Given();
  BattleDataStorageModel& model = Given();
  TaskOwner tasks;
  std::map<i64, Task<>> coming;  // by the actor's id
  std::vector<Panel> panels;     // from left to right
  std::vector<CockpitViewData> cockpitViewData;
  int cockpitViewCount = 0, updates = 0;
  SpineMecanimPtr activeCockpit;
  TweenSlot minimizedCockpitSequence, flash, punch;
  CompositeDisposable disposables;
};
