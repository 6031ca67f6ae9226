#pragma once

#include "game_ui/page/page.h"

/// What stands around the pages to which the circle leads.
inline PageFrame CirclePage() {
  using enum HeaderFlags;
  return {
      .Background = BuiltIn(BuiltInBackgroundTypes::Circle),
      .Header = HeaderArgs{
          .EnableFlags = Title | Money | Gem | Menu, .TitleText = "サークル", .GameGuideType = GameGuideTypes::Circle}};
}

// The other pages and windows of this folder.
void RegisterCircleWindows(Scope& root);
void RegisterCircleSupport(Scope& root);
void RegisterCircleMembers(Scope& root);
void RegisterCircleManagement(Scope& root);
