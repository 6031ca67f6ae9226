/*
 * Moves the face of a figure: eyelids, mouth, gaze and the sign of emotion beside the head. Eyes
 * and mouth swap pictures in a slot of the skeleton, named from slot, face and state, and fall
 * back to the Normal face if one is missing. The gaze shifts bones instead, and the emotion is a
 * figure of its own carried by a bone. All of them need a FigureController on the same item, and
 * blinking and gaze run in the loop's Update phase only while shown.
 */
#include "assets/figures/face_animators.h"

#include <algorithm>

#include "assets/keys.h"
#include "base/convert.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/random.h"
#include "engine/engine.h"

namespace {

std::string FaceWord(FaceStates face) {
  if (face == FaceStates::Surprised) return "surprise";
  // A value outside the enumeration, as a file might bring, becomes Normal, so that name_of gets a
  // known value. Shy turns into "shy"; Surprised is handled above because its pictures say
  // "surprise".
  if (face < FaceStates::Normal || face > FaceStates::Custom) face = FaceStates::Normal;
  auto word = name_of(face);
  word.front() = static_cast<char>(std::tolower(word.front()));
  return word;
}

}  // namespace

// ---- Eyes and mouth

void FacePart::OnMade() { figure = Owner().Get<FigureController>(); }

std::string FacePart::PictureOf(std::string_view slot, FaceStates face, std::string_view state) {
  return std::string(slot).append("_").append(FaceWord(face)).append("_").append(state);
}

bool FacePart::Show(const std::string& picture) {
  if (figure->Skeleton().Show(slot, picture)) return true;
  Log::Error("Not Found Attachment! name:" + Owner().Name() + " attachmentName:" + picture);
  return false;
}

std::string BlinkAnimator::AcquireAttachmentName(FaceStates faceState, BlinkStates blinkState) {
  bool isHalf = blinkState == BlinkStates::HalfOpened, isClosed = blinkState == BlinkStates::Closed;
  return PictureOf("eye", faceState, isHalf ? "halfed" : isClosed ? "closed" : "opened");
}

void BlinkAnimator::ApplyBlinkState(BlinkStates state) {
  if (Show(AcquireAttachmentName(facialState, state))) return;
  Log::Error("Attachment of " + name_of(state) + " of " + name_of(facialState) + " not found");
  // The eyes keep their present picture for now; the next step of the blink asks for one of the
  // Normal face.
  facialState = FaceStates::Normal;
}

void BlinkAnimator::OnMade() {
  FacePart::OnMade();
  // The figure's file may replace the face and the durations, so this comes before the first blink
  // is built.
  FromValue(Figure().File()->Settings["BlinkAnimator"], *this);
}

void BlinkAnimator::OnShown() {
  if (!isEnabled) return;
  ApplyBlinkState(BlinkStates::Opened);
  watching = Loop::Main().Every(Phase::Update, [this] { Watch(); });
}

void BlinkAnimator::OnHidden() {
  watching.Dispose();
  // The running blink must go too, or its remaining steps would still change the eyes.
  blinking.Kill();
}

void BlinkAnimator::SetEnabled(bool enabled) {
  // Nothing happens if the state is unchanged, so a blink under way is not restarted. On a hidden
  // item only the flag changes, and OnShown starts the watching later.
  if (std::exchange(isEnabled, enabled) == enabled) return;
  if (!enabled) {
    OnHidden();
  } else if (Owner().IsActive()) {
    OnShown();
  }
}

void BlinkAnimator::Watch() {
  if (TriggeringFacialState && TriggeringFacialState != facialState) {
    facialState = *std::exchange(TriggeringFacialState, std::nullopt);
    // Without this, the old blink's remaining steps would go on over the new face. A fresh one
    // starts below in the same frame.
    blinking.Kill();
    ApplyBlinkState(BlinkStates::Opened);
  }
  if (!blinking.IsActive()) Blink();
}

void BlinkAnimator::Blink() {
  // Each step reads facialState when it runs, not when the sequence is built. By default the eyes
  // are open for 2.6 to 3.4 seconds and the blink takes 0.3 + 0.15 + 0.3, so a round lasts 3.35 to
  // 4.15 seconds.
  auto apply = [this](BlinkStates state) { return [this, state] { ApplyBlinkState(state); }; };
  blinking = Sequence()
                 .Wait(Random::Real(eyesOpenedDurationConstraint.Least, eyesOpenedDurationConstraint.Most))
                 .Then(apply(BlinkStates::HalfOpened))
                 .Wait(eyesHalfOpenedDuration)
                 .Then(apply(BlinkStates::Closed))
                 .Wait(eyesClosedDuration)
                 .Then(apply(BlinkStates::HalfOpened))
                 .Wait(eyesHalfOpenedDuration)
                 .Then(apply(BlinkStates::Opened));
}

std::string LipSyncAnimator::AcquireMouthAttachementSlotName(FaceStates state, double voiceVolume) {
  // A volume of 0.0005 gives "closed", 0.002 "halfed" and exactly 0.004 already "opened".
  constexpr double ClosedVolumeThreshold = 0.001, HalfOpenedVolumeThreshold = 0.004;
  return PictureOf("mouth", state,
                   voiceVolume < ClosedVolumeThreshold       ? "closed"
                   : voiceVolume < HalfOpenedVolumeThreshold ? "halfed"
                                                             : "opened");
}

void LipSyncAnimator::Speak(double volume) {
  auto picture = AcquireMouthAttachementSlotName(face, volume);
  if (picture == shown) return;
  // Remembered even if the picture turns out to be missing, so that a steady volume does not log
  // the same error at each change.
  shown = picture;
  if (!Show(picture)) face = FaceStates::Normal;
}

