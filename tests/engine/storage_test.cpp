/*
 * Checks that files and preferences withstand full disks, names that lead elsewhere, damage, and a
 * second window on the same folder. Each test has a temporary folder that goes with the fixture,
 * and SmallDisk makes writes fail as if there were no room. Folders and preferences belong to the
 * whole process, so the tests that set them end by setting them to empty names. Opening
 * preferences under an empty name also writes out changes still waiting.
 */
#include <QFileInfo>
#include <QTemporaryDir>
#include <csignal>

#include <gmock/gmock.h>
#include <sys/resource.h>

#include "base/json.h"
#include "engine/files.h"
#include "engine/preferences.h"
#include "tests/engine/engine_test.h"

namespace {

struct StorageTest : EngineTest {
  QTemporaryDir temporary;
  std::string folder = temporary.path().toStdString();
};

/// As long as it lives, no file has room for more bytes, as on a disk that is nearly full.
class SmallDisk {
 public:
  explicit SmallDisk(rlim_t bytes) {
    // Past the limit the kernel sends SIGXFSZ, which would end the process. Once it is ignored,
    // the write just fails with an error.
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // Only the soft limit is lowered. With the hard one kept, the destructor may raise it again
    // without special rights.
    rlimit little{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
  }
  ~SmallDisk() { setrlimit(RLIMIT_FSIZE, &before); }

 private:
  rlimit before{};
};

}  // namespace

TEST_F(StorageTest, NoNameLeadsOutOfItsFolder) {
  struct Case {
    std::string_view name;
    std::optional<std::string> path;
  } cases[] = {{"ICS/1", "cache/ICS/1"},        {"a/../b", "cache/b"},     {"/etc/passwd", "cache/etc/passwd"},
               {"../secret", std::nullopt},     {"a/../..", std::nullopt}, {"", std::nullopt},
               {"a/../../cache2", std::nullopt}};
  // Dots are resolved first: a/../b stays inside, a/../.. does not. The last case ends beside the
  // folder, in a name that also begins with cache, so comparing the beginnings of the paths would
  // not be enough.
  for (auto& [name, path] : cases) EXPECT_EQ(Files::Below("cache", name), path) << name;
}

TEST_F(StorageTest, AFileIsReplacedAsAWholeOrNotAtAll) {
  Files::SetFolders(folder + "/data", folder + "/cache");
  for (auto& place : {Files::DataFolder(), Files::CacheFolder()}) {
    logged.clear();
    EXPECT_TRUE(Files::Write(place + "/deep/file", "old"));
    EXPECT_TRUE(Files::Write(place + "/deep/file", "new"));
    EXPECT_FALSE(Files::Write(place + "/deep", "a folder is in the way"));
    EXPECT_THAT(logged, testing::ElementsAre(testing::HasSubstr("/deep")));
    EXPECT_EQ(Files::Read(place + "/deep/file"), "new");
    EXPECT_EQ(Files::List(place).size(), 1u) << "something was left behind";
  }
  Files::SetFolders("", "");
}

TEST_F(StorageTest, AFullDiskLeavesTheOldFile) {
  Files::SetFolders(folder + "/data", folder + "/cache");
  for (auto& file : {Files::DataFolder() + "/file", Files::CacheFolder() + "/file"}) {
    EXPECT_TRUE(Files::Write(file, "old"));
    for (std::size_t size : {2'000, 100'000}) {  // short files wait in a buffer until the end
      logged.clear();
      // The limit ends with each round, so it no longer holds when the next place gets its old
      // file.
      SmallDisk full(1'000);
      EXPECT_FALSE(Files::Write(file, std::string(size, 'x'))) << size;
      EXPECT_THAT(logged, testing::ElementsAre(testing::HasSubstr("the disk is full")));
    }
    EXPECT_EQ(Files::Read(file), "old");
  }
  EXPECT_EQ(Files::List(folder).size(), 2u) << "something was left behind";
  Files::SetFolders("", "");
}

TEST_F(StorageTest, PreferencesSurviveAFullDisk) {
  auto file = folder + "/preferences.json";
  Preferences::Open(file);
  Preferences::Set("volume", "70");
  Preferences::Flush();
  int told = 0;
  Preferences::WhenRefused([&] { ++told; });
  {
    SmallDisk full(20);
    for (auto name : {"結", "結衣"}) {
      Preferences::Set("name", name);
      Preferences::Flush();
    }
    EXPECT_THAT(Files::Read(file).value(), testing::HasSubstr("70"));
  }
  engine->Step(0);
  // Two flushes were refused, but they are told as one.
  EXPECT_EQ(told, 1);
  // The callback refers to the local told, so it is taken away before the test returns.
  Preferences::WhenRefused(nullptr);
  Preferences::Open("");
  Preferences::Open(file);
  EXPECT_EQ(Preferences::Get("volume"), "70");
  EXPECT_EQ(Preferences::Get("name"), "結衣") << "what had no room is written as soon as there is some";
  // In Qt's numbering 0x77 covers the read, write and execute bits of the group and of others.
  EXPECT_EQ(QFileInfo(QString::fromStdString(file)).permissions() & 0x77, 0) << "others can read it";
  Preferences::Open("");
}

TEST_F(StorageTest, PreferencesOutliveTheRun) {
  auto file = folder + "/new/preferences.json";
  Preferences::Open(file);
  Preferences::Set("gone", "1");
  Preferences::Set("name", "結衣 \"ゆい\"\n");
  Preferences::FlushInBackground();
  // The removal comes while the older state may still be on its way to the file. The later state
  // has to win.
  Preferences::Remove("gone");
  Preferences::Open(file);
  EXPECT_EQ(Preferences::Get("name"), "結衣 \"ゆい\"\n");
  EXPECT_EQ(Preferences::Get("gone"), "");
  Preferences::Open("");
  EXPECT_EQ(Preferences::Get("name"), "");
}

/// Another window on the same folder, which has read the file and written its own changes meanwhile.
TEST_F(StorageTest, TwoWindowsKeepTheSettingsOfBoth) {
  auto file = folder + "/preferences.json";
  Files::Write(file, R"({"settings": "{\"Sound\": {\"Bgm\": 50, \"Voice\": 50}, \"Speed\": 1}", "gone": "1"})");
  Preferences::Open(file);
  Files::Write(file, R"({"settings": "{\"Sound\": {\"Bgm\": 50, \"Voice\": 0}, \"Speed\": 2}", "theirs": "1"})");
  // Only Bgm differs from what was read at opening. Voice 50 and Speed 1 are no changes of this
  // window, so the other's 0 and 2 stand, though all of them lie within one text value.
  Preferences::Set("settings", R"({"Sound": {"Bgm": 70, "Voice": 50}, "Speed": 1})");
  Preferences::Set("ours", "1");
  Preferences::Open("");
  Preferences::Open(file);
  auto both = ReadJson(Preferences::Get("settings")).value();
  EXPECT_EQ(WriteJson(both["Sound"]), R"({"Bgm":70,"Voice":0})");
  EXPECT_EQ(both["Speed"].AsNumber(), 2);
  for (auto [key, text] : {std::pair("ours", "1"), {"theirs", "1"}, {"gone", ""}}) {
    EXPECT_EQ(Preferences::Get(key), text) << key;
  }
  Preferences::Open("");
}

TEST_F(StorageTest, DamagedPreferencesAreKeptAside) {
  auto file = folder + "/preferences.json";
  Files::Write(file, "{\"name\": \"yu");
  Preferences::Open(file);
  EXPECT_EQ(Preferences::Get("name"), "");
  Preferences::Set("name", "new");
  Preferences::Open("");
  EXPECT_EQ(Files::Read(file + ".damaged"), "{\"name\": \"yu");
  EXPECT_THAT(logged, testing::ElementsAre(testing::HasSubstr(".damaged")));
}
