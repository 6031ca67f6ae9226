#include "game_ui/home/home.h"

#include "app/audio_manager.h"
#include "assets/text_videos.h"
#include "base/log.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "game_ui/home/home_controller.h"
#include "game_ui/services/bgm_service.h"

namespace {

struct HomeComponent : ScreenComponent<HomeController, HomeArgs> {
  Use<IBackgroundManager> background;
  Use<IAudioManager> audio;
  Use<IBgmService> music;
  Use<IHeaderComponent> header;
  Use<IGameNavigator> navigator;

  Task<bool> ProcessOnCreate(std::shared_ptr<HomeArgs> args) override {
    auto& controller = GetController();
    controller.OnBackgroundChanged.Subscribe(bindings, [this] { stage.Run([this] { return ShowBackground(); }).Forget(); });
    controller.IsUiActive.Changed().Subscribe(bindings, [this](bool on) { ApplyHeader(on); });
    co_return co_await ProcessOnRestore(std::move(args));
  }
  Task<bool> ProcessOnRestore(std::shared_ptr<HomeArgs> args) override {
    if (!args) args = std::make_shared<HomeArgs>();
    co_await GetController().Refresh(args);
    entry.Run([this] { return Enter(); }).Forget();
    co_return true;
  }
  Task<> ProcessOnComplete() override {
    navigator->ClearNavigationStack();  // home is where every way back ends
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    entry.Stop();
    stage.Stop();
    co_await GetController().PostLastViewed();
  }

 private:
  void ApplyHeader(bool on) {
    using enum HeaderFlags;
    HeaderArgs whole{.EnableFlags = Money | Gem | Menu | Home | Profile | Footer, .AtPresent = FooterButtonFlags::Home};
    header->Apply(on ? whole : HeaderArgs{}).Forget();
  }

  Task<> ShowBackground() {
    auto* shown = GetController().Background();
    co_await background->TransitionTo(
        shown ? shown->Stage()
              : BackgroundManagerArgs{.Type = BackgroundTypes::BuiltIn, .BuiltInType = BuiltInBackgroundTypes::Lobby});
  }

  /// A step that fails is logged, and the next one follows: the player always gets home.
  Task<> Enter() {
    auto step = [](Task<> task) -> Task<> {
      try {
        co_await std::move(task);
      } catch (const Cancelled&) {
      } catch (...) {
        Log::Exception(std::current_exception(), "a step on the way home failed");
      }
    };
    auto& controller = GetController();
    co_await step(controller.RecoverPurchases());
    HomeNews news;
    co_await step([](HomeController& controller, HomeNews& news) -> Task<> {
      news = co_await controller.FetchNews();
    }(controller, news));
    co_await step(audio->PlayBgm(music->GetHomeBgmArgs()));
    controller.ShowUi(true);
    co_await step(controller.ShowArticles(news));
    controller.CompleteEntryFlow();
  }

  Latest entry, stage;
};

}  // namespace

Task<> MoveToHome(IGameNavigator& navigator, std::shared_ptr<HomeArgs> args) {
  return navigator.MoveToScene("Home", args ? std::move(args) : std::make_shared<HomeArgs>());
}

void RegisterHome(Scope& root) {
  root.Scoped<HomeController>();
  Templates::View<HomeComponent>("GameUi/Home", "game_ui/home/Home.qml");
  Templates::Scene("Home", {"GameUi/Home"});
}
