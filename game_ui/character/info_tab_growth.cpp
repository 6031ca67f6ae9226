/*
 * Raises a student's level ahead of the server: LevelUp and Rise put levels into the batch `rises`
 * and show the gains beside the old numbers, and the batch hands its levels to PostLevelUps. The
 * windows for many levels, a reset or a limit break first await Flush, so that bought levels are
 * sent before they open. The methods build their parts in `view`, and the player sees them once it
 * is assigned to `View`. `quiet` holds notifications back from the first raise until the show is
 * over and the batch is sent.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/item.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/at_end.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "game_ui/character/info_tab.h"
#include "game_ui/growth/growth.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/shop/shop.h"

// How a student grows where her numbers stand: levels at once, and the windows for all else.

namespace Sounds = AudioSoundEffectTypes;

namespace {

// In seconds: how long CelebrateLevelUp waits before the new numbers replace the old ones.
constexpr double WhileSheShines = 0.6;

/// The show of a limit break: what is seen and heard in each of its parts, and for how long.
constexpr struct {
  NewRarityPhases Phase;
  const char* Sound;
  // The four rows add up to 3.9 seconds, the time that ShowNewRarity keeps its caller waiting.
  double Seconds;
} Shows[] = {{NewRarityPhases::Begun, Sounds::LimitBreakStart, 0.4},
             {NewRarityPhases::Told, Sounds::LimitBreakText, 0.9},
             {NewRarityPhases::Trembling, Sounds::LimitBreakRarity, 0.7},
             {NewRarityPhases::Reached, "", 1.9}};

std::vector<InfoTab::CostModel> CostsOf(IMemoryDB& db, const LevelUpBatch& rises, const Price& price) {
  std::vector<InfoTab::CostModel> costs;
  // Each count is set against what `rises` has left, not against the bare store, so levels that
  // are bought but not yet sent are already taken off.
  for (auto& [item, quantity] : price.Items) {
    auto icon = StyleCardIconOf(db, item, {}, 0, IconEmptyTypes::None);
    costs.push_back({std::move(icon), CountText(quantity, rises.StockLeft(item))});
  }
  if (price.Money) {
    costs.push_back({{.MainArgs = IconExtraItemArgs{.ExtraItemType = ExtraItemTypes::Money}},
                     CountText(price.Money, rises.MoneyLeft())});
  }
  return costs;
}

}  // namespace

// ---- Levels

void InfoTab::ShowLevelUps() {
  // An empty model has IsActive false. Without an owned student, or while she is shown at a
  // quest's level, there is nothing to buy.
  if (!student || view.Restricted.IsOn) return void(view.LevelUps = {});
  LevelUpModel model{.IsActive = true};
  auto now = Now();
  // With a level link the part stays active, but without costs and with CanExecute false, so
  // LevelUp refuses.
  if (levelLink.Retrieve(now).Type == LevelLinkTypes::None) {
    auto price = PriceOfLevelUp(db, now);
    model.IsMax = !price;
    if (price) {
      model.Costs = CostsOf(db, rises, *price);
      model.CanExecute = rises.CanPay(*price);
    }
    bool isTold = tutorials.HasCleared(TutorialStageTypes::StyleBulkLevelUp);
    // The offer of many levels comes after a single raise, or for as long as its tutorial isn't
    // cleared.
    if (model.CanExecute && (isRaising || !isTold)) {
      auto reach = rises.ReachFrom(now.Level, LevelLimitOf(db, now));
      // One level is what the plain button does. From level 10, a reach of 11 makes no offer,
      // while a reach of 12 sets BulkLevel to 12. Without an offer BulkLevel stays 0, which
      // OpenBulkEnhancementWindow takes as nothing to ask.
      if (reach.Level - now.Level > 1) {
        model.Level = now.Level;
        model.BulkLevel = reach.Level;
        model.BulkCosts = CostsOf(db, rises, reach.Cost);
      }
      model.BulkStays = !isTold;
    }
  }
  view.LevelUps = std::move(model);
}

void InfoTab::LevelUp() {
  if (!student) return;
  // Rise recomputes CanExecute after each raise, so quick taps are checked against what the
  // earlier ones have left.
  if (!view.LevelUps.CanExecute) return toast.ThrowWarning(NotEnoughMaterial);
  isRaising = true;
  Sound::Cues()(Sounds::EnhanceLevel);
  // Now() counts the levels still waiting in the batch, so two quick taps at level 10 ask for 11
  // and then 12, without waiting for the server.
  Rise(Now().Level + 1);
}

void InfoTab::Rise(i32 toLevel) {
  // A further raise during the show keeps the pause that is already held.
  if (!quiet) quiet.emplace(notifications.Pause());
  // This must come first: the money, the gains and the next price below are all read from the
  // batch.
  rises.Raise(*student, toLevel);
  news.MoneyLeft(rises.MoneyLeft());
  ShowGain("LEVEL UP");
  ShowLevelUps();
  View = view;
  celebration.Run([this] { return CelebrateLevelUp(); }).Forget();
}

/// What has changed, beside the old numbers: they stay until she has shone.
void InfoTab::ShowGain(std::string text) {
  Sound::Cues()(Sounds::Limitbreak);
  auto result = StatusNow();
  // Zero and losses give an empty text: from 100 to 120 shows a gain of 20, from 120 to 120 shows
  // nothing.
  auto more = [](i64 difference) { return difference > 0 ? "+" + ToUiString(difference, true) : ""; };
  auto critical = result.CriticalRate - shown.CriticalRate;
  // Rise leaves `shownLevel` alone, so gains add up while she shines: with 10 shown, a first tap
  // gives 1 and a second gives 2.
  auto level = levelLink.Retrieve(Now()).Level;
  view.Gain = GainModel{
      .Step = ++step,
      .Text = std::move(text),
      .Level = more(level - shownLevel),
      .Rows = {more(result.Hp - shown.Hp), more(result.Attack - shown.Attack), more(result.Defence - shown.Defence),
               critical >= 0.005 ? "+" + ShareText(critical) + "%" : "", more(result.Speed - shown.Speed),
               more(result.ActionPoint - shown.ActionPoint), more(result.PassivePoint - shown.PassivePoint)}};
}

Task<> InfoTab::CelebrateLevelUp() {
  co_await Delay(WhileSheShines);
  ShowGrown(CharacterVoiceTypes::EnhanceLevel);
  // If levels are still unsent the pause stays, and TakeIn ends it after the post.
  if (!rises.IsPending()) quiet.reset();
}

void InfoTab::ShowGrown(CharacterVoiceTypes line) {
  news.Says(line);
  ShowOwned();
  view.Status.HasGrown = true;
  ShowLevelUps();
  ShowLimitBreak();
  View = view;
  news.Grown();
  news.Reached(GuidePerformanceAt::CharacterCompleteLevelUp);
}

/// The store holds what the server says. While she still shines her numbers wait for the end of that.
void InfoTab::TakeIn() {
  news.MoneyLeft(rises.MoneyLeft());
  news.Grown();
  if (!celebration.IsRunning()) {
    quiet.reset();
    return Refresh();
  }
  // Only prices and the limit break follow the store here. CelebrateLevelUp still has to show the
  // rest, and it decides about `quiet` itself.
  ShowLevelUps();
  ShowLimitBreak();
  View = view;
}

Task<bool> InfoTab::PostLevelUps(std::vector<LevelUpBatch::Rise> levels) {
  // One request carries a whole rise, From and To, and each waits for the one before. The first
  // failure ends the loop; rises already accepted are not taken back here.
  for (auto& rise : levels) {
    auto raised = co_await api(PostApiCharacterLevelup, rise.CharacterId, opt<i32>(rise.From), opt<i32>(rise.To));
    if (HasFailed(toast, raised, "レベルアップできませんでした")) co_return false;
  }
  if (!tutorials.HasCleared(TutorialStageTypes::LevelUp)) {
    co_await PostTutorialProgress(api, tutorials.TryGetTutorialMaster(TutorialStageTypes::LevelUp));
  }
  co_return true;
}

Task<> InfoTab::OpenBulkEnhancementWindow() {
  // Copied before Flush, because a post can reach TakeIn, which rebuilds LevelUps.
  auto most = view.LevelUps.BulkLevel;
  if (!most) co_return;
  auto silence = notifications.Pause();
  co_await Flush();
  BulkEnhanceArgs question{.CharacterId = student->Id,
                           .UpperLimitOfLevelUp = most,
                           .DisableCancel = !tutorials.HasCleared(TutorialStageTypes::StyleBulkLevelUp)};
  auto level = co_await Open(navigator, std::move(question), IGameNavigator::DoNotCloseExisting);
  // No answer, or a level she already has, changes nothing. At level 10 an answer of 15 becomes a
  // single Rise of five levels.
  if (!level || *level <= Now().Level) co_return;
  // Takes back the offer of many levels until the next single raise, once the tutorial is cleared.
  isRaising = false;
  Sound::Cues()(Sounds::BulkEnhanceStart);
  Rise(*level);
  // Sent at once, while `silence` still holds.
  co_await Flush();
}

Task<> InfoTab::OpenLevelResetWindow() {
  if (view.Status.IsResetLocked) co_return toast.ThrowWarning("LEVEL2以上からリセット可能です");
  co_await Flush();
  auto answer = co_await Open(navigator, LevelResetArgs{student->Id}, IGameNavigator::DoNotCloseExisting);
  // After the move to the shop the next line returns, since nothing was reset.
  if (answer == LevelResetResults::Shop) co_await MoveTo(navigator, ShopArgs{});
  if (answer != LevelResetResults::LevelReset) co_return;
  {
    // The braces let go of the block before Refresh, and also when the request fails.
    auto block = touchBlock.Hold();  // a level that is bought now would go on from one that she no longer has
    if (HasFailed(toast, co_await api(PostApiCharacterLevelReset, student->Id))) co_return;
  }
  isRaising = false;
  Refresh();
  news.Grown();
}

// ---- Rarity

void InfoTab::ShowLimitBreak() {
  if (!student || view.Restricted.IsOn) return void(view.LimitBreak = {});
  LimitBreakModel model{.IsActive = true};
  auto next = LimitBreakOf(db, *student);
  model.IsMax = !next;
  if (next) {
    model.HasBadge = ::CanLimitBreak(db, *student);
    auto card = StyleCardOf(db, *student);
    if (next->ConsumeAnyCharacterAllowed) {
      // Here the window may be opened whatever HasBadge says, and the icon stands for her
      // attribute, without a card or a count. In the other branch CanExecute follows HasBadge.
      model.CanExecute = true;
      constexpr int Portion = GameConst::LimitBreakRequiredAttributeStyleCardQuantity;
      model.AnyCardText = fmt::format("同属性カード必要数\n{}＋{}", Portion, Portion);
      model.Costs = {{StyleCardIconOf(db, 0, style->Attribute, 0, IconEmptyTypes::Empty), ""}};
    } else {
      model.CanExecute = model.HasBadge;
      auto icon = StyleCardIconOf(db, card, style->Attribute, 0, IconEmptyTypes::Empty);
      model.Costs = {{std::move(icon), CountText(next->Quantity, StockOf(db, card))}};
    }
  }
  view.LimitBreak = std::move(model);
}

Task<> InfoTab::OpenLimitBreakWindow() {
  if (!view.LimitBreak.CanExecute) co_return toast.ThrowWarning(NotEnoughMaterial);
  auto silence = notifications.Pause();
  co_await Flush();
  // Kept now, since the window changes her record, and ShowNewRarity needs both rarities.
  auto before = student->CharacterRarity;
  LimitBreakArgs question{.CharacterId = student->Id,
                          .DisableCancel = !tutorials.HasCleared(TutorialStageTypes::CharacterLimitBreak)};
  if (!co_await Open(navigator, std::move(question), IGameNavigator::DoNotCloseExisting)) co_return;
  isRaising = false;
  co_await ShowNewRarity(before);
  // Has to come before ShowGrown, while the old numbers are still there to compare with.
  ShowGain("");
  bool isHigh = student->CharacterRarity > CharacterRarities::UrPlus;
  ShowGrown(isHigh ? CharacterVoiceTypes::LimitBreak2 : CharacterVoiceTypes::LimitBreak1);
}

Task<> InfoTab::ShowNewRarity(CharacterRarities before) {
  auto picture = [](CharacterRarities rarity) { return LoadRarityHorizontalTexture(EnumToAssetId::From(rarity)); };
  // Clears the show however the coroutine is left, so that no phase stays on the screen.
  AtEnd hide([this] {
    view.NewRarity = {};
    View = view;
  });
  for (auto& [phase, sound, seconds] : Shows) {
    if (*sound) Sound::Cues()(sound);
    view.NewRarity = {phase, picture(before), picture(student->CharacterRarity)};
    View = view;
    co_await Delay(seconds);
  }
}
