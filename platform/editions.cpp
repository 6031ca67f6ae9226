/*
 * Gives the editions what differs between them: how a player is identified, when the store starts,
 * which endpoint takes receipts and what a newer client means. RegisterPlatform picks one edition
 * from the running platform and, on Android, the configured one. The desktop edition starts its
 * store within the sign-in, because the store may know the viewer id. Vantor on Android signs in
 * first and hands that login to the store. Both keep the start in opening, where
 * PlatformBase::OpenStore can join it or try again.
 */
#include "platform/editions.h"

#include <algorithm>
#include <array>

#include <fmt/format.h>

#include "api/endpoints/debug.h"
#include "api/endpoints/goods.h"
#include "api/store/memory_db.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "base/patience.h"
#include "base/random.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "engine/files.h"
#include "engine/http.h"

// Unknown arguments are skipped, a missing flag leaves its field empty, and when a flag is
// repeated the last one counts.
CommandLineArguments CommandLineArguments::Read(const std::vector<std::string>& arguments) {
  CommandLineArguments read;
  const std::pair<std::string_view, std::string*> flags[] = {{"-viewer_id", &read.ViewerId},
                                                             {"-onetime_token", &read.OnetimeToken},
                                                             {"-access_token", &read.AccessToken},
                                                             {"-open_id", &read.OpenId},
                                                             {"-pf_access_token", &read.PfAccessToken}};
  for (auto& argument : arguments) {
    auto flag = std::ranges::find_if(flags, [&](auto& each) { return argument.starts_with(each.first); });
    if (flag == std::end(flags)) continue;
    // "-viewer_id" has 10 characters, so "-viewer_id=42" gives 11 and substr(11) is "42". With
    // nothing behind the "=", or no "=" at all, the field becomes empty.
    auto valueAt = flag->first.size() + 1;  // behind the "="
    *flag->second = valueAt < argument.size() ? argument.substr(valueAt) : "";
  }
  return read;
}

/// Whoever can't be sold anything still plays, as long as somebody else knows who they are.
Task<SignInResult> VantorClientPlatform::SignInAsync() {
  constexpr double Patience = 10;
  // Held in a member, so a start that outlasts the wait below is not lost: OpenStore waits for the
  // same one later.
  opening = StartStore();
  // Without a viewer id from the launcher only the store can name the player, so this waits for
  // the store's own end. Otherwise the launcher's id is there to fall back on.
  if (launcher.ViewerId.empty()) (void)co_await OnItsOwn(opening);
  else co_await EndWaitAfter(Patience, opening);
  auto viewer = handler.ViewerId();
  co_return co_await SignIn(viewer.empty() ? launcher.ViewerId : viewer, launcher.OnetimeToken);
}

Task<bool> VantorClientPlatform::StartStore() {
  IVantorStore::Credentials player{.OpenId = launcher.OpenId,
                                   .AccessToken = launcher.PfAccessToken,
                                   .PurchaseToken = configuration.VantorClientIAPToken,
                                   .IsSandbox = configuration.IsSandbox};
  // The definitions of the game come only after the sign-in, so the products stand in a list of their own.
  std::string products = std::string(api.Environment()->StaticContentUrl) + "vantor_products.json.gz";
  // The file name is joined without a separator, so StaticContentUrl has to end with its own
  // slash.
  return handler.Initialize(std::move(player), std::move(products));
}

void VantorClientPlatform::NavigateNewVersion() { Engine::Main().Quit(); }  // the launcher brings it

Task<VantorProcessReceiptResults> VantorClientPlatform::PostPurchase(StorePurchase purchase) {
  return PostReceipt(PostApiPaymentVantorGameplayerProcessReceipt, std::move(purchase));
}

Task<SignInResult> VantorAndroidPlatform::SignInAsync() {
  auto loggedIn = co_await sdk.LogIn({.ApplicationId = std::to_string(configuration.VantorAndroidApplicationId),
                                      .ConsumerKey = configuration.VantorAndroidConsumerKey,
                                      .ConsumerSecret = configuration.VantorAndroidConsumerSecret,
                                      .IsSandbox = configuration.IsSandbox});
  if (!loggedIn) {
    Log::Error("VantorGamesStore Login failed : " + loggedIn.error());
    co_return ProcessAuthResult({});
  }
  // StartStore takes its credentials from here. It is set before the server is asked, so it stays
  // even when that request fails.
  login = *loggedIn;
  std::string server(api.Environment()->BackendUrl);
  auto path = server.find('/', server.find("//") + 2);
  auto answer = co_await sdk.MakeRequest(server.substr(0, path) + "/api/Account/Vantor/auth");
  if (!answer) {
    Log::Error("MakeRequest Login failed : " + answer.error());
    co_return ProcessAuthResult({});
  }
  // A single argument selects the overload that decodes the body, not the one that asks the server
  // with a viewer id.
  co_return SignIn(*answer);
}

Task<> VantorAndroidPlatform::InitializeInAppPurchaseHandler() {
  opening = StartStore();
  (void)co_await OnItsOwn(opening);
}

Task<bool> VantorAndroidPlatform::StartStore() {
  if (!login) {
    Log::Error("not set openId and accessToken");
    co_return false;
  }
  co_return co_await handler.Initialize({.OpenId = login->OpenId,
                                         .AccessToken = login->AccessToken,
                                         .PurchaseToken = configuration.VantorAndroidIAPToken,
                                         .IsSandbox = configuration.IsSandbox});
}

