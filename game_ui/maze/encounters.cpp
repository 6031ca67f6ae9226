/*
 * Turns each phase of a maze into a view and sends the player's decision back as a command. Every
 * Show builds a new View from the phase it is given; a decision then goes through PostCommand,
 * either with the id of an option or as GoNextCommand. Commands leave View as it is, except that a
 * route is marked while the player sets out, so a new state becomes visible only with the next
 * Show.
 */
#include "game_ui/maze/encounters.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "assets/keys.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/maze_status/maze_icons.h"
#include "game_ui/services/maze_state_service.h"

// ---- The fork

void MazeRoute::Show(const RouteSelectionPhaseData& next) {
  // The phase is kept because Choose looks up its options again later, and Answer needs its
  // characters and step.
  phase = next;
  // The first route is chosen from the start. With no options the id 0 finds nothing, and the
  // earlier choice and View remain.
  Choose(phase.Options.empty() ? 0 : phase.Options.front()->OptionId);
}

void MazeRoute::Choose(i32 optionId) {
  auto option = std::ranges::find(phase.Options, optionId, [](auto& one) { return one->OptionId; });
  if (option == phase.Options.end()) return;
  chosen = optionId;
  auto& way = **option;
  MazeRouteView route{.Columns = RouteMapOf(phase, chosen),
                      .Head = TextDefinition::MazeRouteType(way.Type),
                      .HeadColor = ColorOf(way.Type),
                      .Picture = AcquireMazeRouteThumbnailKey(way.AssetId),
                      .Detail = way.Description};
  // This relies on the order of MazeRouteTypes: kinds after BossBattle show neither rewards nor
  // ore.
  if (way.Type <= MazeRouteTypes::BossBattle) {
    for (auto& reward : way.Rewards) route.Rewards.push_back(icons.From(*reward).Args);
    // Ore comes last, so it doesn't shift the places of the other rewards that OpenReward is
    // given.
    if (*way.OreAmount >= 1) route.Rewards.push_back(IconOfOre(*way.OreAmount));
  }
  View = std::move(route);
}

Task<> MazeRoute::Answer() {
  auto fighting = phase.Characters;
  // Only those with a position may speak. They are filtered in a copy, so the phase keeps all its
  // characters.
  std::erase_if(fighting, [](auto& character) { return !character->Position; });
  auto speaker = OneWhoStands(fighting);
  if (speaker.empty()) co_return;
  // The two lines alternate with the steps: step 4 plays MazeSelect1, step 5 MazeSelect2.
  bool isEven = phase.Progress->CurrentStep % 2 == 0;
  co_await audio.PlayCharacterVoice(
      speaker, isEven ? CharacterSystemVoiceTypes::MazeSelect1 : CharacterSystemVoiceTypes::MazeSelect2);
}

/// Who has set out is under way for a moment at least, and turns back when the server has not heard of it.
Task<> MazeRoute::Go() {
  constexpr double Way = 0.6;
  View.Update([](auto& route) { route.HasSetOut = true; });
  auto answering = Answer();
  co_await Delay(Way);
  // The command waits for both the delay and the answer, so the way lasts at least 0.6 seconds,
  // and longer if the answer does.
  co_await std::move(answering);
  if (!co_await maze.PostCommand(SelectOptionCommand{chosen}))
    View.Update([](auto& route) { route.HasSetOut = false; });
}

Task<> MazeRoute::OpenReward(std::size_t place) {
  if (place < View->Rewards.size())
    co_await details.OpenDetailWindow(View->Rewards[place], {.JumpFrom = JumpTypes::Maze, .DisableItemLocation = true});
}

// ---- Relics

void MazeRelics::Show(const RelicSelectionPhaseData& phase) {
  std::vector<MazeRelicChoice> choices;
  for (auto& option : phase.Options) {
    choices.push_back({.OptionId = option->OptionId,
                       .Icon = IconOfRelic(*option),
                       .CategoryIcon = IconOfRelicCategory(option->Category),
                       .Name = option->Name,
                       .Detail = option->Description});
  }
  // Places on the screen needn't follow the order of the phase, so a relic is chosen by its
  // OptionId and not by its place.
  View = Shuffle(std::move(choices));
}
Task<> MazeRelics::Choose(i32 optionId) { co_await maze.PostCommand(SelectOptionCommand{optionId}); }

// ---- The shop

MazeCommodity CommodityOf(const ShopOption& option, i32 ore) {
  auto price = option.PriceDiscounted ? *option.PriceDiscounted : option.Price;
  // Whether it is too dear depends on the discounted price where there is one. Ore that exactly
  // equals the price is enough.
  MazeCommodity commodity{.OptionId = option.OptionId,
                          .Icon = IconOfRelic(option),
                          .Name = option.Name,
                          .Detail = option.Description,
                          .Price = ToUiString(price, true),
                          .IsPurchased = option.IsPurchased,
                          .IsTooDear = price > ore};
  if (option.PriceDiscounted) {
    commodity.FullPrice = ToUiString(option.Price, true);
    // A full price of 0 would otherwise be a division by zero below.
    auto whole = std::max<i64>(1, option.Price);
    // The percentage is rounded up: from 300 to 200 is 33.3 percent and shows as 34%OFF. The
    // product is computed in 64 bits so that large prices don't overflow it.
    commodity.Discount = fmt::format("{}%OFF", (100 * i64(option.Price - price) + whole - 1) / whole);
  }
  return commodity;
}

