#include "game_ui/sorting/sorting.h"

#include "api/records/character.h"
#include "api/records/story.h"
#include "app/local_settings.h"
#include "engine/templates.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/sorting/memory_sort_filter.h"
#include "game_ui/sorting/social_sort_filter.h"
#include "tests/game_ui/fixture/screen_test.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<i64> IdsOf(const auto& rows) {
  std::vector<i64> ids;
  for (auto& row : rows) ids.push_back(row.Id);
  return ids;
}

CharacterSortFilterModel Student(i64 id, auto set) {
  CharacterSortFilterModel row;
  row.Id = id;
  set(row);
  return row;
}

SortFilterArgs Filtered(auto kind, std::vector<i64> values) {
  return {.FilterConditions = {{.Type = i32(kind), .Values = std::move(values)}}};
}
SortFilterArgs Searched(auto kind, std::string text) {
  return {.FilterStrConditions = {{.Type = i32(kind), .Values = {std::move(text)}}}};
}
SortFilterArgs SortedBy(auto kind, bool descend = false) { return {.Sort = SortCondition{i32(kind), descend}}; }

}  // namespace

TEST(CharacterSortFilter, FindsWhoStandsInBothRowsInEach) {
  auto stands = [](CharacterPositionTypes position) { return [=](auto& row) { row.PositionType = position; }; };
  std::vector rows{Student(1, stands(CharacterPositionTypes::Front)), Student(2, stands(CharacterPositionTypes::Back)),
                   Student(3, stands(CharacterPositionTypes::FrontBack))};
  auto found = [&](i64 position) {
    return IdsOf(CharacterSortFilter.Extract(rows, Filtered(CharacterFilterTypes::Position, {position})));
  };
  EXPECT_THAT(found(1), ElementsAre(1, 3));
  EXPECT_THAT(found(2), ElementsAre(2, 3));
  EXPECT_THAT(found(3), ElementsAre(3));
}

TEST(CharacterSortFilter, ASearchStaysWithinOneName) {
  std::vector rows{Student(1, [](auto& row) { row.Name = "夏服ミナ", row.BaseName = "結城 ミナ"; })};
  auto finds = [&](std::string text) {
    return !CharacterSortFilter.Extract(rows, Searched(CharacterFilterTypes::Keyword, text)).empty();
  };
  EXPECT_TRUE(finds("ミナ"));
  EXPECT_TRUE(finds("結城"));
  for (auto* written : {"結城ミナ", "結城　ミナ", "結城 ミナ "}) EXPECT_TRUE(finds(written)) << written;
  EXPECT_FALSE(finds("ナ結"));
}

TEST(CharacterSortFilter, KeepsTheOrderOfEqualRowsInBothDirections) {
  auto level = [](i32 level, bool isLinked) {
    return [=](auto& row) { row.Level = level, row.IsLevelLinked = isLinked; };
  };
  std::vector rows{Student(1, level(50, false)), Student(2, level(50, false)), Student(3, level(50, true)),
                   Student(4, level(9, false)), Student(5, [](auto&) {})};
  auto sorted = [&](bool descend) {
    return IdsOf(CharacterSortFilter.Extract(rows, SortedBy(SortTypes::Level, descend)));
  };
  EXPECT_THAT(sorted(false), ElementsAre(5, 4, 3, 1, 2));
  EXPECT_THAT(sorted(true), ElementsAre(1, 2, 3, 4, 5));
}

TEST(CharacterSortFilter, ARowMeetsAllConditionsAndOneOfAGroup) {
  auto is = [](CharacterRarities rarity, CharacterTypes type) {
    return [=](auto& row) { row.Rarity = rarity, row.Type = type; };
  };
  std::vector rows{Student(1, is(CharacterRarities::R, CharacterTypes::Physical)),
                   Student(2, is(CharacterRarities::Sr, CharacterTypes::Physical)),
                   Student(3, is(CharacterRarities::R, CharacterTypes::Energy))};
  SortFilterArgs args{.FilterConditions = {{.Type = i32(CharacterFilterTypes::Rarity), .Values = {1, 3}},
                                           {.Type = i32(CharacterFilterTypes::Class), .Values = {1}}}};
  EXPECT_THAT(IdsOf(CharacterSortFilter.Extract(rows, args)), ElementsAre(1, 2));
  args.AnyOf.emplace();
  EXPECT_THAT(CharacterSortFilter.Extract(rows, args), IsEmpty());
  args.AnyOf->FilterConditions = {{.Type = i32(CharacterFilterTypes::Rarity), .MinValue = 2, .MaxValue = 9}};
  EXPECT_THAT(IdsOf(CharacterSortFilter.Extract(rows, args)), ElementsAre(2));
}

