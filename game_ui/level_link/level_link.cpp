/*
 * Runs the page on which characters share a level: leaders set it, slots lend it to others. The
 * controller reads the tables in `db` together with the level-ups still waiting in `rises`, and
 * builds Model and Slots from both. Presses of Enhance gather in `rises`, while the other actions
 * await its Flush before they open a window or another page. When a batch has been posted,
 * everything shown is built again. The component passes the controller's signals on to the header
 * and the guide, and lets the page finish only after Leave.
 */
#include "game_ui/level_link/level_link.h"

#include <algorithm>
#include <chrono>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "engine/sound.h"
#include "game_ui/celebration/celebration.h"
#include "game_ui/character/character.h"
#include "game_ui/currency/currency.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/growth/level_up_batch.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/level_link/level_link_windows.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/ticker.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/shop/shop.h"

namespace {

// BaseSlotCount is the number of leader icons, and also what is taken off a count of characters to
// get the number of slots.
constexpr int BaseSlotCount = 5, RequiredGemCountToUnlockSlot = 500;

// clang-format off
ENUMERATION(LevelLinkStatusTypes, None = 0, LimitBreak = 1, Amplified = 2, Enhance = 3)
// clang-format on

struct LevelLinkModel {
  // LinkedLevel is the lowest foreseen level among the leaders, or the link's MaxLevel once it is
  // locked. Without leaders and lock it stays 0.
  i32 LinkedLevel{}, MaxLinkLevel{};
  LevelLinkStatusTypes Status{};
  std::string Button;             // the status by its name: what the button does
  std::vector<IconArgs> Leaders;  // whose lowest level all share
  bool CanAct = false, HasBadge = false, HasEffect = false;
  FIELDS(LinkedLevel, MaxLinkLevel, Button, Leaders, CanAct, HasBadge, HasEffect)
};

struct LevelLinkSlotCell {
  IconArgs Icon;
  // Stays empty when there is nothing to wait for; CountDown skips a cell by that.
  std::string CoolTime;  // until somebody can come here again
  bool IsFar = false;    // others must be opened before
  FIELDS(Icon, CoolTime, IsFar)
};

/// "26:03:04": a day goes on as hours.
std::string ClockText(Instant::Duration span) {
  // Whole seconds only: 93784 gives 26 hours, 3 minutes and 4 seconds, and a last 0.9 seconds
  // reads 00:00:00.
  auto seconds = std::chrono::duration_cast<std::chrono::seconds>(span).count();
  return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

class LevelLinkController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  ILevelLinkService& levelLink = Given();
  ILocalSettingsManager& settings = Given();

 public:
  void Show(const LevelLinkArgs& args) {
    returnQuantity = args.ReturnQuantity;
    // Must come before Stand: Header() chooses its guide by Model->Status, which is set in here.
    Refresh();
    Stand({.Music = music.GetHomeBgmArgs(), .Background = BuiltIn(BuiltInBackgroundTypes::Lobby), .Header = Header()});
    clock.Follow(Showing(), [this] { CountDown(); });
  }

  // ---- The places of the link

  Task<> SelectSlot(std::size_t index) {
    co_await rises.Flush();
    // The list counts from 0 and the positions from 1, so index 0 is position 1.
    auto position = static_cast<i32>(index) + 1;
    if (position > db.LevelLinks.First()->MaxSlot) co_return co_await OpenSlot(position);
    auto slot = SlotAt(position);
    // A slot that is cooling down answers with the time left and opens no window.
    if (auto rest = CoolTimeOf(*slot); rest > Instant::Duration()) {
      co_return toast.ThrowWarning(ClockText(rest) + "時間後に冷却時間が終了します");
    }
    bool isChanged;
    // A taken slot leads to the window that frees it, an empty one to the choice of a character.
    // Both answer whether something has changed.
    if (slot->CharacterMasterId) {
      isChanged =
          co_await Open(navigator, LevelLinkRegistrationArgs{.Unlink = true,
                                                             .CharacterId = OwnedOf(*slot->CharacterMasterId)->Id,
                                                             .Position = position,
                                                             .LinkedLevel = Model->LinkedLevel});
    } else {
      LevelLinkSelectionArgs choice{.Position = position, .LinkedLevel = Model->LinkedLevel};
      for (auto student : db.Characters) {
        // Leaders and those who already sit in a slot are left out, so nobody can be linked twice.
        if (!IsLinked(student->CharacterMasterId)) choice.CharacterIds.push_back(student->Id);
      }
      isChanged = co_await Open(navigator, std::move(choice));
    }
    if (isChanged) Refresh();
  }

  // Gathers the characters in the order shown, so that the detail page gets the whole row and not
  // just the one pressed. The index counts empty places too: with characters at places 0 and 2,
  // index 2 finds the second of two ids.
  Task<> MoveToCharacterDetail(bool isLeader, std::size_t index) {
    std::vector<i64> students;
    i64 wanted{};
    auto add = [&](std::size_t place, const IconArgs& icon) {
      if (icon.Type() != IconTypes::Character) return;
      students.push_back(icon.Id);
      if (place == index) wanted = icon.Id;
    };
    if (isLeader) {
      for (std::size_t i = 0; i < Model->Leaders.size(); ++i) add(i, Model->Leaders[i]);
    } else {
      for (std::size_t i = 0; i < Slots->size(); ++i) add(i, Slots->at(i).Icon);
    }
    // An empty place was pressed, or an index outside the list: there is nobody to show.
    if (!wanted) co_return;
    co_await rises.Flush();
    co_await MoveTo(navigator, CharacterDetailArgs{.CharacterId = wanted,
                                                   .Bgm = music.GetHomeBgmArgs(),
                                                   .OrderedCharacterIds = std::move(students)});
  }

  // ---- What the button does

  Task<> Act() {
    using enum LevelLinkStatusTypes;
    // Levels that still wait don't count for the status, so they are posted before it is looked
    // at.
    co_await rises.Flush();
    if (Model->Status == LimitBreak) co_await StartAmplification();
    if (Model->Status == Amplified) co_await AmplifyLevel();
  }
  /// All leaders rise together, press by press.
  void Enhance() {
    // No level is added while a batch is on its way.
    if (Model->Status != LevelLinkStatusTypes::Enhance || rises.IsPosting()) return;
    if (Model->LinkedLevel >= Model->MaxLinkLevel) return;  // the link's limit can be broken when this is posted
    if (auto reason = Hindrance(); !reason.empty()) return toast.ThrowWarning(reason);
    for (auto& student : Leaders()) {
      // Counts from the foreseen level and not from the stored one, so presses add up: from level
      // 10, two presses ask for 11 and then 12. A leader at their own limit is passed over while
      // the others rise.
      auto now = rises.Foreseen(*student);
      if (now.Level < LevelLimitOf(db, *student)) rises.Raise(*student, now.Level + 1);
    }
    Sound::Cues()(AudioSoundEffectTypes::EnhanceLevel);
    // The slots are left as they are until the batch has been posted, when Refresh builds them
    // again.
    RefreshModel();
    MoneyLeft(rises.MoneyLeft());
    Sparks = Sparks.Value() + 1;
  }
  /// The first time that the link has reached its limit the game asks by itself, and amplification may begin.
  Task<bool> TellOfAmplification() {
    bool isKnown = settings.Load()->DoNotPerformanceFlags & LocalSettings::LevelLinkAmplification;
    // The order matters: the window opens only when the status fits and the player hasn't been
    // asked before. True means that amplification has begun, not merely that the question was
    // shown.
    co_return Model->Status == LevelLinkStatusTypes::LimitBreak && !isKnown && co_await StartAmplification();
  }
  /// Nobody is asked any more who is on their way out.
  Task<> Leave() {
    // Flush can end in `posted`, which would open the question over a page that is closing. The
    // flag holds it back for just that long.
    isLeaving = true;
    co_await rises.Flush();
    isLeaving = false;
  }

  /// Amplification has a guide of its own, which goes on with each step.
  const char* GuidedAt() const {
    return Model->Status == LevelLinkStatusTypes::Amplified ? GuidePerformanceAt::OverLimit
                                                            : GuidePerformanceAt::LevelLink;
  }
  // Sent by Rise, when the model already has the new status, so that a listener can ask GuidedAt.
  Signal<> Amplified;

  /// What the header shows while level-ups are on their way.
  Signal<i64> MoneyLeft;

  Property<LevelLinkModel> Model;
  Property<std::vector<LevelLinkSlotCell>> Slots;
  Property<int> Sparks;  // grows with each press that raises somebody
  FIELDS(Model, Slots, Sparks)
  ACTIONS(SelectSlot, MoveToCharacterDetail, Act)
  CHANGES(Enhance)

 private:
  Task<> OpenSlot(i32 position) {
    // Slots open one after another: with 3 open, position 4 may be opened and position 5 is
    // refused.
    if (position > db.LevelLinks.First()->MaxSlot + 1) {
      co_return toast.ThrowWarning("一つ前のスロットを先に解放してください");
    }
    // Whoever owns 8 characters can have 8 - 5 = 3 slots, so position 4 is refused here.
    if (position > std::ssize(db.Characters) - BaseSlotCount) {
      co_return toast.ThrowWarning("所持キャラクターの数が足りないため、スロットの解放ができません");
    }
    auto gems = [](GemTypes type) {
      return CurrencyCalculateArgs::Item{
          .Type = CurrencyTypes::Gem, .RequiredQuantity = RequiredGemCountToUnlockSlot, .GemType = type};
    };
    auto answer = co_await OpenCurrencyConsumptionWindow(
        navigator, {.HeadText = "ジェムを消費して\nレベルリンクのスロットを解放しますか？",
                    .OkButtonText = "OK",
                    .Items = {gems(GemTypes::Free), gems(GemTypes::Paid)}});
    if (answer == CurrencyConsumptionWindowReturnTypes::Shop) {
      co_await MoveTo(navigator, ShopArgs{.CategoryType = ShopCategoryTypes::Gem});
    }
    // An answer of Shop ends here as well, once the move to the shop has been awaited. Nothing is
    // posted unless the player chose to pay.
    if (answer != CurrencyConsumptionWindowReturnTypes::UseCurrency) co_return;
    auto opened = co_await api(PostApiCharacterLevelLinkOpen, position);
    Refresh();
    if (!HasFailed(toast, opened)) toast.ThrowMessage("スロットを解放しました");
  }

  Task<bool> StartAmplification() {
    auto changed = settings.Load();
    // Saved before the window opens, so a refusal counts as asked too. The button can still bring
    // the question back, since Act doesn't look at this flag.
    changed->DoNotPerformanceFlags =
        LocalSettings::PerformanceFlags(changed->DoNotPerformanceFlags | LocalSettings::LevelLinkAmplification);
    settings.Save(changed);
    if (!co_await Open(navigator, LevelLinkStartAmplificationArgs{}, IGameNavigator::DoNotCloseExisting))
      co_return false;
    Rise();
    co_return true;
  }
  Task<> AmplifyLevel() {
    // Taken before the window opens, because the level read after it is shown as the new one
    // beside this.
    auto before = db.LevelLinks.First()->MaxLevel;
    // Asked before CanAct, which is false at the limit as well: the other way round, the player
    // would be told of missing material.
    if (Model->LinkedLevel >= Model->MaxLinkLevel) co_return toast.ThrowWarning("レベル強化上限に到達しました");
    if (!Model->CanAct) co_return toast.ThrowWarning("レベルアップ素材が足りません");
    if (!co_await Open(navigator, LevelLinkAmplificationArgs{}, IGameNavigator::DoNotCloseExisting)) co_return;
    Rise();
    co_await OpenLevelUpWindow(navigator,
                               {.Title = "強化",
                                .MainStatus = LevelUpStatus{"LEVEL", before, db.LevelLinks.First()->MaxLevel},
                                .SoundEffect = AudioSoundEffectTypes::EnhanceSkill});
  }

  // Refresh goes first, since both the header and the listeners of Amplified choose their guide by
  // the new status.
  void Rise() {
    Refresh();
    Stand({.Header = Header()});
    Amplified();
  }

  // ---- What is shown

  HeaderArgs Header() const {
    using enum HeaderFlags;
    return {.EnableFlags = Title | Money | Gem | Menu,
            .TitleText = "レベルリンク",
            .Guide = HeaderTitleGuide{.PerformAt = GuidedAt(), .UiModel = GuideUi()},
            .JumpFrom = JumpTypes::LevelLink,
            .ReturnQuantity = returnQuantity,
            .GameGuideType = GameGuideTypes::LevelLink};
  }

  one<Character> OwnedOf(i64 master) const { return db.Characters.Naming(ref<CharacterMaster>(master)).First(); }
  one<LevelLinkSlot> SlotAt(i32 position) const {
    return db.LevelLinkSlots.First([&](auto& slot) { return slot.Position == position; });
  }
  // A leader has a row among the sync levels, anybody else who is linked sits in a slot. Either is
  // enough.
  bool IsLinked(ref<CharacterMaster> student) const {
    return db.LevelLinkSyncLevels.Naming(student).First() || db.LevelLinkSlots.Naming(student).First();
  }
  // Negative once the time has passed and zero when none is set, so callers test for more than
  // zero.
  Instant::Duration CoolTimeOf(const LevelLinkSlot& slot) const {
    return slot.FinishCoolTime ? *slot.FinishCoolTime - time.Now() : Instant::Duration();
  }
  /// The strongest first.
  std::vector<one<Character>> Leaders() const {
    std::vector<one<Character>> leaders;
    for (auto row : db.LevelLinkSyncLevels) {
      // A row whose character isn't found among the owned ones is skipped.
      if (auto student = OwnedOf(row->CharacterMasterId)) leaders.push_back(student);
    }
    // The level is negated to put the highest first, and equal levels go by the lower id: level 30
    // with id 7, level 30 with id 3 and level 40 with id 9 come out as 9, 3, 7.
    std::ranges::sort(leaders, {}, [](auto& student) { return std::pair(-student->Level, student->Id); });
    return leaders;
  }
  /// Why nobody can rise, if so.
  std::string Hindrance() const {
    Price all;
    bool canAny = false;
    for (auto& student : Leaders()) {
      if (auto price = PriceOfLevelUp(db, rises.Foreseen(*student))) {
        // One press raises the leaders together, so the next level of each must be payable in one
        // sum. Those without a price add nothing.
        all += *price;
        canAny = true;
      }
    }
    if (!canAny) return "強化可能なキャラクターがいません";
    return rises.CanPay(all) ? "" : NotEnoughMaterial;
  }

  // The model goes first, because the icons in the slots are drawn with its LinkedLevel.
  void Refresh() {
    RefreshModel();
    RefreshSlots();
  }
  void RefreshModel() {
    using enum LevelLinkStatusTypes;
    auto link = db.LevelLinks.First();
    auto leaders = Leaders();
    // A locked link rises towards UpperLevel; before that, MaxLevel is the limit.
    LevelLinkModel model{.MaxLinkLevel = link->IsLock ? link->UpperLevel : link->MaxLevel};
    i32 reached = 0;  // as far as the server knows
    for (auto& student : leaders) {
      auto level = rises.Foreseen(*student).Level;
      // 0 means that no leader has been counted yet, so the first level is taken as it is: 12, 10
      // and 15 leave 12, 10 and 10.
      model.LinkedLevel = model.LinkedLevel ? std::min(model.LinkedLevel, level) : level;
      reached = reached ? std::min(reached, student->Level) : student->Level;
    }
    // Once locked, the link has a level of its own and the leaders' lowest no longer counts.
    if (link->IsLock) model.LinkedLevel = link->MaxLevel;
    // LimitBreak goes by the posted levels. If MaxLevel is 100 and the lowest leader has 99 with
    // one more waiting, the page shows 100 but the status remains Enhance until the batch is
    // through.
    model.Status = link->IsLock ? Amplified : reached >= link->MaxLevel ? LimitBreak : LevelLinkStatusTypes::Enhance;
    model.Button = name_of(model.Status);
    for (int i = 0; i < BaseSlotCount; ++i) {
      // Fewer than five leaders leave blank icons, so the row keeps its length.
      if (i >= std::ssize(leaders)) {
        model.Leaders.push_back({.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}});
        continue;
      }
      auto level = levelLink.Retrieve(rises.Foreseen(*leaders[i])).Level;
      // Before the lock, only the leaders who stand exactly at the shared level are marked as
      // linked.
      bool isLinked = link->IsLock || level == model.LinkedLevel;
      model.Leaders.push_back(IconOf(*leaders[i], level, leaders[i]->CharacterRarity, isLinked));
    }
    bool canAmplify =
        model.Status == Amplified && model.LinkedLevel < model.MaxLinkLevel && levelLink.CanAmplifyOverLimit();
    // Hindrance adds up prices, so it is asked last and only while the status is Enhance.
    model.CanAct = model.Status == LimitBreak || canAmplify ||
                   (model.Status == LevelLinkStatusTypes::Enhance && Hindrance().empty());
    model.HasBadge = canAmplify;
    model.HasEffect = canAmplify || model.Status == LimitBreak;
    // Set in one go, so nobody who watches it sees a half-filled model.
    Model = std::move(model);
  }
  /// As many places as there are students besides the leaders.
  void RefreshSlots() {
    auto open = db.LevelLinks.First()->MaxSlot;
    std::vector<LevelLinkSlotCell> cells;
    for (i32 position = 1; position <= std::ssize(db.CharactersMaster) - BaseSlotCount; ++position) {
      auto slot = SlotAt(position);
      LevelLinkSlotCell cell;
      if (slot->CharacterMasterId) {
        auto student = OwnedOf(*slot->CharacterMasterId);
        // The link never lowers anybody: with a shared level of 100, a character of level 80 shows
        // 100 and one of level 120 keeps 120.
        cell.Icon = IconOf(*student, std::max(student->Level, Model->LinkedLevel), student->CharacterRarity, true);
      } else {
        auto empty = position > open ? IconEmptyTypes::LockedMini : IconEmptyTypes::Plus;
        cell.Icon = {.MainArgs = IconEmptyArgs{.EmptyType = empty}};
      }
      // The same bound as in OpenSlot: with 3 open, position 4 is next and 5 is far.
      cell.IsFar = position > open + 1;
      if (auto rest = CoolTimeOf(*slot); rest > Instant::Duration()) cell.CoolTime = ClockText(rest);
      cells.push_back(std::move(cell));
    }
    Slots = std::move(cells);
  }
  void CountDown() {
    for (std::size_t i = 0; i < Slots->size(); ++i) {
      // A wait that has run out gets an empty text below and is skipped from then on. A new one
      // appears through RefreshSlots.
      if (Slots->at(i).CoolTime.empty()) continue;
      auto rest = CoolTimeOf(*SlotAt(static_cast<i32>(i) + 1));
      Slots.Update([&](auto& slots) { slots[i].CoolTime = rest > Instant::Duration() ? ClockText(rest) : ""; });
    }
  }

