#pragma once

#include <deque>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <vector>

#include "base/same.h"
#include "game_ui/tutorial_guide/guide.h"
#include "game_ui/tutorial_guide/guide_configuration.h"

class IApiClient;
class IMemoryDB;
class IUnlockFunctionService;

/// A guide from its first performance to its last, which may be shown on several screens.
struct RunningGuide {
  /// Performances that follow each other; of several sequences in a branch only one takes place.
  using Sequence = std::deque<GuidePerformance>;
  using Branch = std::vector<Sequence>;

  one<::TutorialMaster> TutorialMaster;
  std::vector<TutorialStageTypes> ProgressTutorials;
  one<::UnlockFunctionMaster> UnlockFunctionMaster;
  std::deque<Branch> Pending;
  /// Held by each performance that is chosen and not over yet: several screens may ask before the first has had its say.
  std::shared_ptr<const void> Unfinished = std::make_shared<char>();
};

/// Those of which the server still hears, and since when, on whatever overlay they have been seen. After the title, all
/// that it knows is read anew.
class ReportedGuides : public std::map<std::shared_ptr<RunningGuide>, double> {
  CompositeDisposable forgetting = SameGame::WhenOver([this] { clear(); });
};

struct GuideRequest {
  std::string PerformAt;
  GuideUiViewModel UiModel;
  GuideUiViewModel::Validator Validator;
  bool WaitPerformance = false;
  bool CanPlayDespitePerformed = false;
  GuideTypes DisableTypes = GuideTypes::None;
};

/// One performance on its screen.
struct ChosenPerformance {
  std::shared_ptr<RunningGuide> Guide;
  GuidePerformance Performance;
  GuideDetailViewModel Detail;
  GuideUiViewModel UiModel;
  std::shared_ptr<const void> Owner;  // of the callbacks
  OneShot<> Completed;
  std::shared_ptr<const void> Unfinished;
  Task<bool> Way;        // to another screen, if it has led there: whether the player has got there
  bool IsReady = false;  // waits only for its turn
  bool IsLeft = false;   // by whoever waited for its end

  /// Waits for a callback that the screen offers; others are nothing to wait for, and neither is a way elsewhere.
  Task<> Call(std::string callback);
  /// The player is still where it is to be told.
  bool IsInSight() const { return !IsLeft && (!UiModel.Screen || UiModel.Screen.IsActive()); }
  /// One that the screen lacks is logged, and says no.
  bool Answers(const std::string& validator) const;
};
using ChosenPerformancePtr = std::shared_ptr<ChosenPerformance>;

/// Decides which guide speaks, and tells the server when it has been seen.
class DueGuides : public Kept {
 public:
  /// The next performance of the guide under way, or else the first of one that is due. As long as one is under way no
  /// other begins.
  ChosenPerformancePtr Choose(const GuideRequest& request);
  /// Whether what is due may depend on something that the player has just seen: the server hears of that first. Of what
  /// was reported longer ago than that, nobody waits to hear.
  bool DependsOnReports(std::string_view performAt, double patience = std::numeric_limits<double>::infinity()) const;
  /// Tells the server once nothing of the guide is left.
  Task<> Report(ChosenPerformancePtr seen);
  /// One that is left in its middle comes again, from its beginning.
  void Drop(ChosenPerformance& left);
  /// The player leaves the game, or the window.
  void ForgetAll();

  /// The guide under way, as long as something of it is left.
  const std::shared_ptr<RunningGuide>& UnderWay() const { return underWay; }
  void GoOnWith(std::shared_ptr<RunningGuide> guide) { underWay = std::move(guide); }

  /// The arrow that is due now. Those that follow the main tutorial come one kind at a time.
  opt<TutorialFreeNavigationTypes> DueArrow() const;

 private:
  struct Place {
    ChosenPerformancePtr Chosen;
    std::size_t Sequence{};  // in the first branch
  };
  Place Find(const GuideRequest& request) const;
  Place NextOf(std::shared_ptr<RunningGuide> guide, const GuideRequest& request) const;
  std::shared_ptr<RunningGuide> DueTutorial(const GuideRequest& request) const;
  std::shared_ptr<RunningGuide> DueFunction(const GuideRequest& request) const;
  void Plan(std::shared_ptr<RunningGuide> guide, RunningGuide::Sequence all, const GuideRequest& request) const;
  bool IsBeingTold(const RunningGuide& next) const;
  bool CanBegin(const GuidePerformance& performance, const ChosenPerformance& here) const;
  bool IsCleared(i64 locationNodeMasterId) const;

  ITutorialService& tutorials = Given();
  IUnlockFunctionService& unlockFunctions = Given();
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  ReportedGuides& reported = Given();
  std::shared_ptr<RunningGuide> underWay;
  std::vector<std::weak_ptr<RunningGuide>> begun;
  /// Tutorials that have led the player elsewhere and are still open: they would do so whenever the player comes back.
  std::set<i64> ledAway;
};
