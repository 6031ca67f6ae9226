/*
 * Prepares a battle that has already been fought for its replay, and leads on from the result.
 * UpdateDataModel() has to come first: it keeps the arguments, fills the shared model and makes
 * the report. Playback() then hands the events to the processor. The callbacks set in the
 * constructor take over at the end, with the way back, the home screen or the report. The last
 * part keeps in the preferences which extra skills were shown.
 */
#include "battle/battle_controller.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/error_handler.h"
#include "api/endpoints/character.h"
#include "api/records/response.h"
#include "api/store/memory_db.h"
#include "app/local_settings.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "battle/report/report.h"
#include "battle/tutorial/tutorial_overseer.h"
#include "engine/preferences.h"
#include "engine/scenes.h"
#include "game_ui/home/home.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/battle_debug_service.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "ui_framework/open.h"

namespace {

constexpr std::string_view LocalSettingsKey = "ExSkillTriggerSettings";
// Counts from the stored time, not from midnight: a list begun at 20:00 holds until 20:00 on the
// next day.
constexpr auto SettingsLast = std::chrono::hours(24);

/// How `LocalBattleSettings` are kept.
struct StoredSettings {
  std::vector<std::string> CharactersUsedExtraSkill;
  StoredDate UsedExtraSkillCreationDate;
  FIELDS(CharactersUsedExtraSkill, UsedExtraSkillCreationDate)
};

}  // namespace

BattleController::BattleController() {
  model.EnableGameNotifications.Changed().Subscribe(disposables, [this](bool enabled) {
    // UpdateDataModel() sets this to false itself, which must not end the pause that it has just
    // begun.
    if (enabled) quiet.reset();
  });
  debug.OnToggleBattleUi.Subscribe(disposables, [this] { hud.SetHudActive(!*hud.IsActive); });
  hud.OnLockClicked.Subscribe(disposables, [this](UnlockFunctionTypes function) { ExplainLock(function); });
  hud.Result.Does = {.MoveBack = [this] { return MoveBack(); },
                     .MoveToHome = [this] { return MoveToHome(navigator); },
                     .OpenBattleReport = [this] { return OpenBattleReport(); },
                     .MoveToRewardDetail = [this](IconArgs icon) { return details.OpenDetailWindow(std::move(icon)); }};
}

void BattleController::UpdateDataModel(std::shared_ptr<BattleArguments> given) {
  quiet.emplace(notifications.Pause());  // news would give away how it ends
  model.EnableGameNotifications = false;
  arguments = std::move(given);
  debug.ActiveBattleArguments = arguments;
  auto& quest = arguments->QuestMaster;
  // Taken out ahead of the replay, because the skip button is decided below from MasterData,
  // before any event has been processed.
  for (auto& event : arguments->Result->Events) {
    if (auto* update = event.As<MasterDataUpdatedEvent>()) {
      model.MasterData = update->MasterData;
      break;
    }
  }
  model.QuestMaster = quest;
  model.Quest = quest ? std::string(quest->Name) : "---";
  model.ActorFieldPositions = arguments->ActorFieldPositions;
  model.WayBack = arguments->WayBack;
  model.BattleType = arguments->BattleType;
  model.Tutorial = arguments->Tutorial;

  model.User = db.Users.First();
  model.Mining = db.Minings.First();
  model.RankMaster = db.PlayerRanksMaster.First([&](auto& rank) { return rank.Rank == model.User->PlayerRank; });

  model.ReceivedRewards = arguments->Result->BattleResult->ReceivedRewards;
  // Made from all events at once, so the totals are known before the replay starts. Kept for
  // OpenBattleReport().
  report = CreateBattleReport(arguments->Result->Events);
  auto best = MvpsOf(report);
  model.TotalDamageScore = report.TotalDamageScore;
  model.MvpAttacker = best.Attacker;
  model.MvpDefender = best.Defender;
  model.MvpHealer = best.Healer;

  model.DebugMode = api.Environment()->IsDebugMode;
  // False only for a score attack that is at maximum difficulty or has no quest.
  model.ShowEnemiesHpValue =
      model.BattleType != BattleTypes::ScoreAttack || (quest && !exercises.IsMaxDifficulty(quest->Id));

  model.UpdateLocalBattleSettingsCallback = [this] { TrySaveLocalSettings(); };
  model.SingleExtraSkillPerDayEnabled = settings.Load()->System.SkillMovieCut != 0;
  model.LocalSettings = model.SingleExtraSkillPerDayEnabled
                            ? TryLoadLocalSettings()
                            : LocalBattleSettings{.UsedExtraSkillCreationDate = time.Now()};
  // With the limit off, a new list is stored at once, so that switching it on later does not bring
  // back old entries.
  if (!model.SingleExtraSkillPerDayEnabled) TrySaveLocalSettings();
  hud.Result.SetTips(tips.Create(model, arguments->Result->Events));
  // Both have to agree: the battle allows skipping, and the player has access to the function.
  hud.SetSkipAvaiability(Has(model.MasterData->Features, BattleFeatures::CanSkip) &&
                         functions.CanAccess(UnlockFunctionTypes::BattleSkip));
}

