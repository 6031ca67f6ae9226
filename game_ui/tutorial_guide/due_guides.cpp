#include "game_ui/tutorial_guide/due_guides.h"

#include <algorithm>
#include <ranges>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/item.h"
#include "api/records/quest.h"
#include "api/records/response.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "base/at_end.h"
#include "base/log.h"
#include "base/loop.h"
#include "game_ui/services/unlock_function_service.h"

namespace {

double Now() { return Loop::Main().Time(TimeKind::Unscaled); }

/// A guide that cannot be read does not take place.
std::optional<GuideConfiguration> Read(std::string_view json, std::string_view owner) {
  auto configuration = ReadGuideConfiguration(json);
  if (configuration) return *configuration;
  Log::Error(fmt::format("unexpcted {}.EffectJson effectJson:{} ({})", owner, json, configuration.error()));
  return {};
}

/// Performances with the same number belong together, in the place of the first; those without stand alone.
template <class Group>
std::vector<Group> GroupsOf(Group all, opt<int> GuidePerformance::* number) {
  std::vector<Group> groups;
  for (auto& performance : all) {
    auto same = std::ranges::find_if(
        groups, [&](auto& group) { return performance.*number && group.front().*number == performance.*number; });
    if (same == groups.end()) {
      groups.push_back({std::move(performance)});
    } else {
      same->push_back(std::move(performance));
    }
  }
  return groups;
}

/// A page's header may still offer its guide.
bool HasClosed(const GuideUiViewModel& screen) { return screen.Owner && screen.Owner->expired(); }

ChosenPerformancePtr On(const GuideRequest& request, std::shared_ptr<RunningGuide> guide) {
  auto here = std::make_shared<ChosenPerformance>();
  here->Detail = {request.PerformAt, guide->TutorialMaster, guide->UnlockFunctionMaster};
  here->UiModel = request.UiModel;
  if (auto& owner = request.UiModel.Owner) here->Owner = owner->lock();
  here->Guide = std::move(guide);
  return here;
}

Task<bool> Arrives(Task<bool> way) {
  try {
    co_return co_await std::move(way);
  } catch (...) {
    Log::Exception(std::current_exception(), "a guide's way led nowhere");
  }
  co_return false;
}

}  // namespace

Task<> ChosenPerformance::Call(std::string callback) {
  auto found = UiModel.Callbacks.find(callback);
  auto way = found == UiModel.Callbacks.end() ? GuideWay() : co_await found->second(Detail);
  if (way) Way = Arrives(std::move(way));
}

bool ChosenPerformance::Answers(const std::string& validator) const {
  auto found = UiModel.Validators.find(validator);
  if (found != UiModel.Validators.end()) return found->second(Detail);
  Log::Warning(fmt::format("not found {} in validators at {}", validator, Detail.PerformAt));
  return false;
}

ChosenPerformancePtr DueGuides::Choose(const GuideRequest& request) {
  if (HasClosed(request.UiModel)) return nullptr;
  auto [chosen, place] = Find(request);
  if (!chosen || (request.Validator && !request.Validator(chosen->Detail))) return nullptr;

  // Now that one takes place, the others of its branch do not.
  if (underWay != chosen->Guide) {
    std::erase_if(begun, [](auto& guide) { return guide.expired(); });
    begun.push_back(underWay = chosen->Guide);
  }
  chosen->Unfinished = underWay->Unfinished;
  auto& pending = underWay->Pending;
  auto sequence = std::move(pending.front()[place]);
  sequence.pop_front();
  if (sequence.empty()) {
    pending.pop_front();
  } else {
    pending.front() = {std::move(sequence)};
  }
  return chosen;
}

DueGuides::Place DueGuides::Find(const GuideRequest& request) const {
  if (underWay && !underWay->Pending.empty()) return NextOf(underWay, request);
  if (!Has(request.DisableTypes, GuideTypes::Tutorial)) {
    if (auto next = NextOf(DueTutorial(request), request); next.Chosen) return next;
  }
  if (Has(request.DisableTypes, GuideTypes::UnlockFunction) || !tutorials.HasCompleted()) return {};
  return NextOf(DueFunction(request), request);
}

DueGuides::Place DueGuides::NextOf(std::shared_ptr<RunningGuide> guide, const GuideRequest& request) const {
  if (!guide || guide->Pending.empty()) return {};
  auto& branch = guide->Pending.front();
  auto here = On(request, guide);
  auto next = std::ranges::find_if(branch, [&](auto& sequence) { return CanBegin(sequence.front(), *here); });
  if (next == branch.end()) return {};
  here->Performance = next->front();
  return {here, std::size_t(next - branch.begin())};
}

std::shared_ptr<RunningGuide> DueGuides::DueTutorial(const GuideRequest& request) const {
  auto [isRequired, master] = tutorials.TryGetRequiredTutorial(request.PerformAt);
  if (!isRequired && !request.CanPlayDespitePerformed) return nullptr;
  if (!master) {
    auto candidates = db.TutorialsMaster.GetByPerformAt(request.PerformAt).Candidates;
    if (candidates.empty()) return nullptr;
    master = candidates.front().Tutorial;
  }
  if (ledAway.contains(master->Id) && !request.CanPlayDespitePerformed) return nullptr;
  auto configuration = Read(master->EffectJson, "tutorialMaster");
  if (!configuration || !IsExpectedAt(request.PerformAt, master->StageType) ||
      !std::ranges::all_of(configuration->Conditions, [&](auto stage) { return tutorials.HasCleared(stage); })) {
    return nullptr;
  }
  auto guide = std::make_shared<RunningGuide>();
  guide->TutorialMaster = master;
  guide->ProgressTutorials = configuration->ProgressTutorials;
  if (IsBeingTold(*guide)) return nullptr;
  Plan(guide, std::move(configuration->Performances), request);
  return guide;
}

