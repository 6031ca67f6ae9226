/*
 * Takes the player to the feature that a jump type names. MoveTo first looks the type up in the
 * Features table, which covers the plain pages and windows, and falls back to a switch for those
 * that need a decision, such as stories, events and the shop's top. The helpers below make these
 * decisions from the database and the event service, then go through the destinations, the
 * navigator or the episode service. Types that neither the table nor the switch leads anywhere end
 * in a warning toast.
 */
#include "game_ui/services/jump_helper.h"

#include <algorithm>

#include "api/records/event.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/event/event.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/mission/mission.h"
#include "game_ui/services/destinations.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/event_service.h"
#include "game_ui/seven_days/seven_days.h"
#include "game_ui/shop/shop.h"
#include "game_ui/students/character_top.h"

namespace {

// What a jump hands to the functions in the table, so that each can pick the parts its page needs.
struct Jump {
  opt<i64> Value;
  opt<JumpTypes> From;
  i32 ReturnQuantity;
};

// Without ArgsOf the view is opened with no arguments. IsWindow decides between opening on top of
// the present page and moving to another one.
struct Destination {
  JumpTypes Type;
  const char* View;
  ArgsPtr (*ArgsOf)(const Jump& jump) = nullptr;
  bool IsWindow = false;
};

template <class T>
ArgsPtr Make(auto... with) {
  return std::make_shared<T>(with...);
}

// The functions capture nothing, which is what lets them be stored as plain pointers; whatever
// they need has to come in through Jump. Those that read `*jump.Value` count on the caller to pass
// one. Types may share a view and differ only in arguments, as GemShop, LimitedTimeShop and
// Subscription do with the shop.
constexpr Destination Features[] = {
    {JumpTypes::Shop, "GameUi/Shop"},
    {JumpTypes::Gacha, "GameUi/Gacha", [](auto& jump) { return Make<GachaArgs>(jump.Value); }},
    {JumpTypes::MainQuest, "GameUi/MainQuest"},
    {JumpTypes::StyleList, "GameUi/CharacterList"},
    {JumpTypes::QuestTop, "GameUi/QuestTop"},
    {JumpTypes::Maze, "GameUi/Maze"},
    {JumpTypes::SchoolTactic, "GameUi/SchoolTacticalExercise"},
    {JumpTypes::ItemList, "GameUi/ItemList"},
    {JumpTypes::GemShop, "GameUi/Shop", [](auto&) { return Make<ShopArgs>(ShopCategoryTypes::Gem); }},
    {JumpTypes::LimitedTimeShop, "GameUi/Shop",
     [](auto& jump) { return Make<ShopArgs>(ShopCategoryTypes::LimitedTime, jump.Value); }},
    {JumpTypes::Exchange, "GameUi/Exchange", [](auto& jump) { return Make<ExchangeArgs>(false, jump.Value); }},
    {JumpTypes::Mission, "GameUi/Mission"},
    {JumpTypes::Volunteer, "GameUi/VolunteerWindow", nullptr, true},
    {JumpTypes::Mining, "GameUi/IdleActivityWindow", nullptr, true},
    {JumpTypes::LoginBonus, "GameUi/LoginBonusListWindow", nullptr, true},
    {JumpTypes::SchoolLevel, "GameUi/SchoolLevel"},
    {JumpTypes::CharacterPortal, "GameUi/CharacterPortal"},
    {JumpTypes::Encyclopedia, "GameUi/Encyclopedia"},
    {JumpTypes::Spot, "GameUi/Spot"},
    {JumpTypes::Ranking, "GameUi/Ranking"},
    {JumpTypes::Title, "GameUi/SelectionTrophyWindow", nullptr, true},
    {JumpTypes::Affection, "GameUi/CharacterList", [](auto&) { return Make<CharacterListArgs>(true); }},
    {JumpTypes::Circle, "GameUi/Circle"},
    {JumpTypes::CircleMission, "GameUi/CircleMission"},
    {JumpTypes::CircleExchange, "GameUi/Exchange", [](auto&) -> ArgsPtr { return ExchangeFor(ExchangeTypes::Circle); }},
    {JumpTypes::CircleBattle, "GameUi/CircleBattleTop"},
    {JumpTypes::EventMission, "GameUi/EventMission", [](auto& jump) { return Make<EventMissionArgs>(*jump.Value); }},
    {JumpTypes::EventExchange, "GameUi/Exchange", [](auto&) -> ArgsPtr { return ExchangeFor(ExchangeTypes::Event); }},
    {JumpTypes::GradualMission, "GameUi/SevenDaysMission",
     [](auto& jump) { return Make<SevenDaysMissionArgs>(*jump.Value); }},
    {JumpTypes::LevelLink, "GameUi/LevelLink",
     [](auto& jump) { return Make<LevelLinkArgs>(jump.From, jump.ReturnQuantity); }},
    {JumpTypes::CharacterTop, "GameUi/CharacterTopWindow",
     [](auto& jump) { return Make<CharacterTopArgs>(jump.From, jump.ReturnQuantity); }, true},
    {JumpTypes::Subscription, "GameUi/Shop", [](auto&) { return Make<ShopArgs>(ShopCategoryTypes::Subscription); }},
};

}  // namespace