// ---- The replay

Task<> BattleController::TakeRehearsal(BattleArguments& battle) {
  // A preset replaces the whole battle, with quest and way back; the server's answer fills only
  // Result.
  if (auto preset = Switches.ReadPreset()) battle = *preset;
  else battle.Result = co_await PostBattleStart();
}

Task<one<RealBattleResult>> BattleController::PostBattleStart() {
  auto fought = co_await api(PostApiBattleStartTest);
  if (!fought) co_return {};  // the player has been told why
  // The call went through but the battle itself failed, so its own message is passed on.
  if (!fought->IsSuccess) errors.ThrowError(std::string(fought->ExceptionMessage));
  co_return *fought;
}

std::vector<IBattleEngineEvent> BattleController::EventsToReplay() {
  auto& result = *arguments->Result;
  // A copy: what is added below stays out of the result, so playing the same arguments again does
  // not add it twice.
  std::vector<IBattleEngineEvent> events(result.Events.begin(), result.Events.end());
  if (model.Tutorial != BattleTutorialTypes::None) {
    events = tutorial.InjectTutorialMessages(model.Tutorial, std::move(events));
  }
  // The replay needs an end, also where the server's events break off.
  if (std::ranges::none_of(events, [](auto& event) { return event.template As<BattleEndedEvent>(); })) {
    auto outcome = result.BattleResult->IsWin ? BattleOutcome::Victory : BattleOutcome::Defeat;
    // No event can have a later Tick than 2147483647, so the added end stays last even if events
    // are put in order.
    events.push_back(BattleEndedEvent{.Tick = std::numeric_limits<i32>::max(), .Outcome = outcome});
  }
  return events;
}

void BattleController::Playback() {
  if (!arguments) return;
  processor.RecordEvents(EventsToReplay());
  // Not awaited: Playback() returns while the replay runs on in tasks.
  tasks.Start(processor.ProcessEvents());
}

void BattleController::RiseUserClickedEvent() {
  model.UserInputTriggeredEvent();
  // Steps on by one event if the switch for it is on.
  Switches.Click();
}

// ---- The result

Task<> BattleController::MoveBack() {
  // With 1 additional step set for both, a victory goes back 2 and any other outcome 1.
  co_await navigator.MoveBack(model.Outcome == BattleOutcome::Victory ? model.WayBack.VictoryAdditionalMoveBackCount + 1
                                                                      : model.WayBack.LoseAdditionalMoveBackCount);
  if (Scenes::Active().Name == "Battle") co_await MoveToHome(navigator);  // there was nothing so far back
}

Task<> BattleController::OpenBattleReport() { return Open(navigator, ReportArgsOf(report, model)); }

void BattleController::ExplainLock(UnlockFunctionTypes function) {
  bool isSkip = function == UnlockFunctionTypes::BattleSkip;
  // For skipping, mazes and score attacks have conditions of their own: a cleared area, or today's
  // challenge won. Everything else gets the general description of the function.
  toast.ThrowWarning(isSkip && model.BattleType == BattleTypes::Maze ? "クリアしたエリアはスキップ機能が解放されます"
                     : isSkip && model.BattleType == BattleTypes::ScoreAttack
                         ? "本日の挑戦クリアでスキップ機能が解放されます"
                         : functions.GetUnlockDescription(function));
}

// ---- Extra skills that were shown today

LocalBattleSettings BattleController::TryLoadLocalSettings() const {
  // The answer whenever nothing usable is stored: no text, text that is no JSON, or a list that is
  // too old.
  LocalBattleSettings fresh{.UsedExtraSkillCreationDate = time.Now()};
  auto text = Preferences::Get(LocalSettingsKey);
  if (text.empty()) return fresh;
  auto value = ReadJson(text);
  if (!value) {
    Log::Error("Failed to deserialize from MessagePackObject: " + value.error());
    return fresh;
  }
  StoredSettings stored;
  FromValue(*value, stored);
  if (time.Now() - stored.UsedExtraSkillCreationDate.At >= SettingsLast) return fresh;
  return {{stored.CharactersUsedExtraSkill.begin(), stored.CharactersUsedExtraSkill.end()},
          stored.UsedExtraSkillCreationDate.At};
}

void BattleController::TrySaveLocalSettings() const {
  auto& used = model.LocalSettings.CharactersUsedExtraSkill;
  // Keeps the time at which the list was begun, not that of saving; otherwise each new entry would
  // put off its end.
  StoredSettings stored{{used.begin(), used.end()}, {model.LocalSettings.UsedExtraSkillCreationDate}};
  Preferences::Set(LocalSettingsKey, WriteJson(ToValue(stored)));
}
