#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "assets/figures/face_animators.h"
#include "assets/figures/skeleton_controller.h"
#include "assets/figures/unused_instance_manager.h"
#include "base/container.h"
#include "base/kept.h"

/// A figure on loan, with what its file gives it. It goes back with the last one who holds it.
struct SpineMecanim {
  std::string Key;
  Element Instance;
  ::MecanimController* MecanimController{};
  ::SkeletonController* SkeletonController{};  // in its place, for figures on panels
  ::BlinkAnimator* BlinkAnimator{};
  ::EmotionAnimator* EmotionAnimator{};
  ::LipSyncAnimator* LipSyncAnimator{};

  /// Keeps these valid when the screen takes the figure away.
  std::vector<std::shared_ptr<const void>> Kept;
};
using SpineMecanimPtr = std::shared_ptr<SpineMecanim>;

/// Kinds of figures: students in stories and on the back row, whole scenes of a story, what stands behind screens, the
/// moment of a special skill, fighters, faces on battle panels, and the small ones in menus.
enum class FigureKinds {
  Adventure,
  AdventureBack,
  AdventureScene,
  Background,
  BattleExtraSkill,
  Battle,
  Cockpit,
  System,
};

/// Whether the last request for a figure failed because its file was lost on the way, or that of who stands in.
bool WasFigureLost(FigureKinds kind, std::string_view id);

/// Lends figures, which stand in the middle of their parent. A student who has no file yet is played by another; where
/// nobody does that, the request fails, or gives none to a battle.
class ISpineAssetProvider {
 public:
  virtual ~ISpineAssetProvider() = default;

  virtual Task<SpineMecanimPtr> Request(FigureKinds kind, std::string id, Element parent, bool active) = 0;
  /// Reads it ahead of its use.
  virtual Task<> Preload(FigureKinds kind, std::string id) = 0;
  /// Who was lost on her way is asked for again while her place can be seen. True when she can come, in place of whoever
  /// stands in for her; false at once where nobody was lost.
  virtual Task<bool> AwaitLost(FigureKinds kind, std::string id, std::function<bool()> isSeen) = 0;

  auto RequestAdventureMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::Adventure, std::move(id), std::move(parent), active);
  }
  auto RequestAdventureBackMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::AdventureBack, std::move(id), std::move(parent), active);
  }
  auto RequestAdventureSceneMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::AdventureScene, std::move(id), std::move(parent), active);
  }
  auto RequestBackgroundMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::Background, std::move(id), std::move(parent), active);
  }
  auto RequestBattleExtraSkillMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::BattleExtraSkill, std::move(id), std::move(parent), active);
  }
  auto RequestBattleMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::Battle, std::move(id), std::move(parent), active);
  }
  auto RequestFrontBattleMecanim(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::Battle, std::move(id) + "_F", std::move(parent), active);
  }
  auto RequestCockpitSkeleton(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::Cockpit, std::move(id), std::move(parent), active);
  }
  auto RequestSystemSkeleton(std::string id, Element parent = {}, bool active = true) {
    return Request(FigureKinds::System, std::move(id), std::move(parent), active);
  }

  Task<> PreloadAdventureMecanim(std::string id) { return Preload(FigureKinds::Adventure, std::move(id)); }
  Task<> PreloadAdventureBackMecanim(std::string id) { return Preload(FigureKinds::AdventureBack, std::move(id)); }
  Task<> PreloadAdventureSceneMecanim(std::string id) { return Preload(FigureKinds::AdventureScene, std::move(id)); }
  Task<> PreloadBackgroundMecanim(std::string id) { return Preload(FigureKinds::Background, std::move(id)); }
  Task<> PreloadBattleExtraSkillMecanim(std::string id) {
    return Preload(FigureKinds::BattleExtraSkill, std::move(id));
  }
};

class SpineAssetProvider : public Kept, public ISpineAssetProvider {
 public:
  using Exposes = Interfaces<ISpineAssetProvider>;

  explicit SpineAssetProvider(IUnusedInstanceManager& pool) : pool(pool) {}
  Task<SpineMecanimPtr> Request(FigureKinds kind, std::string id, Element parent, bool active) override;
  Task<> Preload(FigureKinds kind, std::string id) override;
  Task<bool> AwaitLost(FigureKinds kind, std::string id, std::function<bool()> isSeen) override;

 private:
  SpineMecanimPtr Lend(FigureKinds kind, std::string key, std::string madeFrom, const Element& instance);
  void Return(SpineMecanim& figure, std::string madeFrom);

  IUnusedInstanceManager& pool;
};
