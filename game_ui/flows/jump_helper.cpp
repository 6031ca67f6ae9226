/*
 * Takes the player to the place that a jump type names. MoveTo looks the type up in a table of
 * views and opens the page or window found there; types that need a decision first, such as a
 * check of the event or of the circle, go through a switch to methods of their own. The shop menu
 * goes round once more: the chosen page becomes another jump type and comes back to MoveTo. Where
 * there is nowhere to go, a toast says so.
 */
#include "game_ui/flows/jump_helper.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/circle/circle.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/encyclopedia/encyclopedia.h"
#include "game_ui/episode/episode.h"
#include "game_ui/event/event.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/item_list/item_list.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/login_bonus/login_bonus.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/maze/maze.h"
#include "game_ui/mining/mining.h"
#include "game_ui/mission/mission.h"
#include "game_ui/phone/phone.h"
#include "game_ui/profile/profile_windows.h"
#include "game_ui/quest_top/quest_top.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/school_level/school_level.h"
#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"
#include "game_ui/services/circle_battle.h"
#include "game_ui/services/circle_membership.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/seven_days/seven_days.h"
#include "game_ui/shop/shop.h"
#include "game_ui/simulation/simulate.h"
#include "game_ui/spots/spots.h"
#include "game_ui/students/character_top.h"
#include "game_ui/volunteer/volunteer.h"

namespace {

// What the caller of MoveTo gave, bundled so that one function pointer type serves every row of
// the table.
struct Jump {
  opt<i64> Value;
  opt<JumpTypes> From;
  i32 ReturnQuantity;
};

// A null ArgsOf means that the view opens without arguments.
struct Destination {
  JumpTypes Type;
  std::string_view View;
  bool IsWindow;
  ArgsPtr (*ArgsOf)(const Jump& jump);
};
// Reads the view and its kind from TArgs, so a row can't name a page and open it as a window.
template <class TArgs>
constexpr Destination To(JumpTypes type, ArgsPtr (*argsOf)(const Jump& jump) = nullptr) {
  return {type, ViewOf<TArgs>(), IsWindowArgs<TArgs>, argsOf};
}

// Returns ArgsPtr and not the concrete pointer: a lambda converts to a plain function pointer only
// when its return type is the same. For that reason the ExchangeFor rows spell out their return
// type.
template <class TArgs>
ArgsPtr Make(auto... with) {
  return std::make_shared<TArgs>(with...);
}

// Several types may share a view and differ by arguments: Shop, GemShop, LimitedTimeShop and
// Subscription all lead to ShopArgs. EventMission and GradualMission read Value without asking, so
// a jump to them has to bring one.
constexpr Destination Features[] = {
    To<ShopArgs>(JumpTypes::Shop),
    To<GachaArgs>(JumpTypes::Gacha, [](auto& jump) { return Make<GachaArgs>(jump.Value); }),
    To<MainQuestArgs>(JumpTypes::MainQuest),
    To<CharacterListArgs>(JumpTypes::StyleList),
    To<QuestTopArgs>(JumpTypes::QuestTop),
    To<MazeArgs>(JumpTypes::Maze),
    To<SchoolTacticalExerciseArgs>(JumpTypes::SchoolTactic),
    To<ItemListArgs>(JumpTypes::ItemList),
    To<ShopArgs>(JumpTypes::GemShop, [](auto&) { return Make<ShopArgs>(ShopCategoryTypes::Gem); }),
    To<ShopArgs>(JumpTypes::LimitedTimeShop,
                 [](auto& jump) { return Make<ShopArgs>(ShopCategoryTypes::LimitedTime, jump.Value); }),
    To<ExchangeArgs>(JumpTypes::Exchange, [](auto& jump) { return Make<ExchangeArgs>(false, jump.Value); }),
    To<MissionArgs>(JumpTypes::Mission),
    To<VolunteerWindowArgs>(JumpTypes::Volunteer),
    To<IdleActivityWindowArgs>(JumpTypes::Mining),
    To<LoginBonusListArgs>(JumpTypes::LoginBonus),
    To<SchoolLevelArgs>(JumpTypes::SchoolLevel),
    To<CharacterPortalArgs>(JumpTypes::CharacterPortal),
    To<EncyclopediaArgs>(JumpTypes::Encyclopedia),
    To<SpotArgs>(JumpTypes::Spot),
    To<RankingArgs>(JumpTypes::Ranking),
    To<SelectionTrophyArgs>(JumpTypes::Title),
    To<CharacterListArgs>(JumpTypes::Affection, [](auto&) { return Make<CharacterListArgs>(true); }),
    To<CircleArgs>(JumpTypes::Circle),
    To<CircleMissionArgs>(JumpTypes::CircleMission),
    To<ExchangeArgs>(JumpTypes::CircleExchange, [](auto&) -> ArgsPtr { return ExchangeFor(ExchangeTypes::Circle); }),
    To<EventMissionArgs>(JumpTypes::EventMission, [](auto& jump) { return Make<EventMissionArgs>(*jump.Value); }),
    To<ExchangeArgs>(JumpTypes::EventExchange, [](auto&) -> ArgsPtr { return ExchangeFor(ExchangeTypes::Event); }),
    To<SevenDaysMissionArgs>(JumpTypes::GradualMission,
                             [](auto& jump) { return Make<SevenDaysMissionArgs>(*jump.Value); }),
    To<LevelLinkArgs>(JumpTypes::LevelLink,
                      [](auto& jump) { return Make<LevelLinkArgs>(jump.From, jump.ReturnQuantity); }),
    To<CharacterTopArgs>(JumpTypes::CharacterTop,
                         [](auto& jump) { return Make<CharacterTopArgs>(jump.From, jump.ReturnQuantity); }),
    To<ShopArgs>(JumpTypes::Subscription, [](auto&) { return Make<ShopArgs>(ShopCategoryTypes::Subscription); }),
};

}  // namespace

