/*
 * Shows a list of players in a closable window and opens the profile of the one touched.
 */
#include "game_ui/quest_preparation/clear_player.h"

#include "game_ui/kit/modal_controller.h"
#include "game_ui/party/party_windows.h"
#include "ui_framework/views.h"

namespace {

class ClearPlayerController : public ModalController<> {
  PartyWindows& windows = Given();

 public:
  void Show(const ClearPlayerArgs& args) {
    Frame = ClosingFrame("");
    Players = args.Players;
  }
  // The view sends an index because UserCode isn't among the fields of ClearPlayer. An index past
  // the end does nothing.
  Task<> OpenProfile(std::size_t place) {
    if (place < Players->size()) co_await windows.OpenProfile(Players->at(place).UserCode);
  }
  Property<std::vector<ClearPlayer>> Players;
  FIELDS_OF(ModalController, Players)
  ACTIONS_OF(ModalController, OpenProfile)
};

}  // namespace

void RegisterClearPlayer(Scope& root) {
  AddWindow<ClearPlayerController, ClearPlayerArgs>(root, "game_ui/quest_preparation/ClearPlayerWindow.qml");
}