  // `this auto` takes the lambda by value, so the coroutine keeps its own copy of the captured
  // pointer across the await. Without it, the capture would be read from a lambda that may be
  // gone. The result tells the batch whether the server took the levels.
  LevelUpBatch rises{db, [this](this auto, std::vector<LevelUpBatch::Rise> raised) -> Task<bool> {
                       list<one<UsingLevelupParametersPayload>> payload;
                       for (auto& rise : raised) {
                         payload.push_back(UsingLevelupParametersPayload{rise.CharacterId, rise.From, rise.To});
                       }
                       co_return !HasFailed(toast, co_await api(PostApiCharacterLevelups, payload));
                     }};
  // Declared after `rises` and therefore destroyed before it, so the subscription ends while its
  // signal still exists.
  Disposable posted = rises.Posted.Subscribe([this] {
    Refresh();
    MoneyLeft(rises.MoneyLeft());
    // Who is busy with something else by now is asked at the next visit.
    if (isLeaving || Showing().stop_requested()) return;
    click::Run(Lock::TryAcquire(Lock::Component), [this] { return TellOfAmplification(); }).Forget();
  });
  bool isLeaving = false;
  i32 returnQuantity{};
  Ticker clock;
};

struct LevelLinkComponent : TellingPage<LevelLinkController, LevelLinkArgs> {
  Use<IGuideComponent> guide;

  Task<bool> ProcessOnCreate(std::shared_ptr<LevelLinkArgs> args) override {
    auto& link = GetController();
    // Shows the money that is left after rises not yet posted, so the header keeps up with the
    // presses.
    link.MoneyLeft.Subscribe(bindings, [this](i64 money) { around.header->ApplyTmpolaryMoney(money); });
    link.Amplified.Subscribe(bindings, [this] { Guide(); });
    return TellingPage::ProcessOnCreate(std::move(args));
  }
  // Holds the page until the gathered level-ups have been posted.
  Task<> Finish() override { return GetController().Leave(); }

 private:
  Task<> Tell() override {
    // If amplification has begun, Rise has already called the guide through Amplified; a second
    // call is left out.
    if (!co_await GetController().TellOfAmplification()) Guide();
  }
  void Guide() { guide->PerformIfRequired(GetController().GuidedAt(), GuideUi()).Forget(); }
};

}  // namespace

void RegisterLevelLink(Scope& root) {
  AddView<LevelLinkComponent>(root, "game_ui/level_link/LevelLink.qml");
  RegisterLevelLinkWindows(root);
}
