/*
 * Fetches files from the static-content host and keeps each on disk as a pair, the content and a
 * small tag file, so that an unchanged file needn't be downloaded again. The Acquire methods
 * choose folder, extension and compression and leave the rest to Fetch, which reads the kept pair,
 * asks the host with its tag, and then uses the copy or replaces it. Initialize has to come first,
 * since storageUrl is part of the request and of the kept file's name.
 */
#include "assets/static_content.h"

#include <fmt/core.h>

#include "assets/patient_request.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/device.h"
#include "engine/files.h"

namespace {

constexpr auto CacheExpiration = std::chrono::hours(24 * 7);

std::string Folder() { return Files::DataFolder() + "/DirectCache"; }

struct Copy {
  std::string Tag, Content;
};
/// Behind the tag lies the content's fingerprint: a copy that the disk has damaged is fetched anew.
std::optional<Copy> ReadCopy(const std::string& tagPath, const std::string& contentPath) {
  auto tag = Files::Read(tagPath), content = Files::Read(contentPath);
  if (!tag || !content) return std::nullopt;
  auto end = tag->rfind('\n');
  // An empty tag counts as no copy, because the host can't be asked about it: a file that came
  // without an ETag is downloaded at each use.
  if (end == 0 || end == tag->npos || tag->substr(end + 1) != Files::Fingerprint(*content)) return std::nullopt;
  return Copy{tag->substr(0, end), std::move(*content)};
}

}  // namespace

void DirectAssetProvider::Initialize(std::string url) {
  storageUrl = std::move(url);
  auto now = Device::Now();
  for (auto& file : Files::List(Folder())) {
    // Content and tag age separately. If just one of them is gone, ReadCopy finds no copy and the
    // file is downloaded again.
    if (now - file.LastUsed >= CacheExpiration && !Files::Remove(file.Path)) {
      Log::Error("an old file cannot be removed: " + file.Path);
    }
  }
}

Task<IDirectAssetProvider::Content> DirectAssetProvider::AcquireTextData(std::string key) {
  auto text = co_await Fetch("GZ/" + key, ".txt", ".gz", false);
  if (text) *text = AsUtf8(*text);
  co_return text;
}

Task<IDirectAssetProvider::Content> DirectAssetProvider::AcquireTexture(std::string key) {
  auto need = [name = std::string(StaticPrefix) + key] { return AssetFiles::NeedOf(name); };
  return Fetch("DDS/" + key, ".dds", ".gz", false, need);
}

Task<IDirectAssetProvider::Content> DirectAssetProvider::AcquireVideoUrl(std::string key) {
  return Fetch("Origin/" + key, ".mp4", "", true, [] { return AssetFiles::Need::Soon; });
}

Task<IDirectAssetProvider::Content> DirectAssetProvider::Fetch(std::string key, std::string extension,
                                                               std::string compression, bool wantsPath,
                                                               std::function<AssetFiles::Need()> need) {
  auto name = Files::Fingerprint(storageUrl + key);
  // The folder is the code of the name's first character in hex: a name that begins with "a" goes
  // to folder 61.
  auto path = fmt::format("{}/{:02x}/{}", Folder(), static_cast<int>(name[0]), name);
  // Earlier clients have kept halves of packed files as whole ones, and aren't trusted with these.
  auto tagPath = path + (compression.empty() ? ".etag.txt" : ".tag.txt"), contentPath = path + extension;
  auto requestUrl = storageUrl + key + extension + compression;

  HttpHeaders headers{{"Cache-Control", "no-cache"}, {"Pragma", "no-cache"}, {"Expires", "0"}};
  auto copy = co_await InBackground([=] { return ReadCopy(tagPath, contentPath); });
  if (copy) headers.emplace_back("If-None-Match", copy->Tag);

  auto response = co_await SendPatiently(http, {.Url = requestUrl, .Headers = headers}, std::move(need));
  // Comes before the error check, so that a missing file is an empty success, also where a path is
  // wanted.
  if (response.State == HttpState::Finished && response.StatusCode == 404) co_return "";
  bool isUnchanged = copy && response.StatusCode == 304;
  // A 304 without a copy to go with it is a failure too.
  if (response.State != HttpState::Finished || (response.StatusCode != 200 && !isUnchanged)) {
    Log::Error("Failed SendWebRequest requestUrl:" + requestUrl + ")");
    co_return std::unexpected(response.Error.empty() ? fmt::format("HTTP {}", response.StatusCode) : response.Error);
  }
  if (isUnchanged) {
    Files::Touch(contentPath);
    Files::Touch(tagPath);
  } else {
    auto fetched = std::make_shared<Copy>(response.Headers.Find("etag").value_or(""), std::move(response.Body));
    // The tag comes last: whatever happens in between, it never vouches for older content.
    bool isKept = co_await InBackground([=] {
      // Until the new tag is written ReadCopy finds no copy, so a write that fails or breaks off
      // leads to a new download.
      Files::Remove(tagPath);
      return Files::WriteDownload(contentPath, fetched->Content) &&
             Files::Write(tagPath, fetched->Tag + "\n" + Files::Fingerprint(fetched->Content));
    });
    copy = std::move(*fetched);
    // Bytes can still be handed over from memory, but a player needs the file itself.
    if (!isKept && wantsPath) co_return std::unexpected("the disk is full");
  }
  co_return wantsPath ? contentPath : std::move(copy->Content);
}
