#include "game_ui/kit/speaking.h"

#include <functional>

#include "assets/figures/face_animators.h"
#include "base/loop.h"
#include "base/random.h"
#include "game_ui/kit/text_definition.h"

namespace {

/// A mouth that moves without a voice, for a while.
Task<> Mumble(Property<float>& loudness) {
  constexpr double Tick = 0.1, Seconds = 3, Loudest = 0.006;
  for (double past = 0; past < Seconds; past += Tick) {
    loudness = static_cast<float>(Loudest * Random::Real(0, 1));
    co_await Delay(Tick);
  }
  loudness = 0;
}

/// Whoever is stopped in the middle of a line falls silent, and nobody else does.
struct Line {
  IAudioManager& Audio;
  SyncVoice Voice;
  ~Line() { Audio.StopVoice(Voice); }
};

/// Follows nobody else's voice when its own has ended, or has been cut short.
struct Mouth {
  std::function<LipSyncAnimator*()> Lips;  // none while she isn't there
  void Follow(const Property<float>* loudness) const {
    if (auto* lips = Lips()) lips->Apply(loudness);
  }
  ~Mouth() { Follow(nullptr); }
};

}  // namespace

Task<> SpeakAloud(IAudioManager& audio, std::string voiceKey, SpineMecanimPtr speaker, int letters) {
  Line line{audio};
  auto& voice = line.Voice;
  if (!voiceKey.empty()) voice = co_await audio.StartSyncVoice(std::move(voiceKey));
  Property<float> mumbled;
  Mouth mouth{[speaker] { return speaker ? speaker->LipSyncAnimator : nullptr; }};
  mouth.Follow(voice.Loudness ? voice.Loudness : &mumbled);
  if (voice.Loudness) co_return co_await audio.WaitWhilePlaying(voice.Source);
  Latest mumbling;
  mumbling.Run([&] { return Mumble(mumbled); }).Forget();
  co_await Delay(TextDefinition::EstimateSecondsToRead(letters));
}

Task<> SpeakAloud(IAudioManager& audio, std::string voiceKey, Element figure) {
  Line line{audio, co_await audio.StartSyncVoice(std::move(voiceKey))};
  auto& voice = line.Voice;
  if (!voice.Loudness) co_return;
  Mouth mouth{[figure] { return figure.GetBelow<LipSyncAnimator>(); }};
  co_await Until([&] { return !audio.IsVoicePlaying() || mouth.Lips(); });
  mouth.Follow(voice.Loudness);
  co_await audio.WaitWhilePlaying(voice.Source);
}
