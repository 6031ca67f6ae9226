#include "game_ui/page/film.h"

#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/bgm_service.h"

namespace {

Task<> Skipped(OneShot<> skipped) { co_await skipped; }
Task<> End(Video film) { (void)co_await film.Ended(); }

}  // namespace

Task<bool> FilmScreen::Play(std::string address) {
  if (address.empty()) co_return false;
  skipped = OneShot<>();
  co_await WhenAll(audio.PlayBgm(music.GetBgmArgs(BgmTypes::CutePop)), background.TransitionToVideo(address, false));
  struct Playing {
    Property<State>& view;
    ~Playing() { view = State{}; }
  } playing{View};
  View = State{.IsPlaying = true};
  std::vector<Task<>> either;
  either.push_back(End(background.ShownVideo()));
  either.push_back(Skipped(skipped));
  co_await WhenAny(std::move(either));
  background.ShownVideo().Stop();
  skipped.Complete();
  co_return true;
}

Task<> FilmScreen::AskToSkip() {
  auto film = background.ShownVideo();
  film.Pause();
  audio.PauseBgm();
  CompositeDisposable atEnd;  // also for players who leave without an answer
  atEnd += Disposable::Create([&audio = audio] { audio.ResumeBgm(); });
  bool isEnough = co_await Ask(navigator, "<size=36>スキップしますか？");
  if (isEnough) skipped.Complete();
  else film.Play();
}
