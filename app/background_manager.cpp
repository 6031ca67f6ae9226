/*
 * Keeps a stage of two layers that take turns: a new background is filled into the transparent
 * one, fades in over the old one, and then the two swap roles. A request passes from
 * `TransitionTo` to `Show`, which has the layer fill itself with `Fill` and then places or moves
 * it with `Apply` or `Run`. `shown` tells which layer is in front, and the queries for points and
 * taps read that one. A newer request stops the older through its token, and both work on the same
 * incoming layer, so the token has to be looked at again after a wait.
 */
#include "app/background_manager.h"

#include <array>

#include "assets/keys.h"
#include "base/error.h"
#include "base/log.h"
#include "base/motion/moves.h"
#include "engine/asset_files.h"
#include "engine/drawing.h"

namespace {

// Indexed by the value of `BuiltInBackgroundTypes`, so both must keep the same order: `Sea` is 2
// and finds "sea". The first two entries just hold their places, since `Resolved` handles
// `EmptyWhite` and `Lobby` without a key.
constexpr std::array BuiltIn = {"",
                                "lobby",
                                "sea",
                                "portal",
                                "start_caution",
                                "actuator",
                                "simulate",
                                "vip",
                                "maze",
                                "maze_tower",
                                "spot",
                                "character_detail",
                                "circle",
                                "circle_top",
                                "character_profile_r",
                                "character_profile_sr",
                                "character_profile_ssr",
                                "cyber",
                                "quest_top"};

bool IsActor(BackgroundTypes type) {
  return type == BackgroundTypes::Spine || type == BackgroundTypes::AdventureSpine ||
         type == BackgroundTypes::ExtraSkillSpine || type == BackgroundTypes::FunctionalImage;
}

// Used for preparing and for showing alike, so that a picture loaded ahead is asked for under the
// same key later.
std::string PictureKeyOf(const BackgroundManagerArgs& args) {
  return args.Type == BackgroundTypes::DirectTexture ? "static:" + args.Key : args.Key;
}

/// Built-in backgrounds are plain white, nothing at all, or textures with fixed keys.
BackgroundManagerArgs Resolved(BackgroundManagerArgs args) {
  if (args.Type != BackgroundTypes::BuiltIn) return args;
  auto number = static_cast<std::size_t>(args.BuiltInType);
  // A negative enum value becomes a huge unsigned number in the cast, so this one comparison
  // catches it too.
  if (number >= BuiltIn.size()) throw Error(Error::Kinds::Argument, "there is no background " + std::to_string(number));
  if (args.BuiltInType == BuiltInBackgroundTypes::EmptyWhite) {
    args.Type = BackgroundTypes::Color;
    args.Tint = Color{};
  } else if (args.BuiltInType == BuiltInBackgroundTypes::Lobby) {
    // This happens after `TransitionTo` has turned away plain `None` requests. The lobby therefore
    // still reaches `Show` and empties the stage, while a request for `None` itself changes
    // nothing.
    args.Type = BackgroundTypes::None;
  } else {
    args.Type = BackgroundTypes::Texture;
    args.Key = AcquireFunctionalBackgroundAssetKey(BuiltIn[number]);
  }
  return args;
}

}  // namespace

// Equal coordinates count as left and as bottom. From (0, 0) to (3, -2) gives `RightBottom`, from
// a point to itself `LeftBottom`.
SpeechBubbleDirection GetDirectionFrom(Vec2 from, Vec2 to) {
  bool right = from.X < to.X, top = from.Y < to.Y;
  if (right) return top ? SpeechBubbleDirection::RightTop : SpeechBubbleDirection::RightBottom;
  return top ? SpeechBubbleDirection::LeftTop : SpeechBubbleDirection::LeftBottom;
}

Task<> Prepare(BackgroundManagerArgs args) {
  auto next = Resolved(std::move(args));
  bool isPicture = next.Type == BackgroundTypes::Texture || next.Type == BackgroundTypes::DirectTexture;
  if (!isPicture) co_return;
  AssetFiles::Awaited awaited(PictureKeyOf(next));
  co_await Pictures::Prepare(PictureKeyOf(next));
}

// ---- One layer

void BackgroundPanel::Clear() {
  // Comes first, because a tween that still ran would write its own offset, scale or blur over the
  // values reset below.
  Tween::KillOf(this);
  Actor.reset();
  video.Stop();
  image.SetKey("");
  image.SetTint({});
  color.SetActive(false);
  SetBlur(0);
  Owner().SetOffset({});
  Owner().SetScale({1, 1});
  holder.Set("clip", false);
  Shown = {};
}

