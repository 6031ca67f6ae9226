#include "game_ui/services/badge_service.h"

#include <algorithm>
#include <chrono>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/character.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/gacha.h"
#include "api/records/inbox.h"
#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/mission.h"
#include "api/records/party.h"
#include "api/records/ranking.h"
#include "api/records/school.h"
#include "api/records/shop.h"
#include "api/records/sns.h"
#include "api/records/spot.h"
#include "api/records/story.h"
#include "api/records/tactic.h"
#include "api/records/vip.h"
#include "api/store/memory_db.h"
#include "app/local_settings.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/actuator_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/circle_battle.h"
#include "game_ui/services/circle_membership.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/period.h"
#include "game_ui/services/price.h"
#include "game_ui/services/products.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/services/sns_service.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/services/volunteer_service.h"

namespace {

bool HasWaitingReward(const IMemoryDB& db, const one<MissionMaster>& mission) {
  auto own = db.Missions.Naming(mission).First();
  return own->RewardReceivedStageOrder < own->ClearedStageOrder;
}

bool IsRead(const IMemoryDB& db, ref<EpisodeMaster> episode) { return db.Episodes.Naming(episode).First()->IsRead; }

// ---- Rankings and circle battles

bool HasWaitingGoal(const RankingResult& ranking) {
  return std::ranges::any_of(ranking.RankingGoals,
                             [](auto& goal) { return goal->IsAchieved && !goal->IsReceivedReward; });
}

/// Other rankings give their rewards elsewhere.
bool HasGoals(const RankingResult& ranking, bool areAttributesOpen) {
  switch (ranking.RankingCategory) {
    case RankingGroupCategories::AllCombatPower:
    case RankingGroupCategories::MainQuest:
    case RankingGroupCategories::Maze:
    case RankingGroupCategories::AttributeCombatPower: return true;
    case RankingGroupCategories::Simulation: return areAttributesOpen || ranking.Attribute == RankingAttributes::All;
    default: return false;
  }
}

}  // namespace

bool HasWaitingPresent(const IMemoryDB& db, Instant now) {
  return bool(db.Inboxes.First([&](auto& present) { return !present.ReceivedAt && present.ExpiredAt >= now; }));
}

bool HasFreeShopProduct(const IMemoryDB& db, const IAdjustedTime& time) {
  return bool(db.ShopProductsMaster.First([&](auto& product) {
    return product.IsFree && !IsPass(product) && IsOnSale(db, product, time.Now()) && !IsSoldOut(db, time, product);
  }));
}

void RememberedAnswer::Set(opt<bool> next) {
  answer = next;
  until = next ? time.Now() + ApiThrottleInterval : Instant();
  pause = {};
  ++changes;
}

Task<bool> RememberedAnswer::Get(std::function<Task<opt<bool>>()> ask) {
  if (time.Now() < until) co_return answer.value_or(false);
  co_return co_await OnItsOwn(Renew(std::move(ask)));  // it is kept also when nobody waits for it any more
}

Task<bool> RememberedAnswer::Renew(std::function<Task<opt<bool>>()> ask) {
  auto before = changes;
  auto told = co_await ask();
  auto now = time.Now();
  if (changes == before && told) Set(told);
  else if (changes == before && until <= now) until = AskAgainAt(pause, now);  // those lost together count once
  co_return answer.value_or(told.value_or(false));
}

// ---- The smartphone

bool BadgeService::CanLevelUpActuators() const {
  return bool(db.ActuatorsMaster.First([&](auto& actuator) {
    auto own = db.Actuators.Naming(ref<ActuatorMaster>(actuator.Id)).First();
    return actuators.CanLevelUp(actuator, own ? own->Level : 1);
  }));
}

bool BadgeService::CanReceiveVipRankRewards() const {
  auto receivableAt = db.VipRanks.First()->RewardReceivableAt;
  return !receivableAt || time.Now() > *receivableAt;
}

bool BadgeService::HasLoginBonus() const { return loginBonuses.HasActiveBadge(); }

bool BadgeService::HasTweetyBadge() const { return sns.CheckNewTimeLine(); }

bool BadgeService::HasTalkBadge() const {
  return bool(db.Talks.First([](auto& talk) { return !talk.IsFinish; }));
}

Task<bool> BadgeService::HasSmartDeviceBadge() {
  auto survey = co_await throttledApi.PostApiSurveyOpen();
  co_return survey->IsOpen || CanLevelUpActuators() || CanReceiveVipRankRewards() || HasLoginBonus() ||
      HasTweetyBadge() || HasTalkBadge();
}

// ---- Quests

/// The main quests show their news themselves.
bool BadgeService::IsNewAddtionalMainQuests() const { return false; }

bool BadgeService::CanReceiveMazeRewards() const {
  return unlockFunctions.CanAccess(UnlockFunctionTypes::Maze) && db.Mazes.First()->CanReceiveDailyRewards;
}

