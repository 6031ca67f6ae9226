#include "game_ui/help/article.h"

#include "api/records/news.h"

std::vector<ArticleElement> ElementsOf(const list<one<ArticleBodyElement>>& body) {
  using enum ArticleElementTypes;
  using Kinds = ArticleElement::Kinds;
  std::vector<ArticleElement> elements;
  for (auto& piece : body) {
    std::string text(piece->Text);
    auto picture = "static:ImageFiles/Panels/" + piece->ImageStaticPath;
    switch (piece->Type) {
      case Introduction:
      case BodyTextCentering: elements.push_back({.Kind = Kinds::Text, .Text = text, .IsCentered = true}); break;
      case HeaderMedium: elements.push_back({.Kind = Kinds::Header, .Text = text}); break;
      case HeaderSmall:
        elements.push_back({.Kind = Kinds::Text, .Text = "<sprite name=sentence_blue> " + text, .IsHeading = true});
        break;
      case BodyTextLeftAligned: elements.push_back({.Kind = Kinds::Text, .Text = text}); break;
      case BodyImage: elements.push_back({.Kind = Kinds::Picture, .Picture = picture}); break;
      case LinkImage: elements.push_back({.Kind = Kinds::Picture, .Picture = picture, .Url = piece->Url}); break;
      case LinkText:
        elements.push_back({.Kind = Kinds::Text,
                            .Text = "<size=36><color=#0096ff><u>" + text + "</u></color></size>",
                            .Url = piece->Url,
                            .IsCentered = true});
        break;
      case Jump:
        elements.push_back({.Kind = Kinds::Button,
                            .Text = "移動する",
                            .JumpType = static_cast<int>(piece->JumpType),
                            .JumpTargetId = piece->JumpTargetId});
        break;
      case Unknown: break;
    }
  }
  return elements;
}
