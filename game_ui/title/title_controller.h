#pragma once

#include "api/connection/api_client.h"
#include "app/audio_manager.h"
#include "app/local_settings.h"
#include "game_ui/title/agreement.h"
#include "game_ui/title/world_select.h"
#include "platform/platform.h"
#include "ui_framework/navigator.h"

class FirstSteps;
class IApplicationConfiguration;
class IBgmService;
class IGameNotificationsMessageBroker;
class IGuideComponent;
class IMemoryDB;
class IMemoryDBOnEntry;
class IRealtimeService;
class IRewardService;
class IToastComponent;
class ITutorialService;
class IUiLayoutManager;
class LoginStamps;
class MissedGains;
struct StartArgs;

/// From the opening production to the home screen. Every link of that way does nothing when its result is there, so
/// the start button can be pressed again after any failure.
class TitleController : public Controller<> {
 public:
  Property<std::string> Version, UserId;
  Property<bool> ShowUi, CanStart, ShowId, IsEntering;
  Property<WorldViewModel> World;
  FIELDS(Version, UserId, ShowUi, CanStart, ShowId, IsEntering, World)

  /// Each time the title is shown.
  Task<> Refresh(std::shared_ptr<StartArgs> args, Task<UserAgreementTexts> texts);
  /// Once the production is over. Whoever accepted the agreement before is signed in here.
  Task<> CompleteProduction();

  Task<> StartGame();
  Task<> OpenMenuWindow();
  Task<> OpenWorldSelectionWindow();
  void SwitchIdToShowOrHide() { ShowId = !ShowId.Value(); }
  ACTIONS(StartGame, OpenMenuWindow, OpenWorldSelectionWindow, SwitchIdToShowOrHide)

  BgmArgs Bgm() const;
  bool IsIntro() const { return !platform.IsPrologueClear(); }

 private:
  void CallOutTheTitle();

  // The links of the way, in their order.
  Task<bool> Agreed();
  Task<> OfferDownload();
  Task<bool> SignedIn();
  Task<bool> MasterData();
  Task<bool> InWorld();
  Task<bool> GoesHome();
  Task<> ToHome();

  Task<bool> Ready();
  Task<bool> Enter();
  Task<bool> Succeeds(Task<bool> part);
  bool HasAgreed(const LocalSettings& settings) const;

  void ShowTitle(bool on);
  void RefreshModel();
  std::string CodeIn(std::int64_t world) const;

  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  ILocalSettingsManager& localSettings = Given();
  IPlatform& platform = Given();
  IMemoryDB& memoryDB = Given();
  IMemoryDBOnEntry& loading = Given();
  IUiLayoutManager& layout = Given();
  IApiClient& api = Given();
  IApplicationConfiguration& configuration = Given();
  IGuideComponent& guide = Given();
  ITutorialService& tutorials = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IRewardService& rewards = Given();
  IRealtimeService& realtime = Given();
  MissedGains& missed = Given();
  LoginStamps& stamps = Given();
  IAudioManager& audio = Given();
  IBgmService& bgm = Given();
  FirstSteps& firstSteps = Given();
  std::shared_ptr<StartArgs> visit;
  UserAgreementTexts agreement;
  bool hasMasterData = false;
};
