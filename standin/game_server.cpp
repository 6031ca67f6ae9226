/*
 * Answers a game client over HTTP and a web socket on the local machine, with the world and its
 * players held in memory. Requests other than those for the hub arrive in Answer, which sorts them
 * by path into switches, API calls, browser pages, the store and plain files. An API call passes
 * the token check in AnswerCall, then Envelope runs its handler inside a transaction, saves, and
 * hands back the packed answer. All of these share one set of players, sessions and switches.
 * Start-up has a fixed order: load, end the old season, begin the new one, save, listen.
 */
#include "standin/game_server.h"

#include <QCryptographicHash>
#include <QDateTime>
#include <QFile>
#include <QHostAddress>
#include <QHttpServer>
#include <QHttpServerRequest>
#include <QHttpServerResponder>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>
#include <QUrlQuery>

#include "api/endpoints/account.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/records/codec.h"
#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"
#include "base/log.h"
#include "standin/answers/answers.h"
#include "standin/circle_battle.h"
#include "standin/game_files.h"
#include "standin/goods.h"
#include "standin/hub.h"
#include "standin/newcomers.h"
#include "standin/owed.h"
#include "standin/pages.h"
#include "standin/progress.h"
#include "standin/rows.h"
#include "standin/saved_games.h"
#include "standin/season.h"
#include "standin/sessions.h"
#include "standin/switches.h"
#include "standin/till.h"

namespace standin {

namespace {

// The store and page folders are used twice: Environment appends them to the server's address, and
// Answer cuts them off again to find what was asked for. Changing one here keeps both ends in
// step.
constexpr auto HubPath = "/realtime", TillFolder = "/store/", PageFolder = "/pages/", SwitchPath = "/standin/switch",
               HubActions = "/standin/hub/";
constexpr auto FirstMasterVersion = "1";
constexpr i64 FirstWorld = 1;
/// What can be called before the player has signed in.
constexpr std::string_view OpenCalls[] = {"/api/Account/", "/api/debug/get", "/api/Environment/"};

using Headers = std::vector<std::pair<QByteArray, QByteArray>>;
using Query = std::vector<std::pair<std::string, std::string>>;
using Status = QHttpServerResponder::StatusCode;

// The size is passed along because MessagePack bodies may hold zero bytes, at which a plain C
// string would end.
QByteArray Bytes(const std::string& text) { return {text.data(), static_cast<qsizetype>(text.size())}; }

// A file that can't be opened reads as an empty JSON object, so callers go on as if nothing had
// been defined in it.
std::string TextOf(const std::string& path) {
  QFile file(QString::fromStdString(path));
  return file.open(QIODevice::ReadOnly) ? file.readAll().toStdString() : "{}";
}

// The C locale keeps the names of days and months English whatever the system speaks, as HTTP
// dates demand. Only the time warp header passes seconds ahead; the ordinary date header keeps to
// the real clock.
QByteArray HttpDate(std::int64_t secondsAhead = 0) {
  auto time = QDateTime::currentDateTimeUtc().addSecs(secondsAhead);
  return QLocale::c().toString(time, "ddd, dd MMM yyyy HH:mm:ss").toLatin1() + " GMT";
}

// Pairs keep their order and a name may occur twice, which a map would not allow.
Query QueryOf(const QHttpServerRequest& request) {
  Query query;
  for (auto& [key, value] : QUrlQuery(request.url().query()).queryItems(QUrl::FullyDecoded)) {
    query.emplace_back(key.toStdString(), value.toStdString());
  }
  return query;
}

// The responder sends each part as it is written, so the order of status line, headers and body is
// fixed. Date and length are added here and don't belong in the headers that callers pass.
void Write(QHttpServerResponder& responder, const QByteArray& body, const Headers& headers,
           Status status = Status::Ok) {
  responder.writeStatusLine(status);
  for (auto& [name, value] : headers) responder.writeHeader(name, value);
  responder.writeHeader("date", HttpDate());
  responder.writeHeader("content-length", QByteArray::number(body.size()));
  responder.writeBody(body);
}

void WriteJsonText(QHttpServerResponder& responder, const QByteArray& json, Status status = Status::Ok) {
  Write(responder, json, {{"content-type", "application/json"}}, status);
}

// The story is kept open only when another season came before this one; in a first season the
// definitions stay as they were read.
GameWorld WorldOf(const Season& season, const std::string& folder) {
  auto world = GameWorld::Read(folder, season.begun);
  if (season.lastBegun) KeepStoryOpen(world);
  return world;
}

}  // namespace

// Everything the server holds. Members are built in the order of their declaration further down,
// whatever the order of the initializer list, and are destroyed in reverse.
struct GameServer::Parts {
  explicit Parts(GameServerOptions options)
      : savedGames(options.savedGames),
        season(savedGames.CurrentSeason(Now())),
        world(WorldOf(season, options.world)),
        files(world, options.world, options.content),
        startingRows(TextOf(options.world + "/players/new.json")),
        pages(world, everyone, options.world) {
    // The shared answers are added first, then the few that need something of this class itself,
    // such as the master version or the sessions.
    AddAllAnswers(routes, switches, till);
    // The version is looked up anew on each call, so a changed switch shows in the next manifest
    // without a restart.
    routes.On(GetApiDataMaster, [this](Call&) -> one<MasterDataManifest> {
      return MasterDataManifest{.Uri = "package.bin", .SasToken = "", .Version = MasterVersion()};
    });
    AddSignIns();
    // Saved players must be there before the season ends or begins for them, since both steps walk
    // through the players. EndLastSeason then has to run before Return, because Return marks a
    // player as belonging to the new season and the old one could no longer be settled for them.
    savedGames.Load(everyone, sessions, till, Now());
    EndLastSeason(options.world);
    for (auto& [code, player] : everyone.Players) Return(player);
    auto neighbours = TextOf(options.world + "/players/neighbours.json");
    for (auto& [code, message] : MoveNeighboursIn(world, everyone, Now(), startingRows, neighbours)) {
      hub.Say(code, {.ChannelId = hub.WorldChannelOf(code), .Message = PlayerText(message)});
    }
    // Whatever the new season and the neighbours have changed is saved before the first client can
    // connect.
    Save();
    Listen(options.port);
  }
  ~Parts() { Save(); }  // for whoever has changed something by hand

