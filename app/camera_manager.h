#pragma once

#include "base/container.h"
#include "base/fields.h"
#include "engine/element.h"
#include "ui_framework/hosts.h"

/// How one camera gives way to the next. The numbers are those of stored scene data.
enum class BlendStyle { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom };

struct CameraBlend {
  BlendStyle Style = BlendStyle::EaseInOut;
  double Seconds = 0.2;
  bool operator==(const CameraBlend&) const = default;
};

class ICameraManager {
 public:
  enum CameraTypes : int { Undefined = 0, DefaultUi = 1, LoadingFade = 2, SlidingDoors = 4, MonitorInitialization = 8 };

  virtual ~ICameraManager() = default;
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

  Task<> BlendToDefaultUi(CameraBlend blend) override;
  Task<> BlendToLoadingFade(CameraBlend blend) override;
  Task<> BlendToDefaultUi() override { return BlendToDefaultUi(CameraBlend{}); }
  Task<> BlendToLoadingFade() override { return BlendToLoadingFade(CameraBlend{}); }
  void ConfigureForCustomBlend(CameraBlend next) override { blend = next; }
  void ConfigureForCutBlend() override { blend = {BlendStyle::Cut, 0}; }
  void PressNekoNoOnaka() override;
  Task<> TransitionTo(CameraTypes types, StopToken stop) override;
  Task<> AwaitCameraTransition(StopToken stop) override;

 private:
  Task<> Fade(double weight);

  CameraBlend blend;
  Latest fading;
};
