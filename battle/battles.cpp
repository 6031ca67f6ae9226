#include "battle/battles.h"

#include <algorithm>
#include <map>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/records/enemy_slots.h"
#include "api/records/party.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "app/camera_manager.h"
#include "assets/authored_files.h"
#include "assets/keys.h"
#include "base/ask_again.h"
#include "base/at_end.h"
#include "base/log.h"
#include "base/side_by_side.h"
#include "battle/core/actor.h"
#include "battle/core/constants.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/services/battle_debug_service.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/tutorial_service.h"

namespace {

/// Covers the screen and holds notices back on the way to a battle. Where that does not begin, the screen comes back.
class Departure {
 public:
  Departure(ICameraManager& cameras, IGameNotificationsMessageBroker& notifications)
      : cameras(cameras), quiet(notifications.Pause()) {}
  ~Departure() {
    if (!hasLeft) cameras.BlendToDefaultUi({}).Forget();
  }
  void Leave() { hasLeft = true; }

 private:
  ICameraManager& cameras;
  IGameNotificationsMessageBroker::Paused quiet;
  bool hasLeft = false;
};

/// What lies in these folders names pictures of its own.
constexpr std::string_view Authored[] = {"SBM/", "BattleFields/", "VE/", "VA/"};

/// Whether somebody has fought at a place since it looked like this. A new day counts its tries anew, and has forgotten
/// those of the evening.
bool HasFought(const Location& before, const Location& now, bool isNewDay) {
  auto tries = isNewDay ? 0 : before.DailyTryCount;
  if (now.DailyTryCount > tries || now.ClearedSequence > before.ClearedSequence) return true;
  if (isNewDay) throw LoadRefused({FailureReasons::Unknown});
  return false;
}

}  // namespace

// ---- On the way there

void Battles::LoadAhead(const QuestMaster& quest, i64 partyId) {
  auto files = FilesOf(quest, partyId);
  if (files == coming && loading.IsRunning()) return;
  coming = files;
  guessing = {};
  loading.Run([&] { return Load(std::move(files), quest.FieldMapType == FieldMapTypes::Unknown); }).Forget();
}

Task<> Battles::Load(std::vector<std::string> files, bool isAtTheUsualPlace) {
  auto fetch = [this](std::string file) { return FetchWithPictures(std::move(file)); };
  co_await SideBySide<std::string>(std::move(files), fetch);
  if (!isAtTheUsualPlace) co_await Fetch(MissingFields(), guessing.get_token());
}

/// In the order in which they are needed. Where it is fought and to which music only the server knows: here it is what
/// is usual.
std::vector<std::string> Battles::FilesOf(const QuestMaster& quest, i64 partyId) const {
  std::vector<std::string> files;
  for (auto& model : ModelsOf(quest, partyId)) files.push_back(AcquireBattleMecanimKey(model));
  if (quest.FieldMapType == FieldMapTypes::Unknown)
    files.push_back("BattleFields/" + std::string(Constants::UsualField));
  for (auto effect : {Constants::DustVfxKey, Constants::EntranceVfxKey}) files.push_back("VE/" + std::string(effect));
  files.emplace_back(Constants::EntranceCameraKey);
  files.push_back(AcquireBgmKey(music.GetBgmArgs(Constants::BattleMusic).AssetId));
  std::vector<std::string> memories;
  for (auto& place : db.PartyMemories.Naming(ref<Party>(partyId))) {
    if (place->MemoryId) memories.push_back(AcquireMemorySquareIllustAssetKey((*place->MemoryId)->MMemoryId->AssetId));
  }
  if (!memories.empty()) files.push_back("VA/Memory_" + std::to_string(memories.size()));
  std::ranges::move(memories, std::back_inserter(files));
  return files;
}

/// There are few, and who fights at one soon comes to the others.
std::vector<std::string> Battles::MissingFields() const {
  constexpr std::int64_t Few = 16 << 20;
  auto fields = assets.Keys();
  std::erase_if(fields, [&](auto& key) { return !key.starts_with("BattleFields/") || !assets.MissingBytes({key}); });
  return assets.MissingBytes(fields) <= Few ? fields : std::vector<std::string>();
}

/// Students of the party, whose places those may take whom the quest lends, and their opponents.
std::vector<std::string> Battles::ModelsOf(const QuestMaster& quest, i64 partyId) const {
  std::map<i32, ref<CharacterMaster>> students;
  for (auto& place : db.PartyCharacters.Naming(ref<Party>(partyId))) {
    if (auto own = place->CharacterId.Find()) students[place->Position] = own->CharacterMasterId;
  }
  if (quest.TrialPartyMasterId) {
    for (auto& lent : db.TrialPartyCharactersMaster.Naming(*quest.TrialPartyMasterId))
      students[lent->Position] = lent->CharacterMasterId;
  }
  std::vector<std::string> models;
  for (auto& [position, student] : students) models.push_back(BattleModelOf(student->ModelAssetId, Teams::Player));
  for (auto& [opponent, level] : EnemySlotsOf(*quest.EnemyPartyMasterId)) {
    if (opponent) models.push_back(BattleModelOf((*opponent)->ModelAssetId, Teams::Enemy));
  }
  return models;
}

