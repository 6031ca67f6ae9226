/*
 * Loads figures through the asset provider from JSON skeletons and checks their animation, faces,
 * eyes, signs, pooling and use on the stage. A shared test figure has one texture region per face
 * part, so the place of a drawn picture in the texture tells which part is visible. Controllers
 * play clips and raise events at cues, and the other animators change the pictures or bones of the
 * same skeleton. Releasing a figure puts its element back into a pool, from which a later request
 * may get it again. Global state such as the random source is set and restored by the fixture.
 */
#include <QGuiApplication>
#include <QMouseEvent>
#include <QWindow>

#include "app/stage_actors.h"
#include "base/random.h"
#include "tests/assets/served_files.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Idles, waves when she is asked to, and has eyes and a mouth for two faces.
constexpr auto Aoi = R"({
  "bones": [{"name": "root"}, {"name": "head", "parent": "root", "y": 100},
            {"name": "emotion_top_left", "parent": "head", "x": -20, "y": 30}],
  "regions": {"eye_normal_opened": [0, 0, 1, 1, 0, 0], "eye_normal_halfed": [1, 0, 1, 1, 0, 0],
              "eye_normal_closed": [2, 0, 1, 1, 0, 0], "eye_sad_opened": [3, 0, 1, 1, 0, 0],
              "mouth_normal_closed": [0, 1, 1, 1, 0, 0], "mouth_normal_halfed": [1, 1, 1, 1, 0, 0],
              "mouth_normal_opened": [2, 1, 1, 1, 0, 0], "mouth_sad_closed": [3, 1, 1, 1, 0, 0]},
  "slots": [{"name": "eye", "bone": "head", "pictures": ["eye_normal_opened", "eye_normal_halfed", "eye_normal_closed",
                                                         "eye_sad_opened"]},
            {"name": "mouth", "bone": "head", "pictures": ["mouth_normal_closed", "mouth_normal_halfed",
                                                           "mouth_normal_opened", "mouth_sad_closed"]}],
  "animators": {
    "body": {"states": {"IdlingLoop": {}, "Animation_1_In": {}},
             "ways": [{"to": "Animation_1_In", "trigger": "Animation_1_In"},
                      {"from": "Animation_1_In", "to": "IdlingLoop", "atEnd": true}],
             "clips": {"IdlingLoop": {"length": 2, "loops": true, "tracks": {"head.y": [[0, 0], [2, 10]]}},
                       "Animation_1_In": {"length": 1, "tracks": {"head.x": [[0, 50]]},
                                          "cues": [[0.5, "fx_3", "spark.hand.foot"], [1, "FireEndEvent", "waved"]]}}},
    "face": {"states": {"Normal": {}, "Sad": {}}, "ways": [{"to": "Sad", "trigger": "Sad"}]}},
  "followers": [{"key": "default", "bones": ["head", "root"]}, {"key": "damage", "bones": ["root"]}]})";

// The provider is taken from a scope, with the pool of unused instances registered beside it.
struct FiguresTest : ServedFilesTest {
  Scope scope;
  FiguresTest() {
    scope.Single<UnusedInstanceManager>();
    scope.Single<SpineAssetProvider>();
  }
};

/// The pictures that a figure shows, by their place in the texture.
std::vector<std::pair<int, int>> ShownBy(const SpineMecanim& figure) {
  Mesh mesh;
  figure.MecanimController->Skeleton().Draw(mesh);
  std::vector<std::pair<int, int>> shown;
  // Each picture has four corners, and the first one gives its place. In the test figure the eyes
  // are in row 0 and the mouths in row 1, so (3, 0) is eye_sad_opened.
  for (std::size_t i = 0; i < mesh.Corners.size(); i += 4) shown.emplace_back(mesh.Corners[i].U, mesh.Corners[i].V);
  return shown;
}

struct StudentTest : FiguresTest {
  SpineMecanimPtr aoi;
  MecanimController* body{};

  StudentTest() {
    // A constant source makes the pauses between blinks predictable.
    Random::SetSource([] { return 0.0; });
    files["SCS/aoi"] = Aoi;
    aoi = Result(scope.Get<ISpineAssetProvider>().RequestAdventureMecanim("aoi"));
    body = aoi->MecanimController;
  }
  ~StudentTest() override {
    aoi.reset();
    // The source is shared by the whole program, so the tests that follow would otherwise run with
    // this one.
    Random::SetSource({});
  }
};

}  // namespace