  /// To be called before an answer goes out, so that nobody is told of anything that could still be lost.
  bool Save() { return savedGames.Save(everyone, sessions, till); }

  // The later of beginning and last season entered decides. Someone who began at 100 and has no
  // later season is late for a season begun at 200. Once Return has noted 200 for them, 200 < 200
  // fails, so a restart doesn't begin the season a second time. Neighbours never count as late.
  bool IsFromLastSeason(Player& player) const {
    auto& notes = player.Remembered();
    return std::max(notes.Begun, notes.Season) < season.begun.UnixSeconds() && !IsNeighbour(CodeOf(player));
  }
  /// For everybody before anybody begins the next one, since circles have fought together.
  void EndLastSeason(const std::string& folder) {
    // Without an earlier season nobody is collected, and the old world isn't read at all.
    std::vector<Player*> late;
    for (auto& [code, player] : everyone.Players) {
      if (season.lastBegun && IsFromLastSeason(player)) late.push_back(&player);
    }
    if (late.empty()) return;
    // The old season is settled against definitions read for its own beginning, not against the
    // current world.
    auto lastWorld = GameWorld::Read(folder, season.lastBegun);
    for (auto* player : late) {
      Call call{lastWorld, *player, Now(), everyone};
      EndSeason(call);
    }
  }

  /// Whoever has played before finds what has changed in the world since.
  void Return(Player& player) {
    // Beginning a season comes before catching up, so that CatchUp already works on the new
    // season's state. Notifications aren't cleared with the rows and go out with the player's next
    // answered call.
    Call call{world, player, Now(), everyone};
    if (IsFromLastSeason(player)) {
      BeginSeason(call);
      player.Remember().Season = season.begun.UnixSeconds();
    }
    CatchUp(call);
    player.present.clear(), player.deleted.clear();  // whoever signs in loads all rows
  }

  void Listen(int port) {
    OpenHub();
    // The hub's path is the one route of its own; every other request ends up in this handler.
    http.setMissingHandler([this](const QHttpServerRequest& request, QHttpServerResponder&& responder) {
      Answer(request, std::move(responder));
    });
    // The server object owns the listener, so it needs no deleting here.
    auto* listener = new QTcpServer(&http);
    auto listen = [&](int at) { return listener->listen(QHostAddress::LocalHost, static_cast<quint16>(at)); };
    // A port asked for by the options is tried alone, and failing to get it is an error. With 0,
    // the port of the last run comes first, then any free one: if 5000 was kept and is taken now,
    // listen(0) picks another.
    bool listens = port ? listen(port) : listen(savedGames.Port()) || listen(0);
    if (!listens) {
      throw Error(Error::Kinds::InvalidOperation, "the port is taken: " + listener->errorString().toStdString());
    }
    http.bind(listener);
    // The port is certain only after listening, so the address, the kept port and the links to
    // pages in the world can't be set earlier.
    url = QString("http://127.0.0.1:%1").arg(listener->serverPort());
    savedGames.KeepPort(listener->serverPort());
    LocatePages(world, url.toStdString());
  }

