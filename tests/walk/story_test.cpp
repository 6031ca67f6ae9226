#include "api/records/story.h"

#include <map>
#include <set>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "assets/figures/face_animators.h"
#include "engine/files.h"
#include "game_ui/scenario/frames/scenario_configuration.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/scenario_service.h"
#include "game_ui/title/title.h"
#include "standin/rows.h"
#include "standin/switches.h"
#include "tests/walk/walk.h"
#include "ui_framework/open.h"

using testing::IsEmpty;

/// Stories as a player meets them.
struct StoryWalk : Walk {
  std::map<std::string, ScenarioConfiguration> script;  // by what is said
  int tasksAtHome = 0;

  IEpisodeService& Episodes() { return Get<IEpisodeService>(); }

  void Open(i64 episode) {
    GoHome();
    tasksAtHome = Work::Count();
    auto& db = Get<IMemoryDB>();
    for (auto& scene : db.ScenesMaster.GetByEpisodeMasterId[episode]) {
      for (auto& frame : Await(Episodes().DownloadSceneFrameMasters(scene->Id))) {
        auto configuration = ScenarioConfiguration::Read(std::string_view(frame->ConfigurationJson));
        script.emplace(configuration.Phrase.Text, configuration);
      }
    }
    auto moving = Episodes().MoveToScenario(episode, true);
    Await("advance");
    engine.Pass(1);
    ASSERT_TRUE(moving.IsDone() && moving.Result());
  }

  /// A story of its own, by the order and the configuration of each frame.
  void Try(std::initializer_list<std::pair<i32, const char*>> frames, double bytesPerSecond = 0) {
    GoHome();
    line.BytesPerSecond = bytesPerSecond;
    ScenarioArgs story;
    for (auto& [order, json] : frames)
      story.TrialFrames.push_back(SceneFrameMaster{.Order = order, .ConfigurationJson = json});
    MoveTo(Navigator(), std::move(story)).Forget();
    Await("advance");
    engine.Pass(1);
  }
  bool IsSaid() { return Hand::Find("sentence").Get("line")["AtEnd"].AsBool(); }

  /// Who is seen on the stage, with their faces.
  static std::multiset<std::pair<std::string, int>> Cast() {
    std::multiset<std::pair<std::string, int>> cast;
    for (auto& figure : Hand::Find("Scenario/stage/figures").Children()) {
      auto* body = figure.Get<FigureController>();
      if (!body || !figure.IsActive()) continue;
      auto picture = body->File()->Plan.Texture;  // "SCS/100101.atlas.png"
      auto* mouth = figure.Get<LipSyncAnimator>();
      if (!mouth) continue;  // seen from behind
      cast.emplace(picture.substr(4, picture.find('.') - 4), static_cast<int>(mouth->FaceState()));
    }
    return cast;
  }
  static std::multiset<std::pair<std::string, int>> CastOf(const ScenarioConfiguration& frame) {
    std::multiset<std::pair<std::string, int>> cast;
    for (auto* one : frame.Characters()) {
      if (!one->AssetId.empty() && !one->IsBack) cast.emplace(one->AssetId, static_cast<int>(one->FacialType));
    }
    return cast;
  }
};

TEST_F(StoryWalk, AStoryIsToldToItsEnd) {
  Open(101);
  std::set<std::string> heard;
  int pictures = 0;
  std::string tap;
  for (int i = 0; i < 4000 && IsSeen("advance"); ++i) {
    engine.Pass(0.1);
    if (IsSeen("choice0")) {
      for (int j = 0; j < 20; ++j) {
        Hand::TapAt(Hand::Find("choice0").OnCanvas().Center());
        engine.Pass(0.2);
      }
      ASSERT_TRUE(IsSeen("choice0")) << "who taps through the story has not read the question";
      engine.Pass(0.6);
      Picture("story_choice");
      EXPECT_EQ(Hand::Tap("choice0"), "");
      engine.Pass(0.5);
    } else if (IsSaid()) {
      if (heard.insert(TextOf("sentence")).second) Picture("story_" + std::to_string(100 + pictures++));
      tap = Hand::Tap("advance");
    }
  }
  EXPECT_FALSE(IsSeen("advance")) << tap;
  EXPECT_GT(heard.size(), 30);
  Await("screenOnButton");
  EXPECT_TRUE(server->NewestPlayer()->With<&Episode::EpisodeMasterId>(101)->IsRead);
  EXPECT_EQ(server->NewestPlayer()->All<SceneBranch>().size(), 2);

  // Whoever knows the story may leave it out, scene by scene.
  engine.Pass(1);
  Episodes().MoveToScenario(101, true).Forget();
  Await("advance");
  for (int i = 0; i < 200 && IsSeen("advance"); ++i) {
    (void)Hand::Tap(IsSeen("SkipAll") ? "SkipAll" : "SwitchMenu");
    engine.Pass(0.2);
  }
  EXPECT_FALSE(IsSeen("advance"));
  Await("screenOnButton");
  for (int i = 0; i < 20; ++i) CloseWhatIsTold();
  EXPECT_LE(Work::Count(), tasksAtHome) << "somebody still waits for what the story has hidden";
  EXPECT_THAT(errors, IsEmpty());
}