TEST_F(StudentTest, ATriggerPlaysItsClipAndReturns) {
  std::vector<std::string> told;
  body->OnPlaybackVfxEvent.Subscribe(listening, [&](const MecanimController::VisualEffectData& effect) {
    // In "spark.hand.foot" the first part is the effect's key and the others are bones, so the
    // last bone is foot.
    told.push_back(effect.VfxAssetKey + " on " + effect.BoneNames.back());
  });
  body->OnEndEvent.Subscribe(listening, [&](const std::string& name) { told.push_back(name); });
  body->SetTrigger(MecanimController::Triggers::Animation_1, 2);
  // At speed 2 this is 0.6 seconds into the clip: past the cue at 0.5, but before the one at 1.
  engine->Pass(0.3);
  EXPECT_EQ(body->CurrentState(), "Animation_1_In");
  EXPECT_EQ(body->GetBoneFollowersLocalPosition("default"), (Vec2{50, 100}));
  EXPECT_THAT(told, ElementsAre("spark on foot"));
  body->AnimatorSpeedOverride = 1;
  // A trigger that does not exist must not bring its speed along. At speed 2 the next 0.3 seconds
  // reach 1.2, beyond the clip's end, and the figure goes back to idling.
  body->SetTrigger("Unknown", 5);
  EXPECT_EQ(body->AnimatorSpeed, 2);
  engine->Pass(0.3);
  EXPECT_THAT(told, ElementsAre("spark on foot", "waved"));
  EXPECT_TRUE(body->CurrentStateLoops());

  aoi->Instance.SetActive(false);
  aoi->Instance.SetActive(true);
  engine->Step(0.5);
  // Switching the figure off and on starts the idle clip afresh. Half a second at speed 2 is 1
  // second into it, where head.y has gone halfway from 0 to 10, on top of the bone's own 100.
  EXPECT_EQ(body->GetBoneFollowersLocalPosition("default"), (Vec2{0, 105}));
}

TEST_F(StudentTest, BonesAreFoundByTheKeyOfTheirGroup) {
  // An unknown key gives the positions of the default group with its two bones, whereas the Try
  // methods find nothing.
  EXPECT_EQ(body->GetBoneFollowersLocalPositions("unknown").size(), 2);
  EXPECT_THAT(body->TryGetBoneFollowers("unknown"), IsEmpty());
  EXPECT_EQ(body->TryGetBoneFollower("damage"), "root");
  // The head is not in the group "damage", so the answer is zero and not the head's own place.
  EXPECT_EQ(body->GetBoneFollowersLocalPosition("damage", "head"), Vec2{});
  EXPECT_EQ(body->GetBoneFollowersPosition("damage"), (Vec2{960, 540}));
}

TEST_F(StudentTest, EyesBlinkAndTheFaceChangesAsAWhole) {
  std::vector<int> seen;
  for (double seconds : {2.5, 0.2, 0.3, 0.2, 0.2}) {
    engine->Pass(seconds);
    seen.push_back(ShownBy(*aoi).front().first);
  }
  // Opened, half, closed, half, opened: each number is the picture's column in the texture.
  EXPECT_THAT(seen, ElementsAre(0, 1, 2, 1, 0));

  body->SetTriggerWithAdditionalActions(FaceStates::Sad);
  engine->Step(0.01);
  // One trigger changes eyes and mouth together, so no frame mixes two faces.
  EXPECT_THAT(ShownBy(*aoi), ElementsAre(std::pair(3, 0), std::pair(3, 1)));
  // Emptied so that the message found below can only come from the next call.
  logged.clear();
  aoi->BlinkAnimator->ApplyBlinkState(BlinkStates::Closed);  // there is no such picture of her
  EXPECT_THAT(logged, Contains(HasSubstr("Attachment of Closed of Sad not found")));
  // Without a picture for this state the animator falls back to the normal face.
  EXPECT_EQ(aoi->BlinkAnimator->facialState, FaceStates::Normal);
}

