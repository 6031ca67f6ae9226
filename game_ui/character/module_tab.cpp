/*
 * Shows the modules of one character and opens the windows that improve them. Show, SelectSlot and
 * the return from an enhancing window all end in Refresh, which builds a whole new model from the
 * store, so nothing of the former look remains. Show has to come first, as it sets the character
 * that all the others use.
 */
#include "game_ui/character/module_tab.h"

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/help/help.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guide.h"

void ModuleTab::Show(i64 id) {
  characterId = id;
  selected = 0;
  Refresh();
  news.Reached(GuidePerformanceAt::CharacterModule);
}

void ModuleTab::SelectSlot(int index) {
  selected = index;
  Refresh();
}

void ModuleTab::Refresh() {
  auto all = ModulesOf(db, characterId);
  Model model{.Icons = ModuleIconsOf(db, all, selected)};
  // A slot may be empty: with two modules, index 2 has none. The icons are still shown, the gears
  // stay inactive, and all[selected] is never reached.
  if (selected >= std::ssize(all)) {
    model.Detail.Name = "モジュールがありません";
    return void(View = std::move(model));
  }
  auto& module = *all[selected];
  auto status = StatusOf(db, module, module.Tier, module.Level);
  auto type = db.Characters[characterId]->CharacterMasterId->Type;
  model.Detail = {
      .TypePicture = LoadCharacterTypeTexture(EnumToAssetId::From(type)),
      .Name = module.ModuleMasterId->Name,
      .Tier = ToUiString(module.Tier),
      .Level = fmt::format("<size=54>Lv.{}<size=30>/{}</size>", module.Level, MaxLevelOfTier(db, module.Tier)),
      .StatusTitle = status.Name,
      .StatusValue = std::to_string(status.Value),
      .AbilityTitle = "最大" + status.Name,
      .AbilityValue = ShareText(status.Percent) + "%",
      .HasBadge = modules.CanEnhanceModule(module)};
  auto custom = unlockFunctions.Retrieve(UnlockFunctionTypes::GearCustom);
  // Until the function is unlocked, Gears keeps its defaults and the part is hidden.
  if (custom.CanAccess) {
    model.Gears = {.IsActive = true, .IsNew = !custom.HasOpenViewed, .Lines = GearLinesOf(db, module)};
  }
  View = std::move(model);
}

Task<> ModuleTab::OpenModuleEnhance() {
  co_await Open(navigator,
                ModuleEnhanceArgs{.CharacterId = characterId,
                                  .SelectSlotIndex = selected,
                                  .Say = [this](CharacterVoiceTypes line) { news.Says(line); }},
                IGameNavigator::DoNotCloseExisting);
  // The window's answer isn't read, so this and the refresh also follow when the player has
  // changed nothing.
  news.Reached(GuidePerformanceAt::CharacterCompleteModuleEnhance);
  Refresh();
  news.Grown();
}
Task<> ModuleTab::OpenGearCustom() {
  co_await Open(navigator, GearCustomArgs{.CharacterId = characterId, .SelectedModuleIndex = selected},
                IGameNavigator::DoNotCloseExisting);
  Refresh();
  news.Grown();
}
Task<> ModuleTab::OpenGearHelp() { return OpenHelpWindow(navigator, GameGuideTypes::GearCustom); }

Task<> ModuleTab::TellGears() {
  co_await unlockFunctions.OpenUnlockWindow(UnlockFunctionTypes::GearCustom, IGameNavigator::DoNotCloseExisting);
  // Asks for the state of the lock again, so that the gears and their IsNew mark follow it.
  Refresh();
}
