/*
 * Shows news articles in tabs, with a badge on what is new, and one article at a time for reading.
 * Show takes the articles it is given or fetches them, sorts them into Tabs and opens the first
 * tab with a badge. Pick copies the cells of a tab into Cells, and Read copies one of these into
 * Article. Badges start in the cells; Mark carries them up to the tabs and must run again whenever
 * the cells' badges change.
 */
#include "api/records/news.h"

#include <algorithm>
#include <array>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "game_ui/help/article.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/kit/web_page.h"
#include "game_ui/news/news.h"
#include "game_ui/news/news_parts.h"
#include "game_ui/services/jump.h"
#include "ui_framework/views.h"

namespace {

constexpr int HeadingSize = 36;

struct NewsCategory {
  const char *Text, *Color;
};
/// By `AnnouncementCategories`; a kind that is new to this client reads as information.
constexpr NewsCategory Categories[] = {{"インフォメーション", UiColor::BrightPink},
                                       {"インフォメーション", UiColor::BrightPink},
                                       {"アップデート", UiColor::VividBlue},
                                       {"キャンペーン", UiColor::BrightOrange},
                                       {"イベント", UiColor::VividGreen},
                                       {"ガチャ", UiColor::VividPinkRed},
                                       {"不具合", UiColor::Arsenic}};

// A number beyond the table falls back to entry 0, and so does a negative one, since the cast
// makes it huge.
const NewsCategory& CategoryOf(AnnouncementCategories category) {
  auto number = static_cast<std::size_t>(category);
  return Categories[number < std::size(Categories) ? number : 0];
}

struct NewsCell {
  bool NewBadge = false;
  std::string CategoryText, CategoryColor, StartDateText, UpdateDateText, TitleText, Banner;
  std::vector<ArticleElement> Elements;
  FIELDS(NewBadge, CategoryText, CategoryColor, StartDateText, UpdateDateText, TitleText, Banner, Elements)
};

// Only Text and Badge are listed as fields; the cells of the open tab reach the window through the
// controller's Cells.
struct NewsTab {
  AnnouncementTabCategories Category{};
  std::string Text, Badge;
  std::vector<NewsCell> Cells;
  FIELDS(Text, Badge)
};

class NewsController : public ModalController<JumpViewModel> {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IToastComponent& toast = Given();

 public:
  Task<> Show(const NewsArgs& args) {
    Frame = ClosingFrame("お知らせ");
    auto articles = args.ArticleAnnouncementMasters;
    // An empty list is treated like a missing one and fetched.
    if (articles.IsMissing() || articles.empty()) {
      auto fetched = co_await api(GetApiAnnouncementsArticles);
      EmptyText = HasFailed(toast, fetched) ? "読み込めませんでした" : "お知らせはありません";
      articles = fetched.Data;
    }
    std::vector<NewsTab> tabs;
    // This sequence is that of the tabs. Tabs without articles are left out, so an index into Tabs
    // says nothing about the category.
    for (auto [category, text] : {std::pair{AnnouncementTabCategories::Important, "重要"},
                                  {AnnouncementTabCategories::Update, "アップデート"},
                                  {AnnouncementTabCategories::Bug, "不具合"}}) {
      NewsTab tab{.Category = category, .Text = text, .Cells = CellsOf(articles, category)};
      if (!tab.Cells.empty()) tabs.push_back(std::move(tab));
    }
    Tabs = std::move(tabs);
    // Has to come before the search below, which goes by the badges.
    Mark();
    auto firstWithNews = std::ranges::find_if(*Tabs, [](auto& tab) { return !tab.Badge.empty(); });
    // With nothing new it is the first tab; if there are no tabs at all, Pick turns the 0 down.
    Pick(firstWithNews == Tabs->end() ? 0 : std::size_t(firstWithNews - Tabs->begin()));
  }

