/*
 * Turns what a draw has brought into the random choices for its delivery. Generate uses the luck
 * of the result as a row number in the tables of weights and lets ChooseByProbabilities pick from
 * each row. It fills a new plan but also writes Promotion into the students of the result, so it
 * has to run before cards are laid out from them.
 */
#include "game_ui/gacha_draw/calling_plan.h"

#include <algorithm>
#include <numeric>
#include <span>

#include "base/random.h"

namespace {

using enum LuckOutcomeTypes;
using Weights = std::initializer_list<float>;

/// How likely something is, by luck.
constexpr Weights CyberStarts[] = {{0.8f, 0.2f}, {0.6f, 0.4f}, {0.5f, 0.5f}, {0.5f, 0.5f}};
constexpr Weights Balloons[] = {{0.875f, 0.125f}, {0.25f, 0.75f}, {0.5f, 0.5f}, {0.5f, 0.5f}};
constexpr Weights GreatDeliveries[] = {{1}, {0.8f, 0.2f}, {0.6f, 0.4f}, {0.6f, 0.4f}};
// Each weight belongs to the entry of LumosLooks at the same place. Only the last row has a
// seventh, so the Custom face needs HasNewPickUp and then comes with 0.1.
constexpr Weights Looks[] = {{0.76f, 0.06f, 0.06f, 0.06f, 0.03f, 0.03f},
                             {0.5f, 0.12f, 0.12f, 0.12f, 0.07f, 0.07f},
                             {0.5f, 0.12f, 0.12f, 0.12f, 0.07f, 0.07f},
                             {0.5f, 0.08f, 0.08f, 0.08f, 0.08f, 0.08f, 0.1f}};
constexpr std::pair<FaceStates, EmotionTypes> LumosLooks[] = {
    {FaceStates::Normal, EmotionTypes::None},     {FaceStates::Normal, EmotionTypes::Laugh},
    {FaceStates::Normal, EmotionTypes::Surprise}, {FaceStates::Normal, EmotionTypes::Note},
    {FaceStates::Normal, EmotionTypes::Sparkle},  {FaceStates::Normal, EmotionTypes::Heart},
    {FaceStates::Custom, EmotionTypes::None}};

std::optional<Promotion> ChoosePromotion(bool isNew) {
  using enum CharacterRarities;
  static constexpr Promotion Promotions[] = {{}, {Sr, 0}, {Sr, 0}, {R, 1}, {Sr, 1}, {Sr, 1}, {R, 0}};
  // Place 0 means no promotion. A new student poses with 0.36, one known already with 0.12, and
  // her four weights reach no further than {R, 1}.
  int chosen = isNew ? ChooseByProbabilities({0.64f, 0.08f, 0.08f, 0.08f, 0.04f, 0.04f, 0.04f})
                     : ChooseByProbabilities({0.88f, 0.04f, 0.04f, 0.04f});
  return chosen == 0 ? std::nullopt : std::optional(Promotions[chosen]);
}

}  // namespace

int ChooseByProbabilities(std::initializer_list<float> weights) {
  // A random point on the weights laid end to end: for {0.875, 0.09375, 0.03125} and a point at
  // 0.9, the sums 0.875 and 0.96875 give place 1.
  auto target = std::accumulate(weights.begin(), weights.end(), 0.f) * static_cast<float>(Random::Real(0, 1));
  float sum = 0;
  int place = 0;
  for (float weight : weights) {
    sum += weight;
    if (sum > target) return place;
    ++place;
  }
  // Reached when the point falls on the very end of the sum. An empty list gives -1.
  return place - 1;
}

CallingPlan Generate(DrawResult& result) {
  auto luck = static_cast<std::size_t>(result.LuckOutcome());
  auto* caller = result.TryGetPickUpNewSsrCharacter();
  CallingPlan plan;
  if (caller) {
    plan.IntroTriggerType = IntroTriggerTypes(ChooseByProbabilities({0.875f, 0.09375f, 0.03125f}));
    // Thrown only after Intro1. A featured Ssr thus leads to a call about half the time: 0.125
    // from the other two intros and 0.875 × 0.4285, about 0.375, from here.
    plan.FreezeWhenStart =
        plan.IntroTriggerType == IntroTriggerTypes::Intro1 && ChooseByProbabilities({0.5715f, 0.4285f}) == 1;
    if (plan.IntroTriggerType != IntroTriggerTypes::Intro1 || plan.FreezeWhenStart) plan.Caller = *caller;
  }
  plan.CyberStart = ChooseByProbabilities(CyberStarts[luck]) == 1;
  plan.FukidashiType = FukidashiTypes(ChooseByProbabilities(Balloons[luck]));
  if (luck > 0) plan.DeliveryTriggerType = DeliveryTriggerTypes(ChooseByProbabilities(GreatDeliveries[luck]));
  std::tie(plan.LumoFacialType, plan.LumoEmotion) = LumosLooks[ChooseByProbabilities(Looks[luck])];

  i32 place = 0;
  for (auto& student : result.Characters) {
    ++place;
    bool couldBeNothingElse = std::ranges::count(result.SsrOnlyPrizeCounts, place) > 0;
    // The first featured Ssr doesn't pose, even where no call was planned. On a place that could
    // only be an Ssr, a student known already doesn't pose either, but a new one may.
    bool canPose =
        &student != caller && student.Rarity == CharacterRarities::Ssr && (student.IsNew() || !couldBeNothingElse);
    student.Promotion = canPose ? ChoosePromotion(student.IsNew()) : std::nullopt;
    plan.CardRarities.push_back(student.Promotion ? student.Promotion->From : student.Rarity);
  }
  return plan;
}
