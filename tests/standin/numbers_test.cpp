/*
 * Compares what the game tells its players in numbers, such as chances, power, limits and rewards,
 * with what happens when they play. The tests send calls as one client, read the held rows before
 * and after, and edit rows or move the server's clock to reach a state quickly. Some go past the
 * endpoints and use the code behind lineups, fighters, status and contests directly. The
 * definitions in world are shared and only read here, while what belongs to the player is reached
 * through Held.
 */
#include <array>
#include <set>

#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "standin/contest.h"
#include "standin/fighters.h"
#include "standin/goods.h"
#include "standin/lineups.h"
#include "standin/status.h"
#include "tests/standin/client.h"

using namespace standin;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

constexpr i64 WishGacha = 3, WishDraw = 31, MeetingDraw = 91, MeetingTicket = 20002;
constexpr std::int64_t Day = 24 * 3600;

/// The numbers that players are shown, against what happens.
struct NumbersTest : ServerTest {
  // This and the next initialiser use the server, so ServerTest has to make it in its constructor;
  // SetUp would be too late.
  Client anna{*this, "anna"};
  const GameWorld& world = server->TheWorld();

  Player& Held() { return *server->FindPlayer(anna.userCode); }
  template <class... A>
  bool Does(A... call) {
    // The faults are those of this call alone, so an earlier refusal does not count.
    anna(call...);
    return anna.faults.empty();
  }
  // Only the server's clock moves. The new client then signs in on the later day, like a player
  // who comes back.
  void Sleep(std::int64_t days) {
    server->Set().secondsAhead += days * Day;
    anna = Client(*this, "anna");
  }
  // Writes the shared lineups as bytes, so that a change in any written field shows up when two
  // results are compared.
  std::string Chances() {
    std::string all;
    for (auto& lineup : world.All<GachaLineup>()) all += WriteMessagePack(lineup);
    return all;
  }
  // Goes from the condition to a mission that has it, and from there to the player's count. Both
  // rows have to exist.
  i64 CountOf(MissionConditionTypes condition) {
    auto mission = world.With<&MissionMaster::ConditionType>(static_cast<i64>(condition));
    return Held().With<&Mission::MissionMasterId>(mission->Id)->CurrentCount;
  }
};

// Joins both lists into a new one, featured things first, because the chances of a box add up to 1
// only over the two together.
std::vector<one<GachaLineupBoxThing>> All(const GachaLineupBox& box) {
  auto all = box.PickupThingProbabilities;
  all.insert(all.end(), box.ThingProbabilities.begin(), box.ThingProbabilities.end());
  return all;
}

}  // namespace

// Draws and saves wishes as one player, then checks that the shared lineups are the same byte for
// byte. The wishes may show only in the lineup that LineupFor works out for her.
TEST_F(NumbersTest, WhatOneDrawsChangesNobodyElsesChances) {
  auto before = Chances();
  EXPECT_TRUE(Does(PostApiDebugGiveItem, MeetingTicket, opt<i32>(1)));
  EXPECT_TRUE(Does(PostApiGachasRoll, MeetingDraw));
  WishListParameterPayload wish;
  std::array<std::vector<i64>, 7> styles;
  for (auto& style : world.All<CharacterMaster>())
    styles[static_cast<std::size_t>(style->Attribute)].push_back(style->Id);
  i64* places[] = {&wish.AggressiveCharacterMasterId1, &wish.SmartCharacterIdMaster1, &wish.ShyCharacterMasterId1,
                   &wish.CuteCharacterMasterId1};
  for (std::size_t attribute = 0; attribute < std::size(places); ++attribute) {
    for (std::size_t i = 0; i < 4; ++i) places[attribute][i] = styles[attribute + 1][i];
  }
  EXPECT_TRUE(Does(PostApiGachasWishList, WishGacha, wish));
  EXPECT_TRUE(Does(PostApiGachasRoll, WishDraw));
  EXPECT_EQ(Chances(), before);

  // The first wishes weigh most, at the cost of nobody who is featured or of another rarity.
  auto usual = world.With<&GachaLineup::GachaDetailMasterId>(WishDraw)->Boxes[0];
  auto own = LineupFor(world, Held(), *world.Find<GachaDetailMaster>(WishDraw)).Boxes[0];
  for (auto& [rarity, rate] : *usual->RarityProbabilities) EXPECT_FLOAT_EQ(own->RarityProbabilities->at(rarity), rate);
  // Featured things are compared by position, so her box has to keep them in the usual order.
  for (std::size_t i = 0; i < usual->PickupThingProbabilities.size(); ++i) {
    EXPECT_EQ(own->PickupThingProbabilities[i]->Probability, usual->PickupThingProbabilities[i]->Probability);
  }
  auto chance = [&](i64 style) {
    auto& things = own->ThingProbabilities;
    return (*std::ranges::find(things, style, [](auto& thing) { return thing->ThingId; }))->Probability;
  };
  constexpr i64 FirstCute = 100101, LastCute = 100901;  // both are as rare
  // Only the ratio counts, so the rates themselves may change: if the last has 0.002, the first
  // has to have 0.008.
  EXPECT_FLOAT_EQ(chance(FirstCute), 4 * chance(LastCute));
}

