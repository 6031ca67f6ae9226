#include "app/scene_manager.h"

#include "base/loop.h"

Task<LoadSceneResult> SceneManager::MoveToSceneAcync(std::string key) {
  struct Loading {
    LayoutManager& layout;
    explicit Loading(LayoutManager& layout) : layout(layout) { layout.SetLoading(true); }
    ~Loading() { layout.SetLoading(false); }
  } loading{layout};
  co_await NextFrame();  // the indicator is seen before the work begins
  auto scene = Scenes::Load(key, layout.scenes);
  if (!scene.Root) co_return {};
  co_return {true, scene};
}
