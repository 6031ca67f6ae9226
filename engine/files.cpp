/*
 * Reads, writes, lists and seals files below two folders, each found by the same search: a folder
 * set by the program, then an environment variable, then the platform's standard place. A write
 * fills a temporary file and gives it the target's name once all bytes are in, so a reader meets
 * the old content or the new. Downloads ask first for the room on the disk and then take the same
 * way. The two folder settings are globals without a lock, so set them before other threads ask
 * for paths.
 */
#include "engine/files.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QSaveFile>
#include <QStandardPaths>
#include <QTemporaryFile>
#include <algorithm>
#include <filesystem>

#include "base/log.h"
#include "base/loop.h"
#include "engine/device.h"

namespace Files {
namespace {

std::string data, cache;

QString Name(const std::string& path) { return QString::fromStdString(path); }

// An empty variable counts as unset. The subfolder is added to the standard place alone; a chosen
// or named folder is taken as it stands.
std::string Folder(const std::string& chosen, const char* variable, QStandardPaths::StandardLocation location) {
  if (!chosen.empty()) return chosen;
  auto named = qEnvironmentVariable(variable);
  return (named.isEmpty() ? QStandardPaths::writableLocation(location) + "/school-game" : named).toStdString();
}

// Unlike `QFile::rename`, this replaces a file that is already there. After success the object
// must no longer remove its file; after a failure it must, or the leftover would stay beside the
// target.
bool MoveTo(const std::string& path, QTemporaryFile& file) {
  std::error_code failure;
  std::filesystem::rename(file.fileName().toStdString(), path, failure);
  file.setAutoRemove(bool(failure));
  return !failure;
}

}  // namespace

std::string DataFolder() { return Folder(data, "GAME_DATA", QStandardPaths::GenericDataLocation); }
std::string CacheFolder() { return Folder(cache, "GAME_CACHE", QStandardPaths::GenericCacheLocation); }
void SetFolders(std::string nextData, std::string nextCache) {
  data = std::move(nextData);
  cache = std::move(nextCache);
}

std::optional<std::string> Read(const std::string& path) {
  QFile file(Name(path));
  if (!file.open(QIODevice::ReadOnly)) return std::nullopt;
  // An empty file gives an empty text, not none. One that shrinks between the question for its
  // size and the read gives none.
  std::string bytes(static_cast<std::size_t>(file.size()), 0);
  if (file.read(bytes.data(), file.size()) != file.size()) return std::nullopt;
  return bytes;
}

bool Write(const std::string& path, std::string_view bytes) {
  QDir().mkpath(QFileInfo(Name(path)).path());
  QSaveFile lasting(Name(path));
  // With the target's path as its template, the temporary file lies in the same folder, so the
  // rename stays within one file system. Of the two objects just the chosen one is opened; the
  // other leaves no trace.
  QTemporaryFile cached(Name(path));
  // To be sure that the disk has a file takes long, and thousands are cached at a time.
  bool isCached = path.starts_with(CacheFolder() + "/");
  QFileDevice& file = isCached ? static_cast<QFileDevice&>(cached) : lasting;
  auto takesAll = [&] {
    // Some disks know no owners, and keep the file all the same.
    file.setPermissions(QFileDevice::ReadOwner | QFileDevice::WriteOwner);
    // On a full disk Qt writes what fits, and calls that neither here nor in `commit` an error.
    auto size = static_cast<qint64>(bytes.size());
    // The flush belongs to the test: bytes that still wait in the buffer may fail to reach the
    // file.
    return file.write(bytes.data(), size) == size && file.flush();
  };
  bool isOpen = file.open(QIODevice::WriteOnly), isComplete = isOpen && takesAll();
  // When the bytes fell short, neither branch runs, and both objects drop their temporary file as
  // they go.
  if (isComplete && (isCached ? MoveTo(path, cached) : lasting.commit())) return true;
  auto fault = isOpen && !isComplete ? "the disk is full" : file.errorString().toStdString();
  Log::Error("cannot write " + path + ": " + fault);
  return false;
}

bool Exists(const std::string& path) { return QFile::exists(Name(path)); }
bool Remove(const std::string& path) { return QFile::remove(Name(path)); }

void Touch(const std::string& path) {
  QFile file(Name(path));
  if (!file.open(QIODevice::ReadWrite)) return;
  auto now = QDateTime::fromSecsSinceEpoch(Device::Now().UnixSeconds(), Qt::UTC);
  // `List` gives this same time back as `LastUsed`. It comes from the device's clock, in whole
  // seconds.
  file.setFileTime(now, QFileDevice::FileModificationTime);
}

// Hidden files are left out, and the order is whatever the disk yields. A folder that doesn't
// exist gives an empty list.
std::vector<Entry> List(const std::string& folder) {
  std::vector<Entry> all;
  for (QDirIterator files(Name(folder), QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
    files.next();
    auto info = files.fileInfo();
    all.push_back(
        {info.filePath().toStdString(), info.size(), Instant::FromUnixSeconds(info.lastModified().toSecsSinceEpoch())});
  }
  return all;
}

std::int64_t FreeSpace(const std::string& folder) {
  // The question for space fails on a folder that doesn't exist, so it is made first. Any failure
  // counts as no room, which holds downloads back.
  QDir().mkpath(Name(folder));
  // Qt looks the folder up among the mounted disks, and finds none in some containers.
  std::error_code failure;
  auto space = std::filesystem::space(folder, failure);
  return failure ? 0 : static_cast<std::int64_t>(space.available);
}

std::int64_t RoomForDownloads(const std::string& folder) {
  // With 100 MiB free, 36 are left for downloads; with 50 free it is 0, not a negative number.
  return std::max<std::int64_t>(FreeSpace(folder) - LeftByDownloads, 0);
}

bool WriteDownload(const std::string& path, std::string_view bytes) {
  if (RoomForDownloads(QFileInfo(Name(path)).path().toStdString()) >= std::ssize(bytes)) return Write(path, bytes);
  Log::Warning("the disk has too little room to keep " + path);
  return false;
}

std::string Fingerprint(std::string_view text) {
  auto bytes = QByteArray::fromRawData(text.data(), static_cast<qsizetype>(text.size()));
  // MD5 has 128 bits, hence 32 digits. `SealLength` must change together with the algorithm.
  return QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex().toStdString();
}

std::string Seal(std::string bytes) {
  // Taken before the bytes are moved from. Five bytes become 37.
  auto fingerprint = Fingerprint(bytes);
  return std::move(bytes) + fingerprint;
}
std::optional<std::string> Unseal(std::string bytes) {
  // A sealed empty text is exactly 32 bytes long and comes back empty; anything shorter was never
  // sealed.
  if (bytes.size() < SealLength) return std::nullopt;
  auto fingerprint = bytes.substr(bytes.size() - SealLength);
  bytes.resize(bytes.size() - SealLength);
  if (Fingerprint(bytes) != fingerprint) return std::nullopt;
  return bytes;
}

std::optional<std::string> Below(const std::string& folder, std::string_view name) {
  // The dot makes a name that begins at the root of the disk begin here.
  auto clean = QDir::cleanPath("./" + QString::fromUtf8(name.data(), static_cast<qsizetype>(name.size())));
  // The path is resolved as text, without a look at the disk: "a/../b" becomes "b" and passes,
  // "a/../../b" becomes "../b" and is refused. An empty name ends as "." and is refused too.
  if (clean == "." || clean == ".." || clean.startsWith("../")) return std::nullopt;
  return folder + "/" + clean.toStdString();
}

}  // namespace Files
