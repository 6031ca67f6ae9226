#pragma once

#include <string>

#include "app/audio_manager.h"
#include "base/container.h"
#include "base/log.h"
#include "base/loop.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/core/constants.h"
#include "battle/core/downloads.h"
#include "battle/directors/event_processor.h"
#include "battle/hud/hud_overseer.h"
#include "battle/stage/actor_overseer.h"
#include "battle/stage/camera_overseer.h"
#include "battle/stage/cockpit_overseer.h"
#include "battle/stage/combat_text_overseer.h"
#include "battle/stage/visual_effects_overseer.h"

/// Those who show the battle's events, with what they all do.
class Director : public Kept {
 protected:
  using Release = EventProcessor::Release;
  using Voices = CharacterBattleVoiceTypes;

  BattleDataStorageModel& model = Given();
  EventProcessor& processor = Given();
  IAudioManager& audio = Given();
  Stage& stage = Given();
  ActorOverseer& actors = Given();
  CameraOverseer& camera = Given();
  CockpitOverseer& cockpits = Given();
  CombatTextOverseer& texts = Given();
  VisualEffectsOverseer& effects = Given();
  Downloads& downloads = Given();
  HudOverseer& hud = Given();

  // ---- Voices. Nobody waits for them.
  void Say(const ActorPtr& actor, Voices voice) { processor.Accompany(Speak(actor, name_of(voice))); }
  /// Ends with the voice.
  Task<> Speak(ActorPtr actor, std::string voice);
  /// Unless she is speaking already.
  void SayIfSilent(const ActorPtr& actor, Voices voice) {
    if (!actor->VoiceIsPlaying) Say(actor, voice);
  }

  // ---- Where and how large things are shown at somebody
  Vec3 DamagePoint(const Actor& actor) const;
  /// Texts grow with the distance from which they are seen.
  bool IsSeenFromAfar(const Actor& actor) const { return actor.LargeScaleMecanim || *model.EnabledStaticCamera; }
  int TextSize(const Actor& actor) const { return IsSeenFromAfar(actor) ? 36 : 24; }

  // ---- Condition
  void UpdateStatus(Actor& actor, const one<StatusView>& status);
  Task<> UpdateTeamHealthGauge();
  static int PointsOf(const SkillMasterView& skill) { return skill.Type == SkillTypes::Extra ? 0 : skill.ResourceCost; }

  /// Looks at somebody, and ends when the camera is there.
  Task<> FocusOn(const Actor& actor);

  /// Shows an effect on the actor's figure until it ends or is taken away; once for each key.
  Task<VfxHandler*> AttachVfx(ActorPtr actor, std::string_view key, std::string_view boneGroup = "");
  static void DetachVfx(Actor& actor, std::string_view key);
  /// Shows a title, if there is one, and ends when it is over.
  static Task<> ShowToItsEnd(VfxHandler* title);
};
