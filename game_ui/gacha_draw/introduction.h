#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "app/audio_manager.h"
#include "app/background_manager.h"
#include "assets/figures/spine_asset_provider.h"
#include "base/container.h"
#include "game_ui/gacha_draw/bio.h"

ENUMERATION(IntroductionSteps, Nobody, Entrance, Card, OnHerWay)
/// Who introduces herself, as `StudentCard` and `StudentEntrance` show it.
struct IntroductionView {
  struct Row {
    std::string Title, Icon, Text;
    FIELDS(Title, Icon, Text)
  };
  ByName<IntroductionSteps> Step;
  std::string Name, SecondName;
  int Rarity{};  // 1, 3 or 5
  std::string RarityPicture, TeamLogo, Figure;
  bool IsNew = false;
  std::vector<Row> Rows;
  std::string StyleCardText;  // how many came in her place, if she was there already
  std::vector<IconArgs> StyleCard;
  bool HasSkip = false, IsAtOnce = false;  // without fading in
  std::string Effect;
  FIELDS(Step, Name, SecondName, Rarity, RarityPicture, TeamLogo, Figure, IsNew, Rows, StyleCardText, StyleCard,
         HasSkip, IsAtOnce, Effect)
};

/// Loads all that she is seen as.
Task<> PreloadFigures(ISpineAssetProvider& figures, GachaAnimationBioArgs student, std::optional<BioIntroArgs> intro);

struct CardOptions {
  bool HasSkip = false;
  bool HasEffect = true;
};

/// Students introduce themselves: the rarest make an entrance, and each has a card. A part of any controller:
///
///   Introduction Student;  FIELDS(Student)        co_await Student.ShowCard(bio);
///   StudentEntrance { student: vm.Student }  StudentCard { student: vm.Student; onTouched: act("Student.Touch") }
class Introduction {
  IAudioManager& audio = Given();
  IBackgroundManager& background = Given();
  ISpineAssetProvider& figures = Given();

 public:
  Property<IntroductionView> View;

  /// Ends with her last movement, or when the player touches it.
  Task<> Enter(BioIntroArgs student);

  /// Ends when the player has closed it.
  Task<> ShowCard(GachaAnimationBioArgs student, CardOptions options = {});

  /// The first touch of a card that still appears only completes it.
  void Touch();
  /// Closes the card; those whom the player knows need not be shown any more.
  void Skip();
  bool HidesKnown = false;
  ACTIONS(Skip)
  CHANGES(Touch)

 private:
  /// False when the player would rather go on than wait.
  Task<bool> Await(Task<> figure);
  Task<> Greet(GachaAnimationBioArgs student, bool hasEffect);
  void Leave();

  OneShot<> over;
  double appearedAt = 0;
  Latest greeting;
};
