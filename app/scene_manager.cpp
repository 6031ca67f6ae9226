#include "app/scene_manager.h"

#include "base/loop.h"

Task<LoadSceneResult> SceneManager::MoveToSceneAcync(std::string key) {
  auto sign = layout.ShowLoading();
  co_await NextFrame();  // it is seen before the work begins
  auto scene = Scenes::Load(key, layout.scenes);
  if (!scene.Root) co_return {};
  co_return {true, scene};
}
