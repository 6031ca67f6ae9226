/*
 * Builds the QML templates of four source folders with their sample data, in windows of several
 * sizes, and fails for whatever was logged or looks wrong. The folders become the parameters of
 * ViewsOf, which hands each template of its folder to LookAt; that makes the view, resizes the
 * canvas and returns the faults with one Crowding per window. States that are not full come first,
 * because together they are the measure for the full ones. Other tests keep raw values out of the
 * templates and prove on faulty files that the checks do find something.
 */
#include "engine/templates.h"

#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <regex>
#include <set>

#include <gmock/gmock.h>

#include "base/log.h"
#include "game_ui/kit/kit.h"
#include "tests/stepped_engine.h"
#include "tests/templates/crowding.h"
#include "tests/templates/inspection.h"
#include "tests/templates/legibility.h"
#include "tools/sample_data.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

using Faults = std::vector<std::string>;
struct Window {
  int width, height;
};
// A desktop, a tablet, a phone, and a desktop as wide as two. All have a pixel for each unit of the canvas.
constexpr Window Windows[] = {{1920, 1080}, {1920, 1440}, {2340, 1080}, {3840, 1080}};

std::string At(Window window) { return " at " + std::to_string(window.width) + "x" + std::to_string(window.height); }

// The log sink writes into logged through this, so it has to be gone before the fixture is. The
// destructor ends the engine first, which leaves the sink in place for whatever is logged during
// that.
struct TemplatesTest : testing::Test {
  Faults logged;
  std::unique_ptr<SteppedEngine> engine;

  TemplatesTest() {
    Templates::ReadFrom(SOURCE);
    Log::SetSink([this](LogLevel, std::string_view line) { logged.emplace_back(line); });
    engine = std::make_unique<SteppedEngine>();
    RegisterAssetViews();
    Templates::MakeFile("game_ui/kit/Sky.qml", engine->Canvas(), true);
  }
  ~TemplatesTest() override {
    engine.reset();
    Log::SetSink({});
  }

  // When the view cannot be made, crowding stays empty and faults hold the log lines that tell
  // why. Otherwise crowding[i] belongs to Windows[i].
  struct Looked {
    Faults faults;
    std::vector<Crowding> crowding;  // for each window
  };
  Looked LookAt(const std::string& file, const Value& data) {
    logged.clear();
    auto view = Templates::MakeFile(file, engine->Canvas(), true, data);
    engine->Pass(2);
    // Takes what was logged while the view was made and in its first two seconds, before any
    // window size is tried.
    Looked looked{std::exchange(logged, {}), {}};
    auto& faults = looked.faults;
    if (!view) return looked;
    for (auto [width, height] : Windows) {
      engine->Resize(width, height);
      for (int i = 0; i < 6; ++i) engine->Step(0.3);  // until everything has found its new place
      auto found = Inspect(view);
      // Only 2340 and 3840 exceed the 1920 of the first window, so legibility is checked at
      // 1920x1080 and 1920x1440.
      bool isWider = width > Windows[0].width;  // where texts only have more room
      if (!isWider) std::ranges::copy(HardToRead(view), std::back_inserter(found));
      for (auto& fault : found) faults.push_back(fault + At({width, height}));
      looked.crowding.push_back(CrowdingOf(view));
    }
    std::erase_if(faults, [](auto& fault) {  // pictures and code are not there
      return fault.contains("cannot be shown") || fault.contains("names the unknown component");
    });
    view.Destroy();
    engine->Step(0);
    return looked;
  }
};

std::string TextOf(const std::filesystem::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

/// All templates of these folders, with their texts.
std::map<std::string, std::string> TemplatesIn(std::initializer_list<const char*> folders) {
  std::map<std::string, std::string> found;
  for (auto* folder : folders) {
    for (auto& entry : std::filesystem::recursive_directory_iterator(std::filesystem::path(SOURCE) / folder)) {
      if (entry.path().extension() != ".qml") continue;
      // The key is the path below SOURCE, such as "game_ui/kit/Sky.qml". The prefix test for the
      // kit and the comparison with GetParam() rely on that form.
      found[entry.path().lexically_relative(SOURCE)] = TextOf(entry.path());
    }
  }
  return found;
}

/// Cells and panels are seen in the views that use them.
bool IsUsed(const std::string& file, const std::map<std::string, std::string>& templates) {
  auto name = std::filesystem::path(file).stem().string();
  // For Sky.qml this finds "Sky {", "Sky.qml" and a closing quote as in "Sky". The word boundary
  // in front keeps a longer name that merely ends in Sky from counting.
  std::regex use("\\b" + name + R"((\s*\{|\.qml|"))");
  return std::ranges::any_of(templates,
                             [&](auto& other) { return other.first != file && std::regex_search(other.second, use); });
}

// Runs while the tests are registered, before any fixture exists. The set names a folder once,
// however many templates it has.
std::vector<std::string> FoldersWithTemplates() {
  std::set<std::string> folders;
  for (auto& [file, text] : TemplatesIn({"game_ui", "battle", "debug_tools", "tests/showcase"})) {
    folders.insert(std::filesystem::path(file).parent_path());
  }
  return {folders.begin(), folders.end()};
}

}  // namespace

