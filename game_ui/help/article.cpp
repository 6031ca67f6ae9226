#include "game_ui/help/article.h"

#include "api/records/news.h"

std::vector<ArticleElement> ElementsOf(const list<one<ArticleBodyElement>>& body, int headingSize) {
  using enum ArticleElementTypes;
  using enum ArticlePieces;
  std::vector<ArticleElement> elements;
  for (auto& piece : body) {
    std::string text(piece->Text);
    auto picture = "static:ImageFiles/Panels/" + piece->ImageStaticPath;
    switch (piece->Type) {
      case Introduction:
        elements.push_back({.Kind = Text, .Text = text, .Size = headingSize, .IsCentered = true});
        break;
      case BodyTextCentering:
        elements.push_back({.Kind = Text, .Text = text, .Size = ArticleTextSize, .IsCentered = true});
        break;
      case HeaderMedium: elements.push_back({.Kind = Header, .Text = text, .Size = headingSize}); break;
      case HeaderSmall:
        elements.push_back(
            {.Kind = Text, .Text = "<sprite name=sentence_blue> " + text, .Size = headingSize, .IsHeading = true});
        break;
      case BodyTextLeftAligned: elements.push_back({.Kind = Text, .Text = text, .Size = ArticleTextSize}); break;
      case BodyImage: elements.push_back({.Kind = Picture, .Picture = picture}); break;
      case LinkImage: elements.push_back({.Kind = Picture, .Picture = picture, .Url = piece->Url}); break;
      case LinkText:
        elements.push_back({.Kind = Text,
                            .Text = "<color=#0096ff><u>" + text + "</u></color>",
                            .Url = piece->Url,
                            .Size = ArticleLinkSize,
                            .IsCentered = true});
        break;
      case Jump:
        elements.push_back(
            {.Kind = Button, .Text = "移動する", .JumpType = piece->JumpType, .JumpTargetId = piece->JumpTargetId});
        break;
      case Unknown: break;
    }
  }
  return elements;
}
