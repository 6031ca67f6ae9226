/*
 * Puts up the stage with only the services it needs. Shared services go into the root scope, the
 * layers are made from a file, and a child scope then builds the stage on two of them. Start binds
 * the panels if they are wanted and runs the skill playground. The destructor takes things down in
 * the opposite order.
 */
#include "battle/stage/playground/playground.h"

#include "app/audio_manager.h"
#include "app/local_settings.h"
#include "engine/asset_files.h"
#include "engine/engine.h"
#include "engine/templates.h"
#include "game_ui/kit/kit.h"
#include "ui_framework/bind.h"

namespace {

/// The files of a folder in place of bundles.
class FolderAssets : public IAddressablesAssetProvider {
 public:
  using Exposes = Interfaces<IAddressablesAssetProvider>;
  Task<> Initialize(std::string) override { co_return; }
  void SetCacheLimit(std::int64_t) override {}
  Task<> Reload() override { co_return; }
  // Says yes to every key, so a wrong one shows only in Load, where an empty file counts as
  // missing too.
  bool Exists(std::string_view) const override { return true; }
  std::vector<std::string> Keys() const override { return {}; }
  Task<std::expected<std::string, std::string>> Load(std::string key) override {
    auto bytes = co_await AssetFiles::Read(key);
    if (bytes.empty()) co_return std::unexpected("there is no such file");
    co_return bytes;
  }
  std::int64_t MissingBytes(const std::vector<std::string>&) const override { return 0; }
  Task<bool> Fetch(std::vector<std::string>, std::function<void(std::int64_t)>, StopToken) override { co_return true; }
};

}  // namespace

Playground::Playground() {
  Templates::Part<CameraManager>("Camera");
  for (auto* unused : {"Layout", "Background", "BackgroundPanel"}) Templates::RegisterPart(unused, [](auto&, auto&) {});
  RegisterAssetViews();
  root.Single<FolderAssets>();
  root.Single<LocalSettingsManager>();
  root.Single<UnusedInstanceManager>();
  root.Single<SpineAssetProvider>();
  root.Single<AudioManager>();
  root.Single<Metronome>();
  root.Scoped<BattleDataStorageModel>();
  RegisterStage(root);
  root.Scoped<SkillPlayground>();
  root.Scoped<PlaygroundHud>();

  layers = Templates::MakeFile("app/Root.qml", Engine::Main().Canvas(), true);
  // The camera manager is a part of the layers, so it can be registered only once they are made.
  root.Existing(*layers.GetBelow<CameraManager>());
  view = root.MakeChild();
  Get<Stage>().Build(layers.Find("scenes"), layers.Find("foreground"));
}

Playground::~Playground() {
  // The bindings refer to the hud, which lives in the view's scope, so they must go before it.
  bindings.Dispose();
  view->Release();
  Work::StopAll();
  layers.Destroy();
  root.Release();
}

Task<> Playground::Start(bool withHud) {
  if (withHud) {
    auto& hud = Get<PlaygroundHud>();
    // Fills the properties before the panels are bound to them; the panels are turned on last.
    hud.Show();
    auto panels = Templates::MakeFile("battle/stage/playground/PlaygroundHud.qml", layers.Find("overlay"), false);
    BindController(panels, hud, bindings);
    panels.SetActive(true);
  }
  co_await Get<SkillPlayground>().Start();
}
