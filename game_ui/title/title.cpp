/*
 * Runs the title screen from its first picture to its film, and registers what belongs to it. On
 * creation and on return the component loads the agreement and refreshes the controller; once the
 * screen is complete, Produce plays the caution, the scenery, the sign-in, the music and the film
 * in turn. Suspending stops that run. MoveToStartScene leads here from elsewhere, and
 * StartController ends the game before and clears the token if asked.
 */
#include "game_ui/title/title.h"

#include <array>

#include "app/background_manager.h"
#include "assets/asset_bundles.h"
#include "assets/keys.h"
#include "assets/text_videos.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/patience.h"
#include "base/same.h"
#include "engine/asset_files.h"
#include "engine/picture.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/page/page.h"
#include "game_ui/title/birthday_input.h"
#include "game_ui/title/error_screens.h"
#include "game_ui/title/first_steps.h"
#include "game_ui/title/title_controller.h"
#include "game_ui/title/title_menu.h"
#include "game_ui/title/world_select.h"
#include "ui_framework/views.h"

namespace {

constexpr Color White{}, Sky{0.75, 0.89, 1, 1};

/// What presses sound like: a few kilobytes, which come before anything else.
constexpr std::array Presses = {AudioSoundEffectTypes::Ok,        AudioSoundEffectTypes::Globalfooter,
                                AudioSoundEffectTypes::TabSwitch, AudioSoundEffectTypes::Check,
                                AudioSoundEffectTypes::OpenPop,   AudioSoundEffectTypes::ClosePop,
                                AudioSoundEffectTypes::Ng,        AudioSoundEffectTypes::Login};

struct TitleComponent : ScreenComponent<TitleController, StartArgs> {
  Use<ITextAssetProvider> texts;
  Use<IVideoAssetProvider> videos;
  Use<IBackgroundManager> background;
  Use<IAudioManager> audio;
  Use<IAddressablesAssetProvider> assets;
  Use<IHeaderComponent> header;
  Use<IGameNavigator> navigator;

  Task<bool> ProcessOnCreate(std::shared_ptr<StartArgs> args) override { return ProcessOnRestore(std::move(args)); }
  Task<bool> ProcessOnRestore(std::shared_ptr<StartArgs> args) override {
    std::vector<std::string> sounds;
    for (auto* press : Presses) sounds.push_back(AcquireSoundEffectKey(press));
    // Not waited for, so slow sounds don't hold up the title.
    assets->Fetch(std::move(sounds), [](std::int64_t) {}).Forget();
    Pictures::Clear();  // the server may have newer ones
    header->Apply().Forget();
    // Waited for because CompleteProduction later compares the player's accepted version with the
    // one loaded here.
    co_await GetController().Refresh(std::move(args), LoadAgreement());
    // Until the first picture is there, the sky tells that something is on its way.
    co_await EndWaitAfter(30, Prepare(BuiltIn(BuiltInBackgroundTypes::StartCaution)));
    // Nobody reads through the room, or the faces, that were there before.
    if (background->Args().Type != BackgroundTypes::None) co_await background->TransitionToEmpty({1, 1, 1, 1});
    co_return true;
  }
  Task<> ProcessOnComplete() override {
    // Started without waiting, so the screen counts as complete while the pictures are still
    // changing.
    production.Run([this] { return Produce(); }).Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    production.Stop();
    co_return;
  }

 private:
  Task<UserAgreementTexts> LoadAgreement() {
    // There is no way on without the texts: a failed load, broken JSON or JSON that is not an
    // object each show the message, and then the file is loaded again.
    while (true) {
      auto file = co_await texts->LoadUserAgreementsJsonData();
      auto tree = file ? ReadJson(*file) : std::unexpected(file.error());
      if (tree && tree->IsObject()) {
        UserAgreementTexts agreement;
        FromValue(*tree, agreement);
        co_return agreement;
      }
      co_await Tell(*navigator, "利用規約を読み込めませんでした。\n通信環境を確認して、もう一度お試しください。",
                    "確認", "リトライ");
    }
  }

  Task<> Produce() {
    constexpr auto Scenery = "Local/Title/background";
    AssetFiles::Awaited awaited(Scenery);
    // Started before the caution and waited for after it, so the time that the caution takes is
    // used for loading.
    auto coming = Pictures::Prepare(Scenery);  // while the player reads
    co_await background->TransitionTo(BuiltInBackgroundTypes::StartCaution, 3);
    co_await EndWaitAfter(2, coming);
    // The wait above can end before the picture is ready; then the screen fades to the sky colour
    // instead of white.
    co_await background->TransitionToEmpty(coming.IsDone() ? White : Sky, 1);
    auto picture = background->TransitionTo(Scenery, 1);  // until the film is there
    // Signs in and loads the master data if the player has agreed to these texts, then shows the
    // title. The music and the choice of film come after it, as they depend on how far the player
    // is.
    co_await GetController().CompleteProduction();
    audio->PlayBgm(GetController().Bgm()).Forget();
    // The scenery has to finish its own transition before the film may begin another.
    co_await OnItsOwn(picture);
    auto film = co_await (GetController().IsIntro() ? videos->LoadIntroTitleVideo() : videos->LoadTitleVideo());
    // Without a film the scenery simply stays.
    if (film && !film->empty()) co_await background->TransitionToVideo(*film, true, 1);
  }

  Latest production;
};

struct StartController : Controller<> {
  IPlatform& platform = Given();
  IGameNavigator& navigator = Given();
  void Show(const StartArgs& args) {
    SameGame::End();
    // SignedIn takes any token that is present as proof of a sign-in, so only an empty one makes
    // the player sign in anew.
    if (args.IsClearToken) platform.ClearToken();
  }
};

}  // namespace

Task<> MoveToStartScene(IGameNavigator& navigator, std::shared_ptr<StartArgs> args) {
  if (!args) args = std::make_shared<StartArgs>();
  // Read before args is moved from: the order in which a call's arguments are evaluated is not
  // fixed. A return that clears the token goes on the system layer.
  bool isForced = args->IsClearToken;
  return navigator.MoveToScene("Start", std::move(args),
                               isForced ? IGameNavigator::ForceSystemLayer : IGameNavigator::None);
}

void RegisterTitle(Scope& root) {
  root.Single<ErrorScreens>();
  root.Scoped<FirstSteps>();
  AddView<WindowComponent<StartController, StartArgs>>(root, "game_ui/title/Start.qml");
  AddView<TitleComponent>(root, "game_ui/title/Title.qml", {}, "GameUi/Title");
  // The scene is made of both views, and each of them takes StartArgs.
  Templates::Scene("Start", {"GameUi/Start", "GameUi/Title"});
  RegisterAgreement(root);
  RegisterBirthday(root);
  RegisterTitleMenu(root);
  RegisterWorldSelection(root);
}
