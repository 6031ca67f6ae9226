#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A text with its tags as a tree, for who takes it apart: stories that write themselves letter by letter. Every
/// closing tag ends the innermost open one, whatever its name; `ReadTags` (tags.h) is for showing texts.
struct RichTextNode {
  std::string Tag, Attribute;  // of a tag; the root and texts have none
  std::vector<RichTextNode> Children;
  std::string Text;
  int Position{};  // in the text without its tags, in UTF-16 units
};

namespace RichTextParser {
RichTextNode Parse(std::string_view richText);
}
