/*
 * Drives a figure by animators that run side by side, the first of which answers for the current
 * state. In each frame Animate fires a changed trigger field, lays the skeleton to rest and steps
 * the animators. Their clips come back through Write, which sets bones or fields, and through Cue,
 * which turns event names into signals for the game. Material values are kept in two maps, and
 * each change of them sends the whole look to the view.
 */
#include "assets/figures/mecanim_controller.h"

#include <algorithm>
#include <cctype>

#include "assets/authored_files.h"
#include "base/convert.h"
#include "base/error.h"

namespace {

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  // With `<=` a separator at the end still yields a last empty part: "a.b." gives "a", "b" and "".
  // Empty text gives one empty part, so callers may use front() without asking.
  for (std::size_t from = 0; from <= text.size();) {
    auto to = std::min(text.find(separator, from), text.size());
    parts.emplace_back(text.substr(from, to - from));
    from = to + 1;
  }
  return parts;
}

template <class Values>
auto ValueOr(const Values& values, std::string_view name, typename Values::mapped_type otherwise) {
  auto found = values.find(name);
  return found == values.end() ? otherwise : found->second;
}

}  // namespace

MecanimController::MecanimController(FigureFilePtr given) : FigureController(std::move(given), DefaultBoneFollowerKey) {
  FromValue(File()->Settings["MecanimController"], *this);
  for (auto& plan : File()->Animators) {
    // The pointer to the plan shares ownership of the whole file, so the plan lives as long as its
    // animator.
    auto& animator = animators.emplace_back(std::make_unique<Animator>(
        std::shared_ptr<const AnimatorPlan>(File(), &plan), static_cast<ITimelineTarget&>(*this)));
    gliding += animator->Entered.Subscribe([this](const std::string&) { Glide(); });
  }
}

// ---- Animations

void MecanimController::OnShown() {
  for (auto& animator : animators) animator->Activate();
  FigureController::OnShown();
}

void MecanimController::OnHidden() {
  FigureController::OnHidden();
  for (auto& animator : animators) {
    // Handed over at the last moment, so that a change of the setting while the figure was shown
    // still counts.
    animator->KeepsState = KeepAnimatorStateOnDisable;
    animator->Deactivate();
  }
}

void MecanimController::Animate(double seconds) {
  // Only a change fires; writing the same value again does nothing. The value is noted before it
  // is fired, so one out of range throws once and not in every frame. It fires at the default
  // speed of 1.
  if (trigger != activeTrigger) SetTrigger(activeTrigger = trigger);
  // Triggers are passed on even while the animators are off, but without Rest and Step the last
  // pose stays.
  if (!IsAnimatorEnabled) return;
  Skeleton().Rest();
  for (auto& animator : animators) animator->Step(seconds * AnimatorSpeed);
}

void MecanimController::SetTrigger(std::string_view triggerName, double animatorSpeed) {
  for (auto& animator : animators) animator->SetTrigger(triggerName);
  // One speed serves all animators. A call that names no speed brings it back to 1, unless the
  // override is there.
  if (!AnimatorSpeedOverride) AnimatorSpeed = animatorSpeed;
}

void MecanimController::SetAnimationTrigger(int index, double animatorSpeed) {
  SetTrigger(AnimationIndexToTriggerName(index), animatorSpeed);
}

void MecanimController::SetTriggerIfNotTriggered(Triggers next, double animatorSpeed) {
  if (CurrentState() != TriggerToTriggerName(next)) SetTrigger(next, animatorSpeed);
}

void MecanimController::SetTriggerWithAdditionalActions(FaceStates state, double animatorSpeed) {
  SetTrigger(FaceStateToTriggerName(state), animatorSpeed);
  // Runs over a copy, so an action may change the list, as LinkFace does, without breaking the
  // loop.
  for (auto& action : std::vector(AdditionalActions)) action(state, animatorSpeed);
}

void MecanimController::SetBool(std::string_view name, bool value) {
  for (auto& animator : animators) animator->SetBool(name, value);
}
void MecanimController::ResetBoolValues() {
  for (auto& animator : animators) animator->ResetBools();
}
void MecanimController::ResetValues() {
  for (auto& animator : animators) animator->ResetParameters();
}

