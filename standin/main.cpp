#include <QCommandLineParser>
#include <QCoreApplication>
#include <QSocketNotifier>
#include <QTimer>
#include <clocale>
#include <csignal>
#include <filesystem>
#include <optional>
#include <thread>
#include <tuple>

#include <fmt/core.h>
#include <sys/socket.h>
#include <unistd.h>

#include "standin/file_lock.h"
#include "standin/game_server.h"
#include "standin/switches.h"

namespace {

using standin::FileLock;
using namespace std::chrono_literals;

int ends[2];

/// Whoever stops the server loses nothing: it ends in its own time.
void EndOnSignals() {
  if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0) return;
  static QSocketNotifier stopped(ends[1], QSocketNotifier::Read);
  QObject::connect(&stopped, &QSocketNotifier::activated, &QCoreApplication::quit);
  for (auto signal : {SIGINT, SIGTERM}) {
    std::signal(signal, [](int) { std::ignore = write(ends[0], "", 1); });
  }
}

/// When the game was last updated: this program, the world that it serves, or what is drawn of it.
std::filesystem::file_time_type LastUpdate(const std::string& world, const std::string& content) {
  using namespace std::filesystem;
  auto last = last_write_time(QCoreApplication::applicationFilePath().toStdString());
  if (exists(content)) last = std::max(last, last_write_time(content));
  std::error_code isGone;  // an editor's lock is a link that leads nowhere
  for (auto& file : recursive_directory_iterator(world)) last = std::max(last, file.last_write_time(isGone));
  return last;
}

/// Two servers would write over each other's players. Returns the address of the one that has them already, if any
/// does. One that has begun before the last update is ended: it knows neither the new rows nor the new files.
std::string OtherServer(FileLock& games, std::filesystem::file_time_type lastUpdate) {
  while (!games.Take()) {
    auto address = games.Text();
    auto owner = games.Owner();
    bool isReplaced = owner && games.Written() < lastUpdate;
    if (!address.empty() && !isReplaced) return address;
    if (!address.empty()) kill(owner, SIGTERM);
    std::this_thread::sleep_for(50ms);  // it is just starting, or ending
  }
  games.Write("");
  return "";
}

/// Ends the server with the last window, and not with whoever has started it.
void EndWithTheLastWindow(FileLock& windows) {
  setsid();  // a signal for the group of whoever has started the server doesn't come here
  static QTimer look;
  look.callOnTimeout([&windows] {
    if (windows.Take()) QCoreApplication::quit();
  });
  look.start(1s);
}

}  // namespace

int main(int argc, char** argv) {
  QCoreApplication application(argc, argv);
  std::setlocale(LC_NUMERIC, "C");  // the world's files write numbers with a point
  QCommandLineParser words;
  words.setApplicationDescription(
      "The stand-in game server, for development and tests. It listens on this machine alone.");
  words.addHelpOption();
  words.addOptions(
      {{"port", "The port; any free one without it.", "number", "0"},
       {"world", "The folder of the game's definitions.", "folder", "standin/world"},
       {"content", "The folder of drawn pictures and sounds.", "folder", "build/content"},
       {"saved-games", "Keeps players between runs in this folder. A server that does so already is joined.", "folder"},
       {"windows", "Ends when nobody holds a lock on this file any more.", "file"},
       {"past-prologue", "New players begin at home, and are not shown around."}});
  words.process(application);
  EndOnSignals();
  auto world = words.value("world").toStdString(), content = words.value("content").toStdString();
  try {
    std::optional<FileLock> games, windows;
    if (words.isSet("saved-games")) {
      auto& lock = games.emplace(words.value("saved-games").toStdString() + "/server");
      auto address = OtherServer(lock, LastUpdate(world, content));
      if (!address.empty()) return fmt::print("{}\n", address), 0;
    }
    GameServer server({.world = world,
                       .content = content,
                       .savedGames = words.value("saved-games").toStdString(),
                       .port = words.value("port").toInt()});
    server.Set().guidesAreSeen = words.isSet("past-prologue");
    if (games) games->Write(server.EnvironmentUrl());
    if (words.isSet("windows")) EndWithTheLastWindow(windows.emplace(words.value("windows").toStdString()));
    fmt::print("{}\n", server.EnvironmentUrl());
    std::fflush(stdout);
    return QCoreApplication::exec();
  } catch (const std::exception& failure) {
    fmt::print(stderr, "{}\n", failure.what());
    return 1;
  }
}
