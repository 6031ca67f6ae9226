#include "assets/static_content.h"

#include <fmt/core.h>

#include "base/log.h"
#include "engine/device.h"
#include "engine/files.h"

namespace {

constexpr auto CacheExpiration = std::chrono::hours(24 * 7);

std::string Folder() { return Files::DataFolder() + "/DirectCache"; }

}  // namespace

void DirectAssetProvider::Initialize(std::string url) {
  storageUrl = std::move(url);
  auto now = Device::Now();
  for (auto& file : Files::List(Folder())) {
    if (now - file.LastUsed >= CacheExpiration && !Files::Remove(file.Path)) {
      Log::Error("an old file cannot be removed: " + file.Path);
    }
  }
}

Task<IDirectAssetProvider::Content> DirectAssetProvider::Fetch(std::string key, std::string extension,
                                                               std::string compression, bool wantsPath) {
  auto name = Files::Fingerprint(storageUrl + key);
  auto path = fmt::format("{}/{:02x}/{}", Folder(), static_cast<int>(name[0]), name);
  auto tagPath = path + ".etag.txt", contentPath = path + extension;
  auto requestUrl = storageUrl + key + extension + compression;

  HttpHeaders headers{{"Cache-Control", "no-cache"}, {"Pragma", "no-cache"}, {"Expires", "0"}};
  auto tag = Files::Read(tagPath);
  if (tag && !tag->empty() && Files::Exists(contentPath)) headers.emplace_back("If-None-Match", *tag);

  auto response = co_await http.Send({.Url = requestUrl, .Headers = headers});
  if (response.State == HttpState::Finished && response.StatusCode == 404) co_return "";
  bool isUnchanged = response.StatusCode == 304;
  if (response.State != HttpState::Finished || (response.StatusCode != 200 && !isUnchanged)) {
    Log::Error("Failed SendWebRequest requestUrl:" + requestUrl + ")");
    co_return std::unexpected(response.Error.empty() ? fmt::format("HTTP {}", response.StatusCode) : response.Error);
  }
  if (isUnchanged) {
    Files::Touch(contentPath);
    Files::Touch(tagPath);
  } else {
    // The tag comes last: whatever happens in between, it never vouches for older content.
    Files::Remove(tagPath);
    bool kept = co_await Files::WriteInBackground(contentPath, response.Body);
    if (kept) Files::Write(tagPath, response.Headers.Find("etag").value_or(""));
    if (!kept && wantsPath) co_return std::unexpected("the disk is full");
    if (!wantsPath) co_return std::move(response.Body);
  }
  if (wantsPath) co_return contentPath;
  auto content = co_await Files::ReadInBackground(contentPath);
  if (!content) co_return std::unexpected("the kept file cannot be read");
  co_return std::move(*content);
}
