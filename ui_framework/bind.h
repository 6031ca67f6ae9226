#pragma once

#include <tuple>

#include "base/convert.h"
#include "base/signal.h"
#include "engine/view_model.h"
#include "ui_framework/lock.h"
#include "ui_framework/published_list.h"

namespace binding {

/// Publishes a field of a controller, and everything that it becomes.
template <class T>
void PublishAll(ViewModel& model, std::string_view name, const Property<T>& field, CompositeDisposable& owner) {
  field.Subscribe(owner, [&model, name](const T& value) { model.Publish(name, ToValue(value)); });
}
template <class Row>
void PublishAll(ViewModel& model, std::string_view name, const PublishedList<Row>& field, CompositeDisposable& owner) {
  auto publish = [&model, name, &field] { model.Publish(name, ToValue(field.Value())); };
  publish();
  field.Replaced().Subscribe(owner, publish);
  field.RowChanged().Subscribe(owner, [&model, name, &field](std::size_t place) {
    model.PublishRow(name, place, ToValue(field.Value()[place]));
  });
}
template <class T>
void PublishAll(ViewModel& model, std::string_view name, const T& field, CompositeDisposable&) {
  model.Publish(name, ToValue(field));
}

/// A part of a controller with operations of its own. For a part called Bar, the template sees its `View` as `vm.Bar`
/// and calls `act("Bar.Press")`.
template <class T>
concept IsPart = HasActions<T> && requires(const T& part) { part.View.Value(); };

/// Calls an operation with what the template gave.
template <class Run, class Owner, class Result, class... Args>
std::function<void(const Value::List&)> Caller(Run run, Owner& owner, Result (Owner::*operation)(Args...)) {
  return [run, &owner, operation](const Value::List& given) {
    std::tuple<std::decay_t<Args>...> arguments{};
    std::size_t place = 0;
    std::apply(
        [&](auto&... argument) { ((place < given.size() ? FromValue(given[place], argument) : void(), ++place), ...); },
        arguments);
    std::apply(
        [&](auto&&... argument) {
          run([&owner, operation](auto... a) { return (owner.*operation)(std::move(a)...); }, std::move(argument)...);
        },
        std::move(arguments));
  };
}

/// An operation of a controller, or of a base of it.
template <class Run, class Derived, class Owner, class Result, class... Args>
std::function<void(const Value::List&)> CallerOn(Run run, Derived& owner, Result (Owner::*operation)(Args...)) {
  return Caller<Run, Owner>(run, owner, operation);
}

/// Hands the operations of `owner`, a controller or a part of it, to the template: actions one at a time, changes as
/// they come.
template <class T, class TController>
void HandleAll(ViewModel& model, const Element& view, const std::string& prefix, T& owner, TController& controller) {
  if constexpr (HasActions<T>) {
    auto locked = [view, &controller](auto operation, auto... arguments) {
      auto kept = [operation, whole = KeptBy(controller)](auto... a) { return operation(std::move(a)...); };
      click::Run(Lock::ScopeOf(view), kept, std::move(arguments)...).Forget();
    };
    T::EachAction(owner, [&](std::string_view name, auto operation) {
      model.Handle(prefix + std::string(name), CallerOn(locked, owner, operation));
    });
  }
  if constexpr (HasChanges<T>) {
    auto plain = [](auto operation, auto... arguments) {
      if constexpr (std::is_void_v<decltype(operation(arguments...))>) operation(std::move(arguments)...);
      else operation(std::move(arguments)...).Forget();
    };
    T::EachChange(owner, [&](std::string_view name, auto operation) {
      model.Handle(prefix + std::string(name), CallerOn(plain, owner, operation));
    });
  }
}

}  // namespace binding

/// Shows a controller to the template of its view: its listed properties and operations.
template <class TController>
void BindController(const Element& view, TController& controller, CompositeDisposable& owner) {
  auto* model = view.Get<ViewModel>();
  if (!model) return;
  if constexpr (HasFields<TController>) {
    TController::EachField(controller, [&](std::string_view name, auto& field) {
      if constexpr (binding::IsPart<std::remove_reference_t<decltype(field)>>) {
        binding::PublishAll(*model, name, field.View, owner);
        binding::HandleAll(*model, view, std::string(name) + ".", field, controller);
      } else {
        binding::PublishAll(*model, name, field, owner);
      }
    });
  }
  model->Complete();
  binding::HandleAll(*model, view, "", controller, controller);
}
