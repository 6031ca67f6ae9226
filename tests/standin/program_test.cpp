/*
 * Runs the server as real processes on one folder of saved games, to check that a second start
 * prints the address of the one that runs and ends, while a start after an update takes its place
 * at the same address. The file named server in that folder is what the test changes to bring this
 * about.
 */
#include <QProcess>
#include <QTemporaryDir>
#include <filesystem>
#include <fstream>

#include <gmock/gmock.h>

#include "tests/stepped_engine.h"

namespace {

/// The server as each window starts it.
struct ProgramTest : testing::Test {
  SteppedEngine engine;
  QTemporaryDir folder;
  std::filesystem::path games = folder.filePath("games").toStdString(), world = folder.filePath("world").toStdString();

  /// Somebody has a file of the world open in their editor.
  ProgramTest() {
    std::filesystem::copy(WORLD, world, std::filesystem::copy_options::recursive);
    // The link leads nowhere, so a server that opened everything in rows would stumble over it, as
    // over the half row beside it.
    std::filesystem::create_symlink("somebody@here.1234", world / "rows/.#exchange.json");
    std::ofstream(world / "rows/.exchange.json.swp") << "half a row";
  }
  std::string Start(QProcess& server) const {
    server.start(SERVER, {"--world", world.c_str(), "--saved-games", games.c_str()});
    server.waitForReadyRead();
    return server.readAll().toStdString();
  }
};

}  // namespace

TEST_F(ProgramTest, WindowsShareAServerUntilTheGameIsUpdated) {
  QProcess first, second, third, fourth;
  auto address = Start(first);
  EXPECT_THAT(address, testing::StartsWith("http"));
  EXPECT_EQ(Start(second), address);
  EXPECT_TRUE(second.waitForFinished());
  EXPECT_EQ(first.state(), QProcess::Running);

  auto replace = [&](QProcess& server, QProcess& next) {
    // The record is made an hour older than the program, which looks the same as a program that
    // was updated since.
    auto before = std::filesystem::last_write_time(SERVER) - std::chrono::hours(1);
    std::filesystem::last_write_time(games / "server", before);
    EXPECT_EQ(Start(next), address);
    EXPECT_TRUE(server.waitForFinished());
    EXPECT_EQ(server.exitCode(), 0) << "it has saved its players";
    EXPECT_EQ(next.state(), QProcess::Running);
  };
  replace(first, third);
  std::ofstream(games / "server") << address;  // as servers did that didn't write who they are
  replace(third, fourth);
  fourth.terminate();
  fourth.waitForFinished();
}