bool BadgeService::IsRemainingTacticChallengeCount() const {
  if (!unlockFunctions.CanAccess(UnlockFunctionTypes::Tactic)) return false;
  auto isFought = [now = time.Now()](auto& tactic) { return IsOpen(tactic, now, Bounds::Both); };
  return db.TacticsMaster.First(isFought) && exercises.GetAvailableTryCount() > 0;
}

bool BadgeService::HasVolunteerBadge() const {
  if (!unlockFunctions.CanAccess(UnlockFunctionTypes::Volunteer)) return false;
  auto now = time.Now();
  bool isAnyFree = false, isAnyUnderWay = false;
  for (auto job : db.Volunteers) {
    if (job->CompletedCount != 0) continue;  // its rewards have been taken
    if (job->StartedAt) {
      auto minutes = std::chrono::floor<std::chrono::minutes>(now - *job->StartedAt).count();
      if (minutes > job->VolunteerMasterId->MiningMinutes) return true;
    }
    isAnyFree = true;
    if (job->StartedAt) isAnyUnderWay = true;
  }
  return isAnyFree && !isAnyUnderWay && VolunteerDayOf(db, time.StartOfDay()).Remaining > 0;
}

// ---- Characters and their stories

bool BadgeService::HasSpotBadge() const {
  auto today = db.SpotDailies.First();
  return unlockFunctions.CanAccess(UnlockFunctionTypes::Spot) && today->Count < GameConst::SpotLoveEventMaxCount &&
         !today->DailyUSpotCharacterIds.empty();
}

bool BadgeService::HasCharacterLimitBreakBadge() const { return CanAnyLimitBreak(db); }

bool BadgeService::CanCharacterLimitBreakBadge(const Character& character) const {
  return CanLimitBreak(db, character);
}

bool BadgeService::HasLevelLinqBadge() const {
  auto link = db.LevelLinks.First();
  if (!link || !CanPay(db, PriceOfAmplification(db, *link))) return false;
  if (link->IsLock) return link->MaxLevel < link->UpperLevel;
  auto& leaders = db.LevelLinkSyncLevels;
  return !leaders.empty() && !leaders.First([&](auto& leader) { return leader.Level < link->MaxLevel; });
}

bool BadgeService::IsMaxAffectionLevel(const Character& character) const {
  auto start = character.CharacterMasterId->DefaultRarity;
  auto limit = db.CharacterAffectionLimitsMaster.First(
      [&](auto& row) { return row.DefaultRarity == start && row.Rarity == character.CharacterRarity; });
  if (!limit) TellMissing(fmt::format("affection limit of rarity {}", name_of(character.CharacterRarity)));
  return limit && character.AffectionLevel >= limit->MaxAffectionLevel;
}

bool BadgeService::HasAffectionLevelUpBadge(const Character& character) const {
  auto next = db.CharacterAffectionLevelsMaster.GetByAffectionLevel[character.AffectionLevel];
  if (!next || IsMaxAffectionLevel(character)) return false;

  auto favorites = db.CharacterFavoriteAffectionItemsMaster.GetByCharacterMasterId[character.CharacterMasterId];
  i64 points = character.AffectionLevelPoint;
  for (auto present : db.CharacterAffectionPointsMaster) {
    bool isFavorite =
        std::ranges::any_of(favorites, [&](auto& favorite) { return favorite->ItemMasterId == present->ItemMasterId; });
    points += StockOf(db, present->ItemMasterId) * (isFavorite ? present->FavoritePoint : present->NormalPoint);
  }
  return points >= next->PointToLevelUp;
}

bool BadgeService::HasViewableUnreadCharacterEpisodes() const {
  return bool(db.EpisodesMaster.First([&](auto& episode) {
    return episode.CharacterMasterId && !IsRead(db, episode.Id) &&
           locations.CanAceessCharacterEpisode(episode.Id, *episode.CharacterMasterId).CanAccess;
  }));
}

bool BadgeService::HasViewableUnreadMemoryEpisodes() const {
  return bool(db.Memories.First([&](auto& memory) {
    auto episode = db.EpisodesMaster.Naming(ref<MemoryMaster>(memory.MMemoryId)).First();
    return episode && !IsRead(db, episode->Id);
  }));
}

// ---- Missions, items and what can be bought

bool BadgeService::HasGradualMissionBadge(const one<GradualMissionGroup>& group) const {
  auto today = std::chrono::floor<std::chrono::days>(time.Now() - group->StartDate).count() + 1;
  return std::ranges::any_of(db.GradualMissionsMaster.Naming(group->GradualMissionGroupMasterId), [&](auto& day) {
    return day->Days <= today && std::ranges::any_of(db.MissionsMaster.Naming(day),
                                                     [&](auto& mission) { return HasWaitingReward(db, mission); });
  });
}

bool BadgeService::CanReceiveEventMissionRewards(i64 eventGroupMasterId) const {
  return std::ranges::any_of(db.MissionsMaster.Naming(ref<EventGroupMaster>(eventGroupMasterId)),
                             [&](auto& mission) { return HasWaitingReward(db, mission); });
}

