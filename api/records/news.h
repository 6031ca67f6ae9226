/*
 * Declares announcements and guide pages as records without kind or number. Articles and guides
 * both hold a list of `ArticleBodyElement`, so a change to that record affects both. Guides name
 * their group by a plain number, and `GameGuideData` carries groups and guides as two separate
 * lists.
 */
#ifndef READ_AGAIN
#pragma once
#endif

#include "api/records/begin.h"

// clang-format off

// News and the game guide, written in the same elements.

struct ArticleBodyElement; struct GameGuideGroupMaster; struct GameGuideMaster;

// `ArticleBodyElement` is only declared at this point, so `list<one<...>>` has to cope with an
// incomplete type.
RECORD(ArticleAnnouncementMaster)
  F(i64, Id) F(AnnouncementCategories, Category) F(AnnouncementTabCategories, TabCategory) F(bool, Updated)
  F(text, BannerStaticPath) F(text, Title) F(list<one<ArticleBodyElement>>, Elements) F(Instant, StartDate)
  F(Instant, LastModifiedAt) F(i32, Order) END
RECORD(ArticleBodyElement)
  F(i32, Order) F(ArticleElementTypes, Type) F(text, Text) F(text, Url) F(text, ImageStaticPath) F(JumpTypes, JumpType)
  F(i64, JumpTargetId) END
RECORD(ImageAnnouncementMaster)
  F(bool, Updated) F(text, ImageStaticPath) F(ImageAnnouncementTypes, Type) F(JumpTypes, JumpType) F(i64, JumpTargetId)
  F(text, Description) F(i32, Order) F(text, BgmPath) END
RECORD(GameGuideData) F(list<one<GameGuideGroupMaster>>, Groups) F(list<one<GameGuideMaster>>, Guides) END
RECORD(GameGuideGroupMaster) F(i64, Id) F(i32, Order) F(text, Title) END
RECORD(GameGuideMaster)
  F(i64, Id) F(i64, GameGuideGroupMasterId) F(i32, Order) F(text, Title) F(list<one<ArticleBodyElement>>, Body)
  F(opt<GameGuideTypes>, Type) END

#include "api/records/end.h"
