#include "engine/picture.h"

#include <QBuffer>
#include <QImage>
#include <map>

#include <gmock/gmock.h>

#include "engine/asset_files.h"
#include "engine/mesh.h"
#include "engine/qt/picture_store.h"
#include "tests/engine/engine_test.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

std::string Png(const QImage& image) {
  QByteArray bytes;
  QBuffer buffer(&bytes);
  image.save(&buffer, "PNG");
  return bytes.toStdString();
}

std::string Png(int width) {
  QImage image(width, 1, QImage::Format_ARGB32);
  image.fill(Qt::red);
  return Png(image);
}

/// A DDS header with what the game's files state in it.
std::string Dds(int width, int height, std::string_view format, int bits, std::string_view data) {
  std::string file(128, '\0');
  file.replace(0, 4, "DDS ");
  file[4] = 124;
  file[12] = static_cast<char>(height);
  file[16] = static_cast<char>(width);
  file.replace(84, format.size(), format);
  file[88] = static_cast<char>(bits);
  return file.append(data);
}

/// Pictures arrive when the test says so. Their widths tell them apart.
struct PictureTest : EngineTest {
  std::map<std::string, OneShot<std::string>> requests;
  std::vector<std::string> asked;
  Element view;
  Picture one;

  PictureTest() {
    Pictures::Clear();
    AssetFiles::SetSource([this](this auto, std::string key) -> Task<std::string> {
      asked.push_back(key);
      auto request = requests[key];
      co_return co_await request;
    });
    view = Templates::MakeFile("Pictures.qml", engine->Canvas(), true);
    one = Picture(view.Find("one"));
  }
  ~PictureTest() override {
    view.Destroy();
    engine->Step(0);
    AssetFiles::SetSource({});
  }

  void Arrive(const std::string& key, int width) {
    requests[key].Complete(Png(width));
    engine->Step(0);
  }
};

}  // namespace

TEST(PictureFileTest, CompressedAndPlainPixelsAreUnpacked) {
  using namespace std::string_literals;
  // A block with a red and a blue end. The first row reads all four indices, the other rows the first colour.
  auto redToBlue = "\x00\xf8\x1f\x00\xe4\x00\x00\x00"s, blueToRed = "\x1f\x00\x00\xf8\xe4\x00\x00\x00"s;
  // Alpha from 255 down to 0, with the first three pixels at both ends and at the first step between them.
  auto alpha = "\xff\x00\x88\x00\x00\x00\x00\x00"s;
  struct Case {
    std::string file;
    std::vector<QRgb> firstRow;
  } cases[] = {
      {Dds(4, 4, "DXT1", 0, redToBlue), {0xffff0000, 0xff0000ff, 0xffaa0055, 0xff5500aa}},
      {Dds(4, 4, "DXT1", 0, blueToRed), {0xff0000ff, 0xffff0000, 0xff7f007f, 0x00000000}},
      {Dds(3, 1, "DXT5", 0, alpha + redToBlue), {0xffff0000, 0x00000000, 0xda910049}},
      {Dds(2, 1, "", 32, "\x10\x20\x30\xff\xff\xff\xff\x00"s), {0xff102030, 0x00000000}},
      {Dds(2, 1, "", 24, "\x10\x20\x30\x40\x50\x60"s), {0xff102030, 0xff405060}},
      {Png(1), {0xffff0000}},
  };
  for (auto& [file, firstRow] : cases) {
    auto image = DecodePicture(file);
    ASSERT_TRUE(image) << image.error();
    ASSERT_EQ(image->width(), std::ssize(firstRow));
    for (int x = 0; x < image->width(); ++x) {
      EXPECT_EQ(reinterpret_cast<const QRgb*>(image->constScanLine(0))[x], firstRow[static_cast<std::size_t>(x)]) << x;
    }
  }
}

