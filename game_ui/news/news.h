#pragma once

#include "api/records/record.h"
#include "game_ui/services/jump.h"
#include "ui_framework/open.h"

struct ArticleAnnouncementMaster;
struct ImageAnnouncementMaster;

/// What there is to read. Without articles it fetches them.
struct NewsArgs {
  static constexpr auto Window = "GameUi/News";
  using Result = JumpViewModel;  // where the player goes on to
  list<one<ArticleAnnouncementMaster>> ArticleAnnouncementMasters{};
};

/// News of a picture each, which show themselves.
struct NewsPopArgs {
  static constexpr auto Window = "GameUi/NewsPopWindow";
  list<one<ImageAnnouncementMaster>> ImageAnnouncementMasters{};
};
