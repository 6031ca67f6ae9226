/*
 * Holds the controllers of the standard dialogs, ties them to their templates and offers the
 * functions that open them. `RegisterTextModals` has to run before a dialog is opened, because the
 * openers find a text window by the name given there. The arguments reach the controller's `Show`,
 * which fills the properties that the template displays; a press or a choice then calls `Close`
 * with the result, and that becomes the answer of the awaited task. `Ask` and `Tell` are shortcuts
 * over the plain text window.
 */
#include "game_ui/kit/text_modal.h"

#include "engine/templates.h"
#include "game_ui/kit/kit_parts.h"
#include "game_ui/kit/modal_controller.h"
#include "ui_framework/views.h"

namespace {

struct TextModalWindowController : ModalController<TextModalResult> {
  Property<std::string> Body;
  FIELDS_OF(ModalController, Body)

  void Show(const TextModalWindowArgs& args) {
    Frame = args.FrameArgs;
    // Despite its name the field carries the sentence itself when `Ask` or `Tell` fills it.
    Body = args.LocalizationTableBodyKey;
  }
  // The button's number becomes the result, so `TextModalResult` must keep the order of
  // `ModalFrameButtonTypes`; `Ask` depends on it to recognise `Ok`.
  void Press(ModalFrameButtonTypes button) { Close(static_cast<TextModalResult>(button)); }
};

struct TextWithCheckBoxModalWindowController : ModalController<bool> {
  Property<std::string> Message;
  Property<bool> IsChecked;
  void SwitchCheck() { IsChecked = !IsChecked.Value(); }
  FIELDS_OF(ModalController, Message, IsChecked)
  ACTIONS_OF(ModalController, SwitchCheck)

  void Show(const CheckBoxModalWindowArgs& args) {
    Frame = args.FrameArgs;
    Message = args.Message;
    // Starts unticked at every `Show`, whatever was ticked before.
    IsChecked = false;
  }
  void Press(ModalFrameButtonTypes button) {
    // Only the cancel button ends this dialog, and it still reports the tick: ticked and then
    // closed gives true. Other buttons do nothing here.
    if (button == ModalFrameButtonTypes::Cancel) Close(IsChecked.Value());
  }
};

struct MultipleChoisesModalWindowController : ModalController<int> {
  Property<std::vector<MultipleChoicesArgs::Choice>> Choices;
  // The key comes from the caller's `Choice` and is returned as it is, not as a position in the
  // list.
  void Choose(int key) { Close(key); }
  FIELDS_OF(ModalController, Choices)
  ACTIONS_OF(ModalController, Choose)

  void Show(const MultipleChoicesArgs& args) {
    Frame = ClosingFrame(args.Title);
    Choices = args.ButtonArgs;
  }
  // Any button of the frame means that nothing was chosen. A `Choice` with the key -1 could not be
  // told apart from this.
  void Press(ModalFrameButtonTypes) { Close(-1); }
};

using TextModalWindow = WindowComponent<TextModalWindowController, TextModalWindowArgs>;

}  // namespace

void RegisterTextModals(Scope& root) {
  // One controller serves three templates. The last argument is the name under which the openers
  // below ask for each, so the two must change together.
  AddView<TextModalWindow>(root, "game_ui/kit/TextModalWindow.qml", {}, "GameUi/TextModalWindow");
  AddView<TextModalWindow>(root, "game_ui/kit/TextModalWideWindow.qml", {}, "GameUi/TextModalWideWindow");
  AddView<TextModalWindow>(root, "game_ui/kit/UnlockFeatureWindow.qml", {}, "GameUi/UnlockFeatureWindow");
  AddWindow<TextWithCheckBoxModalWindowController, CheckBoxModalWindowArgs>(
      root, "game_ui/kit/TextWithCheckBoxModalWindow.qml");
  AddWindow<MultipleChoisesModalWindowController, MultipleChoicesArgs>(root,
                                                                       "game_ui/kit/MultipleChoisesModalWindow.qml");
}

Task<TextModalResult> OpenCustomTextModalWindow(IGameNavigator& navigator, TextModalArgsPtr args,
                                                IGameNavigator::Flags flags) {
  return navigator.OpenWindow<TextModalResult>("GameUi/TextModalWindow", std::move(args), flags);
}
Task<TextModalResult> OpenCustomTextModalWideWindow(IGameNavigator& navigator, TextModalArgsPtr args,
                                                    IGameNavigator::Flags flags) {
  return navigator.OpenWindow<TextModalResult>("GameUi/TextModalWideWindow", std::move(args), flags);
}
Task<TextModalResult> OpenUnlockFeatureWindow(IGameNavigator& navigator, TextModalArgsPtr args,
                                              IGameNavigator::Flags flags) {
  return navigator.OpenWindow<TextModalResult>("GameUi/UnlockFeatureWindow", std::move(args), flags);
}

// Anything but `Ok` counts as a no, so a caller may go ahead on true alone.
Task<bool> Ask(IGameNavigator& navigator, std::string body, Question question) {
  auto frame = QuestionFrame(question.Title, question.Ok, question.Cancel);
  auto answer = co_await OpenCustomTextModalWindow(
      navigator, std::make_shared<TextModalWindowArgs>(std::move(body), std::move(frame)), question.Flags);
  co_return answer == TextModalResult::Ok;
}

// Ends when the window has closed; which button did it is dropped, as there is nothing to decide.
Task<> Tell(IGameNavigator& navigator, std::string body, std::string title, std::string close) {
  auto args = std::make_shared<TextModalWindowArgs>(std::move(body), ClosingFrame(std::move(title), std::move(close)));
  co_await OpenCustomTextModalWindow(navigator, args, IGameNavigator::DoNotCloseExisting);
}

Task<bool> OpenTextWithCheckBoxModalWindow(IGameNavigator& navigator, std::shared_ptr<CheckBoxModalWindowArgs> args,
                                           IGameNavigator::Flags flags) {
  return Open(navigator, std::move(args), flags);
}

Task<int> OpenMultipleChoisesWindow(IGameNavigator& navigator, std::shared_ptr<MultipleChoicesArgs> args) {
  return Open(navigator, std::move(args));
}