  void Answer(const QHttpServerRequest& request, QHttpServerResponder&& responder) {
    auto path = request.url().path();
    // Switches and hub actions come before the list of requests and before any dropping. Tests
    // therefore don't find them among the game's requests, and a server told to drop connections
    // can still be told to stop.
    if (path == SwitchPath) return Switch(request, responder);
    if (path.startsWith(HubActions)) return ActOnHub(path.mid(qstrlen(HubActions)), responder);
    requests.push_back(path.toStdString());
    // The wish is emptied as it is read, so the jump happens once, and the request that triggers
    // it is already answered at the new date.
    if (!switches.circleBattle.empty()) EnterSeason(std::exchange(switches.circleBattle, ""));
    // The definitions switch replaces the package: its text is sent in place of the file, except
    // for "lost", which cuts the connection.
    bool isOtherwise = path.startsWith("/master/package") && !switches.definitions.empty();
    // The counter lets as many API calls pass as it says and drops the one after. Set to 2, it
    // passes two calls, going to 1 and 0, then drops the third and falls to -1, where it rests.
    if (switches.dropConnections || (isOtherwise && switches.definitions == "lost") ||
        (path.startsWith("/api/") && switches.callsUntilDrop >= 0 && switches.callsUntilDrop-- == 0)) {
      // The call takes effect although its answer never arrives, which is how a client comes to
      // repeat something that has been done already.
      if (switches.losesAnswers) CarryOut(path, request);
      held.push_back(std::make_unique<QHttpServerResponder>(std::move(responder)));  // and never answered
      // Aborting waits for the event loop, so no socket disappears while its request is still
      // being handled. It hits each socket below the server, not just the one that asked.
      for (auto* socket : http.findChildren<QTcpSocket*>()) QTimer::singleShot(0, socket, &QTcpSocket::abort);
      return;
    }
    if (path == "/environment") return Environment(responder);
    if (path.startsWith("/api/")) return AnswerCall(path, request, responder);
    if (path.startsWith(PageFolder)) return Open(path.mid(qstrlen(PageFolder)), request, responder);
    if (path.startsWith(TillFolder)) return Sell(path.mid(qstrlen(TillFolder)), request, responder);
    if (isOtherwise) return Write(responder, Bytes(switches.definitions), {});
    SentFile file;
    try {
      file = files.Find(path, MasterVersion());
    } catch (const std::exception& failure) {  // a scene's script has an error
      Log::Error(failure.what());
      return Write(responder, failure.what(), {{"content-type", "text/plain"}}, Status::InternalServerError);
    }
    // Null bytes mean that there is no such file. An empty file that exists isn't null and is
    // sent.
    if (file.bytes.isNull()) return NotFound(path, responder);
    Headers headers{{"etag", file.tag}, {"content-type", "application/octet-stream"}};
    if (file.isPacked) headers.push_back({"content-encoding", "gzip"});
    // A client that holds this very version gets no body. One that holds the beginning of it gets
    // the rest, but only if the tag still matches; otherwise the whole file is sent, so that parts
    // of two versions are never joined.
    if (request.value("if-none-match") == file.tag) return Write(responder, "", headers, Status::NotModified);
    if (request.value("if-range") == file.tag) return SendRest(request.value("range"), file.bytes, headers, responder);
    Write(responder, file.bytes, headers);
  }

  /// "bytes=100-" is all but the first hundred.
  static void SendRest(const QByteArray& range, const QByteArray& bytes, Headers& headers,
                       QHttpServerResponder& responder) {
    auto size = bytes.size();
    // Cutting "bytes=" and the final dash from "bytes=100-" leaves 100. For a file of 250 bytes
    // the answer is then "bytes 100-249/250" with 150 bytes, while a start at 250 or beyond is
    // refused, as nothing is left.
    auto begin = range.mid(qstrlen("bytes=")).chopped(1).toLongLong();
    if (begin >= size) return Write(responder, "", headers, Status::RequestRangeNotSatisfiable);
    auto place = QString("bytes %1-%2/%3").arg(begin).arg(size - 1).arg(size);
    headers.push_back({"content-range", place.toLatin1()});
    Write(responder, bytes.mid(begin), headers, Status::PartialContent);
  }