// Takes a share from 0 to 1: 0.5 sets a blur of 20.
void BackgroundPanel::SetBlur(double amount) {
  constexpr double Softest = 40;
  image.Set("blur", Softest * amount);
}

// False means a video or figure that did not come, or a request that was stopped; the caller tells
// them apart by the token. A missing picture still counts as filled, and `None` leaves the layer
// empty and succeeds.
Task<bool> BackgroundPanel::Fill(BackgroundManagerArgs args, IStageActors& actors, StopToken stop) {
  Clear();
  Shown = args;
  Owner().Set("aside", IsActor(args.Type) ? 0 : args.Aside);  // a figure has its place in its picture
  auto tint = args.Tint.value_or(Color{});
  tint.A = 1;  // a background always ends opaque
  if (args.Type == BackgroundTypes::Color) {
    color.Set("color", Value::List{tint.R, tint.G, tint.B, 1.0});
    color.SetActive(true);
  } else if (args.Type == BackgroundTypes::Video) {
    video.SetLoop(args.Loop);
    video.SetMuted(true);
    if (!co_await video.Prepare(args.Key, stop)) co_return false;
    video.Play();
  } else if (IsActor(args.Type)) {
    auto actor = co_await actors.Request(args, holder);
    // A newer request may own this layer by now, so the actor stays in the local variable until
    // the token has been checked.
    if (stop.stop_requested() || !actor) co_return false;
    Actor = std::move(actor);
    image.SetKey(Actor->Scenery());
    co_await image.Drawn(stop);
    Actor->Play(args.Trigger, args.AnimationSpeed, args.OnEndAction);
  } else if (args.Type != BackgroundTypes::None) {
    image.SetTint(tint);
    image.SetKey(PictureKeyOf(args));
    co_await image.Drawn(stop);  // a missing picture has left its line in the log
  }
  co_return !stop.stop_requested();
}

// Jumps to where the zoom would end: the last point of the path and the final scale. Without a
// move or a scale it takes offset 0 or scale 1, the values that `Clear` leaves.
void BackgroundPanel::Apply(const ZoomArgs& zoom) {
  auto end = zoom.MoveArgs && !zoom.MoveArgs->Paths.empty() ? zoom.MoveArgs->Paths.back() : Vec3{};
  double scale = zoom.ScaleArgs ? zoom.ScaleArgs->To : 1;
  Owner().SetOffset({end.X, end.Y});
  Owner().SetScale({scale, scale});
  holder.Set("clip", scale < 1);  // made smaller it is a photograph, and ends at its edges
}

// Starts from the offset and scale that the layer has now and ends when all parts of the zoom have
// ended. Parts that are absent get no tween.
Task<> BackgroundPanel::Run(ZoomArgs zoom, StopToken stop) {
  std::vector<Task<>> moving;
  auto view = Owner();
  CompositeDisposable leaving;
  if (auto& scale = zoom.ScaleArgs) {
    holder.Set("clip", scale->To < 1);
    const double from = view.Scale().X, to = scale->To;
    constexpr double Slow = 0.01;  // so little in a second needs no more frames than `DriftsNow`
    // From 1 to 1.05 in 10 seconds is a drift, as 0.05 is less than 0.1; in 2 seconds it is not,
    // as the limit is then 0.02.
    const bool drifts = std::abs(to - from) < Slow * scale->Duration;
    auto write = [view, to, drifts](double now) {
      // The final value is written whatever `DriftsNow` says, or a slow zoom could stop just short
      // of its end.
      if (!drifts || now == to || DriftsNow()) view.SetScale({now, now});
    };
    scaling = Tween(from, to, scale->Duration, write).Ease(scale->Ease).Of(this);
    moving.push_back(scaling.Current().Await(stop));
  }
  if (auto& move = zoom.MoveArgs) {
    auto path = move->Paths;
    // The given points are only destinations. With the present offset in front, a single point is
    // enough for a move.
    path.insert(path.begin(), Vec3{view.Offset().X, view.Offset().Y, 0});
    auto write = [view](Vec3 now) { view.SetOffset({now.X, now.Y}); };
    travelling = AlongPath(path, move->Duration, write).Ease(move->Ease).Of(this);
    moving.push_back(travelling.Current().Await(stop));
  }
  if (auto strength = zoom.ShakeStrength) {
    // `place` is the offset at the start. Adding to it, not to the last shaken offset, keeps the
    // tremors from piling up.
    auto write = [view, place = view.Offset()](Vec3 by) { view.SetOffset(place + Vec2{by.X, by.Y}); };
    const ShakeStyle style{.Vibrato = 20, .Fades = false};
    view.Set("tremor", *strength);
    leaving += Disposable::Create([view] { view.Set("tremor", 0); });
    moving.push_back(Shake({*strength, *strength, 0}, 0.5, write, style).Of(this).Await(stop));
  }
  co_await WhenAll(std::move(moving));
  // A stopped zoom is not left halfway but put at its end.
  if (stop.stop_requested()) Apply(zoom);
}

