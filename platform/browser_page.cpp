/*
 * Lets the game put questions to the surrounding web page through C function pointers and await
 * the answers as tasks. Ask() files a handler under a new number and calls the page;
 * JSInterop::Callback() finds the handler by that number, and it completes the task with a result
 * read from the JSON. The map between them has no lock, so questions and answers belong on one
 * thread.
 */
#include "platform/browser_page.h"

#include <functional>
#include <map>

#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"
#include "base/log.h"

namespace {

struct GetVideoUriRequest {
  std::string objectStoreName = "FILE_DATA", assetName{}, dbName = "/idbfs";
  FIELDS(objectStoreName, assetName, dbName)
};
struct GetVideoUriResult {
  std::string videoUri{};
  FIELDS(videoUri)
};
struct GetUseAstcResult {
  bool useAstc = false;
  FIELDS(useAstc)
};
struct IsInsideIframeResult {
  bool insideIframe = false;
  FIELDS(insideIframe)
};

std::map<int, std::function<void(const std::expected<Value, std::string>& answer)>> asked;
int lastNumber = 1;

template <class Result>
Task<Result> Ask(std::function<void(int number, PageFunctions::Entry entry)> question) {
  // A null pointer in Page becomes an empty std::function, which ends here.
  if (!question) throw Error(Error::Kinds::NotImplemented, "there is no page outside the browser");
  OneShot<Result> answered;
  // Filed before the page is called, since it may answer within that very call. The first number
  // given out is 2.
  asked[++lastNumber] = [answered](auto& answer) mutable {
    if (!answer) return answered.Fail(std::make_exception_ptr(Error(Error::Kinds::Format, answer.error())));
    Result result;
    FromValue(*answer, result);
    answered.Complete(std::move(result));
  };
  question(lastNumber, &JSInterop::Callback);
  co_return co_await answered;
}

}  // namespace

void JSInterop::Callback(int number, const char* answer) {
  // Taking the handler out first means that a second answer to the same number is only logged.
  auto question = asked.extract(number);
  if (!question) return Log::Error("The page answers the question " + std::to_string(number) + ", which nobody asks");
  question.mapped()(ReadJson(answer));
}

Task<GetTokenResult> JSInterop::GetTokenAsync() { return Ask<GetTokenResult>(Page.GetToken); }
Task<GetConfigurationResult> JSInterop::GetConfigurationAsync() {
  return Ask<GetConfigurationResult>(Page.GetConfiguration);
}
Task<bool> JSInterop::IsInsideIframeAsync() {
  co_return (co_await Ask<IsInsideIframeResult>(Page.IsInsideIframe)).insideIframe;
}
Task<bool> JSInterop::IsAstcFormatIsSupported() {
  // Without the function this is false and nothing is thrown, unlike in IsInsideIframeAsync().
  co_return Page.IsAstcFormatIsSupported && (co_await Ask<GetUseAstcResult>(Page.IsAstcFormatIsSupported)).useAstc;
}
Task<std::string> JSInterop::GetVideoUri(std::string file) {
  if (!Page.GetVideoUri) co_return file;
  auto request = WriteJson(ToValue(GetVideoUriRequest{.assetName = file}));
  // The reference to the request holds because this coroutine keeps it until the answer has come.
  auto ask = [&](int number, PageFunctions::Entry entry) { Page.GetVideoUri(request.c_str(), number, entry); };
  co_return (co_await Ask<GetVideoUriResult>(ask)).videoUri;
}
void JSInterop::TryCopyToClipboard(const std::string& text) {
  if (Page.CopyToClipboard) Page.CopyToClipboard(text.c_str());
}
void JSInterop::Reload() {
  if (Page.ReloadLocation) Page.ReloadLocation();
}