  // A body that isn't a JSON object reaches the till as an empty one. Whatever the till changes is
  // saved before its answer is written.
  void Sell(const QString& what, const QHttpServerRequest& request, QHttpServerResponder& responder) {
    auto answer = till.Answer(what, QJsonDocument::fromJson(request.body()).object());
    if (!answer) return NotFound(what, responder);
    Save();
    WriteJsonText(responder, QJsonDocument(*answer).toJson(QJsonDocument::Compact));
  }

  /// In a browser.
  void Open(const QString& page, const QHttpServerRequest& request, QHttpServerResponder& responder) {
    auto name = page.toStdString();
    auto query = QueryOf(request);
    // A form names its player in the body and everything else in the query. An unknown page and an
    // unknown player both come back as nothing and end in the same 404.
    bool isForm = request.method() == QHttpServerRequest::Method::Post;
    auto shown = isForm ? Submit(name, query, QUrlQuery(request.body()).queryItemValue("player").toStdString())
                        : pages.Show(name, query);
    if (!shown) return NotFound(page, responder);
    Write(responder, Bytes(*shown), {{"content-type", "text/html; charset=utf-8"}});
  }
  std::optional<std::string> Submit(const std::string& page, const Query& query, const std::string& user) {
    auto* player = everyone.Find(user);
    if (!player) return std::nullopt;
    // Leaving without Keep takes all changes back. That is why a failed save is thrown as a
    // refusal: memory then agrees again with what is stored.
    Transaction changes(everyone);
    try {
      Call call{world, *player, Now(), everyone};
      Pages::Submit(call, page, query);
      if (!Save()) throw Refusal{"storage", "サーバーに保存できませんでした。"};
      changes.Keep();
      // The page shown after a form has its own name, so "contact" is followed by "contact_done".
      return pages.Show(page + "_done", query);
    } catch (const Refusal& refusal) {
      // A refusal is an ordinary page for the reader, not an HTTP error.
      return pages.Tell(refusal.Message);
    }
  }

  static void NotFound(const QString& what, QHttpServerResponder& responder) {
    Write(responder, "there is no " + what.toUtf8(), {{"content-type", "text/plain"}}, Status::NotFound);
  }

  // Depends on the address that Listen sets. The client takes its other addresses from here, so it
  // needs to know only this one.
  void Environment(QHttpServerResponder& responder) const {
    QJsonObject environment{{"BackendUrl", url},
                            {"AssetsUrl", url + "/assets/"},
                            {"StaticContentUrl", url + "/static/"},
                            {"MasterDataUrl", url + "/master/"},
                            {"PaymentHandlerUrl", url + TillFolder},
                            {"ContactFormUrl", url + PageFolder + "contact"},
                            {"IsDebugMode", true},
                            {"IsSandbox", true}};
    QJsonObject answer{{"Errors", QJsonArray()}, {"Result", environment}};
    WriteJsonText(responder, QJsonDocument(answer).toJson(QJsonDocument::Compact));
  }

  // The version is used for the manifest and for finding files, so both follow the same switch.
  std::string MasterVersion() const {
    return switches.masterDataVersion.empty() ? FirstMasterVersion : switches.masterDataVersion;
  }

  /// The date in this world, which can be changed.
  Instant Now() const {
    // The shift is added to the running clock, so time in this world moves on after a jump and
    // doesn't stand still.
    return Instant::FromUnix(std::chrono::milliseconds(QDateTime::currentMSecsSinceEpoch())) +
           std::chrono::seconds(switches.secondsAhead);
  }

  void EnterSeason(const std::string& phase) {
    // The phase concerns the world and no particular player, so the empty one goes along.
    auto time = EnterCircleBattle({world, nobody, Now(), everyone}, phase);
    // The difference is added to the shift that is there already. With the world at 1000 and a
    // shift of 100, a phase at 1500 makes the shift 600, and the world's time becomes 1500.
    if (time) switches.secondsAhead += time->UnixSeconds() - Now().UnixSeconds();
    else Log::Error("a circle battle has no phase called " + phase);
  }

  // ---- From outside the game

  /// Sets what the query names, and tells the state of all switches.
  void Switch(const QHttpServerRequest& request, QHttpServerResponder& responder) {
    auto state = ToValue(switches);
    // Names are applied one after another; an unknown one ends the loop, and those before it stay
    // set. A query without names changes nothing and just reads the state.
    for (auto& [name, text] : QueryOf(request)) {
      if (!state.Has(name)) {
        return WriteJsonText(responder, "there is no switch called " + Bytes(name) + "\n", Status::BadRequest);
      }
      auto read = ReadJson(text);
      // A text switch takes its value as it stands, so it needs no quotation marks. Others are
      // read as JSON, and what can't be read becomes an empty value.
      auto value = state[name].IsText() ? Value(text) : read ? *read : Value();
      // The fields have different types, so the matching one is sought by name and FromValue
      // converts to its own type.
      Switches::EachField(switches, [&](std::string_view field, auto& target) {
        if (field == name) FromValue(value, target);
      });
    }
    WriteJsonText(responder, Bytes(WriteJson(ToValue(switches), 1) + "\n"));
  }

