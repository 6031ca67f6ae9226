#include "game_ui/services/jump_helper.h"

#include <algorithm>

#include "api/records/event.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/mission/mission.h"
#include "game_ui/services/destinations.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/event_service.h"

namespace {

struct Jump {
  opt<i64> Value;
  opt<JumpTypes> From;
  i32 ReturnQuantity;
};

struct Destination {
  JumpTypes Type;
  const char *View, *Name;
  ArgsPtr (*ArgsOf)(const Jump& jump) = nullptr;
  bool IsWindow = false;
};

template <class T>
ArgsPtr Make(auto... with) {
  return std::make_shared<T>(with...);
}
ArgsPtr Origin(const Jump& jump) { return Make<OriginArgs>(jump.From, jump.ReturnQuantity); }

constexpr Destination Features[] = {
    {JumpTypes::Shop, "GameUi/Shop", "ショップ"},
    {JumpTypes::Gacha, "GameUi/Gacha", "ガチャ", [](auto& jump) { return Make<GachaArgs>(jump.Value); }},
    {JumpTypes::MainQuest, "GameUi/MainQuest", "メインクエスト"},
    {JumpTypes::StyleList, "GameUi/CharacterList", "スタイル一覧"},
    {JumpTypes::QuestTop, "GameUi/QuestTop", "クエスト"},
    {JumpTypes::Maze, "GameUi/Maze", "メイズ探索"},
    {JumpTypes::SchoolTactic, "GameUi/SchoolTacticalExercise", "戦術演習"},
    {JumpTypes::ItemList, "GameUi/ItemList", "アイテム"},
    {JumpTypes::GemShop, "GameUi/Shop", "ショップ", [](auto&) { return Make<ShopArgs>(ShopCategoryTypes::Gem); }},
    {JumpTypes::LimitedTimeShop, "GameUi/Shop", "ショップ",
     [](auto& jump) { return Make<ShopArgs>(ShopCategoryTypes::LimitedTime, jump.Value); }},
    {JumpTypes::Exchange, "GameUi/Exchange", "交換所",
     [](auto& jump) { return Make<ExchangeArgs>(false, jump.Value); }},
    {JumpTypes::Mission, "GameUi/Mission", "ミッション"},
    {JumpTypes::Volunteer, "GameUi/VolunteerWindow", "ボランティア", nullptr, true},
    {JumpTypes::Mining, "GameUi/IdleActivityWindow", "放置探索", nullptr, true},
    {JumpTypes::LoginBonus, "GameUi/LoginBonusListWindow", "ログインボーナス", nullptr, true},
    {JumpTypes::SchoolLevel, "GameUi/SchoolLevel", "スクールレベル"},
    {JumpTypes::CharacterPortal, "GameUi/CharacterPortal", "キャラクターポータル"},
    {JumpTypes::Encyclopedia, "GameUi/Encyclopedia", "図鑑"},
    {JumpTypes::Spot, "GameUi/Spot", "スポット"},
    {JumpTypes::Ranking, "GameUi/Ranking", "ランキング"},
    {JumpTypes::Title, "GameUi/SelectionTrophyWindow", "称号", nullptr, true},
    {JumpTypes::Affection, "GameUi/CharacterList", "親愛度", [](auto&) { return Make<CharacterListArgs>(true); }},
    {JumpTypes::Circle, "GameUi/Circle", "サークル"},
    {JumpTypes::CircleMission, "GameUi/CircleMission", "サークルミッション"},
    {JumpTypes::CircleExchange, "GameUi/Exchange", "交換所",
     [](auto&) -> ArgsPtr { return ExchangeFor(ExchangeTypes::Circle); }},
    {JumpTypes::CircleBattle, "GameUi/CircleBattleTop", "サークル対抗制圧戦"},
    {JumpTypes::EventMission, "GameUi/EventMission", "イベントミッション",
     [](auto& jump) { return Make<EventMissionArgs>(*jump.Value); }},
    {JumpTypes::EventExchange, "GameUi/Exchange", "交換所",
     [](auto&) -> ArgsPtr { return ExchangeFor(ExchangeTypes::Event); }},
    {JumpTypes::GradualMission, "GameUi/SevenDaysMission", "7日間ミッション",
     [](auto& jump) { return Make<SevenDaysMissionArgs>(*jump.Value); }},
    {JumpTypes::LevelLink, "GameUi/LevelLink", "レベルリンク", Origin},
    {JumpTypes::CharacterTop, "GameUi/CharacterTopWindow", "スタイル",
     [](auto& jump) { return Make<CharacterTopArgs>(jump.From, jump.ReturnQuantity); }, true},
    {JumpTypes::Subscription, "GameUi/Shop", "ショップ",
     [](auto&) { return Make<ShopArgs>(ShopCategoryTypes::Subscription); }},
};

}  // namespace

