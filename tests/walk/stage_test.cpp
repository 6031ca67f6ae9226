#include "api/connection/error_handler.h"
#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "assets/text_videos.h"
#include "tests/walk/walk.h"

/// What stands behind every screen, with the world's own pictures and sounds.
TEST_F(Walk, TheStageChangesBetweenAllKindsAndSounds) {
  HasAgreed();
  Start();
  Await("startButton");
  auto& services = game->Services();
  auto& stage = services.Get<IBackgroundManager>();
  auto show = [&](const std::string& name, const Task<>& change) {
    engine.Pass(1.5);
    EXPECT_TRUE(change.IsDone()) << name;
    Picture("stage_" + name);
  };
  show("picture", stage.TransitionTo(BuiltInBackgroundTypes::Sea));
  auto film = services.Get<IVideoAssetProvider>().LoadTitleVideo();
  engine.Pass(0.5);
  ASSERT_TRUE(film.Result());
  show("video", stage.TransitionToVideo(*film.Result()));
  EXPECT_TRUE(stage.ShownVideo().IsPlaying());
  show("colour", stage.TransitionToEmpty({1, 0.8, 0.9, 1}));
  EXPECT_FALSE(stage.ShownVideo().IsPlaying());
  show("figure", stage.TransitionTo({.Type = BackgroundTypes::Spine, .Key = "100101"}));
  EXPECT_FALSE(stage.SpeechBubblePoints().empty());
  show("place",
       stage.TransitionTo(
           {.Type = BackgroundTypes::FunctionalImage, .Key = "1", .FunctionalType = BackgroundFunctionalTypes::Spot}));
  EXPECT_TRUE(stage.SpeechBubblePoints().size() == stage.LocatorPoints().size());

  auto& audio = services.Get<IAudioManager>();
  EXPECT_TRUE(audio.GetCurrentBgmTimeSamples());
  auto voice = audio.StartSyncVoice(AcquireCharacterSystemVoiceKey("100101", "Title"));
  engine.Pass(0.4);
  ASSERT_TRUE(voice.IsDone() && voice.Result().Started);
  EXPECT_GT(voice.Result().Loudness->Value(), 0);
  EXPECT_THAT(errors, testing::IsEmpty());

  auto& troubles = services.Get<IErrorHandler>();
  troubles.ThrowError("一つ目");
  troubles.ThrowError("二つ目", IErrorHandler::ActionTypes::ReturnToTitle);
  Tap("CancelButton");
  Tap("OkButton");
  engine.Pass(1);
  Await("startButton");
}
