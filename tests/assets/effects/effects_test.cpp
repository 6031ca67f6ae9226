/*
 * Plays effects from small JSON descriptions and checks what they report: sounds, ends, flashes,
 * impacts and placement. The fixture serves these descriptions from a map, so a test writes its
 * file first, then loads the effect, subscribes to its events, plays it and moves the clock.
 * Durations are chosen so that an event falls clearly between two passes. Loading also returns an
 * effect whose file does not exist, because such an effect still has to report its end to those
 * who wait for it.
 */
#include "assets/effects/projectiles.h"
#include "tests/assets/served_files.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct EffectsTest : ServedFilesTest {
  // Waits until loading is over but ignores whether it succeeded, so tests can also get hold of
  // effects that cannot be shown.
  VfxHandler& Loaded(const std::string& key) {
    auto& effect = VfxHandler::Make(key, engine->Canvas());
    Result(effect.Ready());
    return effect;
  }
};

}  // namespace

TEST_F(EffectsTest, ItEndsWithItsLastParticle) {
  // Particles are emitted for 0.5 seconds and live for 0.4, so the end is due at 0.9, between the
  // checks at 0.85 and 1.0. The second round shows that an effect that has switched itself off can
  // be played again.
  files["VE/stars"] = R"({"AudioClip": "ding", "emitters": [{"Count": 3, "Rate": 10, "Seconds": 0.5, "Life": 0.4}]})";
  auto& effect = Loaded("VE/stars");
  int ends = 0;
  std::vector<std::string> sounds;
  effect.OnEndEventReceived.Subscribe(listening, [&] { ++ends; });
  effect.OnEnabled.Subscribe(listening, [&](const std::string& sound) { sounds.push_back(sound); });
  for (int time : {1, 2}) {
    effect.Play(50);
    engine->Pass(0.85);
    EXPECT_TRUE(effect.Owner().IsActive());
    engine->Pass(0.15);
    EXPECT_FALSE(effect.Owner().IsActive());
    EXPECT_EQ(ends, time);
  }
  EXPECT_THAT(sounds, ElementsAre("ding", "ding"));

  effect.Play();
  engine->Step(0.1);
  // Particles already in the air live on: those born by 0.1 are gone by 0.5, so the end comes well
  // before the usual 0.9.
  effect.StopEmitters();
  engine->Pass(0.5);
  EXPECT_EQ(ends, 3);
}

TEST_F(EffectsTest, OneThatIsMissingEndsAtOnce) {
  auto& effect = Loaded("VE/nothing");
  int ends = 0;
  effect.OnEndEventReceived.Subscribe(listening, [&] { ++ends; });
  effect.Play();
  engine->Step(0.01);
  EXPECT_EQ(ends, 1);
  EXPECT_THAT(logged, ElementsAre(HasSubstr("\"VE/nothing\" cannot be shown")));

  // An empty object is enough for an effect to become ready, once TryAgain() has made it read its
  // file anew.
  files["VE/nothing"] = "{}";
  effect.TryAgain();
  EXPECT_TRUE(Result(effect.Ready()));
}

TEST_F(EffectsTest, NumbersOutOfAllProportionKeepNobodyWaiting) {
  // One step of 0.1 seconds spans 1e11 rounds of this clip, each with an end cue, and the emitter
  // asks for 1e18 particles a second. The work in a step has to be bounded; how many ends are
  // reported is left open.
  files["VE/flood"] = R"({"emitters": [{"Count": 2000000000, "Rate": 1e18, "Seconds": 1}],
                          "clip": {"length": 1e-12, "loops": true, "cues": [[0, "VFX_EVENT_End"]]}})";
  auto& effect = Loaded("VE/flood");
  int ends = 0;
  effect.OnEndEventReceived.Subscribe(listening, [&] { ++ends; });
  effect.Play();
  engine->Step(0.1);
  EXPECT_GT(ends, 0);
}