Task<bool> JumpHelper::MoveTo(opt<JumpTypes> type, opt<i64> value, opt<JumpTypes> jumpFrom, i32 returnQuantity) {
  // A jump to the place one comes from does nothing, and false tells the caller so.
  if (type == jumpFrom) co_return false;

  auto found = std::ranges::find(Features, *type, &Destination::Type);
  if (found != std::end(Features)) {
    auto args = found->ArgsOf ? found->ArgsOf({value, jumpFrom, returnQuantity}) : nullptr;
    std::string view(found->View);
    co_await (found->IsWindow ? navigator.OpenWindow(view, args) : navigator.MoveToComponent(view, args));
    co_return true;
  }
  // Only Story reports its own outcome. The other cases end in true, even if the player just got a
  // toast or closed the shop menu without choosing.
  switch (*type) {
    case JumpTypes::SmartDevice: co_await OpenPhone({.JumpFrom = jumpFrom}); break;
    case JumpTypes::Story: co_return co_await MoveToStory(*value);
    case JumpTypes::Simulation: co_await MoveToSimulation(); break;
    case JumpTypes::ShopTop: co_await MoveToFromShopTop(co_await ChooseShopPage()); break;
    case JumpTypes::Event: co_await MoveToEvent(*value); break;
    case JumpTypes::EventTop: co_await MoveToEventTop(*value); break;
    case JumpTypes::CircleBattle: co_await MoveToCircleBattle(); break;
    case JumpTypes::Recollection: toast.ThrowWarning(AlphaVersion::Master("回想")); break;
    default: toast.ThrowWarning(AlphaVersion::Master((type ? name_of(*type) : "") + "へのジャンプ機能"));
  }
  co_return true;
}

Task<bool> JumpHelper::MoveToStory(i64 sceneMasterId) {
  // An unknown scene opens the episode library instead, and the answer is false because the scene
  // asked for wasn't reached.
  if (db.ScenesMaster.Contains(sceneMasterId)) {
    co_await episodes.MoveToScene(sceneMasterId);
    co_return true;
  }
  // The leading :: is needed: inside the class, the member MoveTo hides the free function of that
  // name.
  co_await ::MoveTo(navigator, EpisodeLibraryArgs{});
  co_return false;
}

Task<> JumpHelper::OpenPhone(SmartDeviceArgs args) {
  return OpenDevice(navigator, std::make_shared<SmartDeviceArgs>(args));
}

