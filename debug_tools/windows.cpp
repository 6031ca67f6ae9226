/*
 * Controllers for three debug windows: one shows a text to copy, one asks for a text, and one
 * lists the manuals of the debug commands. Show fills the properties that the view displays, and
 * Close ends the window, in the last two with a result for whoever opened it. RegisterDebugWindows
 * ties each controller and its argument type to its QML file.
 */
#include "debug_tools/debug_menu.h"
#include "debug_tools/searched_list.h"
#include "game_ui/kit/modal_controller.h"

namespace {

class DebugTextWindowController : public Controller<> {
  IPlatform& platform = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const DebugTextArgs& args) { Text = args.Text; }
  void Copy() {
    platform.CopyToClipboard(Text.Value());
    toast.ThrowMessage("クリップボードにテキストをコピーしました");
  }
  void Close() { ControllerBase::Close(); }

  Property<std::string> Text;
  FIELDS(Text)
  ACTIONS(Copy, Close)
};

class DebugInputFieldWindowController : public Controller<std::optional<std::string>> {
 public:
  DebugInputFieldWindowController() {
    // Picking an offer finishes the window at once with the row's text, so what was typed until
    // then is dropped.
    Offers.Picked = [this](this auto, const SearchedList::Row& row) -> Task<> {
      Close(row.Text);
      co_return;
    };
  }
  void Show(const DebugInputFieldArgs& args) {
    std::vector<SearchedList::Row> offers;
    for (auto& offer : args.Offers) offers.push_back({offer, 0, ""});
    // This has to be read before the move below, after which the contents of the list are
    // unspecified.
    HasOffers = !offers.empty();
    Offers.Set(std::move(offers));
    Offers.Search("");
    Caption = args.Caption;
    PlaceHolder = args.PlaceHolder;
    Lines = args.Lines;
    Typed = args.DefaultValue;
  }
  void Write(std::string text) {
    // Typed takes a copy, because the search then takes the text over.
    Typed = text;
    Offers.Search(std::move(text));
  }
  void Finish() { Close(Typed.Value()); }
  // No value sets a cancel apart from an empty text, which Finish can return.
  void Cancel() { Close(std::nullopt); }

  Property<std::string> Caption, PlaceHolder, Typed;
  Property<int> Lines;
  SearchedList Offers;
  Property<bool> HasOffers;
  FIELDS(Caption, PlaceHolder, Typed, Lines, Offers, HasOffers)
  ACTIONS(Finish, Cancel)
  CHANGES(Write)
};

struct ManualEntry {
  std::string Head, Body;
  FIELDS(Head, Body)
};
class DebugManualWindowController : public ModalController<bool> {
 public:
  void Show(const DebugManualArgs& args) {
    Frame = ClosingFrame("デバッグ機能の説明");
    DisableAutoOpen = args.DisableAutoOpen;
    std::vector<ManualEntry> entries;
    for (auto& command : DebugCommands()) {
      // Commands without a manual get no entry.
      if (!command.Manual.empty()) entries.push_back({command.Label, command.Manual});
    }
    Entries = std::move(entries);
  }
  // Whichever button was pressed, the result is the state of the tick.
  void Press(ModalFrameButtonTypes) { Close(*DisableAutoOpen); }
  void Tick() { DisableAutoOpen = !*DisableAutoOpen; }

  Property<std::vector<ManualEntry>> Entries;
  Property<bool> DisableAutoOpen;
  FIELDS_OF(ModalController, Entries, DisableAutoOpen)
  ACTIONS_OF(ModalController, Tick)
};

}  // namespace

void RegisterDebugWindows(Scope& root) {
  AddWindow<DebugTextWindowController, DebugTextArgs>(root, "debug_tools/DebugTextWindow.qml");
  AddWindow<DebugInputFieldWindowController, DebugInputFieldArgs>(root, "debug_tools/DebugInputFieldWindow.qml");
  AddWindow<DebugManualWindowController, DebugManualArgs>(root, "debug_tools/DebugManualWindow.qml");
}
