/*
 * Brings a figure into the template and lets her speak. Stand notes the wanted id in `standing`,
 * and a figure that has finished loading is taken only if that id is still the same. Speech, the
 * wait for a late figure and the fading run beside each other, so Leave ends all three before it
 * gives the figure back.
 */
#include "game_ui/kit/navigator_character.h"

#include "base/error.h"
#include "base/log.h"
#include "base/motion/moves.h"
#include "game_ui/kit/speaking.h"

namespace {

constexpr double Seconds = 0.2;

}  // namespace

Task<> NavigatorCharacter::Stand(std::string id) {
  if (id == standing) co_return;
  Leave();
  standing = id;
  if (id.empty()) co_return;
  co_await Come(id);
  if (standing == id) late.Run([&] { return AwaitLost(id); }).Forget();
}

Task<> NavigatorCharacter::AwaitLost(std::string id) {
  auto isSeen = [this] { return Owner().IsActive(); };
  if (!co_await figures->AwaitLost(FigureKinds::Adventure, id, isSeen)) co_return;
  co_await FadeTo(spinePoint, 0, Seconds);
  if (figure) figure->Instance.SetActive(false);  // while it speaks, it is still held
  co_await Come(id);
}

Task<> NavigatorCharacter::Come(std::string id) {
  try {
    auto next = co_await figures->RequestAdventureMecanim(id, spinePoint);
    if (standing != id) co_return;  // somebody else has come meanwhile
    figure = std::move(next);
    fading = FadeTo(spinePoint, 1, Seconds);
  } catch (const Error& missing) {
    // A figure that cannot be had is only logged: Stand ends as usual, and Speak works without
    // one.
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
  // A speech that came to its end has already begun to hide its bubble; only one cut short needs
  // it hidden at once.
  if (!speaking.IsRunning()) return;
  speaking.Stop();
  speechBubble.Hide();
}

void NavigatorCharacter::Leave() {
  Hush();
  // Otherwise a figure still awaited could appear after she has left.
  late.Stop();
  fading.Kill();
  if (spinePoint) spinePoint.SetOpacity(0);
  figure = nullptr;
  standing.clear();
}
