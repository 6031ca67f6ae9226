#include "game_ui/guide/guide.h"

namespace {

/// Nothing is due as long as the game has no guides.
class NoGuides : public IGuideComponent {
 public:
  using Exposes = Interfaces<IGuideComponent>;
  Task<bool> PerformIfRequired(std::string, GuideUiViewModel) override { co_return false; }
  void Clear() override {}
};

}  // namespace

void RegisterGuide(Scope& root) { root.Single<NoGuides>(); }
