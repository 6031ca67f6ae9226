#include "api/connection/connection_manager.h"

#include <array>
#include <charconv>
#include <cstdio>

#include <fmt/format.h>

#include "api/connection/game_zone.h"
#include "base/error.h"
#include "base/log.h"
#include "base/loop.h"

namespace {

constexpr int MaxRetries = 5;
constexpr double SecondsBeforeRetry = 5, SecondsToAcknowledge = 10, SecondsUntilSlow = 1;

std::string_view NameOf(GamePlatforms platform) {
  switch (platform) {
    case GamePlatforms::Vantor: return "vantor";
    case GamePlatforms::GooglePlay: return "google-play";
    case GamePlatforms::AppStore: return "app-store";
    default: throw Error(Error::Kinds::NotImplemented, "the build names no platform");
  }
}

std::string_view NameOf(GameDevices device) {
  switch (device) {
    case GameDevices::Pc: return "web";
    case GameDevices::Sp: return "sp";
    case GameDevices::Client: return "client";
    case GameDevices::AppStore: return "app-store";
    case GameDevices::GooglePlay: return "google-play";
    default: throw Error(Error::Kinds::NotImplemented, "the build names no device");
  }
}

/// An ISO text that names no zone is meant in the game's.
std::optional<Instant> ReadIsoDate(const std::string& text) {
  GameDate date;
  int length{};
  std::sscanf(text.c_str(), "%d-%d-%d%*1[T ]%d:%d:%d%n", &date.Year, &date.Month, &date.Day, &date.Hour, &date.Minute,
              &date.Second, &length);
  auto universal = FromIso(text);
  return universal && std::size_t(length) == text.size() ? date.ToInstant() : universal;
}

/// "Tue, 22 Dec 2026 23:05:00 GMT", or an ISO text.
std::optional<Instant> ReadDate(const std::string& text) {
  constexpr std::string_view Months = "JanFebMarAprMayJunJulAugSepOctNovDec";
  int day{}, year{}, hour{}, minute{}, second{};
  char month[4]{};
  if (std::sscanf(text.c_str(), "%*3s, %d %3s %d %d:%d:%d GMT", &day, month, &year, &hour, &minute, &second) != 6) {
    return ReadIsoDate(text);
  }
  return FromIso(
      fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}Z", year, Months.find(month) / 3 + 1, day, hour, minute, second));
}

std::optional<int> ReadNumber(std::string_view text) {
  int number{};
  auto [end, error] = std::from_chars(text.begin(), text.end(), number);
  return error == std::errc() && end == text.end() ? std::optional(number) : std::nullopt;
}

bool IsTrue(std::string_view text) { return std::ranges::equal(text, std::string_view("true"), {}, ::tolower); }

/// The server may have carried it out, and would do so a second time. Where nobody waits, nobody needs to know.
bool EndsInDoubt(const RequestParameters& lost) {
  return lost.Sending == op::Sending::LookedAfter || (lost.Sending == op::Sending::Once && !lost.IsQuiet);
}

std::unexpected<ApiError> Failure(FailureReasons reason, std::string message = {}) {
  return std::unexpected(ApiError{reason, std::move(message)});
}

}  // namespace

ApiError OfUnknownOutcome() {
  return {FailureReasons::Unknown, "通信が途切れ、結果を確認できませんでした。\nタイトルに戻って確認します。"};
}

/// Counts a request for which somebody waits among the slow ones, from `SecondsUntilSlow` on until it ends.
class OndravaNetworkUtilizationManager::SlowMark {
 public:
  explicit SlowMark(OndravaNetworkUtilizationManager& manager) : manager(manager) { waiting = WaitUntilSlow(); }
  ~SlowMark() {
    waiting.Stop();
    if (isSlow) Count(-1);
  }

 private:
  Task<> WaitUntilSlow() {
    co_await Delay(SecondsUntilSlow, TimeKind::Unscaled);
    isSlow = true;
    Count(1);
  }
  void Count(int change) {
    manager.slowRequests += change;
    manager.OnSlowRequestStateChanged = manager.slowRequests > 0 ? SlowRequestState::Slow : SlowRequestState::Fast;
  }

  OndravaNetworkUtilizationManager& manager;
  Task<> waiting;
  bool isSlow = false;
};

