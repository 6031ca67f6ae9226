#include "battle/stage/cache.h"

#include <algorithm>
#include <ranges>

#include "assets/effects/vfx_handler.h"
#include "engine/templates.h"

Task<> Cache::Preload(std::vector<std::string> keys) {
  std::vector<Task<>> all;
  for (auto& key : keys) {
    if (key.empty() || objects.contains({StageLayers::World, key}) || preloads.contains(key)) continue;
    auto load = [](Cache& cache, std::string key) -> Task<> { co_await cache.TryAcquireSceneObject(std::move(key)); };
    auto task = load(*this, key);
    if (!task.IsDone()) preloads[key] = task;
    all.push_back(std::move(task));
  }
  struct Over {
    std::map<std::string, Task<>>& preloads;
    const std::vector<std::string>& keys;
    ~Over() {
      for (auto& key : keys) preloads.erase(key);
    }
  } over{preloads, keys};
  co_await WhenAll(std::move(all));
}

Task<Element> Cache::TryAcquireSceneObject(std::string key, StageLayers layer) {
  if (key.empty() || missing.contains(key)) co_return Element();
  if (auto preload = preloads.find(key); preload != preloads.end()) co_await Task<>(preload->second);
  auto& known = objects[{layer, key}];
  std::erase_if(known, [](auto& object) { return !object; });
  for (auto& object : known | std::views::reverse) {
    if (!object.IsActiveSelf()) co_return object;
  }
  auto made = co_await Make(key, layer);
  if (made) {
    objects[{layer, key}].push_back(made);
  } else {
    missing.insert(key);
  }
  co_return made;
}

Task<Element> Cache::Make(std::string key, StageLayers layer) {
  bool isInFront = layer == StageLayers::Overlay, isEffect = key.starts_with("VE/") || key.starts_with("VA/");
  auto object = isEffect ? VfxHandler::Make(key, isInFront ? stage.Overlay() : stage.World().Owner()).Owner()
                         : Templates::Make(key, stage.WorldOfTexts().Owner(), false);
  if (object && isEffect && !co_await object.Get<VfxHandler>()->Ready()) {
    object.Destroy();
    co_return Element();
  }
  if (object && !isInFront)
    stage.Stand(object, {}, isEffect ? Stage::FigureUnit : Stage::TextUnit, isEffect ? Stage::Effects : Stage::Texts);
  co_return object;
}

void Cache::Clear() {
  for (auto& [key, known] : objects) {
    for (auto& object : known) {
      object.SetActive(false);
      auto* effect = object.Get<VfxHandler>();
      if (!effect) continue;
      effect->OnActionEventReceived = {};  // the skills that listen hold those who fought
      effect->OnEndEventReceived = {};
    }
  }
}
