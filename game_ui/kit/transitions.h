#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/motion/tween.h"
#include "ui_framework/transitions.h"

/// One way to come or to go.
struct Movement {
  std::function<void(const Element& view)> Prepare;
  std::function<Tween(const Element& view)> Play;
  std::string SoundEffect;
};

Movement CanvasGroupAlphaIn(double seconds = InTransition::DefaultDuration);
Movement CanvasGroupAlphaOut(double seconds = OutTransition::DefaultDuration);
/// Parts of a view come from a place below (or above) their own, and go there.
Movement SlideIn(std::vector<std::string> parts, double from = -1500, double seconds = 0.1);
Movement SlideOut(std::vector<std::string> parts, double to = -1500, double seconds = 0.1);
Movement TransformScaleIn(double scale = 1, double seconds = 0.1);
Movement TransformScaleOut(double seconds = 0.1);

/// What a template calls `arrival: "modal"`, "device" or "atOnce", and what views without a word get: they fade.
void AddArrival(const Element& view);
void AddDeparture(const Element& view);

/// `view.Add<MovesIn>(SlideIn({"device"}))`. A view may have several, which run together.
template <class Way>
class Moves : public Way {
 public:
  explicit Moves(Movement movement) : movement(std::move(movement)) {}
  void Prepare() override;
  Task<> Playback() override;
  void Kill() override { running.Kill(); }

 private:
  Movement movement;
  TweenSlot running;
};
using MovesIn = Moves<InTransition>;
using MovesOut = Moves<OutTransition>;
