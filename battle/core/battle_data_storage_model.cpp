/*
 * Keeps the player's battle preferences on the device and answers questions about the battle's
 * pawns, skills and attributes. The constructor subscribes to three properties, so that a change
 * is written under its key, and the Initialize methods read those keys back where the function is
 * unlocked. The lookups walk the lists of MasterData, which must therefore be set before they or
 * the rules built on them are called.
 */
#include "battle/core/battle_data_storage_model.h"

#include <algorithm>
#include <cstdlib>

#include "engine/preferences.h"

namespace {

constexpr std::string_view BattleSpeedPrefsKey = "Ondrava_BattleSpeed";
constexpr std::string_view BattleCameraPrefsKey = "Ondrava_BattleCamera";
constexpr std::string_view BattleCockpitViewPrefsKey = "Ondrava_BattleCockpitView";

// Text that doesn't begin with a number reads as 0, which the callers treat as no choice.
int Stored(std::string_view key) { return std::atoi(Preferences::Get(key).c_str()); }

// Levels 1, 2 and 3 give 1, 1.5 and 2; a level outside that range plays at normal speed.
double SpeedToBattleSpeed(int level) { return level == 2 ? 1.5 : level == 3 ? 2 : 1; }

/// Whether enough enemies beat enough players by their attributes.
bool EnemiesHaveAdvantage(const std::vector<CharacterAttributes>& enemies,
                          const std::vector<CharacterAttributes>& players, std::size_t playerCount) {
  // Half the players is the bar for both counts. With three players it is 1.5, so an enemy has to
  // beat two of them, and two such enemies are needed, however many enemies there are.
  auto half = static_cast<double>(playerCount) / 2;
  auto beatsEnough = [&](CharacterAttributes enemy) {
    auto beaten = std::ranges::count_if(
        players, [&](auto player) { return BattleDataStorageModel::IsAttributeIsAdvantageous(enemy, player); });
    return static_cast<double>(beaten) >= half;
  };
  return static_cast<double>(std::ranges::count_if(enemies, beatsEnough)) >= half;
}

}  // namespace

BattleDataStorageModel::BattleDataStorageModel() {
  auto store = [this](auto& property, std::string_view key) {
    // The key is captured as a view, which stays valid because the keys are literals. Booleans are
    // stored as 0 or 1, and the Initialize methods compare with 1.
    property.Changed().Subscribe(disposables, [key](auto value) { Preferences::Set(key, std::to_string(int(value))); });
  };
  store(BattleSpeed, BattleSpeedPrefsKey);
  store(EnabledStaticCamera, BattleCameraPrefsKey);
  store(EnabledCockpitView, BattleCockpitViewPrefsKey);
}

void BattleDataStorageModel::InitializeBattleSpeedSettings(bool isFunctionUnlocked) {
  int stored = Stored(BattleSpeedPrefsKey);
  BattleSpeed = isFunctionUnlocked && stored ? stored : 1;
  // Derived from the level just set, so this has to come second.
  BattlePlaybackSpeed = SpeedToBattleSpeed(*BattleSpeed);
}
void BattleDataStorageModel::InitializeCameraSettings(bool isFunctionUnlocked) {
  EnabledStaticCamera = isFunctionUnlocked && Stored(BattleCameraPrefsKey) == 1;
}
void BattleDataStorageModel::InitializeCockpitViewSettings(bool isFunctionUnlocked) {
  EnabledCockpitView = isFunctionUnlocked && PrefersCockpitView();
}
bool BattleDataStorageModel::PrefersCockpitView() { return Stored(BattleCockpitViewPrefsKey) == 1; }

void BattleDataStorageModel::AccelerateBattleSpeed() {
  // Goes round: 1, 2, 3 and back to 1, with playback at 1, 1.5, 2 and 1 again.
  BattleSpeed = *BattleSpeed >= 3 ? 1 : *BattleSpeed + 1;
  BattlePlaybackSpeed = SpeedToBattleSpeed(*BattleSpeed);
}

