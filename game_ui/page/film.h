#pragma once

#include <string>

#include "base/container.h"
#include "base/fields.h"
#include "base/signal.h"
#include "base/task.h"

class IAudioManager;
class IBackgroundManager;
class IBgmService;
class IGameNavigator;

/// A film over the whole screen, which the player may skip. A part of the controllers of pages that show one:
/// `FilmScreen Film;` in their `FIELDS`, and `FilmSkip {}` in their templates.
class FilmScreen {
 public:
  struct State {
    bool IsPlaying = false;
    FIELDS(IsPlaying)
  };
  Property<State> View;
  ACTIONS(AskToSkip)

  /// Ends with the film, or when the player has had enough of it. False when there is nothing to see.
  Task<bool> Play(std::string address);
  /// The film waits for the answer.
  Task<> AskToSkip();
  /// Ends it at once.
  void Stop() { over.Complete(); }

 private:
  IAudioManager& audio = Given();
  IBackgroundManager& background = Given();
  IBgmService& music = Given();
  IGameNavigator& navigator = Given();
  OneShot<> over;
};
