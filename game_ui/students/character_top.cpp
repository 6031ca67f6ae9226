/*
 * Offers the window from which the player goes to the things that can be done with students. Ways
 * is the fixed table behind it: Return makes one button per entry, with its badge and lock, and
 * MoveTo takes the position of the pressed button back to the entry. A jump either goes to the
 * model that the opener passed in, or through the jump helper.
 */
#include "game_ui/students/character_top.h"

#include "base/at_end.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/feature_buttons.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/students/students_parts.h"

namespace {

/// What can be done with the students.
struct Way {
  const char *Text, *Icon;
  JumpTypes Jump;
  bool (IBadgeService::*HasBadge)() const = nullptr;
  opt<UnlockFunctionTypes> Function{};  // open to all without one
};
// Positions matter: MoveTo uses one index for both this table and Buttons, so Return must keep the
// order and leave no entry out.
const std::vector<Way> Ways{
    {"強化", "up", JumpTypes::StyleList, &IBadgeService::HasCharacterLimitBreakBadge},
    {"親愛度", "heart", JumpTypes::Affection},
    {"キャラクターポータル", "users", JumpTypes::CharacterPortal},
    {"スポット", "pin", JumpTypes::Spot, &IBadgeService::HasSpotBadge, UnlockFunctionTypes::Spot},
    {"レベルリンク", "link", JumpTypes::LevelLink, &IBadgeService::HasLevelLinqBadge, UnlockFunctionTypes::LevelLink}};

class CharacterTopWindowController : public Controller<> {
  IBadgeService& badges = Given();
  IJumpHelper& jumps = Given();
  IToastComponent& toast = Given();
  IUnlockFunctionService& functions = Given();

 public:
  void Show(const CharacterTopArgs& next) {
    args = next;
    Return();
  }
  /// What has opened has been told meanwhile.
  void Return() {
    std::vector<FeatureButton> buttons;
    for (auto& way : Ways) {
      // An entry without a badge has a null member pointer, which must be tested before the call
      // through it.
      FeatureButton button{.Text = way.Text, .Icon = way.Icon, .HasBadge = way.HasBadge && (badges.*way.HasBadge)()};
      buttons.push_back(way.Function ? Gated(functions, *way.Function, std::move(button)) : std::move(button));
    }
    Buttons = std::move(buttons);
  }

  Task<> MoveTo(std::size_t place) {
    if (place >= Ways.size()) co_return;
    if (Buttons->at(place).IsLocked()) co_return toast.ThrowWarning(Buttons->at(place).LockMessage);
    // Made only after the lock check, so a locked button leaves the window open. From here each
    // way out closes it, even the one for a jump to where the player came from.
    AtEnd close([this] { Close(); });
    auto jump = Ways[place].Jump;
    if (args.JumpFrom == opt<JumpTypes>(jump)) co_return;
    // With a model the opener learns of the choice and does the moving, so JumpFrom and
    // ReturnQuantity are not passed on.
    if (args.ReactiveJumpModel) {
      args.ReactiveJumpModel->SetAndNotify({.JumpType = jump});
    } else {
      co_await jumps.MoveTo(jump, {}, args.JumpFrom, args.ReturnQuantity);
    }
  }
  void CloseWindow() { Close(); }

  Property<std::vector<FeatureButton>> Buttons;
  FIELDS(Buttons)
  ACTIONS(MoveTo)
  CHANGES(CloseWindow)

 private:
  CharacterTopArgs args;
};

struct CharacterTopWindowComponent : FeatureMenu<CharacterTopWindowController, CharacterTopArgs> {
 private:
  void Guide(IGuideComponent& guide) override {
    guide.PerformIfRequired(GuidePerformanceAt::CharacterTop, {.Screen = Owner()}).Forget();
  }
};

}  // namespace

void RegisterStudents(Scope& root) {
  AddView<CharacterTopWindowComponent>(root, "game_ui/students/CharacterTopWindow.qml");
  RegisterAffection(root);
  RegisterCharacterList(root);
  RegisterCharacterPortal(root);
  RegisterCharacterProfile(root);
}
