/*
 * Derives a skill's animation names from its motion name.
 */
#include "battle/stage/skill_data.h"

#include <algorithm>
#include <cctype>

void SkillData::SetMotion(const std::string& name) {
  constexpr std::string_view Plain = "Default";
  bool isPlain = name == Plain;
  // An empty name leaves the trigger empty, and SkillMotion::Start then plays the effect without a
  // clip.
  MotionName = name.empty() ? "" : isPlain || name == "default" ? "SequenceIn" : name + "SequenceIn";
  MotionFlowName = name.empty() || isPlain ? "SequenceFlow" : name + "SequenceFlow";
  BoneTag = name;
  std::ranges::transform(BoneTag, BoneTag.begin(), [](unsigned char letter) { return std::tolower(letter); });
}
