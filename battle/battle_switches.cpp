/*
 * Holds the test switches for developers in one table of name, action and, where there is one,
 * state. Refresh() copies names and states into View, and Press() finds the action by the row's
 * place, so rows and table have to keep the same order. Toggle() and Skip() work only in debug
 * mode. A chosen preset lies in the preferences until ReadPreset() turns it into a battle for a
 * scene that was opened without one.
 */
#include "battle/battle_switches.h"

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/player.h"
#include "base/log.h"
#include "base/loop.h"
#include "battle/hud/hud_overseer.h"
#include "battle/stage/camera_overseer.h"
#include "battle/stage/combat_text_overseer.h"
#include "battle/stage/visual_effects_overseer.h"
#include "battle/tutorial/tutorial_overseer.h"
#include "engine/files.h"
#include "engine/preferences.h"
#include "game_ui/services/battle_debug_service.h"
#include "game_ui/services/battles.h"

namespace {

using Texts = CombatTextOverseer;

constexpr auto PresetKey = "Velk_BattlePreset";
constexpr Vec3 InTheMiddle{0, 10, 0};
constexpr auto Large = "999,999,999", Quality = "Critical Weak";
/// A name so long that the server refuses it: to see an error in the middle of a battle.
constexpr auto TooLong = "12345678901214123123456789012141231234567890121412312345678901214123";

// Takes the result away for one frame and then puts the copy back, so that its views see a change
// and play their animations anew. Without the frame between, the two settings could pass as no
// change.
Task<> PlayAgain(ResultViews& result) {
  auto shown = *result.View;
  result.View = ResultViews::Model();
  co_await NextFrame();
  result.View = std::move(shown);
}

}  // namespace

struct BattleSwitches::Switch {
  std::string Name;
  // Gets the switches as an argument instead of capturing them, so that the one static table in
  // All() serves every object.
  std::function<void(BattleSwitches&)> Press;
  std::function<bool(const BattleSwitches&)> IsOn{};  // none for what happens once
};

const std::vector<BattleSwitches::Switch>& BattleSwitches::All() {
  using Self = BattleSwitches;
  auto flip = [](const char* name, bool Self::* value) {
    return Switch{name, [=](Self& self) { self.*value = !(self.*value); }, [=](auto& self) { return self.*value; }};
  };
  auto preset = [](const char* name) {
    auto isChosen = [=](auto&) { return Preferences::Get(PresetKey) == name; };
    // The presets share one key, so choosing Debug turns Tutorial off; pressing the chosen one
    // again takes the choice back.
    return Switch{std::string("battlePreset ") + name,
                  [=](Self& self) { Preferences::Set(PresetKey, isChosen(self) ? "" : name); }, isChosen};
  };
  // Built on the first call and kept from then on, so a row's place stays valid between Refresh()
  // and Press().
  static const std::vector<Switch> all = {
      {"togglePause", [](Self& self) { self.model.PauseCurrentEventProcess = !*self.model.PauseCurrentEventProcess; },
       [](auto& self) { return *self.model.PauseCurrentEventProcess; }},
      flip("processEventOnClick", &Self::processEventOnClick),
      flip("pauseVfxUpdate", &Self::pauseVfxUpdate),
      {"cameraOffset", [](Self& self) { self.camera.SetCameraOffset(!self.camera.GetCameraOffset()); },
       [](auto& self) { return self.camera.GetCameraOffset(); }},
      preset("Default"),
      preset("Debug"),
      preset("Tutorial"),
      {"unlockLocks", [](Self& self) { self.hud.SetLocksActive(false); }},
      {"triggerSkip", [](Self& self) { self.model.OnSkipCurrentEventProcess(); }},
      {"triggerReplay", [](Self& self) { self.battles.MoveToBattle(self.debug.ActiveBattleArguments).Forget(); }},
      {"triggerLightFlash", [](Self& self) { self.effects.PlaybackLightFlash({}); }},
      {"triggerDarkFlash", [](Self& self) { self.effects.PlaybackDarkFlash({}); }},
      {"triggerDamage",
       [](Self& self) {
         // Forget() lets the text play on by itself, as a press returns at once and cannot wait
         // for it.
         self.texts.FireDamageText(InTheMiddle, Large, Quality, Texts::FontTypes::Critical, 25).Forget();
       }},
      {"triggerShieldDamage",
       [](Self& self) {
         self.texts
             .FireShieldDamageText(InTheMiddle, Large, Large, Quality, Texts::FontTypes::Critical,
                                   Texts::SpriteTypes::EnergyShield, 1)
             .Forget();
       }},
      {"triggerText",
       [](Self& self) {
         self.texts.FireCombatText(InTheMiddle, "状態異常", Texts::FontTypes::Weak, 24, Texts::MotionTypes::Down)
             .Forget();
       }},
      {"triggerTotalDamage", [](Self& self) { self.hud.UpdateTotalDamage(999, 1); }},
      {"triggerTotalDamageReset", [](Self& self) { self.hud.ResetTotalDamage(); }},
      {"triggerResultAnimations", [](Self& self) { PlayAgain(self.hud.Result).Forget(); }},
      {"triggerTutorialMessage",
       [](Self& self) {
         self.tutorial.ThrowTutorialMessage({.Message = "I am tutorial message desu", .CharacterAssetId = "n10001"});
       }},
      {"triggerError",
       [](Self& self) {
         self.api(PostApiAccountUserProfile, {.Name = PlayerText(TooLong), .Comment = PlayerText(TooLong)}).Forget();
       }},
  };
  return all;
}

void BattleSwitches::Refresh(bool isOpen) {
  Model shown{.IsOpen = isOpen};
  // IsOn is tested first because calling an empty std::function throws; switches for what happens
  // once show as off.
  for (auto& one : All()) shown.Rows.push_back({one.Name, one.IsOn && one.IsOn(*this)});
  View = std::move(shown);
}

void BattleSwitches::Toggle() {
  if (model.DebugMode) Refresh(!View->IsOpen);
}
void BattleSwitches::Press(std::size_t place) {
  // A place beyond the table is ignored, since indexing with it would read past the end.
  if (place >= All().size()) return;
  All()[place].Press(*this);
  // Reads the states again after the action, so the row shows its new one.
  Refresh(true);
}
void BattleSwitches::Skip() {
  if (model.DebugMode) model.OnSkipCurrentEventProcess();
}
void BattleSwitches::Click() {
  if (processEventOnClick) model.OnProcessSingleEvent();
}

std::shared_ptr<BattleArguments> BattleSwitches::ReadPreset() {
  auto name = Preferences::Get(PresetKey);
  // Without a choice the answer is null, as it is for a missing file below, and TakeRehearsal()
  // then asks the server.
  if (name.empty()) return nullptr;
  auto path = Files::DataFolder() + "/Battle/BattlePresets/" + name + ".json";
  if (auto text = Files::Read(path)) return debug.CreateClientReplayBattleArguments(*text);
  Log::Error("There is no battle preset " + path);
  return nullptr;
}
