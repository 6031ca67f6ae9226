#pragma once

#include <optional>
#include <string>

#include "assets/figures/mecanim_controller.h"
#include "base/disposable.h"
#include "base/signal.h"

// clang-format off
ENUMERATION(EmotionTypes,
  None, Note, Shock, Angry, ExclamationMark, Sweat1, Sweat2, Heart, QuestionMark, Surprise, Sigh, Sparkle, Silence,
  Laugh, Dissatisfaction, Inspiration)
ENUMERATION(BlinkStates, Opened, HalfOpened, Closed)
// clang-format on

/// A part of the face, whose pictures are named by face and state: "eye_shy_halfed".
class FacePart : public Component {
 public:
  void OnMade() override;

 protected:
  explicit FacePart(std::string_view slot) : slot(slot) {}
  static std::string PictureOf(std::string_view slot, FaceStates face, std::string_view state);
  /// False, with a line in the log, when the figure has no such picture.
  bool Show(const std::string& picture);
  FigureController& Figure() const { return *figure; }

 private:
  std::string_view slot;
  FigureController* figure{};
};

/// Closes the eyes for a moment, every few seconds.
class BlinkAnimator : public FacePart {
 public:
  BlinkAnimator() : FacePart("eye") {}

  struct Range {
    double Least, Most;
    FIELDS(Least, Most)
  };

  FaceStates facialState{};
  double eyesClosedDuration = 0.15;
  Range eyesOpenedDurationConstraint{2.6, 3.4};
  double eyesHalfOpenedDuration = 0.3;
  FIELDS(facialState, eyesClosedDuration, eyesOpenedDurationConstraint, eyesHalfOpenedDuration)

  /// A face that the eyes take over in the next frame.
  std::optional<FaceStates> TriggeringFacialState;
  void ApplyBlinkState(BlinkStates state);
  static std::string AcquireAttachmentName(FaceStates faceState, BlinkStates blinkState);

  /// Off, the eyes stay as they are.
  void SetEnabled(bool enabled);

  void OnMade() override;
  void OnShown() override;
  void OnHidden() override;

 private:
  void Watch();
  void Blink();

  bool isEnabled = true;
  Disposable watching;
  TweenSlot blinking;
};

/// Opens the mouth as loudly as a voice speaks.
class LipSyncAnimator : public FacePart {
 public:
  LipSyncAnimator() : FacePart("mouth") {}

  FaceStates FaceState() const { return face; }
  /// With a closed mouth.
  void SetFaceState(FaceStates next);
  /// Follows every later change of a loudness. None closes the mouth.
  void Apply(const Property<float>* volume);
  /// The mouth stays as it is.
  void Stop() { listening.Dispose(); }
  static std::string AcquireMouthAttachementSlotName(FaceStates state, double voiceVolume);

  void OnShown() override { Speak(0); }
  void OnHidden() override { Stop(); }

 private:
  void Speak(double volume);

  FaceStates face{};
  std::string shown;
  Disposable listening;
};

/// Turns the eyes, or what else moves with the look, towards a pointer that is held down.
class EyeTrackingAnimator : public Component {
 public:
  /// The bones that move, and beside each one that marks how far it may go.
  std::string LeftEye = "eye_left", RightEye = "eye_right", LeftEyeMax = "eye_left_max", RightEyeMax = "eye_right_max";
  FIELDS(LeftEye, RightEye, LeftEyeMax, RightEyeMax)

  void OnMade() override;
  void OnShown() override;
  void OnHidden() override { watching.Dispose(); }
  static Vec2 ConstrainToRadius(Vec2 center, Vec2 point, double radius);

 private:
  struct Eye {
    int Bone, Head;
    double Reach;
    Vec2 Moved;
  };
  void AddEye(const std::string& bone, const std::string& mark);
  void Look();

  FigureController* figure{};
  std::vector<Eye> eyes;
  double held = 0, sinceDown = 0, rate = 0;
  Disposable watching;
};

/// Shows a sign of emotion beside the head: a note, a heart, drops of sweat.
class EmotionAnimator : public Component {
 public:
  void SetEmotion(EmotionTypes type);
  static std::string_view TypeToBoneName(EmotionTypes type);

 private:
  Task<> Show(EmotionTypes type);

  MecanimController* icon{};
  Latest showing;
};
