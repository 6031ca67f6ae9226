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

/// Calls an operation with what the template gave, under the lock of the scope in which it was bound.
template <class Owner, class Result, class... Args>
std::function<void(const Value::List&)> Caller(Owner& owner, Result (Owner::*operation)(Args...)) {
  return [&owner, operation, scope = Lock::ActiveScope](const Value::List& given) {
    std::tuple<std::decay_t<Args>...> arguments{};
    std::size_t place = 0;
    std::apply(
        [&](auto&... argument) { ((place < given.size() ? FromValue(given[place], argument) : void(), ++place), ...); },
        arguments);
    std::apply(
        [&](auto&&... argument) {
          click::Run(
              scope, [&owner, operation](auto... a) { return (owner.*operation)(std::move(a)...); },
              std::move(argument)...)
              .Forget();
        },
        std::move(arguments));
  };
}

template <class Derived, class Owner, class Result, class... Args>
std::function<void(const Value::List&)> CallerOn(Derived& owner, Result (Owner::*operation)(Args...)) {
  return Caller<Owner>(owner, operation);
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
        field.EachAction(field, [&](std::string_view action, auto operation) {
          model->Handle(std::string(name).append(".").append(action), binding::CallerOn(field, operation));
        });
      } else {
        binding::PublishAll(*model, name, field, owner);
      }
    });
  }
  model->Complete();
  if constexpr (HasActions<TController>) {
    TController::EachAction(controller, [&](std::string_view name, auto operation) {
      model->Handle(name, binding::CallerOn(controller, operation));
    });
  }
}
