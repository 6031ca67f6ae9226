#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>

#include "app/audio_manager.h"
#include "assets/figures/spine_asset_provider.h"
#include "engine/element.h"
#include "game_ui/home/home_background.h"
#include "game_ui/kit/speech_bubble.h"
#include "ui_framework/transitions.h"

/// The room at home as the player sees it: its background, the students who stand there, and what they say.
class HomeStage : public Component {
 public:
  Element spineContainer, spinePositionRange, photo;
  SpeechBubble speechBubble;
  std::vector<Element> spinePoint;
  FIELDS(spineContainer, spinePositionRange, photo, speechBubble, spinePoint)
  Use<IBackgroundManager> background;
  Use<ISpineAssetProvider> figures;
  Use<IAudioManager> audio;

  /// Ends when everything is in its place, or has failed. The last wish counts: a room that has not come yet makes way
  /// for the next one, and for whatever else the screen belongs to.
  Task<> Show(HomeBackgroundView next);
  /// Whether the room stands as it was wished for.
  bool IsThere() const { return isComplete; }
  /// While the screen before is still there, the room is only made ready.
  void Wait() { isWaiting = true; }
  /// So that the player arrives in a room that is complete, unless that takes too long.
  Task<> Ready(double patience = 3) { return WaitUntil(isReady, patience); }
  Task<> Shown() { return WaitUntil(isComplete, 3); }
  Task<> Come();
  /// Moves those who are there.
  void Place(const std::vector<HomeCharacter>& characters);
  /// While a sheet covers the right half of the screen, all that matters moves into the left one.
  void StandAside(bool on);
  /// Whoever stands there waves to the player.
  Task<> Greet();
  /// Says the lines from the turn's first one on. `began` hears how many have begun.
  Task<> Speak(HomeTurn turn, std::function<void(std::size_t)> began);
  /// Until the next room is shown, the screen belongs to something else.
  void StepAside();
  /// From 0 to 1, as the students' places are counted.
  double PartOfRoom(Vec2 pointer) const;
  /// The students go, too.
  void Leave();

  void OnShown() override;
  void OnHidden() override { leaning.Dispose(); }

 private:
  Task<> Bring(HomeBackgroundView next);
  BackgroundManagerArgs Room() const;
  bool IsPhoto() const;
  ZoomArgs View(double nearer, double seconds) const;
  Task<> Breathe();
  Task<> Enter(std::size_t place);
  Task<> AwaitLost(std::size_t place, std::string asset);
  Task<> WaitUntil(const bool& isSo, double patience);
  Task<> Move(HomeSpeechLine line, SpineMecanimPtr speaker);
  Task<> Say(HomeSpeechLine line, SpineMecanimPtr speaker);
  SpeechBubble::Args BubbleFor(const HomeSpeechLine& line, const SpineMecanimPtr& speaker) const;
  std::string AssetAt(std::size_t place) const;
  SpineMecanimPtr StudentAt(std::size_t place) const;

  HomeBackgroundView shown;
  bool isReady = false, isComplete = false, isAside = false, isWaiting = false;
  /// By place and asset. They stay for the whole visit, and are only hidden.
  std::array<std::map<std::string, SpineMecanimPtr>, 2> students;
  TweenSlot fading;
  Latest coming, breathing;
  TaskOwner late;
  Disposable leaning;
  double lean = 0;
};

/// Brings the room onto the screen with its view.
class RoomIn : public InTransition {
 public:
  explicit RoomIn(HomeStage& stage) : stage(stage) {}
  void Prepare() override {}
  Task<> Playback() override { return stage.Come(); }
  void Kill() override {}

 private:
  HomeStage& stage;
};
