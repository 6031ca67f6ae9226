#pragma once

#include "engine/device.h"
#include "game_ui/kit/notices.h"

/// Shows a page in the player's browser, or tells that it cannot be shown.
inline void OpenWebPage(IToastComponent& toast, std::string_view address) {
  if (!Device::OpenPage(address)) toast.ThrowWarning("ページを開けませんでした");
}
