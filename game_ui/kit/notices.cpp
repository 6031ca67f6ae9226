/*
 * Shows what lies over the screens: toasts, a block against touches, a mark where the pointer goes
 * down, and an emergency question. Toasts have two places, center and top, each with its own
 * sequence, so a new toast replaces only the one in its own place. Throw shows at once, while
 * ThrowInQueue lets banners follow one another and wait until no window is open. Of the emergency
 * questions at most one is pending; a newer one answers the older with a no.
 */
#include "game_ui/kit/notices.h"

#include "assets/keys.h"
#include "base/convert.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/motion/moves.h"
#include "base/same.h"
#include "engine/engine.h"
#include "engine/sight.h"
#include "engine/sound.h"
#include "engine/templates.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/kit_parts.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_definition.h"

namespace {

ToastArgs InShort(ToastArgs::Center::Frames frame, const std::string& text, const char* left, const char* right) {
  auto wing = [](const char* name) { return "<sprite name=" + std::string(name) + ">"; };
  return {.CenterArgs = ToastArgs::Center{frame, wing(left) + " " + text + " " + wing(right)}};
}

}  // namespace

// ---- Toasts

Tween ToastComponent::Show(const Element& toast, double duration, double interval) {
  toast.SetActive(true);
  toast.SetOpacity(0);
  // With a duration of 0.2 and an interval of 0.8 this takes 1.4 s: 0.2 in, 0.8 at rest, 0.4 out.
  return Sequence()
      .Append(FadeTo(toast, 1, duration))
      .Wait(interval)
      .Append(FadeTo(toast, 0, 2 * duration))
      .OnKill([toast] { toast.SetActive(false); });
}

void ToastComponent::DoublePress::Follow(const Button& button) {
  constexpr double Apart = 0.4;
  double now = Loop::Main().Time(TimeKind::Unscaled);
  bool isSoon = button == On && now < At + Apart;
  // Presses of one button at 0, 0.3 and 0.6 s are a first, a second and a first again: the press
  // after a second one starts a new pair, however soon it comes.
  IsSecond = isSoon && !IsSecond;
  On = button;
  At = now;
}
// The exact comparison holds only until the loop's time moves on, so it answers for the press
// being handled now and not for an earlier one.
bool ToastComponent::DoublePress::IsNow() const { return IsSecond && At == Loop::Main().Time(TimeKind::Unscaled); }

void ToastComponent::OnMade() {
  Button::Clicks().Subscribe(watching, [this](const Button& button) { press.Follow(button); });
  watching += Loop::Main().Every(Phase::Update, [this] {
    // The list is emptied before the walk, because placing a toast that is still too narrow puts
    // it back into the list.
    for (auto& toast : std::exchange(cramped, {})) {
      if (toast.IsActive()) PlaceWhereItCoversNothing(toast);
    }
  });
}

/// All pages have room between their title and the purse, and all windows beside their title.
void ToastComponent::PlaceWhereItCoversNothing(const Element& toast) {
  auto& canvas = Engine::Main().Canvas();
  // First it gets the whole width, so that its size tells what the text wants and not what it was
  // squeezed into the last time.
  toast.Set("room", canvas.Size().X);
  auto wanted = toast.Size().X;
  auto window = WindowInFront();
  auto place = FreePlaceFor(toast, window ? window : canvas);
  toast.Set("room", place.Width);
  toast.Set("at", place.X);
  std::erase(cramped, toast);  // thrown again, it is looked after once
  if (place.Width < wanted) cramped.push_back(toast);
}

void ToastComponent::Throw(ToastArgs args, double duration, double interval) {
  if (!args.SoundEffect.empty()) Sound::Cues()(args.SoundEffect);
  if (auto& shown = args.CenterArgs) {
    // Must come before Show: killing the old sequence switches the element off, which would
    // otherwise hide the new toast.
    centerSequence.Kill();
    center.Set("warns", shown->Type == ToastArgs::Center::Frames::PinkShort);
    center.Set("text", shown->Text);
    center.Set("heading", shown->AssetId.empty() ? "" : AcquireToastTextImageKey(shown->AssetId));
    if (shown->AssetId.empty()) PlaceWhereItCoversNothing(center);
    if (shown->PlayEffect) center.Call("sparkle");
    centerSequence = Show(center, duration, interval);
  } else if (auto& banner = args.TopArgs) {
    topSequence.Kill();
    top.Set("title", banner->Title);
    top.Set("body", banner->Body);
    PlaceWhereItCoversNothing(top);
    topSequence = Show(top, duration, interval);
  }
}

