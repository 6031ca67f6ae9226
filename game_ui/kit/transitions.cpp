/*
 * Describes how views come and go as `Movement` values, and plays them. `AddArrival` and
 * `AddDeparture` read the word in a view's template and add the matching components;
 * `RegisterTransitions` makes them the defaults. `Moves` runs a movement in two steps: `Prepare`
 * puts the view in its starting state, then `Playback` sounds the cue and awaits the tween. Phone
 * views differ, as one may take over from another that is already shown: arrival and departure
 * then both wait for the template's `follows` to turn false instead of sliding.
 */
#include "game_ui/kit/transitions.h"

#include "base/loop.h"
#include "base/motion/moves.h"
#include "engine/engine.h"
#include "engine/sound.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/kit_parts.h"
#include "game_ui/kit/sound_effects.h"

namespace {

Movement With(std::string soundEffect, Movement movement) {
  movement.SoundEffect = std::move(soundEffect);
  return movement;
}

/// All parts move together.
Movement Slide(std::vector<std::string> parts, opt<double> from, double to, double seconds) {
  // Holds its own copy of the names, because the two functions built from it run long after
  // `Slide` has returned.
  auto each = [parts](const Element& view, auto act) {
    for (auto& part : parts) act(view.Find(part));
  };
  return {.Prepare =
              [=](const Element& view) {
                // Without `from`, as in `SlideOut`, the parts set off from wherever they are at
                // that moment.
                if (from) each(view, [=](const Element& part) { part.SetOffset({0, *from}); });
              },
          .Play =
              [=](const Element& view) {
                // Every tween goes in at time 0; appended one after another, three parts would
                // take three times as long.
                Sequence all;
                each(view,
                     [&](const Element& part) { all.Insert(0, SlideTo(part, {0, to}, seconds).Ease(Ease::OutQuart)); });
                return all;
              }};
}

/// The word that a view's template has for it.
std::string ArrivalOf(const Element& view) { return view.Get("arrival").AsText(); }

}  // namespace

Movement CanvasGroupAlphaIn(double seconds) {
  return {.Prepare = [](const Element& view) { view.SetOpacity(0); },
          .Play = [=](const Element& view) { return FadeTo(view, 1, seconds); }};
}
Movement CanvasGroupAlphaOut(double seconds) {
  // No `Prepare`: the fade starts from the present opacity, so a view stopped halfway in doesn't
  // flash up first.
  return {.Play = [=](const Element& view) { return FadeTo(view, 0, seconds); }};
}
/// Until the next page comes there is as much to see as possible.
Movement PageOut() {
  constexpr double Seconds = 0.16;
  // The curve starts slowly: halfway, after 0.08 seconds, only a quarter of the fade is done and
  // the page still has an opacity of 0.75.
  return {.Play = [](const Element& view) {
    NoBackdropStays();
    return FadeTo(view, 0, Seconds).Ease(Ease::InQuad);
  }};
}
/// The sheet springs towards the player.
Movement ModalIn() {
  auto fade = CanvasGroupAlphaIn();
  auto play = [fade](const Element& view) {
    view.Call("pop");
    return fade.Play(view);
  };
  return {fade.Prepare, play, AudioSoundEffectTypes::OpenPop};
}
Movement SlideIn(std::vector<std::string> parts, double from, double seconds) {
  return Slide(std::move(parts), from, 0, seconds);
}
Movement SlideOut(std::vector<std::string> parts, double to, double seconds) {
  return Slide(std::move(parts), std::nullopt, to, seconds);
}
Movement TransformScaleIn(double scale, double seconds) {
  return {.Prepare = [](const Element& view) { view.SetScale({0, 0}); },
          .Play = [=](const Element& view) { return ScaleTo(view, scale, seconds); }};
}
Movement TransformScaleOut(double seconds) {
  return {.Play = [=](const Element& view) { return ScaleTo(view, 0, seconds); }};
}