OndravaNetworkUtilizationManager::OndravaNetworkUtilizationManager(IClientBuild& build, IHttp& http,
                                                                   IRequestTracker& tracker,
                                                                   IAdjustedTimeOnEntry& adjustedTime,
                                                                   IFunctionBlockerOnEntry& functionBlocker)
    : http(http),
      tracker(tracker),
      adjustedTime(adjustedTime),
      functionBlocker(functionBlocker),
      platformName(NameOf(build.GamePlatform)),
      deviceName(NameOf(build.GameDevice())),
      versionCode(build.VersionCode) {}

Task<Answer> OndravaNetworkUtilizationManager::MakeRequest(HttpRequest request, RequestParameters parameters,
                                                           StopToken stop) {
  using enum FailureReasons;
  // The query of a file's address is what opens it.
  auto shown = parameters.IsExternal ? request.Url.substr(0, request.Url.find('?')) : request.Url;
  auto id = parameters.RequestId ? *parameters.RequestId
                                 : tracker.TrackRequestStarted(request.Method, shown, "<Unnamed>", std::nullopt);
  SameGame isInGame;
  SamePlayer isTheirs;
  auto hasLeft = [&] { return !parameters.IsExternal && !(isInGame && isTheirs); };
  auto token = getToken();
  request.IsCall = !parameters.IsExternal;
  if (parameters.IsQuiet) request.Abort = stop;
  bool changesSomething = parameters.Sending != op::Sending::Reads, mayHaveArrived = false;
  bool isAwaited = parameters.Sending == op::Sending::LookedAfter || !parameters.IsQuiet;  // also in silence
  std::optional<SlowMark> slow;
  if (isAwaited) slow.emplace(*this);
  auto leaving = SameGame::WhenOver([&] { slow.reset(); });  // the title waits for nothing of the game
  SameEntry isTimely;
  auto missAnswer = [&] {  // whatever it was asked, it may tell of changes
    if (!parameters.IsExternal && isTheirs) OnAnswerMissed();
  };
  auto leave = [&] {
    if (changesSomething && isTheirs && isTimely) OnChangeMissed();
    if (changesSomething) missAnswer();
    return Failure(Ended);
  };
  std::optional<Change> change;
  if (changesSomething && isAwaited) change.emplace(*this);
  for (int retries = 0;; ++retries) {
    auto sending = http.Send(Dressed(request, parameters));
    tracker.TrackRequestSent(id);
    auto response = co_await std::move(sending);
    if (response.State == HttpState::Finished) {
      if (!parameters.RequestId) tracker.TrackRequestFinished(id);
      OnConnectionStateChanged = ConnectionState::Connected;
      if (parameters.IsExternal) co_return response;
      // At the title the same player still wants to know what they have received, but no more whether they may enter.
      bool isRefused = response.StatusCode == 401 || response.StatusCode == 403;
      if (!isTimely && changesSomething) missAnswer();  // of what has just been read
      if (!isTheirs || !isTimely || (isRefused && getToken() != token)) co_return Failure(Ended);
      if (mayHaveArrived) OnAnswerMissed();
      auto answer = Receive(std::move(response));
      if (answer) answer->IsRepeated = changesSomething && mayHaveArrived;
      co_return answer;
    }
    if (response.State == HttpState::Aborted) {
      Log::Warning("Request Aborted");
      missAnswer();
      co_return Failure(Aborted, "Request Aborted");
    }

    Log::Warning(fmt::format("Request Error {}", response.Error));
    OnConnectionStateChanged = ConnectionState::NotConnected;
    tracker.TrackRequestFailedNoConnection(id);
    if (hasLeft()) co_return leave();
    mayHaveArrived |= response.State != HttpState::NotConnected;
    if (mayHaveArrived && EndsInDoubt(parameters)) {
      if (parameters.Sending == op::Sending::Once) OnChangeMissed();
      co_return std::unexpected(OfUnknownOutcome());
    }
    if (parameters.IsQuiet) {
      missAnswer();
      co_return Failure(Ended);
    }
    slow.reset();  // now it waits for the player
    if (!co_await AskToRetry() || retries == MaxRetries) {
      OnServerException({});
      co_return Failure(Failed, "サーバーに接続できませんでした。");
    }
    if (!hasLeft()) slow.emplace(*this);
    if (!stop.stop_requested()) co_await Delay(SecondsBeforeRetry, TimeKind::Unscaled);
    if (hasLeft()) co_return leave();
    if (stop.stop_requested()) co_return Failure(Ended);
  }
}

