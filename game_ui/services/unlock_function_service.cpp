#include "game_ui/services/unlock_function_service.h"

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/response.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/missing_data.h"

namespace {

one<UnlockFunctionMaster> MasterOf(const IMemoryDB& db, UnlockFunctionTypes type) {
  auto master = db.UnlockFunctionsMaster.GetByUnlockFunctionType[type];
  if (!master) TellMissing(fmt::format("feature {}", name_of(type)));
  return master;
}

/// Opened by the server for this player.
bool IsOpened(const UnlockFunction& own) {
  using enum UnlockFunctionViewPhases;
  return own.UnlockFunctionViewPhase == Notification || own.UnlockFunctionViewPhase == OpenViewed;
}

/// A feature without a trigger is open to all.
UnlockFunctionState StateOf(const IMemoryDB& db, const one<UnlockFunctionMaster>& master) {
  if (!master) return {};
  auto trigger = db.UnlockFunctionTriggersMaster.Naming(master).First();
  auto own = db.UnlockFunctions.Naming(master).First();
  return {
      .Master = master,
      .CanAccess = !trigger || IsOpened(*own),
      .HasOpenViewed = own->UnlockFunctionViewPhase == UnlockFunctionViewPhases::OpenViewed,
      .HasPerformed = !db.UnlockFunctionTutorials.Naming(master).empty(),
      .UnlockMessage = trigger->Description,
  };
}

/// What a jump needs to be open; none where everybody may go.
opt<UnlockFunctionTypes> FunctionBehind(JumpTypes type, bool hasTarget) {
  switch (type) {
    case JumpTypes::Simulation:
      return hasTarget ? UnlockFunctionTypes::AttributeBattleSimulator : UnlockFunctionTypes::BattleSimulator;
    case JumpTypes::Maze: return UnlockFunctionTypes::Maze;
    case JumpTypes::SchoolTactic: return UnlockFunctionTypes::Tactic;
    case JumpTypes::Volunteer: return UnlockFunctionTypes::Volunteer;
    case JumpTypes::SchoolLevel: return UnlockFunctionTypes::SchoolLevel;
    case JumpTypes::Spot: return UnlockFunctionTypes::Spot;
    case JumpTypes::Circle:
    case JumpTypes::CircleMission:
    case JumpTypes::CircleExchange:
    case JumpTypes::CircleBattle: return UnlockFunctionTypes::Circle;
    case JumpTypes::LevelLink: return UnlockFunctionTypes::LevelLink;
    default: return {};
  }
}

}  // namespace

bool CanAccess(const IMemoryDB& db, UnlockFunctionTypes type) { return StateOf(db, MasterOf(db, type)).CanAccess; }
bool UnlockFunctionService::CanAccess(UnlockFunctionTypes type) const { return ::CanAccess(db, type); }

JumpAccess UnlockFunctionService::CanAccess(JumpTypes type, opt<i64> targetValue) const {
  auto function = FunctionBehind(type, bool(targetValue));
  if (!function) return {};
  auto state = Retrieve(*function);
  return {.CanAccess = state.CanAccess, .UnlockMessage = state.UnlockMessage};
}

bool UnlockFunctionService::CanAccessFunction(UnlockFunctionTypes type) const {
  auto state = Retrieve(type);
  return state.HasPerformed || IsOpened(*db.UnlockFunctions.Naming(state.Master).First());
}

std::string UnlockFunctionService::GetUnlockDescription(UnlockFunctionTypes type) const {
  return Retrieve(type).UnlockMessage;
}

UnlockFunctionState UnlockFunctionService::Retrieve(UnlockFunctionTypes type) const {
  return StateOf(db, MasterOf(db, type));
}

UnlockFunctionState UnlockFunctionService::RetrieveByPerformAt(std::string_view performAt) const {
  auto masters = db.UnlockFunctionsMaster.GetByPerformAt(performAt);
  return masters.empty() ? UnlockFunctionState() : StateOf(db, masters.front());
}

/// Where that fails, the player is told another time.
Task<> UnlockFunctionService::UnlockFunctionOpenViewed(UnlockFunctionTypes type) {
  auto master = MasterOf(db, type);
  if (!master) co_return;
  db.Note(db.UnlockFunctions.Naming(master).First(),
          [](auto& own) { own.UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed; });
  co_await api.Note(PostApiUnlockFunctionOpenViewed, master->Id);
}

Task<> UnlockFunctionService::OpenUnlockWindow(UnlockFunctionTypes type, IGameNavigator::Flags flags) {
  auto master = MasterOf(db, type);
  if (!master) co_return;
  co_await OpenCustomTextModalWindow(
      navigator, std::make_shared<TextModalWindowArgs>(master->Description, ClosingFrame("機能解放")), flags);
  UnlockFunctionOpenViewed(type).Forget();  // who is led elsewhere before is told another time
}

Task<bool> UnlockFunctionService::OpenUnlockFunctionWindow(i64 unlockFunctionMasterId, opt<JumpTypes> jumpFrom) {
  auto master = db.UnlockFunctionsMaster[unlockFunctionMasterId];
  if (!master) {
    TellMissing(fmt::format("feature {}", unlockFunctionMasterId));
    co_return false;
  }
  auto frame = master->JumpType ? QuestionFrame("機能解放", "移動", "閉じる") : ClosingFrame("機能解放");
  auto body = std::string(master->Name) + "の解放条件を満たしました！";
  auto answer = co_await OpenUnlockFeatureWindow(
      navigator, std::make_shared<TextModalWindowArgs>(std::move(body), std::move(frame)));
  if (answer != TextModalResult::Ok) co_return false;

  auto returnQuantity = *master->JumpType == JumpTypes::CharacterTop ? 1 : 0;
  co_await jumpHelper.MoveTo(master->JumpType, master->JumpTargetId, jumpFrom, returnQuantity);
  co_return true;
}
