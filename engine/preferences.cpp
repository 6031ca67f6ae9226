#include "engine/preferences.h"

#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLockFile>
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

QJsonObject ObjectIn(const QString& text) { return QJsonDocument::fromJson(text.toUtf8()).object(); }

/// What another window has written, with what has changed here since `before`. Texts that hold an object, as those of
/// the settings do, are put together member by member.
QJsonObject Merged(const QJsonObject& before, const QJsonObject& here, QJsonObject there) {
  for (auto& key : before.keys() + here.keys()) {
    QJsonValue old = before[key], own = here[key], other = there[key];
    if (own == old || own == other) continue;
    if (own.isUndefined()) {
      there.remove(key);
    } else if (other == old) {
      there[key] = own;
    } else if (old.isObject() && own.isObject() && other.isObject()) {
      there[key] = Merged(old.toObject(), own.toObject(), other.toObject());
    } else if (auto members = ObjectIn(own.toString()), others = ObjectIn(other.toString());
               !members.isEmpty() && !others.isEmpty()) {
      auto both = Merged(ObjectIn(old.toString()), members, others);
      there[key] = QString::fromUtf8(QJsonDocument(both).toJson(QJsonDocument::Compact));
    } else {
      there[key] = own;
    }
  }
  return there;
}

/// Two windows may be open on the same file: each writes only what has changed in it.
bool Write(const State& state, const QJsonObject& before) {
  if (state.File.isEmpty()) return true;
  QLockFile others(state.File + ".lock");
  others.tryLock(1000);
  QFile file(state.File);
  auto there = file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()) : QJsonDocument();
  auto texts = there.isObject() ? Merged(before, state.Texts, there.object()) : state.Texts;
  return Files::Write(state.File.toStdString(), QJsonDocument(texts).toJson().toStdString());
}

std::mutex writing;
QJsonObject written;  // as this window had them when it wrote or read the file

/// Several threads may write at once, in any order: an older state never replaces a newer one.
void Store(const State& state) {
  static int stored = 0;
  static bool isRefused = false;
  std::lock_guard lock(writing);
  if (state.Changes <= stored) return;
  bool isStored = Write(state, written);
  if (isStored) stored = state.Changes, written = state.Texts;  // otherwise the next change, or the end, tries again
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
  std::lock_guard lock(writing);
  written = now.Texts;
}

std::string Get(std::string_view key) { return now.Texts.value(Text(key)).toString().toStdString(); }

void Set(std::string_view key, std::string_view text) {
  now.Texts[Text(key)] = Text(text);
  ++now.Changes;
}

void Remove(std::string_view key) {
  now.Texts.remove(Text(key));
  ++now.Changes;
}

std::vector<std::string> Below(std::string_view beginning) {
  std::vector<std::string> found;
  for (auto& key : now.Texts.keys()) {
    auto name = key.toStdString();
    if (name.starts_with(beginning) && !Get(name).empty()) found.push_back(name.substr(beginning.size()));
  }
  return found;
}

void Flush() { Store(now); }

void WhenRefused(std::function<void()> tell) { tellRefusal = std::move(tell); }

void FlushInBackground() {
  static int last = 0;
  if (std::exchange(last, now.Changes) != now.Changes) RunOnWorker([state = now] { Store(state); });
}

}  // namespace Preferences