TEST(PictureFileTest, DamagedFilesTellWhatIsWrong) {
  auto huge = Dds(1, 1, "DXT1", 0, "12345678");
  huge[13] = huge[17] = '\x7f';
  auto greedy = Png(100);
  greedy[33] = '\x7f';  // the length of its second part
  std::pair<std::string, const char*> cases[] = {
      {"", ""},
      {"no picture", ""},
      {"\x89PNG", "ends too early"},
      {Png(100).substr(0, 60), "ends too early"},
      {greedy, "ends too early"},
      {"DDS ", "Invalid DDS file"},
      {Dds(0, 4, "DXT1", 0, "12345678"), "size"},
      {huge, "size"},
      {Dds(8, 4, "DXT1", 0, "12345678"), "ends too early"},
      {Dds(1, 1, "", 16, "12"), "Unknown DDS format"},
      {Dds(1, 1, "DXT3", 0, "1234567812345678"), "Unknown DDS format"},
  };
  for (auto& [file, reason] : cases) {
    auto image = DecodePicture(file);
    ASSERT_FALSE(image);
    EXPECT_THAT(image.error(), HasSubstr(reason));
  }
}

TEST_F(PictureTest, TheOldPictureStaysUntilTheLatestOneIsThere) {
  one.SetKey("first");
  Arrive("first", 1);
  engine->Step(0);
  one.SetKey("second");
  one.SetKey("third");
  auto drawn = one.Drawn();
  Arrive("second", 2);
  EXPECT_EQ(one.PixelSize().X, 1);
  EXPECT_FALSE(drawn.IsDone());
  Arrive("third", 3);
  engine->Step(0);
  EXPECT_EQ(one.PixelSize().X, 3);
  EXPECT_TRUE(drawn.Result());
}

TEST_F(PictureTest, AReusedCellNeverShowsThePictureOfAnotherRow) {
  constexpr QRgb Shown = 0xffff0000, Empty = 0xff000000;
  auto colors = [this] {
    auto screen = Screen();
    return std::array{screen.pixel(250, 50), screen.pixel(250, 150), screen.pixel(250, 250)};
  };
  for (int row : {0, 1, 2}) Arrive("row" + std::to_string(row), 1);
  engine->Step(0);
  EXPECT_THAT(colors(), ElementsAre(Shown, Shown, Shown));
  view.Find("list").Set("contentY", 2000);
  engine->Step(0);
  Arrive("row3", 1);
  Arrive("row21", 1);
  EXPECT_THAT(colors(), ElementsAre(Empty, Shown, Empty));
}

TEST_F(PictureTest, AViewMayGoAwayWhileItsPictureLoads) {
  one.SetKey("late");
  auto drawn = one.Drawn();
  view.Destroy();
  engine->Step(0);
  Arrive("late", 5);
  engine->Step(0);
  EXPECT_FALSE(drawn.Result());
  EXPECT_EQ(Pictures::BytesHeld(), 0);
}

TEST_F(PictureTest, OneRequestServesAllAndWhatIsShownOutlivesTheLimit) {
  asked.clear();
  auto first = Pictures::Prepare("shared"), second = Pictures::Prepare("shared");
  one.SetKey("shared");
  Arrive("shared", 10);
  EXPECT_TRUE(first.Result() && second.Result());
  Pictures::Prepare("other").Forget();
  Arrive("other", 10);
  EXPECT_EQ(Pictures::BytesHeld(), 80);
  Pictures::SetLimit(40);
  EXPECT_EQ(Pictures::BytesHeld(), 40);
  EXPECT_TRUE(Pictures::Prepare("shared").Result());
  EXPECT_THAT(asked, ElementsAre("shared", "other"));
  Pictures::SetLimit(1 << 20);
}

TEST_F(PictureTest, ATouchGoesThroughWhereItsPictureIsTransparent) {
  QImage dot(10, 10, QImage::Format_ARGB32);
  dot.fill(qRgba(255, 255, 255, 25));  // a tenth is not enough
  dot.setPixel(5, 5, qRgba(255, 255, 255, 26));
  one.SetKey("dot");
  requests["dot"].Complete(Png(dot));
  engine->Step(0);
  auto top = engine->Canvas().Size().Y;
  EXPECT_EQ(engine->TopmostAt({55, top - 55}).Name(), "button");
  EXPECT_EQ(engine->TopmostAt({45, top - 55}).Name(), "");
}

TEST_F(PictureTest, AMissingPictureFailsWithOneLineInTheLog) {
  for (int time : {1, 2}) {
    one.SetKey("gone" + std::string(time, ' '));
    one.SetKey("gone");
    requests["gone"].Complete("");
    engine->Step(0);
    EXPECT_FALSE(one.Drawn().Result());
    EXPECT_TRUE(one.Get("failed").AsBool());
  }
  EXPECT_EQ(std::ranges::count_if(logged, [](auto& line) { return line.contains("\"gone\""); }), 1);
}

