/*
 * Plays clips computed from functions through the mixer and compares the samples that come out
 * with what the function gives. Packed makes a real Ogg file for the tests that unpack one. Mixed
 * sound has two interleaved channels, so frame i begins at index 2 * i. Time goes on either by
 * Sound::Mix, counted in frames, or by the engine's passing of game time.
 */
#include "engine/sound.h"

#include <cmath>
#include <functional>
#include <numbers>

#include <gmock/gmock.h>
#include <sndfile.h>

#include "tests/engine/engine_test.h"

namespace {

constexpr int Settled = 300;  // frames until a start, or the end of something else, has passed

struct SoundTest : EngineTest {
  template <class Wave>
  static SoundClipPtr Clip(int frames, int rate, Wave wave) {
    // The decoder fills interleaved samples from the frame first on. i / 2 gives left and right
    // the same frame, so wave is called twice for each one.
    auto decode = [=](std::int64_t first, std::span<float> samples) {
      for (std::size_t i = 0; i < samples.size(); ++i) {
        samples[i] = static_cast<float>(wave(static_cast<int>(first) + static_cast<int>(i / 2)));
      }
    };
    return std::make_shared<SoundClip>("clip", rate, frames, [=] { return decode; });
  }
  static SoundClipPtr Flat(double level, int rate = 44'100) {
    return Clip(rate, rate, [=](int) { return level; });
  }
};

/// A packed file of so many seconds.
std::string Packed(int seconds, const std::function<double(int frame)>& wave) {
  std::string file;
  // The string is the file and only grows: a write is appended, and length, position and seek all
  // report its end. That suits an encoder that writes from front to back without going back to
  // patch earlier bytes.
  SF_VIRTUAL_IO writing{
      .get_filelen = [](void* to) { return std::ssize(*static_cast<std::string*>(to)); },
      .seek = [](sf_count_t, int, void* to) { return std::ssize(*static_cast<std::string*>(to)); },
      .read = [](void*, sf_count_t, void*) { return sf_count_t{0}; },
      .write =
          [](const void* bytes, sf_count_t count, void* to) {
            static_cast<std::string*>(to)->append(static_cast<const char*>(bytes), static_cast<std::size_t>(count));
            return count;
          },
      .tell = [](void* to) { return std::ssize(*static_cast<std::string*>(to)); },
  };
  constexpr int Rate = 48'000;
  SF_INFO info{.samplerate = Rate, .channels = 1, .format = SF_FORMAT_OGG | SF_FORMAT_VORBIS};
  auto* out = sf_open_virtual(&writing, SFM_WRITE, &info, &file);
  std::vector<float> second(Rate);
  for (int at = 0; at < seconds * Rate; at += Rate) {
    for (int i = 0; i < Rate; ++i) second[static_cast<std::size_t>(i)] = static_cast<float>(wave(at + i));
    sf_writef_float(out, second.data(), Rate);
  }
  // Closing writes what the encoder still holds, so the string is complete only after it.
  sf_close(out);
  return file;
}

}  // namespace

