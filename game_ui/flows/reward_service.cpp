#include "game_ui/flows/reward_service.h"

#include "app/background_manager.h"
#include "app/layout_manager.h"
#include "base/at_end.h"
#include "base/log.h"
#include "game_ui/flows/gacha_service.h"
#include "game_ui/header/header.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/kit/sound_effects.h"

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

Task<> TellOfResult(IGameNotificationsMessageBroker& notifications, LevelUpWindowArgs result) {
  result.SoundEffect = AudioSoundEffectTypes::EnhanceSkill;
  return notifications.Tell([result](IGameNavigator& navigator) { return OpenLevelUpWindow(navigator, result); });
}

Task<> RewardService::Show(RewardModalWindowArgs args, IGameNavigator::Flags flags) {
  auto open = [args, flags](IGameNavigator& from) { return OpenRewardModalWindow(from, args, flags); };
  if (!co_await ShowHereOrLater(open(navigator), open)) throw Cancelled{};
}

Task<> RewardService::NavigateReward(NavigateRewardArgs args) {
  auto later = WindowOf(args.RewardModel);
  if (!co_await ShowHereOrLater(Navigate(navigator, std::move(args)), std::move(later))) throw Cancelled{};
}

void RewardService::TellLater(list<one<ReceivedThing>> things) {
  std::erase_if(things, [](auto& thing) { return !HasIcon(thing->Type); });  // points of something else
  if (!things.empty()) notifications.Tell(WindowOf({.ReceivedThings = std::move(things)})).Forget();
}

NewsWindow RewardService::WindowOf(RewardModalWindowArgs things) {
  return [home = Hold(), this, things](IGameNavigator& from) { return Navigate(from, {.RewardModel = things}); };
}

Task<bool> RewardService::ShowHereOrLater(Task<> window, NewsWindow elsewhere) {
  std::optional<IGameNotificationsMessageBroker::Paused> quiet;  // a rank that has risen with it comes afterwards
  if (notifications.Enabled()) quiet.emplace(notifications);
  auto end = co_await EndOf(std::move(window));
  if (end == Telling::Unseen) notifications.Tell(std::move(elsewhere)).Forget();
  co_return end == Telling::Read;
}

Task<> RewardService::Navigate(IGameNavigator& from, NavigateRewardArgs args) {
  try {
    co_await IntroduceNewStudents(from, args);
  } catch (const Cancelled&) {
    throw NeverSeen{};  // the rest of what came with them
  } catch (...) {
    Log::Exception(std::current_exception(), "new students could not be introduced");
  }
  co_await OpenRewardModalWindow(from, std::move(args.RewardModel));
}

Task<> RewardService::IntroduceNewStudents(IGameNavigator& from, const NavigateRewardArgs& args) {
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
      from, {.BioResults = std::move(students),
             .CallbackAtFirst = Together(all ? stepAside : nullptr, args.CallbackAtCharacterBioFirst),
             .CallbackAtLast = Together(all ? comeBack : nullptr, args.CallbackAtCharacterBioLast),
             .CallbackAtIntroStart = Together(all ? nullptr : stepAside, args.CallbackAtCharacterIntroStart),
             .CallbackAtIntroEnd = Together(all ? nullptr : comeBack, args.CallbackAtCharacterIntroEnd),
             .CallbackAtStart = Together(all && takesHeader ? showStage : nullptr, args.CallbackAtCharacterBioStart),
             .CallbackAtEnd = args.CallbackAtCharacterBioEnd,
             .BioOnScreen = all});
}
