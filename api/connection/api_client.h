#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "api/connection/result.h"
#include "api/endpoints/op.h"
#include "api/records/api_response.h"
#include "api/records/codec.h"
#include "api/records/json.h"
#include "base/container.h"
#include "base/kept.h"
#include "base/patience.h"
#include "base/signal.h"
#include "base/task.h"

class IClientBuild;
class IConnectionManager;
class IErrorHandler;
class IRecordStore;
class IRequestTracker;

/// One call of the server, ready to be sent.
struct ApiCall {
  std::string_view Name;
  bool IsPost{};
  std::string Address;  // behind the server's own
  std::optional<std::string> Body;
  std::optional<std::string> Payload;  // the body as the request log shows it
  StopToken Stop;
  op::Sending Sending{};
  bool IsQuiet{};  // see `RequestParameters`
  bool (*IsRefusal)(const void* response){};
};

/// Whether a call was refused by what it was answered, and not by a fault.
template <class R>
bool IsRefusal(const R& result) {
  auto fails = [](auto status) { return status != decltype(status)::Success; };
  if constexpr (requires { result->IsSuccess; }) return !result->IsSuccess;
  else if constexpr (requires { decltype(result->Status)::Success; }) return fails(result->Status);
  else if constexpr (requires { decltype(result->Type)::Success; }) return fails(result->Type);
  else return false;
}

/// The game's server. Its operations stand in api/endpoints, and are called with their arguments and, if need be, a
/// token that ends the call:
///
///   auto levelled = co_await api(PostApiCharacterLevelup, character->Id, level, std::nullopt);
///
/// When the result is there, the store holds the rows of the answer and its notifications have been told. The caller
/// may be stopped meanwhile: the answer is taken in all the same.
class IApiClient {
 public:
  virtual ~IApiClient() = default;

  template <class R, class... A>
  Task<Result<R>> operator()(const Op<R(A...)>& op, std::type_identity_t<A>... arguments, StopToken stop = {}) {
    return Finish<R>(Prepare(op, std::move(stop), arguments...));
  }
  template <class R, class... A, class G>
  Task<Result<R>> operator()(const Op2<R(A...), G>& op, std::type_identity_t<A>... arguments, StopToken stop = {}) {
    return Finish<R>(Prepare(op.First, std::move(stop), arguments...));
  }
  template <class R, class... A, class F>
  Task<Result<R>> operator()(const Op2<F, R(A...)>& op, std::type_identity_t<A>... arguments, StopToken stop = {}) {
    return Finish<R>(Prepare(op.Second, std::move(stop), arguments...));
  }

  /// Tells the server what the player has seen, or chosen in passing. Whoever awaits it goes on after a second at the
  /// latest, and the call by itself. Where it fails, the player hears nothing of it. The token breaks it off.
  template <class R, class... A>
  Task<> Note(const Op<R(A...)>& op, std::type_identity_t<A>... arguments, StopToken stop = {}) {
    constexpr double Patience = 1;
    return EndWaitAfter(Patience, Finish<R>(Quiet(Prepare(op, std::move(stop), arguments...))));
  }
  /// For work that goes on while the player does something else, such as to bring what will be needed soon. They hear
  /// nothing of it, neither that it takes long nor that it fails: no page waits for it without a sign of its own.
  template <class R, class... A>
  Task<Result<R>> Meanwhile(const Op<R(A...)>& op, std::type_identity_t<A>... arguments) {
    return Finish<R>(Quiet(Prepare(op, {}, arguments...)));
  }

  /// The addresses of all other services. Empty until it has been loaded.
  const one<OndravaEnvironmentConfiguration>& Environment() const { return environment; }
  const std::string& AssetsVersion() const { return assetsVersion; }
  /// Throws when it cannot be loaded.
  virtual Task<> LoadEnvironment() = 0;
  /// The address of the environment document in place of the build's own.
  std::string ServerEnvironmentUrl;

  /// What an answer tells the player besides its result.
  Signal<std::vector<INotificationContent>> OnNotificated;

 protected:
  struct Outcome {
    std::vector<ApiError> Errors;
    std::optional<int> StatusCode;
  };
  /// Sends the call and fills an `ApiResponse`, whose parts are given.
  virtual Task<Outcome> Send(ApiCall call, std::span<const records::Field> parts, std::shared_ptr<void> response) = 0;

  one<OndravaEnvironmentConfiguration> environment;
  std::string assetsVersion;

 private:
  template <class F, class... A>
  static ApiCall Prepare(const Op<F>& op, StopToken stop, const A&... arguments) {
    using Result = typename Op<F>::Result;
    ApiCall call{.Name = op.Name,
                 .IsPost = op.IsPost(),
                 .Stop = std::move(stop),
                 .Sending = op.Sending,
                 .IsRefusal = [](const void* response) {
                   return ::IsRefusal(static_cast<const ApiResponse<Result>*>(response)->Result);
                 }};
    std::vector<op::Texts> texts;
    auto places = op::Places(op.Path);
    auto add = [&](const auto& argument) {
      if (texts.size() < places) {
        if constexpr (requires { op::TextsOf(argument); }) texts.push_back(op::TextsOf(argument));
      } else {
        call.Body = WriteMessagePack(argument);
        call.Payload = PrintRecord(argument);
      }
    };
    (add(arguments), ...);
    call.Address = op::Url(op.Path, texts);
    return call;
  }

  static ApiCall Quiet(ApiCall call) {
    call.IsQuiet = true;
    return call;
  }
  template <class R>
  Task<Result<R>> Finish(ApiCall call) {
    auto response = std::make_shared<ApiResponse<R>>();
    auto outcome = co_await Send(std::move(call), records::PartsOf<R>, response);
    if (!outcome.Errors.empty()) co_return Result<R>{std::move(outcome.Errors), {}, outcome.StatusCode};
    co_return Result<R>{{}, std::move(response->Result), outcome.StatusCode};
  }
};

class ApiClient : public Kept, public IApiClient, public IDisposable {
 public:
  using Exposes = Interfaces<IApiClient>;

  ApiClient(IClientBuild& build, IConnectionManager& connection, IRecordStore& store, IRequestTracker& tracker,
            IErrorHandler& errors);
  Task<> LoadEnvironment() override;
  void Dispose() override { calls.StopAll(); }

 private:
  Task<Outcome> Send(ApiCall call, std::span<const records::Field> parts, std::shared_ptr<void> response) override;
  Task<Outcome> Run(ApiCall call, std::span<const records::Field> parts, std::shared_ptr<void> response);
  Task<Outcome> Miss(op::Sending sending, bool isQuiet);
  Outcome Report(ApiError failure, op::Sending sending = op::Sending::Reads);
  Outcome Process(int request, const struct HttpResponse& answer, std::span<const records::Field> parts, void* response,
                  bool isQuiet = false);
  Outcome Refuse(const std::vector<one<Fault>>& faults, int statusCode, bool isQuiet);

  IClientBuild& build;
  IConnectionManager& connection;
  IRecordStore& store;
  IRequestTracker& tracker;
  IErrorHandler& errors;
  TaskOwner calls;
};
