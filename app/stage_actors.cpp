#include "app/stage_actors.h"

#include "base/log.h"

namespace {

class Student : public IStageActor {
 public:
  explicit Student(SpineMecanimPtr figure) : figure(std::move(figure)), body(*this->figure->MecanimController) {}
  ~Student() override { listening.Dispose(); }

  Element Root() const override { return figure->Instance; }
  std::string Scenery() const override { return body.File()->Scenery; }

  void Play(const std::string& trigger, double speed, std::function<void()> onEnd) override {
    listening.Dispose();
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
  auto kind = KindOf(args.Type);
  if (!kind) co_return nullptr;
  try {
    co_return std::make_shared<Student>(co_await figures.Request(*kind, args.Key, parent, true));
  } catch (const Error& missing) {
    Log::Warning(missing.what());
    co_return nullptr;
  }
}
