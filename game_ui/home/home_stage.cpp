#include "game_ui/home/home_stage.h"

#include <algorithm>
#include <cmath>

#include "assets/keys.h"
#include "base/error.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/motion/moves.h"
#include "engine/engine.h"
#include "game_ui/kit/speaking.h"

namespace {

/// Nobody is seen through while one picture takes the place of another.
constexpr double WithTheRoom = 0.1;

/// Whether nobody who stands there has to leave the place or change clothes.
bool IsSameRoom(const HomeBackgroundView& now, const HomeBackgroundView& next) {
  if (now.Type != HomeBackgroundTypes::CharacterStand || next.Type != now.Type || next.AssetId != now.AssetId) {
    return false;
  }
  for (std::size_t i = 0; i < std::min(now.Characters.size(), next.Characters.size()); ++i) {
    if (now.Characters[i].SpineAssetId != next.Characters[i].SpineAssetId) return false;
  }
  return true;
}

}  // namespace

Task<> HomeStage::Show(HomeBackgroundView next) {
  return coming.Run([&] { return Bring(std::move(next)); });
}

Task<> HomeStage::Bring(HomeBackgroundView next) {
  speechBubble.Hide();
  bool stays = isComplete && IsSameRoom(shown, next);
  if (!stays) {
    isReady = isComplete = false;
    breathing.Stop();
    photo.Set("isTaken", false);
    fading = FadeTo(spineContainer, 0, WithTheRoom);
    co_await fading.Current().Await();
    for (auto& place : students) {
      for (auto& [asset, student] : place) student->Instance.SetActive(false);
    }
  }
  shown = std::move(next);
  std::vector<Task<>> entering;
  if (!stays) entering.push_back(Prepare(Room()));
  if (shown.Type == HomeBackgroundTypes::CharacterStand) Place(shown.Characters);
  for (std::size_t i = 0; i < spinePoint.size(); ++i) entering.push_back(Enter(i));
  Owner().Set("isLit", shown.Type == HomeBackgroundTypes::CharacterStand);
  co_await WhenAll(std::move(entering));
  if (stays) co_return;
  isReady = true;
  co_await Until([this] { return !isWaiting; });
  fading = FadeTo(spineContainer, 1, WithTheRoom);
  co_await background->TransitionTo(Room());
  isComplete = true;
  breathing.Run([this] { return Breathe(); }).Forget();
}

Task<> HomeStage::Come() {
  isWaiting = false;
  return Shown();
}

Task<> HomeStage::WaitUntil(const bool& isSo, double patience) {
  co_await Until([&isSo] { return isSo; }, patience);
}

void HomeStage::Place(const std::vector<HomeCharacter>& characters) {
  for (std::size_t i = 0; i < characters.size(); ++i) {
    spinePoint[i].Set("position", characters[i].Setting.Position);
    // Only the first one says who stands in front.
    spinePoint[i].Set("z", (i == 0) == characters.front().Setting.IsFrontPosition);
  }
}

/// The room in the light of the hour.
BackgroundManagerArgs HomeStage::Room() const {
  auto room = shown.Stage();
  if (shown.Type == HomeBackgroundTypes::CharacterStand) {
    auto light = Owner().Get("light");
    room.Tint = Color{light[0].AsNumber(), light[1].AsNumber(), light[2].AsNumber()};
  } else if (IsPhoto()) {
    room.Zoom = View(1, 0);
  } else {
    room.Aside = Owner().Get("free").AsNumber();
  }
  return room;
}

bool HomeStage::IsPhoto() const {
  return isAside && shown.Type != HomeBackgroundTypes::CharacterStand && !shown.AssetId.empty();
}

ZoomArgs HomeStage::View(double nearer, double seconds) const {
  Vec3 at;
  if (IsPhoto()) {
    auto frame = photo.OnCanvas(), whole = Owner().OnCanvas();
    at = {frame.X + frame.Width / 2 - whole.X - whole.Width / 2,
          frame.Y + frame.Height / 2 - whole.Y - whole.Height / 2};
    nearer = frame.Width / std::max(1.0, whole.Width);
  }
  return {.MoveArgs = ZoomArgs::Move{{at}, seconds, Ease::InOutSine},
          .ScaleArgs = ZoomArgs::Scale{nearer, seconds, Ease::InOutSine}};
}

void HomeStage::StandAside(bool on) {
  isAside = on;
  Owner().Set("aside", on ? 1 : 0);
  if (isComplete) breathing.Run([this] { return Breathe(); }).Forget();
}

/// The view comes a little nearer and goes back. Whoever stands in the room does not move with it, which gives it
/// depth. Between two breaths the hour may have changed.
Task<> HomeStage::Breathe() {
  constexpr double Nearer = 1.035, Seconds = 16, Dusk = 4;
  photo.Set("isTaken", IsPhoto());
  co_await background->Zoom(View(1, 0.28));
  for (auto light = Room().Tint;;) {
    for (double to : {Nearer, 1.0}) {
      co_await background->Zoom(View(to, Seconds));
    }
    auto room = Room();
    if (std::exchange(light, room.Tint) == room.Tint) continue;
    room.Duration = Dusk;
    co_await background->TransitionTo(room);
  }
}

/// The layers of the room follow the pointer, the nearer the farther.
void HomeStage::OnShown() {
  leaning = Loop::Main().Every(Phase::Update, [this] {
    constexpr double Pace = 3;
    double width = std::max(1.0, Owner().Size().X);
    double target = std::clamp(2 * Engine::Main().Pointer().Position.X / width - 1, -1.0, 1.0);
    double next = lean + (target - lean) * std::min(1.0, Loop::Main().Delta(TimeKind::Unscaled) * Pace);
    if (std::abs(next - lean) > 0.0005) Owner().Set("lean", lean = next);
  });
}

