#include "game_ui/home/home.h"

#include "api/records/all.h"
#include "app/layout_manager.h"
#include "assets/text_videos.h"
#include "base/log.h"
#include "base/patience.h"
#include "engine/engine.h"
#include "engine/templates.h"
#include "game_ui/home/home_controller.h"
#include "game_ui/home/home_news.h"
#include "game_ui/home/home_stage.h"
#include "game_ui/kit/backdrop.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/while.h"
#include "game_ui/page/page.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/tutorial_guide/guide.h"
#include "ui_framework/views.h"

namespace {

/// The player arrives in the room, or in whatever the day begins with.
struct ArrivalIn : InTransition {
  explicit ArrivalIn(std::function<Task<>()> come) : come(std::move(come)) {}
  void Prepare() override {}
  Task<> Playback() override { return come(); }
  void Kill() override {}

  std::function<Task<>()> come;
};

BackgroundManagerArgs SceneryOf(const LoginBonusMaster& bonus) {
  return {.Type = BackgroundTypes::DirectTexture, .Key = direct::AcquireBackgroundOfLoginBonusAssetKey(bonus.AssetId)};
}

double Now() { return Loop::Main().Time(TimeKind::Unscaled); }

struct HomeComponent : ScreenComponent<HomeController, HomeArgs> {
  HomeStage* stage{};
  Button playSpeechButton;
  Element guideSevenDaysMissionArrow;
  FIELDS(stage, playSpeechButton, guideSevenDaysMissionArrow)

  Use<IBackgroundManager> background;
  Use<IAudioManager> audio;
  Use<IBgmService> music;
  Use<IVideoAssetProvider> films;
  Use<IGuideComponent> guide;
  Use<IGameNavigator> navigator;
  Use<IGameNotificationsMessageBroker> notifications;
  Use<HomeNews> news;
  Use<LoginStamps> stamps;
  Use<IUiLayoutManager> layout;

  Task<bool> ProcessOnCreate(std::shared_ptr<HomeArgs> args) override {
    auto& controller = GetController();
    controller.OnBackgroundChanged.Subscribe(bindings, [this] { ShowRoom(); });
    controller.OnSpeech.Subscribe(bindings,
                                  [this](const HomeTurn& turn) { speech.Run([&] { return Speak(turn); }).Forget(); });
    controller.IsUiActive.Changed().Subscribe(bindings, [this](bool on) { ApplyHeader(on); });
    OnClick(playSpeechButton, [this] { Touched(); });
    around.ComeWith(Owner());
    Owner().Add<ArrivalIn>([this] { return Come(); });
    co_return co_await ProcessOnRestore(std::move(args));
  }

  Task<bool> ProcessOnRestore(std::shared_ptr<HomeArgs> args) override {
    arrival.Stop();
    auto quiet = notifications->Pause();  // until everything has been told
    around.Wait();
    stage->Wait();
    hasCome = false;
    ApplyHeader(false);
    news->Add(*args);
    GetController().Refresh();
    // Who comes from afar still sees the sky, and has nothing else to look at yet.
    if (auto day = FirstGreatDay()) co_await EndWaitAfter(30, Prepare(SceneryOf(*day)));
    else if (comesFromAfar) co_await stage->Ready(30);
    else co_await stage->Ready();
    StartArrival(std::move(quiet));
    if (!stamps->HaveBegun()) firstDay.Run([this] { return BeginFirstDay(); }).Forget();
    co_return true;
  }
  Task<> ProcessOnComplete() override {
    navigator->ClearNavigationStack();  // home is where every way back ends
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    StopAll();
    stage->Leave();
    GetController().SaveLastViewed();
    co_return;
  }
  void OnDestroyed() override {
    StopAll();
    ScreenComponent::OnDestroyed();
  }

 private:
  void ApplyHeader(bool on) {
    using enum HeaderFlags;
    HeaderArgs whole{.EnableFlags = Money | Gem | Menu | Home | Profile | Footer,
                     .AtPresent = FooterButtonFlags::Home,
                     .EnableFreeArrow = true};
    around.Apply({.Header = on ? whole : HeaderArgs{}});
  }

  // ---- The room

  void ShowRoom() {
    speech.Stop();
    idle.Stop();
    showing.Run([this] { return EnterRoom(); }).Forget();
  }
  Task<> EnterRoom() {
    auto& controller = GetController();
    While loading(controller.IsBackgroundLoading);
    auto* chosen = controller.Background();
    co_await stage->Show(chosen ? *chosen : HomeBackgroundView());
    controller.Announce();
    WaitForIdleness();
  }

  /// The screen belongs to something else, until `BringRoom`.
  void StepAside() {
    for (auto* work : {&speech, &showing, &idle}) work->Stop();
    stage->StepAside();
  }

