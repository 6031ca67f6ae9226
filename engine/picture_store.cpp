/*
 * Loads pictures by key and keeps them decoded within a limit of bytes. Load lists its asker, then
 * takes the finished image or waits for the one Fetch that the askers of a key share; Fetch reads
 * the file, decodes it in the background and gives null on failure. The first Load to resume puts
 * the image into the entry and counts its bytes, and Trim then drops unused pictures, those asked
 * for longest ago first.
 */
#include "engine/qt/picture_store.h"

#include <QQuickItem>
#include <algorithm>
#include <list>
#include <unordered_map>
#include <unordered_set>

#include "base/log.h"
#include "base/loop.h"
#include "engine/asset_files.h"
#include "engine/picture.h"

namespace Pictures {
namespace {

/// Who asks for a picture: an item, or nobody yet where it is only prepared.
struct Asker {
  const QQuickItem* item;
  std::int64_t frame = Loop::Main().FrameCount();
  bool wasSeen = false;

  /// A page that is still coming is hidden like one that has been left, from its first frame on.
  AssetFiles::Need Need() {
    if (!item) return AssetFiles::Need::Soon;
    bool isSeen = item->isVisible();
    // Being visible counts only after the frame of asking: an item that asked in frame 100 and was
    // hidden within it still needs its picture now; seen in 101 and then hidden, it has left.
    wasSeen |= isSeen && Loop::Main().FrameCount() > frame;
    return isSeen || !wasSeen ? AssetFiles::Need::Now : AssetFiles::Need::Left;
  }
};

struct Entry {
  SharedImage image;
  Task<SharedImage> loading;
  std::list<Asker> askers;
  std::int64_t lastAsked = 0;

  // The entry holds one reference itself, so a count of 2 means that someone outside still has the
  // image.
  bool IsOnScreen() const { return image.use_count() > 1; }
};

struct {
  std::unordered_map<std::string, Entry> entries;
  std::unordered_set<std::string> complained;
  std::int64_t limit = 128 << 20, held = 0, asked = 0;
} store;

/// One line for each picture, also when every cell of a list asks for it.
void Complain(const std::string& key, std::string_view reason) {
  if (!store.complained.insert(key).second) return;
  Log::Warning("the picture \"" + key + "\" cannot be shown: " + std::string(reason));
}

void Forget(std::unordered_map<std::string, Entry>::iterator entry) {
  store.held -= entry->second.image->sizeInBytes();
  store.entries.erase(entry);
}

void Trim(std::int64_t limit) {
  while (store.held > limit) {
    auto oldest = store.entries.end();
    for (auto it = store.entries.begin(); it != store.entries.end(); ++it) {
      auto& [key, entry] = *it;
      if (!entry.image || entry.IsOnScreen() || !entry.askers.empty()) continue;
      if (oldest == store.entries.end() || entry.lastAsked < oldest->second.lastAsked) oldest = it;
    }
    // Whatever is left is in use or still loading, so the store may stay above the limit.
    if (oldest == store.entries.end()) return;
    Forget(oldest);
  }
}

AssetFiles::Need NeedOf(const std::string& key) {
  auto need = AssetFiles::Need::Left;
  // The most urgent asker decides, which relies on the order of the enum's values.
  for (auto& asker : store.entries[key].askers) need = std::max(need, asker.Need());
  return need;
}

Task<SharedImage> Fetch(std::string key) {
  std::string file;
  try {
    file = co_await AssetFiles::Read(key, [key] { return NeedOf(key); });
  } catch (const Cancelled&) {  // whoever still waits for the picture must not wait for ever
    co_return nullptr;
  } catch (const std::exception& failure) {
    Complain(key, failure.what());
    co_return nullptr;
  }
  if (file.empty()) {
    Complain(key, "there is no such picture");
    co_return nullptr;
  }
  auto image = co_await InBackground([file = std::move(file)] { return DecodePicture(file); });
  if (!image) {
    Complain(key, image.error());
    co_return nullptr;
  }
  store.complained.erase(key);
  co_return std::make_shared<const QImage>(std::move(*image));
}

/// The last one who gives up ends the loading.
class Asking {
 public:
  Asking(const std::string& key, const QQuickItem* item) : key(key) {
    auto& askers = store.entries[key].askers;
    self = askers.insert(askers.end(), {item});
  }
  Asking(const Asking&) = delete;
  ~Asking() {
    auto entry = store.entries.find(key);
    entry->second.askers.erase(self);
    if (!entry->second.askers.empty() || entry->second.image) return;
    // The task leaves the map first, so that erasing the entry does not destroy it before Stop.
    auto loading = std::move(entry->second.loading);
    store.entries.erase(entry);
    loading.Stop();
  }

 private:
  std::string key;
  std::list<Asker>::iterator self;
};

}  // namespace

Task<SharedImage> Load(std::string key, const QQuickItem* item) {
  // Comes first: while this asker is listed, neither Trim nor another Asking erases the entry, so
  // the reference below stays valid across the wait, even when the map grows.
  Asking asking(key, item);
  auto& entry = store.entries[key];
  entry.lastAsked = ++store.asked;
  if (entry.image) co_return entry.image;
  if (!entry.loading) entry.loading = Fetch(key);
  auto image = co_await OnItsOwn(entry.loading);
  // Askers who waited together resume with the same image: three of them for 4 MB add 4 MB once.
  if (image && !entry.image) {
    entry.image = image;
    entry.loading = {};
    store.held += image->sizeInBytes();
    Trim(store.limit);
  }
  co_return image;
}

Task<SharedImage> LoadLate(const QQuickItem& item, std::string key) {
  SharedImage image;
  auto ask = [&](this auto) -> Task<> { image = co_await Load(key, &item); };
  co_await AssetFiles::AskAgain(key, [&item] { return item.isVisible(); }, ask);
  co_return image;
}

Task<bool> Prepare(std::string key) { co_return co_await Load(std::move(key), nullptr) != nullptr; }

void SetLimit(std::int64_t bytes) {
  store.limit = bytes;
  Trim(bytes);
}
std::int64_t BytesHeld() { return store.held; }
bool AreTooMany() { return store.held > store.limit; }
void Clear() {
  // Pictures in use survive this and stay counted.
  Trim(0);
  store.complained.clear();
}

}  // namespace Pictures
