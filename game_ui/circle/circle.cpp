/*
 * Runs the page that shows either the player's own circle or the ways to find one. Refresh asks
 * the server for the status and picks the face from it; Announce then tells what has happened
 * meanwhile, and Greet starts the guide and the navigator's voice. Both read what Refresh has
 * stored, so it has to finish first. When one of the two parts reports a change, LookAgain repeats
 * Refresh and raises Arrived, which makes the component greet again.
 */
#include "game_ui/circle/circle.h"

#include "api/records/by_name.h"
#include "api/records/circle.h"
#include "assets/keys.h"
#include "base/random.h"
#include "game_ui/circle/circle_parts.h"
#include "game_ui/circle/circle_recruiting.h"
#include "game_ui/circle/own_circle.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/speaking.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/page/arrival.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

// Failed stands both for a status that could not be had and for an own circle that did not load.
ENUMERATION(CircleFaces, None, Recruiting, Own, Failed)

class CircleController : public PageController {
  IBadgeService& badges = Given();
  IThrottledApiService& throttledApi = Given();
  ITutorialService& tutorials = Given();

 public:
  CircleController() {
    // A change in either part may mean the other face, so both lead to a full new look at the
    // status.
    Recruiting.Changed = Own.Changed = [this] { return LookAgain(); };
  }

  Task<> Show(CircleArgs& args) {
    // Comes before Refresh, which may already show Recruiting.
    Recruiting.KeepTabIn(args.Tab);
    Stand({.Music = music.GetHomeBgmArgs(), .Background = BuiltIn(BuiltInBackgroundTypes::CircleTop)});
    co_await Refresh();
  }

  /// The server says whether the player has a circle.
  Task<> Refresh() {
    auto status = co_await throttledApi.RenewCircleStatus();
    // A failed call and an answer without a record both count as unknown, and are then treated as
    // having no circle.
    bool isKnown = status && *status;
    this->status = isKnown ? status->Status : CircleCurrentStatuses::None;
    badges.UpdateReceivedCircleInvitation({});  // the player may have accepted one
    // Has to follow the new status, because the guide named in the header depends on it.
    ShowHeader();
    if (!isKnown) {
      toast.ThrowWarning("サークル情報の取得に失敗しました");
      Face = CircleFaces::Failed;
    } else if (IsMember(status->Status)) {
      Recruiting.End();
      Face = co_await Own.Load() ? CircleFaces::Own : CircleFaces::Failed;
    } else {
      co_await Recruiting.Show(**status);
      Face = CircleFaces::Recruiting;
    }
  }

  Task<> LookAgain() {
    co_await Refresh();
    // Raised after Refresh, so that listeners find the new face and status.
    Arrived();
  }

  /// What the player should know on arrival.
  Task<> Announce() {
    // Asked for before the branch, so a refusal is taken even when the expulsion is told in its
    // place.
    auto refusedBy = Recruiting.TakeRefusal();
    if (status == CircleCurrentStatuses::Expelled) {  // so the request had been granted
      co_await Tell(navigator, "サークルから除名されました。");
    } else if (!refusedBy.Empty()) {
      co_await Tell(navigator, "「" + refusedBy.Escaped() + "」への参加申請は、\n承認されませんでした。");
    }
    // An invitation is told after the news above, not instead of it. The status is the one from
    // the last Refresh.
    if (status != CircleCurrentStatuses::NewInvited) co_return;
    toast.ThrowMessage("サークルからの新しい勧誘があります");
    co_await Open(navigator, CircleInvitationWindowArgs{});
    ShowHeader();  // which has a mark for it
  }

  std::string GuidePoint() const {
    return IsMember(status) ? GuidePerformanceAt::CircleJoined : GuidePerformanceAt::Circle;
  }
  /// The navigator greets those who look for a circle, once she has explained it.
  bool IsGreeted() const {
    // The face is asked and not the status, so there is no greeting while the page shows that
    // loading has failed.
    return Face.Value() == CircleFaces::Recruiting && tutorials.HasCleared(TutorialStageTypes::Circle);
  }
  /// The player has come to a circle, or lost it, while looking on.
  Signal<> Arrived;

  Property<ByName<CircleFaces>> Face;
  CircleRecruiting Recruiting;
  OwnCircle Own;
  FIELDS(Face, Recruiting, Own)
  ACTIONS(LookAgain)

 private:
  void ShowHeader() {
    using enum HeaderFlags;
    Stand({.Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "サークル",
                                .Guide = HeaderTitleGuide{.PerformAt = GuidePoint(), .UiModel = GuideUi()},
                                .AtPresent = FooterButtonFlags::Circle,
                                .GameGuideType = GameGuideTypes::Circle}});
  }

  // Set by Refresh and read by Announce and GuidePoint.
  CircleCurrentStatuses status{};
};

struct CircleComponent : TellingPage<CircleController, CircleArgs> {
  Element recruiting;
  FIELDS(recruiting)
  Use<IGuideComponent> guide;

  Task<bool> ProcessOnCreate(std::shared_ptr<CircleArgs> args) override {
    auto& circle = GetController();
    // Both signals are subscribed to before the base class goes on creating the page, so one
    // raised during that is not missed.
    circle.Arrived.Subscribe(bindings, [this] { Greet(); });
    circle.Own.Informed.Subscribe(bindings, [this] { Guide(GuidePerformanceAt::CircleCompleteSupportInformation); });
    return TellingPage::ProcessOnCreate(std::move(args));
  }
  Task<> ProcessOnSuspend() override {
    speaking.Stop();
    around.audio->StopVoice();
    return TellingPage::ProcessOnSuspend();
  }

 private:
  Task<> Tell() override {
    Greet();
    return GetController().Announce();
  }
  // The guide is asked for on each call, but the voice is heard only where IsGreeted holds.
  // Otherwise a line still running is stopped, as when the player has just joined and the face has
  // turned to Own.
  void Greet() {
    constexpr const char* Lines[] = {AssetIds::CircleNaviVoice1, AssetIds::CircleNaviVoice2,
                                     AssetIds::CircleNaviVoice3};
    Guide(GetController().GuidePoint());
    if (!GetController().IsGreeted()) return speaking.Stop();
    // The range comes from the array's size, now 3, so a line added to it needs no other change
    // here.
    auto voice = AcquireSystemVoiceKey(Lines[Random::Index(std::size(Lines))]);
    speaking.Run([&] { return SpeakAloud(*around.audio, voice, recruiting.Find("navigator")); }).Forget();
  }
  void Guide(std::string point) { guide->PerformIfRequired(std::move(point), GuideUi()).Forget(); }

  Latest speaking;
};

}  // namespace

void RegisterCircle(Scope& root) {
  AddView<CircleComponent>(root, "game_ui/circle/Circle.qml");
  RegisterCircleWindows(root);
  RegisterCircleSupport(root);
  RegisterCircleMembers(root);
  RegisterCircleManagement(root);
}
