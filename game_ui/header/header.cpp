#include "game_ui/header/header.h"

#include "engine/templates.h"
#include "game_ui/header/header_controller.h"

namespace {

struct HeaderComponent : WindowComponent<HeaderController>, IHeaderComponent {
  using Exposes = Interfaces<IHeaderComponent>;

  Task<bool> ProcessOnCreate(std::shared_ptr<ViewArgs>) override {
    created.Complete();
    co_return true;
  }
  Task<> Apply(HeaderArgs args) override {
    co_await created;
    co_await GetController().Refresh(std::move(args));
  }
  void ApplyTmpolaryMoney(std::int64_t count) override { GetController().ShowMoney(count); }
  void EnableBackspaceAction(bool on) override { Owner().Set("listensToBack", on); }

 private:
  OneShot<> created;
};

}  // namespace

void RegisterHeader(Scope& root) {
  root.Scoped<HeaderController>();
  Templates::Part<HeaderComponent>("Header");
}