std::string MecanimController::CurrentState() { return animators.empty() ? "" : animators.front()->CurrentState(); }
// A figure without animators counts as looping, so nobody waits for an end that cannot come.
bool MecanimController::CurrentStateLoops() { return animators.empty() || animators.front()->CurrentStateLoops(); }

// Leans on the order of the enumeration: both range checks compare positions. Animation_3 becomes
// "Animation_3_In", whereas Animation_3_Loop lies behind Animation_9 and keeps its name. Values
// outside the enumeration throw.
std::string MecanimController::TriggerToTriggerName(Triggers trigger) {
  if (trigger < Triggers::IdlingLoop || trigger > Triggers::Animation_4_Loop) {
    throw Error(Error::Kinds::Argument, "there is no trigger " + std::to_string(static_cast<int>(trigger)));
  }
  if (trigger == Triggers::EntryAnimation) return "Camera_1";
  if (trigger >= Triggers::Animation_1 && trigger <= Triggers::Animation_9) return name_of(trigger) + "_In";
  return name_of(trigger);
}

std::string MecanimController::FaceStateToTriggerName(FaceStates state) {
  if (state < FaceStates::Normal || state > FaceStates::Custom) {
    throw Error(Error::Kinds::Argument, "there is no face " + std::to_string(static_cast<int>(state)));
  }
  return name_of(state);
}

std::string MecanimController::AnimationIndexToTriggerName(int index) {
  return "Animation_" + std::to_string(index) + "_In";
}

std::string_view MecanimController::SkinTypeToSkinName(SkinTypes skin) {
  switch (skin) {
    case SkinTypes::Icon: return "mask_wipe";
    case SkinTypes::Battle: return "mask_battle";
    case SkinTypes::Mask_2: return "mask_chara2";
    case SkinTypes::Mask_3: return "mask_chara3";
    case SkinTypes::Mask_4: return "mask_chara4";
    case SkinTypes::Mask_5: return "mask_chara5";
    // Serves Default and also any value outside the enumeration.
    default: return "mask_chara1";
  }
}

// ---- Material

void MecanimController::ResetMaterial() {
  numbers.clear();
  colors.clear();
  ShowMaterial();
}
void MecanimController::SetMaterialFloatValue(std::string_view keyword, double value) {
  numbers.insert_or_assign(std::string(keyword), value);
  ShowMaterial();
}
void MecanimController::SetMaterialColorValue(std::string_view keyword, Color value) {
  colors.insert_or_assign(std::string(keyword), value);
  ShowMaterial();
}
double MecanimController::GetMaterialFloatValue(std::string_view keyword) const {
  // A value that was never set reads as 0, except erosion, which reads as 1.
  return ValueOr(numbers, keyword, keyword == MaterialErosionPropertyName ? 1 : 0);
}
Color MecanimController::GetMaterialColorValue(std::string_view keyword) const { return ValueOr(colors, keyword, {}); }

Tween MecanimController::DOMaterialFloatValue(std::string keyword, double endValue, double duration) {
  // The keyword is copied into the closure because the tween goes on after this call. Numbers and
  // colours share one tween slot, so starting either stops the other.
  auto write = [this, keyword](double now) { SetMaterialFloatValue(keyword, now); };
  return tween = Tween(ValueOr(numbers, keyword, 0), endValue, duration, write).Of(this);
}
Tween MecanimController::DOMaterialColorValue(std::string keyword, Color endValue, double duration) {
  auto write = [this, keyword](const Color& now) { SetMaterialColorValue(keyword, now); };
  return tween = Tween(ValueOr(colors, keyword, {0, 0, 0, 0}), endValue, duration, write).Of(this);
}

void MecanimController::SetDitherDistance(double value) {
  ditherDistance = value;
  SetMaterialFloatValue(MaterialDitherPropertyName, value);
}

void MecanimController::ShowMaterial() {
  View().SetLook({.Overlay = GetMaterialColorValue(MaterialColorOverlayPropertyName),
                  .OverlayStrength = GetMaterialFloatValue(MaterialOverlayStrenghPropertyName),
                  .Light = GetMaterialColorValue(MaterialLightColorPropertyName),
                  .LightStrength = GetMaterialFloatValue(MaterialLightStrengthPropertyName),
                  .Erosion = GetMaterialFloatValue(MaterialErosionPropertyName)});
}