HttpRequest OndravaNetworkUtilizationManager::Dressed(HttpRequest request, const RequestParameters& parameters) const {
  auto& headers = request.Headers;
  if (!parameters.IsExternal) {
    if (!headers.Find("Accept")) headers.emplace_back("Accept", "application/vnd.msgpack");
    auto token = getToken();
    if (!parameters.IsAnonymous && !token.empty()) headers.emplace_back("Authorization", "Bearer " + token);
    headers.emplace_back("X-Platform", platformName);
    headers.emplace_back("X-Device", deviceName);
    headers.emplace_back("X-Rating", "normal");
    headers.emplace_back("x-client-version", std::to_string(versionCode));
    if (!masterDataVersion.empty()) headers.emplace_back("x-masterdata-version", masterDataVersion);
  }
  if (request.Method == HttpMethod::Get) request.Body.reset();
  if (request.Body && !headers.Find("Content-Type")) headers.emplace_back("Content-Type", "application/vnd.msgpack");
  return request;
}

/// Asks the player, and gives up when nobody takes charge of it.
Task<bool> OndravaNetworkUtilizationManager::AskToRetry() {
  RetryViewModel prompt;
  OnRetry(prompt);
  co_await Until([&] { return prompt.AckSource.IsCompleted(); }, SecondsToAcknowledge);
  if (!prompt.AckSource.IsCompleted()) {
    Log::Warning("Can not retry");
    prompt.AckSource.Complete();
    prompt.RetrySource.Complete(false);
  }
  bool again = co_await prompt.RetrySource;
  OnRetry.Forget([](auto& open) { return open.RetrySource.IsCompleted(); });
  co_return again;
}

/// What the game server says besides its answer.
Answer OndravaNetworkUtilizationManager::Receive(HttpResponse response) {
  using enum FailureReasons;
  auto& headers = response.Headers;
  ReadClock(headers);
  ReadMasterData(headers);
  if (IsTrue(headers.Find("x-maintenance").value_or(""))) {
    OnMaintenance({.Until = ReadDate(headers.Find("x-maintenance-until").value_or(""))});
    return Failure(Ended);
  }
  auto closed = ReadNumber(headers.Find("x-fm").value_or(""));
  if (closed) functionBlocker.UpdateFunctionMaintenanceFlags(*closed);

  if (response.StatusCode == 403) {
    OnAuthorizationFailed({});
    return Failure(LoggedInElsewhere, "このアカウントは別の端末でログインしたため、\n再ログインが必要です。");
  }
  if (response.StatusCode == 401) {
    OnAuthorizationFailed({});
    return Failure(SessionExpired, "日跨ぎしたため、\n再ログインが必要です。");
  }
  ReadVersions(headers);
  return response;
}

void OndravaNetworkUtilizationManager::ReadClock(const HttpHeaders& headers) {
  if (auto warped = headers.Find("x-timewarp-date")) {
    if (auto date = ReadDate(*warped)) adjustedTime.SetServerWarpedDate(*date);
  } else if (auto date = ReadDate(headers.Find("date").value_or(""))) {
    adjustedTime.SetServerDate(*date);
  }
}

/// The new version is told to the server once its package has been loaded.
void OndravaNetworkUtilizationManager::ReadMasterData(const HttpHeaders& headers) {
  auto version = headers.Find("x-masterdata-version"), source = headers.Find("x-masterdata-source");
  if (version && source) OnNewMasterDataAvailable({.Version = *version, .Source = *source});
}

void OndravaNetworkUtilizationManager::ReadVersions(const HttpHeaders& headers) {
  if (auto newest = ReadNumber(headers.Find("x-client-version").value_or("")); newest > versionCode) {
    Log::Info(fmt::format("Found new version: {}. current version: {}", *newest, versionCode));
    OnNewVersionAvailable({});
  }
  auto assets = headers.Find("x-assets-version");
  if (!assets || *assets == assetsVersion) return;
  auto before = std::exchange(assetsVersion, *assets);
  if (!before.empty()) OnNewAssetsAvailable({});
}

Task<std::expected<std::string, std::string>> IConnectionManager::DownloadFile(std::string url, bool isQuiet) {
  auto answer = co_await MakeRequest({.Url = std::move(url)}, {.IsExternal = true, .IsQuiet = isQuiet});
  if (!answer) co_return std::unexpected(answer.error().Message);
  if (answer->StatusCode / 100 == 2) co_return std::move(answer->Body);
  co_return std::unexpected(fmt::format("the file host answers {}", answer->StatusCode));
}
