#include "api/endpoints/debug.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/costume/costume.h"
#include "game_ui/currency/currency.h"
#include "game_ui/help/help.h"
#include "game_ui/help/legal_info.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/maintenance/maintenance.h"
#include "game_ui/mission/mission.h"
#include "game_ui/profile_name/profile_name.h"
#include "game_ui/reward/reward.h"
#include "game_ui/samples/samples.h"
#include "game_ui/students/character_top.h"
#include "standin/rows.h"
#include "tests/walk/walk.h"

/// The windows that all screens share, with what the server's world gives them.
TEST_F(Walk, SharedWindowsOpenOverTheRealWorld) {
  GoHome();
  auto& services = game->Services();
  auto& navigator = Navigator();
  auto& db = services.Get<IMemoryDB>();
  auto look = [&](const std::string& name, Task<> opened) {
    engine.Pass(1.5);
    Picture("window_" + name);
    Hand::Back();
    engine.Pass(1);
    EXPECT_TRUE(opened.IsDone()) << name;
  };
  auto ended = [](this auto, auto task) -> Task<> { (void)co_await std::move(task); };

  RewardModalWindowArgs rewards;
  for (const auto& reward : db.RewardsMaster) {
    if (rewards.RewardMasters.size() < 14) rewards.RewardMasters.push_back(reward);
  }
  look("reward", OpenRewardModalWindow(navigator, rewards));

  std::vector<IconArgs> icons;
  for (const auto& reward : rewards.RewardMasters)
    icons.push_back(services.Get<IIconArgsFromThing>().From(*reward).Args);
  look("present", OpenPresentDetailWindow(navigator, {icons}));
  look("titled_rewards",
       OpenTitledRewardWindow(navigator,
                              {.Title = "ステージ報酬",
                               .Message = "ステージをクリアすると獲得できます",
                               .Rewards = {{.Title = "ステージ1", .RewardItems = icons},
                                           {.Title = "ステージ2", .MarkedText = "NEXT", .RewardItems = icons}}}));
  for (const auto& item : db.ItemsMaster) {
    if (!item->ItemAcquisitionLocationGroupMasterId) continue;
    look("item", OpenItemDetailWindow(navigator, {.ThingType = ThingTypes::Item, .ThingId = item->Id}));
    break;
  }
  look("trophy", OpenItemDetailWindow(navigator, {.Type = ItemDetailTypes::Trophy, .ThingId = 1}));
  look("soundtrack", OpenItemDetailWindow(navigator, {.Type = ItemDetailTypes::SoundTrack,
                                                      .ThingId = db.HomeSoundtracksMaster.First()->Id}));
  look("gems", OpenGemDetailWindow(navigator));
  look("gem_expiry", OpenPaidGemExpirationDateWindow(navigator));
  look("costume",
       ended(OpenCostumeWindow(navigator, {db.Characters.First()->CharacterMasterId->CharacterBaseMasterId})));
  look("price",
       ended(OpenCurrencyConsumptionWindow(navigator, {.HeadText = "ジェムを消費しますか？",
                                                       .OkButtonText = "使用する",
                                                       .Items = {{CurrencyTypes::Gem, 300, {}, GemTypes::Free},
                                                                 {CurrencyTypes::Gem, 300, {}, GemTypes::Paid}}})));
  look("core", ended(OpenCoreExchangeWindow(navigator, {.Title = "挑戦できる回数を増やしますか？",
                                                        .ChangeValueTitle = "残り回数",
                                                        .BeforeValue = 0,
                                                        .AfterValue = 3,
                                                        .RequiredCoreCount = 300})));
  look("sample", OpenSampleModal(navigator));
  look("sample_effect", OpenSampleLevelUpModal(navigator));
  look("help", OpenHelpWindow(navigator, GameGuideTypes::AttributeCompatibility));
  look("help", OpenHelpWindow(navigator, GameGuideTypes::Shop));
  look("legal", Open(navigator, LegalInfoWindowArgs{}));
  look("commerce", OpenCommerceAndPaymentLawInfoWindow(navigator));
  MoveToMaintenance(navigator).Forget();
  Await("xButton");
  engine.Pass(1);
  EXPECT_EQ(Hand::Press("xButton"), "");  // a tap would open the browser
  Picture("maintenance");
  EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_F(Walk, ThePlayerChoosesAName) {
  GoHome();
  auto named = OpenPlayerNameInputWindow(Navigator());
  Await("input");
  engine.Pass(1);
  Hand::Find("input").Set("text", "");
  EXPECT_EQ(Hand::Type("input", "ゆい"), "");
  Picture("window_name");
  Tap("OkButton");
  engine.Pass(2);
  EXPECT_TRUE(named.IsDone());
  EXPECT_EQ(server->NewestPlayer()->Only<User>()->Name.Raw(), "ゆい");
  EXPECT_THAT(errors, testing::IsEmpty());
}

/// Whoever comes anew finds a list where it should open, and whoever returns finds it as they left it.
TEST_F(Walk, AListRemembersItsPlaceOnlyForTheWayBack) {
  GoHome();
  auto reward = Get<IMemoryDB>().RewardsMaster.First([](auto& row) { return row.ThingType == ThingTypes::Item; });
  TitledRewardWindowArgs args{.Title = "ステージ報酬"};
  for (int i = 0; i < 20; ++i) {
    args.Rewards.push_back({.Title = "ステージ", .RewardItems = {Get<IIconArgsFromThing>().From(*reward).Args}});
  }
  args.Rewards[12].MarkedText = "NEXT";
  auto list = [] { return Hand::Find("TitledRewardWindow/scrollView"); };
  auto place = [&] { return std::lround(list().Get("contentY").AsNumber()); };
  auto open = [&] {
    OpenTitledRewardWindow(Navigator(), args).Forget();
    engine.Pass(1);
    return place();
  };
  auto next = open();
  EXPECT_GT(next, 500);
  list().Set("contentY", 300);
  Tap("TitledRewardWindow/icon");
  Await("ItemDetailWindow");
  engine.Pass(1);
  Hand::Back();
  engine.Pass(1);
  EXPECT_EQ(place(), 300);
  Hand::Back();
  engine.Pass(1);
  EXPECT_EQ(open(), next);

  Hand::Back();
  engine.Pass(1);
  std::swap(args.Rewards[12].MarkedText, args.Rewards.back().MarkedText);
  open();
  EXPECT_TRUE(list().Get("atEnd").AsBool()) << "the last row is seen whole";
}

TEST_F(Walk, APageRemembersItsPlaceOnlyForTheWayBack) {
  GoHome();
  Ask(PostApiDebugGiveCharacters);
  for (int i = 0; i < 20; ++i) CloseWhatIsTold();
  auto list = [] { return Hand::Find("CharacterList/scrollView"); };
  auto place = [&] { return std::lround(list().Get("contentY").AsNumber()); };
  auto open = [&] {
    MoveTo(Navigator(), CharacterListArgs{}).Forget();
    Await("CharacterList");
    engine.Pass(2);
    return place();
  };
  auto top = open();
  list().Set("contentY", 150);
  MoveTo(Navigator(), MissionArgs{}).Forget();
  Await("Mission/scrollView");
  engine.Pass(1);
  Hand::Back();
  engine.Pass(2);
  EXPECT_EQ(place(), 150);
  Hand::Back();
  engine.Pass(2);
  EXPECT_EQ(open(), top);
}
