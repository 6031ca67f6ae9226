/*
 * Guards the order of the source folders by reading include lines as text. TiesOf gathers the
 * quoted includes below one folder, and the tests judge them by the order in House, by the two
 * shared folders of game_ui, and by circles between the folders of headers. Each offending include
 * is collected as a sentence, so a failure lists them together.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <string>
#include <vector>

#include <gmock/gmock.h>

using testing::IsEmpty;
namespace fs = std::filesystem;

namespace {

/// From the ground up: each uses only those before it.
const std::vector<std::string> House = {"base",     "engine",  "api",    "ui_framework", "assets", "app",
                                        "platform", "game_ui", "battle", "debug_tools",  "client"};

struct Tie {
  fs::path From, To;  // a file, and what it includes
  std::string Text() const { return From.string() + " includes " + To.string(); }
};

std::vector<Tie> TiesOf(const std::string& part) {
  constexpr std::string_view Include = "#include \"";
  std::vector<Tie> ties;
  for (auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE) / part)) {
    auto kind = entry.path().extension();
    if (kind != ".h" && kind != ".cpp") continue;
    std::ifstream file(entry.path());
    for (std::string line; std::getline(file, line);) {
      // Includes in angle brackets do not start this way and are passed over.
      if (!line.starts_with(Include)) continue;
      auto name = line.substr(Include.size());
      ties.push_back({fs::relative(entry.path(), SOURCE), name.substr(0, name.find('"'))});
    }
  }
  return ties;
}

}  // namespace

TEST(Folders, EachUsesOnlyThoseBelowIt) {
  std::vector<std::string> wrong;
  for (auto part = House.begin(); part != House.end(); ++part) {
    for (auto& tie : TiesOf(*part)) {
      // The search begins behind the part itself, so its own files and lower parts pass. For
      // "engine", an include of "api/x.h" is found further on and reported.
      if (std::find(part + 1, House.end(), tie.To.begin()->string()) != House.end()) wrong.push_back(tie.Text());
    }
  }
  EXPECT_THAT(wrong, IsEmpty());
}

TEST(Folders, RulesAndLooksKnowNoFeature) {
  std::vector<std::string> wrong;
  for (auto* folder : {"game_ui/services", "game_ui/kit"}) {
    for (auto& tie : TiesOf(folder)) {
      auto to = tie.To.parent_path();
      if (*to.begin() == "game_ui" && to != "game_ui/services" && to != "game_ui/kit") wrong.push_back(tie.Text());
    }
  }
  EXPECT_THAT(wrong, IsEmpty());
}

/// A feature may lead to any other: what it includes in its sources are their arguments. Headers go one way.
TEST(Folders, NoHeadersNeedEachOtherInACircle) {
  // emplace keeps the first include found for a pair of folders, so one example stands for the
  // pair.
  std::map<fs::path, std::map<fs::path, std::string>> needs;  // folder by folder, and the header that does
  for (auto& part : House) {
    for (auto& tie : TiesOf(part)) {
      auto from = tie.From.parent_path(), to = tie.To.parent_path();
      if (tie.From.extension() == ".h" && from != to) needs[from].emplace(to, tie.Text());
    }
  }
  // If a needs b and b needs c, c has no entry: b loses its need and goes, then a does in the next
  // round. Two folders that need each other never empty. A folder that merely leads into a circle
  // stays as well, so it is listed too.
  for (bool isLess = true; isLess;) {  // who needs nobody is in no circle
    isLess = false;
    for (auto& [folder, others] : needs) {
      isLess |= std::erase_if(others, [&](auto& other) { return !needs.contains(other.first); }) > 0;
    }
    isLess |= std::erase_if(needs, [](auto& folder) { return folder.second.empty(); }) > 0;
  }
  std::vector<std::string> circle;
  for (auto& [folder, others] : needs) {
    for (auto& [other, why] : others) circle.push_back(why);
  }
  EXPECT_THAT(circle, IsEmpty());
}
