/*
 * Checks the rules of the game one by one: a client makes the calls a player would make, and the
 * test then looks at the answer, the faults or the records of the held player. To get somewhere
 * quickly, tests edit these records by hand, use the debug calls, or change the server's settings,
 * such as the clock in secondsAhead or the phase in circleBattle. After moving the clock they make
 * some call, often one as plain as GetApiFriends, before they look at what the new day has
 * brought.
 */
#include <QJsonObject>
#include <set>

#include "api/connection/game_zone.h"
#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/endpoints/story.h"
#include "standin/goods.h"
#include "standin/hub.h"
#include "standin/periods.h"
#include "standin/progress.h"
#include "standin/till.h"
#include "tests/standin/client.h"

using namespace standin;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace {

constexpr i64 FirstBoss = 8001, TenDraws = 22;
constexpr i64 MainQuestMap = 1, FirstEpisode = 101, SecondEpisode = 102, MelonBread = 30001, CircleMedal = 21003;

// Whoever asks may come in. The tests with a second member rely on it, as they send a join request
// and go on without anybody granting it.
const CirclePayload OpenCircle{.Name = PlayerText("朝練"),
                               .JoinType = CircleJoinTypes::FreeEntry,
                               .CircleThumbnailFrameMasterId = 1,
                               .CircleThumbnailIconMasterId = 1};

struct RulesTest : ServerTest {
  Client anna{*this, "anna"};

  // Looked up anew each time by the client's present user code, so it follows when a test puts
  // another client into anna, and keeps to the old player when only her token changes.
  Player& Held() { return *server->FindPlayer(anna.userCode); }
  // The player must hold at least one record of the kind, as there is no front of an empty list.
  template <class T>
  one<T> First() {
    return Held().All<T>().front();
  }
  /// Whether the server does what it is asked.
  template <class... A>
  bool Does(A... call) {
    auto answer = anna(call...);
    // Answers that have an IsSuccess must also say yes, since a call can fail without a fault.
    // Which of the two ways is taken is settled when compiling, so answers without that field fit
    // too. The faults are asked first, so a refused call's answer is not looked into.
    if constexpr (requires { answer->IsSuccess; }) return anna.faults.empty() && answer->IsSuccess;
    else return anna.faults.empty();
  }
};

}  // namespace

TEST_F(RulesTest, ARefusedCallChangesNothing) {
  auto students = Held().All<Character>();
  auto level = [&](std::size_t i, i32 to) {
    return UsingLevelupParametersPayload{.CharacterId = students[i]->Id, .toLevel = to};
  };
  // The first entry would do by itself, while the second asks for level 1, which is no rise.
  // Comparing all of the player's data shows that the first was not carried out before the second
  // failed; with level 2 in its place both go through.
  auto before = Held().ToJson();
  anna(PostApiCharacterLevelups, {level(0, 3), level(1, 1)});
  EXPECT_THAT(anna.faults, SizeIs(1));
  EXPECT_THAT(anna.present, IsEmpty());
  EXPECT_EQ(Held().ToJson(), before);

  anna(PostApiCharacterLevelups, {level(0, 3), level(1, 2)});
  EXPECT_EQ(Held().Find<Character>(students[0]->Id)->Level, 3);
}

TEST_F(RulesTest, WhoDeletesTheirAccountBeginsAnew) {
  // The name serves as a mark: whoever still has it is the old player.
  anna(PostApiPartyName, First<Party>()->Id, "旧");
  EXPECT_TRUE(Does(PostApiAccountDelete));
  anna(GetApiDataUser);
  EXPECT_EQ(anna.response.StatusCode, 401);
  Client again(*this, "anna");
  EXPECT_EQ(again(GetApiDataUser).empty(), false);
  // This looks under anna's old user code, so the new player has to be found there, and without
  // the mark.
  EXPECT_NE(First<Party>()->Name.Raw(), "旧");
}

TEST_F(RulesTest, EachWorldHasAPlayerOfItsOwn) {
  anna(PostApiPartyName, First<Party>()->Id, "朝顔組");
  // The token of the other world has to replace the old one, or her next calls would still come
  // from the first world. Her userCode stays as it was and goes on naming the player there, with
  // whom the later login is compared.
  anna.token = anna(PostApiWorldsLogin, 2)->String;
  auto worlds = anna(GetApiWorlds);
  EXPECT_THAT(worlds->WorldGroups[0]->Worlds, SizeIs(2));
  Client again(*this, "anna");
  EXPECT_NE(again.userCode, anna.userCode) << "where she played last";
  EXPECT_NE(server->FindPlayer(again.userCode)->All<Party>().front()->Name.Raw(), "朝顔組");
}

TEST_F(RulesTest, WhatIsNotAllowedIsRefused) {
  auto students = Held().All<Character>();
  auto student = students[0]->Id;
  auto module = First<Module>()->Id;
  auto link = [&](i32 position, i64 who) { return Does(PostApiCharacterLevelLinksSet, position, who); };

  // A negative number would add bread instead of using it up.
  EXPECT_FALSE(Does(PostApiCharactersPresent, student, AffectionPresentPayload{{AffectionItem{MelonBread, -5}}}));
  EXPECT_FALSE(link(1, student)) << "she leads the link";
  EXPECT_TRUE(Does(PostApiDebugGiveCharacters));
  // The debug call adds students at the end, so the last one is somebody who is not in the link
  // yet. The same student is then asked for in two places, and only the first may have her.
  auto newest = Held().All<Character>().back()->Id;
  EXPECT_TRUE(link(1, newest));
  EXPECT_FALSE(link(2, newest)) << "in two places at once";
  EXPECT_FALSE(Does(PostApiModulesTierUp, module)) << "from level 1";
  EXPECT_FALSE(Does(PostApiWorldsLogin, 99));
  EXPECT_FALSE(Does(PostApiModulesGearsAccept, 0));
  // The same episode call is refused for the second episode and accepted for the first, so it is
  // the order of reading that decides.
  EXPECT_FALSE(Does(PostApiEpisodesReadPost.Second, MainQuestMap, SecondEpisode)) << "the first one was not read";
  EXPECT_TRUE(Does(PostApiEpisodesReadPost.Second, MainQuestMap, FirstEpisode));

  // The day comes before the month: this is the thirty-first of February.
  EXPECT_FALSE(Does(PostApiAccountBirthday, opt<i32>(31), opt<i32>(2)));
  EXPECT_FALSE(Does(PostApiAccountUserTrophy, opt<i64>(6))) << "she has not been here for a hundred days";
  EXPECT_TRUE(Does(PostApiSerialCodeUse, "AOBA-101"));
  // The code differs by a leading zero alone. The call itself goes through, so the test looks at
  // what was received, not at the faults.
  EXPECT_TRUE(anna(PostApiSerialCodeUse, "AOBA-0101")->ReceivedThings.empty()) << "the same code in other clothes";
}

TEST_F(RulesTest, RewardsWaitForTheirDayAndTheirPass) {
  constexpr i64 FirstDay = 25, SecondDay = 28, Pass = 20;
  for (auto mission : {FirstDay, SecondDay, Pass}) {
    // All three missions are filled in the same way, so only the day and the pass can make a
    // difference. The client is told of the one whose reward can be had now, and of neither of the
    // others.
    EXPECT_TRUE(Does(PostApiDebugsSetMissionCount, mission, 100));
    bool isTold = std::ranges::any_of(anna.notifications, [](auto& told) { return told.template As<MissionUpdate>(); });
    EXPECT_EQ(isTold, mission == FirstDay) << "who cannot have the reward";
  }
  // Asks for everything at once, which must pay the first and pass over the two that are still
  // closed, without failing because of them.
  anna(PostApiMissionsReceiveAllCurrentRewards, opt<MissionCategories>());
  auto isPaid = [&](i64 mission) {
    return Held().With<&Mission::MissionMasterId>(mission)->RewardReceivedStageOrder > 0;
  };
  EXPECT_TRUE(isPaid(FirstDay));
  EXPECT_FALSE(isPaid(SecondDay));
  EXPECT_FALSE(isPaid(Pass));
  // A day later the second mission is open, while the pass still keeps the third closed. Only the
  // pass added below opens it, and it is then paid through a call of its own.
  server->Set().secondsAhead += 24 * 3600;
  EXPECT_TRUE(Does(PostApiMissionsReceiveCurrentRewards, SecondDay));
  EXPECT_FALSE(Does(PostApiMissionsReceiveCurrentRewards, Pass));
  Held().Add(QuestPass{.QuestPassMasterId = 1});
  EXPECT_TRUE(Does(PostApiMissionsReceivePassRewards, opt<i64>(Pass)));
}

