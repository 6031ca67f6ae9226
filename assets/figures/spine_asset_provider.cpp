#include "assets/figures/spine_asset_provider.h"

#include "assets/figures/figure_view.h"
#include "assets/keys.h"
#include "engine/asset_files.h"
#include "engine/engine.h"
#include "engine/picture.h"

namespace {

struct KindRow {
  Key Key;
  std::string_view Dummy;  // who stands in
  bool MayBeMissing = false;
};

const KindRow& RowOf(FigureKinds kind) {
  static const KindRow rows[] = {
      {AcquireCharacterStandSpineKey, AcquireCharacterStandDummyKey.Text},
      {AcquireCharacterBackStandSpineKey, ""},
      {AcquireBackgroundSceneSpineKey, AcquireBackgroundSceneDummyKey.Text},
      {AcquireBackgoundCharacterSpineKey, AcquireBackgroundCharacterDummyKey.Text},
      {AcquireBattleExtraSkillSpineKey, AcquireExtraSkillDummyKey.Text},
      {AcquireBattleMecanimKey, "", true},
      {AcquireBattleCockpitKey, "SBCV/Dummy"},
      {AcquireSystemSpineKey, ""},
  };
  return rows[static_cast<std::size_t>(kind)];
}

}  // namespace

bool WasFigureLost(FigureKinds kind, std::string_view id) {
  auto& row = RowOf(kind);
  return AssetFiles::WasLost(row.Key(id)) || AssetFiles::WasLost(std::string(row.Dummy));
}

Task<> SpineAssetProvider::Preload(FigureKinds kind, std::string id) {
  auto file = co_await LoadFigure(RowOf(kind).Key(id));
  if (file) co_await Pictures::Prepare(file->Plan.Texture);
}

Task<bool> SpineAssetProvider::AwaitLost(FigureKinds kind, std::string id, std::function<bool()> isSeen) {
  if (!WasFigureLost(kind, id)) co_return false;
  auto& row = RowOf(kind);
  for (auto& key : {row.Key(id), std::string(row.Dummy)}) {
    auto ask = [&](this auto) -> Task<> { (void)co_await LoadFigure(key); };
    co_await AssetFiles::AskAgain(key, isSeen, ask);
    if (co_await LoadFigure(key)) break;
  }
  co_return true;
}

Task<SpineMecanimPtr> SpineAssetProvider::Request(FigureKinds kind, std::string id, Element parent, bool active) {
  auto& row = RowOf(kind);
  auto key = row.Key(id);
  // The canvas takes a figure whose parent goes away while it loads.
  auto place = [&] { return parent ? parent : Engine::Main().Canvas(); };
  for (auto& madeFrom : {key, std::string(row.Dummy)}) {
    if (madeFrom.empty()) continue;
    if (auto pooled = pool.TryRequest(madeFrom, place(), active)) co_return Lend(kind, key, madeFrom, pooled);
    auto file = co_await LoadFigure(madeFrom);
    if (!file) continue;
    auto figure = Lend(kind, key, madeFrom, MakeFigure(file, place(), kind == FigureKinds::Cockpit));
    co_await figure->Instance.Get<FigureController>()->Ready();
    figure->Instance.SetActive(active);
    co_return figure;
  }
  if (row.MayBeMissing) co_return nullptr;
  throw Error(Error::Kinds::NotImplemented, "nobody can stand in for " + key);
}

SpineMecanimPtr SpineAssetProvider::Lend(FigureKinds kind, std::string key, std::string madeFrom,
                                         const Element& instance) {
  SpineMecanimPtr figure(new SpineMecanim{.Key = std::move(key),
                                          .Instance = instance,
                                          .MecanimController = instance.Get<MecanimController>(),
                                          .SkeletonController = instance.Get<SkeletonController>(),
                                          .BlinkAnimator = instance.Get<BlinkAnimator>(),
                                          .EmotionAnimator = instance.Get<EmotionAnimator>(),
                                          .LipSyncAnimator = instance.Get<LipSyncAnimator>()},
                         [this, home = Hold(), madeFrom = std::move(madeFrom)](SpineMecanim* figure) {
                           Return(*figure, madeFrom);
                           delete figure;
                         });
  for (auto* component : instance.GetAll<Component>()) figure->Kept.push_back(component->Hold());
  instance.SetOffset({});
  instance.SetScale({1, 1});
  instance.SetRotation({});
  if (auto* body = figure->MecanimController) {
    body->AnimatorSpeedOverride.reset();
    body->AnimatorSpeed = 1;
    body->IsAnimatorEnabled = true;
    body->KeepAnimatorStateOnDisable = false;
    body->ResetMaterial();
    body->SetMaterialFloatValue(MecanimController::MaterialErosionPropertyName, 1);
    if (kind == FigureKinds::Battle) body->SetDitherDistance(-10);
  }
  LinkFace(instance);
  return figure;
}

void SpineAssetProvider::Return(SpineMecanim& figure, std::string madeFrom) {
  if (!figure.Instance) return;  // went with its screen
  if (auto* eyes = figure.BlinkAnimator) {
    eyes->SetEnabled(true);
    eyes->TriggeringFacialState.reset();
    eyes->facialState = FaceStates::Normal;
  }
  if (auto* mouth = figure.LipSyncAnimator) {
    mouth->Stop();
    mouth->SetFaceState(FaceStates::Normal);
  }
  figure.EmotionAnimator->SetEmotion(EmotionTypes::None);
  if (auto* body = figure.MecanimController) {
    body->ClearAllListeners();
    body->ResetValues();
  }
  figure.Instance.Get<FigureController>()->SetSkeletonAlpha(1);
  pool.Record(std::move(madeFrom), figure.Instance);
}
