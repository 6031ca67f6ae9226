/*
 * Keeps the latest error lines of the run in memory, and provides a window that posts one error
 * with a picture of the screen to a configured address. KeepErrors installs a log sink that copies
 * errors into a bounded queue, which KeptErrors joins into one text. The window does not read that
 * queue; it shows and sends the text from its arguments. Sending goes through hiding, taking the
 * picture, masking and posting, and the window closes after a successful answer.
 */
#include <cstdio>
#include <deque>
#include <mutex>

#include "app/application_configuration.h"
#include "base/log.h"
#include "base/text_format.h"
#include "debug_tools/debug_tools.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "engine/files.h"
#include "engine/http.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/while.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

namespace {

constexpr std::size_t MostErrors = 50;
struct {
  std::mutex Guard;  // work in the background has errors, too
  // Touched only while Guard is held, by the sink and by KeptErrors.
  std::deque<std::string> Lines;
} errors;

constexpr auto Boundary = "----SendScreenshot";

/// The developers' room on a chat service takes a file and a message.
std::string FormOf(const std::string& picture, const std::string& message) {
  // A delimiter is two dashes plus the boundary, and the closing one has two more behind it. The
  // line break before a delimiter belongs to the delimiter, not to the picture. The boundary must
  // equal the one that Send names in its Content-Type header.
  auto begin = "--" + std::string(Boundary) + "\r\n";
  return begin + "Content-Disposition: form-data; name=\"file\"; filename=\"screenshot.png\"\r\n" +
         "Content-Type: image/png\r\n\r\n" + picture + "\r\n" + begin +
         "Content-Disposition: form-data; name=\"message\"\r\n\r\n" + message + "\r\n--" + Boundary + "--\r\n";
}

std::string PlatformName() {
  switch (ThisPlatform()) {
    case RunningPlatform::MacEditor: return "Editor (MacOS)";
    case RunningPlatform::MacDesktopPlayer: return "MacOS";
    case RunningPlatform::WindowsEditor: return "Editor (Windows)";
    case RunningPlatform::DesktopPlayer: return "Windows";
    case RunningPlatform::Ios: return "iOS";
    case RunningPlatform::Android: return "Android";
    case RunningPlatform::Browser: return "WebGL";
  }
  return "Other Platform" + std::string(name_of(ThisPlatform()));
}

class ExceptionLogWindowController : public Controller<> {
  IApplicationConfiguration& configuration = Given();
  IHttp& http = Given();
  IPlatform& platform = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const ExceptionLogArgs& args) { Text = args.LogMessage; }
  void Close() { ControllerBase::Close(); }

  /// The picture shows the game without this window.
  Task<> Send() {
    // Checked first, so that the window does not vanish for a picture that has nowhere to go.
    if (configuration.ExceptionReportUrl.empty()) co_return toast.ThrowWarning("送信先が設定されていません");
    std::optional<std::string> picture;
    {
      While hidden(IsHidden);
      // The hidden state has to reach a drawn frame first, or the window would still be in the
      // picture.
      co_await NextFrame();
      auto file = Files::CacheFolder() + "/screenshot.png";
      Files::Write(file, "");  // which makes the folder
      // On failure `picture` stays empty, which ends Send below; the file is removed in both
      // cases.
      if (Engine::Main().SavePicture(file)) picture = Files::Read(file);
      Files::Remove(file);
    }
    if (!picture) co_return toast.ThrowWarning("画面を撮影できませんでした");
    auto answer =
        co_await http.Send({.Method = HttpMethod::Post,
                            .Url = configuration.ExceptionReportUrl,
                            .Headers = {{"Content-Type", "multipart/form-data; boundary=" + std::string(Boundary)},
                                        {"X-ChatWorkToken", configuration.ExceptionReportToken}},
                            .Body = FormOf(*picture, "[info][title]例外通知 from " + PlatformName() + "[/title][code]" +
                                                         WithoutSecrets() + "[/code][/info]")});
    // Status 204 counts as sent, 302 does not. After a failure the window stays open, so Send can
    // be tried again.
    if (answer.State != HttpState::Finished || answer.StatusCode < 200 || answer.StatusCode > 299) {
      co_return toast.ThrowWarning("送信できませんでした");
    }
    toast.ThrowMessage("送信しました");
    Close();
  }

  Property<std::string> Text;
  Property<bool> IsHidden;
  FIELDS(Text, IsHidden)
  ACTIONS(Send, Close)

 private:
  std::string WithoutSecrets() const {
    // A copy: the window goes on showing the full text, while the message carries "***" in place
    // of the secrets.
    auto text = Text.Value();
    for (auto& secret : {platform.Token(), Device::UniqueIdentifier(), configuration.ExceptionReportToken}) {
      // An empty value has nothing to mask, and as a search text it would match everywhere.
      if (!secret.empty()) ReplaceAll(text, secret, "***");
    }
    return text;
  }
};

}  // namespace

void KeepErrors() {
  Log::SetSink([](LogLevel level, std::string_view line) {
    // Lines of lower levels are printed too, before the filter below. A string_view need not end
    // with a null, hence the explicit length.
    std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
    if (level != LogLevel::Error && level != LogLevel::Exception) return;
    std::lock_guard lock(errors.Guard);
    errors.Lines.emplace_back(line);
    // The 51st error pushes out the first.
    if (errors.Lines.size() > MostErrors) errors.Lines.pop_front();
  });
}
std::string KeptErrors() {
  std::lock_guard lock(errors.Guard);
  std::string all;
  for (auto& error : errors.Lines) all += error + "\n";
  return all;
}

void RegisterExceptionLog(Scope& root) {
  AddWindow<ExceptionLogWindowController, ExceptionLogArgs>(root, "debug_tools/ErrorLogWindow.qml");
}
