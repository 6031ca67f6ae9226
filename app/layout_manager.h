#pragma once

#include <memory>

#include "engine/element.h"
#include "ui_framework/hosts.h"

/// The game's view of the layers that everything on the screen stands in.
class IUiLayoutManager {
 public:
  virtual ~IUiLayoutManager() = default;
  /// Whole places that have a scene of their own, such as home.
  virtual Element Scenes() const = 0;
  virtual Element Foreground() const = 0;
  virtual Element System() const = 0;
  virtual Element Overlay() const = 0;
  /// For backdrops that must cover the whole screen.
  virtual Element OverlayIncludingOutsideSafeArea() const = 0;
  /// See `IUCSLayoutManager`.
  [[nodiscard]] virtual std::shared_ptr<const void> ShowLoading() = 0;
};

class LayoutManager : public Component, public IUiLayoutManager, public IUCSLayoutManager {
 public:
  using Exposes = Interfaces<IUiLayoutManager, IUCSLayoutManager>;

  Element foreground, overlay, system, overlayIncludingOutsideSafeArea, loading, scenes;
  FIELDS(foreground, overlay, system, overlayIncludingOutsideSafeArea, loading, scenes)

  Element Scenes() const override { return scenes; }
  Element Foreground() const override { return foreground; }
  Element System() const override { return system; }
  Element Overlay() const override { return overlay; }
  Element OverlayIncludingOutsideSafeArea() const override { return overlayIncludingOutsideSafeArea; }
  std::shared_ptr<const void> ShowLoading() override {
    if (auto shown = sign.lock()) return shown;
    loading.Set("isAsked", true);
    std::shared_ptr<const void> first(this, [item = loading](auto*) { item.Set("isAsked", false); });
    sign = first;
    return first;
  }

 private:
  std::weak_ptr<const void> sign;
};
