#include <algorithm>
#include <array>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "game_ui/home/home.h"
#include "tests/walk/walk.h"
#include "ui_framework/views.h"

// Each screen and window that the client knows opens at home with what the server's world gives it, on the screens of a
// desktop, a tablet and a phone, and the player gets back from it.

namespace {

/// What these show comes from the screens that open them.
constexpr std::array NeedCaller{"GameUi/ExchangeConfirmationWindow", "GameUi/SkillEnhanceWindow",
                                "GameUi/VolunteerCharacterSelectWindow"};

/// In four parts, which run side by side.
struct ScreensOf : Walk, testing::WithParamInterface<std::size_t> {
  static constexpr std::size_t Parts = 4;
};
INSTANTIATE_TEST_SUITE_P(Part, ScreensOf, testing::Range(std::size_t(), ScreensOf::Parts));

}  // namespace

TEST_P(ScreensOf, TheGameOpenAndLeadBack) {
  GoHome();
  auto& navigator = game->Services().Get<IGameNavigator>();
  auto founded = game->Services().Get<IApiClient>()(PostApiCircleCreate, CirclePayload{.Name = PlayerText("朝練"), .Introduction = PlayerText("早起きの会")});
  engine.Pass(1);
  ASSERT_TRUE(founded.IsDone());
  auto* only = std::getenv("WALK_SCREENS");  // "Gacha": those with this in their keys
  for (auto i = GetParam(); i < Views::All().size(); i += Parts) {
    auto& view = Views::All()[i];
    if (!view.SampleArgs) continue;
    if (view.Key == "GameUi/Home" || std::ranges::count(NeedCaller, view.Key)) continue;
    if (only && !view.Key.contains(only)) continue;
    errors.clear();
    auto args = view.SampleArgs();
    if (view.IsWindow) navigator.OpenWindow(view.Key, args).Forget();
    else navigator.MoveToComponent(view.Key, args).Forget();
    engine.Pass(1.5);
    auto name = view.Key;
    std::ranges::replace(name, '/', '_');
    Picture(name);
    for (int width : {1440, 2340, 1920}) {
      engine.Resize(width, 1080);
      engine.Pass(0.1);
    }
    EXPECT_THAT(errors, testing::IsEmpty()) << view.Key;

    for (int tries = 0; tries < 20 && HasWindow(); ++tries) {
      if (tries % 3 == 2) (void)Hand::Tap("OkButton");
      else Hand::Back();
      engine.Pass(0.5);
    }
    if (!IsSeen("screenOnButton")) MoveToHome(navigator).Forget();
    engine.Pass(1);
    CloseWhatIsTold();
    EXPECT_TRUE(IsSeen("screenOnButton")) << "no way home from " << view.Key;
  }
}