/// One case for each folder.
struct ViewsOf : TemplatesTest, testing::WithParamInterface<std::string> {};

TEST_P(ViewsOf, AreSoundWithTheirSampleData) {
  auto templates = TemplatesIn({"game_ui", "battle", "debug_tools", "tests/showcase"});
  for (auto& [file, text] : templates) {
    if (std::filesystem::path(file).parent_path() != GetParam()) continue;  // a folder below has a case of its own
    auto samples = SamplesOf(std::string(SOURCE) + "/" + file);
    ASSERT_TRUE(samples) << samples.error();
    // Without samples the loops below do nothing, so a template may go without them only if it
    // belongs to the kit or another template uses it.
    if (samples->empty() && !file.starts_with("game_ui/kit/") && !IsUsed(file, templates)) {
      ADD_FAILURE() << file << " has no sample data beside it: " << std::filesystem::path(file).stem()
                    << ".sample.json";
    }
    Crowding usual;
    // Two passes over the same samples: the first adds up the crowding of the usual states over
    // all windows, the second holds the full states against that sum. In a single pass a full
    // state could be judged before usual was complete.
    for (bool looksAtFull : {false, true}) {
      for (auto& [state, data] : *samples) {
        if (IsFullState(state) != looksAtFull) continue;
        auto looked = LookAt(file, data);
        for (std::size_t i = 0; i < looked.crowding.size(); ++i) {
          if (!looksAtFull) usual.Add(looked.crowding[i]);
          else
            for (auto& fault : WhatGrewBeyond(usual, looked.crowding[i]))
              looked.faults.push_back(fault + At(Windows[i]));
        }
        for (auto& fault : looked.faults) ADD_FAILURE() << file << " " << state << ": " << fault;
      }
    }
  }
}
INSTANTIATE_TEST_SUITE_P(Folders, ViewsOf, testing::ValuesIn(FoldersWithTemplates()), [](auto& test) {
  auto name = test.param;
  // GoogleTest takes only letters, digits and underscores in such a name: "game_ui/kit" becomes
  // "game_ui_kit".
  std::ranges::replace_if(name, [](char c) { return !std::isalnum(static_cast<unsigned char>(c)); }, '_');
  return name;
});

TEST(Templates, TakeTheirValuesFromTheTheme) {
  for (auto& [file, text] : TemplatesIn({"game_ui", "battle", "debug_tools", "tests/showcase"})) {
    if (file.ends_with("/Theme.qml")) continue;
    for (auto& fault : RawValuesIn(text)) ADD_FAILURE() << file << " " << fault;
  }
}

TEST_F(TemplatesTest, TheClientBringsItsTemplates) {
  Templates::ReadFrom("");
  EXPECT_TRUE(Templates::MakeFile("game_ui/kit/TextModalWindow.qml", engine->Canvas(), true));
  engine->Pass(1);
  // logged is not cleared in this test, so a line from the fixture's own start would fail it, too.
  EXPECT_THAT(logged, testing::IsEmpty());
}

TEST_F(TemplatesTest, FaultsAreFound) {
  auto faults = LookAt("tests/templates/faulty/Faulty.qml", Value::Object{{"Title", "はい"}}).faults;
  EXPECT_THAT(faults, Contains(HasSubstr("'Name' of undefined")));
  EXPECT_THAT(faults, Contains(HasSubstr("no room for the text \"文化祭")));
  EXPECT_THAT(faults, Contains(HasSubstr("\"outside\" leaves the screen")));
  EXPECT_THAT(faults, Contains(HasSubstr("\"below\" is covered")));
  EXPECT_THAT(faults, Not(Contains(HasSubstr("\"above\""))));
  EXPECT_THAT(faults, Contains(HasSubstr("\"小さい\" is too small: 12 at 1920x1440")));
  // ElementsAre wants exactly two faults: the "size: 20" behind the slashes must not become a
  // third.
  EXPECT_THAT(RawValuesIn("color: \"red\"\nfont.pixelSize: 20 // size: 20"),
              testing::ElementsAre(HasSubstr("line 1: color"), HasSubstr("line 2: pixelSize")));
}

TEST_F(TemplatesTest, WhatLeavesItsPlaceWithManyThingsIsFound) {
  auto with = [this](std::size_t count) {
    Value::Object data{{"Things", Value::List(count, "")}};
    return LookAt("tests/templates/faulty/Crowded.qml", data).crowding.front();
  };
  // Three things are the usual state. One more has to be tolerated and nine have to be reported,
  // both measured in the first window, 1920x1080.
  auto usual = with(3);
  EXPECT_THAT(WhatGrewBeyond(usual, with(4)), testing::IsEmpty());
  auto faults = WhatGrewBeyond(usual, with(9));
  EXPECT_THAT(faults, Contains(HasSubstr("\"shelf\" (Crowded.qml:10) leaves its place by 500")));
  EXPECT_THAT(faults, Contains(HasSubstr("\"thing\" (Crowded.qml:12) covers \"beside\"")));
}