Task<bool> JumpHelper::MoveTo(opt<JumpTypes> type, opt<i64> value, opt<JumpTypes> jumpFrom, i32 returnQuantity) {
  // A jump to the feature the player has come from does nothing. Two empty types are equal as well
  // and end here too.
  if (type == jumpFrom) co_return false;

  auto found = std::ranges::find(Features, *type, &Destination::Type);
  if (found != std::end(Features)) {
    // A null pointer stands for "no arguments" in both kinds of destinations.
    auto args = found->ArgsOf ? found->ArgsOf({value, jumpFrom, returnQuantity}) : nullptr;
    co_await (found->IsWindow ? destinations.Open(found->View, args) : destinations.MoveTo(found->View, args));
    co_return true;
  }
  switch (*type) {
    case JumpTypes::SmartDevice: co_await OpenPhone({.JumpFrom = jumpFrom}); break;
    // The only case that passes on an answer of its own: false when the scene is unknown and the
    // episode page was opened instead.
    case JumpTypes::Story: co_return co_await MoveToStory(*value);
    case JumpTypes::Simulation: co_await MoveToSimulation(); break;
    // This comes back into MoveTo by way of MoveToFromShopTop, but only with types that the table
    // holds, so it cannot go round in circles.
    case JumpTypes::ShopTop: co_await MoveToFromShopTop(co_await ChooseShopPage()); break;
    case JumpTypes::Event: co_await MoveToEvent(*value); break;
    case JumpTypes::EventTop: co_await MoveToEventTop(*value); break;
    case JumpTypes::Recollection: toast.ThrowWarning(AlphaVersion::Master("回想")); break;
    default: toast.ThrowWarning(AlphaVersion::Master((type ? name_of(*type) : "") + "へのジャンプ機能"));
  }
  // Also reached after a mere warning, so true does not mean that the screen has changed.
  co_return true;
}

Task<bool> JumpHelper::MoveToStory(i64 sceneMasterId) {
  if (db.ScenesMaster.Contains(sceneMasterId)) {
    // Whether the player got to the scene is not passed on; true here only tells that the scene
    // exists.
    co_await episodes.MoveToScene(sceneMasterId);
    co_return true;
  }
  co_await destinations.MoveTo("GameUi/Episode");
  co_return false;
}

Task<> JumpHelper::OpenPhone(SmartDeviceArgs args) {
  // The arguments are copied into shared ownership, as this function returns its task at once and
  // its own copy ends with it.
  return OpenDevice(navigator, std::make_shared<SmartDeviceArgs>(args));
}

/// The choice between the kinds of simulations opens later than the simulations.
Task<> JumpHelper::MoveToSimulation() {
  auto choice = db.UnlockFunctionsMaster.First(
      [](auto& function) { return function.UnlockFunctionType == UnlockFunctionTypes::AttributeBattleSimulator; });
  // Needs both the feature's row and the player's unlock that names it; if either is missing, the
  // stage selection opens directly.
  bool isOpen = choice && !db.UnlockFunctions.Naming(choice).empty();
  return destinations.MoveTo(isOpen ? "GameUi/Simulate" : "GameUi/SimulateStageSelection");
}

Task<> JumpHelper::MoveToEvent(i64 eventMasterId) {
  auto event = db.EventsMaster[eventMasterId];
  if (!event) co_return TellOfOtherEvents();
  // Access is checked before the type, so a closed event of any type leads to the top page of its
  // group, or to the toast if the group has none.
  if (!events.CanAceessEvent(eventMasterId).CanAccess) co_return co_await MoveToEventTop(*event->EventGroupMasterId);
  if (event->Type == EventTypes::EventQuest) {
    co_await destinations.MoveTo(MainQuestArgs::Page, Make<MainQuestArgs>(eventMasterId));
  } else if (event->Type == EventTypes::Challenge) {
    co_await destinations.MoveTo(ChallengeStageArgs::Page, Make<ChallengeStageArgs>(eventMasterId));
  } else {
    TellOfOtherEvents();
  }
}

Task<> JumpHelper::MoveToEventTop(i64 eventGroupMasterId) {
  // Challenges are asked about first, so a group that has both a challenge and a new story opens
  // the challenge page.
  if (events.IsChallengeEvent(eventGroupMasterId)) {
    co_await destinations.MoveTo(ChallengeEventArgs::Page, Make<ChallengeEventArgs>(eventGroupMasterId));
  } else if (events.IsNewStoryEvent(eventGroupMasterId)) {
    co_await destinations.MoveTo(NewStoryEventArgs::Page, Make<NewStoryEventArgs>(eventGroupMasterId));
  } else {
    TellOfOtherEvents();
  }
}

void JumpHelper::TellOfOtherEvents() { toast.ThrowWarning(AlphaVersion::Master("このイベント")); }

Task<ShopPageTypes> JumpHelper::ChooseShopPage() { return navigator.OpenWindow<ShopPageTypes>("GameUi/ShopTopWindow"); }

Task<> JumpHelper::OpenShopTopNavigation(ShopPageTypes atPresent, Property<ShopPageTypes>* own) {
  auto page = co_await ChooseShopPage();
  // None means that no page was chosen. The ShopTop jump has no such check and relies on
  // MoveToFromShopTop ignoring it.
  if (page == ShopPageTypes::None) co_return;
  // A screen that passes its own property is told of the choice and switches by itself, even if
  // the page is the present one. Without a property the player is moved, unless they are already
  // there.
  if (own) own->SetAndNotify(page);
  else if (page != atPresent) co_await MoveToFromShopTop(page);
}

Task<> JumpHelper::MoveToFromShopTop(ShopPageTypes page) {
  switch (page) {
    // The origin is left empty, so the check at the start of MoveTo does not stop these jumps, and
    // the empty value names no particular entry in the shop or exchange.
    case ShopPageTypes::Limited: co_await MoveTo(JumpTypes::LimitedTimeShop, {}, {}, 0); break;
    case ShopPageTypes::Gem: co_await MoveTo(JumpTypes::GemShop, {}, {}, 0); break;
    case ShopPageTypes::Exchange: co_await MoveTo(JumpTypes::Exchange, {}, {}, 0); break;
    default: break;
  }
}