/// Who has her place there now.
std::string HomeStage::AssetAt(std::size_t place) const {
  bool isTaken = shown.Type == HomeBackgroundTypes::CharacterStand && place < shown.Characters.size();
  return isTaken ? shown.Characters[place].SpineAssetId : "";
}

SpineMecanimPtr HomeStage::StudentAt(std::size_t place) const {
  auto found = students[place].find(AssetAt(place));
  return found == students[place].end() ? nullptr : found->second;
}

Task<> HomeStage::Enter(std::size_t place) {
  auto asset = AssetAt(place);
  auto& known = students[place];
  if (!asset.empty() && !known.contains(asset)) {
    try {
      known[asset] = co_await figures->RequestAdventureMecanim(asset, spinePoint[place], false);
    } catch (const Error& missing) {
      Log::Warning(missing.what());  // the others are there
    }
    late.Start(AwaitLost(place, asset));
  }
  bool isThere = known.contains(asset);
  spinePoint[place].Set("isTaken", isThere);  // who was there fades
  if (!isThere) co_return;
  for (auto& [other, student] : known) student->Instance.SetActive(other == asset);
}

Task<> HomeStage::AwaitLost(std::size_t place, std::string asset) {
  if (!co_await figures->AwaitLost(FigureKinds::Adventure, asset, [this] { return isComplete; })) co_return;
  bool isSeen = AssetAt(place) == asset;
  if (isSeen) co_await FadeTo(spineContainer, 0, 0.2);
  students[place].erase(asset);
  if (isSeen) co_await Enter(place);
  if (isComplete) fading = FadeTo(spineContainer, 1, 0.2);
}

void HomeStage::StepAside() {
  coming.Stop();
  speechBubble.Hide();
  isComplete = false;
  breathing.Stop();
  fading = FadeTo(spineContainer, 0, WithTheRoom);
  Owner().Set("isLit", false);
}

void HomeStage::Leave() {
  coming.Stop();
  speechBubble.Hide();
  isReady = isComplete = false;
  breathing.Stop();
  isAside = false;
  background->Zoom(View(1, 0.2)).Forget();
  late.StopAll();
  for (auto& place : students) place.clear();
  spineContainer.SetOpacity(0);
}

double HomeStage::PartOfRoom(Vec2 pointer) const {
  auto room = spinePositionRange.OnCanvas();
  return std::clamp((pointer.X - room.X) / std::max(1.0, room.Width), 0.0, 1.0);
}

Task<> HomeStage::Greet() {
  std::vector<SpineMecanimPtr> greeting;
  for (std::size_t place = 0; place < shown.Characters.size(); ++place) {
    if (auto student = StudentAt(place)) greeting.push_back(std::move(student));
  }
  for (auto& student : greeting) student->MecanimController->SetTrigger("FirstCameraIn");
  co_await NextFrame();
  constexpr double Longest = 5;
  auto isStill = [](auto& student) { return student->MecanimController->CurrentStateLoops(); };
  co_await Until([&] { return std::ranges::all_of(greeting, isStill); }, Longest);
}

// ---- Speaking

Task<> HomeStage::Speak(HomeTurn turn, std::function<void(std::size_t)> began) {
  auto speaker = StudentAt(turn.Speaker);
  if (turn.First == turn.Lines.size()) speechBubble.Hide();
  for (auto i = turn.First; i < turn.Lines.size(); ++i) {
    auto& line = turn.Lines[i];
    began(i + 1);
    speechBubble.Apply(BubbleFor(line, speaker));
    co_await WhenAll(Move(line, speaker), Say(line, speaker));
  }
  began(0);
  speechBubble.StartHide();
}

/// Below the chin of who stands in the room, so that it covers no face; at its own place in an animated scene.
SpeechBubble::Args HomeStage::BubbleFor(const HomeSpeechLine& line, const SpineMecanimPtr& speaker) const {
  SpeechBubble::Args bubble{.Text = line.Text, .MaxTextWidth = 560};
  if (speaker) {
    auto& body = *speaker->MecanimController;
    bubble.Position = body.GetBoneFollowersPosition(MecanimController::DefaultBoneFollowerKey, "head");
  } else if (auto points = background->SpeechBubblePoints(); !points.empty()) {
    bubble.Position = points.front().first;
    bubble.Direction = points.front().second;
  }
  return bubble;
}

Task<> HomeStage::Move(HomeSpeechLine line, SpineMecanimPtr speaker) {
  if (speaker) speaker->MecanimController->SetTrigger(line.IsIdleSpeech ? "Animation_3_In" : "Animation_2_In");
  if (shown.Type != HomeBackgroundTypes::CharacterAnimation || line.SpineTrigger.empty()) co_return;
  auto stage = shown.Stage();
  stage.Trigger = line.SpineTrigger;
  stage.WaitForLoop = true;
  co_await background->TransitionTo(stage);
}

Task<> HomeStage::Say(HomeSpeechLine line, SpineMecanimPtr speaker) {
  auto voice = line.VoiceAssetId.empty()
                   ? ""
                   : AcquireCharacterSystemVoiceKey(std::to_string(line.CharacterMasterId), line.VoiceAssetId);
  return SpeakAloud(*audio, voice, std::move(speaker), static_cast<int>(speechBubble.Get("length").AsWhole()));
}
