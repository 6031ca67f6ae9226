#include "game_ui/title/title_controller.h"

#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/loading.h"
#include "app/application_configuration.h"
#include "app/layout_manager.h"
#include "base/at_end.h"
#include "base/log.h"
#include "base/random.h"
#include "game_ui/download/download.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/home/home.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/while.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/title/first_steps.h"
#include "game_ui/title/title.h"
#include "game_ui/title/title_menu.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

constexpr auto CannotSignIn = "ログインできませんでした。\nもう一度お試しください。";

}  // namespace

BgmArgs TitleController::Bgm() const {
  return platform.IsPrologueClear() ? bgm.GetTitleBgmArgsRaw() : bgm.GetPrologueTitleBgmArgsRaw();
}

Task<> TitleController::Refresh(std::shared_ptr<StartArgs> args, Task<UserAgreementTexts> texts) {
  visit = std::move(args);
  guide.Clear();
  ShowTitle(false);
  ShowId = false;
  RefreshModel();
  agreement = co_await std::move(texts);
  co_await realtime.ClearRealtimeHub();
}

void TitleController::ShowTitle(bool on) {
  ShowUi = on;
  CanStart = on;
}

void TitleController::RefreshModel() {
  auto& assets = api.AssetsVersion();
  Version = "Ver " + configuration.DisplayVersion + (assets.empty() ? "" : "(" + assets + ")");
  UserId = "ID: " + CodeIn(World->WorldMasterId);
}

/// Each world knows the player by a code of its own. The sign-in tells only that of the world where they were last.
std::string TitleController::CodeIn(i64 world) const {
  auto user = memoryDB.Users.First();
  if (user && user->WorldMasterId == world) return user->Code;
  if (world && world != platform.WorldMasterId()) return "ゲーム開始後に表示";
  return platform.UserCode().empty() ? "未登録" : platform.UserCode();
}

Task<> TitleController::CompleteProduction() {
  if (HasAgreed(*localSettings.Load())) co_await Succeeds(Ready());
  ShowTitle(true);
}

Task<> TitleController::StartGame() {
  if (!ShowUi.Value() || !CanStart.Value()) co_return;
  tasks.Start(audio.PlaySe(AcquireSoundEffectKey(AudioSoundEffectTypes::Login)));
  if (!co_await Agreed()) co_return;
  if (platform.IsBulkAssetDownloadSupported) co_await OfferDownload();
  CallOutTheTitle();
  While entering(IsEntering);  // until the player is somewhere else
  if (!co_await Succeeds(Enter())) co_return;
  auto showing = Showing();
  co_await guide.PerformIfRequired(GuidePerformanceAt::TitleGameStart, firstSteps.Ui(), {}, true);
  if (showing.stop_requested()) co_return;  // the sign-in has ended meanwhile, and the title begins anew
  if (co_await GoesHome() && !showing.stop_requested()) co_await ToHome();
}

/// Unless a tutorial leads on. One that has led back here would do so for ever, and one whose way is closed begins again
/// with the next press, but only once.
Task<bool> TitleController::GoesHome() {
  auto isNew = [visit = visit](const GuideDetailViewModel& guide) {
    return visit->Followed.insert(guide.TutorialMaster->Id).second;
  };
  auto ledTo = co_await guide.Lead(GuidePerformanceAt::TitleEnd, firstSteps.Ui(), isNew);
  // Whoever is led past home hears there what the server tells, unless that page holds it back.
  if (ledTo == GuidedTo::Elsewhere) auto untilNow = notifications.Pause();
  if (ledTo != GuidedTo::Nowhere) co_return ledTo == GuidedTo::Here;
  guide.Clear();
  if (std::exchange(visit->HasTriedAgain, true)) co_return true;
  visit->Followed.clear();
  co_return false;
}

/// One of the students, once the game knows them.
void TitleController::CallOutTheTitle() {
  auto place = Random::Index(memoryDB.CharactersMaster.size());
  for (auto character : memoryDB.CharactersMaster) {
    if (place-- > 0) continue;
    audio.PlayCharacterVoice(character->AssetId, CharacterSystemVoiceTypes::Title).Forget();
    return;
  }
}

Task<bool> TitleController::Ready() { co_return co_await SignedIn() && co_await MasterData(); }

Task<bool> TitleController::Enter() {
  if (!co_await Ready()) co_return false;
  missed.EnterAnew();
  if (!co_await InWorld()) co_return false;
  navigator.ForgetViews();
  co_await loading.LoadUserDataAsync();
  rewards.TellLater(missed.Take());
  realtime.InitializeRealtimeHub().Forget();  // the game doesn't wait for the chat
  co_return true;
}

