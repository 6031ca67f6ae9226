/*
 * Runs a whole Playground on files made up in memory: heroes, effects, faces and sounds are
 * strings put into files, and seconds delays one of them. Open writes a hero and a blow, starts
 * the playground with one player and one enemy and lets half a second pass. Play triggers the
 * player's skill, steps the engine until it is over and returns where the hero stood at each hit
 * and at the end. The remaining tests ask the overseers of effects, texts and cockpits directly.
 */
#include "battle/stage/playground/playground.h"
#include "engine/sound.h"
#include "engine/templates.h"
#include "tests/assets/served_files.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr double Beat = 0.48;

/// Leaps, strikes 1.5 beats after that, and leaps back.
std::string Fighter(const std::string& cues) {
  // The cues are pasted into the SequenceIn clip as they are, so the argument is a list of JSON
  // arrays without the brackets around the whole. When the clip ends, the hero falls back to
  // IdlingLoop.
  return R"({"bones": [{"name": "root"}, {"name": "chest", "parent": "root", "y": 650}],
             "followers": [{"key": "damage", "bones": ["chest"]}, {"key": "san_point", "bones": ["chest"]}],
             "animators": {"body": {"states": {"IdlingLoop": {}, "SequenceIn": {}, "ExtraSequenceIn": {}},
               "ways": [{"to": "SequenceIn", "trigger": "SequenceIn"},
                        {"from": "SequenceIn", "to": "IdlingLoop", "atEnd": true}],
               "clips": {"IdlingLoop": {"length": 1, "loops": true}, "SequenceIn": {"length": 5, "cues": [)" +
         cues + "]}}}}}";
}
constexpr auto Blow = R"([0, "an_0", "jump_in_1_10"], [1.5, "san"], [4, "an_0", "jump_out_1_10"])";
// Two actions 0.2 seconds apart, so a single blow of the hero counts as two hits.
constexpr auto TwoHits = R"({"clip": {"length": 0.5, "cues": [[0.1, "VFX_EVENT_Action"], [0.3, "VFX_EVENT_Action"]]}})";

/// Half a second of pressure, a tenth as strong as a sound can be.
std::string SteadySound() {
  // One channel of 16-bit samples needs 2 * 48,000 bytes a second, so these 48,000 bytes last half
  // a second.
  constexpr std::uint32_t Rate = 48'000, Bytes = Rate;
  std::string file;
  // Each number is written as wide as its type, so the argument types decide the layout: four
  // bytes for sizes and rates, two for the rest. The bytes keep the machine's order, which must be
  // little-endian for a RIFF file.
  auto add = [&](std::integral auto number) { file.append(reinterpret_cast<const char*>(&number), sizeof number); };
  file += "RIFF";
  // The size of all that follows this field: 4 bytes for WAVE, 24 for the format chunk, 8 for the
  // head of the data chunk, then the samples.
  add(36 + Bytes);
  file += "WAVEfmt ";
  add(std::uint32_t{16});
  for (std::uint16_t number : {1, 1}) add(number);  // plain samples of one channel
  add(Rate);
  add(2 * Rate);
  for (std::uint16_t number : {2, 16}) add(number);
  file += "data";
  add(Bytes);
  // 3277 of 32,768 is a tenth of the full range. A constant value has the same peak wherever it is
  // measured.
  for (std::uint32_t i = 0; i < Bytes / 2; ++i) add(std::int16_t{3277});
  return file;
}

struct StageTest : ServedFilesTest {
  std::unique_ptr<Playground> playground;
  SkillPlayground* skills{};
  std::vector<double> hits;  // in beats since the skill began

  void Open(const std::string& cues = Blow) {
    Templates::ReadFrom(SOURCE);
    // What was read once is kept, so each test has a hero of its own.
    auto hero = "hero" + std::to_string(std::hash<std::string>()(cues));
    // The files must be there before the playground starts, since it asks for them while starting.
    files["SBM/" + hero + "_B"] = files["SBM/" + hero + "_F"] = Fighter(cues);
    files["VE/blow"] = TwoHits;
    playground = std::make_unique<Playground>();
    skills = &playground->Get<SkillPlayground>();
    skills->players = {{.AssetKey = hero, .PositionIndex = 1}};
    skills->enemies = {{.AssetKey = hero, .PositionIndex = 7}};
    skills->settings.vfxAssetKey = "blow";
    playground->Start(false).Forget();
    engine->Pass(0.5);
  }
  // Takes the playground down first. Left to the order of members it would go after hits, which
  // its handlers write to.
  ~StageTest() override { playground.reset(); }

  /// What happens until the skill is over: each hit, with where the hero is then.
  std::vector<double> Play() {
    double begin = Loop::Main().Time();
    std::vector<double> places;
    SkillUse used;
    skills->OnHit.Subscribe(listening, [&](const SkillUse& use) {
      used = use;
      places.push_back(std::round(use->Actor.Place.Position().Z));
      hits.push_back((Loop::Main().Time() - begin) / Beat);
    });
    skills->triggerPlayerSkill = true;
    // Steps before it asks, because the trigger has only been set and a step has to take it up.
    // The limit of 20 seconds ends the loop if the skill never does.
    do engine->Step(1.0 / 60);
    while (skills->IsProcessing() && Loop::Main().Time() < begin + 20);
    engine->Pass(1);
    // The last entry is where the hero stands one second after the skill, or 0 if no hit was told
    // at all.
    places.push_back(used ? std::round(used->Actor.Place.Position().Z) : 0);
    return places;
  }
};

}  // namespace

TEST_F(StageTest, ABlowLeapsToTheTargetTellsEachHitAndComesBack) {
  Open();
  EXPECT_THAT(Play(), ElementsAre(20, 20, -25));  // nine tenths of the way from -25 to 25
  ASSERT_EQ(hits.size(), 2u);
  // At most 0.5 + 1 + 1.5 beats, and 0.1 seconds of the effect, which is 0.2 beats more: 3.2 in
  // all.
  EXPECT_LT(hits.front(), 4);  // half a beat for the camera, at most one until the next, and the blow
  EXPECT_NEAR(hits.back() - hits.front(), 0.2 / Beat, 0.1);
}

TEST_F(StageTest, ASkillWithoutAnEndIsOverAfterTenSeconds) {
  // There is no cue for leaping back, so nothing in the clip marks the end of the skill.
  Open(R"([0.5, "san"])");
  double begin = Loop::Main().Time();
  Play();
  EXPECT_EQ(hits.size(), 2u);
  // Ten seconds until the skill is given up, the one that Play adds, and some time for the
  // beginning.
  EXPECT_NEAR(Loop::Main().Time() - begin, 11.5, 1);
}

TEST_F(StageTest, AnExtraSkillHasTheScreenAndStrikesHoweverLongItsFilmIsOnTheWay) {
  Open(R"([0, "an_0", "jump_in_1_10"], [0.5, "esan"], [1.5, "san"], [4, "an_0", "jump_out_1_10"])");
  // The film must be known before the skill runs, but it takes 12 seconds to arrive, so the blow
  // cannot wait for it.
  files["SBES/hero"] = R"({"bones": [{"name": "root"}], "animators": {"body": {"states": {"ExtraSequenceIn": {}},
                           "clips": {"ExtraSequenceIn": {"length": 2, "cues": [[2, "FireEndEvent", "over"]]}}}}})";
  seconds["SBES/hero"] = 12;  // longer than any skill
  skills->settings.extraSkillAssetKey = "hero";
  playground->Get<BattleDataStorageModel>().BattlePlaybackSpeed = 2;
  Loop::Main().TimeScale = 2;
  std::vector<std::pair<bool, double>> told;
  // Notes the speed of time at each change, to show that taking the screen and giving it back both
  // happen at the player's chosen speed of 2.
  playground->Get<Stage>().IsScreenTaken.Changed().Subscribe(
      listening, [&](bool isTaken) { told.emplace_back(isTaken, Loop::Main().TimeScale); });
  EXPECT_THAT(Play(), ElementsAre(20, 20, -25));
  EXPECT_EQ(Loop::Main().TimeScale, 2);
  ASSERT_EQ(told.size(), 2u);
  EXPECT_THAT(told, ElementsAre(Pair(true, 2), Pair(false, 2)));
  // The film leaves nothing behind on the overlay, even though it was late.
  EXPECT_THAT(playground->Get<Stage>().Overlay().Children(), IsEmpty());
}

