#include "game_ui/download/download.h"

#include <fmt/format.h>

#include "app/background_manager.h"
#include "assets/text_videos.h"
#include "base/log.h"
#include "base/text_format.h"
#include "engine/templates.h"
#include "game_ui/header/header.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_modal.h"

namespace {

using Order = AddresssablesDownloaderViewModel;

struct DownloadArgs : ViewArgs {
  explicit DownloadArgs(Order order) : Wanted(std::move(order)) {}
  Order Wanted;
};

struct AssetBatchDownloadPreviewWindowController : ModalController<std::optional<Order>> {
  explicit AssetBatchDownloadPreviewWindowController(IAddressablesAssetProvider& assets)
      : downloader(MakeKept<AddressablesDownloader>(assets)) {}

  Property<std::string> Text;
  Property<bool> IsLoading;
  FIELDS_OF(ModalController, Text, IsLoading)

  Task<bool> Show(std::shared_ptr<ViewArgs>) {
    IsLoading = true;
    Publish("更新データのダウンロードを行います\n計算中です", false);
    measuring.Run([this] { return Measure(); }).Forget();
    co_return true;
  }
  void Press(ModalFrameButtonTypes button) override {
    measuring.Stop();
    Close(button == ModalFrameButtonTypes::Ok ? std::optional(order) : std::nullopt);
  }

 private:
  Task<> Measure() {
    auto room = downloader->GetFreeDiskSpace();
    order = co_await downloader->CalculateAllDownloadSize();
    auto size = GetFormattedByteSize(order.Size);
    IsLoading = false;
    if (order.Size > room) {
      Publish("空き容量が不足しています\n<color=#ff1c0b>" + size + "の空き容量が必要です</color>", false);
    } else if (order.Size > 0) {
      Publish("更新データのダウンロードを行います\n(" + size +
                  "）\n\n<color=#ff1c0b><size=30>※ダウンロードサイズが50MBを超える場合、\n"
                  "Wi-Fi環境でのダウンロードを推奨します。</size></color>",
              true);
    } else {
      Publish("ダウンロード可能なデータはありません", false);
    }
  }
  void Publish(std::string text, bool canBegin) {
    Text = std::move(text);
    ModalFrameArgs frame{.LocalizationTableTitleKey = "一括ダウンロード",
                         .CancelButton = ModalFrameArgs::CustomButton{"閉じる"}};
    if (canBegin) frame.OkButton = ModalFrameArgs::CustomButton{"OK"};
    Frame = std::move(frame);
  }

  std::shared_ptr<AddressablesDownloader> downloader;
  Order order;
  Latest measuring;
};

/// Downloads what it is given, shows how far it is, and asks again when something could not be had.
struct DownloadController : Controller<> {
  DownloadController(IGameNavigator& navigator, IAddressablesAssetProvider& assets)
      : navigator(navigator), downloader(MakeKept<AddressablesDownloader>(assets)) {
    downloader->OnDownloadProgress.Subscribe(disposables, [this](const RemoteAssetLoadProgress& now) {
      float share = now.Max > 0 ? static_cast<float>(now.Current) / static_cast<float>(now.Max) : 1;
      Share = share;
      Text = fmt::format("<size=46>{:.1f}%</size> <size=30>{}/{}</size>", share * 100,
                         GetFormattedByteSize(now.Current), GetFormattedByteSize(now.Max));
    });
  }

  Property<std::string> Text;
  Property<float> Share;
  FIELDS(Text, Share)

  Task<bool> Show(std::shared_ptr<DownloadArgs> args) {
    if (!args) co_return false;
    tasks.Start(Download(args->Wanted));
    co_return true;
  }

 protected:
  virtual void Leave() = 0;
  IGameNavigator& navigator;

 private:
  Task<> Download(Order order) {
    while (!co_await downloader->Download(order)) {
      constexpr auto Failed =
          "ダウンロードできなかったデータがあります。\n通信環境と空き容量を確認して、もう一度お試しください。";
      if (!co_await Ask(navigator, Failed, {.Ok = "もう一度試す", .Cancel = "あとにする"})) co_return Leave();
      order = co_await downloader->CalculateDownloadSize(order.Keys);
    }
    co_await Tell(navigator, "<size=40>ダウンロードが完了しました</size>");
    Leave();
  }
  std::shared_ptr<AddressablesDownloader> downloader;
};

struct AssetBatchDownloadWindowController : DownloadController {
  using DownloadController::DownloadController;
  void Leave() override { Close(); }
};
struct AssetBatchDownloadController : DownloadController {
  using DownloadController::DownloadController;
  void Leave() override { navigator.MoveBack().Forget(); }
};

struct AssetBatchDownloadComponent : WindowComponent<AssetBatchDownloadController, DownloadArgs> {
  Use<IVideoAssetProvider> videos;
  Use<IBackgroundManager> background;
  Use<IHeaderComponent> header;

  Task<bool> ProcessOnRestore(std::shared_ptr<DownloadArgs> args) override {
    header->Apply().Forget();  // nobody leaves before the end
    auto video = co_await videos->LoadTitleVideo();
    if (video && !video->empty()) background->TransitionToVideo(*video, true, 1).Forget();
    co_return co_await WindowComponent::ProcessOnRestore(std::move(args));
  }
  Task<bool> ProcessOnCreate(std::shared_ptr<DownloadArgs> args) override { return ProcessOnRestore(std::move(args)); }
};

}  // namespace

void RegisterDownload(Scope& root) {
  root.Scoped<AssetBatchDownloadPreviewWindowController>();
  root.Scoped<AssetBatchDownloadWindowController>();
  root.Scoped<AssetBatchDownloadController>();
  Templates::View<WindowComponent<AssetBatchDownloadPreviewWindowController>>(
      "GameUi/AssetBatchDownloadPreviewWindow", "game_ui/download/AssetBatchDownloadPreviewWindow.qml");
  Templates::View<WindowComponent<AssetBatchDownloadWindowController, DownloadArgs>>(
      "GameUi/AssetBatchDownloadWindow", "game_ui/download/AssetBatchDownload.qml");
  Templates::View<AssetBatchDownloadComponent>("GameUi/AssetBatchDownload", "game_ui/download/AssetBatchDownload.qml");
}

Task<std::optional<Order>> OpenAssetBatchDownloadPreviewWindow(IGameNavigator& navigator) {
  return navigator.OpenWindow<std::optional<Order>>("GameUi/AssetBatchDownloadPreviewWindow");
}
Task<> OpenAssetBatchDownloadWindow(IGameNavigator& navigator, Order order) {
  return navigator.OpenWindow("GameUi/AssetBatchDownloadWindow", std::make_shared<DownloadArgs>(std::move(order)));
}
Task<> MoveToAssetBatchDownload(IGameNavigator& navigator, Order order) {
  return navigator.MoveToComponent("GameUi/AssetBatchDownload", std::make_shared<DownloadArgs>(std::move(order)));
}
