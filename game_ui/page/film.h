#pragma once

#include <expected>
#include <functional>
#include <string>

#include "base/container.h"
#include "base/fields.h"
#include "base/signal.h"
#include "base/task.h"

class IAudioManager;
class IBackgroundManager;
class IBgmService;
class IGameNavigator;

/// A film over the whole screen, which the player may skip, also while it is still on its way. A part of the
/// controllers of pages that show one: `FilmScreen Film;` in their `FIELDS`, and `FilmSkip {}` in their templates.
class FilmScreen {
 public:
  struct State {
    bool IsPlaying = false, IsLoading = false;
    FIELDS(IsPlaying, IsLoading)
  };
  Property<State> View;
  ACTIONS(AskToSkip)

  /// Ends with the film, or when the player has had enough of it: `Play(films.LoadHomeVideo(id))`. False when it could
  /// not be had, so that it can be offered again. Until it `begins`, the screen stays as it is.
  using Address = std::expected<std::string, std::string>;
  Task<bool> Play(Task<Address> loading, std::function<void()> begins = [] {});
  /// The film waits for the answer.
  Task<> AskToSkip();
  /// The player leaves. What had not begun can be offered again.
  void Stop() { over.Complete(!View->IsLoading); }

 private:
  Task<> Show(Task<Address> loading, std::function<void()> begins);

  IAudioManager& audio = Given();
  IBackgroundManager& background = Given();
  IBgmService& music = Given();
  IGameNavigator& navigator = Given();
  OneShot<bool> over;
  bool isAsking = false;
};
