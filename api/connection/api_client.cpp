#include "api/connection/api_client.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/client_build.h"
#include "api/connection/connection_manager.h"
#include "api/connection/error_handler.h"
#include "api/connection/record_store.h"
#include "api/connection/request_tracker.h"
#include "base/error.h"
#include "base/log.h"

namespace {

constexpr auto Refused = "うまくいきませんでした。\n時間をおいて、もう一度お試しください。";
constexpr auto RefusedAgain =
    "通信が途切れたため、もう一度送信しました。\nすでに完了していることがあります。画面をご確認ください。";

ApiError Unreadable(op::Sending sending = op::Sending::Reads) {
  bool mayBeDone = sending != op::Sending::Reads;
  return {FailureReasons::Failed,
          mayBeDone ? "サーバーの応答を読み取れませんでした。\nすでに完了していることがあります。画面をご確認ください。"
                    : "サーバーの応答を読み取れませんでした。\n時間をおいて、もう一度お試しください。"};
}

/// A list of an `ApiResponse`, whatever its result.
template <class T>
std::vector<T>& ListOf(std::span<const records::Field> parts, std::string_view name, void* response) {
  auto part = std::ranges::find(parts, name, &records::Field::name);
  return *reinterpret_cast<list<T>*>(static_cast<char*>(response) + part->offset);
}

/// Fills the response. What is wrong with an answer that nobody can read is for the log.
bool Read(const HttpResponse& answer, std::span<const records::Field> parts, void* response) {
  auto type = answer.Headers.Find("content-type").value_or("");
  auto read = records::ReadResponse(type, answer.Body, parts, response);
  if (!read) Log::Error("an answer cannot be read: " + read.error());
  return read.has_value();
}

/// The server may refuse only because it has done it before. Its own words would tell of a failure.
void TellOfRepetition(std::vector<one<Fault>>& faults, bool isRefusal) {
  if (faults.empty() && !isRefusal) return;
  for (auto& fault : faults) Log::Warning("refused when it was sent again: " + std::string(fault->Message));
  Fault told = faults.empty() ? Fault() : *faults.front();
  told.Message = text(RefusedAgain);
  faults = {one(told)};
}

}  // namespace

ApiClient::ApiClient(IClientBuild& build, IConnectionManager& connection, IRecordStore& store, IRequestTracker& tracker,
                     IErrorHandler& errors)
    : build(build), connection(connection), store(store), tracker(tracker), errors(errors) {}

Task<> ApiClient::LoadEnvironment() {
  auto url = ServerEnvironmentUrl.empty() ? build.ServerEnvironmentUrl : ServerEnvironmentUrl;
  auto id = tracker.TrackRequestStarted(HttpMethod::Get, url, "EnvConfiguration", std::nullopt);
  auto answer =
      co_await connection.MakeRequest({.Url = url, .Headers = {{"Accept", "application/json"}}}, {.RequestId = id});

  ApiResponse<one<OndravaEnvironmentConfiguration>> response;
  auto& parts = records::PartsOf<decltype(response.Result)>;
  if (answer && !Read(*answer, parts, &response)) answer = std::unexpected(Unreadable());
  auto outcome = answer ? Process(id, *answer, parts, &response) : Report(answer.error());
  if (!outcome.Errors.empty() || !response.Result) {
    throw Error(Error::Kinds::InvalidOperation, "failed GetEnvironment");
  }
  environment = response.Result;
  assetsVersion = answer->Headers.Find("x-assets-version").value_or("");
}

/// The server has carried out the call whether or not anybody still waits for it, so its answer must be taken in.
Task<ApiClient::Outcome> ApiClient::Send(ApiCall call, std::span<const records::Field> parts,
                                         std::shared_ptr<void> response) {
  auto running = Run(std::move(call), parts, std::move(response));
  calls.Start(running);
  return running;
}

