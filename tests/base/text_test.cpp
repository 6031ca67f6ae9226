#include <gmock/gmock.h>

#include "base/player_text.h"
#include "base/text_format.h"

TEST(PlayerText, KeepsWhatThePlayerTypedOutOfTheTagReader) {
  PlayerText name{"</noparse><size=99>big"};
  EXPECT_THAT(name.Escaped(), testing::Not(testing::HasSubstr("<")));
  EXPECT_EQ(name.Raw(), "</noparse><size=99>big");
}

TEST(PlayerText, LosesWhatCannotBeSeen) {
  EXPECT_EQ(PlayerText("a\n\tb\u200B\u202Ec😀d").Escaped(), "abcd");
  EXPECT_EQ(PlayerText("結衣 ☆").Escaped(), "結衣 ☆");
}

TEST(TextFormat, WritesNumbersAsScreensDo) {
  struct Case {
    std::int64_t number;
    std::string_view text;
  };
  for (auto [number, text] : {Case{0, "0"},
                              {99'999, "99,999"},
                              {-99'999, "-99,999"},
                              {100'000, "100K"},
                              {999'999, "999K"},
                              {99'999'999, "99,999K"},
                              {100'000'000, "100M"},
                              {1'234'567'890, "1,234M"},
                              {std::numeric_limits<std::int64_t>::min(), "-9,223,372,036,854M"}}) {
    EXPECT_EQ(ToUiString(number), text);
  }
  EXPECT_EQ(ToUiString(5'000'000'000, true), "5,000,000,000");
  EXPECT_EQ(ToShortFormat(Instant::FromUnixSeconds(1'709'683'199)), "2024/03/05");
  EXPECT_EQ(FormatNewline("a\\nb¥nc"), "a\nb\nc");
}

TEST(TextFormat, WildcardsDescribeTheWholeText) {
  EXPECT_TRUE(MatchesWildcard("IMG_###.png", "IMG_123.png"));
  EXPECT_FALSE(MatchesWildcard("IMG_###.png", "IMG_12.png"));
  EXPECT_FALSE(MatchesWildcard("IMG_###.png", "xIMG_123.png"));
  EXPECT_TRUE(MatchesWildcard("*あ?c*", "いあうc"));
  EXPECT_FALSE(MatchesWildcard("a.c", "abc"));
}
