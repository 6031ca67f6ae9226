#include "game_ui/circle/circle.h"

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "game_ui/circle/circle_parts.h"
#include "game_ui/circle/circle_recruiting.h"
#include "game_ui/circle/own_circle.h"
#include "game_ui/guide/guide.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/page/arrival.h"
#include "game_ui/services/tutorial_service.h"

namespace {

enum class CircleFaces { None, Recruiting, Own, Failed };

class CircleController : public PageController {
  IApiClient& api = Given();
  IBgmService& music = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  ITutorialService& tutorials = Given();

 public:
  CircleController() {
    Recruiting.Changed = [this] { return Refresh(); };
    Own.Changed = [this] { return Refresh(); };
  }

  Task<> Show() {
    Stand({.Music = music.GetHomeBgmArgs(), .Background = BuiltIn(BuiltInBackgroundTypes::CircleTop)});
    co_await Refresh();
  }

  /// The server says whether the player has a circle.
  Task<> Refresh() {
    auto status = co_await api(GetApiCircleCurrentStatus);
    bool isKnown = status && *status;
    this->status = isKnown ? status->Status : CircleCurrentStatuses::None;
    ShowHeader();
    if (!isKnown) {
      toast.ThrowWarning("サークル情報の取得に失敗しました");
      Face = CircleFaces::Failed;
    } else if (IsMember(status->Status)) {
      Face = co_await Own.Load() ? CircleFaces::Own : CircleFaces::Failed;
    } else {
      co_await Recruiting.Show(**status);
      Face = CircleFaces::Recruiting;
      if (tutorials.HasCleared(TutorialStageTypes::Circle)) Speaks();
    }
  }

  /// What the player should know on arrival.
  Task<> Announce() {
    if (status == CircleCurrentStatuses::Expelled) co_await Tell(navigator, "サークルから除名されました。");
    if (status != CircleCurrentStatuses::NewInvited) co_return;
    toast.ThrowMessage("サークルからの新しい勧誘があります");
    co_await Open(navigator, CircleInvitationWindowArgs{});
  }

  std::string GuidePoint() const {
    return IsMember(status) ? GuidePerformanceAt::CircleJoined : GuidePerformanceAt::Circle;
  }
  std::function<GuideUiViewModel()> GuideUi = [] { return GuideUiViewModel(); };
  /// The navigator greets those who look for a circle.
  Signal<> Speaks;

  Property<CircleFaces> Face;
  CircleRecruiting Recruiting;
  OwnCircle Own;
  FIELDS(Face, Recruiting, Own)
  ACTIONS(Refresh)

 private:
  void ShowHeader() {
    using enum HeaderFlags;
    Stand({.Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "サークル",
                                .Guide = HeaderTitleGuide{.PerformAt = GuidePoint(), .UiModel = GuideUi()},
                                .AtPresent = FooterButtonFlags::Circle,
                                .GameGuideType = GameGuideTypes::Circle}});
  }

  CircleCurrentStatuses status{};
};

struct CircleComponent : TellingPage<CircleController, CircleArgs> {
  Element own;
  FIELDS(own)
  Use<IGuideComponent> guide;

  Task<bool> ProcessOnCreate(std::shared_ptr<CircleArgs> args) override {
    auto& circle = GetController();
    circle.GuideUi = [this] { return GuideUi(); };
    circle.Own.Informed.Subscribe(bindings, [this] { Guide(GuidePerformanceAt::CircleCompleteSupportInformation); });
    return TellingPage::ProcessOnCreate(std::move(args));
  }

 private:
  Task<> Tell() override {
    Guide(GetController().GuidePoint());
    return GetController().Announce();
  }
  void Guide(std::string point) { guide->PerformIfRequired(std::move(point), GuideUi()).Forget(); }
  GuideUiViewModel GuideUi() {
    GuideUiViewModel ui{.Owner = Hold()};
    for (auto* name : {"guideInfoButtonHole", "guideSupporterButtonHole", "guideViewHole", "guideMissionButtonHole",
                       "guideSupportInfoHole", "guideSupportInfoButtonHole", "guideExchangeHole", "guideBattleHole"}) {
      ui.Holes[name] = own.Find(name);
    }
    return ui;
  }
};

}  // namespace

void RegisterCircle(Scope& root) {
  AddView<CircleComponent>(root, "game_ui/circle/Circle.qml");
  RegisterCircleWindows(root);
  RegisterCircleSupport(root);
  RegisterCircleMembers(root);
  RegisterCircleManagement(root);
}
