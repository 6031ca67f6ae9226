/*
 * Shows errors in a text dialog on the system layer and leads back to the title with the token to
 * be cleared.
 */
#include "game_ui/title/error_screens.h"

#include "game_ui/kit/text_modal.h"
#include "game_ui/title/title.h"

Task<> ErrorScreens::ShowError(std::string body, std::string button, bool returnsToTitle) {
  ModalFrameArgs frame{.LocalizationTableTitleKey = "確認"};
  (returnsToTitle ? frame.OkButton : frame.CancelButton) = ModalFrameArgs::CustomButton{std::move(button)};
  auto flags = IGameNavigator::ForceSystemLayer;  // a window beneath is hidden, and comes back
  if (returnsToTitle) flags |= IGameNavigator::DoNotCloseExisting;
  co_await OpenCustomTextModalWindow(navigator, std::make_shared<TextModalWindowArgs>(std::move(body), frame), flags);
}

Task<> ErrorScreens::MoveToTitle() {
  auto args = std::make_shared<StartArgs>();
  args->IsClearToken = true;
  return MoveToStartScene(navigator, std::move(args));
}
