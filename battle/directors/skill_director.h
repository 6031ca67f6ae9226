#pragma once

#include <vector>

#include "battle/directors/director.h"
#include "battle/stage/skill_motion_overseer.h"

/// Stages a skill from the first step to the last. Each hit of its motion lets the processor show what the server says
/// of one more tick.
class SkillDirector : public Director {
 public:
  Task<> Play(one<PawnsAreTargetedEvent> event, Release release);

 private:
  /// Targets for whom the same pawn takes the hit, or for whom nobody does.
  struct TargetGroup {
    ActorPtr Interceptor;
    Actors Targets;
    Vec3 GuardPoint{};
  };
  using TargetGroups = std::vector<TargetGroup>;

  TargetGroups GroupTargets(const std::vector<one<PawnViewAndInterceptor>>& targets);
  Vec3 FieldPosition(const Actor& actor) const;

  static bool IsIntercepted(const TargetGroups& groups);
  Task<> ShowDefenders(bool arePlayers);
  Task<> TriggerInterceptions(ActorPtr attacker, TargetGroups& groups);
  Task<> RestoreInterceptors(TargetGroups groups);
  Task<> LeapTo(ActorPtr actor, Vec3 position);

  Task<SkillUse> CreateSkillData(ActorPtr actor, one<PawnsAreTargetedEvent> event, one<SkillMasterView> skill,
                                 one<SkillTargetGroupView> group, const TargetGroups& groups);
  Vec3 CalculateTargetPosition(const SkillData& use, const TargetGroups& groups) const;
  Task<> ShowSkillLabel(ActorPtr actor, const SkillData& use);
  void StartVoice(const ActorPtr& actor, const SkillData& use, const std::string& voice);

  static Task<> AwaitLanding(ActorPtr actor);
  Task<> PlaybackSkillMotion(ActorPtr actor, SkillUse use, i32 tick);
  void EndGuarding();

  SkillMotionOverseer& skills = Given();
  FieldOverseer& field = Given();
};
