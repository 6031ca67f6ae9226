#include "game_ui/page/film.h"

#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/bgm_service.h"

namespace {

Task<> Follow(Video film, OneShot<> over) {
  (void)co_await film.Ended();
  over.Complete();
}

}  // namespace

Task<bool> FilmScreen::Play(std::string address) {
  if (address.empty()) co_return false;
  over = OneShot<>();
  co_await WhenAll(audio.PlayBgm(music.GetBgmArgs(BgmTypes::CutePop)), background.TransitionToVideo(address, false));
  struct Playing {
    Property<State>& view;
    ~Playing() { view = State{}; }
  } playing{View};
  View = State{.IsPlaying = true};
  TaskOwner following;
  following.Start(Follow(background.ShownVideo(), over));
  co_await over;
  background.ShownVideo().Stop();
  co_return true;
}

Task<> FilmScreen::AskToSkip() {
  auto film = background.ShownVideo();
  film.Pause();
  audio.PauseBgm();
  CompositeDisposable atEnd;  // also for players who leave without an answer
  atEnd += Disposable::Create([&audio = audio] { audio.ResumeBgm(); });
  bool isEnough = co_await Ask(navigator, "<size=36>スキップしますか？");
  if (isEnough) over.Complete();
  else film.Play();
}