Task<VantorProcessReceiptResults> VantorAndroidPlatform::PostPurchase(StorePurchase purchase) {
  return PostReceipt(PostApiPaymentVantorAndroidProcessReceipt, std::move(purchase));
}

void VantorAndroidPlatform::Open(IVantorGamesSdk::Page page) {
  // The task is a parameter and not a capture: parameters live in the coroutine's frame, while the
  // lambda itself is gone at the end of this statement. Nobody awaits the result, so a failure is
  // only logged.
  [](Task<std::expected<void, std::string>> opening) -> Task<> {
    auto opened = co_await std::move(opening);
    if (!opened) Log::Error("The platform's page did not open: " + opened.error());
  }(sdk.OpenPage(page))
                                                            .Forget();
}

void IAndroidNotifications::Prepare() {
  if (!AreAllowed()) Ask();
  Register({"high", "重要通知", "緊急性の高い通知", true});
  Register({"normal", "通常通知", "普通の通知"});
}

Task<> WebGLPlatform::Initialize() {
  auto settings = co_await page.GetConfigurationAsync();
  api.ServerEnvironmentUrl = settings.backendUrl + "/api/Environment/EnvConfiguration";
}

Task<VantorProcessReceiptResults> WebGLPlatform::PostPurchase(StorePurchase purchase) {
  return PostReceipt(PostApiPaymentVantorWebProcessReceipt, std::move(purchase));
}

Task<SignInResult> WebGLOrStandalonePlatform::SignInAsync() {
  bool isInside = co_await page.IsInsideIframeAsync();
  co_return co_await (isInside ? SignInThroughFrame(page) : SignInByDeviceUniqueIdentifier());
}

void PhonePlatform::NavigateNewVersion() { Log::Warning("The phone's store brings the new version"); }

Task<> AppStorePlatform::InitializeInAppPurchaseHandler() {
  handler.Initialize().Forget();  // nobody waits for a phone's store
  co_return;
}

Task<> GooglePlayStorePlatform::InitializeInAppPurchaseHandler() {
  handler.Initialize().Forget();
  co_return;
}

// Signs in by the account or user of the settings file, and by the device where the file is absent
// or both ids are 0. A file that is there but is no JSON object throws, so a typing error does not
// quietly sign in somebody else.
Task<SignInResult> EditorPlatform::SignInAsync() {
  EnvironmentSettings settings;
  std::string path = Files::DataFolder() + "/Configuration/env-settings.json";
  if (auto file = Files::Read(path)) {
    auto tree = ReadJson(*file);
    if (!tree || !tree->IsObject()) throw Error(Error::Kinds::Format, "failed deserialize " + path);
    FromValue(*tree, settings);
  } else {
    Log::Warning("env-settings.json was not found. Using default environment settings");
  }
  if (!settings.AccountId && !settings.VantorUserId) co_return co_await SignInByDeviceUniqueIdentifier();

  // AccountId goes first: with AccountId 5 and VantorUserId 9, only the token for account 5 is
  // asked for.
  auto signedIn = co_await (settings.AccountId ? api(PostApiDebugGetAccessToken, settings.AccountId, std::nullopt)
                                               : api(PostApiDebugGetToken, std::to_string(settings.VantorUserId)));
  if (!signedIn || !signedIn.Data) co_return {SignInFailedReasonTypes::NotAuthenticated};
  player.Token = signedIn->Token;
  player.WorldMasterId = signedIn->WorldId;
  constexpr std::array Names{"あおい", "ひなた", "みお",   "ゆい", "さくら", "りん",
                             "かえで", "ことね", "つむぎ", "なぎ", "ほのか"};
  // The debug answer fills only token and world here. Name and birthday are made up just where
  // they are empty, so signing in again keeps them.
  if (player.NickName.empty()) player.NickName = Names[Random::Index(Names.size())];
  if (!player.Birthday) player.Birthday = std::chrono::year_month_day(std::chrono::January / 1 / 2000);
  co_return {};
}
void EditorPlatform::NavigateNewVersion() { Log::Warning("Build the new version"); }

void RegisterPlatform(Scope& root, RunningPlatform running, GamePlatforms configured) {
  // The type travels as an empty type_identity value, since a lambda's template parameter is
  // awkward to name in a call.
  auto choose = [&]<class Edition>(std::type_identity<Edition>) {
    Log::Info(fmt::format("{} is selected", TypeName<Edition>()));
    root.Single<Edition>();
  };
  // The configured platform matters on Android alone. There is no default, so a compiler can warn
  // about a new enumerator; whatever returns no edition reaches the throw at the end.
  switch (running) {
    case RunningPlatform::DesktopPlayer:
    case RunningPlatform::MacDesktopPlayer: return choose(std::type_identity<VantorClientPlatform>{});
    case RunningPlatform::WindowsEditor: return choose(std::type_identity<EditorPlatform>{});
    case RunningPlatform::Ios: return choose(std::type_identity<AppStorePlatform>{});
    case RunningPlatform::Browser: return choose(std::type_identity<WebGLPlatform>{});
    case RunningPlatform::Android:
      if (configured == GamePlatforms::GooglePlay) return choose(std::type_identity<GooglePlayStorePlatform>{});
      if (configured == GamePlatforms::Vantor) return choose(std::type_identity<VantorAndroidPlatform>{});
      throw Error(Error::Kinds::Argument,
                  fmt::format("unsupported gamePlatform {} on android", static_cast<int>(configured)));
    case RunningPlatform::MacEditor: break;
  }
  throw Error(Error::Kinds::Argument, fmt::format("unsupported platform {}", name_of(running)));
}
