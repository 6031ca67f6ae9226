#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "app/background_manager.h"
#include "base/fields.h"

class IHomeSpeechService;
class IMemoryDB;
class IScenarioService;
struct HomeBackgroundConfigurationSlot;

/// Where a character stands: percent of the width, and whether the first stands before the second.
struct CharacterSpineSetting {
  int Position = 0;
  bool IsFrontPosition = false;
  FIELDS(Position, IsFrontPosition)
};
/// What was stored, or the usual place when nothing was or when it cannot be read.
CharacterSpineSetting ParseCharacterSpineSettingJson(std::string_view text, int defaultPosition);

struct HomeSpeechLine {
  std::string Text;
  i64 CharacterMasterId{};
  std::string VoiceAssetId;
  std::string SpineTrigger;  // what the animated background does meanwhile
  bool IsIdleSpeech = false;
};
/// Spoken in their order.
using HomeSpeech = std::vector<HomeSpeechLine>;

struct HomeCharacter {
  std::string SpineAssetId;
  CharacterSpineSetting Setting;
  std::vector<HomeSpeech> Speeches;
};

/// One of the backgrounds that the player has put together.
struct HomeBackgroundView {
  HomeBackgroundTypes Type{};
  int Slot = 0;
  std::string AssetId;  // of the picture or of the animated scene
  std::vector<HomeCharacter> Characters;

  BackgroundManagerArgs Stage() const;
  bool Speaks() const { return Type == HomeBackgroundTypes::CharacterStand || Type == HomeBackgroundTypes::CharacterAnimation; }
};
HomeBackgroundView MakeHomeBackground(const HomeBackgroundConfigurationSlot& slot, const IMemoryDB& db,
                                      const IHomeSpeechService& speeches, const IScenarioService& scenarios);

/// Chooses what a character says: not the same twice in a row, and nothing for those who stay silent.
class HomeSpeechChooser {
 public:
  void Forget() { last.reset(); }
  /// While a speech is under way a tap goes on in it.
  const HomeSpeech* Choose(const std::vector<HomeSpeech>& speeches, std::optional<SpineTapPositionTypes> tap,
                           bool isSpeaking, bool idle);

 private:
  std::optional<std::size_t> last;
};

/// The character nearest to a tap, by the part of the width; any of them without one.
std::size_t NearestCharacter(const std::vector<HomeCharacter>& characters, std::optional<double> tappedAt);
