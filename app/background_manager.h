#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/container.h"
#include "base/motion/tween.h"
#include "engine/element.h"
#include "engine/picture.h"
#include "engine/video.h"

enum class BackgroundTypes {
  None,
  BuiltIn,
  Texture,
  Color,
  Video,
  Spine,
  AdventureSpine,
  ExtraSkillSpine,
  DirectTexture,
  FunctionalImage,
};
enum class BuiltInBackgroundTypes {
  EmptyWhite,
  Lobby,
  Sea,
  Portal,
  StartCaution,
  Actuator,
  Simulation,
  Vip,
  Maze,
  MazeTower,
  Spot,
  CharacterDetail,
  Circle,
  CircleTop,
  CharacterProfileR,
  CharacterProfileSr,
  CharacterProfileSsr,
  Cyber,
  QuestTop,
};
enum class BackgroundFunctionalTypes { None, Memory, Spot, BuiltIn };
/// Where a point lies as seen from its anchor.
enum class SpeechBubbleDirection { LeftTop, LeftBottom, RightTop, RightBottom };
enum class SpineTapPositionTypes { Other, Position1, Position2, Position3 };

/// How a picture moves while it is shown. What is absent stays.
struct ZoomArgs {
  struct Move {
    std::vector<Vec3> Paths;
    double Duration = 0;
    ::Ease Ease{};
  };
  struct Scale {
    double To = 1;
    double Duration = 0;
    ::Ease Ease{};
  };
  std::optional<Move> MoveArgs;
  std::optional<Scale> ScaleArgs;
  std::optional<double> ShakeStrength;

  bool HasDuration() const { return (MoveArgs && MoveArgs->Duration > 0) || (ScaleArgs && ScaleArgs->Duration > 0); }
};

/// One requested background, to be shown again later. Only `Type` and what belongs to it counts.
struct BackgroundManagerArgs {
  BackgroundTypes Type{};
  BuiltInBackgroundTypes BuiltInType{};
  std::string Key;
  BackgroundFunctionalTypes FunctionalType{};
  std::optional<Color> Tint;  // of a texture; the colour itself of a plain one
  double Duration = 0.2;
  ::Ease Ease{};
  std::optional<ZoomArgs> Zoom;
  double Aside = 0;     // how far right of the screen's middle the page leaves it free; a picture goes there as it can
  bool Loop = true;     // of a video
  std::string Trigger;  // of a figure; its entrance without one
  bool WaitForLoop = false;
  double AnimationSpeed = 1;
  std::function<void()> OnEndAction;
};

/// A figure or an arranged picture that stands on the stage.
class IStageActor {
 public:
  virtual ~IStageActor() = default;
  virtual Element Root() const = 0;
  /// The key of the picture in front of which it stands, if there is one.
  virtual std::string Scenery() const { return ""; }
  virtual void Play(const std::string& trigger, double speed, std::function<void()> onEnd) = 0;
  virtual bool IsLooping() const = 0;
  /// Points by group and bone, on the canvas; none when the figure lacks them.
  virtual std::optional<Vec2> Point(std::string_view group, std::string_view bone = "") const = 0;
  struct Locator {
    std::int64_t Id{};
    Vec2 Position, ControlPosition;
  };
  virtual std::vector<Locator> Locators() const { return {}; }
};

/// Lends the actors. An actor that is dropped goes back.
class IStageActors {
 public:
  virtual ~IStageActors() = default;
  /// None when there is no such figure, not even a stand-in for it.
  virtual Task<std::shared_ptr<IStageActor>> Request(const BackgroundManagerArgs& args, Element parent) = 0;
  /// See `ISpineAssetProvider::AwaitLost`.
  virtual Task<bool> AwaitLost(const BackgroundManagerArgs& args) = 0;
};

/// The stage behind every screen. Each request takes the place of the one before it, which then ends quietly.
class IBackgroundManager {
 public:
  virtual ~IBackgroundManager() = default;

  /// Ends when the old picture has faded out below the new one.
  virtual Task<> TransitionTo(BackgroundManagerArgs args) = 0;
  /// The last request.
  virtual const BackgroundManagerArgs& Args() const = 0;
  /// The video that is shown, if it is one.
  virtual Video ShownVideo() const = 0;

  virtual void Blur(double duration) = 0;
  virtual Task<> Zoom(ZoomArgs zoom) = 0;
  virtual void SetActive(bool active) = 0;

