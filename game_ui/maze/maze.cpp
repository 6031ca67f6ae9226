/*
 * Binds the maze page to its controller: what the controller publishes becomes a standing figure,
 * a spoken line or a zoom of the background. The bindings are made on creation, before the base
 * class goes on. Completion tells the controller that the player can see the page, and suspension
 * ends what is still moving.
 */
#include "game_ui/maze/maze.h"

#include "base/motion/moves.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/navigator_character.h"
#include "game_ui/maze/maze_controller.h"

namespace {

/// With every step what is behind a place passes the player, who then stands before the next one.
class MazeComponent : public PageComponent<MazeController, MazeArgs> {
 public:
  NavigatorCharacter* guardian{};
  Element entrance, tuneUp;
  FIELDS(guardian, entrance, tuneUp)

 private:
  using Base = PageComponent<MazeController, MazeArgs>;

  Task<bool> ProcessOnCreate(std::shared_ptr<MazeArgs> args) override {
    auto& maze = GetController();
    maze.GuideAtEntrance = [this] { return GuideUiViewModel{.Screen = entrance, .Owner = Hold()}; };
    maze.GuideAtStore = [this] { return GuideOfStore(); };
    // The two functions capture this view, so on disposal they are replaced by ones that return an
    // empty guide model.
    bindings += Disposable::Create([&maze] {  // an answer may come when the view has gone
      maze.GuideAtEntrance = maze.GuideAtStore = [] { return GuideUiViewModel(); };
    });
    maze.Figure.Changed().Subscribe(bindings, [this](auto& id) { guardian->Stand(id).Forget(); });
    maze.Spoken.Subscribe(bindings, [this] {
      guardian->Speak("深淵を切り開くのは貴方たちの意思です。各機、潜航を開始せよ！", AssetIds::MazeNaviVoice);
    });
    // The exchange stores the new place and yields the old one. Going from 3 to 4 starts the zoom,
    // while a change of IsLeaving alone keeps the number and moves nothing.
    maze.Screen.Changed().Subscribe(bindings, [this](auto& screen) {
      if (std::exchange(place, screen.Place) != screen.Place) stepping.Run([this] { return GoDeeper(); }).Forget();
    });
    return Base::ProcessOnCreate(std::move(args));
  }
  // Whatever waits in the controller's InView goes on from here, so no window opens over a page
  // that is still coming in.
  Task<> ProcessOnComplete() override {
    GetController().Arrive();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    GetController().Leave();
    guardian->Leave();
    stepping.Stop();
    around.background->Zoom({.ScaleArgs = ZoomArgs::Scale{1, 0.2}}).Forget();
    co_return;
  }

  // The scale overshoots to 1.14 and settles at MazeNearness, the same scale with which the
  // controller puts up a new background, so both end at one size.
  Task<> GoDeeper() {
    co_await around.background->Zoom({.ScaleArgs = ZoomArgs::Scale{1.14, 0.16, Ease::InQuad}});
    co_await around.background->Zoom({.ScaleArgs = ZoomArgs::Scale{MazeNearness, 0.7, Ease::OutCubic}});
  }

  GuideUiViewModel GuideOfStore() {
    GuideUiViewModel ui{.Screen = tuneUp, .Owner = Hold()};
    ui.Callbacks["GUIDE_SelectDaily"] = [this](auto&) { GetController().TuneUp.ShowDaily(); };
    ui.Validators["GUIDE_ValidateHasCleared"] = [this](const GuideDetailViewModel& detail) {
      return GetController().HasCleared(detail);
    };
    return ui;
  }

  int place = 0;
  Latest stepping;
};

}  // namespace

void RegisterMaze(Scope& root) { AddView<MazeComponent>(root, "game_ui/maze/Maze.qml"); }
