#pragma once

#include <optional>

#include "assets/downloader.h"
#include "ui_framework/navigator.h"

/// Measures what is still to be downloaded, and gives it when the player wants it.
Task<std::optional<AddresssablesDownloaderViewModel>> OpenAssetBatchDownloadPreviewWindow(IGameNavigator& navigator);
/// Downloads over the present screen, and closes by itself.
Task<> OpenAssetBatchDownloadWindow(IGameNavigator& navigator, AddresssablesDownloaderViewModel order);
/// Downloads on a screen of its own, and returns to the present one.
Task<> MoveToAssetBatchDownload(IGameNavigator& navigator, AddresssablesDownloaderViewModel order);

void RegisterDownload(Scope& root);
