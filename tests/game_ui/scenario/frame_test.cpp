/*
 * Checks how the JSON of a scenario frame becomes what the screen shows. Read turns a text into a
 * ScenarioFrame, and Shown passes it to GenerateFrame with a play mode and, if wanted, the frame
 * before it, so a test compares view models with the JSON they came from. The last test hands such
 * frames to a Backlog and checks what it tells after answers and rewinds.
 */
#include "game_ui/scenario/frames/frame.h"

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "game_ui/scenario/backlog.h"
#include "game_ui/services/scenario_service.h"

using testing::ElementsAre;

struct FrameTest : testing::Test {
  // Stands before names, because members are initialised in this order and names takes db in its
  // constructor.
  IMemoryDB db;
  ScenarioService names{db};

  // The name contains a tag, so that an escaped name differs from a raw one.
  FrameTest() { db.Update({User{.Id = 1, .Name = PlayerText("は<b>る</b>")}}); }

  static ScenarioFrame Read(const std::string& json, i64 id = 1) {
    return {id, id, ScenarioConfiguration::Read(json), {}};
  }
  ScenarioFrameViewModel Shown(const std::string& json, PlayModes mode = PlayModes::Plain,
                               const ScenarioFrame* previous = nullptr) {
    return GenerateFrame(Read(json), previous, mode, FunctionFlags::None, names);
  }
};

TEST_F(FrameTest, WhatIsNotSaidHasItsDefault) {
  auto empty = ScenarioConfiguration::Read("");
  EXPECT_EQ(empty.Character3.Scale, 1000);
  EXPECT_EQ(empty.Item1.FadeInDuration, 200);
  // The keys have no quotes and phrase begins in lower case, yet Phrase gets its text, so the
  // reader has to be lenient in both.
  auto frame = ScenarioConfiguration::Read(
      R"({phrase: {Text: "やあ", "VoiceAssetId": 3}, Character3: {AssetId: "100101", MovePathXs: [0, 500, 900], MovePathYs: [0, 7]}})");
  EXPECT_EQ(frame.Phrase.Text, "やあ");
  EXPECT_TRUE(frame.Phrase.HasPhrase() && frame.Phrase.HasSpeach() && !frame.Phrase.HasTitle());
  EXPECT_EQ(frame.Character3.AssetId, "100101");
  // Character3 is given without this value: defaults also fill the gaps of an object that is only
  // partly described.
  EXPECT_EQ(frame.Character3.FadeOutDuration, 200);

  std::vector<std::string> logged;
  Log::SetSink([&](LogLevel, std::string_view line) { logged.emplace_back(line); });
  // A text that breaks off gives an empty configuration and one line in the log, not an exception.
  EXPECT_FALSE(ScenarioConfiguration::Read("{\"Phrase\": ").Phrase.HasPhrase());
  // The sink refers to a local vector, so it has to go before the test returns.
  Log::SetSink({});
  EXPECT_EQ(logged.size(), 1);
}

TEST_F(FrameTest, FramesWaitForWhatTheyShow) {
  const std::string voiced = R"("Phrase": {"Text": "こんにちは", "VoiceAssetIds": ["c1/a"], "Speakers": [2]})";
  struct Case {
    const char* name;
    std::string json;
    PlayModes mode;
    // The sum of the bits in JammingFlags. Auto drops the 1 from the voiced line, 141 to 140, and
    // Skip the 8 as well, which leaves 132. A film adds 256 to the 128, but not under Skip.
    int reasons;
    bool flipsAtEnd;
  };
  const Case cases[]{
      {"a voiced line", "{" + voiced + "}", PlayModes::Plain, 128 + 4 + 8 + 1, false},
      {"by itself", "{" + voiced + "}", PlayModes::Auto, 128 + 4 + 8, false},
      {"in a hurry", "{" + voiced + "}", PlayModes::Skip, 128 + 4, true},
      {"a mere place", R"({"Background": {"AssetId": "1"}})", PlayModes::Plain, 128, true},
      {"a film", R"({"Background": {"Type": 3, "AssetId": "1"}})", PlayModes::Plain, 128 + 256, true},
      {"a film in a hurry", R"({"Background": {"Type": 3, "AssetId": "1"}})", PlayModes::Skip, 128, true},
      {"an effect", R"({"Background": {"ScreenAssetIds": ["petals"]}})", PlayModes::Plain, 128 + 512, true},
  };
  for (auto& [name, json, mode, reasons, flipsAtEnd] : cases) {
    auto frame = Shown(json, mode);
    EXPECT_EQ(static_cast<int>(frame.JammingFlags), reasons) << name;
    EXPECT_EQ(frame.FlipAtEnd, flipsAtEnd) << name;
  }
}

