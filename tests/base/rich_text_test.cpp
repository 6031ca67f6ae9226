/*
 * Parses short texts and writes each tree back as one line, so that a case is a pair of strings.
 */
#include "base/rich_text.h"

#include <gtest/gtest.h>

namespace {

/// "a@0 b[bold@1] c@5": texts and tags with their positions.
std::string Told(const RichTextNode& node) {
  std::string all;
  for (auto& child : node.Children) {
    if (!all.empty()) all += " ";
    // An empty Tag marks a piece of text; anything else is a tag whose children are told by
    // recursion.
    if (child.Tag.empty()) all += child.Text + "@" + std::to_string(child.Position);
    else all += child.Tag + (child.Attribute.empty() ? "" : "=" + child.Attribute) + "[" + Told(child) + "]";
  }
  return all;
}

}  // namespace

TEST(RichText, IsReadIntoATree) {
  // A closing tag ends the innermost open one whatever its name, and is dropped if none is open.
  // Positions count UTF-16 units, so the letter after the emoji is at 2.
  for (auto [text, tree] : std::initializer_list<std::pair<const char*, const char*>>{
           {"abc", "abc@0"},
           {"a<b>bold</b>c", "a@0 b[bold@1] c@5"},
           {"<color=#ff0000>赤</color><r=ほうかご>放課後</r>", "color=#ff0000[赤@0] r=ほうかご[放課後@1]"},
           {"</b>after", "after@0"},
           {"<b>open <i>all", "b[open @0 i[all@5]]"},
           {"<b><i>x</b>y</i>z", "b[i[x@0] y@1] z@2"},
           {"<noparse><b>x</b></noparse>y", "noparse[<b>x</b>@0] y@8"},
           {"1 < 2 <…> 3", "1 < 2 <…> 3@0"},
           {"😀<b>a", "😀@0 b[a@2]"},
       }) {
    EXPECT_EQ(Told(RichTextParser::Parse(text)), tree) << text;
  }
}
