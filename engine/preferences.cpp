#include "engine/preferences.h"

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <mutex>

#include "base/log.h"
#include "base/loop.h"
#include "engine/files.h"

namespace Preferences {
namespace {

struct State {
  QString File;
  QJsonObject Texts;
  int Changes = 0;
} now;
std::function<void()> tellRefusal;

QString Text(std::string_view text) { return QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size())); }

/// Several threads may write at once, in any order: an older state never replaces a newer one.
void Store(const State& state) {
  static std::mutex guard;
  static int stored = 0;
  static bool isRefused = false;
  std::lock_guard lock(guard);
  if (state.Changes <= stored) return;
  bool isStored =
      state.File.isEmpty() || Files::Write(state.File.toStdString(), QJsonDocument(state.Texts).toJson().toStdString());
  if (isStored) stored = state.Changes;  // otherwise the next change, or the end of the game, tries again
  if (std::exchange(isRefused, !isStored) || isStored) return;
  Loop::Main().Post([] {
    if (tellRefusal) tellRefusal();
  });
}

void Read(const QString& path) {
  QFile file(path);
  if (path.isEmpty() || !file.exists()) return;
  auto stored = file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()) : QJsonDocument();
  now.Texts = stored.object();
  if (stored.isObject()) return;
  auto aside = path + ".damaged";
  QFile::remove(aside);
  file.rename(aside);
  Log::Error("the stored settings cannot be read; the file is now " + aside.toStdString());
}

}  // namespace

void Open(std::string_view path) {
  Flush();
  now = {.File = Text(path), .Changes = now.Changes};
  Read(now.File);
}

std::string Get(std::string_view key) { return now.Texts[Text(key)].toString().toStdString(); }

void Set(std::string_view key, std::string_view text) {
  now.Texts[Text(key)] = Text(text);
  ++now.Changes;
}

void Remove(std::string_view key) {
  now.Texts.remove(Text(key));
  ++now.Changes;
}

void Flush() { Store(now); }

void WhenRefused(std::function<void()> tell) { tellRefusal = std::move(tell); }

void FlushInBackground() {
  static int last = 0;
  if (std::exchange(last, now.Changes) != now.Changes) RunOnWorker([state = now] { Store(state); });
}

}  // namespace Preferences
