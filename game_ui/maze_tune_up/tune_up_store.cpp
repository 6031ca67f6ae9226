/*
 * Runs the store from the server's offer to the command that sends the choices. Show splits each
 * option in two: a TuneUpItem in the plan, which changes with every purchase, and a Goods entry
 * with its texts and icon; the two are joined by OptionId. Selections change a few members and
 * then call Refresh or ShowCards, which rebuild the view and the cards from that state. Upgrade
 * spends ore in the plan only, and Leave posts the collected choices.
 */
#include "game_ui/maze_tune_up/tune_up_store.h"

#include <algorithm>
#include <set>

#include <fmt/format.h>

#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/mining.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/level_bonus_service.h"
#include "game_ui/services/maze_progress.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/type_equipment_service.h"
#include "game_ui/type_equipment/equipment_icon.h"
#include "game_ui/type_equipment/type_equipment.h"

namespace {

using Categories = MazeTuneUpStore::Categories;

constexpr auto OreName = "ザルヴィ鉱";
// The order counts: ShowCards lists the groups in it, and SelectGroup takes a place in it.
constexpr CharacterTypes Types[] = {CharacterTypes::Physical, CharacterTypes::Energy, CharacterTypes::Agility};

struct CategoryRow {
  Categories Category;
  MazeTuneUpOptionCategories Option;
  const char *Text, *Icon;
};
// The order of the rows is the order of the tabs. Every category needs a row, because ShowCards
// uses the row it looks up without a check.
constexpr CategoryRow Rows[] = {
    {Categories::TypeEquipment, MazeTuneUpOptionCategories::TypeEquipment, "タイプ別装備", "wrench"},
    {Categories::Mining, MazeTuneUpOptionCategories::Mining, "採掘", "hammer"},
    {Categories::Artifact, MazeTuneUpOptionCategories::Artifact, "アーティファクト", "sparkle"},
    {Categories::Other, MazeTuneUpOptionCategories::Other, "その他", "bag"},
    {Categories::Daily, MazeTuneUpOptionCategories::DailyExchange, "デイリー交換", "calendar"},
};
// Categories whose cards are split by character type. ShowCards, IsShown and SelectGroup all ask
// here, so the groups shown and the meaning of a place in them agree.
bool HasTypes(Categories category) { return category == Categories::TypeEquipment || category == Categories::Artifact; }

struct BonusWords {
  MazeBonusTypes Type;
  const char *Before, *After;
};
constexpr BonusWords BonusGains[] = {
    {MazeBonusTypes::MaxHp, "HP＋", ""},
    {MazeBonusTypes::Attack, "攻撃力＋", ""},
    {MazeBonusTypes::Defense, "防御力＋", ""},
    {MazeBonusTypes::Speed, "行動速度＋", ""},
    {MazeBonusTypes::Critical, "会心率＋", "％"},
    {MazeBonusTypes::CouncilRequestProbability, "特別依頼発生率＋", "％"},
    {MazeBonusTypes::OreIncome, "ザルヴィ鉱獲得量＋", "％"},
    {MazeBonusTypes::OreLossReduction, "ザルヴィ鉱消失量－", "％"},
};
std::string GainText(MazeBonusTypes type, f32 value) {
  // Critical with 2.5 gives "会心率＋2.5％". A type without a row gives an empty text.
  auto words = std::ranges::find(BonusGains, type, &BonusWords::Type);
  return words == std::end(BonusGains) ? "" : fmt::format("{}{:.1f}{}", words->Before, value, words->After);
}

// Serves the three kinds of option that share these level fields. IsPurchase stays false, which
// makes the plan read Costs as one entry per level still to come.
template <class Option>
TuneUpItem Levelled(const Option& option) {
  return {.OptionId = option.OptionId,
          .Costs = option.Costs,
          .Level = option.CurrentLevel,
          .MaxLevel = option.MaxLevel,
          .Fill = option.LevelProgress};
}

}  // namespace

