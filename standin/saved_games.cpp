#include "standin/saved_games.h"

#include <QDir>
#include <QSaveFile>

#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"

namespace standin {

namespace {

constexpr auto CirclesFile = "circles.json";

void Write(const std::string& path, const std::string& text) {
  QSaveFile file(QString::fromStdString(path));
  if (file.open(QIODevice::WriteOnly) && file.write(text.data(), static_cast<qint64>(text.size())) >= 0 &&
      file.commit()) {
    return;
  }
  throw Error(Error::Kinds::InvalidOperation, path + ": " + file.errorString().toStdString());
}

}  // namespace

void SavedGames::Load(Everyone& everyone, Instant now) {
  if (folder.empty()) return;
  QDir files(QString::fromStdString(folder));
  files.mkpath(".");
  for (auto& name : files.entryList({"*.json"})) {
    QFile file(files.filePath(name));
    if (!file.open(QIODevice::ReadOnly)) continue;
    auto text = file.readAll().toStdString();
    if (name != CirclesFile) {
      everyone.Players[name.chopped(5).toStdString()].FromJson(text, name.toStdString(), now);
    } else if (auto circles = ReadJson(text)) {
      FromValue(*circles, everyone.Circles);
      savedCircles = text;
    }
  }
}

void SavedGames::Save(Everyone& everyone) {
  if (folder.empty()) return;
  for (auto& [code, player] : everyone.Players) {
    if (!std::exchange(player.isUnsaved, false)) continue;
    Write(folder + "/" + code + ".json", player.ToJson());
  }
  auto circles = WriteJson(ToValue(everyone.Circles), 1);
  if (circles != std::exchange(savedCircles, circles)) Write(folder + "/" + CirclesFile, circles);
}

}  // namespace standin