void ToastComponent::ThrowMessage(const std::string& message, double duration) {
  using enum ToastArgs::Center::Frames;
  Throw(InShort(BlueShort, message, TextSpriteName::WingBlueLeft, TextSpriteName::WingBlueRight), duration, 0.8);
}
void ToastComponent::ThrowWarning(const std::string& message, double duration) {
  // A warning from the second of two quick presses is dropped, and the toast of the first runs on
  // undisturbed.
  if (press.IsNow()) return;
  using enum ToastArgs::Center::Frames;
  Throw(InShort(PinkShort, message, TextSpriteName::WingPinkLeft, TextSpriteName::WingPinkRight), duration, 0.8);
}

Task<> ToastComponent::ThrowInQueue(ToastArgs args) {
  // Only the call that finds the queue at rest waits until it is over; calls made meanwhile add
  // their banner and return.
  bool begins = banners.AreOver();
  banners.Run([this, args = std::move(args)] { return ShowBanner(args); }).Forget();
  if (begins) co_await banners.Over();
}

Task<> ToastComponent::ShowBanner(ToastArgs args) {
  constexpr double SlideIn = 0.3, Reading = 1.4;
  // It would lie over what has just been won. The next window may follow at once.
  auto mustWait = [this] { return WindowInFront() || centerSequence.IsActive(); };
  SamePlayer isTheirs;
  // A banner counts as read once its sequence has run out, after 0.3 + 1.4 + 0.6 = 2.3 s. If a
  // window or a center toast comes in between, it is cut off and later shown again from the start.
  // A change of player ends it for good.
  for (bool isRead = false; !isRead;) {
    while (mustWait()) co_await Delay(0.4, TimeKind::Unscaled);
    if (!isTheirs) co_return;
    Throw({.TopArgs = args.TopArgs.value_or(ToastArgs::Top{}), .SoundEffect = AudioSoundEffectTypes::NoticeMission},
          SlideIn, Reading);
    top.Call("markDone");
    co_await Until([&] { return !topSequence.IsActive() || mustWait() || !isTheirs; });
    isRead = !topSequence.IsActive();
    topSequence.Kill();
  }
}

void ToastComponent::OnHidden() {
  centerSequence.Kill();
  topSequence.Kill();
}

// ---- Touch block

void TouchBlockComponent::TurnOn(bool withDimmed) {
  Owner().Set("dimmed", withDimmed);
  Owner().SetActive(true);
  Log::Info(withDimmed ? "touchBlock TurnOn withDimmed:True" : "touchBlock TurnOn withDimmed:False");
}

void TouchBlockComponent::TurnOff() {
  Owner().SetActive(false);
  Log::Info("touchBlock TurnOff");
}

// ---- Touches

void ClickController::OnMade() {
  watching += Loop::Main().Every(Phase::Update, [this] {
    auto& pointer = Engine::Main().Pointer();
    // The vertical position is turned around: with a height of 100, a press at 30 is shown at 70.
    if (pointer.WentDown) Owner().Call("show", {pointer.Position.X, Owner().Size().Y - pointer.Position.Y});
  });
}

// ---- Emergency modal

void EmergencyModalComponent::OnMade() {
  Owner().SetActive(false);
  (void)Owner().On("pressed", [this](const Value::List& arguments) {
    // The same number as ModalFrameButtonTypes::Ok; any other button counts as a no.
    constexpr std::int64_t Ok = 1;
    Answer(arguments.at(0).AsWhole() == Ok);
  });
}

Task<bool> EmergencyModalComponent::Open(ModalFrameArgs args, std::string body) {
  co_await OnItsOwn(closing);  // the question before is still leaving
  // Whoever asked before gets a no and is not left waiting for ever.
  if (auto older = std::exchange(pending, std::nullopt)) older->Complete(false);
  Owner().Set("frame", ToValue(args));
  Owner().Set("body", body);
  Owner().SetOpacity(1);
  Owner().SetActive(true);
  pending.emplace();
  // A copy is awaited, because Answer empties `pending` before it completes the question.
  auto answer = *pending;
  co_return co_await answer;
}

void EmergencyModalComponent::Answer(bool agreed) {
  // The first answer takes the question out, so another press while the window fades finds none
  // and does nothing.
  auto asked = std::exchange(pending, std::nullopt);
  if (!asked) return;
  auto leave = [](Element view) -> Task<> {
    co_await FadeTo(view, 0, 0.15).Unscaled();
    view.SetActive(false);
  };
  // Set before the asker goes on: if the answer leads straight to another question, Open finds
  // this fade and waits for it, and the window is not switched off under the new question.
  closing = leave(Owner());
  asked->Complete(agreed);
}

void RegisterNotices() {
  Templates::Part<ToastComponent>("Toast");
  Templates::Part<TouchBlockComponent>("TouchBlock");
  Templates::Part<ClickController>("Click");
  Templates::Part<EmergencyModalComponent>("EmergencyModal");
}
