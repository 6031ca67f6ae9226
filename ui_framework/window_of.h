#pragma once

#include <memory>
#include <utility>

#include "ui_framework/navigator.h"

/// Plain arguments on their way to a window. They are shared: what the window writes back stays in them.
template <class T>
struct Carried : ViewArgs {
  explicit Carried(T value) : Value(std::move(value)) {}
  T Value;
};

/// An ordinary window whose arguments are a plain struct. Its controller has `void Show(Args& args)`, or a task, which
/// runs at every creation and restoration.
template <class TController, class TArgs>
class WindowOf : public ScreenComponent<TController, Carried<TArgs>> {
 protected:
  Task<bool> ProcessOnCreate(std::shared_ptr<Carried<TArgs>> args) override { return Show(std::move(args)); }
  Task<bool> ProcessOnRestore(std::shared_ptr<Carried<TArgs>> args) override { return Show(std::move(args)); }

 private:
  Task<bool> Show(std::shared_ptr<Carried<TArgs>> args) {
    if (!args) co_return false;
    auto& controller = this->GetController();
    if constexpr (std::is_void_v<decltype(controller.Show(args->Value))>) {
      controller.Show(args->Value);
    } else {
      co_await controller.Show(args->Value);
    }
    co_return true;
  }
};

/// `return OpenWindowOf<bool>(navigator, "GameUi/Costume", std::move(args));`
template <class TResult = void, class TArgs>
Task<TResult> OpenWindowOf(IGameNavigator& navigator, std::string key, TArgs args,
                           IGameNavigator::Flags flags = IGameNavigator::None) {
  auto carried = std::make_shared<Carried<TArgs>>(std::move(args));
  if constexpr (std::is_void_v<TResult>) {
    return navigator.OpenWindow(std::move(key), std::move(carried), flags);
  } else {
    return navigator.OpenWindow<TResult>(std::move(key), std::move(carried), flags);
  }
}
