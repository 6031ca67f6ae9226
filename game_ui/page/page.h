#pragma once

#include <functional>
#include <optional>
#include <utility>

#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "game_ui/header/header.h"
#include "game_ui/services/bgm_service.h"
#include "ui_framework/views.h"

class IMemoryDB;
class IToastComponent;

/// What stands around a page. What is absent stays as it was.
struct PageFrame {
  std::optional<BgmArgs> Music{};
  std::optional<BackgroundManagerArgs> Background{};
  std::optional<HeaderArgs> Header{};
};

inline BackgroundManagerArgs BuiltIn(BuiltInBackgroundTypes type) {
  return {.Type = BackgroundTypes::BuiltIn, .BuiltInType = type};
}
/// A picture of the asset bundles.
inline BackgroundManagerArgs Scenery(std::string key) {
  return {.Type = BackgroundTypes::Texture, .Key = std::move(key)};
}

/// The presenter of a page. In its `Show`, which runs at every arrival, it says what stands around it:
///
///   Stand({.Music = music.GetHomeBgmArgs(),
///          .Background = BuiltIn(BuiltInBackgroundTypes::Cyber),
///          .Header = HeaderArgs{.EnableFlags = HeaderFlags::Title | HeaderFlags::Menu, .TitleText = "ミッション"}});
///
/// and again whenever a part of that changes.
class PageController : public Controller<> {
 public:
  PageController();
  Signal<PageFrame> Framed;
  /// What the page shows to the guide that its title plays again. Its view knows.
  std::function<GuideUiViewModel()> GuideUi = [] { return GuideUiViewModel(); };

 protected:
  void Stand(PageFrame frame) { Framed(frame); }

  // What every page needs.
  IMemoryDB& db = Given();
  IBgmService& music = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
};

/// Puts the frame around a page. The page before keeps its own until it has gone.
class PageSurroundings {
 public:
  void Follow(PageController& page, CompositeDisposable& owner);
  /// The frame comes onto the screen with this view.
  void ComeWith(const Element& view);
  /// While the page is being made, what it asks for is only made ready.
  void Wait() { isWaiting = true; }
  void Apply(const PageFrame& frame);
  /// Until all that is seen can come, or has come.
  Task<> Ready();
  /// The same, and before it what the page itself does. Yields its answer.
  Task<bool> ReadyAfter(Task<bool> arrival);

  Use<IHeaderComponent> header;
  Use<IBackgroundManager> background;
  Use<IAudioManager> audio;

 private:
  class FrameIn;
  void MakeWay();
  Task<> Come();

  bool isWaiting = false;
  PageFrame held;
  std::vector<Task<>> beginning;
};

/// An ordinary page, which needs no code of its own beside its controller.
template <class TController, class TArgs>
class PageComponent : public WindowComponent<TController, TArgs> {
 protected:
  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override {
    around.Follow(this->GetController(), this->bindings);
    around.ComeWith(this->Owner());
    return PageComponent::ProcessOnRestore(std::move(args));
  }
  Task<bool> ProcessOnRestore(std::shared_ptr<TArgs> args) override {
    around.Wait();
    return around.ReadyAfter(WindowComponent<TController, TArgs>::ProcessOnRestore(std::move(args)));
  }

  PageSurroundings around;
};

/// Makes a page known: `AddPage<MissionController, MissionArgs>(root, "game_ui/mission/Mission.qml");`
template <class TController, class TArgs>
void AddPage(Scope& root, std::string_view file, TArgs sample = {}) {
  AddView<PageComponent<TController, TArgs>>(root, file, std::move(sample));
}
