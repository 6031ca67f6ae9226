/*
 * Plays quests and keeps what comes of them, and shows where other players stand on the way.
 * Battle is the main path: it checks access and members, lets Fight build the setting and play it,
 * then counts the try, pays rewards, updates the boss record and counts deeds for missions. The
 * checks must come before the fight, since what follows it changes the player. Rehearsal takes the
 * same Fight without the checks and keeps nothing. The rest reads the progress of friends and
 * others, cut down to the places that are open today.
 */
#include "api/endpoints/quest.h"

#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/circle_battle.h"
#include "standin/fighters.h"
#include "standin/goods.h"
#include "standin/newcomers.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

// Given to the opponents of a quest for which IsEndless holds, in place of the Hp they came with.
constexpr i64 EndlessHp = 1'000'000'000;
constexpr auto Music = "10016", MusicWithBoss = "10024";
constexpr int PartiesShown = 5;

LocationTypes PlaceOf(const GameWorld& world, const QuestMaster& quest) {
  auto node = world.With<&LocationNodeMaster::QuestMasterId>(quest.Id);
  return world.Find<LocationMaster>(node->LocationMasterId)->Type;
}

/// Where a quest is played out, and what is in the air there. Those that only train are played in the practice hall.
text FieldOf(const GameWorld& world, const QuestMaster& quest) {
  // A quest in the simulation is turned into Unknown, so it reaches the default field whatever map
  // it names itself.
  switch (PlaceOf(world, quest) == LocationTypes::Simulation ? FieldMapTypes::Unknown : quest.FieldMapType) {
    case FieldMapTypes::City: return R"({"FieldAssetId": "Ground"})";
    case FieldMapTypes::Forest: return R"({"FieldAssetId": "StarHill", "FieldVisualEffectsAssetIds": ["BattleNight"]})";
    case FieldMapTypes::Mountain: return R"({"FieldAssetId": "Beach", "FieldVisualEffectsAssetIds": ["BattleWind"]})";
    default: return R"({"FieldAssetId": "Simulation"})";
  }
}

/// In challenges, everybody has the level of those who are lent.
opt<i32> LevelSetBy(const GameWorld& world, const QuestMaster& quest) {
  if (!quest.TrialPartyMasterId || PlaceOf(world, quest) != LocationTypes::Challenge) return {};
  // One lent row speaks for the whole party, which fits as long as the students lent for a
  // challenge share one level.
  return world.With<&TrialPartyCharacterMaster::TrialPartyMasterId>(*quest.TrialPartyMasterId)->Level;
}

/// A quest lends students where the player has not put them into the party already. They go nowhere else.
contest::Fighters TeamOf(Call& call, i64 party, const QuestMaster& quest) {
  // Remembers whether a lent student of this quest already stands in the party. If so, the party
  // fights as it was arranged; if not, a quest that lends sends its own team and the player's
  // party stays out.
  bool hasLent = false;
  for (auto& member : call.player.AllWith<&PartyCharacter::PartyId>(party)) {
    if (!member->TrialPartyCharacterMasterId) continue;
    hasLent = true;
    auto lender = call.world.Find<TrialPartyCharacterMaster>(*member->TrialPartyCharacterMasterId)->TrialPartyMasterId;
    // A quest that lends nobody has no id here, which equals no lender, so any lent student left
    // in the party is refused.
    if (IdOf(quest.TrialPartyMasterId) == opt<i64>(lender)) continue;
    throw Refusal{"party", "ほかのクエストの生徒は、ここには出られません。"};
  }
  return quest.TrialPartyMasterId && !hasLent
             ? LentFighters(call.world, i64(*quest.TrialPartyMasterId))
             : FightersOf(call.world, call.player, party, LevelSetBy(call.world, quest));
}