TEST_F(SoundTest, MusicGoesBackAtItsLoopPointsToTheFrame) {
  SoundSource music(SoundGroup::Bgm);
  music.SetClip(Clip(3000, 44'100, [](int frame) { return frame / 10'000.0; }));  // one hears where it is
  music.SetLoop(true);
  music.SetLoopPoints(1000, 2000);
  music.Play();
  auto out = Sound::Mix(4500);
  for (int i = Settled; i < 4500; ++i) {
    // Frame 2000 is the first to go back, to 1000. After 4500 frames the music stands at 1000 +
    // 4500 % 1000 = 1500.
    int frame = i < 2000 ? i : 1000 + i % 1000;
    ASSERT_FLOAT_EQ(out[static_cast<std::size_t>(i) * 2], static_cast<float>(frame / 10'000.0)) << i;
  }
  EXPECT_EQ(music.Position(), 1500);
}

TEST_F(SoundTest, ALoopOfAnotherRateKeepsItsPitchAndHasNoSeam) {
  auto sine = [](double seconds) { return 0.5 * std::sin(2 * std::numbers::pi * 1000 * seconds); };
  SoundSource source(SoundGroup::Se);
  // 320 frames at 32000 Hz last 10 ms, ten whole periods of the 1000 Hz tone. The clip therefore
  // joins itself smoothly, and a jump at the seam could only come from the change of rate.
  source.SetClip(Clip(320, 32'000, [&](int frame) { return sine(frame / 32'000.0); }));
  source.SetLoop(true);
  source.Play();
  auto out = Sound::Mix(44'100);
  for (int i = Settled; i < 44'100; ++i)
    ASSERT_NEAR(out[static_cast<std::size_t>(i) * 2], sine(i / 44'100.0), 0.002) << i;
}

TEST_F(SoundTest, AVoiceEndsInTheGamesTimeAndTellsItsLoudness) {
  SoundSource voice(SoundGroup::Voice);
  voice.SetClip(Flat(0.5, 22'050));
  voice.Play();
  engine->Pass(0.5);
  EXPECT_TRUE(voice.IsPlaying());
  EXPECT_THAT(voice.LastSamples(), testing::Each(0.5f));
  // The clip lasts one second: 0.5 s lie within it, 1.1 s are past its end.
  engine->Pass(0.6);
  EXPECT_FALSE(voice.IsPlaying());
  EXPECT_THAT(voice.LastSamples(), testing::Each(0.0f));
}

TEST_F(SoundTest, NothingClicks) {
  using Source = std::unique_ptr<SoundSource>;
  struct Case {
    const char* name;
    void (*act)(Source&);
    float then;
  } cases[] = {
      {"stop", [](Source& source) { source->Stop(); }, 0},
      {"pause", [](Source& source) { source->Pause(); }, 0},
      {"end", [](Source& source) { source->SetPosition(44'000); }, 0},
      {"gone", [](Source& source) { source.reset(); }, 0},
      {"other clip", [](Source& source) { source->SetClip(Flat(-0.7)); }, -0.7f},
      {"volume", [](Source& source) { source->SetVolume(0.5); }, 0.35f},
      {"gain", [](Source&) { Sound::SetGain(SoundGroup::Se, -80); }, 0},
  };
  // The gain case comes last, since gain belongs to the whole group and would silence the cases
  // after it.
  for (auto& [name, act, then] : cases) {
    auto source = std::make_unique<SoundSource>(SoundGroup::Se);
    source->SetClip(Flat(0.7));
    source->Play();
    auto out = Sound::Mix(1000);
    act(source);
    auto rest = Sound::Mix(5000);
    out.insert(out.end(), rest.begin(), rest.end());
    // i - 2 is the frame before in the same channel. The other clip goes from 0.7 to -0.7, a way
    // of 1.4, so at less than 0.02 a frame the change has to be spread over more than 70 frames.
    for (std::size_t i = 2; i < out.size(); ++i) ASSERT_LT(std::abs(out[i] - out[i - 2]), 0.02f) << name << i;
    EXPECT_FLOAT_EQ(out.back(), then) << name;
  }
  Sound::SetGain(SoundGroup::Se, 0);
}

TEST_F(SoundTest, MusicThatGoesOnInTheMiddleSoundsAsIfItHadBeenHeardUpToThere) {
  constexpr int Middle = 70'000, Heard = 20'000;
  // The pitch keeps rising, so sound from a slightly wrong place would not match.
  auto file = Packed(4, [](int frame) { return 0.5 * std::sin(frame * (0.01 + frame * 1e-7)); });
  auto hear = [&](int from, int to) {
    // Each hearing opens the file anew, so no decoder state is left over from the other one.
    auto clip = OpenSound("ASBM/1", file);
    engine->Step(0);
    HeardSound sound(*clip.Result());
    std::vector<float> heard;
    for (int frame = from; frame < to; ++frame) heard.push_back(sound.Sample(frame, 0));
    return heard;
  };
  auto whole = hear(0, Middle + Heard);
  whole.erase(whole.begin(), whole.begin() + Middle);
  EXPECT_THAT(hear(Middle, Middle + Heard), testing::Pointwise(testing::FloatNear(0.001f), whole));
}

TEST_F(SoundTest, WhatNobodyPlaysAnyMoreIsKeptPacked) {
  int decoded = 0;
  auto clip = Clip(4000, 44'100, [&](int) { return ++decoded, 0.1; });
  SoundSource source(SoundGroup::Voice);
  source.SetClip(clip);
  for (int plays : {1, 2}) {
    source.Play();
    Sound::Mix(10'000);
    // Two channels of 4000 frames make 8000 calls for one play. 16000 after the second shows that
    // the sound was unpacked again and not kept.
    EXPECT_EQ(decoded, plays * 2 * 4000);
  }
}

// Minutes of silence take no room in a file, and much in memory.
TEST_F(SoundTest, AFileThatUnpacksToFarMoreThanItShouldIsNoSound) {
  auto opened = [&](int seconds) {
    auto clip = OpenSound("ASBM/1", Packed(seconds, [](int) { return 0; }));
    engine->Step(0);
    return clip.Result();
  };
  EXPECT_NEAR(opened(30)->Seconds(), 30, 0.1);
  EXPECT_EQ(opened(300), nullptr);
}

TEST_F(SoundTest, ADamagedFileIsNoSound) {
  auto clip = OpenSound("ASBM/1", "OggS and nothing more");
  engine->Step(0);
  EXPECT_EQ(clip.Result(), nullptr);
  EXPECT_THAT(logged, testing::ElementsAre(testing::HasSubstr("ASBM/1")));
}