/// What is asked again because the answer got lost does no harm.
TEST_F(RulesTest, AWalkThroughTheMazeCannotBeCutShort) {
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::Maze));
  // The same party and maze are sent twice, so only the level can be the reason for the first
  // refusal.
  EXPECT_FALSE(Does(PostApiMazeStart, 1, StartMazeExplorationPayload{.PartyId = party->Id, .LevelNumber = -5}));
  EXPECT_TRUE(Does(PostApiMazeStart, 1, StartMazeExplorationPayload{.PartyId = party->Id, .LevelNumber = 1}));
  // Right after the start neither a formation nor upgrades are due, so commands that belong to
  // other rooms must not move the walk on.
  EXPECT_FALSE(Does(PostApiMazeCommand, 1, SendCommandPayload{SetPartyFormationCommand{.Position1Id = 1}}));
  EXPECT_FALSE(Does(PostApiMazeCommand, 1, SendCommandPayload{SelectUpgradesCommand{}}));
  Held().Remember().Maze.Ore = 100;
  // Giving up costs 30 ore, and the second time stands for a repeated request: 100 becomes 70 and
  // stays there. Paying twice would leave 40.
  for (int i = 0; i < 2; ++i) anna(PostApiMazeCommand, 1, {CancelExplorationCommand{}});
  EXPECT_EQ(Held().Remembered().Maze.Ore, 70);
}

/// A search that has come to its last step is told as a success.
TEST_F(RulesTest, WhoLosesToTheGuardianIsNotThroughTheMaze) {
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::Maze));
  anna(PostApiMazeStart, 1, {.PartyId = party->Id, .LevelNumber = 1});
  // A reference into what the server remembers, so the lines below change the walk that is going
  // on. The step is moved to the end of the ways, and everybody is left with so little health that
  // the last fight is lost.
  auto& run = Held().Remember().Maze;
  run.Step = static_cast<i32>(run.Ways.size());
  for (auto& member : run.Members) member.Hp = 0.1;
  anna(PostApiMazeCommand, 1, {SelectOptionCommand{1}});
  auto end = anna(PostApiMazeCommand, 1, {GoNextCommand{}});
  auto progress = end->PhaseData.As<SearchResultsPhaseData>()->Progress;
  // So a lost last fight has to be told as one step short, 9 of 10 for instance, although the walk
  // had got to its end.
  EXPECT_EQ(progress->CurrentStep, progress->TotalSteps - 1);
}

TEST_F(RulesTest, WhatIsPaidInTheStoreIsAlwaysHandedOut) {
  constexpr i64 StarterPack = 201;
  // Asks only whether paying may begin. It says nothing about what was paid already, which the
  // purchases below have to hand out even when this says no.
  auto canPay = [&] { return anna(PostApiPaymentVantorCanStart, {.ProductId = "afterschool.beginner"})->CanStart; };
  EXPECT_TRUE(canPay());
  for (int i = 0; i < 2; ++i) {  // the second one on another device, at the same time
    Held().Add(PendingShopProduct{.ShopProductMasterId = StarterPack});
  }
  EXPECT_FALSE(anna(PostApiShopPurchase, StarterPack).empty());
  EXPECT_FALSE(canPay()) << "there is one for everybody";
  // The limit of one has been reached by now, yet the second payment was made and is honoured. The
  // third purchase has no payment behind it and brings nothing.
  EXPECT_FALSE(anna(PostApiShopPurchase, StarterPack).empty());
  EXPECT_TRUE(anna(PostApiShopPurchase, StarterPack).empty());
}

/// The store takes money from whoever wants to pay.
TEST_F(RulesTest, NobodyBeginsToPayForWhatTheyCouldNotHave) {
  constexpr i64 Gems = 101, RecordPass = 501, LoginPass = 502, Draw = 71, Bag = 1, Relay = 2;
  struct Item {
    const char* Name;
    std::function<void()> Take;
    bool IsSoldAgain = false;
  };
  anna(PostApiDebugFlashesActivate, list<i64>{Bag, Relay});
  // The second step of the relay cannot be bought before the first was taken, so the first is
  // given here, before the table is gone through.
  EXPECT_FALSE(anna(PostApiPaymentVantorCanStart, {.ProductId = "afterschool.relay2"})->CanStart);
  anna(PostApiFlashesStepsGive, Relay, 1);
  // Each row names a product, the call that hands it out, and whether it may be bought again
  // afterwards. The calls differ by kind of product, but each of them has to use up the payment in
  // the same way.
  for (auto& [name, take, isSoldAgain] : std::vector<Item>{
           {"afterschool.gem60", [&] { anna(PostApiShopPurchase, Gems); }, true},
           {"afterschool.questpass", [&] { anna(PostApiShopPurchase, RecordPass); }},
           {"afterschool.loginpass", [&] { anna(PostApiShopPurchase, LoginPass); }},
           {"afterschool.gacha10", [&] { anna(PostApiGachasRoll, Draw); }, true},
           {"afterschool.flash1", [&] { anna(PostApiFlashesGive, Bag); }},
           {"afterschool.relay2", [&] { anna(PostApiFlashesStepsGive, Relay, 2); }},
       }) {
    SCOPED_TRACE(name);
    auto canPay = [&] { return anna(PostApiPaymentVantorCanStart, {.ProductId = name})->CanStart; };
    EXPECT_TRUE(canPay());
    // Buys at the store itself, behind the client's back, so there is a moment in which the money
    // is paid and the game has not seen the receipt. The answer must be no from here until the
    // thing is handed out, or somebody could pay twice.
    auto sold = *server->Store().Answer("buy", {{"openId", "anna"}, {"productId", name}});
    EXPECT_FALSE(canPay()) << "the receipt has not been here yet";
    anna(PostApiPaymentVantorGameplayerProcessReceipt,
         {.Receipt = sold["receipt"].toString().toStdString(),
          .ReceiptSignature = sold["signature"].toString().toStdString()});
    EXPECT_FALSE(canPay()) << "it has not been handed out yet";
    take();
    EXPECT_THAT(anna.faults, testing::IsEmpty());
    // Gems and draws are on sale again once they were handed out; passes, the bag and the step of
    // the relay are not.
    EXPECT_EQ(canPay(), isSoldAgain);
  }
}

/// Which of them was meant is known when the client asks for it.
TEST_F(RulesTest, WhatTheStoreSellsAsOneIsHandedOutAsItIsAskedFor) {
  constexpr i64 StarterPack = 201, EventPack = 401;
  auto& world = server->TheWorld();
  auto item = world.Find<ShopProductMaster>(StarterPack)->PlatformProductMasterId;
  // A copy of the event pack is given the store's product of the starter pack and defined again,
  // so that one payment could stand for either of them.
  auto asTheOther = *world.Find<ShopProductMaster>(EventPack);
  asTheOther.PlatformProductMasterId = item;
  server->Define(asTheOther);
  auto sold = *server->Store().Answer("buy", {{"openId", "anna"}, {"productId", "afterschool.beginner"}});
  anna(PostApiPaymentVantorGameplayerProcessReceipt, {.Receipt = sold["receipt"].toString().toStdString(),
                                                      .ReceiptSignature = sold["signature"].toString().toStdString()});
  // The purchase that comes first decides, and takes the only payment with it. The other pack then
  // finds none, and nothing may stay behind as pending.
  EXPECT_EQ(anna(PostApiShopPurchase, EventPack)[0]->Quantity, 800);
  EXPECT_TRUE(anna(PostApiShopPurchase, StarterPack).empty()) << "one was paid";
  EXPECT_TRUE(Held().All<PendingShopProduct>().empty());
}

