#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "base/task.h"
#include "engine/element.h"
#include "engine/scenes.h"

// What the navigator needs of the application.

class IUCSLayoutManager {
 public:
  virtual ~IUCSLayoutManager() = default;
  virtual Element Foreground() const = 0;
  virtual Element Overlay() const = 0;
  virtual Element System() const = 0;
  /// The sign that something is on its way. It stays for as long as anybody keeps what this gives.
  [[nodiscard]] virtual std::shared_ptr<const void> ShowLoading() = 0;
};

struct LoadSceneResult {
  bool Succeeded = false;
  std::optional<Scene> Loaded;
};

class IUCSSceneManager {
 public:
  virtual ~IUCSSceneManager() = default;
  /// Loads a scene in place of every loaded one and makes it the active scene. After a failure the old ones stay.
  virtual Task<LoadSceneResult> MoveToSceneAcync(std::string key) = 0;
};

class IUCSCameraManager {
 public:
  virtual ~IUCSCameraManager() = default;
  virtual Task<> BlendToLoadingFade() = 0;
  virtual Task<> BlendToDefaultUi() = 0;
};

class IUCSAssetProvider {
 public:
  virtual ~IUCSAssetProvider() = default;
  /// The view of this key, or none.
  virtual Task<Element> Instantiate(std::string key, Element parent, bool active) = 0;
};

class IGameNavigator;

/// Asked before the player is led to a screen or window, and tells them why when it refuses. The way back asks nobody.
class IUCSGatekeeper {
 public:
  virtual ~IUCSGatekeeper() = default;
  virtual Task<bool> MayEnter(IGameNavigator& navigator, std::string key) = 0;
};

class IUCSEntryPoint {
 public:
  virtual ~IUCSEntryPoint() = default;
  virtual bool IsEntryInitializationCompleted() const = 0;
};
