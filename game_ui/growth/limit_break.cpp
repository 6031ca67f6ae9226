/*
 * Raises a student to the next rarity with style cards. The step in the master data decides
 * between two ways: a fixed quantity of her own card, or slots that take CardsOfASlot cards of her
 * attribute each. For the slots a second window opens, in which the player fills them or looks at
 * the choice of BestCards, and its result goes back to the first window, which keeps it until
 * Execute posts it. Both windows rebuild their models in Refresh from the store and the slots, so
 * a change of slots has to be followed by it.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/status_service.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

constexpr int CardsOfASlot = GameConst::LimitBreakRequiredAttributeStyleCardQuantity;
constexpr int SlotCount = GameConst::LimitBreakRequiredAttributeStyleCardCount;
constexpr auto ChooseCards = "限界突破アイテムを選択してください";

/// The style card for each slot; 0 is an empty one.
using Cards = std::vector<i64>;
// A list without slots counts as full too, so the empty answer of the selection window has to be
// sorted out before it is taken over.
bool IsFull(const Cards& slots) { return !std::ranges::count(slots, 0); }

struct StyleCardSelectionArgs {
  static constexpr auto Window = "GameUi/StyleCardSelectionWindow";
  using Result = Cards;  // empty when the player turns back
  i64 CharacterId{};
  // The round brackets make SlotCount zeros; braces would make a single element with that value.
  Cards SelectedItemMasterIds = Cards(SlotCount);
  bool IsBatchSelect = false;  // the game chooses, and the player looks at it
  FIELDS(CharacterId, IsBatchSelect)
};

/// The cards of an attribute that the player has, in the order of the store.
std::vector<one<Item>> CardsOf(const IMemoryDB& db, CharacterAttributes attribute) {
  std::vector<one<Item>> cards;
  for (auto item : db.Items) {
    if (item->Stock <= 0 || item->ItemMasterId->Category != ItemCategories::CharacterLimitBreak) continue;
    auto students = db.CharacterLimitBreakItemsMaster.GetByItemMasterId[item->ItemMasterId];
    if (students.First([&](auto& row) { return row.CharacterMasterId->Attribute == attribute; })) cards.push_back(item);
  }
  return cards;
}

/// What is left of a card when these slots have taken theirs.
i64 LeftOf(const Item& card, const Cards& slots) {
  // One card may fill several slots. With a stock of three times CardsOfASlot and two slots naming
  // it, enough for one more slot is left.
  return card.Stock - CardsOfASlot * std::ranges::count(slots, i64(card.ItemMasterId));
}

/// Her own cards first, then the least rare. A slot stays empty when no card suffices.
Cards BestCards(const IMemoryDB& db, const Character& character) {
  auto own = StyleCardOf(db, character);
  auto cards = CardsOf(db, character.CharacterMasterId->Attribute);
  // false sorts before true, so her own card leads. The others follow by rising rarity, and equals
  // keep the order of the store.
  std::ranges::stable_sort(
      cards, {}, [&](auto& card) { return std::pair(card->ItemMasterId != own, card->ItemMasterId->Rarity); });
  Cards slots;
  for (int slot = 0; slot < SlotCount; ++slot) {
    // LeftOf counts the slots filled so far, so a card is used until it runs short: an own stock
    // of twice CardsOfASlot fills the first two slots, and the next card in order goes on with the
    // third.
    auto best = std::ranges::find_if(cards, [&](auto& card) { return LeftOf(*card, slots) >= CardsOfASlot; });
    slots.push_back(best == cards.end() ? 0 : i64((*best)->ItemMasterId));
  }
  return slots;
}

struct LimitBreakModel {
  struct Row {
    std::string Name, Before, After;
    bool IsHigher = false;
    FIELDS(Name, Before, After, IsHigher)
  };
  struct Card {
    IconArgs Icon;
    std::string BeforeStock, AfterStock;  // of her own
    FIELDS(Icon, BeforeStock, AfterStock)
  };
  std::string Lead;
  IconArgs Before, After;
  std::vector<Row> Rows;
  std::vector<Card> Cards;
  bool IsAnyStyleCard = false, CanBatch = false, CanExecute = false;
  FIELDS(Lead, Before, After, Rows, Cards, IsAnyStyleCard, CanBatch, CanExecute)
};

class LimitBreakController : public ModalController<bool> {
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  ILevelLinkService& levelLink = Given();
  IMemoryDB& db = Given();
  IStatusService& status = Given();
  IToastComponent& toast = Given();
  ITutorialService& tutorials = Given();

 public:
  void Show(const LimitBreakArgs& args) {
    characterId = args.CharacterId;
    slots = Cards(SlotCount);
    Refresh();
    // Has to follow Refresh, since it reads the new Model. Where cancelling is disabled, it is
    // allowed all the same if the cards do not suffice, or the player could neither finish nor
    // leave.
    AllowCancel(!args.DisableCancel || !(Model->CanExecute || Model->CanBatch));
  }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close(false);
  }

  Task<> Execute() {
    auto step = LimitBreakOf(db, *db.Characters[characterId]);
    if (!Model->CanExecute) {
      co_return toast.ThrowWarning(step->ConsumeAnyCharacterAllowed ? ChooseCards : NotEnoughMaterial);
    }
    UsingRarityupParametersPayload payload;
    // A card that fills two slots yields two entries of CardsOfASlot each.
    for (auto card : CardsToUse(*step)) {
      auto quantity = step->ConsumeAnyCharacterAllowed ? CardsOfASlot : step->Quantity;
      payload.UsingRarityupItems.push_back(UsingItemParametersPayload{.ItemMasterId = card, .Quantity = quantity});
    }
    auto broken = co_await api(PostApiCharacterRarityActivate, characterId, payload);
    if (HasFailed(toast, broken)) {
      // After a failure the player may leave even where cancelling was disabled, so that a request
      // that keeps failing does not hold her in the window.
      Refresh();
      co_return AllowCancel(true);
    }
    // Posted just while the stage is not cleared, and before Close, so that whoever awaits the
    // window goes on after it.
    if (!tutorials.HasCleared(TutorialStageTypes::LimitBreak)) {
      co_await PostTutorialProgress(api, tutorials.TryGetTutorialMaster(TutorialStageTypes::LimitBreak));
    }
    Close(true);
  }
  /// Slot by slot, or all at once.
  Task<> ChooseStyleCards(bool isBatch) {
    // A batch has to fill each slot, which Refresh has found out beforehand with BestCards.
    if (isBatch && !Model->CanBatch) co_return toast.ThrowWarning("必要素材が足りないため、選択できません");
    auto chosen = co_await Open(
        navigator,
        StyleCardSelectionArgs{.CharacterId = characterId, .SelectedItemMasterIds = slots, .IsBatchSelect = isBatch},
        IGameNavigator::DoNotCloseExisting);
    // Turning back gives an empty list, and then the slots chosen earlier stay.
    if (!chosen.empty()) slots = std::move(chosen);
    Refresh();
  }

  Property<LimitBreakModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, Execute, ChooseStyleCards)

 private:
  /// A lesson has no way out but for those who can't learn it.
  void AllowCancel(bool can) {
    Frame = can ? QuestionFrame("限界突破", "限界突破") : AgreementFrame("限界突破", "限界突破");
  }
  Cards CardsToUse(const CharacterLimitBreakMaster& step) const {
    return step.ConsumeAnyCharacterAllowed ? slots : Cards{StyleCardOf(db, *db.Characters[characterId])};
  }

  void Refresh() {
    auto character = db.Characters[characterId];
    auto step = LimitBreakOf(db, *character);
    LimitBreakModel model{.Lead = "以下のアイテムを使用して限界突破を実行します",
                          .Rows = RowsOf(*character),
                          .IsAnyStyleCard = step->ConsumeAnyCharacterAllowed};
    // The level comes from the link service instead of the record, here and in RowsOf, so that
    // icons and numbers speak of the same level.
    auto level = levelLink.Retrieve(*character);
    bool isLinked = level.Type != LevelLinkTypes::None;
    model.Before = IconOf(*character, level.Level, character->CharacterRarity, isLinked);
    model.After = IconOf(*character, level.Level, Next(character->CharacterRarity), isLinked);
    auto attribute = character->CharacterMasterId->Attribute;
    if (model.IsAnyStyleCard) {
      model.Lead = "同属性のスタイルカードを選択してください";
      for (auto card : slots) {
        model.Cards.push_back({.Icon = StyleCardIconOf(db, card, attribute, CardsOfASlot, IconEmptyTypes::Plus)});
      }
      model.CanExecute = IsFull(slots);
      // Reckoned from the whole stock, whatever the slots hold at the moment, since a batch
      // replaces them.
      model.CanBatch = IsFull(BestCards(db, *character));
    } else {
      auto card = StyleCardOf(db, *character);
      auto stock = StockOf(db, card);
      model.Cards.push_back({.Icon = StyleCardIconOf(db, card, attribute, step->Quantity, IconEmptyTypes::Empty),
                             .BeforeStock = ToUiString(stock, true),
                             .AfterStock = ToUiString(stock - step->Quantity, true)});
      // An id of 0 is no card at all, so it rules the step out whatever the quantity. CanBatch
      // stays false on this way.
      model.CanExecute = card != 0 && stock >= step->Quantity;
    }
    Model = std::move(model);
  }

  static CharacterRarities Next(CharacterRarities rarity) { return static_cast<CharacterRarities>(int(rarity) + 1); }

  std::vector<LimitBreakModel::Row> RowsOf(const Character& character) const {
    auto reckon = [&](CharacterRarities rarity) {
      // Both calls use the same level, so the differences come from the rarity alone.
      auto args = StatusArgsOf(db, character, levelLink.Retrieve(character).Level);
      args.CharacterRarity = rarity;
      return status.Calculate(args);
    };
    // LevelLimitOf takes a whole character, hence a copy with the next rarity; the record in the
    // store stays as it is.
    auto next = character;
    next.CharacterRarity = Next(character.CharacterRarity);
    auto before = reckon(character.CharacterRarity), after = reckon(next.CharacterRarity);
    std::vector<LimitBreakModel::Row> rows;
    auto add = [&](const char* name, i64 from, i64 to) {
      rows.push_back({name, ToUiString(from), ToUiString(to), to > from});
    };
    add("最大レベル", LevelLimitOf(db, character), LevelLimitOf(db, next));
    add("HP", before.Hp, after.Hp);
    add("攻撃力", before.Attack, after.Attack);
    add("防御力", before.Defence, after.Defence);
    add("行動速度", before.Speed, after.Speed);
    // Does not go through `add`, whose whole numbers would cut off the decimals: 12.5 would become
    // 12.
    rows.push_back({"会心率", ShareText(before.CriticalRate) + "%", ShareText(after.CriticalRate) + "%",
                    after.CriticalRate > before.CriticalRate});
    add("AP", before.ActionPoint, after.ActionPoint);
    add("PP", before.PassivePoint, after.PassivePoint);
    return rows;
  }

  i64 characterId{};
  Cards slots;
};

struct LimitBreakWindowComponent : GuidedWindow<LimitBreakController, LimitBreakArgs> {
  void Guide(IGuideComponent& guide) override {
    guide
        .PerformIfRequired(GuidePerformanceAt::CharacterLimitBreak,
                           {.Screen = Owner(), .Holes = {{"guideCloseHole", "OkButton"}}})
        .Forget();
  }
};

struct StyleCardModel {
  struct Chosen {
    IconArgs Icon;
    std::string Title, CharacterName;
    FIELDS(Icon, Title, CharacterName)
  };
  std::string Lead;
  std::vector<Chosen> Slots;
  std::vector<IconArgs> Items;
  bool IsBatch = false, IsFull = false;
  FIELDS(Lead, Slots, Items, IsBatch, IsFull)
};

class StyleCardSelectionController : public ModalController<Cards> {
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const StyleCardSelectionArgs& args) {
    character = db.Characters[args.CharacterId];
    isBatch = args.IsBatchSelect;
    // A batch makes its choice from the stock and ignores the slots passed in.
    slots = isBatch ? BestCards(db, *character) : args.SelectedItemMasterIds;
    Frame = isBatch ? ModalFrameArgs{.LocalizationTableTitleKey = "スタイルカード選択",
                                     .CustomFirstButton = ModalFrameArgs::CustomButton{"閉じる"}}
                    : QuestionFrame("スタイルカード選択", "決定");
    Refresh();
  }
  void Press(ModalFrameButtonTypes button) {
    // An empty list is kept for turning back. Each other button hands the slots over, provided
    // that they are full.
    if (button == ModalFrameButtonTypes::Cancel) return Close(Cards());
    if (!IsFull(slots)) return toast.ThrowWarning(ChooseCards);
    Close(slots);
  }
  void SelectStyleCard(std::size_t index) {
    // Has to be the same list in the same order as the Items of Refresh, because the index is a
    // position among them.
    auto cards = CardsOf(db, character->CharacterMasterId->Attribute);
    if (index >= cards.size()) return;
    if (LeftOf(*cards[index], slots) < CardsOfASlot) {
      return toast.ThrowWarning("限界突破アイテムの所持数が不足しています");
    }
    // The card goes into the first free slot: with 5, 0, 0 the second one is filled. When none is
    // free, nothing changes.
    auto empty = std::ranges::find(slots, 0);
    if (empty == slots.end()) return;
    *empty = cards[index]->ItemMasterId;
    Refresh();
  }
  void RemoveSlot(std::size_t index) {
    if (isBatch || index >= slots.size()) return;
    // Emptied, not erased, so that the other slots keep their places and a new card can go in
    // here.
    slots[index] = 0;
    Refresh();
  }

  Property<StyleCardModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, SelectStyleCard, RemoveSlot)

 private:
  void Refresh() {
    auto attribute = character->CharacterMasterId->Attribute;
    StyleCardModel model{.Lead = isBatch ? "限界突破に使用するスタイルカードを選択しました"
                                         : "限界突破に使用するスタイルカードを選択してください",
                         .IsBatch = isBatch,
                         .IsFull = IsFull(slots)};
    for (auto card : slots) {
      auto item = db.Items.Naming(ref<ItemMaster>(card)).First();
      // A batch shows what remains of the card after the slots have taken theirs; otherwise the
      // icon says how many one slot takes, also for an empty slot.
      auto quantity = isBatch && item ? LeftOf(*item, slots) : CardsOfASlot;
      StyleCardModel::Chosen chosen{.Icon = StyleCardIconOf(db, card, attribute, quantity, IconEmptyTypes::Empty)};
      if (isBatch && card) {
        auto student = db.CharacterLimitBreakItemsMaster.GetByItemMasterId[card].First()->CharacterMasterId.Find();
        chosen.Title = student->Name.empty() ? ref<ItemMaster>(card)->Name : student->Name;
        chosen.CharacterName = student->CharacterBaseMasterId->Name;
      }
      model.Slots.push_back(std::move(chosen));
    }
    for (auto& card : CardsOf(db, attribute)) {
      if (isBatch) break;
      auto icon = StyleCardIconOf(db, card->ItemMasterId, attribute, LeftOf(*card, slots), IconEmptyTypes::Empty);
      if (auto taken = std::ranges::count(slots, i64(card->ItemMasterId))) {
        // The whole division drops a rest that cannot fill a slot. With a stock of two and a half
        // times CardsOfASlot and at least two slots, `most` is 2, and once the card is in one slot
        // its icon says "1/2".
        auto most = std::min<i64>(card->Stock / CardsOfASlot, SlotCount);
        icon.OverlayArgs = {.TextType = IconOverlayTextType::Count, .Text = fmt::format("{}/{}", taken, most)};
      }
      model.Items.push_back(std::move(icon));
    }
    Model = std::move(model);
  }

  one<Character> character;
  bool isBatch = false;
  Cards slots;
};

}  // namespace

void RegisterLimitBreak(Scope& root) {
  AddView<LimitBreakWindowComponent>(root, "game_ui/growth/LimitBreakWindow.qml");
  AddWindow<StyleCardSelectionController, StyleCardSelectionArgs>(root, "game_ui/growth/StyleCardSelectionWindow.qml");
}