/// As the shop says, whatever else would do in another place.
TEST_F(RulesTest, TheShopTakesPaidGemsAlone) {
  constexpr i64 Album = 602;
  // There are more than enough free gems and no paid ones, so the refusal comes from the kind of
  // gem and not from the sum. With 600 paid gems added, the same purchase goes through.
  Held().Edit(First<Currency>(), [](Currency& purse) { purse.FreeGem = 10'000; });
  for (auto& gems : Held().All<PaidGem>()) Held().Remove(gems);
  EXPECT_TRUE(anna(PostApiShopPurchase, Album).empty());
  Held().Add(PaidGem{.ReceivedDate = Instant::FromUnixSeconds(std::time(nullptr)), .Gem = 600});
  EXPECT_FALSE(anna(PostApiShopPurchase, Album).empty());
}

TEST_F(RulesTest, ManyTicketsBringAsMuchAsEachAlone) {
  constexpr i64 SkipTicket = 20004;
  // The stock covers both uses, 41 tickets together, so it does not matter which of the two is
  // made first.
  Held().Edit(Held().For<&Item::ItemMasterId>(SkipTicket), [](Item& item) { item.Stock = 100; });
  auto use = [&](i32 tickets) { return anna(PostApiItemsConsume, {SkipTicket, tickets})[0]->Quantity; };
  EXPECT_EQ(use(40), 40 * use(1));
}

TEST_F(RulesTest, WhoHasCompletedEndlessGetsMoreForTheirPlace) {
  constexpr i64 Endless = 6005;
  auto marks = server->TheWorld().AllWith<&TacticStageRewardMaster::QuestMasterId>(Endless);
  std::size_t usual = 0;
  // The lowest mark has to come before the highest: the first round sets the usual number of
  // things, and the second must bring more than that.
  for (auto& mark : {marks.front(), marks.back()}) {
    // Older results are taken away so that the new one alone decides, and the day's receipt is
    // cleared further down, as the place could not be paid a second time otherwise.
    for (auto& best : Held().All<TacticStageResult>()) Held().Remove(best);
    Held().Add(TacticStageResult{
        .TacticMasterId = 1, .QuestMasterId = Endless, .TacticStageRewardId = mark->Id, .Damage = *mark->MinDamage});
    Held().Edit(Held().Only<TacticDayResult>(), [](TacticDayResult& day) { day.LastReceivedAt = {}; });
    auto place = anna(PostApiTacticRankingGetReward, 1);
    bool isComplete = mark == marks.back();
    EXPECT_EQ(place->IsReceivedAdditionalRankingReward, isComplete);
    if (isComplete) EXPECT_GT(place->ReceivedThings.size(), usual);
    usual = place->ReceivedThings.size();
  }
}

TEST_F(RulesTest, EachDayAwayIsPaid) {
  constexpr i64 FirstStage = 6001;
  auto students = Held().All<Character>();
  // Two things that pay by the day are set going here: a student lent to the circle, and a result
  // in the ranking.
  anna(PostApiCircleJoinRequest, "C00000001");
  anna(PostApiCircleSetSupportCharacters, {.AttackerCharacterId = students[0]->Id});
  Held().Add(TacticStageResult{.TacticMasterId = 1, .QuestMasterId = FirstStage, .Damage = 1});
  auto thanks = [&] {
    i64 medals = 0;
    for (auto& helper : anna(PostApiCircleHelpPointsReceive)) medals += helper->ReceivedSupportPoints->Quantity;
    return medals;
  };
  auto forTheirPlace = [&] { return anna(PostApiTacticRankingGetReward, 1)->ReceivedThings[0]->Quantity; };
  // The first receipt is worth one day and is the measure for the rest. It also sets both counts
  // back, so that the days are counted from here.
  i64 thanksOfADay = thanks(), placeOfADay = forTheirPlace();
  EXPECT_GT(thanksOfADay, 0);
  // After four days four times as much is due, and after one more day just one. Five times would
  // mean that the days already paid were counted again.
  for (int days : {4, 1}) {
    server->Set().secondsAhead += days * 24 * 3600;
    EXPECT_EQ(thanks(), days * thanksOfADay);
    EXPECT_EQ(forTheirPlace(), days * placeOfADay);
  }
  // A single point is less than one for each helper, so sharing it out must not round it away: the
  // sum over all helpers is still 1.
  Held().Edit(First<CircleSupportCharacterSet>(), [](auto& lent) { lent.HelpPointsToReceive = 1; });
  EXPECT_EQ(thanks(), 1) << "of one of the many who have joined since";
}

/// As somebody does in a browser, on the pages to which the game leads.
TEST_F(RulesTest, PagesSellAndAsk) {
  auto& world = server->TheWorld();
  auto send = [&](const text& url) {
    auto answer = Await(http.Send({.Method = HttpMethod::Get, .Url = std::string(url), .Body = {}}));
    EXPECT_THAT(answer.Body, testing::HasSubstr(anna.userCode));
    // The form is sent twice with the same content, and the first answer is not waited for, as
    // when somebody clicks twice. Whatever the page does has to be done once all the same.
    http.Send({.Method = HttpMethod::Post, .Url = std::string(url), .Body = "player=" + anna.userCode}).Forget();
    return Await(http.Send({.Method = HttpMethod::Post, .Url = std::string(url), .Body = "player=" + anna.userCode}));
  };
  EXPECT_TRUE(anna(PostApiSurveyOpen)->IsOpen);
  send(world.All<SurveyMaster>().front()->Url);
  EXPECT_FALSE(anna(PostApiSurveyOpen)->IsOpen);
  EXPECT_THAT(Held().AllWith<&Inbox::InboxMessageMasterId>(PresentForAnswers), SizeIs(1)) << "sent twice";
  // The same page is opened eight days later, when the survey is over, and has to say so.
  server->Set().secondsAhead += 8 * 24 * 3600;
  EXPECT_THAT(send(world.All<SurveyMaster>().front()->Url).Body, testing::HasSubstr("終わりました"));

  for (auto& offer : world.All<PlatformSubscriptionMaster>()) send(offer->VantorClientNormalUrl);
  // One subscription for each that exists, though every form was sent twice and each offer has a
  // page of its own.
  EXPECT_THAT(Held().All<Subscription>(), SizeIs(world.All<SubscriptionMaster>().size()));
  EXPECT_FALSE(anna(PostApiSubscriptionUpdate).empty());
}

TEST_F(RulesTest, ASubscriptionPaysAsLongAsItLasts) {
  EXPECT_TRUE(Does(PostApiDebugSubscriptionStart, 1));
  EXPECT_THAT(anna(PostApiSubscriptionUpdate), SizeIs(2));
  // Nothing more on the same day, so a client may ask as often as it likes.
  EXPECT_THAT(anna(PostApiSubscriptionUpdate), IsEmpty());
  server->Set().secondsAhead += 24 * 3600;
  auto gemsOfADay = anna(PostApiSubscriptionUpdate)[0]->Quantity;
  // Sixty days go by, but the subscription lasts thirty. The first day and the next were paid
  // above, which leaves 28 to be paid at once, not 60. After that it is closed.
  server->Set().secondsAhead += 60 * 24 * 3600;
  EXPECT_EQ(anna(PostApiSubscriptionUpdate)[0]->Quantity, 28 * gemsOfADay) << "of thirty days, two had been paid";
  EXPECT_THAT(anna(PostApiSubscriptionUpdate), IsEmpty());
  EXPECT_TRUE(First<Subscription>()->IsClosed);
}

TEST_F(RulesTest, StudentsWhoRingAreNamedByTheirCalls) {
  EXPECT_TRUE(Does(PostApiDebugGiveCharacters));
  // Raising everybody's affection is what makes the students ring, and what the client is told
  // about it is read below.
  EXPECT_TRUE(Does(PostApiDebugCharactersMaxAffection));
  int calls = 0;
  for (auto& told : anna.notifications) {
    auto* call = told.As<TalkCreate>();
    if (!call) continue;
    EXPECT_TRUE(Held().Find<Talk>(call->TalkId));
    ++calls;
  }
  // Without this the test would also pass if nobody rang, since the loop skips whatever is no
  // call.
  EXPECT_GT(calls, 0);
}

/// Her titles and her story are for whoever is close to her, in whatever style.
TEST_F(RulesTest, AStudentIsCloseInAnyOfHerStyles) {
  auto& world = server->TheWorld();
  // Looks for one student in two styles: one that is not her default, and the default one with the
  // same base. The story and the titles belong to the default style, but the player will hold the
  // other alone.
  auto second = world.First<CharacterMaster>([](auto& style) { return !style.IsDefaultCharacter; });
  auto first = world.First<CharacterMaster>([&](auto& style) {
    return style.IsDefaultCharacter && style.CharacterBaseMasterId == second->CharacterBaseMasterId;
  });
  auto story = world.With<&EpisodeMaster::CharacterMasterId>(first->Id)->Id;
  // Nobody else may be left, or somebody's default style could open the story. Affection level 1
  // is too little for it, and the same call goes through once the debug call has raised it.
  for (auto& own : Held().All<Character>()) Held().Remove(own);
  Held().Add(Character{.CharacterMasterId = second->Id, .CharacterRarity = second->DefaultRarity, .AffectionLevel = 1});
  EXPECT_FALSE(Does(PostApiEpisodesReadPost.First, story));
  EXPECT_TRUE(Does(PostApiDebugCharactersMaxAffection));
  EXPECT_TRUE(Does(PostApiEpisodesReadPost.First, story));
  // A title is known as hers by its picture, which is that of the first style, though the player
  // has never had that one here.
  auto hers = [&](auto& own) {
    return world.Find<TrophyMaster>(own.TrophyMasterId)->IllustrationAssetId == first->AssetId;
  };
  EXPECT_THAT(Held().Where<Trophy>(hers), Not(IsEmpty()));
}

/// Who thinks about buying one may look into it.
TEST_F(RulesTest, TheStoryOfAMemoryCountsForWhoHasIt) {
  // A story that belongs to a memory the player does not have.
  auto story = server->TheWorld().First<EpisodeMaster>([&](auto& episode) {
    return episode.MemoryMasterId && !Held().With<&Memory::MMemoryId>(*episode.MemoryMasterId);
  });
  // Looks into the episode's record, so there has to be one even after a reading that did not
  // count.
  auto isRead = [&] { return Held().With<&Episode::EpisodeMasterId>(story->Id)->IsRead; };
  EXPECT_TRUE(Does(PostApiEpisodesReadPost.First, story->Id));
  EXPECT_FALSE(isRead());
  Held().Add(Memory{.MMemoryId = *story->MemoryMasterId});
  EXPECT_TRUE(Does(PostApiEpisodesReadPost.First, story->Id));
  EXPECT_TRUE(isRead());
}

TEST_F(RulesTest, AsManyJobsAreListedAsTheDayAllows) {
  auto waiting = [&] { return Held().Where<Volunteer>([](auto& job) { return !job.StartedAt; }); };
  // So many points that the rank goes far up. Eleven jobs wait then, where a player without it
  // finds six in the morning.
  Held().Edit(Held().Only<VipRank>(), [](VipRank& vip) { vip.Point = 1'000'000; });
  EXPECT_TRUE(Does(PostApiVipRankLevelUp));
  EXPECT_THAT(waiting(), SizeIs(11));
  server->Set().secondsAhead += 24 * 3600;
  anna(GetApiFriends);
  // The next day's list has eleven again. If new jobs came on top of those that nobody had begun,
  // there would be more.
  EXPECT_THAT(waiting(), SizeIs(11));
}

TEST_F(RulesTest, AnInvitationEndsAndMembersAreAskedOnce) {
  anna(PostApiCircleCreate, OpenCircle);
  Held().Edit(Held().Only<CircleMember>(), [](CircleMember& member) { member.ContributionPoint = 1000; });
  // The status is asked before the list, as the game does when it opens the circle, so that the
  // circle is brought up to the present time first.
  auto invitations = [&] {
    anna(GetApiCircleCurrentStatus);
    return anna(GetApiCircleInvitations);
  };
  auto first = invitations();
  ASSERT_THAT(first, SizeIs(1));
  // Here the clock is set, not moved on, so both times are counted from the beginning: three days
  // and eleven days.
  server->Set().secondsAhead = 3 * 24 * 3600;
  // The same end as before shows that it is still the first invitation and that it was not made
  // longer by asking.
  EXPECT_EQ(invitations().front()->InviteExpiredAt, first.front()->InviteExpiredAt);
  server->Set().secondsAhead = 11 * 24 * 3600;
  // Gone, and no new one in its place: the circle is offered the same step only once.
  EXPECT_THAT(invitations(), IsEmpty());
}

TEST_F(RulesTest, ARequestThatWasGrantedIsNotTakenBack) {
  Client ben(*this, "ben");
  anna(PostApiFriendsSendRequest, ben.userCode);
  ben(PostApiFriendsAcceptRequest, {{anna.userCode}});
  // By now the two are friends. Taking the request back must fail and leave the friendship as it
  // is, or it would be a way to end it.
  EXPECT_FALSE(Does(PostApiFriendsCancelRequest, FriendPayload{{ben.userCode}}));
  EXPECT_THAT(anna(GetApiFriends), SizeIs(1));
}

/// Somebody may just be choosing whom to send when the day ends.
TEST_F(RulesTest, AJobCanBeBegunOneDayLongerThanItIsListed) {
  constexpr i64 ForAnybody = 1;
  // Adds a job, lets that many mornings pass and then tries to begin it. The call each morning
  // makes the player's day change.
  auto isBegun = [&](std::size_t mornings) {
    auto job = Held().Add(Volunteer{.VolunteerMasterId = ForAnybody});
    for (std::size_t i = 0; i < mornings; ++i) {
      server->Set().secondsAhead += 24 * 3600;
      anna(GetApiFriends);
      // Still six each morning, so the job added by hand does not make the list any longer.
      EXPECT_THAT(Held().Where<Volunteer>([](auto& v) { return !v.StartedAt; }), SizeIs(6));
    }
    // Takes another student each time, the second for one morning and the third for two. Whoever
    // was sent by the first call is away, and her absence must not be the reason for the second
    // refusal.
    auto student = Held().All<Character>()[mornings]->Id;
    return Does(PostApiVolunteersBegin, job->Id, opt<i64>(student), opt<i64>(), opt<i64>());
  };
  EXPECT_TRUE(isBegun(1));
  EXPECT_FALSE(isBegun(2));
}

TEST_F(RulesTest, AListForGemsHasOtherJobs) {
  // Collects the kinds of job, not the entries, so a job of an old kind would be noticed even
  // under a new id.
  auto jobs = [&] {
    std::set<i64> ids;
    for (auto& work : Held().All<Volunteer>()) ids.insert(work->VolunteerMasterId);
    return ids;
  };
  auto before = jobs();
  // The new list costs gems, so there must be some to pay with.
  EXPECT_TRUE(Does(PostApiDebugGivePaidGem, 100));
  EXPECT_TRUE(Does(PostApiVolunteersSelect));
  for (auto id : jobs()) EXPECT_FALSE(before.contains(id));
}

TEST_F(RulesTest, VolunteersAreFewAndFreeAgain) {
  auto students = Held().All<Character>();
  auto work = Held().Add(Volunteer{.VolunteerMasterId = server->TheWorld().All<VolunteerMaster>().front()->Id});
  EXPECT_FALSE(Does(PostApiVolunteersBegin, work->Id, opt<i64>(77), opt<i64>(), opt<i64>())) << "nobody has this id";
  int begun = 0;
  for (auto& each : Held().All<Volunteer>()) {
    auto wanted = server->TheWorld().Find<VolunteerMaster>(each->VolunteerMasterId);
    // Not every student suits every job, so they are tried in turn until the server accepts one.
    for (auto& first : students) {
      if (Does(PostApiVolunteersBegin, each->Id, opt<i64>(first->Id), opt<i64>(), opt<i64>())) {
        ++begun;
        // Moves the beginning back by 23 hours instead of moving the clock, which would bring a
        // new day and with it another list. The job can then be ended at once.
        Held().Edit(each, [&](Volunteer& v) { v.StartedAt = *v.StartedAt - std::chrono::hours(23); });
        anna(PostApiVolunteersEnd, each->Id);
        // Whoever was sent must be free again, or the next jobs would run out of students.
        EXPECT_FALSE(each->UCharacterId1);
        break;
      }
    }
  }
  // Without this the test would pass if the server refused every student for every job.
  EXPECT_GT(begun, 0);
}

TEST_F(RulesTest, DeedsAreCounted) {
  auto count = [&](i64 mission) { return Held().With<&Mission::MissionMasterId>(mission)->CurrentCount; };
  constexpr i64 RankOfCommanders = 13;
  EXPECT_EQ(count(RankOfCommanders), 1);
  // Moves the beginning of the mining back by two hours, so that there is something to receive.
  Held().Edit(First<MiningMinute>(), [](MiningMinute& m) { m.StartedAt = m.StartedAt - std::chrono::hours(2); });
  EXPECT_TRUE(Does(PostApiMiningReceive));
  EXPECT_EQ(count(4), 1);
  // Speaks to the hub directly, as chat does not come through the calls the client makes. It has
  // to count for a mission all the same.
  server->TheHub().Say(anna.userCode, {.ChannelId = "c-1", .Message = PlayerText("おはよう")});
  EXPECT_EQ(count(21), 1);
  auto met = First<SpotCharacter>()->SpotCharacterMasterId;
  EXPECT_FALSE(Does(PostApiSpotSkip, met)) << "there is something to hear first";
  // Reads everything that belongs to this meeting; the same skip that was refused above is
  // accepted afterwards.
  for (auto& story : server->TheWorld().AllWith<&EpisodeMaster::SpotCharacterMasterId>(met)) {
    EXPECT_TRUE(Does(PostApiEpisodesReadPost.First, story->Id));
  }
  EXPECT_TRUE(Does(PostApiSpotSkip, met));
  auto style = server->TheWorld().Find<SpotCharacterMaster>(met)->CharacterMasterId;
  // A skipped meeting still has to bring her closer to the player.
  EXPECT_GT(Held().With<&Character::CharacterMasterId>(style)->AffectionLevelPoint, 0);
}

/// Also in another style, and nobody is in two places at once.
TEST_F(RulesTest, WhoeverIsAwaitedComesEveryDay) {
  auto& world = server->TheWorld();
  // The day's list names the player's own records, which lead to a meeting in the world and from
  // there to a style. Styles are compared throughout, as the same student may come in several.
  auto stylesInTown = [&] {
    std::set<i64> styles;
    for (auto id : First<SpotDaily>()->DailyUSpotCharacterIds) {
      styles.insert(
          world.Find<SpotCharacterMaster>(Held().Find<SpotCharacter>(id)->SpotCharacterMasterId)->CharacterMasterId);
    }
    return styles;
  };
  EXPECT_TRUE(Does(PostApiDebugGiveCharacters));
  EXPECT_TRUE(stylesInTown().contains(*First<SpotMeeting>()->CharacterMasterIds.front())) << "not in her new style";
  // With neither known places nor a list for today, the next call has to fill the town from
  // nothing, with the awaited in it.
  for (auto& known : Held().All<SpotCharacter>()) Held().Remove(known);  // as when their places in town are new
  Held().Edit(First<SpotDaily>(), [](SpotDaily& daily) { daily.DailyUSpotCharacterIds.clear(); });
  const list<opt<i64>> awaited{100101, 100302, 101102};
  EXPECT_TRUE(Does(PostApiSpotMeetingCharacter, SpotMeetingParameterPayload{awaited}));
  std::set<i64> met;
  for (int day = 0; day < 7; ++day) {
    std::set<i64> students;
    auto styles = stylesInTown();
    for (auto style : styles) {
      auto student = world.Find<CharacterMaster>(style)->CharacterBaseMasterId;
      // Compares students and not styles, so two styles of one student on the same day make the
      // second insert fail.
      EXPECT_TRUE(students.insert(student).second) << student << " on day " << day;
    }
    for (auto& style : awaited) EXPECT_TRUE(styles.contains(*style)) << *style << " on day " << day;
    // Has to come after the check above, since merge takes the styles out of the day's set and
    // leaves only those that were met before.
    met.merge(styles);
    server->Set().secondsAhead += 24 * 3600;
    // A new login begins the new day.
    anna = Client(*this, "anna");
  }
  constexpr int OtherStylesOfTheAwaited = 3;
  // In a week everybody has been met, save for the other styles of the three who are awaited:
  // these cannot come, as their students are in town every day in the style that was asked for.
  EXPECT_EQ(std::ssize(met) + OtherStylesOfTheAwaited, std::ssize(world.All<CharacterMaster>()));
}

TEST_F(RulesTest, TheCirclesFightTogether) {
  Held().Edit(First<User>(), [](User& user) { user.PlayerRank = 10; });
  EXPECT_EQ(anna(PostApiCircleJoinRequest, "C00000001")->Status, CircleJoinRequestResultStatuses::Joined);
  // The rate is above zero before anna has fought, so her own part shows only as a rise over this
  // answer.
  auto before = anna(PostApiCircleBattleGet);
  EXPECT_GT(*before->ControlRate, 0) << "the neighbours have begun";
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::CircleBattle));
  EXPECT_TRUE(anna(PostApiBattleStart, {.UPartyId = party->Id, .MQuestId = FirstBoss})->IsSuccess);
  EXPECT_GT(*anna(PostApiCircleBattleGet)->ControlRate, *before->ControlRate);

  EXPECT_TRUE(Does(PostApiDebugCompleteCircleBattleFirstHalf));
  // The mark says that something waits, and it has to go out once the reward was taken, or it
  // would lead to an empty list.
  EXPECT_TRUE(anna(PostApiCircleBattleGet)->ReceivedThingExists);
  EXPECT_FALSE(anna(PostApiCircleBattleGetReward)->DestroyRewardReceivedThings.empty());
  EXPECT_FALSE(anna(PostApiCircleBattleGet)->ReceivedThingExists) << "once";

  auto days = std::chrono::days(7);
  EXPECT_TRUE(Does(PostApiDebugChangeDate, opt<Instant>(Instant::FromUnixSeconds(std::time(nullptr)) + days)));
  EXPECT_GT(*anna(PostApiCircleBattleGet)->NumberOfRepulsions, 0);
  EXPECT_FALSE(anna(PostApiCircleBattleRankingGetReward, 1)->ReceivedThings.empty());
  Client ben(*this, "ben");
  // Asking for the battle gives ben a record of it, which is then filled with deeds large enough
  // to push anna's circle down. Her new place would pay another reward, but the ranking was paid
  // to her before.
  ben(PostApiCircleCreate, OpenCircle), ben(PostApiCircleBattleGet);
  auto& late = *server->FindPlayer(ben.userCode);
  late.Edit(late.Only<CircleBattleMember>(),
            [](auto& deeds) { deeds.ControlRate = 1, deeds.SecondHalfKillCount = 99; });
  auto again = anna(PostApiCircleBattleRankingGetReward, 1);
  EXPECT_GT(*again->Rank, 3) << "a place with another reward";
  EXPECT_TRUE(again->ReceivedThings.empty()) << "once, whatever place it is by now";
}

