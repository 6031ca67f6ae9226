/*
 * Puts the client together in its constructor and takes it apart in its destructor, both in a
 * fixed order. The features are registered first, then the layers and the lasting views are made,
 * then the services are registered, and only then are the components injected from the one scope
 * that holds them. Start runs the entry point and leads to the start scene, while OpenAtHome
 * checks a screen's key at once and waits for the home scene before it opens it.
 */
#include "client/game.h"

#include "api/connection/api_client.h"
#include "api/connection/connection_manager.h"
#include "api/connection/function_blocker.h"
#include "api/store/loading.h"
#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "app/camera_manager.h"
#include "app/entry.h"
#include "app/error_handler.h"
#include "app/layout_manager.h"
#include "app/local_settings.h"
#include "app/scene_manager.h"
#include "app/stage_actors.h"
#include "assets/asset_bundles.h"
#include "assets/static_content.h"
#include "assets/text_videos.h"
#include "base/json.h"
#include "base/log.h"
#include "base/text_format.h"
#include "client/features.h"
#include "debug_tools/debug_tools.h"
#include "debug_tools/sample_args.h"
#include "engine/engine.h"
#include "engine/files.h"
#include "engine/http.h"
#include "engine/preferences.h"
#include "engine/scenes.h"
#include "engine/sound.h"
#include "engine/templates.h"
#include "engine/video_player.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/services/connection_notices.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/title/title.h"
#include "game_ui/tutorial_guide/guide.h"
#include "platform/desktop_store.h"
#include "ui_framework/navigator.h"
#include "ui_framework/views.h"

Game::Game(ApplicationConfiguration configuration, const std::vector<std::string>& arguments, IHttp* line)
    : configuration(std::move(configuration)), launcher(CommandLineArguments::Read(arguments)) {
  // A line given by the caller takes the place of Http under the same interface, so the services
  // need not know which one they talk over.
  if (line) root.ExistingAs<IHttp>(*line);
  else root.Single<Http>();
  UcsComponent::RootScope = &root;
  // The parts are named before Root.qml is made, because the managers are fetched from the
  // finished layers by their types further down.
  Templates::Part<LayoutManager>("Layout");
  Templates::Part<CameraManager>("Camera");
  Templates::Part<BackgroundManager>("Background");
  Templates::Part<BackgroundPanel>("BackgroundPanel");
  RegisterFeatures(root);

  layers = Templates::MakeFile("app/Root.qml", Engine::Main().Canvas(), true);
  // The title shows a film. Libraries read the environment while they are loaded, and the first template changes it.
  LoadVideoPlayer();
  Sound::UsualCue() = AudioSoundEffectTypes::Globalfooter;
  root.Existing(*layers.GetBelow<CameraManager>());
  root.Existing(*layers.GetBelow<LayoutManager>());
  root.Existing(*layers.GetBelow<BackgroundManager>());
  Keep<ToastComponent>("notices", "game_ui/kit/ToastLayer.qml");
  Keep<TouchBlockComponent>("notices", "game_ui/kit/TouchBlock.qml", false);
  Keep<EmergencyModalComponent>("emergency", "game_ui/kit/EmergencyModal.qml", false);
  Keep<ClickController>("click", "game_ui/kit/TapEffect.qml");
  Keep<IHeaderComponent>("persistentComponents", "game_ui/header/Header.qml");
  Templates::MakeFile("game_ui/kit/Sky.qml", layers.Find("daylight"), true);
  Templates::MakeFile("game_ui/kit/CloudySky.qml", layers.Find("loadingFade"), true).Add<ShowsNoBackdrop>();
  Templates::MakeFile("game_ui/kit/LoadingSign.qml", layers.Find("loading"), true).Set("isOverPage", true);
  RegisterServices();
  root.Existing(MakeGuide(layers.Find("guide"), root));
  // Injection waits until the services, the lasting views and the guide are registered, since a
  // component may ask the scope for any of them.
  for (auto* component : layers.GetAllBelow<Component>()) component->Inject(root);
  if (this->configuration.UseDebugMenu) ShowDebugMenu(layers.Find("system"));
  // The handler holds a reference to the toast, which lives in the layers, so the destructor has
  // to unset it before they go. With less than 1 << 20 = 1,048,576 bytes free the player is told
  // that space is short, otherwise that the folder cannot be written to.
  Preferences::WhenRefused([&toast = root.Get<IToastComponent>()] {
    constexpr std::int64_t Enough = 1 << 20;
    toast.ThrowWarning(Files::FreeSpace(Files::DataFolder()) < Enough
                           ? "空き容量が足りないため、設定を保存できません"
                           : "フォルダーに書きこめないため、設定を保存できません");
  });
  root.Get<ConnectionNotices>();  // the connection may have something to tell before the first screen is there
}

