#pragma once

#include <expected>
#include <functional>
#include <string>
#include <string_view>

#include "base/container.h"
#include "base/kept.h"
#include "base/task.h"
#include "engine/asset_files.h"
#include "engine/http.h"

/// The keys of its pictures begin with it.
inline constexpr std::string_view StaticPrefix = "static:";

/// Files that change with live operations, one by one from the static-content host. Each use asks the host whether the
/// kept copy is still the newest. A file that the host does not have reads as empty; other failures carry a reason.
class IDirectAssetProvider {
 public:
  using Content = std::expected<std::string, std::string>;

  virtual ~IDirectAssetProvider() = default;
  virtual void Initialize(std::string storageUrl) = 0;
  virtual Task<Content> AcquireTextData(std::string key) = 0;
  virtual Task<Content> AcquireJsonData(std::string key) = 0;
  /// The bytes of a picture file.
  virtual Task<Content> AcquireTexture(std::string key) = 0;
  /// The path of the kept file, for a video player. Films come after what is needed now.
  virtual Task<Content> AcquireVideoUrl(std::string key) = 0;
};

class DirectAssetProvider : public Kept, public IDirectAssetProvider {
 public:
  using Exposes = Interfaces<IDirectAssetProvider>;

  explicit DirectAssetProvider(IHttp& http) : http(http) {}
  void Initialize(std::string storageUrl) override;
  Task<Content> AcquireTextData(std::string key) override;
  Task<Content> AcquireJsonData(std::string key) override { return Fetch("GZ/" + key, ".json", ".gz", false); }
  Task<Content> AcquireTexture(std::string key) override;
  Task<Content> AcquireVideoUrl(std::string key) override;

 private:
  Task<Content> Fetch(
      std::string key, std::string extension, std::string compression, bool wantsPath,
      std::function<AssetFiles::Need()> need = [] { return AssetFiles::Need::Now; });

  IHttp& http;
  std::string storageUrl;
};
