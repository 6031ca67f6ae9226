/*
 * Runs the detail screen of a student, as a page and as a window, with tabs for status, skills,
 * modules and profile. The controller keeps the list of those to turn through and the place in it;
 * `ShowEntity` changes the person, `ShowTab` fills the chosen tab, figure and header, and
 * `ShowTabs` renews the badges. The tabs report through the shared `News`, to which the component
 * listens for voices, guides and money. The component also leads through the unlocking effects and
 * guides on arrival, one after the other.
 */
#include "api/records/character.h"

#include <algorithm>

#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "assets/figures/spine_asset_provider.h"
#include "assets/keys.h"
#include "base/circular_data.h"
#include "base/motion/moves.h"
#include "engine/label.h"
#include "game_ui/character/character.h"
#include "game_ui/character/character_illust_viewer.h"
#include "game_ui/character/info_tab.h"
#include "game_ui/character/module_tab.h"
#include "game_ui/character/profile_tab.h"
#include "game_ui/character/skill_tab.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/student_figure.h"
#include "game_ui/kit/unlock_effect.h"
#include "game_ui/page/arrival.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/unlock_function_service.h"

namespace {

using Tabs = CharacterDetailTabTypes;

// `Type` is not among the fields for the template, which knows a tab by its place; `Pick`
// translates that place back into a type.
struct TabModel {
  Tabs Type{};
  std::string Text, Badge;
  FIELDS(Text, Badge)
};

class CharacterDetailController : public PageController {
  ICharacterLimitBreakService& limitBreaks = Given();
  ICharacterSkillService& skills = Given();
  ISpineAssetProvider& figures = Given();
  IModuleService& modules = Given();
  IUnlockFunctionService& unlockFunctions = Given();

 public:
  void Show(CharacterDetailArgs& args) {
    // The player's own students come first, then those known only by their master row. When both
    // lists are empty, the one named by `CharacterId` stands alone and there is no turning.
    entities.clear();
    for (auto id : args.OrderedCharacterIds) entities.push_back({.CharacterId = id});
    for (auto id : args.CharacterMasterIds) entities.push_back({.CharacterMasterId = id});
    if (entities.empty()) entities.push_back({.CharacterId = args.CharacterId});
    // Both point into the arguments, so a change of tab or student is written back there. The
    // arguments must therefore outlive their use here.
    tab = &args.TabType;
    kept = &args.CharacterId;
    if (!args.Bgm.AssetId.empty()) Stand({.Music = args.Bgm});
    Stand({.Background = BuiltIn(BuiltInBackgroundTypes::CharacterDetail)});
    // Someone who is not in the list makes the screen begin with the first.
    auto here = std::ranges::find(entities, args.CharacterId, &IdOf);
    ShowEntity(here == entities.end() ? 0 : std::size_t(here - entities.begin()));
  }
  void Show(CharacterDetailWindowArgs& args) {
    // In a window `kept` stays null: turning to another student is not written back to the
    // arguments.
    isWindow = true;
    entities = args.Entities;
    limits = {args.MaxCharacterLevel, args.FixedCharacterLevel, args.QuestMasterId};
    tab = &args.TabType;
    if (entities.empty()) return;
    // A place outside the list is drawn to its nearest end: with three entries 7 becomes 2 and -1
    // becomes 0.
    ShowEntity(std::size_t(std::clamp<i32>(args.SelectedIndex, 0, static_cast<i32>(entities.size()) - 1)));
  }

  /// To those after (1) and before (-1) her, round and round.
  void Turn(int by) {
    if (entities.size() <= 1) return;
    // This has to start before `index` moves on. It is not waited for, so turning feels immediate.
    Info.Flush().Forget();  // the levels know whose they are
    ShowEntity(Around(index, by, entities.size()));
  }
  Task<> Pick(std::size_t place) {
    if (place >= TabRows->size()) co_return;
    // The type is copied out before the wait below, during which `ShowTabs` may replace the rows.
    auto next = TabRows->at(place).Type;
    if (next == *tab) co_return;
    // A locked tab answers with the condition for its unlocking, and the current tab stays.
    if (next == Tabs::Module && !unlockFunctions.CanAccess(UnlockFunctionTypes::Module)) {
      co_return toast.ThrowWarning(unlockFunctions.GetUnlockDescription(UnlockFunctionTypes::Module));
    }
    // Here the levels still pending are waited for, so the next tab is filled from their outcome.
    co_await Info.Flush();
    *tab = next;
    ShowTab();
  }
  void CloseWindow() { Close(); }

