/*
 * Shows what a level reset takes and returns, and what a rise by several levels costs, then hands
 * the player's choice back as the result of the window. Show reads the store and fills the model,
 * and the buttons go by that model, so the answer matches what was on the screen. The bulk window
 * builds its model anew for each chosen level and checks the price against the store once more
 * before it closes.
 */
#include <algorithm>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"

namespace {

constexpr i64 LevelResetGem = 100;

struct LevelResetModel {
  IconArgs Icon;
  std::string BeforeLevel, AfterLevel;
  std::vector<CurrencyCard> Gems, Repayment;
  bool CanExecute = false;
  FIELDS(Icon, BeforeLevel, AfterLevel, Gems, Repayment, CanExecute)
};

class LevelResetController : public ModalController<LevelResetResults> {
  IMemoryDB& db = Given();

 public:
  void Show(const LevelResetArgs& args) {
    auto character = db.Characters[args.CharacterId];
    auto free = FreeGemsOf(db), paid = PaidGemsOf(db);
    // Free gems go first and the paid ones cover the rest: 30 free and 200 paid leave 0 and 130.
    // With 50 paid the result is -20, which makes CanExecute false.
    auto paidAfter = paid + std::min<i64>(0, free - LevelResetGem);
    LevelResetModel model{.Icon = IconOf(*character, character->Level, character->CharacterRarity),
                          .BeforeLevel = ToUiString(character->Level),
                          .AfterLevel = "1",
                          .CanExecute = paidAfter >= 0};
    auto gems = LoadGemIconTexture();
    model.Gems = {
        CardOf({.Label = "無償", .Picture = gems, .Before = free, .After = std::max<i64>(0, free - LevelResetGem)}),
        CardOf({.Label = "有償", .Picture = gems, .Before = paid, .After = paidAfter})};
    // What comes back is a price that is paid the other way round.
    auto back = PriceOfLevels(db, db.CharacterLevelsMaster.MinLevel(), character->Level);
    // CardsOf subtracts quantities, so a negative one shows the stock growing: 5 owned and 3
    // returned go from 5 to 8.
    for (auto& part : back.Items) part.Quantity = -part.Quantity;
    back.Money = -back.Money;
    model.Repayment = CardsOf(db, back);
    Frame = QuestionFrame("レベルリセット", model.CanExecute ? "リセット" : "ショップへ");
    Model = std::move(model);
  }
  void Press(ModalFrameButtonTypes button) {
    using enum LevelResetResults;
    if (button != ModalFrameButtonTypes::Ok) return Close(None);
    // Ok has two meanings, as its label in Show does: the reset when the gems suffice, otherwise
    // the way to the shop.
    Close(Model->CanExecute ? LevelReset : Shop);
  }

  Property<LevelResetModel> Model;
  FIELDS_OF(ModalController, Model)
};

struct BulkEnhanceModel {
  IconArgs Before, After;
  i32 Target{}, Least{}, Most{};
  std::vector<CurrencyCard> Costs;
  FIELDS(Before, After, Target, Least, Most, Costs)
};

class BulkEnhanceController : public ModalController<opt<i32>> {
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const BulkEnhanceArgs& args) {
    character = db.Characters[args.CharacterId];
    // At least one level above the present one, even if the player can pay for none, because
    // std::clamp in Choose needs a lower bound that does not exceed the upper one.
    most = std::max(args.UpperLimitOfLevelUp, character->Level + 1);
    Frame = args.DisableCancel ? AgreementFrame() : QuestionFrame();
    Choose(most);
  }
  /// What is typed may lie anywhere.
  void Choose(i32 level) {
    // At level 10 with `most` at 15, a typed 99 becomes 15 and a 3 becomes 11.
    level = std::clamp(level, character->Level + 1, most);
    Model = BulkEnhanceModel{.Before = IconOf(*character, character->Level, character->CharacterRarity),
                             .After = IconOf(*character, level, character->CharacterRarity),
                             .Target = level,
                             .Least = character->Level + 1,
                             .Most = most,
                             .Costs = CardsOf(db, PriceOfLevels(db, character->Level, level))};
  }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) return Close(opt<i32>());
    // Needed because the next level is offered even to a player who cannot afford it. The window
    // stays open after the warning, so a lower target can be tried.
    if (!CanPay(db, PriceOfLevels(db, character->Level, Model->Target))) return toast.ThrowWarning(NotEnoughMaterial);
    Close(opt<i32>(Model->Target));
  }
  void Refuse(int by) { toast.ThrowWarning(by > 0 ? "これ以上強化できません" : "これ以上減らせません"); }

  Property<BulkEnhanceModel> Model;
  FIELDS_OF(ModalController, Model)
  CHANGES(Choose, Refuse)

 private:
  one<Character> character;
  i32 most{};
};

}  // namespace

void RegisterLevelWindows(Scope& root) {
  AddWindow<LevelResetController, LevelResetArgs>(root, "game_ui/growth/LevelResetWindow.qml");
  AddWindow<BulkEnhanceController, BulkEnhanceArgs>(root, "game_ui/growth/BulkEnhanceWindow.qml");
}