/// Where marks are set by the damage alone, the boss outlasts every party.
bool IsEndless(const GameWorld& world, const QuestMaster& quest) {
  auto marks = world.AllWith<&TacticStageRewardMaster::QuestMasterId>(quest.Id);
  return std::ranges::any_of(marks, [](auto& mark) { return bool(mark->MinDamage); });
}

/// `bossHp` is what others have left of the boss, as a share of 1.
contest::Outcome Fight(Call& call, i64 party, const QuestMaster& quest, double bossHp = 1) {
  auto enemies = Known(call.world.Find<EnemyPartyMaster>(quest.EnemyPartyMasterId));
  // Without limits of its own, a quest lasts 20 turns and has target position 0.
  contest::Setting setting{.fighters = TeamOf(call, party, quest),
                           .waves = WavesOf(call.world, *enemies),
                           .memories = MemoriesOf(call.world, call.player, party),
                           .turns = quest.MaxTurn ? *quest.MaxTurn : 20,
                           .goal = quest.VictoryCondition,
                           .target = quest.TargetEnemyPosition ? *quest.TargetEnemyPosition : 0,
                           .music = Music,
                           .field = FieldOf(call.world, quest)};
  // This has to be asked before the opponents join the same list, which would hide that the party
  // is empty.
  if (setting.fighters.empty()) throw Refusal{"party", "生徒を編成してください。"};
  bool isEndless = IsEndless(call.world, quest);
  for (auto& opponent : OpponentsOf(call.world, *enemies)) {
    // Both assignments hang on the condition: a boss changes the music and starts with the share
    // that others have left of it. With bossHp 0.4 it enters at 0.4, while its companions keep
    // theirs.
    if (contest::IsBoss(opponent)) setting.music = MusicWithBoss, opponent.hp = bossHp;
    if (isEndless) opponent.view.Status.Edit().Hp = EndlessHp;
    setting.fighters.push_back(opponent);
  }
  return contest::Play(setting);
}

/// Refuses quests that are not open, and those that have been played often enough today.
void CheckAccess(Call& call, const QuestMaster& quest, const LocationNodeMaster& node) {
  auto progress = call.player.With<&Location::LocationMasterId>(node.LocationMasterId);
  // Progress is one number per location, so whatever lies at or below it is cleared. At
  // ClearedSequence 5, a quest with sequence 5 that allows no repeat is refused, while 6 goes on
  // to the next checks.
  if (!quest.IsRepeatAllowed && progress->ClearedSequence >= node.Sequence) {
    throw Refusal{"quest", "このクエストはクリア済みです。"};
  }
  if (auto no = ObstacleTo(call, node)) throw *no;
  auto limit = call.world.Find<LocationMaster>(node.LocationMasterId)->DailyTryCount;
  // Battle raises the count after the fight, so here it holds the earlier tries: with a limit of
  // 3, the counts 0, 1 and 2 pass and 3 is refused.
  if (limit && progress->DailyTryCount >= *limit) throw Refusal{"quest", "本日はこれ以上挑戦できません"};
}

/// Each attribute has a course of its own.
void CheckMembers(Call& call, i64 party, const LocationNodeMaster& node) {
  auto course = call.world.With<&SimulationMaster::LocationMasterId>(node.LocationMasterId);
  // A course without an attribute takes everybody. So does a location that is no course at all,
  // for which no attribute is found.
  if (!course->Attribute) return;
  for (auto& place : call.player.AllWith<&PartyCharacter::PartyId>(party)) {
    if (!place->CharacterId) continue;
    auto style = call.player.Find<Character>(*place->CharacterId)->CharacterMasterId;
    if (call.world.Find<CharacterMaster>(style)->Attribute == *course->Attribute) continue;
    throw Refusal{"party", "このコースには、属性の合う生徒だけが出られます。"};
  }
}

