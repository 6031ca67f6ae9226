/*
 * Turns tagged text into a tree in one pass. All levels of the recursion share one shrinking view
 * and one position, so when a nested call returns at a closing tag, its parent goes on right
 * behind that tag. Plain text gathers as a mere length until a tag or the end flushes it into a
 * child node.
 */
#include "base/rich_text.h"

#include <utility>

#include "base/text_format.h"

namespace {

/// Letters and digits of the scripts that the game's texts are written in.
bool IsOfName(char32_t c) {
  auto in = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
  return in('a', 'z') || in('A', 'Z') || in('0', '9') || c == '_' || in(0xC0, 0x24F) || in(0x3005, 0x3007) ||
         in(0x3041, 0x3096) || in(0x30A1, 0x30FF) || in(0x3400, 0x9FFF) || in(0xF900, 0xFAFF) || in(0xFF10, 0xFF19) ||
         in(0xFF21, 0xFF3A) || in(0xFF41, 0xFF5A) || in(0xFF66, 0xFF9F);
}

struct FoundTag {
  std::size_t Length{};  // none when 0
  bool IsClosing{};
  std::string_view Name, Attribute;
};

/// "<name>", "<name=attribute>" or "</name>".
FoundTag TagAt(std::string_view text) {
  if (!text.starts_with('<')) return {};
  bool isClosing = text.substr(1).starts_with('/');
  std::size_t start = isClosing ? 2 : 1, end = start;
  while (end < text.size() && IsOfName(LetterAt(text.substr(end)))) end += LetterLength(text[end]);
  if (end == start || end >= text.size()) return {};
  auto name = text.substr(start, end - start);
  if (text[end] == '>') return {end + 1, isClosing, name, {}};
  auto close = text.find('>', end);
  // "<size=36>" has its '=' at 5 and its '>' at 8, so the attribute is the 2 characters from 6 on.
  // An empty attribute makes no tag.
  if (text[end] != '=' || close == text.npos || close == end + 1) return {};
  return {close + 1, isClosing, name, text.substr(end + 1, close - end - 1)};
}

/// Reads the children of a node up to its end, and answers how much of the text they took.
class Reader {
 public:
  explicit Reader(std::string_view text) : rest(text) {}

  void Read(RichTextNode& node, bool isRoot) {
    const bool isPlain = node.Tag == "noparse";
    std::size_t length = 0;
    auto flush = [&] {
      if (length) node.Children.push_back({.Text = std::string(rest.substr(0, length)), .Position = position});
      position += static_cast<int>(LengthOf(rest.substr(0, length)));
      rest.remove_prefix(std::exchange(length, 0));
    };
    while (length < rest.size()) {
      auto tag = TagAt(rest.substr(length));
      if (!tag.Length || (isPlain && !(tag.IsClosing && tag.Name == "noparse"))) {
        // Within noparse, a whole tag is skipped at once and stays text.
        length += std::max<std::size_t>(tag.Length, 1);
        continue;
      }
      // The text before the tag has to become a node first, for the order of the children and for
      // the tag's position.
      flush();
      rest.remove_prefix(tag.Length);
      if (tag.IsClosing) {
        // At the root nothing is open, so a stray closing tag is dropped and reading goes on.
        if (!isRoot) return;
        continue;
      }
      node.Children.push_back(
          {.Tag = std::string(tag.Name), .Attribute = std::string(tag.Attribute), .Position = position});
      // The reference holds, because the nested call adds to the child's own children and not to
      // this vector.
      Read(node.Children.back(), false);
    }
    flush();
  }

 private:
  std::string_view rest;
  int position = 0;
};

}  // namespace

RichTextNode RichTextParser::Parse(std::string_view richText) {
  RichTextNode root;
  Reader(richText).Read(root, true);
  return root;
}