/// Whether this part has worked. Otherwise the player reads so over the title, where they can try again.
Task<bool> TitleController::Succeeds(Task<bool> part) {
  try {
    co_return co_await std::move(part);
  } catch (const Cancelled&) {
    throw;
  } catch (const LoadRefused&) {
    co_return false;
  } catch (...) {
    Log::Exception(std::current_exception(), "the player could not enter the game");
  }
  tasks.Start(Tell(navigator, "データの読み込みに失敗しました。\n通信環境を確認して、もう一度お試しください。"));
  co_return false;
}

bool TitleController::HasAgreed(const LocalSettings& settings) const {
  return settings.Legal.AgreementVersion.value_or(-1) >= agreement.Version;
}

Task<bool> TitleController::Agreed() {
  auto settings = localSettings.Load();
  if (HasAgreed(*settings)) co_return true;
  auto accepted = co_await OpenAgreementWindow(navigator, agreement);
  settings->Legal.AgreementVersion = accepted;
  localSettings.Save(settings);
  co_return accepted.has_value();
}

Task<> TitleController::OfferDownload() {
  auto settings = localSettings.Load();
  if (settings->AssetDownload.IsBulkAssetDownloadConfirmed) co_return;
  constexpr auto Question =
      "<size=36>ゲームデータを事前にダウンロードすることができます\nダウンロードを行いますか？</size>\n\n"
      "<size=30>※ゲーム開始後でもメニューからダウンロードできます</size>";
  bool wanted = co_await Ask(navigator, Question,
                             {.Ok = "<size=32>ダウンロードする</size>",
                              .Cancel = "<size=32>このままはじめる</size>",
                              .Flags = IGameNavigator::None});
  settings->AssetDownload.IsBulkAssetDownloadConfirmed = true;
  localSettings.Save(settings);
  if (!wanted) co_return;
  auto order = co_await OpenAssetBatchDownloadPreviewWindow(navigator);
  if (!order) co_return;
  ShowTitle(false);
  AtEnd comeBack([this] { ShowTitle(true); });  // also when the download fails
  co_await OpenAssetBatchDownloadWindow(navigator, std::move(*order));
}

Task<bool> TitleController::SignedIn() {
  if (!platform.Token().empty()) co_return true;
  // Who has chosen another world still wants to go there.
  bool hasChosen = hasMasterData && World->WorldMasterId != platform.WorldMasterId();
  if (!hasChosen) World = WorldViewModel();
  auto sign = layout.ShowLoading();  // the platform may take its time
  auto result = co_await platform.SignInAsync();
  sign.reset();
  hasMasterData = false;
  if (result.IsSuccess()) co_return true;
  if (result.FailedReason == SignInFailedReasonTypes::Maintenance) {
    co_await navigator.MoveToScene("Maintenance");
  } else if (ShowUi.Value()) {  // pressed start, and waits
    co_await Tell(navigator, CannotSignIn);
  }
  co_return false;
}

Task<bool> TitleController::MasterData() {
  if (hasMasterData) co_return true;
  co_await loading.LoadMasterDataAsync();
  co_await platform.InitializeInAppPurchaseHandler();
  hasMasterData = true;
  if (!World->WorldMasterId) World = WorldOf(memoryDB, platform.WorldMasterId());
  RefreshModel();
  co_return true;
}

Task<bool> TitleController::InWorld() {
  if (co_await platform.LoginWorld(World->WorldMasterId)) co_return true;
  if (platform.Token().empty()) co_await Tell(navigator, CannotSignIn);
  co_return false;
}

Task<> TitleController::ToHome() {
  // Whoever is welcomed at home receives the day's bonuses there, after that.
  if (tutorials.TryGetRequiredTutorial(GuidePerformanceAt::HomeStart).IsRequired)
    co_return co_await MoveToHome(navigator);
  auto bonuses = co_await stamps.Receive();
  if (!bonuses) co_return;
  auto args = std::make_shared<HomeArgs>();
  args->ShouldShowNews = args->ShouldVerifySubscription = true;
  for (auto& result : *bonuses) args->LoginBonusResults.push_back(result);
  co_await MoveToHome(navigator, std::move(args));
}

Task<> TitleController::OpenMenuWindow() {
  co_await OpenTitleMenuWindow(navigator, World);
  RefreshModel();
}

Task<> TitleController::OpenWorldSelectionWindow() {
  if (!World->WorldMasterId) co_return;
  World = co_await ChooseWorld(navigator, memoryDB, *World);
  RefreshModel();
}
