#pragma once

#include <expected>
#include <functional>
#include <optional>
#include <string>
#include <variant>

#include "api/connection/adjusted_time.h"
#include "api/connection/client_build.h"
#include "api/connection/function_blocker.h"
#include "api/connection/request_tracker.h"
#include "api/connection/result.h"
#include "api/endpoints/op.h"
#include "api/records/codec.h"
#include "base/kept.h"
#include "base/same.h"
#include "base/stream.h"
#include "engine/http.h"

enum class ConnectionState { Connected = 1, NotConnected = 2 };
enum class SlowRequestState { Fast = 1, Slow = 2 };

/// Newer definitions of the game, and where their package lies.
struct NewMasterDataInfo {
  std::string Version, Source, SasToken;
};

struct MaintenanceViewModel {
  std::optional<Instant> Until;
};

/// A lost connection. Who asks the player completes `AckSource` within ten seconds, and then `RetrySource` with the
/// answer.
struct RetryViewModel {
  OneShot<> AckSource;
  OneShot<bool> RetrySource;
};

struct RequestParameters {
  /// Without the player's token.
  bool IsAnonymous = false;
  /// To a file host: without any of the client's headers, and its answer says nothing about the game server.
  bool IsExternal = false;
  /// The number of an entry in the request log that is open already.
  std::optional<int> RequestId;
  op::Sending Sending = op::Sending::Reads;
  /// Nobody waits for it: when it is lost, the player is asked nothing.
  bool IsQuiet = false;
};

/// Of what must not reach the server twice, when its answer was lost or cannot be read.
ApiError OfUnknownOutcome();

struct ServerResponse : HttpResponse {
  ServerResponse(HttpResponse response = {}) : HttpResponse(std::move(response)) {}
  /// It changes something, and was sent again since its first answer was lost.
  bool IsRepeated = false;
};
using Answer = std::expected<ServerResponse, ApiError>;

/// An entry into the game: the player's rows are read anew. What earlier calls answer from then on is older than these.
using SameEntry = Same<struct AnEntry>;

class IConnectionManager {
 public:
  virtual ~IConnectionManager() = default;

  /// `getToken` gives the player's access token, empty while signed out.
  virtual void Initialize(std::function<std::string()> getToken) = 0;

  /// Asks the player whenever the connection is lost, and sends again. The token ends this, but aborts no request for which
  /// somebody waits. It belongs to whoever plays now: an answer that comes when somebody else does is nobody's.
  virtual Task<Answer> MakeRequest(HttpRequest request, RequestParameters parameters = {}, StopToken stop = {}) = 0;

  /// Later requests tell the server that the client has these definitions.
  virtual void SetMasterDataVersion(std::string version) = 0;

  /// A file with one value, such as the frames of a scene:
  /// `auto frames = co_await connection.DownloadAsync<list<one<SceneFrameMaster>>>(url);`
  template <class T>
  Task<std::expected<T, std::string>> DownloadAsync(std::string url, bool isQuiet = false);

  Property<ConnectionState> OnConnectionStateChanged{ConnectionState::Connected};
  /// Somebody has been waiting for an answer for a while.
  Property<SlowRequestState> OnSlowRequestStateChanged{SlowRequestState::Fast};
  /// Somebody waits for the server, which has been asked to change something, or looks what has come of it.
  Property<bool> IsChanging;
  class Change {
   public:
    explicit Change(IConnectionManager& connection) : connection(connection) { Count(1); }
    Change(const Change&) = delete;
    ~Change() { Count(-1); }
    /// Nobody will know. In the next game the player's rows have told it.
    void Miss() const {
      if (isTimely) connection.OnChangeMissed();
    }

   private:
    void Count(int change) { connection.IsChanging = (connection.changes += change) > 0; }

    IConnectionManager& connection;
    SameEntry isTimely;
  };

  // Newcomers are told the last of each, and every open prompt.
  Replay<std::monostate> OnAuthorizationFailed, OnServerException, OnNewVersionAvailable, OnNewAssetsAvailable;
  Replay<NewMasterDataInfo> OnNewMasterDataAvailable;
  Replay<MaintenanceViewModel> OnMaintenance;
  Replay<RetryViewModel> OnRetry{Replay<RetryViewModel>::What::All};

  /// Nobody will hear what a change has brought, and the player is on the way to the title, where their rows tell.
  Signal<> OnChangeMissed;
  /// An answer of the game was lost. Each may tell of changes, also of those that come with a new day.
  Signal<> OnAnswerMissed;

 private:
  Task<std::expected<std::string, std::string>> DownloadFile(std::string url, bool isQuiet);

  int changes = 0;
};

/// The one way by which requests leave the client.
class OndravaNetworkUtilizationManager : public Kept, public IConnectionManager {
 public:
  using Exposes = Interfaces<IConnectionManager>;

  OndravaNetworkUtilizationManager(IClientBuild& build, IHttp& http, IRequestTracker& tracker,
                                   IAdjustedTimeOnEntry& adjustedTime, IFunctionBlockerOnEntry& functionBlocker);

  void Initialize(std::function<std::string()> getToken) override { this->getToken = std::move(getToken); }
  Task<Answer> MakeRequest(HttpRequest request, RequestParameters parameters, StopToken stop) override;
  void SetMasterDataVersion(std::string version) override { masterDataVersion = std::move(version); }

 private:
  class SlowMark;
  HttpRequest Dressed(HttpRequest request, const RequestParameters& parameters) const;
  Answer Receive(HttpResponse response);
  void ReadClock(const HttpHeaders& headers);
  void ReadMasterData(const HttpHeaders& headers);
  void ReadVersions(const HttpHeaders& headers);
  Task<bool> AskToRetry();

  IHttp& http;
  IRequestTracker& tracker;
  IAdjustedTimeOnEntry& adjustedTime;
  IFunctionBlockerOnEntry& functionBlocker;
  const std::string_view platformName, deviceName;
  const int versionCode;
  std::function<std::string()> getToken = [] { return std::string(); };
  std::string masterDataVersion, assetsVersion;
  int slowRequests = 0;
};

template <class T>
Task<std::expected<T, std::string>> IConnectionManager::DownloadAsync(std::string url, bool isQuiet) {
  auto file = co_await DownloadFile(std::move(url), isQuiet);
  if (!file) co_return std::unexpected(file.error());
  co_return co_await InBackground([bytes = std::move(*file)] { return ReadMessagePack<T>(bytes); });
}
