/*
 * Lists students as cards, either with their level or with their affection, and opens the detail
 * or affection page of the one picked. Data runs one way: Refresh builds sortable models from the
 * database and the level links, ShowCards sorts and filters them through the bar and turns them
 * into cards. What only changes the choice or order of cards calls ShowCards; what changes the
 * models or the mode calls Refresh. The switches also write to the page arguments, from which Show
 * takes its state.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/character/character.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/page/page.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/jump.h"
#include "game_ui/services/jump_helper.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/students/character_top.h"
#include "game_ui/students/students_parts.h"

namespace {

struct StudentCard {
  i64 Id{};  // the player's; 0 for a style that they don't have
  std::string Name, SortValue;
  bool CanLimitBreak = false;
  IconArgs Icon;
  FIELDS(Id, Name, SortValue, CanLimitBreak, Icon)
};

class CharacterListController : public PageController {
  IBadgeService& badges = Given();
  IJumpHelper& jumps = Given();
  ILevelLinkService& levels = Given();

 public:
  CharacterListController() {
    // Sorting and filtering leave the models valid, so new cards are enough.
    Bar.Changed.Subscribe(disposables, [this] { ShowCards(); });
    jump.Changed().Subscribe(disposables, [this](const JumpViewModel& to) { return Follow(to); });
  }

  void Show(CharacterListArgs& next) {
    using enum HeaderFlags;
    // Kept by address, not copied: the switches write through it, so the arguments must live as
    // long as the page uses them.
    args = &next;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "生徒一覧",
                                .AtPresent = FooterButtonFlags::Style,
                                .EnabelButtonAtPresent = true,
                                .ReactiveJumpModel = &jump,
                                .GameGuideType = GameGuideTypes::Types}});
    // Mode, filter and bar settings are set before Refresh because building the cards reads them.
    ShowsAffection = next.ShowAffection;
    OnlyLimitBreakable = next.OnlyLimitBreakable;
    Bar.Restore(next.Tools);
    Refresh();
  }

  void SwitchAffection() {
    // Cards carry either level or affection, so all of them are built anew.
    ShowsAffection = args->ShowAffection = !*ShowsAffection;
    Refresh();
  }
  void SwitchLimitBreakable() {
    OnlyLimitBreakable = args->OnlyLimitBreakable = !*OnlyLimitBreakable;
    ShowCards();
  }
  /// On the next page the player can turn to all that are listed here. Who isn't theirs stays closed.
  Task<> Open(std::size_t place) {
    if (place >= Cards->size()) co_return;
    auto id = Cards->at(place).Id;
    // Cards of styles without an owner have Id 0 and end here with a warning.
    if (!id) co_return toast.ThrowWarning("このスタイルはまだ持っていません");
    std::vector<i64> ids;
    for (auto& model : Bar.Acquire(models)) {
      // A model without a level is a style that the player doesn't have. Its Id is that of the
      // style and not of a student, so the level is checked before db.Characters is asked.
      if (model.Level && (!*OnlyLimitBreakable || badges.CanCharacterLimitBreakBadge(*db.Characters[model.Id]))) {
        ids.push_back(model.Id);
      }
    }
    // When the filter is disabled, the cards show more than the bar lets through, so the picked
    // student can be missing from ids. The next page then gets her alone.
    if (std::ranges::find(ids, id) == ids.end()) ids = {id};
    if (*ShowsAffection) {
      co_await MoveTo(navigator, AffectionArgs{.CharacterId = id, .OrderedCharacterIds = std::move(ids)});
    } else {
      co_await MoveTo(
          navigator,
          CharacterDetailArgs{.CharacterId = id, .Bgm = music.GetHomeBgmArgs(), .OrderedCharacterIds = std::move(ids)});
    }
  }
  /// Shows everybody, the newest first, as the tutorial needs it.
  Task<> ShowEverybody() {
    // Stays set in the arguments, so later calls of ShowCards pass over the bar as well.
    args->DisableFilter = true;
    ShowCards();
    co_return;
  }

  SortFilterBarOf<CharacterSortFilterModel> Bar{CharacterSortFilter, CharacterBar(), Given(), Given()};
  Property<std::vector<StudentCard>> Cards;
  Property<bool> ShowsAffection, OnlyLimitBreakable;
  FIELDS(Bar, Cards, ShowsAffection, OnlyLimitBreakable)
  ACTIONS(Open)
  CHANGES(SwitchAffection, SwitchLimitBreakable)

 private:
  /// The menu leads here too.
  Task<> Follow(JumpViewModel to) {
    bool toAffection = to.JumpType == opt<JumpTypes>(JumpTypes::Affection);
    if (!toAffection && to.JumpType != opt<JumpTypes>(JumpTypes::StyleList)) {
      // Targets other than the two modes of this list are handed on.
      return jumps.MoveTo(to, JumpTypes::StyleList);
    }
    // A list narrowed to the styles of one student can't serve as the full list, so a new page is
    // opened. The full list just switches its mode in place.
    if (args->CharacterBaseMasterId) return MoveTo(navigator, CharacterListArgs{toAffection});
    if (*ShowsAffection != toAffection) SwitchAffection();
    return {};
  }

  void Refresh() {
    // Fetched before the models, as both add and CardOf look up their student here. The level
    // shown is the one from this status, not from the student's record.
    statuses = levels.RetrieveStatuses();
    models.clear();
    auto add = [&](const Character& student) {
      auto& status = statuses[student.Id];
      models.emplace_back(student, status.Level, status.Type != LevelLinkTypes::None);
    };
    // Without a base id only the player's own students are listed. With one, each style of that
    // student appears, and those not owned come in as models without a level.
    if (!args->CharacterBaseMasterId) {
      for (auto student : db.Characters) add(*student);
    } else {
      for (auto style : db.CharactersMaster) {
        if (style->CharacterBaseMasterId != *args->CharacterBaseMasterId) continue;
        auto own = db.Characters.First([&](auto& student) { return student.CharacterMasterId == style->Id; });
        if (own) add(*own);
        else models.emplace_back(*style);
      }
    }
    ShowCards();
  }

  void ShowCards() {
    std::vector<CharacterSortFilterModel> shown;
    if (args->DisableFilter) {
      shown = models;
      // Models without a level get the key 0 and so come after all positive ids: 12, 30 and a
      // style not owned become 30, 12, style.
      std::ranges::stable_sort(shown, std::greater(), [](auto& model) { return model.Level ? model.Id : 0; });
    } else {
      shown = Bar.Acquire(models);
    }
    std::vector<StudentCard> cards;
    // The Id belongs to a different table depending on whether the model has a level.
    for (auto& model : shown)
      cards.push_back(model.Level ? CardOf(*db.Characters[model.Id]) : CardOf(*db.CharactersMaster[model.Id]));
    // Styles not owned keep the default false and drop out here too.
    if (*OnlyLimitBreakable) std::erase_if(cards, [](auto& card) { return !card.CanLimitBreak; });
    Cards = std::move(cards);
  }

  StudentCard CardOf(const Character& student) {
    auto& status = statuses[student.Id];
    IconCharacterArgs shown{.IsLevelLinked = status.Type != LevelLinkTypes::None};
    // Only one of the two numbers is filled in, and the level-up badge belongs to the affection
    // mode alone.
    if (*ShowsAffection) {
      shown.AffectionLevel = student.AffectionLevel;
      if (badges.HasAffectionLevelUpBadge(student)) shown.BadgeLabelType = IconPartBadgeLabelTypes::LevelUp;
    } else {
      shown.Level = status.Level;
    }
    return {.Id = student.Id,
            .Name = student.CharacterMasterId->CharacterBaseMasterId->Name,
            .SortValue = SortValueOf(student),
            .CanLimitBreak = badges.CanCharacterLimitBreakBadge(student),
            .Icon = IconOfStudent(student, std::move(shown))};
  }
  StudentCard CardOf(const CharacterMaster& style) const {
    // A style not owned shows the lowest level of the affection table in both modes. Its card
    // leaves Id at 0, which Open relies on, and has no sort value.
    auto least = db.CharacterAffectionLevelsMaster.MinLevel();
    auto icon = IconOfStudent(
        style, *ShowsAffection ? IconCharacterArgs{.AffectionLevel = least} : IconCharacterArgs{.Level = least});
    icon.OverlayArgs.Flags = IconOverlayFlags::GrayOut;
    return {.Name = style.CharacterBaseMasterId->Name, .Icon = std::move(icon)};
  }
  std::string SortValueOf(const Character& student) const {
    // The order doesn't come from the bar then, so a value for its sort type would mislead.
    if (args->DisableFilter) return "";
    auto value = [](const char* name, i64 number) {
      return fmt::format("{}\n<color={}>{}", name, UiColor::Fukushia, ToUiString(number));
    };
    // Only these two sort types put a line with name and colored number on the card; the others
    // leave it empty.
    switch (SortTypes(Bar.CurrentSortType())) {
      case SortTypes::Power: return value("戦闘力", student.CombatPower);
      case SortTypes::Affection: return value("親愛度", student.AffectionLevel);
      default: return "";
    }
  }

  // Null until Show has run; the switches, Refresh and ShowCards all follow it, so Show has to
  // come first.
  CharacterListArgs* args{};
  std::vector<CharacterSortFilterModel> models;
  std::unordered_map<i64, LevelLinkStatus> statuses;
  Property<JumpViewModel> jump;
};

class CharacterListComponent : public PageComponent<CharacterListController, CharacterListArgs> {
 public:
  Use<IGuideComponent> guide;

 private:
  Task<> ProcessOnComplete() override {
    auto& list = GetController();
    // Not awaited, so the page completes without waiting for the guide. The callback holds the
    // controller by reference, which must be alive whenever it runs.
    guide
        ->PerformIfRequired(
            GuidePerformanceAt::CharacterList,
            {.Screen = Owner(),
             .Callbacks = {{"GUIDE_SetTutorialViewOption", [&list](auto&) { return list.ShowEverybody(); }}},
             .Owner = list.Hold()})
        .Forget();
    co_return;
  }
};

}  // namespace

void RegisterCharacterList(Scope& root) { AddView<CharacterListComponent>(root, "game_ui/students/CharacterList.qml"); }