Task<bool> JumpHelper::MoveTo(opt<JumpTypes> type, opt<i64> value, opt<JumpTypes> jumpFrom, i32 returnQuantity) {
  if (type == jumpFrom) co_return false;

  auto found = std::ranges::find(Features, *type, &Destination::Type);
  if (found != std::end(Features)) {
    auto args = found->ArgsOf ? found->ArgsOf({value, jumpFrom, returnQuantity}) : nullptr;
    co_await (found->IsWindow ? destinations.Open(found->View, found->Name, args)
                              : destinations.MoveTo(found->View, found->Name, args));
    co_return true;
  }
  switch (*type) {
    case JumpTypes::SmartDevice: co_await OpenPhone({.JumpFrom = jumpFrom}); break;
    case JumpTypes::Story: co_return co_await MoveToStory(*value);
    case JumpTypes::Simulation: co_await MoveToSimulation(); break;
    case JumpTypes::ShopTop: co_await MoveToFromShopTop(co_await ChooseShopPage()); break;
    case JumpTypes::Event: co_await MoveToEvent(*value); break;
    case JumpTypes::EventTop: co_await MoveToEventTop(*value); break;
    case JumpTypes::Recollection: toast.ThrowWarning(AlphaVersion::Master("回想")); break;
    default: toast.ThrowWarning(AlphaVersion::Master((type ? name_of(*type) : "") + "へのジャンプ機能"));
  }
  co_return true;
}

Task<bool> JumpHelper::MoveToStory(i64 sceneMasterId) {
  if (db.ScenesMaster.Contains(sceneMasterId)) {
    co_await episodes.MoveToScene(sceneMasterId);
    co_return true;
  }
  co_await destinations.MoveTo("GameUi/Episode", "エピソード");
  co_return false;
}

Task<> JumpHelper::OpenPhone(SmartDeviceArgs args) {
  if (!destinations.Has(SmartDeviceArgs::Window)) co_return co_await destinations.Open(args.Window, "スマートフォン");
  co_await OpenDevice(navigator, std::make_shared<SmartDeviceArgs>(args));
}

/// The choice between the kinds of simulations opens later than the simulations.
Task<> JumpHelper::MoveToSimulation() {
  auto choice = db.UnlockFunctionsMaster.First(
      [](auto& function) { return function.UnlockFunctionType == UnlockFunctionTypes::AttributeBattleSimulator; });
  bool isOpen = choice && !db.UnlockFunctions.Naming(choice).empty();
  return destinations.MoveTo(isOpen ? "GameUi/Simulate" : "GameUi/SimulateStageSelection", "バトルシミュレート");
}

Task<> JumpHelper::MoveToEvent(i64 eventMasterId) {
  auto event = db.EventsMaster[eventMasterId];
  if (!event) co_return TellOfOtherEvents();
  if (!events.CanAceessEvent(eventMasterId).CanAccess) co_return co_await MoveToEventTop(*event->EventGroupMasterId);
  if (event->Type == EventTypes::EventQuest) {
    co_await destinations.MoveTo(MainQuestArgs::Page, "イベントクエスト", Make<MainQuestArgs>(eventMasterId));
  } else if (event->Type == EventTypes::Challenge) {
    co_await destinations.MoveTo(ChallengeStageArgs::Page, "チャレンジ", Make<ChallengeStageArgs>(eventMasterId));
  } else {
    TellOfOtherEvents();
  }
}

Task<> JumpHelper::MoveToEventTop(i64 eventGroupMasterId) {
  if (events.IsChallengeEvent(eventGroupMasterId)) {
    co_await destinations.MoveTo(ChallengeEventArgs::Page, "イベント", Make<ChallengeEventArgs>(eventGroupMasterId));
  } else if (events.IsNewStoryEvent(eventGroupMasterId)) {
    co_await destinations.MoveTo(NewStoryEventArgs::Page, "イベント", Make<NewStoryEventArgs>(eventGroupMasterId));
  } else {
    TellOfOtherEvents();
  }
}

void JumpHelper::TellOfOtherEvents() { toast.ThrowWarning(AlphaVersion::Master("このイベント")); }

Task<ShopPageTypes> JumpHelper::ChooseShopPage() {
  constexpr auto View = "GameUi/ShopTopWindow";
  if (destinations.Has(View)) co_return co_await navigator.OpenWindow<ShopPageTypes>(View);
  co_await destinations.Open(View, "ショップ");
  co_return ShopPageTypes::None;
}

Task<> JumpHelper::OpenShopTopNavigation(ShopPageTypes atPresent, Property<ShopPageTypes>* own) {
  auto page = co_await ChooseShopPage();
  if (page == ShopPageTypes::None) co_return;
  if (own) own->SetAndNotify(page);
  else if (page != atPresent) co_await MoveToFromShopTop(page);
}

Task<> JumpHelper::MoveToFromShopTop(ShopPageTypes page) {
  switch (page) {
    case ShopPageTypes::Limited: co_await MoveTo(JumpTypes::LimitedTimeShop, {}, {}, 0); break;
    case ShopPageTypes::Gem: co_await MoveTo(JumpTypes::GemShop, {}, {}, 0); break;
    case ShopPageTypes::Exchange: co_await MoveTo(JumpTypes::Exchange, {}, {}, 0); break;
    default: break;
  }
}