std::vector<one<LocationNodeMaster>> OpenPlaces(Call& call, const Location& progress) {
  auto places = call.world.AllWith<&LocationNodeMaster::LocationMasterId>(progress.LocationMasterId);
  // Places without a date are open from the start; one whose date is exactly now is open too.
  std::erase_if(places, [&](auto& node) { return node->UnlockDate && *node->UnlockDate > call.now; });
  return places;
}

/// The place of a map where the player stands: the first that is open and still to be cleared, or the last one.
i32 NextOpen(Call& call, const Location& progress) {
  i32 next = progress.ClearedSequence;
  for (auto& node : OpenPlaces(call, progress)) {
    if (node->Sequence <= progress.ClearedSequence) continue;
    // As long as next equals the cleared sequence, nothing has been found; after that the smaller
    // one wins, so the order of the places does not matter. With 4 cleared and 3, 7 and 5 open,
    // next goes from 4 to 7 and then to 5.
    if (next == progress.ClearedSequence || node->Sequence < next) next = node->Sequence;
  }
  return next;
}

/// Neighbours know the whole way from the beginning, and wait with everybody else where it ends today.
i32 LastOpen(Call& call, const Location& progress) {
  i32 last = 0;
  for (auto& node : OpenPlaces(call, progress)) {
    // A player who cleared 9 while the places up to 6 are open is shown at 6. If nothing open has
    // been cleared, the answer is 0.
    if (node->Sequence <= progress.ClearedSequence) last = std::max(last, node->Sequence);
  }
  return last;
}

/// All attribute courses lead up to the same step before the next stage opens.
void RaiseSimulation(Call& call) {
  auto simulation = call.player.Only<Simulation>();
  auto stage = call.world.Find<SimulationStageMaster>(simulation->CurrentStage);
  for (auto& course : call.world.All<SimulationMaster>()) {
    auto progress = call.player.With<&Location::LocationMasterId>(course->LocationMasterId);
    // One attribute course below the step is enough to hold the stage back. The course without an
    // attribute does not count.
    if (course->Attribute && progress->ClearedSequence < stage->MaxCurrentSequence) return;
  }
  // Stages follow each other by id, and after the last one the player stays where they are.
  if (!call.world.Find<SimulationStageMaster>(stage->Id + 1)) return;
  call.player.Edit(simulation, [](Simulation& s) { ++s.CurrentStage; });
}

/// A boss who comes back stronger: what counts is how much of it was left. Each mark is paid when it is reached first.
Things KeepTacticResult(Call& call, const TacticCycleQuestMaster& quest, const contest::Outcome& outcome) {
  auto& player = call.player;
  auto best = player.With<&TacticStageResult::QuestMasterId>(quest.QuestMasterId);
  if (!best)
    best = player.Add(TacticStageResult{.TacticMasterId = quest.TacticMasterId, .QuestMasterId = quest.QuestMasterId});
  // The share that was dealt, where the outcome gives the share that is left: 0.25 left makes
  // 0.75.
  auto share = static_cast<f32>(1 - outcome.enemyHpLeft);
  Things earned;
  if (outcome.damage > best->Damage) {
    auto reached = [](const TacticStageRewardMaster& reward, i64 damage, f32 share) {
      // A fresh record has no damage. Without this first condition, a mark at 0 percent would seem
      // to have been reached before the first fight, and would never be paid.
      return damage > 0 && ((reward.MinDamage && *reward.MinDamage <= damage) ||
                            (reward.MinDamagePercent && *reward.MinDamagePercent <= share));
    };
    // A copy, because the edit overwrites the damage that tells which marks were reached earlier.
    auto before = *best;
    player.Edit(best, [&](TacticStageResult& r) {
      r.Damage = outcome.damage;
      // The best share is kept apart from the best damage: more damage to a stronger boss can be a
      // smaller share of it.
      r.DamagePercent = std::max(share, before.DamagePercent);
      for (auto& reward : call.world.AllWith<&TacticStageRewardMaster::QuestMasterId>(quest.QuestMasterId)) {
        if (!reached(*reward, r.Damage, r.DamagePercent)) continue;
        // Set for old marks as well as new ones, so it ends at the last row that is reached. With
        // marks at 100, 200 and 300 damage, going from 150 to 250 passes over the payment for 100,
        // pays for 200 and leaves the id of 200. HasCompletedEndless relies on this id.
        r.TacticStageRewardId = reward->Id;
        if (reached(*reward, before.Damage, before.DamagePercent)) continue;
        Add(earned, GivePackage(call, reward->RewardPackageMasterId));
      }
    });
    // The client has not told of the new rank yet.
    player.Edit(player.For<&TacticCycleQuest::GroupNumber>(quest.GroupNumber), [](TacticCycleQuest& cycle) {
      // Takes out the RankIn bit and leaves the others. TacticPlace reports an updated damage
      // until the client sets the bit again through PostApiTacticSetDraw.
      cycle.TacticDrawFlag = static_cast<TacticDrawFlags>(int(cycle.TacticDrawFlag) & ~int(TacticDrawFlags::RankIn));
    });
  }
  auto next = call.world.First<TacticCycleQuestMaster>(
      [&](auto& row) { return row.GroupNumber == quest.GroupNumber && row.Order == quest.Order + 1; });
  if (outcome.isWon && next) {
    player.Edit(player.Only<Tactic>(), [&](Tactic& t) { t.TryCycleQuestOrder = next->Order; });
  }
  return earned;
}

