#pragma once

#include "app/layout_manager.h"
#include "base/container.h"
#include "ui_framework/hosts.h"

/// Loads a scene in place of the present one, under the loading indicator.
class SceneManager : public IUCSSceneManager {
 public:
  using Exposes = Interfaces<IUCSSceneManager>;

  explicit SceneManager(LayoutManager& layout) : layout(layout) {}
  Task<LoadSceneResult> MoveToSceneAcync(std::string key) override;

 private:
  LayoutManager& layout;
};
