/*
 * Compares the colours written in the C++ header with those of the QML theme by reading both
 * sources as text.
 */
#include <fstream>
#include <iterator>
#include <map>
#include <regex>

#include <gmock/gmock.h>

namespace {

std::map<std::string, std::string> ColorsIn(const char* file, const char* declaration) {
  std::ifstream in(std::string(SOURCE) + file);
  std::string text{std::istreambuf_iterator<char>(in), {}};
  std::regex color(std::string(declaration) + "(\\w+)(?: =|:) \"(#\\w+)\"");
  std::map<std::string, std::string> colors;
  for (std::sregex_iterator match(text.begin(), text.end(), color), end; match != end; ++match) {
    std::string name = (*match)[1], code = (*match)[2];
    // Names and codes are lowered because the two files may differ in case.
    for (auto* word : {&name, &code}) std::ranges::transform(*word, word->begin(), ::tolower);
    colors[name] = code;
  }
  return colors;
}

}  // namespace

TEST(Palette, TextsAndTemplatesHaveTheSameColors) {
  auto texts = ColorsIn("/game_ui/kit/ui_color.h", "constexpr auto ");
  auto theme = ColorsIn("/game_ui/kit/Theme.qml", "property color ");
  // An empty map is a subset of anything, so a pattern that stopped matching would pass unnoticed
  // without this count.
  EXPECT_GT(texts.size(), 25);
  // The theme may hold further colours; those of the header must be there with equal codes.
  EXPECT_THAT(theme, testing::IsSupersetOf(texts));
}