void CountDeeds(Call& call, const contest::Outcome& outcome, const LocationMaster& location) {
  using enum MissionConditionTypes;
  auto event = *IdOf(call.world.Find<EventMaster>(location.EventMasterId)->EventGroupMasterId);
  Count(call, PlayedQuestCount);
  Count(call, SpecificPlayedLocationCount, 1, location.Id);
  if (event) Count(call, SpecificPlayedEventCount, 1, event);
  // Played counts go up after a defeat too, cleared ones after a victory alone. Events are counted
  // where the location belongs to a group.
  if (outcome.isWon) Count(call, ClearedQuestCount);
  if (outcome.isWon && event) Count(call, SpecificClearedEventCount, 1, event);
  Count(call, EnemyKilledCount, outcome.defeated);
  Count(call, BossKilledCount, outcome.defeatedBosses);
  Count(call, QuestReachedAttackDamage, outcome.damage);
  Count(call, QuestActiveSkillCount, outcome.active);
  Count(call, QuestPassiveSkillCount, outcome.passive);
  Count(call, QuestExtraSkillCount, outcome.extra);
}

/// Before a quest, the client tells what the first victory brings, and what each one does.
Things Win(Call& call, const QuestMaster& quest, const LocationNodeMaster& node) {
  // Clear tells whether this victory is the first. RaiseSimulation below reads the progress, so it
  // has to wait until the clearing is done.
  bool isFirst = Clear(call, node);
  auto location = call.world.Find<LocationMaster>(node.LocationMasterId);
  auto &first = quest.FirstClearRewardPackageMasterId, &each = quest.RepeatableMRewardPackageId;
  Things received;
  auto give = [&](auto& package) {
    if (!package) return;
    auto things = GivePackage(call, *package);
    received.insert(received.end(), things.begin(), things.end());
  };
  if (location->Type != LocationTypes::CircleBattleSecondHalf) {  // where each member takes theirs
    // If both packages are the same, the first victory pays it once. With first 8 and each 7, the
    // first victory gives both and later ones give 7.
    if (isFirst && first != each) give(first);
    give(each);
  }
  if (isFirst && location->Type == LocationTypes::Simulation) RaiseSimulation(call);
  AddMiningPoints(call, 1);
  return received;
}

