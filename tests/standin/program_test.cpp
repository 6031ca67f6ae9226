#include <QProcess>
#include <QTemporaryDir>
#include <filesystem>

#include <gmock/gmock.h>

#include "tests/stepped_engine.h"

namespace {

/// The server as each window starts it.
struct ProgramTest : testing::Test {
  SteppedEngine engine;
  QTemporaryDir games;

  std::string Start(QProcess& server) const {
    server.start(SERVER, {"--world", WORLD, "--saved-games", games.path()});
    server.waitForReadyRead();
    return server.readAll().toStdString();
  }
};

}  // namespace

TEST_F(ProgramTest, WindowsShareAServerUntilTheGameIsUpdated) {
  QProcess first, second, third;
  auto address = Start(first);
  EXPECT_THAT(address, testing::StartsWith("http"));
  EXPECT_EQ(Start(second), address);
  EXPECT_TRUE(second.waitForFinished());
  EXPECT_EQ(first.state(), QProcess::Running);

  auto before = std::filesystem::last_write_time(SERVER) - std::chrono::hours(1);
  std::filesystem::last_write_time(games.path().toStdString() + "/server", before);
  EXPECT_EQ(Start(third), address);
  EXPECT_TRUE(first.waitForFinished());
  EXPECT_EQ(first.exitCode(), 0) << "it has saved its players";
  EXPECT_EQ(third.state(), QProcess::Running);
  third.terminate();
  third.waitForFinished();
}
