/*
 * Searches the text of QML templates for places where an enumeration's value is treated as a
 * number, and fails once for each. The folders are read into one map first, because NumbersIn
 * judges a template together with what its neighbours hand it. WithUses gathers those hand-overs,
 * All runs the expressions line by line, and IsChoice decides by spelling alone whether a field
 * counts. A table of small templates shows what is caught and what passes, and a last test
 * compares enumerations kept both in QML and in C++.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <regex>
#include <set>
#include <sstream>

#include <gmock/gmock.h>

// Templates know the members of an enumeration by their names. One that takes a choice for a number shows something else
// as soon as a member moves, and nothing says so.

namespace {

namespace fs = std::filesystem;
using Texts = std::map<fs::path, std::string>;

std::string TextOf(const fs::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

/// All matches with their groups. Only lines that have the `sign` are searched, which is ten times as fast.
std::vector<std::vector<std::string>> All(const std::string& text, std::string_view sign, const std::regex& wanted) {
  // The groups are copied into strings, since the matches point into `line`, which the next round
  // overwrites. A group that took no part becomes an empty string, and NumbersIn relies on that.
  // An empty sign lets each line through.
  std::vector<std::vector<std::string>> all;
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    if (!line.contains(sign)) continue;
    for (std::sregex_iterator found(line.begin(), line.end(), wanted), end; found != end; ++found) {
      all.emplace_back(found->begin(), found->end());
    }
  }
  return all;
}

/// A published field that is no amount, and no place in a list of the template's own.
bool IsChoice(const std::string& field) {
  // The whole name has to match: `Rank` and `MemberCount` are left out, while `RankType` would
  // still be a choice.
  static const std::regex Numbers("Id|Rarity|Rank|Place|Lines|SelectedInvitingType|\\w*Count");
  return field[0] >= 'A' && field[0] <= 'Z' && !std::regex_match(field, Numbers);
}

/// The template, and with what its neighbours fill it: `Portrait { condition: row.Frame }`.
std::string WithUses(const fs::path& file, const Texts& texts) {
  auto all = texts.at(file) + "\n";
  auto use = " " + file.stem().string() + " {";
  for (auto& [other, text] : texts) {
    if (other.parent_path() != file.parent_path()) continue;
    for (auto at = text.find(use); at != text.npos; at = text.find(use, at + 1)) {
      auto begin = at + use.size();
      // Stops at the first brace of either kind, so what follows a nested object is not read.
      // Without a brace the count is huge and substr takes the rest of the text.
      all += text.substr(begin, text.find_first_of("{}", begin) - begin) + "\n";
    }
  }
  return all;
}

/// Where a template compares a choice with a number, or finds a place in a list by it.
std::vector<std::string> NumbersIn(const fs::path& file, const Texts& texts) {
  // Compared fills its second group only when the right side is a plain name: `Type === 2` leaves
  // it empty, `Type === dock.here` puts `here` in it.
  static const std::regex Property(R"(property (\w+) (\w+)(: \[)?)"),
      Standing(R"(([a-z]\w*): [a-z]\w*\.(?:\w+\.)*([A-Z]\w*)\b(?!\.))"),
      Compared(R"(\b(\w+) [!=]==? (?:\d|[A-Z]\w*\.[A-Z]|(?:\w+\.)?([a-z]\w*)\b(?![.(])))"),
      Measured(R"(\b(\w+) [<>]=? \d)"), Placed(R"((\]|\b\w+)\[([^\[\]]+)\])"), Last(R"(\b(\w+)\b(?![.(]))"),
      Given(R"re(\bact\("([\w.]+)", (?:index [+-] )?\d)re"), Steps("Turn|ChangeBackground|SwitchView|SendStamp");
  auto& text = texts.at(file);
  // The bracket in `lists` stands for a list written out and indexed at once, as in `["",
  // "EASY"][row.Difficulty]`.
  std::set<std::string> numbers, names, lists{"]"}, choices;
  for (auto& own : All(text, "property ", Property)) {
    if (own[1] == "int" && own[2] != "index") numbers.insert(own[2]);
    if (own[1] == "string") names.insert(own[2]);
    if (!own[3].empty()) lists.insert(own[2]);
  }
  // A property that takes over a choice becomes one: `tab: vm.Model.TabType` adds `tab`, so
  // `page.tab !== 1` is caught below.
  for (auto& own : All(WithUses(file, texts), ": ", Standing)) {
    if (IsChoice(own[2])) choices.insert(own[1]);
  }
  auto isChoice = [&](auto& name) { return IsChoice(name) || choices.contains(name); };

  std::vector<std::string> found;
  for (auto& use : All(text, "act(", Given)) {
    if (!std::regex_match(use[1], Steps)) found.push_back(use[0]);
  }
  // A name on the right counts only if this template declares it as an int.
  for (auto& use : All(text, "==", Compared)) {
    if (isChoice(use[1]) && (use[2].empty() || numbers.contains(use[2]))) found.push_back(use[0]);
  }
  for (auto& use : All(text, " ", Measured)) {
    if (names.contains(use[1])) found.push_back(use[0]);
  }
  for (auto& use : All(text, "[", Placed)) {
    // In `Math.max(0, status.Stage - 1)`, Last skips the names followed by a dot or parenthesis
    // and yields `0`, `Stage` and `1`, of which `Stage` is a choice.
    bool isByChoice = std::ranges::any_of(All(use[2], "", Last), [&](auto& last) { return isChoice(last[1]); });
    if (lists.contains(use[1]) && isByChoice) found.push_back(use[0]);
  }
  return found;
}

}  // namespace

TEST(Choices, ReachTemplatesByName) {
  Texts texts;
  for (auto* folder : {"app", "battle", "debug_tools", "game_ui"}) {
    for (auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE) / folder)) {
      if (entry.path().extension() == ".qml") texts[entry.path()] = TextOf(entry.path());
    }
  }
  // Too few templates would let the loop below pass with little or nothing searched.
  EXPECT_GT(texts.size(), 100u);
  for (auto& [file, text] : texts) {
    for (auto& number : NumbersIn(file, texts)) ADD_FAILURE() << file.filename() << ": " << number;
  }
}

TEST(Choices, NumbersAreSeenInTheirPlace) {
  struct {
    const char *Template, *Found;
  } cases[] = {{"visible: vm.Type === 2", "Type === 2"},
               {"visible: vm.MemberCount === 2", ""},
               {"readonly property int tab: vm.Model.TabType\nvisible: page.tab !== 1", "tab !== 1"},
               {"property string phase: vm.Phase\nvisible: phase > 1", "phase > 1"},
               {"property int here\nvisible: row.Type === dock.here", "Type === dock.here"},
               {"text: [\"\", \"EASY\", \"HARD\"][row.Difficulty] ?? \"\"", "][row.Difficulty]"},
               {"text: ({Easy: \"EASY\", Hard: \"HARD\"})[row.Difficulty] ?? \"\"", ""},
               {"property var skies: [1, 2]\ncolor: skies[Math.max(0, status.Stage - 1)]",
                "skies[Math.max(0, status.Stage - 1)]"},
               {"onClicked: act(\"OpenTips\", 1)", "act(\"OpenTips\", 1"},
               {"onPicked: index => act(\"SelectType\", index + 1)", "act(\"SelectType\", index + 1"},
               {"onClicked: act(\"Turn\", 1)", ""}};
  // Only the first hit is compared, and hits come grouped by kind of search, not by place in the
  // text.
  for (auto& [text, found] : cases) {
    auto numbers = NumbersIn("Page.qml", {{"Page.qml", text}});
    EXPECT_EQ(numbers.empty() ? "" : numbers.front(), found) << text;
  }
  Texts pieces{{"Portrait.qml", "visible: condition === 3"}, {"Card.qml", "  Portrait { condition: row.Frame }"}};
  EXPECT_THAT(NumbersIn("Portrait.qml", pieces), testing::ElementsAre("condition === 3"));
}

/// The kit's own enumerations go to the code by their numbers.
TEST(Choices, TheKitCountsAsTheCodeDoes) {
  // Cuts out the text between the braces, so both declarations must keep their members on one
  // line, in the same order and with the same spacing.
  auto membersOf = [](const char* file, const std::string& name) {
    auto text = TextOf(fs::path(SOURCE) / file);
    auto begin = text.find(name + " { ") + name.size() + 3;
    return text.substr(begin, text.find(" }", begin) - begin);
  };
  EXPECT_EQ(membersOf("game_ui/kit/ModalWindow.qml", "enum Button"),
            membersOf("game_ui/kit/modal_controller.h", "enum class ModalFrameButtonTypes"));
  // The template has one member more. It must stay last, or the numbers of the shared ones would
  // shift.
  EXPECT_EQ(membersOf("game_ui/kit/SpeechBubble.qml", "enum Direction"),
            membersOf("app/background_manager.h", "enum class SpeechBubbleDirection") + ", Anywhere");
}
