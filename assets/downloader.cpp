#include "assets/downloader.h"

#include <chrono>

#include "base/loop.h"
#include "engine/files.h"

Task<AddresssablesDownloaderViewModel> AddressablesDownloader::CalculateAllDownloadSize() {
  return CalculateDownloadSize(assets.Keys());
}

Task<AddresssablesDownloaderViewModel> AddressablesDownloader::CalculateDownloadSize(std::vector<std::string> keys) {
  constexpr std::chrono::milliseconds Share{8};  // of each frame's time
  auto now = std::chrono::steady_clock::now;
  if (!calculateSource) calculateSource.emplace();
  auto stop = calculateSource->get_token();
  std::vector<std::string> missing;
  auto end = now() + Share;
  for (auto& key : keys) {
    if (stop.stop_requested()) co_return {};
    if (assets.MissingBytes({key}) > 0) missing.push_back(key);
    if (now() < end) continue;
    co_await NextFrame();
    end = now() + Share;
  }
  // Several keys can lie in one bundle.
  auto size = assets.MissingBytes(missing);
  co_return {size, std::move(missing)};
}

void AddressablesDownloader::CancelDownloadSizeCalculation() {
  if (calculateSource) calculateSource->request_stop();
  calculateSource.reset();
}

Task<bool> AddressablesDownloader::Download(AddresssablesDownloaderViewModel model, StopToken stop) {
  if (model.Keys.empty()) {
    OnDownloadProgress({});
    co_return true;
  }
  auto& loop = Loop::Main();
  double start = loop.Time(TimeKind::Unscaled);
  RemoteAssetLoadProgress progress{.Max = model.Size};
  auto tell = [&](std::int64_t bytes) {
    progress.Current = bytes;
    progress.SpentTimeSec = static_cast<float>(loop.Time(TimeKind::Unscaled) - start);
    OnDownloadProgress(progress);
  };
  bool succeeded = co_await assets.Fetch(std::move(model.Keys), tell, std::move(stop));
  progress.HasError = !succeeded;
  tell(succeeded ? progress.Max : progress.Current);
  co_return succeeded;
}

std::int64_t AddressablesDownloader::GetFreeDiskSpace() const { return Files::RoomForDownloads(Files::CacheFolder()); }