// ---- The stage

bool BackgroundManager::IsShownAlready(const BackgroundManagerArgs& next) const {
  auto& now = Foreground().Shown;
  // The type decides first, and a front layer that is partly transparent does not count as shown.
  if (now.Type != next.Type || Foreground().Owner().Opacity() < 1) return false;
  if (next.Type == BackgroundTypes::None) return true;
  if (now.Key != next.Key || now.FunctionalType != next.FunctionalType || now.Tint != next.Tint) return false;
  if (now.Aside != next.Aside) return false;
  // For figures and plain colours a different zoom makes no difference. Videos, direct textures
  // and textures without a zoom go on to the next test and are filled anew.
  if (IsActor(next.Type) || next.Type == BackgroundTypes::Color) return true;
  // The same picture may still have to go to another place.
  if (next.Type != BackgroundTypes::Texture || !next.Zoom || next.Zoom->ShakeStrength) return false;
  // The names bind by position, so they follow the order of the members in `ZoomArgs`.
  auto& [move, scale, shake] = *next.Zoom;
  auto view = Foreground().Owner();
  return move && !move->Paths.empty() && Vec2{move->Paths[0].X, move->Paths[0].Y} == view.Offset() && scale &&
         Vec2{scale->To, scale->To} == view.Scale();
}

Task<> BackgroundManager::TransitionTo(BackgroundManagerArgs next) {
  if (next.Type == BackgroundTypes::None) co_return;
  // Checked before anything is stored or stopped, so a faulty request leaves the running one
  // alone.
  if (next.Type == BackgroundTypes::Color && !next.Tint) {
    throw Error(Error::Kinds::Argument, "color must be set when type is Color");
  }
  // Kept as it was asked for, before built-in types are resolved, so that `Args` can be passed in
  // again.
  args = next;
  auto resolved = Resolved(std::move(next));
  transition.request_stop();
  transition = StopSource();
  // `transition` may belong to a newer request after the first wait; this copy keeps telling about
  // this one.
  auto stop = transition.get_token();
  try {
    (void)co_await Show(resolved, stop);
    if (!stop.stop_requested()) late.Run([&] { return ShowLate(resolved, stop); }).Forget();
  } catch (const Cancelled&) {
    if (!stop.stop_requested()) throw;  // a newer request is no failure of this one
  }
}

/// Who was lost on her way still comes, while nothing else has been asked for. Somebody may have stood in for her.
Task<> BackgroundManager::ShowLate(BackgroundManagerArgs next, StopToken stop) {
  if (!co_await actors->AwaitLost(next) || stop.stop_requested()) co_return;
  Foreground().Shown.Key.clear();
  (void)co_await Show(next, stop);
}

/// False when it is not there in the end.
Task<bool> BackgroundManager::Show(BackgroundManagerArgs next, StopToken stop) {
  fade.Kill();  // of the request before
  // Asks for the front layer anew at each call, so it follows the swap below. Without an actor it
  // is true, and the wait ends.
  auto loops = [this] { return !Foreground().Actor || Foreground().Actor->IsLooping(); };
  auto fadeTo = [&](BackgroundPanel& panel, double opacity) {
    // Half the duration goes to each fade: 0.2 seconds are 0.1 for fading in and 0.1 for fading
    // out.
    fade = FadeTo(panel.Owner(), opacity, next.Duration / 2).Ease(next.Ease);
    return EndWaitOn(stop, fade.Current().Await());
  };
  if (IsShownAlready(next)) {
    bool plays = Foreground().Actor && !next.Trigger.empty();
    // Without a trigger the figure that stands there goes on undisturbed.
    if (plays) Foreground().Actor->Play(next.Trigger, next.AnimationSpeed, next.OnEndAction);
    if (Incoming().Owner().Opacity() > 0) co_await fadeTo(Incoming(), 0);  // another picture was on its way
    Incoming().Clear();
    if (plays && next.WaitForLoop) co_await Until(loops, stop);
    co_return true;
  }

  // Held by reference, as `Incoming()` means the other layer once `shown` has changed.
  auto& incoming = Incoming();
  incoming.Owner().SetOpacity(0);
  if (!co_await incoming.Fill(next, *actors, stop)) {
    // A request that was replaced also gets false here, but that is no failure to log. Either way
    // the old picture stays in front.
    if (!stop.stop_requested()) Log::Warning("the background " + next.Key + " cannot be shown");
    co_return false;
  }
  incoming.Owner().MoveLast();
  Task<> zooming;
  if (next.Zoom && next.Zoom->HasDuration()) {
    zooming = incoming.Run(*next.Zoom, stop);
  } else if (next.Zoom) {
    incoming.Apply(*next.Zoom);
  }

  if (next.Type == BackgroundTypes::None) incoming.Owner().SetOpacity(1);  // the old picture goes at once
  else co_await fadeTo(incoming, 1);
  // Up to here the queries answer for the old picture. From here on `Incoming()` is the old layer,
  // which is faded out and cleared below.
  shown = 1 - shown;  // it covers the old picture: a newer request fades in over this one
  if (next.WaitForLoop && incoming.Actor) co_await Until(loops, stop);
  co_await fadeTo(Incoming(), 0);
  Incoming().Clear();
  if (zooming) co_await OnItsOwn(zooming);
  co_return true;
}