HeaderArgs MazeTuneUpStore::Header(GuideUiViewModel ui) {
  return {.EnableFlags = HeaderFlags::Title,
          .TitleText = "チューンナップ",
          .TitleBackground = HeaderTitleBackgrounds::Vavad,
          .DisableBack = true,
          .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::MazeTuneUpStore,
                                    .UiModel = std::move(ui),
                                    .Types = GuideTypes::Tutorial},
          .GameGuideType = GameGuideTypes::MazeExploration};
}

// ---- What the server offers

TuneUpItem MazeTuneUpStore::ItemOf(const ITuneUpOption& option) const {
  TuneUpItem item;
  // Options with levels are handled here; a ware has no levels and is filled in below.
  option.Visit<TypeEquipmentTuneUpOption, MiningBonusTuneUpOption, MazeBonusTuneUpOption>(
      [&](auto& levelled) { item = Levelled(levelled); });
  if (auto* ware = option.As<ItemPurchaseTuneupOption>()) {
    // A ware has a single cost, the price of one piece, however many are bought. Its bounds are
    // the stock and the daily group, not the length of Costs.
    item = {.OptionId = ware->OptionId,
            .IsPurchase = true,
            .Costs = {ware->Cost},
            .Stock = db.Items.First([&](auto& own) { return own.ItemMasterId == ware->ItemMasterId; })->Stock,
            .MaxStock = ref<ItemMaster>(ware->ItemMasterId)->MaxStock,
            .DailyLimitGroupId = ware->DailyLimitGroupId};
  }
  return item;
}

MazeTuneUpStore::Goods MazeTuneUpStore::GoodsOf(const ITuneUpOption& option) const {
  // Translates the option's category to the one used for tabs. One without a row lands under Other
  // instead of being dropped.
  auto row = std::ranges::find(Rows, option.Category(), &CategoryRow::Option);
  Goods goods{.OptionId = option.OptionId(), .Category = row == std::end(Rows) ? Categories::Other : row->Category};
  auto tell = [&](std::string name, std::string head, std::string description, IconMainArgs icon) {
    goods.Name = std::move(name);
    goods.Head = std::move(head);
    goods.Description = std::move(description);
    goods.Icon = IconArgs{.MainArgs = std::move(icon)}.ToValue();
  };
  if (auto* equipment = option.As<TypeEquipmentTuneUpOption>()) {
    ref<TypeEquipmentMaster> master = equipment->TypeEquipmentMasterId;
    goods.CharacterType = master->CharacterType;
    goods.TypeEquipmentMasterId = equipment->TypeEquipmentMasterId;
    // Only equipment has a Name that differs from its Head: the card shows the kind, the
    // information panel the equipment's own name. The icon is that of the level to be reached
    // next, and Upgrade redraws it by the same rule.
    tell(TextDefinition::TypeEquipmentType(master->Type), master->Name, master->Description,
         EquipmentIcon(*master, equipment->CurrentLevel + 1));
  } else if (auto* mining = option.As<MiningBonusTuneUpOption>()) {
    ref<MiningBonusMaster> master = mining->MiningBonusMasterId;
    goods.MiningBonusMasterId = mining->MiningBonusMasterId;
    bool isItem = master->Type == MiningBonusTypes::Item;
    // Used only when the bonus is for an item; otherwise the label and icon are those for money.
    auto item = master->ItemMasterId.Find();
    std::string label = isItem ? std::string(item->Name) : ExtraItemDefinition::Name(ExtraItemTypes::Money);
    auto name = "採掘効率 (" + label + ")";
    IconMainArgs icon = IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::Money};
    if (isItem) icon = IconItemArgs{.ItemRarity = item->Rarity, .AssetId = item->AssetId};
    tell(name, name, fmt::format("レベル１上がる毎に採掘のアイテム獲得効率が{:.1f}％ＵＰ", master->BonusValuePerLevel),
         icon);
  } else if (auto* bonus = option.As<MazeBonusTuneUpOption>()) {
    ref<MazeBonusMaster> master = bonus->MazeBonusMasterId;
    goods.MazeBonusMasterId = bonus->MazeBonusMasterId;
    goods.CharacterType = master->CharacterType;
    std::string description = master->Description;
    // The "=" in the description marks where the value goes: "HP=" becomes "HP×" followed by the
    // gain per level.
    ReplaceAll(description, "=", fmt::format("×{}", master->BonusValuePerLevel));
    tell(master->Name, master->Name, description,
         IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::MazeBonus, .AssetId = master->AssetId});
  } else if (auto* ware = option.As<ItemPurchaseTuneupOption>()) {
    ref<ItemMaster> master = ware->ItemMasterId;
    tell(master->Name, master->Name, master->Description,
         IconItemArgs{.ItemRarity = master->Rarity, .AssetId = master->AssetId});
  }
  return goods;
}

