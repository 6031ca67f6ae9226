#include "game_ui/home/home_stage.h"

#include "base/loop.h"
#include "base/motion/moves.h"
#include "engine/label.h"
#include "game_ui/kit/text_definition.h"

Task<> HomeStage::Show(HomeBackgroundView next) {
  constexpr double Seconds = 0.2;
  Hush();
  co_await FadeTo(spineContainer, 0, Seconds / 2);
  for (auto& place : students) {
    for (auto& [asset, student] : place) student->Instance.SetActive(false);
  }
  shown = std::move(next);
  std::vector<Task<>> entering;
  if (shown.Type == HomeBackgroundTypes::CharacterStand) {
    for (std::size_t i = 0; i < shown.Characters.size(); ++i) entering.push_back(Enter(i, shown.Characters[i]));
  }
  entering.push_back(background->TransitionTo(shown.Stage()));
  co_await WhenAll(std::move(entering));
  fading = FadeTo(spineContainer, 1, Seconds);
}

Task<> HomeStage::Enter(std::size_t place, HomeCharacter student) {
  auto& point = spinePoint[place];
  point.Set("position", student.Setting.Position);
  // Only the first one says who stands in front.
  point.Set("z",
            place == 0 ? shown.Characters[0].Setting.IsFrontPosition : !shown.Characters[0].Setting.IsFrontPosition);
  auto& figure = students[place][student.SpineAssetId];
  if (!figure) figure = co_await figures->RequestAdventureMecanim(student.SpineAssetId, point);
  figure->Instance.SetActive(true);
}

SpineMecanimPtr HomeStage::StudentAt(std::size_t place) const {
  if (shown.Type != HomeBackgroundTypes::CharacterStand) return nullptr;
  auto found = students[place].find(shown.Characters[place].SpineAssetId);
  return found == students[place].end() ? nullptr : found->second;
}

void HomeStage::Hush() {
  audio->StopVoice();
  speechBubble.Set("shown", false);
}

void HomeStage::Leave() {
  Hush();
  for (auto& place : students) place.clear();
  spineContainer.SetOpacity(0);
}

// ---- Speaking

Task<> HomeStage::Speak(HomeTurn turn, std::function<void(std::size_t)> began) {
  audio->StopVoice();
  auto speaker = StudentAt(turn.Speaker);
  for (auto i = turn.First; i < turn.Lines.size(); ++i) {
    auto& line = turn.Lines[i];
    began(i + 1);
    PlaceBubble(line, speaker);
    Task<> moving;
    if (shown.Type == HomeBackgroundTypes::CharacterAnimation && !line.SpineTrigger.empty()) {
      auto stage = shown.Stage();
      stage.Trigger = line.SpineTrigger;
      stage.WaitForLoop = true;
      moving = background->TransitionTo(stage);
    }
    co_await WhenAll(std::move(moving), Say(line, speaker));
  }
  began(0);
  speechBubble.Set("shown", false);
}

/// Below the chin of who stands in the room, so that it covers no face; at its own place in an animated scene.
void HomeStage::PlaceBubble(const HomeSpeechLine& line, const SpineMecanimPtr& speaker) {
  if (speaker) {
    auto chin = speaker->MecanimController->GetBoneFollowersPosition(MecanimController::DefaultBoneFollowerKey, "head");
    speechBubble.Call("pointTo", {chin->X, chin->Y, "below"});
  } else if (auto points = background->SpeechBubblePoints(); !points.empty()) {
    auto& [place, direction] = points.front();
    bool isRight = direction == SpeechBubbleDirection::RightTop || direction == SpeechBubbleDirection::RightBottom;
    speechBubble.Call("pointTo", {place.X, place.Y, isRight ? "right" : "left"});
  }
  speechBubble.Set("text", line.Text);
  speechBubble.Set("shown", true);
}

/// A line without a voice stays as long as it takes to read.
Task<> HomeStage::Say(const HomeSpeechLine& line, SpineMecanimPtr speaker) {
  SyncVoice voice;
  if (!line.VoiceAssetId.empty()) {
    voice = co_await audio->StartSyncVoice(
        AcquireCharacterSystemVoiceKey(std::to_string(line.CharacterMasterId), line.VoiceAssetId));
  }
  if (!voice.Loudness) {
    co_await Delay(TextDefinition::EstimateSecondsToRead(Label(speechBubble).Length()));
    co_return;
  }
  auto* mouth = speaker ? speaker->LipSyncAnimator : nullptr;
  if (mouth) mouth->Apply(voice.Loudness);
  co_await audio->WaitWhilePlaying(voice.Source);
  if (mouth) mouth->Stop();
}