TEST_F(RulesTest, PracticeForTheCircleBattleCountsForNothingElse) {
  constexpr i64 Practice = 8011;
  // Students this strong win the practice for certain, so it is a victory that must leave the
  // other counts alone.
  anna(PostApiDebugGiveEnhanceCharacters), anna(PostApiCircleCreate, OpenCircle);
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::CircleBattle));
  auto points = First<Mining>()->Point;
  EXPECT_TRUE(anna(PostApiBattleStart, {.UPartyId = party->Id, .MQuestId = Practice})->BattleResult->IsWin);
  // The damage is the one thing that is kept; the mining points have to be what they were before.
  EXPECT_GT(Held().Only<CircleBattleMember>()->LastMockBattleDamage, 0);
  EXPECT_EQ(First<Mining>()->Point, points);
}

TEST(Periods, AWeekBeginsOnceAlsoWhereClocksAreChanged) {
  // Clocks change on the last Sundays of March and October, so that the two Sundays below last 23
  // and 25 hours. Counting weeks in steps of 24 hours would slip there.
  SetGameZone("CET-1CEST,M3.5.0,M10.5.0/3");
  for (auto [saturday, sunday] : {std::pair("2026-10-24T12:00:00Z", "2026-10-25T12:00:00Z"),
                                  std::pair("2026-03-28T12:00:00Z", "2026-03-29T12:00:00Z")}) {
    EXPECT_EQ(WeekOf(*FromIso(saturday)), WeekOf(*FromIso(sunday)));
    // The week begins on Monday, and Sunday is the sixth day after it, whether its hours are fewer
    // or more.
    EXPECT_EQ(DaysSince(WeekOf(*FromIso(sunday)), *FromIso(sunday)), 6);
  }
  // The zone belongs to no fixture, so without this call the one set above would stay for the
  // tests that come later.
  SetGameZone("");
}

