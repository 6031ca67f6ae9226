#include <QCommandLineParser>
#include <QCoreApplication>
#include <QSocketNotifier>
#include <clocale>
#include <csignal>
#include <tuple>

#include <fmt/core.h>
#include <sys/socket.h>
#include <unistd.h>

#include "standin/game_server.h"
#include "standin/switches.h"

namespace {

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

}  // namespace

int main(int argc, char** argv) {
  QCoreApplication application(argc, argv);
  std::setlocale(LC_NUMERIC, "C");  // the world's files write numbers with a point
  QCommandLineParser words;
  words.setApplicationDescription(
      "The stand-in game server, for development and tests. It listens on this machine alone.");
  words.addHelpOption();
  words.addOptions({{"port", "The port; any free one without it.", "number", "0"},
                    {"world", "The folder of the game's definitions.", "folder", "standin/world"},
                    {"content", "The folder of drawn pictures and sounds.", "folder", "build/content"},
                    {"saved-games", "Keeps players between runs in this folder.", "folder"},
                    {"past-prologue", "New players begin at home, and are not shown around."}});
  words.process(application);
  EndOnSignals();
  try {
    GameServer server({.world = words.value("world").toStdString(),
                       .content = words.value("content").toStdString(),
                       .savedGames = words.value("saved-games").toStdString(),
                       .port = words.value("port").toInt()});
    server.Set().guidesAreSeen = words.isSet("past-prologue");
    fmt::print("{}\n", server.EnvironmentUrl());
    std::fflush(stdout);
    return QCoreApplication::exec();
  } catch (const std::exception& failure) {
    fmt::print(stderr, "{}\n", failure.what());
    return 1;
  }
}
