#pragma once

#include "app/audio_manager.h"
#include "assets/figures/face_animators.h"

/// Somebody on the screen says a line, and her mouth follows: `speaking.Run([&] { return Say(*audio, navigator, key);
/// })`. She is a `Figure` of the template, and may come while she speaks.
inline Task<> Say(IAudioManager& audio, Element figure, std::string voiceKey) {
  auto voice = co_await audio.StartSyncVoice(std::move(voiceKey));
  if (!voice.Loudness) co_return;
  co_await Until([&] { return !audio.IsVoicePlaying() || figure.GetBelow<LipSyncAnimator>(); });
  if (auto* mouth = figure.GetBelow<LipSyncAnimator>()) mouth->Apply(voice.Loudness);
  co_await audio.WaitWhilePlaying(voice.Source);
  if (auto* mouth = figure.GetBelow<LipSyncAnimator>()) mouth->Apply(nullptr);
}