Game::~Game() {
  Preferences::WhenRefused(nullptr);
  // Running work is stopped while the services and views still exist, because a waiting coroutine
  // such as OpenAtHome goes on to use the root scope.
  Work::StopAll();
  root.Get<GameNotificationsMessageBroker>().Dispose();  // views that held it back let it go on when they are destroyed
  auto& layout = root.Get<LayoutManager>();
  for (auto& screens :
       {layout.scenes, layout.foreground, layout.overlayIncludingOutsideSafeArea, layout.overlay, layout.system}) {
    for (auto& view : screens.Children()) view.Destroy();  // they still ask the layers for something when they go
  }
  layers.Destroy();
  root.Release();
  UcsComponent::RootScope = nullptr;
}

/// A view that stays for the whole run.
template <class T>
void Game::Keep(std::string_view layer, std::string_view file, bool shown) {
  // The template must carry a T, as the pointer to it is dereferenced to register the view.
  root.Existing(*Templates::MakeFile(file, layers.Find(layer), shown).Get<T>());
}

void Game::RegisterServices() {
  // Both are members declared before root. Members are destroyed in reverse order, so they outlive
  // the scope that refers to them.
  root.Existing(configuration);
  root.Existing(launcher);
  root.Single<UnusedInstanceManager>();
  root.Single<SpineAssetProvider>();
  root.Single<StageActors>();
  root.Single<AddressablesAssetProvider>();
  root.Single<DirectAssetProvider>();
  root.Single<TextAssetProvider>();
  root.Single<VideoAssetProvider>();
  root.Single<AudioManager>();
  root.Single<GameNavigator>();
  root.Single<SceneManager>();
  root.Single<LocalSettingsManager>();
  root.Single<JSInterop>();
  root.Single<EntryProcess>();
  root.Single<VantorDesktopStore>();
  RegisterPlatform(root, ThisPlatform(), configuration.GamePlatform);
  root.Single<RequestTracker>();
  root.Single<AdjustedTime>();
  root.Single<OndravaNetworkUtilizationManager>();
  root.Single<MemoryDB>();
  root.Single<ApiClient>();
  root.Single<ErrorHandler>();
  root.Single<FunctionBlocker>();
  root.Single<EntryPoint>();
}

void Game::OpenAtHome(const std::string& screen) {
  // Without a brace, find gives npos and the smaller value is the length, so the whole text is the
  // key. In `GameUi/Gacha {"GachaMasterId": 3}` the brace is at 13, and the key is the 13
  // characters before it without the trailing space.
  auto args = std::min(screen.find('{'), screen.size());
  auto key = std::string(Trimmed(screen.substr(0, args)));
  // Key and arguments are checked here and not in the coroutine, whose result is forgotten, so
  // that the caller gets the exception.
  if (!Views::Find(key)) {
    std::string all = "There is no screen " + key + ". There are:";
    for (auto& known : Views::All()) all += "\n  " + known.Key;
    throw Error(Error::Kinds::Argument, all);
  }
  auto typed = args < screen.size() ? ReadJson(screen.substr(args)) : Value();
  if (!typed) throw Error(Error::Kinds::Format, "the arguments of " + key + " cannot be read: " + typed.error());
  OpenAtHome(std::move(key), std::move(*typed)).Forget();
}

// Takes its parameters by value, because it is still waiting when the caller's strings are gone.
// The key has been checked by the other overload, and empty arguments are replaced by the view's
// sample.
Task<> Game::OpenAtHome(std::string key, Value args) {
  co_await Until([] { return Scenes::Active().Name == "Home"; });
  auto& view = *Views::Find(key);
  co_await OpenScreen(root.Get<IGameNavigator>(), view, args.IsNothing() ? SampleArgsOf(view) : args);
}

Task<> Game::Start() {
  if (co_await root.Get<EntryPoint>().StartAsync()) {
    co_await MoveToStartScene(root.Get<IGameNavigator>());
  } else {
    Engine::Main().Quit();
  }
}
