#include "game_ui/gve/gve.h"

#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/page/page.h"

namespace {

class GveController : public PageController {
 public:
  void Show() {
    using enum HeaderFlags;
    toast.ThrowWarning(AlphaVersion::Master("GVE"));
    Stand({.Music = music.GetBgmArgs(BgmTypes::CalmLightMood),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu, .TitleText = "GVE"}});
  }
};

}  // namespace

void RegisterGve(Scope& root) { AddPage<GveController, GveArgs>(root, "game_ui/gve/Gve.qml"); }
