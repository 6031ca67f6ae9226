#include <gmock/gmock.h>

#include "engine/controls.h"
#include "tests/engine/engine_test.h"

struct LabelTest : EngineTest {
  Element page = Templates::MakeFile("Labels.qml", engine->Canvas(), true);
  Label Of(std::string_view name) const { return Label(page.Find(name)); }
};

TEST_F(LabelTest, KnowsItsSizeAsSoonAsItsTextChanges) {
  auto label = Of("paragraph");
  label.SetText("一行");
  double line = label.Size().Y;
  label.SetText("一行<br>二行");
  EXPECT_EQ(label.Size().Y, 2 * line);
  label.SetText("三百の幅には入りきらないので、次の行へ続く文章です。");
  EXPECT_EQ(label.Get("lineCount").AsWhole(), 3);
  EXPECT_EQ(label.Size().Y, 3 * line);
}