  // Acts at once on those connected, unlike the hub switches, which are looked at when somebody
  // connects.
  void ActOnHub(const QString& action, QHttpServerResponder& responder) {
    if (action == "shutdown") hub.Shutdown();
    else if (action == "drop") hub.Drop();
    else return WriteJsonText(responder, "the hub knows \"shutdown\" and \"drop\"\n", Status::BadRequest);
    WriteJsonText(responder, "{}\n");
  }

  // ---- The hub

  static std::string TokenIn(const QByteArray& authorization) {
    return authorization.mid(qstrlen("Bearer ")).toStdString();
  }
  std::string UserOf(const QByteArray& authorization) {
    // A token can outlive its player. Giving back nobody in that case lets callers look the user
    // up with at() without its throwing.
    auto user = sessions.UserOf(TokenIn(authorization));
    return everyone.Find(user) ? user : "";
  }
  /// What somebody without a valid token is told: that the day is over, or that another device plays.
  Status Unwelcome(const QByteArray& authorization) const {
    // A replaced token gives 403, any other unusable one 401.
    return sessions.IsReplaced(TokenIn(authorization)) ? Status::Forbidden : Status::Unauthorized;
  }

  void OpenHub() {
    // A route that writes nothing lets the upgrade pass.
    http.route(HubPath, [this](const QHttpServerRequest& request, QHttpServerResponder&& responder) {
      requests.emplace_back(HubPath);
      // Writing a status here is what refuses the upgrade, so a closed hub and a bad token never
      // become a socket.
      if (switches.hubIsClosed) {
        responder.write(Status::ServiceUnavailable);
      } else if (UserOf(request.value("authorization")).empty()) {
        responder.write(Unwelcome(request.value("authorization")));
      }
    });
    QObject::connect(&http, &QHttpServer::newWebSocketConnection, &http, [this] {
      auto socket = http.nextPendingWebSocketConnection();
      // The socket arrives apart from the request that the route saw, so the user is worked out
      // again from its own headers.
      auto user = UserOf(socket->request().rawHeader("authorization"));
      // A silent hub has to keep the socket: it is owned by this function and would close on
      // return. The client then stays connected and hears nothing.
      if (switches.hubIsSilent) return unanswered.push_back(std::move(socket));
      if (!user.empty() && !switches.hubIsClosed) hub.Welcome(std::move(socket), user);
    });
  }

  // ---- Calls

  Headers HeadersOfCalls() {
    // Refused calls and nonsense carry these headers too, so a client learns of maintenance or a
    // new version even when its call fails.
    Headers headers{{"content-type", "application/vnd.msgpack"}, {"x-assets-version", Bytes(switches.assetsVersion)}};
    if (switches.maintenance) {
      headers.push_back({"x-maintenance", "true"});
      if (!switches.maintenanceUntil.empty()) {
        headers.push_back({"x-maintenance-until", Bytes(switches.maintenanceUntil)});
      }
    }
    // Once set, this stays set. After the shift returns to 0 the header is still sent, now with
    // the real date, which brings the client back.
    hasTravelled = hasTravelled || switches.secondsAhead;  // a client that was told this date once goes by no other
    if (hasTravelled) headers.push_back({"x-timewarp-date", HttpDate(switches.secondsAhead)});
    headers.push_back({"x-fm", QByteArray::number(switches.closedFeatures)});
    if (switches.clientVersion) headers.push_back({"x-client-version", QByteArray::number(switches.clientVersion)});
    if (!switches.masterDataVersion.empty()) {
      headers.push_back({"x-masterdata-version", Bytes(switches.masterDataVersion)});
      headers.push_back({"x-masterdata-source", "package.bin"});
    }
    return headers;
  }

  void AnswerCall(const QString& path, const QHttpServerRequest& request, QHttpServerResponder& responder) {
    auto user = UserOf(request.value("authorization"));
    // Open calls pass without a token and also escape the refuseWith switch, so signing in stays
    // possible while all else is refused.
    bool isOpen = std::ranges::any_of(OpenCalls, [&](auto start) { return path.toStdString().starts_with(start); });
    if (!isOpen && (switches.refuseWith || user.empty())) {
      auto status = switches.refuseWith ? Status(switches.refuseWith) : Unwelcome(request.value("authorization"));
      return Write(responder, {}, HeadersOfCalls(), status);
    }
    // Nonsense replaces the answers of open calls as well, and the call itself isn't carried out.
    if (!switches.nonsense.empty()) return AnswerNonsense(responder);
    Write(responder, CarryOut(path, request), HeadersOfCalls());
  }