// ---- What the clips write and tell

void MecanimController::Write(const std::string& path, const Value& value) {
  // The skeleton has the first say. A path it does not take is wrapped as an object with one
  // member and read into the fields: a clip that writes "trigger" changes that field, and the next
  // Animate fires it.
  if (!Skeleton().Write(path, value)) FromValue(Value(Value::Object{{path, value}}), *this);
}

void MecanimController::Cue(const std::string& name, const Value& argument) {
  auto& text = argument.AsText();
  // Takes exactly one digit after the start: "fx_1" matches, "fx_" and "fx_12" do not. Names that
  // match no branch below are dropped silently.
  auto isNumbered = [&](std::string_view start) {
    return name.size() == start.size() + 1 && name.starts_with(start) && std::isdigit(name.back());
  };
  if (name == "FireStartEvent") {
    OnStartEvent(text);
  } else if (name == "FireEndEvent") {
    OnEndEvent(text);
  } else if (name == "SPINE_EVENT_End") {
    OnEndSequenceEvent(text);
  } else if (name == "SPINE_EVENT_PlaybackSkillVfx" || name == "san") {
    OnPlaybackSkillVfxEvent();
  } else if (name == "SPINE_EVENT_PlaybackExtraSkillVfx" || name == "esan") {
    OnPlaybackExtraSkillVfxEvent();
  } else if (name == "SPINE_EVENT_PlaybackVfx" || isNumbered("fx_")) {
    TellEffect(text);
  } else if (name == "SPINE_EVENT_PlaybackAction" || name == "FireBoostEvent" || isNumbered("an_")) {
    TellAction(text);
  }
}

/// "key.bone.bone"
void MecanimController::TellEffect(const std::string& text) {
  // "beam.left.right" gives the key "beam" and the bones "left" and "right"; "beam" alone gives no
  // bones. Without a key nothing is told.
  auto parts = Split(text, '.');
  if (!parts.front().empty()) OnPlaybackVfxEvent({parts.front(), {parts.begin() + 1, parts.end()}});
}

/// "booster_on_key_label" or "jump_in_0.3_2"
void MecanimController::TellAction(const std::string& text) {
  auto parts = Split(text, '_');
  if (parts.size() < 2) return;
  // Filled up with empty parts so that the third and fourth can be read below, even from a text as
  // short as "jump_in".
  parts.resize(std::max<std::size_t>(parts.size(), 4));
  bool begins = parts[1] == "on" || parts[1] == "in", ends = parts[1] == "off" || parts[1] == "out";
  if (!begins && !ends) return;
  ActionData data;
  if (parts[0] == "jump") {
    data.Type = ActionTypes::Jump;
    ReadNumber(parts[2], data.Duration);
    ReadNumber(parts[3], data.Power);
  } else if (parts[0] == "booster") {
    // "booster_on_flame_back" gives the key "flame" and the label "back". An "off" is remembered
    // just like an "on", for AcquireSimulatedBoostEventData to hand out later.
    data = {.Type = ActionTypes::Boost, .VfxAssetKey = parts[2], .BoneLabel = parts[3]};
    lastBoost = data;
  } else {
    return;
  }
  (begins ? OnPlaybackActionInEvent : OnPlaybackActionOutEvent)(data);
}

const MecanimController::ActionData& MecanimController::AcquireSimulatedBoostEventData() {
  if (!lastBoost) {
    lastBoost = {.Type = ActionTypes::Boost, .VfxAssetKey = "booster", .BoneLabel = std::string(GuardBoosterBoneLabel)};
  }
  // The reference leads into lastBoost, so the next booster cue overwrites what the caller sees
  // through it.
  return *lastBoost;
}

void MecanimController::ClearAllListeners() {
  // Fresh signals take the place of the old ones. There is one loop for each type of signal, since
  // a braced list holds pointers of a single type.
  for (auto* event : {&OnStartEvent, &OnEndEvent, &OnEndSequenceEvent}) *event = {};
  for (auto* event : {&OnPlaybackActionInEvent, &OnPlaybackActionOutEvent}) *event = {};
  for (auto* event : {&OnPlaybackSkillVfxEvent, &OnPlaybackExtraSkillVfxEvent}) *event = {};
  OnPlaybackVfxEvent = {};
}
