#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "assets/figures/face_animators.h"
#include "assets/figures/spine_asset_provider.h"
#include "base/disposable.h"
#include "game_ui/scenario/stage/stage_prop.h"

/// A panel with somebody's face on it. It glows as loudly as they speak.
class Cockpit : public Component {
 public:
  Element point, emotion, highlight;
  FIELDS(point, emotion, highlight)
  Use<ISpineAssetProvider> provider;

  Task<> Show(ScenarioCockpitAnimationViewModel next);
  bool Knows(const std::string& face) const { return faces.contains(face); }
  Task<> Move(ScenarioCockpitAnimationViewModel next);
  /// All faces but `kept`; without one the whole panel goes.
  Task<> Hide(std::string kept);
  /// The panel glows with this loudness, and not at all without one.
  void Follow(const Property<float>* loudness);
  void Hurry() { panel->Hurry(); }
  void Clear();

  void OnMade() override;

 private:
  struct Face {
    Face(SpineMecanimPtr figure, double fadeOut)
        : Figure(std::move(figure)), Prop(Figure->Instance), FadeOutDuration(fadeOut) {}
    SpineMecanimPtr Figure;
    StageProp Prop;
    double FadeOutDuration;
  };
  Task<> ShowEmotion(EmotionTypes type);

  std::optional<StageProp> panel;
  std::map<std::string, std::shared_ptr<Face>> faces;
  MecanimController* icon{};
  Latest feeling;
  Disposable listening;
};
