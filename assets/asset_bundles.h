#pragma once

#include <expected>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/container.h"
#include "base/task.h"
#include "engine/http.h"
#include "ui_framework/hosts.h"

/// Deletes every fetched bundle; they are fetched again when they are needed. False when some could not be deleted.
bool ClearBundleCache();

/// The remote asset bundles: pictures, sounds, figures and effects by key. Five catalogs say where each key lies; a
/// bundle is fetched when it is first asked for and kept on the disk.
class IAddressablesAssetProvider {
 public:
  virtual ~IAddressablesAssetProvider() = default;

  /// Reads the catalogs below this address. Fails when one of them cannot be had.
  virtual Task<> Initialize(std::string remoteLoadPath) = 0;
  /// How many bytes of bundles stay on the disk: the longest unused go first.
  virtual void SetCacheLimit(std::int64_t bytes) = 0;
  /// Reads them again: the server has newer assets.
  virtual Task<> Reload() = 0;

  virtual bool Exists(std::string_view key) const = 0;
  virtual std::vector<std::string> Keys() const = 0;
  /// The contents, or why they cannot be had. Who asked for them says so.
  virtual Task<std::expected<std::string, std::string>> Load(std::string key) = 0;

  /// What is not on the disk yet.
  virtual std::int64_t MissingBytes(const std::vector<std::string>& keys) const = 0;
  /// Fetches it ahead of its use. False when something could not be had.
  virtual Task<bool> Fetch(std::vector<std::string> keys, std::function<void(std::int64_t bytes)> progress,
                           StopToken stop = {}) = 0;
};

class AddressablesAssetProvider : public Kept, public IAddressablesAssetProvider, public IUCSAssetProvider {
 public:
  using Exposes = Interfaces<IAddressablesAssetProvider, IUCSAssetProvider>;

  explicit AddressablesAssetProvider(IHttp& http) : http(http) {}

  Task<> Initialize(std::string remoteLoadPath) override;
  Task<> Reload() override;
  bool Exists(std::string_view key) const override { return catalog.contains(key); }
  std::vector<std::string> Keys() const override;
  void SetCacheLimit(std::int64_t bytes) override { cacheLimit = bytes; }
  Task<std::expected<std::string, std::string>> Load(std::string key) override;
  std::int64_t MissingBytes(const std::vector<std::string>& keys) const override;
  Task<bool> Fetch(std::vector<std::string> keys, std::function<void(std::int64_t bytes)> progress,
                   StopToken stop) override;

  /// Views are shipped inside the client.
  Task<Element> Instantiate(std::string key, Element parent, bool active) override;

 private:
  struct Bundle {
    std::string File, Version;
    std::int64_t Size{};
  };
  std::string PathOf(const Bundle& bundle) const;
  Task<std::optional<std::string>> Bring(Bundle bundle);
  Task<std::optional<std::string>> Download(const Bundle& bundle, std::function<void(std::int64_t)> progress);
  Task<> MakeRoom(std::int64_t added);

  IHttp& http;
  std::string remoteLoadPath;
  std::int64_t cacheLimit = std::int64_t{2} << 30, cached = 0;
  std::map<std::string, Bundle, std::less<>> catalog;
  std::map<std::string, Task<std::optional<std::string>>> loading;
};