/// The choice between the kinds of simulations opens later than the simulations.
Task<> JumpHelper::MoveToSimulation() {
  auto choice = db.UnlockFunctionsMaster.First(
      [](auto& function) { return function.UnlockFunctionType == UnlockFunctionTypes::AttributeBattleSimulator; });
  // Open needs both a master row for the choice and an unlock of the player's that names it;
  // otherwise the stage selection is opened directly.
  bool isOpen = choice && !db.UnlockFunctions.Naming(choice).empty();
  return isOpen ? ::MoveTo(navigator, SimulateArgs{}) : ::MoveTo(navigator, SimulateStageSelectionArgs{});
}

Task<> JumpHelper::MoveToEvent(i64 eventMasterId) {
  auto event = db.EventsMaster[eventMasterId];
  if (!event) co_return TellOfOtherEvents();
  // An event that can't be entered falls back to the top page of its group, which is found by
  // group id and not by event id.
  if (!events.CanAceessEvent(eventMasterId).CanAccess) co_return co_await MoveToEventTop(*event->EventGroupMasterId);
  if (event->Type == EventTypes::EventQuest) {
    co_await ::MoveTo(navigator, MainQuestArgs{eventMasterId});
  } else if (event->Type == EventTypes::Challenge) {
    co_await ::MoveTo(navigator, ChallengeStageArgs{eventMasterId});
  } else {
    TellOfOtherEvents();
  }
}

Task<> JumpHelper::MoveToEventTop(i64 eventGroupMasterId) {
  // Challenge is asked first, so a group that answers to both goes to the challenge page.
  if (events.IsChallengeEvent(eventGroupMasterId)) {
    co_await ::MoveTo(navigator, ChallengeEventArgs{eventGroupMasterId});
  } else if (events.IsNewStoryEvent(eventGroupMasterId)) {
    co_await ::MoveTo(navigator, NewStoryEventArgs{eventGroupMasterId});
  } else {
    TellOfOtherEvents();
  }
}

void JumpHelper::TellOfOtherEvents() { toast.ThrowWarning(AlphaVersion::Master("このイベント")); }

/// Circles fight it together.
Task<> JumpHelper::MoveToCircleBattle() {
  // What is known locally is checked first, so the server is asked only when the feature is
  // unlocked and a battle is on.
  if (!CanAccess(db, UnlockFunctionTypes::Circle)) co_return toast.ThrowWarning("サークルが解放されていません");
  if (!CurrentCircleBattle(db, time.Now())) co_return toast.ThrowWarning("サークル対抗制圧戦は開催期間外です");
  // Membership is judged by the status just fetched. If the request fails, the jump ends here.
  auto status = co_await throttledApi.RenewCircleStatus();
  if (HasFailed(toast, status)) co_return;
  if (IsMember(status->Status)) {
    co_await ::MoveTo(navigator, CircleBattleTopArgs{});
  } else if (co_await Ask(navigator, "サークルに参加していません\nサークルに移動しますか？")) {
    co_await ::MoveTo(navigator, CircleArgs{});
  }
}

Task<ShopPageTypes> JumpHelper::ChooseShopPage() { return Open(navigator, ShopTopWindowArgs{}); }

Task<> JumpHelper::OpenShopTopNavigation(ShopPageTypes atPresent, Property<ShopPageTypes>* own) {
  auto page = co_await ChooseShopPage();
  if (page == ShopPageTypes::None) co_return;
  // With a property of its own, the caller changes the page by itself and no navigation takes
  // place, even for the page shown at present. Without one, choosing the present page does
  // nothing.
  if (own) own->SetAndNotify(page);
  else if (page != atPresent) co_await MoveToFromShopTop(page);
}

Task<> JumpHelper::MoveToFromShopTop(ShopPageTypes page) {
  // No origin is passed, so the guard at the start of MoveTo can't stop these jumps. None and
  // other pages lead nowhere.
  switch (page) {
    case ShopPageTypes::Limited: co_await MoveTo(JumpTypes::LimitedTimeShop, {}, {}, 0); break;
    case ShopPageTypes::Gem: co_await MoveTo(JumpTypes::GemShop, {}, {}, 0); break;
    case ShopPageTypes::Exchange: co_await MoveTo(JumpTypes::Exchange, {}, {}, 0); break;
    default: break;
  }
}
