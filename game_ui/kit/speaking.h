#pragma once

#include <string>

#include "app/audio_manager.h"
#include "assets/figures/spine_asset_provider.h"

/// Says a line aloud, with the mouth of whoever speaks, and ends when it has been heard. One without a voice stays as
/// long as it takes to read so many letters.
Task<> SpeakAloud(IAudioManager& audio, std::string voiceKey, SpineMecanimPtr speaker, int letters);
/// The same for a `Figure` of a template, who may come while she speaks. Without a voice she says nothing.
Task<> SpeakAloud(IAudioManager& audio, std::string voiceKey, Element figure);