  void Touched() {
    if (!stage->IsThere()) return;
    if (playSpeechButton.Get("done").AsBool()) return;
    auto pointer = Engine::Main().Pointer().Position;
    GetController().PlaySpeechIfAvailable(background->SpineTapPosition(pointer), stage->PartOfRoom(pointer), false);
  }
  Task<> Speak(HomeTurn turn) {
    idle.Stop();
    co_await stage->Speak(std::move(turn), [this](std::size_t lines) { GetController().Conversation.Began(lines); });
    WaitForIdleness();
  }
  void WaitForIdleness() {
    idle.Run([this] { return Idle(); }).Forget();
  }
  Task<> Idle() {
    do co_await Delay(GameConst::HomeIdleSpeechDelaySeconds, TimeKind::Unscaled);
    while (audio->IsVoicePlaying());
    GetController().PlaySpeechIfAvailable({}, {}, true);
  }

  // ---- The way in

  std::vector<one<LoginBonus>>& GreatDays() { return news->LoginBonuses[LoginBonusTypes::Anniversary]; }
  /// The room would only flash up before its scenery.
  one<LoginBonusMaster> FirstGreatDay() {
    bool isFirst = comesFromAfar && !GreatDays().empty();
    return isFirst ? GreatDays().front()->LoginBonusMasterId.Find() : one<LoginBonusMaster>();
  }
  Task<> Come() {
    if (auto day = FirstGreatDay()) co_await background->TransitionTo(SceneryOf(*day));
    else co_await stage->Come();
    hasCome = true;
  }
  Task<> HasCome() {
    co_await Until([this] { return hasCome; });
  }
  void StartArrival(IGameNotificationsMessageBroker::Paused quiet, bool isLast = false) {
    late.Stop();
    arrival.Run([&] { return Arrive(std::move(quiet), isLast, GetController().Showing()); }).Forget();
  }
  Task<> Arrive(IGameNotificationsMessageBroker::Paused quiet, bool isLast, StopToken left) {
    auto untilAllIsTold = std::move(quiet);
    if (FirstGreatDay()) co_await EndWaitAfter(3, HasCome());
    else co_await stage->Shown();
    do {
      hasMoreToTell = false;
      for (auto step :
           {&HomeController::CheckVipRank, &HomeController::CheckInboxes, &HomeController::RecoverPurchases}) {
        co_await Try(GetController(), step, left);
      }
      for (auto step :
           {&HomeComponent::BeginGuide, &HomeComponent::Read, &HomeComponent::PlayMovies, &HomeComponent::PlayMusic}) {
        co_await Try(*this, step, left);
      }
      BackdropStays behindAllWindows(layout->Overlay());
      for (auto step : {&HomeComponent::Celebrate, &HomeComponent::BringRoom, &HomeComponent::Open,
                        &HomeComponent::ShowLoginBonuses, &HomeComponent::ShowSubscription, &HomeComponent::ShowNews}) {
        co_await Try(*this, step, left);
      }
    } while (hasMoreToTell);
    co_await Try(*this, &HomeComponent::Greet, left);
    if (!isLast && !news->HasAllAnswers()) late.Run([this] { return TellLate(); }).Forget();
  }
  /// The player is home, and whatever takes longer is told when it is there. What was lost is asked for once more, and then
  /// at the next arrival.
  Task<> TellLate() {
    constexpr double Long = 30;
    double begin = Now();
    co_await news->AllAnswers();
    StartArrival(notifications->Pause(), Now() > begin + Long);
  }
  /// A step that fails is logged, and the next one follows: the player always gets home.
  template <class Owner>
  static Task<> Try(Owner& owner, Task<> (Owner::*step)(), StopToken left) {
    try {
      co_await (owner.*step)();
    } catch (const Cancelled&) {
      if (left.stop_requested()) throw;
    } catch (...) {
      Log::Exception(std::current_exception(), "a step on the way home failed");
    }
  }

  Task<> BeginGuide() {
    if (!firstDay.IsRunning()) co_await guide->PerformIfRequired(GuidePerformanceAt::HomeStart, GuideUi());
    guide->RefreshFreeArrows(GuideUi().FreeArrows);
  }
  /// Whoever is new sees the room, and hears who welcomes them, before there is anything to receive.
  Task<> BeginFirstDay() {
    co_await guide->PerformIfRequired(GuidePerformanceAt::HomeStart, GuideUi(), {}, true);
    if (stamps->HaveBegun()) co_return;
    co_await WaitForLoginBonuses();
    co_await ReceiveLoginBonuses();
  }
  GuideUiViewModel GuideUi() {
    using Detail = const GuideDetailViewModel&;
    GuideUiViewModel ui{.Screen = Owner(),
                        .FreeArrows = {{TutorialFreeNavigationTypes::SevenDays, {guideSevenDaysMissionArrow}}},
                        .Owner = Hold()};
    ui.Callbacks["GUIDE_WaitLoginBonus"] = [this](Detail) { return WaitForLoginBonuses(); };
    ui.Callbacks["GUIDE_ReceiveLoginBonus"] = [this](Detail) { return ReceiveLoginBonuses(); };
    ui.Callbacks["GUIDE_TriggerHeaderGuide"] = [this](Detail) { around.header->Guide(); };
    return ui;
  }
  /// The news that come with them, too, would lie over the guide, and it over whoever greets the player. Who leaves before
  /// is led through it another time. What hangs is told at the next arrival.
  Task<> WaitForLoginBonuses() {
    constexpr double Patience = 10;
    auto showing = GetController().Showing();
    do {
      co_await Until([this] { return !arrival.IsRunning() && !greeting.IsRunning(); }, showing);
      auto sign = layout->ShowLoading();
      co_await EndWaitOn(showing, EndWaitAfter(Patience, news->AllAnswers()));
    } while (arrival.IsRunning());
    late.Stop();
  }
  /// The first bonuses are a part of the tutorial. Who leaves meanwhile is told at the next arrival.
  Task<> ReceiveLoginBonuses() {
    auto showing = GetController().Showing();
    auto sign = layout->ShowLoading();
    co_await news->ReceiveFirstLoginBonuses();
    if (showing.stop_requested()) co_return;
    hasMoreToTell = true;
    if (!arrival.IsRunning()) StartArrival(notifications->Pause());
  }
  /// What has come by now is told in this round.
  Task<> Read() {
    auto sign = layout->ShowLoading();
    co_await news->ReadAnnouncements();
    hasMoreToTell = false;
  }