TEST_F(NumbersTest, TheMeetingTicketBringsStrangersWhileThereAreAny) {
  auto isSsr = [&](i64 style) { return world.Find<CharacterMaster>(style)->DefaultRarity == CharacterRarities::Ssr; };
  // Strangers are the styles for which the player holds no Character row, found anew at each call.
  auto strangers = [&] {
    std::set<i64> ids;
    for (auto& style : world.All<CharacterMaster>()) {
      if (!Held().With<&Character::CharacterMasterId>(style->Id)) ids.insert(style->Id);
    }
    return ids;
  };
  EXPECT_TRUE(Does(PostApiDebugGiveItem, MeetingTicket, opt<i32>(99)));
  // A draw has to take exactly one id out of the set. Erasing those that remain leaves the drawn
  // one in left, and unless it is an SSR no SSR may remain among the strangers.
  for (auto left = strangers(); !left.empty(); left = strangers()) {
    ASSERT_TRUE(Does(PostApiGachasRoll, MeetingDraw));
    auto after = strangers();
    ASSERT_EQ(after.size() + 1, left.size());
    for (auto id : after) left.erase(id);
    EXPECT_TRUE(isSsr(*left.begin()) || std::ranges::none_of(after, isSsr));
  }
  // Nobody is left to meet now, and the draw still has to work.
  EXPECT_TRUE(Does(PostApiGachasRoll, MeetingDraw));
}