/// A fight for practice, of which nothing comes.
one<RealBattleResult> Practised(contest::Outcome outcome) {
  // IsSuccess stays true after a defeat; whether the fight was won is told by IsWin.
  return RealBattleResult{
      .Events = std::move(outcome.events), .BattleResult = BattleResult{.IsWin = outcome.isWon}, .IsSuccess = true};
}
one<RealBattleResult> Rehearsal(Call& call, i64 party, i64 quest) {
  return Practised(Fight(call, party, *call.world.Find<QuestMaster>(quest)));
}

one<RealBattleResult> Battle(Call& call, const StartBattlePayload& payload) {
  auto quest = call.world.Find<QuestMaster>(payload.MQuestId);
  auto node = call.world.With<&LocationNodeMaster::QuestMasterId>(quest->Id);
  auto location = call.world.Find<LocationMaster>(node->LocationMasterId);
  CheckCircleQuest(call, *quest);
  // A quest without a node has no place on a map, so there is no progress or course to check, and
  // further down no try to count.
  if (node) CheckAccess(call, *quest, *node), CheckMembers(call, payload.UPartyId, *node);
  auto outcome = Fight(call, payload.UPartyId, *quest, BossHpIn(call, *quest));
  KeepCircleResult(call, *quest, outcome);
  // A mock battle leaves here, before tries, rewards, boss records and deeds are touched.
  if (location->Type == LocationTypes::CircleBattleMockBattle) return Practised(std::move(outcome));
  if (node) {
    // Lost fights use up a try as well. A refusal is thrown earlier and uses none.
    call.player.Edit(call.player.For<&Location::LocationMasterId>(node->LocationMasterId),
                     [](Location& l) { ++l.DailyTryCount; });
  }
  BattleResult result{.IsWin = outcome.isWon};
  // A victory on a map pays through Win. Otherwise an endless quest still pays its repeatable
  // package, provided that some damage was dealt.
  if (outcome.isWon && node) result.ReceivedRewards = Win(call, *quest, *node);
  else if (outcome.damage > 0 && IsEndless(call.world, *quest)) {  // who has held out as long as they could
    result.ReceivedRewards = GivePackage(call, *quest->RepeatableMRewardPackageId);
  }
  if (auto tactic = call.world.With<&TacticCycleQuestMaster::QuestMasterId>(quest->Id)) {
    Add(result.ReceivedRewards, KeepTacticResult(call, *tactic, outcome));
  }
  CountDeeds(call, outcome, *location);
  // The events are moved out here, after the steps above have read the outcome.
  return RealBattleResult{.Events = std::move(outcome.events), .BattleResult = result, .IsSuccess = true};
}

// ---- Others on the way

list<one<QuestClearPartyResult>> ClearParties(Call& call, i64 quest) {
  list<one<QuestClearPartyResult>> parties;
  auto node = Known(call.world.With<&LocationNodeMaster::QuestMasterId>(quest));
  for (auto& [code, other] : call.everyone.Players) {
    auto progress = other.With<&Location::LocationMasterId>(node->LocationMasterId);
    // Leaves out the player who asks and those who have not come as far as this quest.
    if (&other == &call.player || progress->ClearedSequence < node->Sequence) continue;
    auto party = WithFace(QuestClearPartyResult{.UserCode = code, .Name = other.Only<User>()->Name}, other);
    // This is the main quest party that the others have now, which need not be the one they won
    // with.
    for (auto& [position, character] : PartyOf(other, PartyTypes::MainQuest)) {
      party.QuestClearPartyCharacterResults.push_back(
          QuestClearPartyCharacterResult{.Id = character->Id,
                                         .Position = position,
                                         .CharacterMasterId = i64(character->CharacterMasterId),
                                         .Rarity = character->CharacterRarity,
                                         .Level = character->Level,
                                         .OperatingSystemLevel = character->OperatingSystemLevel,
                                         .CombatPower = character->CombatPower});
    }
    auto memories = MemoriesIn(other, PartyTypes::MainQuest);
    opt<i64>* places[] = {&party.MemoryMasterId1, &party.MemoryMasterId2, &party.MemoryMasterId3,
                          &party.MemoryMasterId4, &party.MemoryMasterId5, &party.MemoryMasterId6};
    // The answer has six separate fields instead of a list, so there must be no more than six
    // memories here.
    for (std::size_t i = 0; i < memories.size(); ++i) *places[i] = memories[i];
    parties.push_back(party);
    if (parties.size() == PartiesShown) break;
  }
  return parties;
}

