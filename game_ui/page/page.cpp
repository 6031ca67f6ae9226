#include "game_ui/page/page.h"

void PageSurroundings::Apply(const PageFrame& frame) {
  if (frame.Header) header->Apply(*frame.Header).Forget();
  if (frame.Music) beginning.push_back(audio->PlayBgm(*frame.Music));
  if (frame.Background) beginning.push_back(background->TransitionTo(*frame.Background));
}

Task<> PageSurroundings::Begun() { return WhenAll(std::exchange(beginning, {})); }
