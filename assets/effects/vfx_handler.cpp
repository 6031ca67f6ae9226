/*
 * Loads an effect by its key, turns its file into views, emitters and a pose, and moves them on
 * once a frame. Load clears what was there, waits for the file and its pictures, and then lets
 * Begin start the stepping if the item is active. Each Step moves the emitters and lets the
 * timeline player write into the pose, before the views are redrawn and the cues go out as
 * signals. The views draw from the emitters and the pose, and these point into the file, so Clear
 * has to let go of them in that order.
 */
#include "assets/effects/vfx_handler.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

#include "assets/authored_files.h"
#include "assets/effects/projectiles.h"
#include "base/loop.h"

namespace {

/// "1,0.5": red, green, blue, alpha. What is missing stays.
void ReadColor(std::string_view text, Color& color) {
  for (auto* part : {&color.R, &color.G, &color.B, &color.A}) {
    // The last part has no comma, so find gives npos. Clamping end at once also keeps end + 1
    // below from wrapping to zero.
    auto end = std::min(text.find(','), text.size());
    ReadNumber(text.substr(0, end), *part);
    text.remove_prefix(std::min(end + 1, text.size()));
  }
}

/// "c1,0.5_i0.2": letters with their values.
std::map<char, std::string_view> Tokens(std::string_view text) {
  // "c1,0.5_i0.2" gives c "1,0.5" and i "0.2". The values are views into the text, which must
  // outlive the map. Of a repeated letter the last one counts, and empty pieces are skipped.
  std::map<char, std::string_view> tokens;
  while (!text.empty()) {
    auto end = std::min(text.find('_'), text.size());
    if (end > 0) tokens[text.front()] = text.substr(1, end - 1);
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return tokens;
}

LightFlashParameters LightFlashFrom(std::string_view text, const VfxSettings& settings) {
  LightFlashParameters flash{.LightColor = settings.flashLightColor, .ShadowColor = settings.flashShadowColor};
  auto tokens = Tokens(text);
  // A letter that is missing gives an empty view here, so with "i0.2" alone both colors stay those
  // of the settings and FlashOutDuration stays 0.3.
  ReadColor(tokens['c'], flash.LightColor);
  ReadColor(tokens['s'], flash.ShadowColor);
  ReadNumber(tokens['i'], flash.FlashInDuration);
  ReadNumber(tokens['o'], flash.FlashOutDuration);
  return flash;
}

DarkFlashParameters DarkFlashFrom(std::string_view text, const VfxSettings& settings) {
  DarkFlashParameters flash{.Color = settings.darkFlashLightColor};
  auto tokens = Tokens(text);
  ReadColor(tokens['c'], flash.Color);
  ReadNumber(tokens['i'], flash.FlashInDuration);
  ReadNumber(tokens['o'], flash.FlashOutDuration);
  return flash;
}

CameraNoiseParameters CameraNoiseFrom(std::string_view text) {
  CameraNoiseParameters noise;
  auto tokens = Tokens(text);
  double type = 0;
  ReadNumber(tokens['n'], type);
  // Any number but 1 leaves the noise at Shake, its default.
  if (type == 1) noise.NoiseType = CameraNoiseParameters::NoiseTypes::Wobble;
  ReadNumber(tokens['a'], noise.AmplitudeGain);
  ReadNumber(tokens['f'], noise.FrequencyGain);
  ReadNumber(tokens['d'], noise.Duration);
  return noise;
}

TimeStopParameters TimeStopFrom(std::string_view text) {
  TimeStopParameters stop;
  auto tokens = Tokens(text);
  ReadNumber(tokens['v'], stop.Value);
  ReadNumber(tokens['d'], stop.Duration);
  return stop;
}

}  // namespace

VfxHandler& VfxHandler::Make(std::string key, const Element& parent, bool active) {
  return MeshView::Make(parent, active).Add<VfxHandler>(std::move(key));
}

const VfxSettings& VfxHandler::Settings() const {
  // Stands in until a file is there, so callers need no check. A reference into the file itself
  // lasts only as long as the file is held.
  static const VfxSettings none;
  return file ? file->Settings : none;
}

// ---- Loading

void VfxHandler::OnMade() {
  // A key given at construction is final. Only without one is the item's value read, now and again
  // at each "keyChanged".
  if (!key.empty()) return BeginToLoad(key);
  auto read = [this] { BeginToLoad(Owner().Get("key").AsText()); };
  listening = Owner().On("keyChanged", [read](const Value::List&) { read(); });
  read();
}

void VfxHandler::OnDestroyed() {
  stepping.Dispose();
  listening.Dispose();
  loading.Stop();
}

void VfxHandler::BeginToLoad(std::string next) {
  // The lambda only refers to next, but Load takes its text by value, so the coroutine keeps a
  // copy of its own while it waits.
  ready = loading.Run([&] { return Load(std::move(next)); });
}

void VfxHandler::TryAgain() {
  // isLoaded is false while a load runs, so this cannot restart one halfway. It also stays false
  // for an empty key, which is not tried again.
  if (isLoaded && !file) BeginToLoad(key);
}

Task<bool> VfxHandler::Load(std::string next) {
  key = std::move(next);
  Clear();
  if (key.empty()) co_return false;
  file = co_await LoadVfx(key);
  if (file) {
    ShowPictures();
    ShowEmitters();
    if (auto& plan = Settings().ProjectileEmitter) Owner().Add<ProjectileEmitter>(*plan);
    for (auto& [bone, plan] : Settings().CustomProjectileEmitters) Owner().Add<ProjectileEmitter>(plan);
    if (Settings().LineSegment) Owner().Add<LineSegmentHandler>();
    for (auto& picture : pictures) co_await std::move(picture);
  }
  // Set after a failure too: Begin then runs without clip or emitters, and the first Step finds
  // nothing playing, hides the item and tells the end.
  isLoaded = true;
  if (Owner().IsActive()) Begin();
  co_return file != nullptr;
}

void VfxHandler::Clear() {
  isLoaded = false;
  // Stepping stops first, so that no Step meets a half-cleared effect, and the player lets go of
  // the clip before the file goes.
  stepping.Dispose();
  player.Play(nullptr);
  for (auto& view : std::exchange(views, {})) view.Destroy();
  pictures.clear();
  attached.clear();
  pose.reset();
  emitters.clear();
  file.reset();
}

MeshView& VfxHandler::Show(const std::string& picture) {
  // The reference holds only until the next Show, which may move the vector's elements.
  auto& view = views.emplace_back(MeshView::Make(Owner()));
  pictures.push_back(view.SetPicture(picture));
  return view;
}

void VfxHandler::ShowPictures() {
  if (!file->Pictures) return;
  // Points at the pictures' plan but shares ownership of the whole file, so the plan cannot vanish
  // under the pose.
  pose.emplace(std::shared_ptr<const FigurePlan>(file, &*file->Pictures));
  Show(file->Pictures->Texture).SetFill([this](Mesh& mesh) { pose->Draw(mesh); });
}

/// Those with the same picture are drawn together.
void VfxHandler::ShowEmitters() {
  std::map<std::string, std::vector<const Emitter*>> byPicture;
  // emitters is a deque, so these pointers stay good while more are added at its end. Pictures
  // "a", "b", "a" give two views, the first drawing two emitters.
  for (auto& plan : file->Emitters) byPicture[plan.Picture].push_back(&emitters.emplace_back(plan));
  for (auto& [picture, group] : byPicture) {
    auto view = Show(picture);
    view.SetFill([view, group](Mesh& mesh) {
      for (auto* emitter : group) emitter->Draw(mesh, view.PictureSize());
    });
  }
}

void VfxHandler::Attach(const Element& target, std::size_t slotIndex) {
  // A pose exists only if the file has pictures, and their view was made first, so views.front()
  // below is theirs.
  if (slotIndex >= Settings().AttachementSlots.size() || !pose) return;
  constexpr double Size = 1.5;
  for (auto& [item, slot] : attached) {
    if (slot == slotIndex) item.SetActive(false);
  }
  // Drops the target's earlier entry, so that an item that changes its slot follows one bone only.
  // Others of this slot stay listed, but hidden.
  std::erase_if(attached, [&](auto& one) { return !one.item || one.item == target; });
  attached.push_back({target, slotIndex});
  views.front().Take(target);
  target.SetScale({Size, Size});
  target.SetActive(true);
  Hang(attached.back());
}

void VfxHandler::Hang(const Attached& one) const {
  constexpr double Below = 1000;
  int bone = pose->Plan().FindBone(Settings().AttachementSlots[one.slot]);
  if (bone < 0) return;
  auto stance = pose->Of(bone);
  // The point lies 1000 units down the bone's own axis, so it swings round as the bone turns. With
  // XX 0 and YX 1 the item is turned by 90 degrees.
  one.item.SetOffset(stance(0, -Below));
  one.item.SetRotation({0, 0, std::atan2(stance.YX, stance.XX) * 180 / std::numbers::pi});
}

// ---- Playing

bool VfxHandler::IsEndless() const {
  if (!file) return false;
  // With a clip the emitters have no say: it is endless if it loops without an end cue. Without
  // one, a single endless emitter is enough.
  if (file->Clip) return file->Clip->Loops && !file->Clip->HasCue("VFX_EVENT_End");
  return std::ranges::any_of(file->Emitters, &EmitterPlan::Endless);
}

void VfxHandler::Play() {
  // Showing the item leads to OnShown, which begins it, so Begin is not called here as well.
  if (!Owner().IsActiveSelf()) return Owner().SetActive(true);
  if (isLoaded) Begin();
}
void VfxHandler::Play(int orderInLayer) {
  SetOrderInLayer(orderInLayer);
  Play();
}
void VfxHandler::SetOrderInLayer(int orderInLayer) { Owner().Set("z", orderInLayer); }

void VfxHandler::OnShown() {
  if (isLoaded) Begin();
}

void VfxHandler::Begin() {
  hasEnded = false;
  for (auto& emitter : emitters) emitter.Clear();
  PlayEmitters();
  if (file && file->Clip) player.Play(&*file->Clip);
  ShowMoment(0);  // nothing is seen at rest first
  stepping.Dispose();
  stepping = Loop::Main().Every(Phase::Pose, [this] { Step(); });
  if (!Settings().AudioClip.empty()) OnEnabled(Settings().AudioClip);
}

void VfxHandler::PlayEmitters() {
  for (auto& emitter : emitters) emitter.Play();
}
void VfxHandler::StopEmitters() {
  for (auto& emitter : emitters) emitter.Stop();
}

TimelinePlayer::Step VfxHandler::ShowMoment(double later) {
  // The pose goes back to rest before the player writes to it, so nothing lingers from the last
  // moment. Items are hung after that, when the bones have their new places.
  if (pose) pose->Rest();
  auto step = player.Advance(later, *this);
  for (auto& one : attached) Hang(one);
  for (auto& view : views) view.Redraw();
  return step;
}

void VfxHandler::Step() {
  auto alive = Hold();  // whoever hears of its end may take it away
  double seconds = Loop::Main().Delta() * speed;
  for (auto& emitter : emitters) emitter.Step(seconds);
  // Asked before the player moves on, so that a clip that runs out tells its end once and not in
  // each later frame.
  bool wasOver = player.IsOver();
  auto step = ShowMoment(seconds);
  if (!player.Clip()) {
    if (std::ranges::none_of(emitters, &Emitter::IsPlaying)) {
      // Hidden before the end is told, so that a listener who plays it again at once is not
      // undone.
      Owner().SetActive(false);
      End();
    }
    return;
  }
  bool endsSilently = !wasOver && player.IsOver() && !player.Clip()->HasCue("VFX_EVENT_End");
  for (auto& cue : step.Cues) Cue(cue.Name, cue.Argument);
  if (endsSilently) End();
}

void VfxHandler::End() {
  // A looping clip with an end cue will reach it again, so its end is still to come.
  hasEnded = !file || !file->Clip || !file->Clip->Loops;
  OnEndEventReceived();
}

void VfxHandler::Write(const std::string& path, const Value& value) {
  // "time" drives the line segment if the item has one. Otherwise it goes to the pose like any
  // other path.
  auto* beam = path == "time" ? Owner().Get<LineSegmentHandler>() : nullptr;
  if (beam) return beam->Show(value.AsNumber());
  if (pose) pose->Write(path, value);
}

void VfxHandler::Cue(const std::string& name, const Value& argument) {
  auto& text = argument.AsText();
  if (name == "VFX_EVENT_End") End();
  if (name == "VFX_EVENT_Action") OnActionEventReceived(Settings().afterEffectPrefab);
  if (name == "VFX_EVENT_LightFlash") OnLightFlashEventReceived(LightFlashFrom(text, Settings()));
  if (name == "VFX_EVENT_DarkFlash") OnDarkFlashEventReceived(DarkFlashFrom(text, Settings()));
  if (name == "VFX_EVENT_CameraNoise") OnCameraNoiseEventReceived(CameraNoiseFrom(text));
  if (name == "VFX_EVENT_TimeStop") OnTimeStopEventReceived(TimeStopFrom(text));
}