TEST_F(StageTest, TheCameraShowsAllWhomASkillMeans) {
  Open();
  // Without a special target the number decides: one is focused, three are framed and four count
  // as the whole side. Which side that is depends on who acts: an enemy's hostile skill shows the
  // players. A friendly skill of a player shows the player's group even for one target.
  struct {
    VfxTargetTypes Target;
    int Count;
    bool IsEnemyActor, IsFriendly;
    CameraTypes Shown;
  } cases[] = {{VfxTargetTypes::None, 1, false, false, CameraTypes::TargetFocus},
               {VfxTargetTypes::None, 3, false, false, CameraTypes::GroupFraming},
               {VfxTargetTypes::None, 4, false, false, CameraTypes::EnemyGroup},
               {VfxTargetTypes::None, 4, true, false, CameraTypes::PlayerGroup},
               {VfxTargetTypes::None, 1, false, true, CameraTypes::PlayerGroup},
               {VfxTargetTypes::Centroid, 5, false, false, CameraTypes::GroupFraming},
               {VfxTargetTypes::FrontLine, 1, true, false, CameraTypes::PlayerGroup},
               {VfxTargetTypes::FieldCenter, 2, false, true, CameraTypes::Field}};
  for (auto& [target, count, isEnemyActor, isFriendly, shown] : cases) {
    files["VE/aims"] = R"({"clip": {"length": 1}, "Target": )" + std::to_string(static_cast<int>(target)) + "}";
    // A template read once is kept, so every target type needs a key of its own; rows with the
    // same type may share it.
    auto key = "aims" + std::to_string(static_cast<int>(target));
    files["VE/" + key] = files["VE/aims"];
    SharedActor somebody(nullptr, Node::Make(), 0, 50);
    SkillData use{.Actor = somebody, .Targets = std::vector(count, somebody)};
    use.Vfx = Result(playground->Get<VisualEffectsOverseer>().TryAquireVfxHandler(key));
    use.IsEnemyActor = isEnemyActor;
    use.IsTargetFriendly = isFriendly;
    // Enemies are the target when an enemy helps its own side or a player attacks, which is when
    // both flags are equal.
    use.IsEnemyIsTarget = isEnemyActor == isFriendly;
    EXPECT_EQ(SkillMotionOverseer::AcquireTargetFocusCameraType(use), shown) << key << " " << count;
  }
}