void MazeShop::Show(const ShopPhaseData& phase, i32 ore) {
  std::vector<MazeCommodity> commodities;
  // Whether something is too dear is settled here with the ore of this moment; other ore needs
  // another Show.
  for (auto& option : phase.Options) commodities.push_back(CommodityOf(*option, ore));
  View = std::move(commodities);
}
Task<> MazeShop::Buy(std::size_t place) {
  if (place >= View->size()) co_return;
  auto commodity = View->at(place);
  // This is tested first, so that something already bought says so even when it would also be too
  // dear. Neither warning sends a command.
  if (commodity.IsPurchased) co_return toast.ThrowWarning("購入済みです");
  if (commodity.IsTooDear) co_return toast.ThrowWarning("購入できません");
  if (co_await maze.PostCommand(SelectOptionCommand{commodity.OptionId})) toast.ThrowMessage("購入しました");
}
Task<> MazeShop::Leave() { co_await maze.PostCommand(GoNextCommand()); }

// ---- Something happens

void MazeEvent::Show(const EncounterDecisionPhaseData& phase) {
  // Plays is carried over unchanged, since a decision has no effect to play.
  MazeEventView event{.Title = phase.Title, .Body = phase.Body, .Plays = View->Plays};
  for (auto& option : phase.Options) event.Options.push_back({option->OptionId, option->Text});
  View = std::move(event);
}
void MazeEvent::Show(const EncounterOutcomePhaseData& phase) {
  // Plays grows by one only when there is an effect: 2 becomes 3 with one and stays 2 without. The
  // count therefore changes even if the same effect comes twice in a row. The old View is read
  // before the new one replaces it.
  View = MazeEventView{.Title = phase.Title,
                       .Body = phase.Body,
                       .Outcome = phase.Outcome,
                       .IsOutcome = true,
                       .IsSuccess = phase.IsSuccess,
                       .Effect = phase.VfxAssetId.empty() ? "" : AcquireAnimationAssetKey(phase.VfxAssetId),
                       .Plays = View->Plays + !phase.VfxAssetId.empty()};
}
Task<> MazeEvent::Choose(i32 optionId) { co_await maze.PostCommand(SelectOptionCommand{optionId}); }
Task<> MazeEvent::Next() { co_await maze.PostCommand(GoNextCommand()); }

// ---- Help

void MazeHelp::Show(const HelpOptionPhaseData& phase) {
  // Where both are offered, the attributes are asked for.
  bool byAttribute = std::ranges::any_of(phase.Options, [](auto& option) { return bool(option->CharacterAttribute); });
  MazeHelpView help;
  for (auto& option : phase.Options) {
    MazeHelpView::Kind kind{.OptionId = option->OptionId, .CanSelect = option->CanSelect};
    if (byAttribute) {
      auto attribute = option->CharacterAttribute;
      // This relies on the order of CharacterAttributes, with Cute as the last that is shown.
      // Options without an attribute are dropped here too, even if they have a character type.
      if (!attribute || *attribute > CharacterAttributes::Cute) continue;  // those have no signs
      kind.Name = TextDefinition::CharacterAttribute(*attribute);
      kind.Picture = AcquireAttributeTextureKey(*attribute);
    } else {
      if (!option->CharacterType) continue;
      kind.Name = TextDefinition::CharacterType(*option->CharacterType);
      kind.Picture = AcquireCharacterTypeTextureKey(EnumToAssetId::From(*option->CharacterType));
    }
    help.Kinds.push_back(std::move(kind));
  }
  View = std::move(help);
}

void MazeHelp::Show(const HelpDecisionPhaseData& phase) {
  constexpr auto Most = GameConst::PartyCharacterOrganizableCount;
  auto fighting = std::ranges::count_if(phase.Characters, [](auto& character) { return bool(character->Position); });
  // Starting from an empty view means that Helpers and the Kinds of the other Show are never
  // filled together.
  MazeHelpView help;
  for (auto& option : phase.Options) {
    auto master = ref<CharacterMaster>(option->CharacterMasterId).Find();
    // A helper whose character isn't in the master data is left out, and the others are still
    // offered.
    if (!master) continue;
    bool isRental = !option->UserName.Empty();
    // A user name marks the helper as borrowed from another player. The button says that the
    // helper joins while fewer than Most have a position, and from then on that they replace
    // someone.
    help.Helpers.push_back({.OptionId = option->OptionId,
                            .Icon = IconOfStudent(*master, {.CharacterRarity = option->Rarity,
                                                            .TasukiType = isRental ? IconPartTasukiTypes::Support
                                                                                   : IconPartTasukiTypes::None,
                                                            .Level = option->Level}),
                            .Name = master->Name,
                            .Power = ToUiString(option->CombatPower),
                            .ButtonText = fighting < Most ? "加入" : "交代",
                            .UserName = option->UserName,
                            .IsRental = isRental});
  }
  View = std::move(help);
}
Task<> MazeHelp::Choose(i32 optionId) { co_await maze.PostCommand(SelectOptionCommand{optionId}); }
// Declining help isn't one of the phase's options, so it goes on without an id, as leaving the
// shop does.
Task<> MazeHelp::Leave() { co_await maze.PostCommand(GoNextCommand()); }
