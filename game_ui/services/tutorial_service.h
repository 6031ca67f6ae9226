#pragma once

#include <string_view>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/task.h"

class IAdjustedTime;
class IApiClient;
class IBadgeService;
class ILocationService;
class IMemoryDB;
class IMissionService;
struct TutorialMaster;

/// What the arrows point to that follow the main tutorial.
enum class TutorialFreeNavigationTypes { Mining, Mission, Present, SevenDays, Quest };

struct RequiredTutorial {
  bool IsRequired = false;
  /// The tutorial, also when it is not due because something else must happen first.
  one<TutorialMaster> Master;
};

/// How far the player has come through the tutorials.
class ITutorialService {
 public:
  virtual ~ITutorialService() = default;
  /// What is due at a point of the game.
  virtual RequiredTutorial TryGetRequiredTutorial(std::string_view performAt) const = 0;
  virtual RequiredTutorial TryGetRequiredTutorial(TutorialStageTypes stage) const = 0;
  /// Also true of a stage that the game does not have. Report the others with the `Id` of their `TryGetTutorialMaster`.
  virtual bool HasCleared(TutorialStageTypes stage) const = 0;
  virtual std::vector<TutorialStageTypes> GetClearedStages() const = 0;
  virtual one<TutorialMaster> TryGetTutorialMaster(TutorialStageTypes stage) const = 0;
  /// The main tutorial is over.
  virtual bool HasCompleted() const = 0;
  /// Episodes of the tutorial begin without a question.
  virtual bool CanSkipEpisodeConfirm(i64 episodeMasterId) const = 0;
  virtual bool NeedsShowFreeNavigation(TutorialFreeNavigationTypes type) const = 0;
};

class TutorialService : public ITutorialService {
 public:
  using Exposes = Interfaces<ITutorialService>;

  RequiredTutorial TryGetRequiredTutorial(std::string_view performAt) const override;
  RequiredTutorial TryGetRequiredTutorial(TutorialStageTypes stage) const override;
  bool HasCleared(TutorialStageTypes stage) const override;
  std::vector<TutorialStageTypes> GetClearedStages() const override;
  one<TutorialMaster> TryGetTutorialMaster(TutorialStageTypes stage) const override;
  bool HasCompleted() const override;
  bool CanSkipEpisodeConfirm(i64 episodeMasterId) const override;
  bool NeedsShowFreeNavigation(TutorialFreeNavigationTypes type) const override;

 private:
  bool CanBegin(const TutorialMaster& tutorial) const;
  bool IsFreeNavigationTime() const;

  IMemoryDB& db = Given();
  ILocationService& locations = Given();
  IBadgeService& badges = Given();
  IMissionService& missions = Given();
  IAdjustedTime& time = Given();
};

/// For the guides' "GUIDE_PostTutorialProgress": the player has come to the end of a tutorial, or of none in
/// particular.
Task<> PostTutorialProgress(IApiClient& api, one<TutorialMaster> tutorial);