  /// The player has seen what is new on a page as soon as it is open.
  void Pick(std::size_t tab) {
    IsReading = false;
    if (tab >= Tabs->size()) return;
    Current = static_cast<int>(tab);
    Cells = Tabs->at(tab).Cells;
    // Only a tab with a badge is reported, so a page already marked as read sends no second
    // request. The page is open meanwhile, and its badges stay until the request succeeds.
    if (!Tabs->at(tab).Badge.empty()) tasks.Start(SayThatItWasRead(Tabs->at(tab).Category));
  }
  void Read(std::size_t cell) {
    if (cell >= Cells->size()) return;
    Article = NewsCell();  // it begins at its top, also after another of the same name
    Article = Cells->at(cell);
    IsReading = true;
  }
  void BackFromDetail() { IsReading = false; }
  void OpenUrl(std::string address) { OpenWebPage(toast, address); }
  // Doesn't jump itself: the window closes with the target as its result.
  void Jump(ByName<JumpTypes> type, i64 target) { Close(JumpViewModel{JumpTypes(type), target}); }

  Property<std::vector<NewsTab>> Tabs;
  Property<int> Current;
  Property<std::vector<NewsCell>> Cells;
  Property<NewsCell> Article;
  Property<bool> IsReading;
  Property<std::string> EmptyText;
  FIELDS_OF(ModalController, Tabs, Current, Cells, Article, IsReading, EmptyText)
  ACTIONS_OF(ModalController, Pick, Read, BackFromDetail, OpenUrl, Jump)

 private:
  /// Where that fails it stays new.
  Task<> SayThatItWasRead(AnnouncementTabCategories category) {
    if (!co_await api.Meanwhile(PostApiAnnouncementsArticleTabsRead, category)) co_return;
    Tabs.Update([=](auto& tabs) {
      for (auto& tab : tabs) {
        // For cells of other tabs the condition is true, so their badges stay as they are.
        for (auto& cell : tab.Cells) cell.NewBadge &= tab.Category != category;
      }
    });
    Mark();
    // Cells is a copy and would keep the old badges. Current is read only after the request, as
    // the player may have turned to another tab meanwhile.
    if (Current.Value() < std::ssize(*Tabs)) Cells = Tabs->at(std::size_t(Current.Value())).Cells;
  }

  std::vector<NewsCell> CellsOf(const list<one<ArticleAnnouncementMaster>>& articles,
                                AnnouncementTabCategories tab) const {
    // Counted from the last change, and only for articles with Updated set: one changed on the 1st
    // at noon loses its badge on the 8th at noon.
    constexpr auto New = std::chrono::days(7);
    std::vector<one<ArticleAnnouncementMaster>> own;
    std::ranges::copy_if(articles, std::back_inserter(own), [&](auto& article) { return article->TabCategory == tab; });
    // The highest Order comes first; equal ones keep the sequence in which they arrived.
    std::ranges::stable_sort(own, std::ranges::greater(), [](auto& article) { return article->Order; });
    std::vector<NewsCell> cells;
    for (auto& article : own) {
      auto& category = CategoryOf(article->Category);
      // Checked for being empty below, so that an article without a banner doesn't get a bare
      // folder path.
      std::string banner(article->BannerStaticPath);
      cells.push_back({.NewBadge = article->Updated && article->LastModifiedAt + New > time.Now(),
                       .CategoryText = category.Text,
                       .CategoryColor = category.Color,
                       .StartDateText = ToGameDay(article->StartDate),
                       .UpdateDateText = ToGameDay(article->LastModifiedAt),
                       .TitleText = std::string(article->Title),
                       .Banner = banner.empty() ? "" : "static:ImageFiles/Banners/" + banner,
                       .Elements = ElementsOf(article->Elements, HeadingSize)});
    }
    return cells;
  }
  void Mark() {
    Tabs.Update([](auto& tabs) {
      for (auto& tab : tabs) tab.Badge = std::ranges::any_of(tab.Cells, &NewsCell::NewBadge) ? "•" : "";
    });
  }
};

}  // namespace

void RegisterNews(Scope& root) {
  AddWindow<NewsController, NewsArgs>(root, "game_ui/news/News.qml");
  RegisterNewsPop(root);
}
