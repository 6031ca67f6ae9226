#pragma once

#include <string>
#include <vector>

#include "app/emergency_modal.h"
#include "ui_framework/navigator.h"

// The standard dialogs, through which features ask the player a question or tell them something in a sentence.

struct TextModalWindowArgs {
  std::string LocalizationTableBodyKey{};  // with tags, if need be
  ModalFrameArgs FrameArgs{};
};

/// The button that ended a text dialog.
enum class TextModalResult { Cancel, Ok, CustomFirst, CustomSecond };

using TextModalArgsPtr = std::shared_ptr<TextModalWindowArgs>;
Task<TextModalResult> OpenCustomTextModalWindow(IGameNavigator& navigator, TextModalArgsPtr args,
                                                IGameNavigator::Flags flags = IGameNavigator::None);
Task<TextModalResult> OpenCustomTextModalWideWindow(IGameNavigator& navigator, TextModalArgsPtr args,
                                                    IGameNavigator::Flags flags = IGameNavigator::None);
Task<TextModalResult> OpenUnlockFeatureWindow(IGameNavigator& navigator, TextModalArgsPtr args,
                                              IGameNavigator::Flags flags = IGameNavigator::None);

/// The shortest way to ask: `if (!co_await Ask(navigator, "交換しますか？", {.Ok = "交換する"})) co_return;`
struct Question {
  std::string Title = "確認";
  std::string Ok = "OK";
  std::string Cancel = "キャンセル";
  IGameNavigator::Flags Flags = IGameNavigator::DoNotCloseExisting;
};
Task<bool> Ask(IGameNavigator& navigator, std::string body, Question question = {});
/// A sentence with one button.
Task<> Tell(IGameNavigator& navigator, std::string body, std::string title = "確認", std::string close = "閉じる");

struct CheckBoxModalWindowArgs {
  static constexpr auto Window = "GameUi/TextWithCheckBoxModalWindow";
  using Result = bool;
  std::string Message;
  ModalFrameArgs FrameArgs;
  FIELDS(Message)
};
/// Whether the box was ticked when the window closed.
Task<bool> OpenTextWithCheckBoxModalWindow(IGameNavigator& navigator, std::shared_ptr<CheckBoxModalWindowArgs> args,
                                           IGameNavigator::Flags flags = IGameNavigator::None);

struct MultipleChoicesArgs {
  static constexpr auto Window = "GameUi/MultipleChoisesModalWindow";
  using Result = int;
  struct Choice {
    int Key{};
    std::string Text;
    FIELDS(Key, Text)
  };
  std::string Title;
  std::vector<Choice> ButtonArgs;
};
/// The key of the chosen card, or -1.
Task<int> OpenMultipleChoisesWindow(IGameNavigator& navigator, std::shared_ptr<MultipleChoicesArgs> args);