void MazeTuneUpStore::Show(const TuneupPhaseData& phase, i32 ore) {
  Clear();
  plan.Ore = ore;
  auto progress = MazeProgressOf(db, maze.MazeMasterId());
  // Without a cleared level, the lowest level of the maze counts as reached.
  auto reached = progress.Cleared ? progress.Cleared->LevelNumber : db.MazeLevelsMaster.MinLevel(maze.MazeMasterId());
  for (auto& limit : phase.ExchangeLimits) {
    // Limits and exchanges are filled in the same loop and stay in step; ShowCards relies on one
    // index fitting both.
    plan.DailyLimits.push_back({limit->DailyLimitGroupId, limit->RemainingLimit});
    Exchange group{.GroupId = limit->DailyLimitGroupId, .Name = limit->GroupName};
    opt<i32> required;
    for (auto& step : db.MazeTuneupDailyLimitGroupsMaster[group.GroupId]->Limits) {
      // Finds the lowest level that allows any exchange. Steps at levels 1, 5 and 9 with limits 0,
      // 2 and 4 give 5, so the group is locked until level 5 is reached. With no such step it
      // becomes 0.
      if (step->DailyLimit > 0) required = std::min(required.value_or(step->LevelNumber), step->LevelNumber);
    }
    group.RequiredLevel = required.value_or(0);
    group.IsLocked = reached < group.RequiredLevel;
    exchanges.push_back(std::move(group));
  }
  for (auto& option : phase.Options) {
    // Each option gets an entry in both lists, which is why later code uses the result of
    // plan.Find for goods without a check. The sort below moves only the goods, so the two must be
    // matched by OptionId and not by place.
    plan.Items.push_back(ItemOf(option));
    goods.push_back(GoodsOf(option));
  }
  // What has neither types nor groups stays as the server lists it.
  std::ranges::stable_sort(goods, {}, [](auto& one) {
    // Sharing the key 0 keeps their order only because the sort is stable. Mining 7, Daily 3,
    // Mining 5 becomes 7, 5, 3.
    return HasTypes(one.Category) || one.Category == Categories::Daily ? one.OptionId : 0;
  });
  // Set directly, since SelectCategory returns early when the category is unchanged. Refresh comes
  // last because it picks the first card from these selections.
  category = Categories::Daily;
  characterType = CharacterTypes::Physical;
  exchange = exchanges.empty() ? 0 : exchanges.front().GroupId;
  magnification = Magnifications::Single;
  Refresh();
}

// The count of presses is kept on purpose of the card's Rise: a later one then doesn't repeat a
// number already used. View and cards stay as they are until the next ShowCards.
void MazeTuneUpStore::Clear() {
  plan = {};
  goods.clear();
  exchanges.clear();
  rises.clear();
}

// ---- What is on the screen