TEST_F(StudentTest, TheMouthOpensWithTheVoice) {
  Property<float> loudness{1};
  auto& mouth = *aoi->LipSyncAnimator;
  mouth.Apply(&loudness);
  std::vector<int> shown{ShownBy(*aoi).back().first};
  for (float now : {0.0009f, 0.001f, 0.0039f, 0.004f}) {
    loudness = now;
    shown.push_back(ShownBy(*aoi).back().first);
  }
  // The mouth is half open from 0.001 and fully open from 0.004, both limits included. The
  // loudness of 1 that was there before Apply() does not open it: only a change does.
  EXPECT_THAT(shown, ElementsAre(0, 0, 1, 1, 2));
  // Taking the voice away closes the mouth, whatever the loudness was last.
  mouth.Apply(nullptr);
  EXPECT_EQ(ShownBy(*aoi).back().first, 0);
}

TEST_F(FiguresTest, EyesFollowAPointerThatIsHeld) {
  // The mark is 3 to the side and 4 up from the eye, so the eye may move by 5, the length of that
  // line, in any direction.
  files["SCS/ren"] = R"({"bones": [{"name": "head"}, {"name": "eye_left", "parent": "head", "x": 10},
                                   {"name": "eye_left_max", "parent": "head", "x": 13, "y": 4}]})";
  auto ren = Result(scope.Get<ISpineAssetProvider>().RequestAdventureMecanim("ren"));
  auto look = [&] { return ren->MecanimController->Skeleton().Of(1)(0, 0); };
  auto mouse = [](QEvent::Type type, Qt::MouseButton held) {
    // Straight above the eye, which is 10 to the right of the middle at 960. The gaze should
    // therefore move only upwards, by the full 5.
    constexpr QPointF AboveHim(970, 100);
    QMouseEvent event(type, AboveHim, AboveHim, Qt::LeftButton, held, Qt::NoModifier);
    QCoreApplication::sendEvent(QGuiApplication::topLevelWindows().front(), &event);
  };
  mouse(QEvent::MouseButtonPress, Qt::LeftButton);
  // A press this short does not move the eyes yet; the pointer has to be held for longer.
  engine->Pass(0.4);
  EXPECT_EQ(look(), (Vec2{10, 0}));
  engine->Pass(3);
  EXPECT_NEAR(look().Y, 5, 0.01);  // as far as its mark allows
  mouse(QEvent::MouseButtonRelease, Qt::NoButton);
  engine->Pass(1);
  EXPECT_NEAR(look().Y, 0, 0.01);
}

TEST_F(StudentTest, SignsOfEmotionPopUpBesideTheHead) {
  files["Assets/AssetTemplates/EmotionsIconsVfx/EmotionsIconVfx.json"] = R"({"bones": [{"name": "root"}], "animators":
    {"sign": {"states": {"None": {}, "Heart": {}}, "ways": [{"to": "Heart", "trigger": "Heart"}]}}})";
  aoi->EmotionAnimator->SetEmotion(EmotionTypes::Heart);
  engine->Pass(0.1);
  auto sign = aoi->Instance.Children().at(0);
  EXPECT_EQ(sign.Get<MecanimController>()->CurrentState(), "Heart");
  // Compared with the live bone and not with fixed numbers, as idling moves the head and the sign
  // has to go along.
  EXPECT_EQ(sign.Offset(), body->Skeleton().Of(2)(0, 0));
  // This emotion needs a bone that the figure lacks, which is logged and does not throw.
  aoi->EmotionAnimator->SetEmotion(EmotionTypes::Sigh);
  EXPECT_THAT(logged, Contains(HasSubstr("Bone emotion_lower not found")));
}

TEST_F(StudentTest, WhoHoldsAFigureMayOutliveItsScreen) {
  // The element is gone, but the pointers held through the figure are still used. The calls must
  // do no harm, and a position becomes zero.
  aoi->Instance.Destroy();
  engine->Pass(0.1);
  body->SetTrigger("Sad");
  aoi->LipSyncAnimator->Apply(nullptr);
  EXPECT_EQ(body->GetBoneFollowersPosition("damage"), Vec2{});
}