TEST_F(EffectsTest, ItsClipAsksTheGameForFlashesAndMore) {
  // Parameters are parted by underscores and begin with the letter of their field: "c1,0.5_i0.2"
  // is a colour, whose absent blue becomes 0, and a fade-in of 0.2. Pieces that are unknown, empty
  // or no number, like "x9", "o" and "aloud", leave the defaults in place.
  files["VE/strike"] = R"({"afterEffectPrefab": "VE/smoke", "flashShadowColor": [0.5, 0.5, 0.5], "clip": {"cues": [
    [0.1, "VFX_EVENT_LightFlash", "c1,0.5_i0.2"], [0.2, "VFX_EVENT_LightFlash", "_x9__o"],
    [0.3, "VFX_EVENT_CameraNoise", "n1_aloud_d2"], [0.4, "VFX_EVENT_TimeStop", "v0.1_d0.5"], [0.5, "VFX_EVENT_DarkFlash"],
    [0.6, "VFX_EVENT_Action"], [0.7, "VFX_EVENT_End"]], "length": 1}})";
  auto& effect = Loaded("VE/strike");
  std::vector<LightFlashParameters> flashes;
  int told = 0;
  effect.OnLightFlashEventReceived.Subscribe(listening, [&](const auto& flash) { flashes.push_back(flash); });
  effect.OnCameraNoiseEventReceived.Subscribe(listening, [&](const CameraNoiseParameters& noise) {
    EXPECT_EQ(noise.NoiseType, CameraNoiseParameters::NoiseTypes::Wobble);
    EXPECT_EQ(noise.AmplitudeGain, 2);
    EXPECT_EQ(noise.Duration, 2);
    ++told;
  });
  effect.OnTimeStopEventReceived.Subscribe(listening, [&](const TimeStopParameters& stop) {
    EXPECT_EQ(stop.Value, 0.1);
    EXPECT_EQ(stop.Duration, 0.5);
    ++told;
  });
  effect.OnDarkFlashEventReceived.Subscribe(listening, [&](const DarkFlashParameters& flash) {
    EXPECT_EQ(flash.Color, (Color{0, 0, 0, 1}));
    ++told;
  });
  // Counts only if the event carries the afterEffectPrefab of the file.
  effect.OnActionEventReceived.Subscribe(listening, [&](const std::string& next) { told += next == "VE/smoke"; });
  effect.OnEndEventReceived.Subscribe(listening, [&] { ++told; });
  effect.Play();
  engine->Pass(1.5);
  EXPECT_EQ(told, 5);
  ASSERT_EQ(flashes.size(), 2);
  EXPECT_EQ(flashes[0].LightColor, (Color{1, 0.5, 0, 1}));
  EXPECT_EQ(flashes[0].FlashInDuration, 0.2);
  // Nothing in "_x9__o" could be used, so the light colour and the fade-out are defaults, while
  // the shadow colour comes from the file.
  EXPECT_EQ(flashes[1].LightColor, (Color{8, 6.3, 0, 1}));
  EXPECT_EQ(flashes[1].ShadowColor, (Color{0.5, 0.5, 0.5, 1}));
  EXPECT_EQ(flashes[1].FlashOutDuration, 0.3);
  EXPECT_TRUE(effect.Owner().IsActive());  // whoever played it takes it away
}