/// Whoever comes later meets the boss as the others have left it.
TEST_F(RulesTest, ACircleBeatsItsBossesOneAfterTheOther) {
  constexpr i64 Weakest = 8101, Next = 8102;
  Client ben(*this, "ben");
  // The inner call is made first: anna founds the circle, and its code is what ben joins with.
  ben(PostApiCircleJoinRequest, anna(PostApiCircleCreate, OpenCircle)->CircleCode);
  server->Set().circleBattle = "secondHalf";
  // Each member fights with their own party for the circle battle, found among the records of
  // whoever is passed in.
  auto fight = [&](Client& member, i64 quest) {
    auto& held = *server->FindPlayer(member.userCode);
    auto party = held.With<&Party::Type>(static_cast<i64>(PartyTypes::CircleBattle));
    return member(PostApiBattleStart, {.UPartyId = party->Id, .MQuestId = quest});
  };
  // Reads the boss's health at the moment it appears, before anybody has struck. If no boss is
  // found it gives 0, which fails the comparison with what is left instead of passing unseen.
  auto bossIn = [](const one<RealBattleResult>& battle) {
    constexpr i64 InTheMiddle = 102;
    for (auto& event : battle->Events) {
      auto* spawned = event.As<PawnSpawnedEvent>();
      if (spawned && spawned->Pawn->Id->Value == InTheMiddle) return spawned->Pawn->Status->CurrentHp;
    }
    return i64(0);
  };
  // One student alone, so that anna wounds the boss without beating it and something is left for
  // ben.
  auto alone = EditSlotParametersPayload{.CharacterId = First<Character>()->Id, .Position = 1};
  anna(PostApiPartyCharacters, Held().With<&Party::Type>(static_cast<i64>(PartyTypes::CircleBattle))->Id, {{alone}});
  auto whole = bossIn(fight(anna, Weakest));
  auto left = anna(PostApiCircleBattleGet)->SecondHalfCarryOverHp;
  ASSERT_TRUE(left);
  EXPECT_LT(*left, whole);

  ben(PostApiDebugGiveEnhanceCharacters);
  auto last = fight(ben, Weakest);
  // ben meets the boss with exactly what anna has left, not with its whole health.
  EXPECT_EQ(bossIn(last), *left);
  ASSERT_TRUE(last->BattleResult->IsWin);
  EXPECT_EQ(anna(PostApiCircleBattleGet)->NumberOfRepulsions, opt<i32>(1));
  // The boss counts as beaten for the circle. A second fight against it is refused and must not
  // raise the number, while the next boss is open.
  fight(ben, Weakest);
  EXPECT_THAT(ben.faults, SizeIs(1)) << "it is beaten already";
  EXPECT_EQ(anna(PostApiCircleBattleGet)->NumberOfRepulsions, opt<i32>(1));
  EXPECT_EQ(fight(ben, Next)->IsSuccess, true);
  server->Set().circleBattle = "ended";
  fight(ben, Next);
  EXPECT_THAT(ben.faults, SizeIs(1)) << "the battle is over";
}

