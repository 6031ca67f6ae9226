/*
 * Reads assets by key from a replaceable source, or from a folder while none is set, and remembers
 * which keys failed. While a read runs, NeedOf passes on how urgent its caller finds it, and a
 * living Awaited object raises its key to Now. AskAgain relies on the record of failures that Read
 * keeps.
 */
#include "engine/asset_files.h"

#include <QFile>
#include <QString>
#include <unordered_map>
#include <unordered_set>

#include "base/ask_again.h"
#include "base/disposable.h"
#include "engine/files.h"

namespace AssetFiles {
namespace {

Source source;
std::unordered_set<std::string> lost;
std::unordered_map<std::string, std::function<Need()>> needs;  // of what is being read, where they can change
// Several Awaited objects may hold the same key, which counts until the last of them is gone.
std::unordered_multiset<std::string> awaited;

Task<std::string> ReadFromFolder(std::string key) {
  auto folder = qEnvironmentVariable("GAME_PICTURES").toStdString();
  auto path = Files::Below(folder, key);
  if (folder.empty() || !path) co_return "";
  co_return co_await InBackground([path = QString::fromStdString(*path)] {
    for (auto ending : {"", ".png", ".jpg", ".json"}) {
      // The first name that opens wins, so a file named exactly like the key comes before the same
      // name with an ending.
      QFile file(path + ending);
      if (file.open(QFile::ReadOnly)) return file.readAll().toStdString();
    }
    return std::string();
  });
}

}  // namespace

void SetSource(Source next) { source = std::move(next); }

Task<std::string> Read(std::string key, std::function<Need()> need) {
  auto now = source;  // it may be replaced meanwhile
  CompositeDisposable reading;
  if (need) {
    needs[key] = std::move(need);
    reading += Disposable::Create([key] { needs.erase(key); });
  }
  try {
    auto file = co_await (now ? now(key) : ReadFromFolder(key));
    lost.erase(key);
    co_return file;
  } catch (const Cancelled&) {
    // A cancelled read says nothing about the file, so the record of failures stays as it was.
    throw;
  } catch (...) {
    lost.insert(key);
    throw;
  }
}

Need NeedOf(const std::string& key) {
  auto found = needs.find(key);
  return found == needs.end() || awaited.contains(key) ? Need::Now : found->second();
}

Awaited::Awaited(std::string key) : key(std::move(key)) { awaited.insert(this->key); }
// Erasing by iterator removes a single entry; erasing by key would also drop those of other
// Awaited objects.
Awaited::~Awaited() { awaited.erase(awaited.find(key)); }

bool WasLost(const std::string& key) { return lost.contains(key); }

Task<> AskAgain(std::string key, std::function<bool()> isSeen, std::function<Task<>()> ask) {
  if (!WasLost(key)) co_return;
  co_await AskAgainUntil([&](this auto) -> Task<bool> {
    co_await Until(isSeen);
    co_await ask();
    co_return !WasLost(key);
  });
}

}  // namespace AssetFiles