  void AnswerNonsense(QHttpServerResponder& responder) {
    auto& nonsense = switches.nonsense;
    // Text that begins with a number also sets the status: "503" is sent as body and status, while
    // "<html>" counts as 0 and goes out as 200. The word "empty" gives 200 without a body.
    auto status = std::atoi(nonsense.c_str());
    auto body = nonsense == "empty" ? QByteArray() : Bytes(nonsense);
    Write(responder, body, HeadersOfCalls(), status ? Status(status) : Status::Ok);
  }

  // Whatever isn't a POST is looked up as a GET.
  QByteArray CarryOut(const QString& path, const QHttpServerRequest& request) {
    auto verb = request.method() == QHttpServerRequest::Method::Post ? "POST" : "GET";
    return Envelope(verb, path.toStdString(), QueryOf(request), request.body().toStdString(),
                    UserOf(request.value("authorization")));
  }

  /// Faults, result, changed rows, deleted rows, notifications. What others have changed of this player goes along.
  /// A refused call changes nothing, and its answer holds nothing but the faults.
  QByteArray Envelope(std::string_view verb, const std::string& path, const Query& query, const std::string& body,
                      const std::string& user) {
    // Calls before the sign-in share one empty player. For anybody else, UserOf has made sure that
    // the player exists.
    auto& player = user.empty() ? nobody : everyone.Players.at(user);
    list<one<Fault>> faults;
    std::string answer;
    Transaction changes(everyone);
    // The transaction covers only the players, so the sessions are copied here and put back by
    // hand after a fault.
    auto signedIn = sessions.All;
    try {
      if (!switches.fault.empty()) throw Refusal{"test", switches.fault};
      auto match = routes.Find(verb, path, query);
      if (!match) throw Refusal{"unknown", "この機能はご利用いただけません。", std::string(verb) + " " + path};
      if (switches.refuseReceipts && path.ends_with("/process-receipt")) throw NotPaid;
      Call call{world, player, Now(), everyone};
      // The day begins before the handler runs, so its answer already counts with the new day.
      // Counting comes after, when the handler's gifts are there. Both are left out for the shared
      // empty player.
      if (!user.empty()) Notice(call);
      answer = (*match->handler)(call, match->arguments, body);
      if (!user.empty()) CountWhatIsThere(call);
      // The rows are packed after the last change and before ForgetChanges, so that the client
      // gets each change once.
      answer +=
          WriteMessagePack(player.present) + WriteMessagePack(player.deleted) + WriteMessagePack(player.notifications);
      player.ForgetChanges();
      // Keep comes after the save, so a failed save undoes the call like any other refusal.
      if (!Save()) throw Refusal{"storage", "サーバーに保存できませんでした。\nもう一度お試しください。"};
      changes.Keep();
    } catch (const Refusal& refusal) {
      faults.push_back(Fault{refusal.Code, refusal.Message, refusal.Details});
    } catch (const std::exception& failure) {
      Log::Error(failure.what());
      faults.push_back(Fault{"server", "サーバーでエラーが発生しました。\nもう一度お試しください。", failure.what()});
    }
    auto wish = std::exchange(wishForTheEnd, nullptr);  // a refused one is none of the next caller's
    if (!faults.empty()) {
      sessions.All = std::move(signedIn);
      // After the faults come a nil result and three empty arrays in MessagePack, which keeps the
      // five parts in place for the client.
      return Bytes(WriteMessagePack(faults) + "\xC0\x90\x90\x90");
    }
    // Deleting waits until the answer is packed, because the call still refers to the player up to
    // then. The second save is needed as the first one came before this change.
    if (wish) (this->*wish)(user), Save();
    return Bytes(WriteMessagePack(faults) + answer);
  }

  static void Notice(Call& call) {
    constexpr int Minute = 60;
    auto now = call.now.UnixSeconds();
    // The note is renewed at most once a minute: last seen at 1000, a call at 1059 leaves it alone
    // and one at 1060 writes it.
    if (now >= call.player.Remembered().LastSeen + Minute) call.player.Remember().LastSeen = now;
    BeginDay(call);
    SendFreeSteps(call);
  }

