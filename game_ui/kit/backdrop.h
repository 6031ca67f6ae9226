#pragma once

#include "ui_framework/transitions.h"

// What lies behind a window is dimmed. All windows of a layer share the one backdrop: it stands behind the one in
// front, and stays while one window follows another.

/// Between windows of a layer that are told one after another nothing gets bright.
class BackdropStays {
 public:
  explicit BackdropStays(Element layer);
  ~BackdropStays();
  BackdropStays(const BackdropStays&) = delete;
  BackdropStays& operator=(const BackdropStays&) = delete;

 private:
  Element layer;
};

/// The player leaves for another page, which comes in full light.
void NoBackdropStays();
/// Belongs to what covers the way to another page.
struct ShowsNoBackdrop : Component {
  void OnShown() override;
};

/// The one that the player reads now; none on a page.
Element WindowInFront();

class BackdropIn : public InTransition {
 public:
  void Prepare() override {}
  Task<> Playback() override { co_return; }
  void Kill() override {}
  // Also with its whole layer, and without a way out when the screen changes.
  void OnShown() override;
  void OnHidden() override;
};

class BackdropOut : public OutTransition {
 public:
  void Prepare() override {}
  Task<> Playback() override;
  void Kill() override {}
};
