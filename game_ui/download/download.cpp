/*
 * Measures the assets still to be fetched and downloads them. The preview window works out an
 * order and returns it if the player agrees; that order is then what the download window or the
 * download page is opened with. Both of these run the same controller, which repeats the download
 * until it succeeds or the player gives up, and they differ in how they leave. The page also puts
 * the title video behind itself.
 */
#include "game_ui/download/download.h"

#include <fmt/format.h>

#include "app/background_manager.h"
#include "assets/text_videos.h"
#include "base/log.h"
#include "base/text_format.h"
#include "engine/files.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "ui_framework/views.h"

namespace {

using Order = AddresssablesDownloaderViewModel;

struct PreviewArgs {
  static constexpr auto Window = "GameUi/AssetBatchDownloadPreviewWindow";
  using Result = std::optional<Order>;
};
struct DownloadWindowArgs {
  static constexpr auto Window = "GameUi/AssetBatchDownloadWindow";
  Order Wanted;
};
struct DownloadPageArgs {
  static constexpr auto Page = "GameUi/AssetBatchDownload";
  Order Wanted;
};

struct AssetBatchDownloadPreviewWindowController : ModalController<std::optional<Order>> {
  Property<std::string> Text;
  Property<bool> IsLoading;
  FIELDS_OF(ModalController, Text, IsLoading)

  void Show() {
    IsLoading = true;
    Publish("更新データのダウンロードを行います\n計算中です", false);
    // Not waited for, so the window appears at once with its waiting text and Measure replaces
    // that text later.
    measuring.Run([this] { return Measure(); }).Forget();
  }
  void Press(ModalFrameButtonTypes button) {
    // The player may close the window while the measuring is still under way.
    measuring.Stop();
    // The frame has an Ok button only once Measure has filled the order, so what is returned here
    // has been measured.
    Close(button == ModalFrameButtonTypes::Ok ? std::optional(order) : std::nullopt);
  }

 private:
  Task<> Measure() {
    auto room = downloader->GetFreeDiskSpace();
    order = co_await downloader->CalculateAllDownloadSize();
    auto size = GetFormattedByteSize(order.Size);
    IsLoading = false;
    // There are three outcomes: too little room, something to fetch, or nothing at all. Only the
    // second lets the player begin. A size equal to the room still counts as fitting.
    if (order.Size > room) {
      auto wanted = GetFormattedByteSize(order.Size + Files::LeftByDownloads) + "の空き容量が必要です";
      Publish("空き容量が不足しています\n" + Colored(UiColor::RedRyb, wanted), false);
    } else if (order.Size > 0) {
      Publish("更新データのダウンロードを行います\n(" + size +
                  "）\n\n<color=#ff1c0b><size=30>※ダウンロードサイズが50MBを超える場合、\n"
                  "Wi-Fi環境でのダウンロードを推奨します。</size></color>",
              true);
    } else {
      Publish("ダウンロード可能なデータはありません", false);
    }
  }
  // Text and frame change together, so the buttons match what is being said.
  void Publish(std::string text, bool canBegin) {
    Text = std::move(text);
    Frame = canBegin ? QuestionFrame("一括ダウンロード", "OK", "閉じる") : ClosingFrame("一括ダウンロード");
  }

  IAddressablesAssetProvider& assets = Given();
  std::shared_ptr<AddressablesDownloader> downloader = MakeKept<AddressablesDownloader>(assets);
  Order order;
  Latest measuring;
};

/// Downloads what it is given, shows how far it is, and asks again when something could not be had.
struct DownloadController : Controller<> {
  DownloadController() {
    // Subscribed in the constructor, before Show can start a download, so that no progress is
    // missed.
    downloader->OnDownloadProgress.Subscribe(disposables, [this](const RemoteAssetLoadProgress& now) {
      // An empty download has a Max of 0 and counts as complete, which also avoids dividing by
      // zero. With 1 of 4 bytes the share is 0.25 and the text says 25.0%.
      float share = now.Max > 0 ? static_cast<float>(now.Current) / static_cast<float>(now.Max) : 1;
      Share = share;
      Text = fmt::format("<size=46>{:.1f}%</size> <size=30>{}/{}</size>", share * 100,
                         GetFormattedByteSize(now.Current), GetFormattedByteSize(now.Max));
    });
  }

