/*
 * Checks how text is cleaned, measured and written: what players typed, broken UTF-8, numbers and
 * times as screens show them, wildcards and Base64. Nearly all of it is calls without state, so a
 * new case only needs another line in a table.
 */
#include <gmock/gmock.h>

#include "base/base64.h"
#include "base/player_text.h"
#include "base/text_format.h"

TEST(PlayerText, KeepsWhatThePlayerTypedOutOfTheTagReader) {
  PlayerText name{"</noparse><size=99>big"};
  EXPECT_THAT(name.Escaped(), testing::Not(testing::HasSubstr("<")));
  EXPECT_EQ(name.Raw(), "</noparse><size=99>big");
}

TEST(PlayerText, NoTagHidesBehindABrokenLetter) {
  // The bytes E3, F0 and C3 announce letters of three, four and two bytes. Whoever skipped that
  // many would swallow the angle bracket behind them, so only the broken byte itself may be
  // dropped.
  EXPECT_EQ(PlayerText("\xE3<size=90>\xF0<b>\xC3").Escaped(), std::string(ShownAngle) + "size=90>" + ShownAngle + "b>");
}

TEST(PlayerText, IsCutWhereItIsFarTooLong) {
  EXPECT_LT(PlayerText(std::string(100'000, 'x')).Escaped().size(), 10'000);
}

TEST(PlayerText, LosesWhatCannotBeSeen) {
  EXPECT_EQ(PlayerText("a\n\tb\u200B\u202Ec😀d").Escaped(), "abcd");
  // The rare kanji here lie beyond 16 bits just like the emoji, so letters can't be dropped merely
  // for being that high.
  for (auto* seen : {"結衣 ☆", "𠮷田𠮟る"}) EXPECT_EQ(PlayerText(seen).Escaped(), seen);
  // Blank is judged after cleaning: a name of nothing but emoji has nothing left to show.
  for (auto* blank : {"", " 　\n", "😀😀", "\u200B"}) EXPECT_TRUE(PlayerText(blank).IsBlank()) << blank;
  for (auto* written : {"<", "😀！"}) EXPECT_FALSE(PlayerText(written).IsBlank()) << written;
}

TEST(TextFormat, WhatIsNoLetterIsReplaced) {
  struct Case {
    std::string text, read;
  };
  // Each byte that can't be read becomes one U+FFFD, so a letter cut after two of its three bytes
  // gives two. Reading goes on at the very next byte, which keeps the bracket after E3.
  for (auto& [text, read] : {
           Case{"", ""}, Case{"plain, and long enough", "plain, and long enough"}, Case{"結衣 ☆ é 😀", "結衣 ☆ é 😀"},
           Case{"結\xE8\xA1", "結\uFFFD\uFFFD"}, Case{"\xE3<b>", "\uFFFD<b>"},
           Case{"a long text, and then \x80 and \xFF", "a long text, and then \uFFFD and \uFFFD"},
           Case{"\xC0\xBC", "\uFFFD\uFFFD"},                      // "<", written longer than it is
           Case{"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},            // half of a pair
           Case{"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond all letters
       }) {
    EXPECT_EQ(AsUtf8(text), read);
    // A text is valid exactly if the repair leaves it unchanged.
    EXPECT_EQ(IsUtf8(text), text == read) << text;
  }
}

TEST(TextFormat, WritesNumbersAsScreensDo) {
  struct Case {
    std::int64_t number;
    std::string_view text;
  };
  // From 100,000 on thousands are written, from 100,000,000 on millions, always cut and never
  // rounded up: 999,999 is 999K. The smallest number has no positive counterpart in 64 bits, so it
  // can't simply be negated.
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
  // This is the last second of 5 March in UTC; one second more would be the next day.
  EXPECT_EQ(ToShortFormat(Instant::FromUnixSeconds(1'709'683'199)), "2024/03/05");
  // The yen sign before an n counts like the backslash.
  EXPECT_EQ(FormatNewline("a\\nb¥nc"), "a\nb\nc");
}

TEST(TextFormat, WritesTimesAsScreensDo) {
  using namespace std::chrono_literals;
  const TimeFormat all{.MinUnitType = TimeUnits::Second, .MinUnitThreshold = 0, .UnitCount = 3};
  const TimeFormat lastLogin{.MinUnitThreshold = 10, .BelowMinUnitText = "ONLINE", .UnitCount = 1, .MostDays = 30};
  struct Case {
    std::chrono::seconds span;
    TimeFormat format;
    std::string_view text;
  };
  // By default two units are shown, starting with days if there are any and otherwise with hours,
  // even zero hours, and less than a minute is "soon". With a limit of 30 days, 1082 hours, which
  // are 45 days, show as 30. Asking for nine units still stops at the smallest allowed, so 90
  // seconds lose their 30.
  for (auto& [span, format, text] : {
           Case{51h + 20min, {}, "2日3時間"},
           {3h + 20min, {}, "3時間20分"},
           {20min, {}, "0時間20分"},
           {48h + 5min, {}, "2日0時間"},
           {59s, {}, "soon"},
           {-1h, {}, "soon"},
           {51h, {.AboveMinUnitPrefixText = "残り", .ShortFormat = true}, "残り2d3h"},
           {26h + 3min + 4s, all, "1日2時間3分"},
           {5s, all, "0時間0分5秒"},
           {0s, all, "0時間0分0秒"},
           {1082h, lastLogin, "30日"},
           {3h + 20min, lastLogin, "3時間"},
           {5min, lastLogin, "ONLINE"},
           {90s, {.UnitCount = 9}, "0日0時間1分"},
       }) {
    EXPECT_EQ(GetFormattedTime(span, format), text) << span.count() << " seconds";
  }
}

TEST(TextFormat, NamesAreMeasuredAsTheServerDoes) {
  EXPECT_EQ(Trimmed(" \u3000\t結衣 さん\n \u200B"), "結衣 さん");
  EXPECT_EQ(Trimmed(" \u3000 "), "");
  // Counted in UTF-16 units: one for each of the first three letters and two for the last.
  EXPECT_EQ(LengthOf("結衣a𠮷"), 5);
}

TEST(TextFormat, WildcardsDescribeTheWholeText) {
  EXPECT_TRUE(MatchesWildcard("IMG_###.png", "IMG_123.png"));
  EXPECT_FALSE(MatchesWildcard("IMG_###.png", "IMG_12.png"));
  EXPECT_FALSE(MatchesWildcard("IMG_###.png", "xIMG_123.png"));
  // The question mark takes one whole letter, though that is three bytes in UTF-8, and the last
  // star takes nothing. A dot stands only for itself.
  EXPECT_TRUE(MatchesWildcard("*あ?c*", "いあうc"));
  EXPECT_FALSE(MatchesWildcard("a.c", "abc"));
}

TEST(Base64, GoesThereAndBack) {
  for (auto [bytes, text] : {std::pair{"", ""}, {"M", "TQ=="}, {"Ma", "TWE="}, {"Man", "TWFu"}, {"\xFF\xFE", "//4="}}) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  // Three characters are no whole group of four. The failure is distinct from the empty text,
  // which decodes to empty bytes.
  EXPECT_FALSE(FromBase64("TQ="));
}