TEST_F(EffectsTest, ProjectilesAreDealtToTheTargetsInTurn) {
  files["VE/throw"] =
      R"({"ProjectileEmitter": {"projectilePrefab": "VE/ball", "loopCount": 2, "durationMinMax": 0.5}})";
  files["VE/ball"] = R"({"emitters": [{"Endless": true, "Rate": 1}]})";
  auto& emitter = *Loaded("VE/throw").Owner().Get<ProjectileEmitter>();
  std::vector<std::string> told;
  std::map<double, int> landed;
  emitter.OnLoopEndEventReceived.Subscribe(listening, [&] { told.push_back("loop"); });
  emitter.OnImpactEventReceived.Subscribe(listening, [&] { told.push_back("impact"); });
  emitter.OnLastImpactEventReceived.Subscribe(listening, [&] { told.push_back("last"); });
  // Adds one only for a placement exactly at the height of the targets; places on the way add 0.
  emitter.Place = [&](const Element&, Vec3 place, Vec3) { landed[place.X] += place.Y == 7; };

  emitter.Fire().Forget();
  EXPECT_THAT(told, ElementsAre("last"));  // nothing was thrown, and somebody may wait
  told.clear();
  emitter.Targets = {{1, 7}, {2, 7}};
  emitter.EmittionPoints = {{}, {}, {}};
  emitter.Fire().Forget();
  engine->Pass(1);
  // Two loops over three points throw six projectiles, dealt to targets 1, 2, 1, 2, 1, 2, hence
  // three each. Both loops end before the first lands after 0.5 seconds, and the last impact is
  // announced just before the sixth ordinary one.
  EXPECT_THAT(told, ElementsAre("loop", "loop", "impact", "impact", "impact", "impact", "impact", "last", "impact"));
  EXPECT_EQ(landed[1], 3);
  EXPECT_EQ(landed[2], 3);
}

TEST(Flight, BendsOnItsWay) {
  Flight straight{.Target = {0, 10, 0}};
  EXPECT_EQ(straight.At(0), Vec3{});
  EXPECT_EQ(straight.At(1), (Vec3{0, 10, 0}));
  Flight bent{.Target = {0, 10, 0}, .CurveRadius = 4, .CurveDegree = 90};
  // Halfway the flight is off its straight line by 2 in both X and Z, half the radius of 4.
  EXPECT_NEAR(bent.At(0.5).X, 2, 1e-9);
  EXPECT_NEAR(bent.At(0.5).Z, -2, 1e-9);
  EXPECT_EQ(ProjectileEmitter::TryToApplyDeviation({1, 2, 3}, 0, DeviationAxisArea::XY), (Vec3{1, 2, 3}));
  // The deviation may change X and Z, so only Y has a fixed value.
  EXPECT_EQ(ProjectileEmitter::TryToApplyDeviation({1, 2, 3}, 9, DeviationAxisArea::XZ).Y, 2);
}

TEST_F(EffectsTest, ABeamGrowsAndVanishesAtItsTarget) {
  files["VE/beam"] = R"({"LineSegment": 0, "clip": {"tracks": {"time": [[0, 0], [1, 1]]}}})";
  auto& effect = Loaded("VE/beam");
  effect.Owner().Get<LineSegmentHandler>()->Target = {0, 400, 0};
  effect.Play();
  engine->Step(0.25);
  // In the first half of the time the beam grows from its start, in the second its tail follows.
  // At 0.25 it reaches from 0 to 200: its middle is at 100 and its scale 2, for a length of 100 at
  // scale 1. At 0.75 it reaches from 200 to 400, with its middle at 300.
  EXPECT_EQ(effect.Owner().Scale(), (Vec2{1, 2}));
  EXPECT_EQ(effect.Owner().Offset(), (Vec2{0, 100}));
  engine->Step(0.5);
  EXPECT_EQ(effect.Owner().Scale(), (Vec2{1, 2}));
  EXPECT_EQ(effect.Owner().Offset(), (Vec2{0, 300}));
}

TEST_F(EffectsTest, WhatHangsFromAnEffectTurnsWithIt) {
  files["VA/card"] = R"({"texture": "none", "bones": [{"name": "card", "x": 10, "turn": 90}], "slots": [],
                         "AttachementSlots": ["card"]})";
  files["VE/photo"] = "{}";
  auto& effect = Loaded("VA/card");
  auto photo = Loaded("VE/photo").Owner();
  // Slot 0 is the first name in AttachementSlots, the bone "card", whose turn of 90 the photo
  // takes over.
  effect.Attach(photo, 0);
  EXPECT_NEAR(photo.Rotation().Z, 90, 1e-9);
  EXPECT_NEAR(photo.Offset().X, 1010, 1e-9);
  EXPECT_NEAR(photo.Offset().Y, 0, 1e-9);
}