bool BadgeService::CanConsumeItem() const {
  return bool(db.Items.First([](auto& item) {
    auto master = item.ItemMasterId;
    return item.Stock > 0 && master->Category == ItemCategories::Consume && *master->ConsumeRequiredQuantity >= 2 &&
           item.Stock >= *master->ConsumeRequiredQuantity;
  }));
}

opt<Instant> BadgeService::GetLatestGachaStartDate(GachaTypes type) const {
  auto now = time.Now();
  opt<Instant> latest;
  for (auto gacha : db.GachasMaster) {
    if (gacha->Type != type || !gacha->StartDate || !gacha->EndDate || !IsOpen(*gacha, now, Bounds::Start)) continue;
    if (!latest || *gacha->StartDate > *latest) latest = gacha->StartDate;
  }
  auto lastViewed = settings.Load()->Gacha.LastViewedAt;
  return !lastViewed || *latest > lastViewed->At ? latest : opt<Instant>();
}

bool BadgeService::HasShopBadge() const {
  return bool(db.ShopProductsMaster.First([&](auto& product) {
    return !IsPass(product) && IsOnSale(db, product, time.Now()) && IsWorthALook(db, time, product);
  }));
}

bool BadgeService::HasShopBadgeFromShopProductCategories(ShopProductCategories category) const {
  return std::ranges::any_of(db.ShopProductsMaster.GetByShopProductCategory[category], [&](auto& product) {
    return IsOnSale(db, *product, time.Now()) && IsWorthALook(db, time, *product);
  });
}

bool BadgeService::IsShopNewLineup() const {
  auto lastViewed = settings.Load()->Shop.LastViewedAt;
  auto now = time.Now();
  return !lastViewed || db.ShopProductsMaster.First([&](auto& product) {
    return product.StartDate && *product.StartDate <= now && *product.StartDate > lastViewed->At;
  });
}

// ---- Circles and rankings

bool BadgeService::IsOpenCircleBattle() const {
  if (!unlockFunctions.CanAccess(UnlockFunctionTypes::Circle)) return false;
  auto battle = CurrentCircleBattle(db, time.Now());
  return battle && battle.Event->QuestCloseDate && !battle.IsClosed(time.Now());
}

bool BadgeService::CanReceiveCircleMissionRewards() const {
  return std::ranges::any_of(db.Missions, [](const one<Mission>& mission) {
    auto category = mission->MissionMasterId->Category;
    return mission->RewardReceivedStageOrder < mission->ClearedStageOrder &&
           (category == MissionCategories::CircleDaily || category == MissionCategories::CircleWeekly);
  });
}

Task<bool> BadgeService::HasJoinedCircle() {
  auto circle = co_await throttledApi.GetApiCircleCurrentStatus();
  co_return IsMember(circle->Status);
}

Task<bool> BadgeService::HasReceivedCircleInvitation() {
  return isReceivedInvitation.Get([this] { return AskForInvitations(); });
}

/// The list itself is only for those who can accept: to the server it then counts as read.
Task<opt<bool>> BadgeService::AskForInvitations() {
  auto circle = co_await throttledApi.GetApiCircleCurrentStatus();
  if (!circle) co_return std::nullopt;
  if (IsMember(circle->Status)) co_return circle->Status == CircleCurrentStatuses::NewInvited;
  auto invitations = co_await api.Meanwhile(GetApiCircleInvitations);
  if (!invitations) co_return std::nullopt;
  co_return !invitations->empty();
}

Task<bool> BadgeService::CanReceiveRankingRewards() {
  return canReceiveRankingRewards.Get([this] { return AskForRankings(); });
}

Task<opt<bool>> BadgeService::AskForRankings() {
  auto rankings = co_await api.Meanwhile(GetApiRankings);
  if (!rankings) co_return std::nullopt;
  bool areAttributesOpen = unlockFunctions.CanAccess(UnlockFunctionTypes::AttributeBattleSimulator);
  co_return std::ranges::any_of(
      *rankings, [&](auto& ranking) { return HasGoals(*ranking, areAttributesOpen) && HasWaitingGoal(*ranking); });
}

Task<bool> BadgeService::CanReceiveCircleBattleRewards() {
  if (!CurrentCircleBattle(db, time.Now())) co_return false;
  co_return co_await isReceivableCircleBattleRewards.Get([this] { return AskForCircleBattle(); });
}

Task<opt<bool>> BadgeService::AskForCircleBattle() {
  auto season = CurrentCircleBattle(db, time.Now());
  auto circle = co_await api.Meanwhile(GetApiCircleCurrentStatus);
  if (!circle) co_return std::nullopt;
  if (!IsMember(circle->Status)) co_return false;

  auto battle = co_await api.Meanwhile(PostApiCircleBattleGet);
  if (!battle) co_return std::nullopt;
  bool isPayday = season.IsClosed(time.Now()) && !db.CircleBattleRankingRewardsMaster.Naming(season.Master).empty();
  co_return battle->ReceivedThingExists || (isPayday && !IsCircleBattlePaid(db, season));
}
