#pragma once

#include <QByteArray>
#include <QString>
#include <map>
#include <utility>
#include <vector>

#include "standin/rows.h"

namespace standin {

/// A file on its way to the client. `bytes` is null where there is none.
struct SentFile {
  QByteArray bytes;
  bool isPacked = false;
  QByteArray tag{};  // who has them all, or some of them, need not be sent those again
};

/// What clients download besides answers: bundles with their catalogs, texts, pictures, master data and scenes.
class GameFiles {
 public:
  /// `content` holds what is drawn, `world` what is written.
  GameFiles(const GameWorld& rows, const std::string& world, const std::string& content);

  /// By the path after the server's name. `masterVersion` is what the master data says of itself.
  SentFile Find(const QString& path, const std::string& masterVersion);

 private:
  void ListBundles();
  SentFile Bundle(const QString& file) const;
  SentFile Static(QString file) const;
  QByteArray StaticBytes(QString name) const;
  QByteArray Products() const;
  QByteArray Scene(const QString& file) const;
  QByteArray MasterData(const std::string& version);

  const GameWorld& rows;
  QString world, content;
  std::map<QString, QByteArray> catalogs;
  std::string packedVersion;
  QByteArray package;
};

}  // namespace standin
