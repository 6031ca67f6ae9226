#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "game_ui/kit/typewriter.h"
#include "game_ui/scenario/backlog.h"
#include "game_ui/scenario/frames/advance_gate.h"
#include "game_ui/scenario/frames/frame.h"
#include "game_ui/tutorial_guide/guide.h"
#include "ui_framework/controller.h"

class IApiClient;
class IAudioManager;
class IBattles;
class IEpisodeService;
class IGameNavigator;
class ILocalSettingsManager;
class IScenarioService;
class IToastComponent;

struct StoryPlate {
  std::string Name, Affiliation;
  bool IsShown = false;
  FIELDS(Name, Affiliation, IsShown)
};

struct StoryBox {
  bool IsShown = false;
  double Opacity = 0.5;
  int Size = 38;
  FIELDS(IsShown, Opacity, Size)
};

struct StoryChoice {
  struct Selection {
    opt<i64> SelectionId;  // none of what cannot be chosen any more
    std::string Text;
    bool Answered = false;
    FIELDS(SelectionId, Text, Answered)
  };
  i64 FrameId{};  // none while there is nothing to choose
  bool EnableCaution = false;
  std::vector<Selection> Selections;
  FIELDS(FrameId, EnableCaution, Selections)
};

struct StoryMenu {
  bool IsShown = true, IsOpen = false;
  bool EnableAllSkip = false;  // who has read the episode may leave it out
  bool Skip = false, AutoNext = false;
  FIELDS(IsShown, IsOpen, EnableAllSkip, Skip, AutoNext)
};

/// Knows how far a story has been told, what the player has answered, and when it goes on. How it looks and sounds is
/// the view's affair.
class ScenarioController : public Controller<> {
 public:
  ScenarioController();

  // ---- For the view that tells the story
  /// Begins with the first frame of a scene. False when it may not be told, or did not come.
  Task<bool> Refresh(const ScenarioArgs& args);
  /// The next frame, or nothing at the end of the scene.
  Task<std::optional<ScenarioFrameViewModel>> NextFrame();
  /// The frames that follow unless the player answers anything more, to be loaded before their turn.
  std::vector<ScenarioFrameViewModel> Foresee() const;
  /// The first frame of the next scene of the episode, if there is one.
  Task<std::optional<ScenarioFrameViewModel>> ForeseeNextScene() const;
  /// Of the story all is there: the line is free for the battle to which it leads on its map, if it does.
  void LoadNextBattle() const;
  /// It cannot be told any further, so nobody has read all of it.
  void BreakOff() { isBroken = true; }
  /// Goes on with the next scene of the episode. False when there is none.
  Task<bool> RefreshNextScene();
  /// Whether a guide goes on from the end of the story by itself. None does so after a story that broke off.
  Task<bool> LeadsElsewhere();
  /// Marks the episode as read, and goes back to where it was chosen.
  Task<> Leave();

  AdvanceGate Gate;
  /// The frame of the last `NextFrame` begins.
  AdvanceGate::Turn Begin(const ScenarioFrameViewModel& frame);
  void ClearText(const ScenarioFrameViewModel& frame);
  void Speak(const ScenarioFrameViewModel& frame);
  PlayModes Mode() const { return mode; }
  bool CanPlayVoice() const;
  const one<EpisodeMaster>& Episode() const { return episode; }
  const one<SceneMaster>& Scene() const { return scene; }

  /// The player can't wait for all to be in their places.
  Signal<> OnHurry;
  /// A choice that can be made only once is there.
  Signal<> OnCaution;

  // ---- For the template
  Typewriter Line;
  Property<StoryPlate> Plate;
  Property<StoryBox> Box;
  Property<StoryChoice> Choice;
  Property<StoryMenu> Menu;
  Property<bool> IsScreenOnly;  // nothing lies on the picture, unless there is something to choose
  Property<bool> IsHistoryOpen;
  Property<bool> IsLoading;  // something is on its way, for which the player may wait
  PublishedList<HistoryViewModel> History;
  FIELDS(Line, Plate, Box, Choice, Menu, IsScreenOnly, IsHistoryOpen, IsLoading, History)

  void Advance();
  void SwitchMenu();
  void SwitchSkipSetting();
  void ApplyAutoNextSetting();
  void SwitchScreen();
  void SkipAll();
  void OpenHistory();
  void CloseHistory();
  void JumpTo(i64 frame);
  void PlayHistoryVoice(i64 line);
  Task<> PostBranchSelection(opt<i64> selection);
  Task<> OpenSettings();
  ACTIONS(PostBranchSelection, OpenSettings)
  CHANGES(Advance, SwitchMenu, SwitchSkipSetting, ApplyAutoNextSetting, SwitchScreen, SkipAll, OpenHistory,
          CloseHistory, JumpTo, PlayHistoryVoice)

 private:
  Task<bool> Load(one<SceneMaster> next);
  void Reset();
  const ScenarioFrame& FrameOf(i64 id) const { return frames[static_cast<std::size_t>(id - 1)]; }
  i64 FrameAfter(i64 frame) const;
  one<SceneMaster> NextScene() const;

  void Apply(PlayModes next);
  void RefreshSettings();
  void OpenChoice(const ScenarioFrame& frame);
  Task<> Replay(HistoryViewModel line);

  Task<> PostRead();
  GuideUiViewModel GuideUi();
  Task<bool> MoveToAffection();

  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IScenarioService& names = Given();
  ILocalSettingsManager& settings = Given();
  IAudioManager& audio = Given();
  IBattles& battles = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IGuideComponent& guide = Given();
  ITutorialService& tutorials = Given();

  one<SceneMaster> scene;
  one<EpisodeMaster> episode;
  bool isNewStory = false, isTrial = false;
  bool isBroken = false, isPosted = false;
  FunctionFlags disabled{};
  std::vector<ScenarioFrame> frames;
  std::map<i64, i64> answered;  // selections by branch, also of frames that were left again
  Backlog backlog{db};

  i64 current = 0;    // none before the first frame
  opt<i64> previous;  // the frame before it, however it came
  opt<i64> next;      // where the player wants to go; 0 is the end
  bool flipsAtEnd = false;
  AdvanceGate::Turn turn{};
  PlayModes mode{};
  Latest voice;
};
