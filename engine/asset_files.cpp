#include "engine/asset_files.h"

#include <QFile>
#include <QString>

#include "base/loop.h"
#include "engine/files.h"

namespace AssetFiles {
namespace {

Source source;

Task<std::string> ReadFromFolder(std::string key) {
  auto folder = qEnvironmentVariable("GAME_PICTURES").toStdString();
  auto path = Files::Below(folder, key);
  if (folder.empty() || !path) co_return "";
  co_return co_await InBackground([path = QString::fromStdString(*path)] {
    for (auto ending : {"", ".png", ".jpg", ".json"}) {
      QFile file(path + ending);
      if (file.open(QFile::ReadOnly)) return file.readAll().toStdString();
    }
    return std::string();
  });
}

}  // namespace

void SetSource(Source next) { source = std::move(next); }

Task<std::string> Read(std::string key) {
  auto now = source;  // it may be replaced meanwhile
  co_return co_await (now ? now(std::move(key)) : ReadFromFolder(std::move(key)));
}

}  // namespace AssetFiles
