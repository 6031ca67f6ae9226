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
  i64 CostumeCharacterMasterId{};  // the style whose clothes she wears; 0 for her own
  FIELDS(Position, IsFrontPosition, CostumeCharacterMasterId)
  bool operator==(const CharacterSpineSetting&) const = default;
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
  bool Speaks() const {
    return Type == HomeBackgroundTypes::CharacterStand || Type == HomeBackgroundTypes::CharacterAnimation;
  }
};
HomeBackgroundView MakeHomeBackground(const HomeBackgroundConfigurationSlot& slot, const IMemoryDB& db,
                                      const IHomeSpeechService& speeches, const IScenarioService& scenarios);
/// All that home shows, one after the other.
std::vector<HomeBackgroundView> HomeBackgrounds(const IMemoryDB& db, const IHomeSpeechService& speeches,
                                                const IScenarioService& scenarios);
/// Where the player was last among them; the first one when that one is gone.
std::size_t LastSeen(const std::vector<HomeBackgroundView>& backgrounds, const IMemoryDB& db);

/// A character's turn: the lines, and the first one that has not been said yet.
struct HomeTurn {
  std::size_t Speaker{};
  HomeSpeech Lines;
  std::size_t First{};
};

/// Who says what next. Nobody says the same twice in a row, and a tap during a speech leads on to its next line.
class HomeConversation {
 public:
  /// The speaker is the one nearest to a tap `at` a part of the screen's width, anyone without one. None for those who
  /// have nothing to say.
  std::optional<HomeTurn> Next(const HomeBackgroundView& background, opt<SpineTapPositionTypes> tap, opt<double> at,
                               bool idle);
  /// So many lines of the speech have begun; 0 when it is over.
  void Began(std::size_t lines) { begun = lines; }
  void Forget() { *this = {}; }

 private:
  opt<std::size_t> speaker, last;
  std::size_t begun = 0;
};