TEST_F(RulesTest, ACircleBattleWithoutBossesIsNone) {
  auto battle = *server->TheWorld().With<&EventMaster::Type>(static_cast<i64>(EventTypes::CircleBattle));
  // A copy of the circle battle under another id. The bosses belong to the first one, so the copy
  // has none and must not be taken for the battle that goes on.
  battle.Id = 1;
  server->Define(battle);
  anna(PostApiCircleCreate, OpenCircle);
  EXPECT_TRUE(anna(PostApiCircleBattleGet)) << "the other one goes on";
}

TEST_F(RulesTest, ACircleKeepsWhatSomebodyHasDoneWhoIsGone) {
  Client ben(*this, "ben");
  ben(PostApiCircleJoinRequest, anna(PostApiCircleCreate, OpenCircle)->CircleCode);
  server->Set().circleBattle = "firstHalf";
  // Asking for the battle gives ben his record of it, which has to exist before it can be edited.
  ben(PostApiCircleBattleGet);
  auto& his = *server->FindPlayer(ben.userCode);
  his.Edit(his.Only<CircleBattleMember>(), [](auto& own) { own.ControlRate = 1, own.SecondHalfKillCount = 2; });
  anna(PostApiCircleSetSupportCharacters, {.AttackerCharacterId = First<Character>()->Id});
  ben(PostApiAccountDelete);
  // His two victories still count for the circle after his account was deleted.
  EXPECT_EQ(anna(PostApiCircleBattleGet)->NumberOfRepulsions, opt<i32>(2));

  // So nobody is left to thank her, either.
  anna(GetApiCircleCurrentStatus);
  // With ben gone there is nobody to show as a helper, so the medals come as one present and the
  // points are set to nothing.
  EXPECT_EQ(First<CircleSupportCharacterSet>()->HelpPointsToReceive, 0) << "no mark leads to an empty list";
  EXPECT_THAT(Held().AllWith<&Inbox::ThingId>(CircleMedal), SizeIs(1));
}

TEST_F(RulesTest, ThanksAreDueForAllWhoWereThereMeanwhile) {
  constexpr i32 ThanksOfADay = 5;
  server->Set().secondsAhead = 9 * 24 * 3600;  // nobody leaves during a circle battle
  Client ben(*this, "ben"), cleo(*this, "cleo");
  auto circle = anna(PostApiCircleCreate, OpenCircle)->CircleCode;
  // Both are there before the student is lent and the first thanks are received, so that the days
  // are counted from the same moment for both.
  for (auto* other : {&ben, &cleo}) (*other)(PostApiCircleJoinRequest, circle);
  anna(PostApiCircleSetSupportCharacters, {.AttackerCharacterId = First<Character>()->Id});
  anna(PostApiCircleHelpPointsReceive);
  server->Set().secondsAhead += 3 * 24 * 3600;  // she stays away
  EXPECT_EQ(ben(PostApiCircleLeave)->Status, CircleLeaveResultStatuses::Success);
  server->Set().secondsAhead += 24 * 3600;
  // The second one goes by deleting her account and not by leaving, which must settle the thanks
  // in the same way.
  cleo(PostApiAccountDelete);
  anna(GetApiCircleCurrentStatus);
  auto sent = Held().AllWith<&Inbox::ThingId>(CircleMedal);
  ASSERT_THAT(sent, SizeIs(1));
  // For three days two of them were there, and for one more day one: 6 + 1 = 7 thanks of 5 medals
  // make 35, in a single present.
  EXPECT_EQ(sent[0]->Quantity, (3 * 2 + 1 * 1) * ThanksOfADay);
}

TEST_F(RulesTest, NobodyThanksForDaysOnWhichTheyWereNotThereYet) {
  constexpr i32 ThanksOfADay = 5;
  server->Set().secondsAhead = 9 * 24 * 3600;
  Client ben(*this, "ben"), cleo(*this, "cleo");
  auto circle = anna(PostApiCircleCreate, OpenCircle)->CircleCode;
  anna(PostApiCircleSetSupportCharacters, {.AttackerCharacterId = First<Character>()->Id});
  server->Set().secondsAhead += 3 * 24 * 3600;  // she stays away
  // They come at different times. Counting both of them for all six days that anna was away would
  // make 6 * 2 * 5 = 60, far more than what is expected below.
  ben(PostApiCircleJoinRequest, circle);
  server->Set().secondsAhead += 2 * 24 * 3600;
  cleo(PostApiCircleJoinRequest, circle);
  server->Set().secondsAhead += 24 * 3600;
  anna(GetApiCircleCurrentStatus);
  EXPECT_EQ(First<CircleSupportCharacterSet>()->HelpPointsToReceive, (3 * 1 + 1 * 2) * ThanksOfADay);
}

