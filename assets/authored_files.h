#pragma once

#include <expected>
#include <memory>
#include <string>
#include <string_view>

#include "assets/owned_cache.h"
#include "base/value.h"
#include "engine/scenes.h"

/// Reads one JSON file by key, or none, with one line in the log, when it is missing, damaged or too large.
Task<std::optional<Value>> ReadAuthored(std::string key);
void ComplainOfAuthored(const std::string& key, const std::string& fault);

/// Reads a number inside an authored text, wherever the device is at home. Leaves the old one when there is none.
void ReadNumber(std::string_view text, double& number);

/// What artists describe in files: figures, effects, places. Each is read once and shared by all that show it.
template <class T>
class AuthoredFiles {
 public:
  using Shared = std::shared_ptr<const T>;
  using Reader = std::expected<T, std::string> (*)(const Value& file);

  explicit AuthoredFiles(Reader read) : read(read) {
    aging = Scenes::WillUnload().Subscribe([this](const Scene&) { files.Age(); });
  }
  ~AuthoredFiles() { aging.Dispose(); }

  /// The file as it was read, or nothing when there is none, or when something is wrong with it.
  Task<Shared> Get(std::string key) {
    return files.Get(std::move(key), [read = read](this auto, std::string key) -> Task<Shared> {
      auto file = co_await ReadAuthored(key);
      if (!file) co_return nullptr;
      auto made = read(*file);
      if (made) co_return std::make_shared<const T>(std::move(*made));
      ComplainOfAuthored(key, made.error());
      co_return nullptr;
    });
  }
  void Clear() { files.Clear(); }

 private:
  Reader read;
  OwnedCache<T> files;
  Disposable aging;
};
