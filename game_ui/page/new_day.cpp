/*
 * Waits for the daily reset, asks the server until it answers, then refreshes the page, and so on
 * for each further day.
 */
#include "game_ui/page/new_day.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "base/loop.h"

void NewDay::Follow(StopToken shown, std::function<void()> refresh) {
  watch.Run([&] { return Watch(std::move(shown), std::move(refresh)); }).Forget();
}

Task<> NewDay::Watch(StopToken shown, std::function<void()> refresh) {
  constexpr double BetweenLooks = 1, BetweenQuestions = 60;
  while (true) {
    // Read once per round: asked again after the reset, it would already name the following one.
    auto end = time.NextDailyResetTime();
    while (time.Now() < end) co_await Delay(BetweenLooks, shown);
    // What the day has brought comes with the first answer.
    while (!co_await api.Meanwhile(PostApiInboxesCheck)) co_await Delay(BetweenQuestions, shown);
    refresh();
  }
}
