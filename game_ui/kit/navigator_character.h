#pragma once

#include <string>

#include "app/audio_manager.h"
#include "assets/figures/spine_asset_provider.h"
#include "game_ui/kit/speech_bubble.h"

/// Somebody who leads the player through a feature: `NavigatorCharacter { objectName: "guardian" }` in the template,
/// `NavigatorCharacter* guardian` in its component.
///
///   co_await guardian->Stand(AssetIds::Soveki);
///   guardian->Speak("深淵を切り開くのは貴方たちの意思です。", AssetIds::MazeNaviVoice);
class NavigatorCharacter : public Component {
 public:
  Element spinePoint;
  SpeechBubble speechBubble;
  FIELDS(spinePoint, speechBubble)
  Use<ISpineAssetProvider> figures;
  Use<IAudioManager> audio;

  /// Comes in the place of whoever stood there; nobody does without an id. Ends when she is there, or has no figure.
  Task<> Stand(std::string id);
  /// Cuts short what she was saying.
  void Speak(std::string text, std::string_view voiceAssetId);
  void Hush();
  /// Gives the figure back.
  void Leave();

  void OnHidden() override { Hush(); }

 private:
  Task<> Come(std::string id);
  Task<> AwaitLost(std::string id);
  Task<> Say(std::string text, std::string voiceKey);

  std::string standing;
  SpineMecanimPtr figure;
  TweenSlot fading;
  Latest speaking, late;
};