void LipSyncAnimator::SetFaceState(FaceStates next) {
  face = next;
  Speak(0);
}

void LipSyncAnimator::Apply(const Property<float>* volume) {
  if (!volume) return Speak(0);
  // A hidden mouth does not subscribe, since OnHidden has already run and would not end the
  // subscription.
  if (!Owner().IsActive()) return;
  Stop();
  listening = volume->Changed().Subscribe([this](float now) { Speak(now); });
}

// ---- The look

void EyeTrackingAnimator::OnMade() {
  figure = Owner().Get<FigureController>();
  // Read before the eyes are added, as the file may name other bones.
  FromValue(figure->File()->Settings["EyeTrackingAnimator"], *this);
  AddEye(LeftEye, LeftEyeMax);
  AddEye(RightEye, RightEyeMax);
}

void EyeTrackingAnimator::AddEye(const std::string& bone, const std::string& mark) {
  auto& plan = figure->File()->Plan;
  constexpr double ReachWithoutMark = 2;
  int eye = plan.FindBone(bone), end = plan.FindBone(mark);
  if (eye < 0) return;
  auto& rest = plan.Bones[static_cast<std::size_t>(eye)];
  // Look measures the pointer in the space of the parent bone, so an eye without one is left out.
  if (rest.Parent < 0) return;
  double reach = ReachWithoutMark;
  if (end >= 0) {
    auto& most = plan.Bones[static_cast<std::size_t>(end)].Rest;
    // The mark's distance from the eye at rest is the reach: 3 across and 4 up allow 5. Without a
    // mark it is 2.
    reach = Vec2{most.X - rest.Rest.X, most.Y - rest.Rest.Y}.Length();
  }
  eyes.push_back({eye, rest.Parent, reach});
}

void EyeTrackingAnimator::OnShown() {
  if (!eyes.empty()) watching = Loop::Main().Every(Phase::Update, [this] { Look(); });
}

Vec2 EyeTrackingAnimator::ConstrainToRadius(Vec2 center, Vec2 point, double radius) {
  double distance = (point - center).Length();
  if (distance <= radius) return point;
  // Point (6, 8) around (0, 0) with radius 5 is 10 away and becomes (3, 4). The tiny limit avoids
  // dividing by a distance near zero.
  return distance > 0.00001 ? center + (point - center) * (radius / distance) : center;
}

void EyeTrackingAnimator::Look() {
  constexpr double RateAtFirst = 0.005, RateLater = 0.5, SecondsAtFirst = 0.07, HeldBeforeTheyFollow = 0.5;
  auto& pointer = Engine::Main().Pointer();
  double seconds = Loop::Main().Delta();
  if (pointer.WentDown) {
    held = sinceDown = 0;
    rate = RateAtFirst;
  }
  // The eyes follow only after half a second of holding, so a short tap does not draw the look.
  bool follows = pointer.IsDown && held >= HeldBeforeTheyFollow;
  if (pointer.IsDown) held += seconds;
  auto target = figure->View().FromCanvas(pointer.Position);
  auto& pose = figure->Skeleton();
  for (auto& [bone, head, reach, moved] : eyes) {
    auto& rest = pose.Plan().Bones[static_cast<std::size_t>(bone)].Rest;
    // Way from the eye's rest to the pointer, in the parent's space. When not following it is
    // zero, which leads the eyes back to rest.
    auto way = follows ? pose.Of(head).Inside(target) - Vec2{rest.X, rest.Y} : Vec2{};
    // While following, rate is a share per second: 0.5 at 0.02 seconds covers 0.01 of the way.
    // Otherwise it is a share per frame, so the eyes return much faster, except just after a
    // press, when 0.005 nearly holds them still.
    double part = std::clamp(follows ? rate * seconds : rate, 0.0, 1.0);
    moved = ConstrainToRadius({}, moved + (way - moved) * part, reach);
    auto joint = pose.Moved()[static_cast<std::size_t>(bone)];
    joint.X += moved.X;
    joint.Y += moved.Y;
    pose.Move(bone, joint);
  }
  sinceDown += seconds;
  if (sinceDown >= SecondsAtFirst) rate = RateLater;
}

// ---- Signs of emotion

std::string_view EmotionAnimator::TypeToBoneName(EmotionTypes type) {
  switch (type) {
    case EmotionTypes::Sigh: return "emotion_lower";
    case EmotionTypes::Sparkle:
    case EmotionTypes::Inspiration: return "emotion_top_right";
    default: return "emotion_top_left";
  }
}

void EmotionAnimator::SetEmotion(EmotionTypes type) {
  // Spares loading the icon only to show nothing. If a load is running, None still goes on, to
  // take its place.
  if (type == EmotionTypes::None && !icon && !showing.IsRunning()) return;
  showing.Run([&] { return Show(type); }).Forget();
}

Task<> EmotionAnimator::Show(EmotionTypes type) {
  auto* figure = Owner().Get<FigureController>();
  // Loaded at the first emotion and then reused. After a failed load icon stays null, so the next
  // emotion tries again.
  if (!icon) {
    auto file = co_await LoadFigure(AcquireEmotionVfxTemplateKey());
    if (!file) co_return;
    icon = &MeshView::Make(Owner()).Add<MecanimController>(std::move(file));
  }
  auto bone = TypeToBoneName(type);
  // Hung anew each time, because the bone depends on the type.
  if (!figure->Carry(icon->Owner(), bone)) {
    Log::Warning("Bone " + std::string(bone) + " not found in skeleton.");
    co_return;
  }
  icon->SetTrigger(name_of(type));
}