/// Where friends stand; in all places without one.
list<one<FriendLocationResult>> FriendsAt(Call& call, opt<i64> location) {
  list<one<FriendLocationResult>> found;
  for (auto& code : call.player.Remembered().Friends) {
    auto* other = call.everyone.Find(code);
    if (!other) continue;
    for (auto& progress : other->All<Location>()) {
      if (location && progress->LocationMasterId != *location) continue;
      found.push_back(WithFace(FriendLocationResult{.UserCode = code,
                                                    .LocationMasterId = progress->LocationMasterId,
                                                    .ClearedSequence = LastOpen(call, *progress),
                                                    .UserName = other->Only<User>()->Name,
                                                    .PlayerRank = other->Only<User>()->PlayerRank},
                               *other));
    }
  }
  return found;
}

list<one<FriendLocationResult>> FriendsInChapter(Call& call, opt<i64> chapter) {
  auto nodes = call.world.AllWith<&LocationNodeMaster::ChapterMasterId>(*chapter);
  if (nodes.empty()) return {};
  // The location of the first node stands for the whole chapter, whose nodes are taken to lie on
  // one map.
  auto friends = FriendsAt(call, i64(nodes.front()->LocationMasterId));
  std::erase_if(friends, [&](auto& other) {
    // A friend belongs to the chapter if they stand exactly on one of its nodes. If it has the
    // sequences 7 to 9, a friend at 8 stays and one at 10 is dropped.
    return std::ranges::none_of(nodes, [&](auto& node) { return node->Sequence == other->ClearedSequence; });
  });
  return friends;
}

}  // namespace

void AddQuestAnswers(Routes& routes) {
  routes.On(PostApiBattleStart, Battle);
  routes.On(PostApiBattleStartTest, [](Call& call) {
    return Rehearsal(call, call.player.All<Party>().front()->Id, call.world.All<QuestMaster>().front()->Id);
  });
  routes.On(PostApiDebugRetryBattle, [](Call& call, const StartBattlePayload& payload) {
    return Rehearsal(call, payload.UPartyId, payload.MQuestId);
  });
  routes.On(GetApiQuestClearParties, ClearParties);
  routes.On(GetApiMainQuestFriendLocations, FriendsAt);
  routes.On(GetApiMainQuestChapterProgress, FriendsInChapter);
  routes.On(PostApiLocationsViewChangeStage, [](Call& call, i64 location) {
    call.player.Edit(call.player.For<&Location::LocationMasterId>(location),
                     [&](Location& l) { l.LastViewedChangeStageSequence = NextOpen(call, l); });
    return Done();
  });
  routes.On(PostApiTacticSetDraw, [](Call& call, i64 tactic, i32 group, opt<TacticDrawFlags> shown) {
    // The pair of tactic and group must exist in the master data before anything is written for
    // it.
    Known(call.world.First<TacticCycleQuestMaster>(
        [&](auto& quest) { return quest.TacticMasterId == tactic && quest.GroupNumber == group; }));
    call.player.Edit(call.player.For<&TacticCycleQuest::GroupNumber>(group), [&](TacticCycleQuest& cycle) {
      cycle.TacticMasterId = tactic;
      // Replaces the whole flag with what the client has shown, including the RankIn bit that
      // KeepTacticResult takes out.
      cycle.TacticDrawFlag = *shown;
    });
    return Done();
  });
}

}  // namespace standin