TEST_F(FiguresTest, ActionsAreReadFromTheirText) {
  files["SBM/cues"] = R"({"bones": [{"name": "root"}], "animators": {"body": {"states": {"IdlingLoop": {}}, "clips": {
    "IdlingLoop": {"loops": true, "cues": [
      [0.1, "an_0", "booster_on"], [0.2, "FireBoostEvent", "booster_out_flame_guarding"], [0.3, "an_1", "jump_in_0.3"],
      [0.4, "an_9", "jump_off_x_2"], [0.5, "an_2", "swim_in"], [0.6, "an_3", "jump"], [0.7, "an_4", "jump_up"]]}}}}})";
  auto figure = Result(scope.Get<ISpineAssetProvider>().RequestBattleMecanim("cues"));
  std::vector<std::string> told;
  // Declared after the list it writes to, so the subscriptions end before the list is destroyed.
  CompositeDisposable listening;
  auto listen = [&](auto& event, std::string way) {
    event.Subscribe(listening, [&told, way](const MecanimController::ActionData& action) {
      // A jump is written as its duration and the first digit of its power, any other action as
      // its key and bone label.
      bool jumps = action.Type == MecanimController::ActionTypes::Jump;
      told.push_back(way + (jumps
                                ? std::to_string(action.Duration).substr(0, 3) + "s " + std::to_string(action.Power)[0]
                                : action.VfxAssetKey + "/" + action.BoneLabel));
    });
  };
  listen(figure->MecanimController->OnPlaybackActionInEvent, "in ");
  listen(figure->MecanimController->OnPlaybackActionOutEvent, "out ");
  engine->Pass(0.69);
  // "jump_in_0.3" gives no power and gets 1. In "jump_off_x_2" the x is no number, so the duration
  // stays at 0.5 while the power is 2.
  EXPECT_THAT(told, ElementsAre("in /", "out flame/guarding", "in 0.3s 1", "out 0.5s 2"));
  // Raises the in event with the key and label of the boost read from the cues.
  figure->MecanimController->TrySimulateBoostEvent();
  EXPECT_EQ(told.back(), "in flame/guarding");
}

TEST_F(FiguresTest, MissingStudentsArePlayedByOthersUntilTheyCome) {
  auto& provider = scope.Get<ISpineAssetProvider>();
  files["Assets/Local/Dummies/CharacterStand/Dummy"] = Aoi;
  // This text cannot be parsed, which counts as a figure that has not come yet: the dummy is
  // shown, but under the key that was asked for.
  files["SCS/late"] = R"({"bones": [)";
  auto late = Result(provider.RequestAdventureMecanim("late"));
  EXPECT_EQ(late->Key, "SCS/late");
  EXPECT_THAT(logged, ElementsAre(HasSubstr("\"SCS/late\" cannot be shown")));
  auto standIn = late->Instance;
  late.reset();
  files["SCS/late"] = Aoi;
  late = Result(provider.RequestAdventureMecanim("late"));
  EXPECT_NE(late->Instance, standIn);
  EXPECT_EQ(Result(provider.RequestAdventureMecanim("other"))->Instance, standIn);

  // The kinds of figure differ when there is nothing to show: battle figures give null, those seen
  // from the back throw.
  EXPECT_EQ(Result(provider.RequestBattleMecanim("late")), nullptr);
  EXPECT_THROW(Result(provider.RequestAdventureBackMecanim("late")), Error);
}

TEST_F(FiguresTest, AFaceOnAPanelLoopsByTheNameOfItsClipAndKeepsItsOpacity) {
  files["SBCV/aoi"] = R"({"bones": [{"name": "root"}],
    "settings": {"SkeletonController": {"alpha": 0.5, "synchronizeAlpha": true}},
    "animators": {"body": {"states": {"IdlingLoop": {}},
                           "clips": {"IdlingLoop": {"length": 1, "tracks": {"root.y": [[0, 0], [1, 10]]}}}}}})";
  auto face = Result(scope.Get<ISpineAssetProvider>().RequestCockpitSkeleton("aoi"));
  face->SkeletonController->SetAlpha(1);
  engine->Pass(2.5);
  // The clip does not say that it loops; its name does. After 2.5 seconds it is halfway through
  // its third round, at a height of 5. Without looping it would have stopped at 10.
  EXPECT_NEAR(face->SkeletonController->Skeleton().Moved().front().Y, 5, 0.5);
  EXPECT_EQ(face->SkeletonController->SkeletonAlpha(), 0.5);
}