TEST(MemorySortFilter, FindsSkillsAndOrdersByWholeIds) {
  constexpr i64 Beyond32Bits = 1LL << 33;
  auto memory = [](i64 id, MemoryRarities rarity, std::vector<SkillKinds> skills) {
    MemorySortFilterModel row;
    row.Id = id, row.Rarity = rarity, row.SkillKinds = std::move(skills);
    return row;
  };
  std::vector rows{memory(Beyond32Bits, MemoryRarities::Ssr, {SkillKinds::Attack, SkillKinds::Recovery}),
                   memory(7, MemoryRarities::Sr, {}), memory(3, MemoryRarities::Ssr, {SkillKinds::Support})};
  EXPECT_THAT(IdsOf(MemorySortFilter.Extract(rows, Filtered(MemoryFilterTypes::SkillKind, {8}))),
              ElementsAre(Beyond32Bits));
  EXPECT_THAT(IdsOf(MemorySortFilter.Extract(rows, SortedBy(SortTypes::Rarity))), ElementsAre(7, 3, Beyond32Bits));
  EXPECT_THAT(IdsOf(MemorySortFilter.Extract(rows, SortedBy(SortTypes::Rarity, true))),
              ElementsAre(Beyond32Bits, 3, 7));
}

TEST(CharacterEpisodeSortFilter, TitlesStandInTheOrderOfTheLanguage) {
  auto story = [](const char* title) {
    return CharacterEpisodeFilterModel{.EpisodeMaster = EpisodeMaster{.Title = title}};
  };
  std::vector rows{story("いちごの日"), story("アイス"), story(""), story("あした")};
  std::vector<std::string> titles;
  for (auto& row : CharacterEpisodeSortFilter.Extract(rows, SortedBy(CharacterEpisodeFilterTypes::Keyword))) {
    titles.push_back(row.EpisodeMaster->Title);
  }
  EXPECT_THAT(titles, ElementsAre("", "アイス", "あした", "いちごの日"));
}

TEST(ChatUserSortFilter, ShowsTheNewestRoomFirst) {
  struct Room {
    i64 Id{};
    std::string UserName;
    Instant LastMessageAt;
    ChatRoomTypes RoomType{};
  };
  std::vector<Room> rooms{{1, "a b", Instant{5}}, {2, "ab", Instant{9}}, {3, "cab", Instant{7}}, {4, "ba", Instant{8}}};
  auto args = Searched(ChatFilterTypes::Keyword, "ab");
  args.Sort = SortCondition{0, true};
  EXPECT_THAT(IdsOf(ChatUserSortFilter<Room>.Extract(rooms, args)), ElementsAre(2, 3, 1));
}

namespace {

/// A screen that lists three students.
struct StudentsController : Controller<> {
  StudentsController(ILocalSettingsManager& settings, IGameNavigator& navigator)
      : Bar(CharacterSortFilter, CharacterBar(), settings, navigator) {
    Bar.Changed.Subscribe(disposables, [this] { Refresh(); });
  }
  SortFilterBarOf<CharacterSortFilterModel> Bar;
  Property<std::string> Names;
  FIELDS(Bar, Names)

  void Show() {
    Bar.Restore();
    Refresh();
  }

 private:
  void Refresh() {
    auto is = [](const char* name, CharacterRarities rarity, CharacterAttributes attribute) {
      return [=](auto& row) { row.Name = name, row.Rarity = rarity, row.Attribute = attribute; };
    };
    std::vector rows{Student(1, is("ミナ", CharacterRarities::R, CharacterAttributes::Shy)),
                     Student(2, is("アオイ", CharacterRarities::Sr, CharacterAttributes::Cute)),
                     Student(3, is("ミオ", CharacterRarities::Ssr, CharacterAttributes::Cute))};
    std::string names;
    for (auto& row : Bar.Acquire(rows)) names += row.Name + " ";
    Names = names;
  }
};

struct SortingTest : ScreenTest {
  LocalSettingsManager settings;
  Task<> screen;

