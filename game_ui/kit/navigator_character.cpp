#include "game_ui/kit/navigator_character.h"

#include "base/error.h"
#include "base/log.h"
#include "base/motion/moves.h"
#include "game_ui/kit/speaking.h"

Task<> NavigatorCharacter::Stand(std::string id) {
  constexpr double Seconds = 0.2;
  if (id == standing) co_return;
  Leave();
  standing = id;
  if (id.empty()) co_return;
  try {
    auto next = co_await figures->RequestAdventureMecanim(id, spinePoint);
    if (standing != id) co_return;  // somebody else has come meanwhile
    figure = std::move(next);
    fading = FadeTo(spinePoint, 1, Seconds);
  } catch (const Error& missing) {
    Log::Warning(missing.what());
  }
}

void NavigatorCharacter::Speak(std::string text, std::string_view voiceAssetId) {
  Hush();
  speaking.Run([&] { return Say(std::move(text), voiceAssetId.empty() ? "" : AcquireSystemVoiceKey(voiceAssetId)); })
      .Forget();
}

Task<> NavigatorCharacter::Say(std::string text, std::string voiceKey) {
  SpeechBubble::Args bubble{.Text = std::move(text), .MaxTextWidth = 560};
  if (figure && figure->MecanimController) {
    bubble.Position =
        figure->MecanimController->GetBoneFollowersPosition(MecanimController::DefaultBoneFollowerKey, "head");
  }
  speechBubble.Apply(bubble);
  co_await SpeakAloud(*audio, std::move(voiceKey), figure, static_cast<int>(speechBubble.Get("length").AsWhole()));
  speechBubble.StartHide();
}

void NavigatorCharacter::Hush() {
  if (!speaking.IsRunning()) return;
  speaking.Stop();
  speechBubble.Hide();
}

void NavigatorCharacter::Leave() {
  Hush();
  fading.Kill();
  if (spinePoint) spinePoint.SetOpacity(0);
  figure = nullptr;
  standing.clear();
}