std::shared_ptr<RunningGuide> DueGuides::DueFunction(const GuideRequest& request) const {
  bool isWanted = request.CanPlayDespitePerformed;
  auto function = unlockFunctions.RetrieveByPerformAt(request.PerformAt);
  if (!function.CanAccess || (function.HasPerformed && !isWanted)) return nullptr;
  auto configuration = Read(function.Master->EffectJson, "unlockFunctionMaster");
  if (!configuration || !(configuration->EnableAutoPlayUnlockFunction || isWanted) ||
      !IsExpectedAt(request.PerformAt, function.Master->UnlockFunctionType)) {
    return nullptr;
  }
  auto guide = std::make_shared<RunningGuide>();
  guide->UnlockFunctionMaster = function.Master;
  if (IsBeingTold(*guide)) return nullptr;
  Plan(guide, std::move(configuration->Performances), request);
  return guide;
}

/// A guide begins with the first performance that can begin here, and takes all later ones along.
void DueGuides::Plan(std::shared_ptr<RunningGuide> guide, RunningGuide::Sequence all,
                     const GuideRequest& request) const {
  auto here = On(request, guide);
  auto first = std::ranges::find_if(
      all, [&](auto& performance) { return !performance.OnTheWay && CanBegin(performance, *here); });
  all.erase(all.begin(), first);
  for (auto& branch : GroupsOf(std::move(all), &GuidePerformance::BranchGroup)) {
    guide->Pending.push_back(GroupsOf(std::move(branch), &GuidePerformance::Group));
  }
}

/// What it calls may ask for it once more.
bool DueGuides::IsBeingTold(const RunningGuide& next) const {
  auto isNext = [&next](auto& guide) {
    return guide->TutorialMaster == next.TutorialMaster && guide->UnlockFunctionMaster == next.UnlockFunctionMaster;
  };
  return std::ranges::any_of(std::views::keys(reported), isNext) || std::ranges::any_of(begun, [&](auto& known) {
           auto guide = known.lock();
           return guide && guide->Unfinished.use_count() > 1 && isNext(guide);
         });
}

bool DueGuides::CanBegin(const GuidePerformance& performance, const ChosenPerformance& here) const {
  auto node = performance.ConditionLocationNodeMasterId;
  return performance.PerformAt == here.Detail.PerformAt && (!node || IsCleared(*node)) &&
         (performance.Validator.empty() || here.Answers(performance.Validator));
}

bool DueGuides::IsCleared(i64 locationNodeMasterId) const {
  auto node = db.LocationNodesMaster[locationNodeMasterId];
  auto progress = db.Locations.Naming(node->LocationMasterId).First();
  return node && progress && progress->ClearedSequence >= node->Sequence;
}

// ---- What has been seen

/// Whether something begins there that may wait for it.
bool DueGuides::DependsOnReports(std::string_view performAt, double patience) const {
  if (underWay && !underWay->Pending.empty()) return false;
  std::vector<TutorialStageTypes> coming;
  for (auto& [guide, since] : reported) {
    if (Now() <= since + patience) std::ranges::copy(guide->ProgressTutorials, std::back_inserter(coming));
  }
  auto waits = [&](auto& candidate) {
    auto stage = candidate.Tutorial->StageType;
    return !tutorials.HasCleared(stage) && std::ranges::count(coming, stage) == 0;
  };
  return !coming.empty() && std::ranges::any_of(db.TutorialsMaster.GetByPerformAt(performAt).Candidates, waits);
}

/// Twice when a guide counts as over before its last step: then only what the server has not taken in.
Task<> DueGuides::Report(ChosenPerformancePtr seen) {
  auto guide = seen->Guide;
  seen->Unfinished = nullptr;
  if (!guide->Pending.empty() || guide->Unfinished.use_count() > 1) co_return;
  co_await Until([&] { return !reported.contains(guide); });
  reported[guide] = Now();
  AtEnd heard([&] { reported.erase(guide); });
  if (auto& function = guide->UnlockFunctionMaster) {
    bool isKnown = unlockFunctions.Retrieve(function->UnlockFunctionType).HasPerformed;
    if (!isKnown) (void)co_await api(PostApiUnlockFunctionTutorialViewed, function->Id);
  }
  for (auto stage : guide->ProgressTutorials) {
    if (tutorials.HasCleared(stage)) continue;
    (void)co_await api(PostApiTutorialProgress, tutorials.TryGetTutorialMaster(stage)->Id);
  }
  if (seen->Way && guide->TutorialMaster) ledAway.insert(guide->TutorialMaster->Id);
}

void DueGuides::Drop(ChosenPerformance& left) {
  left.Unfinished = nullptr;
  if (underWay == left.Guide) underWay = nullptr;
}

void DueGuides::ForgetAll() {
  underWay = nullptr;
  begun.clear();
  ledAway.clear();
}

opt<TutorialFreeNavigationTypes> DueGuides::DueArrow() const {
  using enum TutorialFreeNavigationTypes;
  for (auto type : {Mining, Mission, Present, SevenDays, Quest}) {
    if (tutorials.NeedsShowFreeNavigation(type)) return type;
  }
  return {};
}