template <class Way>
void Moves<Way>::Prepare() {
  // Stops a tween still running, which would otherwise go on moving the view away from the state
  // set here.
  Kill();
  if (movement.Prepare) movement.Prepare(this->Owner());
}
template <class Way>
Task<> Moves<Way>::Playback() {
  if (!movement.SoundEffect.empty()) Sound::Cues()(movement.SoundEffect);
  // The slot keeps hold of the tween so that `Kill` can reach it while the task waits.
  return (running = movement.Play(this->Owner())).Await();
}
// The bodies of the template live in this source, so each kind of transition needs its line here
// or it won't link.
template class Moves<InTransition>;
template class Moves<OutTransition>;

// ---- The player's phone

namespace {

/// Another feature of the phone, which is in the player's hand already.
Element PhoneBeside(const Element& view) {
  // Takes the first active sibling whose word is "device", and gives back an empty element if
  // there is none.
  for (auto& other : view.Parent().Children()) {
    if (other != view && other.IsActive() && ArrivalOf(other) == "device") return other;
  }
  return {};
}

/// Comes from below; or onto the phone that is there, out of what was touched.
class PhoneIn : public MovesIn {
 public:
  PhoneIn() : MovesIn(With(AudioSoundEffectTypes::OpenDevice, SlideIn({"device"}, -1500, 0.3))) {}
  void Prepare() override {
    // Decided once here and read again by `OnShown` and `Playback`, so `Prepare` has to come
    // before both.
    before = PhoneBeside(Owner());
    Owner().Set("follows", bool(before));
    if (!before) return MovesIn::Prepare();
    // The base's `Prepare` is skipped on this path, so the running tween is stopped here and the
    // phone put in its place, even if a slide had left it at -1500.
    Kill();
    Owner().Find("device").SetOffset({0, 0});
  }
  void OnShown() override {
    // The order matters: the new view is moved last and so ends up above the phone it grows on.
    if (before) before.MoveLast(), Owner().MoveLast();  // in front of the backdrop, both of them
  }
  Task<> Playback() override {
    if (!before) return MovesIn::Playback();
    auto touched = Engine::Main().Pointer().Position;
    // The base's `Playback` isn't called, so neither the slide nor the opening sound is played;
    // the template does the growing from the point touched.
    Owner().Call("grow", {touched.X, touched.Y});
    return IsThere(Owner());
  }
  static Task<> IsThere(Element view) {
    // Also ends when the view is gone, or whoever waits for it would wait forever.
    co_await Until([view] { return !view || !view.Get("follows").AsBool(); });
  }

 private:
  Element before;
};

class PhoneOut : public MovesOut {
 public:
  PhoneOut() : MovesOut(SlideOut({"device"}, -1500, 0.2)) {}
  Task<> Playback() override {
    co_await NextFrame();  // what follows it comes at the same time
    auto next = PhoneBeside(Owner());
    // With another phone there this one stays still beneath it until that has finished growing;
    // only the last phone slides out.
    if (next) co_await PhoneIn::IsThere(next);
    else co_await MovesOut::Playback();
  }
};

}  // namespace

void AddArrival(const Element& view) {
  auto word = ArrivalOf(view);
  if (word == "device") {
    view.Add<BackdropIn>();
    view.Add<PhoneIn>();
  } else if (word == "modal") {
    view.Add<BackdropIn>();
    view.Add<MovesIn>(ModalIn());
  } else {
    // "atOnce" is a fade of zero seconds, so it passes through the same steps as any other page.
    view.Add<MovesIn>(CanvasGroupAlphaIn(word == "atOnce" ? 0 : InTransition::DefaultDuration));
  }
}
void AddDeparture(const Element& view) {
  auto word = ArrivalOf(view);
  if (word == "device") {
    view.Add<BackdropOut>();
    view.Add<PhoneOut>();
  } else if (word == "modal") {
    view.Add<BackdropOut>();
    view.Add<MovesOut>(With(AudioSoundEffectTypes::ClosePop, CanvasGroupAlphaOut()));
  } else {
    // "atOnce" has no case of its own here: such views leave with the ordinary page fade.
    view.Add<MovesOut>(PageOut());
  }
}

void RegisterTransitions() {
  // Has to come first, since clearing afterwards would take away the two defaults set below.
  Transitions::ClearDefaults();
  Transitions::ApplyDefaultIn(&AddArrival);
  Transitions::ApplyDefaultOut(&AddDeparture);
}
