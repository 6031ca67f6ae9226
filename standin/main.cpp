#include <QCommandLineParser>
#include <QCoreApplication>

#include <fmt/core.h>

#include "standin/game_server.h"

int main(int argc, char** argv) {
  QCoreApplication application(argc, argv);
  QCommandLineParser words;
  words.setApplicationDescription(
      "The stand-in game server, for development and tests. It listens on this machine alone.");
  words.addHelpOption();
  words.addOptions({{"port", "The port; any free one without it.", "number", "0"},
                    {"world", "The folder of the game's definitions.", "folder", "standin/world"},
                    {"content", "The folder of drawn pictures and sounds.", "folder", "build/content"},
                    {"saved-games", "Keeps players between runs in this folder.", "folder"}});
  words.process(application);
  try {
    GameServer server({.world = words.value("world").toStdString(),
                       .content = words.value("content").toStdString(),
                       .savedGames = words.value("saved-games").toStdString(),
                       .port = words.value("port").toInt()});
    fmt::print("{}\n", server.EnvironmentUrl());
    std::fflush(stdout);
    return QCoreApplication::exec();
  } catch (const std::exception& failure) {
    fmt::print(stderr, "{}\n", failure.what());
    return 1;
  }
}