/// And it pays as the panel beside it says, which shows both rewards of its quest.
TEST_F(RulesTest, TheLastBossComesBack) {
  constexpr i64 Last = 8110, LastButOne = 8109;
  anna(PostApiCircleCreate, OpenCircle);
  server->Set().circleBattle = "secondHalf";
  anna(PostApiCircleBattleGet);
  // As if the circle had beaten all ten bosses. The rewards for them are taken next, so that
  // whatever is paid at the end comes from the one fight that follows.
  Held().Edit(First<CircleBattleMember>(), [](CircleBattleMember& own) { own.SecondHalfKillCount = 10; });
  anna(PostApiCircleBattleGetReward);
  EXPECT_FALSE(anna(PostApiCircleBattleGet)->ReceivedThingExists);
  anna(PostApiDebugGiveEnhanceCharacters);
  for (auto& student : Held().All<Character>()) Held().Edit(student, [](Character& c) { c.Level = 240; });
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::CircleBattle))->Id;
  // Only the last boss can be fought again; the one before it stays beaten. The next victory makes
  // the number 11, beyond the count of bosses.
  EXPECT_FALSE(Does(PostApiBattleStart, StartBattlePayload{.UPartyId = party, .MQuestId = LastButOne}));
  EXPECT_TRUE(anna(PostApiBattleStart, {.UPartyId = party, .MQuestId = Last})->BattleResult->IsWin);
  EXPECT_EQ(anna(PostApiCircleBattleGet)->NumberOfRepulsions, opt<i32>(11));

  auto quest = server->TheWorld().Find<QuestMaster>(Last);
  std::set<i64> promised, paid;
  for (auto& package : {quest->FirstClearRewardPackageMasterId, quest->RepeatableMRewardPackageId}) {
    for (auto& reward : server->TheWorld().AllWith<&RewardMaster::RewardPackageMasterId>(*package)) {
      // Puts type and id into one number: type 3 with id 21003 becomes 321003. That keeps types
      // apart for ids below 100,000. The sets compare which things there are, not how many of
      // each.
      promised.insert(static_cast<i64>(reward->ThingType) * 100'000 + reward->ThingId);
    }
  }
  for (auto& thing : anna(PostApiCircleBattleGetReward)->KillRewardReceivedThings) {
    paid.insert(static_cast<i64>(thing->Type) * 100'000 + *thing->Id);
  }
  EXPECT_EQ(paid, promised);
}

/// Whoever comes back late finds everything among the presents, once.
TEST_F(RulesTest, WhatWasEarnedAndNotTakenIsSent) {
  auto sent = [&](i64 message) { return Held().AllWith<&Inbox::InboxMessageMasterId>(message).size(); };
  // The clock alone sends nothing; the call after it is what makes the server look at the days
  // that have passed.
  auto comeAfter = [&](int days) {
    server->Set().secondsAhead += days * 24 * 3600;
    anna(GetApiFriends);
  };
  constexpr i64 PointsOfTheDay = 6;
  anna(PostApiDebugsSetMissionCount, PointsOfTheDay, 40);
  comeAfter(1);
  // With 40 points, two chests could be opened that day. They come on the next day, and one more
  // the day after for the visit in between, which makes three.
  EXPECT_EQ(sent(PresentForTheLate), 2) << "the chests that nobody opened";
  comeAfter(1);
  EXPECT_EQ(sent(PresentForTheLate), 3) << "for having been there";

  anna(PostApiCircleJoinRequest, "C00000001");
  comeAfter(7);
  auto all = sent(PresentAfterCircleBattle);
  EXPECT_GT(all, 0) << "the others have won";
  comeAfter(1);
  // One day later the number is the same, so the rewards of the battle were sent once, and not
  // again on each new day.
  EXPECT_EQ(sent(PresentAfterCircleBattle), all);
}

/// The screens on which these could be taken are closed by then.
TEST_F(RulesTest, WhatEndsIsSentFirst) {
  constexpr i64 DayOfACircle = 22, Ticket = 20001, Relay = 2;
  constexpr i32 FreeStep = 1, PaidStep = 2;
  auto month = server->TheWorld().With<&LoginBonusMaster::Type>(static_cast<i64>(LoginBonusTypes::Month))->Id;
  // Each case has something to earn, the days after which it can no longer be taken, and the
  // present that has to come instead.
  struct End {
    const char* Name;
    std::function<void()> Earn;
    int Days;
    ThingTypes Type;
    i64 Id;
    i32 Quantity;
  };
  for (auto& [name, earn, days, type, id, quantity] : std::vector<End>{
           {"the first two weeks",
            [&] {
              for (i64 mission : {24, 25, 26, 27, 28}) anna(PostApiDebugsSetMissionCount, mission, 100);
            },
            14, ThingTypes::Item, Ticket, 3},
           {"a day in a circle",
            [&] {
              anna(PostApiCircleJoinRequest, "C00000001");
              anna(PostApiDebugsSetMissionCount, DayOfACircle, 3);
            },
            1, ThingTypes::Item, CircleMedal, 5},
           {"a sale",
            [&] {
              anna(PostApiDebugFlashesActivate, list<i64>{Relay});
              anna(PostApiFlashesStepsGive, Relay, FreeStep);
              // Stands for a payment that was made, without which the second step would not be
              // given.
              Held().Add(PendingFlashRelay{.FlashMasterId = Relay, .Step = PaidStep});
              anna(PostApiFlashesStepsGive, Relay, PaidStep);
            },
            2, ThingTypes::FreeGem, 0, 300},
           {"a month",
            [&] {
              anna(PostApiLoginBonusesTryReceive);
              anna(PostApiLoginBonusesReceiveCountUp, month);
              auto bonus = Held().With<&LoginBonus::LoginBonusMasterId>(month);
              // Two days of the month are set as open to be taken, so that they are still due when
              // the month is over.
              Held().Edit(bonus, [](LoginBonus& b) { b.CollectableDays = {1, 2}; });
            },
            31, ThingTypes::Money, 0, 3000},
       }) {
    SCOPED_TRACE(name);
    // Each case has a player of its own, named after it, so that presents from one case are not
    // counted in another. The clock goes on, though.
    anna = Client(*this, name);
    earn();
    EXPECT_THAT(anna.faults, IsEmpty());
    // For the first two weeks this looks after 14 days, again on the same day, and after 15. The
    // present has to be there each time, and only once.
    for (int wait : {days, 0, 1}) {
      server->Set().secondsAhead += wait * 24 * 3600;
      anna(PostApiLoginBonusesTryReceive);
      // Looks for type, id and number together, as other presents may have come meanwhile.
      auto isIt = [&](auto& present) {
        return present.ThingType == opt(type) && *present.ThingId == id && present.Quantity == opt(quantity);
      };
      EXPECT_THAT(Held().Where<Inbox>(isIt), SizeIs(1));
    }
  }
}

TEST_F(RulesTest, AStoryThatWasBegunInTimeIsThePlayersOwn) {
  constexpr i64 Beach = 301, OfTheBeach = 311, FirstScene = 3111, Hill = 201, OfTheHill = 211;
  // Looking into the first scene is what counts as having begun. The story on the hill is not
  // touched, so that it shows what happens to one that was not begun.
  anna(GetApiEpisodeScenesDataSource, FirstScene);
  server->Set().secondsAhead += 20 * 24 * 3600;
  EXPECT_FALSE(Does(PostApiEpisodesReadPost.Second, Hill, OfTheHill)) << "the event is over";
  // Read twice, as when the answer got lost: the second time is accepted as well, though the event
  // is long over.
  for (int time = 0; time < 2; ++time) EXPECT_TRUE(Does(PostApiEpisodesReadPost.Second, Beach, OfTheBeach));
  EXPECT_FALSE(Held().With<&Location::LocationMasterId>(Beach)) << "the next one begins at its first place";
}

TEST_F(RulesTest, NobodyPaysForADayOfAMonthThatIsOver) {
  anna(PostApiLoginBonusesTryReceive);
  auto month = server->TheWorld().With<&LoginBonusMaster::Type>(static_cast<i64>(LoginBonusTypes::Month))->Id;
  EXPECT_TRUE(Does(PostApiLoginBonusesReceiveCountUp, month));
  server->Set().secondsAhead += 31 * 24 * 3600;
  // Counts free and paid gems together before the refused call, so that a price taken from either
  // would show.
  auto gems = GemsOf(Held(), GemTypes::All);
  EXPECT_FALSE(Does(PostApiLoginBonusesReceiveCountUp, month));
  EXPECT_EQ(GemsOf(Held(), GemTypes::All), gems);
}

TEST_F(RulesTest, ADaysBonusComesOnce) {
  auto bonus = [&] { return !anna(PostApiLoginBonusesTryReceive).empty(); };
  EXPECT_TRUE(bonus());
  server->Set().secondsAhead += 24 * 3600;
  EXPECT_TRUE(bonus());
  // Back on the first day, which differs from the last day paid but is not later. A check for
  // another day alone would pay again here.
  server->Set().secondsAhead = 0;
  EXPECT_FALSE(bonus()) << "the clock has only gone back";
}

TEST_F(RulesTest, DevelopersSteerTheWorld) {
  auto& world = server->TheWorld();
  // Without an id it opens all functions, which is why the two numbers have to be the same.
  EXPECT_TRUE(Does(PostApiDebugUnlockFunctionOpen, opt<i64>()));
  EXPECT_EQ(Held().All<UnlockFunction>().size(), world.All<UnlockFunctionMaster>().size());
  EXPECT_TRUE(Does(PostApiDebugModifyLocation, opt<i64>(MainQuestMap), opt<i32>(5)));
  auto map = Held().With<&Location::LocationMasterId>(MainQuestMap);
  EXPECT_EQ(map->ClearedSequence, 5);
  // The number is raised first, as a reset from zero would show nothing.
  Held().Edit(map, [](Location& l) { l.DailyTryCount = 3; });
  EXPECT_TRUE(Does(PostApiDebugResetDailyTryCount));
  EXPECT_EQ(map->DailyTryCount, 0);

  auto offer = world.All<FlashMaster>().back()->Id;
  EXPECT_TRUE(Does(PostApiDebugFlashesActivate, list<i64>{offer}));
  EXPECT_TRUE(Held().With<&Flash::FlashMasterId>(offer));
  auto job = world.All<VolunteerMaster>().back()->Id;
  EXPECT_TRUE(Does(PostApiDebugSetVolunteers, list<i64>{job}));
  // Stops the test if there is no job, because the next line needs one to look at.
  ASSERT_THAT(Held().All<Volunteer>(), SizeIs(1));
  EXPECT_EQ(First<Volunteer>()->VolunteerMasterId, job);
  EXPECT_TRUE(Does(PostApiDebugCharactersMaxAffection));
  // The limit is worked out for each student, as it need not be the same for all.
  for (auto& student : Held().All<Character>()) EXPECT_EQ(student->AffectionLevel, AffectionLimit(world, *student));

  Held().Edit(Held().Only<Maze>(), [](Maze& maze) { maze.MaxClearedLevelMasterId = 1; });
  EXPECT_TRUE(Does(PostApiDebugMazeReset, 1));
  EXPECT_FALSE(Held().Only<Maze>()->MaxClearedLevelMasterId);
  Held().Edit(First<User>(), [](User& user) { user.PlayerRank = 10; });
  anna(PostApiCircleJoinRequest, "C00000001");
  EXPECT_TRUE(Does(PostApiDebugCircleAddPoint, opt<i32>(70)));
  EXPECT_EQ(Held().Only<CircleMember>()->ContributionPoint, 70);

  EXPECT_TRUE(Does(PostApiDebugReset));
  // After the reset a new login is needed, and the affection that was raised above is back at 1.
  anna = Client(*this, "anna");
  EXPECT_EQ(First<Character>()->AffectionLevel, 1);
}

TEST_F(RulesTest, TheCoursesLeadOnWhenAllHaveComeAsFar) {
  auto& world = server->TheWorld();
  EXPECT_TRUE(Does(PostApiDebugGiveEnhanceCharacters));
  auto limit = world.Find<SimulationStageMaster>(First<Simulation>()->CurrentStage)->MaxCurrentSequence;
  one<SimulationMaster> last;
  // Brings every course that has an attribute to the limit of the stage and keeps the last of
  // them, which is then put one step back. So a single victory is missing, and only that one may
  // open the next stage.
  for (auto& course : world.All<SimulationMaster>()) {
    if (!course->Attribute) continue;
    EXPECT_TRUE(Does(PostApiDebugModifyLocation, opt<i64>(i64(course->LocationMasterId)), opt<i32>(limit)));
    last = course;
  }
  EXPECT_TRUE(Does(PostApiDebugModifyLocation, opt<i64>(i64(last->LocationMasterId)), opt<i32>(limit - 1)));
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::SimulationCute));
  auto places = Held().AllWith<&PartyCharacter::PartyId>(party->Id);
  // Fills the party's places with students of the course's own attribute. Once the places are
  // full, whoever else would suit is left out.
  for (std::size_t free = 0; auto& student : Held().All<Character>()) {
    if (world.Find<CharacterMaster>(student->CharacterMasterId)->Attribute != *last->Attribute) continue;
    if (free < places.size()) Held().Edit(places[free++], [&](PartyCharacter& p) { p.CharacterId = student->Id; });
  }
  auto nodes = world.AllWith<&LocationNodeMaster::LocationMasterId>(last->LocationMasterId);
  // The place whose number is the limit is the one still missing, as the progress stands one
  // before it.
  auto next = *std::ranges::find(nodes, limit, [](auto& node) { return node->Sequence; });
  // Tries once a day for at most a week and stops as soon as the stage has changed. On days when
  // the course is closed the battle is refused, which does no harm.
  for (int day = 0; day < 7 && First<Simulation>()->CurrentStage == 1; ++day) {  // each course has its weekdays
    anna(PostApiBattleStart, {.UPartyId = party->Id, .MQuestId = i64(*next->QuestMasterId)});
    server->Set().secondsAhead += 24 * 3600;
  }
  EXPECT_EQ(First<Simulation>()->CurrentStage, 2);
}