TEST_F(StageTest, AnEffectThatCouldNotBeHadIsThereLater) {
  Open();
  auto& effects = playground->Get<VisualEffectsOverseer>();
  EXPECT_EQ(Result(effects.TryAquireVfxHandler("late")), nullptr);
  files["VE/late"] = TwoHits;
  // The file exists by now, but this call still returns nothing at once and leaves the loading to
  // go on behind it. The third call finds the effect ready.
  EXPECT_EQ(Result(effects.TryAquireVfxHandler("late")), nullptr) << "nobody waits for it twice";
  engine->Pass(0.1);
  EXPECT_NE(Result(effects.TryAquireVfxHandler("late")), nullptr);
}

TEST_F(StageTest, WhatManyDoAtOnceIsAsLoudAsOne) {
  Open();
  files["SE/ring"] = SteadySound();
  files["VE/ring"] = R"({"clip": {"length": 0.5}, "AudioClip": "SE/ring"})";
  auto& effects = playground->Get<VisualEffectsOverseer>();
  // Measures after 0.2 seconds, while the sound of half a second still plays, and then waits until
  // it is over, so that one measurement does not leak into the next.
  auto loudnessOf = [&](int count) {
    for (int i = 0; i < count; ++i) effects.TryTriggerVfxAt("ring", {}).Forget();
    engine->Pass(0.2);
    double loudness = std::ranges::max(Sound::Mix(480));
    engine->Pass(1);
    return loudness;
  };
  loudnessOf(9);  // which makes them
  double one = loudnessOf(1);
  // Without this, silence would pass the comparison below.
  EXPECT_GT(one, 0.01);
  EXPECT_NEAR(loudnessOf(9), one, 0.01);
}

TEST_F(StageTest, WordsAndNumbersOfNeighboursLieBelowEachOther) {
  Open();
  auto& texts = playground->Get<CombatTextOverseer>();
  using enum CombatTextOverseer::FontTypes;
  // Both texts start at the same height, 8 apart, and are wide enough to cover each other if
  // nothing moved them.
  texts.FireDamageText({-4, 12, 25}, "203", "", Normal, 25).Forget();
  texts.FireCombatText({4, 12, 25}, "くらくら！", Resist, 24, CombatTextOverseer::MotionTypes::Up).Forget();
  // Long enough for both to have found their places, short enough for both to be active still.
  engine->Pass(0.4);
  std::vector<Rect> seen;
  for (auto& text : playground->Get<Stage>().WorldOfTexts().Owner().Children()) {
    if (text.IsActive()) seen.push_back(text.Children().at(0).Children().at(0).OnCanvas());
  }
  ASSERT_EQ(seen.size(), 2u);
  // Two boxes overlap only if they do so on both axes. If chance has already parted them sideways,
  // their heights need no check. Both comparisons forgive one unit.
  bool areApart = seen[0].X + seen[0].Width <= seen[1].X + 1;  // they deviate a little, by chance
  if (!areApart) EXPECT_LE(seen[0].Y + seen[0].Height, seen[1].Y + 1) << "the newer one stands above";
}

