#include "engine/sound.h"

#include <gmock/gmock.h>

#include "base/log.h"
#include "engine/engine.h"

namespace {

struct SoundTest : testing::Test {
  int argc = 1;
  char program[5] = "test";
  char* argv[2] = {program, nullptr};
  Engine engine{argc, argv, {.Stepped = true}};

  /// Each frame holds its own number, so that one hears where the clip is.
  static SoundClipPtr Counting(int frames, int rate = 44'100) {
    auto clip = std::make_shared<SoundClip>(SoundClip{"count", rate, {}});
    for (int i = 0; i < frames; ++i) clip->Samples.insert(clip->Samples.end(), 2, static_cast<float>(i) / 100'000);
    return clip;
  }
};

}  // namespace

TEST_F(SoundTest, MusicGoesBackAtItsLoopPointsToTheFrame) {
  SoundSource music(SoundGroup::Bgm);
  music.SetClip(Counting(3000));
  music.SetLoop(true);
  music.SetLoopPoints(1000, 2000);
  music.Play();
  Sound::Mix(1999);
  EXPECT_EQ(music.Position(), 1999);
  Sound::Mix(1);
  EXPECT_EQ(music.Position(), 1000);
  Sound::Mix(1500);
  EXPECT_EQ(music.Position(), 1500);
}

TEST_F(SoundTest, AVoiceEndsInTheGamesTimeAndTellsItsLoudness) {
  auto loud = std::make_shared<SoundClip>(SoundClip{"loud", 22'050, std::vector<float>(22'050 * 2, 0.5f)});
  SoundSource voice(SoundGroup::Voice);
  voice.SetClip(loud);
  voice.Play();
  engine.Pass(0.5);
  EXPECT_TRUE(voice.IsPlaying());
  EXPECT_THAT(voice.LastSamples(), testing::Each(testing::FloatNear(0.5f, 1e-4f)));
  engine.Pass(0.6);
  EXPECT_FALSE(voice.IsPlaying());
  EXPECT_THAT(voice.LastSamples(), testing::Each(0.0f));
}

TEST_F(SoundTest, NothingClicks) {
  SoundSource effect(SoundGroup::Se);
  effect.SetClip(std::make_shared<SoundClip>(SoundClip{"flat", 44'100, std::vector<float>(44'100 * 2, 0.8f)}));
  effect.Play();
  auto out = Sound::Mix(1000);
  effect.Stop();
  auto end = Sound::Mix(1000);
  out.insert(out.end(), end.begin(), end.end());
  for (std::size_t i = 2; i < out.size(); i += 2) ASSERT_LT(std::abs(out[i] - out[i - 2]), 0.01f);
  EXPECT_EQ(out.back(), 0);
  Sound::SetGain(SoundGroup::Se, -80);
  effect.Play();
  EXPECT_THAT(Sound::Mix(500), testing::Each(0.0f));
  Sound::SetGain(SoundGroup::Se, 0);
}

TEST_F(SoundTest, ADamagedFileIsNoSound) {
  std::vector<std::string> logged;
  Log::SetSink([&](LogLevel, std::string_view line) { logged.emplace_back(line); });
  auto clip = DecodeSound("ASBM/1", "OggS and nothing more");
  while (!clip.IsDone()) engine.Step(0);
  Log::SetSink({});
  EXPECT_EQ(clip.Result(), nullptr);
  EXPECT_THAT(logged, testing::ElementsAre(testing::HasSubstr("ASBM/1")));
}
