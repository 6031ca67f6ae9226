#pragma once

#include "app/audio_manager.h"
#include "base/motion/tween.h"
#include "engine/element.h"
#include "game_ui/scenario/frames/advance_gate.h"

class IEpisodeService;
class ScenarioController;
class ScenarioStage;
struct ScenarioFrameViewModel;

/// Who speaks in a frame is heard, and their mouths move.
class Voices : public Kept {
 public:
  explicit Voices(ScenarioStage*& stage) : stage(stage) {}

  /// Ends when all have begun. The frame may go when the last one has ended.
  Task<> Speak(ScenarioFrameViewModel frame, AdvanceGate::Turn turn);
  void Stop();

 private:
  Task<> HearOut(std::vector<SyncVoice> started, AdvanceGate::Turn turn);
  void Murmur(double seconds);

  ScenarioStage*& stage;
  Use<ScenarioController> story;
  Use<IAudioManager> audio;
  Use<IEpisodeService> episodes;

  Latest hearing;
  Property<float> murmur{0};
  TweenSlot murmuring;  // goes first, and closes the mouths
};
