/*
 * Both helpers build an animation and keep it in a member slot, so that it can be replaced or
 * stopped later.
 */
#include "assets/ui_utilities.h"

#include <cmath>

#include "base/motion/moves.h"

Task<> FillGauge::UpdateValue(std::int64_t current, std::int64_t max, double duration) {
  // 3 of 4 gives 0.75 and the text "75%"; a maximum below 1 gives 0 instead of a division by zero.
  // Values above the maximum aren't cut off.
  auto amount = max < 1 ? 0 : static_cast<float>(current) / static_cast<float>(max);
  auto write = [gauge = Owner(), hasText = !Owner().Get("text").AsText().empty()](double now) {
    gauge.Set("amount", now);
    if (hasText) gauge.Set("text", std::to_string(std::lrint(now * 100)) + "%");  // halves go to the even neighbour
  };
  co_await (moving = Tween(Owner().Get("amount").AsNumber(), amount, duration, write).Ease(Ease::Linear).Of(Owner()));
}

void TextCarousel::Play(std::vector<std::string> texts) {
  Sequence all;
  for (auto& text : texts) {
    all.Append(Reveal(text, Duration, [this](const std::string& now) { Set(now); }, Scramble));
    all.Wait(IntervalBetweenTexts);
  }
  typing = all;
}
