#pragma once

#include <string>

#include "assets/figures/face_animators.h"
#include "assets/figures/skeleton_controller.h"

/// Puts a figure into the middle of the parent, hidden, with all that its file gives it: who has eyes blinks, and who
/// has a mouth speaks.
Element MakeFigure(const FigureFilePtr& file, const Element& parent, bool isOnPanel = false);
/// Lets eyes and mouth change with the face, in place of all other additional actions.
void LinkFace(const Element& figure);

/// The figure that a template names by `Figure { key: "SCS/100101"; trigger: "Sad" }`. A new key brings another one.
class FigureView : public Component {
 public:
  /// The figure, or nothing when it cannot be had.
  Task<MecanimController*> Body() { return body; }
  void OnMade() override;
  /// Who could not be had before is asked for again.
  void OnShown() override;
  void OnDestroyed() override;

 private:
  void Show();
  Task<MecanimController*> Show(std::string key);
  Task<> Follow(std::string key);
  void ShowEmotion();

  Element figure;
  Task<MecanimController*> body;
  Latest showing, late;
  CompositeDisposable listening;
};