bool MazeTuneUpStore::IsShown(const Goods& one) const {
  if (one.Category != category) return false;
  // Goods without a type appear under each type.
  if (HasTypes(category)) return !one.CharacterType || *one.CharacterType == characterType;
  if (category != Categories::Daily) return true;
  auto group = plan.Find(one.OptionId)->DailyLimitGroupId;
  // A ware without a group appears in each exchange, and with no exchanges at all nothing is
  // filtered.
  return !group || exchanges.empty() || *group == exchange;
}

std::vector<Categories> MazeTuneUpStore::Offered() const {
  std::vector<Categories> offered;
  for (auto& row : Rows) {
    // The current category is listed even when it has no goods, so that ShowCards can find a tab
    // to mark as current.
    if (std::ranges::count(goods, row.Category, &Goods::Category) || row.Category == category)
      offered.push_back(row.Category);
  }
  return offered;
}

/// Another part of the store, which begins with its first card.
void MazeTuneUpStore::Refresh() {
  auto first = std::ranges::find_if(goods, [this](auto& one) { return IsShown(one); });
  // With nothing to show, no card matches and the information keeps its default "--".
  told = first == goods.end() ? 0 : first->OptionId;
  ShowCards();
}

// Rebuilds everything from the present state, so whoever changes the plan or a selection has to
// call it afterwards. It leaves the told option alone, whereas Refresh moves it to the first card.
void MazeTuneUpStore::ShowCards() {
  bool isForSale = category == Categories::Other || category == Categories::Daily;
  TuneUpStoreView store{.MagnificationTitle = isForSale ? "購入倍率" : "強化倍率",
                        .Magnification = magnification == Magnifications::Single    ? "×1"
                                         : magnification == Magnifications::Times10 ? "×10"
                                                                                    : "MAX",
                        .Ore = ToUiString(plan.Ore),
                        .OrePicture = AcquireOreIconKey()};
  for (auto offered : Offered()) {
    // Read before the push, the size is the place this tab is about to get.
    if (offered == category) store.Current = static_cast<int>(store.Tabs.size());
    auto row = std::ranges::find(Rows, offered, &CategoryRow::Category);
    store.Tabs.push_back({row->Text, row->Icon});
  }
  if (HasTypes(category)) {
    for (auto type : Types) store.Groups.push_back({TextDefinition::CharacterType(type), type == characterType});
  } else if (category == Categories::Daily) {
    for (std::size_t i = 0; i < exchanges.size(); ++i) {
      auto& group = exchanges[i];
      store.Groups.push_back({group.Name, group.GroupId == exchange, group.IsLocked});
      if (group.GroupId == exchange) store.DailyLimit = "本日の購入回数上限：" + ToUiString(plan.DailyLimits[i].Left);
    }
  }
  std::vector<TuneUpCard> shown;
  for (auto& one : goods) {
    if (!IsShown(one)) continue;
    shown.push_back(CardOf(one));
    // The information follows the told option only while its card is among those shown.
    if (one.OptionId != told) continue;
    store.InfoName = one.Head;
    store.InfoText = one.Description;
    store.InfoIcon = one.Icon;
  }
  cards = std::move(shown);
  View = std::move(store);
}

TuneUpCard MazeTuneUpStore::CardOf(const Goods& one) const {
  auto& item = *plan.Find(one.OptionId);
  // Upgrade asks for the same offer with the same magnification, so the count and cost on the
  // button are what a press will apply.
  auto offer = plan.OfferFor(item, magnification);
  TuneUpCard card{.Id = one.OptionId,
                  .Icon = one.Icon,
                  .Name = one.Name,
                  .StatusText = item.IsPurchase ? "所持数 " + ToUiString(item.Stock)
                                                : "Lv" + ToUiString(item.Level) + "/" + ToUiString(item.MaxLevel),
                  .IsAtEnd = plan.IsAtEnd(item),
                  .ShowInfo = one.OptionId == told,
                  .ButtonText = ::ButtonText(item, offer, magnification),
                  .Cost = ToUiString(offer.Cost, true),
                  .Refusal = offer.Refusal,
                  .IsCalm = !item.IsPurchase && !offer.IsWhole};
  // The sign for a level up needs ore for a whole level; ore that only fills part of one makes the
  // card calm instead.
  card.ShowUp = !item.IsPurchase && offer.IsWhole && !card.IsAtEnd;
  // A ware has no Progress at all. At the last level the bar is full, whatever Fill says.
  if (!item.IsPurchase) card.Progress = card.IsAtEnd ? 1 : item.Fill;
  // The rise stays on the card through later rebuilds, for example after ShowInfo. Its unchanged
  // Number then shows that it is still the same press.
  if (auto rise = rises.find(one.OptionId); rise != rises.end()) card.Rise = rise->second;
  return card;
}

