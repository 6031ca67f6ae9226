#pragma once

#include <string>
#include <vector>

#include "app/audio_manager.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/motion/animator.h"
#include "base/signal.h"
#include "game_ui/gacha_draw/calling_plan.h"
#include "game_ui/gacha_draw/skippable.h"

class ISpineAssetProvider;

struct CallingView {
  struct Letter {
    int Rarity{};  // as it looks; 0 for none
    FIELDS(Rarity)
  };
  std::string Clip;  // what happens now; none while nothing is drawn
  std::vector<Letter> Letters;
  int Count{};  // of them that are there
  bool HasSpecialBalloon = false, IsCyber = false;
  std::string LumoFace;
  int LumoEmotion{};
  bool CanStart = false;   // one of the buttons
  bool CanAnswer = false;  // the phone
  bool CanGoOn = false;    // a touch leads to the cards
  bool HasSkip = false;
  bool IsOnItsWay = false;  // nothing can be seen yet
  std::string Caller, CallBackground;
  FIELDS(Clip, Letters, Count, HasSpecialBalloon, IsCyber, LumoFace, LumoEmotion, CanStart, CanAnswer, CanGoOn, HasSkip,
         IsOnItsWay, Caller, CallBackground)
};

/// Lumo delivers the letters of a draw, and sometimes somebody calls before. A part of a controller.
class CallingStage : ITimelineTarget {
  IAudioManager& audio = Given();
  ISpineAssetProvider& figures = Given();

 public:
  CallingStage();
  Property<CallingView> View;
  /// How loudly the caller speaks; none when she doesn't.
  Signal<const Property<float>*> Speaks;

  /// Decides how the letters come, and ends when they have been delivered. The students are loaded from then on.
  Task<> Play(DrawResult& result);
  /// Nobody waits for the students any more.
  void Clear();

  /// The player has pressed the large button, or one of the numbered ones.
  void Start(int number);
  void Answer() { answered.Complete(); }
  void SkipToCards() { playing.Skip(); }
  ACTIONS(SkipToCards)
  CHANGES(Start, Answer)

 private:
  void Lay(const DrawResult& result);
  void Hide();
  /// In the order in which they will introduce themselves.
  Task<> LoadStudents(std::vector<DrawnStudent> drawn);
  Task<> Deliver();
  Task<int> AskToStart();
  Task<> WaitForCall(std::string trigger);
  Task<> Talk();
  void Go(std::string_view trigger);

  void Write(const std::string&, const Value&) override {}
  void Cue(const std::string& name, const Value& argument) override;

  CallingPlan plan;
  Animator clips;
  CompositeDisposable listening;
  Skippable playing;
  Latest loading;
  OneShot<int> started;
  OneShot<> answered;
};
