#include "standin/game_server.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QHostAddress>
#include <QHttpServer>
#include <QHttpServerRequest>
#include <QHttpServerResponder>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSaveFile>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>
#include <QUrlQuery>
#include <QUuid>

#include "api/endpoints/goods.h"
#include "api/records/account.h"
#include "api/records/all.h"
#include "api/records/codec.h"
#include "base/error.h"
#include "base/log.h"
#include "standin/answers.h"
#include "standin/dds.h"
#include "standin/gzip.h"
#include "standin/hub.h"
#include "standin/till.h"

namespace {

constexpr auto BundleFolder = "/assets/N/StandaloneWindows64/";
constexpr auto StaticFolder = "/static/";
constexpr auto ProductList = "vantor_products.json.gz";
constexpr auto TillFolder = "/store/";
constexpr auto HubPath = "/realtime";
constexpr auto MasterFile = "/master/package.bin";

QByteArray Bytes(const std::string& text) { return QByteArray(text.data(), static_cast<qsizetype>(text.size())); }

QByteArray HttpDate() {
  return QLocale::c().toString(QDateTime::currentDateTimeUtc(), "ddd, dd MMM yyyy HH:mm:ss").toLatin1() + " GMT";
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

struct GameServer::Parts {
  struct Session {
    std::string userCode;
  };
  using Headers = std::vector<std::pair<QByteArray, QByteArray>>;

  explicit Parts(GameServerOptions options)
      : options(std::move(options)), world(GameWorld::Read(this->options.world + "/rows")) {
    AddPlainAnswers(routes);
    AddAccountAnswers(routes);
    routes.On(PostApiPaymentVantorGameplayerProcessReceipt, [this](::Call&, const auto& paid) {
      if (switches.refuseReceipts || !Till::IsGenuine(paid.Receipt, paid.ReceiptSignature)) {
        throw Refusal{"receipt", "購入を確認できませんでした。"};
      }
      return one<ProcessGamePlayerReceiptResult>(ProcessGamePlayerReceiptResult{VantorProcessReceiptResults::Success});
    });
    package = Bytes(WriteMessagePack(one<MasterDataPackage>(MasterDataPackage{world.Everything(), "1"})));
    ListBundles();
    LoadPlayers();
    OpenHub();
    http.setMissingHandler([this](const QHttpServerRequest& request, QHttpServerResponder&& responder) {
      Answer(request, std::move(responder));
    });
    auto* listener = new QTcpServer(&http);
    if (!listener->listen(QHostAddress::LocalHost, static_cast<quint16>(this->options.port))) {
      throw Error(Error::Kinds::InvalidOperation, "the port is taken: " + listener->errorString().toStdString());
    }
    http.bind(listener);
    url = QString("http://127.0.0.1:%1").arg(listener->serverPort());
  }

  void Answer(const QHttpServerRequest& request, QHttpServerResponder&& responder) {
    auto path = request.url().path();
    requests.push_back(path.toStdString());
    if (switches.dropConnections ||
        (path.startsWith("/api/") && switches.callsUntilDrop >= 0 && switches.callsUntilDrop-- == 0)) {
      held.push_back(std::make_unique<QHttpServerResponder>(std::move(responder)));  // and never answered
      for (auto* socket : http.findChildren<QTcpSocket*>()) QTimer::singleShot(0, socket, &QTcpSocket::abort);
      return;
    }
    if (path == "/environment") return Environment(responder);
    if (path == MasterFile) return Write(responder, package, {{"content-type", "application/octet-stream"}});
    if (path.startsWith(BundleFolder)) return Bundle(path.mid(qstrlen(BundleFolder)), responder);
    if (path.startsWith(StaticFolder)) return Static(path.mid(qstrlen(StaticFolder)), request, responder);
    if (path.startsWith(TillFolder)) return Sell(path.mid(qstrlen(TillFolder)), request, responder);
    Call(path, request, responder);
  }

  void Sell(const QString& what, const QHttpServerRequest& request, QHttpServerResponder& responder) {
    auto answer = till.Answer(what, QJsonDocument::fromJson(request.body()).object());
    if (!answer) return NotFound(what, responder);
    Write(responder, QJsonDocument(*answer).toJson(QJsonDocument::Compact), {{"content-type", "application/json"}});
  }

  void Environment(QHttpServerResponder& responder) {
    QJsonObject environment{{"BackendUrl", url},
                            {"AssetsUrl", url + "/assets/"},
                            {"StaticContentUrl", url + "/static/"},
                            {"MasterDataUrl", url + "/master/"},
                            {"PaymentHandlerUrl", url + TillFolder},
                            {"ContactFormUrl", url + "/contact"},
                            {"IsDebugMode", true},
                            {"IsSandbox", true}};
    QJsonObject answer{{"Errors", QJsonArray()}, {"Result", environment}};
    Write(responder, QJsonDocument(answer).toJson(QJsonDocument::Compact), {{"content-type", "application/json"}});
  }

  // ---- The hub

  std::string UserOf(const QByteArray& authorization) const {
    auto session = sessions.find(authorization.mid(qstrlen("Bearer ")).toStdString());
    return session == sessions.end() ? "" : session->second.userCode;
  }

  void OpenHub() {
    // A route that writes nothing lets the upgrade pass.
    http.route(HubPath, [this](const QHttpServerRequest& request, QHttpServerResponder&& responder) {
      requests.emplace_back(HubPath);
      if (switches.hubIsClosed) {
        responder.write(QHttpServerResponder::StatusCode::ServiceUnavailable);
      } else if (UserOf(request.value("authorization")).empty()) {
        responder.write(QHttpServerResponder::StatusCode::Unauthorized);
      }
    });
    QObject::connect(&http, &QHttpServer::newWebSocketConnection, &http, [this] {
      auto socket = http.nextPendingWebSocketConnection();
      auto user = UserOf(socket->request().rawHeader("authorization"));
      if (!user.empty() && !switches.hubIsClosed) hub.Welcome(std::move(socket), user);
    });
  }

  // ---- Files

  void ListBundles() {
    std::map<QString, QJsonObject> catalogs;
    for (auto name : {"catalog.bin", "ui_catalog.bin", "spine_catalog.bin", "vfx_catalog.bin", "sound_catalog.bin"}) {
      catalogs[name];
    }
    QDir root(QDir(QString::fromStdString(options.content) + "/bundles").absolutePath());
    for (QDirIterator files(root.path(), QDir::Files, QDirIterator::Subdirectories); files.hasNext();) {
      files.next();
      auto file = root.relativeFilePath(files.filePath());
      auto info = files.fileInfo();
      auto version = QString::number(info.lastModified().toMSecsSinceEpoch(), 36);
      QJsonObject entry{{"file", "rlp/" + file}, {"size", info.size()}, {"version", version}};
      auto& catalog = catalogs[CatalogOf(file)];
      catalog[file] = entry;
      if (auto dot = file.lastIndexOf('.'); dot > 0) catalog[file.left(dot)] = entry;  // most keys have no ending
    }
    for (auto& [name, entries] : catalogs) catalogFiles[name] = QJsonDocument(entries).toJson(QJsonDocument::Compact);
  }

  void Bundle(const QString& file, QHttpServerResponder& responder) {
    if (auto catalog = catalogFiles.find(file); catalog != catalogFiles.end()) {
      return Write(responder, catalog->second, {{"content-type", "application/octet-stream"}});
    }
    SendFile(QString::fromStdString(options.content) + "/bundles/" + file, responder, {});
  }

  void Static(QString file, const QHttpServerRequest& request, QHttpServerResponder& responder) {
    if (file.startsWith("N/")) file.remove(0, 2);
    if (file == ProductList) return Write(responder, Gzip(Products()), {{"content-encoding", "gzip"}});
    // Files are kept as they were made, and take the form that the client asks for on their way.
    bool packed = file.endsWith(".gz");
    auto bytes = StaticBytes(packed ? file.chopped(3) : file);
    if (file.contains("..") || bytes.isNull()) return NotFound(file, responder);
    auto tag = '"' + QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex() + '"';
    if (request.value("if-none-match") == tag) {
      return Write(responder, {}, {{"etag", tag}}, QHttpServerResponder::StatusCode::NotModified);
    }
    Headers headers{{"content-type", "application/octet-stream"}, {"etag", tag}};
    if (file.endsWith(".gz")) headers.push_back({"content-encoding", "gzip"});
    Write(responder, packed ? Gzip(bytes) : bytes, headers);
  }

  /// "GZ/…", "DDS/…" and "Origin/…" name the form of a file, not another place. Texts belong to the world, pictures and
  /// videos to what is drawn.
  QByteArray StaticBytes(QString name) const {
    for (auto form : {"GZ/", "DDS/", "Origin/"}) {
      if (name.startsWith(form)) name.remove(0, static_cast<int>(qstrlen(form)));
    }
    for (auto& folder : {options.content, options.world}) {
      auto path = QString::fromStdString(folder) + "/static/" + name;
      if (path.endsWith(".dds")) {
        QImage picture(path.chopped(4) + ".png");
        if (!picture.isNull()) return Dds(picture);
      }
      QFile file(path);
      if (file.open(QIODevice::ReadOnly)) return file.readAll();
    }
    return {};
  }

  /// What the store sells, by its own names.
  QByteArray Products() const {
    QJsonArray products;
    for (auto& product : world.All<PlatformProductMaster>()) {
      products.append(QString::fromStdString(product->VantorProductId));
    }
    return QJsonDocument(products).toJson(QJsonDocument::Compact);
  }

  void SendFile(const QString& path, QHttpServerResponder& responder, Headers headers) {
    QFile file(path);
    if (path.contains("..") || !file.open(QIODevice::ReadOnly)) return NotFound(path, responder);
    headers.push_back({"content-type", "application/octet-stream"});
    Write(responder, file.readAll(), headers);
  }

  void NotFound(const QString& what, QHttpServerResponder& responder) {
    Write(responder, "there is no " + what.toUtf8(), {{"content-type", "text/plain"}},
          QHttpServerResponder::StatusCode::NotFound);
  }

  // ---- Calls

  void Call(const QString& path, const QHttpServerRequest& request, QHttpServerResponder& responder) {
    Headers headers{{"content-type", "application/vnd.msgpack"}, {"x-assets-version", Bytes(switches.assetsVersion)}};
    if (switches.maintenance) {
      headers.push_back({"x-maintenance", "true"});
      if (!switches.maintenanceUntil.empty()) {
        headers.push_back({"x-maintenance-until", Bytes(switches.maintenanceUntil)});
      }
    }
    if (switches.clientVersion) headers.push_back({"x-client-version", QByteArray::number(switches.clientVersion)});
    if (!switches.masterDataVersion.empty()) {
      headers.push_back({"x-masterdata-version", Bytes(switches.masterDataVersion)});
      headers.push_back({"x-masterdata-source", "package.bin"});
    }

    auto token = request.value("authorization").mid(7).toStdString();
    auto session = sessions.find(token);
    if (!token.empty() && (switches.refuseWith || session == sessions.end())) {
      auto status = static_cast<QHttpServerResponder::StatusCode>(switches.refuseWith ? switches.refuseWith : 401);
      return Write(responder, {}, headers, status);
    }

    std::vector<std::pair<std::string, std::string>> query;
    for (auto& [key, value] : QUrlQuery(request.url().query()).queryItems(QUrl::FullyDecoded)) {
      query.emplace_back(key.toStdString(), value.toStdString());
    }
    auto verb = request.method() == QHttpServerRequest::Method::Post ? "POST" : "GET";
    Write(responder, Envelope(verb, path.toStdString(), query, request.body().toStdString(), token), headers);
  }

  QByteArray Envelope(std::string_view verb, const std::string& path,
                      const std::vector<std::pair<std::string, std::string>>& query, const std::string& body,
                      const std::string& token) {
    auto& player = token.empty() ? nobody : players[sessions[token].userCode];
    player.ForgetChanges();
    list<one<Fault>> faults;
    std::string result = "\xC0";
    try {
      if (!switches.fault.empty()) throw Refusal{"test", switches.fault};
      auto match = routes.Find(verb, path, query);
      if (!match) throw Refusal{"unknown", "the stand-in server does not know " + std::string(verb) + " " + path};
      ::Call call{world, player, Now()};
      if (auto session = SignIn(path, body, token)) {
        result = *session;
      } else {
        result = (*match->handler)(call, match->arguments, body);
      }
    } catch (const Refusal& refusal) {
      faults.push_back(Fault{refusal.Code, refusal.Message});
    }
    auto answer = Bytes(WriteMessagePack(faults) + result + WriteMessagePack(player.present) +
                        WriteMessagePack(player.deleted) + WriteMessagePack(player.notifications));
    if (!player.present.empty() || !player.deleted.empty()) Save(token);
    return answer;
  }

  /// The operations that hand out tokens. Each viewer of the store is a player of their own.
  std::optional<std::string> SignIn(const std::string& path, const std::string& body, const std::string& token) {
    if (path.starts_with("/api/worlds/") && path.ends_with("/login")) {
      if (token.empty()) throw Refusal{"auth", "ログインしてください。"};
      return WriteMessagePack(one<StringResult>(StringResult{OpenSession(sessions[token].userCode)}));
    }
    if (path != "/api/Account/Vantor/authClient") return std::nullopt;
    auto payload = ReadMessagePack<one<AuthenticateVantorClientPayload>>(body);
    if (!payload || (*payload)->OnetimeToken.empty()) throw Refusal{"auth", "ログインに失敗しました。"};
    auto viewer = QCryptographicHash::hash(Bytes((*payload)->ViewerId), QCryptographicHash::Md5).toHex();
    newestPlayer = "P" + viewer.left(9).toUpper().toStdString();
    auto& player = players[newestPlayer];
    if (player.All<User>().empty()) {
      ::Call call{world, player, Now()};
      BeginPlayer(call);
      player.Edit(player.Only<User>(), [&](User& user) { user.Code = newestPlayer; });
      player.ForgetChanges();
    }
    return WriteMessagePack(one<AuthResult>(AuthResult{.Token = OpenSession(newestPlayer),
                                                       .IsPrologueClear = player.Only<Account>()->IsPrologueCleared,
                                                       .WorldId = player.Only<User>()->WorldMasterId,
                                                       .UserCode = newestPlayer}));
  }

  std::string OpenSession(std::string userCode) {
    auto token = QUuid::createUuid().toString(QUuid::Id128).toStdString();
    sessions[token] = {std::move(userCode)};
    return token;
  }

  static Instant Now() { return Instant::FromUnixSeconds(QDateTime::currentSecsSinceEpoch()); }

  void Write(QHttpServerResponder& responder, const QByteArray& body, const Headers& headers,
             QHttpServerResponder::StatusCode status = QHttpServerResponder::StatusCode::Ok) {
    responder.writeStatusLine(status);
    for (auto& [name, value] : headers) responder.writeHeader(name, value);
    responder.writeHeader("date", HttpDate());
    responder.writeHeader("content-length", QByteArray::number(body.size()));
    responder.writeBody(body);
  }

  // ---- Saved games

  QString SavedGame(const std::string& code) const {
    return QString::fromStdString(options.savedGames + "/" + code + ".json");
  }
  void Save(const std::string& token) {
    if (options.savedGames.empty() || token.empty()) return;
    auto& code = sessions[token].userCode;
    QSaveFile file(SavedGame(code));
    if (file.open(QIODevice::WriteOnly)) {
      file.write(Bytes(players[code].ToJson()));
      file.commit();
    }
  }
  void LoadPlayers() {
    if (options.savedGames.empty()) return;
    QDir folder(QString::fromStdString(options.savedGames));
    folder.mkpath(".");
    for (auto& name : folder.entryList({"P*.json"})) {
      QFile file(folder.filePath(name));
      if (!file.open(QIODevice::ReadOnly)) continue;
      players[name.chopped(5).toStdString()].FromJson(file.readAll().toStdString(), name.toStdString(), Now());
    }
  }

  Player* FindPlayer(const std::string& userCode) {
    auto player = players.find(userCode);
    return player == players.end() ? nullptr : &player->second;
  }

  GameServerOptions options;
  GameWorld world;
  Routes routes;
  Switches switches;
  std::map<std::string, Player> players;
  std::map<std::string, Session> sessions;
  std::string newestPlayer;
  Player nobody;
  Hub hub{[this](const std::string& userCode) { return FindPlayer(userCode); }};
  Till till;
  QByteArray package;
  std::map<QString, QByteArray> catalogFiles;
  std::vector<std::string> requests;
  std::vector<std::unique_ptr<QHttpServerResponder>> held;
  QString url;
  QHttpServer http;
};

GameServer::GameServer(GameServerOptions options) : parts(std::make_unique<Parts>(std::move(options))) {}
GameServer::~GameServer() = default;

std::string GameServer::EnvironmentUrl() const { return parts->url.toStdString() + "/environment"; }
Switches& GameServer::Set() { return parts->switches; }
Till& GameServer::Store() { return parts->till; }
const GameWorld& GameServer::TheWorld() const { return parts->world; }
Player* GameServer::FindPlayer(const std::string& userCode) { return parts->FindPlayer(userCode); }
Player* GameServer::NewestPlayer() { return FindPlayer(parts->newestPlayer); }
const std::vector<std::string>& GameServer::Requests() const { return parts->requests; }
