#pragma once

#include <optional>
#include <string>
#include <vector>

#include "api/records/item.h"
#include "ui_framework/open.h"

class Scope;

/// A value before and after a rise.
struct LevelUpStatus {
  std::string Head{};  // what it is: "HP"
  i64 PreviousValue{}, CurrentValue{};
  std::string Unit{};  // behind both values: "/H"
  // A thing whose picture takes the place of the word.
  ThingTypes ThingType{};
  std::string ThingAssetId{};
};

/// Which of its four looks the window has.
enum class LevelUpWindowTypes { LevelUp, ResultReward, VipRank, CircleBattle };

struct LevelUpWindowArgs {
  static constexpr auto Window = "GameUi/LevelUpWindow";  // the key of the first look
  LevelUpWindowTypes Type{};
  std::string Title{};
  std::optional<LevelUpStatus> MainStatus{};
  std::vector<LevelUpStatus> StatusList{};
  std::string Bonus{};  // what the rise has opened besides
  list<one<ReceivedThing>> Rewards{};
  std::string SoundEffect{};  // one of `AudioSoundEffectTypes`
  i64 CharacterMasterId{};    // whose rise it is; otherwise the first of the player's party rejoices
  FIELDS(Type, Title, Bonus, SoundEffect, CharacterMasterId)
};

/// Celebrates whatever has risen, and ends when the player has closed it.
Task<> OpenLevelUpWindow(IGameNavigator& navigator, LevelUpWindowArgs args);

void RegisterCelebration(Scope& root);
