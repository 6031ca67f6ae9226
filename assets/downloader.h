#pragma once

#include <optional>
#include <string>
#include <vector>

#include "assets/asset_bundles.h"
#include "base/signal.h"

struct RemoteAssetLoadProgress {
  std::int64_t Max{}, Current{};
  float SpentTimeSec{};
  bool HasError{};
};

/// What is still to be downloaded; without keys when nothing has been found out.
struct AddresssablesDownloaderViewModel {
  std::int64_t Size{};
  std::vector<std::string> Keys;
};

/// Downloads assets ahead of their use. Each screen that needs it makes its own.
class AddressablesDownloader : public Kept {
 public:
  explicit AddressablesDownloader(IAddressablesAssetProvider& assets) : assets(assets) {}

  Signal<RemoteAssetLoadProgress> OnDownloadProgress;

  Task<AddresssablesDownloaderViewModel> CalculateAllDownloadSize();
  Task<AddresssablesDownloaderViewModel> CalculateDownloadSize(std::vector<std::string> keys);
  void CancelDownloadSizeCalculation();
  /// False when something could not be had, or when it was stopped.
  Task<bool> Download(AddresssablesDownloaderViewModel model, StopToken stop = {});
  std::int64_t GetFreeDiskSpace() const;

 private:
  IAddressablesAssetProvider& assets;
  std::optional<StopSource> calculateSource;
};
