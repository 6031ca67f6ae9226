#include <QImage>

#include <gmock/gmock.h>

#include "engine/controls.h"
#include "engine/qt/text_layout.h"
#include "tests/engine/engine_test.h"

/// The largest one between two pixels at the same place, from 0 to 255.
int Difference(const QImage& one, const QImage& other) {
  int largest = 0;
  for (int y = 0; y < one.height(); ++y) {
    for (int x = 0; x < one.width(); ++x) {
      auto a = one.pixelColor(x, y), b = other.pixelColor(x, y);
      for (int part : {a.red() - b.red(), a.green() - b.green(), a.blue() - b.blue()}) {
        largest = std::max(largest, std::abs(part));
      }
    }
  }
  return largest;
}

struct LabelTest : EngineTest {
  Element page = Templates::MakeFile("Labels.qml", engine->Canvas(), true);

  Label Of(std::string_view name) const { return Label(page.Find(name)); }

  /// What is seen in a part of the window, in its pixels from the upper left corner.
  QImage Seen(QRect part) {
    engine->Step(0);
    return Screen().copy(part);
  }
};

TEST_F(LabelTest, KnowsItsSizeAsSoonAsItsTextChanges) {
  auto label = Of("paragraph");
  label.SetText("一行");
  double line = label.Size().Y;
  label.SetText("一行<br>二行");
  EXPECT_EQ(label.Size().Y, 2 * line);
  label.SetText("三百の幅には入りきらないので、次の行へ続く文章です。");
  EXPECT_EQ(label.Size().Y, 3 * line);
}

TEST_F(LabelTest, LinesEndWhereAReaderExpects) {
  struct {
    const char* text;
    double letters;
    const char* lines;
  } cases[]{
      {"あいうえおか。きくけこ", 6.6, "あいうえおか。|きくけこ"},            // a full stop never begins a line
      {"あいうえ「かき」くけこさし", 5, "あいうえ|「かき」|くけこさし"},     // nor does a bracket end one
      {"あいうえおチャットかきくけ", 6, "あいうえお|チャットか|きくけ"},     // small letters stay with theirs
      {"報酬の一部を獲得し終了します", 8, "報酬の一部を|獲得し終了します"},  // phrases stay whole
      {"ページが真っ白のままです", 8, "ページが真っ白の|ままです"},          // and so do words
      {"あいうえおかきくけこさ", 10, "あいうえおかきく|けこさ"},             // no letter is left alone
      {"one two three", 4, "one two |three"},
      {"一\n\n二", 9, "一||二"},
      {"長い<r=よみかた>単語</r>の前", 3, "長い|単語の|前"},
  };
  for (auto& [text, letters, expected] : cases) {
    TextLayout layout;
    layout.Read(QString::fromUtf8(text), {.size = 40}, [](const QString&) { return 1.0; });
    layout.Place({.width = letters * 40, .wraps = true});
    QString lines;
    for (auto& line : layout.Lines()) {
      if (!lines.isEmpty()) lines += '|';
      for (auto& shown : layout.Shown()) {
        bool isHere = shown.at.y() == line.baseline;
        if (isHere) lines += QString::fromStdU16String(layout.Tags().Text.substr(shown.start, shown.length));
      }
    }
    EXPECT_EQ(lines.toStdString(), expected);
  }
}

TEST_F(LabelTest, ATextThatIsTooWideShrinksAndThenLosesItsEnd) {
  auto label = Of("name");
  label.SetText("六文字の名前");
  EXPECT_FALSE(label.Get("shrunk").AsBool());
  label.SetText("八文字もある名前");
  EXPECT_TRUE(label.Get("shrunk").AsBool());
  EXPECT_FALSE(label.Get("cut").AsBool());
  label.SetText("十二文字よりもずっと長い名前");
  EXPECT_TRUE(label.Get("cut").AsBool());
}

TEST_F(LabelTest, APageOfTextThatHasNoRoomIsCutWhereItWouldBeCutAnyway) {
  auto shown = [](int letters, bool wraps) {
    TextLayout layout;
    layout.Read(QString(letters, u'あ'), {.size = 10}, [](const QString&) { return 1.0; });
    layout.Place({.width = 200, .height = 45, .wraps = wraps, .cuts = true});
    EXPECT_TRUE(layout.IsCut());
    return layout.Shown().size();
  };
  for (bool wraps : {false, true}) EXPECT_EQ(shown(100'000, wraps), shown(100, wraps));
  EXPECT_EQ(shown(100'000, false), 20u);
}

TEST_F(LabelTest, IsSharpAtAnyScaleAndPlace) {
  auto label = Of("sharp");
  label.SetText("鋭い文字 Lv.20");
  auto seen = Seen({890, 0, 400, 60});
  label.SetOffset({0.4, 0.4});
  EXPECT_EQ(Seen({890, 0, 400, 60}), seen);

  // In a smaller window it looks as if it had been made for that size.
  label.SetOffset({});
  label.Set("size", 20);
  auto small = Seen({890, 0, 400, 40});
  label.Set("size", 30);
  engine->Resize(1280, 720);
  EXPECT_LE(Difference(Seen({590, 0, 400, 40}), small), 5);
}

TEST_F(LabelTest, ShowsItsFirstCharacters) {
  auto label = Of("sharp");
  label.SetText("あい");
  auto two = Seen({890, 0, 400, 60});
  label.SetText("あいう<b>え</b>");
  EXPECT_NE(Seen({890, 0, 400, 60}), two);
  EXPECT_EQ(label.Length(), 4);
  label.Set("visibleLength", 2);
  EXPECT_EQ(Seen({890, 0, 400, 60}), two);
}

TEST_F(LabelTest, ATooLongTextRunsThroughItsLabel) {
  QRect place(0, 400, 300, 45);
  auto start = Seen(place);
  engine->Pass(1.5);
  EXPECT_EQ(Seen(place), start);
  engine->Pass(1);
  EXPECT_NE(Seen(place), start);

  Of("running").SetText("ーーーーーーーーーーーーーーーーーーーーーーーーー");
  auto bar = Seen(place);
  auto darkest = [&](int from) {
    int dark = 255;
    for (int y = 0; y < bar.height(); ++y) dark = std::min(dark, bar.pixelColor(from, y).red());
    return dark;
  };
  EXPECT_GT(darkest(197), darkest(100) + 100);  // its end is soft
  EXPECT_LT(darkest(10), darkest(100) + 100);   // and its start is not
  Of("running").SetText("短い");
  EXPECT_EQ(Of("running").Get("clip").AsBool(), false);

  EXPECT_EQ(Of("once").Get("clip").AsBool(), true);
  engine->Pass(8);
  EXPECT_EQ(Of("once").Get("cut").AsBool(), true);
  Of("once").SetText("もっともっと長い名前です");
  EXPECT_EQ(Of("once").Get("clip").AsBool(), true);
}

TEST_F(LabelTest, FindsTheLinkUnderAPoint) {
  auto label = Of("paragraph");
  label.SetText("ここを<link=help>読む</link>。");
  EXPECT_FALSE(label.LinkAt({45, 1080 - 20}));
  auto link = label.LinkAt({105, 1080 - 20});
  ASSERT_TRUE(link);
  EXPECT_EQ(link->Id, "help");
  EXPECT_EQ(link->Text, "読む");
}
