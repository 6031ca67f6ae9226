#include "game_ui/flows/reward_service.h"

#include "app/background_manager.h"
#include "app/layout_manager.h"
#include "base/at_end.h"
#include "base/log.h"
#include "game_ui/flows/gacha_service.h"
#include "game_ui/header/header.h"

namespace {

using Callback = NavigateRewardArgs::Callback;
using BioCallback = std::function<Task<>(const GachaAnimationBioArgs&)>;

BuiltInBackgroundTypes BackgroundOf(CharacterRarities rarity) {
  using enum BuiltInBackgroundTypes;
  if (rarity == CharacterRarities::Ssr) return CharacterProfileSsr;
  return rarity == CharacterRarities::Sr ? CharacterProfileSr : CharacterProfileR;
}

/// What is done anyhow, and what the caller adds to it, begin together.
template <class... A>
std::function<Task<>(A...)> Together(std::function<Task<>(A...)> own, std::function<Task<>(A...)> added) {
  if (!own || !added) return own ? own : added;
  return [own, added](A... about) { return WhenAll(own(about...), added(about...)); };
}

}  // namespace

Task<> RewardService::Show(RewardModalWindowArgs args, IGameNavigator::Flags flags) {
  auto things = args.ReceivedThings;
  return KeepUnlessSeen(OpenRewardModalWindow(navigator, std::move(args), flags), std::move(things));
}

Task<> RewardService::NavigateReward(NavigateRewardArgs args) {
  auto things = args.RewardModel.ReceivedThings;
  return KeepUnlessSeen(Navigate(std::move(args)), std::move(things));
}

Task<> RewardService::KeepUnlessSeen(Task<> window, list<one<ReceivedThing>> things) {
  try {
    co_await std::move(window);
  } catch (const NeverSeen&) {
    unseen.Keep(things);
    throw;
  }
}

Task<> RewardService::Navigate(NavigateRewardArgs args) {
  try {
    co_await IntroduceNewStudents(args);
  } catch (const Cancelled&) {
    throw NeverSeen{};  // the rest of what came with them
  } catch (...) {
    Log::Exception(std::current_exception(), "new students could not be introduced");
  }
  co_await OpenRewardModalWindow(navigator, std::move(args.RewardModel));
}

Task<> RewardService::IntroduceNewStudents(const NavigateRewardArgs& args) {
  std::vector<Task<std::optional<GachaBioResult>>> bios;
  for (auto& thing : args.RewardModel.ReceivedThings) bios.push_back(gacha.GenerateBio(thing, nullptr, false, true));
  std::vector<GachaBioResult> students;
  for (auto& pending : bios) {
    auto bio = co_await std::move(pending);
    if (bio && bio->Bio.IsNew) students.push_back(std::move(*bio));
  }
  if (students.empty()) co_return;

  // The window may still call these when nobody waits for it any more.
  bool takesHeader = args.GenerateHeaderAndBackgroundRestorationAutomatically;
  std::vector<Element> screen;
  if (args.GenerateUiRestorationAutomatically) screen = {layout.Scenes(), layout.Foreground()};
  auto isAside = std::make_shared<bool>(false);
  Callback stepAside = [=, this] {
    *isAside = true;
    for (auto& layer : screen) layer.SetActive(false);
    return takesHeader ? header.Apply() : Task<>();
  };
  Callback comeBack = [=, this, before = header.Args(), stage = background.Args()] {
    if (!std::exchange(*isAside, false)) return Task<>();
    for (auto& layer : screen) layer.SetActive(true);
    return takesHeader ? WhenAll(header.Apply(before), background.TransitionTo(stage)) : Task<>();
  };
  BioCallback showStage = [this](auto& bio) { return background.TransitionTo(BackgroundOf(bio.Rarity)); };
  AtEnd onEveryPath([&] { comeBack().Forget(); });

  bool all = args.EnableCharacterBioOnScreen;
  co_await OpenGachaBioPerformanceWindow(
      navigator,
      {.BioResults = std::move(students),
       .CallbackAtFirst = Together(all ? stepAside : nullptr, args.CallbackAtCharacterBioFirst),
       .CallbackAtLast = Together(all ? comeBack : nullptr, args.CallbackAtCharacterBioLast),
       .CallbackAtIntroStart = Together(all ? nullptr : stepAside, args.CallbackAtCharacterIntroStart),
       .CallbackAtIntroEnd = Together(all ? nullptr : comeBack, args.CallbackAtCharacterIntroEnd),
       .CallbackAtStart = Together(all && takesHeader ? showStage : nullptr, args.CallbackAtCharacterBioStart),
       .CallbackAtEnd = args.CallbackAtCharacterBioEnd,
       .BioOnScreen = all});
}
