#pragma once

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
  virtual void SetLoading(bool loading) = 0;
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
  void SetLoading(bool isLoading) override { loading.Set("isAsked", isLoading); }
};