  void AddSignIns() {
    routes.On(PostApiAccountVantorAuthClient, [this](Call&, const AuthenticateVantorClientPayload& payload) {
      // Without a one-time token the name is empty, which SignIn refuses.
      return SignIn(payload.OnetimeToken.empty() ? text() : payload.ViewerId);
    });
    routes.On(PostApiDebugGetToken, [this](Call&, const text& device) { return SignIn(device); });
    routes.On(PostApiDebugGetAccessToken, [this](Call&, opt<i64> account, opt<i64>) {
      return SignIn(account ? text(std::to_string(*account)) : text());
    });
    routes.On(PostApiWorldsLogin, [this](Call& call, i64 world) {
      auto account = call.player.Remembered().Account;
      auto* player = PlayerOf(account, world);
      // A player begun in another world takes the account's row over from the one who is calling.
      if (!player) player = everyone.Find(Begin(account, world, &call.player));
      // The next sign-in leads here again.
      auto last = PlayerOf(account, {})->Remembered().LastSeen;
      // PlayerOf picks whoever was seen last, so this player must be later than all others of the
      // account. If the last was seen at 500 and it is still 500, this one gets 501.
      player->Remember().LastSeen = std::max(last + 1, call.now.UnixSeconds());
      return one(StringResult{OpenSession(CodeOf(*player))});
    });
    routes.On(PostApiAccountDelete, [this](Call&) {
      wishForTheEnd = &Parts::Forget;
      return Done();
    });
    routes.On(PostApiDebugReset, [this](Call&) {
      wishForTheEnd = &Parts::BeginAnew;
      return Done();
    });
    routes.On(PostApiDebugChangeDate, [this](Call& call, opt<Instant> date) {
      // Without a date the shift is cancelled, which leads back to the real time. With the world
      // at 1000 and a shift of 100, the date 1300 adds 300 and makes the shift 400.
      auto ahead = date ? date->UnixSeconds() - call.now.UnixSeconds() : -switches.secondsAhead;
      switches.secondsAhead += ahead;
      return Done();
    });
  }

  /// Each viewer of the store, and each device, has an account of its own, and in each world a player.
  one<AuthResult> SignIn(const text& name) {
    if (name.empty()) throw Refusal{"auth", "ログインに失敗しました。\nもう一度お試しください。"};
    // Closed sign-ins are a regular answer without a token, not a fault.
    if (switches.signInsAreClosed) return AuthResult{.IsMaintenance = true};
    auto account = AccountOf(name);
    auto* player = PlayerOf(account, {});
    // The player put into the other world isn't taken up here: the pointer stays null, so a new
    // one begins in the first world as well.
    if (!player && switches.playsElsewhere) BeginLongAgo(account);
    newestPlayer = player ? CodeOf(*player) : Begin(account, FirstWorld, nullptr);
    player = everyone.Find(newestPlayer);
    return AuthResult{.Token = OpenSession(newestPlayer),
                      .IsPrologueClear = player->Only<Account>()->IsPrologueCleared,
                      .WorldId = player->Only<User>()->WorldMasterId,
                      .UserCode = newestPlayer};
  }

  static std::string CodeOf(Player& player) { return player.Only<User>()->Code; }

  /// The account's player in this world, or else in the one where it has played last.
  Player* PlayerOf(const std::string& account, opt<i64> worldId) {
    // Without a world, all players of the account compete and the one seen last wins; null means
    // that the account has none.
    Player* latest = nullptr;
    for (auto& [code, player] : everyone.Players) {
      if (player.Remembered().Account != account) continue;
      if (worldId && player.Only<User>()->WorldMasterId != *worldId) continue;
      if (!latest || player.Remembered().LastSeen > latest->Remembered().LastSeen) latest = &player;
    }
    return latest;
  }

  /// Somebody new, or somebody who plays elsewhere already. Returns their code.
  std::string Begin(const std::string& account, i64 worldId, Player* elsewhere) {
    // The code follows from account and world alone, so beginning again in the same world gives
    // the same code.
    auto code = "P" + (worldId == FirstWorld ? account : AccountOf(account + std::to_string(worldId)));
    // The player is put together outside the list and moved in only when complete. BeginPlayer has
    // to come first, since the edits after it need the rows it makes.
    Player fresh;
    Call call{world, fresh, Now(), everyone};
    BeginPlayer(call, code, startingRows);
    fresh.Edit(fresh.Only<User>(), [&](User& user) { user.WorldMasterId = worldId; });
    fresh.Remember().Account = account;
    fresh.Remember().Begun = call.now.UnixSeconds();
    if (elsewhere) fresh.Edit(fresh.Only<Account>(), [&](Account& own) { own = *elsewhere->Only<Account>(); });
    if (switches.guidesAreSeen) KnowTheGame(call);
    if (switches.dayIsTold) TellTheDay(call);
    fresh.ForgetChanges();
    // An entry that is there already would not be replaced, so BeginAnew removes the old player
    // before it calls this.
    everyone.Players.emplace(code, std::move(fresh));
    return code;
  }

