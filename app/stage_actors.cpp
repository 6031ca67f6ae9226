/*
 * Makes the actors that stand on a stage: animated figures, or a still picture with marked places
 * on it. StageActors::Request chooses by the type of the background and returns either one behind
 * IStageActor, so the stage can play, ask for points and list locators without knowing which it
 * has. KindOf decides which types are figures, for Request and AwaitLost alike.
 */
#include "app/stage_actors.h"

#include <algorithm>

#include "assets/figures/functional_background.h"
#include "assets/keys.h"
#include "base/log.h"

namespace {

class Student : public IStageActor {
 public:
  // The member is read through `this->`, because the parameter of the same name has already been
  // moved from. This works only while `figure` is declared before `body`, as members are set up in
  // the order of their declaration.
  explicit Student(SpineMecanimPtr figure) : figure(std::move(figure)), body(*this->figure->MecanimController) {}
  ~Student() override { listening.Dispose(); }

  Element Root() const override { return figure->Instance; }
  std::string Scenery() const override { return body.File()->Scenery; }

  void Play(const std::string& trigger, double speed, std::function<void()> onEnd) override {
    // The end of the animation before belongs to the earlier caller: its onEnd is dropped without
    // being called, also when the new one has none.
    listening.Dispose();
    // Subscribed before the trigger is set, so that an end reported at once is not missed. The
    // subscription outlasts the first end: onEnd runs at each end event until the next Play or the
    // destructor.
    if (onEnd) listening = body.OnEndEvent.Subscribe([onEnd](const std::string&) { onEnd(); });
    auto entrance = MecanimController::TriggerToTriggerName(MecanimController::Triggers::EntryAnimation);
    body.SetTrigger(trigger.empty() ? entrance : trigger, speed);
  }
  bool IsLooping() const override { return body.CurrentStateLoops(); }
  std::optional<Vec2> Point(std::string_view group, std::string_view bone) const override {
    return body.GetBoneFollowersPosition(group, bone);
  }

 private:
  SpineMecanimPtr figure;
  MecanimController& body;
  Disposable listening;
};

/// A picture that covers the stage, and the places on it.
class Place : public IStageActor {
 public:
  Place(FunctionalBackground background, const Element& stage)
      : background(std::move(background)), stage(stage), middle(MeshView::Make(stage)) {}
  ~Place() override { middle.Destroy(); }

  Element Root() const override { return middle; }
  std::string Scenery() const override { return background.Picture; }
  // A picture has no animation, so onEnd is never called; IsLooping answers true, which tells the
  // caller not to expect an end.
  void Play(const std::string&, double, std::function<void()>) override {}
  bool IsLooping() const override { return true; }
  std::optional<Vec2> Point(std::string_view, std::string_view) const override { return std::nullopt; }

  std::vector<Locator> Locators() const override {
    constexpr Vec2 Picture{1920, 1080};
    // The larger ratio makes the picture cover the stage. A stage of 2400 by 1080 has the ratios
    // 1.25 and 1, so 1.25 is taken and a locator at (100, 40) moves to (125, 50). It is worked out
    // at each call, so a changed stage size is followed.
    double scale = std::max(stage.Size().X / Picture.X, stage.Size().Y / Picture.Y);
    std::vector<Locator> locators;
    for (auto& [id, position, control] : background.LocatorPoints) {
      locators.push_back({id, middle.ToCanvas(position * scale), middle.ToCanvas(control * scale)});
    }
    return locators;
  }

 private:
  FunctionalBackground background;
  Element stage;
  MeshView middle;
};

Task<FunctionalBackground> LoadPlace(BackgroundFunctionalTypes type, std::string id) {
  switch (type) {
    case BackgroundFunctionalTypes::Memory:
      return LoadFunctionalBackground(AcquireFunctionalBackgroundMemoryImageKey(id), AcquireMemoryBackgroundKey(id));
    case BackgroundFunctionalTypes::Spot:
      return LoadFunctionalBackground(AcquireFunctionalBackgroundSpotAreaImageKey(id), AcquireSpotAreaThumbnailKey(id));
    case BackgroundFunctionalTypes::BuiltIn:
      return LoadFunctionalBackground(AcquireFunctionalBackgroundBuiltInImageKey(id),
                                      AcquireFunctionalBackgroundAssetKey(id));
    // Thrown by the call itself, as this is no coroutine. Request calls it outside its try block,
    // so the error reaches whoever awaits Request.
    default: throw Error(Error::Kinds::Argument, "unexpected type " + std::to_string(static_cast<int>(type)));
  }
}

std::optional<FigureKinds> KindOf(BackgroundTypes type) {
  switch (type) {
    case BackgroundTypes::Spine: return FigureKinds::Background;
    case BackgroundTypes::AdventureSpine: return FigureKinds::AdventureScene;
    case BackgroundTypes::ExtraSkillSpine: return FigureKinds::BattleExtraSkill;
    default: return std::nullopt;
  }
}

}  // namespace

Task<std::shared_ptr<IStageActor>> StageActors::Request(const BackgroundManagerArgs& args, Element parent) {
  if (args.Type == BackgroundTypes::FunctionalImage) {
    co_return std::make_shared<Place>(co_await LoadPlace(args.FunctionalType, args.Key), parent);
  }
  auto kind = KindOf(args.Type);
  // Null means that there is nothing to show: the type has no figure, or the figure failed to load
  // below.
  if (!kind) co_return nullptr;
  try {
    co_return std::make_shared<Student>(co_await figures.Request(*kind, args.Key, parent, true));
  } catch (const Error& missing) {
    // A figure that cannot be loaded costs the stage its actor but not the screen. Exceptions
    // other than Error pass through.
    Log::Warning(missing.what());
    co_return nullptr;
  }
}

Task<bool> StageActors::AwaitLost(const BackgroundManagerArgs& args) {
  auto kind = KindOf(args.Type);
  // Types without a figure, functional images among them, have nothing to lose and answer at once.
  if (!kind) co_return false;
  co_return co_await figures.AwaitLost(*kind, args.Key, [] { return true; });
}