void BackgroundManager::Blur(double duration) {
  // The panel is fixed when the call is made, so a swap does not carry the blur over to the new
  // picture. The tween belongs to that panel, whose `Clear` ends it and takes the blur away.
  blur = Tween(0, 1, duration, [panel = &Foreground()](double now) { panel->SetBlur(now); }).Of(&Foreground());
}

void BackgroundManager::SetActive(bool active) { Owner().SetActive(active); }

void BackgroundManager::OnShown() {
  for (auto* layer : panel) {
    if (layer->Shown.Type == BackgroundTypes::Video) layer->video.Play();
  }
}

// The stopped request is not taken up again by `OnShown`, which just lets videos go on. A late
// figure is given up too, as it shares the token.
void BackgroundManager::OnHidden() {
  transition.request_stop();
  for (auto* layer : panel) layer->video.Pause();
}

std::vector<IStageActor::Locator> BackgroundManager::LocatorPoints() const {
  return Foreground().Actor ? Foreground().Actor->Locators() : std::vector<IStageActor::Locator>();
}

std::vector<std::pair<Vec2, SpeechBubbleDirection>> BackgroundManager::SpeechBubblePoints() const {
  std::vector<std::pair<Vec2, SpeechBubbleDirection>> points;
  auto& actor = Foreground().Actor;
  if (!actor) return points;
  if (auto bubble = actor->Point("speech_bubble_point")) {
    // Without a face the direction is measured from the origin. A bubble at (120, 80) and a face
    // at (100, 100) give `RightBottom`.
    auto face = actor->Point("face_locator").value_or(Vec2{});
    return {{*bubble, GetDirectionFrom(face, *bubble)}};
  }
  for (auto& locator : actor->Locators()) {
    points.emplace_back(locator.Position, GetDirectionFrom(locator.ControlPosition, locator.Position));
  }
  return points;
}

std::map<SpineTapPositionTypes, std::pair<Vec2, double>> BackgroundManager::SpineTapBoneScreenPositions() const {
  std::map<SpineTapPositionTypes, std::pair<Vec2, double>> areas;
  auto& actor = Foreground().Actor;
  // Runs over `Position1` to `Position3` by their enum values; `Other` has no area of its own.
  for (int i = 1; actor && i <= 3; ++i) {
    auto number = "_" + std::to_string(i);
    auto center = actor->Point("tap_point_c", "tap_point_c" + number);
    auto edge = actor->Point("tap_point_r", "tap_point_r" + number);
    // The radius is the distance between the two points: a centre at (100, 100) and an edge at
    // (100, 140) make 40. An area that lacks either point is left out.
    if (center && edge) areas[static_cast<SpineTapPositionTypes>(i)] = {*center, (*center - *edge).Length()};
  }
  return areas;
}

std::optional<SpineTapPositionTypes> BackgroundManager::SpineTapPosition(Vec2 pointer) const {
  if (!Foreground().Actor) return std::nullopt;
  // The map is sorted, so where areas overlap the lowest position wins. The rim belongs to the
  // area, and a tap outside them all is `Other`.
  for (auto& [position, area] : SpineTapBoneScreenPositions()) {
    if ((pointer - area.first).Length() <= area.second) return position;
  }
  return SpineTapPositionTypes::Other;
}