TEST_F(StageTest, FacesStandInTheOrderOfActingNotOfLoading) {
  Open();
  auto& cockpits = playground->Get<CockpitOverseer>();
  playground->Get<BattleDataStorageModel>().EnabledCockpitView = true;
  Actors actors;
  for (auto* name : {"slow", "quick"}) {
    // This copies the pointer, not the actor, so what is set here is seen in the list too.
    auto actor = actors.emplace_back(std::make_shared<Actor>());
    actor->Id = {static_cast<i64>(actors.size())};
    actor->AssetId = name;
    files[std::string("SBCV/") + name] = R"({"bones": [{"name": "root"}], "animators": {"body": {
      "states": {"IdlingLoop": {}}, "clips": {"IdlingLoop": {"length": 1, "loops": true}}}}})";
  }
  // The first to act has the face that comes last: quick is there after half a second, slow only
  // after one.
  seconds["SBCV/slow"] = 1;
  cockpits.UpdateCockpitViewCount(actors);
  for (auto& actor : actors) cockpits.AddActorToCockpitView(actor);
  engine->Pass(0.5);
  EXPECT_NE(actors[1]->Cockpit, nullptr);
  engine->Pass(1);
  EXPECT_NE(actors[0]->Cockpit, nullptr);
  // The left panel was given when slow was added, so quick does not get it by being ready earlier.
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), actors[0]);
}

TEST_F(StageTest, TheCockpitViewOpensAlsoWhereNobodyHasAFace) {
  Open();
  auto& cockpits = playground->Get<CockpitOverseer>();
  cockpits.UpdateCockpitViewCount({});
  // These actors have no AssetId, and no face is served at all; the view must open with empty
  // panels.
  for (i64 id = 1; id <= 3; ++id) {
    auto actor = std::make_shared<Actor>();
    actor->Id = {id};
    cockpits.AddActorToCockpitView(actor);
  }
  playground->Get<BattleDataStorageModel>().EnabledCockpitView = true;
  engine->Pass(0.1);
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), nullptr);
}

TEST_F(StageTest, TheCockpitViewShowsThoseWhoDidSomethingLast) {
  Open();
  auto& cockpits = playground->Get<CockpitOverseer>();
  playground->Get<BattleDataStorageModel>().EnabledCockpitView = true;
  cockpits.UpdateCockpitViewCount({});
  auto late = std::make_shared<Actor>();
  cockpits.AddActorToCockpitView(late);
  engine->Pass(0.1);
  // An actor without an AssetId falls back to the face called Dummy, which is served only further
  // down.
  EXPECT_EQ(late->Cockpit, nullptr);
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), nullptr) << "a panel without a face is free";
  files["SBCV/Dummy"] = R"({"bones": [{"name": "root"}], "animators": {"body": {"states": {"IdlingLoop": {}},
                            "clips": {"IdlingLoop": {"length": 1, "loops": true}}}}})";
  cockpits.AddActorToCockpitView(late);
  engine->Pass(0.1);
  EXPECT_NE(late->Cockpit, nullptr) << "a face that could not be had is asked for again";
  cockpits.ClearCockpitViewData();
  Actors actors;
  for (i64 id = 1; id <= 5; ++id) {
    auto actor = actors.emplace_back(std::make_shared<Actor>());
    actor->Id = {id};
    // Loads the faces ahead without giving anybody a panel, which is why the left one is still
    // empty below.
    cockpits.Bring(actor).Forget();
  }
  engine->Pass(0.1);
  cockpits.UpdateCockpitViewCount(actors);
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), nullptr);
  for (int acting : {0, 1, 2}) cockpits.AddActorToCockpitView(actors[acting]);
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), actors[0]);
  // Acting again makes actor 1 the latest, so the longest idle is now 2.
  cockpits.AddActorToCockpitView(actors[0]);  // keeps its panel
  cockpits.AddActorToCockpitView(actors[3]);  // takes that of 2
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), actors[0]);
  actors[0]->IsDead = true;
  // Actor 3 has been idle longer than 1, but a dead actor gives up its panel first, so the
  // newcomer appears on the left.
  cockpits.AddActorToCockpitView(actors[4]);  // takes that of the dead one
  EXPECT_EQ(cockpits.TryAcquireScreenLeftCockpitActor(), actors[4]);
}
