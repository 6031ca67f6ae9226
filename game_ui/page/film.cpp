/*
 * Plays a film and waits for whichever comes first: its end, a failed loading, a skip or the
 * player's leaving. `Show` runs beside `Play`, and each of these completes `over`, whose value
 * `Play` returns.
 */
#include "game_ui/page/film.h"

#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "base/at_end.h"
#include "base/loop.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/bgm_service.h"

Task<bool> FilmScreen::Play(Task<Address> loading, std::function<void()> begins) {
  over = OneShot<bool>();
  AtEnd leave([this] { View = State{}; });
  View = State{.IsPlaying = true, .IsLoading = true};
  TaskOwner showing;
  showing.Start(Show(std::move(loading), std::move(begins)));
  bool isSeen = co_await over;
  // Still loading means that no film of ours began, so there is none to stop.
  if (!View->IsLoading) background.ShownVideo().Stop();
  co_return isSeen;
}

Task<> FilmScreen::Show(Task<Address> loading, std::function<void()> begins) {
  auto film = co_await std::move(loading);
  // A question asked during loading holds the start back.
  co_await Until([this] { return !isAsking; });
  // A failed loading yields false, an empty address true: nothing to show counts as seen.
  if (!film || film->empty()) co_return over.Complete(film.has_value());
  begins();
  View = State{.IsPlaying = true};
  audio.PlayBgm(music.GetBgmArgs(BgmTypes::CutePop)).Forget();
  co_await background.TransitionToVideo(*film, false);
  (void)co_await background.ShownVideo().Ended();
  over.Complete(true);
}

Task<> FilmScreen::AskToSkip() {
  auto film = background.ShownVideo();
  isAsking = true;
  film.Pause();
  audio.PauseBgm();
  AtEnd goOn([this] {  // also for players who leave without an answer
    isAsking = false;
    audio.ResumeBgm();
  });
  bool isEnough = co_await Ask(navigator, "<size=36>スキップしますか？");
  if (isEnough) over.Complete(true);
  else film.Play();
}
