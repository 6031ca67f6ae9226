#include <algorithm>
#include <array>
#include <map>
#include <regex>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "api/records/news.h"
#include "engine/label.h"
#include "game_ui/header/header.h"
#include "game_ui/home/home.h"
#include "game_ui/services/jump_helper.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/views.h"

// Each screen and window that the client knows opens at home with what the server's world gives it, on the screens of a
// desktop, a tablet and a phone, and the player gets back from it. None leaves work behind.

namespace {

/// What these show comes from the screens that open them.
constexpr std::array NeedCaller{"GameUi/ExchangeConfirmationWindow", "GameUi/SkillEnhanceWindow",
                                "GameUi/VolunteerCharacterSelectWindow"};

/// Texts that lose their end for want of room.
std::vector<std::string> CutTexts(const Element& element) {
  constexpr int Shrinks = 0;  // others run through their room, or may end anywhere
  if (!element.Get("visible").AsBool()) return {};
  std::vector<std::string> texts;
  auto cut = element.Get("cut");
  if (!cut.IsNothing() && cut.AsBool() && element.Get("overflow").AsWhole() == Shrinks) {
    if (auto text = Label(element).Text(); !text.empty()) texts.push_back(std::move(text));
  }
  for (auto& child : element.Children()) std::ranges::move(CutTexts(child), std::back_inserter(texts));
  return texts;
}

/// Whether the log misses a picture, a figure or a sound of the server's world. A key without an id names none.
bool MissesSomething(const std::string& line) {
  static const std::regex NoId(R"re([/_]("|\.png|_))re");
  return (line.contains("there is no such") || line.contains("load operation has failed")) &&
         !std::regex_search(line, NoId);
}

/// These go to the title, or come from there.
constexpr std::array AwayFromHome{"GameUi/Battle", "GameUi/CircleHelpPointsReceiveWindow", "GameUi/Maintenance",
                                  "GameUi/Start", "GameUi/Title"};

/// In four parts, which run side by side.
struct ScreensOf : Walk, testing::WithParamInterface<std::size_t> {
  static constexpr std::size_t Parts = 4;

  void Open(const Views::Row& view) {
    auto args = view.SampleArgs();
    if (view.IsWindow) Navigator().OpenWindow(view.Key, args).Forget();
    else Navigator().MoveToComponent(view.Key, args).Forget();
  }
  void LeadHome() {
    for (int tries = 0; tries < 20 && HasWindow(); ++tries) {
      if (tries % 3 == 2) (void)Hand::Tap("OkButton");
      else Hand::Back();
      engine.Pass(0.5);
    }
    if (!IsSeen("screenOnButton")) MoveToHome(Navigator()).Forget();
    engine.Pass(1);
    CloseWhatIsTold();
  }
};
INSTANTIATE_TEST_SUITE_P(Part, ScreensOf, testing::Range(std::size_t(), ScreensOf::Parts));

}  // namespace

TEST_P(ScreensOf, TheGameOpenAndLeadBack) {
  GoHome();
  auto& navigator = Navigator();
  FoundCircle();
  const int atHome = Work::Count();
  int before = atHome;
  std::vector<std::string> busy;
  auto* only = std::getenv("WALK_SCREENS");  // "Gacha": those with this in their keys
  for (auto i = GetParam(); i < Views::All().size(); i += Parts) {
    auto& view = Views::All()[i];
    if (!view.SampleArgs) continue;
    if (view.Key == "GameUi/Home" || std::ranges::count(NeedCaller, view.Key)) continue;
    if (only && !view.Key.contains(only)) continue;
    errors.clear();
    warnings.clear();
    Open(view);
    engine.Pass(1.5);
    auto name = view.Key;
    std::ranges::replace(name, '/', '_');
    Picture(name);
    for (int width : {1440, 2340, 1920}) {
      engine.Resize(width, 1080);
      engine.Pass(0.1);
      if (width != 1920) Picture(name + "_" + std::to_string(width));
      EXPECT_THAT(CutTexts(Element(engine.Canvas())), testing::IsEmpty()) << view.Key << " at " << width;
    }
    EXPECT_THAT(errors, testing::IsEmpty()) << view.Key;
    std::erase_if(warnings, [](auto& line) { return !MissesSomething(line); });
    EXPECT_THAT(warnings, testing::IsEmpty()) << view.Key;
    auto& help = Get<IHeaderComponent>().Args().GameGuideType;
    if (help)
      EXPECT_TRUE(server->TheWorld().With<&GameGuideMaster::Type>(i64(*help))) << view.Key << " needs an article";

    LeadHome();
    EXPECT_TRUE(IsSeen("screenOnButton")) << "no way home from " << view.Key;
    if (Work::Count() > std::exchange(before, Work::Count())) busy.push_back(view.Key);
  }

  // Windows that wait for an answer go with the next page.
  navigator.MoveToComponent("GameUi/Mission", Views::Find("GameUi/Mission")->SampleArgs()).Forget();
  engine.Pass(1);
  MoveToHome(navigator).Forget();
  engine.Pass(2);
  constexpr int Lasting = 4;  // a chat that has been opened goes on, and somebody may be speaking
  EXPECT_LE(Work::Count(), atHome + Lasting) << "there was more after " << testing::PrintToString(busy);
}

/// What a screen asks for when it opens may come back as nonsense: the player reads it, and is not told over and over.
TEST_P(ScreensOf, TheGameTellWhenTheyCannotBeLoaded) {
  GoHome();
  FoundCircle();
  constexpr std::array Answers{"<html>", "empty", "500"};
  for (auto i = GetParam(); i < Views::All().size(); i += Parts) {
    auto& view = Views::All()[i];
    if (!view.SampleArgs || view.Key == "GameUi/Home") continue;
    if (std::ranges::count(NeedCaller, view.Key) || std::ranges::count(AwayFromHome, view.Key)) continue;
    server->Set().nonsense = Answers[i % Answers.size()];
    Open(view);
    engine.Pass(1.2);
    for (int told = 0; IsSeen("system/CancelButton"); ++told) {
      ASSERT_LT(told, 3) << view.Key << " does not stop to tell";
      Tap("system/CancelButton");
      engine.Pass(1.2);  // errors come a second apart
    }
    server->Set().nonsense = "";
    LeadHome();
    ASSERT_TRUE(IsSeen("screenOnButton")) << "no way home from " << view.Key;
  }
}

/// None is answered by a notice that its feature is still to come.
TEST_F(Walk, EveryJumpHasItsScreen) {
  const std::map<JumpTypes, i64> targets{{JumpTypes::Story, 1},
                                         {JumpTypes::Event, 101},
                                         {JumpTypes::EventTop, 1},
                                         {JumpTypes::EventMission, 1},
                                         {JumpTypes::GradualMission, 1}};
  GoHome();
  for (int type = 1; name_of(JumpTypes(type)) != std::to_string(type); ++type) {
    auto jump = JumpTypes(type);
    if (jump == JumpTypes::Recollection) continue;  // which this edition leaves out
    auto target = targets.find(jump);
    auto& jumps = Get<IJumpHelper>();
    jumps.MoveTo(jump, target == targets.end() ? opt<i64>() : target->second).Forget();
    engine.Pass(0.4);
    auto told = IsSeen("center") ? TextOf("center") : "";
    EXPECT_THAT(told, testing::Not(testing::HasSubstr("実装"))) << name_of(jump);
    MoveToHome(Navigator()).Forget();
    engine.Pass(1.5);
    for (int tries = 0; tries < 10 && HasWindow(); ++tries) {
      Hand::Back();
      engine.Pass(0.4);
    }
  }
}