  Property<std::string> Text;
  Property<float> Share;
  FIELDS(Text, Share)

  void Show(const auto& args) { tasks.Start(Download(args.Wanted, Showing())); }

 protected:
  // How the screen goes away. Called once the player has seen the closing message, and also when
  // he declines another try.
  virtual void Leave() = 0;
  IGameNavigator& navigator = Given();

 private:
  Task<> Download(Order order, StopToken left) {
    while (!co_await downloader->Download(order, left)) {
      // A download also ends unfinished because the screen was left. This has to be checked before
      // asking, or the question would appear over whatever screen came next.
      if (left.stop_requested()) co_return;
      constexpr auto Failed =
          "ダウンロードできなかったデータがあります。\n通信環境と空き容量を確認して、もう一度お試しください。";
      if (!co_await Ask(navigator, Failed, {.Ok = "もう一度試す", .Cancel = "あとにする"})) co_return Leave();
      // The same keys are measured anew, so the next try starts from a fresh order.
      order = co_await downloader->CalculateDownloadSize(order.Keys);
    }
    // Waited for, so the screen stays until the message has been dealt with.
    co_await Tell(navigator, "<size=40>ダウンロードが完了しました</size>");
    Leave();
  }
  IAddressablesAssetProvider& assets = Given();
  std::shared_ptr<AddressablesDownloader> downloader = MakeKept<AddressablesDownloader>(assets);
};

struct AssetBatchDownloadWindowController : DownloadController {
  void Leave() override { Close(); }
};
struct AssetBatchDownloadController : DownloadController {
  // Leave gives its caller nothing to wait on, so the way back runs on its own.
  void Leave() override { navigator.MoveBack().Forget(); }
};

// Surrounds the page with what the plain window doesn't have: its own header state and a moving
// background.
struct AssetBatchDownloadComponent : WindowComponent<AssetBatchDownloadController, DownloadPageArgs> {
  Use<IVideoAssetProvider> videos;
  Use<IBackgroundManager> background;
  Use<IHeaderComponent> header;

  Task<bool> ProcessOnRestore(std::shared_ptr<DownloadPageArgs> args) override {
    header->Apply().Forget();  // nobody leaves before the end
    // The film loads beside the page and doesn't hold up the download.
    film.Run([this] { return ShowFilm(); }).Forget();
    return WindowComponent::ProcessOnRestore(std::move(args));
  }
  Task<bool> ProcessOnCreate(std::shared_ptr<DownloadPageArgs> args) override {
    // The first showing needs the same header and film as a return to the page.
    return ProcessOnRestore(std::move(args));
  }
  Task<> ProcessOnSuspend() override {
    // A film that is still loading must not take over the background once the page has been put
    // aside.
    film.Stop();
    co_return;
  }

 private:
  Task<> ShowFilm() {
    auto video = co_await videos->LoadTitleVideo();
    // Without a video the background stays as it was.
    if (video && !video->empty()) co_await background->TransitionToVideo(*video, true, 1);
  }

  Latest film;
};

}  // namespace

void RegisterDownload(Scope& root) {
  AddWindow<AssetBatchDownloadPreviewWindowController, PreviewArgs>(
      root, "game_ui/download/AssetBatchDownloadPreviewWindow.qml");
  // The window and the page can share one QML file because both controllers offer the same Text
  // and Share.
  AddWindow<AssetBatchDownloadWindowController, DownloadWindowArgs>(root, "game_ui/download/AssetBatchDownload.qml");
  AddView<AssetBatchDownloadComponent>(root, "game_ui/download/AssetBatchDownload.qml");
}

Task<std::optional<Order>> OpenAssetBatchDownloadPreviewWindow(IGameNavigator& navigator) {
  return Open(navigator, PreviewArgs{});
}
Task<> OpenAssetBatchDownloadWindow(IGameNavigator& navigator, Order order) {
  return Open(navigator, DownloadWindowArgs{std::move(order)});
}
Task<> MoveToAssetBatchDownload(IGameNavigator& navigator, Order order) {
  return MoveTo(navigator, DownloadPageArgs{std::move(order)});
}