  /// The lock over the modules is to spring open.
  bool HasNewModules() const {
    // Access has been granted, but the player has not yet seen the unlocking. Once it has been
    // viewed this is false for good measure of `Tell`, which then skips the effect.
    auto state = unlockFunctions.Retrieve(UnlockFunctionTypes::Module);
    return state.CanAccess && !state.HasOpenViewed;
  }
  bool ShowsOwn() const { return bool(entities[index].CharacterId); }
  Task<> TellModules() {
    co_await unlockFunctions.OpenUnlockWindow(UnlockFunctionTypes::Module, IGameNavigator::DoNotCloseExisting);
    // The lock and the badge depend on whether the unlocking has been viewed, so they are read
    // again after the window.
    ShowTabs();
  }
  bool ShowsNewGears() const { return *tab == Tabs::Module && Module.View->Gears.IsNew; }
  bool CanVisitModules() const {
    return unlockFunctions.Retrieve(UnlockFunctionTypes::Module).HasOpenViewed && *tab != Tabs::Module &&
           entities[index].CharacterId;
  }
  // Needs a student, her own or a master row; an enemy has no style to take an id from.
  i64 StyleId() const { return StyleOf(entities[index])->Id; }
  bool IsWindow() const { return isWindow; }

  // Declared ahead of the tabs, because they are built from it and members are made in the order
  // of their declaration.
  TabNews News;
  Property<std::vector<TabModel>> TabRows;
  Property<int> Current;
  Property<std::string> Tab;  // its name
  Property<StudentFigure> Figure;
  Property<bool> CanTurn, AreModulesLocked;
  InfoTab Info{News};
  SkillTab Skill{News};
  ModuleTab Module{News};
  ProfileTab Profile;
  FIELDS(TabRows, Current, Tab, Figure, CanTurn, AreModulesLocked, Info, Skill, Module, Profile)
  ACTIONS(Turn, Pick)
  CHANGES(CloseWindow)

 private:
  // An entity is known by the first id it has, in this order. One of the three must be set, as the
  // last is read without a check.
  static i64 IdOf(const CharacterDetailEntity& entity) {
    return entity.CharacterId         ? *entity.CharacterId
           : entity.CharacterMasterId ? *entity.CharacterMasterId
                                      : *entity.EnemyMasterId;
  }

  /// The student's style. An enemy has none.
  one<CharacterMaster> StyleOf(const CharacterDetailEntity& entity) const {
    if (entity.CharacterId) return db.Characters[*entity.CharacterId]->CharacterMasterId.Find();
    return entity.CharacterMasterId ? db.CharactersMaster[*entity.CharacterMasterId] : one<CharacterMaster>();
  }
  /// Those before and after her stand as soon as the player turns to them. Her own figure comes first.
  Task<> LoadAhead() {
    // The neighbours wrap around: at place 0 of five the order is 0, 1, 4. They load one after the
    // other, so her own figure does not share the way with theirs.
    for (auto by : {0, 1, -1}) {
      auto style = StyleOf(entities[Around(index, by, entities.size())]);
      if (!style) continue;
      // The choice by rarity has to agree with `FigureOf`, or a figure would be loaded ahead that
      // is not the one shown.
      bool isRare = style->DefaultRarity >= CharacterRarities::Ssr;
      co_await figures.Preload(isRare ? FigureKinds::Background : FigureKinds::Adventure,
                               isRare ? std::string(style->AssetId) : StandAssetIdOf(*style));
    }
  }

  void ShowEntity(std::size_t next) {
    index = next;
    if (kept) *kept = IdOf(entities[index]);
    CanTurn = entities.size() > 1;
    // Modules and profile exist just for the player's own students, and `ShowTab` reads
    // `CharacterId` there without a check. Turning from an own student to a guest on one of these
    // tabs therefore falls back to the status.
    if (!entities[index].CharacterId && (*tab == Tabs::Module || *tab == Tabs::Profile)) *tab = Tabs::Info;
    ShowTab();
    // Turning on replaces a loading that is still under way for the student before.
    if (entities.size() > 1) ahead.Run([this] { return LoadAhead(); }).Forget();
  }