/// Only as far as the disk: making figures takes time that the page before needs itself.
Task<> Battles::FetchWithPictures(std::string key) {
  if (assets.MissingBytes({key}) == 0) co_return;
  co_await Fetch({key});
  bool isAuthored = std::ranges::any_of(Authored, [&](auto folder) { return key.starts_with(folder); });
  auto file = isAuthored ? co_await ReadAuthored(key) : std::nullopt;
  if (!file) co_return;
  std::vector<std::string> pictures{(*file)["texture"].AsText()};
  for (auto* parts : {"planes", "emitters"}) {
    for (auto& part : (*file)[parts].Items()) pictures.push_back(part["Picture"].AsText());
  }
  co_await Fetch(std::move(pictures));
}

/// What was lost on its way is asked for again, but not for ever: the disk may be full.
Task<> Battles::Fetch(std::vector<std::string> files, StopToken stop) {
  constexpr int Most = 4;
  if (co_await assets.Fetch(files, {}, stop) || stop.stop_requested()) co_return;
  co_await AskAgainUntil([&] { return assets.Fetch(files, {}, stop); }, Most);
}

// ---- Into it

/// A day has few tries, and the player's rows tell whether one is gone.
Task<Result<one<RealBattleResult>>> Battles::Fight(BattleStart start) {
  auto place = db.LocationNodesMaster.Naming(start.QuestMaster).First()->LocationMasterId;
  auto progress = [&] { return *db.Locations.Naming(place).First(); };
  auto fought = co_await lost.Send(
      [&] { return api(PostApiBattleStart, {.UPartyId = start.PartyId, .MQuestId = start.QuestMaster->Id}); },
      [&, before = progress(), end = time.NextDailyResetTime()] {
        return HasFought(before, progress(), time.Now() >= end);
      });
  if (IsLost(fought)) {
    errors.ThrowError("通信が途切れている間に、戦闘は終わっていました。\n報酬があれば、すでに受け取っています。",
                      [this, back = start.WayBack.VictoryAdditionalMoveBackCount] { return navigator.MoveBack(back); });
  }
  co_return fought;
}

Task<bool> Battles::MoveToBattle(BattleStart start) {
  LoadAhead(*start.QuestMaster, start.PartyId);  // while the server fights
  Departure departure(cameras, notifications);
  co_await cameras.BlendToLoadingFade({});
  auto fought = co_await Fight(start);
  guessing.request_stop();       // the answer tells it
  if (!fought) co_return false;  // the player has been told why

  auto battle = std::make_shared<BattleArguments>();
  battle->Result = *fought;
  battle->BattleType = start.BattleType;
  battle->WayBack = start.WayBack;
  if (!battle->Result->IsSuccess) {
    std::string reason(battle->Result->ExceptionMessage);
    Log::Error("Failed to start battle: " + reason);
    debug.ActiveBattleArguments = battle;
    errors.ThrowError("戦闘を始められませんでした。\n時間をおいて、もう一度お試しください。");
    co_return false;
  }
  if (start.Here.stop_requested()) {
    rewards.TellLater(battle->Result->BattleResult->ReceivedRewards);
    co_return false;
  }
  battle->QuestMaster = start.QuestMaster;
  battle->Tutorial = TutorialOf(*start.QuestMaster);
  if (start.OnStarted) co_await start.OnStarted();
  departure.Leave();
  co_await OnItsOwn(Enter(battle));
  co_return true;
}

Task<bool> Battles::MoveToBattle(std::shared_ptr<BattleArguments> fought) {
  Departure departure(cameras, notifications);
  co_await cameras.BlendToLoadingFade({});
  if (!fought->Result->IsSuccess) {
    debug.ActiveBattleArguments = fought;
    co_return false;
  }
  departure.Leave();
  co_await OnItsOwn(Enter(fought));
  co_return true;
}

/// The first row that fits.
BattleTutorialTypes Battles::TutorialOf(const QuestMaster& quest) const {
  using enum TutorialStageTypes;
  static constexpr std::pair<TutorialStageTypes, BattleTutorialTypes> Explained[] = {
      {BattleExSkill, BattleTutorialTypes::First},
      {BattlePositionChange, BattleTutorialTypes::Second},
      {Battle1_2, BattleTutorialTypes::SpeedAndCameraChange},
      {Battle1_4, BattleTutorialTypes::CockpitView}};
  for (auto& [stage, tutorial] : Explained) {
    auto master = tutorials.TryGetTutorialMaster(stage);
    if (master && master->QuestMasterId && i64(*master->QuestMasterId) == quest.Id) return tutorial;
  }
  return BattleTutorialTypes::None;
}

Task<> Battles::Enter(std::shared_ptr<BattleArguments> battle) {
  auto quiet = notifications.Pause();  // until the battle is there, which holds them back itself
  AtEnd tell([&] {
    if (battle->QuestMaster && !battle->HasCome) rewards.TellLater(battle->Result->BattleResult->ReceivedRewards);
  });
  co_await navigator.MoveToScene("Battle", battle, IGameNavigator::DoNotReturnTo);
}
