#include "standin/game_files.h"

#include <QCryptographicHash>
#include <QDir>
#include <QDirIterator>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

#include "api/records/all.h"
#include "api/records/codec.h"
#include "standin/gzip.h"
#include "standin/scenes.h"

namespace standin {

namespace {

constexpr auto BundleFolder = "/assets/N/StandaloneWindows64/";
constexpr auto StaticFolder = "/static/";
constexpr auto ProductList = "vantor_products.json.gz";
constexpr auto MasterFile = "/master/package.bin";
constexpr auto SceneFolder = "/master/scenes/";

QByteArray Bytes(const std::string& text) { return {text.data(), static_cast<qsizetype>(text.size())}; }

QByteArray Read(const QString& path) {
  QFile file(path);
  return !path.contains("..") && file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

/// Which of the five catalogs lists a file.
QString CatalogOf(const QString& file) {
  if (file.endsWith(".ogg")) return "sound_catalog.bin";
  if (file.startsWith("Local/")) return "ui_catalog.bin";
  if (file.startsWith("VE/")) return "vfx_catalog.bin";
  if (file.startsWith("S") && file.section('/', 0, 0).size() >= 3) return "spine_catalog.bin";
  return "catalog.bin";
}

}  // namespace

GameFiles::GameFiles(const GameWorld& rows, const std::string& world, const std::string& content)
    : rows(rows), world(QString::fromStdString(world)), content(QString::fromStdString(content)) {
  ListBundles();
}

SentFile GameFiles::Find(const QString& path, const std::string& masterVersion) {
  auto find = [&]() -> SentFile {
    if (path == MasterFile) return {MasterData(masterVersion)};
    if (path.startsWith(SceneFolder)) return {Scene(path.mid(qstrlen(SceneFolder)))};
    if (path.startsWith(BundleFolder)) return Bundle(path.mid(qstrlen(BundleFolder)));
    if (path.startsWith(StaticFolder)) return Static(path.mid(qstrlen(StaticFolder)));
    return {};
  };
  auto file = find();
  file.tag = '"' + QCryptographicHash::hash(file.bytes, QCryptographicHash::Md5).toHex() + '"';
  return file;
}

void GameFiles::ListBundles() {
  std::map<QString, QJsonObject> entries;
  for (auto name : {"catalog.bin", "ui_catalog.bin", "spine_catalog.bin", "vfx_catalog.bin", "sound_catalog.bin"}) {
    entries[name];
  }
  QDir root(QDir(content + "/bundles").absolutePath());  // relative file names need it
  for (QDirIterator files(root.path(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
    files.next();
    auto file = root.relativeFilePath(files.filePath());
    auto info = files.fileInfo();
    auto version = QString::number(info.lastModified().toMSecsSinceEpoch(), 36);
    QJsonObject entry{{"file", "rlp/" + file}, {"size", info.size()}, {"version", version}};
    auto& catalog = entries[CatalogOf(file)];
    catalog[file] = entry;
    if (auto dot = file.lastIndexOf('.'); dot > 0) catalog[file.left(dot)] = entry;  // most keys have no ending
  }
  for (auto& [name, listed] : entries) catalogs[name] = QJsonDocument(listed).toJson(QJsonDocument::Compact);
}

/// Texts are packed on their way, to a sixth of their length: each figure and each catalog is one.
SentFile GameFiles::Bundle(const QString& file) const {
  auto catalog = catalogs.find(file);
  bool isCatalog = catalog != catalogs.end();
  auto bytes = isCatalog ? catalog->second : Read(content + "/bundles/" + file);
  if (bytes.isNull()) return {};
  bool isText = isCatalog || file.endsWith(".json");
  return isText ? SentFile{Gzip(bytes), true} : SentFile{bytes};
}

/// Pictures are drawn in the form in which they are sent. Texts are kept as they were written, and packed on their way.
SentFile GameFiles::Static(QString file) const {
  if (file.startsWith("N/")) file.remove(0, 2);
  bool isPacked = file.endsWith(".gz");
  auto bytes = StaticBytes(file);
  if (bytes.isNull() && isPacked) {
    auto text = file == ProductList ? Products() : StaticBytes(file.chopped(3));
    if (!text.isNull()) bytes = Gzip(text);
  }
  return {bytes, isPacked};
}

/// "GZ/…", "DDS/…" and "Origin/…" name the form of a file, not another place. Texts belong to the world, pictures and
/// videos to what is drawn.
QByteArray GameFiles::StaticBytes(QString name) const {
  for (auto form : {"GZ/", "DDS/", "Origin/"}) {
    if (name.startsWith(form)) name.remove(0, static_cast<int>(qstrlen(form)));
  }
  for (auto& folder : {content, world}) {
    if (auto bytes = Read(folder + "/static/" + name); !bytes.isNull()) return bytes;
  }
  return {};
}

/// What the store sells, by its own names.
QByteArray GameFiles::Products() const {
  QJsonArray products;
  for (auto& product : rows.All<PlatformProductMaster>()) {
    products.append(QString::fromStdString(product->VantorProductId));
  }
  return QJsonDocument(products).toJson(QJsonDocument::Compact);
}

QByteArray GameFiles::Scene(const QString& file) const {
  auto name = file.section('.', 0, 0);
  auto script = Read(world + "/scenes/" + name + ".txt");
  if (script.isNull()) return {};
  return Bytes(WriteMessagePack(ReadScene(rows, script.toStdString(), name.toLongLong()).frames));
}

QByteArray GameFiles::MasterData(const std::string& version) {
  if (package.isNull() || packedVersion != version) {
    package = Bytes(WriteMessagePack(one<MasterDataPackage>(MasterDataPackage{rows.Everything(), version})));
    packedVersion = version;
  }
  return package;
}

}  // namespace standin