  /// Places on the canvas that the shown actor offers.
  virtual std::vector<std::pair<Vec2, SpeechBubbleDirection>> SpeechBubblePoints() const = 0;
  virtual std::vector<IStageActor::Locator> LocatorPoints() const = 0;
  virtual std::optional<SpineTapPositionTypes> SpineTapPosition(Vec2 pointer) const = 0;
  virtual std::map<SpineTapPositionTypes, std::pair<Vec2, double>> SpineTapBoneScreenPositions() const = 0;

  Task<> TransitionTo(BuiltInBackgroundTypes type, double duration = 0.2, std::optional<ZoomArgs> zoom = {}) {
    return TransitionTo(
        {.Type = BackgroundTypes::BuiltIn, .BuiltInType = type, .Duration = duration, .Zoom = std::move(zoom)});
  }
  Task<> TransitionTo(std::string key, double duration = 0.2, std::optional<ZoomArgs> zoom = {}) {
    return TransitionTo(
        {.Type = BackgroundTypes::Texture, .Key = std::move(key), .Duration = duration, .Zoom = std::move(zoom)});
  }
  Task<> TransitionToEmpty(Color color, double duration = 0.2) {
    return TransitionTo({.Type = BackgroundTypes::Color, .Tint = color, .Duration = duration});
  }
  Task<> TransitionToVideo(std::string address, bool loop = true, double duration = 0.2) {
    return TransitionTo(
        {.Type = BackgroundTypes::Video, .Key = std::move(address), .Duration = duration, .Loop = loop});
  }
  Task<> TransitionToDirectAssetTexture(std::string key, double duration = 0.2) {
    return TransitionTo({.Type = BackgroundTypes::DirectTexture, .Key = std::move(key), .Duration = duration});
  }
};

SpeechBubbleDirection GetDirectionFrom(Vec2 from, Vec2 to);

/// Loads the picture of a background that will be asked for soon.
Task<> Prepare(BackgroundManagerArgs args);

/// One of the two layers of the stage.
class BackgroundPanel : public Component {
 public:
  Element color, holder;
  Picture image;
  Video video;
  FIELDS(color, holder, image, video)

  std::shared_ptr<IStageActor> Actor;
  BackgroundManagerArgs Shown;

  /// Fills it and ends when there is something to see. False when it cannot be shown.
  Task<bool> Fill(BackgroundManagerArgs args, IStageActors& actors, StopToken stop);
  void Clear();
  void Apply(const ZoomArgs& zoom);
  Task<> Run(ZoomArgs zoom, StopToken stop);
  void SetBlur(double amount);

 private:
  TweenSlot scaling, travelling;
};

class BackgroundManager : public Component, public IBackgroundManager {
 public:
  using Exposes = Interfaces<IBackgroundManager>;
  using IBackgroundManager::TransitionTo;

  std::vector<BackgroundPanel*> panel;
  FIELDS(panel)
  Use<IStageActors> actors;

  Task<> TransitionTo(BackgroundManagerArgs args) override;
  const BackgroundManagerArgs& Args() const override { return args; }
  Video ShownVideo() const override { return Foreground().video; }
  void Blur(double duration) override;
  Task<> Zoom(ZoomArgs zoom) override { return Foreground().Run(std::move(zoom), {}); }
  void SetActive(bool active) override;
  std::vector<std::pair<Vec2, SpeechBubbleDirection>> SpeechBubblePoints() const override;
  std::vector<IStageActor::Locator> LocatorPoints() const override;
  std::optional<SpineTapPositionTypes> SpineTapPosition(Vec2 pointer) const override;
  std::map<SpineTapPositionTypes, std::pair<Vec2, double>> SpineTapBoneScreenPositions() const override;

  void OnShown() override;
  void OnHidden() override;

 private:
  BackgroundPanel& Foreground() const { return *panel[shown]; }
  BackgroundPanel& Incoming() const { return *panel[1 - shown]; }
  bool IsShownAlready(const BackgroundManagerArgs& next) const;
  Task<bool> Show(BackgroundManagerArgs next, StopToken stop);
  Task<> ShowLate(BackgroundManagerArgs next, StopToken stop);

  BackgroundManagerArgs args;
  StopSource transition;
  Latest late;
  TweenSlot blur, fade;
  std::size_t shown = 0;
};