  SortingTest() {
    root.ExistingAs<ILocalSettingsManager>(settings);
    RegisterSorting(root);
    root.Scoped<StudentsController>();
    Templates::View<WindowComponent<StudentsController>>("GameUi/Students",
                                                         "tests/game_ui/sorting/templates/Students.qml");
    screen = Navigator().OpenWindow("GameUi/Students");
    Pass();
  }
  std::string Names() { return TextOf("names"); }
};

}  // namespace

TEST_F(SortingTest, TheBarActsAtOnce) {
  EXPECT_EQ(Names(), "ミオ アオイ ミナ ");
  Tap("orderButton");
  EXPECT_EQ(Names(), "ミナ アオイ ミオ ");
  Tap("value4");
  EXPECT_EQ(Names(), "アオイ ミオ ");
  EXPECT_EQ(Hand::Type("SearchInput", "ミ"), "");
  Pass();
  EXPECT_EQ(Names(), "ミオ ");
  Tap("AllButton");
  EXPECT_EQ(Names(), "ミナ ミオ ");
}

TEST_F(SortingTest, WhoComesBackFindsTheRowsThatTheyLeft) {
  ListTools visit, next;
  auto typed = [](auto& bar) { return bar.View->Inputs.front().Text; };
  {
    SortFilterBarOf<CharacterSortFilterModel> bar(CharacterSortFilter, CharacterBar(), settings, Navigator());
    bar.Restore(visit);
    bar.Search(0, "ミ");
    bar.OrderChange();
  }
  SortFilterBarOf<CharacterSortFilterModel> bar(CharacterSortFilter, CharacterBar(), settings, Navigator());
  bar.Restore(visit);  // the page has been made anew
  EXPECT_EQ(typed(bar), "ミ");
  EXPECT_FALSE(bar.View->Descend);
  EXPECT_TRUE(bar.View->IsFiltering);
  bar.Restore(next);
  EXPECT_EQ(typed(bar), "") << "what was typed counts for one visit";
  EXPECT_FALSE(bar.View->IsFiltering);
}

TEST_F(SortingTest, WhatTheListNoLongerOffersIsForgotten) {
  auto stored = settings.Load();
  stored->SortFilter.SortFilterData = {{.SortFilterType = SortFilterTypes::Character,
                                        .FilterValid = true,
                                        .Sort = 99,
                                        .Filter = {{0, {77}}, {42, {1}}}}};
  SortFilterBarOf<CharacterSortFilterModel> bar(CharacterSortFilter, CharacterBar(), settings, Navigator());
  bar.Restore();
  EXPECT_THAT(IdsOf(bar.Acquire({Student(1, [](auto&) {}), Student(2, [](auto&) {})})), ElementsAre(2, 1));
}

TEST_F(SortingTest, TheSettingsAreKeptForTheirKindOfList) {
  Tap("FilterButton");
  Tap("group0/value1");
  Tap("group0/value5");
  Tap("OkButton");
  EXPECT_EQ(Names(), "ミオ ミナ ");

  auto& saved = settings.Load()->SortFilter.SortFilterData;
  ASSERT_EQ(saved.size(), 1);
  EXPECT_EQ(saved[0].SortFilterType, SortFilterTypes::Character);
  EXPECT_TRUE(saved[0].FilterValid);
  EXPECT_THAT(saved[0].Filter, ElementsAre(testing::Pair(0, ElementsAre(1, 5))));

  Tap("FilterButton");
  Tap("filterResetButton");
  Tap("DialogCloseButton");
  EXPECT_EQ(Names(), "ミオ ミナ ");
  Tap("FilterButton");
  Tap("filterResetButton");
  Tap("OkButton");
  EXPECT_EQ(Names(), "ミオ アオイ ミナ ");
  EXPECT_EQ(saved.size(), 1);
}
