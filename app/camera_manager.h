#pragma once

#include "base/container.h"
#include "base/fields.h"
#include "base/world/cameras.h"
#include "engine/element.h"
#include "ui_framework/hosts.h"

class ICameraManager {
 public:
  enum CameraTypes : int { Undefined = 0, DefaultUi = 1, LoadingFade = 2, SlidingDoors = 4, MonitorInitialization = 8 };

  virtual ~ICameraManager() = default;
  /// Where the live camera of the world stands.
  virtual Vec3 Position() const = 0;
  virtual Turn Rotation() const = 0;
  /// All cameras of the world are its own, and share the blend that is set here.
  virtual CameraBrain& Brain() = 0;
  /// Each sets the blend that all users of the cameras share, switches, and waits for the length of the blend.
  virtual Task<> BlendToDefaultUi(CameraBlend blend) = 0;
  virtual Task<> BlendToLoadingFade(CameraBlend blend) = 0;
  virtual void ConfigureForCustomBlend(CameraBlend blend) = 0;
  virtual void ConfigureForCutBlend() = 0;
  /// The loading fade, at once and without waiting.
  virtual void PressNekoNoOnaka() = 0;
  virtual Task<> TransitionTo(CameraTypes types, StopToken stop = {}) = 0;
  virtual Task<> AwaitCameraTransition(StopToken stop = {}) = 0;
};

/// Shows the screens, or the cover that hides them while scenes change.
class CameraManager : public Component, public ICameraManager, public IUCSCameraManager {
 public:
  using Exposes = Interfaces<ICameraManager, IUCSCameraManager>;

  Element loadingFade;
  FIELDS(loadingFade)

  Vec3 Position() const override { return brain.Pose().Position; }
  Turn Rotation() const override { return brain.Pose().Rotation; }
  CameraBrain& Brain() override { return brain; }
  Task<> BlendToDefaultUi(CameraBlend blend) override;
  Task<> BlendToLoadingFade(CameraBlend blend) override;
  Task<> BlendToDefaultUi() override { return BlendToDefaultUi(CameraBlend{}); }
  Task<> BlendToLoadingFade() override { return BlendToLoadingFade(CameraBlend{}); }
  void ConfigureForCustomBlend(CameraBlend next) override { brain.Blend = next; }
  void ConfigureForCutBlend() override { brain.Blend = {BlendStyle::Cut, 0}; }
  void PressNekoNoOnaka() override;
  Task<> TransitionTo(CameraTypes types, StopToken stop) override;
  Task<> AwaitCameraTransition(StopToken stop) override;

 private:
  Task<> Fade(double weight);

  CameraBrain brain;
  Latest fading;
};