/// They come while the player reads, and are not kept.
TEST_F(StoryWalk, VoicesAreHeardAlsoWhereTheDiskHasNoRoomForThem) {
  GoHome();
  Files::SetFolders(Files::DataFolder(), "/dev/null/nothing");
  auto asked = ::Open(Navigator(), EpisodeVoiceSettingArgs{101});
  Tap("EpisodeVoiceSetting/OkButton");
  ASSERT_TRUE(Await(asked));
  Episodes().MoveToScenario(101, true).Forget();
  Await("advance");
  auto isHeard = [&] { return Get<IAudioManager>().IsVoicePlaying(); };
  for (int i = 0; i < 300 && !isHeard(); ++i) {
    engine.Pass(0.1);
    if (IsSaid()) (void)Hand::Tap("advance");
  }
  EXPECT_TRUE(isHeard());
  EXPECT_THAT(errors, IsEmpty());
}

/// However fast somebody taps: what is said, who stands there, with which face, and where it is belong together.
TEST_F(StoryWalk, NothingIsLateForWhoeverTapsAsFastAsTheyCan) {
  Open(101);
  auto& stage = Get<IBackgroundManager>();
  auto& names = Get<IScenarioService>();
  int checked = 0;
  for (int i = 0; i < 20000 && IsSeen("advance"); ++i) {
    (void)Hand::Tap(IsSeen("choice1") ? "choice1" : "advance");
    engine.Step(1.0 / 60);
    if (!IsSaid()) continue;
    auto said = TextOf("sentence");
    if (!script.contains(said)) continue;
    auto& frame = script.at(said);
    auto speaker = names.ReplaceUsernamePlaceholder(frame.Phrase.SpeakerName);
    if (!speaker.empty()) ASSERT_EQ(TextOf("speaker"), speaker) << said;  // otherwise the last name fades
    ASSERT_EQ(Cast(), CastOf(frame)) << said;
    if (!frame.Background.AssetId.empty()) ASSERT_TRUE(stage.Args().Key.ends_with(frame.Background.AssetId)) << said;
    ++checked;
  }
  EXPECT_GT(checked, 20);
  EXPECT_FALSE(IsSeen("advance"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, WhatComesIsLoadedWhileThePlayerReads) {
  Open(101);
  engine.Pass(20);
  line.Loses = [](auto&) { return true; };
  std::set<std::string> heard;
  for (int i = 0; i < 600 && heard.size() < 12; ++i) {
    engine.Pass(0.1);
    if (!IsSaid() || !script.contains(TextOf("sentence"))) continue;
    heard.insert(TextOf("sentence"));
    ASSERT_EQ(Cast(), CastOf(script.at(TextOf("sentence")))) << TextOf("sentence");
    (void)Hand::Tap("advance");
  }
  EXPECT_EQ(heard.size(), 12u);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, TheNextSceneIsThereWhenItsTurnComes) {
  GoHome();
  auto& db = Get<IMemoryDB>();
  auto scenes = db.ScenesMaster.GetByEpisodeMasterId[101];
  auto sameOrder = *scenes[1];
  sameOrder.Order = scenes[0]->Order;
  db.Update({sameOrder});
  MoveTo(Navigator(), ScenarioArgs{.SceneMasterId = scenes[0]->Id}).Forget();
  Await("advance");
  engine.Pass(20);
  line.Loses = [](auto& url) { return !url.contains("/api/") || url.contains("dataSource"); };
  auto second = Await(Episodes().DownloadSceneFrameMasters(scenes[1]->Id));
  ASSERT_FALSE(second.empty());
  auto next = ScenarioConfiguration::Read(std::string_view(second.front()->ConfigurationJson));
  auto isNext = [&] { return IsSaid() && TextOf("sentence") == next.Phrase.Text; };
  for (int i = 0; i < 3000 && !isNext(); ++i) {
    (void)Hand::Tap(IsSeen("choice1") ? "choice1" : "advance");
    engine.Pass(0.1);
  }
  EXPECT_TRUE(isNext()) << next.Phrase.Text;
  EXPECT_EQ(Cast(), CastOf(next));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, WhoReadsHearsNothingOfAGapBeforeTheNextSceneIsDue) {
  GoHome();
  auto scenes = Get<IMemoryDB>().ScenesMaster.GetByEpisodeMasterId[101];
  auto isOfNext = [place = "/" + std::to_string(scenes[1]->Id) + "/"](auto& url) { return url.contains(place); };
  line.Loses = isOfNext;
  MoveTo(Navigator(), ScenarioArgs{.SceneMasterId = scenes[0]->Id}).Forget();
  Await("advance");
  engine.Pass(30);
  EXPECT_FALSE(IsSeen("emergency/CancelButton"));
  line.Loses = nullptr;
  EXPECT_FALSE(Await(Episodes().DownloadSceneFrameMasters(scenes[1]->Id)).empty());
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, AStoryWhoseLastAnswerNobodyCanReadLeadsOnAndPaysAllTheSame) {
  GoHome();
  line.Spoils = [](auto& url) { return url.ends_with("/read"); };
  Await(Episodes().PostRead(101, false));
  EXPECT_TRUE(Episodes().IsReadEpisode(101));
  Tap("RewardModalWindow/OkButton");

  line.Spoils = nullptr;
  int sent = 0;
  line.Loses = [&](auto& url) { return url.ends_with("/read") && ++sent == 1; };
  Await(Episodes().PostRead(101, false));
  EXPECT_EQ(sent, 2) << "what was read before may still open a place";
}

TEST_F(StoryWalk, ThePlayerLooksBackSkipsAndLeaves) {
  Open(101);
  auto wait = [this](std::string_view item, const char* property, bool value) {
    for (int i = 0; i < 100 && Hand::Find(item).Get("line")[property].AsBool() != value; ++i) engine.Pass(0.1);
  };
  wait("sentence", "AtEnd", true);
  auto first = TextOf("sentence");
  Tap("advance");
  wait("sentence", "AtEnd", true);
  EXPECT_NE(TextOf("sentence"), first);

  Tap("SwitchMenu");
  Tap("OpenHistory");
  engine.Pass(1);
  Picture("story_backlog");
  Tap("resume#0");
  wait("sentence", "AtEnd", true);
  EXPECT_EQ(TextOf("sentence"), first);

  Tap("SwitchScreen");
  engine.Pass(0.5);
  EXPECT_FALSE(IsSeen("sentence"));
  Tap("advance");
  EXPECT_TRUE(IsSeen("sentence"));

  Tap("SwitchSkipSetting");
  Await("choice0");
  Picture("story_important");
  Tap("choice0");
  for (int i = 0; i < 1000 && IsSeen("advance"); ++i) {  // the next scene begins at its own pace
    (void)Hand::Tap(IsSeen("choice0") ? "choice0" : "advance");
    engine.Pass(0.1);
  }
  EXPECT_FALSE(IsSeen("advance"));
  Await("screenOnButton");
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, APlaceThatTrembledStandsStillAfterTheStory) {
  Try({{1, R"({"Phrase": {"Text": "ゆれてる！"}, "Background": {"ShakeAxisFlags": 1, "ShakeStrength": 20000}})"}});
  auto places = [this] {
    std::set<double> places;
    for (int i = 0; i < 60; ++i) {
      engine.Step(1.0 / 60);
      for (auto& panel : Hand::Find("background").Children()) {
        places.insert(panel.Offset().X);
        if (panel.Opacity() == 1) EXPECT_LT(panel.Children().front().OnCanvas().X, 1) << "its edge is seen";
      }
    }
    return places.size();
  };
  engine.Pass(1);
  EXPECT_GT(places(), 10u);
  for (int i = 0; i < 100 && IsSeen("advance"); ++i) {
    Film("the end of the story");
    (void)Hand::Tap("advance");
    engine.Pass(0.2);
  }
  Await("screenOnButton");
  engine.Pass(2);
  EXPECT_EQ(places(), 1u);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, FramesOfOneOrderAreToldOneAfterTheOther) {
  Try({{2, R"({"Phrase": {"Text": "二つ目"}})"},
       {1, R"({"Phrase": {"Text": "一つ目"}})"},
       {2, R"({"Phrase": {"Text": "三つ目"}})"}});
  std::vector<std::string> heard;
  for (int i = 0; i < 100 && IsSeen("advance"); ++i) {
    engine.Pass(0.2);
    if (!IsSaid()) continue;
    if (heard.empty() || heard.back() != TextOf("sentence")) heard.push_back(TextOf("sentence"));
    (void)Hand::Tap("advance");
  }
  EXPECT_THAT(heard, testing::ElementsAre("一つ目", "二つ目", "三つ目"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, AStoryThatGoesOnByItselfWaitsForNoEffectThatIsOver) {
  Try({{1, R"({"Phrase": {"Text": "ドーン！"}, "Background": {"ScreenAssetIds": ["Hinder"]}})"},
       {2, R"({"Phrase": {"Text": "まだ光ってる"}, "Background": {"ScreenAssetIds": ["Hinder"]}})"}});
  Tap("SwitchMenu");
  Tap("ApplyAutoNextSetting");
  Await("screenOnButton", 30);
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, ATitleThatWasLostOnItsWayIsThereTheNextTime) {
  constexpr auto Title = R"({"Phrase": {"TitleAssetId": "BattleNight"}})";
  line.Loses = [](auto& url) { return url.contains("VE/BattleNight"); };  // no other walk has it
  Try({{1, R"({"Phrase": {"Text": "はじまり、はじまり"}})"},
       {2, Title},
       {3, R"({"Phrase": {"Text": "……あれ？"}})"},
       {4, Title}});
  Tap("advance");
  for (int i = 0; i < 100 && TextOf("sentence") != "……あれ？"; ++i) engine.Pass(0.1);
  EXPECT_FALSE(IsSeen("titleCard"));
  line.Loses = {};
  TapUntil("advance", "titleCard");
}

TEST_F(StoryWalk, AStoryCanBeLeftWhileItsNextFrameLoads) {
  bool isLoading = false;
  line.Holds = [&](auto& url) {
    if (url.contains("TIBI/") && !std::exchange(isLoading, true)) line.Delay = 30;
    return false;
  };
  Try({{1, R"({"Phrase": {"Text": "それ、なに？"}, "Background": {"ScreenAssetIds": ["Hinder"]}})"},
       {2, R"({"Item1": {"AssetId": "10001"}, "Background": {"ScreenAssetIds": ["Hinder"]}})"}});
  ASSERT_TRUE(isLoading);
  line.Delay = 0.1;
  MoveToStartScene(Navigator()).Forget();
  Tap("startButton");
  Arrive();
  engine.Pass(40);
  EXPECT_TRUE(IsSeen("screenOnButton"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, TheGameCanEndWhileSomebodySpeaksWithoutAVoice) {
  Try({{1, R"({"Phrase": {"Text": "えっと、それはね、とっても長いお話なんだけれど、さいごまで聞いてくれる？",
                          "VoiceAssetIds": ["nothing"], "Speakers": [3]},
               "Character3": {"AssetId": "100101"}})"}});
  ASSERT_FALSE(IsSaid());
  game.reset();
  EXPECT_THAT(errors, IsEmpty());
}

/// The server had heard it: there is no second one of a choice that is made once.
TEST_F(StoryWalk, AChoiceOnWhichThePlayerGaveUpCounts) {
  constexpr i64 InTheClubroom = 1021;
  GoHome();
  MoveTo(Navigator(), ScenarioArgs{.SceneMasterId = InTheClubroom}).Forget();
  Await("advance");
  TapUntil("advance", "choice0");
  engine.Pass(5);
  server->Set().losesAnswers = true;
  server->Set().callsUntilDrop = 0;
  Tap("choice1");
  Tap("emergency/CancelButton");
  Tap("system/CancelButton");
  Ask(GetApiFlashes);
  engine.Pass(2);
  Tap("choice0");
  engine.Pass(1);
  EXPECT_TRUE(IsSeen("choice0"));
  Tap("choice1");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("choice0"));
}

/// Nothing is asked over what they read by then.
TEST_F(StoryWalk, AnAnswerThatFailsIsAskedForAgainOnlyWhereThePlayerStillIs) {
  constexpr i64 InTheClubroom = 1021;
  GoHome();
  MoveTo(Navigator(), ScenarioArgs{.SceneMasterId = InTheClubroom}).Forget();
  Await("advance");
  TapUntil("advance", "choice0");
  engine.Pass(5);
  line.Holds = [](auto& url) { return url.contains("/branchSelection/"); };
  Tap("choice1");
  Tap("SwitchMenu");
  Tap("OpenHistory");
  engine.Pass(1);
  Tap("resume#0");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("choice0"));
  Await("emergency/CancelButton", 60);
  Tap("emergency/CancelButton");
  Tap("system/CancelButton");
  engine.Pass(1);
  EXPECT_FALSE(IsSeen("choice0"));
}

TEST_F(StoryWalk, AFilmOnItsWayTellsSoAndCanBePassedOver) {
  Try({{1, R"({"Phrase": {"Text": "……あっ！"}})"},
       {2, R"({"Background": {"Type": 3, "AssetId": "stars"}})"},
       {3, R"({"Phrase": {"Text": "ながれ星！"}})"}},
      100'000);
  Tap("advance");
  engine.Pass(5);
  EXPECT_TRUE(IsSeen("waiting"));
  Picture("story_film_loading");
  Tap("advance");
  engine.Pass(2);
  EXPECT_FALSE(IsSeen("waiting"));
  EXPECT_EQ(TextOf("sentence"), "ながれ星！");
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, WhatAStoryBeginsWithCanBePassedOver) {
  Try({{1, R"({"Phrase": {"Text": "……ここは？"}, "Background": {"AssetId": "30122", "BgmAssetId": "10001"},
               "Character3": {"AssetId": "100101"}})"}},
      2'000);
  EXPECT_TRUE(IsSeen("waiting"));
  EXPECT_TRUE(IsSeen("SwitchMenu"));
  Picture("story_loading");
  Tap("advance");
  engine.Pass(2);
  EXPECT_EQ(TextOf("sentence"), "……ここは？");
  EXPECT_FALSE(IsSeen("waiting"));
  line.BytesPerSecond = 0;
  engine.Pass(2);
  EXPECT_THAT(Cast(), testing::ElementsAre(std::pair("100101", 0))) << "she still comes";
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, WhoSkipsWaitsForNothingThatTheyOnlyGlimpse) {
  Try({{1, R"({"Phrase": {"Text": "むかしむかし"}})"},
       {2,
        R"({"Phrase": {"Text": "教室で"}, "Background": {"AssetId": "20011"}, "Character3": {"AssetId": "100201"}})"},
       {3,
        R"({"Phrase": {"Text": "廊下で"}, "Background": {"AssetId": "20012"}, "Character3": {"AssetId": "100301"}})"},
       {4,
        R"({"Phrase": {"Text": "屋上で"}, "Background": {"AssetId": "20013"}, "Character3": {"AssetId": "100401"}})"},
       {5, R"({"Phrase": {"Text": "おしまい"}})"}},
      20'000);
  Tap("SwitchSkipSetting");
  engine.Pass(4);
  EXPECT_FALSE(IsSeen("advance"));
  EXPECT_THAT(errors, IsEmpty());
}

TEST_F(StoryWalk, AStudentWhoWasLostTakesThePlaceOfHerStandIn) {
  bool areLost = true;
  line.Loses = [&](auto& url) { return areLost && url.contains("/SCS/100901"); };
  Try({{1, R"({"Phrase": {"Text": "おまたせ！"}, "Character3": {"AssetId": "100901"}})"}});
  engine.Pass(10);
  Picture("story_stand_in");
  EXPECT_THAT(Cast(), testing::Not(testing::ElementsAre(std::pair("100901", 0))));
  areLost = false;
  engine.Pass(30);
  EXPECT_THAT(Cast(), testing::ElementsAre(std::pair("100901", 0)));
}

/// One that is passed by on the way doesn't keep the next from coming.
TEST_F(StoryWalk, TheSecondFilmOfASceneIsFetchedWhileThePlayerReads) {
  Try({{1, R"({"Phrase": {"Text": "まず、ひとつ"}})"},
       {2, R"({"Background": {"Type": 3, "AssetId": "nothing"}})"},
       {3, R"({"Phrase": {"Text": "もうひとつ！"}})"},
       {4, R"({"Background": {"Type": 3, "AssetId": "stars"}})"},
       {5, R"({"Phrase": {"Text": "ながれ星！"}})"}},
      100'000);
  engine.Pass(20);
  for (int i = 0; i < 100 && TextOf("sentence") != "もうひとつ！"; ++i) {
    (void)Hand::Tap("advance");
    engine.Pass(0.2);
  }
  engine.Pass(200);
  EXPECT_EQ(TextOf("sentence"), "もうひとつ！");
  Tap("advance");
  engine.Pass(1);
  EXPECT_TRUE(Get<IBackgroundManager>().ShownVideo().IsPlaying());
}
