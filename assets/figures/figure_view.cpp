#include "assets/figures/figure_view.h"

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

void FigureView::OnMade() {
  auto show = [this](const Value::List&) { body = showing.Run([this] { return Show(Owner().Get("key").AsText()); }); };
  listening += Owner().On("keyChanged", show);
  listening += Owner().On("triggerChanged", [this](const Value::List&) {
    if (auto* now = figure.Get<MecanimController>()) now->SetTrigger(Owner().Get("trigger").AsText());
  });
  show({});
}

void FigureView::OnDestroyed() {
  listening.Dispose();
  showing.Stop();
}

Task<MecanimController*> FigureView::Show(std::string key) {
  auto file = key.empty() ? nullptr : co_await LoadFigure(std::move(key));
  figure.Destroy();
  if (!file) co_return nullptr;
  figure = MakeFigure(file, Owner());
  auto* now = figure.Get<MecanimController>();
  now->SetTrigger(Owner().Get("trigger").AsText());
  figure.SetActive(true);
  co_return now;
}
