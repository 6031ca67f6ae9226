#include "api/endpoints/character.h"

#include <numeric>

#include "api/records/all.h"
#include "base/random.h"
#include "standin/answers/answers.h"
#include "standin/drawing.h"
#include "standin/goods.h"
#include "standin/progress.h"
#include "standin/status.h"

namespace standin {

namespace {

constexpr int LinkSlotGems = 500, PieceOfAnyCard = 50, GearsOfAModule = 3;
constexpr int LevelResetGems = 100, MoneyOfAGearLock = 10'000;
constexpr auto LinkSlotRest = std::chrono::hours(24);

constexpr double ChanceOfRank[] = {0, 0.03, 0.09, 0.18, 0.3, 0.4};  // none, S, A, B, C, D

i32 LevelLimit(Call& call, const Character& character) {
  return call.world.With<&CharacterLevelLimitMaster::Rarity>(static_cast<i64>(character.CharacterRarity))->MaxLevel;
}

Price PriceOfLevels(Call& call, i32 from, i32 to) {
  Price price;
  for (auto level = from; level < to; ++level) {
    auto step = Known(call.world.With<&CharacterLevelMaster::Level>(level));
    price.AddItem(step->ItemMasterId1, step->Quantity1);
    price.AddItem(step->ItemMasterId2, step->Quantity2);
    price.money += *step->Money;
  }
  return price;
}

/// Whoever says from which level must know it: otherwise it has been done before.
void LevelUp(Call& call, i64 characterId, i32 from, i32 to) {
  auto character = call.player.Find<Character>(characterId);
  if (call.player.With<&LevelLinkSlot::CharacterMasterId>(character->CharacterMasterId)) {
    throw Refusal{"level", "レベルリンク中の生徒は、強化できません。"};
  }
  if ((from && from != character->Level) || to <= character->Level || to > LevelLimit(call, *character)) {
    throw Refusal{"level", "レベルを上げることができません。"};
  }
  Pay(call, PriceOfLevels(call, character->Level, to));
  Count(call, MissionConditionTypes::CharacterEnhancedItemCount, to - character->Level);
  call.player.Edit(character, [&](Character& c) { c.Level = to; });
  RefreshCombatPower(call.world, call.player, {character});
}

Things ResetLevel(Call& call, i64 characterId) {
  auto character = call.player.Find<Character>(characterId);
  if (character->Level <= 1) throw Refusal{"level", "レベルを下げることができません。"};
  Pay(call, {.gems = LevelResetGems});
  Things received;
  auto price = PriceOfLevels(call, 1, character->Level);
  call.player.Edit(character, [](Character& c) { c.Level = 1; });
  std::map<i64, i64> items;
  for (auto& [item, quantity] : price.items) items[item] += quantity;
  for (auto& [item, quantity] : items) Give(call, received, ThingTypes::Item, item, quantity);
  if (price.money) Give(call, received, ThingTypes::Money, 0, price.money);
  RefreshCombatPower(call.world, call.player, {character});
  RefreshLevelLink(call.world, call.player);
  return received;
}

one<BooleanResult> LevelUpSkill(Call& call, i64 characterId, i64 skillId) {
  auto character = call.player.Find<Character>(characterId);
  auto skill = Known(call.player.With<&CharacterSkill::CharacterSkillMasterId>(skillId));
  if (skill->CharacterMasterId != character->CharacterMasterId)
    throw Refusal{"level", "この生徒のスキルではありません。"};
  auto master = call.world.Find<SkillMaster>(call.world.Find<CharacterSkillMaster>(skillId)->SkillMasterId);
  auto limit = master->DefaultMaxLevel + std::max(0, *character->OperatingSystemLevel - 1);
  if (skill->Level >= limit) throw Refusal{"level", "スキルはすでに最大レベルです。"};
  Price price;
  for (auto& step :
       call.world.AllWith<&SkillLevelMaster::SkillLevelPatternMasterId>(master->SkillLevelPatternMasterId)) {
    if (step->Level == skill->Level) price.AddItem(step->ItemMasterId, step->Quantity);
  }
  Pay(call, price);
  call.player.Edit(skill, [](CharacterSkill& s) { ++s.Level; });
  RefreshCombatPower(call.world, call.player, {character});
  Count(call, MissionConditionTypes::CharacterSkillEnhancedItemCount);
  return Done();
}

one<BooleanResult> LevelUpOperatingSystem(Call& call, i64 characterId) {
  auto character = call.player.Find<Character>(characterId);
  auto step = Known(call.world.With<&OperatingSystemLevelMaster::Level>(*character->OperatingSystemLevel));
  Price price;
  price.AddItem(step->ItemMasterId1, step->Quantity1);
  if (step->ItemMasterId2) price.AddItem(*step->ItemMasterId2, *step->Quantity2);
  Pay(call, price);
  call.player.Edit(character, [](Character& c) { c.OperatingSystemLevel = *c.OperatingSystemLevel + 1; });
  return Done();
}

/// The items must be those of this student; late steps take cards of any student with the same attribute, in portions.
one<BooleanResult> BreakLimit(Call& call, i64 characterId, const UsingRarityupParametersPayload& payload) {
  auto& [world, player, now, everyone] = call;
  auto character = player.Find<Character>(characterId);
  auto style = world.Find<CharacterMaster>(character->CharacterMasterId);
  auto step = Known(world.First<CharacterLimitBreakMaster>([&](auto& row) {
    return row.DefaultRarity == style->DefaultRarity && row.Rarity == character->CharacterRarity;
  }));
  Price price;
  i64 cards = 0;
  for (auto& used : payload.UsingRarityupItems) {
    auto card = world.With<&CharacterLimitBreakItemMaster::ItemMasterId>(used->ItemMasterId);
    auto other = world.Find<CharacterMaster>(card->CharacterMasterId);
    bool fits = other->Id == style->Id || (step->ConsumeAnyCharacterAllowed && other->Attribute == style->Attribute &&
                                           used->Quantity % PieceOfAnyCard == 0);
    if (!fits || used->Quantity <= 0) throw Refusal{"card", "このカードは使えません。"};
    price.AddItem(used->ItemMasterId, used->Quantity);
    cards += used->Quantity;
  }
  if (cards != step->Quantity) throw Refusal{"card", "カードの枚数が合いません。"};
  Pay(call, price);
  player.Edit(character,
              [](Character& c) { c.CharacterRarity = CharacterRarities(static_cast<int>(c.CharacterRarity) + 1); });
  RefreshCombatPower(world, player, {character});
  Count(call, MissionConditionTypes::OverLimitCount);
  Count(call, MissionConditionTypes::ReachedCharacterRarityup);
  return Done();
}

one<BooleanResult> GivePresents(Call& call, i64 characterId, const AffectionPresentPayload& payload) {
  auto& [world, player, now, everyone] = call;
  auto character = player.Find<Character>(characterId);
  auto favorites =
      world.AllWith<&CharacterFavoriteAffectionItemMaster::CharacterMasterId>(character->CharacterMasterId);
  Price price;
  i64 points = 0;
  for (auto& present : payload.Presents) {
    auto worth = Known(world.With<&CharacterAffectionPointMaster::ItemMasterId>(present->ItemMasterId));
    bool isFavorite = std::ranges::any_of(favorites, [&](auto& f) { return f->ItemMasterId == present->ItemMasterId; });
    points += i64(present->Quantity) * (isFavorite ? worth->FavoritePoint : worth->NormalPoint);
    price.AddItem(present->ItemMasterId, present->Quantity);
  }
  if (price.items.empty()) throw Refusal{"present", "贈りものを選んでください。"};
  Pay(call, price);
  AddAffection(call, character, static_cast<i32>(points), AffectionActionType::Present);
  Count(call, MissionConditionTypes::PresentForCharacterCount);
  return Done();
}

// ---- The level link

one<BooleanResult> OpenLinkSlot(Call& call, i32 position) {
  auto link = call.player.Only<LevelLink>();
  if (position != link->MaxSlot + 1) throw Refusal{"link", "一つ前のスロットを先に解放してください"};
  if (position > std::ssize(call.player.All<Character>()) - LinkLeaders) {
    throw Refusal{"link", "所持キャラクターの数が足りないため、スロットの解放ができません"};
  }
  Pay(call, {.gems = LinkSlotGems});
  call.player.Edit(link, [&](LevelLink& l) { l.MaxSlot = position; });
  call.player.Add(LevelLinkSlot{.LevelLinkId = link->Id, .Position = position});
  return Done();
}

one<BooleanResult> SetLinkSlot(Call& call, i32 position, i64 characterId) {
  auto slot = Known(call.player.With<&LevelLinkSlot::Position>(position));
  auto character = call.player.Find<Character>(characterId);
  if (slot->CharacterMasterId || (slot->FinishCoolTime && *slot->FinishCoolTime > call.now)) {
    throw Refusal{"link", "このスロットはまだ使えません。"};
  }
  if (call.player.With<&LevelLinkSlot::CharacterMasterId>(character->CharacterMasterId) ||
      call.player.With<&LevelLinkSyncLevel::CharacterMasterId>(character->CharacterMasterId)) {
    throw Refusal{"link", "この生徒は、もうリンクしています。"};
  }
  call.player.Edit(slot, [&](LevelLinkSlot& s) { s.CharacterMasterId = i64(character->CharacterMasterId); });
  RefreshLevelLink(call.world, call.player);
  Count(call, MissionConditionTypes::LevelLinkCharacterSetCount);
  return Done();
}

one<BooleanResult> EmptyLinkSlot(Call& call, i32 position) {
  auto slot = Known(call.player.With<&LevelLinkSlot::Position>(position));
  if (!slot->CharacterMasterId) throw Refusal{"link", "このスロットには、だれもいません。"};
  auto character = call.player.With<&Character::CharacterMasterId>(*slot->CharacterMasterId);
  call.player.Edit(slot, [&](LevelLinkSlot& s) {
    s.CharacterMasterId = std::nullopt;
    s.FinishCoolTime = call.now + LinkSlotRest;
  });
  RefreshLevelLink(call.world, call.player);
  RefreshCombatPower(call.world, call.player, {character});
  return Done();
}

/// Once its leaders have reached its limit, the link can be locked: from then on its level is paid for (`RaiseLink`).
one<BooleanResult> LockLink(Call& call) {
  auto link = call.player.Only<LevelLink>();
  auto leaders = call.player.All<LevelLinkSyncLevel>();
  bool isThere = std::ssize(leaders) >= LinkLeaders &&
                 std::ranges::all_of(leaders, [&](auto& leader) { return leader->Level >= link->MaxLevel; });
  if (!link->IsLock && !isThere) throw Refusal{"link", "リンクの上限まで、まだ届いていません。"};
  call.player.Edit(link, [](LevelLink& l) { l.IsLock = true; });
  RefreshCombatPower(call.world, call.player, call.player.All<Character>());
  return Done();
}

one<BooleanResult> RaiseLink(Call& call) {
  auto link = call.player.Only<LevelLink>();
  if (!link->IsLock || link->MaxLevel >= link->UpperLevel) throw Refusal{"link", "これ以上、上げることができません。"};
  auto step = Known(call.world.With<&LevelLinkLimitBreakMaster::Level>(link->MaxLevel));
  Price price{.money = *step->Money};
  price.AddItem(step->ItemMasterId1, step->Quantity1);
  Pay(call, price);
  call.player.Edit(link, [](LevelLink& l) { ++l.MaxLevel; });
  RefreshCombatPower(call.world, call.player, call.player.All<Character>());
  return Done();
}

// ---- Modules

one<BooleanResult> LevelUpModule(Call& call, i64 moduleId, opt<i32> to) {
  auto module = call.player.Find<Module>(moduleId);
  auto target = to ? *to : module->Level + 1;
  auto rowOf = [&](i32 level) {
    return Known(
        call.world.First<ModuleLevelMaster>([&](auto& row) { return row.Tier == module->Tier && row.Level == level; }));
  };
  rowOf(target);  // the tier must go that far
  if (target <= module->Level) throw Refusal{"level", "レベルを上げることができません。"};
  Price price;
  for (auto level = module->Level; level < target; ++level) {
    auto step = rowOf(level);
    if (step->UseItem1MasterId) price.AddItem(*step->UseItem1MasterId, *step->UseItem1Quantity);
    price.money += *step->UseMoney;
  }
  Pay(call, price);
  call.player.Edit(module, [&](Module& m) { m.Level = target; });
  RefreshCombatPower(call.world, call.player, {call.player.Find<Character>(module->CharacterId)});
  Count(call, MissionConditionTypes::ModuleEnhanceCount);
  return Done();
}

one<BooleanResult> RaiseModuleTier(Call& call, i64 moduleId) {
  auto module = call.player.Find<Module>(moduleId);
  auto type = call.world.Find<ModuleMaster>(module->ModuleMasterId)->CharacterType;
  bool isReady = !call.world.First<ModuleLevelMaster>(
      [&](auto& row) { return row.Tier == module->Tier && row.Level > module->Level; });
  if (!isReady) throw Refusal{"tier", "モジュールのレベルが足りません。"};
  auto step = Known(call.world.First<ModuleTierMaster>(
      [&](auto& row) { return row.CharacterType == type && row.Tier == module->Tier && row.UseItem1MasterId; }));
  Price price{.money = *step->UseMoney};
  price.AddItem(*step->UseItem1MasterId, *step->UseItem1Quantity);
  Pay(call, price);
  call.player.Edit(module, [](Module& m) { ++m.Tier, m.Level = 1; });
  RefreshCombatPower(call.world, call.player, {call.player.Find<Character>(module->CharacterId)});
  Count(call, MissionConditionTypes::ModuleRankupCount);
  return Done();
}

/// Draws first the kind, by its own rate, and then how good it is. Kinds without a rate are never drawn.
one<ModuleGearEffectMaster> DrawEffect(const GameWorld& world) {
  auto kinds = world.Where<ModuleGearMaster>([](auto& kind) { return kind.Rate > 0; });
  auto kind = Drawn(kinds, [](auto& k) { return k->Rate; });
  auto effects = world.AllWith<&ModuleGearEffectMaster::ModuleGearMasterId>(kind->Id);
  return Drawn(effects, [](auto& effect) { return ChanceOfRank[static_cast<std::size_t>(effect->Rank)]; });
}

/// Draws new effects for the gears that are not locked, and answers these. They count once the player accepts them.
list<one<ModuleGearResult>> CustomGears(Call& call, i64 moduleId, i64 itemId, const list<i64>& locked) {
  auto& [world, player, now, everyone] = call;
  auto module = player.Find<Module>(moduleId);
  auto item = Known(world.Find<ModuleGearItemMaster>(itemId));
  auto gears = player.AllWith<&ModuleGear::ModuleId>(module->Id);
  auto isLocked = [&](const one<ModuleGear>& gear) { return std::ranges::find(locked, gear->Id) != locked.end(); };
  if (std::ranges::count_if(gears, isLocked) != std::ssize(locked) || std::ssize(locked) >= GearsOfAModule) {
    throw Refusal{"gear", "ロックするギアを選びなおしてください。"};
  }
  Price price{.money = MoneyOfAGearLock * std::ssize(locked)};
  price.AddItem(item->ItemMasterId, item->Quantity);
  Pay(call, price);
  Count(call, MissionConditionTypes::GearCustomTryCount);

  auto& draw = player.Remember().Gears;
  draw = {.ModuleId = module->Id, .ItemId = item->Id, .EffectIds = {}};
  list<one<ModuleGearResult>> results;
  for (int order = 1; order <= GearsOfAModule; ++order) {
    auto gear = std::ranges::find(gears, order, [](auto& g) { return g->Order; });
    bool stays = gear != gears.end() && isLocked(*gear);
    if (gear != gears.end()) player.Edit(*gear, [&](ModuleGear& g) { g.IsLocked = stays; });
    auto effect = stays ? world.Find<ModuleGearEffectMaster>((*gear)->ModuleGearEffectMasterId) : DrawEffect(world);
    draw.EffectIds.push_back(effect->Id);
    if (stays) continue;
    auto master = world.Find<ModuleGearMaster>(effect->ModuleGearMasterId);
    results.push_back(ModuleGearResult{order, master->Title, master->EffectType,
                                       effect->EffectValue * (1 - item->LossRate), effect->Rank});
  }
  return results;
}

one<BooleanResult> AcceptGears(Call& call, i64 moduleId) {
  auto& player = call.player;
  auto draw = std::exchange(player.Remember().Gears, {});
  if (draw.ModuleId != moduleId) throw Refusal{"gear", "ギアを選びなおしてください。"};
  auto gears = player.AllWith<&ModuleGear::ModuleId>(moduleId);
  for (std::size_t i = 0; i < draw.EffectIds.size(); ++i) {
    auto order = static_cast<i32>(i) + 1;
    auto found = std::ranges::find(gears, order, [](auto& g) { return g->Order; });
    auto gear = found == gears.end() ? player.Add(ModuleGear{.ModuleId = moduleId, .Order = order}) : *found;
    if (gear->IsLocked) continue;
    player.Edit(gear, [&](ModuleGear& g) {
      g.ModuleGearEffectMasterId = draw.EffectIds[i];
      g.ModuleGearItemMasterId = draw.ItemId;
    });
  }
  RefreshCombatPower(call.world, player, {player.Find<Character>(player.Find<Module>(moduleId)->CharacterId)});
  return Done();
}

}  // namespace

void AddCharacterAnswers(Routes& routes) {
  routes.On(PostApiCharacterLevelup, [](Call& call, i64 character, opt<i32> from, opt<i32> to) {
    LevelUp(call, character, *from, to ? *to : call.player.Find<Character>(character)->Level + 1);
    RefreshLevelLink(call.world, call.player);
    return Done();
  });
  routes.On(PostApiCharacterLevelups, [](Call& call, const list<one<UsingLevelupParametersPayload>>& all) {
    for (auto& one : all) LevelUp(call, one->CharacterId, one->fromLevel, one->toLevel);
    RefreshLevelLink(call.world, call.player);
    Count(call, MissionConditionTypes::LevelLinkEnhanceCount);
    return Done();
  });
  routes.On(PostApiCharacterLevelReset, ResetLevel);
  routes.On(PostApiCharacterSkillsLevelup, LevelUpSkill);
  routes.On(PostApiCharacterOperatingSystemLevelUp, LevelUpOperatingSystem);
  routes.On(PostApiCharacterRarityActivate, BreakLimit);
  routes.On(PostApiCharactersPresent, GivePresents);
  routes.On(PostApiCharacterCostume, [](Call& call, opt<i64> base, opt<i64> style) {
    auto student = Known(call.player.With<&CharacterBase::CharacterBaseMasterId>(*base));
    Known(call.player.With<&Character::CharacterMasterId>(*style));
    if (call.world.Find<CharacterMaster>(*style)->CharacterBaseMasterId != *base)
      throw Refusal{"costume", "この衣装には着がえられません。"};
    call.player.Edit(student, [&](CharacterBase& b) { b.CostumeCharacterMasterId = *style; });
    return Done();
  });

  routes.On(PostApiCharacterLevelLinkOpen, OpenLinkSlot);
  routes.On(PostApiCharacterLevelLinksSet, SetLinkSlot);
  routes.On(PostApiCharacterLevelLinksRemove, EmptyLinkSlot);
  routes.On(PostApiCharacterLevelLinksLock, LockLink);
  routes.On(PostApiCharacterLevelLinkUnlock, RaiseLink);

  routes.On(PostApiModulesLevelUp, LevelUpModule);
  routes.On(PostApiModulesTierUp, RaiseModuleTier);
  routes.On(PostApiModulesGearsCustom,
            [](Call& call, i64 module, opt<i64> item) { return CustomGears(call, module, *item, {}); });
  routes.On(PostApiModulesGearsCustomAndLockSetting, [](Call& call, const ModuleCustomPayload& payload) {
    return CustomGears(call, payload.ModuleId, payload.ModuleItemMasterId, payload.LockModuleGearIds);
  });
  routes.On(PostApiModulesGearsAccept, AcceptGears);
}

}  // namespace standin
