/*
 * Builds figures from their files and keeps the one in a FigureView in step with its owner's key,
 * trigger and emotion. A new key starts two tasks: one loads the file and replaces the figure, the
 * other waits for that body, clears "isComing" and asks again if nothing came. Changes of trigger
 * or emotion go straight to the present figure, and a new figure is given the current values once
 * it is made.
 */
#include "assets/figures/figure_view.h"

#include "engine/asset_files.h"
#include "engine/picture.h"

namespace {

/// By the name of a face, or of a movement.
void Play(MecanimController& body, const std::string& trigger) {
  // Faces are tried first because only they go on to eyes and mouth: "Sad" is a face, while
  // "VictoryIn" falls through to the plain trigger. The loop needs the faces to be numbered
  // without gaps.
  for (auto face = FaceStates::Normal; face <= FaceStates::Custom; face = FaceStates(static_cast<int>(face) + 1)) {
    if (name_of(face) == trigger) return body.SetTriggerWithAdditionalActions(face);
  }
  body.SetTrigger(trigger);
}

}  // namespace

Element MakeFigure(const FigureFilePtr& file, const Element& parent, bool isOnPanel) {
  auto figure = MeshView::Make(parent, false);
  if (isOnPanel) {
    figure.Add<SkeletonController>(file);
  } else {
    figure.Add<MecanimController>(file);
  }
  if (file->Plan.FindSlot("eye") >= 0) figure.Add<BlinkAnimator>();
  if (file->Plan.FindSlot("mouth") >= 0) figure.Add<LipSyncAnimator>();
  figure.Add<EyeTrackingAnimator>();
  figure.Add<EmotionAnimator>();
  return figure;
}

// The actions hold plain pointers to components of this same figure, so they must not be copied to
// another one. Clearing first keeps a second call from doubling them. A figure made for a panel
// has no MecanimController and is left as it is.
void LinkFace(const Element& figure) {
  auto* body = figure.Get<MecanimController>();
  if (!body) return;
  body->AdditionalActions.clear();
  if (auto* eyes = figure.Get<BlinkAnimator>()) {
    body->AdditionalActions.push_back([eyes](FaceStates face, double) { eyes->TriggeringFacialState = face; });
  }
  if (auto* mouth = figure.Get<LipSyncAnimator>()) {
    body->AdditionalActions.push_back([mouth](FaceStates face, double) { mouth->SetFaceState(face); });
  }
}

void FigureView::OnMade() {
  listening += Owner().On("keyChanged", [this](const Value::List&) { Show(); });
  listening += Owner().On("triggerChanged", [this](const Value::List&) {
    if (auto* now = figure.Get<MecanimController>()) Play(*now, Owner().Get("trigger").AsText());
  });
  listening += Owner().On("emotionChanged", [this](const Value::List&) { ShowEmotion(); });
  Show();
}

void FigureView::OnShown() {
  // Asks again only when the last attempt has ended without a figure; one still under way is left
  // to finish.
  if (body.IsDone() && !figure) Show();
}

void FigureView::ShowEmotion() {
  auto* sign = figure.Get<EmotionAnimator>();
  if (sign) sign->SetEmotion(static_cast<EmotionTypes>(Owner().Get("emotion").AsWhole()));
}

void FigureView::OnDestroyed() {
  listening.Dispose();
  showing.Stop();
  late.Stop();
}

void FigureView::Show() {
  auto key = Owner().Get("key").AsText();
  Owner().Set("isComing", !key.empty());
  body = showing.Run([&] { return Show(key); });
  late.Run([&] { return Follow(key); }).Forget();
}

/// Ends the wait for a figure. One that was lost on its way still comes when the connection is back.
Task<> FigureView::Follow(std::string key) {
  auto* now = co_await OnItsOwn(body);
  if (now) (void)co_await Pictures::Prepare(now->File()->Plan.Texture);
  Owner().Set("isComing", false);
  if (now) co_return;
  // Taking the closure by value keeps its captures in the coroutine's own frame. The key they
  // refer to lives in the frame of Follow, which waits for AskAgain below.
  auto ask = [&](this auto) -> Task<> {
    body = showing.Run([&] { return Show(key); });
    co_await OnItsOwn(body);
  };
  co_await AssetFiles::AskAgain(key, [this] { return Owner().IsActive(); }, ask);
}

Task<MecanimController*> FigureView::Show(std::string key) {
  auto file = key.empty() ? nullptr : co_await LoadFigure(std::move(key));
  // The old figure stays until the new file has come or failed. It goes as well when the key is
  // empty.
  figure.Destroy();
  if (!file) co_return nullptr;
  figure = MakeFigure(file, Owner());
  auto* now = figure.Get<MecanimController>();
  // The links must be there before Play, since a face trigger reaches eyes and mouth only through
  // them.
  LinkFace(figure);
  figure.SetActive(true);
  Play(*now, Owner().Get("trigger").AsText());
  if (Owner().Get("emotion").AsWhole() != 0) ShowEmotion();
  co_return now;
}
