#pragma once

#include <string>
#include <vector>

#include "base/container.h"
#include "base/fields.h"
#include "base/signal.h"
#include "game_ui/gacha_draw/draw_result.h"
#include "game_ui/gacha_draw/skippable.h"

class Introduction;

/// One card of the result: in an envelope first, then with its student.
struct RosterCardView {
  bool IsOpen = false;
  int Rarity{};  // as it looks now
  std::string Frame, Light;
  std::string Illustration, Attribute, RarityPicture;
  bool IsNew = false;
  std::string StyleCardFrame, StyleCardIllustration, StyleCardText;
  std::string Flip, Flash;  // the effects of turning
  int PromotedFrom{};       // while it becomes rarer
  int LumoBalloon{};
  FIELDS(IsOpen, Rarity, Frame, Light, Illustration, Attribute, RarityPicture, IsNew, StyleCardFrame,
         StyleCardIllustration, StyleCardText, Flip, Flash, PromotedFrom, LumoBalloon)
};

struct RosterView {
  bool IsShown = false;  // also while somebody introduces herself before it
  bool IsAside = false;
  std::vector<RosterCardView> Cards;
  bool HasSkip = false;
  bool HasResult = false;  // everything has been seen
  bool HasStyleCards = false;
  std::string PointPicture, BeforePoint, AfterPoint;
  std::string BackText, RollText;
  FIELDS(IsShown, IsAside, Cards, HasSkip, HasResult, HasStyleCards, PointPicture, BeforePoint, AfterPoint, BackText,
         RollText)
};

/// The cards of a draw turn one after the other, and whoever is on them introduces herself. A part of a controller.
class RosterStage {
 public:
  explicit RosterStage(Introduction& students) : students(students) {}
  Property<RosterView> View;

  /// Ends when the result can be seen.
  Task<> Play(DrawResult drawn);
  void Clear();

  /// All cards at once.
  void SkipToCards() { turning.Skip(); }
  /// Introduces a student once more, when her card is tapped in the result.
  void OpenBio(std::size_t card);
  ACTIONS(SkipToCards)
  CHANGES(OpenBio)

 private:
  void Lay();
  Task<> TurnAll();
  Task<> Turn(std::size_t place, double leastSeconds);
  Task<> Promote(std::size_t place);
  Task<> Introduce(std::size_t place);
  Task<> OpenAgain(GachaAnimationBioArgs student);
  void ShowFront(std::size_t place);

  Introduction& students;
  DrawResult drawn;
  Skippable turning;
  Latest reading;
};
