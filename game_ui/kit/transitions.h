#pragma once

#include <functional>
#include <string>

#include "app/audio_manager.h"
#include "base/motion/tween.h"
#include "ui_framework/transitions.h"

/// Fades the whole view in. Views without transitions of their own get these two.
class CanvasGroupAlphaIn : public InTransition {
 public:
  double Duration = DefaultDuration;
  void Prepare() override;
  Task<> Playback() override;
  void Kill() override { fade.Kill(); }

 private:
  TweenSlot fade;
};

class CanvasGroupAlphaOut : public OutTransition {
 public:
  double Duration = DefaultDuration;
  void Prepare() override { Kill(); }
  Task<> Playback() override;
  void Kill() override { fade.Kill(); }

 private:
  TweenSlot fade;
};

/// The same, with the sound of an opening window.
class ModalIn : public CanvasGroupAlphaIn {
 public:
  std::string SoundEffect = "OpenPop";
  Use<IAudioManager> audio;
  Task<> Playback() override;
};
class ModalOut : public CanvasGroupAlphaOut {
 public:
  std::string SoundEffect = "ClosePop";
  Use<IAudioManager> audio;
  Task<> Playback() override;
};

/// Marks the root of a modal window, which always comes and goes with these two.
class ModalBehaviorComponent : public Component {
 public:
  void OnMade() override;
};

/// Work of the view's own code as its transition.
class CustomIn : public InTransition {
 public:
  std::function<Task<>(StopToken)> InFunc;
  void Prepare() override {}
  Task<> Playback() override;
  void Kill() override { running.request_stop(); }

 private:
  StopSource running;
};
class CustomOut : public OutTransition {
 public:
  std::function<Task<>(StopToken)> OutFunc;
  void Prepare() override {}
  Task<> Playback() override;
  void Kill() override { running.request_stop(); }

 private:
  StopSource running;
};
