#include "game_ui/help/help.h"

#include <algorithm>

#include "api/records/news.h"
#include "engine/templates.h"
#include "game_ui/help/article.h"
#include "game_ui/help/legal_info.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/web_page.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "ui_framework/views.h"

namespace {

struct HelpArticle {
  i64 Id{};
  std::string Title;
  bool IsSelected = false;
  FIELDS(Id, Title, IsSelected)
};
struct HelpCategory {
  i64 Id{};
  std::string Title;
  bool IsSelected = false;  // open, with its articles
  std::vector<HelpArticle> Articles;
  FIELDS(Id, Title, IsSelected, Articles)
};

struct HelpWindowController : Controller<> {
  Property<std::vector<HelpCategory>> Categories;
  Property<std::string> Title;
  Property<std::vector<ArticleElement>> Elements;
  FIELDS(Categories, Title, Elements)

  Task<> Show(const HelpArgs& args) {
    auto topic = args.GameGuideType;
    Title = "";
    Elements = std::vector<ArticleElement>();
    guide = co_await api.GetApiAnnouncementsGameGuides();
    std::vector<HelpCategory> categories;
    for (auto& group : guide->Groups) {
      HelpCategory category{group->Id, group->Title};
      for (auto& article : guide->Guides) {
        if (article->GameGuideGroupMasterId == group->Id) category.Articles.push_back({article->Id, article->Title});
      }
      categories.push_back(std::move(category));
    }
    Categories = std::move(categories);
    if (auto first = FirstArticle(topic)) {
      SelectCategory(first->GameGuideGroupMasterId);
      SelectArticle(first->Id);
    }
  }
  void SelectCategory(i64 id) {
    Categories.Update([id](auto& categories) {
      for (auto& category : categories) category.IsSelected = category.Id == id;
    });
  }
  void SelectArticle(i64 id) {
    Categories.Update([id](auto& categories) {
      for (auto& category : categories) {
        for (auto& article : category.Articles) article.IsSelected = article.Id == id;
      }
    });
    auto chosen = std::ranges::find_if(guide->Guides, [id](auto& article) { return article->Id == id; });
    if (chosen == guide->Guides.end()) return;
    Title = "";  // it begins at its top, also after another of the same name
    Title = (*chosen)->Title;
    Elements = ElementsOf((*chosen)->Body);
  }
  void OpenUrl(std::string address) { OpenWebPage(toast, address); }
  Task<> Jump(ByName<JumpTypes> type, i64 target) {
    auto access = functions.CanAccess(JumpTypes(type), target ? opt<i64>(target) : std::nullopt);
    if (!access.CanAccess) co_return toast.ThrowWarning(access.UnlockMessage);
    co_await jumps.MoveTo(JumpTypes(type), target);
  }
  void Leave() { Close(); }
  ACTIONS(SelectCategory, SelectArticle, OpenUrl, Jump, Leave)

 private:
  /// The first article about the topic, or else the first that any category has.
  one<GameGuideMaster> FirstArticle(opt<GameGuideTypes> topic) const {
    for (auto& article : guide->Guides) {
      if (topic && article->Type == topic) return article;
    }
    for (auto& category : *Categories) {
      for (auto& article : guide->Guides) {
        if (article->GameGuideGroupMasterId == category.Id) return article;
      }
    }
    return {};
  }

  IThrottledApiService& api = Given();
  IJumpHelper& jumps = Given();
  IUnlockFunctionService& functions = Given();
  IToastComponent& toast = Given();
  one<GameGuideData> guide;
};

struct HelpWindowComponent : WindowComponent<HelpWindowController, HelpArgs> {
  Task<> ProcessOnComplete() override {
    if (!Returns()) Owner().Call("revealOpenCategory");
    co_return;
  }
};

}  // namespace

void RegisterHelp(Scope& root) {
  AddView<HelpWindowComponent>(root, "game_ui/help/HelpWindow.qml");
  RegisterLegal(root);
}

Task<> OpenHelpWindow(IGameNavigator& navigator, opt<GameGuideTypes> topic) { return Open(navigator, HelpArgs{topic}); }
