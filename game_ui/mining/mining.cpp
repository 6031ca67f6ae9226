#include "game_ui/mining/mining.h"

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/records/item.h"
#include "api/records/mining.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/header/header_state.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/mining/mining_rules.h"
#include "game_ui/mining/mining_windows.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/currency_service.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/shop/shop.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

struct LevelView {
  i32 Level{}, Point{}, NextLevelPoint{};
  std::string Description;
  IconArgs Reward;  // of the next level
  FIELDS(Level, Point, NextLevelPoint, Description, Reward)
};
struct TimeView {
  std::string Elapsed;
  i32 MainTankPercent{}, SubTankPercent{};
  bool CanReceive{};
  FIELDS(Elapsed, MainTankPercent, SubTankPercent, CanReceive)
};
struct StatusView {
  struct Rate {
    std::string Picture, Text;
    FIELDS(Picture, Text)
  };
  ByName<MiningStates> State;
  std::string Trigger, Efficiency;
  std::vector<Rate> Rates;
  FIELDS(State, Trigger, Efficiency, Rates)
};
struct SkipButtonView {
  i32 RequiredGem{}, Left{};
  bool CanSkip{};
  std::string Picture;
  FIELDS(RequiredGem, Left, CanSkip, Picture)
};

class IdleActivityController : public ModalController<> {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IAssetIdService& assets = Given();
  ICurrencyService& currencies = Given();
  IGameNavigator& navigator = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IMemoryDB& db = Given();
  IMiningService& mining = Given();
  IPerkService& perks = Given();
  IRewardService& rewards = Given();
  IToastComponent& toast = Given();
  ITutorialService& tutorials = Given();

 public:
  void Show() {
    Frame = ClosingFrame("採掘");
    Return();
    clock.Follow(Showing(), [this] { RefreshTime(); });
    newDay.Follow(Showing(), [this] { Refresh(); });
  }
  void Return() {
    DisableClose = false;  // a guide that was cut short begins anew
    Refresh();
  }
  void Press(ModalFrameButtonTypes) {
    if (!DisableClose) Close();
  }

  Task<> Receive() {
    if (!Time->CanReceive) co_return toast.ThrowWarning("受け取れる報酬がありません");
    auto received = co_await api(PostApiMiningReceive);
    Refresh();
    HasFailed(toast, received);
  }
  Task<> Skip() {
    if (MiningDayOf(db, perks).Left() <= 0) co_return toast.ThrowWarning("本日の残り回数がありません");
    auto lesson = tutorials.TryGetTutorialMaster(TutorialStageTypes::Mining);
    if (lesson && !tutorials.HasCleared(TutorialStageTypes::Mining)) co_return co_await SkipInTutorial(lesson->Id);
    switch (co_await Open(navigator, IdleActivitySkipArgs())) {
      case IdleActivitySkipResults::Ok: {
        auto skipped = co_await api(PostApiMiningSkip);
        Refresh();
        HasFailed(toast, skipped);
        break;
      }
      case IdleActivitySkipResults::Shop: co_await MoveTo(navigator, ShopArgs{}); break;
      case IdleActivitySkipResults::Cancel: break;
    }
  }
  Task<> OpenBonusList() { return Open(navigator, IdleActivityBonusListArgs()); }
  Task<> OpenRate(std::size_t place) {
    auto rewards = Finds();
    if (place >= rewards.size()) co_return;
    co_await OpenItemDetailWindow(
        navigator,
        {.ThingType = rewards[place]->ThingType, .ThingId = rewards[place]->ThingId, .JumpFrom = JumpTypes::Mining});
  }
  Task<> OpenReward(std::size_t place) {
    if (place < Rewards->size()) co_await details.OpenDetailWindow(Rewards->at(place), {.JumpFrom = JumpTypes::Mining});
  }
  Task<> OpenLevelReward() { return details.OpenDetailWindow(Level->Reward, {.JumpFrom = JumpTypes::Mining}); }

  Property<LevelView> Level;
  Property<TimeView> Time;
  Property<StatusView> Status;
  Property<SkipButtonView> SkipButton;
  Property<std::vector<IconArgs>> Rewards;  // what waits for the player
  FIELDS_OF(ModalController, Level, Time, Status, SkipButton, Rewards)
  ACTIONS_OF(ModalController, Receive, Skip, OpenBonusList, OpenRate, OpenReward, OpenLevelReward)

  // What guides steer.
  bool DisableClose = false;
  Signal<> SkippedInTutorial;
  Task<> TellIntroductionIsOver() {
    if (!tutorials.HasCleared(TutorialStageTypes::MiningIntro))
      co_await PostTutorialProgress(api, tutorials.TryGetTutorialMaster(TutorialStageTypes::MiningIntro));
  }

 private:
  RowsOf<MiningRewardMaster> Finds() const {
    return db.MiningRewardsMaster.GetByActivityMasterId[db.Minings.First()->MiningMasterId];
  }

  void Refresh() {
    auto progress = mining.CreateLevelProgressArguments();
    Level = LevelView{.Level = progress.Level,
                      .Point = progress.Point,
                      .NextLevelPoint = progress.NextLevelPoint,
                      .Description = progress.NextLevelPoint == 0
                                         ? "採掘レベルは、いちばん上まで上がりました！"
                                         : fmt::format("メインクエストクリアやバトルシミュレートを"
                                                       "<color=#fa3c8c>{}回</color>クリアでLVアップ！",
                                                       std::max(0, progress.NextLevelPoint - progress.Point)),
                      .Reward = icons.From(*progress.NextLevelReward).Args};
    auto day = MiningDayOf(db, perks);
    auto gem = [&](GemTypes type) {
      return CurrencyCalculateArgs::Item{
          .Type = CurrencyTypes::Gem, .RequiredQuantity = day.Next->RequiredGem, .GemType = type};
    };
    bool canPay = currencies.Calculate({.Items = {gem(GemTypes::Free), gem(GemTypes::Paid)}}).Enough;
    SkipButton = SkipButtonView{.RequiredGem = day.Next->RequiredGem,
                                .Left = day.Left(),
                                .CanSkip = canPay && day.Left() > 0,
                                .Picture = LoadGemIconTexture()};
    stage.reset();
    RefreshTime();
  }