TEST_F(PictureTest, WhatWasLostOnItsWayIsAskedForAgainWhileItCanBeSeen) {
  auto mesh = MeshView::Make(engine->Canvas());
  auto picture = mesh.SetPicture("lost");
  one.SetKey("lost");
  requests["lost"].Fail(std::make_exception_ptr(std::runtime_error("the line broke")));
  engine->Step(0);
  EXPECT_FALSE(one.Drawn().Result());
  EXPECT_FALSE(picture.Result());
  requests["lost"] = {};
  requests["lost"].Complete(Png(7));

  view.SetActive(false);
  mesh.SetActive(false);
  asked.clear();
  engine->Pass(60);
  EXPECT_THAT(asked, testing::IsEmpty());
  view.SetActive(true);
  mesh.SetActive(true);
  engine->Pass(0.1);
  EXPECT_EQ(one.PixelSize().X, 7);
  EXPECT_EQ(mesh.PictureSize().X, 7);
}

/// As effect files may hold them.
TEST_F(PictureTest, PlacesThatNoScreenHasAreNotPainted) {
  auto mesh = MeshView::Make(engine->Canvas());
  auto picture = mesh.SetPicture("red");
  Arrive("red", 4);
  ASSERT_TRUE(picture.IsDone() && picture.Result());
  mesh.SetFill([](Mesh& mesh) {
    auto add = [&](float size, float region, Mesh::Shade tint) {
      for (auto [x, y] : {std::pair{-1, -1}, {-1, 1}, {1, -1}}) {
        mesh.Triangles.push_back(static_cast<std::uint16_t>(mesh.Corners.size()));
        mesh.Corners.push_back({size * static_cast<float>(x), size * static_cast<float>(y), region, region, tint});
      }
    };
    constexpr float Far = 3e9f, None = std::numeric_limits<float>::quiet_NaN();
    mesh.Clear();
    add(50, 0, {});
    for (float region : {Far, -Far, None}) add(50, region, {0, 0, 0, 0});
    for (float size : {Far, None}) add(size, 0, {0, 0, 0, 0});
  });
  mesh.Redraw();
  engine->Step(0);
  EXPECT_EQ(Screen().pixel(960 - 20, 540), QColor(Qt::red).rgba());
}

TEST_F(PictureTest, LooksAreDrawnWithoutAGpu) {
  constexpr QRgb Red = 0xffff0000, HalfBlue = 0xff000080, Nothing = 0xff000000;
  QImage redBlue(2, 1, QImage::Format_ARGB32);
  redBlue.setPixel(0, 0, Red);
  redBlue.setPixel(1, 0, 0x800000ff);
  redBlue.setText("frame", "60 20 30");
  requests["redBlue"].Complete(Png(redBlue));
  auto looks = Templates::MakeFile("Looks.qml", engine->Canvas(), true);
  engine->Step(0);
  auto screen = Screen();
  struct {
    int x, y;
    QRgb color;
  } cases[] = {
      {10, 50, Red},         {90, 50, HalfBlue},                             // stretched
      {110, 50, HalfBlue},   {190, 50, Red},                                 // mirrored
      {290, 50, Red},                                                        // region
      {302, 2, Nothing},     {350, 25, Red},        {397, 47, Nothing},      // round corners
      {450, 50, 0xff4c4c4c}, {550, 50, 0xff800000},                          // grey and tint
      {650, 60, Nothing},    {650, 80, Red},                                 // filled from below
      {740, 40, Nothing},    {760, 40, Red},        {760, 60, Nothing},      // a quarter of a turn
      {850, 10, Nothing},    {810, 50, Red},                                 // fitted
      {900, 50, Red},        {910, 50, HalfBlue},                            // a border of one pixel
      {1002, 2, Nothing},    {1050, 20, Red},       {1050, 80, 0xff0000ff},  // all that an item draws
      {1110, 50, HalfBlue},                                                  // cropped around the right end
      {1205, 20, Nothing},   {1220, 20, Red},       {1240, 60, Nothing}      // placed by its file
  };
  for (auto [x, y, color] : cases) EXPECT_EQ(screen.pixel(x, y), color) << x << ", " << y;
}
