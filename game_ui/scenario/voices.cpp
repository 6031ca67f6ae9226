/*
 * Gives the voices of a frame to their speakers' mouths or panels and tells the story's gate when
 * they have been heard. Speak starts the audio, passes each loudness to the stage, or murmur where
 * there is none, and returns while HearOut goes on waiting. Stop ends that wait first, so that
 * voices cut short don't clear the gate.
 */
#include "game_ui/scenario/voices.h"

#include "base/loop.h"
#include "base/random.h"
#include "game_ui/scenario/scenario_controller.h"
#include "game_ui/scenario/stage/scenario_stage.h"

Task<> Voices::Speak(ScenarioFrameViewModel frame, AdvanceGate::Turn turn) {
  std::vector<SyncVoice> started;
  if (story->CanPlayVoice()) {
    std::vector<std::string> keys;
    for (auto& voice : frame.Voices) keys.push_back(episodes->ParseScenarioVoice(voice.Identifier));
    started = co_await audio->StartSyncVoices(std::move(keys));
  }
  // When no voice may be played, started is empty; this gives it an entry for each voice, so that
  // the indices below match.
  started.resize(frame.Voices.size());
  bool isSilent = false;
  for (std::size_t i = 0; i < started.size(); ++i) {
    auto* loudness = started[i].Loudness;
    isSilent |= !loudness;
    if (auto who = frame.Voices[i].Speaker) stage->Speak(*who, loudness ? loudness : &murmur);
  }
  if (isSilent) Murmur(frame.RandomLipSyncDuration);
  hearing.Run([&] { return HearOut(std::move(started), turn); }).Forget();
}

/// Where nobody can be heard, there is the time that it takes to read.
Task<> Voices::HearOut(std::vector<SyncVoice> started, AdvanceGate::Turn turn) {
  bool isHeard = false;
  for (auto& voice : started) {
    if (!voice.Loudness) continue;
    isHeard = true;
    // The voices run side by side, so waiting for them in turn lasts until the longest is over.
    co_await audio->WaitWhilePlaying(voice.Source);
  }
  using enum FlipFrameJammingFlags;
  if (isHeard) story->Gate.Clear(turn, PlayingVoice);
  else story->Gate.ClearOnceRead(turn, PlayingVoice);
}

/// Mouths move also when nothing can be heard.
void Voices::Murmur(double seconds) {
  constexpr double Syllable = 0.1, Loudest = 0.006;
  // With a syllable of 0.1 seconds, the times 1.22 and 1.28 both fall in syllable 12 and share one
  // value. Starting from -1 makes the first call draw one.
  murmuring = Tween(seconds, [this, said = -1](double part) mutable {
                // told in every frame, changed with every syllable
                auto syllable = static_cast<int>(Loop::Main().Time() / Syllable);
                if (part == 1) murmur = 0;
                else if (std::exchange(said, syllable) != syllable)
                  murmur = static_cast<float>(Random::Real(0, Loudest));
              }).OnKill([this] { murmur = 0; });
}

void Voices::Stop() {
  hearing.Stop();
  murmuring.Kill();
  stage->Hush();
  audio->StopVoice();
}