  void RefreshTime() {
    auto now = time.Now();
    auto work = MiningWorkOf(db, now);
    Time = TimeView{.Elapsed = MiningTimeText(now - work.StartedAt),
                    .MainTankPercent = work.MainTankPercent,
                    .SubTankPercent = work.SubTankPercent,
                    .CanReceive = work.CanReceive};
    if (auto next = work.Stage->StageOrder; stage != next) {
      stage = next;
      ShowStatus(work.Stage);
    }
    std::vector<IconArgs> waiting;
    auto totals = mining.CalculateTotalTimeRewards();
    for (auto& find : Finds()) {
      auto total = std::ranges::find_if(
          totals, [&](auto& t) { return t.ThingType == find->ThingType && t.ThingId == find->ThingId; });
      i64 quantity = total == totals.end() ? 0 : total->Quantity;
      auto icon = icons.From({find->ThingType, quantity, find->ThingId}).Args;
      if (quantity < 1) icon.OverlayArgs.Flags = IconOverlayFlags::GrayOut;
      waiting.push_back(std::move(icon));
    }
    Rewards = std::move(waiting);
  }

  /// What they find while this stage lasts.
  void ShowStatus(const one<MiningStageMaster>& now) {
    auto level = db.Minings.First()->CurrentLevel;
    StatusView status{.State = !now                  ? MiningStates::Stop
                               : now->StageOrder > 1 ? MiningStates::Slow
                                                     : MiningStates::Active,
                      .Trigger = !now                   ? "720hour"
                                 : now->StageOrder == 2 ? "12_720hour"
                                                        : "0_12hour",
                      .Efficiency = fmt::format("<size=46>{}</size>%", int(now->ProductiveMultiplier * 100))};
    for (auto& find : Finds()) {
      bool byTheMinute = find->RequiredMinutes <= 1;
      auto quantity = byTheMinute ? mining.CalculateQuantityPerMinute(*find, level, now)
                                  : mining.CalculateQuantityPerHour(*find, level, now);
      status.Rates.push_back(
          {.Picture = LoadThingThumbnailTexture(find->ThingType, assets.Retrieve(find->ThingType, find->ThingId)),
           .Text = ToUiString(quantity) + (byTheMinute ? "/m" : "/h")});
    }
    Status = std::move(status);
  }

  /// The first one is a present.
  Task<> SkipInTutorial(i64 lesson) {
    {
      auto quiet = notifications.Pause();
      auto received = co_await ReceiveTutorialRewards(api, db, lesson);
      if (HasFailed(toast, received)) co_return Refresh();
      // Over this window, whose guide goes on.
      co_await rewards.Show({.ReceivedThings = *received, .From = JumpTypes::QuestTop},
                            IGameNavigator::DoNotCloseExisting);
    }
    co_await notifications.AllTold(Showing());
    SkippedInTutorial();
    Refresh();
  }

  opt<i32> stage;  // that is on the screen
  Ticker clock;
  NewDay newDay;
};

struct IdleActivityComponent : GuidedWindow<IdleActivityController, IdleActivityWindowArgs> {
  Element guideMiningArrow;
  FIELDS(guideMiningArrow)
  Use<IHeaderComponent> header;

 private:
  Task<bool> ProcessOnCreate(std::shared_ptr<IdleActivityWindowArgs> args) override {
    GetController().SkippedInTutorial.Subscribe(bindings, [this] {
      if (own) own->PerformIfRequired(GuidePerformanceAt::MiningCompleteSkip, GuideUi()).Forget();
    });
    return GuidedWindow::ProcessOnCreate(std::move(args));
  }
  void Guide(IGuideComponent& guide) override {
    own = &guide;
    guide.PerformIfRequired(GuidePerformanceAt::Mining, GuideUi()).Forget();
    guide.RefreshFreeArrows(GuideUi().FreeArrows);
  }
  GuideUiViewModel GuideUi() {
    auto& window = GetController();
    using Step = const GuideDetailViewModel&;
    return {.Screen = Owner(),
            .Holes = {{"guideCloseHole", "CancelButton"}},
            .Callbacks = {{"GUIDE_TriggerHeaderGuide", [this](Step) { header->Guide(); }},
                          {"GUIDE_PostTutorialProgressMiningIntro",
                           [&window](Step) { return window.TellIntroductionIsOver(); }},
                          {"GUIDE_DisableClose", [&window](Step) { window.DisableClose = true; }},
                          {"GUIDE_EnableClose", [&window](Step) { window.DisableClose = false; }}},
            .GiveBack = [&window] { window.DisableClose = false; },
            .FreeArrows = {{TutorialFreeNavigationTypes::Mining, {guideMiningArrow}}},
            .Owner = Hold()};
  }

  IGuideComponent* own{};
};

}  // namespace

void RegisterMining(Scope& root) {
  AddView<IdleActivityComponent>(root, "game_ui/mining/IdleActivityWindow.qml");
  RegisterMiningWindows(root);
}