TEST_F(FrameTest, WhoeverSkipsHasNoTime) {
  const auto* json = R"({"Phrase": {"Text": "あ", "SpeakerName": "A"},
      "Background": {"FadeType": 2, "FadeInDuration": 500, "SoundEffect": "x", "VoiceAssetId": "y"},
      "Camera": {"ShakeStrength": 900},
      "Character1": {"AssetId": "1", "FadeInType": 1, "HasMove": true, "MovePathDuration": 1250, "MoveDelay": 20}})";
  // The same JSON is shown in both modes, so each value missing from fast is proved to exist in
  // slow.
  auto slow = Shown(json), fast = Shown(json, PlayModes::Skip);
  // Character1 names no FadeInDuration, so the default of 200 applies. JSON durations are
  // thousandths of a second: 200 becomes 0.2, and 1250 below becomes 1.25.
  EXPECT_DOUBLE_EQ(slow.Characters[1].FadeInDuration, 0.2);
  EXPECT_DOUBLE_EQ(slow.Characters[1].Move->PathDuration, 1.25);
  EXPECT_DOUBLE_EQ(slow.Fade.InDuration, 0.5);
  EXPECT_GT(slow.Text->EstimatedSecondsToRead, 1.6);
  EXPECT_EQ(fast.Characters[1].FadeInDuration + fast.Characters[1].Move->PathDuration + fast.CameraShake, 0);
  // Under Skip the fade of the screen gets a negative length, not the zero that a character's fade
  // gets.
  EXPECT_LT(fast.Fade.InDuration, 0);
  EXPECT_EQ(fast.SoundEffect + fast.BackgroundVoice, "");
  EXPECT_EQ(fast.Text->EstimatedSecondsToRead, 0);
}

TEST_F(FrameTest, WhereNothingFadesNobodyWaitsForIt) {
  // There is no FadeType here, so both waits of 900 are dropped.
  auto frame = Shown(R"({"Background": {"FadeWaitDuration": 900, "FadeWaitDurationBefore": 900}})");
  EXPECT_EQ(frame.Fade.WaitDurationBefore + frame.Fade.WaitDuration, 0);
}

TEST_F(FrameTest, WhoStandsInFront) {
  auto frame = Shown(R"({"HiddenCharacter": {"AssetId": "1"}, "Character1": {"AssetId": "1"},
      "Character2": {"AssetId": "1", "IsBack": true}, "Character3": {"AssetId": "1", "OrderInLayer": 7}})");
  std::vector<int> orders;
  for (auto& character : frame.Characters) orders.push_back(character.OrderInLayer);
  // The hidden character comes first and gets 10, Character1 gets 0, IsBack gives 4 and an
  // explicit OrderInLayer of 7 is kept. Characters that the JSON leaves out still take up a place,
  // with 0.
  EXPECT_THAT(orders, ElementsAre(10, 0, 4, 7, 0, 0));
}

TEST_F(FrameTest, AFigureBehindGoesOnWithWhatItDoes) {
  const std::string now = R"({"Background": {"Type": 1, "AssetId": "100101", "SpineAnimationType": 2}})";
  auto same = Read(now), faster = Read(R"({"Background": {"Type": 1, "AssetId": "100101", "SpineAnimationType": 2,
      "AnimationSpeed": 2000}})");
  EXPECT_EQ(Shown(now).Background.Trigger, "SecondCameraIn");
  // The previous frame shows the same figure with the same animation, so no trigger is given that
  // would start it over. In the next line only the speed differs, and that is enough to trigger it
  // again.
  EXPECT_EQ(Shown(now, PlayModes::Plain, &same).Background.Trigger, "");
  EXPECT_EQ(Shown(now, PlayModes::Plain, &faster).Background.Trigger, "SecondCameraIn");
}

TEST_F(FrameTest, ThePlayersNameIsShownAsItWasTyped) {
  auto frame = Shown(R"({"Phrase": {"Text": "%usernameusernameuserna%さん、%usernameusernameuserna%さん"}})");
  auto name = PlayerText("は<b>る</b>").Escaped();
  EXPECT_EQ(frame.Text->Sentence, name + "さん、" + name + "さん");
}

TEST_F(FrameTest, TheBacklogKnowsTheWay) {
  // Only selection 51 has a row, and below only its answer gets the "!", while 52 gets none.
  db.Update({SceneBranch{.Id = 1, .SceneBranchMasterId = 5, .SceneBranchSelectionMasterId = 51}});
  Backlog backlog(db);
  auto say = [&](i64 id, const char* text) {
    auto frame = Read(R"({"Phrase": {"Text": ")" + std::string(text) + R"("}})", id);
    backlog.Add(frame, *GenerateFrame(frame, nullptr, PlayModes::Plain, {}, names).Text);
  };
  // Puts the lines into one string, with "!" behind an answered line and ">" behind one that has a
  // ForwardFrame.
  auto told = [&](i64 from) {
    std::string all;
    for (auto& line : backlog.SeenFrom(from))
      all += line.Text + (line.IsAnswered ? "!" : "") + (line.ForwardFrame ? "> " : " ");
    return all;
  };
  say(10, "<r=はる>春</r>の<r=かぜ>風</r>");
  // Frame 10 is already in the backlog, so this second text is ignored.
  say(10, "again");
  backlog.Answer(10, {.Id = 51, .Answer = "走る"});
  say(20, "走った");
  // The readings in the <r> tags are gone, and frame 20, which lies ahead of 10, offers the way
  // forward.
  EXPECT_EQ(told(10), "春の風 走る! 走った> ");
  EXPECT_TRUE(backlog.HasAnswer(51));

  // A new answer to frame 10 takes the place of 51 and also removes the line of frame 20, which
  // followed from the old one.
  backlog.Answer(10, {.Id = 52, .Answer = "歩く"});
  EXPECT_EQ(told(20), "春の風 歩く ");
  EXPECT_FALSE(backlog.HasAnswer(51));
  say(30, "着いた");
  // Drops frame 30 but keeps frame 10 with its answer. Rewinding to 10 itself then takes back the
  // answer given there.
  backlog.RewindTo(20);
  EXPECT_EQ(told(20), "春の風 歩く ");
  backlog.RewindTo(10);
  EXPECT_FALSE(backlog.HasAnswer(52));
}
