/*
 * Prepares short clips in a view and checks their length, colours and endings in the engine's
 * time. Prepare and Ended give tasks whose results tell whether it went well, and a step of zero
 * seconds lets them finish without moving the clip on. Observers hear of each round's end, also
 * while looping, whereas Ended waits until playing is over or given up.
 */
#include "engine/video.h"

#include <QDir>
#include <QTemporaryDir>

#include <gmock/gmock.h>

#include "tests/engine/engine_test.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

const std::string Clips = TEMPLATES "/../clips/", Clip = Clips + "oneAndAHalfSeconds.mp4";

struct VideoTest : EngineTest {
  // The view stands before the video, since members are made in this order and the video is built
  // on the view.
  Element view = Templates::MakeFile("Clip.qml", engine->Canvas(), true);
  Video video{view};
};

}  // namespace

TEST_F(VideoTest, AClipEndsAfterItsLengthInTheGamesTime) {
  auto prepared = video.Prepare(Clip);
  engine->Step(0);
  ASSERT_TRUE(prepared.IsDone() && prepared.Result());
  int ends = 0;
  (void)video.ObserveEnd([&] { ++ends; });
  video.SetLoop(true);
  video.Play();
  // The clip lasts 1.5 s, so 1.6 s end one round and leave the second at 0.1 s. The pause adds
  // nothing, and 1.5 s more lead to 1.6 s, past the second end.
  engine->Pass(1.6);
  EXPECT_EQ(ends, 1);
  video.SetLoop(false);
  auto ended = video.Ended();
  video.Pause();
  engine->Pass(5);
  EXPECT_FALSE(ended.IsDone());
  video.Play();
  engine->Pass(1.5);
  EXPECT_TRUE(ended.IsDone() && ended.Result());
  EXPECT_EQ(ends, 2);
  EXPECT_FALSE(video.IsPlaying());
}

/// Yellow on the left, blue on the right: in the colours of old films, of new ones, and of photographs in a row.
TEST_F(VideoTest, AClipOfEveryKindHasItsTrueColours) {
  for (std::string kind : {"older", "newer", "ofPhotographs"}) {
    auto prepared = video.Prepare(Clips + kind + ".mp4");
    engine->Step(0);
    ASSERT_TRUE(prepared.IsDone() && prepared.Result()) << kind;
    // Play is not called: a prepared clip already shows a picture.
    auto screen = Screen();
    for (auto [x, color] : {std::pair(80, QColor(250, 210, 80)), {240, QColor(40, 60, 220)}}) {
      auto seen = screen.pixelColor(x, 90);
      auto off = {seen.red() - color.red(), seen.green() - color.green(), seen.blue() - color.blue()};
      EXPECT_THAT(off, testing::Each(testing::AllOf(testing::Ge(-4), testing::Le(4)))) << kind << " at " << x;
    }
  }
}

TEST_F(VideoTest, AClipPlaysFromAnyFolder) {
  QTemporaryDir temporary;
  // In a URL, # and % have a meaning of their own, so a path put into one as it stands would lead
  // elsewhere.
  auto folder = temporary.path() + "/家 #1 %20";
  auto clip = folder + "/é.mp4";
  ASSERT_TRUE(QDir().mkpath(folder) && QFile::copy(QString::fromStdString(Clip), clip));
  auto prepared = video.Prepare(clip.toStdString());
  engine->Step(0);
  ASSERT_TRUE(prepared.IsDone() && prepared.Result());
  video.SetLoop(true);
  video.Play();
  int ends = 0;
  (void)video.ObserveEnd([&] { ++ends; });
  engine->Pass(3.2);
  EXPECT_EQ(ends, 2);
}

TEST_F(VideoTest, NothingWaitsForAClipThatCannotBePlayed) {
  for (std::string address : {"/nowhere.mp4", __FILE__, "ftp://somewhere/clip.mp4"}) {
    auto prepared = video.Prepare(address);
    video.Play();
    auto ended = video.Ended();
    engine->Step(0);
    ASSERT_TRUE(prepared.IsDone() && ended.IsDone()) << address;
    EXPECT_FALSE(prepared.Result() || ended.Result() || video.IsPlaying()) << address;
    EXPECT_THAT(logged, Contains(HasSubstr(address)));
  }
}

TEST_F(VideoTest, StoppingOrLosingAClipEndsTheWaitForIt) {
  video.Prepare(Clip).Forget();
  auto stopped = video.Ended();
  video.Stop();
  video.Prepare(Clip).Forget();
  auto lost = video.Ended();
  engine->Step(0);
  EXPECT_FALSE(lost.IsDone());
  view.Destroy();
  engine->Step(0);
  EXPECT_FALSE(stopped.Result());
  EXPECT_FALSE(lost.Result());
}

TEST_F(VideoTest, TheGameMayEndWhileAClipIsPrepared) {
  video.Prepare(Clip).Forget();
  // This passes if nothing crashes: the view and the video are destroyed after the engine.
  engine.reset();
}
