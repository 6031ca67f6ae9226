#pragma once

#include <initializer_list>
#include <optional>
#include <vector>

#include "assets/figures/face_animators.h"
#include "game_ui/gacha_draw/draw_result.h"

enum class IntroTriggerTypes { Intro1, Intro2, Freeze };
enum class FukidashiTypes { Normal, Special };
enum class DeliveryTriggerTypes { Delivery1, Delivery5 };

/// How the letters of a draw are delivered. Chance decides, and whoever has been lucky feels it before it can be seen.
struct CallingPlan {
  IntroTriggerTypes IntroTriggerType{};
  bool CyberStart = false;
  bool FreezeWhenStart = false;  // whoever starts the delivery gets a call first
  FukidashiTypes FukidashiType{};
  DeliveryTriggerTypes DeliveryTriggerType{};
  FaceStates LumoFacialType{};
  EmotionTypes LumoEmotion{};
  std::vector<CharacterRarities> CardRarities;  // as the letters look
  std::optional<DrawnStudent> Caller;           // only where she does call
};

/// The place of one of these weights, by chance. They needn't add up to 1.
int ChooseByProbabilities(std::initializer_list<float> weights);

/// Also decides which cards of the result look more common than they are.
CallingPlan Generate(DrawResult& result);