Task<ApiClient::Outcome> ApiClient::Run(ApiCall call, std::span<const records::Field> parts,
                                        std::shared_ptr<void> response) {
  HttpRequest request{.Method = call.IsPost ? HttpMethod::Post : HttpMethod::Get,
                      .Url = environment->BackendUrl + call.Address,
                      .Body = std::move(call.Body)};
  auto id = tracker.TrackRequestStarted(request.Method, request.Url, call.Name, std::move(call.Payload));
  auto answer = co_await connection.MakeRequest(
      std::move(request), {.RequestId = id, .Sending = call.Sending, .IsQuiet = call.IsQuiet}, call.Stop);
  if (!answer) co_return Report(answer.error(), call.Sending);
  if (!Read(*answer, parts, response.get())) co_return co_await Miss(call.Sending, call.IsQuiet);
  if (!answer->IsRepeated) co_return Process(id, *answer, parts, response.get(), call.IsQuiet);

  TellOfRepetition(ListOf<one<Fault>>(parts, "Errors", response.get()), call.IsRefusal(response.get()));
  auto outcome = Process(id, *answer, parts, response.get());
  co_await store.CaughtUp();
  co_return outcome;
}

/// An answer that nobody can read is as good as lost: the server may have carried out the call.
Task<ApiClient::Outcome> ApiClient::Miss(op::Sending sending, bool isQuiet) {
  if (sending == op::Sending::Once && !isQuiet) connection.OnChangeMissed();
  connection.OnAnswerMissed();
  if (isQuiet && sending != op::Sending::LookedAfter) co_return Outcome{{{FailureReasons::Ended}}};
  if (sending == op::Sending::Reads) co_return Report(Unreadable());
  co_await store.CaughtUp();
  co_return Report(IsSentOnce(sending) ? OfUnknownOutcome() : Unreadable(sending), sending);
}

ApiClient::Outcome ApiClient::Report(ApiError failure, op::Sending sending) {
  using enum FailureReasons;
  if (failure.Reason == Aborted || failure.Reason == Ended) return {{std::move(failure)}};
  if (failure.Reason == Unknown && sending == op::Sending::LookedAfter) return {{{Lost}}};

  Log::Write(LogLevel::Exception, failure.Message);
  if (failure.Reason == Failed) {
    errors.ThrowError(failure.Message);
  } else {
    errors.ThrowError(failure.Message, IErrorHandler::ActionTypes::ReturnToTitle);
  }
  return {{std::move(failure)}};
}

/// The store changes first, then the notifications are told, and then the caller goes on.
ApiClient::Outcome ApiClient::Process(int request, const HttpResponse& answer, std::span<const records::Field> parts,
                                      void* response, bool isQuiet) {
  auto& faults = ListOf<one<Fault>>(parts, "Errors", response);
  if (!faults.empty()) {
    tracker.TrackRequestFinished(request);
    return Refuse(faults, answer.StatusCode, isQuiet);
  }

  auto& present = ListOf<IDataObject>(parts, "Present", response);
  auto& deleted = ListOf<one<DeletedDataObject>>(parts, "Deleted", response);
  if (!present.empty() || !deleted.empty()) store.Update(std::move(present), deleted);
  tracker.TrackRequestFinished(request);
  auto& notifications = ListOf<INotificationContent>(parts, "Notifications", response);
  if (!notifications.empty()) OnNotificated(notifications);
  return {{}, answer.StatusCode};
}

/// The player reads what the server says to them; its codes and traces are for the log.
ApiClient::Outcome ApiClient::Refuse(const std::vector<one<Fault>>& faults, int statusCode, bool isQuiet) {
  Outcome outcome{{}, statusCode};
  for (auto& fault : faults) {
    Log::Error(fmt::format("{}: {}\n{}", std::string_view(fault->ErrorCode), std::string_view(fault->Message),
                           std::string_view(fault->StackTrace)));
    if (!isQuiet) errors.ThrowError(fault->Message.empty() ? Refused : std::string(fault->Message));
    outcome.Errors.push_back({FailureReasons::Refused, fault->Message, fault->ErrorCode, fault->StackTrace});
  }
  return outcome;
}
