#pragma once

#include <deque>
#include <string>
#include <vector>

#include "assets/effects/vfx_file.h"
#include "base/signal.h"
#include "engine/element.h"
#include "engine/mesh.h"

struct LightFlashParameters {
  int FlashCount = 1, FlashDelay = 1;
  double FlashInDuration = 0.1, FlashOutDuration = 0.3;
  Color LightColor, ShadowColor;
};
struct DarkFlashParameters {
  int FlashCount = 1, FlashDelay = 1;
  double FlashInDuration = 0.1, FlashOutDuration = 0.3;
  ::Color Color{0, 0, 0, 1};
};
struct CameraNoiseParameters {
  enum class NoiseTypes { Shake, Wobble } NoiseType{};
  double AmplitudeGain = 2, FrequencyGain = 1, Duration = 0.3;
};
struct TimeStopParameters {
  double Value = 0, Duration = 0.1;
};

/// An effect: particles, pictures that move by a clip, a sound, and what it asks of the game at its moments. It plays
/// when its item is shown, which it also is while it loads. One that cannot be had ends at once.
class VfxHandler : public Component, ITimelineTarget {
 public:
  /// Without a key, that of its item's template.
  explicit VfxHandler(std::string key = "") : key(std::move(key)) {}
  /// An item of its own, in the middle of the parent.
  static VfxHandler& Make(std::string key, const Element& parent, bool active = false);

  const std::string& Key() const { return key; }
  const VfxSettings& Settings() const;
  /// False when it could not be had.
  Task<bool> Ready() const { return ready; }
  /// Loads it once more if it could not be had.
  void TryAgain();

  /// It plays until somebody hides it, and tells no end.
  bool IsEndless() const;
  /// Its end is still to come.
  bool WillEnd() const { return !IsEndless() && !hasEnded; }

  /// Shows it, or begins anew.
  void Play();
  void Play(int orderInLayer);
  void SetOrderInLayer(int orderInLayer);
  void PlayEmitters();
  /// Throws nothing more. What flies already flies on.
  void StopEmitters();
  void SetAnimatorSpeed(double value) { speed = value; }
  /// Hangs an item on one of the bones of `AttachementSlots`, in place of what hangs there.
  void Attach(const Element& target, std::size_t slotIndex);

  Signal<> OnEndEventReceived;
  /// With the key of the effect that follows, if there is one.
  Signal<std::string> OnActionEventReceived;
  Signal<LightFlashParameters> OnLightFlashEventReceived;
  Signal<DarkFlashParameters> OnDarkFlashEventReceived;
  Signal<CameraNoiseParameters> OnCameraNoiseEventReceived;
  Signal<TimeStopParameters> OnTimeStopEventReceived;
  /// With the key of its sound, whenever it begins to play.
  Signal<std::string> OnEnabled;

  void OnMade() override;
  void OnShown() override;
  void OnHidden() override { stepping.Dispose(); }
  void OnDestroyed() override;

 private:
  struct Attached {
    Element item;
    std::size_t slot;
  };
  void BeginToLoad(std::string key);
  Task<bool> Load(std::string key);
  void Clear();
  MeshView& Show(const std::string& picture);
  void ShowPictures();
  void ShowEmitters();
  void Begin();
  /// Shows the effect as it is `later` seconds after what was shown last.
  TimelinePlayer::Step ShowMoment(double later);
  void Step();
  void End();
  void Hang(const Attached& one) const;
  void Write(const std::string& path, const Value& value) override;
  void Cue(const std::string& name, const Value& argument) override;

  std::string key;
  VfxFilePtr file;
  Task<bool> ready;
  Latest loading;
  bool isLoaded = false, hasEnded = false;

  std::deque<Emitter> emitters;
  std::optional<Pose> pose;
  std::vector<MeshView> views;  // the pictures come first
  std::vector<Task<bool>> pictures;
  TimelinePlayer player;
  double speed = 1;
  std::vector<Attached> attached;
  Disposable stepping, listening;
};
