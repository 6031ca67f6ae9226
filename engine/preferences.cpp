#include "engine/preferences.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSaveFile>

#include "base/log.h"

namespace Preferences {
namespace {

QString file;
QJsonObject texts;
bool changed = false;

QString Text(std::string_view text) { return QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size())); }

}  // namespace

std::string Get(std::string_view key) { return texts[Text(key)].toString().toStdString(); }

void Set(std::string_view key, std::string_view text) {
  texts[Text(key)] = Text(text);
  changed = true;
}

void Remove(std::string_view key) {
  texts.remove(Text(key));
  changed = true;
}

void Flush() {
  if (!std::exchange(changed, false) || file.isEmpty()) return;
  QDir().mkpath(QFileInfo(file).path());
  QSaveFile next(file);
  if (!next.open(QIODevice::WriteOnly) || next.write(QJsonDocument(texts).toJson()) < 0 || !next.commit()) {
    Log::Error("the settings cannot be stored in " + file.toStdString() + ": " + next.errorString().toStdString());
  }
}

void Open(std::string_view path) {
  Flush();
  file = Text(path);
  texts = {};
  QFile stored(file);
  if (!file.isEmpty() && stored.open(QIODevice::ReadOnly)) texts = QJsonDocument::fromJson(stored.readAll()).object();
}

}  // namespace Preferences