TEST_F(RulesTest, ADrawBringsWhatATestAsksFor) {
  auto best = [&](const char* wish) {
    server->Set().draw = wish;
    auto things = anna(PostApiGachasRoll, TenDraws)->ReceivedThings;
    EXPECT_THAT(things, SizeIs(10));
    // An empty draw has failed the check above already; this keeps it from looking for the front
    // of nothing.
    return things.empty() ? one<ReceivedThing>() : things.front();
  };
  auto isSsr = [&](i64 style) {
    return server->TheWorld().Find<CharacterMaster>(style)->DefaultRarity == CharacterRarities::Ssr;
  };
  auto pickup = best("pickup");
  EXPECT_EQ(pickup->Type, ThingTypes::Character) << "she is new";
  EXPECT_TRUE(isSsr(*pickup->Id));
  auto known = best("known");
  // For somebody the player has, type and id name the cards, and the two original fields tell whom
  // they stand for.
  EXPECT_EQ(known->OriginalType, opt<ThingTypes>(ThingTypes::Character)) << "she comes as cards";
  EXPECT_TRUE(isSsr(*known->OriginalId));
  auto ordinary = best("ordinary");
  // This one may be new or known, so the original id is used if there is one and the plain id
  // otherwise.
  EXPECT_FALSE(isSsr(ordinary->OriginalId ? *ordinary->OriginalId : *ordinary->Id));
}

TEST_F(RulesTest, EveryRoomOfTheMazeHasAWayOn) {
  using enum MazePhases;
  // Strong students get through the fights, so that the walks reach the later rooms.
  Does(PostApiDebugGiveEnhanceCharacters);
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::Maze));
  std::set<MazePhases> seen;
  for (int run = 0; run < 12; ++run) {
    auto state = anna(PostApiMazeStart, 1, {.PartyId = party->Id, .LevelNumber = 1});
    auto surprise = state->PhaseData.As<RouteSelectionPhaseData>()->Options.back()->Type;
    EXPECT_THAT(surprise, testing::AnyOf(MazeRouteTypes::EliteBattle, MazeRouteTypes::Help))
        << "nobody has ore or wounds yet";
    // The bound of 60 keeps rooms that lead round in a circle from running forever; such a walk
    // then fails the check for its end.
    for (int step = 0; step < 60 && state->Phase != NoActiveMaze; ++step) {
      seen.insert(state->Phase);
      // Only these rooms ask for a choice. Where a way is chosen, even runs take the first and odd
      // runs the second, so that different rooms are seen; elsewhere the first option is taken.
      bool isChoice = state->Phase == RouteSelection || state->Phase == RelicSelection ||
                      state->Phase == EncounterDecision || state->Phase == HelpOption || state->Phase == HelpDecision;
      IMazeCommand next = GoNextCommand{};
      if (isChoice) next = SelectOptionCommand{state->Phase == RouteSelection ? 1 + run % 2 : 1};
      if (state->Phase == PartyFormation) next = SetPartyFormationCommand{.Position1Id = 1, .Position2Id = 2};
      if (state->Phase == TuneUp) next = SelectUpgradesCommand{};
      // On the last step there is one way only.
      auto answer = anna(PostApiMazeCommand, 1, {next});
      // A refused second way is followed by the first. If that is refused too, there is no way on,
      // and the test stops with the number of the room.
      if (!anna.faults.empty()) answer = anna(PostApiMazeCommand, 1, {SelectOptionCommand{1}});
      ASSERT_THAT(anna.faults, IsEmpty()) << "in phase " << static_cast<int>(state->Phase);
      state = answer;
    }
    ASSERT_EQ(state->Phase, NoActiveMaze);
  }
  // Finding a way on proves little unless the rooms were entered, so the twelve runs have to have
  // come through all of these.
  EXPECT_THAT(seen, testing::IsSupersetOf({Battle, RelicSelection, Shop, EncounterDecision, EncounterOutcome,
                                           HelpOption, HelpDecision, PartyFormation, SearchResults, TuneUp}));
}

TEST_F(RulesTest, CirclesLiveByThemselves) {
  Client ben(*this, "ben");
  anna(PostApiCircleJoinRequest, "C00000001");
  auto before = anna(GetApiCircleMyCircle);
  ben(PostApiCircleCreate, OpenCircle);
  ben(GetApiCircleCurrentStatus);
  EXPECT_THAT(ben(GetApiCircleMembers), SizeIs(1));
  // An hour is enough for the neighbours to act, without any call by a player during that time.
  server->Set().secondsAhead += 3600;
  EXPECT_EQ(anna(GetApiCircleCurrentStatus)->Status, CircleCurrentStatuses::Joined);
  EXPECT_GT(anna(GetApiCircleMyCircle)->RankPoint, before->RankPoint) << "the neighbours have brought something";
  // The circle that ben founded had one member before, so the second is a neighbour and not anna,
  // who is in another circle.
  EXPECT_THAT(ben(GetApiCircleMembers), SizeIs(2)) << "a neighbour has found the way";
}

TEST_F(RulesTest, NobodyStandsWhereTheStoryHasNotComeYet) {
  constexpr auto Ahead = "N00000001";
  // Puts the friend in by hand, without a request and an answer. The list then has one entry,
  // which standsAt reads.
  Held().Remember().Friends = {Ahead};
  auto standsAt = [&] { return anna(GetApiMainQuestFriendLocations, opt<i64>(MainQuestMap)).front()->ClearedSequence; };
  auto places = server->TheWorld().AllWith<&LocationNodeMaster::LocationMasterId>(MainQuestMap);
  auto firstLater = std::ranges::find_if(places, [](auto& place) { return bool(place->UnlockDate); });
  // The friend waits just before the first place that has a date: if that is number 12, at 11.
  EXPECT_EQ(standsAt(), (*firstLater)->Sequence - 1);
  server->Set().secondsAhead = 3 * 24 * 3600;
  // Three days later all places are open. They are numbered from 1 without gaps, so the last
  // number is also how many there are.
  EXPECT_EQ(standsAt(), std::ssize(places));
}

TEST_F(RulesTest, WhatWasWonBeforeItHadADayCanBePlayedAgain) {
  auto later = server->TheWorld().Where<LocationNodeMaster>(
      [](auto& place) { return place.LocationMasterId == MainQuestMap && place.UnlockDate && place.QuestMasterId; });
  // The progress is set onto the first place that has a date, as if it had been won before the
  // date was given to it.
  Held().Edit(Held().For<&Location::LocationMasterId>(MainQuestMap),
              [&](Location& progress) { progress.ClearedSequence = later[0]->Sequence; });
  auto party = Held().With<&Party::Type>(static_cast<i64>(PartyTypes::MainQuest))->Id;
  // Asks only whether the battle may begin. Whether it is won does not matter here.
  auto isOpen = [&](auto& place) {
    return Does(PostApiBattleStart, StartBattlePayload{.UPartyId = party, .MQuestId = i64(*place->QuestMasterId)});
  };
  EXPECT_TRUE(isOpen(later[0]));
  // The next one with a date was not won, so for it the day still counts.
  EXPECT_FALSE(isOpen(later[1]));
}