  /// Badges tell where she can grow.
  void ShowTabs() {
    auto& entity = entities[index];
    // Null for guests and enemies, who get two tabs without badges instead of four.
    auto student = entity.CharacterId ? db.Characters[*entity.CharacterId] : one<Character>();
    auto badge = [](bool on) { return on ? "!" : ""; };
    std::vector<TabModel> rows{
        {Tabs::Info, "ステータス",
         badge(student && (limitBreaks.CanLevelUp(*student) || limitBreaks.CanLimitBreak(*student)))},
        {Tabs::Skill, "スキル", badge(student && skills.CanEnhanceCharacterSkill(*student))}};
    // The lock stays until the unlocking has been viewed, not just until access is granted;
    // otherwise there would be nothing left to spring open. Until then the tab has no badge
    // either.
    AreModulesLocked = student && !unlockFunctions.Retrieve(UnlockFunctionTypes::Module).HasOpenViewed;
    if (student) {
      bool canEnhance = !AreModulesLocked.Value() && modules.CanEnhanceModules(*student);
      rows.push_back({Tabs::Module, "モジュール", badge(canEnhance)});
      rows.push_back({Tabs::Profile, "プロフィール", ""});
    }
    // The place must be found before the rows are moved away in the next step. With the module tab
    // chosen it is 2.
    Current = static_cast<int>(std::ranges::find(rows, *tab, &TabModel::Type) - rows.begin());
    TabRows = std::move(rows);
  }

  // Fills just the tab that is open; the others keep what they showed until they are chosen. The
  // tabs are renewed first, since the figure and the header follow from the same choice.
  void ShowTab() {
    auto& entity = entities[index];
    ShowTabs();
    Figure = FigureOf(entity);
    const char* explainedAt = nullptr;
    GameGuideTypes help = GameGuideTypes::Types;
    switch (*tab) {
      case Tabs::Skill:
        Skill.Show(entity);
        // The explanation of skills is offered for the player's own students and not for guests or
        // enemies.
        if (entity.CharacterId) explainedAt = GuidePerformanceAt::CharacterSkill;
        help = GameGuideTypes::Skills;
        break;
      case Tabs::Module:
        Module.Show(*entity.CharacterId);
        explainedAt = GuidePerformanceAt::CharacterModule;
        help = GameGuideTypes::Modules;
        break;
      case Tabs::Profile: {
        // The profile is also given the ids of the player's own students in this list; entries
        // without such an id are left out.
        std::vector<i64> ids;
        for (auto& other : entities) {
          if (other.CharacterId) ids.push_back(*other.CharacterId);
        }
        Profile.Show(*entity.CharacterId, std::move(ids));
        break;
      }
      default: Info.Show(entity, limits);
    }
    Tab = std::string(name_of(*tab));
    // What follows sets the header of the page, which the window does without.
    if (isWindow) return;
    using enum HeaderFlags;
    HeaderArgs header{.EnableFlags = Title | Money | Gem | Menu, .TitleText = "生徒詳細", .GameGuideType = help};
    if (explainedAt) {
      header.Guide = HeaderTitleGuide{.PerformAt = explainedAt, .UiModel = GuideUi(), .Types = GuideTypes::Tutorial};
    }
    Stand({.Header = std::move(header)});
  }

  StudentFigure FigureOf(const CharacterDetailEntity& entity) const {
    // Without a student's id it is an enemy, whose kind of design decides which sort of figure is
    // loaded.
    if (!entity.CharacterId && !entity.CharacterMasterId) {
      auto enemy = db.EnemiesMaster[*entity.EnemyMasterId];
      switch (enemy->DesignType) {
        case CharacterDesignTypes::Machine: return {AcquireBattleMecanimKey(enemy->ModelAssetId) + "_F"};
        case CharacterDesignTypes::CharacterIllustration:
          return {AcquireBackgoundCharacterSpineKey(enemy->ModelAssetId), "", true};
        default: return {AcquireCharacterStandSpineKey(enemy->ModelAssetId)};
      }
    }
    auto style = StyleOf(entity);
    // The module tab shows the cockpit whatever the rarity, so this is asked before it.
    if (*tab == Tabs::Module) return {AcquireBattleCockpitKey(style->AssetId), "VictoryIn", true, true};
    if (style->DefaultRarity >= CharacterRarities::Ssr) {
      // From Ssr upwards the figure has a movement for each view: "SecondCameraIn" on the skill
      // tab, "ThirdCameraIn" on the profile, "FirstCameraIn" otherwise. Lower rarities show the
      // plain standing figure.
      auto* greets = *tab == Tabs::Skill ? "SecondCameraIn" : *tab == Tabs::Profile ? "ThirdCameraIn" : "FirstCameraIn";
      return {AcquireBackgoundCharacterSpineKey(style->AssetId), greets, true};
    }
    return {AcquireCharacterStandSpineKey(StandAssetIdOf(*style))};
  }

