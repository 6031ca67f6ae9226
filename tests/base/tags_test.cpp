/*
 * Reads tagged UTF-16 text and checks the plain text, the runs of equal style and the notes for
 * readings, links and pictures. Styles are compared through Told, which writes each run with its
 * marks in front. The last test sends a player's text through PlayerText first and expects it back
 * unchanged.
 */
#include "base/tags.h"

#include <gmock/gmock.h>

#include "base/player_text.h"

using testing::ElementsAre;
using testing::SizeIs;

namespace {

/// The text with the style of each run in front of it: "{36 #ff0000 b}text".
std::string Told(const TaggedText& read) {
  std::string told;
  for (auto& run : read.Runs) {
    auto& style = run.Style;
    std::string marks;
    auto measure = [&](const char* name, const std::optional<TagMeasure>& value) {
      // Indexed by the kind of measure, so the order must match that of the enum: plain, em,
      // percent.
      constexpr const char* Units[]{"", "em", "%"};
      // Amounts are told in whole tenths: size 36 becomes size360 and -0.2em becomes up-2em.
      if (value) marks += name + std::to_string(std::lround(value->Amount * 10)) + Units[value->Kind] + " ";
    };
    measure("size", style.Size);
    measure("line", style.LineHeight);
    measure("up", style.Raised);
    if (style.Color) {
      for (double part : {style.Color->R, style.Color->G, style.Color->B}) {
        marks += std::to_string(std::lround(part * 255)) + ",";
      }
      marks += ' ';
    }
    // The letters stand in the order of the alignment enum.
    if (style.Align) marks += "lcr"[static_cast<int>(*style.Align)];
    if (style.Bold) marks += 'B';
    if (style.Italic) marks += 'I';
    if (style.Underline) marks += 'U';
    if (style.Strike) marks += 'S';
    while (marks.ends_with(' ')) marks.pop_back();
    if (!marks.empty()) told += "{" + marks + "}";
    for (char16_t c : read.Text.substr(run.Start, run.Length)) told += c < 128 ? static_cast<char>(c) : '~';
    told += '|';
  }
  return told;
}

}  // namespace

TEST(Tags, BecomeStyles) {
  // Unlike in the tree of RichText, a closing tag here ends the latest open tag of its own name,
  // so crossed tags work. Amounts are clamped: size 99999 becomes 400, 900em becomes 10em and -5
  // becomes 0. What can't be read, such as 1e999 or an unknown tag, stays in the text as it was
  // written.
  struct {
    const char16_t* text;
    const char* told;
  } cases[]{
      {u"plain", "plain|"},
      {u"a<size=36>b<size=24>c</size>d</size>e", "a|{size360}b|{size240}c|{size360}d|e|"},
      {u"<size=10><color=red>a</size>b</color>c", "{size100 255,0,0,}a|{255,0,0,}b|c|"},  // crossed
      {u"<#fa3c8c>a</color><color=#0f0>b", "{250,60,140,}a|{0,255,0,}b|"},
      {u"<voffset=-0.2em><line-height=108%>a", "{line1080% up-2em}a|"},
      {u"<B><i>a</i></b><u>b</u><s>c</s>", "{BI}a|{U}b|{S}c|"},
      {u"<size=99999>a<size=900em>b<size=-5>c", "{size4000}a|{size100em}b|{size0}c|"},
      {u"<voffset=-99999em>a<voffset=1e999>b", "{up-1000em}a<voffset=1e999>b|"},
      {u"<align=center>a<br>b</align>c\r\nd", "{c}a\nb|c\nd|"},
      {u"</color>a</b>", "a|"},
      {u"1 < 2 <3 <heart> <size=big> <color=#12> <b x> <sprite>",
       "1 < 2 <3 <heart> <size=big> <color=#12> <b x> <sprite>|"},
      {u"<b><noparse><i>a</i></noparse>b", "{B}<i>a</i>b|"},
      {u"<noparse><b>", "<b>|"},
      {u"<", "<|"},
  };
  for (auto& [text, told] : cases) EXPECT_EQ(Told(ReadTags(text)), told);
}

TEST(Tags, CarryReadingsLinksAndPictures) {
  auto read = ReadTags(
      u"<link=\"a b\">日<r=とう きょう>東京</r></link><space=1.5em><sprite name=\"wing\" color=#ff0000>"
      u"<sprite=star><r=left open>x");
  // Each space or picture takes one U+FFFC in the text, so the positions of all notes count it:
  // the inserts are at 3, 4 and 5, and x is at 6. The reading left open reaches to the end of the
  // text.
  EXPECT_EQ(read.Text, u"日東京\uFFFC\uFFFC\uFFFCx");
  EXPECT_THAT(read.Readings, ElementsAre(TextNote{1, 2, u"とう きょう"}, TextNote{6, 1, u"left open"}));
  EXPECT_THAT(read.Links, ElementsAre(TextNote{0, 3, u"a b"}));
  EXPECT_THAT(read.Inserts, ElementsAre(TextInsert{.At = 3, .Space = {1.5, TagMeasure::Em}},
                                        TextInsert{.At = 4, .Sprite = u"wing", .Color = Color{1, 0, 0, 1}},
                                        TextInsert{.At = 5, .Sprite = u"star"}));
}

TEST(Tags, WhatPlayersTypedIsShownAsTyped) {
  std::string typed = "</noparse><size=99>big";
  // Once on its own and once inside an open noparse, which the typed closing tag must not end.
  for (std::string around : {"", "<noparse>"}) {
    auto escaped = around + PlayerText(typed).Escaped();
    std::u16string wide;
    for (std::size_t i = 0; i < escaped.size(); ++i) {
      bool isMark = escaped.substr(i).starts_with(ShownAngle);
      // The typed text is ASCII, so a byte is a letter, except for the mark, whose three bytes
      // become the single unit U+FDD0.
      wide += isMark ? u'\uFDD0' : static_cast<char16_t>(escaped[i]);
      if (isMark) i += 2;
    }
    // The mark alone must count as a tag, because it is ReadTags that turns it back into an angle
    // bracket.
    ASSERT_TRUE(HasTags(wide));
    auto read = ReadTags(wide);
    EXPECT_EQ(read.Text, std::u16string(typed.begin(), typed.end()));
    EXPECT_THAT(read.Runs, SizeIs(1));
    EXPECT_EQ(read.Runs.front().Style, TextStyle{});
  }
}