bool BattleDataStorageModel::ShowsExtraSkillOf(const std::string& character) const {
  return !SingleExtraSkillPerDayEnabled || !LocalSettings.CharactersUsedExtraSkill.contains(character);
}
void BattleDataStorageModel::ExtraSkillWasShown(const std::string& character) {
  // The insertion doubles as the test: a character already in the set yields false, so the
  // callback runs only when the set has grown.
  if (!SingleExtraSkillPerDayEnabled || !LocalSettings.CharactersUsedExtraSkill.insert(character).second) return;
  if (UpdateLocalBattleSettingsCallback) UpdateLocalBattleSettingsCallback();
}

bool BattleDataStorageModel::IsAttributeIsAdvantageous(CharacterAttributes attacker, CharacterAttributes target) {
  using enum CharacterAttributes;
  // Each pair is attacker, then target. Four attributes form a ring, Aggressive over Shy over Cute
  // over Smart over Aggressive, while Comical and Clever beat each other.
  static constexpr std::pair<CharacterAttributes, CharacterAttributes> Beats[] = {
      {Aggressive, Shy}, {Smart, Aggressive}, {Shy, Cute}, {Cute, Smart}, {Comical, Clever}, {Clever, Comical}};
  return std::ranges::find(Beats, std::pair(attacker, target)) != std::end(Beats);
}

bool BattleDataStorageModel::IsPlayerTeamHasAttributesAdvantages(const Actors& players, const Actors& enemies) const {
  auto attributes = [&](const Actors& actors) {
    std::vector<CharacterAttributes> all;
    for (auto& actor : actors) {
      if (auto pawn = FindPawn(actor->Id)) all.push_back(pawn->Attribute);
    }
    return all;
  };
  // The bar counts all players, even those whose pawn isn't found and who add no attribute: with
  // four players of whom three are found, it stays at 2.
  return EnemiesHaveAdvantage(attributes(enemies), attributes(players), players.size());
}

// Goes by the pawns of MasterData instead of actors; a pawn from any other source counts for
// neither side.
bool BattleDataStorageModel::IsPlayerTeamHasAttributesAdvantages() const {
  std::vector<CharacterAttributes> players, enemies;
  for (auto& pawn : MasterData->Pawns) {
    if (pawn->DataId->Source == PawnDataSources::Character) players.push_back(pawn->Attribute);
    if (pawn->DataId->Source == PawnDataSources::Enemy) enemies.push_back(pawn->Attribute);
  }
  return EnemiesHaveAdvantage(enemies, players, players.size());
}

one<PawnMasterView> BattleDataStorageModel::FindPawn(const opt<PawnId>& id) const {
  for (auto& pawn : MasterData->Pawns) {
    // Without an id nothing matches, so the loop runs through and the result is empty.
    if (id && pawn->Id == id) return pawn;
  }
  return {};
}
one<SkillMasterView> BattleDataStorageModel::FindSkill(const opt<SkillId>& id) const {
  for (auto& skill : MasterData->Skills) {
    if (id && skill->Id && skill->Id->Value == id->Value) return skill;
  }
  return {};
}
one<SkillTargetGroupView> BattleDataStorageModel::FindTargetGroup(const opt<SkillTargetGroupId>& id) const {
  for (auto& group : MasterData->TargetGroups) {
    if (id && group->Id && group->Id->Value == id->Value) return group;
  }
  return {};
}
bool BattleDataStorageModel::IsBoss(const PawnId& id) const {
  return Has(FindPawn(id)->Flags, PawnMasterViewFlags::IsBoss);
}
bool BattleDataStorageModel::HasBoss() const {
  return std::ranges::any_of(MasterData->Pawns,
                             [](auto& pawn) { return Has(pawn->Flags, PawnMasterViewFlags::IsBoss); });
}