  // Starts with one blank entity, so that `entities[index]` can be read before `Show` has run;
  // `ShowsOwn` is false for it.
  std::vector<CharacterDetailEntity> entities{CharacterDetailEntity{}};
  InfoTab::Limits limits;
  std::size_t index = 0;
  Tabs* tab{};
  i64* kept{};
  bool isWindow = false;
  Latest ahead;
  // Growth on one tab can change the badges of others, so the whole row is renewed. It comes after
  // `News`, which its initializer needs.
  Disposable grown = News.Grown.Subscribe([this] { ShowTabs(); });
};

// The same behaviour serves page and window; the type of the arguments selects the `Show` of the
// controller, and `IsWindow` decides the few differences at run time.
template <class TArgs>
struct CharacterDetailComponent : TellingPage<CharacterDetailController, TArgs> {
  using Page = TellingPage<CharacterDetailController, TArgs>;
  Use<IMemoryDB> db;
  Use<IGuideComponent> sceneGuide;

  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override {
    // The subscriptions are made before the base class goes on, so that changes it sets off
    // already find their listeners.
    auto& controller = this->GetController();
    controller.News.Says.Subscribe(this->bindings, [this](CharacterVoiceTypes line) {
      if (IsHere()) Say(line);
    });
    controller.News.Reached.Subscribe(this->bindings, [this](const std::string& point) {
      if (!IsHere()) return;
      if (point == GuidePerformanceAt::CharacterCompleteLevelUp) GuideInQuiet(point).Forget();
      else Guide(point);
    });
    controller.Info.View.Changed().Subscribe(
        this->bindings, [this](const InfoTab::Model& info) { ShowPower(info.Status.Power, info.Status.HasGrown); });
    controller.News.MoneyLeft.Subscribe(this->bindings, [this](i64 money) {
      // Only the page has a header whose money can be shown ahead of time.
      if (!this->GetController().IsWindow()) this->around.header->ApplyTmpolaryMoney(money);
    });
    controller.Module.View.Changed().Subscribe(this->bindings, [this](const ModuleTab::Model& modules) {
      bool isNews = modules.Gears.IsNew && this->Owner().IsActive();  // on arrival they are told in their turn
      // While `Tell` is running it comes to the gears itself at its end; a second telling would
      // spring the same lock twice.
      if (isNews && !this->telling.IsRunning()) this->telling.Run([this] { return TellGears(); }).Forget();
    });
    return Page::ProcessOnCreate(std::move(args));
  }
  Task<> Finish() override { return this->GetController().Info.Flush(); }
  Task<> ProcessOnSuspend() override {
    co_await Page::ProcessOnSuspend();
    speaking.Stop();
    // The guide is given back when the screen really goes, not when something merely covers it.
    if (!this->GetController().IsCovered) LetGuideGo();
  }
  void GiveUp() override {
    LetGuideGo();
    Page::GiveUp();
  }

 private:
  /// She shines for a while, also when the player has left.
  bool IsHere() { return !this->GetController().Showing().stop_requested(); }
  /// The next line takes the place of the one before.
  void Say(CharacterVoiceTypes line) {
    auto voice = db->CharacterVoicesMaster.First([&](auto& row) { return row.Type == line; });
    // A line without a row or without a recording is passed over, and the voice already speaking
    // goes on.
    if (!voice || voice->AssetId.empty()) return;
    auto student = std::to_string(this->GetController().StyleId());
    auto key = voice->Category == CharacterVoiceCategories::BattleVoice
                   ? AcquireCharacterBattleVoiceKey(student, voice->AssetId)
                   : AcquireCharacterSystemVoiceKey(student, voice->AssetId);
    speaking.Run([this, key] { return this->around.audio->PlayVoice(key); }).Forget();
  }

