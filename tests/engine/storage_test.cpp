#include <QTemporaryDir>

#include <gmock/gmock.h>

#include "engine/files.h"
#include "engine/preferences.h"
#include "tests/engine/engine_test.h"

namespace {

struct StorageTest : EngineTest {
  QTemporaryDir temporary;
  std::string folder = temporary.path().toStdString();
};

}  // namespace

TEST_F(StorageTest, NoNameLeadsOutOfItsFolder) {
  struct Case {
    std::string_view name;
    std::optional<std::string> path;
  } cases[] = {{"ICS/1", "cache/ICS/1"},        {"a/../b", "cache/b"},     {"/etc/passwd", "cache/etc/passwd"},
               {"../secret", std::nullopt},     {"a/../..", std::nullopt}, {"", std::nullopt},
               {"a/../../cache2", std::nullopt}};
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

TEST_F(StorageTest, PreferencesOutliveTheRun) {
  auto file = folder + "/new/preferences.json";
  Preferences::Open(file);
  Preferences::Set("gone", "1");
  Preferences::Set("name", "結衣 \"ゆい\"\n");
  Preferences::FlushInBackground();
  Preferences::Remove("gone");
  Preferences::Open(file);
  EXPECT_EQ(Preferences::Get("name"), "結衣 \"ゆい\"\n");
  EXPECT_EQ(Preferences::Get("gone"), "");
  Preferences::Open("");
  EXPECT_EQ(Preferences::Get("name"), "");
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
