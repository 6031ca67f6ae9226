/*
 * Checks how AudioManager plays music, effects and voices, above all when sounds come late, get
 * lost, or replace each other. Sounds are made on the spot from their keys, at a constant level,
 * so that a single mixed sample tells how loud things are. A test can hold a sound back or lose
 * them all, moves time by stepping the engine, and then listens to the mix or asks what is
 * playing.
 */
#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>
#include <sndfile.h>

#include "app/audio_manager.h"
#include "engine/preferences.h"
#include "tests/stepped_engine.h"

namespace {

/// Sounds by key: the number in the key is the length in tenths of a second, and "low" ones are a fifth as loud.
struct Sounds : IAddressablesAssetProvider {
  // Keys that are held back. Merely naming one here makes its load wait until Complete is called
  // on it.
  std::map<std::string, OneShot<>> slow;
  bool areLost = false;
  static std::string File(int tenths, float level) {
    auto path = testing::TempDir() + std::to_string(getpid()) + ".wav";  // tests run side by side
    SF_INFO info{.samplerate = 48'000, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    auto* file = sf_open(path.c_str(), SFM_WRITE, &info);
    // 4'800 samples are a tenth of a second at 48'000 a second, so key "20" gives 96'000 samples
    // or two seconds.
    std::vector<float> samples(static_cast<std::size_t>(4'800 * tenths), level);
    sf_writef_float(file, samples.data(), static_cast<sf_count_t>(samples.size()));
    sf_close(file);
    std::ifstream in(path, std::ios::binary);
    // The open stream can still read the file after its name is gone.
    std::filesystem::remove(path);
    return {std::istreambuf_iterator<char>(in), {}};
  }
  Task<std::expected<std::string, std::string>> Load(std::string key) override {
    if (slow.contains(key)) co_await slow[key];
    auto digits = key.find_first_of("0123456789");
    // A key without a digit, such as "none", stands for a sound that doesn't exist.
    if (digits == key.npos || areLost) co_return std::unexpected("there is none");
    // Reading stops at the first character that is no digit: "ASCS/10/Title.ogg" is one second
    // long.
    co_return File(std::atoi(key.c_str() + digits), key.contains("low") ? 0.1f : 0.5f);
  }
  Task<> Initialize(std::string) override { co_return; }
  void SetCacheLimit(std::int64_t) override {}
  Task<> Reload() override { co_return; }
  bool Exists(std::string_view) const override { return true; }
  std::vector<std::string> Keys() const override { return {}; }
  std::int64_t MissingBytes(const std::vector<std::string>&) const override { return 0; }
  Task<bool> Fetch(std::vector<std::string>, std::function<void(std::int64_t)>, StopToken) override { co_return true; }
};

struct AudioTest : testing::Test {
  SteppedEngine engine;
  Sounds sounds;
  LocalSettingsManager settings;
  std::shared_ptr<AudioManager> manager;
  IAudioManager* audio{};
  AudioTest() {
    Preferences::Open("");
    manager = MakeKept<AudioManager>(sounds, settings);
    audio = manager.get();
  }
  ~AudioTest() override {
    manager->Dispose();
    Work::StopAll();
  }
  void Await(const AnyTask& task) {
    // Small steps, at most a second in all, so that waiting hardly moves what is already playing.
    for (int i = 0; i < 1000 && !task.IsDone(); ++i) engine.Step(0.001);
    ASSERT_TRUE(task.IsDone());
  }
};

}  // namespace

TEST(Volume, FollowsTheCurve) {
  // Percentages beyond the ends count as the ends: -5 is as silent as 0, and 101 is no louder than
  // 100.
  EXPECT_EQ(PercentageToDecibel(-5), -80);
  EXPECT_EQ(PercentageToDecibel(0), -80);
  EXPECT_NEAR(PercentageToDecibel(50), -6.64, 0.01);
  EXPECT_EQ(PercentageToDecibel(100), 0);
  EXPECT_EQ(PercentageToDecibel(101), 0);
}

TEST_F(AudioTest, TheNewestMusicWinsAndTheSameGoesOn) {
  sounds.slow["ASBM/20"];
  auto slow = audio->PlayBgm({"20"});
  Await(audio->PlayBgm({"30", {}, {}, 44'100}));
  // Positions are told at 44'100 samples a second unless the clip's own rate is asked for. One
  // second in is therefore 44'100 here and 48'000 on the next line.
  EXPECT_NEAR(*audio->GetCurrentBgmTimeSamples(), 44'100, 200);
  EXPECT_NEAR(*audio->GetCurrentBgmTimeSamples(false), 48'000, 200);  // the clip has a rate of its own
  sounds.slow["ASBM/20"].Complete();
  Await(slow);
  Await(audio->PlayBgm({"30"}));
  // Asking for the music that is playing does not start it again, and the late "20" has not
  // replaced it.
  EXPECT_GT(*audio->GetCurrentBgmTimeSamples(), 44'000);
  // Music that can't be loaded still ends what was playing.
  Await(audio->PlayBgm({"none"}));
  engine.Pass(0.6);
  EXPECT_EQ(audio->GetCurrentBgmTimeSamples(), std::nullopt);
}

TEST_F(AudioTest, MusicThatWasLostOnItsWayJoinsUnlessItIsOutOfDate) {
  for (bool isStopped : {false, true}) {
    sounds.areLost = true;
    // The second round needs another key, because "30" is still playing from the first.
    Await(audio->PlayBgm({isStopped ? "31" : "30"}));
    engine.Pass(10);
    EXPECT_EQ(audio->GetCurrentBgmTimeSamples(), std::nullopt);
    sounds.areLost = false;
    // Stopping makes the lost music out of date, so it must not start once sounds can be loaded
    // again.
    if (isStopped) audio->StopBgm();
    engine.Pass(30);
    EXPECT_EQ(audio->GetCurrentBgmTimeSamples().has_value(), !isStopped);
  }
}

TEST_F(AudioTest, APressWhoseSoundComesLateStaysSilent) {
  for (bool isPress : {true, false}) {
    auto key = isPress ? AcquireSoundEffectKey("5") : AcquireScenarioSoundEffectKey("5");
    sounds.slow[key];
    auto playing = audio->PlaySe(key);
    engine.Pass(1);
    sounds.slow[key].Complete();
    Await(playing);
    // Both sounds come a second late. An effect that answers a press is dropped by then, while one
    // that belongs to a scenario is still heard.
    EXPECT_EQ(Sound::Mix(1).front() == 0, isPress);
  }
}

TEST_F(AudioTest, PressesThatComeAtOnceAreHeardAsOne) {
  auto loudness = [&](int presses) {
    for (int i = 0; i < presses; ++i) audio->PlaySe(AcquireSoundEffectKey("5")).Forget();
    engine.Pass(0.1);
    auto heard = Sound::Mix(1).front();
    // Clears the effects, so that the next measurement does not hear these.
    audio->StopSe();
    engine.Pass(0.1);
    return heard;
  };
  auto one = loudness(1);
  EXPECT_GT(one, 0);
  EXPECT_FLOAT_EQ(loudness(4), one);
}

TEST_F(AudioTest, MusicCrossFades) {
  auto heard = [] { return Sound::Mix(1).front(); };
  Await(audio->PlayBgm({"30"}));
  engine.Pass(0.6);
  auto loud = heard();
  Await(audio->PlayBgm({"low30"}));
  engine.Pass(0.25);
  // After a quarter of a second the old music is down to 0.25 and the new one up to 0.75. The new
  // one is a fifth as loud, which makes 0.25 + 0.15 = 0.4 of the loudness before.
  EXPECT_NEAR(heard() / loud, 0.25 + 0.75 * 0.2, 0.03);  // fades begin fast
  engine.Pass(0.3);
  EXPECT_NEAR(heard() / loud, 0.2, 0.001);
}

TEST_F(AudioTest, MusicThatWasPausedGoesWithItsSuccessor) {
  auto heard = [] { return Sound::Mix(1).front(); };
  Await(audio->PlayBgm({"low30"}));
  engine.Pass(0.6);
  auto quiet = heard();
  Await(audio->PlayBgm({"30"}));
  engine.Pass(0.6);
  audio->PauseBgm();
  // Replaces music that is paused. After ResumeBgm only the new music may be heard, as loud as
  // when it played alone; the louder "30" must not come back.
  Await(audio->PlayBgm({"low30"}));
  audio->ResumeBgm();
  engine.Pass(0.6);
  EXPECT_NEAR(heard(), quiet, 0.001);
}

TEST_F(AudioTest, MusicThatComesWhileItIsPausedWaits) {
  sounds.slow["ASBM/30"];
  auto late = audio->PlayBgm({"30"});
  audio->PauseBgm();
  sounds.slow["ASBM/30"].Complete();
  Await(late);
  engine.Pass(1);
  EXPECT_EQ(audio->GetCurrentBgmTimeSamples(), std::nullopt);
  audio->ResumeBgm();
  engine.Pass(1);
  // One second after ResumeBgm the music is one second in, so it began there and did not run on
  // unheard during the pause.
  EXPECT_NEAR(*audio->GetCurrentBgmTimeSamples(), 44'100, 1'000);
}

TEST_F(AudioTest, AVoiceThatComesLateStaysSilent) {
  sounds.slow["ASA/20"];
  auto late = audio->PlayVoices({"ASA/20"});
  Await(audio->PlayVoices({"ASA/30"}));
  sounds.slow["ASA/20"].Complete();
  Await(late);
  // The late "20" was asked for before "30" and must neither be heard nor end it.
  EXPECT_TRUE(audio->AlreadyVoicePlaying("ASA/30"));

  sounds.slow["ASA/21"];
  auto unheard = audio->PlayVoice("ASA/21");
  // Also calls off a voice that has not been loaded yet.
  audio->StopVoice();
  sounds.slow["ASA/21"].Complete();
  Await(unheard);
  EXPECT_FALSE(audio->IsVoicePlaying());
}

TEST_F(AudioTest, WhoSpeaksNextEndsWhoSpokeBeforeExceptInBattle) {
  auto first = audio->PlayVoice("ASA/30");
  engine.Pass(0.1);
  auto second = audio->StartSyncVoice("ASA/20");
  engine.Pass(0.1);
  // The wait for the first voice ends when the second cuts it off, so nobody is left waiting for
  // it.
  EXPECT_TRUE(first.IsDone() && !audio->AlreadyVoicePlaying("ASA/30"));
  audio->PlayVoiceAmongOthers("ASA/30").Forget();
  engine.Pass(0.1);
  EXPECT_TRUE(audio->AlreadyVoicePlaying("ASA/20") && audio->AlreadyVoicePlaying("ASA/30"));

  // With the result of its start, just that one voice is stopped.
  audio->StopVoice(second.Result());
  EXPECT_FALSE(audio->AlreadyVoicePlaying("ASA/20"));
  EXPECT_TRUE(audio->AlreadyVoicePlaying("ASA/30"));
}

TEST_F(AudioTest, AVoiceMovesAMouthAndIsAwaited) {
  auto voice = audio->StartSyncVoice("ASCS/10/Title.ogg");
  Await(voice);
  ASSERT_TRUE(voice.Result().Started);
  engine.Pass(0.1);
  // The samples are at a constant 0.5, so the loudness that moves the mouth is 0.5 too. It falls
  // to 0 when the second of sound is over.
  EXPECT_NEAR(voice.Result().Loudness->Value(), 0.5, 0.01);
  // The folder alone is enough to ask for a voice, without the name of the file.
  EXPECT_TRUE(audio->AlreadyVoicePlaying("ASCS/10"));
  engine.Pass(1);
  EXPECT_EQ(voice.Result().Loudness->Value(), 0);

  StopSource stop;
  auto line = audio->PlayVoice("ASCS/50/x.ogg", stop.get_token());
  engine.Pass(0.5);
  EXPECT_FALSE(line.IsDone());
  // The voice is five seconds long. A stop ends the wait at once, without another step of the
  // engine, and as a normal end, not as an error.
  stop.request_stop();
  EXPECT_TRUE(line.IsDone());
  EXPECT_NO_THROW(line.Result());
  EXPECT_FALSE(audio->IsVoicePlaying());

  auto silent = audio->StartSyncVoice("ASCS/none.ogg");
  Await(silent);
  EXPECT_FALSE(silent.Result().Started);
}
