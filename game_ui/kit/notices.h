#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/emergency_modal.h"
#include "base/motion/tween.h"
#include "base/turns.h"
#include "engine/controls.h"
#include "engine/element.h"

/// Short notices over whatever is shown; they vanish by themselves.
struct ToastArgs {
  struct Center {
    enum class Frames { None, PinkShort, BlueShort, BlueLong } Type{};
    std::string Text;
    std::string AssetId;  // the picture of a heading; makes the toast a long one
    bool PlayEffect = false;
  };
  struct Top {
    std::string Title, Body;
  };
  std::optional<Center> CenterArgs;  // wins over `TopArgs`
  std::optional<Top> TopArgs;
  std::string SoundEffect;  // one of `AudioSoundEffectTypes`
};

class IToastComponent {
 public:
  virtual ~IToastComponent() = default;
  virtual void Throw(ToastArgs args, double duration = 0.4, double interval = 0.8) = 0;
  virtual void ThrowMessage(const std::string& message, double duration = 0.4) = 0;
  /// How the game refuses something.
  virtual void ThrowWarning(const std::string& message, double duration = 0.4) = 0;
  /// A banner after all that wait already. Who began the queue waits until it is empty.
  virtual Task<> ThrowInQueue(ToastArgs args) = 0;
};

class ToastComponent : public Component, public IToastComponent {
 public:
  using Exposes = Interfaces<IToastComponent>;
  Element center, top;
  FIELDS(center, top)

  void Throw(ToastArgs args, double duration, double interval) override;
  void ThrowMessage(const std::string& message, double duration) override;
  void ThrowWarning(const std::string& message, double duration) override;
  Task<> ThrowInQueue(ToastArgs args) override;
  void OnMade() override;
  void OnHidden() override;

 private:
  /// The second press of a double press: the first has just done what both ask for.
  struct DoublePress {
    Button On;
    double At = 0;
    bool IsSecond = false;
    void Follow(const Button& button);
    bool IsNow() const;
  };
  Tween Show(const Element& toast, double duration, double interval);
  void PlaceWhereItCoversNothing(const Element& toast);
  Task<> ShowBanner(ToastArgs args);
  TweenSlot centerSequence, topSequence;
  Turns banners;
  std::vector<Element> cramped;  // what stands in their way may be leaving
  DoublePress press;
  CompositeDisposable watching;
};

/// Swallows every touch while a sequence must not be interrupted. The latest call decides.
class ITouchBlockComponent {
 public:
  virtual ~ITouchBlockComponent() = default;
  virtual void TurnOn(bool withDimmed) = 0;
  virtual void TurnOff() = 0;

  /// Off again on every path: `auto block = touchBlock.Hold(true);`
  class Guard {
   public:
    explicit Guard(ITouchBlockComponent& block) : block(&block) {}
    Guard(Guard&& other) noexcept : block(std::exchange(other.block, nullptr)) {}
    ~Guard() {
      if (block) block->TurnOff();
    }

   private:
    ITouchBlockComponent* block;
  };
  [[nodiscard]] Guard Hold(bool withDimmed = false) {
    TurnOn(withDimmed);
    return Guard(*this);
  }
};

class TouchBlockComponent : public Component, public ITouchBlockComponent {
 public:
  using Exposes = Interfaces<ITouchBlockComponent>;
  void TurnOn(bool withDimmed) override;
  void TurnOff() override;
  void OnMade() override { Owner().SetActive(false); }
};

/// Shows where the player has touched the screen.
class ClickController : public Component {
 public:
  void OnMade() override;

 private:
  CompositeDisposable watching;
};

class EmergencyModalComponent : public Component, public IEmergencyModal {
 public:
  using Exposes = Interfaces<IEmergencyModal>;
  Task<bool> Open(ModalFrameArgs args, std::string body) override;
  void OnMade() override;

 private:
  void Answer(bool agreed);
  std::optional<OneShot<bool>> pending;
  Task<> closing;
};
