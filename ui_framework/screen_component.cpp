#include "ui_framework/screen_component.h"

#include "base/log.h"
#include "engine/templates.h"
#include "ui_framework/transitions.h"

Scope* UcsComponent::RootScope{};

Scope& UcsComponent::OwnScope() {
  if (!scope) {
    if (!RootScope) throw Error(Error::Kinds::Missing, "RootLifetimeScope was not properly initialized");
    scope = RootScope->MakeChild();
  }
  return *scope;
}

void UcsComponent::InjectAll(const Element& element) {
  for (auto* component : element.GetAllBelow<Component>()) component->Inject(OwnScope());
}

Task<bool> UcsComponent::Create(ArgsPtr) {
  if (!scope) InjectAll(Owner());
  co_return true;
}

ControllerBase& UcsComponent::WaitedOn() {
  throw Error(Error::Kinds::NotImplemented, Owner().Name() + " has no controller to wait on");
}

Element UcsComponent::Instantiate(std::string_view file, const Element& parent) {
  auto made = Templates::MakeFile(file, parent, true);
  if (scope) InjectAll(made);
  return made;
}

void UcsComponent::OnStart() {
  if (!AllowCreateOnStart) return;
  auto createItself = [](UcsComponent& view) -> Task<> {
    auto owner = view.Owner();
    if (co_await view.Create()) {
      co_await Transitions::TransitionInAndComplete(owner);
    } else {
      Log::Warning("Component: " + owner.Name() + ": creation failed");
    }
  };
  creating.Start(createItself(*this));
}

void UcsComponent::OnDestroyed() {
  creating.StopAll();
  bindings.Dispose();
  scope.reset();
}
