#include "ui_framework/bind.h"

#include <string>

#include "base/turns.h"
#include "engine/view_model.h"
#include "ui_framework/lock.h"

namespace {

void Publish(ViewModel& model, std::string_view name, const Published& field, const void* place,
             CompositeDisposable& owner) {
  auto source = field.SourceOf(place);
  auto publish = [&model, name, type = field.Type, value = source.Value] { model.Publish(name, (*type)(value)); };
  publish();
  if (source.Changed) owner += source.Changed->Add([publish](auto) { publish(); });
  if (!source.RowChanged) return;
  owner += source.RowChanged->Add([&model, name, type = field.Type, value = source.Value](const void* changed) {
    auto row = *static_cast<const std::size_t*>(changed);
    model.PublishRow(name, row, type->ItemAt(value, row));
  });
}

/// What the template gave is taken over at once: the call itself may wait.
Task<> Run(const Operation& operation, void* owner, [[maybe_unused]] std::shared_ptr<const void> kept,
           Value::List given) {
  co_await operation.Run(owner, given);
}

}  // namespace

void PublishFields(ViewModel& model, const Offer& offer, const void* object, CompositeDisposable& owner) {
  EachListed(offer.Fields, [&](auto& field) {
    Publish(model, field.Name, *field.Of, static_cast<const std::byte*>(object) + field.Offset, owner);
  });
}

void BindController(const Element& view, const Offer& offer, void* controller, const Kept* kept,
                    CompositeDisposable& owner) {
  auto* model = view.Get<ViewModel>();
  if (!model) return;
  auto hold = [kept] { return kept ? kept->Hold() : nullptr; };
  auto writes = std::make_shared<Turns>();
  auto handle = [&](const std::string& prefix, auto& of, void* part) {
    EachListed(of.Actions, [&](auto& action) {
      model->Handle(prefix + std::string(action.Name), [view, hold, writes, part, operation = action.Of](auto& given) {
        click::Run(Lock::ForPressOn(view), [=, kept = hold()](this auto) -> Task<> {
          co_await writes->Over();
          co_await operation->Run(part, given);
        }).Forget();
      });
    });
    EachListed(of.Changes, [&](auto& change) {
      model->Handle(prefix + std::string(change.Name), [hold, part, operation = change.Of](auto& given) {
        Run(*operation, part, hold(), given).Forget();
      });
    });
    EachListed(of.Writes, [&](auto& write) {
      model->Handle(prefix + std::string(write.Name), [hold, writes, part, operation = write.Of](auto& given) {
        writes->Run([=, kept = hold()] { return Run(*operation, part, kept, given); }).Forget();
      });
    });
  };
  PublishFields(*model, offer, controller, owner);
  model->Complete();
  EachListed(offer.Fields, [&](auto& field) {
    handle(std::string(field.Name) + ".", *field.Of, static_cast<std::byte*>(controller) + field.Offset);
  });
  handle("", offer, controller);
}