  /// Digit by digit when she has just grown.
  void ShowPower(const std::string& power, bool hasGrown) {
    // The status tab reports changes of other kinds too. An unchanged number must return here, or
    // it would cut off the animation that is still running.
    if (power == shownPower) return;
    Label number(this->Owner().Find("powerText"));
    // After a growth the label is first put back to the old number, from which the animation leads
    // to the new one. Otherwise the new number stands at once and an empty tween takes the place
    // of the old animation.
    number.SetText(hasGrown ? shownPower : power);
    wave = hasGrown ? PlayJumpNumberAnimation(number, power, 1.6, 0.14, 0.091) : Tween();
    shownPower = power;
  }

  /// A window covers the guide of the screen, so it has one of its own.
  IGuideComponent& OwnGuide() {
    if (!this->GetController().IsWindow()) return *sceneGuide;
    // Made at the first need and then kept, so `LetGuideGo` has something to give back only if a
    // window has used it.
    if (!guide) guide = &MakeGuide(this->Owner(), this->OwnScope());
    return *guide;
  }
  void LetGuideGo() {
    if (guide) guide->GiveBackTo(*sceneGuide);
  }
  Task<> Tell() override {
    auto& controller = this->GetController();
    bool isWindow = controller.IsWindow();
    // The window takes over from the guide of the screen before the first `Guide` below, which
    // already speaks through its own.
    if (isWindow) sceneGuide->TakeOverTo(OwnGuide());
    Guide(isWindow ? GuidePerformanceAt::CharacterDetailWindow : GuidePerformanceAt::CharacterDetail);
    if (controller.HasNewModules()) {
      // The wait ends when the player turns to a student of their own; the steps after it stay
      // pending until then.
      co_await Until([&controller] { return controller.ShowsOwn(); });  // a guest has no modules
      co_await SpringOpen("moduleUnlock");
      co_await controller.TellModules();
    }
    // Asked last, because the gears may have come into view while the steps before were being
    // told.
    if (controller.ShowsNewGears()) co_await TellGears();
  }
  /// The lock over the gears springs open when the player first sees them.
  Task<> TellGears() {
    co_await NextFrame();
    co_await SpringOpen("gearUnlock");
    co_await this->GetController().Module.TellGears();
  }
  Task<> SpringOpen(const char* lock) {
    // Held as a local, so touches are blocked until this task ends, also when the effect is broken
    // off.
    auto block = touchBlock->Hold();
    co_await PlayUnlockEffect(this->Owner().Find(lock), this->GetController().Showing());
  }
  void Guide(const std::string& point) { OwnGuide().PerformIfRequired(point, GuideUi()).Forget(); }
  /// What the server tells of her new level waits until the guide has spoken of it.
  Task<> GuideInQuiet(std::string point) {
    auto quiet = notifications->Pause();
    co_await OwnGuide().PerformIfRequired(point, GuideUi(), {}, true);
  }
  GuideUiViewModel GuideUi() override {
    auto& controller = this->GetController();
    // The callbacks and validators refer to this screen and its controller, and the guide calls
    // them later; `Owner` carries the hold on the screen along with them.
    return {.Screen = this->Owner(),
            .Callbacks = {{"GUIDE_TriggerHeaderGuide", [this](auto&) { this->around.header->Guide(); }},
                          {"GUIDE_PostTutorialProgress",
                           [this](auto& guide) { return PostTutorialProgress(*api, guide.TutorialMaster); }}},
            .Validators =
                {{"GUIDE_ValidateIfCanVisitToModule", [&controller](auto&) { return controller.CanVisitModules(); }},
                 {"GUIDE_ValidateIfCanLevelUp", [&controller](auto&) { return controller.Info.CanLevelUp(); }},
                 {"GUIDE_ValidateIfCanLimitBreak", [&controller](auto&) { return controller.Info.CanLimitBreak(); }}},
            .Owner = this->Hold()};
  }

  Use<IApiClient> api;
  Use<IGameNotificationsMessageBroker> notifications;
  Use<ITouchBlockComponent> touchBlock;
  IGuideComponent* guide{};
  Latest speaking;
  // Both the mark for telling whether the number has changed and the start of the next animation.
  std::string shownPower;
  TweenSlot wave;
};

}  // namespace

void RegisterCharacter(Scope& root) {
  AddView<CharacterDetailComponent<CharacterDetailArgs>>(root, "game_ui/character/CharacterDetail.qml");
  AddView<CharacterDetailComponent<CharacterDetailWindowArgs>>(root, "game_ui/character/CharacterDetailWindow.qml");
  RegisterIllustViewer(root);
}
