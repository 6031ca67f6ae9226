#pragma once

#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

#include "base/convert.h"
#include "base/kept.h"
#include "base/signal.h"
#include "engine/element.h"
#include "ui_framework/published_list.h"

class ViewModel;

/// An operation of a controller, called with what the template gave.
struct Operation {
  Task<> (*Run)(void* owner, const Value::List& given);

  template <class Owner, auto function>
  static const Operation Of;
};

/// A field of a controller, as the template sees it.
struct Published {
  /// Where its value stands, and who is told when all of it changes, or one row.
  struct Source {
    const void* Value{};
    const Observers* Changed{};
    const Observers* RowChanged{};
  };
  Source (*SourceOf)(const void* field){};
  const Writer* Type{};
  /// A part of a controller has operations of its own. For a part called Bar, the template sees its `View` as `vm.Bar`
  /// and calls `act("Bar.Press")`.
  std::span<const Listed<Operation>> Actions{}, Changes{}, Writes{};

  template <class T>
  static const Published Of;
};

/// All that a controller offers to a template.
struct Offer {
  std::span<const Listed<Published>> Fields{};
  std::span<const Listed<Operation>> Actions{}, Changes{}, Writes{};

  template <class T>
  static const Offer Of;
};

/// Publishes the fields of an object, and everything that they become.
void PublishFields(ViewModel& model, const Offer& offer, const void* object, CompositeDisposable& owner);

/// Shows a controller to the template of its view: its listed properties and operations.
void BindController(const Element& view, const Offer& offer, void* controller, const Kept* kept,
                    CompositeDisposable& owner);
template <class TController>
void BindController(const Element& view, TController& controller, CompositeDisposable& owner) {
  const Kept* kept = nullptr;
  if constexpr (std::derived_from<TController, Kept>) kept = &controller;
  BindController(view, Offer::Of<TController>, &controller, kept, owner);
}

namespace binding {

template <class T>
T Given(const Value::List& given, std::size_t place) {
  T argument{};
  if (place < given.size()) FromValue(given[place], argument);
  return argument;
}
template <class T>
Task<> Ended(Task<T> task) {
  (void)co_await std::move(task);
}

template <class Owner, auto function, class Type = decltype(function)>
struct Caller;
template <class Owner, auto function, class Base, class Result, class... Args>
struct Caller<Owner, function, Result (Base::*)(Args...)> {
  static Task<> Run(void* owner, const Value::List& given) {
    return Call(*static_cast<Owner*>(owner), given, std::index_sequence_for<Args...>{});
  }
  template <std::size_t... place>
  static Task<> Call(Owner& owner, [[maybe_unused]] const Value::List& given, std::index_sequence<place...>) {
    if constexpr (std::is_void_v<Result>) {
      (owner.*function)(Given<std::decay_t<Args>>(given, place)...);
      return {};
    } else if constexpr (std::is_same_v<Result, Task<>>) {
      return (owner.*function)(Given<std::decay_t<Args>>(given, place)...);
    } else {
      return Ended((owner.*function)(Given<std::decay_t<Args>>(given, place)...));
    }
  }
};

template <class T>
concept IsPart = HasActions<T> && requires(const T& part) { part.View.Value(); };

template <class T>
struct Field {
  static constexpr Published How{.SourceOf = [](const void* field) { return Published::Source{field}; },
                                 .Type = &Writer::Of<T>};
};
template <class T>
struct Field<Property<T>> {
  static constexpr Published How{.SourceOf =
                                     [](const void* field) {
                                       auto& property = *static_cast<const Property<T>*>(field);
                                       return Published::Source{&property.Value(), &property.Changed().All()};
                                     },
                                 .Type = &Writer::Of<T>};
};
template <class Row>
struct Field<PublishedList<Row>> {
  static constexpr Published How{.SourceOf =
                                     [](const void* field) {
                                       auto& list = *static_cast<const PublishedList<Row>*>(field);
                                       return Published::Source{&list.Value(), &list.Replaced().All(),
                                                                &list.RowChanged().All()};
                                     },
                                 .Type = &Writer::Of<std::vector<Row>>};
};

template <class T>
constexpr auto ActionsOf() {
  if constexpr (HasActions<T>) return T::template ActionTable<T, Operation>();
  else return std::span<const Listed<Operation>>();
}
template <class T>
constexpr auto ChangesOf() {
  if constexpr (HasChanges<T>) return T::template ChangeTable<T, Operation>();
  else return std::span<const Listed<Operation>>();
}
template <class T>
constexpr auto WritesOf() {
  if constexpr (HasWrites<T>) return T::template WriteTable<T, Operation>();
  else return std::span<const Listed<Operation>>();
}

template <IsPart T>
struct Field<T> {
  static constexpr Published How{.SourceOf =
                                     [](const void* part) {
                                       auto& view = static_cast<const T*>(part)->View;
                                       return Field<std::remove_cvref_t<decltype(view)>>::How.SourceOf(&view);
                                     },
                                 .Type = Field<std::remove_cv_t<decltype(T::View)>>::How.Type,
                                 .Actions = ActionsOf<T>(),
                                 .Changes = ChangesOf<T>(),
                                 .Writes = WritesOf<T>()};
};

template <class T>
constexpr Offer OfferOf() {
  Offer offer{.Actions = ActionsOf<T>(), .Changes = ChangesOf<T>(), .Writes = WritesOf<T>()};
  if constexpr (HasFields<T>) offer.Fields = T::template FieldTable<T, Published>();
  return offer;
}

}  // namespace binding

template <class Owner, auto function>
constexpr Operation Operation::Of{&binding::Caller<Owner, function>::Run};
template <class T>
constexpr Published Published::Of = binding::Field<T>::How;
template <class T>
constexpr Offer Offer::Of = binding::OfferOf<T>();
