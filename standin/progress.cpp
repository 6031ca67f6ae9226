#include "standin/progress.h"

#include <array>
#include <tuple>

#include "api/records/all.h"
#include "standin/circle_battle.h"
#include "standin/circle_life.h"
#include "standin/goods.h"
#include "standin/income.h"
#include "standin/periods.h"
#include "standin/spots.h"
#include "standin/status.h"

namespace standin {

namespace {

using enum MissionCategories;

bool IsDaily(MissionCategories category) {
  return category == Daily || category == DailyMissionPoint || category == EventDaily || category == CircleDaily;
}
bool IsWeekly(MissionCategories category) {
  return category == Weekly || category == WeeklyMissionPoint || category == CircleWeekly;
}

/// Its stages are chests that points fill. They need no notice: the mission screen shows them.
bool IsGauge(const MissionMaster& mission) { return mission.ConditionType == MissionConditionTypes::MissionPoint; }

one<MissionStageMaster> FirstStage(const GameWorld& world, i64 mission) {
  return world.With<&MissionStageMaster::MissionMasterId>(mission);
}

/// New players have missions of their own: those of some days, and the chests that these fill. None for all others.
opt<i64> GradualGroupOf(const GameWorld& world, const MissionMaster& mission) {
  if (mission.GradualMissionGroupMasterId) return IdOf(mission.GradualMissionGroupMasterId);
  auto day = world.Find<GradualMissionMaster>(*mission.GradualMissionMasterId);
  return day ? opt<i64>(day->GradualMissionGroupMasterId) : std::nullopt;
}
bool IsRunning(Call& call, const MissionMaster& mission) {
  auto group = GradualGroupOf(call.world, mission);
  return IsBetween(call.now, mission.StartDate, mission.EndDate) &&
         (!group || call.player.With<&GradualMissionGroup::GradualMissionGroupMasterId>(*group));
}

template <class Change>
void EachMission(Call& call, MissionConditionTypes what, i64 target, Change newCount) {
  for (auto& mission : call.player.All<Mission>()) {
    auto master = call.world.Find<MissionMaster>(mission->MissionMasterId);
    if (master->ConditionType != what || mission->IsCleared) continue;
    if (!IsRunning(call, *master)) continue;
    if (target && i64(*master->TargetId) != target) continue;
    SetCount(call, mission, newCount(mission->CurrentCount));
  }
}

/// Some missions look at what the player has, not at what they do.
void Reach(Call& call, MissionConditionTypes what, i64 value) {
  EachMission(call, what, 0, [&](i64 count) { return std::max(count, value); });
}

MissionCategories CategoryOf(MissionPointTypes points) {
  switch (points) {
    case MissionPointTypes::DailyMission: return DailyMissionPoint;
    case MissionPointTypes::WeeklyMission: return WeeklyMissionPoint;
    case MissionPointTypes::EventGoalMission: return EventGoalMissionPoint;
    case MissionPointTypes::GradualMission: return GradualMissionPoint;
    default: return MissionCategories::Unknown;
  }
}

/// Counts the points that a package holds besides other things.
void GivePoints(Call& call, i64 rewardPackage) {
  Things counted;
  for (auto& reward : call.world.AllWith<&RewardMaster::RewardPackageMasterId>(rewardPackage)) {
    if (CanBeSent(reward->ThingType)) continue;
    Give(call, counted, reward->ThingType, reward->ThingId, reward->ThingQuantity);
  }
}

template <class Condition>
void BeginMissionsAnew(Call& call, MissionPointTypes points, Condition belongs) {
  auto missions = call.player.Where<Mission>([&](auto& mission) { return belongs(mission.Category); });
  SendRewards(call, missions);
  for (auto& mission : missions) {
    call.player.Edit(mission, [&](Mission& m) {
      m = {.Id = m.Id,
           .MissionMasterId = m.MissionMasterId,
           .CurrentStageId = FirstStage(call.world, m.MissionMasterId)->Id,
           .Category = m.Category};
    });
  }
  auto kind = call.world.With<&MissionPointMaster::Type>(static_cast<i64>(points))->Id;
  if (auto held = call.player.With<&MissionPoint::MissionPointMasterId>(kind)) {
    call.player.Edit(held, [](MissionPoint& p) { p.Quantity = 0; });
  }
}

void EndGradualMissions(Call& call) {
  for (auto& group : call.player.All<GradualMissionGroup>()) {
    if (call.now < group->EndDate) continue;
    SendRewards(call, call.player.Where<Mission>([&](auto& mission) {
      auto master = call.world.Find<MissionMaster>(mission.MissionMasterId);
      return GradualGroupOf(call.world, *master) == opt<i64>(group->GradualMissionGroupMasterId);
    }));
    call.player.Remove(group);
  }
}

i64 StudentOf(const GameWorld& world, i64 style) { return world.Find<CharacterMaster>(style)->CharacterBaseMasterId; }

bool HasPassed(Call& call, i64 nodeId) {
  auto node = call.world.Find<LocationNodeMaster>(nodeId);
  return node &&
         call.player.With<&Location::LocationMasterId>(node->LocationMasterId)->ClearedSequence >= node->Sequence;
}

/// Whether the story has come so far, and the student so close, as a call or some posts need.
template <class T>
bool IsTimeFor(Call& call, const T& what) {
  if (what.LocationNodeMasterId && !HasPassed(call, *what.LocationNodeMasterId)) return false;
  return !what.CharacterMasterId || AffectionOf(call, *what.CharacterMasterId) >= *what.AffectionLevel;
}

/// Lets one student call, the first who has a reason to.
void RingUp(Call& call) {
  for (auto& talk : call.world.All<TalkMaster>()) {
    if (call.player.With<&Talk::TalkMasterId>(talk->Id) || !IsTimeFor(call, *talk)) continue;
    return call.player.Notify(TalkCreate{call.player.Add(Talk{.TalkMasterId = talk->Id})->Id});
  }
}

/// The school's own posts are there for all.
void ShowPosts(Call& call) {
  for (auto& timeline : call.world.All<SnsTimelineMaster>()) {
    if (timeline->Type == TimelineTypes::Company || !IsTimeFor(call, *timeline)) continue;
    if (call.player.With<&SnsTimeline::SnsTimelineMasterId>(timeline->Id)) continue;
    auto event = timeline->EventMasterId ? call.world.Find<EventMaster>(*timeline->EventMasterId) : one<EventMaster>();
    if (event && !IsBetween(call.now, event->StartDate, event->EndDate)) continue;
    call.player.Add(SnsTimeline{.SnsTimelineMasterId = timeline->Id});
  }
}

void HearFromStudents(Call& call) {
  RingUp(call);
  ShowPosts(call);
}

bool HasReached(Call& call, const UnlockFunctionTriggerMaster& trigger) {
  auto value = std::strtoll(std::string(trigger.Configuration).c_str(), nullptr, 10);
  switch (trigger.UnlockFunctionTriggerType) {
    case UnlockFunctionTriggerType::UserRankUp: return call.player.Only<User>()->PlayerRank >= value;
    case UnlockFunctionTriggerType::GachaRollCount: return DrawsOf(call) >= value;
    default: return HasPassed(call, value);
  }
}

/// Some maps are open only on certain weekdays.
bool IsOpenToday(const LocationMaster& map, Instant now) {
  auto sinceMonday = DaysSince(WeekOf(now), now);
  return map.DayOfWeekFlags == DayOfWeekFlags::None || Has(map.DayOfWeekFlags, DayOfWeekFlags(1 << sinceMonday));
}

/// Some missions pay only who has their pass, or who is in a circle.
std::optional<Refusal> MissingFor(Call& call, const MissionMaster& mission) {
  auto pass = mission.QuestPassMasterId;
  if (pass && !call.player.With<&QuestPass::QuestPassMasterId>(*pass)) {
    return Refusal{"pass", "パスを購入すると受け取れます。"};
  }
  if (mission.Category == CircleDaily && !call.everyone.CircleOf(call.player.Only<User>()->Code)) {
    return Refusal{"circle", "サークルに所属していません"};
  }
  return {};
}

/// What pays the player now. For the day's login they have done nothing.
bool IsNews(Call& call, const MissionMaster& mission) {
  bool isGreeting = mission.Category == Daily && mission.ConditionType == MissionConditionTypes::LoggedInDaysCount;
  return !IsGauge(mission) && !isGreeting && !ObstacleTo(call, mission);
}

/// Each exchange fills its shelves at its own times.
void RefillExchanges(Call& call, Instant lastVisit) {
  for (auto& row : call.player.All<ExchangeThing>()) {
    auto timing = call.world.Find<ExchangeMaster>(row->ExchangeMasterId)->ResetTiming;
    bool isDue = timing == ExchangeAutoResetTimings::Daily ||
                 (timing == ExchangeAutoResetTimings::Weekly && lastVisit < WeekOf(call.now)) ||
                 (timing == ExchangeAutoResetTimings::Monthly && lastVisit < MonthOf(call.now));
    if (isDue && call.world.Find<ExchangeThingMaster>(row->ExchangeThingMasterId)->AllowAutoReset)
      call.player.Remove(row);
  }
}

}  // namespace

i32 AffectionOf(Call& call, i64 style) {
  i32 most = 0;
  for (auto& own : call.player.All<Character>()) {
    bool isHers = StudentOf(call.world, own->CharacterMasterId) == StudentOf(call.world, style);
    if (isHers) most = std::max(most, own->AffectionLevel);
  }
  return most;
}

i32 AffectionLimit(const GameWorld& world, const Character& character) {
  auto style = world.Find<CharacterMaster>(character.CharacterMasterId);
  return world
      .First<CharacterAffectionLimitMaster>([&](auto& row) {
        return row.DefaultRarity == style->DefaultRarity && row.Rarity == character.CharacterRarity;
      })
      ->MaxAffectionLevel;
}

void SetCount(Call& call, const one<Mission>& mission, i64 count) {
  auto stages = call.world.AllWith<&MissionStageMaster::MissionMasterId>(mission->MissionMasterId);
  auto cleared = mission->ClearedStageOrder;
  bool isNews = IsNews(call, *call.world.Find<MissionMaster>(mission->MissionMasterId));
  for (auto& stage : stages) {
    if (stage->StageGoalValue > count || stage->MissionStageOrder <= cleared) continue;
    cleared = stage->MissionStageOrder;
    if (isNews)
      call.player.Notify(MissionUpdate{.MissionMasterId = mission->MissionMasterId, .MissionStageMasterId = stage->Id});
  }
  bool isCleared = !stages.empty() && cleared >= stages.back()->MissionStageOrder;
  if (std::tuple(count, cleared, isCleared) ==
      std::tuple(mission->CurrentCount, mission->ClearedStageOrder, mission->IsCleared))
    return;
  call.player.Edit(mission,
                   [&](Mission& m) { m.CurrentCount = count, m.ClearedStageOrder = cleared, m.IsCleared = isCleared; });
}

void Count(Call& call, MissionConditionTypes what, i64 amount, i64 target) {
  EachMission(call, what, target, [&](i64 count) { return count + amount; });
}

std::vector<i64> TakeRewards(Call& call, const one<Mission>& mission) {
  std::vector<i64> packages;
  if (mission->RewardReceivedStageOrder >= mission->ClearedStageOrder) return packages;
  auto stages = call.world.AllWith<&MissionStageMaster::MissionMasterId>(mission->MissionMasterId);
  call.player.Edit(mission, [&](Mission& m) {
    for (auto& stage : stages) {
      auto order = stage->MissionStageOrder;
      if (order == m.ClearedStageOrder + 1) m.CurrentStageId = stage->Id;
      bool isWaiting = m.RewardReceivedStageOrder < order && order <= m.ClearedStageOrder;
      if (isWaiting) packages.push_back(stage->RewardPackageMasterId);
    }
    m.RewardReceivedStageOrder = m.ClearedStageOrder;
    m.IsRewardReceived = m.ClearedStageOrder == stages.back()->MissionStageOrder;
  });
  return packages;
}

std::optional<Refusal> ObstacleTo(Call& call, const MissionMaster& mission) {
  auto& [world, player, now, everyone] = call;
  if (auto missing = MissingFor(call, mission)) return missing;
  if (mission.ReceiveEndDate && *mission.ReceiveEndDate < now) return Refusal{"mission", "受取期間が終了しました。"};
  auto day = world.Find<GradualMissionMaster>(*mission.GradualMissionMasterId);
  if (!day) return {};
  auto group = player.With<&GradualMissionGroup::GradualMissionGroupMasterId>(day->GradualMissionGroupMasterId);
  if (group && group->StartDate + std::chrono::days(day->Days - 1) < now) return {};
  return Refusal{"mission", "ミッションが解放されていません"};
}

void SendRewards(Call& call, std::vector<one<Mission>> missions) {
  std::vector<i64> packages;
  auto isGauge = [&](auto& mission) { return IsGauge(*call.world.Find<MissionMaster>(mission->MissionMasterId)); };
  std::ranges::stable_sort(missions, {}, isGauge);  // once the others have filled it
  for (auto& mission : missions) {
    if (MissingFor(call, *call.world.Find<MissionMaster>(mission->MissionMasterId))) continue;
    for (auto package : TakeRewards(call, mission)) {
      GivePoints(call, package);
      packages.push_back(package);
    }
  }
  Send(call, PresentForTheLate, packages);
}

void CountWhatIsThere(Call& call) {
  auto user = call.player.Only<User>();
  Reach(call, MissionConditionTypes::PlayerRank, user->PlayerRank);
  Reach(call, MissionConditionTypes::ReachedTotalPower, user->TotalCombatPower);
  Reach(call, MissionConditionTypes::GetCharacterCount, std::ssize(call.player.All<CharacterBase>()));
}

Things AwardTitles(Call& call, const Character& character) {
  Things received;
  constexpr std::array LevelsOfRanks{0, 3, 10, 20};
  auto student = StudentOf(call.world, character.CharacterMasterId);
  for (auto& title : call.world.AllWith<&TrophyMaster::Type>(static_cast<i64>(TrophyTypes::Character))) {
    auto rank = static_cast<std::size_t>(title->Rank);
    auto pictured =
        call.world.First<CharacterMaster>([&](auto& style) { return style.AssetId == title->IllustrationAssetId; });
    bool isEarned = pictured->CharacterBaseMasterId == student && rank < LevelsOfRanks.size() &&
                    character.AffectionLevel >= LevelsOfRanks[rank];
    if (isEarned && !call.player.With<&Trophy::TrophyMasterId>(title->Id))
      Give(call, received, ThingTypes::Trophy, title->Id, 1);
  }
  return received;
}

void AddAffection(Call& call, const one<Character>& character, i32 points, AffectionActionType action,
                  opt<bool> isSuccess) {
  auto& [world, player, now, everyone] = call;
  auto limit = AffectionLimit(world, *character);
  AffectionLevelUp news{.UCharacterId = character->Id,
                        .BeforeLevel = character->AffectionLevel,
                        .AddPoint = points,
                        .IsSelectSuccess = isSuccess,
                        .AffectionActionType = action};
  player.Edit(character, [&](Character& c) { c.AffectionLevelPoint += points; });
  while (character->AffectionLevel < limit) {
    auto needed = world.With<&CharacterAffectionLevelMaster::AffectionLevel>(character->AffectionLevel)->PointToLevelUp;
    if (character->AffectionLevelPoint < needed) break;
    player.Edit(character, [&](Character& c) { c.AffectionLevelPoint -= needed, ++c.AffectionLevel; });
    for (auto& reward : world.AllWith<&CharacterAffectionRewardMaster::AffectionLevel>(character->AffectionLevel)) {
      Add(news.Things, GivePackage(call, reward->RewardPackageMasterId));
    }
  }
  news.AfterLevel = character->AffectionLevel;
  Add(news.Things, AwardTitles(call, *character));
  if (news.AfterLevel != news.BeforeLevel) RefreshCombatPower(world, player, {character});
  player.Notify(news);
  HearFromStudents(call);
}

void AddRankPoints(Call& call, i32 points) {
  auto& player = call.player;
  auto user = player.Only<User>();
  PlayerRankUp news{.BeforeRank = user->PlayerRank};
  player.Edit(user, [&](User& u) { u.RankPoint += points; });
  for (;;) {
    auto rank = call.world.With<&PlayerRankMaster::Rank>(user->PlayerRank);
    bool isHighest = !call.world.With<&PlayerRankMaster::Rank>(user->PlayerRank + 1);
    if (isHighest || user->RankPoint < rank->PointToLevelUp) break;
    player.Edit(user, [&](User& u) { u.RankPoint -= rank->PointToLevelUp, ++u.PlayerRank; });
    Add(news.ReceivedThings, GivePackage(call, rank->RewardPackageMasterId));
  }
  news.AfterRank = user->PlayerRank;
  if (news.AfterRank == news.BeforeRank) return;
  news.IsRankUp = true;
  player.Notify(news);
  OpenFunctions(call);
}

void AddMiningPoints(Call& call, i32 points) {
  auto& player = call.player;
  auto mining = player.Only<Mining>();
  MiningLevelUp news{.BeforeLevel = mining->CurrentLevel};
  player.Edit(mining, [&](Mining& m) { m.Point += points; });
  for (;;) {
    auto level = call.world.With<&MiningLevelMaster::Level>(mining->CurrentLevel);
    bool isHighest = !call.world.With<&MiningLevelMaster::Level>(mining->CurrentLevel + 1);
    if (isHighest || mining->Point < level->NextLevelPoint) break;
    player.Edit(mining, [&](Mining& m) { m.Point -= level->NextLevelPoint, ++m.CurrentLevel; });
    Add(news.ReceivedThings, GivePackage(call, level->NextLevelRewardPackageMasterId));
    // Notebooks come by the hour, and clients reckon level by level: the hour that runs belongs to the new one.
    auto starts = player.All<MiningMinute>();
    auto start = starts.empty() ? call.now : starts.back()->StartedAt;
    auto hours = std::max(std::chrono::hours(0), std::chrono::floor<std::chrono::hours>(call.now - start));
    player.Add(MiningMinute{.Level = mining->CurrentLevel, .StartedAt = start + hours});
  }
  news.AfterLevel = mining->CurrentLevel;
  if (news.AfterLevel == news.BeforeLevel) return;
  news.IsLevelUp = true;
  player.Notify(news);
}

void AddMissionPoints(Call& call, i64 kind, i32 points) {
  auto held = call.player.For<&MissionPoint::MissionPointMasterId>(kind);
  call.player.Edit(held, [&](MissionPoint& p) { p.Quantity += points; });
  auto category = CategoryOf(call.world.Find<MissionPointMaster>(kind)->Type);
  for (auto& mission : call.player.AllWith<&Mission::Category>(static_cast<i64>(category))) {
    SetCount(call, mission, held->Quantity);
  }
}

void AddCirclePoints(Call& call, i32 points) {
  auto* circle = call.everyone.CircleOf(call.player.Only<User>()->Code);
  if (!circle) return;
  circle->RankPoint += points, circle->RewardPoint += points;
  call.player.Edit(call.player.Only<CircleMember>(), [&](CircleMember& m) { m.ContributionPoint += points; });
  for (auto& mission : call.player.AllWith<&Mission::Category>(static_cast<i64>(CircleWeekly))) {
    SetCount(call, mission, mission->CurrentCount + points);
  }
}

std::optional<Refusal> ObstacleTo(Call& call, const LocationNodeMaster& node) {
  auto before = call.world.Find<LocationNodeMaster>(*node.PreviousNodeId);
  auto map = call.world.Find<LocationMaster>(node.LocationMasterId);
  using enum LocationTypes;
  bool isInOrder = map->Type != CircleBattleFirstHalf && map->Type != CircleBattleMockBattle;
  for (auto& other : call.world.AllWith<&LocationNodeMaster::LocationMasterId>(node.LocationMasterId)) {
    if (!before && isInOrder && other->Sequence == node.Sequence - 1) before = other;
  }
  if (before && !HasPassed(call, before->Id)) return Refusal{"quest", before->Name + "クリアで解放"};
  auto event = call.world.Find<EventMaster>(map->EventMasterId);
  if (!IsBetween(call.now, event->StartDate, event->QuestCloseDate ? event->QuestCloseDate : event->EndDate)) {
    return Refusal{"quest", "開催期間外です"};
  }
  bool isLocked = node.UnlockDate && *node.UnlockDate > call.now && !HasPassed(call, node.Id);
  if (isLocked || !IsOpenToday(*map, call.now) || !IsBetween(call.now, node.OpenDate, node.CloseDate)) {
    return Refusal{"quest", "いまは開いていません。"};
  }
  auto points = call.world.With<&LocationUnlockPointMaster::LocationMasterId>(node.LocationMasterId);
  if (call.player.With<&LocationUnlockPoint::LocationUnlockPointMasterId>(points->Id)->Quantity <
      *node.RequiredUnlockPoint) {
    return Refusal{"quest", "解放ポイントが足りません。"};
  }
  return {};
}

bool Clear(Call& call, const LocationNodeMaster& node) {
  auto progress = call.player.For<&Location::LocationMasterId>(node.LocationMasterId);
  if (progress->ClearedSequence >= node.Sequence) return false;
  call.player.Edit(progress, [&](Location& l) {
    l.ClearedSequence = node.Sequence;
    l.SequenceUpdatedAt = call.now;
  });
  OpenFunctions(call);
  HearFromStudents(call);
  return true;
}

i64 DrawsOf(const Call& call) {
  auto draws = call.player.Remembered().EarlierDraws;
  for (auto& roll : call.player.All<Gacha>()) {
    draws += call.world.Find<GachaDetailMaster>(roll->GachaDetailMasterId)->DisplayPrizeCount;
  }
  return draws;
}

void AddMissingMissions(Call& call) {
  for (auto& master : call.world.All<MissionMaster>()) {
    auto mission = call.player.With<&Mission::MissionMasterId>(master->Id);
    if (!mission) {
      mission = call.player.Add(Mission{.MissionMasterId = master->Id,
                                        .CurrentStageId = FirstStage(call.world, master->Id)->Id,
                                        .Category = master->Category});
    }
    SetCount(call, mission, mission->CurrentCount);  // an update may have brought the goal nearer
  }
  CountWhatIsThere(call);
}

void BeginDay(Call& call) {
  auto& [world, player, now, everyone] = call;
  auto today = DayOf(now), lastVisit = Instant::FromUnixSeconds(player.Remembered().Day);
  if (today == lastVisit || !IsFirstOn(player.Remember().Days, today)) return;
  EarnHelpPoints(everyone, player, now);
  player.Remember().Day = today.UnixSeconds();
  RefillExchanges(call, lastVisit);
  AskForVolunteersOfTheDay(call);
  HearFromStudents(call);
  BeginMissionsAnew(call, MissionPointTypes::DailyMission, IsDaily);  // what is left of it counts for the last week
  if (lastVisit < WeekOf(now)) BeginMissionsAnew(call, MissionPointTypes::WeeklyMission, IsWeekly);
  EndGradualMissions(call);
  AddMissingMissions(call);
  PayCircleBattles(call);
  player.Edit(player.Only<Mining>(), [](Mining& mining) { mining.TodaySkipCount = 0; });
  player.Edit(player.Only<Maze>(),
              [](Maze& maze) { maze.CanReceiveDailyRewards = bool(maze.MaxClearedLevelMasterId); });
  player.Remember().MazeWares.clear();
  for (auto& location : player.All<Location>()) {
    if (location->DailyTryCount > 0) player.Edit(location, [](Location& l) { l.DailyTryCount = 0; });
  }
  GoOutAnew(call);
  Count(call, MissionConditionTypes::LoggedInDaysCount);
}

void OpenFunctions(Call& call) {
  for (auto& trigger : call.world.All<UnlockFunctionTriggerMaster>()) {
    auto function = trigger->UnlockFunctionMasterId;
    if (call.player.With<&UnlockFunction::UnlockFunctionMasterId>(function) || !HasReached(call, *trigger)) continue;
    call.player.Add(UnlockFunction{.UnlockFunctionMasterId = function,
                                   .UnlockFunctionViewPhase = UnlockFunctionViewPhases::Notification});
    // The map itself tells of the hard road.
    auto type = call.world.Find<UnlockFunctionMaster>(function)->UnlockFunctionType;
    if (type != UnlockFunctionTypes::MainQuestHard)
      call.player.Notify(UnlockFunctionOpen{.UnlockFunctionMasterId = function});
  }
}

}  // namespace standin
