#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/instant.h"
#include "base/task.h"

/// Files of the game's own. A file is there whole or not at all.
namespace Files {

/// Where the game keeps what must stay, and what can be fetched again. Both can be moved, for tests and for several
/// clients side by side; so can the environment variables GAME_DATA and GAME_CACHE.
std::string DataFolder();
std::string CacheFolder();
void SetFolders(std::string data, std::string cache);

std::optional<std::string> Read(const std::string& path);
/// Makes the folders above it. Only the player's own programs can read the file. Where the disk refuses or is full, the
/// old one stays: false, with a line in the log. What lies in the cache may be cut short by a power failure.
bool Write(const std::string& path, std::string_view bytes);
bool Exists(const std::string& path);
bool Remove(const std::string& path);

/// Remembers that the file was used now; the device's own access times may be switched off.
void Touch(const std::string& path);

struct Entry {
  std::string Path;
  std::int64_t Size{};
  Instant LastUsed;
};
/// All files below a folder.
std::vector<Entry> List(const std::string& folder);

std::int64_t FreeSpace(const std::string& folder);

/// The last of a disk is left to what the player sets, and to others.
constexpr std::int64_t LeftByDownloads = 64 << 20;
std::int64_t RoomForDownloads(const std::string& folder);
/// For what can be fetched again.
bool WriteDownload(const std::string& path, std::string_view bytes);

/// 32 hexadecimal digits that stand for a text.
std::string Fingerprint(std::string_view text);

constexpr std::size_t SealLength = 32;
/// Bytes with their fingerprint behind them, and what they were: none when the disk has damaged them.
std::string Seal(std::string bytes);
std::optional<std::string> Unseal(std::string bytes);

/// A path below `folder`, or none when the name would lead out of it.
std::optional<std::string> Below(const std::string& folder, std::string_view name);

}  // namespace Files