TEST_F(StudentTest, AReturnedFigureIsAsNew) {
  // Everything a user of the figure can change is changed here, then the figure is released and
  // requested again. It has to be the same element, so body still points to its controller.
  auto instance = aoi->Instance;
  int heard = 0;
  body->OnEndEvent.Subscribe(listening, [&](const std::string&) { ++heard; });
  body->SetTriggerWithAdditionalActions(FaceStates::Sad);
  body->SetSkeletonAlpha(0.2);
  body->SetMaterialFloatValue(MecanimController::MaterialOverlayStrenghPropertyName, 1);
  body->IsAnimatorEnabled = false;
  engine->Step(0.1);
  instance.SetOffset({5, 5});
  aoi.reset();
  EXPECT_FALSE(instance.IsActive());
  aoi = Result(scope.Get<ISpineAssetProvider>().RequestAdventureMecanim("aoi"));
  EXPECT_EQ(aoi->Instance, instance);
  EXPECT_EQ(instance.Offset(), Vec2{});
  EXPECT_EQ(body->SkeletonAlpha(), 1);
  EXPECT_EQ(body->GetMaterialFloatValue(MecanimController::MaterialOverlayStrenghPropertyName), 0);
  EXPECT_THAT(ShownBy(*aoi), ElementsAre(std::pair(0, 0), std::pair(0, 1)));
  body->SetAnimationTrigger(1);
  engine->Pass(1.2);
  // The earlier listener is still subscribed through listening, so the release itself must have
  // cut it off: the clip's end cue at 1 second is not heard.
  EXPECT_EQ(heard, 0);
}

TEST_F(FiguresTest, ThePoolDropsTheOldestThirdWhenItIsFull) {
  UnusedInstanceManager pool;
  pool.SetCacheSize(10);
  std::vector<Element> all;
  // The eleventh record goes beyond the limit of 10, and a third of that, the three oldest at 0, 1
  // and 2, is destroyed. The next request gets the oldest survivor, 3.
  for (int i = 0; i < 11; ++i) {
    all.push_back(MeshView::Make(engine->Canvas()));
    pool.Record("key", all.back());
  }
  EXPECT_FALSE(all[2]);
  EXPECT_TRUE(all[3]);
  EXPECT_EQ(pool.TryRequest("key", engine->Canvas(), true), all[3]);
  // This element is already in the pool. A second record is refused with a message, as the same
  // element could otherwise be handed out twice.
  pool.Record("key", all[4]);
  EXPECT_THAT(logged, ElementsAre(HasSubstr("already exists")));
  EXPECT_FALSE(pool.TryRequest("other", engine->Canvas(), true));
}

TEST_F(FiguresTest, StudentsStandOnTheStage) {
  files["SBC/aoi"] = Aoi;
  StageActors actors(scope.Get<ISpineAssetProvider>());
  auto actor = Result(actors.Request({.Type = BackgroundTypes::Spine, .Key = "aoi"}, engine->Canvas()));
  actor->Play("Animation_1_In", 1, {});
  engine->Pass(0.5);
  // The clip lasts 1 second, so halfway through it the figure is not idling yet.
  EXPECT_FALSE(actor->IsLooping());
  EXPECT_EQ(actor->Point("damage"), (Vec2{960, 540}));
  EXPECT_EQ(Result(actors.Request({.Type = BackgroundTypes::Spine, .Key = "nobody"}, engine->Canvas())), nullptr);
}

TEST_F(FiguresTest, MapsTellWhereTheirPinsStand) {
  // The id is 2^53 + 1, which a double cannot hold: read as one, it would end in 992.
  files["FBSA/7"] = R"({"Picture": "TAB/1", "LocatorPoints": [
    {"Id": 9007199254740993, "LocalPosition": [100, -40], "LocalControlPosition": [100, 80]}]})";
  StageActors actors(scope.Get<ISpineAssetProvider>());
  auto request = [&](BackgroundFunctionalTypes type) {
    return Result(actors.Request({.Type = BackgroundTypes::FunctionalImage, .Key = "7", .FunctionalType = type},
                                 engine->Canvas()));
  };
  auto map = request(BackgroundFunctionalTypes::Spot);
  EXPECT_EQ(map->Scenery(), "TAB/1");
  engine->Resize(960, 540);
  ASSERT_EQ(map->Locators().size(), 1);
  EXPECT_EQ(map->Locators()[0].Id, 9007199254740993);
  // Pins are given from the middle of the canvas: 960 + 100 and 540 - 40. The canvas keeps its own
  // units, so the smaller window changes nothing.
  EXPECT_EQ(map->Locators()[0].Position, (Vec2{1060, 500}));
  EXPECT_EQ(request(BackgroundFunctionalTypes::Memory)->Scenery(), "TMB/7");  // it has no file of its own
}
