#include "assets/downloader.h"

#include "base/loop.h"
#include "engine/files.h"

Task<AddresssablesDownloaderViewModel> AddressablesDownloader::CalculateAllDownloadSize() {
  return CalculateDownloadSize(assets.Keys());
}

Task<AddresssablesDownloaderViewModel> AddressablesDownloader::CalculateDownloadSize(std::vector<std::string> keys) {
  constexpr std::size_t CalculateChunkSize = 32;  // keys between two frames
  if (!calculateSource) calculateSource.emplace();
  auto stop = calculateSource->get_token();
  std::vector<std::string> missing;
  for (std::size_t i = 0; i < keys.size(); ++i) {
    if (stop.stop_requested()) co_return {};
    if (assets.MissingBytes({keys[i]}) > 0) missing.push_back(keys[i]);
    if (i % CalculateChunkSize == CalculateChunkSize - 1) co_await NextFrame();
  }
  // Several keys can lie in one bundle.
  auto size = assets.MissingBytes(missing);
  co_return {size, std::move(missing)};
}

void AddressablesDownloader::CancelDownloadSizeCalculation() {
  if (calculateSource) calculateSource->request_stop();
  calculateSource.reset();
}

Task<bool> AddressablesDownloader::Download(AddresssablesDownloaderViewModel model) {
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
  bool succeeded = co_await assets.Fetch(std::move(model.Keys), tell);
  progress.HasError = !succeeded;
  tell(succeeded ? progress.Max : progress.Current);
  co_return succeeded;
}

std::int64_t AddressablesDownloader::GetFreeDiskSpace() const { return Files::FreeSpace(Files::CacheFolder()); }