  /// Where the player has come home meanwhile, a film would play beneath the buttons: it begins their next arrival.
  Task<> PlayMovies() {
    if (GetController().IsOpen()) co_return;
    for (auto& movie : std::vector(news->MovieAnnouncements)) {
      bool isSeen =
          co_await GetController().Film.Play(films->LoadHomeVideo(movie->ImageStaticPath), [this] { StepAside(); });
      if (isSeen) std::erase(news->MovieAnnouncements, movie);  // any other is offered again at the next arrival
    }
  }
  Task<> PlayMusic() {
    audio->PlayBgm(music->GetHomeBgmArgs()).Forget();
    co_return;
  }

  /// The great days come with a background of their own. Whoever leaves while it comes has not seen the window yet.
  Task<> Celebrate() {
    auto& days = GreatDays();
    isGreatDay = !days.empty();
    while (!days.empty()) {
      auto bonus = days.front();
      auto scenery = SceneryOf(*bonus->LoginBonusMasterId);
      co_await EndWaitAfter(2, Prepare(scenery));
      GetController().IsUiActive = false;
      StepAside();
      co_await EndWaitAfter(2, background->TransitionTo(scenery));
      background->Blur(0.2);  // the window shows the same picture
      co_await UntilRead(GetController().ShowLoginBonus(bonus), [&] { std::erase(days, bonus); });
    }
  }
  /// After the film and the great day.
  Task<> BringRoom() {
    if (!stage->IsThere() && !showing.IsRunning()) ShowRoom();
    auto come = stage->Come();
    if (!isGreatDay) co_await std::move(come);  // otherwise the next window comes at once
  }
  /// Who comes from afar sees the room first, and is greeted. Then everything is in reach, and only then there is
  /// something to tell. On a great day that has begun already: one window follows another, and the greeting is the last.
  Task<> Open() {
    constexpr double Look = 0.6;
    if (GetController().IsOpen()) co_return;
    if (!isGreatDay) co_await Greet();
    GetController().ShowUi(true);
    if (!isGreatDay) co_await Delay(Look);
  }
  Task<> Greet() {
    constexpr double Glance = 0.35;
    if (!std::exchange(comesFromAfar, false)) co_return;
    co_await stage->Shown();
    greeting.Run([this] { return stage->Greet(); }).Forget();
    bool isNextWindowDue = isGreatDay && notifications->HasPending();  // the room would only flash up before it
    if (!isNextWindowDue) co_await Delay(Glance);
  }
  Task<> ShowLoginBonuses() {
    for (auto type : {LoginBonusTypes::Campaign, LoginBonusTypes::Month, LoginBonusTypes::LoginPass}) {
      co_await ShowEach(news->LoginBonuses[type],
                        [this](auto& bonus) { return GetController().ShowLoginBonus(bonus); });
    }
    co_await GetController().ShowLoginRewards();
  }
  Task<> ShowSubscription() { return GetController().ShowSubscription(); }
  Task<> ShowNews() {
    co_await GetController().ShowNews();
    co_await GetController().ShowArticles();
  }

  void StopAll() {
    for (auto* work : {&arrival, &late, &firstDay, &greeting, &speech, &showing, &idle}) work->Stop();
  }

  PageSurroundings around;
  bool hasMoreToTell = false, comesFromAfar = true, hasCome = false, isGreatDay = false;
  Latest arrival, late, firstDay, greeting, showing, speech, idle;
};

}  // namespace

Task<> MoveToHome(IGameNavigator& navigator, std::shared_ptr<HomeArgs> args) {
  return navigator.MoveToScene("Home", args ? std::move(args) : std::make_shared<HomeArgs>());
}

void RegisterHome(Scope& root) {
  root.Single<HomeNews>();
  Templates::Part<HomeStage>("HomeStage");
  AddView<HomeComponent>(root, "game_ui/home/Home.qml");
  Templates::Scene("Home", {"GameUi/Home"});
}