// ---- What the player does

void MazeTuneUpStore::SelectCategory(Categories next) {
  // Choosing the same tab again keeps the told card instead of jumping back to the first one.
  if (next == category) return;
  category = next;
  Refresh();
}
void MazeTuneUpStore::SelectTab(std::size_t place) {
  // Built by the same function as the tabs, so a place on the screen means the same category here.
  auto offered = Offered();
  if (place < offered.size()) SelectCategory(offered[place]);
}
void MazeTuneUpStore::SelectGroup(std::size_t place) {
  if (HasTypes(category)) {
    if (place >= std::size(Types)) return;
    characterType = Types[place];
  } else {
    if (place >= exchanges.size()) return;
    auto& group = exchanges[place];
    // A locked group only brings a warning; the selected exchange stays.
    if (group.IsLocked) return toast.ThrowWarning(fmt::format("エリア{}をクリアで解放", group.RequiredLevel));
    exchange = group.GroupId;
  }
  Refresh();
}
void MazeTuneUpStore::SwitchMagnification() {
  // Goes from Single to Times10 to Max and round again: (2 + 1) % 3 is 0. The 3 is the number of
  // values in Magnifications and has to follow it.
  magnification = static_cast<Magnifications>((static_cast<int>(magnification) + 1) % 3);
  ShowCards();
}
void MazeTuneUpStore::ShowInfo(i32 optionId) {
  told = optionId;
  ShowCards();
}

void MazeTuneUpStore::Upgrade(i32 optionId) {
  auto* item = plan.Find(optionId);
  if (!item) return;
  // A copy, because Take changes the item in place and the rise needs the old level and fill.
  auto before = *item;
  auto offer = plan.OfferFor(before, magnification);
  // Every refusal returns before Take, so the plan and the list of choices are untouched.
  switch (offer.Refusal) {
    case TuneUpRefusals::MaxLevel: return toast.ThrowWarning("最大まで強化されています");
    case TuneUpRefusals::OverStock: return toast.ThrowWarning("これ以上購入できません");
    case TuneUpRefusals::Shortage:
    case TuneUpRefusals::OverCost: return toast.ThrowWarning(std::string(OreName) + "が不足しています");
    case TuneUpRefusals::None: break;
  }
  plan.Take(optionId, offer.Count);
  auto& after = *plan.Find(optionId);
  if (after.IsPurchase) {
    toast.ThrowMessage("購入しました");
  } else {
    // Show made a Goods entry for each item in the plan, so this search finds one.
    auto& raised = *std::ranges::find(goods, optionId, &Goods::OptionId);
    if (raised.TypeEquipmentMasterId) {
      ref<TypeEquipmentMaster> master = *raised.TypeEquipmentMasterId;
      raised.Icon = IconArgs{.MainArgs = EquipmentIcon(*master, after.Level + 1)}.ToValue();
    }
    // From 0.4 of level 3 to level 5 gives Laps 2 and From 0.4. Ore that pays for only part of a
    // level gives Laps 0 and no gains, but still a new Number.
    TuneUpRise rise{.Number = ++presses, .Laps = after.Level - before.Level, .From = before.Fill};
    auto gains = GainsOf(raised, before.Level, after.Level);
    // One point for each gain, so the index below fits both lists.
    auto points = Scatter(static_cast<int>(gains.size()));
    for (std::size_t i = 0; i < gains.size(); ++i) {
      rise.Gains.push_back({std::move(gains[i]), points[i].X, points[i].Y, points[i].Scale});
    }
    // Replaces the rise of an earlier press on this option.
    rises.insert_or_assign(optionId, std::move(rise));
  }
  ShowCards();
}

