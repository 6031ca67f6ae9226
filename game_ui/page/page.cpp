#include "game_ui/page/page.h"

void PageSurroundings::Follow(PageController& page, CompositeDisposable& owner) {
  page.Framed.Subscribe(owner, [this](const PageFrame& frame) { Apply(frame); });
}

void PageSurroundings::Apply(const PageFrame& frame) {
  if (frame.Header) header->Apply(*frame.Header).Forget();
  if (frame.Music) beginning.push_back(audio->PlayBgm(*frame.Music));
  if (frame.Background) beginning.push_back(background->TransitionTo(*frame.Background));
}

Task<> PageSurroundings::Begun() { return WhenAll(std::exchange(beginning, {})); }

Task<bool> PageSurroundings::BegunAfter(Task<bool> arrival) {
  bool isReady = co_await std::move(arrival);
  co_await Begun();
  co_return isReady;
}
