#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "assets/effects/vfx_handler.h"
#include "assets/figures/spine_asset_provider.h"
#include "engine/picture.h"
#include "game_ui/scenario/stage/cockpit.h"
#include "game_ui/scenario/stage/stage_prop.h"

/// What a story shows in front of its background: students, faces on panels, a thing, effects and a title. Each frame
/// says all that is there, and the stage finds out who comes, stays and goes. Whoever has been there waits behind the
/// scenes until the story is over.
class ScenarioStage : public Component {
 public:
  Element figures, item, titleCard, effects, top, topLeft, topRight, bottom, bottomLeft, bottomRight, left, right;
  Picture itemPicture;
  std::vector<Cockpit*> cockpit;
  FIELDS(figures, item, titleCard, effects, top, topLeft, topRight, bottom, bottomLeft, bottomRight, left, right,
         itemPicture, cockpit)
  Use<ISpineAssetProvider> provider;

  /// Whoever is not in the frame any more goes.
  Task<> Hide(const ScenarioFrameViewModel& frame);
  Task<> ShowCharacters(const ScenarioFrameViewModel& frame);
  Task<> MoveCharacters(const ScenarioFrameViewModel& frame);
  Task<> ShowCockpits(const ScenarioFrameViewModel& frame);
  Task<> MoveCockpits(const ScenarioFrameViewModel& frame);
  Task<> ShowItem(const ScenarioFrameViewModel& frame);
  Task<> MoveItem(const ScenarioFrameViewModel& frame);

  void HideEffects(const std::vector<std::string>& kept);
  /// Ends with the last of them.
  Task<> ShowEffects(std::vector<std::string> ids);
  /// Ends at the moment that the title's own clip names; the title may stay longer.
  Task<> PlayTitle(std::string id, std::string head, std::string title);

  /// Loads what has not been here yet: all of it, who and what comes on the stage, or the title.
  Task<> Prepare(ScenarioFrameViewModel next);
  Task<> PrepareCast(ScenarioFrameViewModel next);
  Task<> PrepareTitle(std::string id);

  /// Who speaks stands in the light. Without anybody all do.
  void Light(const std::vector<SpeakerTypes>& speakers);
  /// Mouths and panels follow a voice until the next call of `Hush`.
  void Speak(SpeakerTypes speaker, const Property<float>* loudness);
  void Hush();

  /// All that moves is there at once.
  void Hurry();
  void Shake(double strength);
  /// The story is over: empties the stage, and gives back all who waited behind the scenes.
  void Clear();

 private:
  struct Character {
    Character(SpineMecanimPtr figure, double fadeOut)
        : Figure(std::move(figure)), Prop(Figure->Instance), FadeOutDuration(fadeOut) {}
    SpineMecanimPtr Figure;
    StageProp Prop;
    double FadeOutDuration;  // of the frame that brought it
    FaceStates Face{};
    double Light = 1;
    TweenSlot Lighting;
  };
  /// Seen from behind or not, the place, and who.
  using Role = std::tuple<bool, ScenarioCharacterPositionTypes, std::string>;
  static Role RoleOf(const ScenarioCharacterAnimationViewModel& character);

  Task<> Show(ScenarioCharacterAnimationViewModel next, bool speaks);
  Task<std::shared_ptr<Character>> Cast(const ScenarioCharacterAnimationViewModel& next);
  Task<> AwaitLost(Role role);
  std::shared_ptr<Character> OnStage(const ScenarioCharacterAnimationViewModel& who) const;
  Task<> HideItem(std::string kept);
  Task<> ShowEffect(std::string id);
  VfxHandler& EffectOf(const std::string& id);
  void LoadTitle(std::string id);
  Element AnchorOf(AnchorTypes type) const;

  std::map<Role, std::shared_ptr<Character>> cast;
  std::array<std::shared_ptr<Character>, 6> speakers;         // whoever stands at each place now
  std::array<ScenarioCharacterAnimationViewModel, 6> wanted;  // whoever should
  std::set<Role> awaited;                                     // who was lost on her way
  TaskOwner late;
  std::optional<StageProp> thing, whole;
  std::string shownItem;
  double itemFadeOut = 0;
  std::map<std::string, VfxHandler*> shownEffects;
  VfxHandler* title{};
  std::string titleId;
  CompositeDisposable titleEnds;
  TweenSlot leaving;  // of the title
  std::vector<LipSyncAnimator*> speaking;
};
