#include "assets/asset_bundles.h"

#include <algorithm>
#include <array>
#include <set>

#include "assets/patient_request.h"
#include "base/disposable.h"
#include "base/error.h"
#include "base/json.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/asset_files.h"
#include "engine/files.h"
#include "engine/templates.h"

namespace {

constexpr std::array Catalogs = {"/catalog.bin", "/ui_catalog.bin", "/spine_catalog.bin", "/vfx_catalog.bin",
                                 "/sound_catalog.bin"};

constexpr std::int64_t LargestBundle = 1 << 30;

std::string Folder() { return Files::CacheFolder() + "/bundles"; }

using AssetFiles::Need;

/// Files that somebody waits for, and how soon each of them needs it.
std::multimap<std::string, std::function<Need()>> awaited;

Disposable Await(const std::string& file, std::function<Need()> need) {
  return Disposable::Create([self = awaited.emplace(file, std::move(need))] { awaited.erase(self); });
}

Need NeedOf(const std::string& file) {
  auto need = Need::Left;
  auto [first, last] = awaited.equal_range(file);
  for (auto each = first; each != last; ++each) need = std::max(need, each->second());
  return need;
}

/// One set of catalogs serves every host: they write "rlp" for the place below which they lie.
std::string AddressOf(std::string location, std::string_view remoteLoadPath) {
  constexpr std::string_view Placeholder = "rlp";
  for (std::size_t at = 0; (at = location.find(Placeholder, at)) != location.npos; at += remoteLoadPath.size()) {
    location.replace(at, Placeholder.size(), remoteLoadPath);
  }
  for (std::size_t at = 0; (at = location.find(' ', at)) != location.npos;) location.replace(at, 1, "%20");
  return location;
}

/// Deletes the longest unused bundles where they take more than the limit, and answers how many bytes stay. To look
/// through thousands of files takes long, so it makes room for more than is needed now.
std::int64_t Trim(std::int64_t limit) {
  auto files = Files::List(Folder());
  std::int64_t total = 0;
  for (auto& file : files) total += file.Size;
  if (total <= limit) return total;
  std::ranges::sort(files, {}, &Files::Entry::LastUsed);
  for (auto& file : files) {
    if (total <= limit / 10 * 9) break;
    if (Files::Remove(file.Path)) total -= file.Size;
  }
  return total;
}

}  // namespace

bool ClearBundleCache() {
  bool cleared = true;
  for (auto& file : Files::List(Folder())) cleared &= Files::Remove(file.Path);
  return cleared;
}

Task<> AddressablesAssetProvider::Initialize(std::string path) {
  remoteLoadPath = std::move(path);
  co_await Reload();
  co_await MakeRoom(0);
}

Task<> AddressablesAssetProvider::Reload() {
  std::vector<Task<HttpResponse>> answers;
  for (auto* name : Catalogs) answers.push_back(SendPatiently(http, {.Url = remoteLoadPath + name}));
  std::map<std::string, Bundle, std::less<>> next;
  for (std::size_t i = 0; i < answers.size(); ++i) {
    auto response = co_await std::move(answers[i]);
    auto entries = ReadJson(response.Body);
    if (response.State != HttpState::Finished || response.StatusCode != 200 || !entries) {
      throw Error(Error::Kinds::Missing, std::string("the asset catalog cannot be loaded: ") + Catalogs[i]);
    }
    for (auto& [key, entry] : entries->Members()) {
      auto size = entry["size"].AsWhole();
      if (size >= 0 && size <= LargestBundle) {
        next[key] = {entry["file"].AsText(), entry["version"].AsText(), size};
      } else {
        Log::Warning("the catalog has a false size for \"" + key + "\"");
      }
    }
  }
  catalog = std::move(next);
}

std::vector<std::string> AddressablesAssetProvider::Keys() const {
  std::vector<std::string> keys;
  for (auto& [key, bundle] : catalog) keys.push_back(key);
  return keys;
}

/// The catalogs name no paths on this machine: each bundle lies under a fingerprint of its name.
std::string AddressablesAssetProvider::PathOf(const Bundle& bundle) const {
  return Folder() + "/" + Files::Fingerprint(bundle.File + "\n" + bundle.Version);
}