// Gives one text per gain in each step between the two levels, and none when the level hasn't
// changed. An option carries one of the three master ids, which selects the calculation.
std::vector<std::string> MazeTuneUpStore::GainsOf(const Goods& one, i32 from, i32 to) const {
  std::vector<std::string> gains;
  if (from == to) return gains;
  if (one.TypeEquipmentMasterId) {
    ref<TypeEquipmentMaster> master = *one.TypeEquipmentMasterId;
    auto tell = [&](const char* name, i32 value) {
      if (value != 0) gains.push_back(name + std::to_string(value));
    };
    // The services take the target level first and the starting level second, the reverse of this
    // method's own order.
    for (auto& step : bonuses.CalculateTypeEquipmentBonusStatusSteps(master->CharacterType, master->Type, to, from)) {
      tell("HP＋", step.Hp);
      tell("攻撃力＋", step.Attack);
      tell("防御力＋", step.Defense);
    }
  }
  if (one.MiningBonusMasterId) {
    for (auto value : bonuses.CalculateMiningBonusStatusSteps(*one.MiningBonusMasterId, to, from))
      gains.push_back(fmt::format("採掘効率＋{:.1f}％", value));
  }
  if (one.MazeBonusMasterId) {
    for (auto& [type, value] : bonuses.CalculateMazeBonusStatusSteps(*one.MazeBonusMasterId, to, from))
      gains.push_back(GainText(type, value));
  }
  return gains;
}

Task<> MazeTuneUpStore::Leave() {
  // Only leftover ore calls for a question, since it can't be carried over. If the player
  // declines, nothing is posted and the store stays open to further choices.
  if (plan.Ore >= 1) {
    auto body = fmt::format(
        "ザルヴィ鉱が余っていますが、終了してよろしいですか？\n\n<size=30><color={}>"
        "ザルヴィ鉱は全て回収され、次回の探索に引き継げません</color></size>",
        UiColor::RedRyb);
    if (!co_await Ask(navigator, body, {.Flags = IGameNavigator::None})) co_return;
  }
  // Unless the server has taken them, all choices stay.
  co_await maze.PostCommand(SelectUpgradesCommand{.Options = plan.Chosen});
}

// Posts no command, unlike Leave: the choices made so far are not sent from here.
Task<> MazeTuneUpStore::Pause() {
  bool leaves = co_await Ask(navigator,
                             "<size=40><line-height=65>メイズを一時中断できます。\n再度メイズに入場することで続きから\n"
                             "プレイすることが可能です。",
                             {.Ok = "一時中断", .Flags = IGameNavigator::None});
  if (leaves) co_await navigator.MoveBack();
}

Task<> MazeTuneUpStore::OpenDetail() {
  ClassEquipmentWindowArgs args{.IsResult = true};
  for (auto& one : goods) {
    // Levels come from the plan, so the window counts upgrades that the server hasn't been told
    // about yet.
    if (one.TypeEquipmentMasterId) args.LevelsAfter[*one.TypeEquipmentMasterId] = plan.Find(one.OptionId)->Level;
  }
  co_await Open(navigator, std::move(args));
}

Task<> MazeTuneUpStore::OpenLimitWasIncreased() {
  // This local name hides the member `told`; the selected option is not touched here.
  auto told = std::make_shared<TextModalWindowArgs>(
      "<size=36>デイリー交換報酬量が更新されました</size>",
      ModalFrameArgs{.LocalizationTableTitleKey = "確認", .OkButton = ModalFrameArgs::CustomButton{"OK"}});
  co_await OpenCustomTextModalWindow(navigator, std::move(told));
}
