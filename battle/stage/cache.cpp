/*
 * Keeps the things that a battle shows by layer and key and hands out hidden ones again before it
 * makes more. Acquiring waits for a preload under way, then looks for an inactive thing and goes
 * through `Add` and `Make` only if there is none. What is handed out stays in `Made`; its active
 * state alone tells whether it is taken.
 */
#include "battle/stage/cache.h"

#include <algorithm>
#include <ranges>

#include "assets/effects/vfx_handler.h"
#include "engine/templates.h"

Task<Element> Cache::Preload(std::string key, StageLayers layer) {
  auto& things = known[{layer, key}];
  if (!things.Made.empty()) co_return things.Made.front();
  if (things.Preloading.IsDone()) things.Preloading = Add(things, std::move(key), layer);
  co_return co_await OnItsOwn(things.Preloading);
}

Task<Element> Cache::TryAcquireSceneObject(std::string key, StageLayers layer) {
  if (key.empty()) co_return Element();
  auto& things = known[{layer, key}];
  if (!things.AreMissing && !things.Preloading.IsDone()) co_await downloads.Await(things.Preloading);
  // `AreMissing` is set when making fails and nothing was made before. Such a key gives an empty
  // element at once, while a new attempt runs; its success clears the flag.
  if (things.AreMissing) {  // it is asked for again, but nobody waits for that
    tasks.Start(Preload(std::move(key), layer));
    co_return Element();
  }
  std::erase_if(things.Made, [](auto& object) { return !object; });
  for (auto& object : things.Made | std::views::reverse) {
    if (!object.IsActiveSelf()) co_return object;
  }
  co_return co_await downloads.Await(Add(things, std::move(key), layer));
}

Task<Element> Cache::Add(Things& things, std::string key, StageLayers layer) {
  auto made = co_await Make(std::move(key), layer);
  things.AreMissing = !made && things.Made.empty();
  if (made) things.Made.push_back(made);
  co_return made;
}

Task<Element> Cache::Make(std::string key, StageLayers layer) {
  bool isInFront = layer == StageLayers::Overlay, isEffect = key.starts_with("VE/") || key.starts_with("VA/");
  auto object = isEffect ? VfxHandler::Make(key, isInFront ? stage.Overlay() : stage.World().Owner()).Owner()
                         : Templates::Make(key, stage.WorldOfTexts().Owner(), false);
  // An effect that does not get ready is destroyed, and the empty element tells `Add` that making
  // failed.
  if (object && isEffect && !co_await object.Get<VfxHandler>()->Ready()) {
    object.Destroy();
    co_return Element();
  }
  if (object && !isInFront)
    stage.Stand(object, {}, isEffect ? Stage::FigureUnit : Stage::TextUnit, isEffect ? Stage::Effects : Stage::Texts);
  co_return object;
}

void Cache::Clear() {
  for (auto& [key, things] : known) {
    for (auto& object : things.Made) {
      object.SetActive(false);
      auto* effect = object.Get<VfxHandler>();
      if (!effect) continue;
      effect->OnActionEventReceived = {};  // the skills that listen hold those who fought
      effect->OnEndEventReceived = {};
    }
  }
}