  /// What home asks for on the first visit of a day.
  void TellTheDay(Call& call) {
    // Runs the same handlers that the client would call and throws their answers away; only what
    // they note about the player matters.
    for (std::string_view path : {PostApiLoginBonusesTryReceive.Path, PostApiAnnouncementsImages.Path}) {
      (*routes.Find("POST", path, {})->handler)(call, {}, "");
    }
    for (auto& article : world.All<ArticleAnnouncementMaster>()) {
      call.player.Remember().NewsRead[static_cast<i32>(article->TabCategory)] = call.now.UnixSeconds();
    }
  }

  /// Lets the account have begun long ago, so that another world can be begun already.
  void BeginLongAgo(const std::string& account) {
    constexpr i64 SecondWorld = 2, LongAgo = 60 * 24 * 60 * 60;
    auto& player = everyone.Players.at(Begin(account, SecondWorld, nullptr));
    player.Edit(player.Only<User>(), [](User& user) { user.Name = PlayerText("むかしの指揮官"); });
    player.Remember().Begun -= LongAgo;
    // With both times moved back 60 days, the player begun right afterwards in the first world is
    // the one seen last, and sign-ins lead there.
    player.Remember().LastSeen -= LongAgo;
    player.ForgetChanges();
  }

  /// The next sign-in begins from nothing.
  void Forget(const std::string& user) {
    // Session and connection go as well as the player, so the old token leads nowhere afterwards.
    sessions.Forget(user);
    hub.Part(user);
    everyone.Forget(user, Now());
    savedGames.Forget(user);
  }

  /// Replaces a player by a new one, for whom the same token is valid.
  void BeginAnew(const std::string& user) {
    // Account and world are copied first, as they are gone with the player. The session is left
    // alone: it names a user code, and Begin makes the same one again.
    auto account = everyone.Players.at(user).Remembered().Account;
    auto worldId = i64(everyone.Players.at(user).Only<User>()->WorldMasterId);
    everyone.Forget(user, Now());
    Begin(account, worldId, nullptr);
  }

  std::string OpenSession(const std::string& user) {
    auto account = everyone.Players.at(user).Remembered().Account;
    // One account may have players in several worlds, and all of them are parted from the hub,
    // whichever is opened now.
    for (auto& [code, player] : everyone.Players) {
      if (player.Remembered().Account == account) hub.Part(code);  // from another device
    }
    return sessions.Open(account, user, Now());
  }

  // Has to stay first: the initializer of the season asks Now(), which reads the shift from here.
  Switches switches;
  SavedGames savedGames;
  Season season;
  GameWorld world;
  GameFiles files;
  std::string startingRows;
  Routes routes;
  Everyone everyone;
  Pages pages;
  Sessions sessions;
  std::string newestPlayer;
  Player nobody;
  // What whoever is calling wants when the answer has been written: to delete their account, or a new game.
  void (Parts::*wishForTheEnd)(const std::string& user) = nullptr;
  bool hasTravelled = false;
  // The hub saves through the same function as the calls, so both write one common state.
  Hub hub{world, everyone, [this] { return Save(); }};
  Till till;
  std::vector<std::string> requests;
  std::vector<std::unique_ptr<QHttpServerResponder>> held;
  std::vector<std::unique_ptr<QWebSocket>> unanswered;
  QString url;
  // Declared last and so destroyed first, while everything that its handlers refer to still
  // exists.
  QHttpServer http;
};

GameServer::GameServer(GameServerOptions options) : parts(std::make_unique<Parts>(std::move(options))) {}
GameServer::~GameServer() = default;

std::string GameServer::EnvironmentUrl() const { return parts->url.toStdString() + "/environment"; }
Switches& GameServer::Set() { return parts->switches; }
Till& GameServer::Store() { return parts->till; }
Hub& GameServer::TheHub() { return parts->hub; }
const GameWorld& GameServer::TheWorld() const { return parts->world; }
void GameServer::Define(IDataObject definition) { parts->world.Put(definition.Id(), definition); }
Player* GameServer::FindPlayer(const std::string& userCode) { return parts->everyone.Find(userCode); }
// Only SignIn changes who this is; moving to another world by its login doesn't.
Player* GameServer::NewestPlayer() { return FindPlayer(parts->newestPlayer); }
const std::vector<std::string>& GameServer::Requests() const { return parts->requests; }

}  // namespace standin
