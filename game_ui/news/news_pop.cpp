/*
 * Shows picture news as pages that the player turns one by one. Show sorts the news, makes a page
 * of each with PageOf and opens the first; SwitchView moves through them, and Turn keeps
 * CurrentIndex and Model in step. CanClose guards CloseWindow until the last page has been
 * reached.
 */
#include <algorithm>

#include "api/records/news.h"
#include "game_ui/news/news.h"
#include "game_ui/news/news_parts.h"
#include "game_ui/services/jump_helper.h"
#include "ui_framework/views.h"

namespace {

struct NewsPopViewModel {
  std::string Image, DescriptionText;
  bool HasMove = false;
  opt<JumpTypes> JumpType;
  opt<i64> JumpTargetId;
  FIELDS(Image, DescriptionText, HasMove)
};

// An Unknown jump type and a target id of 0 or less become empty values, and HasMove follows from
// the type alone.
NewsPopViewModel PageOf(const ImageAnnouncementMaster& news) {
  NewsPopViewModel page{.Image = "static:ImageFiles/Panels/" + std::string(news.ImageStaticPath),
                        .DescriptionText = std::string(news.Description)};
  if (news.JumpType != JumpTypes::Unknown) page.JumpType = news.JumpType;
  if (news.JumpTargetId > 0) page.JumpTargetId = news.JumpTargetId;
  page.HasMove = bool(page.JumpType);
  return page;
}

/// Pictures to turn over. The player can close them when they have seen the last.
class NewsPopWindowController : public Controller<> {
  IJumpHelper& jumps = Given();

 public:
  void Show(const NewsPopArgs& args) {
    auto news = args.ImageAnnouncementMasters;
    std::ranges::stable_sort(news, std::ranges::greater(), [](auto& one) { return one->Order; });
    std::vector<NewsPopViewModel> pages;
    for (auto& one : news) pages.push_back(PageOf(*one));
    Models = std::move(pages);
    // With one page or none there is nothing to turn, so closing is allowed from the start.
    CanClose = Models->size() < 2;
    Turn(0);
  }
  void SwitchView(int by) {
    auto next = CurrentIndex.Value() + by, last = static_cast<int>(Models->size()) - 1;
    if (next < 0 || next > last) return;
    Turn(next);
    // Not taken back when the player turns to an earlier page.
    if (next == last) CanClose = true;
  }
  Task<> MoveTo() { co_await jumps.MoveTo(Model->JumpType, Model->JumpTargetId); }
  void CloseWindow() {
    if (CanClose.Value()) Close();
  }

  Property<std::vector<NewsPopViewModel>> Models;
  Property<NewsPopViewModel> Model;  // the page that is shown
  Property<int> CurrentIndex;
  Property<bool> CanClose;
  FIELDS(Models, Model, CurrentIndex, CanClose)
  ACTIONS(SwitchView, MoveTo, CloseWindow)

 private:
  // The page must lie within Models unless that is empty; SwitchView checks the range before it
  // calls.
  void Turn(int page) {
    CurrentIndex = page;
    Model = Models->empty() ? NewsPopViewModel() : Models->at(std::size_t(page));
  }
};

}  // namespace

void RegisterNewsPop(Scope& root) {
  AddWindow<NewsPopWindowController, NewsPopArgs>(root, "game_ui/news/NewsPopWindow.qml");
}
