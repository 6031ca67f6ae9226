#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/record.h"
#include "base/fields.h"

struct ArticleBodyElement;

ENUMERATION(ArticlePieces, Text, Header, Picture, Button)
/// One piece of an article, ready to be shown by `Article.qml`. What it leads to is an address or a place in the game.
struct ArticleElement {
  ByName<ArticlePieces> Kind;
  std::string Text, Picture, Url;
  int Size{};  // of the text
  bool IsCentered = false, IsHeading = false;
  ByName<JumpTypes> JumpType;
  i64 JumpTargetId{};
  FIELDS(Kind, Text, Picture, Url, Size, IsCentered, IsHeading, JumpType, JumpTargetId)
};

inline constexpr int ArticleTextSize = 30, ArticleLinkSize = 36;

/// Introductions and headings have a size of their own. Pieces of an unknown kind are left out.
std::vector<ArticleElement> ElementsOf(const list<one<ArticleBodyElement>>& body, int headingSize = ArticleTextSize);
