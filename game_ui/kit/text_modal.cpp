#include "game_ui/kit/text_modal.h"

#include "engine/templates.h"
#include "game_ui/kit/kit_parts.h"
#include "game_ui/kit/modal_controller.h"

namespace {

struct TextModalWindowController : ModalController<TextModalResult> {
  Property<std::string> Body;
  FIELDS_OF(ModalController, Body)

  Task<bool> Show(std::shared_ptr<TextModalWindowArgs> args) {
    if (args) {
      Frame = args->FrameArgs;
      Body = args->LocalizationTableBodyKey;
    }
    co_return true;
  }
  void Press(ModalFrameButtonTypes button) override { Close(static_cast<TextModalResult>(button)); }
};

struct TextWithCheckBoxModalWindowController : ModalController<bool> {
  Property<std::string> Message;
  Property<bool> IsChecked;
  void SwitchCheck() { IsChecked = !IsChecked.Value(); }
  FIELDS_OF(ModalController, Message, IsChecked)
  ACTIONS_OF(ModalController, SwitchCheck)

  Task<bool> Show(std::shared_ptr<CheckBoxModalWindowArgs> args) {
    auto shown = args ? *args : CheckBoxModalWindowArgs();
    Frame = shown.FrameArgs;
    Message = shown.Message;
    IsChecked = false;
    co_return true;
  }
  void Press(ModalFrameButtonTypes button) override {
    if (button == ModalFrameButtonTypes::Cancel) Close(IsChecked.Value());
  }
};

struct MultipleChoisesModalWindowController : ModalController<int> {
  Property<std::vector<MultipleChoicesArgs::Choice>> Choices;
  void Choose(int key) { Close(key); }
  FIELDS_OF(ModalController, Choices)
  ACTIONS_OF(ModalController, Choose)

  Task<bool> Show(std::shared_ptr<MultipleChoicesArgs> args) {
    if (args) {
      Frame = ClosingFrame(args->Title);
      Choices = args->ButtonArgs;
    }
    co_return true;
  }
  void Press(ModalFrameButtonTypes) override { Close(-1); }
};

using TextModalWindow = WindowComponent<TextModalWindowController, TextModalWindowArgs>;

ModalFrameArgs::CustomButton Labelled(std::string text) { return {std::move(text)}; }

}  // namespace

void RegisterTextModals(Scope& root) {
  root.Scoped<TextModalWindowController>();
  root.Scoped<TextWithCheckBoxModalWindowController>();
  root.Scoped<MultipleChoisesModalWindowController>();
  Templates::View<TextModalWindow>("GameUi/TextModalWindow", "game_ui/kit/TextModalWindow.qml");
  Templates::View<TextModalWindow>("GameUi/TextModalWideWindow", "game_ui/kit/TextModalWideWindow.qml");
  Templates::View<TextModalWindow>("GameUi/UnlockFeatureWindow", "game_ui/kit/UnlockFeatureWindow.qml");
  Templates::View<WindowComponent<TextWithCheckBoxModalWindowController, CheckBoxModalWindowArgs>>(
      "GameUi/TextWithCheckBoxModalWindow", "game_ui/kit/TextWithCheckBoxModalWindow.qml");
  Templates::View<WindowComponent<MultipleChoisesModalWindowController, MultipleChoicesArgs>>(
      "GameUi/MultipleChoisesModalWindow", "game_ui/kit/MultipleChoisesModalWindow.qml");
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

Task<bool> Ask(IGameNavigator& navigator, std::string body, Question question) {
  ModalFrameArgs frame{.LocalizationTableTitleKey = question.Title,
                       .OkButton = Labelled(question.Ok),
                       .CancelButton = Labelled(question.Cancel)};
  auto answer = co_await OpenCustomTextModalWindow(
      navigator, std::make_shared<TextModalWindowArgs>(std::move(body), frame), question.Flags);
  co_return answer == TextModalResult::Ok;
}

Task<> Tell(IGameNavigator& navigator, std::string body, std::string title, std::string close) {
  auto args = std::make_shared<TextModalWindowArgs>(std::move(body), ClosingFrame(std::move(title), std::move(close)));
  co_await OpenCustomTextModalWindow(navigator, args, IGameNavigator::DoNotCloseExisting);
}

Task<bool> OpenTextWithCheckBoxModalWindow(IGameNavigator& navigator, std::shared_ptr<CheckBoxModalWindowArgs> args,
                                           IGameNavigator::Flags flags) {
  return navigator.OpenWindow<bool>("GameUi/TextWithCheckBoxModalWindow", std::move(args), flags);
}

Task<int> OpenMultipleChoisesWindow(IGameNavigator& navigator, std::shared_ptr<MultipleChoicesArgs> args) {
  return navigator.OpenWindow<int>("GameUi/MultipleChoisesModalWindow", std::move(args));
}