TEST_F(NumbersTest, WhatABagHasNoRoomForWaitsAndTheHistoryNamesWhatHasCome) {
  constexpr i64 Melonbread = 30001;
  auto bread = [&] { return Held().With<&Item::ItemMasterId>(Melonbread); };
  auto presents = [&](bool areReceived) {
    std::vector<i32> quantities;
    for (auto& present : Held().AllWith<&Inbox::ThingId>(Melonbread)) {
      if (bool(present->ReceivedAt) == areReceived) quantities.push_back(*present->Quantity);
    }
    return quantities;
  };
  // Brings the total to 150,000 whatever the bag held before: 99,999 fit in, and the other 50,001
  // wait as a present.
  auto given = 150'000 - static_cast<i32>(bread()->Stock);
  EXPECT_TRUE(Does(PostApiDebugGiveItem, Melonbread, opt<i32>(given)));
  EXPECT_EQ(bread()->Stock, 99'999);
  EXPECT_THAT(presents(false), ElementsAre(50'001));
  auto waiting = Held().With<&Inbox::ThingId>(Melonbread)->Id;
  EXPECT_FALSE(Does(PostApiInboxesReceivePost.First, waiting)) << "there is no room";
  Held().Edit(bread(), [](Item& i) { i.Stock -= 20'000; });
  // With 20,000 taken out of the bag, just that much of the present is received. It is split:
  // 20,000 are listed as received, and 50,001 less 20,000, that is 30,001, go on waiting.
  auto received = anna(PostApiInboxesReceivePost.First, waiting);
  EXPECT_EQ(received.front()->Quantity, 20'000);
  EXPECT_THAT(presents(true), ElementsAre(20'000));
  EXPECT_THAT(presents(false), ElementsAre(30'001));
}

// Four rounds of three times 50 minutes make 600 minutes, which is ten hours and 30 notebooks.
// Most visits fall between full hours, so minutes dropped at a visit or when the level rises would
// make the sum too small.
TEST_F(NumbersTest, TheMinePaysEachHourOnceWhateverThePlayerDoesMeanwhile) {
  constexpr i64 Notebook = 10002;
  constexpr i32 EachHour = 3;  // at the first four levels
  auto notebooks = [&] { return Held().With<&Item::ItemMasterId>(Notebook)->Stock; };
  // Takes out what has gathered so far, so that it is not counted below.
  EXPECT_TRUE(Does(PostApiMiningReceive));
  auto before = notebooks();
  for (int level = 1; level <= 4; ++level) {
    for (int twice = 0; twice < 2; ++twice) {
      server->Set().secondsAhead += 50 * 60;
      EXPECT_TRUE(Does(PostApiMiningReceive));
    }
    // These 50 minutes are not collected before the level rises, so they have to be carried over
    // into the next round.
    server->Set().secondsAhead += 50 * 60;
    if (level < 4) EXPECT_TRUE(Does(PostApiDebugGiveMiningLevelPoint, 4));
  }
  EXPECT_TRUE(Does(PostApiMiningReceive));
  EXPECT_EQ(notebooks() - before, 10 * EachHour);
}

TEST_F(NumbersTest, AHarderQuestPaysMore) {
  // Finds the money in the package for the first clear. The quests compared here need such a
  // package with a money row in it.
  auto money = [&](i64 quest) {
    auto package = world.Find<QuestMaster>(quest)->FirstClearRewardPackageMasterId;
    return world
        .First<RewardMaster>(
            [&](auto& row) { return row.RewardPackageMasterId == *package && row.ThingType == ThingTypes::Money; })
        ->ThingQuantity;
  };
  constexpr i64 FirstStage = 5001, LastStage = 5010, FestivalNormal = 3001, FestivalHard = 3103;
  EXPECT_GT(money(LastStage), money(FirstStage));
  EXPECT_GT(money(FestivalHard), money(FestivalNormal));
}

TEST_F(NumbersTest, ADrawGivesWhatIsWrittenOnIt) {
  // Holds a lineup against its own description: the chances add up to 1, the told rates do too,
  // and featured things are as many times likelier as PickupText says.
  auto check = [&](const GachaDetailMaster& detail, const GachaLineup& lineup) {
    // atof gives 0 for a text that does not begin with a number. The sums are checked then, but
    // featured things are not compared with the others.
    auto times = std::atof(std::string(detail.PickupText).c_str());
    for (auto& box : lineup.Boxes) {
      f32 sum = 0;
      std::map<CharacterRarities, std::set<int>> others, featured;  // chances, in millionths
      for (auto& thing : All(*box)) sum += thing->Probability;
      // Sets merge equal chances, so things of one rarity that are equally likely leave one entry.
      // A featured thing at 0.02 in a lineup that promises 2 times counts as 0.01, noted as 1,000,
      // and has to meet the same entry among the others.
      auto note = [&](auto& things, auto& to, double per) {
        for (auto& thing : things) {
          to[world.Find<CharacterMaster>(thing->ThingId)->DefaultRarity].insert(
              static_cast<int>(std::lround(thing->Probability / per * 1e5)));
        }
      };
      note(box->ThingProbabilities, others, 1);
      note(box->PickupThingProbabilities, featured, times ? times : 1);
      EXPECT_NEAR(sum, 1, 1e-5) << detail.Id;
      f32 told = 0;
      for (auto& [rarity, rate] : *box->RarityProbabilities) told += rate;
      EXPECT_NEAR(told, 1, 1e-5) << detail.Id;
      if (!times) continue;
      for (auto& [rarity, chances] : featured) EXPECT_EQ(chances, others[rarity]) << detail.Id;
    }
  };
  for (auto& detail : world.All<GachaDetailMaster>()) {
    check(*detail, *world.With<&GachaLineup::GachaDetailMasterId>(detail->Id));
  }
  // Who is there already is left out of the rates that this player sees.
  auto own = Held().Find<GachaLineup>(MeetingDraw);
  check(*world.Find<GachaDetailMaster>(MeetingDraw), *own);
  for (auto& thing : All(*own->Boxes[0])) {
    EXPECT_FALSE(Held().With<&Character::CharacterMasterId>(thing->ThingId)) << thing->ThingId;
  }
}

TEST_F(NumbersTest, MissionsCountWhatIsThereAtOnce) {
  EXPECT_TRUE(Does(PostApiDebugGiveMoney, 100'000));
  auto student = Held().All<Character>().front();
  EXPECT_TRUE(Does(PostApiCharacterLevelup, student->Id, opt<i32>(), opt<i32>(student->Level + 1)));
  // The new total has to be in the mission right after the level has risen, with no sign-in in
  // between.
  EXPECT_EQ(CountOf(MissionConditionTypes::ReachedTotalPower), Held().Only<User>()->TotalCombatPower);
  EXPECT_TRUE(Does(PostApiDebugGiveCharacters));
  EXPECT_EQ(CountOf(MissionConditionTypes::GetCharacterCount), std::ssize(world.All<CharacterBaseMaster>()))
      << "persons, not their styles";
}

TEST_F(NumbersTest, GearsCountInBattle) {
  auto student = Held().All<Character>().front();
  auto module = Held().With<&Module::CharacterId>(student->Id);
  // Puts the last effect listed for a gear of this type into the student's module and builds the
  // fighter anew. The second call overwrites the row of the first, so each check sees its own
  // effect.
  auto withEffect = [&](GearEffectTypes type) {
    auto gear = world.With<&ModuleGearMaster::EffectType>(static_cast<i64>(type));
    auto effect = world.AllWith<&ModuleGearEffectMaster::ModuleGearMasterId>(gear->Id).back();
    Held().Edit(Held().For<&ModuleGear::ModuleId>(module->Id),
                [&](ModuleGear& g) { g.ModuleGearEffectMasterId = effect->Id, g.ModuleGearItemMasterId = 1; });
    return FighterOf(world, Held(), *student, 1);
  };
  // Functions are opened beforehand, so that none which is still locked can keep the gear from
  // counting.
  for (auto& function : world.All<UnlockFunctionMaster>()) {
    Held().Edit(Held().For<&UnlockFunction::UnlockFunctionMasterId>(function->Id),
                [](UnlockFunction& f) { f.UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed; });
  }
  EXPECT_GT(withEffect(GearEffectTypes::CriticalDamageMultiplier).criticalDamage, 0.05);
  EXPECT_GT(withEffect(GearEffectTypes::AttributeDamageMultiplier).advantageDamage, 0.05);
}

TEST_F(NumbersTest, AStyleIsWorthWhatItsPreviewSays) {
  EXPECT_TRUE(Does(PostApiDebugGiveCharacters));
  auto style = world.With<&CharacterMaster::DefaultRarity>(static_cast<i64>(CharacterRarities::Ssr));
  // This is a copy, so level, rarity and affection change only here. The skills are edited in the
  // held rows instead, because StatusOf is given the player and no list of skills.
  auto student = *Held().With<&Character::CharacterMasterId>(style->Id);
  constexpr double Equipment = 0.05;  // the first pieces, which everybody has
  // With a preview of 10,000 the power may lie from 10,000 to just under 10,500. It may not fall
  // short, since equipment only adds to it.
  auto isClose = [&](i32 power) {
    auto now = StatusOf(world, Held(), student).CombatPower;
    return power <= now && now < power * (1 + Equipment);
  };
  EXPECT_TRUE(isClose(style->MinCombatPower));
  student.Level = world.All<CharacterLevelLimitMaster>().back()->MaxLevel;
  student.CharacterRarity = CharacterRarities::LrPlus5;
  student.AffectionLevel = world.All<CharacterAffectionLevelMaster>().back()->AffectionLevel;
  for (auto& skill : Held().AllWith<&CharacterSkill::CharacterMasterId>(style->Id)) {
    Held().Edit(skill, [](CharacterSkill& s) { s.Level = 15; });
  }
  EXPECT_TRUE(isClose(style->MaxCombatPower));
}

/// They are written by hand: this tells when students or skills have changed so that they no longer fit.
TEST_F(NumbersTest, NeighboursHaveDealtWhatTheirPartiesCan) {
  constexpr int Tries = 12;
  // Neighbours are numbered without gaps from N00000001 on, and the first number that nobody has
  // ends the loop.
  for (int number = 1; auto* neighbour = server->FindPlayer(fmt::format("N{:08}", number)); ++number) {
    auto best = neighbour->Only<TacticStageResult>();
    auto quest = world.Find<QuestMaster>(best->QuestMasterId);
    auto party = neighbour->With<&Party::Type>(static_cast<i64>(PartyTypes::Tactic))->Id;
    i64 most = 0;
    for (int i = 0; i < Tries; ++i) {
      contest::Setting setting{.fighters = FightersOf(world, *neighbour, party), .turns = *quest->MaxTurn};
      for (auto& opponent : OpponentsOf(world, *world.Find<EnemyPartyMaster>(quest->EnemyPartyMasterId))) {
        bool isEndless = quest->VictoryCondition == VictoryConditions::TurnElapsed;
        // A boss that is to be outlasted gets a billion HP, so that the party cannot finish it
        // early and deals damage through the turns it has.
        if (isEndless) opponent.view.Status.Edit().Hp = 1'000'000'000;
        setting.fighters.push_back(opponent);
      }
      most = std::max(most, contest::Play(setting).damage);
    }
    // If the best of the 12 tries is 1,000,000, the written damage has to lie between 500,000 and
    // 1,500,000.
    EXPECT_GT(most * 1.5, best->Damage) << neighbour->Only<User>()->Name.Raw();
    EXPECT_LT(most * 0.5, best->Damage) << neighbour->Only<User>()->Name.Raw();
  }
}

TEST_F(NumbersTest, TheBossWithoutAnEndOutlastsTheStrongest) {
  auto last = world.All<TacticCycleQuestMaster>().back()->QuestMasterId;
  auto sequence = world.With<&LocationNodeMaster::QuestMasterId>(last)->Sequence;
  auto map = world.With<&LocationNodeMaster::QuestMasterId>(last)->LocationMasterId;
  // Puts the player on the step just before the last quest, so that it is open without the others
  // being played.
  EXPECT_TRUE(Does(PostApiDebugModifyLocation, opt<i64>(map), opt<i32>(sequence - 1)));
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::Tactic))->Id;
  auto fight = [&] { return anna(PostApiBattleStart, {.UPartyId = party, .MQuestId = last})->BattleResult; };
  auto beaten = fight();
  EXPECT_FALSE(beaten->IsWin);
  EXPECT_THAT(beaten->ReceivedRewards, Not(IsEmpty())) << "they have hurt it";

  EXPECT_TRUE(Does(PostApiDebugGiveCharacters));
  for (auto& student : Held().All<Character>()) {
    Held().Edit(student, [](Character& c) { c.Level = 240, c.CharacterRarity = CharacterRarities::LrPlus5; });
  }
  EXPECT_TRUE(fight()->IsWin) << "who holds out has won";
  auto best = Held().With<&TacticStageResult::QuestMasterId>(last);
  // The win goes with a DamagePercent below 0.5, so it comes from lasting and not from beating the
  // boss. That much damage still has to reach the last mark.
  EXPECT_LT(best->DamagePercent, 0.5);
  auto marks = world.AllWith<&TacticStageRewardMaster::QuestMasterId>(last);
  EXPECT_EQ(*best->TacticStageRewardId, marks.back()->Id) << "they can all be reached";
}

/// Who comes every other day has it twice as long, and is never told that it is over.
TEST_F(NumbersTest, ALoginPassEndsWhenItHasPaidForAllVisits) {
  constexpr i64 Pass = 4;
  auto& held = Held();
  // The pass starts with its end at this very moment, so the first visit already has to move EndAt
  // on.
  held.Add(LoginBonus{.LoginBonusMasterId = Pass, .EndAt = Instant::FromUnixSeconds(std::time(nullptr))});
  auto pass = [&] { return Held().With<&LoginBonus::LoginBonusMasterId>(Pass); };
  int visits = 0;
  // The limit of 40 has to stay above the number of visits that the pass pays for, or the loop
  // ends too early. A pass with 30 of them would last 58 days from the first visit to the last.
  for (; !pass()->IsFinish && visits < 40; ++visits) {
    if (visits) Sleep(2);
    EXPECT_TRUE(Does(PostApiLoginBonusesTryReceive));
    // Sleep moves only the server's clock, so its lead is added to the real time.
    auto now = Instant::FromUnixSeconds(std::time(nullptr) + server->Set().secondsAhead);
    EXPECT_GT(*pass()->EndAt, now) << "visit " << visits;
  }
  EXPECT_EQ(visits, std::ssize(world.AllWith<&LoginBonusDetailMaster::LoginBonusMasterId>(Pass)));
}

TEST_F(NumbersTest, MarksGoOut) {
  EXPECT_FALSE(Held().Only<Maze>()->CanReceiveDailyRewards) << "nothing is there before an area is cleared";
  EXPECT_TRUE(anna(PostApiSurveyOpen)->IsOpen);

  anna(GetApiCircleCurrentStatus);
  EXPECT_THAT(anna(GetApiCircleInvitations), SizeIs(1));
  anna(PostApiCircleJoinRequest, anna(GetApiCircleInvitations)[0]->CircleCode);
  Held().Edit(Held().Only<CircleMember>(), [](CircleMember& m) { m.ContributionPoint = 1'000; });
  anna(GetApiCircleCurrentStatus);
  EXPECT_THAT(anna(GetApiCircleInvitations), SizeIs(1)) << "another circle has heard of her";
  // Eleven days with a sign-in on each, and not one long jump. After them both the invitation and
  // the survey have to be gone.
  for (int day = 0; day < 11; ++day) {
    Sleep(1);
    anna(GetApiCircleCurrentStatus);
    anna(GetApiCircleInvitations);
  }
  EXPECT_THAT(anna(GetApiCircleInvitations), IsEmpty());
  EXPECT_FALSE(anna(PostApiSurveyOpen)->IsOpen);
}

TEST_F(NumbersTest, WhatWasEarnedAtTheLimitCountsWhenItIsHigher) {
  auto student = Held().All<Character>().front();
  auto style = world.Find<CharacterMaster>(student->CharacterMasterId);
  auto limit = [&](CharacterRarities rarity) {
    return world
        .First<CharacterAffectionLimitMaster>(
            [&](auto& row) { return row.DefaultRarity == style->DefaultRarity && row.Rarity == rarity; })
        ->MaxAffectionLevel;
  };
  // Puts the student at the limit of the present rarity with points in store. They have to be
  // enough for the next limit, since the last check expects the level to rise all the way to it.
  Held().Edit(student, [&](Character& c) {
    c.AffectionLevel = limit(c.CharacterRarity);
    c.AffectionLevelPoint = 100'000;
  });
  auto card = world.With<&CharacterLimitBreakItemMaster::CharacterMasterId>(style->Id)->ItemMasterId;
  EXPECT_TRUE(Does(PostApiDebugGiveItem, i64(card), opt<i32>(1'000)));
  // The step from the present rarity says how many cards it takes, and exactly that many are sent.
  auto step = world.First<CharacterLimitBreakMaster>(
      [&](auto& row) { return row.DefaultRarity == style->DefaultRarity && row.Rarity == student->CharacterRarity; });
  UsingRarityupParametersPayload payload;
  payload.UsingRarityupItems.push_back(UsingItemParametersPayload{.ItemMasterId = card, .Quantity = step->Quantity});
  EXPECT_TRUE(Does(PostApiCharacterRarityActivate, student->Id, payload));
  EXPECT_EQ(student->AffectionLevel, limit(student->CharacterRarity));
}

TEST_F(NumbersTest, EqualRewardsAreToldAsOne) {
  for (int i = 0; i < 3; ++i) {
    // The gifts of 10, 11 and 12 gems have the same type and id and differ in quantity, so the
    // answer has to name them in one entry.
    Held().Add(Inbox{.ThingType = ThingTypes::FreeGem,
                     .ThingId = 0,
                     .Quantity = 10 + i,
                     .ExpiredAt = Instant::FromUnixSeconds(std::time(nullptr) + Day)});
  }
  auto gems = GemsOf(Held(), GemTypes::Free);
  auto told = anna(PostApiInboxesReceivePost.Second);
  std::set<std::pair<ThingTypes, i64>> kinds;
  i64 gemsTold = 0;
  for (auto& thing : told) {
    // emplace gives false for a pair that is there already, so a kind told twice fails here.
    EXPECT_TRUE(kinds.emplace(thing->Type, *thing->Id).second);
    if (thing->Type == ThingTypes::FreeGem) gemsTold = thing->Quantity;
  }
  // Other presents may hold free gems too, so what was told is compared with the rise of the
  // balance and not with 33.
  EXPECT_EQ(GemsOf(Held(), GemTypes::Free), gems + gemsTold);
}