Task<std::expected<std::string, std::string>> AddressablesAssetProvider::Load(std::string key) {
  auto failure = std::unexpected("AddressablesAssetProvider load operation has failed on " + key);
  auto found = catalog.find(key);
  if (found == catalog.end()) co_return failure;
  auto bundle = found->second;
  auto path = PathOf(bundle);
  if (Files::Exists(path)) {
    auto kept = co_await InBackground([path] {
      Files::Touch(path);
      return Files::Read(path).and_then(Files::Unseal);
    });
    if (kept && static_cast<std::int64_t>(kept->size()) == bundle.Size) co_return std::move(*kept);
  }
  CompositeDisposable waiting;
  waiting += Await(bundle.File, [key] { return AssetFiles::NeedOf(key); });
  auto bytes = co_await Bring(std::move(bundle));
  if (!bytes) co_return failure;
  co_return std::move(*bytes);
}

/// On its way once, however many ask for it.
Task<std::optional<std::string>> AddressablesAssetProvider::Bring(Bundle bundle) {
  auto& running = loading[bundle.File];
  if (running.IsDone()) running = Download(bundle, nullptr);
  auto bytes = co_await OnItsOwn(running);
  std::erase_if(loading, [](auto& each) { return each.second.IsDone(); });  // also those that nobody waits for any more
  co_return bytes;
}

Task<std::optional<std::string>> AddressablesAssetProvider::Download(const Bundle& bundle,
                                                                     std::function<void(std::int64_t)> progress) {
  auto [file, version, size] = bundle;
  auto path = PathOf(bundle);
  HttpRequest request{.Url = AddressOf(file, remoteLoadPath)};
  if (progress) {
    request.OnProgress = [progress, size](std::int64_t received, std::int64_t total) {
      progress(total > 0 ? size * received / total : received);  // packed, it is shorter
    };
  }
  auto response = co_await SendPatiently(http, std::move(request), [file] { return NeedOf(file); });
  if (response.State != HttpState::Finished || response.StatusCode != 200) co_return std::nullopt;
  if (static_cast<std::int64_t>(response.Body.size()) != size) co_return std::nullopt;  // cut off on its way
  auto keep = [path, bytes = response.Body] { return Files::WriteDownload(path, Files::Seal(bytes)); };
  if (co_await InBackground(std::move(keep))) MakeRoom(size + std::int64_t{Files::SealLength}).Forget();
  co_return std::move(response.Body);
}

std::int64_t AddressablesAssetProvider::MissingBytes(const std::vector<std::string>& keys) const {
  std::set<std::string> seen;
  std::int64_t bytes = 0;
  for (auto& key : keys) {
    auto found = catalog.find(key);
    if (found == catalog.end() || !seen.insert(found->second.File).second) continue;
    if (!Files::Exists(PathOf(found->second))) bytes += found->second.Size;
  }
  return bytes;
}

Task<bool> AddressablesAssetProvider::Fetch(std::vector<std::string> keys, std::function<void(std::int64_t)> progress,
                                            StopToken stop) {
  constexpr std::size_t AtOnce = 8;
  std::map<std::string, Bundle> missing;
  for (auto& key : keys) {
    auto found = catalog.find(key);
    if (found != catalog.end() && !Files::Exists(PathOf(found->second))) missing[found->second.File] = found->second;
  }
  std::int64_t done = 0;
  bool complete = true;
  auto next = missing.begin();
  auto fetch = [&](this auto) -> Task<> {
    while (next != missing.end() && complete && !stop.stop_requested()) {
      auto& bundle = (next++)->second;
      std::int64_t part = 0;
      auto tell = [&](std::int64_t received) {
        done += received - part;
        part = received;
        progress(done);
      };
      CompositeDisposable waiting;
      waiting += Await(bundle.File, [stop, isWatched = progress != nullptr] {
        if (stop.stop_requested()) return Need::Left;
        return isWatched ? Need::Now : Need::Soon;
      });
      // Who watches the progress has a download of their own, which ends with them.
      auto bytes = progress ? co_await Download(bundle, tell) : co_await Bring(bundle);
      complete = complete && bytes && Files::Exists(PathOf(bundle));  // the disk may be full
    }
  };
  std::vector<Task<>> running;
  while (running.size() < AtOnce) running.push_back(fetch());
  co_await WhenAll(std::move(running));
  co_return complete && !stop.stop_requested();
}

Task<> AddressablesAssetProvider::MakeRoom(std::int64_t added) {
  cached += added;
  if (added > 0 && cached <= cacheLimit) co_return;
  cached = 0;  // what arrives meanwhile counts anew
  auto left = co_await InBackground([limit = cacheLimit] { return Trim(limit); });
  cached += left;
}

Task<Element> AddressablesAssetProvider::Instantiate(std::string key, Element parent, bool active) {
  co_return Templates::Make(key, parent, active);
}
